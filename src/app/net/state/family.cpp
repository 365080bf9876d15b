/*
 * Keeps the guild's record and answers the guild messages. The full record and later changes both
 * run through setFamilyInfo, which merges them field by field, so a message may carry only what
 * changed. Invitations and applications lead to prompts or buttons whose callbacks send the reply,
 * while prayer and boss messages feed a side bar that opens with the first of them.
 */
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/const/LangConst.h"
#include "app/control/MapControl.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/commands.h"
#include "app/myutil/texts.h"
#include "engine/rich_text.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"

// The record -----------------------------------------------------------------------------------------------------

Value FamilyState::getFamilyInfoByKey(const Value& field) const {
    Value value = _familyInfo[field];
    // A value that tests false comes back as an empty Value, so callers cannot tell it from a
    // missing field.
    return value ? value : Value();
}

void FamilyState::setFamilyInfo(const Value& change) const {
    // -1 means unchanged: with lv -1 and rank 2 only the rank is replaced.
    for (const auto& [field, value] : change.fields())
        if (value != -1) _familyInfo.set(field, value);
    // The list of open panels lives in the same record as the server's fields; closeFamilyTab
    // walks it, so it has to exist after the first merge.
    if (!_familyInfo["_panels"]) _familyInfo.set("_panels", List{});
    // Runs for each change that carries a level above 0, also when the level is the same as
    // before.
    if (change["lv"].i() > 0) FunManager::triggerByFamilyLv(change["lv"].i());
}

// Judged by the player's guild name and not by the record, which may not have been asked for yet.
bool FamilyState::hasFamily() const { return !net().getPlayerValue(Const::net_guild_name).str().empty(); }
void FamilyState::sendMsgAndGetFamilyInfo() const { net().sendPbMsg(C_853_NULL); }

void FamilyState::closeFamilyTab() const {
    for (const Value& panel : _familyInfo["_panels"].items()) LayerManager::close(panel.str());
}

SERVER_MESSAGE(S_853_ShowfamilyinfoResp) {
    if (result != 0) return;
    net().setFamilyInfo(msg);
    net().dispatchEvent(EVENT_FAMILY_INFO);
}

// Merges without looking at the result and, unlike the full record above, sends no event.
SERVER_MESSAGE(S_905_FamilyInfoChangeResp) { net().setFamilyInfo(msg); }

SERVER_MESSAGE(S_859_IntIdMsg) {                   // the player's post
    net().setPlayerValue(Const::net_guild_title, msg["intValue"]);
    // The post is held both as a player value and in the record; change the two together.
    net().setFamilyInfo({{"rank", msg["intValue"]}});
    net().dispatchEvent(EVENT_FAMILY_JOB_CHANGE);
}

// Hostile guilds -------------------------------------------------------------------------------------------------

void FamilyState::refreshNearPlayersName() const {
    for (const std::string& id : NetCC::getNearGhost(Const::GHOST_PLAYER)) CCGhostManager::getPixesGhostByID(id).updateName();
}

SERVER_ANSWER(S_919_FamliyPkResp) {                // no body: no guild is hostile
    if (result != 0) return;
    List guilds;
    for (const Value& guild : msg["list"].items()) guilds.push(guild["strValue"]);
    // The new list replaces the old one, so a guild that is missing from it is hostile no longer.
    // It must be in place before the names are drawn again.
    net().setDiduiFamilys(guilds);
    net().refreshNearPlayersName();
}

// Joining --------------------------------------------------------------------------------------------------------

SERVER_MESSAGE(S_870_IntIdMsg) {                   // somebody wants to join
    net()._familyApply = msg["intValue"].i();
    auto openApplications = [](Node) { LayerManager::open("Panel_family_shenhe"); };
    // Only 1 brings up the button, but the event below goes out for every value.
    if (net()._familyApply == 1)
        LayerManager::addTipsButton(LangConst("sys_name_family"), "yuyin-banghui.png", openApplications, "Panel_family_shenhe");
    net().dispatchEvent(EVENT_FAMILY_APPLY);
}

SERVER_MESSAGE(S_874_NoticeBeInviteResp) {         // a guild wants the player
    constexpr int kAccept = 1, kRefuse = 2;
    // Returns a callback and sends nothing yet. The id is copied because the player may press a
    // button long after the message is gone.
    auto answer = [id = msg["id"]](int yesOrNo) {
        return [=] { net().sendPbMsg(C_875_IntStrMsg, {{"intValue", yesOrNo}, {"strValue", id}}); };
    };
    // The second pair of parentheses runs the callback at once, so the refusal goes out without a
    // prompt.
    if (G_RefuseGuild == 1) return answer(kRefuse)();
    // The guild's name is escaped, since markup in it would otherwise be read as formatting of the
    // prompt.
    PromptManager::showPrompt(MyUtil::shownName(msg["name"]) + "邀请你加入" + escapeMarkup(msg["familyname"].str()) + "帮派",
                              answer(kAccept), answer(kRefuse), {{"buttonNum", 2}, {"okTitle", "同  意"}, {"cancelTitle", "拒  绝"}});
}

SERVER_MESSAGE(S_869_IntStrMsg) {                  // the answer to the player's application
    // 0 is the acceptance; any other value is passed over without a notice.
    if (msg["intValue"] != 0) return;
    LayerManager::open("Panel_family_base");
    net().sendMsgAndGetFamilyInfo();
}

SERVER_MESSAGE(S_3034_Str3Msg) {                   // a guild that looks for members
    if (result == 0)
        LayerManager::open("Panel_family_tj",
                           {{"familyId", msg["strValue"]}, {"familyName", msg["strValue2"]}, {"playerName", msg["strValue3"]}});
}

// Prayer and the guild boss, each with a side bar in place of the task tracker's tasks ---------------------------

constexpr char kPrayerBar[] = "Panel_family_play_qifu_cebianlan", kBossBar[] = "Panel_family_play_boss_cebianlan";

static void showBar(const std::string& bar, const Value& msg, int result) {
    // Remembered before opening, because afterwards the bar would count as open and the tab would
    // not be lent. Later messages only refresh the bar.
    bool isOpen = LayerManager::isPanelOpened(bar);
    if (!isOpen) LayerManager::open(bar);
    LayerManager::callPanel(bar, "refreshPanel", {{"msg", msg}, {"result", result}});
    if (!isOpen) MapControl::lendTab(bar);
}

SERVER_MESSAGE(S_881_IntStrMsg) { showBar(kPrayerBar, msg, result); }
SERVER_MESSAGE(S_882_Int2Str2Msg) { showBar(kBossBar, msg, result); }

SERVER_MESSAGE(S_883_IntIdMsg) {                   // over
    constexpr int kBoss = 1, kPrayer = 2;
    if (msg["intValue"] == kBoss) LayerManager::close(kBossBar);
    if (msg["intValue"] == kPrayer) LayerManager::close(kPrayerBar);
}

SERVER_MESSAGE(S_918_NULL) {                       // the prayer begins
    // Runs when the player agrees; the empty callback after it means that declining does nothing.
    auto go = [] { MyUtil::clickTaskAction(List{"flyfamily", "N8020105"}); };
    PromptManager::showPrompt(
        LangConst("tips_shenshouqifu_1"), go, {},
        {{"buttonNum", 4}, {"okTitle", LangConst("txt_hd_jhfb_1")}, {"time_down", GameConfigManager::getGameFamilyconst("qifuCd")}});
}

SERVER_MESSAGE(S_885_NULL) {}
