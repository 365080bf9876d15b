// The tiers that rise by experience: whether one can rise, buy experience, or wear a better piece from the bag.
#include <algorithm>

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/item_types.h"
#include "app/const/system_ids.h"
#include "app/manager/config/ascension.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/honour.h"
#include "app/manager/config/items.h"
#include "app/manager/guide/growth.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"
#include "app/util.h"

using namespace Const;
using namespace EquipType;
using namespace GameConfigManager;
using namespace ItemConst;

namespace GuideManager {

namespace {

// Ties a system that has to be open to the player value that holds its level and to the rows of
// that level. Nothing is kept between calls: each method reads the level anew, so an answer holds
// only until the next change of the player's values.
struct Tier {
    const char* system;
    int levelKey;
    const Row& rowAt;

    bool isOpen() const { return FunManager::isOpenById(system); }
    double level() const { return playerValue(levelKey); }
    Value row() const { return rowAt(level()); }
    // The top is known by the lack of a row for the level above: at level 5 this is true only if
    // row 6 exists.
    bool hasNext() const { return isOpen() && rowAt(level() + 1); }
    // Gives the row of the present level, which says what leaving it takes, not the row of the
    // next one. It is empty while the system is closed or at the top, so one test of the row
    // covers both.
    Value step() const { return hasNext() ? row() : Value(); }
};

const Tier kHuaShen{SystemId::kTransformation, attr_huashen_lv, getGameHuaShenCfgByLv};
const Tier kHuaJie{SystemId::kRingTransformation, attr_huajie_lv, getGameHuaJieCfgByLv};
const Tier kHuaMo{SystemId::kDemonTransformation, attr_huamo_lv, getGameHuaMoCfgByLv};
const Tier kHuaSheng{SystemId::kBirthTransformation, attr_huasheng_lv, getGameHuaShengCfgByLv};
const Tier kHuaYu{SystemId::kHonourTransformation, attr_huayu_lv, getGameHuaYuCfgByLv};
const Tier kOrnaments{SystemId::kHonourOrnament, attr_rongyu_lv, getRongYuCfgByLevel};
const Tier kShengHun{SystemId::kHolySoul, attr_yuansu_shenghun_lv, getGameShengHunCfgByLv};
const Tier kZhuanSheng{SystemId::kRebirth, attr_zhuansheng_lv, getGameZhuanShengCfgByLv};

// A row without "exp" means no, so the empty row that step() gives at the top ends here as well.
bool hasExperience(const Value& row, int key) { return row["exp"] && reaches(key, row["exp"]); }

// Lists count from 1, so this is the first part of the setting: "20,5" gives "20".
Value priceOf(Key exchange) { return util::splitList(getGlobalPars(exchange), ",")[1]; }

// What the tiers wear ----------------------------------------------------------------------------------------------

bool isWithin(const Value& item, const Tier& tier, Key highestLevel) {
    // Uses row() and not step(), because pieces may still be worn at the tier's top level.
    Value row = tier.row();
    return row && item["level"].num() <= row[highestLevel].num();
}

// Says what one container takes. fits() asks whether a piece may go there, improves() also whether
// it beats the worn one. "row" is the configuration of an item and "item" the piece itself; mixing
// them up breaks worthOf(), which reads the score from the piece.
struct Wear {
    int container;
    const Tier& tier;
    int itemType;
    // A further condition, null if there is none. It is given the configuration row, not the piece
    // from the bag.
    bool (*allows)(const Value& item) = nullptr;
    bool opensByPlace = true;                      // the tier's row has the highest level of each place, 0 while that is locked
    int firstPlace = 0;
    bool byScore = false;                          // else the higher level is the better piece

    // Turns a configured place into a slot from 0: with firstPlace 19, place 21 is slot 2.
    int slotOf(const Value& row) const { return row["place"].i() - firstPlace; }
    double worthOf(const Value& item) const { return byScore ? item["scoreVP"].num() : getItemInfo(item["id"])["level"].num(); }

