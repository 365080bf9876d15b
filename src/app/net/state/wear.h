// Is an item better than what is worn?
#pragma once
#include "core/value.h"

struct WearState {
    // An id or an item. Without "forceCompare" only an item of the bag can be better.
    bool isBatterthanWear(const Value& idOrItem, bool forceCompare = false) const;
    bool isBatterthanLieHunWear(const Value& itemId, int level = 1) const;
    bool isBatterthanShouHunWear(const Value& itemId, int level = 1) const;
    bool isBatterthanShenQiWear(const Value& itemId) const;    // would an active artefact take it?
    bool isBatterthanHuaMo(const Value& itemId) const;
    bool isBatterZhenBao(const Value& treasureId) const;
    bool canRequireZhenBao() const;

    // The stricter rule of the pop-up that offers to wear a new item.
    struct Offer { bool better = false; Value worn; };         // what it would replace, if anything
    Offer offerToWear(const Value& item) const;
};
