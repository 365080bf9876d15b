// A row of GameStronger in a <StrongerWay/>: what to do, how much it is recommended, and a button that leads there.
#pragma once
#include <functional>

#include "engine/node.h"

void showStrongerWay(Node cell, const Value& row, std::function<void()> afterGoing = {});
