// Whom to team up with: teams nearby, players nearby, friends, and the guild's members who are online.
#include "app/net/state/guild_id.h"
#include "app/panels/team/team_row.h"

// One page behind four tabs of the window; type_ says which of them it is showing. Nearby players
// and friends are at hand and drawn at once, while teams and guild members are asked for and drawn
// when the answer comes. The listeners check type_, so that news for one tab doesn't overwrite
// another.
class Panel_team_list : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_team_common.csb");
        list_ = Com_listView(widget.get("ListView"), {}, [this](Node cell, const Value& row) { showRow(cell, row); });
        onWhileShown(EVENT_FRIEND_UPDATA, [this] {
            if (type_ == Friends) setType(Friends);
        });
        onWhileShown(S_562_TeamRefreshResp, [this](const Value& answer) {
            if (type_ == Teams && answer["result"].i() == 0 && answer["msg"]) showRows(answer["msg"]["list"]);
        });
        return widget;
    }

    void onUpdate(const Value&) override { setType(hostTab.index); }

private:
    // The values must match the order of the tabs in the window, because setType() gets the tab's
    // index: Teams is 2 and Guild is 5.
    enum Type { Teams = 2, Nearby, Friends, Guild };           // the window's tabs

    void setType(int type) {
        list_.clean();
        // Set before showRows(), since the rows, their buttons and the text for an empty list all
        // depend on it.
        type_ = type;
        if (type == Nearby) showRows(PlayerRow::inSight());
        else showRows(type == Friends ? net().friendList[0] : Value());
        if (type == Teams) askForTeams();
        if (type == Guild) askForGuild();
    }

    static void askForTeams() {
        Record seen;
        List ids;
        for (const Value& player : PlayerRow::inSight().items()) {
            Value team = player["teamId"];
            // Each team is asked for once, however many of its members are near: players of teams
            // A, A, B, the own team and none give {A, B}.
            if (team == "" || team == net().mTeamId || seen.has(team)) continue;
            seen.set(team, true);
            ids.push(team);
        }
        // With no team in sight nothing is sent, and the text for an empty list remains.
        if (!ids.empty()) net().sendPbMsg(C_562_TeamRefresh, {{"list", ids}});
    }

    void askForGuild() {
        if (!isInGuild()) return;
        net().sendPacketCallBack(C_570_Int2IdMsg, {{"intValue", 1}}, whileShown([this](const Value& answer, int result) {
            if (result != 0) return;
            List members;
            for (const Value& member : answer["respList"].items()) {
                member.extend();
                // The rows and their button read "id", while this answer names the player in
                // "chrId".
                member.set("id", member["chrId"]);
                // The own character is left out, as one can't team up with oneself.
                if (member["id"] != net().mId) members.push(member);
            }
            showRows(members);
        }));
    }

    void showRows(const Value& rows) {
        list_.setData(rows);
        widget.get<Text>("txt_empty").set(type_ == Teams ? "附近没有队伍" : "这里还没有人").setVisible(rows.empty());
    }

    struct Offer {
        std::string title;                         // none: no button
        bool applies = false;                      // else it invites
    };

    // What the button says and sends depends on the tab and on who has a team. In the guild a
    // player without a team applies to a member who has one; all other pairs invite, under a title
    // that fits. Nearby players who are in a team get no button, nor do nearby teams when one has
    // a team already.
    Offer offerTo(bool hasTeam) const {
        bool alone = net().mTeamId.empty();
        switch (type_) {
            case Teams: return {alone ? LangConst("btn_shenqingteam") : "", true};
            case Nearby: return {hasTeam ? "" : LangConst("btn_yaoqingteam")};
            case Friends: return {LangConst("btn_zudui")};
            default:
                if (alone && hasTeam) return {LangConst("btn_shenqingteam"), true};
                return {!alone && !hasTeam ? LangConst("btn_yaoqingteam") : LangConst("btn_zudui")};
        }
    }

    Value guildOf(const Value& player) const {
        if (type_ == Guild) return net().getPlayerValue(Const::net_guild_name);
        return type_ == Friends ? "" : player["familyname"];   // that of a friend is not told
    }

    void showRow(Node cell, const Value& row) {
        // The first entry of the team's list stands for it, and its id is the one that an
        // application goes to.
        Value player = type_ == Teams ? row["list"][1] : row;  // a team stands for its leader
        // Worked out for two tabs alone; for teams and friends it is false, so they get no mark
        // behind the name.
        bool hasTeam = (type_ == Nearby || type_ == Guild) && !player["teamId"].str().empty();
        showTeamRow(cell, player, guildOf(player));
        cell.get<Text>("txt_mingcheng").set(net().getRealName(row["name"]) + (hasTeam ? "(队)" : ""));
        Offer offer = offerTo(hasTeam);
        auto button = cell.get<Button>("btn");
        button.setTitle(offer.title).setVisible(!offer.title.empty());
        // The player and the flag are captured by value, because offer ends with this method.
        button.onClick([player, applies = offer.applies] {
            if (applies) net().sendPbMsg(C_551_Str2Msg, {{"strValue", player["id"]}});
            else net().sendPbMsg(C_557_TeamInvite, {{"id", player["id"]}, {"name", player["name"]}});
        });
    }

    Com_listView list_;
    int type_ = Teams;
};
PAGE(Panel_team_list);
