/*
 * Writes a paid map's fee, running time and cost into a band, the time by a count that runs
 * upwards.
 */
#include "app/ui/maps/map_fee.h"

#include <algorithm>
#include <cmath>

#include "app/myutil/numbers.h"
#include "engine/widgets.h"

void MapFee::start(const Value& perMinute, Total total, int secondsThere) const {
    constexpr int kFirstSecond = 1, kMinute = 60;
    showFee(perMinute);
    showSpent(0);
    // Holds a copy of the MapFee, since the count goes on after a temporary one is gone.
    auto write = [self = *this, fee = perMinute.num(), total](double seconds) {
        // At a fee of 200, second 59 costs 200, second 60 costs 400 and second 125 costs 600.
        if (total == Total::Counted) self.showSpent((std::floor(seconds / kMinute) + 1) * fee);
        return MyUtil::SecondsFormat(AppUtil::kShortClock)(seconds);
    };
    MyUtil::showCountDown(band_.get("txt_left_time_0"), std::max(kFirstSecond, secondsThere), write, {}, {.is_up = true});
}

void MapFee::showFee(const Value& perMinute) const {
    band_.get<Text>("txt_left_time").set(perMinute ? perMinute.str() + currency_ + "/分钟" : "无消耗");
}

void MapFee::showSpent(const Value& amount) const { band_.get<Text>("txt_left_time_1").set(amount.str() + currency_); }
