#include "app/net/NetClient.h"

static Value byId(const Value& players, const Value& id) {
    for (const Value& player : players.items())
        if (player["id"] == id) return player;
    return {};
}

Value FriendState::getFriendById(const Value& playerId) const { return byId(friendList[0], playerId); }

bool FriendState::addPrivateChatList(const Value& contact) {
    if (byId(mPrivateChatModel, contact["id"])) return false;
    mPrivateChatModel.push(contact);
    return true;
}
