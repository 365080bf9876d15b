// What refining a slot of the demon-slayer set asks for, for its window, its red dots and the hints. Slots count from 0.
#pragma once
#include "core/value.h"

namespace TuMo {

constexpr int kSlots = 10, kFirstPlace = 19;

Value costsAt(int slot, int level);                // of leaving that level, each {item id, count}; nothing at the top
int neededGrade(int slot);                         // of the worn piece, for the slot's next level
bool wearsNeededGrade(int slot);

}  // namespace TuMo
