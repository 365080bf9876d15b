// The menu on another player. Opened with {player_info, btn_tab = its entries, avatar = who is meant on the map, pos = {x, y}}.
#include "app/MyLog.h"
#include "app/const/Const.h"
#include "app/manager/config/globals.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/net/state/guild_id.h"
#include "app/ui/players/player_row.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"
#include "engine/actions.h"
#include "engine/scheduler.h"

using namespace Const;
using namespace PlayerMenu;

namespace {

// Shows a menu of things to do with another player and carries out the one clicked. onOpen
// completes the player's record, entriesOf settles which entries make sense, and showEntries turns
// them into buttons. The number of an entry picks its row in rowOf, which holds the label and the
// action. The actions are free functions that mostly send one message; what they need after the
// menu has closed they copy. The values of Relation serve both as places in net().friendList and
// as the type sent to the server.
enum Relation { Friends = 0, Blacklisted = 2 };    // lists of net().friendList
constexpr int kGuildLeader = 1;                    // the highest rank

Value ownGuild() { return net().getPlayerValue(net_guild_id); }
// Turns a menu entry into a guild rank: RankLeader gives 1, the entry two places after it gives 3.
// A larger number is a lower rank.
int rankOf(int entry) { return entry - RankLeader + kGuildLeader; }

bool isListed(Relation relation, const Value& player) {
    for (const Value& listed : net().friendList[relation].items())
        if (listed["id"] == player["id"]) return true;
    return false;
}

// The guild's windows learn of changes by messages of their own, so the answer is dropped.
void tellGuild(int message, const Value& body) {
    net().sendPacketCallBack(message, body, [](const Value&, int) {});
}

// What the entries do. They outlive the menu, and get the player, the entry, and whether it was to take back. -------

void lookOtherPlayer(const Value& player) {
    if (player["id"]) net().sendPbMsg(C_26_Str2Msg, {{"strValue", player["serverId"]}, {"strValue2", player["id"]}});
}

// The extra message goes out only for a friend whose id has no entry in the chat history yet. The
// player joins the list of private chats before the chat is told of him, either by an event if its
// window is open or by the arguments that open it.
void chatMessage(const Value& player) {
    Value id = player["id"];
    if (id && !net().mLastChatHistroy.has(id) && net().getFriendById(id)) net().sendPbMsg(C_618_IdMsg, {{"strValue", id}});
    net().addPrivateChatList(player);
    if (LayerManager::isPanelOpened("Panel_chat")) net().dispatchEvent(EVENT_OPEN_PRIVATE_CHAT, {{"msg", player}});
    else LayerManager::open("Panel_chat", {{"type", "private"}, {"target", player}});
}

void tradMessage(const Value& player) { net().sendPbMsg(C_951_IdMsg, {{"strValue", player["id"]}}); }

void friendMessage(const Value& player, int, bool ends) {
    if (ends) net().sendPbMsg(C_603_IntStrMsg, {{"strValue", player["id"]}, {"intValue", Friends}});
    else net().sendPbMsg(C_601_AddFriendReq, {{"list", List{player["id"]}}, {"type", Friends}});
}

void outMessage(const Value& player, int, bool forgives) {
    if (!forgives) return net().sendPbMsg(C_601_AddFriendReq, {{"list", List{player["id"]}}, {"type", Blacklisted}});
    Record request{{"strValue", player["id"]}, {"intValue", Blacklisted}};
    // The name is copied because the answer comes after the menu has closed. A failed or empty
    // answer changes nothing. The player is deleted from the lists before the event, since the
    // friends window reads them again as soon as it hears it.
    net().sendPacketCallBack(C_603_IntStrMsg, request, [name = player["name"]](const Value& gone, int result) {
        if (result != 0 || !gone) return;
        MyUtil::showTxtTips(formatText(LangConst("outblackdesc"), {MyUtil::shownName(name)}));
        net()._deleteFriend(gone);
        net().dispatchEvent(EVENT_FRIEND_UPDATA);
    });
}

Value idAndName(const Value& player) { return {{"id", player["id"]}, {"name", player["name"]}}; }

// Without a teamId the player is sent an invitation with id and name; with one, a different
// message carries his id alone.
void invitationTeam(const Value& player) {
    if (player["teamId"].str().empty()) net().sendPbMsg(C_557_TeamInvite, idAndName(player));
    else net().sendPbMsg(C_551_Str2Msg, {{"strValue", player["id"]}});
}

void leader(const Value& player) { net().sendPbMsg(C_554_TeamTeanseferLeader, idAndName(player)); }
void outTeam(const Value& player) { net().sendPbMsg(C_558_TeamKickOut, idAndName(player)); }

// It costs, but not for the same enemy again soon after.
void viewPos(const Value& player) {
    constexpr double kPaidFor = 180;               // s
    auto lookUp = [id = player["id"]] { net().sendPbMsg(C_605_IdMsg, {{"strValue", id}}); };
    const Value& last = net().viewLocationTime;
    // After a look at second 1000 the same name is looked up without a question until 1180, that
    // second included; at 1181 the prompt with the cost comes first.
    if (last["lastName"] == player["name"] && net().getServerTimeSecond() - last["lastTime"].num() <= kPaidFor) return lookUp();
    std::string cost = MyUtil::formatNum(GameConfigManager::getGlobalPars("viewEnemyCost"));
    PromptManager::showPrompt("此操作要消耗" + cost + "元宝，是否继续？", lookUp);
}

void copyName(const Value& player) {
    if (!player["name"]) return;
    std::string id = player["id"].str();
    // Keeps what stands before the first dash: "s2-77" gives "s2.", followed by the name. Without
    // a dash find returns npos, and substr then takes the whole id.
    PlatformManager::doSdkCopyClipboard(id.substr(0, id.find('-')) + "." + net().getRealName(player["name"]));
}

void familyMessage(const Value& player) { tellGuild(C_852_IntStrMsg, {{"strValue", player["familyId"]}, {"intValue", 0}}); }
void familyInvite(const Value& player) { tellGuild(C_873_IdMsg, {{"strValue", player["id"]}}); }
void gaveFamilyTo(const Value& player) { tellGuild(C_862_Str2Msg, {{"strValue", player["id"]}, {"strValue2", ownGuild()}}); }

// Serves the five rank rows of the table; the entry clicked tells which rank to send.
void familyChangeTo(const Value& player, int entry) {
    tellGuild(C_858_IntStr2Msg, {{"strValue", player["id"]}, {"strValue2", ownGuild()}, {"intValue", rankOf(entry)}});
}

void familyOut(const Value& player) {
    auto kick = [id = player["id"]] { tellGuild(C_860_Str2Msg, {{"strValue", id}, {"strValue2", ownGuild()}}); };
    PromptManager::showPrompt("确定踢出该成员吗？", kick, {}, {{"buttonNum", 2}, {"okTitle", "确  定"}, {"cancelTitle", "取  消"}});
}

// The menu comes again, with the ranks below the own one.
void familyChange(const Value& player) {
    constexpr double kClosed = 0.2;                // s
    int own = net().getPlayerValue(net_guild_title).i();
    List ranks;
    // An own rank of 2 offers 3 and what follows. The leader, at 1, gets the ranks from 2 on, and
    // his own only as the separate entry for handing over the guild.
    for (int entry = RankLeader; entry <= RankMember; ++entry)
        if (rankOf(entry) > own) ranks.push(entry);
    if (own == kGuildLeader) ranks.push(HandOverGuild);
    Record args{{"player_info", player}, {"btn_tab", ranks}, {"pos", besideGuildList()}};
    // The click handler calls close right after this action returns. Opening the same panel at
    // once would come before that close, so it waits, with the arguments copied into the timer.
    Scheduler::once(kClosed, [args] { LayerManager::open("Panel_playertips", args); });
}

void noSpeak(const Value& player) {
    net().sendPacketCallBack(C_1039_IdMsg, {{"strValue", player["id"]}}, [](const Value&, int result) {
        if (result == 0) net().showErrTxt("禁言成功！");
    });
}

// An action that needs only the player, or the player and the entry, may take fewer parameters
// than the three it is called with.
struct MenuRow {
    const char* label;                             // a key of LangConst
    Callback<void(const Value& player, int entry, bool takesBack)> action;
};

// The rows must stand in the order of the entries, as the place is the entry's distance from
// Inspect. The assertion notices a row too many or too few, but not two that changed places. The
// table is static, so the returned reference stays valid.
const MenuRow& rowOf(int entry) {
    // clang-format off
    static const MenuRow kRows[]{
        {"Player_Tips_Look", lookOtherPlayer},     {"Player_Tips_Chat", chatMessage},   {"Player_Tips_Trad", tradMessage},
        {"Player_Tips_AddFriend", friendMessage},  {"btn_team", invitationTeam},        {"Player_Tips_Out", outMessage},
        {"Player_Tips_Leader", leader},            {"Player_Tips_Out_Team", outTeam},   {"btn_applyfamily", familyMessage},
        {"btn_viewpos", viewPos},                  {"btn_copyname", copyName},          {"Player_Tips_ChangeTo", familyChange},
        {"Player_Tips_Out_Family", familyOut},     {"Player_Tips_Hz", familyChangeTo},  {"Player_Tips_Fhz", familyChangeTo},
        {"Player_Tips_Zl", familyChangeTo},        {"Player_Tips_Jy", familyChangeTo},  {"Player_Tips_Cy", familyChangeTo},
        {"Player_Tips_Inv_Family", familyInvite},  {"Player_Tips_UNSPEAK", noSpeak},    {"Player_Tips_ZyHz", gaveFamilyTo}};
    // clang-format on
    static_assert(std::extent_v<decltype(kRows)> == HandOverGuild);
    return kRows[entry - Inspect];
}

}  // namespace

