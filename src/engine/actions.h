// What a node does over time. An Action is a description: it can be kept, copied and run on many nodes. Its first step,
// at 0 seconds, comes in the frame after run().
#pragma once
#include <functional>
#include <vector>

#include "engine/node.h"

class Action {
public:
    // Called with the node when the action starts; answers what to do at each moment of its duration, or nothing
    // when the start was all.
    using Start = std::function<std::function<void(double seconds)>(Node)>;
    Action(double seconds, Start start) : seconds_(seconds), start_(std::make_shared<Start>(std::move(start))) {}
    double seconds() const { return seconds_; }    // infinite for what never ends by itself
    std::function<void(double)> start(Node node) const { return (*start_)(node); }

private:
    double seconds_;
    std::shared_ptr<const Start> start_;
};

namespace act {

Action delay(double seconds);
Action call(std::function<void()> f);
Action callWith(std::function<void(Node)> f);
Action show();
Action hide();
Action toggle();
Action removeSelf();
Action place(Vec2 position);
Action flip(bool x, bool y);

Action moveTo(double seconds, Vec2 position);
Action moveBy(double seconds, Vec2 offset);
Action scaleTo(double seconds, Vec2 scale);
inline Action scaleTo(double seconds, float scale) { return scaleTo(seconds, Vec2{scale, scale}); }
Action scaleBy(double seconds, Vec2 factor);
Action rotateTo(double seconds, float degrees);    // the shorter way round
Action rotateBy(double seconds, float degrees);
Action skewTo(double seconds, Vec2 degrees);
Action skewBy(double seconds, Vec2 degrees);
Action jumpTo(double seconds, Vec2 position, float height, int jumps = 1);
Action jumpBy(double seconds, Vec2 offset, float height, int jumps = 1);
Action bezierTo(double seconds, Vec2 control1, Vec2 control2, Vec2 end);
Action bezierBy(double seconds, Vec2 control1, Vec2 control2, Vec2 end);
Action splineTo(double seconds, std::vector<Vec2> points, float tension = 0);   // through all points
Action splineBy(double seconds, std::vector<Vec2> points, float tension = 0);
Action fadeTo(double seconds, int opacity);        // 0-255
Action fadeIn(double seconds);
Action fadeOut(double seconds);
Action tintTo(double seconds, Color color);
Action blink(double seconds, int times);
Action progress(double seconds, float from, float to);   // of a progress bar
Action animate(std::vector<std::string> pictures, double secondsEach);   // of an image

Action sequence(std::vector<Action> actions);
Action together(std::vector<Action> actions);
Action repeat(Action action, int times);
Action forever(Action action);
Action speed(Action action, double factor);
Action reversed(Action action);                    // of one movement: from its end back to its start

Action sineIn(Action action);
Action sineOut(Action action);
Action sineInOut(Action action);
Action quartIn(Action action);
Action quartOut(Action action);
Action backIn(Action action);
Action backOut(Action action);
Action expoOut(Action action);
Action elasticIn(Action action, double period = 0.3);

}  // namespace act
