/*
 * Applies the server's messages to the friend lists, the waiting friend requests and the trade
 * offers, and looks after the partners of private chats. A request waits in friendApplyList until
 * a message settles it through forgetRequest; a new relation is filed by _updataFriendList under
 * the kind that its type names. The handlers change the lists before they dispatch their event, so
 * listeners find the new state.
 */
#include "app/net/NetClient.h"

#include "app/MyLog.h"
#include "app/UserConfig.h"
#include "app/const/GlobalDef.h"
#include "app/const/LangConst.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/texts.h"

using MyUtil::shownName;

// These values are the keys of friendList and also the numbers that messages carry as the kind of
// a relation, so their order must stay.
enum Relation { Friends, Enemies, Blacklist };
constexpr int kAccept = 1, kRefuse = 2;            // a friend request

// Places count from 1, which leaves 0 free for "absent" and lets callers test the result as a
// condition.
static int placeOf(const Value& players, const Value& id) {    // 0 when the player is not there
    int place = 0;
    for (const Value& player : players.items()) {
        ++place;
        if (player["id"] == id) return place;
    }
    return 0;
}

Value FriendState::relations(const Value& friends, const Value& enemies, const Value& blacklist) {
    Value lists = Record{};
    int kind = 0;
    // The kinds are numbered by position, so the order here must be that of Relation. A list that
    // was not sent becomes an empty one, ready for later additions.
    for (const Value& list : {friends, enemies, blacklist}) lists.set(kind++, list ? list : List{});
    return lists;
}

Value FriendState::getFriendById(const Value& playerId) const { return friendList[Friends][placeOf(friendList[Friends], playerId)]; }

void FriendState::checkFriendChangeName(const Value& playerId, const Value& name) const {
    // The same player may be a friend and an enemy at once, so the search goes on through all
    // kinds after a hit.
    for (const auto& [kind, players] : friendList.fields())
        if (int place = placeOf(players, playerId)) players[place].set("name", name);
}

// Private chats --------------------------------------------------------------------------------------------------

bool FriendState::addPrivateChatList(const Value& contact) const {
    // Only the id is compared: a contact who is there already keeps the record he has, and the new
    // one is dropped.
    if (placeOf(mPrivateChatModel, contact["id"])) return false;
    mPrivateChatModel.push(contact);
    return true;
}

void FriendState::checkNeedLastMsg() const {
    // Friends with a count above 0 become chat partners. Running this twice adds nobody twice, as
    // addPrivateChatList refuses known ids.
    for (const Value& player : friendList[Friends].items())
        if (player["count"].num() > 0) addPrivateChatList(player);
}

// The lists ------------------------------------------------------------------------------------------------------

static void updated() { net().dispatchEvent(EVENT_FRIEND_UPDATA); }

static void _updataFriendList(const Value& player) {
    int kind = player["type"].i();
    // The kind is used as a key of friendList, so anything outside 0 to 2 is dropped before it
    // gets there.
    if (kind < Friends || kind > Blacklist) return;
    player.set("isOnLine", 1);
    net().friendList[kind].push(player);
    if (kind == Friends) net().showErrTxt("您已跟" + shownName(player["name"]) + "成为好友！");
    if (kind == Blacklist) net().showErrTxt("您已把" + shownName(player["name"]) + "拉入黑名单！");
}

void FriendState::setLookedUp(const Value& name, double seconds) const {
    viewLocationTime.set("lastName", name);
    viewLocationTime.set("lastTime", seconds);
}

void FriendState::_deleteFriend(const Value& gone) const {
    Value players = friendList[gone["intValue"]];
    if (int place = placeOf(players, gone["strValue"])) players.remove(place);
    else trace("friend", "删除的好友没找到");
}

SERVER_MESSAGE(S_610_FriendListResp) { net().friendList = FriendState::relations(msg["friendlist"], msg["list"], msg["blacklist"]); }

SERVER_MESSAGE(S_601_AddFriendResp) {              // the answer to the player's own request
    if (result != 0) return;
    // A friend request is only confirmed as sent here. The other player enters the list when S_609
    // reports that he accepted.
    if (msg["type"].i() == Friends) net().showErrTxt("已发送");
    if (msg["type"] != Blacklist || !msg["info"]) return;
    // _updataFriendList chooses the list by the type inside the record it is given, so that has to
    // be set first.
    msg["info"].set("type", Blacklist);
    _updataFriendList(msg["info"]);
    updated();
}

static void forgetRequest(const Value& playerId) {
    const Value& waiting = net().friendApplyList;
    if (int place = placeOf(waiting, playerId)) waiting.remove(place);
    // The ball goes as soon as no request is left, whether or not this call removed one.
    if (waiting.empty()) LayerManager::removeBtnTipsByName(LangConst("sys_name_friend"));
}

