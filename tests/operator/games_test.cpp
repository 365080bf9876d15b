// The pages of the games event.
#include "core/clock.h"
#include "operator/operator_test.h"

namespace {

// Plays the games pages: dice, wheels, eggs, calendars and sign-ins. Some tests use a live server
// state; the others send the rows, press a button and answer the claim with an outcome. A draw
// then runs on the game's clock, so step() has to move time on before its end can be seen, and the
// prize is held until then or until the page is left. The same clock carries pages past midnight
// or the end of an event, where rows already on the screen are out of date.
class OperatorGamesTest : public OperatorTest {
protected:
    // Gives equal rows in the number a board needs; status is the one field that a test opens for
    // drawing.
    static Value prizes(int count, int status = 0) {
        Value rows = List{};
        for (int row = 0; row < count; ++row)
            rows.push({{"itemList", items("I2600001", 10)}, {"status", status}, {"para", "0:0"}, {"counter", 0}, {"timeStamp", -1}});
        return rows;
    }
};

TEST_F(OperatorGamesTest, TheVeteranThrowsTheDieAndPokesThroughARound) {
    enter();
    walkToEvent("33_1");
    const Vec2 start = shown("pet_node_effect").position();
    press("img_result");
    EXPECT_TRUE(isPrizeHeld());
    step(0.4);
    // A second press while the piece is still moving; the prize must be released and the piece
    // must have left its start all the same.
    press("img_result");
    step(5);
    EXPECT_FALSE(isPrizeHeld());
    EXPECT_NE(shown("pet_node_effect").position(), start);
    EXPECT_NE(textOf("txt_times").find(">11<"), std::string::npos);

    chooseTab("神秘宝藏");
    for (int poke = 1; poke <= 3; ++poke) {
        EXPECT_FALSE(shown("btn_get").touchable());
        press("list_item", poke);
    }
    EXPECT_TRUE(shown("txt_cost"));
    press("btn_get");
    EXPECT_EQ(textOf("txt_round"), "第2/3轮大奖");
    EXPECT_FALSE(cell(1, "list_item").get("icon").visible());
}

TEST_F(OperatorGamesTest, ThePriceShowsOnceAServerWithoutZerosTellsOfNoFreePoke) {
    openPage("38", List{});
    push(S_1321_SmbzRsep, {{"id", "I2600001"}, {"leftCount", 1}, {"count", 1}, {"counter", 3}, {"gold", 100}});
    step();
    EXPECT_FALSE(shown("txt_cost"));
    // An empty message stands for a server that leaves out fields with the value zero. The page
    // must read the absent number as no free poke and not keep the 1 it heard before.
    push(S_2279_SmbzTaskResp, Record{});
    step();
    EXPECT_TRUE(shown("txt_cost"));
}

TEST_F(OperatorGamesTest, ActivenessEarnsNoMoreTurnsThanThereArePrizes) {
    enter();
    server.run(R"([["set", "attr_huoyuedu", 1000]])");
    walkToEvent("33_1");
    chooseTab("活跃转盘");
    EXPECT_NE(textOf("txt_times").find(">11<"), std::string::npos) << textOf("txt_times");
}

TEST_F(OperatorGamesTest, APrizeIsHandedOutWhenThePageIsLeftDuringItsDraw) {
    enter();
    walkToEvent("33_1");
    for (auto [title, button] : {std::pair{"活跃转盘", "btn_start"}, {"消费转盘", "btn_start"}, {"灵宠夺宝", "img_result"}}) {
        chooseTab(title);
        press(button);
        EXPECT_TRUE(isPrizeHeld()) << title;
        // Leaves the page in the middle of its draw. The prize must be handed out at once, because
        // the animation that would have released it is gone.
        chooseTab("砸金蛋");
        EXPECT_FALSE(isPrizeHeld()) << title;
    }
}

TEST_F(OperatorGamesTest, AnOutcomeOffTheBoardStartsNothingAndThePageAsksAgain) {
    enterUnserved();
    struct Case { const char *chrId, *button; int rows; };
    const Case cases[]{
        {"1", "btn_start", 12},
        {"65", "btn_start", 9},
        {"70", "img_open", 8},
        {"84", "img_result", 25},
    };
    for (const auto& each : cases) {
        const std::string event = std::string("event") + each.chrId;       // a request that waits is not sent again
        openTabs(List{tab(event.c_str(), each.chrId)});
        sendContent(event.c_str(), each.chrId, prizes(each.rows, 1), {{"templateId", "2"}});
        sent.clear();
        press(each.button);
        // Outcome 40 is beyond the largest board here, which has 25 rows. The page must not run a
        // light or a piece towards it; it asks for its content again and sends no claim until that
        // comes.
        answerClaim(0, {{"intValue", 40}});
        press(each.button);
        EXPECT_FALSE(claimSent()) << each.chrId;
        EXPECT_EQ(asked(), event) << each.chrId;
        shut("Panel_qdhd_base");
    }
}

TEST_F(OperatorGamesTest, TheLightRunsThreeRoundsAndNoSecondDrawStartsMeanwhile) {
    openPage("1", prizes(12), {{"templateId", "2"}});
    press("btn_start");
    answerClaim(0, {{"intValue", 4}});
    step(3);
    EXPECT_FALSE(shown("btn_start").touchable());
    press(shown("btn_start"));
    EXPECT_FALSE(claimSent());
    step(0.5);
    // At 3 seconds the light was still running and the button dead. Half a second later it rests
    // on item_4, the outcome as answered, and a new draw may start.
    EXPECT_TRUE(shown("item_4").get("img_select").visible());
    press("btn_start");
    EXPECT_TRUE(claimSent());
}

TEST_F(OperatorGamesTest, AnyEggUsesTheNextSmashAndTheNearestThresholdIsToldOf) {
    auto egg = [](const char* para) {
        return Record{{"itemList", items("I3100003", 100)}, {"para", para}, {"counter", 150}, {"timeStamp", -1}, {"status", 0}};
    };
    // With a counter of 150 only the threshold of 100 is reached, so there is one smash, and the
    // third egg may use it. After that the nearest threshold is 400, although 900 stands before it
    // in the list: 400 - 150 = 250.
    openPage("70", List{egg("100:0"), egg("900:0"), egg("400:0")});
    press("img_open", 3);
    EXPECT_EQ(claimSent()["intValue"], 2);
    answerClaim(0, {{"intValue", 1}});
    step(1);
    EXPECT_TRUE(cell(3).get("img_close").visible());
    press("img_open", 1);
    EXPECT_FALSE(claimSent());
    EXPECT_EQ(told(), "再消费250钻石可获得一次机会");
}

TEST_F(OperatorGamesTest, AMadeUpDayIsStampedWhicheverDayShowsByThen) {
    auto day = [](int status) { return Record{{"status", status}, {"para", "1:50"}}; };
    openPage("63", List{day(3), day(1), day(0), day(0), day(0)});
    EXPECT_FALSE(shown("lay_day").get("btn_get").visible());
    press("btn_buqian");
    EXPECT_EQ(promptText(), "是否花费50钻石补签？");
    confirm();
    EXPECT_EQ(claimSent()["intValue"], 0);
    Node days = shown("img_wk").parent().parent();
    // The second day is chosen before the answer comes. The claim was for day 0, so the day on
    // view must not be marked as claimed, while the mark for a missed day must go from the row of
    // days.
    press(shown("img_wk", 2).parent());
    answerClaim();
    EXPECT_FALSE(shown("lay_day").get("img_get").visible());
    EXPECT_FALSE(days.get("img_bq").visible());
}

TEST_F(OperatorGamesTest, ADayThatMidnightHasMadeAMissedOneIsNotPaidForUnasked) {
    enterUnserved();
    for (const char* chrId : {"10", "63", "122"}) {
        const std::string event = std::string("event") + chrId;
        const Value today = Record{{"status", 1}, {"para", "1:50"}};
        openTabs(List{tab(event.c_str(), chrId)});
        setClockBeforeMidnight(2);
        sendContent(event.c_str(), chrId, List{today, Record{}, Record{}, Record{}});
        // Midnight passes with the old rows still on the screen. Today's row has become a missed
        // day, which would cost 50 diamonds, so the press may only ask for fresh content. Once
        // that has come, the same button claims again.
        step(3);
        sent.clear();
        press("btn_get");
        EXPECT_FALSE(claimSent()) << chrId;
        EXPECT_EQ(asked(), event) << chrId;
        sendContent(event.c_str(), chrId, List{today, Record{}, Record{}, Record{}});
        press("btn_get");
        EXPECT_TRUE(claimSent()) << chrId;
        shut("Panel_qdhd_base");
    }
}

TEST_F(OperatorGamesTest, APurchaseReachesAMilestoneThatIsClaimedByItsOwnPosition) {
    const Value milestone = Record{{"para", "1:0"}, {"counter", 0}, {"status", 0}};
    const Value goods = Record{{"itemList", items("I2600001")}, {"para", "5"}, {"status", 1}, {"count", 0}, {"playersurpluscount", 1}};
    openPage("66", List{milestone, goods});
    press(cell(1, "left_list").get("btn_buy"));
    // The goods are row 1 and the milestone is row 0, although each stands first in its own part
    // of the page. One purchase lifts the milestone from 0 to the 1 it needs and also sells the
    // goods out.
    EXPECT_EQ(claimSent()["intValue"], 1);
    answerClaim();
    EXPECT_FALSE(cell(1, "left_list").get("btn_buy").touchable());
    press("btn_get");
    EXPECT_EQ(claimSent()["intValue"], 0);
    answerClaim();
    EXPECT_FALSE(tabHasDot(1));
}

TEST_F(OperatorGamesTest, RedPacketsCostATicketEachAndANewBoardFollowsTheLast) {
    enter();
    walkToEvent("33_1");
    chooseTab("红包来了");
    const int tickets = held("I2208001");
    press("list", 1);
    EXPECT_TRUE(cell(1).get("icon").visible());
    EXPECT_EQ(textOf("txt_count"), std::to_string(tickets - 1));
    press("btn_10");
    // One ticket went on the single packet and six more on those still closed, so seven are gone
    // in all.
    EXPECT_EQ(textOf("txt_count"), std::to_string(tickets - 7));
    EXPECT_TRUE(cell(8).get("icon").visible());
    step(3);
    EXPECT_FALSE(cell(8).get("icon").visible());
    press("txt_goto");
    EXPECT_EQ(textOf("txt_event"), "欢乐购");
}

TEST_F(OperatorGamesTest, AHuntRewardIsClaimedWithoutACountAndLeavesTheTabsDot) {
    openPage("95", List{Record{{"para", "10"}, {"counter", 12}, {"status", 1}}});
    press("btn_get");
    EXPECT_SENT(C_1354_Int2Str2Msg, {{"strValue", "a"}, {"intValue", 0}, {"intValue2", 0}});
    answerClaim();
    EXPECT_TRUE(cell(1, "listview").get("img_get").visible());
    EXPECT_TRUE(tabHasDot(1));
}

TEST_F(OperatorGamesTest, TheEndOfThePokingClosesTheWindowFromAnotherTab) {
    enterUnserved();
    openTabs(List{tab("a", "38"), tab("b", "55")});
    // The end is given in milliseconds, 3 seconds from now. The page that knows it is no longer on
    // view when it comes, yet the whole window must close.
    sendContent("a", "38", List{}, {{"desc", "0#" + numberText(net().getServerTime() + 3000) + "^^"}});
    press("list_type", 2);
    step(4);
    EXPECT_FALSE(isOpen("Panel_qdhd_base"));
}

// Gives the month and day, without a year, of a day counted from the server's today; negative
// numbers lie in the past. For example, if today is 3-12 in a common year, -2 gives 3-10 and 360
// gives 3-7.
std::string dateIn(int days) {
    const Clock::Date date = Clock::localDate(static_cast<int64_t>(net().getServerTimeSecond()) + days * 86'400);
    return std::to_string(date.month) + "-" + std::to_string(date.day);
}

TEST_F(OperatorGamesTest, ACalendarEntryAcrossNewYearRuns) {
    enterUnserved();
    openTabs(List{tab("a", "64"), tab("12", "55")});
    // Without years the end can read as earlier than the start, as in 3-10 to 3-7, and the entry
    // must still count as running today. The last part, 12, is the id of the tab that the entry
    // leads to.
    sendContent("a", "64", List{Record{{"conditoDesc", dateIn(-2) + "," + dateIn(360) + "^全年^12"}}});
    EXPECT_TRUE(cell(1, "list_top").get("img_light").visible());
    sent.clear();
    press("list_top", 1);
    EXPECT_EQ(asked(), "12");
}

TEST_F(OperatorGamesTest, TheMembersSignInShowsTodayAndClaimsByThePlaceInTheWholeList) {
    openPage("87", List{});
    auto day = [](int days) { return Record{{"para", dateIn(days) + ":1"}, {"status", 1}}; };
    sendContent("a", "87", List{day(-1), day(0), day(1)});
    // Yesterday and tomorrow are not shown, so today stands in cell 1. The claim must still carry
    // 1, its place among all three rows counted from 0.
    EXPECT_FALSE(cell(2));
    press("btn_get");
    EXPECT_EQ(claimSent()["intValue"], 1);
    answerClaim();
    EXPECT_FALSE(tabHasDot(1));
}

}  // namespace
