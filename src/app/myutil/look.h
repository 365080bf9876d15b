// What a player looks like: the numbers of the art, of which 0 is none. PlayerFigure (ui/players/player_figure.h) draws it.
#pragma once
#include <optional>

#include "core/value.h"

struct Look {
    static constexpr int kWingLevel = 250;         // of a player, from which the wing shows
    static constexpr int kTransformed = 1005;      // clothes that take the place of the whole figure

    int cloth = 0, weapon = 0, wing = 0;
    int mount = 0, demon = 0, aura = 0;            // effects: flying sword or beast, demon form, Pangu set
    bool suit = false;                             // a fashion for the whole body, which has no weapon and no wing

    // What somebody wears, for records that tell it in a form of their own. Empty ids are not worn.
    struct Outfit {                                // in this order
        int job = 0;
        int sex = 0;                               // in which the fashions show
        Value fashion = {};
        int style = 1;                             // of an element fashion
        Value weaponFashion = {}, wingFashion = {};
        Value clothItem = {}, weaponItem = {};
        std::optional<int> wingLevel = {};
        int panGuLevel = 0;
    };

    static Look own(int wingFromLevel = kWingLevel);
    static Look ofPlayer(const Value& player);     // an EyePlayer: somebody who is looked at, or who leads a ranking
    static Look ofHolder(const Value& holder);     // of a seat or title: fashionList, weaponId, usedCloakId, equipList ...
    static Look of(const Outfit& outfit);

    static Value wornAt(const Value& items, int place);        // the id of that one of a record's worn items
    static int auraOf(int panGuLevel);
};
