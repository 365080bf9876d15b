// The floors of the demon king's palace.
#include "client_test.h"
#include "join_event.h"

namespace {

using Palace = ClientTest;

// The time is in milliseconds and is rounded up to full seconds: 5400500 is 5400.5 seconds and
// shows as 01:30:01. A boss message shows its count in phase 0 and a word for the state in phases
// 1 and 2.
TEST_F(Palace, TheTrackerFollowsFloorBossesAndTime) {
    enterGame();
    open("Panel_lord_tab");
    push(S_1007_GetErenguStatusResp, {{"index", 3}, {"count", 4}, {"time", 5400500}, {"status", -1}});
    EXPECT_EQ(textOf("txt_left_time"), "01:30:01");
    EXPECT_EQ(textOf("txt_num"), "0/3");
    for (auto [phase, text] : {std::pair{0, "2"}, {1, "(已刷新)"}, {2, "(已死亡)"}}) {
        push(S_1010_Int2IdMsg, {{"intValue", 2}, {"intValue2", phase}});
        EXPECT_EQ(textOf("txt_left_boss"), text);
    }
    push(S_1007_GetErenguStatusResp, {{"index", 11}, {"time", 1000}});
    EXPECT_EQ(textOf("txt_floor"), "3") << "an unknown floor is ignored";
    // Floor 10 has its own view, with the skill text instead of the way onward, the token count
    // and the reward.
    push(S_1007_GetErenguStatusResp, {{"index", 10}, {"time", 1000}});
    EXPECT_TRUE(shown("txt_skill"));
    for (const char* part : {"btn_next", "txt_num", "txt_reward"}) EXPECT_FALSE(shown(part)) << part;
}

TEST_F(Palace, MultipleRewardsNeedAnUnclaimedFloorAndTheHighestAVip) {
    enterGame();
    open("Panel_lord_next");
    EXPECT_TRUE(shown("btn_enter_2"));
    EXPECT_FALSE(shown("btn_enter_3"));
    takeSent(C_1007_NULL);
    // The list holds the maps whose reward was taken today. With the current map in it, the
    // multiple reward is no longer offered, but going on for nothing extra stays possible.
    reply(0, {{"index", 1}, {"list", List{Record{{"strValue", net().mCurMapId}}}}});
    EXPECT_EQ(textOf("txt_reward"), "本层奖励今日已领取");
    EXPECT_FALSE(shown("btn_enter_2"));
    tap("btn_enter_1");
    EXPECT_SENT(C_1009_IntIdMsg, {{"intValue", 1}});
}

// The text in txt_num is the tokens held against those the next floor needs. A kill raises 12 to
// 13 and lowers the bosses left from 6 to 5. Moving on costs the one token that floor 1 asks for,
// which leaves 12, now against the 2 of floor 2. The fivefold reward costs 280 diamonds besides.
TEST_F(Palace, TheVeteranEntersWalksToTheNpcAndPaysForTheFivefoldReward) {
    enterAsVeteran();
    server.run(R"([["do", "gmevents"]])");
    step(1);
    LayerManager::close("Panel_activity_open");
    openCalendar();
    joinEvent("魔王殿");
    Player::until("the entry dialog", [] { return bool(shown("btn_enter")); });
    step(1);
    tap("btn_enter");
    step(3);
    EXPECT_EQ(textOf("txt_num"), "12/1");
    EXPECT_EQ(textOf("txt_left_boss"), "6");
    server.run(R"([["emit", "kill", "${sight.monsters[6]}"]])");
    // The token reaches the client some time after the kill, so the test waits for the number and
    // not for a fixed time.
    Player::until("its token", [] { return textOf("txt_num") == "13/1"; });
    EXPECT_EQ(textOf("txt_left_boss"), "5");
    double diamonds = net().getDiamond();
    tap("btn_next");
    Player::until("the NPC's dialog", [] { return bool(shown("btn_enter_3")); });
    step(1);
    tap("btn_enter_3");
    step(3);
    EXPECT_EQ(net().getDiamond(), diamonds - 280);
    EXPECT_EQ(textOf("txt_floor"), "2");
    EXPECT_EQ(textOf("txt_num"), "12/2");
    tap("btn_tuichu");
    confirm();
    step(3);
    EXPECT_FALSE(isOpen("Panel_lord_tab"));
}

}  // namespace
