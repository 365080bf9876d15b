// The spirit pet that picks up what monsters drop, for a time.
#pragma once
#include "core/value.h"

struct SpiritPetState {
    // The server's record, with gameTime = when it came, by the local clock: "time" counts from there. Nothing while the
    // player has none.
    Value eyePet;

    void setEyePet(const Value& pet);
    void setEyePetStatus(const Value& status) const;           // 0: it is out
    void setEyePetAuto1(int picksUp) const;        // 1: it picks up in place of the player
    void updateEyePickStatus() const;
};