class Panel_playertips : public Panel {
public:
    Node init(const Value&) override { return widget = LayerManager::LoadWidget("UI_playertips.csb"); }

    // Without a player or a list of entries the problem is reported and the menu closes before
    // anything is filled in.
    void onOpen(const Value& args) override {
        if (!args["player_info"] || !args["btn_tab"]) {
            reportStackMsg(args["player_info"] ? "btn_tab must be no nil" : "playerInfo must be no nil");
            return close();
        }
        takePlayer(args["player_info"], CCNetGhost(args["avatar"]));
        widget.get<Text>("txt_name").set(net().getRealName(player_["name"]));
        showEntries(entriesOf(args["btn_tab"]));

        Node body = widget.get("group_tips");
        // Has to come after showEntries, because shorten puts the body back in the middle of the
        // window.
        if (Value at = args["pos"]) body.setAnchor({0.5f, 0.5f}).setPosition(widget.toLocal({float(at["x"].num()), float(at["y"].num())}));
    }

private:
    // What the opener left out is filled in: the server with the own one, job and level from the
    // figure on the map. A missing id is reported, but the menu still opens.
    void takePlayer(const Value& given, const CCNetGhost& onMap) {
        for (const auto& [key, value] : given.fields()) player_.set(key, value);
        if (!player_["id"]) reportStackMsg("event.player_info.id is nil");
        if (!player_["serverId"]) player_.set("serverId", net().mServerID);
        if (!player_["vocation"]) player_.set("vocation", onMap.NetAttr(net_job));
        if (!player_["lv"]) player_.set("lv", onMap.NetAttr(net_level));
    }

