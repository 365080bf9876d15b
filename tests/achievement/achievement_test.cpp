// Achievements and the medal.
#include "client_test.h"
#include "practice/ways.h"

namespace {

// Clicks through the achievement window and its medal tab and reads the result from the widgets.
// The veteran's tests play against a server that answers by itself. The others take each request
// with takeSent and answer it by hand, so they can choose the order in which answers, pushes and
// clicks meet.
class Achievements : public ClientTest {
protected:
    // Looked up anew at each call, because after a claim another achievement may stand in the
    // first row.
    static Node top() { return shown("list_chengjiu").as<TableView>().row(1); }
};

}  // namespace

TEST_F(Achievements, ClaimingLeadsFromOneToTheNextAndThePointsRaiseTheMedal) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1022");
    for (const char* next : {"累计登陆7天", "角色达到600级", "击杀10000只怪物"}) {
        EXPECT_EQ(top().get<Text>("txt_chengjiuneirong").text(), next);
        top().get("btn_get").click();
        step(0.6);
    }
    EXPECT_EQ(top().get<Text>("txt_chengjiuneirong").text(), "击杀10000只怪物");   // the last one stays where it was
    EXPECT_TRUE(top().get("img_get").visible());
    EXPECT_EQ(net().achievementCount, 0);
    EXPECT_EQ(textOf("txt_jifen"), "成就点：2770");

    press("tab_2");
    EXPECT_TRUE(shown("img_star_4").gray());
    press("btn_duihuan");
    // The rise has cost 830 points: 2770 - 830 = 1940.
    EXPECT_EQ(textOf("txt_jifen"), "成就点：1940");
    press("tab_1");
    press("tab_2");
    EXPECT_FALSE(shown("img_star_4").gray());
    EXPECT_TRUE(shown("img_star_5").gray());
}

TEST_F(Achievements, WhatIsReachedWhileTheWindowIsOpenCanBeClaimedThere) {
    enterAsVeteran();
    server.run(R"([["set", "achievement.waiting", []], ["set", "player.achievementList", 0], ["set", "achievement.counts.friends", 1]])");
    open("Panel_chengjiu");
    step(0.6);
    EXPECT_EQ(top().get<Button>("btn_get").title(), "未达成");
    server.run(R"([["do", "reach achievement", {"kind": "friends", "count": 50}]])");
    step(0.6);
    EXPECT_EQ(top().get<Button>("btn_get").title(), "领取");
}

TEST_F(Achievements, AClaimCountsThoughTheListCameAnewBeforeItsAnswer) {
    enterGame();
    open("Panel_chengjiu");
    // intValue 1 makes the row claimable.
    const Value list{{"list", List{Record{{"strValue", "5"}, {"intValue", 1}}}}};
    ASSERT_TRUE(takeSent(C_1282_NULL));
    reply(0, list);
    step(0.6);
    push(S_1284_IdMsg, {{"strValue", "6"}});       // another one is reached
    ASSERT_TRUE(takeSent(C_1282_NULL));
    // The claim will overwrite last, so the open query is kept to be answered afterwards.
    const Request query = last;
    top().get("btn_get").click();
    // This answer still lists 5 as claimable. The claim sent before it must win all the same.
    arrive(query.id, list, 0, query.uuid, query.cross);
    ASSERT_TRUE(takeSent(C_1283_IdMsg));
    reply(0);
    EXPECT_TRUE(top().get("img_get").visible());
}

TEST_F(Achievements, HiddenAndUnknownOnesAreLeftOut) {
    enterGame();
    open("Panel_chengjiu");
    ASSERT_TRUE(takeSent(C_1282_NULL));
    List list;
    // Of these three ids only 5 may become a row, so there is no second text.
    for (const char* id : {"7", "900", "5"}) list.push({{"strValue", id}, {"intValue", 1}});
    reply(0, {{"list", list}});
    step(0.6);
    EXPECT_EQ(textOf("txt_chengjiuneirong"), "拥有20个好友");
    EXPECT_FALSE(shown("txt_chengjiuneirong", 2));
}

TEST_F(Achievements, ARiseThatIsAnsweredAfterClosingCounts) {
    enterGame();
    net().setAchieveLevel(99);
    open("Panel_chengjiu", {{"tab", 2}});
    tap("btn_duihuan");
    shut("Panel_chengjiu");
    ASSERT_TRUE(takeSent(C_1285_NULL));
    // The new level, then the points that are left.
    reply(0, {{"intValue", 100}, {"intValue2", 7}});

    open("Panel_chengjiu", {{"tab", 2}});
    EXPECT_EQ(textOf("txt_jifen"), "成就点：7");
    EXPECT_EQ(textOf("txt_now_value_0"), "6975-13950");
    EXPECT_TRUE(shown("img_maxlv"));
    EXPECT_FALSE(shown("btn_duihuan"));
}
