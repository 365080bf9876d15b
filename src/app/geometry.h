// Angles, directions and distances, on the screen and on the map.
#pragma once
#include "engine/types.h"

class Node;

namespace game {

// Angles are degrees from 0 up to 360, counter-clockwise from the right; none for equal points.
double getAngle(Vec2 from, Vec2 to);
int getPixesDirection(Vec2 from, Vec2 to);         // on the screen, where y grows upwards
int getLogicDirection(Vec2 from, Vec2 to);         // on the map, where y grows downwards
int getPixesDirection6(Vec2 from, Vec2 to);        // a place on a wheel of six, clockwise from the upper left
double getDistanceSquared(double x1, double y1, double x2, double y2);
Vec2 getDirectionPoint(int direction, int steps, float x, float y);   // the tile that many steps away
void setNodeRepositionm(const Node& node, Vec2 anchor = {0.5f, 1});    // covers the screen and keeps the shape of the design

}  // namespace game
