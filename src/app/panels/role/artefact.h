// One of the five artefacts, as the player has it now.
#pragma once
#include <string>

#include "core/value.h"

struct Artefact {
    static constexpr int kCount = 5, kSlots = 12;

    int number = 1;                                // its tab; the first must be active before the others can be
    static Artefact inContainer(const Value& container);
    int container() const;

    bool isActive() const;
    int level() const;                             // 0 while it is not active
    Value row(int levelsAhead = 0) const;
    Value price() const;                           // of the activation, in diamonds

    int openingLevel() const;                      // of the player
    int daysToGo() const;
    bool hasCome() const;
    std::string lockText() const;                  // two lines; empty when it can be chosen

    Value wearableLevels() const;                  // {lowest, highest}
    Value betterPiece(int slot) const;             // the best that the bag has
    void wear(const Value& item) const;
    Value tiers() const;                           // of the full set, the lowest first
    bool invites() const;                          // something can be done: its red dot
};
