/*
 * Builds the actions that change scene nodes. An Action is a length in seconds and a start
 * function; started on a node, it answers a Step that is called with the seconds since that start,
 * or an empty Step when nothing is left to do. tween() turns seconds into a share of the way,
 * chain() and together() run other actions within their own time, and eased() bends the time that
 * an action sees. Start values are read when an action starts, not when it is built, and the state
 * of a run lives in its Step.
 */
#include "engine/actions.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <memory>
#include <numbers>
#include <utility>

#include "engine/scene/data.h"
#include "engine/widgets.h"

namespace {

// Slack in seconds: summed lengths may land a hair past t, and the action would then end one step
// late.
constexpr double kTolerance = 1e-6;

using Step = std::function<void(double)>;

// Something done at once, when its turn comes.
Action instant(std::function<void(Node)> f) {
    return {0, [f = std::move(f)](Node node) {
        f(node);
        return Step();
    }};
}

// begin(node) answers what to do at each share of the way: 0 at the start, 1 at the end; eased actions also go beyond both.
template <class Begin> Action tween(double seconds, Begin begin) {
    seconds = std::max(0.0, seconds);
    return {seconds, [seconds, begin](Node node) -> Step {
        // No length means share 1 from the first step, which also avoids dividing by zero.
        return [seconds, at = begin(node)](double t) mutable { at(seconds > 0 ? static_cast<float>(t / seconds) : 1); };
    }};
}

float mix(float from, float to, float share) { return from + (to - from) * share; }
Vec2 mix(Vec2 from, Vec2 to, float share) { return from + (to - from) * share; }

// A way from where the node stands. Moves of one node add up: each sees what the others did since its last step.
template <class Offset> Action travel(double seconds, Offset offset) {
    return tween(seconds, [offset](Node node) {
        return [node, offset, start = node.position(), last = node.position()](float share) mutable {
            // Whatever moved the node since the last step shifts the start too. If this action
            // left it at x 10 and another moved it to 13, start grows by 3.
            start = start + (node.position() - last);
            last = start + offset(share);
            node.setPosition(last);
        };
    });
}

// A straight way plus one parabola for each jump. With 2 jumps and share 0.25, hop is 0.5 and 4 *
// 0.5 * 0.5 gives the full height; at share 1 hop is back at 0, so the node lands on offset.
Vec2 jumpOffset(Vec2 offset, float height, int jumps, float share) {
    float hop = std::fmod(share * static_cast<float>(jumps), 1.f);
    return {offset.x * share, offset.y * share + height * 4 * hop * (1 - hop)};
}

Vec2 bezier(Vec2 c1, Vec2 c2, Vec2 end, float t) {
    float u = 1 - t;
    return c1 * (3 * t * u * u) + c2 * (3 * t * t * u) + end * (t * t * t);
}

// Cubic curve through all points, the first at share 0 and the last at share 1. A tension of 1
// takes away the slopes at the points.
Vec2 spline(const std::vector<Vec2>& points, float tension, float share) {
    if (points.empty()) return {};
    auto last = static_cast<int>(points.size()) - 1;
    auto point = [&](int i) { return points[static_cast<size_t>(std::clamp(i, 0, last))]; };
    float way = std::clamp(share, 0.f, 1.f) * static_cast<float>(last);
    // Four points make 3 legs: share 0.5 gives way 1.5, so leg 1 at t 0.5. The limit keeps share 1
    // on the last leg, with t 1; with a single point leg stays 0.
    int leg = std::min(static_cast<int>(way), std::max(0, last - 1));
    float t = way - static_cast<float>(leg);
    float t2 = t * t;
    float t3 = t2 * t;
    float pull = (1 - tension) / 2;
    Vec2 from = point(leg);
    Vec2 to = point(leg + 1);
    Vec2 leave = (to - point(leg - 1)) * pull;
    Vec2 arrive = (point(leg + 2) - from) * pull;
    return from * (2 * t3 - 3 * t2 + 1) + leave * (t3 - 2 * t2 + t) + to * (3 * t2 - 2 * t3) + arrive * (t3 - t2);
}

// Actions one after another: "count" of them, of which pick(i) answers one. Each starts when the one before has
// ended; what takes no time runs in the same step as its neighbours.
template <class Pick> Action chain(double seconds, double count, Pick pick) {
    return {seconds, [count, pick](Node node) -> Step {
        return [node, count, pick, index = 0.0, begin = 0.0, started = false, step = Step()](double t) mutable {
            // One call may finish several actions. With two of 1 second each and t at 1.5, the
            // first gets its closing step at 1, then the second starts and is stepped to 0.5.
            while (index < count) {
                const Action& action = pick(index);
                double end = begin + action.seconds();
                if (!started) {
                    started = true;
                    step = action.start(node);
                }
                bool ended = t + kTolerance >= end;
                // An ended action is stepped to exactly its own length, so a tween reaches share 1
                // however far t has run past. The lower limit is for a t that lies within the
                // tolerance before begin.
                if (step && !scene::actionStopped()) step(ended ? action.seconds() : std::max(0.0, t - begin));
                if (!ended || scene::actionStopped()) return;
                ++index;
                begin = end;
                started = false;
                step = nullptr;
            }
        };
    }};
}

constexpr double kForever = std::numeric_limits<double>::infinity();

// The same action on a bent clock: curve(share) answers the share that it shows.
template <class Curve> Action eased(const Action& action, Curve curve) {
    double seconds = action.seconds();
    // Neither length has a share to bend: zero can't be divided by, and an endless one would stay
    // at share 0.
    if (seconds <= 0 || seconds == kForever) return action;
    return {seconds, [action, seconds, curve](Node node) -> Step {
        return [seconds, curve, step = action.start(node)](double t) {
            // The curve works on the share, but the action still gets seconds. quart over 2
            // seconds at t 1: share 0.5 becomes 0.0625, so the step is 0.125.
            if (step) step(curve(t / seconds) * seconds);
        };
    }};
}

double wave(double x) { return std::sin(x * 2 * std::numbers::pi); }
template <class Curve> auto mirrored(Curve in) { return [in](double t) { return 1 - in(1 - t); }; }
template <class Curve> auto both(Curve in) { return [in](double t) { return t < 0.5 ? in(2 * t) / 2 : 1 - in(2 - 2 * t) / 2; }; }

double sine(double t) { return 1 - std::cos(t * std::numbers::pi / 2); }
double quart(double t) { return t * t * t * t; }
double back(double t) { return t * t * (2.70158 * t - 1.70158); }
// The power would still be about 0.001 at t 0; cutting it to 0 lets the mirrored curve end at
// exactly 1.
double expo(double t) { return t <= 0 ? 0 : std::pow(2, 10 * (t - 1)); }
auto elastic(double period) {
    // The swings double in size with each tenth of the way, and the shift by a quarter period puts
    // a crest of 1 at t 1.
    return [period](double t) { return t <= 0 || t >= 1 ? t : -std::pow(2, 10 * (t - 1)) * wave((t - 1 - period / 4) / period); };
}

}  // namespace

