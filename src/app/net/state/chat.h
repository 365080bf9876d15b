// The chat: what the player says, and the history that the chat strip and the chat window show.
//
// A line is the record that the server sent ("type" is a CHANNEL_TAG), or {text, channel} when it is the system's own.
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"

struct ChatState {
    Value mChatHistroy = List{};                   // oldest first, at most 250 private lines and 250 others
    Value mLastChatHistroy = Record{};             // friend's id -> the last lines, once they were fetched

    // {msgstr, type, voiceUrl, voiceTime}, in private also the partner's {charId, name, serverId}. False: too long.
    bool sendChat(const Value& line) const;
    void addToMsgHistory(Value line, bool silent = false);
    void addFamilyLastChatMsg(const Value& message);
    void addFriendLastChatMsg(const Value& message);
    void removeChatMsgByPlayerId(std::string_view playerId);
};
