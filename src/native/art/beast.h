// What walks on four legs.
#pragma once
#include "native/art/body_view.h"
#include "native/art/creature.h"

namespace art {

// How a creature moves at this moment: -1 to 1 for the legs, height over the ground, how far it darts forward.
struct Gait { float stride = 0, lift = 0, dart = 0; };

void paintEyes(Brush& brush, const BodyView& view, float apart, float forward, float up, float dart, float size,
               Color color = Color::hex(0xffd84a));
void paintBeast(Brush& brush, const BodyView& view, Creature kind, Color fur, const Gait& go);

}  // namespace art
