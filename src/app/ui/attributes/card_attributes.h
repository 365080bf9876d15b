// What a divine card gives in a place with so many stars. "card" is its row of GameCard.
#pragma once
#include "engine/node.h"

Value cardValuesAt(const Value& card, int star);   // its "basicMagicPar", raised and rounded down

// In two <CardAttribute/>, whose texts are "txt_1" and "txt_value_1", "txt_2" and "txt_value_2".
void showCardAttributes(Node cell, const Value& card, int star);
