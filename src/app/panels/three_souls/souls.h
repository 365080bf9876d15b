// The three souls (places 0 to 2) and the seven spirits (3 to 9): their levels, and their resonance.
#pragma once
#include <functional>

#include "app/ui/panel.h"

namespace ThreeSouls {

inline constexpr int kType = 3;                    // in the consecration table
inline constexpr int kPlaces = 10, kFirstSpirit = 3;
inline constexpr int kFirstCode = 29;              // what the server calls place 0

int levelOf(int place);
Value rowAt(int level);
Value placeName(int place);
int countReaching(const Value& tier);              // the places that have its level

// Fills the list of the resonance box; "activate" gets the tier, from 1.
void showTiers(Node list, std::function<void(int tier)> activate);

}  // namespace ThreeSouls
