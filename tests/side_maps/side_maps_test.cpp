// The treasure caves, the gambler and the false king's city.
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/myutil/commands.h"
#include "play_test.h"

using SideMaps = PlayTest;

TEST_F(SideMaps, TheCaveMarksWhatWasTakenAndPricesTheNext) {
    goTo("m80103");
    hold("I2203001", 15);
    EXPECT_EQ(textOf("txt_itemnum"), "免费");
    Record stone{{"strValue", "I2600001"}};
    // The count is the number of the next search, so 4 comes with three rewards. The three are the
    // same stone, but two cells are marked, the first and the sixth: a reward without a cell left
    // for it adds no mark.
    push(S_1506_OpenItemCountResp, {{"count", 4}, {"list", List{stone, stone, stone}}});
    EXPECT_EQ(textOf("txt_itemnum"), "15/16");
    std::string marks;
    for (int cell = 1; cell <= rowsOf("item_list"); ++cell) marks += rowOf("item_list", cell).get("img_get").visible() ? "x" : ".";
    EXPECT_EQ(marks, "x....x...");

    // With 15 held, the wish is for what is missing: the fifth search costs 24, so 9 are to be
    // bought, and the second costs 16, so 1.
    for (auto [count, wish] : {std::pair(5, "I2203001*9"), {2, "I2203001*1"}}) {
        push(S_1506_OpenItemCountResp, {{"count", count}});
        net().dispatchEvent(EVENT_COLLECT_REXP, {{"result", -1}});
        EXPECT_EQ(wishToBuy(), wish);
    }
    // There are nine cells, so a tenth search does not exist and the button goes.
    push(S_1506_OpenItemCountResp, {{"count", 10}});
    EXPECT_TRUE(shown("txt_empty"));
    EXPECT_FALSE(shown("btn_search"));
}

TEST_F(SideMaps, TheCaveKnowsItsPriceAfterALineThatWasLostWithACollection) {
    goTo("m80103");
    hold("I2203001", 30);
    // Changed on the server behind the client's back. Four taken make the next search the fifth,
    // hence the price of 24 after the map is entered again.
    server.run(R"([["set", "sideMaps.taken", 4]])");
    enterMapAgain();
    EXPECT_EQ(textOf("txt_itemnum"), "30/24");
}

TEST_F(SideMaps, TheCaveIsSearchedInThePracticeGame) {
    goTo("m80101");
    serve();
    tap("btn_search");
    Player::until("the first reward", [] { return textOf("txt_itemnum") != "免费"; });
    EXPECT_TRUE(rowOf("item_list", 1).get("img_get").visible());
}

TEST_F(SideMaps, TheGamblerIsSummonedAtTheGemDungeonAndPlaysForHisFee) {
    MyUtil::clickTaskAction(List{"flynpc", "N1020111"});
    awaitOpen("Panel_gemmap");
    tap("btn_zh");
    awaitOpen("Panel_bet");
    const double diamonds = net().getDiamond();
    tap("btn_caiquan");
    step(2.5);
    EXPECT_TRUE(shown("img_jieguo"));
    EXPECT_EQ(net().getDiamond(), diamonds - 20);
}

TEST_F(SideMaps, TheGamblersHandFollowsFromTheOutcome) {
    // From here the test itself answers, so that it can choose the outcomes.
    serve(false);
    show("Panel_bet");
    struct Case { const char *choice, *letter; int outcome; const char* gambler; };
    // Choice and outcome move on together (a with 0, b with 1, c with 2), so the gambler's picture
    // stays the same. The unknown outcome 7 has no picture to compare, but its cost must still
    // appear. Outcome 2 leaves the button untouchable, so that case has to be the last.
    const Case cases[]{
        {"img_choice1", "a", 0, "gem_shitou.png"},
        {"img_choice2", "b", 1, "gem_shitou.png"},
        {"img_choice1", "a", 7, ""},
        {"img_choice3", "c", 2, "gem_shitou.png"},
    };
    for (const Case& c : cases) {
        tap(c.choice);
        tap("btn_caiquan");
        EXPECT_SENT(C_1115_IdMsg, {{"strValue", c.letter}});
        // The cost differs from case to case, so that a text left from the round before is
        // noticed.
        reply(0, {{"intValue", c.outcome}, {"intValue2", 40 + c.outcome}});
        step(2.3);
        if (*c.gambler) EXPECT_EQ(shown("img_chuzhao2").as<Image>().picture(), c.gambler);
        EXPECT_EQ(textOf("txt_costvalue"), std::to_string(40 + c.outcome));
        EXPECT_EQ(shown("btn_caiquan").touchable(), c.outcome != 2);
    }
}

TEST_F(SideMaps, TheFalseKingsCityIsLeftWhenTheMainTaskIsDone) {
    goTo("m81004");
    step(2);
    EXPECT_TRUE(MainRole::_autoFight);
    // The wait after the event is long enough for the departure to be sent, which gives the check
    // after the branch task its meaning.
    auto complete = [](int type) {
        net().dispatchEvent(EVENT_TASK_CHANGE, {{"task", Record{{"type", type}}}, {"data", Record{{"status", Const::TASK_STATE_COMPLETE}}}});
        step(6.2);
    };
    complete(Const::TASK_BRANCH);
    EXPECT_NOT_SENT(C_161_IdMsg);
    complete(Const::TASK_MAINLINE);
    EXPECT_SENT(C_161_IdMsg, {{"strValue", "m81004"}});
    EXPECT_FALSE(isOpen("Panel_falseking"));
}

TEST_F(SideMaps, TheFalseKingDoesNotOutliveItsMap) {
    goTo("m81004");
    // Without this the last check would also pass if the window had never opened.
    ASSERT_TRUE(isOpen("Panel_falseking"));
    goTo("m10101");
    EXPECT_FALSE(isOpen("Panel_falseking"));
}
