/*
 * Picks one row from today's list of recommendations: the first, from the current position on,
 * whose condition is not met yet. getTodayRecommend filters and sorts the rows of the day;
 * updateTuijianState walks them with isMet and sends the result out as EVENT_JINRITUIJIAN_STATE.
 * The events in index_name lead through onStateChange to another walk when they concern the row at
 * the current position. Walking moves the position forward; init, initIndex or an explicit
 * position can set it back.
 */
#include "app/manager/TuijianManager.h"

#include <algorithm>
#include <set>
#include <vector>

#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/editions.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/vip.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/recharge/VipManager.h"
#include "app/net/NetClient.h"
#include "app/net/state/privilege_card.h"
#include "app/server_days.h"

using namespace Const;

namespace TuijianManager {

namespace {

enum Condition {                                   // a row's "type"
    ActivityTaken = 1,
    GiftBought,
    PetTitle,
    PetLevel,
    SkillLearnt,
    RewardTaken,
    BonusesUsed,
    GiftsOfType,
    AnyGiftBought,
    Draws,
    Card,
    GrowthFund,
    CumulativeClaims,
    RechargedToday,
    Privilege,
    SpiritPet,
};

struct Change {                                    // the event that tests rows again
    Key event;
    std::set<int> rows;
    std::vector<Value> ids = {};                   // where the event names what changed: that of each row
};

const std::vector<Change>& index_name() {
    // Static, because the listeners in init keep references to its elements.
    static const std::vector<Change> changes{
        {EVENT_JINRITUIJIAN_RECHARGE_CHANGE, {1, 2, 3}, {Activity_First_j, Activity_First, Activity_First2}},
        {EVENT_JINRITUIJIAN_CZTH_CHANGE,
         {4, 5, 6, 7, 14},
         {Activity_Czth_MaBi, Activity_Czth_cjgs, Activity_Czth_cjfm, Activity_Czth_fmzx, Activity_Czth_ddqg}},
        {EVENT_JINRITUIJIAN_CWSL_CHANGE, {8}},
        {EVENT_JINRITUIJIAN_OPEN_TEHUI_CHANGE, {9}},
        {EVENT_JINRITUIJIAN_SCLB_RECHARGE_CHANGE, {10, 11, 13, 16, 18, 20, 21, 22}},
        {EVENT_JINRITUIJIAN_CWQM_CHANGE, {12}},
        {EVENT_JINRITUIJIAN_XUNBAO_CHANGE, {15, 25}},
        {EVENT_JINRITUIJIAN_RMB_CHANGE, {17}},
        {EVENT_JINRITUIJIAN_CJTZ_CHANGE, {19}},
        {EVENT_VIP_CARD_CHANGE, {23}},
        {EVENT_CHENGZHANGJIJIN_TOUZI, {24}},
        {EVENT_JINRITUIJIAN_LJCZ_CHANGE, {26}},
        {EVENT_JINRITUIJIAN_TZJL_CHANGE, {27}},
        {EVENT_JINRITUIJIAN_VIP_TEQUAN_CHANGE, {28}},
        {EVENT_JINRITUIJIAN_LINGCHONG_CHANGE, {29}},
    };
    return changes;
}

Value idOf(const Change& change, int row) {
    // The ids follow the ascending order of the rows: 14 is the fifth of {4, 5, 6, 7, 14}, so it
    // gets ids[4]. The row has to be in the set; both callers check that first.
    return change.ids.empty() ? Value() : change.ids[std::distance(change.rows.begin(), change.rows.find(row))];
}

struct State {
    Value today_data;                              // nothing until it is first listed
    int index = 1;
    int recommended = 0;                           // the row's id; 0 for none
    EventProxy events;
} var;

Value todaysRow(int position) {
    if (!var.today_data) getTodayRecommend();
    return var.today_data[position];
}

bool isActivityTaken(const Value& activity, const Value& part) {
    if (activity == Activity_First_j || activity == Activity_First) return ActiveManager::getActiveStatus(activity) == Active_HasGet;
    if (activity == Activity_First2) return ActiveManager::checkRechageFljl();
    if ((activity == Activity_Cjtz || activity == Activity_Tzjl) && ActiveManager::getActive(activity))
        return ActiveManager::getActive(activity)["touziStatus"].i() != 0;
    Value status = ActiveManager::getSubActiveStatus(activity, part, activity == Activity_Czth);
    // No status counts as taken, so that a part without one does not hold up the list.
    return !status || status == Active_HasGet;
}

int cumulativeClaims() {
    int claims = 0;
    for (const auto& [reward, status] : net().continuityMaps.fields()) claims += status == Active_HasGet;
    return claims;
}

// Any value above 0 will do; it is not compared with the present time.
bool hasHeldPrivilege(int card) { return net().getPlayerValue(endOfCard(card)).num() > 0; }

bool isMet(const Value& row) {
    constexpr double kFenPerYuan = 100;
    Value pars = row["pars"];
    switch (row["type"].i()) {
        case ActivityTaken: return isActivityTaken(pars[1], pars[2]);
        case GiftBought:
        case AnyGiftBought:
            for (const Value& gift : pars.items())
                if (VipManager::getGiftHasBuyCount(gift) > 0) return true;
            return false;
        case PetTitle: return !net().getMyHeroTitle().empty();
        // Without a pet the row counts as met. The level must be above the number: 50 does not
        // meet 50.
        case PetLevel: return !net().getHeroInfo() || net().getHeroInfo()["lv"].i() > pars[1].i();
        case SkillLearnt: return bool(net().getSkill(pars[1]));
        case RewardTaken: return false;                // until the server says otherwise
        case BonusesUsed: return VipManager::getRechargeCount() >= pars[1].i();
        case GiftsOfType: return VipManager::getGameGiftCount(pars[1].i()) >= pars[2].i();
        case Draws: return net().lotteryTotal.i() >= pars[1].i();
        case Card: return VipManager::checkHaveCard();
        case GrowthFund: return net().mVipCzjjPoint != 0;
        case CumulativeClaims: return cumulativeClaims() >= pars[1].i();
        // 3000 fen are 30 yuan, which meets a row that asks for 30.
        case RechargedToday: return net().getTodayRecharge().num() / kFenPerYuan >= pars[1].num();
        case Privilege: return hasHeldPrivilege(pars[1].i());
        case SpiritPet: return bool(net().eyePet);
        // An unknown type counts as met, so the walk passes over it.
        default: return true;
    }
}

void moveOnIfTaken(const Value& row) {
    ActiveManager::sendMsg(row["pars"][1], [row](const Value& reply, int result) {
        // By the time of the answer another row may have its turn; then the answer is dropped.
        if (result != 0 || todaysRow(var.index)["id"] != row["id"]) return;
        // Starts the next walk one position on, since isMet would stop at this same row again.
        for (const Value& entry : reply["list"].items())
            if (entry["count"] == row["pars"][2] && entry["status"] == Active_HasGet) return updateTuijianState(var.index + 1);
    });
}

// Two offers get an arrow when their turn comes during play. What a login finds recommended gets none.
void pointAtRecommended() {
    constexpr int kSecondRecharge = 3, kPetParalysis = 4;
    if (var.recommended == kPetParalysis) GuideManager::showArrowById("mabilvguide");
    if (var.recommended == kSecondRecharge) GuideManager::showArrowById("shouchong2guide");
}

void onStateChange(const Change& change, const Value& event) {
    // This call also builds the list if there is none, so the check for an empty one comes after
    // it.
    int row = todaysRow(var.index)["id"].i();
    if (var.today_data.empty()) return MyLog::print("拿不到今日推荐数据");
    // An event with ids must name the current row's own: for row 2 that is Activity_First.
    if (!change.rows.contains(row) || (!change.ids.empty() && event["id"] != idOf(change, row))) return;
    const int before = var.recommended;
    updateTuijianState();
    if (var.recommended != before) pointAtRecommended();
}

void handleAttrChange(const Value& event) {
    if (event["msg"].has(attr_todayrecharge_rmb)) net().dispatchEvent(EVENT_JINRITUIJIAN_RMB_CHANGE);
}

}  // namespace

void init() {
    dispose();
    var = {};
    var.events.addEventListener(EVENT_ATTRIBUTE_CHANGE, handleAttrChange);
    for (const Change& change : index_name())
        var.events.addEventListener(change.event, [&change](const Value& event) { onStateChange(change, event); });
}

void dispose() { var.events.removeAllEventListeners(); }

void initData() {
    initIndex();
    getTodayRecommend();
}

void initIndex() { var.index = 1; }

void getTodayRecommend() {
    int day = game::getSvrOpenDay();
    std::vector<Value> rows;
    // An endTime of 0 means no end: with a startTime of 3 the row is listed from day 3 on.
    for (const Value& row : GameConfigManager::gameJinRiTuiJian.rows().items())
        if (row["startTime"].i() <= day && (day <= row["endTime"].i() || row["endTime"] == 0)) rows.push_back(row);
    // Highest level first, then lowest id: level 5 with id 9 comes before level 3 with id 1. A
    // change of day alone does not renew the list; this has to be called again.
    std::ranges::sort(rows, {}, [](const Value& row) { return std::pair(-row["level"].i(), row["id"].i()); });
    var.today_data = List{};
    for (const Value& row : rows) var.today_data.push(row);
}

void updateTuijianState(std::optional<int> position) {
    constexpr int kFromLevel = 130;
    if (game::isTempForbidden() || net().mLevel < kFromLevel) return;
    if (position) var.index = *position;
    Value recommended;
    // From position 3, with 3 and 4 met and 5 not, it stops at 5. The walk relies on todaysRow
    // giving nothing past the end; if every row walked is met, the position stays on the last of
    // them.
    for (int next = var.index; !recommended && todaysRow(next); ++next) {
        var.index = next;
        if (!isMet(todaysRow(next))) recommended = todaysRow(next);
    }
    var.recommended = recommended["id"].i();
    if (recommended["type"] == int{RewardTaken}) moveOnIfTaken(recommended);
    // Sent also when nothing is left to recommend, then with an empty id. A RewardTaken row may be
    // announced before its answer is in, and another event can follow.
    net().dispatchEvent(EVENT_JINRITUIJIAN_STATE, {{"id", recommended["id"]}});
}

void forceRefresh() {
    initIndex();
    updateTuijianState();
}

// Acts as if something had changed for the first row of the list. The id goes along because
// onStateChange drops an event whose id does not fit.
void trrigerBylV() {
    int row = todaysRow(1)["id"].i();
    for (const Change& change : index_name())
        if (change.rows.contains(row)) net().dispatchEvent(change.event, {{"id", idOf(change, row)}});
}

}  // namespace TuijianManager