    // Of applying and inviting at most one makes sense, whichever the opener asked for.
    Value entriesOf(const Value& wanted) const {
        static constexpr char kRuler[] = "ch0011"; // the title of who rules the city
        List entries;
        bool aboutGuild = false;
        for (const Value& entry : wanted.items()) {
            if (entry == ApplyToGuild || entry == InviteToGuild) aboutGuild = true;
            else if (entry.i() >= Inspect && entry.i() <= HandOverGuild) entries.push(entry);
        }
        bool inGuild = isInGuild();
        // In a guild, only a player without one gets the invitation; outside a guild, only a
        // player who has one gets the application. If both or neither have a guild, no such entry
        // is added. It goes behind the other entries, wherever the opener had put it.
        if (aboutGuild && inGuild != isGuildId(player_["familyId"])) entries.push(inGuild ? InviteToGuild : ApplyToGuild);
        if (net().titleList.has(kRuler)) entries.push(Mute);
        return entries;
    }

    bool takesBack(int entry) const {
        return (entry == Friend && isListed(Friends, player_)) || (entry == Blacklist && isListed(Blacklisted, player_));
    }

    static std::string labelOf(int entry, bool takesBack) {
        // Only Friend and Blacklist can be taken back, so whatever is not Friend here is
        // Blacklist.
        if (takesBack) return LangConst(entry == Friend ? Key("Player_Tips_RemoveFriend") : Key("Player_Tips_RemoveOut"));
        return LangConst(std::string_view(rowOf(entry).label));
    }

