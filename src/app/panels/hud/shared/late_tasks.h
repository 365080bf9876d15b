// What the player is led to once the main line is over: the day's bounty, else the forging of the divine weapon. The phone
// shows it on the centre's card, the PC in the tracker.
#pragma once
#include <optional>

namespace LateTasks {

bool isBountyDue();
bool isDivineWeaponOpen();                         // its system is open and the weapon is still to be won
inline bool isDivineWeaponDue() { return !isBountyDue() && isDivineWeaponOpen(); }

struct DivineWeapon {
    int openTasks = 0;                             // none: the next one waits at the forge
    std::optional<int> number;                     // of "神兵任务3"; nothing before the first task
};
DivineWeapon divineWeapon();

}  // namespace LateTasks
