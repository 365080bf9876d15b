// The dots of the bag, of the special rings and of splitting, and the counts of the bag's equipment.
#include "app/const/item_types.h"
#include "app/const/system_ids.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/net/state/disposal.h"

namespace RedNodeManager {

using namespace EquipType;

// Both ends belong to the range: sub-types 19 and 29 are demon slayers, 18 and 30 are not. Other
// types are refused whatever their sub-type.
bool isDemonSlayer(const Value& row) {
    constexpr int kFirstSubType = 19, kLastSubType = 29;
    return row["type"] == kRole && row["type2"].i() >= kFirstSubType && row["type2"].i() <= kLastSubType;
}

// The bag --------------------------------------------------------------------------------------------------------

bool checkBag() {
    // Stops at the first true answer, so the later checks may not run at all. Where each must run,
    // use openBagCheck.
    return checkAddOrRemove("mainBag", checkShenQiZP() || checkSplitting() || checkFusion() || checkBagFull() || checkWingSkillZhiHuan());
}

// Runs each check whatever the others answer, unlike checkBag. checkBagFull is left out, as it
// only answers and draws nothing.
void openBagCheck() {
    checkSplitting();
    for (auto check : {checkShenQiZP, checkFusion, checkWingSkillZhiHuan}) check();
}

// The bag counts as full a little early: 5 free places give true, 6 give false.
bool checkBagFull() {
    constexpr int kFewPlaces = 5;
    return net().getLeftBagNum() <= kFewPlaces;
}

bool checkXuMiBag() { return checkAddOrRemove("xumiBag", GuideManager::checkXuMiBagActive()); }

// Either sign is enough: the state is 1, or the value has reached its maximum. Both dots get the
// same answer.
bool checkShenQiZP() {
    return drawAll({"bagBag", "bagHuiShou"}, playerValue(attr_shenqi_state) == 1 || reaches(attr_shenqi_value, getGameShengShouMaxValue()));
}

// Rings ----------------------------------------------------------------------------------------------------------

constexpr int kBands = 3, kRingsOfBand = 5, kFirstRing = 300;          // by "type2": paralysis, revival, protection

// Asks only whether the ring's place is empty. A better ring for a place already filled gives no
// hint.
bool checkRing(const Value& row) { return !net().getItemInfo(ItemConst::reJieIndex, row["place"].i()); }

// Gives the sums that the last dumpBag left, for bands 1 to 3, without walking through the bag
// again.
Value getBagRingJingLianExp() { return kept().ring_exp; }

// The item is asked for only once the experience is complete. With "cumCount" 500 and 350 gained,
// 150 are missing, and 200 in the bag are enough whatever the item. With 500 gained nothing is
// missing, and a "needItem" that is not held refuses the slot. An empty row is refused too.
bool canRefineSlot(const Value& row, double exp, double experience) {
    const double need = row["cumCount"].num() - exp;
    const bool waitsForItem = need <= 0 && row["needItem"] && !holdsCost(row["needItem"]);
    return row && need <= experience && !waitsForItem;
}

bool checkRingJingLian(const Value& experience) {
    constexpr int kTopLevel = 30;
    // Slots count from 0 and bands from 1: slots 0 to 4 draw on band 1, 5 to 9 on band 2, 10 to 14
    // on band 3. At level 30 the row stays empty, which canRefineSlot refuses.
    auto canRefine = [&](int slot) {
        Value ring = net().getRingJianLianByIndex(slot);
        Value row = ring["lv"].i() < kTopLevel ? getGameRingJingLianByTypeLv(slot, ring["lv"].i()) : Value();
        return canRefineSlot(row, ring["exp"].num(), experience[slot / kRingsOfBand + 1].num());
    };
    // The slots are looked at only if the system is open and refinings are left.
    return checkAddOrRemove(
        "ring_jl", isOpenById(SystemId::kRingRefining) && net().mLeftJLRingCount > 0 && anyPlace(kBands * kRingsOfBand, canRefine));
}

// Five sub-types make a band: 300 to 304 give 1, 305 gives 2, 314 gives 3. 315 would give 4 and is
// left out, while sub-types below 300 fall into band 1. The sums go straight into the caller's
// list.
static void addRingExperience(const Value& bands, const Value& row) {
    int band = std::max(0, row["type2"].i() - kFirstRing) / kRingsOfBand + 1;
    if (band <= kBands) bands.set(band, bands[band].num() + row["jieLingExp"].num());
}

// Splitting ------------------------------------------------------------------------------------------------------

bool checkCanSplit(const Value& row) {
    // Judges by kind alone and asks neither the day nor which systems are open; splitGroupOf does
    // that. The routes of the bag changes use it to decide whether checkBag is worth running.
    static constexpr Set kTypes{kSpirit, kPrimordial, kAscension, kInnerAscension, kRebirth};
    return kTypes.has(row["type"]) || isDemonSlayer(row) || (row["type"] == kRole && ItemConst::isNormalEquip(row["type2"].i()));
}

// One of the classes of ItemConst; 0 for what cannot be split today.
static int splitGroupOf(const Value& row) {
    constexpr int kFineHonour = 6;
    // Comes first, so that whatever does not split today gets 0 before its type matters.
    if (!splitsToday(row)) return 0;
    switch (row["type"].i()) {
        case kRole: return isDemonSlayer(row) ? ItemConst::tumoType : ItemConst::equipType;
        case kSpirit: return ItemConst::qilingType;
        case kPrimordial: return ItemConst::yuanshenType;
        case kAscension: return isOpenById(SystemId::kAscensionSplit) ? ItemConst::feishengType : 0;
        // Only appraised honour gear of quality 6 or more has a group of its own. Unappraised
        // pieces and those of quality 5 go with the common equipment.
        case kHonour:
            return row["type3"] != kUnappraised && row["quality"].i() >= kFineHonour ? ItemConst::rongyuType : ItemConst::equipType;
        case kRebirth: return isOpenById(SystemId::kRebirthGear) ? ItemConst::zhuanshengType : 0;
        case kHolyArtefact: return ItemConst::equipType;
        default: return 0;
    }
}

bool checkSplit(const Value& groups) {
    // A group is red if the bag holds something for it and splits are left. Without a value from
    // splitsLeft, 1 is taken, so such a group is not held back by a limit.
    auto draw = [&](const char* key, int group) { return checkAddOrRemove(key, groups[group] && splitsLeft(group).value_or(1) > 0); };
    bool red = draw("splitEquip", ItemConst::equipType);
    // Joined with |= and not with ||, because each draw has to run even after an earlier one was
    // red; otherwise its dot would keep its old state.
    red |= draw("splitTumo", ItemConst::tumoType);
    red |= draw("splitqiling", ItemConst::qilingType);
    red |= draw("splitFeisheng", ItemConst::feishengType);
    red |= draw("splitYuanshen", ItemConst::yuanshenType);
    red |= draw("splitZhuanSheng", ItemConst::zhuanshengType);
    red |= draw("splitRongyu", ItemConst::rongyuType);
    return checkAddOrRemove("bagSplit", red || groups.size() > 1);
}

// One walk through the bag for rings and splitting ---------------------------------------------------------------

bool dumpBag(int mode) {
    // The walk gathers what both modes need, and the mode only decides which dots are drawn at the
    // end.
    bool ringToWear = false;
    List bands{0, 0, 0};
    Record groups;
    for (const auto& [slot, item] : net().getBagItemInfo().fields()) {
        Value row = getItemInfo(item["id"]);
        if (row["type"] == kRing) {
            // One ring to wear is enough, so checkRing is not asked again after the first. The
            // experience, however, must be added for every ring.
            ringToWear = ringToWear || checkRing(row);
            addRingExperience(bands, row);
        }
        if (int group = splitGroupOf(row)) groups.set(group, true);
    }
    // Kept before the modes part, so getBagRingJingLianExp has new sums after a walk in either
    // mode.
    kept().ring_exp = bands;
    if (mode == kDumpSplits) return checkSplit(groups);
    // Worked out on its own line, because checkRingJingLian draws a dot too; inside the || below
    // it would be skipped whenever there is a ring to wear.
    bool canRefine = checkRingJingLian(bands);
    return checkAddOrRemove("mainJie", ringToWear || canRefine);
}

// Counts of equipment --------------------------------------------------------------------------------------------

void initEquipCountByType() {
    // Puts a new, empty record in place of the old one, so nothing is counted twice.
    CheckState::EquipCounts& counts = kept().equipCounts.emplace();
    for (const auto& [slot, item] : net().getBagItemInfo().fields()) {
        // What is not equipment gets an empty row and is passed over without a look into the item
        // table.
        Value row = ItemConst::isEquipment(item["id"]) ? getItemInfo(item["id"]) : Value();
        if (!row || row["type"] == kHuntedSoul || row["type"] == kBeastSoul) continue;
        // Level first, then place. checkIsHeightEquipByPlace looks up pairs in the same order, so
        // both must change together.
        std::pair at{row["level"].i(), row["place"].i()};
        ++counts.item_count_place[at];
        // This set is narrower than the counts above: only role gear with an "otherIndex" enters
        // it.
        if (row["type"] == kRole && row["otherIndex"]) counts.item_place_level.insert(at);
    }
}

// A change names an item once, however many pieces moved and between which containers: only counting anew is right.
void refreshItemCount(const Value& itemId) {
    // Only drops the record. The walk happens when equipCounts is next asked, so several items in
    // one change cost one walk and not one each.
    if (ItemConst::isEquipment(itemId)) kept().equipCounts.reset();
}

// The reference holds only until refreshItemCount drops the record, so ask again after a bag
// change and do not keep it.
const CheckState::EquipCounts& equipCounts() {
    if (!kept().equipCounts) initEquipCountByType();
    return *kept().equipCounts;
}

// When they are asked again --------------------------------------------------------------------------------------

static bool canBeSplit(const Value& row) { return ItemConst::isEquipment(row["id"]) && splitGroupOf(row); }

static void countEquipment(const Value& event) {
    for (const auto& [id, change] : event["msg"].fields()) refreshItemCount(change["itemId"]);
}

static const Hearings hearings{
    {EVENT_BAG_CHANGE, countEquipment},
};
static const Watches watches{
    {.check = openBagCheck, .windows = {"Panel_bag"}},
    {.check = checkShenQiZP, .values = {attr_shenqi_value, attr_shenqi_state}, .windows = {"Panel_bag_bag"}, .within = {checkBag}},
    {.check = checkSplitting,
     .material = canBeSplit,
     .values = {attr_fs_jx_fj_num, attr_zhuanhseng_split, attr_huishou_nums},
     .windows = {"Panel_bag_split"},
     .within = {checkBag}},
    {.check = checkXuMiBag, .costs = {&gameXuMiConst}},
    {.check = checkRings,
     .costs = {&gameRingJingLian},
     .material = isOfType<kRing>,
     .events = {EVENT_RING_JINGLIAN_NUM},
     .windows = {"Panel_shenjie"},
     .behindSwitch = 10},
};

}  // namespace RedNodeManager
