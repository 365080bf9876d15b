// The welfare treasury, the five blessings, the winter festival and the event for returning players.
#include "app/myutil/items.h"
#include "engine/view.h"
#include "operator/operator_test.h"

namespace {

// Plays the event windows as a player would: it presses buttons, then reads back texts, marks and
// sent messages. Tests that begin with enter() run against a server whose state they can read and
// change by script, while those that begin with enterUnserved() or openPage() supply the rows and
// answers by hand. In the second kind the order matters: tabs, then a tab's content, then a press,
// then the answer to its claim. Cells count from 1 on the screen, but a claim names its row from 0
// in the list as sent.
class OperatorFamiliesTest : public OperatorTest {
protected:
    static Value cards(const char* para = "100") {
        Value rows = List{};
        for (int card = 0; card < 8; ++card)
            rows.push({{"itemList", items("I2600001")}, {"timeStamp", -1}, {"para", para}, {"counter", 250}, {"spare2", "1"}, {"count", 2}});
        return rows;
    }
};

// The hosts ------------------------------------------------------------------------------------------------------

TEST_F(OperatorFamiliesTest, AHostKeepsItsChoiceAmongTwins) {
    enterUnserved();
    struct Case { const char *host, *args; bool asksAgain, hearsRed; };
    const Case cases[]{
        {"Panel_flps_base", "7_1,107", true, true},
        {"Panel_flsxc_base", "7_1,107", false, true},
        {"Panel_hqsd_base", "7_1,107", true, true},
        {"Panel_pmh_base", "7_1;107", false, false},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.host);
        // Tabs b and c share template 107, and the opening argument names only the template, so it
        // cannot tell them apart. The window must settle on the last one, c, and from then on
        // remember its tab by id.
        const Value tabs = List{tab("a", "105", 1), tab("b", "107"), tab("c", "107")};
        openTabs(tabs, each.args, each.host);
        EXPECT_EQ(asked(), "c");
        press("list_type", 2);
        sent.clear();
        sendTabs(tabs);
        // The tab list has come again while b is chosen. A window that looked up its choice by
        // template would land on c and ask for it, so no request may go out.
        EXPECT_EQ(asked(), "");
        EXPECT_TRUE(shown("list_type", 3));

        net().dispatchEvent(EVENT_QDHD_UPDATE_RED, {{"hdId", "a"}});
        // Tab a opens with a dot. Where hearsRed is true the event must put it out; where it is
        // false the dot must still be there, hence the test for inequality.
        EXPECT_NE(tabHasDot(1), each.hearsRed);
        net().dispatchEvent(EVENT_FLPS_UPDATE_ACTIVE);
        EXPECT_EQ(bool(takeSent(C_1352_IdMsg)), each.asksAgain);
        shut(each.host);
    }
}

TEST_F(OperatorFamiliesTest, APictureTabBearsItsPagesTitleAndIsGreyUnlessChosen) {
    enterUnserved();
    openTabs(List{Record{{"id", "a"}, {"name", "x.png"}, {"chrId", "104"}}, Record{{"id", "b"}, {"name", "y.png"}, {"chrId", "105"}}},
             "7_1", "Panel_flps_base");
    auto face = [](int tab) { return cell(tab, "list_type").get<Image>("img_title").picture(); };
    EXPECT_EQ(textIn(cell(1, "list_type"), "title"), "福利转盘");
    EXPECT_EQ(face(1) + face(2), "x.pnggray_y.png");
    press("list_type", 2);
    EXPECT_EQ(face(1) + face(2), "gray_x.pngy.png");
}

TEST_F(OperatorFamiliesTest, TheWinterFestivalTakesItsTitleFromATabThatNamesOne) {
    enterUnserved();
    auto named = [](const char* id, const char* name) { return Record{{"id", id}, {"name", name}, {"chrId", "123"}}; };
    // The part after ^ is the title picture of the window. Tab b has none, so choosing it must
    // leave one.png from tab a in place and not clear the title.
    openTabs(List{named("a", "x.png^one.png"), named("b", "y.png"), named("c", "z.png^two.png")}, "7_1", "Panel_hqsd_base");
    const Image title = LayerManager::getPanelByName("Panel_hqsd_base")->widget.get<Image>("img_title");
    press("list_type", 2);
    EXPECT_EQ(title.picture(), "one.png");
    press("list_type", 3);
    EXPECT_EQ(title.picture(), "two.png");
}

