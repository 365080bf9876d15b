// The dots of the guild, of friends, mail and achievements.
#include <cmath>

#include "app/AppUtil.h"
#include "app/UserConfig.h"
#include "app/const/system_ids.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/server_days.h"

namespace RedNodeManager {

// The guild ------------------------------------------------------------------------------------------------------

bool checkFamily() {
    // An open application is only the first reason; the loop adds the others with |=, so that
    // checkFamilyBagRed draws its two nodes even when the answer is already red.
    bool red = net().getFamilyApplyState() == 1;
    for (auto check : {checkFamilyJuanXianRed, checkFamilyBagRed, checkFamilyShopRed, checkFamilyBoss}) red |= check();
    // Sent on each run, whether or not anything has changed, and before mainFaimy is written.
    net().dispatchEvent(EVENT_FAMILY_RED_POINT_UPDATE);
    return checkAddOrRemove("mainFaimy", red && net().hasFamily());    // who has left one keeps its record
}

bool checkFamilyJuanXianRed() {
    // On the first day of the server donations give no dot, however much money is held.
    return game::getSvrOpenDay() > 1 && net().hasFamily() && net().mFamilyJuanXianNum.num() > 0 &&
           net().mMoney > getGameFamilydonations()[1]["count"].num();
}

bool checkFamilyShopRed() {
    constexpr int kRestockHours = 3;
    auto periodOf = [](double hour) { return std::floor(hour / kRestockHours); };
    Value looked = UserConfig::getConf("familyShopTag");
    // Red when a new period of three hours has begun since the last look: a look at 11 falls into
    // period 3 and 14 into period 4, so there is a dot; a look at 12 gives none. Without a look,
    // -1 yields period -1, which lies before period 0.
    return net().hasFamily() && periodOf(AppUtil::getHourTime(net().getServerTimeSecond())) > periodOf(looked ? looked.num() : -1);
}

bool checkFamilyBoss() {
    return isOpenById(SystemId::kGuildBoss) && net().getFamilyInfoByKey("bossTimes").num() > 0 && isForceShowRed(SystemId::kGuildBoss);
}

// Only the leaders can make room in the storehouse.
bool checkFamilyBagRed() {
    constexpr int kLastLeader = 2;
    // For others than the leaders the && ends before drawAll, so their two nodes are not touched.
    // An undecided showBagRed counts as false.
    return playerValue(net_guild_title) <= kLastLeader && drawAll({"familyBagWq", "familyBagSf"}, kept().showBagRed.value_or(false));
}

// Sets a definite answer, even with false, and from then on dealmsg927 no longer decides anything.
void setFamliyBagRed(bool red) {
    kept().showBagRed = red;
    checkFamily();
}

void dealmsg913(const Value& event) {
    net().dispatchEvent(EVENT_FAMILY_SHOP, {{"msg", event["msg"]}, {"result", event["result"]}});
    checkFamily();
}

void dealmsg927(const Value& event) {
    constexpr int kFewPlaces = 50;
    if (kept().showBagRed.has_value()) return;
    // With room for 300, 251 pieces leave 49 places and give a dot, while 250 leave 50 and do not.
    // In that case showBagRed stays undecided, so the next message is weighed again.
    if (getGameFamilyconst("familyBagMax").num() - event["msg"]["intValue"].num() < kFewPlaces) kept().showBagRed = true;
    checkFamily();
}

// Friends, mail, achievements ------------------------------------------------------------------------------------

bool checkFriend() { return checkAddOrRemove("mainFriend", !net().friendApplyList.empty()); }

bool checkEmailRedPoint() { return checkAddOrRemove("mainEmail", net().mEmailPoint == 1); }

bool checkAchievement() {
    // Both answers are taken before they are joined, so CJ_2 is drawn even when CJ_1 is red.
    bool rewards = checkAddOrRemove("CJ_1", isOpenById(SystemId::kAchievement) && net().achievementCount > 0);
    bool medal = checkAddOrRemove("CJ_2", GuideManager::checkAchievement());
    return checkAddOrRemove("mainAchievement", rewards || medal);
}

// When they are asked again --------------------------------------------------------------------------------------

static const Hearings hearings{
    {S_913_YouShangResp, dealmsg913},
    {S_927_IntIdMsg, dealmsg927},
};
// attr_money is listed because the donation check compares the player's money.
static const Watches watches{
    {.check = checkFamily, .values = {attr_money}, .events = {EVENT_FAMILY_APPLY, EVENT_FAMILY_INFO}, .behindSwitch = 12},
    {.check = checkFriend, .events = {EVENT_FRIEND_APPLY, EVENT_FRIEND_UPDATA}},
    {.check = checkEmailRedPoint, .behindSwitch = 17},
    {.check = checkAchievement,
     .hints = {"achievement"},
     .events = {EVENT_LOGIN_INIT_RESP, EVENT_ACHIEVE_CHANGE},
     .windows = {"Panel_chengjiu"},
     .behindSwitch = 13},
};

}  // namespace RedNodeManager
