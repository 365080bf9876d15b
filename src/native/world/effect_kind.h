// Where an effect on the map plays: see CCGhostManager::castSkill. The design tables have these numbers too.
#pragma once

namespace EffectKind {
enum : int { OnBody = 1, OnMap = 2, Spikes = 3, Flying = 4, Footprints = 5, Following = 6, FlyingToo = 10 };
}
