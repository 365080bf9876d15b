// The chat history, at most 250 lines.
#pragma once
#include "core/value.h"

struct ChatState {
    Value mChatHistroy = List{};

    void addToMsgHistory(Value line, bool silent = false);
};
