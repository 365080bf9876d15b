// The dot of the switch that hides the system buttons, and that of the mall, which goes by an event.
#include <algorithm>

#include "app/manager/red_dots/check_parts.h"

namespace RedNodeManager {

constexpr int kSwitchDotAbove = 175;               // the player's level

void checkQH() {
    static const std::vector<Check> systems = systemsBehindSwitch();
    const bool red = std::ranges::any_of(systems, [](const Check& check) { return check(); });
    const Panel* skills = LayerManager::getMiniSkill();
    const bool buttonsShow = skills && skills->var["showState"].i() != 0;
    checkAddOrRemove("mainQH", red && !buttonsShow && net().mLevel > kSwitchDotAbove);
}

// The mall -------------------------------------------------------------------------------------------------------

bool checkShop(const Value& event) {
    return drawAll({"mainSC", "shopYuanbao"}, event["have_strone"] && GuideManager::checkStrongOpenStone(true));
}

void handleShopRefresh(const Value& event) {
    checkShop(event);
    checkQH();
}

static bool clearShop() { return checkShop(); }

static const Hearings hearings{
    {EVENT_SHOP_LIMIT_REFRESH, handleShopRefresh},
    {EVENT_SHOP_LIMIT_REFRESH, GuideManager::handleShopRefresh},
    {EVENT_LEVEL_CHANGE, handleShopRefresh},
};
static const Watches watches{
    {.check = clearShop, .windows = {"Panel_shop"}, .behindSwitch = 5},
};

}  // namespace RedNodeManager
