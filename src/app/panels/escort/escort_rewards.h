// What a prisoner cart brings, as all windows of the escort show it.
#pragma once
#include <algorithm>
#include <string>

#include "app/manager/activity/ActiveManager.h"
#include "app/ui/widgets/Com_item.h"

namespace Escort {

inline bool isDoubleTime() {
    constexpr const char* kHours[]{"hd007", "hd007_1", "hd007_2"};
    return std::ranges::any_of(kHours, ActiveManager::activeIsOpen);
}

enum Kind { kGold = 2, kPrestige = 3 };            // places among a task's rewards

struct Reward {
    Value id;
    double count;                                  // doubled in double time

    Reward(const Value& task, Kind kind)
        : id(task["relayResultsPar"][kind][1]), count(task["relayResultsPar"][kind][2].num() * (isDoubleTime() ? 2 : 1)) {}
    std::string text() const { return Com_item::getItemName(id) + "*" + Value(count).str(); }
};

}  // namespace Escort
