// A row of GameStronger in a <StrongerWay/>: what to do, how much it is recommended, and a button that leads there.
#pragma once
#include <functional>

#include "engine/node.h"

// What an empty list of ways says: the level of the first one to come, of all topics without "topic".
std::string firstWayComes(const Value& topic = {});

void showStrongerWay(Node cell, const Value& row, std::function<void()> afterGoing = {});
