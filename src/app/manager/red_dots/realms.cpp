// The dots of the five transformations, of honour and of the stage upgrades.
#include "app/const/item_types.h"
#include "app/const/system_ids.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/manager/red_dots/growth_steps.h"

namespace RedNodeManager {

using namespace EquipType;

// Transformations ------------------------------------------------------------------------------------------------

namespace {

// Paints the dots of five sibling transformations, of honour and of the stage upgrades, mostly
// from answers that GuideManager gives. A Transformation bundles what differs between the
// siblings: the system, the level value and the node keys. Each check fills one and hands its
// answers to draw, which paints the experience node and the tab; checkMainHuaShen then sums the
// tabs for the button. Refining of honour depends on state: initBagJingLianExp must have put the
// bag's experience into kept() before checkWM asks, and checkRefinedHonour keeps that order.
struct Transformation {
    const char* system;
    int level;                                     // the player's value
    const char* tabKey;
    const char* experienceKey;

    // One that is open and not yet activated is red as well.
    bool draw(bool canRise, bool canGainExperience) const {
        checkAddOrRemove(experienceKey, canGainExperience);
        // The open test guards only the last case, so the two answers passed in must already allow
        // for a closed system. An open system at level 0 is red with both answers false; at level
        // 1 the same answers give no dot.
        return checkAddOrRemove(tabKey, canRise || canGainExperience || (isOpenById(system) && playerValue(level) <= 0));
    }
};

}  // namespace

bool checkHuaShen() {
    const Transformation tab{SystemId::kTransformation, attr_huashen_lv, "hs_tab", "hs_exp"};
    return tab.draw(GuideManager::checkHuaShenLevelUp() || GuideManager::checkHuaShenWear(), GuideManager::checkHuaShenUseItem());
}

bool checkHuaJie() {
    const Transformation tab{SystemId::kRingTransformation, attr_huajie_lv, "hj_tab", "hj_exp"};
    return tab.draw(GuideManager::checkHuaJieLevelUp() || GuideManager::checkHuaJieWear(), GuideManager::checkHuaJieExp());
}

bool checkHuaSheng() {
    const Transformation tab{SystemId::kBirthTransformation, attr_huasheng_lv, "hss_tab", "hss_exp"};
    return tab.draw(GuideManager::checkHuaShengLevelUp() || GuideManager::checkHuaShengWear(), GuideManager::checkHuaShengExp());
}

bool checkHuaMo() {
    const Transformation tab{SystemId::kDemonTransformation, attr_huamo_lv, "hm_tab", ""};
    // No experience is asked about here, so only rising, wearing or a missing activation can make
    // this tab red.
    return tab.draw(GuideManager::checkHuaMoLevelUp() || GuideManager::checkHuaMoWear(), false);
}

bool checkHuaYu() {
    // checkWM puts the same question for honour itself. Without the open test, honour that can be
    // bought would redden this tab while its transformation is still closed.
    bool canBuyHonour = isOpenById(SystemId::kHonourTransformation) && GuideManager::checkStrongBuyRongYu(true, true);
    const Transformation tab{SystemId::kHonourTransformation, attr_huayu_lv, "hy_tab", "hy_exp"};
    return tab.draw(GuideManager::checkHuaYuLevelUp() || GuideManager::checkHuaYuWear(), canBuyHonour);
}

bool checkMainHuaShen() {
    // The || stops at the first red tab, so the tabs after it are not redrawn in this pass. That
    // is enough for the button, but not for showing the tabs.
    return checkAddOrRemove("mainHs", checkHuaShen() || checkHuaJie() || checkHuaSheng() || checkHuaMo() || checkHuaYu());
}

// Runs all five checks whatever they answer, so that no tab keeps an old dot when the window with
// all of them opens; checkMainHuaShen cannot promise that.
void handleHuaShenBaseOpen() {
    for (auto check : {checkHuaShen, checkHuaJie, checkHuaSheng, checkHuaMo, checkHuaYu}) check();
}

// Honour ---------------------------------------------------------------------------------------------------------

bool checkWM() {
    // Each answer goes into a variable first, so that all the nodes are drawn; with the calls
    // inside the || below, the first true one would leave the others stale.
    bool canBuy = checkAddOrRemove("ex_rongyu", GuideManager::checkStrongBuyRongYu(true, true));
    bool canRise = GuideManager::checkStrongRongYuLevelUp(true, true);
    bool canRefine = checkAddOrRemove("ry_jinglian", checkRYJingLian());
    bool hasOrnament = checkAddOrRemove("ss_rongyu", GuideManager::checkRongYuSSEquip());
    drawAll({"mainWM", "wm_rongyu"}, canBuy || canRise || canRefine || hasOrnament);
    // The result is narrower than the dot: refining or an ornament reddens mainWM, yet the
    // function returns false if honour can be neither bought nor raised. Do not use it to tell
    // whether the button is red.
    return canBuy || canRise;
}

// The experience that the bag could give to refining. Pieces that are better than the worn ones do not count.
void initBagJingLianExp() {
    // Adds up fashenExp once for each bag entry, without asking for a count. Entries of 100 and
    // 50, where the second beats the worn piece, give 100.
    double sum = 0;
    for (const auto& [slot, item] : net().getBagItemInfo().fields())
        if (Value experience = getItemInfo(item["id"])["fashenExp"]; experience && !net().isBatterthanWear(item, true))
            sum += experience.num();
    // Replaces the old sum instead of adding to it, so repeated calls do not pile up.
    kept().rhJingLianExp = sum;
}

// Gives the sum of the last count, not of the bag as it is now; after a change in the bag
// initBagJingLianExp has to run first.
double getBagRYJingLianExp() { return kept().rhJingLianExp; }

bool checkRYJingLian() {
    constexpr int kPlaces = 10;
    return anyPlace(kPlaces, [](int place) {
        Value refined = net().getRyJingLianByPlace(place);
        Value row = stepFrom(refined["level"].num(), [place](double level) { return getGameRongYuJingLianByPlace(place, level); });
        // A place without a record gives no dot. Each place asked is measured against the whole
        // sum from the bag, so the answer means that some place can be refined, not that all can
        // at once.
        return refined && canRefineSlot(row, refined["exp"].num(), getBagRYJingLianExp());
    });
}

// Stage upgrades -------------------------------------------------------------------------------------------------

bool checkMainZaiBian() {
    // The answers are joined with |= so that a red one does not keep the nodes of the later ones
    // from being drawn.
    bool red = checkAddOrRemove("wm_rongyuzb", GuideManager::checkRongYuZaiBian());
    red |= checkAddOrRemove("zb_shenjie", GuideManager::checkShenJieZaiBian());
    red |= GuideManager::checkShouHuZaiBian();     // has no dot of its own
    red |= checkAddOrRemove("zb_feisheng", GuideManager::checkFeiShengZaiBian());
    red |= checkAddOrRemove("zb_tumo", GuideManager::checkTuMoZaiBian());
    return checkAddOrRemove("mainZaiBian", red);
}

// When they are asked again --------------------------------------------------------------------------------------

static bool checkRefinedHonour() {
    // Must come before checkWM, which reads the sum through checkRYJingLian. The watch that names
    // checkWM directly works with the sum that was left by the last count.
    initBagJingLianExp();
    return checkWM();
}

static bool isAppraised(const Value& row) { return row["type"] == kHonour && row["type3"] != kUnappraised; }
// Takes in the two kinds of item that checkWM depends on through the bag: ornaments, and whatever
// carries experience for refining.
static bool servesHonour(const Value& row) { return row["type"] == kOrnament || row["fashenExp"]; }

// A check is asked again only for what its entry lists, so one that comes to read another value or
// table needs it added here. attr_huashen_lv, for instance, stands with four of the five
// transformations.
static const Watches watches{
    {.check = checkMainHuaShen, .behindSwitch = 21},
    {.check = checkWM, .behindSwitch = 7},
    {.check = handleHuaShenBaseOpen, .windows = {"Panel_huashen_base"}},
    {.check = checkHuaShen,
     .hints = {"hs_level", "hs_equip", "hs_exp"},
     .items = {"I5500001", "I5500002", "I5500003"},
     .material = isOfType<kAscension>,
     .values = {attr_huashen_lv, attr_huashen_exp, attr_feisheng},
     .windows = {"Panel_huashen"},
     .within = {checkMainHuaShen}},
    {.check = checkHuaJie,
     .hints = {"hj_level", "hj_equip", "hj_exp"},
     .material = isOfType<kRing>,
     .values = {attr_huajie_lv, attr_huajie_exp, attr_huajie_num, attr_huashen_lv},
     .funds = {attr_money, attr_gold, attr_bind_gold},
     .windows = {"Panel_huajie"},
     .within = {checkMainHuaShen}},
    {.check = checkHuaSheng,
     .hints = {"hss_level", "hss_equip", "hss_exp"},
     .material = isOfType<kGuard>,
     .values = {attr_huasheng_lv, attr_huasheng_exp, attr_huasheng_num, attr_huashen_lv},
     .funds = {attr_FairyNum, attr_gold, attr_bind_gold},
     .windows = {"Panel_huasheng"},
     .within = {checkMainHuaShen}},
    {.check = checkHuaMo,
     .hints = {"hm_level", "hm_equip"},
     .costs = {&gameHuaMoCfg},
     .material = isDemonSlayer,
     .values = {attr_huamo_lv, attr_huamo_exp},
     .windows = {"Panel_huamo"},
     .within = {checkMainHuaShen}},
    {.check = checkHuaYu,
     .hints = {"hy_level", "hy_equip"},
     .costs = {&gameHuaYuCfg},
     .material = isAppraised,
     .values = {attr_huayu_lv, attr_rongyu_lv, attr_rongyu_exp, attr_rongyu_count, attr_huashen_lv},
     .funds = {attr_money},
     .windows = {"Panel_huayu"},
     .within = {checkMainHuaShen}},

    {.check = checkRefinedHonour,
     .hints = {"rydh", "rysj", "ryss_equip"},
     .material = servesHonour,
     .values = {attr_rongyu_lv, attr_rongyu_exp, attr_rongyu_count},
     .funds = {attr_money},
     .events = {EVENT_RYZB_LEVEL},
     .windows = {"Panel_rongyu", "Panel_rongyu_base"}},
    {.check = checkMainZaiBian,
     .hints = {"rongyu_zaibian", "shenjie_zaibian", "shouhu_zaibian", "feisheng_zaibian", "tumo_zaibian"},
     .costs = {&gameRongYuZaiBianCfg},
     .funds = {attr_FairyNum, attr_gold, attr_bind_gold},
     .events = {EVENT_RYZB_LEVEL, EVENT_SJZB_LEVEL, EVENT_SXZB_LEVEL, EVENT_FSZB_LEVEL, EVENT_TMZB_LEVEL, EVENT_RYZB_ACTIVE,
                EVENT_SJZB_ACTIVE, EVENT_SXZB_ACTIVE, EVENT_FSZB_ACTIVE, EVENT_TMZB_ACTIVE},
     .windows = {"Panel_zaibian_base"},
     .behindSwitch = 8},
};

}  // namespace RedNodeManager
