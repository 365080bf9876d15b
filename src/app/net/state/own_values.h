// What messages say of a player, as values of its figure.
#pragma once
#include <initializer_list>
#include <optional>

#include "native/world/ghost.h"

struct ValueSource {
    enum class Form { AsItIs, Number, FourDecimals };
    int key;
    Key field;
    Form form = Form::AsItIs;
};

// What the record leaves out is 0, or an empty text.
void takeValues(const CCNetGhost& ghost, const Value& record, std::initializer_list<ValueSource> sources);

// All that the three login records say, but what they have in common with those of other players.
void takeOwnValues(const CCNetGhost& ghost, const Value& login, const Value& pre, const Value& pre2);

// Where the login records carry a value of the player.
struct LoginSource {
    int record;                                    // 0 login, 1 pre, 2 pre2
    Key field;
};
std::optional<LoginSource> loginSourceOf(int key);
