/*
 * Plays hosted hunting from both ends: the windows in which it is started, watched and paid out,
 * and the server's record of hours used. Most tests enter the game, open a window or start
 * hosting, let time pass with step(), and then read texts, sent messages or the server's state.
 * Where a test needs an exact answer it pushes the message itself instead of letting the server
 * produce it. Messages and window changes take effect over time, so the steps between an action
 * and its check are part of the test.
 */
#include "app/MyApp.h"
#include "app/UserConfig.h"
#include "app/control/AIManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/items.h"
#include "app/manager/config/maps.h"
#include "client_test.h"
#include "core/clock.h"
#include "edited_tables.h"
#include "engine/files.h"
#include "native/event_ids.h"
#include "native/events.h"

class HangUpTest : public ClientTest {
protected:
    // Forgets earlier messages first, so that the expected request can only come from this
    // opening. The reply carries the stock in minutes and the state of five grants, and the step
    // lets the window take it in.
    void openStamina(int tab, int minutes, const Value& grants = List{0, 0, 0, 0, 0}) {
        sent.clear();
        open("Panel_hangup_tili_base", {{"tab", tab}});
        EXPECT_SENT(C_3027_NULL, {});
        reply(0, {{"status", minutes}, {"count", 61}, {"list", grants}});
        step(1);
    }

    // The client learns the time from the server as text in milliseconds. The day is fixed, so a
    // test depends on the hour and minute it names and not on when it is run.
    void setTimeOfDay(int hour, int minute) {
        push(S_29_IdMsg, {{"strValue", std::to_string(1000 * Clock::fromLocalDate({2024, 5, 1, hour, minute, 10, 0, 0}))}});
    }
};

TEST_F(HangUpTest, HostingIsActivatedStartedAndCancelledForItsGains) {
    enterAsVeteran();
    net().enterMap("m30204");
    step(1);
    press("btn_autoHangup");
    press("btn_jihuo");
    press("btn_start");
    confirm();
    step(1);
    EXPECT_FALSE(isOpen("Panel_hangup_base"));
    EXPECT_EQ(textOf("txt_time"), "剩余托管时间：06:00:00");
    // Hosts for a little over two minutes, so that there are gains for the result window to list.
    step(125);
    press("取消托管");
    EXPECT_FALSE(isOpen("Panel_hangup_lock"));
    EXPECT_EQ(textOf("txt_name", 1), "强化石");
    press("btn_start");
    EXPECT_FALSE(isOpen("Panel_hangup_reward"));
}

TEST_F(HangUpTest, WhoComesBackAfterALongTimeIsPaidForTheHoursOfHisLevel) {
    // The start is set back by 36000000 ms, ten hours. From 17:00 that leads to 07:00 on the same
    // day; with the real clock, a run in the early morning would reach across midnight, where
    // hours are counted differently. Of the ten hours only the 360 minutes left are paid.
    Clock::setManual(1000, Clock::fromLocalDate({.year = 2023, .month = 11, .day = 15, .hour = 17}));
    server.changeVeteran(R"([["set", "hangup.since", "${now - 36000000}"], ["set", "hangup.left", 360]])");
    enterAsVeteran();
    Player::until("the gains", [] { return isOpen("Panel_hangup_reward"); });
    EXPECT_EQ(server.state()["hangup"]["used"], 360);
    EXPECT_TRUE(says("txt_break", "用完")) << textOf("txt_break");
}

TEST_F(HangUpTest, WhoLeavesTheClientOnIsToldWhenHisHoursAreUsedUp) {
    constexpr double kHours = 6 * 3600, kMinute = 60;
    enterAsVeteran();
    AIManager::startHangUp(net().mCurMapId);
    // Stops one minute before the six hours are over and then goes one minute beyond, so hosting
    // may end neither early nor late.
    step(kHours - kMinute);
    EXPECT_TRUE(isOpen("Panel_hangup_lock"));
    step(2 * kMinute);
    EXPECT_FALSE(isOpen("Panel_hangup_lock"));
    EXPECT_TRUE(says("txt_break", "用完")) << textOf("txt_break");
}

