// How strong a monster is among those of its level: the design table's "quality", which its figure keeps as net_monster_quality.
#pragma once

namespace MonsterQuality {
inline constexpr int Ordinary = 1, Elite = 2, Boss = 3;
}
