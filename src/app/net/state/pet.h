// The pet, the spirit pet that picks up items, and the wing.
#pragma once
#include "core/value.h"

struct PetState {
    Value hero, eyePet;
    bool passiveChangePetAttackType = false;
    Value wingInfo = Record{};
};
