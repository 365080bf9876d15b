// Judges the texts that the player reads. Each fault names its node and says what to do.
#pragma once
#include <string>
#include <vector>

#include "engine/node.h"

// Texts that leave their box or their window, or lie over each other. What moves or is turned is passed over. A box that
// lies over the window on purpose is judged by itself: a Window element, a popUp, or a node with fields().set("overlay", true).
std::vector<std::string> misplacedTexts(Node window);

// Texts that show a blank, markup or a text's key, and those that offer to buy what is missing without naming its price.
std::vector<std::string> rawTexts(Node root);

std::string pathOf(Node node);                     // the names from its window or page down to it
