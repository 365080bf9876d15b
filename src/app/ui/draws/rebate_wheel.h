// The rebate lottery of "UI_hd_gbfl.csb", whatever messages feed it: a wheel of eight multipliers, the stake and the draws that
// are left, and two logs. The player wins the stake times the multiplier on which it stops.
//
//     wheel_.build(widget, [this] { round_.start(...); });
//     round_ = DrawRound(*this, {.roll = [this](int outcome) { return wheel_.roll(outcome, [this] { round_.finish(); }); },
//                                .rolled = [this] { wheel_.endRoll(); }, ...});
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "app/net/dispatcher.h"
#include "app/ui/draws/WheelControl.h"

class RebateWheel {
public:
    static constexpr int kSectors = 8;

    struct Turn {
        double stake = 0;
        Value multipliers;                         // a list; the server's outcome is a position in it, from 0
    };
    struct State {
        std::vector<Turn> turns;
        std::vector<int> outcomes;                 // of the turns made, oldest first
        int draws = 0;                             // that may be made now
        Value missing;                             // to recharge for one more; nothing when none can be earned
        Value wins;                                // of all players, oldest first: "name,multiplier,diamonds"
    };

    // It stays where it is, for as long as the window lives. "start" runs at a tap that may draw.
    void build(Node window, std::function<void()> start);
    void setMultipliers(const Value& multipliers);
    void show(State state);

    // False: the next turn has no such outcome, or the wheel lacks it. The diamonds are not told of until the prize is let out.
    bool roll(int outcome, std::function<void()> stopped);
    void endRoll();                                // once the prize is out

private:
    const Turn* nextTurn() const;
    Node sector(int number) const;
    void tapStart();
    void addWin(const Value& line);
    void showLogs() const;

    Node window_;
    std::function<void()> start_;
    WheelControl control_;
    EventProxy events_;
    std::vector<double> sectors_;                  // the largest first
    State state_;
};
