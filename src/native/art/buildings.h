// What people have built. Each stands with the middle of its front on the brush's origin.
#pragma once
#include "native/art/brush.h"

namespace art {

Patch roofShape(float eaves, float halfWidth, float halfRidge, float high);     // sweeping, with its corners turned up

void paintHouse(Brush brush, int variant);
void paintHall(Brush brush, int variant);
void paintPagoda(Brush brush, int variant);
void paintPavilion(Brush brush, int variant);
void paintArch(Brush brush, int variant);          // its pillars stand two tiles to either side
void paintStall(Brush brush, int variant);
void paintWell(Brush brush, int variant);
void paintCenser(Brush brush, int variant);
void paintBanner(Brush brush, int variant);
void paintGoods(Brush brush, int variant);         // jars and crates
void paintLantern(Brush brush, int variant);

}  // namespace art
