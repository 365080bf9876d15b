// For pages whose buttons stand for items of the super-value offers.
#pragma once
#include <string>

#include "engine/node.h"

// Shows that offer, also when the offers are open at another. Nothing opens when the page has gone meanwhile.
void openCzth(Node page, const std::string& offer);
bool isCzthClaimed(const std::string& offer);

// An item was just used: its icon flies from where it stands to its button, which is grey until it lands. The icon hides there,
// and is back in its place for the next flight.
void flyItemToButton(Node icon, const Value& itemId, Node button);
