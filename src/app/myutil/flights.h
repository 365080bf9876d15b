// Things that fly over the screen to where they now belong. Each starts with one call and cleans up after itself. Where the
// target is not on the screen nothing flies, and the callback runs at once.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/widgets.h"

namespace MyUtil {

// Drawn prizes fly into the bag, one after the other. "item" is a copy of the prize's slot that stands in no tree yet, its
// position in the space of "parent". Calls when the first one lands.
struct Prize { Node item; Value id, count; };
struct PrizeFlight { std::vector<Prize> datas; Node parent; std::function<void()> callback = {}; };
void runChouJiangItem(const PrizeFlight& flight);

void runTuijianItem(const Value& itemId, std::function<void()> callback = {});         // to the button of recommendations

// Coins (1) or diamonds burst out of the middle and fly to the currency bar "node", to "flyTarget", or to the player's card.
struct GoldFlight { int bType = 1; Node node = {}, flyTarget = {}; std::function<void()> callback = {}; };
void runGoldAction(const GoldFlight& flight = {});

void runRMBAction(const Value& itemId);            // a red packet spins up and into the bag

// One icon flies and shrinks, from an item or a picture to a point; by default into the bag.
struct IconFlight {
    double time = 0.5;
    Node parent = {}, item = {};
    std::string img = {};
    std::optional<Vec2> startPos = {}, endPos = {};
};
void runFlyAction(const IconFlight& flight);

void runScreenFlower();                            // petals over the whole screen; called again, it stops them
void stopScreenFlower();

// Fills a bar frame by frame and calls with each; a bar that would have to fall stays.
void runBarAction(ProgressBar bar, double from, double to, double seconds, std::function<void()> step = {});

}  // namespace MyUtil