// Purchases ------------------------------------------------------------------------------------------------------

TEST_F(OperatorFamiliesTest, TheVeteranPaysAndGetsHisGoodsInEveryShop) {
    enter();
    // The price is a range because one shop's price moves with the hour; equal bounds such as 50
    // and 50 demand the exact sum. Several shops give the same goods, so holdings are compared
    // with those just before each press.
    const struct { const char *event, *tab, *button, *goods; int count; double leastPaid, mostPaid; } cases[] = {
        {"6005", "收集赏金", "btn_get", "I2700101", 1, 0, 0},
        {"6004", "禄·折扣商城", "btn_buy", "I2600003", 2, 700, 750},        // by the hour; the list price is 1000
        {"6004", "喜·喜气临门", "btn_buy", "I2212012", 1, 50, 50},
        {"6006", "累计充值", "btn_get", "I2600003", 2, 0, 0},
        {"34_1", "回归登录", "btn_get", "I2600003", 2, 0, 0},
        {"34_1", "道具直售", "btn_get", "I4302028", 3, 680, 680},
        {"35_1", "充值礼包", "btn_buy", "I2600001", 30, 60, 60},
        {"35_1", "超级礼包", "btn_buy", "I2600003", 2, 88, 88},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.tab);
        walkToEvent(each.event);
        chooseTab(each.tab);
        const double diamonds = net().getDiamond();
        const int before = held(each.goods);
        press(each.button);
        EXPECT_EQ(held(each.goods), before + each.count);
        EXPECT_GE(diamonds - net().getDiamond(), each.leastPaid);
        EXPECT_LE(diamonds - net().getDiamond(), each.mostPaid);
        press("btn_close");
    }
}

// Draws ----------------------------------------------------------------------------------------------------------

TEST_F(OperatorFamiliesTest, NoSecondDrawStartsAndAnOutcomeOffTheBoardMakesThePageAskAgain) {
    enterUnserved();
    struct Case { const char *chrId, *button; bool byMessage; };
    const Case cases[]{
        {"104", "btn_start", false},
        {"89", "btn_1", false},
        {"50", "btn_start", true},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.chrId);
        openTabs(List{tab("a", each.chrId)});
        sendContent("a", each.chrId, cards("1:1:1"), {{"tempStr", "0^3"}});
        sent.clear();
        press(each.button);
        press(each.button);
        // Outcome 40 lies outside the eight cards, so there is nothing to stop at. The page must
        // drop the draw and ask for its content again, and until that comes no press may start
        // another draw.
        answerClaim(0, {{"intValue", 40}});
        EXPECT_FALSE(claimSent());
        if (each.byMessage) push(S_1693_IntIdMsg, {{"intValue", 40}});
        press(each.button);
        EXPECT_FALSE(claimSent());
        EXPECT_EQ(asked(), "a");
        // Ends the request that still waits for tab a: the next case uses the same id, and a
        // waiting request is not sent again.
        reply(-1);
        shut("Panel_qdhd_base");
    }
}

// With "0:0:0" in para a counter of 250 must earn nothing, where a plain floating-point division
// would give infinity. Template 104 then shows 0 earned less the count of 2, which is -2, so the
// text may go below zero.
TEST_F(OperatorFamiliesTest, ADivisorOfZeroGivesZero) {
    enterUnserved();
    struct Case { const char *chrId, *text, *shows; };
    const Case cases[]{
        {"104", "txt_times", "剩余次数：-2"},
        {"89", "txt_times", "剩余次数：-1/1"},
        {"94", "txt_num", "已有0人次参与"},
    };
    for (const auto& each : cases) {
        openTabs(List{tab("a", each.chrId)});
        sendContent("a", each.chrId, cards("0:0:0"));
        EXPECT_EQ(wordsOf(each.text), each.shows);
        shut("Panel_qdhd_base");
    }
}

