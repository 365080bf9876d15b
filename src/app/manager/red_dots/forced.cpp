// Dots that show whether or not anything can be done, until the player has looked.
#include <map>
#include <set>

#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/system_ids.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/config/parse.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/check_parts.h"
#include "app/server_days.h"
#include "core/durations.h"

namespace RedNodeManager {

namespace {

enum Policy { Daily = 1, EachLogin, Once, BySubActivities, ByPages };

struct Forced {
    Policy red;
    const char* of = "";                           // the activity or group whose parts decide; of a node: the system that must be open
    bool single = false;                           // as a page, too, it goes by this row and not by its host's
};

using Rows = std::map<std::string, Forced>;

// clang-format off
const Rows forceShowInfo = {
    // Buttons of the HUD
    {SystemId::kFirstRecharge, {Daily}}, {SystemId::kFirstRechargeMore, {Daily}}, {SystemId::kInvestment, {Daily}},
    {SystemId::kSuperInvestment, {Daily}}, {SystemId::kInvestmentRelay, {Daily}}, {SystemId::kBosses, {Daily}},
    {SystemId::kHuntCarnival, {Daily}}, {SystemId::kStrategy, {Daily}}, {SystemId::kSoulHunt, {Daily}}, {SystemId::kBeastSoulHunt, {Daily}},
    {SystemId::kKun, {Daily}}, {SystemId::kGuildBoss, {Daily}}, {SystemId::kAwakening, {Daily}}, {SystemId::kZodiacGate, {EachLogin}},
    {SystemId::kDivineWeapon, {Once}}, {SystemId::kCards, {Once}}, {SystemId::kOfflineHangUp, {Once}},
    {SystemId::kSuperValue, {BySubActivities, "kf_czth01"}}, {SystemId::kOpeningEvents, {ByPages, "kfhd001_kaifu"}},
    {SystemId::kFineHunt, {ByPages, "kfjpxb"}},
    // Hosts, whose rule holds for each of their pages
    {"kf_czth01", {Once}}, {"kfhd001_kaifu", {Once}},
    // Pages of the server's opening, of the recharge window and of the treasure hunts
    {"kf_th009", {Daily}}, {"kf_sdzl17", {Daily}}, {"kf_xbzl1", {Once}}, {"kf_xbzl2", {Once}}, {"kf_xbzl3", {Once}},
    {"kf_hdzbfl", {.red = Daily, .single = true}},
    {"recharge_4", {Daily}}, {"recharge_5", {Daily}}, {"recharge_997", {Daily}},
    {"kf_xbxfph", {Daily}}, {"kf_jplcdl", {Once}}, {"kf_jpxfjf", {EachLogin}}, {"kf_jpbslb", {Once}}, {"kf_xsxb567", {Once}},
    // The arrow to the welfare bosses
    {"falsebossArrow1", {Once}}};
// clang-format on

// clang-format off
const Rows forceNodeShowInfo = {
    {"fumoCjfm", {Once, SystemId::kSubduing}}, {"fumoFmzx", {Once, SystemId::kSubduing}},
    // Pages that only show: nothing that the player can do there would put their dot and hint out
    {"zhiye_zhuanjing", {Once, SystemId::kMastery}}, {"zuzhou_huanwu", {Once, SystemId::kCurseBlade}},
    {"yszhuansheng_ds", {Once, SystemId::kRebirth}}, {"zhenfa", {Once, SystemId::kFormation}}};
// clang-format on

struct {
    Rows added;
    std::set<const Forced*> hasShowRed;
} thisLogin;

const Forced* rowOf(const Rows& rows, const Value& id) {
    auto found = rows.find(id.str());
    return found == rows.end() ? nullptr : &found->second;
}

const Forced* rowOf(const Value& id) {
    const Forced* row = rowOf(forceShowInfo, id);
    return row ? row : rowOf(thisLogin.added, id);
}

// The rule of a dot, and the setting that remembers when it was seen.
struct Dot {
    const Forced* row;
    std::string setting;
};

Dot dotOf(const Value& id, const Value& subId) {
    const Forced* host = rowOf(id);
    const Forced* page = rowOf(subId);
    bool byItself = subId && (!host || (page && page->single));
    return {byItself ? page : host, "sys_red" + (subId ? subId : id).str()};
}

Dot nodeDotOf(const Value& key) { return {rowOf(forceNodeShowInfo, key), "sys_node_red" + key.str()}; }

bool isUnseen(const Dot& dot) {
    int saved = UserConfig::getConf(dot.setting).i();
    if (dot.row->red == Daily) return saved != game::getSvrOpenDay();
    if (dot.row->red == Once) return saved == 0;
    return dot.row->red == EachLogin && !thisLogin.hasShowRed.contains(dot.row);
}

void markSeen(const Dot& dot) {
    if (!dot.row || !isUnseen(dot)) return;
    if (dot.row->red == EachLogin) {
        thisLogin.hasShowRed.insert(dot.row);
        return;
    }
    UserConfig::setConf(dot.setting, dot.row->red == Daily ? game::getSvrOpenDay() : 1);
    UserConfig::save();
}

bool isSubActivityUnseen(const Value& activity, Value subId) {
    Value row = GameConfigManager::getOpenSvrSubActive(activity, subId, true);
    if (Value days = row["completeConditionPar"][3]) {
        if (!GameConfigManager::inRange(days.str(), game::getSvrOpenDay())) return false;
        if (row["index"] == 0 && row["pid"] == Const::Activity_Czth) subId = Const::Activity_Czth_Sk;
    }
    return isForceShowRed(activity, subId);
}

bool hasUnseenSubActivity(const Value& activity) {
    for (const auto& [subId, status] : ActiveManager::getActive(activity)["subActive"].fields())
        if (isSubActivityUnseen(activity, subId.isNumber() ? Value(subId.number()) : Value(subId.text()))) return true;
    return false;
}

bool hasUnseenPage(const Value& group) {
    double hours = game::getSvrSkipTime() / kHourMs;
    for (const Value& page : GameConfigManager::getOpenSvrByHdId(group).items()) {
        double start = (page["showTime"].num() - 1) * kDayMs / kHourMs;
        if (hours < start || hours >= start + page["closeTime"].num() || GameConfigManager::isDrawnOut(page)) continue;
        if (isForceShowRed(group, page["id"])) return true;
    }
    return false;
}

}  // namespace

bool isForceShowRed(const Value& id, const Value& subId) {
    Dot dot = dotOf(id, subId);
    if (!dot.row) return false;
    if (dot.row->red == BySubActivities) return hasUnseenSubActivity(dot.row->of);
    return dot.row->red == ByPages ? hasUnseenPage(dot.row->of) : isUnseen(dot);
}

void updateForceRedStatus(const Value& id, const Value& subId) { markSeen(dotOf(id, subId)); }

bool needCheckSubStatus(const Value& id) {
    const Forced* row = rowOf(id);
    return row && (row->red == BySubActivities || row->red == ByPages);
}

bool isForceNodeShowRed(const Value& key) {
    Dot dot = nodeDotOf(key);
    return dot.row && FunManager::isOpenById(dot.row->of) && isUnseen(dot);
}

void updateForceNodeRedStatus(const Value& key) { markSeen(nodeDotOf(key)); }
bool needCheckForceNodeStatus(const Value& key) { return nodeDotOf(key).row; }

void forceOnceEver(const Value& id) { thisLogin.added.try_emplace(id.str(), Forced{Once}); }
void resetForcedDots() { thisLogin = {}; }

}  // namespace RedNodeManager
