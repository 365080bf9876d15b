// The way that the main role walks, as dots on the map's picture. It is drawn once, and shrinks with each step.
#pragma once
#include <deque>

#include "app/panels/minimap/map_picture.h"

class DrawnPath {
public:
    void showAutoMovePath(const MapPicture& picture);          // a few times each step
    void clearPathNodes();
    bool isDrawn() const { return !path_nodes.empty(); }

private:
    void draw(const MapPicture& picture);
    void follow(const MapPicture& picture, size_t stepsLeft);

    std::deque<Node> path_nodes;                   // a dot for each step, one for the goal, then the goal's flag and its label
};
