/*
 * Keeps the player's progress in awakening, runes, mastery, the cursed weapon and combo kills,
 * five systems that share little but this state. The init methods fill the tables from lists sent
 * by the server, and later setters change single entries, with events for runes and combo skills.
 * The chk methods store nothing: they work out from levels, table rows and what the player holds
 * whether something can be raised or put on. Mastery needs its init first, because its setter only
 * changes entries that exist.
 */
#include "app/net/NetClient.h"

#include <algorithm>

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/awakening.h"
#include "app/manager/config/items.h"
#include "app/myutil/costs.h"

using namespace GameConfigManager;

// Awakening ------------------------------------------------------------------------------------------------------

constexpr int kOfLines = 1, kOfSkills = 2;         // the two lists of levels

// Nothing is cleared here, so an entry that the login doesn't mention keeps its level.
void AwakenState::initJueXingList(const Value& login) const {
    for (const Value& line : login["skillWakenList"].items()) juexing_list.set(line["intValue"], line["intValue2"]);
    for (const Value& skill : login["skillPurposeList"].items()) jxskill_list.set(skill["intValue"], skill["intValue2"]);
}

void AwakenState::setJueXingListByType(int kind, const Value& index, int level) const {
    if (kind == kOfLines) juexing_list.set(index, level);
    if (kind == kOfSkills) jxskill_list.set(index, level);
}

// An unknown kind gives an empty value instead of a level.
Value AwakenState::getJueXingListByType(int kind, const Value& index) const {
    if (kind != kOfLines && kind != kOfSkills) return {};
    return (kind == kOfLines ? juexing_list : jxskill_list)[index].i();
}

// Runes ----------------------------------------------------------------------------------------------------------

static Value emptySlots() { return List{"null", "null", "null", "null", "null"}; }

// Clears first, so that runes used up since an earlier login don't stay. Like
// setJueXingFuWenCount(), it lets in only runes the table knows, with a count above 0.
void AwakenState::initJueXingFuWenBag(const Value& login) const {
    jxfuwen_bag.clear();
    for (const Value& rune : login["runePackageList"].items())
        if (rune["intValue"].num() > 0 && getGameSkillFuWenById(rune["strValue"])) jxfuwen_bag.set(rune["strValue"], rune["intValue"]);
}

// The count is the new total, not a difference. With 3 held, 5 shows a gain of 2, 1 shows nothing,
// and 0 removes the entry. The event is sent in each of these cases.
void AwakenState::setJueXingFuWenCount(const Value& rune, int count) const {
    if (!getGameSkillFuWenById(rune)) return;
    int before = getJueXingFuWenCount(rune);
    if (count > 0) jxfuwen_bag.set(rune, count);
    else jxfuwen_bag.remove(rune);
    if (count > before) net().showGetItemText(rune, count - before);
    net().dispatchEvent(EVENT_FUWEN_BAG, {{"msgs", Record{{"itemId", rune}, {"count", count}}}});
}

void AwakenState::initJueXingFuWenEquip(const Value& login) const {
    for (const Value& skill : login["runeList"].items()) jxfuwen_euqip.set(skill["token"].str(), skill["list"]);
}

// A skill without an entry gets five "null" slots, so callers needn't handle a missing list.
Value AwakenState::getJueXingFuWenEquipBySkill(const Value& skill) const {
    Value slots = jxfuwen_euqip[skill.str()];
    return slots ? slots : emptySlots();
}

// Reads all slots, changes one and stores the list again. The storing matters for a skill without
// an entry, whose list was only just made.
void AwakenState::setJueXingFuWenEquipBySkill(const Value& skill, int slot, const Value& rune) const {
    Value slots = getJueXingFuWenEquipBySkill(skill);
    slots.set(slot, rune);
    jxfuwen_euqip.set(skill.str(), slots);
    net().dispatchEvent(EVENT_FUWEN_EQUIP, {{"msgs", Record{{"skillId", skill}}}});
}

// The counts are totals and go through the setter, which shows the gains and sends an event for
// each known rune.
SERVER_MESSAGE(S_3337_JieLingBossStatus) {
    if (result != 0) return;
    for (const Value& rune : msg["list"].items()) net().setJueXingFuWenCount(rune["strValue"], rune["intValue"].i());
}

// Mastery --------------------------------------------------------------------------------------------------------

constexpr int kMasteries = 13, kLast = kMasteries;

// All thirteen types start at level 0 and the sent ones replace them, so a type the server leaves
// out still has an entry for setZhuanJingList() to change.
void AwakenState::initZhuanJingList(const Value& levels) const {
    for (int type = 1; type <= kMasteries; ++type) zhuanJingList.set(type, {{"type", type}, {"level", 0}});
    for (const Value& entry : levels.items())
        zhuanJingList.set(entry["intValue"], {{"type", entry["intValue"].i()}, {"level", entry["intValue2"].i()}});
}

void AwakenState::setZhuanJingList(const Value& type, int level) const {
    if (Value mastery = zhuanJingList[type]) mastery.set("level", level);
}

