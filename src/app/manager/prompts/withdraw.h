// A question that has lost its ground.
#pragma once
#include "core/value.h"

namespace PromptManager {

void withdrawPrompt(const Value& text);            // it closes without an answer, or waits no more

}  // namespace PromptManager
