// The pages of the shop event.
#include "operator/operator_test.h"

namespace {

using OperatorShopsTest = OperatorTest;

// The coupon replaces the payment in points: the prompt names the price of 80, and after 用券 one
// coupon less is held.
TEST_F(OperatorShopsTest, TheVeteranUsesACouponAndBuysOutTheMysteryShop) {
    enter();
    walkToEvent("32_1");
    const int coupons = held("I2214001");
    press(cell(2).get("btn_buy"));
    EXPECT_NE(promptText().find("80积分"), std::string::npos);
    press("用券");
    EXPECT_EQ(textOf("txt_cost"), "1160");
    EXPECT_EQ(held("I2214001"), coupons - 1);

    chooseTab("神秘商城");
    // Five purchases leave the first offer marked as bought. The sixth buys the shop out, which
    // restocks it at once, so the first cell is for sale again.
    for (int offer = 1; offer <= 5; ++offer) press(cell(offer).get("btn_buy"));
    EXPECT_TRUE(cell(1).get("img_buy").visible());
    press(cell(6).get("btn_buy"));
    EXPECT_FALSE(cell(1).get("img_buy").visible());
}

// Each row names a host, the page to open in it, the text that shows the count and the item that
// is counted.
TEST_F(OperatorShopsTest, WhatThePlayerHoldsShowsAlsoWhenItComesAfterTheAnswer) {
    enter();
    for (const auto& [host, page, count, item] :
         {std::tuple{"Panel_qdhd_base", "33_1;73", "txt_count", "I2208001"},
          {"Panel_qdhd_base", "11_1;118", "txt_score", "I2212004"},
          {"Panel_flsxc_base", "6004,93", "txt_tips", "I2212012"},
          {"Panel_hqsd_base", "6006,120", "txt_num", "I2212014"}}) {
        show(host, page);
        // The goods arrive when the page is already filled. The number is right only if the page
        // follows the bag and does not keep the count from its first drawing.
        arrange(R"([["give", "%s,3"]])", {item});
        EXPECT_TRUE(says(count, std::to_string(held(item)))) << textOf(count);
        shut(host);
    }
}

// Claiming everything leaves 45 tokens and disables the claim button. The purchase from list_shop
// adds two, and the title must go to 47 without the page being opened again.
TEST_F(OperatorShopsTest, ThePassClaimsItsTasksAndFollowsTheTokensInTheBag) {
    enter();
    walkToEvent("32_1");
    chooseTab("千服战令");
    press("一键领取");
    EXPECT_EQ(textOf("txt_cost_title"), "活动纪念章：45");
    EXPECT_FALSE(shown("lay_tasks").get("btn_get").touchable());
    press(shown("lay_token").get("btn_buy"));
    press(cell(2, "list_shop").get("btn_buy"));
    EXPECT_EQ(textOf("txt_cost_title"), "活动纪念章：47");
}

// The fifth part of desc, split at ^, names another activity whose goods fill the second tab. The
// page asks for that content by itself, and claims on that tab carry the linked id.
TEST_F(OperatorShopsTest, TheSecondTabBuysFromTheLinkedActivity) {
    const Value goods = List{Record{{"itemList", items("I2600001")}, {"para", "5:I2212004,1"}, {"count", 0}, {"playersurpluscount", 1}}};
    enterUnserved();
    openTabs(List{tab("a", "61")});
    // Takes the request that opening the tab sent, so the next asked() sees only the one for the
    // linked activity.
    asked();
    sendContent("a", "61", goods, {{"desc", "0#0^^^甲&乙^second"}});
    EXPECT_EQ(asked(), "second");
    sendContent("second", "61", goods);
    press("tab_list", 2);
    press(cell(1).get("btn_buy"));
    EXPECT_EQ(claimSent()["strValue"], "second");
    // Both tabs have the same goods, and the answer arrives while the first is on view. Only the
    // linked activity's row may be marked as bought.
    press("tab_list", 1);
    answerClaim();
    EXPECT_FALSE(cell(1).get("img_buy").visible());
    press("tab_list", 2);
    EXPECT_TRUE(cell(1).get("img_buy").visible());

    // Without a fifth part there is no linked activity, so the second tab, which is still chosen,
    // must lose the goods it had.
    sendContent("a", "61", goods, {{"desc", "0#0^^^甲&乙"}});
    EXPECT_FALSE(cell(1).visible());
}

TEST_F(OperatorShopsTest, TheShowcaseLeadsToTheHuntAndItsBannerToTheTalismans) {
    enter();
    walkToEvent("32_1");
    chooseTab("限时寻宝");
    press("btn_get");
    step(1);
    EXPECT_FALSE(isOpen("Panel_qdhd_base"));
    // The presses below need this banner, so the test stops here if the jump did not open the
    // hunt.
    ASSERT_TRUE(cell(1, "listview_active"));
    press(cell(1, "listview_active").get("btn"));
    step(1);
    EXPECT_EQ(textOf("txt_event"), "寻宝钥匙直购");

    const int keys = held("I2204001");
    press(cell(1, "listview").get("btn_buy"));
    press(cell(1, "listview").get("btn_buy"));
    EXPECT_EQ(held("I2204001"), keys + 20);
}

// A question stays open while new content arrives. If the goods behind it have changed, the answer
// must not send a claim, or the player would pay for something he was not asked about. If the same
// goods come again, the question still holds.
TEST_F(OperatorShopsTest, AQuestionFromBeforeMidnightBuysNoneOfTheNewGoods) {
    struct Case { const char *page, *para, *answer; };
    // The two pages ask in different ways, so each case brings the button that says yes.
    const Case cases[]{{"71", "100:50:I2214001,1", "用券"}, {"85", "100", "btn_goumai"}};
    enterUnserved();
    for (const auto& each : cases) {
        auto sell = [&](const char* item) {
            sendContent("a", each.page, List{Record{{"itemList", items(item)}, {"para", each.para}, {"playersurpluscount", 9}}});
        };
        openTabs(List{tab("a", each.page)});
        sell("I2600001");
        press(cell(1).get("btn_buy"));
        sell("I2600003");
        press(each.answer);
        EXPECT_FALSE(claimSent()) << each.page;
        press(cell(1).get("btn_buy"));
        sell("I2600003");
        press(each.answer);
        EXPECT_TRUE(claimSent()) << each.page;
        shut("Panel_qdhd_base");
    }
}

// The templateId is the time in milliseconds until the goods change. The 500 have run out after
// 0.6 seconds, so both buying and refreshing ask for the tab's content again and send no claim.
TEST_F(OperatorShopsTest, TheMysteryShopSellsNothingOnceItsGoodsHaveChanged) {
    openPage("6", List{Record{{"awardLogo", "sm1"}, {"spare2", "0.5"}}}, {{"templateId", "500"}, {"tempStr", "0"}});
    step(0.6);
    for (Node button : {cell(1).get("btn_buy"), shown("txt_cost").parent()}) {
        press(button);
        EXPECT_FALSE(claimSent());
        EXPECT_EQ(asked(), "a");
    }
}

// Two offers have the same awardLogo, so the claim has to name a position, and its answer may not
// mark cell 1 as bought.
TEST_F(OperatorShopsTest, TheMysteryShopBuysByPositionAndRefreshesOnceAtATime) {
    auto offer = [](const char* id) { return Record{{"awardLogo", id}, {"spare2", "0.5"}, {"status", 0}}; };
    openPage("6", List{offer("unknown"), offer("sm1"), offer("sm1")}, {{"templateId", "60000"}, {"tempStr", "0"}});
    press(cell(2).get("btn_buy"));
    EXPECT_EQ(claimSent()["intValue"], 2);
    answerClaim();
    EXPECT_FALSE(cell(1).get("img_buy").visible());

    Node refresh = shown("txt_cost").parent();
    press(refresh);
    // A refresh is sent as the same message as a purchase, with -1 in place of a position.
    EXPECT_EQ(claimSent()["intValue"], -1);
    answerClaim();
    // The first refresh is answered, but the new goods have not come yet. A second press must not
    // refresh again; it only asks for the content.
    press(refresh);
    EXPECT_FALSE(claimSent());
    EXPECT_EQ(asked(), "a");
}

// The price is 300. Exactly 300 diamonds still show red, and 301 are the first to show green.
TEST_F(OperatorShopsTest, AFashionsPriceIsGreenOnlyForWhoKeepsDiamondsAfterIt) {
    const Value fashions = List{Record{{"itemList", items("I2600001")}, {"para", "300"}}};
    openPage("4", fashions);
    for (const auto& [diamonds, color] : {std::pair{300, "#ff0000"}, {301, "#00ff00"}}) {
        // The bound currency is set to zero so that mGold alone decides the color. The content is
        // sent again to have the price drawn with the new amount.
        net().mBindGold = 0;
        net().mGold = diamonds;
        sendContent("a", "4", fashions);
        EXPECT_NE(shown("pane_0").get<RichText>("txt_01_0").markup().find(color), std::string::npos) << diamonds;
    }
}

TEST_F(OperatorShopsTest, AStepThatWasBoughtIsNotForSaleAgainAfterALookAtAnotherTab) {
    enterUnserved();
    openTabs(List{tab("t7", "7"), tab("a", "6")});
    auto sendStep = [this](int step) { sendContent("t7", "7", List{Record{{"count", 1}, {"counter", step}}}); };
    sendStep(0);
    press(cell(1).get("btn_buy"));
    answerClaim();
    press("list_type", 2);
    // The next step arrives while the other tab is on view. Back on the first tab the old cell
    // must be gone, because a press on it would buy at a price that no longer applies.
    sendStep(1);
    press("list_type", 1);
    EXPECT_FALSE(cell(1)) << "its price is that of the step before";
}

TEST_F(OperatorShopsTest, TheFlashSaleSellsNoStepBeforeItShows) {
    enterUnserved();
    openTabs(List{tab("t7", "7")});
    auto chain = [](int number, int step) { return Record{{"count", number}, {"counter", step}}; };
    sendContent("t7", "7", List{chain(0, 0), chain(9, 0), chain(1, -1)});
    EXPECT_FALSE(cell(3));
    press(cell(1).get("btn_buy"));
    EXPECT_EQ(claimSent()["intValue"], 1);
    answerClaim();
    // The purchase is answered, but no content with the next step has come. The button must stay
    // silent until then, or a quick second press would buy a step that the player has not seen.
    press(cell(1).get("btn_buy"));
    EXPECT_FALSE(claimSent());

    sent.clear();
    net().disconnect(true);                        // and the line takes the answer
    push(S_48_NULL);
    EXPECT_FALSE(isOpen("Panel_qdhd_base"));
}

}  // namespace
