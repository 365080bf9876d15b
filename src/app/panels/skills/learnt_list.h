// The list of learnt skills from which the pages of the quick-bar window are filled.
#pragma once
#include <functional>

#include "app/ui/widgets/Com_listView.h"

namespace Skills {

// The prefixes of the learnt skills whose present row passes: those for every job first, then by their place in the skill list.
Value learntWhere(const std::function<bool(const Value& row)>& passes);
bool isCastByHand(const Value& row);               // active, listed, and no second stage
Value learntRow(const Value& prefix);              // of its present level

// Cells with "Image_icon", and the name in a text of their own.
Com_listView showLearnt(Node list, const Value& prefixes, const char* nameText);

}  // namespace Skills
