// The boss bounty, the reminders, a boss's deadline and the maps of the ring spirits.
#include "app/manager/config/boss.h"
#include "client_test.h"

using Bounty = ClientTest;

static Value stateOf(std::initializer_list<int> statuses) {
    Value groups = List{}, bosses = List{};
    for (int status : statuses) {
        groups.push({{"intValue", groups.size()}, {"intValue2", 1}, {"intValue3", status}});
        for (int boss = 0; boss < 4; ++boss) bosses.push({{"intValue", bosses.size() + 1}, {"intValue2", status ? 1 : 0}});
    }
    return {{"groupList", groups}, {"bossList", bosses}};
}

TEST_F(Bounty, OpensOnTheGroupAskedForElseOnTheMostUsefulOne) {
    struct Case {
        Value args, state;
        const char* firstBoss;
    };
    enterGame();
    for (const Case& test : {Case{Record{{"tab", 3}}, stateOf({2, 1, 0, 0}), "炎魔赤练"}, Case{{}, stateOf({2, 0, 1, 1}), "狐妖媚娘"},
                             Case{{}, stateOf({2, 0, 0}), "山魈王"}, Case{{}, stateOf({2, 2}), "赤尾妖狐"}}) {
        net().xuanshangInfo = Record{};
        open("Panel_boss_xuanshang", test.args);
        takeSent(C_1126_NULL);
        reply(0, test.state);
        step(1);
        EXPECT_EQ(textOf("txt_name", 1), test.firstBoss);
        LayerManager::close("Panel_boss_xuanshang");
        step(1);
    }
}

TEST_F(Bounty, AFinishedGroupIsClaimedAndStamped) {
    enterAsVeteran();
    Node window = open("Panel_boss_xuanshang").widget;
    step(1);
    EXPECT_TRUE(net().isBossRedPoint);
    EXPECT_EQ(textOf("title", 3), "二阶妖王(1/4)");
    tap("btn_get");
    step(1);
    EXPECT_TRUE(shown("img_get"));
    EXPECT_FALSE(window.get("list_reward").visible());
    EXPECT_FALSE(net().isBossRedPoint);
}

TEST_F(Bounty, ABossOfTheFirstGroupIsFlownTo) {
    enterGame();
    net().xuanshangInfo = stateOf({0});
    open("Panel_boss_xuanshang");
    step(1);
    tap("list_boss", 2);
    tap("btn_go");
    EXPECT_SENT(C_157_Str2Msg, {{"strValue", "m30102"}, {"strValue2", net().mCurMapId}});
    EXPECT_FALSE(LayerManager::isPanelOpened("Panel_boss_xuanshang"));
}

TEST_F(Bounty, AWelfareReminderNamesTheKindOfItsGroupAndNeedsOne) {
    enterGame();
    Value group = GameConfigManager::getGameBossGroupByType(2)[1];
    Node window = open("Panel_focus_fuli", {{"groupId", group["id"]}}).widget;
    EXPECT_EQ(window.get<Text>("txt_name").text(), group["bossName"].str() + "【跨服】");
    LayerManager::open("Panel_focus_fuli", {{"groupId", -5}});
    EXPECT_FALSE(LayerManager::isPanelOpened("Panel_focus_fuli"));
}

TEST_F(Bounty, TheDeadlineRestartsAtEachOpeningAndEndsByItself) {
    enterGame();
    for (auto [whole, percent] : {std::pair{60000, 50}, {0, 25}, {10000, 100}}) {
        Node window = open("Panel_bottom_progress", {{"errorInfo", Record{{"time", 5}}}, {"pars", List{30, "Mb0101", whole}}}).widget;
        EXPECT_NEAR(window.get<ProgressBar>("bar_time").percent(), percent, 2) << whole;
        step(4);
        ASSERT_TRUE(LayerManager::isPanelOpened("Panel_bottom_progress"));
    }
    step(3);
    EXPECT_FALSE(LayerManager::isPanelOpened("Panel_bottom_progress"));
}

TEST_F(Bounty, TheRingSpiritsTrackerListsItsBossesAndLeadsOut) {
    enterAsVeteran();
    server.run(R"([["go", "m81702"]])");
    step(3);
    EXPECT_EQ(textOf("txt_state", 3), "(已刷新)");
    tap("btn_tuichu");
    step(3);
    EXPECT_EQ(net().mCurMapId, "m10201");
}
