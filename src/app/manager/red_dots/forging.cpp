// The dots of the forging window, of the gem holes and of the three souls.
#include "app/const/item_types.h"
#include "app/const/system_ids.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/net/state/disposal.h"

namespace RedNodeManager {

constexpr int kConsecration = 1, kSubduing = 2, kThreeSouls = 3;       // kinds in the table of consecration
// Subduing and the three souls number their places in one row: with places 0 to 9 they take 19 to
// 28 and 29 to 38. Since 19 + 10 = 29, a longer track would run into the next, so these three
// numbers must change together.
constexpr int kSubduingFirst = 19, kThreeSoulsFirst = 29, kTrackPlaces = 10;

// The window -----------------------------------------------------------------------------------------------------

static bool someEquipmentTabIsRed() {
    // Asking also draws: each check called here sets the dot of its tab. The chain ends at the
    // first red one, so the tabs after it are not redrawn; checkZuanZaoButtons does that for the
    // open window.
    return checkQiangHua() || checkGem() || checkFSQingHua() || checkZhuLing() || checkKaiGuang() || checkEquipFuMo();
}

static bool someSixPathsTabIsRed() { return checkLiuDaoRongLian() || checkLiuDaoQH(); }
static bool someElementTabIsRed() {
    return anyOf(1, Elements::kCount, checkYuanSuQiangHua) || checkYuanSuRongLian() || checkZhuanShengQH();
}

bool checkDuanZaoTab1() { return checkAddOrRemove("zhuzaoZZ", someEquipmentTabIsRed()); }
bool checkDuanZaoTab2() { return checkAddOrRemove("zhuzaoYS", someSixPathsTabIsRed() || someElementTabIsRed()); }

// Each tab of the window belongs to one of the two groups.
bool checkDuanZao() {
    // Both groups are asked before they are joined. With the calls inside the last line, a red
    // equipment group would keep "zhuzaoYS" from being redrawn.
    bool equipment = checkDuanZaoTab1();
    bool elements = checkDuanZaoTab2();
    return checkAddOrRemove("mainDZ", equipment || elements);
}

// Every tab is asked singly, since the group checks may stop early. The groups ask their tabs
// afresh and read no dots, so their place in the list does not matter. A new tab has to be added
// here as well as to its group's chain.
void checkZuanZaoButtons() {
    for (auto check : {checkQiangHua, checkZhuLing, checkFSQingHua, checkGem, checkKaiGuang, checkEquipFuMo}) check();
    for (int element = 1; element <= Elements::kCount; ++element) checkYuanSuQiangHua(element);
    for (auto check : {checkYuanSuRongLian, checkZhuanShengQH, checkDuanZaoTab1, checkDuanZaoTab2, checkLiuDaoQH, checkLiuDaoRongLian})
        check();
}

// Its tabs -------------------------------------------------------------------------------------------------------

bool checkQiangHua() { return checkAddOrRemove("zhuzaoQH", GuideManager::checkDuanZao()); }
bool checkFSQingHua() { return checkAddOrRemove("zhuzaoFSQH", GuideManager::checkFeiShengStrong()); }
bool checkZhuanShengQH() { return checkAddOrRemove("zhuzaoZS", GuideManager::checkZhuanShengQH()); }
bool checkLiuDaoQH() { return checkAddOrRemove("zhuzaoLiuDaoQH", isOpenById(SystemId::kSixPaths) && net().checkLiuDaoUpgrade()); }

bool checkYuanSuQiangHua(int element) {
    // Elements count from 1, so the first entry is only a filler: element 1 takes "zhuzaoYSFeng"
    // and element 4 "zhuzaoYSLei". A further element needs a further key.
    static constexpr Const::Rows<const char*, 5> kKeys{"", "zhuzaoYSFeng", "zhuzaoYSHuo", "zhuzaoYSBing", "zhuzaoYSLei"};
    return checkAddOrRemove(kKeys[element], GuideManager::checkYuanSuQiangHua(element));
}

// The caller's rule picks the kind of item. An item that beats what is worn does not count, so the
// dot does not invite the player to smelt it.
static bool hasSomethingToSmelt(bool (*smelts)(const Value& row)) {
    return bagHas([smelts](const Value& item, const Value& row) { return smelts(row) && !net().isBatterthanWear(item); });
}

bool checkYuanSuRongLian() { return checkAddOrRemove("zhuzaoYSRongLian", hasSomethingToSmelt(smeltsAsElement)); }
bool checkLiuDaoRongLian() { return checkAddOrRemove("zhuzaoLiuDaoRL", hasSomethingToSmelt(smeltsAsSixPaths)); }

bool checkZhuLing() {
    auto canInfuse = [](int part) {
        // The row is the one at the part's present level. If it names no item to pay with, the
        // part cannot turn the dot red, and holdsAll is not asked.
        Value row = getZhulingInfoByPart(part)[net().zhulingList[part]["lv"].i()];
        return row["cumId"] && holdsAll(row["cumId"], row["cumCount"]);
    };
    return checkAddOrRemove("zhuzaoZL", isOpenById(SystemId::kSoulInfusion) && anyPlace(kEquipPlaces, canInfuse));
}

// Consecration, subduing and the three souls share this test. The level is looked up by the
// caller, under the track's own number, but the place counts from the start of the track: place 3
// of subduing has its level under 19 + 3 = 22 and its cost at 3.
bool canConsecrate(int kind, int level, int place) { return holdsCosts(costsAt(getGameKaiGuangCfgByTypeLv(kind, level), place)); }

bool checkKaiGuang() {
    auto canRise = [](int place) { return canConsecrate(kConsecration, net().getEquipKaiGuangLevel(place), place); };
    // An open system that has not been activated yet is red whatever the player holds; costs
    // matter only afterwards.
    return checkAddOrRemove("zhuzaoKG", isOpenById(SystemId::kConsecration) && (!net().mIsActiveKG || anyPlace(kEquipPlaces, canRise)));
}

bool checkEquipFuMo() {
    auto canRise = [](int place) { return canConsecrate(kSubduing, net().getEquipFumoLevel(kSubduingFirst + place), place); };
    return checkAddOrRemove("zhuzaoFM", isOpenById(SystemId::kEnchanting) && (!net().mIsActiveFuMo || anyPlace(kTrackPlaces, canRise)));
}

// Gems -----------------------------------------------------------------------------------------------------------

// Four holes take one gem of each ordinary colour. The fifth takes the last colour, and opens when the four are filled.
constexpr int kOrdinaryHoles = 4, kLastHole = 5, kLastColour = 4;

bool isInlayGem(const Value& itemId) {
    if (!getGameStoneById(itemId)) return false;
    const Value row = getItemInfo(itemId);
    return row["type"] == ItemType::kGem && row["canUse"] == 1;
}

static std::map<int, int> bestGemsInBag() {        // colour -> level
    std::map<int, int> best;
    for (const auto& [slot, item] : net().getBagItemInfo().fields()) {
        if (!isInlayGem(item["id"])) continue;
        const Value gem = getGameStoneById(item["id"]);
        // A colour met for the first time starts at level 0. Gems of one colour at levels 3, 5 and
        // 4 leave 5, and a colour that is not in the bag has no entry.
        int& level = best[gem["gemPlace"].i()];
        level = std::max(level, gem["lv"].i());
    }
    return best;
}

// True if a hole can be opened, if the bag has a higher gem of a colour already worn, or if it has
// a colour not yet worn and a hole to take it. The holes are read first, and only then compared
// with the bag.
static bool canImproveGems(int place, const std::map<int, int>& inBag) {
    if (canOpenGemHole(place)) return true;
    Value holes = net().gemList[place]["list"];
    std::map<int, int> worn;
    bool hasEmptyHole = false, allFilled = true, wantsLast = false;
    for (int hole = 1; hole <= kLastHole; ++hole) {
        Value content = holes[hole];
        bool closed = !content || content == "null";
        // A closed hole has no content or the text "null"; an open one is either still without a
        // gem or holds a gem's id.
        if (!closed && content != "") {
            // An id that the gem table does not know still fills its hole, but adds no colour to
            // those worn.
            if (Value gem = getGameStoneById(content)) worn[gem["gemPlace"].i()] = gem["lv"].i();
        } else if (hole > kOrdinaryHoles) {
            // The fifth hole is of use when open and empty, or when still closed with the first
            // four filled. This relies on the loop reaching it last, when allFilled is final.
            wantsLast = !closed || allFilled;
        } else {
            // A closed hole cannot take a gem, yet it keeps the four from being complete just as
            // an empty one does.
            hasEmptyHole |= !closed;
            allFilled = false;
        }
    }
    for (auto [colour, level] : inBag) {
        auto same = worn.find(colour);
        const bool hasHole = colour == kLastColour ? wantsLast : hasEmptyHole;
        // A worn colour is only ever replaced: with level 3 worn, another 3 changes nothing and a
        // 4 does, whatever holes are empty.
        if (same != worn.end() ? level > same->second : hasHole) return true;
    }
    return false;
}

bool checkGem() {
    if (!isOpenById(SystemId::kGems)) return checkAddOrRemove("zhuzaoGem", false);
    // The bag is gone through once, and the result serves every place.
    std::map<int, int> inBag = bestGemsInBag();
    return checkAddOrRemove("zhuzaoGem", drawEach("gemItem", 0, kEquipPlaces - 1, [&](int place) { return canImproveGems(place, inBag); }));
}

// The three souls ------------------------------------------------------------------------------------------------

static int threeSoulsLevel(int place) { return net().getEquipSHQPLevel(kThreeSoulsFirst + place); }

// Whether the system is open is not asked here; checkSHQP does that before it comes to the places.
bool getIsSHQPShowRed(int place) { return canConsecrate(kThreeSouls, threeSoulsLevel(place), place); }

// The first tier that is not active decides.
bool canResonate() {
    int number = 0;
    for (const Value& tier : getThreeSoulsTiers().items()) {
        const int needed = tier["lv"].i();
        // The states count from 1, and the number must rise for each tier, skipped ones too, to
        // stay in step with the table.
        if (net().tbSHQPGongMingState[++number] == 1) continue;
        // One place below the needed level is enough to refuse. If the first tier is active and
        // the second needs 10, places all at 10 give true and a single 9 gives false; later tiers
        // are not looked at.
        return !anyPlace(kTrackPlaces, [needed](int place) { return threeSoulsLevel(place) < needed; });
    }
    // Reached when each tier is active, or when there are none.
    return false;
}

bool checkSHQP() {
    bool red = isOpenById(SystemId::kThreeSouls) && (!net().mIsActiveSHQP || anyPlace(kTrackPlaces, getIsSHQPShowRed) || canResonate());
    return checkAddOrRemove("mainSHQP", red);
}

// When they are asked again --------------------------------------------------------------------------------------

static bool checkAllElements() {
    bool red = false;
    // With |= each element is asked even after a red one, so all their dots are redrawn; || would
    // stop at the first.
    for (int element = 1; element <= Elements::kCount; ++element) red |= checkYuanSuQiangHua(element);
    return red;
}

static bool isOfElement(const Value& row) { return EquipType::isOfElement(row["type"].i()); }

// The table of consecration stands in three rows because checkKaiGuang, checkEquipFuMo and
// checkSHQP all take their costs from it. The elements are watched through checkAllElements, as
// checkYuanSuQiangHua needs an element to be called. Each single tab names checkDuanZao as the
// check it lies within, and a new tab needs the same.
static const Watches watches{

    {.check = checkDuanZao, .behindSwitch = 2},
    {.check = checkZuanZaoButtons, .windows = {"Panel_casting_base"}},
    {.check = checkQiangHua, .hints = {"qianghua"}, .costs = {&strengthens}, .events = {EVENT_DUANZAO_CHANGE}, .within = {checkDuanZao}},
    {.check = checkZhuLing, .costs = {&gameZhuling}, .events = {EVENT_ZHULING_REQ}, .within = {checkDuanZao}},
    {.check = checkFSQingHua, .hints = {"fsqianghua"}, .costs = {&FsStrengthens}, .events = {EVENT_FSINTENSIFY_REQ}, .within = {checkDuanZao}},
    {.check = checkGem,
     .hints = {"gem"},
     .costs = {&GameStone, &GameStoneOpen},
     .events = {EVENT_GEMOPEN_REQ, EVENT_GEM_REQ},
     .windows = {"Panel_gem"},
     .within = {checkDuanZao}},
    {.check = checkKaiGuang, .costs = {&gameKaiGuangCfg}, .within = {checkDuanZao}},
    {.check = checkEquipFuMo, .costs = {&gameKaiGuangCfg}, .within = {checkDuanZao}},
    {.check = checkAllElements,
     .hints = {"ysqianghua"},
     .costs = {&yuanSuStrengthens},
     .events = {EVENT_YUANSUINTENSIFY_REQ},
     .within = {checkDuanZao}},
    {.check = checkYuanSuRongLian, .material = isOfElement, .within = {checkDuanZao}},
    {.check = checkZhuanShengQH, .costs = {&zhuanshengStrengthens}, .within = {checkDuanZao}},
    {.check = checkLiuDaoQH,
     .hints = {"liudao"},
     .costs = {&liuDaoQiangHuaUpgrade},
     .events = {EVENT_LDINTENSIFY_REQ},
     .within = {checkDuanZao}},
    {.check = checkLiuDaoRongLian,
     .hints = {"liudaoronglian"},
     .material = isOfType<EquipType::kSixPaths>,
     .events = {S_3372_RecycleResp},
     .within = {checkDuanZao}},
    {.check = checkSHQP,
     .hints = {"sanhun_qipo"},
     .costs = {&gameKaiGuangCfg},
     .events = {EVENT_SHQP_ACTIVE_SYS, EVENT_SHQP_ACTIVE_GM_SYS, EVENT_SHQP_UPGRADE_SYS},
     .behindSwitch = 24},
    {.hints = {"kaikongshi"}, .funds = {attr_money}, .events = {EVENT_LEVEL_CHANGE}},
};

}  // namespace RedNodeManager
