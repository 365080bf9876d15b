#include "app/net/NetClient.h"

void ChatState::addToMsgHistory(Value line, bool) { mChatHistroy.push(std::move(line)); }
