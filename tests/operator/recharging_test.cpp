// The pages of the recharge event.
#include "app/const/ItemConst.h"
#include "app/server_days.h"
#include "operator/operator_test.h"

namespace {

using RechargingTest = OperatorTest;

// The practice server answers in this test. The recharge is emitted before the event is opened,
// because claimFirstRowOf needs the first tab to carry its dot already.
TEST_F(RechargingTest, TheVeteranClaimsATierThenBuysAndClaimsAnOffer) {
    enter();
    server.run(R"([["emit", "recharge", {"goods": {"rmb": 6}}]])");
    claimFirstRowOf("31_1");

    chooseTab("讨伐令礼包");
    const int coupons = held("I2214001");
    // One button pays and claims. The first press buys and turns the label from a price to 领取; the
    // second brings the twenty coupons and puts the price back.
    press("btn_buy");
    EXPECT_EQ(textIn(shown("btn_buy"), "txt_cost"), "领取");
    press("btn_buy");
    EXPECT_EQ(held("I2214001"), coupons + 20);
    EXPECT_EQ(textIn(shown("btn_buy"), "txt_cost"), "30元");
}

// The page shows one row out of several, and the cases fix which one. With statuses 2, 2, 0 the
// second row stays for the rest of the day on which it was recharged, and the third follows only
// when that recharge lies before today. With nothing done it is the first row, and with all done
// it remains the last.
TEST_F(RechargingTest, TheDailyRechargeOffersTheRowOfToday) {
    openPage("37", List{});
    // The start of the current server day in milliseconds. The opening day counts as day 1, so on
    // day 3 two full days are added to the opening time. One millisecond less already belongs to
    // the day before, which is what the third case uses.
    const double today = game::getSvrOpenTime() + (game::getSvrOpenDay() - 1) * 86'400'000.0;
    struct Case { std::vector<int> statuses; double recharged; int shown; };
    const Case cases[]{
        {{2, 1, 0}, today, 2}, {{2, 2, 0}, today, 2}, {{2, 2, 0}, today - 1, 3}, {{0, 0}, 0, 1}, {{2, 2}, 0, 2},
    };
    const char* marks[] = {"I2600001", "I2300001", "I2600003"};
    for (const auto& each : cases) {
        Value rows = List{};
        // The size before the push is the new row's index, so each row gets an item of its own and
        // the name on view tells which row was chosen. There are three marks, so a case can have
        // at most three statuses.
        for (int status : each.statuses)
            rows.push({{"status", status}, {"itemList", items(marks[rows.size()])}, {"timeStamp", each.recharged}});
        sendContent("a", "37", rows);
        EXPECT_EQ(textIn(cell(1, "list_prizes"), "txt_name"), ItemConst::getItemName(marks[each.shown - 1])) << each.recharged - today;
    }
}

// Rows come unsorted and are ordered by both numbers of their para: 100,3 then 100,5 then 200,1
// then 300,1. The claim sends the position in that sorted order, counted from 0 over all tiers.
// Cell 2 of the first tier is 100,5, so 1 is sent although the row arrived at index 2.
TEST_F(RechargingTest, DaysOfRechargingAreSortedIntoTiersAndClaimedInThatOrder) {
    auto goal = [](const char* para, int status) { return Record{{"para", para}, {"conditoDesc", "%d:%d%s"}, {"status", status}}; };
    openPage("67", List{goal("300,1", 0), goal("200,1", 1), goal("100,5", 1), goal("100,3", 0)});
    EXPECT_TRUE(textOf("txt_title", 1).starts_with("100:3"));
    press(cell(2).get("btn_get"));
    EXPECT_EQ(claimSent()["intValue"], 1);
    // The answer comes while the tier of 200 is on view. It has to mark the row that was claimed,
    // not the one that now stands in the same place. The tab keeps its dot because 200,1 can still
    // be claimed.
    press("tab_list", 2);
    answerClaim();
    EXPECT_FALSE(cell(1).get("img_get").visible());
    EXPECT_FALSE(cell(1, "tab_list").get("img_red").visible());
    EXPECT_TRUE(tabHasDot(1));
}

// Names and amounts are two comma lists that are paired by position. The names are the players'
// own text, so they must be escaped before they enter a rich text, or a tag in a name would change
// the line.
TEST_F(RechargingTest, AHoldersNameIsNoMarkup) {
    openPage("68", List{Record{{"spare2", "<u>甲,乙"}, {"spare3", "300,200"}, {"para", "0:1000"}, {"counter", 999}}});
    EXPECT_EQ(textOf("txt_holder", 1), escapeMarkup("<u>甲") + ":300钻石");
    EXPECT_EQ(textOf("txt_holder", 2), "乙:200钻石");
    EXPECT_FALSE(cell(1).get("txt_desc").visible());
}

// What can be claimed is counter minus count, here 2 - 0. After the first answer one paid pack is
// left, so the button still says 领取; after the second it offers the next purchase, and the tab's
// dot goes out.
TEST_F(RechargingTest, ATalismanPackStaysClaimableWhileAPaidOneWaits) {
    openPage("33", List{Record{{"para", "405"}, {"status", 1}, {"counter", 2}, {"count", 0}, {"playersurpluscount", 3}}});
    for (const char* after : {"领取", "30元"}) {
        press("btn_buy");
        answerClaim();
        EXPECT_EQ(textIn(shown("btn_buy"), "txt_cost"), after);
    }
    EXPECT_FALSE(tabHasDot(1));
}

TEST_F(RechargingTest, EachPackThatWasPaidForComesByMailWhenTheEventEnds) {
    enter();
    // The mailbox is emptied so that the mail has a known place in it. Equal counter and count
    // mean that the earlier pack was already claimed, so only the two bought below are owed, 2 *
    // 45 in one mail.
    server.run(
        R"([["set", "mail.box", []], ["set", "operator.pages.t33.rows[2].counter", 1], ["set", "operator.pages.t33.rows[2].count", 1]])");
    for (int pack = 0; pack < 2; ++pack) server.run(R"([["emit", "recharge", {"goods": {"goodId": 406}}]])");
    server.run(R"([["do", "end event", "31_1"]])");
    EXPECT_EQ(server.state()["mail"]["box"][1]["items"][1]["count"], 2 * 45);
}

// The button has to check the event's end itself, since a page can stay open past it. Each page is
// tried with a window that is over and then with a running one, which shows that the end alone
// held the payment back.
TEST_F(RechargingTest, NobodyPaysForTheRewardOfAnEventThatHasEnded) {
    const Value rows = List{Record{{"para", "405"}, {"status", 0}, {"playersurpluscount", 3}}};
    enterUnserved();
    for (const auto& [page, button] : {std::pair{"72", "btn_buy"}, {"75", "btn_touzi"}, {"86", "btn_buy"}}) {
        openTabs(List{tab("a", page)});
        // This desc replaces the default window of sendContent. Its end is the server's present
        // time, so the event is over when the button is pressed.
        sendContent("a", page, rows, {{"desc", "1#" + numberText(net().getServerTime())}});
        press(button);
        EXPECT_FALSE(takeSent(C_3004_Int2IdMsg)) << page;
        EXPECT_EQ(told(), "活动已结束") << page;
        sendContent("a", page, rows);
        press(button);
        EXPECT_TRUE(takeSent(C_3004_Int2IdMsg)) << page;
        // The payment request is refused so that it does not stay open when the next page is
        // tried.
        reply(-1);
        shut("Panel_qdhd_base");
    }
    open("Panel_yyhd_aefg", {{"tab", 77}});
    sendContent("77", "8007", rows, {{"desc", "1#" + numberText(net().getServerTime())}});
    press("btn_buy");
    EXPECT_FALSE(takeSent(C_3004_Int2IdMsg));
}

// The own spending is 6000. It reaches the 5000 of the third place and the 1000 of the fourth, so
// these cells tell what their holders spent. It falls short of 20000, so the second place shows
// only its requirement.
TEST_F(RechargingTest, TheRankingHidesOnlyWhatPlacesAboveTheOwnOneSpent) {
    auto place = [](const char* words) { return Record{{"conditoDesc", words}, {"counter", 6000}, {"spare2", "甲"}, {"spare3", "800"}}; };
    openPage("15", List{place("消费50000钻石"), place("消费20000钻石"), place("消费5000钻石"), place("第4至10名，消费1000钻石")});
    EXPECT_EQ(textIn(cell(2), "txt_cost"), "消费20000钻石");
    for (int within : {3, 4}) EXPECT_EQ(textIn(cell(within), "txt_cost"), "已消费800钻石");
}

// The buttons leave out the offer that was not paid for, while the claim sends the row's index
// among all three. So button 2 sends 2 and button 1 sends 0.
TEST_F(RechargingTest, BothBlessingsThatWerePaidForAreClaimedInAnyOrder) {
    auto offer = [](int status) { return Record{{"para", "405"}, {"status", status}}; };
    openPage("114", List{offer(1), offer(0), offer(1)});
    press("list_btn", 2);
    press("btn_buy");
    EXPECT_EQ(claimSent()["intValue"], 2);
    // Choosing the other blessing before the answer comes checks that the answer goes to the
    // claimed one.
    press("list_btn", 1);
    answerClaim();
    EXPECT_FALSE(cell(2, "list_btn").get("img_red").visible());
    press("btn_buy");
    EXPECT_EQ(claimSent()["intValue"], 0);
    answerClaim();
    EXPECT_TRUE(shown("img_get"));
}

// The paid credit belongs to the tier, not to the row. Both gifts of 600 report one credit, and
// claiming the second uses it up for both, while the gift of 900 keeps its own.
TEST_F(RechargingTest, AGiftTakesTheCreditOfItsOwnTier) {
    auto gift = [](const char* tier) {
        return Record{{"para", tier}, {"status", 1}, {"counter", 1}, {"count", 0}, {"playersurpluscount", 5}};
    };
    openPage("96", List{gift("600"), gift("900"), gift("600")});
    press(cell(2).get("btn_get"));
    EXPECT_EQ(claimSent()["intValue"], 2);
    press("list_title", 2);
    answerClaim();
    EXPECT_TRUE(cell(1).get("btn_get").visible());
    press("list_title", 1);
    EXPECT_TRUE(cell(1).get("btn_go").visible());
    EXPECT_TRUE(cell(2).get("btn_go").visible());
}

TEST_F(RechargingTest, AnOfferShowsItsNewFashion) {
    auto offer = [](const char* item) { return List{Record{{"para", "405"}, {"status", 0}, {"itemList", items(item)}}}; };
    openPage("30", offer("I29001002"));
    EXPECT_FALSE(cell(1, "listview").get("node_effect_2").children().empty());
    // The second fashion uses the other effect node. The page is refilled without being closed, so
    // the effect of the first fashion has to be removed, or both would be seen.
    sendContent("a", "30", offer("I29004002"));
    EXPECT_TRUE(cell(1, "listview").get("node_effect_2").children().empty());
    EXPECT_FALSE(cell(1, "listview").get("node_effect").children().empty());
}

// The number before the colon in para is the goal and the text after it the tab to open. A counter
// of 4 out of 10 fills 36, and a goal of 0 must give height 0 and not a division by zero. A tile
// whose goal is reached says so and leads nowhere.
TEST_F(RechargingTest, ATileFillsWithItsProgressAndLeadsToItsTab) {
    auto task = [](const char* para, int counter) { return Record{{"conditoDesc", "任务&%d"}, {"para", para}, {"counter", counter}}; };
    enterUnserved();
    openTabs(List{tab("a", "80"), tab("b", "55")});
    sendContent("a", "80", List{task("3,10:b", 12), task("10:b", 4), task("0", 4)});
    EXPECT_FLOAT_EQ(shown("task_2").get("lay").height(), 36);
    EXPECT_FLOAT_EQ(shown("task_3").get("lay").height(), 0);
    // Forgets what opening the page asked for, so that asked() can only find the request caused by
    // the tile.
    sent.clear();
    press(shown("task_1"));
    EXPECT_EQ(told(), "目标已达成");
    press(shown("task_2"));
    EXPECT_EQ(asked(), "b");
}

}  // namespace