TEST_F(HangUpTest, HostingEndsWithADeathAndWithTheFlightHome) {
    enterAsVeteran();
    for (const auto& [end, told] : {std::pair{R"([["do", "gmdie"]])", "击败"}, {R"([["go", "m10101"]])", "自动回城"}}) {
        server.run(R"([["go", "m30204"]])");
        step(2);
        AIManager::startHangUp(net().mCurMapId);
        step(1);
        server.run(end);
        Player::until("the result", [] { return isOpen("Panel_hangup_reward"); }, 5);
        EXPECT_TRUE(says("txt_break", told)) << textOf("txt_break");
        // A start of 0 shows that the server has ended the hosting too, not only the client's
        // window.
        EXPECT_EQ(server.state()["hangup"]["since"], 0);
        shut("Panel_hangup_reward");
        // The first round leaves the character dead, so he has to rise before he can host again.
        server.run(R"([["do", "rise"]])");
    }
}

TEST_F(HangUpTest, TheHoursBeforeMidnightAreNoneOfToday) {
    enterAsVeteran();
    // Hosting starts at 23:00. Thirty minutes are gone by 23:30 and cost today nothing; 200
    // minutes reach past midnight, and the new day is charged its full 360.
    for (auto [minutes, used] : {std::pair{30, 0}, {200, 360}}) {      // the first were used up before it
        server.run(
            R"([["set", "hangup.since", "${today - 3600000}"], ["set", "hangup.left", %d], ["emit", "midnight"], ["do", "end hosting"]])",
            {minutes});
        EXPECT_EQ(server.state()["hangup"]["used"], used) << minutes;
    }
}

TEST_F(HangUpTest, TheLevelSetsTheHours) {
    enterGame({{"lv", 350}, {"mapId", "m30204"}});
    // With recycling switched on, the start button sends at once instead of asking first.
    UserConfig::setConf("IsRecycle", 1);
    for (auto [level, hours, percent] : {std::tuple{350, 1, 0.f}, {425, 2, 30.f}, {700, 6, 100.f}}) {
        net().mLevel = level;
        open("Panel_hangup_base");
        step(1);
        EXPECT_FLOAT_EQ(shown("lay_jindutiao").as<ProgressBar>().percent(), percent);
        tap("btn_start");
        EXPECT_EQ(AIManager::getHangTime(), hours);
        // Takes the message out of the sent ones, so each round has to produce its own.
        EXPECT_TRUE(takeSent(C_49_GuajiSetting));
        step(1);
    }
}

TEST_F(HangUpTest, TheQuestionOfRecyclingIsAskedOnceAndNotOnForbiddenMaps) {
    standIn({"Panel_set"});
    enterGame({{"lv", 350}, {"mapId", "m30204"}});
    open("Panel_hangup_base");
    step(1);
    // Moves the player to a forbidden map and keeps the real one for the way back. There the start
    // button must not even ask about recycling.
    const Value here = std::exchange(net().mCurMapId, "m80701");
    tap("btn_start");
    EXPECT_EQ(promptText(), "");
    net().mCurMapId = here.str();

    tap("btn_start");
    EXPECT_EQ(promptText(), "您尚未开启自动回收功能，是否需要设置拾取筛选？");
    // Declining leads to the settings and sends nothing. The question counts as asked from then
    // on, so the next tap starts hosting directly.
    cancel();
    EXPECT_EQ(LayerManager::getPanelByName("Panel_set")->var["args"]["tab"], 2);
    EXPECT_NOT_SENT(C_49_GuajiSetting);
    shut("Panel_set");
    tap("btn_start");
    EXPECT_TRUE(takeSent(C_49_GuajiSetting));
}

