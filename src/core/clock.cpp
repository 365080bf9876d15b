#include "core/clock.h"

#include <algorithm>
#include <chrono>
#include <ctime>
#include <optional>

namespace {
struct Manual { double now; double wall; };
std::optional<Manual> manual;
std::optional<int> zone;

double sinceBoot() {                               // ms, with the time asleep where the system tells it
#ifdef CLOCK_BOOTTIME
    timespec time{};
    if (clock_gettime(CLOCK_BOOTTIME, &time) == 0) return static_cast<double>(time.tv_sec) * 1000 + static_cast<double>(time.tv_nsec) / 1e6;
#endif
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now().time_since_epoch()).count();
}
}  // namespace

namespace Clock {

double now() {
    if (manual) return manual->now;
    static const auto start = std::chrono::steady_clock::now();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count() + 1000;
}

// The calendar is read once: who sets it while the game runs would stop cooldowns, or end events. It goes on counting while the
// device sleeps.
double wallMillis() {
    if (manual) return manual->wall;
    static const double start = std::chrono::duration<double, std::milli>(std::chrono::system_clock::now().time_since_epoch()).count() -
                                sinceBoot();
    return start + sinceBoot();
}

int64_t wallSeconds() { return static_cast<int64_t>(wallMillis() / 1000); }

int zoneOffset(int64_t at) {
    if (zone) return *zone;
    std::time_t time = at;
    std::tm local{};
    localtime_r(&time, &local);
    return static_cast<int>(local.tm_gmtoff);
}

Date localDate(int64_t seconds) {
    constexpr int64_t kFarthest = 253'402'214'400; // the last day of the year 9999; a server may name any time
    std::time_t time = std::clamp(seconds, -kFarthest, kFarthest);
    time += zoneOffset(time);
    std::tm d{};
    gmtime_r(&time, &d);
    return {d.tm_year + 1900, d.tm_mon + 1, d.tm_mday, d.tm_hour, d.tm_min, d.tm_sec, d.tm_wday, d.tm_yday + 1};
}

int64_t fromLocalDate(const Date& date) {
    std::tm d{};
    d.tm_year = date.year - 1900;
    d.tm_mon = date.month - 1;
    d.tm_mday = date.day;
    d.tm_hour = date.hour;
    d.tm_min = date.minute;
    d.tm_sec = date.second;
    int64_t utc = timegm(&d);
    return utc - zoneOffset(utc - zoneOffset(utc));
}

void setZoneOffset(int seconds) { zone = seconds; }
void setManual(double nowMs, int64_t wall) { manual = Manual{nowMs, static_cast<double>(wall) * 1000}; }
void step(double seconds) {
    if (manual) {
        manual->now += seconds * 1000;
        manual->wall += seconds * 1000;
    }
}

void setReal() {
    manual.reset();
    zone.reset();
}

bool isManual() { return manual.has_value(); }

}  // namespace Clock
