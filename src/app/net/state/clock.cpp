/*
 * Carries the server's last reported time forward by the local milliseconds since then; both
 * values must therefore be set together.
 */
#include "app/net/state/clock.h"

#include <cmath>

#include "app/server_days.h"

void ClockState::setServerTime(const Value& time) {
    serverCurTime = time.num();
    serverCurTimestamp = game::getTime();
}

double ClockState::getServerTime() const { return serverCurTime + (game::getTime() - serverCurTimestamp); }
double ClockState::getServerTimeSecond() const { return std::ceil(getServerTime() / 1000); }
