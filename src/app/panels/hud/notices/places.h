// Where a text of EVENT_TEXT_TIPS shows. One text may name several places.
#pragma once
#include "core/value.h"

enum class NoticePlace { TopLine = 2, Marquee = 3, Warning = 4, Gains = 5, Default = 7, Urgent = 8 };

inline bool isFor(const Value& notice, NoticePlace wanted) {
    for (const Value& place : notice["pos"].items())
        if (place.i() == static_cast<int>(wanted)) return true;
    return false;
}
