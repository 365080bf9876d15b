/*
 * Moves the player onto a map and creates the own figure's ghost.
 */
#include "app/net/NetClient.h"

#include "app/MyApp.h"
#include "app/const/GlobalDef.h"
#include "app/manager/config/maps.h"
#include "native/world/ghosts.h"

void WorldState::doEnterMap(const Value& mapId, int x, int y, int direction) {
    // One step makes the old map the last one and the new one current, before the event reports
    // the change.
    net().mLastMapId = std::exchange(net().mCurMapId, mapId.str());
    Value map = GameConfigManager::getMapInfo(mapId);
    NetCC::changeMap(net().mCurMapId, map["name"].str(), map["resId"], x, y, direction);
    if (!MAIN_IS_IN_GAME) GAMEAPP::enterScene("MainScene");
    net().dispatchEvent(EVENT_MAP_ENTER, {{"lastMapId", net().mLastMapId}});
}

void WorldState::_addMainGhost() {
    net().mainGhost = CCNetGhost::create();
    NetCC::addMainGhost(net().mainGhost, net().mId);
}
