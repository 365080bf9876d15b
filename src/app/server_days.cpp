/*
 * Derives the age of the server in milliseconds and days from the network client's server time,
 * and keeps the local clock apart from it.
 */
#include "app/server_days.h"

#include <cmath>

#include "app/AppUtil.h"
#include "app/net/NetClient.h"
#include "app/session.h"
#include "core/clock.h"

namespace game {

static constexpr double dayMs = 86400000;

// Counted from 1. The server may name any time, so the number is kept within its range.
static int dayAfter(double ms) { return Value(std::ceil(ms / dayMs)).i(); }

double getTime() { return std::ceil(Clock::wallMillis()); }
double getSvrOpenTime() { return net().serverOpenTime; }
double getSvrSkipTime() { return net().getServerTime() - getSvrOpenTime(); }
// Started days count in full: 30 hours after the opening are 1.25 days, so day 2; asked for 43200
// seconds ago, it is 18 hours and day 1.
int getSvrOpenDay(double secondsAgo) { return dayAfter(getSvrSkipTime() - secondsAgo * 1000); }
double getSvrMergerSkipTime() { return net().getServerTime() - net().serverMergerTime; }
int getSvrMergerDay() {
    if (getSvrMergerSkipTime() <= 0 || net().serverMergerTime <= 0) return 0;
    return dayAfter(getSvrMergerSkipTime());
}
int getSvrOpenWK() { return AppUtil::getWeek(getSvrOpenTime() / 1000); }
double getSkipTime() { return initTime > 0 ? getTime() - initTime : 0; }

}  // namespace game