TEST_F(OperatorFamiliesTest, EveryPageBearsRowsThatLackEverything) {
    enterUnserved();
    for (int chrId :
         {12, 18, 29, 50, 51, 52, 53, 74, 75, 76, 77, 78, 81, 82, 83, 89, 91, 92, 93, 94, 104, 105, 106, 107, 108, 119, 120, 121, 123}) {
        const std::string key = std::to_string(chrId);
        openTabs(List{tab("a", key.c_str())});
        // Rows without a single field only have to be drawn. The buttons are pressed after the
        // empty list has replaced them, when no row stands behind a button, so nothing may be
        // sent.
        sendContent("a", key.c_str(), List{Record{}, Record{}, Record{}});
        sendContent("a", key.c_str(), List{});
        sent.clear();
        for (const char* name : {"btn_get", "btn_buy", "btn_touzi", "btn_1", "btn_cj_1", "btn_send", "btn_cost"})
            if (Node button = shown(name)) button.click();
        EXPECT_TRUE(sent.empty()) << chrId;
        LayerManager::close("Panel_qdhd_base");
        step(0.4);
    }
}

// The welfare treasury -------------------------------------------------------------------------------------------

TEST_F(OperatorFamiliesTest, TheVeteranClaimsSpinsAndBuysInTheWelfareTreasury) {
    enter();
    walkToEvent("6005");
    const double diamonds = net().getDiamond();
    press("btn_get");
    press("btn_get");
    EXPECT_EQ(net().getDiamond(), diamonds + 88 + 388);
    EXPECT_FALSE(tabHasDot(1));
    press("btn_get");
    EXPECT_EQ(told(), "次数不足");

    chooseTab("福利转盘");
    press("btn_start");
    press("btn_start");
    EXPECT_EQ(told(), "转盘正在转动中");
    EXPECT_TRUE(isPrizeHeld());
    step(12);
    EXPECT_FALSE(isPrizeHeld());
    EXPECT_EQ(wordsOf("txt_times"), "剩余次数：2");
    press("btn_start");
    // This leaves the second draw while the wheel still turns. The page must let go of the prize
    // as it is left, or the prize would stay held with no wheel to release it.
    chooseTab("折扣礼包");
    EXPECT_FALSE(isPrizeHeld());

    server.run(R"([["set", "operator.pages.t106.rows[3].status", 1]])");
    press(cell(1).get("btn_buy"));
    EXPECT_TRUE(cell(1).get("img_buy").visible());
    EXPECT_TRUE(tabHasDot(1));
}

// Claimed goals sink to the end, so the goal of 20 stands in cell 1 although it is row 1 counted
// from 0. The claim must carry that 1, not the 0 of its place on the screen. Once answered it
// sinks too, and the goal of 30 leads.
TEST_F(OperatorFamiliesTest, AClaimedMilestoneMovesToTheEndAndSendsItsOwnPosition) {
    auto goal = [](const char* score, int status) { return Record{{"para", score}, {"status", status}}; };
    openPage("107", List{goal("10", 2), goal("20", 1), goal("30", 0)});
    press(cell(1).get("btn_get"));
    EXPECT_EQ(claimSent()["intValue"], 1);
    answerClaim();
    EXPECT_EQ(wordsOf("txt_title"), "积分达到30");
    EXPECT_FALSE(tabHasDot(1));
}

// The five blessings ---------------------------------------------------------------------------------------------

