/*
 * Answers what the treasure hunt offers, its server-wide prizes and its luck, reading the tables
 * afresh at each call. For the luck, the kind of hunt selects a column, so kind 1 reads "type1".
 */
#include "app/manager/config/treasurehunt.h"

#include <string>

namespace GameConfigManager {

Value getTreasureFen(const Value& tab, const Value& openDay) {
    static constexpr Rows ofTab{treasureFen, "type", sortedBy("index")};
    Value offered = Value::list();
    // Without openDay nothing is held back.
    for (const Value& row : ofTab(tab).items())
        if (!openDay || row["openDay"].num() <= openDay.num()) offered.push(row);
    return offered;
}

Value getServiceXunBao(const Value& kind, int round) {
    static constexpr Rows prizes{servicexunbao, {"xunBaoType", "round"}, sortedBy("index")};
    return prizes(kind, round);
}

static std::string column(const Value& kind) { return "type" + kind.str(); }

bool isShowXunBaoXyd(const Value& kind) { return xunBaoXingYunDu[1].has(column(kind)); }

// The last row whose threshold is reached wins, so thresholds must rise down the table: with 10
// and 50, 30 draws give the first row's luck. Rows count from 1.
int getXunBaoXyd(const Value& kind, int draws) {
    Value rows = xunBaoXingYunDu.all();
    for (size_t i = rows.size(); i > 0; --i)
        if (Value from = rows[i][column(kind)]; from && from.num() <= draws) return rows[i]["lucky"].i();
    return 0;
}

}  // namespace GameConfigManager
