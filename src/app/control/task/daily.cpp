// What the player can do a few times each day: the counts, and the entries that the tracker offers for them.
#include <algorithm>

#include "app/const/Const.h"
#include "app/const/system_ids.h"
#include "app/control/task/TaskControl.h"
#include "app/control/task/rows.h"
#include "app/manager/config/events.h"
#include "app/manager/config/vip.h"
#include "app/manager/config/welfare.h"
#include "app/manager/config/yuanshen.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"

using namespace Const;
using GameConfigManager::everyDayDo;

namespace TaskControl {

// Works out how often each daily play is still open and builds the tracker's entries from it.
// net().mDailyCount holds the counts by id and net().mCanAcceptTasks the entries. Counts come
// first, because doAcceptEveryDayTask makes no entry for an id without one. At login
// initEveryDayCount fills them, lets the refresh functions correct them and then builds the
// entries; later a refresh function updates its own count and entry. Mining and recycling differ:
// their entry is reused, so that its status survives.
static int maxCountOf(const char* id) { return everyDayDo[id]["maxCount"].i(); }

Value getDailyTask(const Value& id) { return net().mCanAcceptTasks[id.str()]; }
int getDailyTaskCount(const Value& id) { return net().mDailyCount[id.str()]["leftCount"].i(); }

// Counts -----------------------------------------------------------------------------------------------------------

void initEveryDayCount(const Value& counts) {
    net().mDailyCount.clear();
    for (const Value& count : counts.items())
        net().mDailyCount.set(count["strValue"], {{"leftCount", count["intValue"].i()}, {"canBuyCount", count["intValue2"].i()}});
    // With true the functions set their counts only; initEveryDayTask then builds the entries in
    // one go.
    for (auto workOut : {refreshXiuLianTask, refreshYuanShenTask, refreshXuanShangTask, refreshCaiLiaoTask, refreshHongBaoDaBao})
        workOut(true);
    initEveryDayTask();
}

// Changes leftCount alone, so a canBuyCount that the server sent stays as it is.
static void setLeft(std::string_view id, double left) {
    const Value& counts = net().mDailyCount;
    if (!counts.has(id)) counts.set(id, Record{});
    counts[id].set("leftCount", left);
}

void refreshXuanShangTask(bool isInit) {
    if (!FunManager::isOpenById(SystemId::kBounty)) return;
    // The count serves as a yes or no here: 1 while an unfinished one is found, 0 when the index
    // is negative.
    setLeft(TASK_xsboss, net().getNearNotFinishXSIndex() >= 0 ? 1 : 0);
    if (!isInit) refreshEveryDayTaskById(TASK_xsboss);
}

void refreshYuanShenTask(bool isInit) {
    // When this does not hold, the count stays as it was. An id that has none then gets no entry.
    if (playerValue(net_yuanshen_lv) > 0 && game::getSvrOpenDay() >= everyDayDo[TASK_ysrw1]["day"].i())
        setLeft(TASK_ysrw1, maxCountOf(TASK_ysrw1) - playerValue(net_yuanshen_times));
    if (isInit) return;
    refreshEveryDayTaskById(TASK_ysrw1);
    refreshEveryDayTaskById(TASK_ysrw2);
}

void refreshCaiLiaoTask(bool isInit) {
    int used = 0;                                  // of the four kinds the server counts what was used, not what is left
    for (const char* kind : {TASK_CAILIAO_1, TASK_CAILIAO_2, TASK_CAILIAO_3, TASK_CAILIAO_4}) used += getDailyTaskCount(kind);
    if (!net().mDailyCount.has(TASK_CAILIAO)) net().mDailyCount.set(TASK_CAILIAO, {{"canBuyCount", 0}});
    // With a maximum of 10 and 1, 0, 2 and 0 used of the four kinds, 7 are left.
    setLeft(TASK_CAILIAO, maxCountOf(TASK_CAILIAO) - used);
    if (!isInit) refreshEveryDayTaskById(TASK_CAILIAO);
}

void refreshXiuLianTask(bool isInit) {
    if (playerValue(attr_xiulian_lv) > 0 && FunManager::isOpenById(SystemId::kCultivation))
        setLeft(TASK_xlrw, maxCountOf(TASK_xlrw) - playerValue(attr_juanxian_count));
    if (!isInit) refreshEveryDayTaskById(TASK_xlrw);
}

void refreshHongBaoDaBao(bool isInit) {
    // Only a negative value closes the play; 0 still leaves it open.
    setLeft(TASK_hbboss, playerValue(attr_hongbao_value) < 0 ? 0 : 1);
    if (!isInit) refreshEveryDayTaskById(TASK_hbboss);
}

// Entries ----------------------------------------------------------------------------------------------------------

void initEveryDayTask() {
    Value mining = getDailyTask(TASK_WAKUANG);     // it may be under way
    net().mCanAcceptTasks.clear();
    if (mining) net().mCanAcceptTasks.set(numberText(TASK_WAKUANG), mining);
    for (const Value& row : everyDayDo.rows().items()) doAcceptEveryDayTask(row);
    // One event after the loop is enough, since doAcceptEveryDayTask sends none itself.
    net().dispatchEvent(EVENT_TASK_CHANGE);
}

// Plays that need not be taken anywhere are under way from the start.
static int statusOf(const Value& id) {
    constexpr int kRewardWaits = 1;
    const NetClient& me = net();
    bool complete = false;
    if (id == TASK_xlrw2) {
        double needed = GameConfigManager::getXiuLianCfgByLv(playerValue(attr_xiulian_lv))["lingqi"].num();
        // A level that needs nothing counts as complete at once.
        complete = needed <= 0 || playerValue(attr_ling_count) >= needed;
    } else if (id == TASK_xsboss) {
        complete = me.getXSBossStateByGroupId(me.getNearNotFinishXSIndex()) == kRewardWaits;
    } else if (id == TASK_hbboss) {
        // Both must hold: the value has reached its maximum and no boss is waiting to be fought.
        complete = playerValue(attr_hongbao_value) >= GameConfigManager::getCurMaxValue() && me.mHongBaoBoss.empty();
    } else if (id != TASK_ysrw1 && id != TASK_ysrw2) {
        return TASK_STATE_CAN_ACCEPT;
    }
    return complete ? TASK_STATE_COMPLETE : TASK_STATE_ACCEPTED;
}

// Rows with rules of their own do not wait for their day.
static bool isOffered(const Value& row, int status) {
    // A play whose task is already held is not offered a second time.
    if (row["type"] != kNoTaskType && hasTaskByType(row["type"].i())) return false;
    if (row["id"] == TASK_weiyang) return net().hasFamily();
    if (row["id"] == TASK_wabao || status != TASK_STATE_CAN_ACCEPT) return true;
    // A row without a day is offered at once; one with day 3 from the third server day on.
    return !row["day"] || game::getSvrOpenDay() >= row["day"].i();
}

// Gives back the entry, or nothing if the play is not to be shown. It sends no event, so callers
// do that themselves.
Value doAcceptEveryDayTask(const Value& row, bool force) {
    std::string id = row["id"].str();
    int left = getDailyTaskCount(id);
    // force lifts the need for a count above 0 and nothing else: the id must still have a count
    // and the player the level.
    if (!net().mDailyCount.has(id) || (left <= 0 && !force) || net().mLevel < row["lv"].i()) return {};

    bool keepsItsState = row["type"] == TASK_WAKUANG || row["type"] == TASK_RECYCLE;
    int status = statusOf(id);
    if (!keepsItsState && !isOffered(row, status)) return {};
    // The old entry is taken up again, because a new one would lose the status and times of mining
    // under way.
    Value entry = keepsItsState ? getDailyTask(id) : Value();
    if (!entry) entry = Record{{"model", row}, {"status", status}};

    // More can be left than the row allows. With a maximum of 3 and 5 left, most becomes 5 and the
    // used count 0 instead of -2; with 5 and 2 left it is 3.
    int most = std::max(row["maxCount"].i(), left);
    if (id == TASK_wabao) most = GameConfigManager::getVipInfoByLv(playerValue(net_vip))["wabaoTime"].i();
    entry.set("count", most - left);
    entry.set("maxCount", most);
    net().mCanAcceptTasks.set(id, entry);
    return entry;
}

void refreshEveryDayTaskById(const Value& id) {
    Value row = everyDayDo[id.str()];
    if (!row) return;
    // No entry means that the play is over or closed, so an entry shown earlier has to go.
    if (doAcceptEveryDayTask(row)) net().dispatchEvent(EVENT_TASK_CHANGE);
    else removeTaskByType(id);
}

void triggerEveryDayTaskByLv(int level) {
    bool any = false;
    for (const Value& row : everyDayDo.rows().items()) {
        // Only rows that start at exactly this level are tried.
        if (row["lv"] != level) continue;
        doAcceptEveryDayTask(row);
        any = true;
    }
    if (any) net().dispatchEvent(EVENT_TASK_CHANGE);
}

// The key is the id of the daily row as text, and the event passes it on under the name type.
void removeTaskByType(const Value& id) {
    net().mCanAcceptTasks.remove(id.str());
    net().dispatchEvent(EVENT_TASK_REMOVE_BY_TYPE, {{"type", id}});
}

// Mining and recycling ---------------------------------------------------------------------------------------------

static void setMining(const Value& entry, int status, double startTime, double endTime) {
    entry.set("status", status);
    entry.set("startTime", startTime);
    // Despite its name the field holds the end time, not a span.
    entry.set("leftTime", endTime);
}

void restoreMining(double endTime) {
    if (endTime <= 0) return;
    Value entry = getDailyTask(TASK_WAKUANG);
    // Forced, because mining may be under way with no turns left.
    if (!entry) entry = doAcceptEveryDayTask(everyDayDo[TASK_WAKUANG], true);
    // The server's clock decides: at the end time itself the mining is already complete.
    if (entry) setMining(entry, net().getServerTime() >= endTime ? TASK_STATE_COMPLETE : TASK_STATE_ACCEPTED, game::getTime(), endTime);
}

Value addTaskByType(int type, int, const Value& endTime, const Value& params) {
    if (type != TASK_WAKUANG && type != TASK_RECYCLE) return {};
    Value entry = getDailyTask(type);
    if (entry && type == TASK_RECYCLE) {
        entry.set("status", TASK_STATE_CAN_ACCEPT);
        entry.set("recycleTaskMap", params["recycleTaskMap"]);
    } else if (entry && endTime.num() > 0) {
        // Mining starts only with an end time above 0; otherwise the entry stays as it was.
        setMining(entry, TASK_STATE_ACCEPTED, net().getServerTime(), endTime.num());
    }
    net().dispatchEvent(EVENT_TASK_ADD_BY_TYPE, {{"type", type}});
    // Only recycling hands its entry back; after mining the caller gets nothing.
    return type == TASK_RECYCLE ? entry : Value();
}

}  // namespace TaskControl