TEST_F(OperatorFamiliesTest, TheVeteranFlipsAllCardsAndClaimsAMilestone) {
    enter();
    walkToEvent("6004");
    EXPECT_TRUE(tabHasDot(1)) << "twelve flips wait";
    // The board has only eight cards, so this button turns eight and not ten: 12 - 8 leaves 4
    // flips.
    press("btn_10");
    EXPECT_TRUE(cell(8, "list_left").get("icon").visible());
    EXPECT_EQ(wordsOf("txt_times"), "剩余次数：4/12");
    step(3);
    EXPECT_FALSE(cell(8, "list_left").get("icon").visible());
    EXPECT_TRUE(tabHasDot(1)) << "two milestones were reached";
    press(cell(2, "list_right").get("btn_get"));
    EXPECT_TRUE(cell(2, "list_right").get("img_get").visible());

    chooseTab("喜·喜气临门");
    press("btn_cost");
    for (const char* reward : {"item_2", "item_3"}) {
        press(MyUtil::getItemIcon(shown(reward).get("node_icon")));
        EXPECT_TRUE(shown(reward).get("img_get").visible()) << reward;
    }
    press("btn_get");
    EXPECT_FALSE(tabHasDot(4));

    chooseTab("寿·蟠桃献寿");
    press("btn_get");
    press("btn_get");
    step(4);
    EXPECT_EQ(textOf("txt_times"), "2/2");

    chooseTab("财·天降横财");
    press("btn_get");
    EXPECT_EQ(wordsOf("txt"), "参与次数：1/5");

    server.run(R"([["do", "begin event anew", "6004"]])");
    chooseTab("福·翻牌集福");
    press("btn_1");
    EXPECT_EQ(wordsOf("txt_times"), "剩余次数：0/1") << "the member's flip needs no recharge";
}

// The level counts the rows with status 1 or 2, and the times are the rows with status 2 over that
// level: {2, 2, 1, 0, 0} gives level 3 and 2/3. The next step is at 2000 with 550 paid, so 1450 is
// lacking, shown as 14 yuan with the half dropped. The second case has nothing to claim, yet its
// button stays enabled because a higher step remains.
TEST_F(OperatorFamiliesTest, TheLadderTellsItsLevelAndWhatIsClaimed) {
    openPage("92", List{});
    const struct { std::vector<int> statuses; const char *level, *times, *need; bool enabled; } cases[] = {
        {{2, 2, 1, 0, 0}, "3", "2/3", "再充值14元可提升一档", true},
        {{2, 2, 0, 0}, "2", "2/2", "再充值9元可提升一档", true},
        {{2}, "1", "1/1", "已达到最高档", false},
    };
    for (const auto& each : cases) {
        Value rows = List{};
        for (int status : each.statuses)
            rows.push({{"status", status}, {"counter", 550}, {"para", numberText(500.0 * (rows.size() + 1)) + ":1,2,3"}});
        sendContent("a", "92", rows);
        EXPECT_EQ(textOf("txt_lv"), each.level);
        EXPECT_EQ(textOf("txt_times"), each.times);
        EXPECT_EQ(wordsOf("txt_need"), each.need);
        EXPECT_EQ(shown("btn_get").touchable(), each.enabled);
    }
}

