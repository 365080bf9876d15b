// The dots of the portrait and the character's window, of demon subduing and of the wardrobe.
#include "app/UserConfig.h"
#include "app/const/system_ids.h"
#include "app/manager/guide/hint_table.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/manager/red_dots/growth_steps.h"

namespace RedNodeManager {

// The character --------------------------------------------------------------------------------------------------

bool checkHead() {
    // Each check named here draws its own dot as a side effect, so this is more than a question.
    // The keys it sums are the eight that checkRoleButtons draws.
    return checkAddOrRemove("mainHead", checkPlayerLevel() || checkXianBan() || checkShenQi() || checkTuMoJingLian() || checkQiLing() ||
                                            checkXiuLian() || checkFeiSheng() || checkHuanHua());
}

// Calls the checks one by one and drops their answers, so a red one does not keep the rest from
// being drawn. They are the same eight that checkHead joins with "or"; a check added to one list
// belongs in the other as well, or the portrait and the window's buttons will disagree.
void checkRoleButtons() {
    for (auto check :
         {checkPlayerLevel, checkXianBan, checkQiLing, checkXiuLian, checkFeiSheng, checkShenQi, checkHuanHua, checkTuMoJingLian})
        check();
}

bool checkPlayerLevel() { return checkAddOrRemove("roleLevel", GuideManager::getCheckResult(List{GuideManager::levelPlayerCanUp, 1})); }
bool checkXianBan() { return checkAddOrRemove("roleXianBan", GuideManager::checkXianBan()); }
bool checkTuMoJingLian() { return checkAddOrRemove("roleRole", GuideManager::checkJingLianTuMo()); }
bool checkYuanShen() { return checkAddOrRemove("mainYuanShen", GuideManager::checkYuanShen()); }
// One key stands for two chances, raising the level and activating something new; the second is
// asked only when the first is not there.
bool checkHuanHua() { return checkAddOrRemove("roleHH", GuideManager::checkHuanHuaLevel() || GuideManager::checkIsCanHuanHua()); }

// All the amounts of the row have to be held at once: both player values, the xianli and, where
// the row names one, the item. A row without an item passes on the other three.
static bool canPayCultivation(const Value& row) {
    if (!reaches(attr_ling_count, row["lingqi"]) || !reaches(attr_lingshi_count, row["lingshi"])) return false;
    return hasXianli(row["xianli"]) && (!row["item"] || holdsCost(row["item"]));
}

// While the system is closed the row is nothing, which makes the answer false but still passes
// through checkAddOrRemove, so an earlier dot is cleared instead of being left on.
bool checkXiuLian() {
    Value row = isOpenById(SystemId::kCultivation) ? stepFrom(playerValue(attr_xiulian_lv), getXiuLianCfgByLv) : Value();
    return checkAddOrRemove("roleXL", row && canPayCultivation(row));
}

// Before the first ascension the dot also invites to a first look at the page.
static bool canAscend() {
    // From the first ascension on, the guide alone decides and the setting below no longer
    // matters.
    if (playerValue(attr_feisheng) > 0) return GuideManager::checkFeisheng();
    // While IsTipsOpenFS reads 0 the dot is on whatever the player owns. Once it holds another
    // number, the diamonds must cover feishengExp of row 0.
    return UserConfig::getConf("IsTipsOpenFS").i() == 0 || hasDiamonds(getFeiShengCfg(0)["feishengExp"]);
}

bool checkFeiSheng() { return checkAddOrRemove("roleFS", isOpenById(SystemId::kAscension) && canAscend()); }

// Artefact spirits -----------------------------------------------------------------------------------------------

bool checkQiLing() {
    constexpr int kTypes = 3;
    return checkAddOrRemove("roleQL", isOpenById(SystemId::kWeaponSpirit) && anyOf(1, kTypes, checkQiLingByType));
}

// Stops at the first recipe that can be paid. It draws nothing itself; roleQL is drawn once by
// checkQiLing for all three types.
bool checkQiLingByType(int type) {
    for (const Value& recipe : getQiLingMadeInfoByType(type).items())
        if (checkQiLingById(recipe["id"])) return true;
    return false;
}

// The score is listed after the items, so four items leave it out.
std::vector<SpiritCost> spiritCosts(const Value& recipe) {
    constexpr size_t kMost = 4;
    constexpr char kScore[] = "I3100004";          // the item that stands for it
    std::vector<SpiritCost> costs;
    for (const Value& text : util::splitList(recipe["needItem"]).items()) {
        // Lists count from 1 here: a cost "A,5" gives the item id A as pair[1] and the amount 5 as
        // pair[2].
        const Value pair = util::splitList(text, ",");
        costs.push_back({pair[1], static_cast<double>(net().getItemCountById({}, pair[1])), pair[2].num()});
    }
    // The score is not an item in the bag, so the amount held comes from the player's values,
    // while the id only lets it stand in the same list as the items.
    if (recipe["needjifen"]) costs.push_back({kScore, playerValue(attr_qiling_score), recipe["needjifen"].num()});
    // Cuts from the end. Three items and a score just fill the four places; a fifth entry is
    // neither returned nor asked for in checkQiLingById.
    if (costs.size() > kMost) costs.resize(kMost);
    return costs;
}

// Takes the id of a recipe, as checkQiLingByType passes it, and looks the row up itself. The test
// for needItem is needed because all_of answers true for an empty list, so a row without costs
// would otherwise count as payable.
bool checkQiLingById(const Value& recipe) {
    const Value row = getQiLingMadeInfoById(recipe);
    return row["needItem"] && hasMoney(row["needmoney"]) && std::ranges::all_of(spiritCosts(row), &SpiritCost::isHeld);
}

// Demon subduing -------------------------------------------------------------------------------------------------

static bool petCanSubdue() { return net().getHeroInfo()["lv"].i() >= kPetTopLevel; }

bool checkMainFuMo() { return checkAddOrRemove("mainFM", checkFuMo() || checkShenTong() || checkFuMoYuanSu() || checkYuanSuShenTong()); }

// Unlike checkMainFuMo this does not stop at a red answer, so each of the four gets its turn when
// the window opens.
void checkFuMoBase() {
    for (auto check : {checkFuMo, checkShenTong, checkFuMoYuanSu, checkYuanSuShenTong}) check();
}

// Each of the two forced dots is brought up to date only once its player value is above 0; before
// that it is left alone.
void updateFuMoForce() {
    if (playerValue(attr_FMAdd) > 0) updateForceNodeRedStatus("fumoCjfm");
    if (playerValue(attr_pro) > 0) updateForceNodeRedStatus("fumoFmzx");
}

bool checkFuMo() {
    // Has to come first, since the next line reads the state of the two forced dots that this call
    // updates.
    updateFuMoForce();
    bool unseen = isForceNodeShowRed("fumoCjfm") || isForceNodeShowRed("fumoFmzx");
    // An unseen forced dot is enough by itself, even with a pet at level 69. Without one, the pet
    // must have reached level 70 and the guide must find an upgrade.
    return checkAddOrRemove("roleFM", unseen || (petCanSubdue() && GuideManager::checkFumpUp(1)));
}

// Both conditions stand before checkAddOrRemove, so roleST is not drawn until they hold. With a
// pet of level 70, an attr_FMLevel of 60 still answers false, and from 61 on the guide decides.
bool checkShenTong() {
    constexpr int kSubduingAbove = 60;
    return petCanSubdue() && playerValue(attr_FMLevel) > kSubduingAbove && checkAddOrRemove("roleST", GuideManager::checkShenTong());
}

bool checkFuMoYuanSu() {
    // drawEach gives every element a dot of its own and answers for all of them, and that answer
    // becomes the dot of fumoYS. Without an active element neither is drawn.
    return net().checkIsActiveYuanSu() &&
           checkAddOrRemove("fumoYS", drawEach("fumoYS_", 1, Elements::kCount, GuideManager::checkFuMoYuanSu));
}

// The wardrobe ---------------------------------------------------------------------------------------------------

// What expires cannot be refined.
static bool canRefine(const Value& owned, Key expiry, const Tree& rowOf) {
    // An expiry of 0 marks a piece that stays for good; any number above it rules refining out.
    if (!owned || owned[expiry].num() > 0) return false;
    // The lambda holds the id fixed, so stepFrom has only the level to vary, starting from the
    // piece's jlLv. The cost is then read from the row that it finds.
    return holdsCost(stepFrom(owned["jlLv"].num(), [&](double level) { return rowOf(owned["id"], level); })["needItem"]);
}

// Fashion and titles keep their expiry under different keys and their refining rows in different
// tables, which is why canRefine takes both as arguments.
bool checkFashionJLById(const Value& id) { return canRefine(net().fashionList[id], "validTime", getFashionJingLianByIdAndLevel); }
bool checkTitleJLById(const Value& id) { return canRefine(net().titleList[id], "invaildTime", getTitleJingLianByIdAndLevel); }

bool checkFashionRed() {
    // The tabs do not follow the order of the types: the second entry is tab 3 and the third is
    // tab 2. Titles are not in the table and always go to tab 5.
    static constexpr Const::Rows kTabOfType{1, 3, 2, 4};
    constexpr int kTitles = 5;
    std::set<int> tabs;
    for (const auto& [id, owned] : net().fashionList.fields())
        if (checkFashionJLById(owned["id"])) tabs.insert(kTabOfType[getFashionById(owned["id"])["type"].i()]);
    for (const auto& [id, owned] : net().titleList.fields())
        if (checkTitleJLById(owned["id"])) tabs.insert(kTitles);
    // The tabs are gathered first and drawn afterwards, so that all five are settled in one pass:
    // a tab where nothing can be refined any more loses its dot.
    return checkAddOrRemove("mainSZ", drawEach("sz_", 1, kTitles, [&](int tab) { return tabs.contains(tab); }));
}

// When they are asked again --------------------------------------------------------------------------------------

constexpr int kLevelPill = 70;                     // a type

static bool isAnything(const Value&) { return true; }

static bool isFashion(const Value& row) {
    // Only the first entry of useMPId is looked at; it tells whether using the item gives a
    // fashion or a title.
    const Value use = row["useMPId"][1];
    return use == "M_Fashion" || use == "m_AddTitle";
}

static bool donationRewardWaits() {
    constexpr int kTiers = 3;
    return anyOf(1, kTiers, GuideManager::canClaimDonation);
}

static const GuideManager::HintRows hints{
    {.key = "fsjx", .title = "player_fx_jx", .target = {"Panel_fs_recycle"}, .condition = donationRewardWaits, .inRollUp = false},
};
// Each entry pairs a check with what can change its answer. checkQiLing, for example, reads the
// items of qilingMade, the money and attr_qiling_score, and its entry lists these. A check that
// begins to read something else needs it in its entry too, or its dot goes stale.
static const Watches watches{
    {.check = checkMainFuMo, .behindSwitch = 6},
    {.check = checkRoleButtons, .windows = {"Panel_role"}},
    {.check = checkPlayerLevel, .material = isOfType<kLevelPill>, .within = {checkHead}},
    {.hints = {"level"}, .material = isAnything},  // the map and the fight decide, too, whether a pill may be taken
    {.check = checkXianBan, .hints = {"xianban"}, .values = {attr_Fairy}, .funds = {attr_FairyNum}, .within = {checkHead}},
    {.check = checkTuMoJingLian,
     .hints = {"jinglian_tumo"},
     .costs = {&gameTuMoJingLianAttr},
     .material = isDemonSlayer,
     .events = {EVENT_JINGLIAN_TUMO},
     .within = {checkHead}},
    {.check = checkQiLing, .costs = {&qilingMade}, .values = {attr_money, attr_qiling_score}, .within = {checkHead}},
    {.check = checkXiuLian,
     .hints = {"xiulian"},
     .costs = {&gameXiulian},
     .values = {attr_xiulian_lv},
     .funds = {attr_ling_count, attr_lingshi_count, attr_FairyNum},
     .within = {checkHead}},
    {.check = checkFeiSheng,
     .hints = {"feishengup"},
     .values = {attr_feisheng},
     .funds = {attr_feisheng_exp, attr_gold, attr_bind_gold},
     .within = {checkHead}},
    {.check = checkHuanHua,
     .hints = {"huanhua_lv", "huanhua_active"},
     .costs = {&gameHuanHuaCfg, &gameHuanHuaActiveCfg},
     .funds = {attr_gold, attr_bind_gold},
     .events = {EVENT_HUANHUA_LV, EVENT_HUANHUA_ACTIVE},
     .within = {checkHead}},
    {.check = checkYuanShen,
     .hints = {"yuanshenup"},
     .values = {net_yuanshen_lv},
     .funds = {net_yuanshen_exp, attr_money, attr_FairyNum},
     .events = {EVENT_LOGIN_INIT_RESP}},

    {.check = checkFuMoBase, .windows = {"Panel_fumo_base"}},
    {.check = checkFuMo,
     .hints = {"fumo"},
     .values = {attr_FMLevel},
     .funds = {attr_money},
     .events = {EVENT_PET_CHANGE},
     .within = {checkMainFuMo}},
    {.check = checkShenTong,
     .hints = {"shentong"},
     .values = {attr_FMLevel, attr_ShenTong},
     .funds = {attr_money, attr_FairyNum},
     .events = {EVENT_STLEVEL_CHANGE, EVENT_PET_CHANGE},
     .within = {checkMainFuMo}},
    {.check = checkFuMoYuanSu,
     .hints = {"ysfumo"},
     .funds = {attr_money, attr_FairyNum, attr_gold, attr_bind_gold},
     .windows = {"Panel_fumo_yuansu"},
     .within = {checkMainFuMo}},
    {.check = checkYuanSuShenTong,
     .hints = {"ysshentong"},
     .costs = {&gameYuanSuShenTong},
     .values = {attr_yuansu_lv, attr_yuansu_exp, attr_duihuan_ys},
     .funds = {attr_money, attr_FairyNum},
     .windows = {"Panel_shentong_yuansu"},
     .within = {checkMainFuMo}},

    {.check = checkFashionRed,
     .costs = {&gameFashionJingLian, &gameTitleJingLian},
     .material = isFashion,
     .windows = {"Panel_clothes"},
     .behindSwitch = 18},

      // Exchanges and rewards that only the hints know
    {.hints = {"xldh"}, .funds = {attr_money, attr_FairyBuyRe}, .events = {EVENT_PET_CHANGE}},
    {.hints = {"fsxw"}, .values = {attr_feisheng}, .funds = {attr_money, attr_feisheng_count_duihuan}},
    {.hints = {"fsjx"}, .values = {attr_fs_jx_num, attr_fs_jx_reward}},
};

}  // namespace RedNodeManager
