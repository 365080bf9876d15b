// Gates against taps that come too fast.
#pragma once

namespace MyUtil {

bool checkCanClick(double gapMs = 350);            // one gate for the whole client; a refused tap does not move its time
bool checkCanClick2(double gapMs = 500);           // another, for taps that must not block the first

}  // namespace MyUtil
