// What makes a check run again is told beside it, so that a system's file has the question, its dots and hints, and their causes:
//
//     static const Watches watches{
//         {.check = checkZhuLing, .costs = {&gameZhuling}, .events = {EVENT_ZHULING_REQ}, .within = {checkDuanZao}},
//     };
//
// A change runs the checks that it touches, then the sums that contain their dots, each once, and at last that of the HUD's switch.
// All of them run when the login is over, the player rises, a system opens or a day begins.
#pragma once
#include <concepts>
#include <string_view>
#include <vector>

#include "app/manager/config/table.h"
#include "core/value.h"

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

struct Watch {
    Check check = {};                              // draws its dots; without one only the hints and the sums are asked
    std::vector<std::string_view> hints = {};      // keys of GuideManager

    std::vector<GameConfigManager::Table*> costs = {};     // the items that their rows name
    std::vector<Key> items = {};                   // others by their ids, without "_"
    bool (*material)(const Value& itemRow) = nullptr;      // or by their kind
    std::vector<Key> values = {};                  // of the player
    std::vector<Key> funds = {};                   // and those of which more can only help: only what can turn a hint asks it
    std::vector<Key> events = {};
    std::vector<Key> windows = {};                 // as one of them opens, its dots are drawn

    std::vector<Check> within = {};
    int behindSwitch = 0;                          // its turn among the systems whose buttons the HUD's switch hides
};
struct Watches { Watches(std::initializer_list<Watch> rows); };

template <int... kTypes> bool isOfType(const Value& itemRow) { return ((itemRow["type"] == kTypes) || ...); }

// What goes by the fields of an event, or must be ready for the checks that the event touches.
struct Hearing {
    Key event;
    void (*hear)(const Value& event);
};
struct Hearings { Hearings(std::initializer_list<Hearing> rows); };

}  // namespace RedNodeManager
