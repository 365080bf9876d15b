/*
 * Sends icons, coins and petals over the screen as nodes that run a sequence of actions and remove
 * themselves at its end. A flight first looks up the middle of its target in world coordinates,
 * then puts a node on a high layer and moves it there. The target is read once at the start, so
 * one that moves later is not followed. Petals have no target: each one starts the next inside a
 * shared node, until that node is removed. The bar at the end uses the same actions to count its
 * steps.
 */
#include "app/myutil/flights.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "app/config.h"
#include "app/const/GlobalDef.h"
#include "app/const/ItemConst.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/items.h"
#include "core/random.h"
#include "engine/actions.h"
#include "engine/skin.h"
#include "engine/view.h"

namespace MyUtil {

static constexpr int kOnTop = 1000;

static Node layer() { return LayerManager::getLayerByName("tips_layer").layer; }
static Vec2 start() { return View::centre() + Vec2{10, -40}; }

// The middle of what lies on the screen; nothing when it is not there.
static std::optional<Vec2> middleOf(const Node& target) {
    return target.onScene() ? std::optional(target.toWorld({target.width() / 2, target.height() / 2})) : std::nullopt;
}
static std::optional<Vec2> bag() { return middleOf(LayerManager::getTargetNode("miniskill", "btn_bag")); }

// The default parent is looked up anew at each call. Callers that use it pass world points as they
// are, while runFlyAction, whose parent may be any node, converts its points first.
static Node put(Node node, Vec2 place, Node parent = layer()) { return parent.add(node, kOnTop).setPosition(place); }
// Calling an empty std::function throws, so optional callbacks go through here.
static void callNow(const std::function<void()>& call) {
    if (call) call();
}
// Holds a copy of the callback, since the flight's data may be gone by the time the action runs.
static Action finish(const std::function<void()>& call) {
    return act::call([call] { callNow(call); });
}

void runChouJiangItem(const PrizeFlight& flight) {
    auto target = bag();
    // No return here: without a target the loop below still has to remove the copies that were
    // made for the flight.
    if (!target || flight.datas.empty()) callNow(flight.callback);
    double wait = 0;
    for (const Prize& prize : flight.datas) {
        if (!target) {
            prize.item.remove();
            continue;
        }
        Com_item icon = setItemInfo(prize.item,
                                    {.id = prize.id, .count = prize.count, .showEffect = false, .hideEquipEffect = true, .min_count = 1});
        icon.removeIconEffect().setImgBgVisible(false);
        // The position is converted to world space before put() moves the item into another parent
        // and overwrites it.
        put(prize.item.setVisible(false), flight.parent.toWorld(prize.item.position()));
        // Each item stays hidden until its turn, 0.02 s after the one before: the third shows at
        // 0.04 and lands at 0.74. Only the first has a wait of 0, so the callback runs once.
        prize.item.run(act::sequence({act::delay(wait), act::show(), act::sineIn(act::moveTo(0.7, *target)),
                                      wait == 0 ? finish(flight.callback) : act::delay(0), act::removeSelf()}));
        wait += 0.02;
    }
}

void runTuijianItem(const Value& itemId, std::function<void()> callback) {
    auto target = middleOf(LayerManager::getTargetNode("minimap", "btn_tuijian"));
    if (!target) return callNow(callback);
    Node icon = put(Image::create(ItemConst::getItemIconPath(itemId)), start());
    icon.run(act::sequence({act::sineIn(act::moveTo(0.7, *target)), act::removeSelf(), finish(callback)}));
}

static Node purseOf(const GoldFlight& flight, bool coins) {
    // The names are not the same in both places: "img_gold" is the coins in a given node but the
    // diamonds in "miniself".
    if (flight.node) return flight.node.find(coins ? "img_gold" : "img_zuanshi");
    if (flight.flyTarget) return flight.flyTarget;
    return LayerManager::getTargetNode("miniself", coins ? "img_money" : "img_gold");
}

void runGoldAction(const GoldFlight& flight) {
    if (!MAIN_IS_IN_GAME) return;
    bool coins = flight.bType == 1;
    auto target = middleOf(purseOf(flight, coins));
    if (!target) return callNow(flight.callback);
    constexpr int kCount = 20;
    for (int i = 0; i < kCount; ++i) {
        // Sine gives x and cosine y, so 0 would be straight up and 90 is to the right. From 45 to
        // 180 the coins burst to the right and downwards: 90 degrees with radius 150 is (150, 0),
        // 180 is (0, -150).
        double angle = randomInt(45, 180) * std::numbers::pi / 180;
        double radius = randomInt(100, 200);
        Vec2 scatter{static_cast<float>(std::sin(angle) * radius), static_cast<float>(std::cos(angle) * radius)};
        Node coin = put(Image::create(coins ? "money.png" : "zuanshi.png").setVisible(false), start());
        // All coins fly for 1 s, so the one that starts last also lands last. Coin 19 starts at
        // 0.38 and lands at 1.38, and it carries the callback.
        coin.run(act::sequence(
            {act::delay(0.02 * i), act::show(), act::sineOut(act::moveBy(0.3, scatter)), act::sineIn(act::moveTo(0.7, *target)),
             i == kCount - 1 ? finish(flight.callback) : act::delay(0), act::removeSelf()}));
    }
}

void runRMBAction(const Value& itemId) {
    auto target = bag();
    if (!target) return;
    Node icon = put(Image::create(ItemConst::getItemIconPath(itemId)), View::centre());
    // Five turns up while growing to double size, a short rest, then five turns back while
    // shrinking into the bag: 2.4 s in all.
    icon.run(act::sequence({
        act::together({act::sineOut(act::rotateBy(1, 1800)), act::sineOut(act::moveBy(1, {0, 100})), act::scaleTo(1, 2)}),
        act::delay(0.4),
        act::together({act::sineIn(act::rotateBy(1, -1800)), act::sineIn(act::moveTo(1, *target)), act::scaleTo(1, 0.1f)}),
        act::removeSelf(),
    }));
}

void runFlyAction(const IconFlight& flight) {
    Node parent = flight.parent ? flight.parent : layer();
    Vec2 from = flight.startPos.value_or(parent.toLocal(View::centre()));
    std::string picture = flight.img;
    // An item icon overrides both startPos and img. A node of another kind is ignored, and those
    // two count.
    if (scene::isKind(flight.item, "Com_item")) {
        Com_item item(flight.item.id());
        from = parent.toLocal(item.toWorld({item.width() / 2, item.height() / 2}));
        picture = item.getIconPath();
    }
    std::optional<Vec2> to = flight.endPos;
    // A given endPos wins over the bag; with neither there is nowhere to fly to.
    if (auto target = bag(); !to && target) to = parent.toLocal(*target);
    if (!to) return;
    Node icon = put(Image::create(picture), from, parent);
    icon.run(act::sequence({act::together({act::moveTo(flight.time, *to), act::scaleTo(flight.time, 0.5f)}), act::removeSelf()}));
}

// Petals ---------------------------------------------------------------------------------------------------------

static Node node_flower;

// One petal of an endless chain. After 0.25 s it starts the next at the same point, and it lives
// 2.5 s, so about ten of a chain are in the air at once. Both moves have the same speed, 200 to
// the right and 0.4 of the screen's height down in a second, so the path has no bend where they
// meet.
static void addPetal(Vec2 above) {
    constexpr Size kDrawnPetal{22, 22};
    float high = View::visible().h;
    const std::string picture = "picicon/flower" + std::to_string(randomInt(1, 3)) + ".png";
    Image petal = Image::create(picture);
    // Without its picture the petal is a tinted lotus glyph, so the chain goes on all the same.
    if (!petal.loaded()) {
        Skin::tellMissing(picture, kDrawnPetal);
        petal.load("glyph.lotus").setSize(kDrawnPetal).setColor(Color::parse("#FFB0C8"));
    }
    node_flower.add(petal).setPosition(above + Vec2{static_cast<float>(randomInt(-40, 40)), 0});
    petal.run(act::sequence({
        act::moveBy(0.25, {50, -high / 10}),
        act::call([above] { addPetal(above); }),
        act::together({act::rotateBy(2.25, static_cast<float>(randomInt(-80, 80))), act::moveBy(2.25, {450, -high * 0.9f})}),
        act::removeSelf(),
    }));
}

void runScreenFlower() {
    if (node_flower) return stopScreenFlower();
    node_flower = layer().add(Node::create("node_flower"), kOnTop);
    Size screen = View::visible();
    // Petals drift 500 to the right as they fall, so the chains begin that far left of the screen
    // to cover its left edge. A screen 1000 wide gets 15 of them, from -500 to 900.
    for (float x = -500; x < screen.w; x += 100) addPetal(View::origin() + Vec2{x, screen.h + static_cast<float>(randomInt(-20, 20))});
}

void stopScreenFlower() { node_flower.remove(); }

void runBarAction(ProgressBar bar, double from, double to, double seconds, std::function<void()> step) {
    if (to < from || !bar) return;
    int frames = std::max(1, static_cast<int>(seconds * FRAME_RATE));
    // An earlier fill that still runs would set the percentage too.
    bar.stopAllActions();
    bar.run(act::sequence({Action(seconds, [=](Node) {
        return [=, shown = 0](double at) mutable {
            // Works out how many steps are due by now and catches up on them, so a slow tick skips
            // none and "step" runs for each. From 0 to 60 in 30 frames, half the time makes 15
            // steps and 30 percent. The lower bound keeps the division defined when seconds is 0.
            for (int due = static_cast<int>(std::lround(at / std::max(seconds, 1e-9) * frames)); shown < due;) {
                bar.setPercent(static_cast<float>(from + (to - from) * ++shown / frames));
                callNow(step);
            }
        };
    })}));
}

}  // namespace MyUtil
