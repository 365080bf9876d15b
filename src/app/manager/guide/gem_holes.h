// Element gems in the bag and in the six holes of each place. Places count from 0, holes from 1.
#pragma once
#include <string>
#include <vector>

#include "core/value.h"

namespace GemHoles {

inline constexpr int kPlaces = 12, kHoles = 6;

struct Gem {                                       // without an id there is none
    std::string id;
    int color = 0, lv = 0, count = 0;
    explicit operator bool() const { return !id.empty(); }
};
using Gems = std::vector<Gem>;

Gems inBag();                                      // the highest level first
Gem wornIn(int place, int hole);
bool isLocked(int place, int hole);
bool isEmpty(int place, int hole);                 // and open
int entries(int place);                            // the server may keep a seventh one

// Of a colour that none of so many holes has for an empty one, else a higher one of the worn colour.
Gem bestFor(int place, int hole, const Gems& bag, int among = kHoles + 1);
int holeFor(int place, const Gem& gem);            // that of its colour, else the first empty one, else 0

struct Inlay {
    int hole = 0;
    Gem gem;
};
std::vector<Inlay> planWear(int place, const Gems& bag);       // the best that the bag can do for the place

Value wornAttributes();                            // of all places: a list of {key, value}
std::string setBonusText();

}  // namespace GemHoles
