// The window of the operator's events, and the cycle that all its pages follow.
#include "operator/operator_test.h"

namespace {

using OperatorHostTest = OperatorTest;

int shownTab() { return LayerManager::getPanelByName("Panel_qdhd_base")->subject().i(); }

TEST_F(OperatorHostTest, TheArgumentNamesTheEventAndTheLastTabOfATemplate) {
    enterUnserved();
    struct Case { Value args; const char* event; int tab; };
    // The second part is a template, and among 55, 44, 44, 20 the last 44 is tab 3. Template 99 is
    // not there and falls back to tab 1, as does an argument without a template. A number given as
    // "tab" is sent as text.
    const Case cases[]{
        {"7_1;44", "7_1", 3},
        {"7_1;99", "7_1", 1},
        {"7_1", "7_1", 1},
        {Record{{"tab", 305}}, "305", 1},
    };
    for (const auto& each : cases) {
        openTabs(List{tab("a", "55"), tab("b", "44"), tab("c", "44"), tab("d", "20")}, each.args);
        EXPECT_SENT(C_1352_IdMsg, {{"strValue", each.event}});
        EXPECT_EQ(shownTab(), each.tab) << each.event;
        shut("Panel_qdhd_base");
    }
}

TEST_F(OperatorHostTest, ANewListKeepsTheTabAndAsksAgainOnlyWhenItMoved) {
    enterUnserved();
    openTabs(List{tab("a", "55"), tab("b", "44")}, "7_1;44");
    EXPECT_EQ(asked(), "b");
    // Tab "b" keeps its place, so neither the new list nor a press on the tab already shown may
    // ask for its rows again.
    sendTabs(List{tab("a", "55"), tab("b", "44"), tab("c", "20")});
    press("list_type", 2);
    EXPECT_EQ(asked(), "");

    // Now "b" moves from 2 to 4. The choice follows the tab and not the position, and the rows are
    // asked for anew.
    sendTabs(List{tab("c", "20"), tab("d", "44"), tab("a", "55"), tab("b", "44")});
    EXPECT_EQ(shownTab(), 4);
    EXPECT_EQ(asked(), "b");
    // The chosen tab is gone, so the first one takes over.
    sendTabs(List{tab("c", "20"), tab("a", "55")});
    EXPECT_EQ(asked(), "c");
}

TEST_F(OperatorHostTest, ATabWithoutAPageLeavesTheFormerOneInSight) {
    enterUnserved();
    openTabs(List{tab("a", "55"), tab("b", "7777")});
    // Takes away the request made on opening, so that the one read at the end comes from the
    // return to the first tab.
    asked();
    press("list_type", 2);
    EXPECT_EQ(told(), "活动页面暂未配置");
    EXPECT_TRUE(shown("lay_go"));
    press("list_type", 1);
    EXPECT_EQ(asked(), "a");
}

TEST_F(OperatorHostTest, TabsOfOneTemplateNeverShowOrBuyEachOthersRows) {
    enterUnserved();
    openTabs(List{tab("a", "55"), tab("b", "55")});
    const Value rows = List{Record{{"conditoDesc", "甲"}, {"status", 1}, {"para", "1"}}};
    sendContent("a", "55", rows);
    ASSERT_TRUE(cell(1));
    press("list_type", 2);
    EXPECT_FALSE(cell(1));
    // A late answer for the tab just left. Both tabs share a template, so the rows have to be told
    // apart by the tab's id.
    sendContent("a", "55", rows);
    EXPECT_FALSE(cell(1));

    sendContent("b", "55", rows);
    press(cell(1).get("btn_get"));
    EXPECT_EQ(claimSent()["strValue"], "b");
}

TEST_F(OperatorHostTest, ClaimsNameTheServersPositionAndTheLastOnePutsTheDotOut) {
    auto task = [](int status) { return Record{{"conditoDesc", "任务"}, {"status", status}, {"para", "10,3"}, {"counter", 15}}; };
    // Claimed rows sink to the end, so the cells show positions 0, 2, 3, 1. The third cell is
    // therefore position 3 on the server, and the press on the first is ignored while that claim
    // is unanswered.
    openPage("55", List{task(1), task(2), task(0), task(1)});
    press(cell(3).get("btn_get"));
    press(cell(1).get("btn_get"));
    EXPECT_SENT(C_1354_Int2Str2Msg, {{"strValue", "a"}, {"intValue", 3}, {"intValue2", 1}});
    EXPECT_NOT_SENT(C_1354_Int2Str2Msg);
    answerClaim();
    EXPECT_TRUE(cell(3).get("img_get").visible());
    EXPECT_TRUE(tabHasDot(1));

    press(cell(1).get("btn_get"));
    // A refused claim leaves the row claimable and the dot lit; the same row is claimed again
    // below.
    answerClaim(-1);
    EXPECT_TRUE(tabHasDot(1));
    press(cell(1).get("btn_get"));
    answerClaim();
    EXPECT_FALSE(tabHasDot(1));
}

TEST_F(OperatorHostTest, RowsThatComeDuringAClaimAreAskedForAgain) {
    auto rows = [] { return List{Record{{"conditoDesc", "任务"}, {"status", 1}, {"para", "1"}}}; };
    openPage("55", rows());
    press(cell(1).get("btn_get"));
    // These rows arrive between claim and answer, so they may not yet reckon with the claim. After
    // the answer the page asks for fresh ones and claims nothing meanwhile.
    sendContent("a", "55", rows());
    answerClaim();
    press(cell(1).get("btn_get"));
    EXPECT_FALSE(claimSent());
    EXPECT_EQ(asked(), "a");
}

TEST_F(OperatorHostTest, OnlyTheShownPageFollowsTheDayChange) {
    enterUnserved();
    openTabs(List{tab("a", "20"), tab("b", "24"), tab("c", "34")});
    for (int position = 1; const char* shownTab : {"a", "b", "c"}) {
        press("list_type", position++);
        // Drops the request that opening the tab made, so the next one can only come from the
        // change of day.
        asked();
        net().dispatchEvent(EVENT_DAY_UPDATE);
        EXPECT_EQ(asked(), shownTab);
    }
}

TEST_F(OperatorHostTest, APageThatMidnightFoundHiddenSellsNothingBeforeItsNewGoodsAreThere) {
    enterUnserved();
    openTabs(List{tab("a", "24"), tab("b", "55")});
    const Value goods = List{Record{{"itemList", items("I2604001")}, {"para", "10"}, {"playersurpluscount", 3}}};
    sendContent("a", "24", goods);
    press("list_type", 2);
    // Without a midnight in between, the goods known from before are back at once, with no new
    // content.
    press("list_type", 1);
    EXPECT_TRUE(cell(1));
    press("list_type", 2);
    // The page is hidden and asks for nothing now, but its goods are yesterday's. On return it has
    // to stay empty until new ones come.
    net().dispatchEvent(EVENT_DAY_UPDATE);
    press("list_type", 1);
    EXPECT_FALSE(cell(1));
    sendContent("a", "24", goods);
    EXPECT_TRUE(cell(1));
}

}  // namespace
