// Whether an appearance, the XuMi bag or an awakening can be had, and whether a skill can wear a better rune.
#include "app/manager/config/awakening.h"
#include "app/const/system_ids.h"

#include "app/manager/config/items.h"
#include "app/manager/config/wardrobe.h"
#include "app/manager/guide/growth.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"

using namespace GameConfigManager;
using FunManager::isOpenById;

namespace GuideManager {

// Appearances, the XuMi bag ----------------------------------------------------------------------------------------

bool checkHuanHuaLevel() {
    if (!isOpenById(SystemId::kAppearance)) return false;
    // If the row of the present level names a price in diamonds, that alone decides and the items
    // are not looked at.
    if (Value diamonds = getGameHuanHuaCfgByLv(net().getHuanHuaLv())["consumeGold"]) return hasDiamonds(diamonds);
    return holdsCosts(stepFrom(net().getHuanHuaLv(), getGameHuanHuaCfgByLv)["consumeItems"]);
}

// needLv is held against the level of getHuanHuaLv, not the player's own. A skin that
// checkIsHuanHuaById already confirms is not offered again.
bool checkEquipHuanHuaById(const Value& skin) {
    Value row = getGameHuanHuaActiveCfgById(skin);
    return row && !net().checkIsHuanHuaById(skin) && net().getHuanHuaLv() >= row["needLv"].i();
}

bool checkIsCanHuanHua() {
    if (!isOpenById(SystemId::kAppearance)) return false;
    for (const auto& [id, skin] : getGameHuanHuaActiveCfgs().fields())
        if (checkEquipHuanHuaById(skin["id"])) return true;
    return false;
}

bool checkXuMiBagActive() {
    return isOpenById(SystemId::kXuMiBag) && net().mIsActiveXuMiBag <= 0 && holdsCost(getGameXuMiConstByKey("openItem"));
}

// Awakening --------------------------------------------------------------------------------------------------------

constexpr int kOfAwakenings = 1, kOfSkills = 2;    // the two lists of levels

// A missing row has no itemId either, so a level past the end of the table answers false instead
// of counting as free.
static bool holdsItemsOf(const Value& row) { return row["itemId"] && holdsAll(row["itemId"], row["itemCount"]); }

// Unlike elsewhere, a row tells what it costs to reach its level.
bool canRaiseJueXing(int awakening) {
    // At level 3 the row of level 4 is asked.
    return holdsItemsOf(getGameJueXingCfgBySkillLv(awakening, net().getJueXingListByType(kOfAwakenings, awakening).i() + 1));
}

bool checkJueXingLevelUp() {
    constexpr int kAwakenings = 2;
    if (!isOpenById(SystemId::kAwakening)) return false;
    // Until the system is activated the question is whether its activation can be paid;
    // afterwards, whether awakening 1 or 2 can rise.
    return net().mIsActiveJX == 1 ? anyOf(1, kAwakenings, canRaiseJueXing) : holdsCost(getGameJueXingConst("activeCost"));
}

bool checkJueXingSkillLevelUp() {
    constexpr int kSkill = 1;
    return isOpenById(SystemId::kAwakening) &&
           holdsItemsOf(getGameJueXingSkillByTypeLv(kSkill, net().getJueXingListByType(kOfSkills, kSkill)));
}

// Runes ------------------------------------------------------------------------------------------------------------

bool checkFuWenIsOpen(int skillSlot, int runeSlot) {
    // The awakening that opens the runes of each skill slot: slot 1 depends on awakening 3, slot 2
    // on awakening 1. Slots count from 1 and the array from 0, and a slot outside it is refused
    // before the array is read.
    constexpr int kAwakeningOfSlot[]{3, 1, 4, 6, 5, 2};
    if (skillSlot < 1 || skillSlot > std::ssize(kAwakeningOfSlot)) return false;
    int awakening = kAwakeningOfSlot[skillSlot - 1];
    Value row = getGameJueXingCfgBySkillLv(awakening, net().getJueXingListByType(kOfAwakenings, awakening));
    // "num" is how many rune slots are open at this level: with 2, slots 1 and 2 are open and slot
    // 3 is not.
    return row && runeSlot <= row["num"].num();
}

// Goes through the bag, a count for each rune id, until one rune passes. Entries with a count of 0
// and ids without a row are passed over.
template <class Test> static bool holdsRune(const Test& passes) {
    for (const auto& [id, count] : net().jxfuwen_bag.fields())
        if (Value rune = getGameSkillFuWenById(id.text()); rune && count.num() > 0 && passes(rune)) return true;
    return false;
}

// Looks at all slots of the skill, not just the one to be filled. Empty slots yield no row and do
// not count.
static bool wearsKindOf(const Value& slots, const Value& rune) {
    for (const Value& id : slots.items())
        if (Value worn = getGameSkillFuWenById(id); worn && worn["f_type"] == rune["f_type"]) return true;
    return false;
}

// For an empty slot the rune must belong to this very skill, and no other slot may already wear
// its kind. For a filled slot it must be of the worn kind and higher in quality or in needLv; one
// of the two is enough.
bool hasBetterFuWen(const Value& skill, int runeSlot) {
    Value slots = net().getJueXingFuWenEquipBySkill(skill);
    Value worn = getGameSkillFuWenById(slots[runeSlot]);
    return holdsRune([&](const Value& rune) {
        if (!worn) return rune["skillPreId"].str() == skill.str() && !wearsKindOf(slots, rune);
        return rune["f_type"] == worn["f_type"] &&
               (rune["quality"].num() > worn["quality"].num() || rune["needLv"].num() > worn["needLv"].num());
    });
}

bool checkFuWenWear() {
    constexpr int kRuneSlots = 3;
    // Spares the walk through all skills when there is nothing to put in.
    if (net().jxfuwen_bag.empty()) return false;
    for (const Value& skill : gameSkills.rows().items()) {
        // The table has rows for skills at several levels; what remains are first skills, without
        // a previd, in the row that matches the level the player has.
        if (!skill["pos"] || skill["previd"] || skill["lv"].i() != net().getSkill(skill["id"])["lv"].i()) continue;
        // "pos" is one higher than the skill slot: pos 2 is slot 1. A pos of 1 gives slot 0, which
        // checkFuWenIsOpen refuses.
        auto improves = [&](int slot) { return checkFuWenIsOpen(skill["pos"].i() - 1, slot) && hasBetterFuWen(skill["id"], slot); };
        if (anyOf(1, kRuneSlots, improves)) return true;
    }
    return false;
}

}  // namespace GuideManager
