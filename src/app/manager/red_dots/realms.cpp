// The dots of the five transformations, of honour and of the stage upgrades.
#include "app/manager/red_dots/check_parts.h"

namespace RedNodeManager {

// Transformations ------------------------------------------------------------------------------------------------

namespace {

struct Transformation {
    const char* system;
    int level;                                     // the player's value
    const char* tabKey;
    const char* experienceKey;

    // One that is open and not yet activated is red as well.
    bool draw(bool canRise, bool canGainExperience) const {
        checkAddOrRemove(experienceKey, canGainExperience);
        return checkAddOrRemove(tabKey, canRise || canGainExperience || (isOpenById(system) && playerValue(level) <= 0));
    }
};

}  // namespace

bool checkHuaShen() {
    const Transformation tab{"so_1173", attr_huashen_lv, "hs_tab", "hs_exp"};
    return tab.draw(GuideManager::checkHuaShenLevelUp() || GuideManager::checkHuaShenWear(), GuideManager::checkHuaShenUseItem());
}

bool checkHuaJie() {
    const Transformation tab{"so_1173a", attr_huajie_lv, "hj_tab", "hj_exp"};
    return tab.draw(GuideManager::checkHuaJieLevelUp() || GuideManager::checkHuaJieWear(), GuideManager::checkHuaJieExp());
}

bool checkHuaSheng() {
    const Transformation tab{"so_1173c", attr_huasheng_lv, "hss_tab", "hss_exp"};
    return tab.draw(GuideManager::checkHuaShengLevelUp() || GuideManager::checkHuaShengWear(), GuideManager::checkHuaShengExp());
}

bool checkHuaMo() {
    const Transformation tab{"so_1173b", attr_huamo_lv, "hm_tab", ""};
    return tab.draw(GuideManager::checkHuaMoLevelUp() || GuideManager::checkHuaMoWear(), false);
}

bool checkHuaYu() {
    bool canBuyHonour = isOpenById("so_1173d") && GuideManager::checkStrongBuyRongYu(true, true);
    const Transformation tab{"so_1173d", attr_huayu_lv, "hy_tab", "hy_exp"};
    return tab.draw(GuideManager::checkHuaYuLevelUp() || GuideManager::checkHuaYuWear(), canBuyHonour);
}

bool checkMainHuaShen() {
    return checkAddOrRemove("mainHs", checkHuaShen() || checkHuaJie() || checkHuaSheng() || checkHuaMo() || checkHuaYu());
}

void handleHuaShenBaseOpen() {
    for (auto check : {checkHuaShen, checkHuaJie, checkHuaSheng, checkHuaMo, checkHuaYu}) check();
}

// Honour ---------------------------------------------------------------------------------------------------------

bool checkWM() {
    bool canBuy = checkAddOrRemove("ex_rongyu", GuideManager::checkStrongBuyRongYu(true, true));
    bool canRise = GuideManager::checkStrongRongYuLevelUp(true, true);
    bool canRefine = checkAddOrRemove("ry_jinglian", checkRYJingLian());
    bool hasOrnament = checkAddOrRemove("ss_rongyu", GuideManager::checkRongYuSSEquip());
    drawAll({"mainWM", "wm_rongyu"}, canBuy || canRise || canRefine || hasOrnament);
    return canBuy || canRise;
}

// The experience that the bag could give to refining. Pieces that are better than the worn ones do not count.
void initBagJingLianExp() {
    double sum = 0;
    for (const auto& [slot, item] : net().getBagItemInfo().fields())
        if (Value experience = getItemInfo(item["id"])["fashenExp"]; experience && !net().isBatterthanWear(item, true))
            sum += experience.num();
    kept().rhJingLianExp = sum;
}

double getBagRYJingLianExp() { return kept().rhJingLianExp; }

bool checkRYJingLian() {
    constexpr int kPlaces = 10;
    return anyPlace(kPlaces, [](int place) {
        Value refined = net().getRyJingLianByPlace(place);
        Value row = stepFrom(refined["level"].num(), [place](double level) { return getGameRongYuJingLianByPlace(place, level); });
        return refined && row && getBagRYJingLianExp() >= row["cumCount"].num() - refined["exp"].num();
    });
}

// Stage upgrades -------------------------------------------------------------------------------------------------

bool checkMainZaiBian() {
    bool red = checkAddOrRemove("wm_rongyuzb", GuideManager::checkRongYuZaiBian());
    red |= checkAddOrRemove("zb_shenjie", GuideManager::checkShenJieZaiBian());
    red |= GuideManager::checkShouHuZaiBian();     // has no dot of its own
    red |= checkAddOrRemove("zb_feisheng", GuideManager::checkFeiShengZaiBian());
    red |= checkAddOrRemove("zb_tumo", GuideManager::checkTuMoZaiBian());
    return checkAddOrRemove("mainZaiBian", red);
}

}  // namespace RedNodeManager