TEST_F(OperatorFamiliesTest, TheRaffleFollowsTheClockOfItsDay) {
    openPage("94", List{});
    Value rows = List{};
    for (int row = 0; row < 9; ++row) rows.push({{"para", "10"}, {"playersurpluscount", 2}, {"spare1", row == 0 ? "<b>甲" : "12"}});
    // The expected texts follow from entry opening at 00:01 and closing at 22:00. 7202 seconds
    // before midnight is 21:59:58, so 2 seconds remain. 3600 before is 23:00, with 61 minutes to
    // the next opening. 86'342 before is 00:00:58; 3.1 seconds later it is 00:01:01 and 21:58:59
    // remain. A negative daysRun is an event that has not begun.
    const struct { int secondsToMidnight; double daysRun; const char *now, *later; } cases[] = {
        {7202, 1.5, "剩余时间：00分02秒", "即将开奖"},
        {7202, 2.5, "剩余时间：00分02秒", "已截止"},
        {3600, 2.5, "距离下一轮：01时01分00秒", "距离下一轮：01时00分57秒"},
        {86'342, 1.5, "距离下一轮：00分02秒", "剩余时间：21时58分59秒"},
        {40'000, 3.5, "已截止", "已截止"},
        {40'000, -1, "已截止", "已截止"},
    };
    for (const auto& each : cases) {
        setClockBeforeMidnight(each.secondsToMidnight);
        sendContent("a", "94", rows, {{"desc", begunDaysAgo(each.daysRun)}});
        EXPECT_EQ(textIn(cell(1), "txt_time"), each.now);
        step(3.1);
        EXPECT_EQ(textIn(cell(1), "txt_time"), each.later);
    }

    sendContent("a", "94", rows, {{"desc", begunDaysAgo(1.5)}});
    EXPECT_FALSE(cell(3, "list_day").touchable());
    press(cell(2).get("btn_get"));
    // Each day has three rows, so the second raffle of the second day is row 3 + 1 = 4.
    EXPECT_SENT(C_1354_Int2Str2Msg, {{"strValue", "a"}, {"intValue", 4}, {"intValue2", 0}});
    // The answer arrives while the first day is shown. It must count for row 4, which was sent, so
    // the first day keeps 0/2 and the second shows 1/2.
    press("list_day", 1);
    reply(0);
    EXPECT_EQ(wordsOf("txt", 2), "参与次数：0/2");
    EXPECT_EQ(wordsOf("txt_title", 1), "恭喜<b>甲中奖");
    EXPECT_EQ(wordsOf("txt_title", 2), "等待开奖");
    press("list_day", 2);
    EXPECT_EQ(wordsOf("txt", 2), "参与次数：1/2");
}

TEST_F(OperatorFamiliesTest, ANewDaysTabComesIntoSight) {
    openPage("94", List{});
    Value rows = List{};
    for (int row = 0; row < 21; ++row) rows.push({{"para", "10"}, {"playersurpluscount", 2}});
    for (int day = 1; day <= 7; ++day) {
        sendContent("a", "94", rows, {{"desc", begunDaysAgo(day - 0.5)}});
        const Rect tab = cell(day, "list_day").worldBox();
        // The cut is the overlap of both boxes; if it equals the tab's own box, no part of the tab
        // lies outside the list.
        EXPECT_EQ(tab.cut(shown("list_day").worldBox()), tab) << day;
    }
}

TEST_F(OperatorFamiliesTest, TheRaffleIsDrawnAtItsCloseAndTheOnlyEntrantWins) {
    enter();
    server.run(R"([["set", "operator.pages.t94.rows[4].conditoDesc", "0"]])");
    walkToEvent("6004");
    chooseTab("财·天降横财");
    press(cell(1).get("btn_get"));
    // rows and box follow the server's state, and rows[4] is read again after the draw. The number
    // of letters is therefore copied into mails before anything changes.
    const Value rows = server.state()["operator"]["pages"]["t94"]["rows"], box = server.state()["mail"]["box"];
    const size_t mails = box.size();
    step(2);
    EXPECT_EQ(rows[4]["spare1"], "n");

    // Brings the draw forward to now, but only if the raffle is waiting for its closing time. The
    // pause below lets the draw happen.
    server.run(R"([["if", "operator.raffleAt == closing", [["set", "operator.raffleAt", "${now}"]]]])");
    step(3);
    EXPECT_EQ(rows[4]["spare1"], server.state()["player"]["name"]);
    EXPECT_TRUE(rows[5]["spare1"].str().starts_with("s1.")) << "somebody else";
    EXPECT_EQ(box.size(), mails + 1);
}

TEST_F(OperatorFamiliesTest, TheInvestmentOpensARowEachDay) {
    enter();
    server.run(R"([["emit", "recharge", {"goods": {"goodId": 404}}], ["day", 9], ["emit", "login"]])");
    std::string statuses;
    for (const Value& row : server.state()["operator"]["pages"]["t75"]["rows"].items()) statuses += std::to_string(row["status"].i());
    EXPECT_EQ(statuses, "1110000");
}

TEST_F(OperatorFamiliesTest, TheDiscountBarFillsWithTheHours) {
    openPage("91", List{});
    // 1.25 days are 30 hours, and at 0.02 an hour the bar stands at 0.6, or 60 percent. Only two
    // discounts are listed, so no third item may appear.
    sendContent("a", "91", List{}, {{"desc", begunDaysAgo(1.25) + "^^^0.75,3;0.7,4^0.02"}});
    EXPECT_NEAR(shown("panel_bar").as<ProgressBar>().percent(), 60, 0.1);
    EXPECT_EQ(textIn(shown("item_1"), "txt_words"), "7.5折");
    EXPECT_FALSE(shown("item_3"));
}

// The winter festival --------------------------------------------------------------------------------------------

TEST_F(OperatorFamiliesTest, TheVeteranBuildsTheSnowmanDigsAndMakesUpADay) {
    enter();
    walkToEvent("6006");
    for (const char* button : {"btn_buy", "btn_send", "btn_send"}) press(button);
    EXPECT_EQ(wordsOf("txt_show"), "雪人高度：50");
    EXPECT_TRUE(shown("panel_bar_2"));
    const int boxes = held("I2700101");
    press("img_r2");
    EXPECT_EQ(held("I2700101"), boxes + 1);

    chooseTab("双旦挖宝");
    const int bells = held("I2212014");
    for (const char* button : {"btn_10", "btn_buy", "btn_buy"}) press(button);
    EXPECT_EQ(wordsOf("txt_num"), "拥有铃铛：" + std::to_string(bells - 10 + 5));
    EXPECT_EQ(wordsOf("txt_limit"), "限购：1/3");

    chooseTab("每日签到");
    press("btn_buqian");
    confirm();
    step();
    EXPECT_TRUE(cell(1).get("img_get").visible());
}

TEST_F(OperatorFamiliesTest, TheShopsGroupsStandLargestFirstAndAPurchaseNamesItsRow) {
    auto goods = [](const char* group) { return Record{{"conditoDesc", group}, {"para", "5"}, {"status", 1}, {"playersurpluscount", 1}}; };
    // The groups 1, 3, 2 become tabs in the order 3, 2, 1, so the second tab holds row 2 counted
    // from 0. The answer comes with the first tab in view, and the sold mark must go to the group
    // bought from.
    openPage("121", List{goods("1"), goods("3"), goods("2")});
    EXPECT_EQ(textIn(cell(1, "tab_list"), "title"), "3折专区");
    press("tab_list", 2);
    press("btn_buy");
    EXPECT_EQ(claimSent()["intValue"], 2);
    press("tab_list", 1);
    answerClaim();
    EXPECT_FALSE(shown("img_buy"));
    press("tab_list", 2);
    EXPECT_TRUE(shown("img_buy"));
}

// Returning players ----------------------------------------------------------------------------------------------

TEST_F(OperatorFamiliesTest, TheVeteranReturnsNamesAnInviterAndClaimsARecall) {
    enter();
    walkToEvent("34_1");
    const int packs = held("I4304011");
    press("btn_get");
    EXPECT_EQ(held("I4304011"), packs + 1);
    EXPECT_TRUE(shown("img_get"));
    type("input_bg", "s2.逍遥剑仙");
    press("btn_ok");
    EXPECT_EQ(server.state()["returning"]["inviter"], "s2.逍遥剑仙");
    EXPECT_FALSE(shown("btn_ok").touchable());

    chooseTab("召回福利");
    for (int step : {2, 3}) press(cell(step).get("btn_get"));
    EXPECT_TRUE(cell(2).get("img_get").visible());
    EXPECT_FALSE(cell(3).get("img_get").visible());
    press("txt_tips");
    EXPECT_EQ(View::clipboard(), net().getPlayerData()["name"].str());

    chooseTab("投资计划");
    press("btn_touzi");
    EXPECT_FALSE(shown("btn_touzi").touchable());
    EXPECT_TRUE(cell(1).get("btn_get").touchable());
}

TEST_F(OperatorFamiliesTest, TwoSalesOfOneTemplateSellEachTheirOwn) {
    enterUnserved();
    openTabs(List{tab("a", "78"), tab("b", "78")});
    const Value sale = List{Record{{"itemList", items("I2600001", 5)}, {"para", "10"}, {"count", 1}, {"playersurpluscount", 2}}};
    sendContent("a", "78", sale);
    press("list_type", 2);
    // Content for tab a arrives after b was chosen. Both share template 78, so the page must go by
    // the tab's id, or it would offer the goods of a under b.
    sendContent("a", "78", sale);
    EXPECT_FALSE(shown("btn_get"));
    sendContent("b", "78", sale);
    press("btn_get");
    EXPECT_SENT(C_1354_Int2Str2Msg, {{"strValue", "b"}, {"intValue", 0}});
    answerClaim();
    EXPECT_TRUE(shown("img_get"));
}

}  // namespace
