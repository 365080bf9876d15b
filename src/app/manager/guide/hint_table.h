// What a row of the table of hints is made of.
#pragma once
#include <span>
#include <string>

#include "core/callback.h"
#include "core/value.h"

namespace GuideManager {

// What a condition found: yes or no, and where that matters, what the hint says and opens.
struct Finding {
    Finding(bool yes = false) : holds(yes) {}
    bool holds;
    int type = 1;
    std::string title;                             // in place of the row's
    Value tab;                                     // likewise
};

struct HintTarget {
    const char* panel = "";
    Value tab = {};                                // what the window is opened with
};

struct Hint {
    std::string_view key;
    const char* title;                             // a key of LangConst
    HintTarget target;
    Callback<Finding(const Value& limit)> condition = {};      // none: its caller knows, and the roll-up passes it by
    const char* system = nullptr;                  // must be open
    bool limited = false;                          // only at the levels for which GameTiSheng has a row: the condition's "limit"
    bool (*applies)() = nullptr;                   // while it does not, the check does nothing at all
    bool alwaysAnnounced = false;
    bool inRollUp = true;
};

struct HintRows { HintRows(std::initializer_list<Hint> rows); };     // static const HintRows hints{...}; in a system's own file
std::span<const Hint> allHints();                  // in the order of the roll-up

}  // namespace GuideManager
