/*
 * Turns the durations in gameKFLSConst into moments, counted from the player's attr_kfls_time, and
 * cuts the list by stage. The queries on stages go through schedule(), which works the moments out
 * anew at each call.
 */
#include "app/manager/config/league.h"

#include "app/const/Const.h"
#include "app/net/NetClient.h"
#include "core/random.h"

namespace GameConfigManager {

static Value schedule() {
    static constexpr Rows points{gameKFLSConst, {}, sortedBy("index")};
    double moment = net().getPlayerValue(Const::attr_kfls_time).num();
    Value all = points();
    // The minutes of a point are added before its moment is stored, so they lead up to it: from 0,
    // times of 10 and 5 give 600000 and 900000. This needs the sorting by "index".
    for (const Value& point : all.items()) point.set("start_time", moment += point["time"].num() * 60000);
    return all;
}

static Value stages(int first, int last, bool openingsOnly) {
    Value found = Value::list();
    for (const Value& point : schedule().items()) {
        int stage = point["key"].i();
        if (first <= stage && stage <= last && (!openingsOnly || point["index"].i() % 2 == 1)) found.push(point);
    }
    return found;
}

LeaguePoint getCurKfLsLeftTime() {
    double now = net().getServerTime();
    // A point reached exactly now is already passed over.
    for (const Value& point : schedule().items())
        if (double left = point["start_time"].num() - now; left > 0) return {left, point};
    return {0, Record{}};
}

Value getAllKfLsPPGameTime() { return stages(2, 9, true); }
Value getAllKfLsPPGame() { return stages(1, 9, false); }
Value getAllKfLsPPGame1() { return schedule(); }
Value getAllKfLsTTGameTime() { return stages(12, 16, true); }

Value getRandomDanMuText() {
    Value texts = gameKFLSDanMu.all();
    return texts.empty() ? Value() : texts[randomInt(1, static_cast<int>(texts.size()))]["text"];
}

}  // namespace GameConfigManager
