// What the pages share on which places rise level by level for items: the request, and the look of a cost.
#pragma once
#include <functional>

#include "app/net/state/refine.h"
#include "app/ui/panel.h"

// A kind of the consecration table, and where the player's levels of it are kept.
struct PlaceKind {
    int type = 0;
    void (RefineState::*setLevel)(int place, int level) const;
};

// The new level is stored and "raised" is called also when the page has closed by then.
void askToRaisePlace(Panel& page, const PlaceKind& kind, int place, std::function<void()> raised);

// Of {item id, count}: its icon, and "held/needed" in green or red.
void showItemCost(Node icon, Text count, const Value& cost);
// The same with its name, in a cell with "node", "txt_name" and "txt_num".
void showCostCell(Node cell, const Value& cost);

// "攻击:10-20". Only a single value is written as a percentage.
std::string levelAttribute(const Value& attribute, const Value& values, const char* nameColor, const char* valueColor);
// Several, one a line.
std::string levelAttributes(const Value& attributes, const Value& values, const char* valueColor);
