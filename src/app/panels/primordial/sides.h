// The two sides of the primordial spirit's equipment, each a ring of eight slots, and the button that turns from one to the other.
#pragma once
#include "engine/node.h"

namespace Primordial {

inline constexpr int kSlotsOfASide = 8;

struct Side {
    int type;                                      // in the tables
    int firstSlot;                                 // of the worn equipment
    const char* word;
    const char* picture;                           // of the toggle, with its effect
    int effect;
    int skill;                                     // that refining raises

    const Side& other() const;
    bool hasPiece(const Value& itemRow) const;     // a piece of the spirit that is worn on this side
};
inline constexpr Side kYin{1, 42, "阴", "img_yin.png", 470263, 142201};
inline constexpr Side kYang{2, 34, "阳", "img_yang.png", 470262, 142202};

void showToggle(Node button, const Side& side);

}  // namespace Primordial