    // Four entries leave two rows spare, 110 units. The parts go down by that much and the body
    // loses as much height, so they keep their distance from its upper edge. The list alone keeps
    // its foot and is cut at the top.
    void shorten(float byRows) const {
        constexpr float kRowPitch = 55;
        Node body = widget.get("group_tips");
        float spare = byRows * kRowPitch;
        Node list = widget.get("list_btn");
        // Taken before the loop, which may move the list along with the other parts.
        Vec2 foot{list.box().x, list.box().y};
        for (Node part : body.children()) part.setPosition(part.position() - Vec2{0, spare});
        list.setSize({list.width(), list.height() - spare}).setAnchor({0, 0}).setPosition(foot);
        body.setSize({body.width(), body.height() - spare}).setAnchor({0.5f, 0.5f}).setPosition(widget.width() / 2, widget.height() / 2);
    }

    void showEntries(const Value& entries) {
        constexpr size_t kShown = 6;
        if (entries.size() < kShown) shorten(static_cast<float>(kShown - entries.size()));
        Com_listView list(widget.get("list_btn"), entries, [this](Node cell, const Value& entry) {
            // Decided when the row is drawn, so the label and the action agree even if the lists
            // change while the menu is open.
            const bool back = takesBack(entry.i());
            cell.get<Button>("btn_entry").setTitle(labelOf(entry.i(), back)).onClick([this, entry, back] {
                rowOf(entry.i()).action(player_, entry.i(), back);     // as it was offered: he may have become a friend just now
                close();
            });
        });
        // Six entries fit exactly and stay fixed; from the seventh on the list moves and the hint
        // appears.
        bool scrolls = entries.size() > kShown;
        Node hint = widget.get("node_bottom");
        list.setNoMove(!scrolls);
        hint.setVisible(scrolls);
        if (!scrolls) return;
        // Up 5 and down 5 end where they began, so the endless repeat does not drift.
        hint.run(act::forever(act::sequence({act::moveBy(0.3, {0, 5}), act::moveBy(0.3, {0, -5})})));
        showScrollHint(list, hint);
    }

    Record player_;
};

// Seven entries, one more than fit, so the sample also shows the scrolling.
static Value sample() {
    Record player{{"id", "r4"}, {"name", "yy_s2.小荷"}, {"lv", 12}, {"vocation", 2}};
    return {{"player_info", player}, {"btn_tab", List{Chat, Inspect, Friend, Blacklist, Team, Trade, CopyName}}};
}
PANEL(Panel_playertips, .layerLv = 3, .shade = 1, .notHideMainUI = true, .esc = true, .sample = sample);