// Tells whether the last mastery may rise, not whether it is at its top. From 0 it needs the
// twelve others at 5 or more, from 1 it needs each of them at exactly 10, and at 2 the answer is
// no.
bool AwakenState::IsZhuangJingMaxLv() const {
    constexpr int kOthersForFirstLevel = 5, kOthersForSecondLevel = 10, kTopLevel = 2;
    int level = getZhuanJingLevelByType(kLast);
    for (int type = 1; type < kLast; ++type) {
        int other = getZhuanJingLevelByType(type);
        if (level == 0 ? other < kOthersForFirstLevel : other != kOthersForSecondLevel) return false;
    }
    return level < kTopLevel;
}

bool AwakenState::chkZhuanJingUpgrade() const {
    if (!IsZhuanJingActiveSys) return true;
    double points = net().getPlayerValue(Const::attr_zhuanjing_num).num();
    for (int type = 1; type <= kMasteries; ++type) {
        int level = getZhuanJingLevelByType(type);
        Value row = getGameZhuanJingTbByTypeLevel(type, level);
        // The last mastery depends on all others. The rest depend at most on the one named in
        // their row, which must have left level 0.
        bool allowed = type == kLast ? IsZhuangJingMaxLv() : !row["type"] || getZhuanJingLevelByType(row["type"]) != 0;
        // The row of the current level holds the price of the next: at level 3 of 10 with a count
        // of 20, 20 points are enough.
        if (allowed && level < row["maxLv"].num() && points >= row["count"].num()) return true;
    }
    return false;
}

// The cursed weapon ----------------------------------------------------------------------------------------------

bool AwakenState::chkZuZhouHuanWuUpgrade() const {
    // At the top level there is nothing left to pay for, whatever the bag holds.
    if (nZuZhouHuanWuLv >= getZuZhouHuanWuMaxLv()) return false;
    Value row = getGameZuZhouHuanWuCfg(nZuZhouHuanWuLv);
    return holdsAll(row["itemId"], row["itemCount"]);
}

// Combo kills ----------------------------------------------------------------------------------------------------

constexpr int kFirstPlace = 2, kLastPlace = 9;
constexpr int kTopPairLevel = 5;                   // of the tables; higher pieces count as these

// An empty place counts as level 0, so a piece of level 1 already beats it.
static int levelOf(const Value& item) { return item ? GameConfigManager::getItemInfo(item["id"])["level"].i() : 0; }
static Value wornAt(int place) { return net().getItemInfo(ItemConst::lianzhanEquipIndex, place); }

// Replaces the whole list, in the order of the four fields. 0 means an empty slot and is kept as
// -1: 12, 0, 7, 0 becomes 12, -1, 7, -1.
void AwakenState::setLianZhanSkill(const Value& order) {
    tbSkillLianZhan = List{};
    for (Key slot : {Key("intValue"), Key("intValue2"), Key("intValue3"), Key("strValue")}) {
        const double skill = numberOf(order[slot].str());
        tbSkillLianZhan.push(skill == 0 ? -1 : skill);
    }
}

// A pair is worth its weaker piece: levels 7 and 4 give 4, and one missing piece gives 0.
int AwakenState::getLianJiSkillLvByPos(int place1, int place2) const { return std::min(levelOf(wornAt(place1)), levelOf(wornAt(place2))); }

Value AwakenState::getLianJiSkillCfg() const {
    List rows;
    // Takes the pairs 2-3, 4-5, 6-7 and 8-9. A pair of level 7 is looked up as 5, where the tables
    // end.
    for (int place = kFirstPlace; place < kLastPlace; place += 2)
        rows.push(getGameLianZhanSkillCfg(place, place + 1, std::min(getLianJiSkillLvByPos(place, place + 1), kTopPairLevel)));
    return rows;
}

bool AwakenState::getIsHaveEquip(int place, const Value& worn) const {
    // Must be strictly higher; a piece of the same level is no reason to change.
    return levelOf(bestBagPiece(ItemConst::lianzhanEquipIndex, place, alsoGoesInto(ItemConst::lianzhanEquipIndex))) > levelOf(worn);
}

bool AwakenState::chkLianJiSkillSet() const {
    auto isSet = [&](const Value& skill) {
        for (const Value& slot : tbSkillLianZhan.items())
            if (slot == skill) return true;
        return false;
    };
    for (const Value& row : getLianJiSkillCfg().items())
        if (row["level"].num() > 0 && !isSet(row["skill"])) return true;
    return false;
}

bool AwakenState::chkLianJiSet() const {
    if (!IsActiveLianZhan) return true;
    // Goes through the places 2 to 9 one by one, the last included, because here single pieces
    // count and not pairs.
    for (int place = kFirstPlace; place <= kLastPlace; ++place)
        if (getIsHaveEquip(place, wornAt(place))) return true;
    return chkLianJiSkillSet();
}

// The slots must be stored before the event, whose listeners may read them. A failed result leaves
// the old ones.
SERVER_MESSAGE(S_3352_Int3StrMsg) {                // after a change of combo equipment
    if (result != 0) return;
    net().setLianZhanSkill(msg);
    net().dispatchEvent(EVENT_LZ_SET_SKILL);
}
