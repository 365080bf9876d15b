// Lights of skills and buffs, loot on the ground and what else the map shows without a picture of its own.
#pragma once
#include "native/art/brush.h"

namespace art {

enum class Light { Ring, Burst, Pillar, Slash, Flame, Ice, Bolt, Ascent };

Light lightOf(int number);                         // what stands for the effect of this number
Color lightColor(int number);
void paintLight(Brush brush, Light kind, Color color, float moment);   // about 100 points wide around its origin

void paintLoot(Brush brush, int quality, bool money);
void paintGate(Brush brush, float moment);         // where another map begins
void paintCloud(Brush brush);                      // under who flies
void paintOrb(Brush brush, Color color);           // an artefact that hovers beside its owner
void paintShadow(Brush brush, float width);
void paintSelection(Brush brush, Color color);

}  // namespace art
