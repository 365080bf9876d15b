/*
 * Sends what the player says and merges everything heard into one history, mChatHistroy. Arriving
 * lines pass through addToMsgHistory, which separates voice from text, turns guild keys into
 * readable text, finds the partner of a private line and stores the result. The first private line
 * of a friend is not stored at once: it makes the client ask for the earlier lines, and
 * addFriendLastChatMsg later weaves the answer into the history. mLastChatHistroy remembers for
 * whom that has happened, so it happens once per friend.
 */
#include "app/net/NetClient.h"

#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/manager/layers/LayerManager.h"
#include "app/myutil/texts.h"
#include "engine/rich_text.h"

namespace CHANNEL = Const::CHANNEL_TAG;
constexpr size_t kLongestText = 511, kLinesKept = 250;
constexpr int kGuildLabel = 5;                     // of the chat strip

bool ChatState::sendChat(const Value& line) const {
    std::string text = line["msgstr"].str();
    // The limit counts bytes, not characters; in UTF-8 a Chinese character usually takes three, so
    // about 170 of them fit.
    if (text.size() > kLongestText) {
        trace("msg", "应该是错误提示文字内容过长");
        return false;
    }
    int channel = line["type"].i();
    Record body{{"msg", text}, {"type", channel}, {"voiceUrl", line["voiceUrl"].str()}, {"voiceTime", line["voiceTime"].num()}};
    if (channel == CHANNEL::PRIVATE) {
        body.set("chrId", line["charId"]);
        body.set("name", line["name"]);
        body.set("serverId", line["serverId"]);
    }
    net().sendPbMsg(channel == CHANNEL::GUILD ? C_206_ChatSend : C_202_ChatSend, body);
    return true;
}

// Some lines of the guild's own are keys of texts.
static Value readable(const Value& line) {
    Value key = line["msg"];
    Value values = line["list"];
    std::string text;
    // A line that is translated comes back as a new record of text and channel only. It has no
    // "type" any more, so the caller treats it as a line that is not private.
    if (line["type"] != CHANNEL::GUILD) return line;
    if (key == "pc_family99")
        text = LangConst("family99", escapeMarkup(net().getRealName(values[2])), "", LangConst["familyTitle"][values[3].i()]);
    else if (key == "pc_diyibang67") text = LangConst("pc_diyibang67", escapeMarkup(values[1].str()));
    else if (key == "pc_diyibang68") text = LangConst("pc_diyibang68");
    else return line;
    return {{"text", text}, {"channel", CHANNEL::GUILD}};
}

// The player's partner in a private line.
static Value contactOf(const Value& line) {
    // "chrId" is who spoke and "id" who was spoken to; an empty id stands for the player. If
    // neither end is the player, the contact stays empty.
    auto isPlayer = [](const Value& id) { return id.str().empty() || id == net().mId; };
    bool received = isPlayer(line["id"]);
    if (!received && !isPlayer(line["chrId"])) return Record{};
    return {{"name", received ? line["name"] : line["targetName"]},
            {"id", received ? line["chrId"] : line["id"]},
            {"serverId", line["serverId"]},
            {"vocation", line["vocation"]},
            {"lv", line["lv"]}};
}

static bool isPrivate(const Value& line) { return line["type"] == CHANNEL::PRIVATE; }

// Private lines push out private ones only: many more of the others come, and what friends say is told only once.
static void keep(const Value& history, const Value& line) {
    history.push(line);
    size_t oldest = 0, alike = 0;
    // Walks from the newest line to the first, so "oldest" ends on the earliest line of the same
    // kind. With 251 private lines that one is removed, however many others lie around it.
    for (size_t place = history.size(); place > 0; --place) {
        if (isPrivate(history[place]) != isPrivate(line)) continue;
        oldest = place;
        ++alike;
    }
    if (alike > kLinesKept) history.remove(oldest);
}

void ChatState::addToMsgHistory(Value line, bool silent) {
    line.extend();
    if (line["type"] == CHANNEL::MARKET) line.set("msg", MyUtil::formatMarket(line));
    // A voice line needs both an address and a duration. Its words then move to voiceStr and msg
    // becomes empty, which placeAmong relies on when it compares lines.
    bool spoken = !line["voiceUrl"].str().empty() && line["voiceTime"].num() > 0;
    line.set("voiceStr", spoken ? line["msg"] : Value(""));
    if (spoken) line.set("msg", "");
    line = readable(line);

    Value contact = Record{};
    bool isNewContact = false, fetchFirst = false;
    if (isPrivate(line)) {
        contact = contactOf(line);
        isNewContact = contact["id"] && net().addPrivateChatList(contact);
        Value sender = line["chrId"];
        // Asks only for a friend whose lines were not fetched yet. Such a line must not be stored
        // here, or it would stand in the history before its predecessors; the event below still
        // announces it.
        fetchFirst = !sender.str().empty() && !mLastChatHistroy.has(sender) && net().getFriendById(sender);
        if (fetchFirst) net().sendPbMsg(C_618_IdMsg, {{"strValue", sender}});   // the earlier lines; this one is among them
    }
    if (!fetchFirst) keep(mChatHistroy, line);
    if (!silent) net().dispatchEvent(EVENT_CHAT_MSG, {{"msg", line}, {"addPrivate", isNewContact}, {"addPlayer", contact}});
}

