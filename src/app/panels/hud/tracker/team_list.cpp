/*
 * Shows the team in the tracker and handles the taps on it. The constructor wires the buttons,
 * asks the server for the members if there is a team and draws what net() already knows; what
 * arrives later shows when refresh is called. A row is either a member's record or a plain
 * ActionRow number, and drawRow tells the two apart by isRecord. The members, the team's id and
 * the leadership stay in net(), which the taps read again at that moment.
 */
#include "app/panels/hud/tracker/team_list.h"

#include "app/const/LangConst.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/net/NetClient.h"

namespace {

// Blank matches neither button in drawRow, which leaves an empty cell as a gap.
enum ActionRow { Blank = -1, Invite = 0, Leave = 2 };      // they follow the members
enum TeamPage { NearTeams = 2, NearPlayers = 3 };
enum MenuButton { View = 1, Whisper = 2, Befriend = 4, Blacklist = 6, MakeLeader = 7, Kick = 8 };
constexpr size_t kRowsInSight = 5;

bool isInTeam() { return !net().mTeamId.empty(); }

void askToLeave() {
    PromptManager::showPrompt(LangConst("outteamdesc"), [] {
        net().sendPbMsg(C_559_TeamLeave, {{"id", net().mId}, {"name", net().mOriganlName}});
    });
}

// One's own row leads to leaving, so the player menu is for the others. A leader gets MakeLeader
// and Kick in addition.
void tapMember(const Value& member) {
    if (member["id"] == net().mId) return askToLeave();
    List buttons = net().teamLead ? List{View, Whisper, Befriend, MakeLeader, Kick, Blacklist} : List{View, Whisper, Befriend, Blacklist};
    LayerManager::open("Panel_playertips", {{"player_info", member}, {"btn_tab", buttons}});
}

// Visibility is set for both outcomes, so a cell comes out right whatever kind of row it showed
// before.
void drawRow(Node cell, const Value& row) {
    constexpr Color kAway{170, 170, 170}, kOnline{255, 222, 120};
    bool isMember = row.isRecord();
    Text name = cell.get<Text>("text");
    Button action = cell.get<Button>("btn_team");
    name.setVisible(isMember);
    cell.get("img_ground").setVisible(isMember);
    cell.get("img_duizhang").setVisible(bool(row["isLead"]));
    action.setVisible(row == int(Invite) || row == int(Leave));
    cell.onClick([row] {
        if (row.isRecord()) tapMember(row);
    });
    if (isMember) name.set(net().getRealName(row["name"])).setColor(row["isOnLine"] == 0 ? kAway : kOnline);
    else if (row == int(Invite)) action.setTitle("邀请入队").onClick([] { LayerManager::open("Panel_team_base", {{"tab", NearPlayers}}); });
    else if (row == int(Leave)) action.setTitle("退出队伍").onClick(askToLeave);
}

// The leader goes to place 1 wherever the fields have him, and refresh counts on that. Three
// members give seven rows: leader, two others, gap, invite, gap, leave.
Value rowsOfTeam() {
    List rows;
    for (const auto& [id, member] : net().mTeamList.fields()) {
        if (member["isLead"]) rows.insert(1, member);
        else rows.push(member);
    }
    for (ActionRow action : {Blank, Invite, Blank, Leave}) rows.push(action);
    return rows;
}

}  // namespace

TeamList::TeamList(Node area, Text count) : area_(area), count_(count), list_(area.get("ListView_1"), List{}, {.fadeIn = false}, drawRow) {
    area.get("btn_team_create").onClick([] {
        if (!isInTeam()) net().sendPbMsg(C_552_IdMsg, {{"strValue", net().mTeamId}});
    });
    area.get("btn_team_near").onClick([] { LayerManager::open("Panel_team_base", {{"tab", NearTeams}}); });
    // The arrow needs more than six rows. As four rows follow the members, two members make a list
    // of six that moves without an arrow, and three bring the arrow until the end is reached.
    list_.addScrollEndListener([list = list_, arrow = area.get("img_team_down")](bool atEnd) {
        arrow.setVisible(!atEnd && list.getData().size() > kRowsInSight + 1);
    });
    if (isInTeam()) net().sendPbMsg(C_555_IdMsg, {{"strValue", net().mTeamId}});
    refresh();
}

void TeamList::refresh() const {
    Value rows = isInTeam() ? rowsOfTeam() : Value(List{});
    // Looking at the first row is enough because rowsOfTeam puts the leader there.
    if (rows[1]["isLead"] && rows[1]["id"] == net().mId) net().setTeamLead();
    area_.get("lay_no_team").setVisible(!isInTeam());
    list_.setData(rows).setNoMove(rows.size() <= kRowsInSight).setVisible(isInTeam());
    count_.set(isInTeam() ? "[" + std::to_string(net().mTeamList.size()) + "]" : "");
    // Otherwise the scroll listener rules the arrow; with the list hidden it has to be put out
    // here.
    if (!isInTeam()) area_.get("img_team_down").setVisible(false);
}
