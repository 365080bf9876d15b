// The menu on another player, and the friends' windows.
#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/ui/players/player_row.h"
#include "app/ui/widgets/Com_listView.h"
#include "client_test.h"
#include "practice/ways.h"

using enum PlayerMenu::Entry;

namespace {

class Friends : public ClientTest {
protected:
    static Value person(const std::string& id, int level = 50, int online = 1) {
        return {{"id", id}, {"name", "yy_s2." + id}, {"serverId", "yy_s2"}, {"lv", level}, {"vocation", 1}, {"isOnLine", online}};
    }
    // Shut first, so that a menu left over from an earlier case is built again for this player and
    // these entries.
    void openMenu(const Value& player, const Value& entries) {
        shut("Panel_playertips");
        open("Panel_playertips", {{"player_info", player}, {"btn_tab", entries}});
    }
    static Value entries() { return Com_listView(shown("list_btn").id()).getData(); }
    // Joins the ids in the order of the list: "cab" means c, then a, then b.
    static std::string namesIn(const char* list) {
        std::string names;
        for (const Value& player : Com_listView(shown(list).id()).getData().items()) names += player["id"].str();
        return names;
    }
};

}  // namespace

TEST_F(Friends, TheMenuOffersTheOneGuildEntryThatMakesSense) {
    enterGame();
    struct Case { const char *own, *other; Value offered; };
    // Both "" and "null" mean no guild. Applying needs a guild on the other side alone, inviting
    // one on the own side alone; with two guilds or none, just the look at the equipment is left.
    // It also comes first, although it was asked for second.
    const Case cases[]{
        {"", "", List{Inspect}},
        {"null", "g2", List{Inspect, ApplyToGuild}},
        {"g1", "null", List{Inspect, InviteToGuild}},
        {"g1", "g2", List{Inspect}},
    };
    for (const auto& one : cases) {
        net().setPlayerValue(Const::net_guild_id, one.own);
        openMenu({{"id", "p1"}, {"name", "p1"}, {"familyId", one.other}}, List{ApplyToGuild, Inspect, InviteToGuild});
        EXPECT_TRUE(entries().same(one.offered)) << one.own << " " << one.other;
    }
}

TEST_F(Friends, WhoAgreesWhileTheMenuIsOpenIsNotRemovedByItsOffer) {
    enterGame();
    openMenu(person("p1"), List{Friend});
    // The two become friends after the menu was built with its offer to add. The tap must still do
    // what the entry said when it was drawn, so it sends the request to add and not the one that
    // removes.
    push(S_609_FriendDealResp, {{"id", "p1"}, {"name", "yy_s2.p1"}, {"type", 0}});
    tap("btn_entry");
    EXPECT_NOT_SENT(C_603_IntStrMsg);
    EXPECT_SENT(C_601_AddFriendReq, {{"list", List{"p1"}}, {"type", 0}});
}

TEST_F(Friends, TheMenuComesAgainWithTheRanksBelowTheOwn) {
    enterGame({{"familyId", "g1"}, {"familyName", "青云门"}, {"rank", "3"}});
    openMenu(person("p1"), List{ChangeRank});
    // The entry does not close the menu but replaces its entries with ranks. A player of rank 3
    // may give the two below, and the first of them is sent as 4.
    press("调整职位");
    EXPECT_TRUE(entries().same(List{RankElite, RankMember}));
    tap("精英");
    EXPECT_SENT(C_858_IntStr2Msg, {{"strValue", "p1"}, {"strValue2", "g1"}, {"intValue", 4}});
}

TEST_F(Friends, LookingForAnEnemyIsAskedUnlessItWasJustPaidFor) {
    enterGame();
    // A look paid for less than about three minutes ago is repeated without a question: 170
    // seconds still count, 190 do not. Ten seconds are no help if the last look was for somebody
    // else.
    struct { const char* last; double ago; bool asks; } cases[]{{"yy_s2.e1", 170, false}, {"yy_s2.e1", 190, true}, {"yy_s2.e2", 10, true}};
    for (const auto& one : cases) {
        net().viewLocationTime = Record{{"lastName", one.last}, {"lastTime", net().getServerTimeSecond() - one.ago}};
        openMenu(person("e1"), List{FindPosition});
        press("查看位置");
        EXPECT_EQ(!promptText().empty(), one.asks) << one.last << " " << one.ago;
        // The request follows in each case, but where a question is asked it has to wait for the
        // answer.
        if (one.asks) confirm();
        EXPECT_SENT(C_605_IdMsg, {{"strValue", "e1"}});
    }
}

TEST_F(Friends, ThePracticeGameTakesMoneyForALookWhereItWasAsked) {
    enterAsVeteran();
    // The times add up, since each look moves the clock on from the last one. The second look at
    // r3 comes 170 seconds after a paid one and is free; the second at r4 comes after 190 and
    // costs 50 again.
    struct { const char* enemy; double later; int price; } looks[]{{"r3", 0, 50}, {"r3", 170, 0}, {"r4", 0, 50}, {"r4", 190, 50}};
    for (const auto& look : looks) {
        // Only the wall clock is moved; the running time stays where it is.
        Clock::setManual(Clock::now(), Clock::wallSeconds() + look.later);
        const double money = net().mMoney;
        net().sendPbMsg(C_605_IdMsg, {{"strValue", look.enemy}});
        step();
        EXPECT_EQ(money - net().mMoney, look.price) << look.enemy << " " << look.later;
    }
}

