// The rows of GameRecycle, by which equipment is handed in for red packets: what is left of each, and of its period.
#pragma once
#include "core/value.h"

namespace RecycleRows {

enum Type { kPieces, kSets, kPermanent };

double periodLeft(const Value& type);              // ms, 0 when it is over; the permanent ones have no end
double sinceLogin();                               // ms: from there the player's values count a period, whenever it was told
int serverLeft(const Value& row);                  // claims, of all players together
int personalLeft(const Value& row);

}  // namespace RecycleRows
