/*
 * Rolls one reel at a time by moving its three symbols down at each tick and bringing those that
 * leave at the bottom in again at the top. show() stores each symbol's item id on its node, and
 * resetPosition() finds the symbol by that id. startRole2Index() hands a Spin to a timer; when its
 * time is up it brakes, and it ends once the won symbol is near the middle line.
 */
#include "app/ui/draws/reels.h"

#include <algorithm>
#include <cmath>
#include <memory>
#include <utility>

#include "app/myutil/items.h"
#include "core/random.h"

namespace {

// The row is the symbol won, the column the symbol placed. The diagonal is 155, the middle line:
// when symbol 1 wins, symbol 2 rests at 30 and symbol 3 at 280.
constexpr float kRestHeights[Reels::kSymbols][Reels::kSymbols] = {{155, 30, 280}, {280, 155, 30}, {30, 280, 155}};    // by the one won
constexpr float kLowest = -65, kTop = 250;         // what falls below the one comes in above the other
constexpr double kTickSeconds = 0.01;

// Speeds are points a tick, downwards: a reel first rises a little.
constexpr float kFirstSpeed = -15, kFullSpeed = 10, kPush = 2, kBrake = 3, kLeastSpeed = 1, kSnapDistance = 3;
constexpr int kShortestSpin = 2, kLongestSpin = 4; // seconds

Node symbolOf(Node reel, int symbol) { return reel.get("item_" + std::to_string(symbol)); }

void rest(Node reel, int won) {
    for (int symbol = 1; symbol <= Reels::kSymbols; ++symbol) symbolOf(reel, symbol).setY(kRestHeights[won - 1][symbol - 1]);
}

struct Spin {
    Node reel;
    int won;
    double secondsLeft;
    float speed = kFirstSpeed;

    // True: it has come to rest.
    bool tick(double seconds) {
        // From -15 in steps of 2 the speed passes 9 and stays at 11 until the time is up, as
        // nothing is added from 10 upwards.
        if (speed < kFullSpeed) speed += kPush;
        for (int symbol = 1; symbol <= Reels::kSymbols; ++symbol) lower(symbolOf(reel, symbol));
        secondsLeft -= seconds;
        if (secondsLeft > 0) return false;
        // The push above still adds 2 while the brake takes 3, so a tick loses 1 until the steps
        // settle at 3 points (1 + 2). The snap range reaches almost 3 points to either side, so
        // steps that small cannot jump over it; a faster symbol can, and then goes round once
        // more.
        speed = std::max(speed - kBrake, kLeastSpeed);
        if (std::abs(symbolOf(reel, won).y() - kRestHeights[won - 1][won - 1]) >= kSnapDistance) return false;
        // Sets the exact heights, which removes the last points of offset from all three symbols.
        rest(reel, won);
        return true;
    }

    void lower(Node symbol) const {
        float height = symbol.y() - speed;
        // The overshoot is carried over to keep the symbols evenly spaced: one that falls to -70
        // is 5 too low and comes in 5 below the upper starting height.
        symbol.setY(height < kLowest ? kTop + symbol.height() - (kLowest - height) : height);
    }
};

}  // namespace

void Reels::show(int reel, const Value& items) const {
    std::vector<MyUtil::ItemInfo> symbols = MyUtil::itemsOf(items);
    // Padding or cutting to three overwrites each place, so no symbol of an earlier call remains.
    symbols.resize(kSymbols);
    int symbol = 0;
    for (const MyUtil::ItemInfo& item : symbols) {
        Node place = symbolOf(reelNode(reel), ++symbol);
        MyUtil::setItemInfo(place, item);
        place.fields().set("itemId", item.id);
        place.fields().set("overlay", true);       // it passes under the edges of its reel on purpose
    }
}

void Reels::resetPosition(int reel, const Value& itemId) const {
    for (int symbol = 1; symbol <= kSymbols; ++symbol)
        if (symbolOf(reelNode(reel), symbol).fields()["itemId"] == itemId) return rest(reelNode(reel), symbol);
    rest(reelNode(reel), 1);
}

void Reels::setGray(int reel, bool gray) const {
    for (int symbol = 1; symbol <= kSymbols; ++symbol) symbolOf(reelNode(reel), symbol).setGray(gray);
}

bool Reels::startRole2Index(int reel, int symbol, std::function<void()> stopped) {
    // Checked before stop(), so a wrong number leaves a running spin alone. A valid call ends that
    // spin without its callback, as all reels share one timer.
    if (reel < 1 || reel > kReels || symbol < 1 || symbol > kSymbols) return false;
    stop();
    auto spin = std::make_shared<Spin>(reelNode(reel), symbol, randomInt(kShortestSpin, kLongestSpin));
    timer_ = page_.every(kTickSeconds, [this, spin, stopped = std::move(stopped)](double seconds) {
        if (!spin->tick(seconds)) return;
        // Stopping first lets the callback start the next reel; the other way round, stop() would
        // end the new timer.
        stop();
        stopped();
    });
    return true;
}

void Reels::stop() { page_.stopTimer(std::exchange(timer_, 0)); }
