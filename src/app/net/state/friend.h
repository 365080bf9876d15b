// Friends, enemies, the blacklist and private chats.
#pragma once
#include "core/value.h"

struct FriendState {
    Value friendList = freshLists();               // 0 friends, 1 enemies, 2 blacklist
    Value friendApplyList = List{};
    Value m_strPrivateChatTarget;                  // {name, id, serverId, vocation, lv}, nothing when there is none
    Value mPrivateChatModel = List{};
    Value viewLocationTime = Record{{"lastTime", -1}, {"lastName", -1}};

    static Value freshLists() {
        Value lists = Record{};
        for (int kind = 0; kind < 3; ++kind) lists.set(kind, List{});
        return lists;
    }

    Value getFriendById(const Value& playerId) const;
    bool addPrivateChatList(const Value& contact); // false when the contact is there already
    void checkNeedLastMsg() {}
};
