// What the files of FunManager share.
#pragma once
#include <deque>

#include "core/value.h"

namespace FunManager {

// The rule of a row. A row of any other mode opens only when it is forced to.
enum Mode {
    RunTime = -1,                                  // the icon of an activity, made while the game runs
    ByLevel = 0,                                   // par: level
    TaskHandedIn = 2,                              // task
    TaskAccepted = 3,                              // task
    AfterMerger = 4,
    FromDay = 7,                                   // day, level
    UntilDay = 8,                                  // day, level
    ByGuildLevel = 14,                             // level of the guild
    AfterAscension = 15,                           // day, level
    BetweenDays = 16,                              // "first day,last day", level
    ByHuaShen = 17,                                // level of the transformation
    InLeague = 18,
    FromDate = 19,                                 // year, month, day
    ByElement = 20,                                // level of any element
    ByDayAndElement = 21,                          // day, level of any element
    ByRealm = 22,                                  // day, kind of realm, its level, calamity stages
};

struct State {
    Value rows = Record{};
    Value stayRows = List{};
    Value hasOpensSys = List{};
    Value needTriggers = List{};
    Value opensvrHdData = Record{};
    Value levelFunData;                            // made at its first use
    std::deque<Value> waitForOpening;
};
inline State state;

}  // namespace FunManager
