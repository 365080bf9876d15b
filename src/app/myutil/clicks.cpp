#include "app/myutil/clicks.h"

#include "app/server_days.h"

namespace MyUtil {

namespace {

bool passes(double& last, double gapMs) {
    double now = game::getTime();
    if (now >= last && now - last < gapMs) return false;       // a clock that was set back locks nothing
    last = now;
    return true;
}

}  // namespace

bool checkCanClick(double gapMs) {
    static double last = -1e9;
    return passes(last, gapMs);
}

bool checkCanClick2(double gapMs) {
    static double last = -1e9;
    return passes(last, gapMs);
}

}  // namespace MyUtil
