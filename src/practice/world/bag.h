// What the player owns: the state's "items", each as the client gets it, and the currencies of its "purse".
#pragma once
#include <string>
#include <vector>

#include "practice/rules/call.h"

namespace Practice {

// An item's id, "_" before it for the unbound form, or a currency: an id of the purse or an attribute.
struct Good {
    std::string id;
    double count = 1;
};
std::vector<Good> readGoods(const Value& goods);   // in any of the forms that design rows use

bool isStore(int container);                       // what lies there is not worn
Value itemRow(const Value& id);                    // of any item; nothing when there is none
double held(const Value& state, const std::string& id);    // in the bag, or of a currency
// All of it, or it refuses. Bound things go first, or only unbound ones.
void pay(Call& call, const Value& goods, const Value& errorId = {}, bool onlyUnbound = false);
void give(Call& call, const Value& goods, int source = 0, int container = 1);
Value takeOut(Call& call, const Value& realId);    // the item itself, for putBack()
void putBack(Call& call, const Value& item);       // into the bag, or by mail
int tradesSoFar();                                 // how often a rule has paid, given or taken something

// For a new state: items get the realId, count and slot that their file left out.
void settleItems(const Value& state);
void splitHeaps(const Value& state);               // of things that lie one by one, in a game from before they did
// The materials of all systems outgrow a bag. What would crowd it is kept back until supply() asks for it.
void stockMaterials(Call& call);
void supply(Call& call, const Value& state, const std::string& system);

}  // namespace Practice
