/*
 * Works out what remains of a recycling row and of its period from the values net() holds. Nothing
 * is stored here, so each call gives the state of that moment.
 */
#include "app/myutil/recycle_rows.h"

#include <algorithm>
#include <cmath>

#include "app/const/Const.h"
#include "app/net/NetClient.h"

namespace RecycleRows {

static int left(const Value& limit, const Value& claimed) {
    constexpr int kUnlimited = 999;
    // A row without a limit counts from 999.
    return (limit ? limit.i() : kUnlimited) - claimed.i();
}

double sinceLogin() { return (net().getServerTimeSecond() - static_cast<double>(net().mLoginTime)) * 1000; }

double periodLeft(const Value& type) {
    if (type == kPermanent) return INFINITY;
    const double told = net().getPlayerValue(type == kSets ? Const::attr_recycleTZEndTime : Const::attr_recycleEndTime).num();
    // Told 60000, a period has 15000 left 45 s after login, and 0 from 60 s on.
    return std::max(0.0, told - sinceLogin());
}

int serverLeft(const Value& row) { return left(row["count"], net().recycleInfo[row["realId"]]["count"]); }
int personalLeft(const Value& row) { return left(row["selfcount"], net().recycleSelfInfo[row["realId"]]); }

}  // namespace RecycleRows
