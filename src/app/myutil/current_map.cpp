#include "app/myutil/current_map.h"

#include "app/manager/config/maps.h"
#include "app/net/NetClient.h"

Value currentMap() { return GameConfigManager::getMapInfo(net().mCurMapId); }