    // The type is tested first, so that "places" is only looked up for pieces that belong to this
    // container.
    bool fits(const Value& row) const {
        if (row["type"] != itemType || !isEquipment(row["id"]) || (allows && !allows(row))) return false;
        if (!opensByPlace) return true;
        // "places" counts from 1 and slots from 0. For slot 2 this reads the third entry: with 120
        // there, a piece of level 120 fits and one of 121 does not. The test for 0 keeps a locked
        // place shut even to a piece of level 0.
        double highest = tier.row()["places"][slotOf(row) + 1].num();
        return highest > 0 && highest >= row["level"].num();
    }

    bool improves(const Value& item, const Value& row) const {
        if (!fits(row)) return false;
        Value worn = net().getItemInfo(container, slotOf(row));
        // An empty slot takes any piece that fits. Equal worth is no improvement, or two like
        // pieces would be offered in turn for ever.
        return !worn || worthOf(item) > worthOf(worn);
    }
};

// The same number as TuMo::kFirstPlace; the two have to stay equal.
constexpr int kFirstDemonSlayerPlace = 19;

bool isAscendedFor(const Value& item) { return reaches(attr_feisheng, item["level"]); }
bool isHonouredFor(const Value& item) { return isWithin(item, kOrnaments, "equipJie"); }
// Both honour containers turn down unappraised pieces, whatever their level.
bool isAppraisedFor(const Value& item) { return item["type3"] != kUnappraised && isHonouredFor(item); }
bool suitsShengHun(const Value& item) { return isWithin(item, kShengHun, "equipLv"); }

// One row for each container, as wearOf() stops at the first match. Where opensByPlace is false,
// "allows" is the only limit on the level, so such a row must not go without it.
const Wear kWears[]{
    {.container = huashenEquipIndex, .tier = kHuaShen, .itemType = kAscension, .allows = isAscendedFor},
    {.container = huajieEquipIndex, .tier = kHuaJie, .itemType = kRing},
    {.container = huashengEquipIndex, .tier = kHuaSheng, .itemType = kGuard},
    {.container = huamoEquipIndex, .tier = kHuaMo, .itemType = kRole, .firstPlace = kFirstDemonSlayerPlace},
    {.container = huaYuEquipIndex, .tier = kHuaYu, .itemType = kHonour, .allows = isAppraisedFor, .byScore = true},
    {.container = rongyuIndex, .tier = kOrnaments, .itemType = kHonour, .allows = isAppraisedFor, .opensByPlace = false, .byScore = true},
    {.container = rongyuShenShiIndex, .tier = kOrnaments, .itemType = kOrnament, .allows = isHonouredFor, .opensByPlace = false},
    {.container = shenghunIndex, .tier = kShengHun, .itemType = kHolySoul, .allows = suitsShengHun, .opensByPlace = false},
};

const Wear* wearOf(int container) {
    const Wear* found = std::ranges::find(kWears, container, &Wear::container);
    return found == std::end(kWears) ? nullptr : found;
}

// Only for containers listed in kWears, since the result of wearOf() is used without a test for
// null.
bool canWearBetter(int container) {
    const Wear& wear = *wearOf(container);
    return wear.tier.isOpen() && wear.tier.row() && bagHas([&](const Value& item, const Value& row) { return wear.improves(item, row); });
}

}  // namespace

bool checkHuaShenWear() { return canWearBetter(huashenEquipIndex); }
bool checkHuaJieWear() { return canWearBetter(huajieEquipIndex); }
bool checkHuaShengWear() { return canWearBetter(huashengEquipIndex); }
bool checkHuaMoWear() { return canWearBetter(huamoEquipIndex); }
bool checkHuaYuWear() { return canWearBetter(huaYuEquipIndex); }
bool checkRongYuSSEquip() { return canWearBetter(rongyuShenShiIndex); }
bool checkShengHunEquip() { return canWearBetter(shenghunIndex); }

// Asks about type and limits only, not whether the system is open or the piece is better than the
// worn one.
bool mayWear(int container, const Value& itemRow) {
    const Wear* wear = wearOf(container);
    return wear && wear->fits(itemRow);
}

// The best piece of the bag for one slot, or an empty value. With level 80 worn and 90, 100 and
// 100 in the bag, the 90 is taken first, then the first 100; the second is not better and stays
// out.
Value findBetterPiece(int container, int slot) {
    const Wear* wear = wearOf(container);
    if (!wear) return {};
    Value best;
    for (const auto& [bagSlot, item] : net().getBagItemInfo().fields()) {
        Value row = getItemInfo(item["id"]);
        if (wear->slotOf(row) == slot && wear->improves(item, row) && (!best || wear->worthOf(item) > wear->worthOf(best))) best = item;
    }
    return best;
}

// Levels -----------------------------------------------------------------------------------------------------------

bool checkHuaShenLevelUp() { return kHuaShen.isOpen() && hasExperience(kHuaShen.row(), attr_huashen_exp); }    // also at the top
bool checkHuaJieLevelUp() { return hasExperience(kHuaJie.step(), attr_huajie_exp); }
bool checkHuaShengLevelUp() { return hasExperience(kHuaSheng.step(), attr_huasheng_exp); }

bool checkHuaMoLevelUp() {
    Value row = kHuaMo.step();
    // The price is an item and its count; "exp" only has to be present in the row.
    return row["exp"] && holds(row["needitem"], row["needcount"]);
}

bool checkHuaYuLevelUp() {
    Value row = kHuaYu.step();
    // The experience is kept under attr_rongyu_exp. Rows with "tupoItem" ask for that cost on top
    // of it.
    return hasExperience(row, attr_rongyu_exp) && (!row["tupoItem"] || holdsCost(row["tupoItem"]));
}

// The first level of these two is bought with diamonds.
bool checkShengHunLevel() {
    Value row = kShengHun.step();
    // "needExp" has two meanings: diamonds at level 0, experience from level 1 on.
    return row && (kShengHun.level() == 0 ? hasDiamonds(row["needExp"]) : reaches(attr_yuansu_shenghun_exp, row["needExp"]));
}

bool checkZhuanShengLevel() {
    // The first price is a constant and not part of a row, so step() is not asked and isOpen() has
    // to be tested here.
    if (kZhuanSheng.level() == 0) return kZhuanSheng.isOpen() && hasDiamonds(getGameZhuanShengConstByKey("cost"));
    Value row = kZhuanSheng.step();
    return row && reaches(attr_zhuansheng_exp, row["needExp"]);
}

// Exchanges --------------------------------------------------------------------------------------------------------

bool checkHuaShenUseItem() {
    constexpr int kVessels = 5500, kMostUses = 10;
    // With 9 uses counted the answer can still be yes, with 10 it is no.
    if (!kHuaShen.hasNext() || net().itemTypeUseCount[kVessels].i() >= kMostUses) return false;
    return bagHas([](const Value& item, const Value& row) {
        bool isVessel = item["id"] == "I5500001" || item["id"] == "I5500002" || item["id"] == "I5500003";
        // Only a full vessel counts, one whose own experience has come up to what its row needs.
        return isVessel && item["currentExp"].num() >= row["needExp"].num();
    });
}

bool checkHuaJieExp() {
    // Needs a use left in attr_huajie_num and a level still to reach; after that either of the two
    // prices is enough.
    return playerValue(attr_huajie_num) > 0 && kHuaJie.hasNext() && (hasMoney(priceOf("huajie1")) || hasDiamonds(priceOf("huajie2")));
}

bool checkHuaShengExp() {
    return playerValue(attr_huasheng_num) > 0 && kHuaSheng.hasNext() &&
           (hasXianli(priceOf("huasheng1")) || hasDiamonds(priceOf("huasheng2")));
}

// At level 0 the first level has to be bought before anything can be exchanged. There is no test
// for a next level, so the top does not end this.
bool checkShengHunExchange() { return kShengHun.isOpen() && kShengHun.level() > 0 && playerValue(attr_shenghun_count) > 0; }
bool checkZhuanShengDH() { return kZhuanSheng.isOpen() && kZhuanSheng.level() > 0 && playerValue(attr_zhuansheng_num) > 0; }

}  // namespace GuideManager
