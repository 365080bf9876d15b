// The resonance of the three souls, for its button and the dot of the whole system.
#pragma once

namespace RedNodeManager {

bool canResonate();                                // the first tier that is not active is reached

}  // namespace RedNodeManager
