/*
 * The functions here have empty bodies: a call returns at once, and neither ok nor cancel is run.
 */
#include "app/manager/PromptManager.h"

namespace PromptManager {

void showPrompt(const Value&, std::function<void()>, std::function<void()>, const Value&) {}
void resetNoPromptList() {}
void showHelp(const Value&) {}
void checkshowPromptStrong() {}
void checkDoubleRechargePromt(const Value&) {}
void showGoldChange(const Value&, const Value&) {}

}  // namespace PromptManager
