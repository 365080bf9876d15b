// Friends, enemies and the blacklist, the requests of others, and the partners of private chats.
#pragma once
#include <utility>

#include "core/value.h"

struct FriendState {
    Value friendList = relations({}, {}, {});      // 0 friends, 1 enemies, 2 blacklist; a player may be in several
    Value friendApplyList = List{};                // requests as they came, oldest first
    Value m_strPrivateChatTarget;                  // {name, id, serverId, vocation, lv}, nothing when there is none
    Value mPrivateChatModel = List{};              // partners of private chats, each once
    Value viewLocationTime = Record{{"lastTime", -1}, {"lastName", -1}};

    Value getFriendById(const Value& playerId) const;
    bool addPrivateChatList(const Value& contact) const;       // false when the contact is there already
    void checkNeedLastMsg() const;                 // after login: the friends who wrote meanwhile
    void checkFriendChangeName(const Value& playerId, const Value& name) const;
    void setPrivateChatTarget(const Value& contact) { m_strPrivateChatTarget = contact; }
    void setLookedUp(const Value& name, double seconds) const; // where that player is was asked then
    void showRequestsBall() const;                 // nothing else leads to the requests
    Value takeFriendRequests() { return std::exchange(friendApplyList, List{}); }
    void _deleteFriend(const Value& gone) const;   // {intValue = list, strValue = player}

    static Value relations(const Value& friends, const Value& enemies, const Value& blacklist);
};
