// The boss bounty, the reminders, a boss's deadline and the maps of the ring spirits.
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/boss.h"
#include "app/manager/config/monsters.h"
#include "client_test.h"
#include "engine/input.h"
#include "engine/rects.h"
#include "practice/ways.h"

using Bounty = ClientTest;

// Makes the bounty's state from one status per group. Groups count from 0 and bosses from 1, four
// to a group, so {2, 0} gives bosses 1 to 4 as killed and 5 to 8 as not. Status 0 is an unfinished
// group, 1 one whose reward waits and 2 one already claimed; both 1 and 2 mark the four bosses as
// killed.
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
    // The first case names its tab and the others leave the choice to the window. The second and
    // third begin alike with {2, 0}, but a status of 1 in the third group draws the window away
    // from the unfinished second one.
    const Case cases[]{
        {Record{{"tab", 3}}, stateOf({2, 1, 0, 0}), "炎魔赤练"},
        {{}, stateOf({2, 0, 1, 1}), "狐妖媚娘"},
        {{}, stateOf({2, 0, 0}), "山魈王"},
        {{}, stateOf({2, 2}), "赤尾妖狐"},
    };
    for (const Case& test : cases) {
        // Clears what the case before left behind, so that the window has to take its state from
        // the answer given below.
        net().xuanshangInfo = Record{};
        open("Panel_boss_xuanshang", test.args);
        takeSent(C_1126_NULL);
        reply(0, test.state);
        step(1);
        EXPECT_EQ(textOf("txt_name", 1), test.firstBoss);
        shut("Panel_boss_xuanshang");
    }
}

TEST_F(Bounty, IsInTheTrackerFromItsLevelOn) {
    enterGame();
    serve();
    // 174 is one level short and 175 the first that counts. Both are reached in the same game, so
    // the levels have to rise.
    for (auto [level, isOffered] : {std::pair{174, false}, {175, true}}) {
        arrange(R"([["do", "rise to level", %s]])", {level});
        EXPECT_EQ(bool(TaskControl::getDailyTask(Const::TASK_xsboss)), isOffered) << level;
    }
}

TEST_F(Bounty, AFinishedGroupIsClaimedAndStamped) {
    enterAsVeteran();
    Node window = open("Panel_boss_xuanshang").widget;
    step(1);
    EXPECT_TRUE(net().isBossRedPoint);
    EXPECT_EQ(textOf("title", 3), "二阶妖王(1/4)");
    // One press changes three things: the stamp appears, the list of rewards is hidden, and the
    // red point that stood before goes out.
    press("btn_get");
    EXPECT_TRUE(shown("img_get"));
    EXPECT_FALSE(window.get("list_reward").visible());
    EXPECT_FALSE(net().isBossRedPoint);
}

TEST_F(Bounty, TheDayAfterTheFirstRewardTheGroupCanEarnItsDailyOne) {
    enterAsVeteran();
    show("Panel_boss_xuanshang");
    press("btn_get");
    EXPECT_EQ(textOf("txt_kind"), "首通奖励");
    // Midnight sets the group's kills back to 0/4 and turns its reward from the one for the first
    // time into the daily one.
    arrange(R"([["emit", "midnight"]])");
    EXPECT_EQ(textOf("title", 2), "一阶妖王(0/4)");
    EXPECT_EQ(textOf("txt_kind"), "每日奖励");

    arrange(R"([["for", "boss in ['Mb0101', 'Mb0102', 'Mb0103', 'Mb0104']", [["emit", "kill", {"templateId": "${boss}"}]]]])");
    // Counted after the four kills and before the claim, so that the difference of 5 comes from
    // the daily reward alone. The window is closed and opened again to show the finished group.
    const int scrolls = held("I4004001");
    shut("Panel_boss_xuanshang");
    show("Panel_boss_xuanshang");
    press("btn_get");
    EXPECT_EQ(held("I4004001"), scrolls + 5);
}

