// How the shared widgets show a state on whatever the layout gave them.
#pragma once
#include "engine/node.h"

// Marks a cell or tab as the chosen one: items get their frame; pictures of the skin turn into their ".selected" form;
// buttons may name both pictures in their fields "normalImg" and "selectImg". False when it has no picture for that.
bool showSelected(const Node& node, bool on);
