// The pet that fights beside the player.
#pragma once
#include "core/value.h"

struct PetState {
    Value hero;                                    // nothing while the player has none
    bool passiveChangePetAttackType = false;       // it attacks only because the client made it, until the next map
    const Value& getHeroInfo() const { return hero; }
    void setHeroInfoByKey(Key field, const Value& value);      // and what follows from the change
    void updateSelfHeroName() const;
    void changePetAttackType(bool toActive = false, bool toPassive = false);   // neither: the other one
};
