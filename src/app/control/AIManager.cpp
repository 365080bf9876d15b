#include "app/control/AIManager.h"

#include "app/const/ItemConst.h"
#include "app/control/MainRole.h"
#include "app/net/NetClient.h"

namespace AIManager {

void showDangerHp() {}
void checkAutoUseDrug() {}
void startHangUp(const Value&) {}

// Why the scroll stays in the bag, told to the player when asked for.
static bool mayUse(const char* scroll, const MainRole::Permission& way, bool showRefusal) {
    BagState::Answer use = net().checkCanUseItem(scroll);
    if (way.can && use) return true;
    if (showRefusal) net().showErrTxt(way.can ? use.why : way.why);
    return false;
}

bool transferByRandom(bool showRefusal) {
    if (!mayUse(ItemConst::RandomItemId, MainRole::canFly(), showRefusal)) return false;
    Value next;
    if (MainRole::_autoFight) next = "autofight";
    else if (MainRole::isAutoMoving && MainRole::_autoMoveMapId && MainRole::_autoMoveX != -1)
        next = List{"goto", MainRole::_autoMoveMapId, MainRole::_autoMoveX, MainRole::_autoMoveY};
    MainRole::stopMoveAndFight();
    MainRole::_taskTarget = next;
    net().sendUseItemById(ItemConst::RandomItemId);
    return true;
}

bool transfer2Home(bool showRefusal) {
    if (!mayUse(ItemConst::GoHomeItemId, MainRole::mapCanFlyOut(), showRefusal)) return false;
    MainRole::stopMoveAndFight();
    net().sendUseItemById(ItemConst::GoHomeItemId);
    net().dispatchEvent(EVENT_BREAK_HANGUP_TYPE, {{"type", 2}});
    return true;
}

}  // namespace AIManager
