/*
 * Keeps the player's team, its members and the pending requests in step with the server. Changes
 * of the team id go through _updataTeamId, which also drops requests that belonged to the former
 * state. Handlers of team and member messages write the state first and then call changed, so that
 * listeners read the new values. Applications and invitations share one path: the player's
 * settings answer them at once, or they are listed behind a button.
 */
#include "app/net/NetClient.h"

#include "app/MyLog.h"
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/manager/layers/LayerManager.h"
#include "native/world/ghosts.h"

static void changed(const Value& msg) { net().dispatchEvent(EVENT_TEAM_CHANGED, {{"msg", msg}}); }

// The team -------------------------------------------------------------------------------------------------------

// With a team they are applications, without one invitations: what was asked before the change can't be answered after it.
static void forgetRequests() {
    net().mTeamApplyList = List{};
    // The button opens the list of applicants, so it goes together with the list.
    LayerManager::removeBtnTipsByName(LangConst("sys_name_team"));
}

static void _updataTeamId(const Value& id) {
    // The old id is compared before it is overwritten. Going from no team to "7" or back drops the
    // requests, while a message that repeats "7" keeps them.
    if (net().mTeamId != id.str()) forgetRequests();
    net().mTeamId = id.str();
    // The same key holds the team of other players, which S_565 sets on their ghosts.
    net().setPlayerValue(Const::net_teamid, id.str());
}

static void leaveTeam() {
    // The empty id is what marks a player without a team, and answer chooses its message by it.
    _updataTeamId("");
    net().teamLead = false;
    net().mTeamList = Record{};
    net().mTeamPlayerNum = 0;
}

SERVER_MESSAGE(S_552_IdMsg) {                      // founded
    _updataTeamId(msg["strValue"]);
    changed(msg);
}

SERVER_MESSAGE(S_560_ResApplyForTeamResp) {        // the answer to an application
    // Type 1 means accepted. Otherwise the id stays, but listeners still hear of the answer.
    if (msg["type"] == 1) _updataTeamId(msg["id"]);
    changed(msg);
}

SERVER_MESSAGE(S_561_TeamReplayInviteResp) {       // the answer to an invitation
    if (msg["type"] == 1) _updataTeamId(msg["teamId"]);
    changed(msg);
}

SERVER_ANSWER(S_553_IdMsg) {                       // disbanded
    if (result != 0) return;
    leaveTeam();
    changed(msg);
}

// Somebody has left. If it is not the player, the next list of members takes them off.
static void _levelTeam(const Value& msg) {
    if (msg["strValue"] == net().mId) leaveTeam();
    changed(msg);
}

SERVER_MESSAGE(S_558_Str2Msg) { _levelTeam(msg); } // removed
SERVER_MESSAGE(S_559_Str2Msg) { _levelTeam(msg); } // by oneself

// Members --------------------------------------------------------------------------------------------------------

SERVER_MESSAGE(S_556_UpdateTeamMemberResp) {
    const Value& members = net().mTeamList;
    // Removals come before additions, so an id that is in both lists ends up as a member.
    for (const Value& id : msg["removeList"].items()) {
        if (members.has(id)) members.remove(id);
        else trace("team", "删除的成员不在队伍中！！！！！", id);
    }
    bool isLead = true;                            // the leader comes first
    for (const Value& member : msg["teamlist"].items()) {
        member.extend();
        // The exchange returns the old flag and leaves false behind: of three members the first
        // gets true, the other two false.
        member.set("isLead", std::exchange(isLead, false));
        members.set(member["id"], member);
    }
    // Counted from the list itself, so a member who was already there isn't counted twice.
    net().mTeamPlayerNum = static_cast<int>(members.size());
    changed(msg);
}

static void setOfMember(const Value& msg, Key field, const char* unknown) {
    // An id that is not in the list is only logged; listeners are told in both cases.
    if (Value member = net().mTeamList[msg["strValue"]]) member.set(field, msg["intValue"]);
    else trace("team", unknown);
    changed(msg);
}

SERVER_MESSAGE(S_564_IntStr2Msg) { setOfMember(msg, "death", "死亡的队友没找到????????"); }
SERVER_MESSAGE(S_567_IntStr2Msg) { setOfMember(msg, "isOnLine", "上下线的队友没找到????????"); }

SERVER_MESSAGE(S_554_Str2Msg) {                    // another one leads
    Value leader = msg["strValue"];
    net().teamLead = leader == net().mId;
    // The marks move only if the new leader is a known member. Otherwise the old ones stay, rather
    // than leaving the list with no leader at all.
    if (net().mTeamList.has(leader))
        for (const auto& [id, member] : net().mTeamList.fields()) member.set("isLead", member["id"] == leader);
    else trace("team", "委托失败！！！！！");
    changed(msg);
}

SERVER_MESSAGE(S_565_IntStr2Msg) {                 // of another player in sight
    // Without a ghost of that id there is nothing to update.
    if (CCNetGhost player = NetCC::getGhostByID(msg["strValue"])) player.setNetValue(Const::net_teamid, msg["strValue2"]);
}

// Applications, and invitations while the player has no team ------------------------------------------------------

static void answer(const Value& who, bool accept) {
    // With a team the other side is an applicant, without one an inviter, and each needs its own
    // message. The team id at the moment of answering decides, not the one at the time of asking.
    if (!net().mTeamId.empty()) net().sendPbMsg(C_560_ResApplyReq, {{"id", who["chrId"]}, {"name", who["name"]}, {"type", accept ? 1 : 0}});
    else net().sendPbMsg(C_561_TeamReplayInvite, {{"chrId", who["chrId"]}, {"lv", -1}, {"name", who["name"]}, {"type", accept ? 1 : 0}});
}

static bool isOfOwnGuild(const Value& who) {
    std::string guild = net().getPlayerValue(Const::net_guild_name).str();
    // Without the check for empty, a player outside any guild would match everybody whose familyId
    // is empty too.
    return !guild.empty() && who["familyId"] == guild;
}

static void keepForThePlayer(const Value& who) {
    // A request without a name is not listed and raises no button.
    if (!who["name"]) return;
    net().mTeamApplyList.push(
        {{"id", who["chrId"]}, {"name", who["name"]}, {"lv", who["lv"]}, {"vocation", who["vocation"]}, {"familyname", who["familyId"]}});
    auto showApplicants = [](Node) { LayerManager::open("Panel_team_base", {{"tab", 6}}); };
    // The button has the name by which forgetRequests removes it.
    LayerManager::addTipsButton(LangConst("sys_name_team"), "pq-zudui.png", showApplicants, "Panel_team_base");
}

static void _updataTeamApplyList(const Value& who) {
    auto wants = [](const char* setting) { return UserConfig::getConf(setting).i() == 1; };
    // Refusing wins: with refuseGroup and autoAgreeGroup both at 1 the answer is no. gangGroup
    // accepts only members of the player's own guild; anybody else is left for the player to
    // decide.
    if (wants("refuseGroup")) answer(who, false);
    else if (wants("autoAgreeGroup") || (wants("gangGroup") && isOfOwnGuild(who))) answer(who, true);
    else keepForThePlayer(who);
    net().dispatchEvent(EVENT_TEAM_APPLY, {{"msg", who}});
}

SERVER_MESSAGE(S_569_ApplyForTeamResp) { _updataTeamApplyList(msg); }
SERVER_MESSAGE(S_557_TeamInviteResp) {
    if (result == 0) _updataTeamApplyList(msg);
}
