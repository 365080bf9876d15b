// What may be recycled, smelted or split: the same answers for the windows, their red dots and the automatic recycling.
#pragma once
#include <optional>

#include "core/value.h"

// Whether it goes without being picked by hand: high weapons are kept until the first artefact, which wants them, is active.
bool checkEquipCanRecycle(const Value& row);

bool smeltsAsElement(const Value& row);
bool smeltsAsSixPaths(const Value& row);

bool splitsToday(const Value& row);
std::optional<double> splitsLeft(int itemClass);   // a class of ItemConst; nothing where there is no limit
