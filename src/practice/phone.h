// The channel's SDK on a phone that exists only here: it answers the calls of the client as a real one would.
#pragma once

#include <string>

namespace PracticePhone {

struct Account { std::string channel = "nelk", name = "player-1", token = "token", time = "1700000000"; };

// With "debug" the client leaves out the SDK's login and takes its local list of servers.
void plugIn(bool debug = true, const Account& account = {});

// What an SDK, or a publisher's launcher on a PC, would say. A phone's comes when the client asks for it.
void say(const std::string& message);

// The account logs in through the services of its channel, on a phone and on a PC.
void logInAs(const Account& account);

}  // namespace PracticePhone
