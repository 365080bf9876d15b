/*
 * Looks the row up anew on each call; tower floors are known by name.
 */
#include "app/myutil/current_map.h"

#include "app/manager/config/maps.h"
#include "app/net/NetClient.h"

Value currentMap() { return GameConfigManager::getMapInfo(net().mCurMapId); }

bool isOnTowerMap() { return currentMap()["name"].str().find("诸天魔塔") != std::string::npos; }
