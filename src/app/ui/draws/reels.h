// A machine of three reels with three symbols each, of which the one on the middle line is won. In the layout: <Reels/>.
//
//     reels_ = Reels(widget);
//     reels_.show(1, row["rewardPar"]);
//     reels_.startRole2Index(1, outcome + 1, [this] { round_.finish(); });
//
// Reels and symbols count from 1.
#pragma once
#include <functional>
#include <string>

#include "engine/node.h"

class Reels {
public:
    static constexpr int kReels = 3, kSymbols = 3;

    Reels() = default;
    explicit Reels(Node page) : page_(page) {}

    void show(int reel, const Value& items) const;             // its symbols, in any form of MyUtil::itemsOf
    void resetPosition(int reel, const Value& itemId) const;   // that symbol on the middle line; the first, when it has no such
    void setGray(int reel, bool gray) const;

    // Rolls for two to four seconds, then it slows down. False: there is no such reel or symbol, and nothing moves.
    bool startRole2Index(int reel, int symbol, std::function<void()> stopped);
    void stop();                                   // where it is, and without the call

private:
    Node reelNode(int reel) const { return page_.get("panel_" + std::to_string(reel)); }

    Node page_;
    int timer_ = 0;
};
