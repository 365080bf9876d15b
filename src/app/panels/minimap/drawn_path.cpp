/*
 * Draws the role's walk once from AstarPath's step list, then removes dots from the front as the
 * steps are used up. Repeated calls of showAutoMovePath drive it: draw when a walk has begun and
 * no dots exist, follow while steps are left, clear when none are. While dots exist the player's
 * marker is moved here too.
 */
#include "app/panels/minimap/drawn_path.h"

#include "app/control/main_role/MainRole.h"
#include "app/geometry.h"
#include "core/format.h"

void DrawnPath::showAutoMovePath(const MapPicture& picture) {
    if (path_nodes.empty() && MainRole::start_point && !AstarPath::getStepList().empty()) draw(picture);
    if (path_nodes.empty()) return;
    if (int stepsLeft = AstarPath::getLeftStepNum(); stepsLeft > 0) follow(picture, static_cast<size_t>(stepsLeft));
    else clearPathNodes();
}

void DrawnPath::clearPathNodes() {
    for (const Node& node : path_nodes) node.remove();
    path_nodes.clear();
    // Without a start point showAutoMovePath does not draw, so a cleared path does not come back
    // at the next call.
    MainRole::start_point.reset();
}

void DrawnPath::draw(const MapPicture& picture) {
    constexpr float kEveryDotFromScale = 2, kLabelGap = 5;
    constexpr int kDotOrder = 15, kFlagOrder = 100;
    auto addDot = [&](Tile tile) {
        return path_nodes.emplace_back(picture.addMarker("img_conn", tile).setColor({0, 255, 0}).setZ(kDotOrder));
    };

    const std::vector<uint8_t>& steps = AstarPath::getStepList();          // the first step last
    MainRole::updateAttr();
    Tile tile{MainRole::mX, MainRole::mY};
    for (size_t position = steps.size(); position >= 1; --position) {
        tile = tile + kSteps[steps[position - 1]];
        // On a picture scaled below 2 every other dot is hidden: of five steps, positions 4, 2 and
        // 1 show. Hidden dots are still made, because follow counts one node for each step.
        addDot(tile).setVisible(picture.scale() >= kEveryDotFromScale || position % 2 == 0 || position == 1);
    }

    // A walk to another map has its goal there; here it ends at the gate.
    Tile goal = MainRole::_autoMoveMapId == NetCC::getMap()->id() ? Tile{MainRole::_autoMoveX, MainRole::_autoMoveY} : tile;
    Vec2 point = addDot(goal).position();
    Node flag = picture.image().add(Image::create("img_destination.png"), kFlagOrder).setAnchor({0.5f, 0}).setPosition(point);
    Node label = picture.addLabel("txt_npc", {point.x, point.y + flag.height() + kLabelGap}, formatText("(%d,%d)", {goal.x, goal.y}));
    label.fields().set("overlay", true);           // wherever the goal is, also among names
    // The flag must come before the label and both after the goal's dot, as follow relies on this
    // order at the end of the walk.
    path_nodes.push_back(flag);
    path_nodes.push_back(label.setAnchor({0.5f, 0}).setZ(kFlagOrder));
}

void DrawnPath::follow(const MapPicture& picture, size_t stepsLeft) {
    constexpr size_t kBeyondSteps = 2;
    // Flag and label are the two nodes beyond the steps. Four steps make seven nodes; with three
    // left, five stay. This is noted before the loop, which makes the condition false.
    bool moved = path_nodes.size() > stepsLeft + kBeyondSteps;
    while (path_nodes.size() > stepsLeft + kBeyondSteps) {
        path_nodes.front().remove();
        path_nodes.pop_front();
    }
    Vec2 here = path_nodes[0].position(), next = path_nodes[1].position();
    picture.player().setPosition(here);
    // At one step left the front is the goal's dot and the next node its flag, at the same point.
    // That gives no direction, so the last turn stays.
    if (moved && here != next) picture.player().setRotation(static_cast<float>(360 - game::getAngle(here, next)));
}
