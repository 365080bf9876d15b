// One draw of a wheel or a reel: the claim, the outcome (1693), the animation, the prize, and the query that follows.
//
//     void build() override {
//         round_ = DrawRound(*this, {
//             .roll = [this](int slot) {
//                 if (slot < 1 || slot > kSlots) return false;
//                 wheel_.rollWheel(slot, [this] { round_.finish(); });
//                 return true;
//             },
//             .askAgain = [this](auto answered) { query(answered); }});
//         widget.get<Button>("btn_start").onClick([this] { round_.start(activityId(), subRows()[1]["id"]); });
//     }
//     void onSelected() override { round_.abandon(); }
//     void onLeft() override { round_.abandon(); }
//
// Only the round that drew hears the outcome. No second draw starts until the query after the first is answered. The prize, which
// net() holds back, is always handed out: when the animation ends, or else when that query is answered.
#pragma once
#include <functional>
#include <memory>

#include "app/ui/panel.h"

class DrawRound {
public:
    struct Steps {                                 // in this order
        // Starts the animation for the message's "intValue". False: there is no such prize, and the round ends at once.
        std::function<bool(int outcome)> roll;
        // The animation has ended or was cut short, and the prize is out: stop what moves, count the draw.
        std::function<void()> rolled = {};
        // Sends the page's query, and calls "answered" at its reply, whatever the result and also when the page has closed.
        std::function<void(std::function<void()> answered)> askAgain;
    };

    DrawRound() = default;
    DrawRound(Panel& page, Steps steps);           // its widget must be there

    bool start(const Value& activity, const Value& subId);     // by 1671. False: the last round is not over, nothing was sent
    bool startBy(int request, const Value& body);              // by another request
    void finish();                                 // the animation has come to rest; nothing unless it rolls
    void abandon();                                // ends whatever is under way, and a new round may start

    bool isRolling() const;                        // from the outcome to finish()
    bool isBusy() const;                           // from start() to the answer of the query

private:
    struct State;
    std::shared_ptr<State> state_;
};
