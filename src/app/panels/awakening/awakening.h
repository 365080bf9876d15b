// What the pages of awakening share.
#pragma once
#include <string>

#include "app/ui/panel.h"

namespace Awakening {

inline constexpr char kSampleCommand[] = "gmawaken";           // of the practice game: awakens the character, and well along

bool isActive();
void bindMapButton(Node button);

// ---- Runes

// The rune bag as records {id, realId, count}, of which both ids are the rune's; the best comes first.
Value bagRunes(const std::function<bool(const Value& row)>& passes);
void sortRunes(const Value& runes);
void storeRuneCounts(const Value& answer);         // its "list" has the new count of each rune that changed
void storeWornRune(const Value& answer, const Value& skill, int slot, const Value& rune);      // those, and the slot; "null" empties it

}  // namespace Awakening
