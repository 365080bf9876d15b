/*
 * Selects the events of opened and merged servers and the entries within them. getOpenSvrByHdId
 * returns a whole group or, on request, those that isRunning accepts, which weighs the server's
 * day, the time left and the state of the treasure hunt. Entries are found by their "pid", the id
 * of their event.
 */
#include "app/manager/config/opensvr.h"

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/parse.h"
#include "app/manager/config/treasurehunt.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"

namespace GameConfigManager {

bool isDrawnOut(const Value& row) {
    if (row["viewId"] != "Panel_opensvr_xfxunbao") return false;
    // The page also counts as finished when the current hunt type has no "serConfigId".
    return !getTreasureItem(net().xunBaoType)["serConfigId"] || net().serviceXunBaoCount >= getGlobalXunbaoPars();
}

static bool isRunning(const Value& row) {
    Value hunt = getTreasureItem(net().xunBaoType);
    bool merged = row["type"] == 2;
    // Rows of type 2 count their days from the merger, the others from the opening.
    int day = merged ? game::getSvrMergerDay() : game::getSvrOpenDay();
    if (merged && row["hfVersion"]) {
        // Day 0 serves as a refusal: it is below a "showTime" of 1 or more, so the check further
        // down drops the row. With "3-7", merger version 8 ends here.
        if (!inRange(row["hfVersion"].str(), net().hefuVersion.num())) day = 0;
        // A row without "activeType" must be the one that the current hunt names; when there is no
        // hunt, this test is skipped.
        if (!row["activeType"] && hunt && hunt["activeId"] != row["id"]) day = 0;
    }
    double left = merged ? ActiveManager::getMergeLeftTime(row) : ActiveManager::getLeftTime(row);
    if (day < row["showTime"].num() || left <= 0) return false;
    return !isDrawnOut(row);
}

Value getOpenSvrByHdId(const Value& groupId, bool running) {
    static constexpr Rows ofGroup{mGameOpenSvrActive, "hdId"};
    Value found = Value::list();
    for (const Value& row : ofGroup(groupId).items())
        if (!running || isRunning(row)) found.push(row);
    return found;
}

Value getOpenSvrSubActive(const Value& activityId, const Value& subId, bool notSort) {
    static constexpr Find one{mGameOpenSvrSubActive, {"pid", "id"}};
    static constexpr Rows all{mGameOpenSvrSubActive, "pid"};
    if (subId) return one(activityId, subId);
    Value rows = all(activityId);
    // Entries without an "index" go behind the numbered ones.
    auto place = [](const Value& row) { return row["index"] ? row["index"].num() : 1e18; };
    if (!notSort) rows.sort([&](const Value& a, const Value& b) { return place(a) < place(b); });
    return rows;
}

Value getOpenSvrSubActiveByArer(const Value& activityId, int showArea) {
    static constexpr Rows all{mGameOpenSvrSubActive, "pid"}, ofArea{mGameOpenSvrSubActive, {"pid", "showArea"}};
    return showArea ? ofArea(activityId, showArea) : all(activityId);
}

}  // namespace GameConfigManager
