// What stands on the ground for good.
#pragma once
#include <string_view>

#include "native/art/brush.h"

namespace art {

enum class Tree { Round, Pine, Blossom, Bamboo, Maple };
Tree treeOf(std::string_view look, int variant);
void paintTree(Brush brush, Tree kind, int variant);   // about 120 wide and 150 high
void paintRock(Brush brush, int variant);
void paintLantern(Brush brush);
void paintHouse(Brush brush, int variant);         // about 230 wide and 200 high

}  // namespace art