TEST_F(Bounty, ABossOfTheFirstGroupIsFlownTo) {
    enterGame();
    net().xuanshangInfo = stateOf({0});
    open("Panel_boss_xuanshang");
    step(1);
    tap("list_boss", 2);
    tap("btn_go");
    // The flight names the boss's map and the one the player is on. The window closes at once, as
    // no reply has been given when that is checked.
    EXPECT_SENT(C_157_Str2Msg, {{"strValue", "m30102"}, {"strValue2", net().mCurMapId}});
    EXPECT_FALSE(isOpen("Panel_boss_xuanshang"));
}

TEST_F(Bounty, OneArrivesBesideTheBossAlsoAfterALookAtOthersOfHisMap) {
    enterAsVeteran();
    // Clears the kills and leaves a search for another boss behind on the practice server. That
    // old search must not decide where the player arrives.
    arrange(R"([["set", "bounty.killed", {}], ["set", "boss.sought", ["Mb3010102"]]])");
    show("Panel_boss_xuanshang", {{"grade", 0}});
    tap("btn_go", 1);
    step(5);
    ASSERT_EQ(net().mCurMapId, "m30101");
    const Value fox = GameConfigManager::getMonster("Mb9902")["referPoints"][1];
    const Value me = server.state()["player"];
    // The distance is the sum of both directions, taken from the server's own position for the
    // player: 3 across and 1 down still pass, 3 and 2 do not.
    EXPECT_LE(std::abs(me["currentX"].i() - fox["x"].i()) + std::abs(me["currentY"].i() - fox["y"].i()), 4);
}

TEST_F(Bounty, AWelfareReminderNamesTheKindOfItsGroupAndNeedsOne) {
    enterGame();
    Value group = GameConfigManager::getGameBossGroupByType(2)[1];
    Node window = open("Panel_focus_fuli", {{"groupId", group["id"]}}).widget;
    EXPECT_EQ(window.get<Text>("txt_name").text(), group["bossName"].str() + "【跨服】");
    // No group has this id, so there is nothing to remind of and the window must not stay.
    LayerManager::open("Panel_focus_fuli", {{"groupId", -5}});
    EXPECT_FALSE(isOpen("Panel_focus_fuli"));
}

