// Questions to the player and help with what is missing.
#pragma once
#include <functional>

#include "core/value.h"

namespace PromptManager {

void showPrompt(const Value& text, std::function<void()> ok, std::function<void()> cancel, const Value& params);
void resetNoPromptList();                          // what the player silenced until the next login
void showHelp(const Value& deficiency);            // "help,<entry>", "bagfull" or "recharge"
void checkshowPromptStrong();                      // ways to grow stronger
void checkDoubleRechargePromt(const Value& bagChange);
void showGoldChange(const Value& change, const Value& cost);  // diamonds {oldValue, newValue} after a draw of this cost

}  // namespace PromptManager
