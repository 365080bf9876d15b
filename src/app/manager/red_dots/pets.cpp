// The dots of the pet. Each tab's check writes its own answer to the pet's system button; checkPetMainPoint puts the sum there.
#include "app/AppUtil.h"
#include "app/UserConfig.h"
#include "app/const/system_ids.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/server_days.h"

namespace RedNodeManager {

// Compares the player's pet data, the config tables and the bag to see which part of the pet can
// be raised, activated or unlocked, and paints the nodes of the tabs with the answers. The tab
// checks share the node mainSkillPet, so a check that runs alone leaves its own answer there; the
// sum is right only after checkPetMainPoint has run them and written last. checkPetRedPoint stands
// apart with its own node, mainPet. Checks that find their system closed mostly return before they
// draw, which leaves their nodes as they were.
bool checkPetMainPoint() {
    if (!isOpenById(SystemId::kPets)) return false;
    bool red = false;
    // The loop adds up with |= and not ||, so that a red tab does not keep the later ones from
    // being drawn. The sum may be written only after the loop, because the checks overwrite
    // mainSkillPet on their way.
    for (auto check : {checkPetYuanSuRedPoint, CheckPetHuanChongPoint, checkPetKunPoint, checkPetYiShouRedPoint, checkZuZhouHuanWu})
        red |= check();
    return checkAddOrRemove("mainSkillPet", red);
}

// At the top level the dot invites to the trial of the second and third day, and to one look a day at the other tabs.
static bool topPetInvites() {
    constexpr int kTrialFrom = 2, kTrialTo = 3;
    const Value& pet = net().getHeroInfo();
    if (pet["lv"] != kPetTopLevel) return false;
    int day = game::getSvrOpenDay();
    // On days 2 and 3 a pet at the top level whose experienceAOETime is 0 is red at once; from day
    // 4 on only the daily flag decides.
    if (pet["experienceAOETime"].num() == 0 && day >= kTrialFrom && day <= kTrialTo) return true;
    // The flag is only read here: the dot stays until today's day is stored under hero_max_flag,
    // and comes back when the server's day changes.
    return UserConfig::getConf("hero_max_flag").str() != AppUtil::getDay(net().getServerTimeSecond());
}

bool checkPetRedPoint() {
    if (!isOpenById(SystemId::kPets)) return false;
    return checkAddOrRemove("mainPet", GuideManager::getCheckResult(List{GuideManager::levelHeroCanUp, 1}) || topPetInvites());
}

bool checkZuZhouHuanWu() {
    return drawAll({"mainSkillPet", "pet_ZuZhouHuanWu"}, isForceNodeShowRed("zuzhou_huanwu") && net().chkZuZhouHuanWuUpgrade());
}

// A level without experience is a breakthrough.
bool kunCanBreakThrough(int level) {
    Value next = getGameKunCfg(level + 1);
    // Three things must hold: the next row asks no experience, it has a level of its own, and its
    // item is in the bag. A level that does cost experience never counts here.
    return next["exp"] == 0 && next["lv"] != 0 && holdsCost(next["itemCount"][1]);
}

bool checkPetKunPoint() {
    Value level = net().getPlayerValue(attr_pet_kun_lv);
    // Without a numeric level there is no row to look up, so the check leaves before it draws
    // anything.
    if (!isOpenById(SystemId::kKun) || !level.isNumber()) return false;
    bool canBreakThrough = kunCanBreakThrough(level.i());
    bool unseen = isForceShowRed(SystemId::kKun);
    // unseen was read before this call and canBreakThrough is true here, so the update cannot
    // change what this pass draws; only later passes ask the status anew.
    if (unseen && canBreakThrough) updateForceRedStatus(SystemId::kKun);
    return drawAll({"mainSkillPet", "pet_kun"}, unseen || canBreakThrough);
}

bool canActivateHuanChong(const Value& skin) {
    // An entry in the fashion list is not enough: one with intValue2 of 0 still counts as not
    // activated, and the cost decides.
    for (const Value& owned : net().getHeroInfo()["fashion"].items())
        if (owned["intValue"] == skin["id"] && owned["intValue2"].i() >= 1) return false;
    return holdsCost(skin["items"]);
}

bool CheckPetHuanChongPoint() {
    bool red = false;
    // Here || may stop at the first hit, since canActivateHuanChong draws nothing.
    for (const Value& skin : getHuanchong().items()) red = red || canActivateHuanChong(skin);
    return drawAll({"mainSkillPet", "pet_HuanChong"}, red);
}

// The element pet ------------------------------------------------------------------------------------------------

// The skill's book has a row among the pills.
static bool canRaiseElementSkill() {
    constexpr int kSkill = 210001;
    // The cost stands in the row of the level the skill has now, not in that of the next one.
    return holdsCost(getSkill(kSkill, net().getSkill(kSkill)["lv"].i())["lvUpCostPar"][1]);
}

static bool canEatPill(int kind) {
    constexpr int kSkillBook = 10;
    if (kind == kSkillBook) return canRaiseElementSkill();
    Value row = getYuanSuPetDanYaoByType(kind);
    // One pill in the bag will do, as long as the level reached with it is below the row's count:
    // with a count of 20, level 19 is red and level 20 is not.
    return net().getItemCountById1({}, row["itemId"]) > 0 && net().getYuanSuPetLvByItem(row["itemId"]).num() < row["count"].num();
}

static bool canUnlockElementPet() {
    return net().mGold >= getYuanSuConstByKey("yshero_xh").num() && reaches(attr_todayrecharge_gold, getYuanSuConstByKey("yshero_cz"));
}

bool checkPetYuanSuRedPoint() {
    constexpr int kPillKinds[]{1, 2, 3, 4, 10, 11};
    if (!isOpenById(SystemId::kElementPet) || !net().checkIsActiveYuanSu()) return false;
    bool locked = net().mYuanSuPetStatus == 0;
    // A locked pet makes the tab red even if it cannot be paid for yet; petYSOpen turns red only
    // when gold and today's recharge both suffice. The pill nodes are drawn only once the pet is
    // unlocked.
    bool red = locked;
    checkAddOrRemove("petYSOpen", locked && canUnlockElementPet());
    if (!locked)
        for (int kind : kPillKinds) red |= checkAddOrRemove("petYS_" + std::to_string(kind), canEatPill(kind));
    return drawAll({"petYS_Tab", "mainSkillPet"}, red);
}

// Strange beasts -------------------------------------------------------------------------------------------------

bool checkPetYiShouRedPoint() {
    return isOpenById(SystemId::kPets) && isOpenById(SystemId::kBeasts) && drawAll({"mainSkillPet", "pet_yishou"}, checkPetYiShouLevevUp());
}

// The last beast can be activated only when all the others are.
static bool beastCanRise(const Value& beast) {
    constexpr int kLastBeast = 4;
    Value row = stepFrom(beast["level"].num(), [&](double level) { return getGameYiShouByLevel(beast["type"], level); });
    // With four beasts in the list this gives three, the number that must be active before type 4
    // may leave level 0. Other types and higher levels skip the test.
    int others = static_cast<int>(net().yishouList.size()) - 1;
    if (row["tupoId"] && beast["type"] == kLastBeast && beast["level"] == 0 && !net().checkYiShouActiveNums(others)) return false;
    return holdsStepItem(row, 0);
}

// An empty kind asks about all beasts, which is how the tab's check calls it; otherwise only the
// beast of that type counts.
bool checkPetYiShouLevevUp(const Value& kind) {
    for (const Value& beast : net().getYiShouInfo().items())
        if ((!kind || beast["type"].num() == kind.num()) && beastCanRise(beast)) return true;
    return false;
}

bool checkPetYiShouHHLevelUp(const Value& skin) {
    // No skin gives a dot before at least one beast is active, whatever the bag holds.
    if (!net().checkYiShouActiveNums(1)) return false;
    for (const Value& known : net().getYiShouHHInfo().items()) {
        if (skin && known["type"].num() != skin.num()) continue;
        if (holdsCost(getGameYiShouHHByLevel(known["type"], known["level"])["costType"])) return true;
    }
    return false;
}

// When they are asked again --------------------------------------------------------------------------------------

static const Watches watches{
    {.check = checkPetRedPoint, .hints = {"hero"}, .funds = {attr_money}, .events = {EVENT_LOGIN_INIT_RESP, EVENT_PET_CHANGE}},
    {.check = checkPetMainPoint, .events = {EVENT_LOGIN_INIT_RESP}, .behindSwitch = 23},
    {.check = checkPetYuanSuRedPoint,
     .costs = {&gameYuanSuPetCfgs},
     .values = {attr_todayrecharge_gold, attr_gold},
     .events = {EVENT_YUANSU_HD_CHANGED, EVENT_SKILL_CHANGE, EVENT_TASK_REMOVE},
     .windows = {"Panel_pet_yuansu"},
     .within = {checkPetMainPoint}},
    {.check = CheckPetHuanChongPoint, .costs = {&gameHuanchong}, .within = {checkPetMainPoint}},
    {.check = checkPetKunPoint, .costs = {&gameKunCfg}, .values = {attr_pet_kun_lv}, .within = {checkPetMainPoint}},
    {.check = checkPetYiShouRedPoint, .hints = {"yihsou"}, .costs = {&gameYiShou, &gameYiShouHuanHua}, .within = {checkPetMainPoint}},
    {.check = checkZuZhouHuanWu,
     .hints = {"zuzhou_huanwu"},
     .costs = {&gameZuZhouHuanWuCfg},
     .events = {EVENT_ZZHW_UPGRADE},
     .within = {checkPetMainPoint}},
};

}  // namespace RedNodeManager
