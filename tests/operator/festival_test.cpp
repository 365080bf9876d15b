// The pages of the festival, the treasury and the packs.
#include "app/UserConfig.h"
#include "engine/input.h"
#include "operator/operator_test.h"

namespace {

using FestivalTest = OperatorTest;

// Checks that a page keeps to the row a player meant, even when goods, days or cards change
// between the press and the answer. Two tests play against a server with a state of its own; the
// others send rows by hand, press, read the claim and answer it. An answer carries no new rows, so
// the page itself must mark the row it sent, count the purchase and sort again. claimSent() hands
// out a claim once, so a second call shows whether another one followed.
TEST_F(FestivalTest, TheVeteranSignsInBuysFlipsAndClaimsAPack) {
    enter();
    claimFirstRowOf("11_1");

    chooseTab("无限欢乐购");
    const double diamonds = net().getDiamond();
    press(cell(1).get("btn_buy"));
    type("edit_count", "3");
    press("btn_goumai");
    EXPECT_EQ(net().getDiamond(), diamonds - 300);

    chooseTab("活跃挑战");
    press("前往参与");
    press("btn_10");
    for (int card = 1; card <= 8; ++card) EXPECT_FALSE(cell(card, "list_left").get("img_back").visible()) << card;
    step(3);
    EXPECT_TRUE(cell(1, "list_left").get("img_back").visible());

    chooseTab("称号直购");
    EXPECT_TRUE(shown("img_get")) << "he has the title";
    // Takes the title away and reopens the row on the server. The page is then left and chosen
    // again, so that it shows the new state.
    server.run(R"([["set", "player.title", []], ["set", "operator.pages.t56.rows[1].status", 0]])");
    chooseTab("活跃挑战");
    chooseTab("称号直购");
    EXPECT_EQ(textIn(shown("btn_buy"), "txt_cost"), "68元");
    press("btn_buy");
    EXPECT_EQ(textIn(shown("btn_buy"), "txt_cost"), "领取");
    press("btn_buy");
    EXPECT_TRUE(shown("img_get"));
    EXPECT_EQ(held("I2901031"), 1);
}

TEST_F(FestivalTest, ADialogThatMidnightHasOutdatedBuysNothingOfTheNewGoods) {
    auto goods = [](const char* id, const char* price) {
        return List{Record{{"itemList", items(id)}, {"para", price}, {"count", 0}, {"playersurpluscount", 9}}};
    };
    openPage("20", goods("I2600001", "5"));
    // The dialog is opened on the goods then in the list, and new content arrives before the
    // purchase is confirmed. The first round sends the same goods again, so the purchase goes
    // through; the second swaps in others at 500, which the player never agreed to.
    for (auto [id, price, isStillThere] : {std::tuple{"I2600001", "5", true}, {"I2604001", "500", false}}) {
        press(cell(1).get("btn_buy"));
        sendContent("a", "20", goods(id, price));
        press("btn_goumai");
        EXPECT_EQ(bool(claimSent()), isStillThere) << id;
        if (isStillThere) answerClaim();
    }
}

TEST_F(FestivalTest, ASignInReplyStampsTheRowThatWasSent) {
    Value rows = List{};
    for (int row = 0; row < 8; ++row) rows.push({{"conditoDesc", "签到"}, {"status", 1}});
    enterUnserved();
    openTabs(List{tab("a", "39")});
    sendContent("a", "39", rows, {{"desc", numberText(net().getServerTime() - 2.5 * 86'400'000) + "#0^^"}});
    press("btn_day_2");
    EXPECT_EQ(told(), "该日签到已结束");

    // There are two rows a day and the event is in its third, so this is row 2 * 2 + 1 = 5. The
    // answer comes while day 4 is shown, whose second row must stay unmarked.
    press(cell(2).get("btn_get"));
    EXPECT_EQ(claimSent()["intValue"], 5);
    press("btn_day_4");
    answerClaim();
    EXPECT_FALSE(cell(2).get("img_get").visible());
    press("btn_day_3");
    EXPECT_TRUE(cell(2).get("img_get").visible());
}

TEST_F(FestivalTest, AMissedDaysGiftHasNoDotAndComesWhenTheEventEnds) {
    enter();
    // The mailbox is emptied because a letter is later read by its index. Starting two days back
    // leaves missed days behind the one claimed here.
    server.run(R"([["set", "mail.box", []], ["set", "operator.events['11_1'].from", "${day - 2}"], ["emit", "midnight"]])");
    walkToEvent("11_1");
    press(cell(1).get("btn_get"));
    step(2);
    EXPECT_FALSE(tabHasDot(1));
    server.run(R"([["do", "post what is unclaimed", {"tabs": ["t39"], "isOver": 1}]])");
    EXPECT_EQ(server.state()["mail"]["box"][1]["items"][1]["id"], "I2604001");
}

TEST_F(FestivalTest, AClaimedRechargeTierLeadsNowhere) {
    openPage("40", List{Record{{"status", 2}}, Record{{"status", 0}}});
    EXPECT_FALSE(shown("btn_buy_1").touchable());
    EXPECT_TRUE(shown("btn_buy_2").touchable());
}

TEST_F(FestivalTest, TheFundRoundsHalvesUpAndStopsAtItsCap) {
    openPage("25", List{});
    // At a rate of 1.5, 101 gives 151.5, which rounds up to 152, while 400 gives 600 and is cut to
    // the cap of 500.
    for (auto [counter, paid] : {std::pair{101, "152"}, {400, "500"}}) {
        sendContent("a", "25", List{Record{{"para", "500:1.5"}, {"counter", counter}}});
        EXPECT_EQ(textOf("txt_num"), paid);
    }
}

TEST_F(FestivalTest, TheMakeUpShopCountsByItselfAndSellsOut) {
    openPage("24", List{Record{{"itemList", items("I2600001")}, {"para", "5"}, {"count", 2}, {"playersurpluscount", 3}}});
    press(cell(1).get("btn_buy"));
    answerClaim();
    EXPECT_TRUE(cell(1).get("img_buy").visible());
    EXPECT_EQ(asked(), "");
}

TEST_F(FestivalTest, TheFirstPurchasePriceIsPaidOnce) {
    openPage("116", List{Record{{"itemList", items("I2600001")}, {"para", "50:5"}, {"count", 0}, {"playersurpluscount", 2}}});
    press(cell(1).get("btn_buy"));
    press(cell(1).get("btn_buy"));
    EXPECT_TRUE(claimSent());
    EXPECT_FALSE(claimSent());
    EXPECT_FALSE(cell(1).get("img_huajiaxian_sgs").visible());
    answerClaim();
    EXPECT_TRUE(cell(1).get("img_huajiaxian_sgs").visible());
}

TEST_F(FestivalTest, AnExchangeThatSellsOutGoesToTheEnd) {
    auto offer = [](const char* cost, int count) { return Record{{"para", cost}, {"count", count}, {"playersurpluscount", 3}}; };
    openPage("118", List{offer("I2212004,1", 2), offer("I2214001,999", 0)});
    EXPECT_EQ(textOf("txt_score"), "40");
    press(cell(1).get("btn_get"));
    answerClaim();
    EXPECT_TRUE(cell(2).get("img_get").visible());
    // The score follows the currency of the row that now leads, here I2214001, since the sold-out
    // offer has sunk to the second cell.
    EXPECT_EQ(textOf("txt_score"), std::to_string(held("I2214001")));
    EXPECT_FALSE(cell(1).get("btn_get").touchable());
}

TEST_F(FestivalTest, TheSecondHalfOfADoubleTapDoesNotExchangeTheRowThatMovesUp) {
    auto offer = [](int count) { return Record{{"para", "I2212004,1"}, {"count", count}, {"playersurpluscount", 3}}; };
    openPage("118", List{offer(2), offer(0)});
    // The taps go to a fixed place and not to a button, because the answer moves another row under
    // the finger. That row must ignore taps at first and accept them half a second later.
    const Vec2 place = cell(1).get("btn_get").worldBox().centre();
    Input::tap(place);
    answerClaim();
    Input::tap(place);
    EXPECT_FALSE(claimSent());
    step(0.5);
    Input::tap(place);
    EXPECT_EQ(claimSent()["intValue"], 1);
}

// Builds a board from its faces, where -1 is a covered card. Each card carries a counter of 9 and
// a count of 0, so nine flips are left.
Value board(std::initializer_list<int> faces) {
    Value cards = List{};
    for (int face : faces) cards.push({{"itemList", items("I2600001")}, {"timeStamp", face}, {"counter", 9}, {"count", 0}});
    return cards;
}

TEST_F(FestivalTest, FlippingAllTurnsOnlyCoveredCardsAndThenWaitsForANewBoard) {
    openPage("115", board({0, -1, 99, 3, -1, 5, 6, -1}));
    EXPECT_FALSE(cell(3, "list_left").get("icon").visible());
    press("check_ani");
    EXPECT_EQ(UserConfig::getConf("bbly_jxmh"), 1);
    press("btn_10");
    // The claim names the board size, 8, but only the three cards at -1 are turned and paid for: 9
    // - 3 = 6. Faces outside the board, such as 99 and the answered -5, must show no icon.
    EXPECT_EQ(claimSent()["intValue2"], 8);
    answerClaim(0, {{"strValue", "7,1,2,3,-5,5,6,0"}});
    EXPECT_EQ(textOf("txt_times"), "剩余翻牌次数：<font color='#00FF00'>6</font>");
    EXPECT_TRUE(cell(2, "list_left").get("icon").visible());
    EXPECT_FALSE(cell(5, "list_left").get("icon").visible());

    press(cell(1, "list_left"));
    EXPECT_FALSE(claimSent());
    step(0.5);
    EXPECT_EQ(asked(), "a");
    sendContent("a", "115", board({0, 1, 2, 3, 4, 5, 6, 7}));
    press("btn_1");
    EXPECT_FALSE(claimSent());
}

TEST_F(FestivalTest, TheVaultClaimsByTheServersPositions) {
    auto stage = [](int status) { return Record{{"conditoDesc", "1"}, {"status", status}, {"para", "900:0:50"}, {"counter", 200}}; };
    const Value dropped = Record{{"conditoDesc", "7"}, {"status", 0}};
    const Value reward = Record{{"conditoDesc", "2"}, {"status", 1}, {"para", "100"}};
    openPage("117", List{stage(2), dropped, stage(2), stage(1), stage(0), stage(0), reward});
    EXPECT_EQ(textOf("txt_recharge_num"), "700");
    // Three of the five stages have status 1 or 2, so the bar is 3/5 full. The row with "7" is not
    // a stage, yet it keeps its place in the count, which makes the reward row 6 and the open
    // stage row 3.
    EXPECT_FLOAT_EQ(shown("panel_bar").height(), 230 * 3 / 5.f);

    press(cell(1).get("btn_get"));
    EXPECT_EQ(claimSent()["intValue"], 6);
    answerClaim();
    EXPECT_TRUE(tabHasDot(1));
    press(shown("lay_stage").get("btn_get"));
    EXPECT_TRUE(claimSent().same(Record{{"strValue", "a"}, {"intValue", 3}}));
    answerClaim();
    EXPECT_EQ(asked(), "a");

    sendContent("a", "117", List{reward});
    EXPECT_FALSE(shown("lay_stage").get("btn_get").visible());
}

TEST_F(FestivalTest, ARowThatTheVaultDropsKeepsNoDotAlight) {
    openPage("117", List{Record{{"conditoDesc", "7"}, {"status", 1}}, Record{{"conditoDesc", "2"}, {"status", 1}, {"para", "100"}}});
    press(cell(1).get("btn_get"));
    answerClaim();
    // The row with "7" has status 1 but no button on the page. If it counted, the player could
    // never put the dot out.
    EXPECT_FALSE(tabHasDot(1));
}

TEST_F(FestivalTest, APackWithoutItsGoodsIsNotForSale) {
    openPage("57", List{Record{{"para", "987654"}, {"status", 0}}});
    EXPECT_FALSE(shown("btn_buy"));
}

}  // namespace