namespace act {

Action delay(double seconds) {
    return {std::max(0.0, seconds), [](Node) { return Step(); }};
}
Action call(std::function<void()> f) {
    return instant([f = std::move(f)](Node) {
        if (f) f();
    });
}
Action callWith(std::function<void(Node)> f) { return instant(std::move(f)); }
Action show() {
    return instant([](Node node) { node.setVisible(true); });
}
Action hide() {
    return instant([](Node node) { node.setVisible(false); });
}
Action toggle() {
    return instant([](Node node) { node.setVisible(!node.visible()); });
}
Action removeSelf() {
    return instant([](Node node) { node.remove(); });
}
Action place(Vec2 position) {
    return instant([position](Node node) { node.setPosition(position); });
}
Action flip(bool x, bool y) {
    return instant([x, y](Node node) { node.setFlip(x, y); });
}

// Each step sets a position worked out from the start alone, so unlike moveBy it overwrites what
// other moves did meanwhile.
Action moveTo(double seconds, Vec2 position) {
    return tween(seconds, [position](Node node) {
        return [node, start = node.position(), position](float share) { node.setPosition(mix(start, position, share)); };
    });
}
Action moveBy(double seconds, Vec2 offset) {
    return travel(seconds, [offset](float share) { return offset * share; });
}

Action scaleTo(double seconds, Vec2 scale) {
    return tween(seconds, [scale](Node node) {
        return [node, start = node.scale(), scale](float share) { node.setScale(mix(start, scale, share)); };
    });
}
Action scaleBy(double seconds, Vec2 factor) {
    return tween(seconds, [factor](Node node) {
        return [node, start = node.scale(), factor](float share) {
            node.setScale({start.x * mix(1, factor.x, share), start.y * mix(1, factor.y, share)});
        };
    });
}

Action rotateTo(double seconds, float degrees) {
    return tween(seconds, [degrees](Node node) {
        float start = node.rotation();
        // Takes the shorter way round: from 350 to 10 the remainder of -340 is 20, so the rotation
        // ends at 370, not at 10.
        float way = std::remainder(degrees - start, 360.f);
        return [node, start, way](float share) { node.setRotation(start + way * share); };
    });
}
Action rotateBy(double seconds, float degrees) {
    return tween(seconds, [degrees](Node node) {
        return [node, start = node.rotation(), degrees](float share) { node.setRotation(start + degrees * share); };
    });
}

Action skewTo(double seconds, Vec2 degrees) {
    return tween(seconds, [degrees](Node node) {
        return [node, start = node.skew(), degrees](float share) { node.setSkew(mix(start, degrees, share)); };
    });
}
Action skewBy(double seconds, Vec2 degrees) {
    return tween(seconds, [degrees](Node node) {
        return [node, start = node.skew(), degrees](float share) { node.setSkew(start + degrees * share); };
    });
}

Action jumpTo(double seconds, Vec2 position, float height, int jumps) {
    return tween(seconds, [=](Node node) {
        return [=, start = node.position()](float share) { node.setPosition(start + jumpOffset(position - start, height, jumps, share)); };
    });
}
Action jumpBy(double seconds, Vec2 offset, float height, int jumps) {
    return travel(seconds, [=](float share) { return jumpOffset(offset, height, jumps, share); });
}

Action bezierTo(double seconds, Vec2 control1, Vec2 control2, Vec2 end) {
    return tween(seconds, [=](Node node) {
        return [=, start = node.position()](float share) {
            // bezier() counts from zero, so points given as positions are first turned into
            // offsets from the start.
            node.setPosition(start + bezier(control1 - start, control2 - start, end - start, share));
        };
    });
}
Action bezierBy(double seconds, Vec2 control1, Vec2 control2, Vec2 end) {
    return travel(seconds, [=](float share) { return bezier(control1, control2, end, share); });
}

Action splineTo(double seconds, std::vector<Vec2> points, float tension) {
    return tween(seconds, [points = std::move(points), tension](Node node) {
        return [node, points, tension](float share) { node.setPosition(spline(points, tension, share)); };
    });
}
Action splineBy(double seconds, std::vector<Vec2> points, float tension) {
    return travel(seconds, [points = std::move(points), tension](float share) { return spline(points, tension, share); });
}

Action fadeTo(double seconds, int opacity) {
    return tween(seconds, [opacity](Node node) {
        return [node, start = static_cast<float>(node.opacity()), opacity](float share) {
            node.setOpacity(static_cast<int>(std::lround(mix(start, static_cast<float>(opacity), share))));
        };
    });
}
Action fadeIn(double seconds) { return fadeTo(seconds, 255); }
Action fadeOut(double seconds) { return fadeTo(seconds, 0); }

Action tintTo(double seconds, Color color) {
    return tween(seconds, [color](Node node) {
        return [node, start = node.color(), color](float share) {
            // Curves such as backIn leave the range 0 to 1; without the limit, casting a value
            // below 0 or above 255 would be undefined.
            auto channel = [share](uint8_t from, uint8_t to) { return static_cast<uint8_t>(std::clamp(mix(from, to, share), 0.f, 255.f)); };
            node.setColor({channel(start.r, color.r), channel(start.g, color.g), channel(start.b, color.b), start.a});
        };
    });
}

Action blink(double seconds, int times) {
    return tween(seconds, [times](Node node) {
        return [node, times, before = node.visible()](float share) {
            // Each blink hides for its first half and shows for its second: with 3 times, share
            // 0.4 gives 0.2 and hides, share 0.5 gives 0.5 and shows. The end restores the earlier
            // visibility.
            node.setVisible(share >= 1 ? before : std::fmod(share * static_cast<float>(times), 1.f) >= 0.5f);
        };
    });
}

Action progress(double seconds, float from, float to) {
    return tween(seconds, [from, to](Node node) {
        return [bar = node.as<ProgressBar>(), from, to](float share) { bar.setPercent(mix(from, to, share)); };
    });
}

Action animate(std::vector<std::string> pictures, double secondsEach) {
    double seconds = secondsEach * static_cast<double>(pictures.size());
    return tween(seconds, [pictures = std::move(pictures)](Node node) {
        return [image = node.as<Image>(), pictures, shown = pictures.size()](float share) mutable {
            auto count = static_cast<float>(pictures.size());
            // The small addition keeps rounding from showing the picture before: share 0.5 of 4
            // gives 2.001, picture 2. The upper limit holds the last picture at share 1. Without
            // pictures the next check returns.
            auto frame = static_cast<size_t>(std::clamp(share * count + 0.001f, 0.f, std::max(0.f, count - 1)));
            if (frame >= pictures.size() || frame == shown) return;
            shown = frame;
            image.load(pictures[frame]);
        };
    });
}

Action sequence(std::vector<Action> actions) {
    double seconds = 0;
    for (const Action& action : actions) seconds += action.seconds();
    // Shared, so copies of the action use one list and the references that pick answers stay valid
    // when the closure moves.
    auto list = std::make_shared<const std::vector<Action>>(std::move(actions));
    return chain(seconds, static_cast<double>(list->size()), [list](double i) -> const Action& { return (*list)[static_cast<size_t>(i)]; });
}

Action together(std::vector<Action> actions) {
    double seconds = 0;
    for (const Action& action : actions) seconds = std::max(seconds, action.seconds());
    return {seconds, [actions = std::move(actions)](Node node) -> Step {
        struct Part { Action action; bool started = false, ended = false; Step step = nullptr; };
        std::vector<Part> parts;
        for (const Action& action : actions) parts.push_back({action});
        return [node, parts = std::move(parts)](double t) mutable {
            // Parts start in list order at the first step, not in the start call. A shorter part
            // gets one closing step at its full length and is then passed over.
            for (Part& part : parts) {
                if (part.ended || scene::actionStopped()) continue;
                if (!std::exchange(part.started, true)) part.step = part.action.start(node);
                part.ended = t + kTolerance >= part.action.seconds();
                if (part.step && !scene::actionStopped()) part.step(part.ended ? part.action.seconds() : t);
            }
        };
    }};
}

Action repeat(Action action, int times) {
    // A negative count gives length 0, and chain() then runs nothing. Each round starts the action
    // anew, from the node's state at that time.
    double seconds = action.seconds() > 0 ? action.seconds() * std::max(0, times) : 0;
    return chain(seconds, times, [action](double) -> const Action& { return action; });
}

Action forever(Action action) {
    return {kForever, [action](Node node) -> Step {
        double seconds = action.seconds();
        // What takes no time is done once a frame.
        if (seconds < kTolerance)
            return [node, action, seconds](double) {
                if (Step step = action.start(node)) step(seconds);
            };
        return [node, action, seconds, begin = 0.0, step = Step(), started = false](double t) mutable {
            constexpr double kRounds = 10;         // made up for in one frame; after a longer gap it goes on from where it is
            // Skips whole rounds, so the place within the round is kept. With rounds of 1 second,
            // begin 0 and t 100.5, begin becomes 90: ten rounds are played and the next is stepped
            // to 0.5.
            if (t - begin > kRounds * seconds) begin += seconds * (std::floor((t - begin) / seconds) - kRounds);
            for (;;) {
                if (!std::exchange(started, true)) step = action.start(node);
                bool ended = t + kTolerance >= begin + seconds;
                if (step && !scene::actionStopped()) step(ended ? seconds : t - begin);
                if (!ended || scene::actionStopped()) return;
                begin += seconds;
                started = false;
                step = nullptr;
            }
        };
    }};
}

Action speed(Action action, double factor) {
    factor = std::max(factor, 1e-6);
    // Length divided, time multiplied: 2 seconds at factor 4 take 0.5, and t 0.25 steps the action
    // to 1.
    return {action.seconds() / factor, [action, factor](Node node) -> Step {
        return [step = action.start(node), factor](double t) {
            if (step) step(t * factor);
        };
    }};
}

// The action is stepped from its full length down to 0, so a moveTo jumps to its target and glides
// back to where the node stood.
Action reversed(Action action) {
    return eased(action, [](double t) { return 1 - t; });
}

Action sineIn(Action action) { return eased(action, sine); }
Action sineOut(Action action) { return eased(action, mirrored(sine)); }
Action sineInOut(Action action) { return eased(action, both(sine)); }
Action quartIn(Action action) { return eased(action, quart); }
Action quartOut(Action action) { return eased(action, mirrored(quart)); }
Action backIn(Action action) { return eased(action, back); }
Action backOut(Action action) { return eased(action, mirrored(back)); }
Action expoOut(Action action) { return eased(action, mirrored(expo)); }
Action elasticIn(Action action, double period) { return eased(action, elastic(period)); }

}  // namespace act
