// The daily raffle and the daily auction both close at 22:00 of the game's zone.
#pragma once
#include "app/AppUtil.h"
#include "app/net/NetClient.h"

constexpr int kClosesBeforeMidnight = 7'200;       // seconds

// 0 or less from then until midnight.
inline int secondsToClose() { return AppUtil::getZeroDownTime(net().getServerTimeSecond()) - kClosesBeforeMidnight; }