TEST_F(Bounty, TheDeadlineRestartsAtEachOpeningAndEndsByItself) {
    enterGame();
    // The bar shows the 30 seconds from pars against a whole in milliseconds: 30 of 60 is 50
    // percent, and 30 of 10 is held at 100. A whole of 0 gives 25, as if it were 120 seconds.
    for (auto [whole, percent] : {std::pair{60000, 50}, {0, 25}, {10000, 100}}) {
        Node window = open("Panel_bottom_progress", {{"errorInfo", Record{{"time", 5}}}, {"pars", List{30, "Mb0101", whole}}}).widget;
        EXPECT_NEAR(window.get<ProgressBar>("bar_time").percent(), percent, 2) << whole;
        // The window lasts the 5 seconds of errorInfo. Four of them pass after each opening, so
        // without a fresh start it would be gone in the second round; after the last one, 3 more
        // seconds end it.
        step(4);
        ASSERT_TRUE(isOpen("Panel_bottom_progress"));
    }
    step(3);
    EXPECT_FALSE(isOpen("Panel_bottom_progress"));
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

TEST_F(Bounty, TheRingRequirementIsRedUntilAllRingsAreWornYetTheServerDecides) {
    enterGame();
    push(S_158_SwitchMapResp, {{"mapId", "m81701"}, {"x", 20}, {"y", 20}});
    step(1);
    open("Panel_jieling", {{"par2", "N8170101"}});
    EXPECT_EQ(textOf("txt_need"), "至少穿齐1阶麻痹戒灵");
    EXPECT_EQ(shown("txt_need").color(), Const::COLOR_RED);
    // The requirement is shown in red, yet the button still sends the request with the person
    // spoken to and the present map. Whether the player may enter is left to the reply.
    tap("btn_into");
    EXPECT_SENT(C_185_Str2Msg, {{"strValue", "N8170101"}, {"strValue2", "m81701"}});
}

TEST_F(Bounty, ThePlayerMayPutTheDeadlineAway) {
    enterGame();
    open("Panel_bottom_progress", {{"pars", List{200, "Mb9902", 300000}}});
    step(1);
    tap("btn_close");
    EXPECT_FALSE(isOpen("Panel_bottom_progress"));
}

TEST_F(Bounty, TheDeadlineOfAShieldedBossEndsWithItsShieldsAndAnothersWithItsDeath) {
    enterGame();
    for (auto [kind, endsWithShields] : {std::pair{"Mb3480101", true}, {"Mb9902", false}}) {
        // The id and the template are the same text, so one string finds the boss and also names
        // its kind in the deadline.
        push(S_4002_InitEyeMonster, {{"chrList", List{Record{{"id", kind}, {"templateId", kind}, {"curHp", 9}, {"hp", 9}}}}});
        step();
        const CCNetGhost boss = NetCC::getGhostByID(kind);
        // Gives the boss a shield before the window opens, so that the 0 set afterwards is a real
        // fall. The value alone is not enough here; the event tells the window of it.
        boss.setNetValue(Const::attr_feng_hp, 5);
        const Record deadline{{"errorInfo", Record{{"time", 60}}}, {"pars", List{30, kind, 60000}}};
        open("Panel_bottom_progress", deadline);
        boss.setNetValue(Const::attr_feng_hp, 0);
        net().dispatchEvent(EVENT_NOTIFY_YUANSUDUN_CHANGE, {{"id", kind}});
        EXPECT_EQ(isOpen("Panel_bottom_progress"), !endsWithShields) << kind;
        step(1);
        // The shield still stands at 0, but a new deadline must open all the same. What ends the
        // window is the news of a fall while it is open, not the value found on opening.
        LayerManager::open("Panel_bottom_progress", deadline);
        EXPECT_TRUE(isOpen("Panel_bottom_progress")) << kind << " told before the new shields";
        step(1);
    }
    // The second boss's window is still open from the last round, since shields do not end it; the
    // death does.
    MainRole::ghostDie("Mb9902", {});
    EXPECT_FALSE(isOpen("Panel_bottom_progress"));
}

// Lets a moment pass first, so that the list has caught up with the latest news. The markup is
// returned instead of the plain text because the colour is part of the check: red for a target
// still to be fought, green for a finished one.
static std::string target(int row) {
    Player::pass(0.3);
    return Player::find("list", row).get<RichText>("title").markup();
}

TEST_F(Bounty, ATargetIsSelectedWhenInSightElseAskedFor) {
    enterGame({{"lv", 200}});
    openSystems();
    hearFloatingTexts();
    for (const auto& bounty : {stateOf({2, 0}), stateOf({2, 2, 0})}) {
        net().xuanshangInfo = bounty;
        LayerManager::open("Panel_xsbosstip");     // the HUD does so again when the next bounty begins
        step(1);
        EXPECT_EQ(target(1), "山魈王<font color='#FF0000'>(立即前往)</font>");
    }
    EXPECT_EQ(target(3), "巨蟹将军<font color='#FF0000'>(立即前往)</font>");
    // A creature of the fourth target's template now stands in sight, so the tap selects it and
    // opens its head display without asking the server where it is.
    push(S_4002_InitEyeMonster, {{"chrList", List{Record{{"id", "near"}, {"templateId", "Mb8120101"}, {"curHp", 9}, {"hp", 9}}}}});
    tap("list", 4);
    EXPECT_NOT_SENT(C_1135_IdMsg);
    EXPECT_TRUE(isOpen("Panel_ghosthead"));

    // Boss 6 is the second of the second group, so row 2 turns green. A tap on a finished target
    // sends nothing.
    push(S_1134_IntIdMsg, {{"intValue", 6}});
    EXPECT_EQ(target(2), "树妖王<font color='#00FF00'>(已完成)</font>");
    tap("list", 2);
    EXPECT_NOT_SENT(C_1135_IdMsg);
    tap("list", 1);
    // The request carries both templates of the target in one text, parted by a comma. The failing
    // reply then brings a message and the bounty window instead of a walk.
    EXPECT_SENT(C_1135_IdMsg, {{"strValue", "Mb0101,Mb0201"}});
    reply(-1);
    EXPECT_EQ(told(), "当前地图没有目标");
    EXPECT_TRUE(isOpen("Panel_boss_xuanshang"));

    // The same position is sent at both levels, but only at 200 does the target become
    // "autofight". The second round starts with that value still set, so it also shows that the
    // answer replaces it.
    for (int level : {200, 201}) {
        net().mLevel = level;
        push(S_1135_Int2IdMsg, {{"intValue", 40}, {"intValue2", 40}});
        EXPECT_EQ(MainRole::_taskTarget == "autofight", level == 200);
    }
}

TEST_F(Bounty, OnAPhoneTheTargetsTakeTheirTaps) {
    // The platform is chosen before entering, so that the game is built for a phone from the
    // start.
    startClient("android");
    enterAsVeteran({{"mapId", "m30302"}});
    step(1);
    listen(EVENT_MAP_TOUCHED);
    // The tap goes to a place on the screen and not to the list itself. If the list let it
    // through, the map would report a touch and the event names would not be empty.
    Input::tap(LayerManager::getPanelByName("Panel_xsbosstip")->widget.get("list").worldBox().centre());
    EXPECT_EQ(eventNames(), "");
}

TEST_F(Bounty, ThePcsButtonGoesWithTheLastBoss) {
    startClient("windows1");
    enterAsVeteran();
    server.run(R"([["go", "m30101"]])");
    step(1);
    serve(false);
    net().xuanshangInfo = stateOf({0});
    // The state was written by hand just above, so the event has to tell the button of it.
    net().dispatchEvent(EVENT_BOSS_XUANSHNAG);
    const Node button = LayerManager::getTargetNode("minicenter", "btn_boss");
    // The one group has bosses 1 to 4. The button is checked before each kill, so it must outlast
    // the first three and go with the fourth.
    for (int boss = 1; boss <= 4; ++boss) {
        EXPECT_TRUE(button.visible()) << boss;
        push(S_1134_IntIdMsg, {{"intValue", boss}});
    }
    EXPECT_FALSE(button.visible());
}

TEST_F(Bounty, TheVeteranGoesFromTheBountyThroughTheHallToATarget) {
    enterAsVeteran();
    Player::tapTopButton("缉拿BOSS");
    press("btn_get");
    EXPECT_TRUE(shown("img_get"));
    tap("list_type", 3);
    press("btn_go");
    EXPECT_SENT(C_1019_IntIdMsg, {{"intValue", 3}});
    LayerManager::close("Panel_jzboss_base");

    server.run(R"([["go", "m32902"]])");
    step(3);
    EXPECT_EQ(target(2), "狼妖啸天<font color='#FF0000'>(立即前往)</font>");
    // The kill happens on the practice server and is known there by its template. Its news must
    // turn the row from red to green while the tracker stays open.
    server.run(R"([["emit", "kill", {"templateId": "Mb0106"}]])");
    step(1);
    EXPECT_EQ(target(2), "狼妖啸天<font color='#00FF00'>(已完成)</font>");
}

TEST_F(Bounty, BothRemindersLeadToTheirGroupInTheHall) {
    enterAsVeteran();
    // The name is just the beginning of the one shown, since more may follow it.
    struct Case { int group; const char *page, *name; };
    const Case cases[]{
        {122, "Panel_flboss_rare", "玄冰凶兽"}, {413, "Panel_xyboss_rare", "玄兵剑灵"},        {452, "Panel_xyboss_rare", "纯钧剑魂"},
        {569, "Panel_ysboss_rare", "圣器护法"}, {232, "Panel_zhuanshi_boss_rare", "轮回魔君"}, {2, "Panel_fight_rare", "宝藏教主·神"},
    };
    for (const Case& each : cases) {
        // Group 2 stands for the other reminder, which is opened with a list of living bosses
        // instead of a group id. Both windows have the same button to look.
        if (each.group == 2) open("Panel_boss_focus", {{"aliveList", List{Record{{"id", "b211r"}}}}, {"totalItem", 1}});
        else open("Panel_focus_fuli", {{"groupId", each.group}});
        tap("btn_look");
        step(1);
        EXPECT_TRUE(LayerManager::getPanelByName(each.page)) << each.page;
        EXPECT_TRUE(textOf("monster_name").starts_with(each.name)) << textOf("monster_name");
        // Closes the hall, so that the next case cannot find the page this one has opened.
        LayerManager::close("Panel_jzboss_base");
        step(1);
    }
}
