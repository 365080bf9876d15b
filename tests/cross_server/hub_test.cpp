// The hub, its shop and its composing.
#include "app/manager/opening/FunManager.h"
#include "app/server_days.h"
#include "cross_test.h"
#include "practice/ways.h"

namespace {

struct Hub : CrossTest {
    void openTab(int tab) { show("Panel_rxzc_base", {{"tab", tab}}); }
};

// One full round on the veteran's server. The purchase costs 200 and leaves 49 for the day. In the
// realm the 360 points are exchanged at ten stones each, which gives 3600 and brings the score to
// 0.
TEST_F(Hub, TheVeteranBuysGoesToTheSealedRealmExchangesAndComesHome) {
    enter();
    step(1);
    Player::tapTopButton("跨服争霸");
    press("tab_4");
    double before = stones();
    press(shown("list_shop", 1).get("button"));
    press("btn_goumai");
    EXPECT_EQ(stones(), before - 200);
    EXPECT_EQ(textIn(shown("img_score"), "txt_score"), numberText(before - 200));
    EXPECT_EQ(markupOf(shown("list_shop", 1), "txt_node"), "今日剩余购买:<font color='#00FF00'>49</font>");

    press("tab_2");
    press("btn_goto");
    arriveOn("m82201");
    // Both the window and the frame with its tabs have to be gone after the journey; the condition
    // fails if either is still open.
    EXPECT_FALSE(isOpen("Panel_rxzc_base") || isOpen("Panel_kuafu"));
    EXPECT_EQ(textOf("txt_score"), "积分:360");

    Player::talkTo("N8220101", "Panel_kuafu_exchange");
    EXPECT_FALSE(isOpen("Panel_prompt_item"));
    press("兑换灵石");
    EXPECT_TRUE(isOpen("Panel_prompt_item"));
    EXPECT_EQ(stones(), before - 200 + 3600);
    LayerManager::close("Panel_prompt_item");
    shut("Panel_kuafu_exchange");
    EXPECT_EQ(textOf("txt_score"), "积分:0");

    press("btn_tuichu");
    confirm();
    arriveOn("m10101");
    EXPECT_FALSE(isOpen("Panel_kuafu_boss"));
}

// Changing tabs keeps the same window object and only swaps what it shows, so the state is asked
// for once. tab_7 is different: it has a panel of its own, and this window closes.
TEST_F(Hub, FiveTabsShareOneWindowThatAsksOnce) {
    enterUnserved();
    openTab(2);
    Panel* window = LayerManager::getPanelByName("Panel_kuafu");
    EXPECT_SENT(C_2050_NULL, {});
    EXPECT_TRUE(shown("lay_svr_lv"));
    press("tab_4");
    EXPECT_EQ(LayerManager::getPanelByName("Panel_kuafu"), window);
    EXPECT_NOT_SENT(C_2050_NULL);
    EXPECT_TRUE(shown("list_shop"));
    EXPECT_FALSE(shown("btn_goto") || shown("lay_svr_lv"));
    press("tab_7");
    EXPECT_TRUE(isOpen("Panel_kf_wangcheng") && !isOpen("Panel_kuafu"));
}

TEST_F(Hub, AClosedMapTellsWhy) {
    enterUnserved();
    // Shows an error by its id and returns the text the player sees, so that the checks below
    // compare with the table's wording instead of repeating it.
    auto error = [this](const char* id) {
        net().showError(id);
        return told();
    };
    std::string notRunning = error("e_16001");
    std::string notOpen = error("e_so_335");
    for (const char* activity : {"hd018", "hd023"}) ActiveManager::showActive(activity, false);
    openTab(2);
    EXPECT_TRUE(shown("txt_open_time"));
    press("btn_goto");
    EXPECT_EQ(told(), notRunning);
    press("tab_5");
    press("btn_goto");
    EXPECT_EQ(told(), notRunning);
    // The system now opens only on a later day. Both reasons to refuse hold at once, and this one
    // must be told before the activity that is not running.
    FunManager::getOpenByDataId("so_335").set("par", List{1, 9999});
    // Leaves the tab and comes back, so that it is filled again with the changed condition.
    press("tab_2");
    press("tab_5");
    press("btn_goto");
    EXPECT_EQ(told(), notOpen);
    EXPECT_NOT_SENT(C_160_IdMsg);
}

// Goes through the mixtures of a daily and a lifelong limit. The line in the shop, the purchase
// event and the refusal have to agree in each case.
TEST_F(Hub, GoodsAreSoldWithinTheirLimitsAndWithoutAny) {
    enterUnserved();
    openTab(4);
    Value wish;
    int listener = net().addEventListener(EVENT_QUICK_BUY, [&](const Value& event) { wish = event; });
    struct Case {
        // What is left today and in all; -1 means that there is no such limit and its line is left
        // out.
        int today, forLife;
        const char* line;
        bool sells;
        // The amount passed on to the purchase panel: the smaller of the limits, so 2 for {2, 5},
        // and nothing if there is no limit.
        Value most;
    };
    const Case cases[]{
        {-1, -1, "", true, {}},
        {3, -1, "今日剩余购买:<font color='#00FF00'>3</font>", true, 3},
        {-1, 0, "限购:<font color='#FF0000'>0</font>", false, {}},
        {2, 5, "限购:<font color='#00FF00'>5</font><br/>今日剩余购买:<font color='#00FF00'>2</font>", true, 2},
        {0, 5, "限购:<font color='#00FF00'>5</font><br/>今日剩余购买:<font color='#FF0000'>0</font>", false, {}},
    };
    for (const Case& one : cases) {
        // Cleared in every round, or the event of an earlier case would pass for a purchase in a
        // case that must refuse.
        wish = {};
        tell(S_326_XGShopListResp, {{"list", List{Record{{"itemId", "KFI3807101"}, {"count", one.today}, {"type", one.forLife}}}}});
        EXPECT_EQ(markupOf(shown("list_shop", 1), "txt_node"), one.line);
        press(shown("list_shop", 1).get("button"));
        EXPECT_EQ(bool(wish), one.sells) << one.line;
        EXPECT_EQ(wish["limit_count"], one.most);
        EXPECT_EQ(told() == "超出购买数量", !one.sells);
        shut("Panel_buy_batch");
    }
    // The listener writes to a local variable of this test, so it has to go before that variable
    // does.
    net().removeEventListener(listener);
}

// Type 2 offers something better than the worn piece and has a dot; type 3 has none. Composing
// costs 8000 stones and uses up materials: the next piece shows 5 of 40 in red, so the dot
// disappears.
TEST_F(Hub, OnlyWhatBeatsTheWornPieceIsComposedAndHasADot) {
    enter();
    openTab(6);
    EXPECT_TRUE(hasDot("tab_6"));
    EXPECT_TRUE(hasDot("list_type", 2));
    EXPECT_FALSE(hasDot("list_type", 3));
    EXPECT_FALSE(shown("list_hecheng", 1).get("button").touchable());

    press("list_type", 2);
    double before = stones();
    press(shown("list_hecheng", 1).get("button"));
    EXPECT_EQ(held("CE3000002"), 1);
    EXPECT_EQ(stones(), before - 8000);
    EXPECT_NE(markupOf(shown("list_hecheng", 2), "txt_materials").find("<font color='#FF0000'>(5/40)</font>"), std::string::npos);
    EXPECT_FALSE(hasDot("list_type", 2));
}

TEST_F(Hub, ASecondListOfHoldersReplacesTheNames) {
    enterUnserved();
    openTab(3);
    // Two lists arrive one after the other. The second name must replace the first, without the
    // part before the underscore, and the equal number of children shows that no node of the first
    // list was left behind.
    for (const char* holder : {"yy_s7.甲", "yy_s8.乙"})
        tell(S_2050_JctPlayerInfo,
             {{"list", List{Record{{"jctPaneltitle", "ch0043"}, {"name", holder}}, Record{{"jctPaneltitle", "ch0001"}}}}});
    EXPECT_EQ(textIn(shown("tip_node_2"), "txt_holder"), "s8.乙");
    EXPECT_EQ(shown("tip_node_2").childCount(), shown("tip_node_1").childCount());
    // Place 2 has a holder and no longer shows its image, while place 1 without a name still does.
    EXPECT_TRUE(shown("img_1") && !shown("img_2"));
}

TEST_F(Hub, ThePreviewCountsToMidnightAndClosesOnItsDay) {
    enterUnserved();
    // The opening is set to the next day of the server, so the countdown runs to the coming
    // midnight.
    FunManager::getOpenByDataId("so_107").set("par", List{game::getSvrOpenDay() + 1, 200});
    Clock::Date date = Clock::localDate(static_cast<int64_t>(net().getServerTimeSecond()));
    // Only the time of day is changed. The date stays, and with it the day number used for the
    // opening above. Ten seconds remain, which are rounded up to one minute.
    date.hour = 23;
    date.minute = 59;
    date.second = 50;
    tell(S_29_IdMsg, {{"strValue", numberText(static_cast<double>(Clock::fromLocalDate(date)) * 1000)}});
    open("Panel_pre_show");
    step();
    EXPECT_EQ(textOf("txt_day") + textOf("txt_hour") + textOf("txt_minute"), "001");
    // Two seconds past midnight the awaited day has begun, and the panel closes by itself.
    step(12);
    EXPECT_FALSE(isOpen("Panel_pre_show"));
}

}  // namespace
