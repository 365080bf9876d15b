// What makes a check run again is told beside it, so that a system's file has the question, its dots and hints, and their causes:
//
//     WATCH({.check = checkZhuLing, .costs = {&gameZhuling}, .events = {EVENT_ZHULING_REQ}, .within = {checkDuanZao}});
//
// A change runs the checks that it touches, then the sums that contain their dots, each once, and at last that of the HUD's switch.
#pragma once
#include <concepts>
#include <string>
#include <vector>

#include "app/manager/config/table.h"
#include "core/value.h"

class EventProxy;

namespace RedNodeManager {

// A check, whatever it answers.
class Check {
public:
    Check() = default;
    template <std::invocable F> Check(F check) {
        if constexpr (std::same_as<std::invoke_result_t<F>, bool>) asks_ = check;
        else runs_ = check;
    }
    explicit operator bool() const { return asks_ || runs_; }
    bool operator()() const {
        if (runs_) runs_();
        return asks_ && asks_();
    }
    friend bool operator==(const Check&, const Check&) = default;

private:
    bool (*asks_)() = nullptr;
    void (*runs_)() = nullptr;
};

struct Material {                                  // something of which the bag has more or less
    std::string id;                                // without "_"
    Value row;

    bool is(int type) const { return row["type"] == type; }
    bool hasSubType(int first, int last) const { return row["type2"].num() >= first && row["type2"].num() <= last; }
};

struct Watch {
    Check check = {};                              // draws its dots; without one only the hints and the sums are asked
    std::vector<std::string_view> hints = {};      // keys of GuideManager

    std::vector<GameConfigManager::Table*> costs = {};     // the items that their rows name
    std::vector<Key> items = {};                   // others by their ids, without "_"
    bool (*material)(const Material& item) = nullptr;      // or by their kind
    std::vector<Key> values = {};                  // of the player
    std::vector<Key> funds = {};                   // and those of which more can only help: only what can turn a hint asks it
    std::vector<Key> events = {};
    std::vector<Key> windows = {};                 // as one of them opens, its dots are drawn

    std::vector<Check> within = {};
};
struct Watches { Watches(std::initializer_list<Watch> rows); };
#define WATCH(...) \
    static const RedNodeManager::Watches watches { __VA_ARGS__ }

void watchEvents(EventProxy& events);
void watchBag(const Value& changes);               // as EVENT_BAG_CHANGE tells them
void watchValues(const Value& changes);            // player value -> {newValue, oldValue}
void watchWindow(const Value& panel);

}  // namespace RedNodeManager