TEST_F(HangUpTest, TheLockScreenTellsOfBreaksAndOfALostConnection) {
    enterGame();
    // The time is given in hours: 2.5 becomes 02:30:00.
    open("Panel_hangup_lock", {{"maxTime", 2.5}});
    EXPECT_EQ(textOf("txt_time"), "剩余托管时间：02:30:00");
    net().dispatchEvent(EVENT_BREAK_HANGUP_TYPE, {{"type", 2}});
    EXPECT_TRUE(markupOf("txt_desc").ends_with("生命低于30%，已自动回城")) << markupOf("txt_desc");
    EXPECT_FALSE(shown("txt_desc1"));
    net().dispatchEvent(EVENT_SOCKET_ERROR, {{"code", 2}});
    EXPECT_EQ(textOf("txt_desc1"), "当前处于离线托管状态");
    LayerManager::getTargetNode("Panel_hangup_lock", "btn_cancel").click();
    // With the connection lost, cancelling must not try to tell the server.
    EXPECT_NOT_SENT(C_51_NULL);
}

TEST_F(HangUpTest, TheLockScreenNamesTheMonsterThatKilled) {
    enterAsVeteran();
    // Gives the server's monsters time to come into sight, since the death event carries only an
    // id and the name has to be found through it.
    step(1);
    open("Panel_hangup_lock");
    net().dispatchEvent(EVENT_SELF_DEAD, {{"params", server.state()["sight"]["monsters"][1]["id"]}});
    EXPECT_NE(markupOf("txt_desc").find("中州城被野兔"), std::string::npos) << markupOf("txt_desc");
}

TEST_F(HangUpTest, TheCloseCodeDecidesWhereCancellingLeads) {
    for (auto [code, scene] : {std::pair(1, "SceneUpdate"), {0, "SceneSelectServer"}}) {
        enterGame();
        open("Panel_hangup_lock");
        net().dispatchEvent(EVENT_SOCKET_ERROR, {{"code", code}});
        LayerManager::getTargetNode("Panel_hangup_lock", "btn_cancel").click();
        // The scene changes shortly after the click, not within it.
        step(0.05);
        EXPECT_EQ(GAMEAPP::runningScene(), scene);
    }
}

// Else the two devices would throw each other out in turn.
TEST_F(HangUpTest, WhoWasReplacedByAnotherDeviceDoesNotLogInAgainByCancelling) {
    enterGame();
    open("Panel_hangup_lock");
    // The notice comes before the socket error, so it must still be remembered when the button
    // chooses the scene.
    push(S_7_NULL);
    NativeEvents::raise(EVENT::HOSTEVENT_SOCKET_ERROR, 0, 0);
    LayerManager::getTargetNode("Panel_hangup_lock", "btn_cancel").click();
    step(0.05);
    EXPECT_EQ(GAMEAPP::runningScene(), "SceneUpdate");
}

TEST_F(HangUpTest, AKillersNameIsNoMarkup) {
    enterGame();
    // breakPar joins time, map and killer with commas. The text is shown as markup, so an
    // unescaped name would be read as a tag. No gains are sent, hence the tip in place of the
    // list.
    push(S_50_GuajiShouyi, {{"guajiTime", 1000}, {"breakType", 5}, {"breakPar", "1700000000000,m30204,<u>x"}});
    step(1);
    EXPECT_TRUE(markupOf("txt_break").ends_with("您在荒原深处被&lt;u&gt;x击败，托管结束")) << markupOf("txt_break");
    EXPECT_TRUE(shown("txt_tips") && !shown("List1"));
}

TEST_F(HangUpTest, CashComesFirstAmongTheGainsAndThenQuality) {
    // The test writes into the shared item table, so this guard is created before the edit and
    // lives until the end of the test.
    const EditedTables edited(GameConfigManager::itemConfigs);
    enterGame();
    // This type makes the item count as cash, which puts it ahead of the others although it is
    // pushed last.
    GameConfigManager::getItemInfo("I3802008").set("type2", 3801);
    List gains;
    for (const char* id : {"I2100001", "I2700101", "I3802008"}) gains.push({{"strValue", id}, {"intValue", 1}});
    push(S_50_GuajiShouyi, {{"breakType", 0}, {"shouyi", gains}});
    step(1);
    EXPECT_EQ(textOf("txt_name", 1) + textOf("txt_name", 2) + textOf("txt_name", 3), "金币袋宝石礼盒回血丹");
}

