/*
 * Turns the native side's area changes into game events. MainRole::curAreaId remembers the area
 * between calls, with -1 for none, so that leaving one can be told later. init() also sets up the
 * touches and paints the three portraits.
 */
#include "app/scenes/UISceneGame.h"

#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/maps.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "native/art/portrait.h"
#include "native/event_ids.h"
#include "native/events.h"

namespace UISceneGame {

// Sent as the event's "type", so listeners see 0 for Left and 1 for Entered; the order matters.
enum Change { Left, Entered };

static void tell(const Value& mapId, int area, Change change) {
    Value row = GameConfigManager::getMapEvent(mapId, area);
    if (!row) return;
    net().dispatchEvent(EVENT_ACTIVE_AREA_CHANGE, {{"pars", util::splitList(row["event"], ",")}, {"type", change}});
}

static void changeArea(int area, bool canPk) {
    // Going from area 3 to 5 tells Left for 3, then Entered for 5, with curAreaId already 5 for
    // both. The same area again skips this, but the event below still goes out.
    if (int before = std::exchange(MainRole::curAreaId, area); before != area) {
        tell(net().mCurMapId, before, Left);
        tell(net().mCurMapId, area, Entered);
    }
    net().dispatchEvent(EVENT_MAP_AREA_CHANGE, {{"canpk", canPk}});
}

void init(Node root) {
    NativeEvents::bind(EVENT::HOSTEVENT_AREA_CHANGE, changeArea);
    initTouches(root);
    for (int job = 0; job < 3; ++job) paintPortrait(Const::Player_Head[job], job);
}

void changeAreaByLeaveMap(const Value& mapId) { tell(mapId, std::exchange(MainRole::curAreaId, -1), Left); }

}  // namespace UISceneGame
