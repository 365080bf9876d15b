#include "app/manager/ReloginManager.h"

#include <cstdlib>

#include "app/game.h"
#include "app/net/NetClient.h"

namespace ReloginManager {

void doConnected(double) { net().connect(game::mServerIP, std::atoi(game::mServerPort.c_str()), true); }

}  // namespace ReloginManager
