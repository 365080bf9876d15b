/*
 * Checks which page the forging window shows, whether the tab comes from the argument, a tap or an
 * event, and which tabs are visible or refuse. openTab() shuts the window first, so its argument
 * counts each time, while a plain open() on an open window leaves the page alone. The chapter of
 * the elements, their levels and the opening rules are set up by the test before the tab is asked
 * for.
 */
#include "app/manager/opening/FunManager.h"
#include "forge/forge_test.h"

using ForgeWindow = ForgeTest;

TEST_F(ForgeWindow, TheArgumentChoosesThePage) {
    struct Case { Value args; const char* page; };
    enter();
    // No argument opens strengthening, and so does 7 as long as the elements are closed. tab2 is
    // numbered differently: its 7 is the page of the six paths.
    const Case cases[]{
        {{}, "Panel_casting_strong"},
        {3, "Panel_casting_feisheng"},
        {7, "Panel_casting_strong"},
        {Record{{"tab2", 7}}, "Panel_casting_liudao"},
    };
    for (const Case& c : cases) {
        openTab(c.args);
        EXPECT_EQ(page(), c.page);
        EXPECT_FALSE(shown("tab_yuansu")) << "the chapter of the elements is not complete";
    }
    // Completes the chapter, after which the same 7 opens the page of wind.
    push(S_702_FinishTaskResp, {{"id", "Ys1004"}});
    for (const Case& c : {Case{7, "Panel_casting_yuansu_feng"}, {Record{{"tab", 11}}, "panel_strong_zs"}}) {
        openTab(c.args);
        EXPECT_EQ(page(), c.page);
        EXPECT_TRUE(shown("tab_yuansu") && shown("tab_7") && !shown("tab_1"));
    }
    open("Panel_casting_base", 2);
    EXPECT_EQ(page(), "panel_strong_zs") << "it is open already";
}

TEST_F(ForgeWindow, RowsAndEventsChangeTheTab) {
    enterWithElements();
    net().mYuanSuLevel.set(2, 29);
    openTab(2);
    tap("tab_yuansu");
    EXPECT_EQ(page(), "Panel_casting_yuansu_feng");
    tap("tab_8");
    EXPECT_EQ(told(), "火元素达到30级后开启");
    EXPECT_EQ(page(), "Panel_casting_yuansu_feng");
    // An event changes the tab across the rows, so the first row is back without a tap on it.
    net().dispatchEvent(EVENT_CHANGE_SELECTTABINDEX, {{"tab", 3}});
    EXPECT_EQ(page(), "Panel_casting_feisheng");
    EXPECT_TRUE(shown("tab_1") && !shown("tab_7"));
    net().dispatchEvent(EVENT_CHANGE_SELECTTABINDEX, {{"tab", 9}});
    // The row of the elements comes up with tab 9, which the event chose, and not with its first
    // tab.
    tap("tab_yuansu");
    EXPECT_EQ(page(), "Panel_casting_yuansu_bing");
}

TEST_F(ForgeWindow, ClosedSystemsHideOrRefuse) {
    enterGame({{"lv", 5}});
    openTab(2);
    EXPECT_EQ(page(), "Panel_casting_strong");
    EXPECT_TRUE(shown("tab_2"));
    EXPECT_FALSE(shown("tab_3"));

    Value ascension = FunManager::getOpenByDataId("so_1039_a");
    // The rule is shared with later tests, so its mode and par are copied here and put back at the
    // end.
    const Value before = ascension.copy();
    ascension.set("mode", 7);
    for (auto [day, isShown] : {std::pair{7, true}, {8, false}}) {
        ascension.set("par", List{day, 300});
        openTab({});
        EXPECT_EQ(bool(shown("tab_3")), isShown) << "opens on day " << day;
    }
    ascension.set("mode", before["mode"]);
    ascension.set("par", before["par"]);
}
