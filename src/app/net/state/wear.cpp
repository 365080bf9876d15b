/*
 * Compares items with what the player wears at the moment of the call. Config rows supply type,
 * level, quality and slot, net() supplies the worn pieces, and nothing is stored here. The general
 * check and the pop-up's offer share the helpers that find the worn piece but judge it by
 * different rules. Soul slots, artefacts, demon form and rare treasures each have their own
 * lookup.
 */
#include "app/const/system_ids.h"
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/item_types.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/util.h"

using namespace EquipType;
using namespace ItemConst;

constexpr int kSoulBeastGear = 35;                 // a "type2" of what the figure wears

static Value rowOf(const Value& item) { return GameConfigManager::getItemInfo(item["id"]); }
// Honour equipment that is yet to be appraised, and pieces that only lend their look
static bool isNotWorn(const Value& row) { return row["canDress"] == 0 || (row["type"] == kHonour && row["type3"] == kUnappraised); }

// An empty result means either that the item has no container or that its slot holds nothing;
// callers treat both as a free slot.
static Value wornInPlaceOf(const Value& row) {
    Value container = row["type"] == kSixPaths ? Value(equipIndex) : getItemPosXOfPlayer(row["id"]);
    return container ? net().getItemInfo(container, row["place"].i()) : Value();
}

// The weakest spirit equipment in these slots; nothing when one of them is free.
static Value weakestSpirit(const std::vector<int>& slots) {
    Value weakest;
    for (int slot : slots) {
        Value worn = net().getItemInfo(qiLing, slot);
        // One free slot ends the search. Callers read the empty result in opposite ways: as room
        // for the new piece, or in offerTopSpirit as a condition that is not met.
        if (!worn) return {};
        // The comparison is strict, so among equals the earlier slot stays: qualities 4, 2, 2 give
        // the second slot.
        if (!weakest || rowOf(worn)["quality"].num() < rowOf(weakest)["quality"].num()) weakest = worn;
    }
    return weakest;
}

static std::vector<int> slotsOf(const Value& place) {          // "3;18;33"
    std::vector<int> slots;
    for (const std::string& slot : util::split(place.str(), ";")) slots.push_back(Value(slot).i());
    return slots;
}

// A sub-grade counts only between equal levels; having one beats having none.
static bool higherSubGrade(const Value& row, const Value& worn) {
    // Equal sub-grades do not count as higher: against a worn 2, a 3 wins and another 2 does not.
    return row["type3"] && (!worn["type3"] || row["type3"].num() > worn["type3"].num());
}

bool WearState::isBatterthanWear(const Value& idOrItem, bool forceCompare) const {
    Value item = idOrItem.isRecord() ? idOrItem : Value();
    const Value id = item ? item["id"] : idOrItem;
    // A bare id leaves "item" empty and so fails here unless forceCompare is set.
    if (!forceCompare && !(item && item["currentIndexX"] == packgeIndex)) return false;
    if (!isEquipment(id)) return false;
    Value row = GameConfigManager::getItemInfo(id);
    if (isNotWorn(row)) return false;

    // Spirit equipment fits several slots and is measured against the weakest of them; other types
    // have a single slot.
    Value worn = row["type"] == kSpirit ? weakestSpirit(slotsOf(row["place"])) : wornInPlaceOf(row);
    if (!worn) return true;
    Value wornRow = rowOf(worn);
    if (row["type"] == kSpirit) return row["quality"].num() > wornRow["quality"].num();
    double level = row["level"].num();
    double wornLevel = wornRow["level"].num();
    if (row["type"] == kHonour) {
        // The score belongs to a concrete item, so a bare id is first looked up. Only when no item
        // is found do the row's level and quality decide, and then the player's level must suffice
        // as well.
        if (!item) item = net().getItemById({}, id);
        if (item) return item["scoreVP"].num() > worn["scoreVP"].num();
        return row["needLv"].i() <= net().mLevel &&
               (level > wornLevel || (level == wornLevel && row["quality"].num() > wornRow["quality"].num()));
    }
    // Level goes first: 80 beats 70 whatever the sub-grades are.
    return level != wornLevel ? level > wornLevel : higherSubGrade(row, wornRow);
}

// New equipment that the player could wear at once -------------------------------------------------------------

static int gradeOf(const Value& item) {            // of top spirit equipment: the last digit of its id
    // An id that ends in 7 has grade 7, an empty one grade 0. The last character must be a digit.
    std::string id = item["id"].str();
    return id.empty() ? 0 : id.back() - '0';
}

// Top spirit equipment can be worn only when the slots before its own are all filled.
static WearState::Offer offerTopSpirit(const Value& item, int place) {
    constexpr int kSlotsBefore = 15;
    std::vector<int> before;
    // For place 46 this collects the slots 45 down to 31.
    for (int slot = place - 1; slot >= place - kSlotsBefore; --slot) before.push_back(slot);
    Value weakest = weakestSpirit(before);
    Value worn = net().getItemInfo(qiLing, place);
    // The grade may not exceed that of the lowest-quality piece before it, yet must exceed the
    // worn one. With grade 3 before it and grade 2 worn, a 3 is offered and a 4 is not.
    return {weakest && gradeOf(item) <= gradeOf(weakest) && (!worn || gradeOf(item) > gradeOf(worn)), worn};
}

