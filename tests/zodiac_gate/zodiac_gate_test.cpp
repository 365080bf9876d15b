/*
 * Tests the gate's panel through the answers pushed to it, and its hunt and recharge rewards
 * through a running server. The fixture turns serving off and opens the panel, so the panel tests
 * decide themselves what it is told and when. The last two tests turn serving on again and read
 * the outcome from the player's values and the server's state.
 */
#include "app/manager/config/boss.h"
#include "core/search.h"
#include "play_test.h"
#include "practice/ways.h"

namespace {

class ZodiacGate : public PlayTest {
protected:
    ZodiacGate() {
        serve(false);
        Player::tapTopButton("生肖守护");
        // Takes the request made by opening out of the sent messages, so that later checks meet
        // new ones.
        takeSent(C_3014_IntIdMsg);
    }
    // One test sets the goal in the shared constants to 0; loading them again keeps that from the
    // tests that follow.
    ~ZodiacGate() override { GameConfigManager::gameSxConst.load(); }

    void tell(int count, int status, int time = 60000, const Value& bosses = List{}) {
        push(S_3014_KaiMenOpenBuilder, {{"count", count}, {"status", status}, {"time", time}, {"tasklist", bosses}});
    }
};

}  // namespace

TEST_F(ZodiacGate, IsHiddenUntilItsFirstAnswerAndClosesWithoutOne) {
    EXPECT_FALSE(shown("panel_top"));
    reply(-1);
    EXPECT_FALSE(isOpen("Panel_sx_kaimen"));
}

TEST_F(ZodiacGate, TheBarGivesWayOnlyBeyondTheGoal) {
    // Exactly 1000 fills the bar but leaves the button in place; the tips take over at 1001 with
    // status 1.
    tell(1000, 0);
    EXPECT_EQ(shown("lay_jindutiao").as<ProgressBar>().percent(), 100);
    EXPECT_TRUE(shown("btn_go"));
    tell(1001, 1);
    EXPECT_TRUE(shown("panel_tips"));
    EXPECT_FALSE(shown("panel_top") || shown("btn_go"));
    // A goal of 0 with a count of 0 would divide zero by zero; the bar has to show 0 percent.
    GameConfigManager::getGameSxConst("1").set("maxValue", 0);
    tell(0, 0);
    EXPECT_EQ(shown("lay_jindutiao").as<ProgressBar>().percent(), 0);
}

TEST_F(ZodiacGate, WhoHasRechargedIsNotAskedForTheSameAgain) {
    tell(640, 0);
    const std::string before = textOf("txt_desc_1");
    setValues({{Const::attr_todayrecharge_gold, 1}});
    EXPECT_NE(textOf("txt_desc_1"), before);
}

TEST_F(ZodiacGate, ListsTheBossesThatItKnows) {
    auto boss = [](int id, int killed) { return Record{{"intValue", id}, {"intValue2", killed}}; };
    // The unknown id 99 gets no row, so boss 2 moves up to the second one. Boss 1 is marked as
    // killed and its button can't be pressed.
    tell(1000, 1, 60000, List{boss(1, 1), boss(99, 0), boss(2, 0)});
    ASSERT_EQ(rowsOf("list_boss"), 2);
    EXPECT_FALSE(rowOf("list_boss", 1).get("btn").touchable());
    EXPECT_TRUE(rowOf("list_boss", 2).get("btn").touchable());
}

TEST_F(ZodiacGate, AsksAgainAtMostEveryFiveSeconds) {
    tell(1000, 1, 0);
    EXPECT_SENT(C_3014_IntIdMsg, {{"intValue", 0}});
    // The second expired time falls within five seconds of the first request and is held back, not
    // lost: nothing at 4.8 seconds, and at 5.2 it is sent without another push.
    tell(1000, 1, 0);
    step(4.8);
    EXPECT_NOT_SENT(C_3014_IntIdMsg);
    step(0.4);
    EXPECT_SENT(C_3014_IntIdMsg, {{"intValue", 0}});
}

TEST_F(ZodiacGate, ManyRewardsTakeTwoLines) {
    show("Panel_sx_reward");
    EXPECT_EQ(rowsOf("list_top"), 3);
    EXPECT_EQ(rowsOf("list_bottom"), 4);
}

TEST_F(ZodiacGate, TheHuntCountsItsBossesAndEndsWithAMail) {
    serve();
    server.run(R"~([["for", "boss in ['Mb0105', 'Mb0111', 'Mb0111']", [["emit", "kill", {"templateId": "${boss}"}]]]])~");
    step();
    EXPECT_EQ(net().getPlayerValue(Const::attr_sxsh_gongxian), 400 + 600) << "the third was felled before, and each counts once";
    server.run(R"([["emit", "midnight"]])");
    // Lists of the state count from 1, so the size is the index of the newest mail.
    const Value mails = server.state()["mail"]["box"];
    EXPECT_EQ(mails[mails.size()]["items"][1]["id"], "I2603001");
    EXPECT_EQ(server.state()["zodiacGate"]["felled"].size(), 0u);
}

TEST_F(ZodiacGate, WhoRechargesEnoughOpensItAndHasHisPart) {
    serve();
    server.run(R"([["do", "gmgate"], ["set", "mail.box", []]])");
    // Mails expected after each recharge of 6: the first is too little, the second brings the sum
    // to 12 and the mail, and the third brings no second one.
    for (const size_t mails : {0, 1, 1}) {
        server.run(R"([["do", "count recharge", {"rmb": 6}], ["emit", "recharge", {"goods": {"rmb": 6}}]])");
        step();
        EXPECT_EQ(entriesWith(server.state()["mail"]["box"], "title", "生肖之门奖励").size(), mails);
    }
}
