// The team window.
#include "app/UserConfig.h"
#include "app/ui/hosts/page_host.h"
#include "app/ui/widgets/Com_listView.h"
#include "client_test.h"

namespace {

class TeamWindow : public ClientTest {
protected:
    // Counts the records behind the list and not the drawn rows.
    static size_t rows() { return Com_listView(shown("ListView").id()).getData().size(); }
    void invitedBy(const char* id) { push(S_557_TeamInviteResp, {{"chrId", id}, {"name", id}, {"lv", 9}, {"vocation", 0}}); }
};

}  // namespace

TEST_F(TeamWindow, WhoIsInvitedNearbyShowsOnTheFirstTabAndOnTheHud) {
    enterAsVeteran();
    tap("btn_zudui");
    press("btn_team_create");
    // Taken once the team exists but before anybody is invited, so the newcomer must be number
    // founders + 1, both in the window and on the HUD.
    size_t founders = net().mTeamList.size();
    press("邀请入队");
    Value nearby = Com_listView(shown("ListView").id()).getData();
    // Lists in a Value count from one, so the loop includes the size itself. The row is sought by
    // id, which leaves the order of the nearby players free.
    for (int place = 1; place <= std::ssize(nearby); ++place)
        if (nearby[place]["id"] == "r3") shown("ListView", place).get("btn").click();
    tap("img_tab_1");
    EXPECT_EQ(rows(), founders + 1);
    press("btn_close");
    EXPECT_EQ(shown("ListView_1", static_cast<int>(founders) + 1).get<Text>("text").text(), net().getRealName("yy_s7.血手"));

    tap("btn_zudui");
    press("btn_jsdw");
    EXPECT_EQ(textOf("btn_tcdw"), "创建队伍");
    EXPECT_FALSE(shown("btn_jsdw"));
}

TEST_F(TeamWindow, JoiningATeamLeadsToTheFirstTab) {
    enterAsVeteran();
    auto& window = static_cast<PageHost&>(open("Panel_team_base", 3));
    press("邀请入队");
    EXPECT_EQ(window.shownTab(), 1);
    EXPECT_EQ(rows(), 2u);
}

TEST_F(TeamWindow, ALateAnswerDoesNotFillAnotherTab) {
    enterGame({{"familyId", "g1"}, {"familyName", "青云门"}});
    open("Panel_team_base", {{"tab", 5}});
    EXPECT_SENT(C_570_Int2IdMsg, {{"intValue", 1}});
    tap("我的好友");
    // Both the answer and the pushed team list come after the tab was changed, so neither may put
    // rows into the list now shown.
    reply(0, {{"respList", List{Record{{"chrId", "p1"}, {"name", "p1"}}}}});
    push(S_562_TeamRefreshResp, {{"list", List{Record{{"name", "t"}}}}});
    EXPECT_EQ(rows(), 0u);
}

TEST_F(TeamWindow, RefusingAllSparesTheAnsweredAndWhoAsksAgainIsOpenAgain) {
    enterGame();
    invitedBy("a");
    invitedBy("b");
    open("Panel_team_base", 6);
    tap("同意");
    EXPECT_SENT(C_561_TeamReplayInvite, {{"chrId", "a"}, {"lv", -1}, {"name", "a"}, {"type", 1}});
    tap("btn_shengji");
    // Type 0 refuses where type 1 agreed. The check that follows proves that "a", already
    // answered, is not sent a second, contrary answer.
    EXPECT_SENT(C_561_TeamReplayInvite, {{"chrId", "b"}, {"lv", -1}, {"name", "b"}, {"type", 0}});
    EXPECT_NOT_SENT(C_561_TeamReplayInvite);
    EXPECT_FALSE(shown("btn", 1).touchable() || shown("btn", 2).touchable());
    EXPECT_TRUE(net().mTeamApplyList.empty());
    invitedBy("b");
    // The two captions are joined: "a" still reads 已同意, while the new invitation has turned the
    // row of "b" back to 同意.
    EXPECT_EQ(textOf("btn", 1) + textOf("btn", 2), "已同意同意");
}

TEST_F(TeamWindow, WhatWasAskedBeforeTheTeamBeganOrEndedIsGone) {
    enterGame();
    const Panel& messages = *Panels::embed("Panel_team_message", scene::root());
    auto waiting = [&] { return Com_listView(messages.widget.get("ListView").id()).getData().size(); };
    // Both passes use the same embedded panel. The second one can find exactly one row again only
    // because the first message emptied the list.
    for (auto [message, body] : {std::pair{S_552_IdMsg, Record{{"strValue", "t"}}}, {S_559_Str2Msg, Record{{"strValue", net().mId}}}}) {
        invitedBy("a");
        EXPECT_EQ(waiting(), 1u);
        push(message, body);
        EXPECT_EQ(waiting(), 0u);
        EXPECT_TRUE(net().mTeamApplyList.empty());
    }
}

TEST_F(TeamWindow, ExactlyOneSettingHolds) {
    enterGame();
    open("Panel_team_base");
    tap("CheckBox", 2);
    // The second tap hits a box that is already selected and must not clear it, or neither of the
    // two opposite settings would hold.
    tap("CheckBox", 2);
    EXPECT_TRUE(shown("CheckBox", 2).as<CheckBox>().selected());
    EXPECT_EQ(UserConfig::getConf("autoAgreeGroup"), 1);
    EXPECT_EQ(UserConfig::getConf("unautoAgreeGroup"), 0);
}
