// How the shared widgets show a state on whatever the layout gave them.
#pragma once
#include "engine/widgets.h"

// Marks a cell or tab as the chosen one: items get their frame; pictures of the skin turn into their ".selected" form;
// buttons may name both pictures in their fields "normalImg" and "selectImg". False when it has no picture for that.
bool showSelected(const Node& node, bool on);

// In a <TenStars/> or another row of them the first so many shine, the others are grey. A stage has ten levels.
void lightStars(const Node& row, int lit);
inline int starsOfStage(int level) { return level > 0 ? (level - 1) % 10 + 1 : 0; }

// Markup in a text of either kind; a plain one shows it without its colours.
void showWords(const Node& text, std::string_view markup);
// Without a title the button has that of its layout again: cells are used over and over.
void showTitle(const Button& button, std::string_view title);
