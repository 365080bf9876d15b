// What the pages of the boss hall share about maps: how one is written, and the way there.
#pragma once
#include "engine/widgets.h"

namespace BossHall {

inline constexpr char kWindow[] = "Panel_jzboss_base";

inline constexpr Color kGreen{0, 255, 0}, kRed{255, 0, 0}, kGrey{170, 170, 170}, kOrange{255, 96, 0}, kTan{190, 143, 85},
    kBeige{230, 212, 189};

// Flies to the map's NPC, who is told "forNpc" on arrival, or else to its transfer point. Closes the hall, also after a refusal.
void goToBossMap(const Value& map, const Value& forNpc = {});

void showMapCell(Node cell, const Value& map, const Value& bossCount, bool isOpen);    // <BossMapCell/>
std::string levelInBrackets(const Value& map);
void showRefreshState(Text text, bool isUp);

}  // namespace BossHall
