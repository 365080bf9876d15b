/*
 * Turns two points into an angle, a numbered direction or a squared distance, and a direction back
 * into a point; it also fits a node to the screen. getPixesDirection() and getPixesDirection6()
 * share getAngle() and sectorOf(). Both test for NAN first, because sectorOf() casts to int and
 * that is undefined for NAN.
 */
#include "app/geometry.h"

#include <cmath>
#include <numbers>

#include "app/const/Const.h"
#include "engine/node.h"
#include "engine/view.h"
#include "native/world/tile.h"

namespace game {

double getAngle(Vec2 from, Vec2 to) {
    if (from == to) return NAN;
    double angle = std::atan2(double{to.y - from.y}, double{to.x - from.x}) * 180 / std::numbers::pi;
    // atan2 gives -180 to 180, and sectorOf() needs 0 or more: straight down turns from -90 into
    // 270.
    return angle < 0 ? angle + 360 : angle;
}

// Which of "count" equal sectors holds the angle. The first one has the direction to the right in its middle.
static int sectorOf(double angle, int count) {
    double width = 360.0 / count;
    return static_cast<int>((angle + width / 2) / width) % count;
}

int getPixesDirection(Vec2 from, Vec2 to) {
    double angle = getAngle(from, to);
    return std::isnan(angle) ? Const::DIR_DOWN : (Const::DIR_RIGHT - sectorOf(angle, 8) + 8) % 8;
}

int getLogicDirection(Vec2 from, Vec2 to) { return directionTo(from, to, Const::DIR_UP); }

int getPixesDirection6(Vec2 from, Vec2 to) {
    double angle = getAngle(from, to);
    return std::isnan(angle) ? 1 : (2 - sectorOf(angle, 6) + 6) % 6;
}

void setNodeRepositionm(const Node& node, Vec2 anchor) {
    Size screen = View::visible(), design = View::design();
    float wider = screen.w / screen.h / (design.w / design.h);     // than the design, by this factor
    Vec2 place{screen.w * anchor.x, screen.h * anchor.y};
    node.setSize({screen.w, screen.h * wider}).setAnchor(anchor).setScale(std::max(1.f, 1 / wider)).setPosition(View::origin() + place);
}

// No root is taken, so compare the result with a squared range: 25 for 5 tiles.
double getDistanceSquared(double x1, double y1, double x2, double y2) { return (x1 - x2) * (x1 - x2) + (y1 - y2) * (y1 - y2); }

Vec2 getDirectionPoint(int direction, int steps, float x, float y) {
    if (direction < 0 || direction > Const::DIR_UP_LEFT) return {x, y};
    return Vec2{x, y} + Vec2(kSteps[direction]) * static_cast<float>(steps);
}

}  // namespace game