WearState::Offer WearState::offerToWear(const Value& item) const {
    Value row = rowOf(item);
    Value type = row["type"];
    if (isNotWorn(row) || (type == kRole && row["type2"] == kSoulBeastGear && net().bIsShowHunShowWnd)) return {};
    // A place that is a plain number marks top spirit equipment; the other kind lists its slots as
    // text.
    if (type == kSpirit && row["place"].isNumber()) return offerTopSpirit(item, row["place"].i());

    Value worn = type == kSpirit ? weakestSpirit(slotsOf(row["place"])) : wornInPlaceOf(row);
    // Only the types not named here are held back by the player's level, and that applies to a
    // free slot too.
    const bool isForLater = type != kSpirit && type != kHonour && type != kReincarnation && row["needLv"].i() > net().mLevel;
    if (!worn) return {!isForLater, {}};
    Value wornRow = rowOf(worn);
    double level = row["level"].num();
    double wornLevel = wornRow["level"].num();
    if (type == kSpirit) return {row["quality"].num() > wornRow["quality"].num(), worn};
    if (type == kHonour) return {item["scoreVP"].num() > worn["scoreVP"].num(), worn};
    // At equal levels the worn piece must have a sub-grade itself. Going from none to one is
    // therefore not offered, although isBatterthanWear counts it as better.
    if (type == kReincarnation)
        return {level > wornLevel || (level == wornLevel && wornRow["type3"] && higherSubGrade(row, wornRow)), worn};
    return {level > wornLevel && !isForLater, worn};
}

// Soul-hunt and beast-soul slots ---------------------------------------------------------------------------------

static bool beatsSoulSlots(const Value& slots, const Value& itemId, int level) {
    Value row = GameConfigManager::getItemInfo(itemId);
    if (!row["place"]) return false;
    bool freeSlot = false;
    Value weakest;
    for (const Value& slot : slots.items()) {
        // Slots with another status are passed over, even as free ones.
        if (slot["status"] != 1) continue;
        if (slot["itemId"].str().empty()) freeSlot = true;
        else if (GameConfigManager::getItemInfo(slot["itemId"])["place"] == row["place"] &&
                 (!weakest || slot["level"].i() < weakest["level"].i()))
            weakest = slot;
    }
    // A free slot counts only while no slot holds a piece of the same place; otherwise the new one
    // has to beat the lowest-level piece of that place.
    if (!weakest) return freeSlot;
    double quality = row["quality"].num();
    double worn = GameConfigManager::getItemInfo(weakest["itemId"])["quality"].num();
    // Quality goes before level: quality 4 at level 1 beats quality 3 at level 9.
    return quality != worn ? quality > worn : level > weakest["level"].i();
}

bool WearState::isBatterthanLieHunWear(const Value& itemId, int level) const {
    return beatsSoulSlots(net().liehunEquipInfo["equipList"], itemId, level);
}
bool WearState::isBatterthanShouHunWear(const Value& itemId, int level) const {
    return beatsSoulSlots(net().shouhunEquipInfo["equipList"], itemId, level);
}

// Artefacts, demon form, rare treasures --------------------------------------------------------------------------

bool WearState::isBatterthanShenQiWear(const Value& itemId) const {
    Value row = isEquipment(itemId) ? GameConfigManager::getItemInfo(itemId) : Value();
    if (row["type"] != kRole) return false;
    for (int container = donghuangIndex; container <= panguIndex; ++container) {
        // The containers follow one another, and artefacts count from 1: donghuangIndex is
        // artefact 1.
        int artefact = container - donghuangIndex + 1;
        if (net().getShenQiActiveByIndex(artefact) != 1) continue;
        Value takes = GameConfigManager::getShenShouCfgByTypeAndLevel(container, net().getShenQiLevelByIndex(artefact))["equipLevel"];
        double level = row["level"].num();
        // Both ends of the range are included. An artefact that does not fit is skipped, and the
        // next may still take the item.
        bool fits = level >= takes[1].num() && level <= takes[2].num();
        const Value held = net().getItemInfo(container, row["place"].i());
        if (fits && (!held || level > rowOf(held)["level"].num())) return true;
    }
    return false;
}

bool WearState::isBatterthanHuaMo(const Value& itemId) const {
    if (!FunManager::isOpenById(SystemId::kDemonTransformation) || net().getPlayerValue(Const::attr_huamo_lv).num() <= 0) return false;
    constexpr int kFirstPlace = 19;                // of demon-slayer gear; the container counts from 0
    const Value row = GameConfigManager::getItemInfo(itemId);
    // Place 19 is slot 0 of the container, place 21 is slot 2.
    const Value worn = net().getItemInfo(huamoEquipIndex, row["place"].i() - kFirstPlace);
    return !worn || row["level"].num() > rowOf(worn)["level"].num();
}

bool WearState::isBatterZhenBao(const Value& treasureId) const {
    Value row = GameConfigManager::getGameZhenBao(treasureId);
    Value worn = net().getZhenBaoInfoByPlace(row["place"]);
    // A treasure without a config row is never better, even when its place is free.
    return row && (!worn || row["lv"].num() > GameConfigManager::getGameZhenBao(worn)["lv"].num());
}

bool WearState::canRequireZhenBao() const {
    for (const auto& [slot, item] : net().getBagItemInfo(xiShiZhenBaoIndex).fields())
        if (isBatterZhenBao(item["id"])) return true;
    return false;
}