TEST_F(HangUpTest, StaminaIsNeededAndAHardMapIsAskedAbout) {
    enterGame({{"lv", 650}});
    UserConfig::setConf("IsRecycle", 1);
    // With no stamina in stock the button must not send anything.
    openStamina(1, 0);
    tap("btn_goto", 4);
    EXPECT_NOT_SENT(C_49_GuajiSetting);

    push(S_3027_TempMap, {{"status", 150}});
    EXPECT_EQ(textOf("txt_left_time"), "2时30分");
    EXPECT_EQ(textOf("txt_map_name", 2), "【瑶池二层】");
    tap("btn_goto", 2);
    EXPECT_EQ(promptText(), "该地图难度太高，推荐激活<br/>宠物<font color='#00FF00'>麻痹之心</font>后前往！");
    // Only the confirmation sends the map's id and closes the window; 150 minutes of stock alone
    // do not skip the question.
    confirm();
    step(1);
    EXPECT_EQ(takeSent(C_157_Str2Msg)["strValue"], "m31002");
    EXPECT_FALSE(isOpen("Panel_hangup_tili_base"));
}

TEST_F(HangUpTest, AMissedGrantIsClaimedLateAndAnUnearnedOneLeadsToTheGoals) {
    standIn({"Panel_week_base"});
    enterGame({{"lv", 650}});
    setTimeOfDay(12, 45);
    openStamina(2, 59, List{1, 0, 1, 2, 0});
    // 59 minutes are 0.98 hours and are shown as 0.9: the figure is cut off, not rounded up to an
    // hour that is not there.
    EXPECT_EQ(textOf("txt_time_left") + textOf("txt_now") + textOf("txt_left"), "0.9小时2小时8小时");
    tap("补领");
    EXPECT_SENT(C_3028_Int2IdMsg, {{"intValue", 2}, {"intValue2", 1}});
    // Only the third grant changes, from 1 to 2, and with that the button for late claims
    // disappears.
    reply(0, {{"status", 179}, {"list", List{1, 0, 2, 2, 0}}});
    EXPECT_FALSE(shown("补领"));
    press("前往");
    EXPECT_FALSE(isOpen("Panel_hangup_tili_base"));
}

TEST_F(HangUpTest, TheStockStaysWithinItsBar) {
    const EditedTables edited(GameConfigManager::GlobalPars);
    enterGame({{"lv", 650}});
    openStamina(2, 23 * 60);
    EXPECT_EQ(textOf("txt_left"), "1小时");
    // Thirty hours are more than the stock can hold. The rest must stop at 0 instead of turning
    // negative, and the bar at 100.
    push(S_3027_TempMap, {{"status", 30 * 60}});
    EXPECT_EQ(textOf("txt_left"), "0小时");
    EXPECT_EQ(shown("img_bar").as<ProgressBar>().percent(), 100);
    // A maximum of 0 would make the share a division by zero; the bar has to show 0 instead.
    GameConfigManager::GlobalPars[1].set("maxHangUpTime", 0);
    push(S_3027_TempMap, {{"status", 60}});
    EXPECT_EQ(shown("img_bar").as<ProgressBar>().percent(), 0);
}

TEST_F(HangUpTest, EveryTierOfOfflineRewardsHasItsMap) {
    enterGame();
    const Value tiers = parseJson(*Files::read("src/app/data/GameOffline.json"));
    // An empty table would let the loop below pass without checking a single tier.
    ASSERT_FALSE(tiers.empty());
    for (const Value& tier : tiers.items()) EXPECT_TRUE(GameConfigManager::getMapInfo(tier["map"])["playerLv"]) << tier["map"].str();
}
