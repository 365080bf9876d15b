// The channel's SDK on a phone that exists only here: it answers the calls of the client as a real one would.
#pragma once

namespace PracticePhone {

// With "debug" the client leaves out the SDK's login and takes its local list of servers.
void plugIn(bool debug = true);

}  // namespace PracticePhone