SERVER_MESSAGE(S_608_FriendDealResp) {             // the player answered somebody's request
    forgetRequest(msg["id"]);
    if (msg["type"] == kAccept) {
        // The type holds the answer here, not a relation: kAccept is 1, which would file the new
        // friend under Enemies. It is rewritten before the record is passed on.
        msg.set("type", Friends);
        _updataFriendList(msg);
    }
    updated();
}

SERVER_MESSAGE(S_609_FriendDealResp) {             // somebody accepted, who may have asked as well
    if (msg["type"].i() == Friends) forgetRequest(msg["id"]);
    _updataFriendList(msg);
    updated();
}

SERVER_MESSAGE(S_603_IntStrMsg) {
    net()._deleteFriend(msg);
    updated();
}

SERVER_MESSAGE(S_604_IntStrMsg) {  // the other player ended the relation
    net()._deleteFriend(msg);
    updated();
}

SERVER_MESSAGE(S_616_Int2StrMsg) {                 // came or went
    int kind = msg["intValue"].i();
    const Value& id = msg["strValue"];
    const Value& online = msg["intValue2"];
    Value players = net().friendList[kind];
    // The name comes from the list that the message speaks of, while the online flag is updated
    // below in each list that holds the player.
    Value known = players[placeOf(players, id)];
    for (const auto& [list, others] : net().friendList.fields())
        for (const Value& player : others.items())
            if (player["id"] == id) player.set("isOnLine", online);
    // Enemies are announced regardless of the setting, friends only when "friendsOnline" is 1, and
    // players of the blacklist not at all.
    if (known && (kind == Enemies || (kind == Friends && UserConfig::getConf("friendsOnline").i() == 1)))
        net().showErrTxt((kind == Enemies ? "您的仇人" : "您的好友") + shownName(known["name"]) + (online == 1 ? "上线了！" : "下线了！"));
    net().dispatchEvent(EVENT_FRIEND_ONLINE);
}

// Requests -------------------------------------------------------------------------------------------------------

void FriendState::showRequestsBall() const {
    auto openRequests = [](Node) { LayerManager::open("Panel_friends_apply"); };
    LayerManager::addTipsButton(LangConst("sys_name_friend"), "haoyouqiu.png", openRequests, "Panel_friends_apply");
}

static void _updataFriendApply(const Value& request) {
    if (!request["id"]) return;
    // While requests are refused, the answer goes out at once and the request never reaches the
    // waiting list or the ball.
    if (G_RefuseFriend == 1) return net().sendPbMsg(C_608_FriendDealReq, {{"list", List{request["id"]}}, {"type", kRefuse}});
    net().showRequestsBall();
    const Value& waiting = net().friendApplyList;
    // A second request of the same player replaces his first at its old place, so he is listed
    // once and the order stays.
    if (int place = placeOf(waiting, request["id"])) waiting.set(place, request);
    else waiting.push(request);
}

SERVER_MESSAGE(S_602_NoticeFriendResp) {
    _updataFriendApply(msg);
    net().dispatchEvent(EVENT_FRIEND_APPLY);
}

// Trade ----------------------------------------------------------------------------------------------------------

SERVER_MESSAGE(S_952_Str2Msg) {
    // answer(true) and answer(false) send nothing yet: each returns a function for a button of the
    // prompt. The refusal setting calls the returned function on the spot, hence the second pair
    // of brackets below.
    auto answer = [who = msg["strValue"]](bool accept) {
        return [=] { net().sendPbMsg(C_953_IntStrMsg, {{"intValue", accept ? 1 : 0}, {"strValue", who}}); };
    };
    if (G_RefuseTrade == 1) return answer(false)();
    PromptManager::showPrompt(shownName(msg["strValue2"]) + "向您发起交易！", answer(true), answer(false),
                              {{"buttonNum", 2}, {"okTitle", "同  意"}, {"cancelTitle", "拒  绝"}});
}

static void _startTrading(const Value& msg) {
    const Value& name = msg["strValue2"];
    if (msg["intValue"] == 1) {
        LayerManager::callPanel("Panel_trade", "giveWayTo", msg["strValue"]);
        // A value other than 1 counts as a refusal, and the player hears of it only when the
        // message names the other side.
        LayerManager::open("Panel_trade", {{"id", msg["strValue"]}, {"name", name}});
    } else if (!name.str().empty()) net().showErrTxt(shownName(name) + "拒绝了您的交易请求");
}

SERVER_MESSAGE(S_953_IntStr2Msg) { _startTrading(msg); }
SERVER_MESSAGE(S_954_IntStr2Msg) { _startTrading(msg); }