void ChatState::addFamilyLastChatMsg(const Value& message) {
    Value lines = message["pushMessage"];
    // All but the last line are silent, so a batch of 20 raises one event instead of 20.
    for (size_t i = 1; i <= lines.size(); ++i) addToMsgHistory(lines[i], i < lines.size());
    if (Panel* hud = LayerManager::getMiniCenter()) hud->var["stopChatActionByType"](kGuildLabel);
}

// What was said earlier, in the shape of a private line that arrives now.
static Value pastLine(const Value& said, const Value& partnerId, const Value& partner) {
    // The record tells only who spoke, so the other end is filled in: the partner for the player's
    // own words, the player for the partner's.
    const bool own = said["id"] == net().mId;
    return {
        {"type", CHANNEL::PRIVATE},
        {"msg", said["msg"]},
        {"chrId", said["id"]},
        {"time", said["time"]},
        {"status", said["status"]},
        {"id", own ? partnerId : Value(net().mId)},
        {"name", own ? Value(net().mOriganlName) : partner["name"]},
        {"targetName", own ? partner["name"] : Value(net().mOriganlName)},
        {"serverId", own ? Value(net().mServerID) : partner["serverId"]},
        {"lv", partner["lv"]},
        {"vocation", partner["vocation"]},
        {"list", List{}},
        {"voiceUrl", ""},
        {"voiceTime", 0},
    };
}

// The server tells again what was heard in this session: before the two were friends, by the player, or before a lost line.
// Answers the line's place there, or 0.
static int placeAmong(const Value& line, const List& earlier) {
    // A voice line has an empty msg here, while the fetched one carries the words in msg, so
    // voiceStr is compared instead.
    const Value words = line["voiceStr"].str().empty() ? line["msg"] : line["voiceStr"];
    for (int place = static_cast<int>(earlier.size()); place > 0; --place) {
        const Value said = earlier[place];
        if (line["type"] == said["type"] && line["chrId"] == said["chrId"] && line["id"] == said["id"] && words == said["msg"])
            return place;
    }
    return 0;
}

static bool isWith(const Value& partnerId, const Value& line) {
    return isPrivate(line) && (line["chrId"] == partnerId || line["id"] == partnerId);
}

void ChatState::addFriendLastChatMsg(const Value& message) {
    Value id = message["chrId"];
    Value partner = net().getFriendById(id);
    // A second answer for the same friend is dropped, as its lines would be inserted twice.
    if (mLastChatHistroy.has(id)) return;
    List lines;
    for (const Value& said : message["list"].items()) lines.push(pastLine(said, id, partner));
    // Newest first: the last entry is then the oldest, and the inserting loop below depends on
    // this order.
    lines.sort([](const Value& a, const Value& b) { return a["time"].num() > b["time"].num(); });
    mLastChatHistroy.set(id, lines);

    const double oldest = lines[lines.size()]["time"].num();
    List kept;
    int place = 1;                                 // behind what the two have said before
    for (const Value& line : mChatHistroy.items()) {
        if (int there = placeAmong(line, lines)) {
            lines.set(there, line);                // ours can be listened to
            continue;
        }
        kept.push(line);
        // The fetched lines go behind the last kept line with this partner that is older than all
        // of them. With the partner's line of time 10, then a stranger's, and fetched times 30 and
        // 20, place is 2 and the history becomes 10, 20, 30, stranger.
        if (isWith(id, line) && line["time"].num() < oldest) place = static_cast<int>(kept.size()) + 1;
    }
    mChatHistroy = kept;
    for (const Value& line : lines.items()) mChatHistroy.insert(place, line);  // the oldest ends up first
    net().dispatchEvent(EVENT_RECEIVE_LAST_MSG, {{"id", id}});
}

// Removes what this player said in all channels. The player's own replies stay, since their chrId
// is the player's, and mLastChatHistroy is untouched, so a friend's lines are not fetched again.
void ChatState::removeChatMsgByPlayerId(std::string_view playerId) {
    List kept;
    for (const Value& line : mChatHistroy.items())
        if (line["chrId"] != playerId) kept.push(line);
    mChatHistroy = kept;
    net().dispatchEvent(EVENT_REMOVE_MSG);
}

// Messages -------------------------------------------------------------------------------------------------------

SERVER_MESSAGE(S_203_PushMessageResp) { net().addToMsgHistory(msg); }
SERVER_MESSAGE(S_205_IdMsg) {
    if (result == 0) net().removeChatMsgByPlayerId(msg["strValue"].str());
}
SERVER_MESSAGE(S_618_OpenFriendChatPanalResp) { net().addFriendLastChatMsg(msg); }
SERVER_MESSAGE(S_920_PushMessageResps) { net().addFamilyLastChatMsg(msg); }
