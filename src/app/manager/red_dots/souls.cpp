// The dots of soul hunting, of its twin, the beast souls, and of awakening.

#include "app/const/system_ids.h"
#include "app/manager/guide/element_gems.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/manager/red_dots/growth_steps.h"

namespace RedNodeManager {

// Tells whether the slots of two twin soul systems can be levelled or opened, and paints their
// dots and those of awakening. Both twins go through soulCanRise, each with its own slots, pool
// and table of levels, and add the opening of closed slots and a flag in kept(). Beast souls have
// a step before that: until the system is active, only its activation counts as growth. The slots
// are numbered from 1.
constexpr int kSlots = 8;

// All slots draw on one pool of experience. A level's "exp" is the total from the first level on.
bool soulCanRise(const Value& slot, double pool, const Tree& rowOf) {
    Value soul = slot["itemId"];
    // An empty slot is not looked up at all, and a soul at its top finds no next row; both end in
    // false.
    Value next = soul.str().empty() ? Value() : rowOf(soul, slot["level"].i() + 1);
    if (!next) return false;
    // A slot that records no experience of its own counts as standing at the total of its present
    // level.
    Value reached = slot["exp"] ? slot["exp"] : rowOf(soul, slot["level"].i())["exp"];
    // If level 3 has a total of 100 and level 4 one of 250, the pool must hold 150; a slot already
    // at 180 needs only 70. An item is asked for only where the row names one.
    return pool >= next["exp"].num() - reached.num() && (!next["item"] || holdsCost(next["item"]));
}

// Soul hunting ---------------------------------------------------------------------------------------------------

bool checkLieHun() {
    if (!isOpenById(SystemId::kSoulHunt)) return false;
    return drawAll({"lh_sj", "mainLieHun"},
                   isForceShowRed(SystemId::kSoulHunt) || checkLieHunLevelUp() || kept().is_have_lh || checkLieHunOpenIndex());
}

bool checkLieHunLevelUp() {
    auto canRise = [](int slot) { return soulCanRise(net().getLieHunEquipInfoByIndex(slot), net().getLieHunExp(), getLieHunCfgByIdLevel); };
    // Each slot is measured against the whole pool, so a true answer promises a rise for one slot,
    // not for several together.
    return anyOf(1, kSlots, canRise);
}

bool checkLieHunOpenIndex() {
    return anyOf(1, kSlots, [](int slot) {
        Value row = getLieHunOpenPlaceCost(slot);
        // Status 0 means the slot is still closed. The row is tested before its level and cost are
        // read, so a slot without an opening row gives no dot.
        return net().getLieHunEquipInfoByIndex(slot)["status"].i() == 0 && row && net().mLevel >= row["lv"].num() && hasMoney(row["cost"]);
    });
}

// Beast souls ----------------------------------------------------------------------------------------------------

bool beastSoulsActive() { return playerValue(attr_shouhun_active) != 0; }

bool checkShouHun() {
    if (!isOpenById(SystemId::kBeastSoulHunt)) return false;
    // Before activation neither levels, nor kept().is_have_sh, nor closed slots count, only
    // whether activation can be paid for.
    bool canGrow = beastSoulsActive() ? checkShouHunLevelUp() || kept().is_have_sh || checkShouHunOpenIndex() : checkShouHunActive();
    return drawAll({"sh_sj", "mainShouHun"}, isForceShowRed(SystemId::kBeastSoulHunt) || canGrow);
}

bool checkShouHunActive() { return !beastSoulsActive() && hasDiamonds(getGameShouHunConstByKey("activeSysGold")[1]); }

bool checkShouHunLevelUp() {
    // Activation is tested here again although checkShouHun has done so, so the answer also holds
    // when this function is called by itself.
    return beastSoulsActive() && anyOf(1, kSlots, [](int slot) {
        return soulCanRise(net().getShouHunEquipInfoByIndex(slot), net().getShouHunExp(), getShouHunCfgByIdLevel);
    });
}

bool checkShouHunOpenIndex() {
    // Opening a slot here depends on the total level from GuideManager and on attr_lingshi_count,
    // where the twin asks for the player's level and money. The total is the same for all slots,
    // so it is fetched once before the loop.
    const int levels = GuideManager::getYuanSuTotalLevel();
    return beastSoulsActive() && anyOf(1, kSlots, [levels](int slot) {
        Value row = getShouHunOpenPlaceCost(slot);
        bool closed = net().getShouHunEquipInfoByIndex(slot)["status"].i() == 0;
        return closed && row && levels >= row["lv"].num() && reaches(attr_lingshi_count, row["cost"]);
    });
}

// Awakening ------------------------------------------------------------------------------------------------------

bool checkMainJueXing() {
    if (!isOpenById(SystemId::kAwakening)) {                  // without a button nobody could see the dot, and the switch would stay red
        bool hasButton = FunManager::getOpenByDataId(SystemId::kAwakening)["alwaysShow"] == 1;
        return checkAddOrRemove("mainJX", hasButton && isForceShowRed(SystemId::kAwakening));
    }
    // Kept in a variable of its own, like the answer for the runes, so that both nodes are drawn
    // before the button gets their sum.
    bool canRise = checkAddOrRemove("juexing", GuideManager::checkJueXingLevelUp() || GuideManager::checkJueXingSkillLevelUp());
    bool hasRune = checkAddOrRemove("fuwen", GuideManager::checkFuWenWear());
    return checkAddOrRemove("mainJX", canRise || hasRune);
}

// When they are asked again --------------------------------------------------------------------------------------

static const Watches watches{
    {.check = checkLieHun,
     .costs = {&gameLieHunCfg},
     .values = {attr_money},
     .events = {EVENT_LIEHUN_EQUIP_CHANGED},
     .windows = {"Panel_liehun_base"},
     .behindSwitch = 19},
    {.check = checkShouHun,
     .hints = {"shouhun_active"},
     .costs = {&gameShouHunCfg},
     .values = {attr_shouhun_active, attr_lingshi_count, attr_yuansu_lv},
     .funds = {attr_gold, attr_bind_gold},
     .events = {EVENT_SHOUHUN_ACTIVE_STATUS, EVENT_SHOUHUN_EQUIP_CHANGED},
     .windows = {"Panel_shouhun_base"},
     .behindSwitch = 20},
    {.check = checkMainJueXing,
     .hints = {"juexing", "fuwen"},
     .costs = {&gameJueXing, &gameJueXingSkill, &gameJueXingConst},
     .events = {EVENT_FUWEN_BAG},
     .windows = {"Panel_juexing_base"},
     .behindSwitch = 27},
};

}  // namespace RedNodeManager
