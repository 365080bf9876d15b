// The column of buttons beside a tip. Its Item holds a button "btn_action".
#pragma once
#include <functional>

#include "engine/scroll.h"

// "actions" are the records of TipsManager; without any the column hides. "close" runs after each of them.
void showTipButtons(ListView column, const Value& actions, const std::function<void()>& close);

// What throws the item away stands last, where nobody taps it by mistake.
Value inOrderOfUse(const Value& actions);
inline bool throwsAway(const Value& action) { return action["actType"] == "dropItem"; }