TEST_F(Friends, TheListPutsWhoIsOnlineFirstAndLeavesOutTheBlacklisted) {
    enterGame();
    push(S_610_FriendListResp,
         {{"friendlist", List{person("a", 50), person("b", 90, 0), person("c", 80), person("d")}}, {"blacklist", List{person("d")}}});
    open("Panel_friends");
    tap("Button_4");
    // Among those online the higher level comes first, so c with 80 stands before a with 50. b has
    // 90 but is offline and goes last, and d is on the blacklist.
    EXPECT_EQ(namesIn("LBrongyi_1"), "cab");
    tap("CheckBox_1");
    EXPECT_EQ(namesIn("LBrongyi_1"), "ca");
    // b comes online, so the list without the offline shows him again, now first by his level.
    push(S_616_Int2StrMsg, {{"intValue", 0}, {"intValue2", 1}, {"strValue", "b"}});
    EXPECT_EQ(namesIn("LBrongyi_1"), "bca");
    tap("CheckBox_1");                             // it is kept until the client ends
}

TEST_F(Friends, TicksOutliveANewSearch) {
    enterGame();
    open("Panel_friends_search", {{"nameTxt", "甲"}});
    EXPECT_SENT(C_613_IntStrMsg, {{"strValue", "甲"}, {"intValue", 1}});
    // With nobody ticked the button sends nothing.
    tap("Button_4");
    EXPECT_NOT_SENT(C_601_AddFriendReq);
    for (const char* found : {"a", "b"}) {
        push(S_613_SearchFriendResp, {{"list", List{person(found)}}});
        step(0.5);
        tap("CheckBox");
    }
    // The list shows b alone by now, but a was ticked in the search before and is sent along.
    tap("Button_5");
    EXPECT_SENT(C_601_AddFriendReq, {{"list", List{"a", "b"}}, {"type", 2}});

    push(S_613_SearchFriendResp, {{"list", List{person("c")}}});
    step(0.5);
    tap("CheckBox");
    // c goes out alone, so the ticks were cleared when the last request was sent.
    tap("Button_4");
    EXPECT_SENT(C_601_AddFriendReq, {{"list", List{"c"}}, {"type", 0}});
}

TEST_F(Friends, ARequestThatWasLeftUnansweredIsFoundAgain) {
    const std::string ball = LangConst("sys_name_friend");
    // Plays the server's notice of a request and gives the ball time to appear.
    auto isAskedBy = [this](const char* id) {
        push(S_602_NoticeFriendResp, {{"id", id}, {"name", "yy_s2." + std::string(id)}, {"lv", 50}, {"vocation", 1}, {"zhanDouLi", 900}});
        step(1);
    };
    enterGame();
    isAskedBy("a");
    tap(ball);
    EXPECT_FALSE(shown(ball));
    // Closing the window without an answer keeps the request, so the ball is back after a step and
    // can be tapped again.
    shut("Panel_friends_apply");
    step(1);
    tap(ball);
    press("Button2_1");
    EXPECT_SENT(C_608_FriendDealReq, {{"list", List{"a"}}, {"type", 1}});
    push(S_608_FriendDealResp, {{"id", "a"}, {"name", "yy_s2.a"}, {"type", 1}});
    shut("Panel_friends_apply");
    step(1);
    EXPECT_FALSE(shown(ball));

    isAskedBy("b");
    // The friendship settles b's request as well, so both the ball and the stored entry have to
    // go.
    push(S_609_FriendDealResp, {{"id", "b"}, {"name", "yy_s2.b"}, {"type", 0}});       // the player had asked him, too
    EXPECT_FALSE(shown(ball));
    EXPECT_TRUE(net().friendApplyList.empty());
}

TEST_F(Friends, AStrangerIsViewedAndBecomesAFriend) {
    enterAsVeteran();
    tap("lay_talk");
    tap("tab_1");
    tap("小荷");
    press("查看装备");
    EXPECT_TRUE(isOpen("Panel_other_msg"));
    tap("btn_close");
    tap("小荷");
    tap("加为好友");
    tap("btn_close");
    server.run(R"([["do", "gmfriendasks"]])");
    step(1);
    tap(LangConst("sys_name_friend"));
    press("Button2_2");
    tap("Button_7");
    Player::tapFunctionButton("so_1025");
    tap("Button_4");
    // Seven ids in a row, from r12 to r7.
    EXPECT_EQ(namesIn("LBrongyi_1"), "r12r5r13r6r2r4r7");
}

TEST_F(Friends, WhoIsOnlyKnownToTheGuildAnswersLikeAnybody) {
    enterAsVeteran();
    const Value ofGuild = server.state()["family"];
    // These three are taken from the guild's own records in the practice game, two of them mere
    // applicants, to see that the menu works with such records as it does with a friend's.
    for (const Value& one : {ofGuild["members"][6], ofGuild["applicants"][1], ofGuild["applicants"][2]}) {
        const Value id = one["id"], name = net().getRealName(one["name"]);
        for (const char* entry : {"加为好友", "组队", "拉黑", "查看装备"}) {
            // Opened again for each entry, because a press may close or change the menu.
            openMenu(one, List{Inspect, Friend, Team, Blacklist});
            press(entry);
        }
        EXPECT_TRUE(says("tex_mingcheng", name.str())) << name.str();
        shut("Panel_other_msg");
        EXPECT_TRUE(net().getFriendById(id)) << name.str();
        // Status 1 is somebody offline, who gets the invitation but does not join the team.
        EXPECT_EQ(bool(net().mTeamList[id]), one["status"] != 1) << name.str() << " joins only if online";
        // Lists count from 1, so the index size() is the last entry: whoever was blacklisted just
        // now.
        EXPECT_EQ(net().friendList[2][net().friendList[2].size()]["id"], id) << name.str();
    }
}
