// Where a figure or a drop stands on the map.
#pragma once
#include "app/const/Const.h"
#include "native/world/ghosts.h"

inline Tile tileOf(const CCNetGhost& ghost) { return {ghost.NetAttr(Const::net_x).i(), ghost.NetAttr(Const::net_y).i()}; }
