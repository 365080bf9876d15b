// What depends on the player's bag or purse, drawn now and again whenever they change while the node is there: he may buy what lacks in
// a window over it.
//
//     tintWhile(widget.get<Text>("txt_cost").set("300钻石"), [] { return hasDiamonds(300); });
//     followWords(widget.get("txt_cost"), [price] { return "消耗" + colored(price, hasDiamonds(price)); });
//     followPurse(widget.get("lay_costs"), [this] { showCosts(); });
//
// A second call on the node takes the place of the first. Costs in a CostLine follow by themselves.
#pragma once
#include <functional>
#include <string>

#include "engine/widgets.h"

void followPurse(const Node& node, std::function<void()> draw);    // without "draw" the node follows no longer
void followWords(const Node& text, std::function<std::string()> markup);
Text tintWhile(Text text, std::function<bool()> met);              // green, else red
