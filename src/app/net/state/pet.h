// The pet that fights beside the player, the spirit pet that picks up items, and the wing.
#pragma once
#include "core/value.h"

struct PetState {
    // The pet ("hero"): nothing while the player has none.
    Value hero;
    bool passiveChangePetAttackType = false;       // it attacks only because the client made it, until the next map
    const Value& getHeroInfo() const { return hero; }
    void setHeroInfoByKey(Key field, const Value& value);      // and what follows from the change
    void updateSelfHeroName() const;
    void changePetAttackType(bool toActive = false, bool toPassive = false);   // neither: the other one

    Value eyePet;
    void setEyePet(const Value&) {}
    void setEyePetStatus(const Value&) {}

    // The wing. The server tells how long its blessing lasts; the end is kept.
    Value wingInfo = Record{};
    const Value& getWingInfo() const { return wingInfo; }
    void setWingInfo(const Value& wing);
    void setWingInfoByKey(Key field, const Value& value);
};
