// The dots of what can be composed, and of the equipment that can be handed in for red packets.
#include <algorithm>
#include <cmath>

#include "app/UserConfig.h"
#include "app/const/item_types.h"
#include "app/const/system_ids.h"
#include "app/manager/guide/hint_table.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/myutil/recycle_rows.h"
#include "app/server_days.h"

namespace RedNodeManager {

using namespace EquipType;

// The composites that are hinted at ------------------------------------------------------------------------------

static bool isOffered(const Value& composite) { return composite["isShow"] == 1 && composite["openday"].num() <= game::getSvrOpenDay(); }

// Each cost starts with the item id, and the amount after it is dropped. The ids go through
// plainItemId because they become the keys of the fusion data.
static std::vector<std::string> materialsOf(const Value& composite) {
    std::vector<std::string> ids;
    for (const Value& cost : util::splitList(composite["item1"]).items()) ids.push_back(plainItemId(util::splitList(cost, ",")[1]));
    return ids;
}

static void listUnder(const std::string& material, const Value& composite) {
    const Value data = getFusionData();
    if (!data.has(material)) data.set(material, List{});
    // Nothing checks whether the id is listed already. A composite stands under each of its
    // materials and may be added again later; checkFusion skips the repeats.
    data[material].push(composite["id"]);
}

static void initFusionData() {
    constexpr int kInSpiritStones = 3;
    // Must be set before the loop: listUnder reaches the record through getFusionData, which would
    // start this function again if there were still nothing.
    kept().fusionData = Record{};
    for (const auto& [id, composite] : getGameComposite().fields()) {
        // Composites without isNotice are left out here, but addFusionData can still bring them
        // in, as it asks only whether they are offered.
        if (!isOffered(composite) || composite["isNotice"] != 1) continue;
        for (const std::string& material : materialsOf(composite)) listUnder(material, composite);
        // A composite that costs only spirit stones has no material to be listed under. The key
        // "lingshi" takes its place, so that checkFusion comes across it.
        if (!composite["item1"] && composite["consumeType"] == kInSpiritStones) listUnder("lingshi", composite);
    }
}

// Built on first use after a login and then kept, so a composite whose openday comes later is not
// in it until the data is built again or addFusionData adds it.
Value getFusionData() {
    if (!kept().fusionData) initFusionData();
    return kept().fusionData;
}

void addFusionData(const Value& id, bool noNotify) {
    if (Value composite = getGameCompositeById(id); isOffered(composite))
        for (const std::string& material : materialsOf(composite)) listUnder(material, composite);
    // With noNotify the caller adds several ids in a row and does without the two checks, which
    // would otherwise run after each of them.
    if (noNotify) return;
    checkFusion();
    checkBag();
}

void removeFusionData(const Value& id) {
    if (Value composite = getGameCompositeById(id); isOffered(composite))
        for (const std::string& material : materialsOf(composite)) {
            Value made = getFusionData()[material];
            // Goes from the end because a removal moves the later entries down. In the list 7, 9,
            // 9, removing 9 takes out position 3 and then 2; going upwards, the second 9 would
            // slip into the place just passed.
            for (size_t at = made.size(); at >= 1; --at)
                if (made[at] == id) made.remove(at);
        }
    checkFusion();
    checkBag();
}

static void initUserConfigFusion() {
    for (const Value& id : UserConfig::getConf("FusionNotices").items()) addFusionData(id, true);
}

// Composing ------------------------------------------------------------------------------------------------------

namespace {
struct Range {
    int lowest, highest;
    // Both ends belong to the range.
    bool has(const Value& number) const { return number.i() >= lowest && number.i() <= highest; }
};
}  // namespace

// The piece must beat what is worn, and the bag must not hold one of the same type and sub-type at
// its level or above. A level 5 piece in the bag rules out composing levels up to 5, but not level
// 6.
bool isCanComposeShengHun(const Value& row) {
    return net().isBatterthanWear(row["id"], true) && !bagHas([&](const Value&, const Value& held) {
        return held["type"] == row["type"] && held["type2"] == row["type2"] && held["level"].num() >= row["level"].num();
    });
}

// High beast equipment is hinted at one level above the best that is worn.
static bool isNextBeastPiece(const Value& row, int kind) {
    constexpr int kAlwaysUpTo = 13;
    // Up to level 13 a piece is hinted at whatever is worn. A level 15 piece needs a worn best of
    // at least 14.
    return row["level"].i() <= kAlwaysUpTo || net().getMaxLevelShengXiong(kind) >= row["level"].i() - 1;
}

static bool hasFreePrimordialPlace() {
    constexpr int kFirstPlace = 34, kLastPlace = 41;
    // One empty place among the eight from 34 to 41 is enough.
    return anyOf(kFirstPlace, kLastPlace, [](int place) { return !net().getItemInfo(ItemConst::equipIndex, place); });
}

// The first rule that fits decides, and a product that none of them fits is of use by the last
// line, unless it is a holy soul. A new kind of product is therefore hinted at until it gets a
// rule of its own.
static bool isOfUse(const Value& row) {
    constexpr Range kDemonSlayer{19, 28}, kBeast{12, 15}, kHolyBeast{30, 33}, kFirstPrimordialSet{501, 508};   // sub-types
    constexpr int kCuttingBook = 4000, kCutting = 140000;      // a sub-type, and the skill that it teaches
    Value type = row["type"];
    Value kind = row["type2"];
    if ((type == kRole && kDemonSlayer.has(kind)) || type == kCrossServer) return net().isBatterthanWear(row["id"], true);
    if (type == kRole && kBeast.has(kind)) return isNextBeastPiece(row, 1);
    if (type == kRole && kHolyBeast.has(kind)) return isNextBeastPiece(row, 2);
    // Only level 1 of this set depends on a free place; pieces of a higher level fall through to
    // the last line.
    if (type == kPrimordial && row["level"] == 1 && kFirstPrimordialSet.has(kind)) return hasFreePrimordialPlace();
    if (type == ItemType::kBook && kind == kCuttingBook) return !net().getSkill(kCutting);
    // It is wanted only while the player has it neither in the wardrobe nor in the bag.
    if (row["id"] == "I5600070") return !net().fashionList["ws013"] && !holds(row["id"], 1);   // the cursed weapon
    return type != kHolySoul || isCanComposeShengHun(row);
}

// consumeType decides first: 2 is paid in diamonds and 3 in spirit stones. For other numbers the
// recipe's npcId decides between xianli and money.
static bool holdsPrice(const Value& recipe) {
    constexpr int kDiamonds = 2, kSpiritStones = 3;
    Value price = recipe["needMoney"];
    if (recipe["consumeType"] == kDiamonds) return hasDiamonds(price);
    if (recipe["consumeType"] == kSpiritStones) return reaches(attr_lingshi_count, price);
    return recipe["npcId"] ? hasXianli(price) : hasMoney(price);
}

// Worn pieces count too.
static bool holdsMaterials(const Value& recipe) {
    for (const Value& material : util::splitList(recipe["item1"]).items())
        if (Value pair = util::splitList(material, ","); net().getItemCountAll(pair[1]) < pair[2].num()) return false;
    return true;
}

bool checkIsFusion(const Value& product) {
    constexpr int kNeverCloses = 9999;
    Value recipe = getGameCompositeById(product);
    Value row = getItemInfo(product);
    // A recipe without closelv stays open up to 9999, so openlv 50 alone gives the levels 50 to
    // 9999.
    const Range levels{recipe["openlv"].i(), recipe["closelv"] ? recipe["closelv"].i() : kNeverCloses};
    return recipe && row && levels.has(net().mLevel) && holdsPrice(recipe) && holdsMaterials(recipe) && isOfUse(row);
}

bool checkFusion() {
    // While the bag is closed the check ends before drawing anything and leaves the kept
    // fusionState as it was.
    if (!isOpenById(SystemId::kBag)) return false;
    Record tested, possible;
    std::set<int> types;
    for (const auto& [material, products] : getFusionData().fields())
        for (const Value& product : products.items()) {
            // The same composite turns up once for each of its materials; this keeps the costly
            // test to a single run.
            if (tested.has(product)) continue;
            tested.set(product, true);
            if (!checkIsFusion(product)) continue;
            possible.set(product, true);
            types.insert(getItemInfo(product)["type"].i());
        }
    // Stored before the windows are told to refresh below, so that getFusionState gives the new
    // result from then on.
    kept().fusionState = possible;

    // Four types have windows of their own; what is left belongs to the bag.
    drawAll({"rxzcFusion", "mainRXZC"}, types.erase(kCrossServer) > 0 && isOpenById(SystemId::kHolyDomain, true));
    drawAll({"mainSHZC", "shzcFusion"}, types.erase(kHolySoul) > 0);
    kept().is_have_lh = checkAddOrRemove("lh_dh", types.erase(kHuntedSoul) > 0);
    kept().is_have_sh = checkAddOrRemove("sh_dh", types.erase(kBeastSoul) > 0);
    checkAddOrRemove("bagFusion", !types.empty());

    LayerManager::getTargetNode("Panel_bag", List{"layerbag", "compose"}).fields()["refreshRedData"]();
    LayerManager::callPanel("Panel_kuafu", "refreshFusionRedData");
    return !types.empty();
}

Value getFusionState() {
    if (!kept().fusionState) checkFusion();
    // checkFusion leaves the state at nothing while the bag is closed, so the caller gets an empty
    // record instead.
    return kept().fusionState ? kept().fusionState : Record{};
}

// Red packets ----------------------------------------------------------------------------------------------------

using namespace RecycleRows;

static bool isMerged() { return net().getSvrMergeTime() > 0; }

bool checkIsRecycle(const Value& row) {
    // On a merged server only rows with isMerger count. What is left for the player and for the
    // server must both be above 0.
    if (!row || (isMerged() && !row["isMerger"]) || personalLeft(row) <= 0 || serverLeft(row) <= 0) return false;
    // A permanent row needs no running period. The other types do, and on an unmerged server their
    // rows with isMerger are refused.
    return row["type"] == kPermanent || (periodLeft(row["type"]) > 0 && (isMerged() || !row["isMerger"]));
}

void initRedBagData() {
    Value index = kept().redBagData = Record{};
    kept().redHadData = Record{};
    for (const Value& row : recycleModel.rows().items()) {
        if (!checkIsRecycle(row)) continue;
        Value items = util::splitList(row["equipId"]);
        // The cumItemId is indexed like the parts, so that its arrival also leads back to this
        // row.
        if (row["cumItemId"]) items.push(row["cumItemId"]);
        for (const Value& item : items.items()) {
            std::string id = plainItemId(item);
            if (!index.has(id)) index.set(id, List{});
            index[id].push(row["realId"]);
        }
        // Without its cumItemId the row is not counted yet; when that item comes,
        // refreshRedHadData finds the row through the index.
        if (!row["cumItemId"] || holds(row["cumItemId"], 1)) refreshRedHadOne(row["realId"]);
    }
}

Value getRedBagData() { return kept().redBagData; }

void refreshRedHadData(const Value& itemId) {
    for (const Value& rowId : kept().redBagData[plainItemId(itemId)].items()) refreshRedHadOne(rowId);
}

void refreshRedHadOne(const Value& rowId) {
    Value row = getRecycleModelById(rowId);
    bool ready = checkIsRecycle(row);
    // One of each part is enough, and after the first missing one the bag is not asked again.
    for (const Value& part : util::splitList(row["equipId"]).items()) ready = ready && holds(part, 1);
    if (ready) kept().redHadData.set(rowId, true);
    else kept().redHadData.remove(rowId);
}

bool getRedBagStatus(const Value& rowId) { return kept().redHadData.has(rowId); }

bool checkRedBagOne(const Value& rowId, const Value& tabs) {
    Value row = getRecycleModelById(rowId);
    // The kept state only tells that the parts were there when last counted. The period or the
    // remaining number may have run out since, so checkIsRecycle is asked again, and the cumItemId
    // is tested here because refreshRedHadOne does not look at it.
    if (!getRedBagStatus(rowId) || !checkIsRecycle(row) || (row["cumItemId"] && !holds(row["cumItemId"], 1))) return false;
    if (!tabs.has(row["type"])) tabs.set(row["type"], Record{});
    tabs[row["type"]].set(row["type1"], true);
    return true;
}

static void drawSubTabs(int type, const Value& marked) {
    constexpr int kTabOfPieces = 2;             // the other types follow
    Node page = LayerManager::getTargetNode("Panel_hongbaofuli_base", List{"layer", "tab_" + std::to_string(kTabOfPieces + type)});
    int first = type == kSets && !isMerged() ? 0 : 1;
    int last = type == kPermanent ? 3 : 4;
    // Sub-tabs count from 0 whatever the first button is. Sets on an unmerged server use buttons 0
    // to 4 for sub-tabs 0 to 4; otherwise button 1 shows sub-tab 0, up to button 3 for permanent
    // rows and 4 for the rest.
    for (int button = first; button <= last; ++button)
        showRed(page.find("img_tab_" + std::to_string(button)), bool(marked[button - first]));
}

static void lookAgainAsPeriodEnds() {
    double next = INFINITY;                        // ms
    for (int type : {kPieces, kSets})
        if (const double left = periodLeft(type); left > 0) next = std::min(next, left);
    // The time left is in milliseconds and the timer takes seconds; the extra second puts the
    // check after the end of the period, so 90000 left gives 91. With no period running, next
    // stays infinite and no timer is started.
    kept().recyclingEnds = std::isfinite(next) ? Scheduler::once(next / 1000 + 1, [] { checkRedBag(); }) : 0;
}

RedBagTabs checkRedBag() {
    // Each run sets the timer anew, and the timer runs this check, so the later of two periods
    // gets its turn after the earlier has ended.
    lookAgainAsPeriodEnds();
    RedBagTabs found;
    for (const Value& row : recycleModel.rows().items()) checkRedBagOne(row["realId"], found.tabs);
    drawEach("redType", kPieces, kPermanent, [&](int type) { return found.tabs.has(type); });
    // Types without a find are drawn as well, which clears the dots of their sub-tabs.
    for (int type : {kPieces, kSets, kPermanent}) drawSubTabs(type, found.tabs[type]);
    GuideManager::checkStrongHBFL(checkAddOrRemove("mainRed", found));
    return found;
}

void handleRecyleChanged(const Value& event) {
    Value id = event["id"];
    if (getRecycleModelById(id)) refreshRedHadOne(id);
    else refreshRedHadData(id);
    checkRedBag();
}

// When they are asked again --------------------------------------------------------------------------------------

static bool isComposed(const Value& row) {
    constexpr Range kSlayers{21, 28};              // sub-types of what is composed from its first level on
    // The keys of the fusion data are materials, so the second half matches what goes into a
    // composite, not what comes out of it.
    return (row["type"] == kRole && row["level"] == 1 && kSlayers.has(row["type2"])) || getFusionData().has(row["id"]);
}

static bool earnsRedPacket(const Value& row) { return getRedBagData().has(row["id"]); }

// Only fills the records; no dot is drawn from here.
static void prepareForLogin(const Value&) {
    initUserConfigFusion();
    initRedBagData();
}

static void hintAtArtefacts(const Value&) {
    constexpr int kLevel = 400;
    if (net().mLevel == kLevel) addFusionData("I5300002");
}

// Only counts the parts again. The dots are left to checkRedBag, which the watch below ties to the
// same items.
static void countParts(const Value& event) {
    for (const auto& [id, change] : event["msg"].fields()) refreshRedHadData(change["itemId"]);
}

// The index holds only the rows that could be handed in when it was built. Rows of a new period
// are missing from it, so it has to be rebuilt before the dots are drawn.
static void countForNewPeriod() {
    initRedBagData();
    checkRedBag();
}

static const GuideManager::HintRows hints{
    {"hbfl", "player_up_hbfl", {"Panel_hongbaofuli_base"}},
};
static const Hearings hearings{
    {EVENT_SERVER_INIT_OVER, prepareForLogin},
    {EVENT_LEVEL_CHANGE, hintAtArtefacts},
    {EVENT_BAG_CHANGE, countParts},
    {EVENT_RECYCLE_EQUIP, handleRecyleChanged},
};
static const Watches watches{
    {.check = checkFusion,
     .material = isComposed,
     .values = {attr_money, attr_gold, attr_bind_gold, attr_lingshi_count, attr_FairyNum},
     .windows = {"Panel_rxzc_base", "Panel_liehun_level", "Panel_shouhun_level", "Panel_shenghun_base"},
     .within = {checkBag, checkLieHun, checkShouHun}},
    {.check = [] { checkRedBag(); },
     .material = earnsRedPacket,
     .windows = {"Panel_hongbaofuli_base", "Panel_hongbaofuli_shoushi", "Panel_hongbaofuli_taozhuang", "Panel_hongbaofuli_yongjiu"}},
    {.check = countForNewPeriod, .values = {attr_recycleEndTime, attr_recycleTZEndTime}},
};

}  // namespace RedNodeManager
