// The application around the game: keys, the background, a new package, the ways out, a connection lost in the background.
#include "app/MyApp.h"
#include "app/MyLog.h"
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/exits.h"
#include "app/manager/TipsManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/net/once.h"
#include "app/server_days.h"
#include "app/session.h"
#include "app/ui/widgets/Com_prompt.h"
#include "client_test.h"
#include "engine/files.h"
#include "engine/input.h"
#include "engine/store.h"
#include "engine/view.h"
#include "native/channel_sdk.h"
#include "native/crash_reporter.h"
#include "native/device.h"
#include "practice/phone.h"

namespace {

// Covers what surrounds the game itself: keys, window size, start-up, errors, the ways out and the
// return after a lost connection. The plain tests start a client for some platform, feed it keys
// or messages of the channel's SDK, and look at prompts, scenes and recorded calls. The return
// tests enter the game, run the direct relogin and then play the server: S_47 names the map,
// values may follow, and S_48 completes the return. What the client restores or asks for again is
// checked after that, so the order of these pushes matters.
class AppTest : public ClientTest {
protected:
    // A full stroke, down and up, followed by a step of no length, so that the client can act on
    // it without time passing.
    void key(int code) {
        Input::key(code, true);
        Input::key(code, false);
        step(0);
    }
    // Joins the names in the order of the calls, each followed by a space; expected texts
    // therefore end in one.
    static std::string sdkCalls() {
        std::string calls;
        for (const auto& call : ChannelSdk::calls()) calls += call.func + " ";
        return calls;
    }
};

}  // namespace

TEST_F(AppTest, TheBackKeyAsksToQuit) {
    enterGame();
    key(Input::kEscape);
    EXPECT_EQ(promptText(), "确定需要退出游戏吗？");
    // The prompt is still open, so this stroke must not put a second one on top. One cancel then
    // has to leave none.
    key(Input::kEscape);
    cancel();
    EXPECT_EQ(promptText(), "") << "it was asked twice";
    EXPECT_FALSE(GAMEAPP::ended());
    key(Input::kEscape);
    confirm();
    EXPECT_TRUE(GAMEAPP::ended());

    // Keys without a meaning of their own are handed on as events, down and up.
    listen(EVENT_KEYBOARD_DOWN);
    listen(EVENT_KEYBOARD_UP);
    key(Input::keyCode('q'));
    EXPECT_EQ(eventNames(), "EVENT_KEYBOARD_DOWN EVENT_KEYBOARD_UP");
    WINDOWS_APP = true;
    key(Input::kEscape);
    EXPECT_EQ(promptText(), "") << "the PC client is left by its window";
}

TEST_F(AppTest, EscapeClosesATipBeforeItsWindow) {
    enterGame();
    open("Panel_sys_desc", LayerManager::getComponentByName("Panel_sys_desc")->def.sample());
    step(1);
    // Counted before the tip appears: the same number afterwards means that the tip is gone and
    // nothing of the window went with it.
    size_t nodes = scene::nodeCount();
    TipsManager::show("I3100002");
    // Only the key's way down is sent, as that alone must close the tip.
    Input::key(Input::kEscape, true);
    step(0);
    EXPECT_EQ(scene::nodeCount(), nodes) << "the tip goes, and the window stays";
    step(0.5);
    TipsManager::show("I3100002");
    key(Input::keyCode('9'));
    EXPECT_EQ(scene::nodeCount(), nodes) << "a key may have closed the tip's window";
}

TEST_F(AppTest, TheLoginFollowsTheSizeOfItsWindowAndTheReturnKey) {
    serve();
    startClient();
    step(1);
    // The resize can move the visible left edge, so the label is measured from View::origin() and
    // not from 0.
    View::resize({1600, 750});
    EXPECT_NEAR(shown("txt_version").toWorld({}).x, View::origin().x + 16, 1);

    shown("edit_account").as<EditBox>().set("player");
    shown("edit_account").as<EditBox>().focus();
    Input::enter();
    EXPECT_TRUE(shown("txt_waiting"));
}

TEST_F(AppTest, EachCharacterOfAMergedServerCanBeChosen) {
    startClient();
    step(1);
    List roles;
    for (int number = 1; number <= 5; ++number) roles.push({{"id", "r" + std::to_string(number)}, {"lv", number}, {"vocation", 0}});
    // The character played last must be marked when the list arrives.
    UserConfig::setConf("LastRole", "r2");
    push(S_1_LoginCheckRes, {{"list", roles}});
    EXPECT_TRUE(shown("btn_role2").get("img_chosen").visible());
    tap("btn_more");
    EXPECT_FALSE(shown("btn_role3")) << "there are five";
    // Three characters fit on a page, so the second button of the second page is number 3 + 2,
    // which is r5.
    tap("btn_role2");
    tap("btn_play");
    EXPECT_SENT(C_2_IdMsg, {{"strValue", "r5"}});
}

TEST_F(AppTest, APromptCoversTheScreenAlsoAfterAResize) {
    startClient("windows1");
    step();
    const Node cover = Com_prompt::alertOk(scene::root(), "?");
    const Node box = cover.children().back();
    View::resize({2400, 750});
    // Both the cover and its first child must reach from edge to edge after the resize, while the
    // box, the last child, only keeps to the middle.
    for (Node wide : {cover, cover.children().front()}) {
        EXPECT_NEAR(wide.worldBox().x, View::origin().x, 1);
        EXPECT_NEAR(wide.worldBox().w, View::visible().w, 1);
    }
    EXPECT_NEAR(box.toWorld({box.width() / 2, 0}).x, View::centre().x, 1);
}

TEST_F(AppTest, BackKeyOnAPhoneMayBelongToTheSdk) {
    PracticePhone::plugIn();
    startClient("android");
    step();
    // The SDK brings its own question here, so the client must pass the key on and show no prompt.
    // Calls made while starting are cleared first.
    PlatformManager::device().showQuitUI = false;
    ChannelSdk::calls().clear();
    key(Input::kEscape);
    EXPECT_EQ(sdkCalls(), "showExit ");
    EXPECT_EQ(promptText(), "");
}

TEST_F(AppTest, CountDownsGoOnAfterTheBackgroundForAQuarterOfAnHourAtMost) {
    startClient();
    double counted = 0;
    Scheduler::every(1, [&](double elapsed) { counted += elapsed; });
    // Coming to the front without having left must not count as a return.
    applicationWillEnterForeground();
    EXPECT_EQ(game::enter_fg_timestamp, 0) << "it was never away";
    applicationDidEnterBackground();
    step(1200);
    EXPECT_EQ(counted, 0);
    applicationWillEnterForeground();
    // Twenty minutes away are caught up as 900 seconds, a quarter of an hour, while time_run_bg
    // keeps the full 1200.
    EXPECT_EQ(counted, 900);
    EXPECT_EQ(game::time_run_bg, 1200);
}

TEST_F(AppTest, FirstStartOfAPackageForgetsOldDownloadsButNotTheLogin) {
    Store::setFlag("isLogin", true);
    Store::setText("usrconf", "old");
    // Leaves a downloaded file behind, starts the client and tells whether the file outlived the
    // start. The first call is a new package, the second the same one again.
    auto start = [&] {
        Files::write("update/old.json", "{}");
        PracticePhone::plugIn();
        startClient("ios");
        step();
        return Files::exists("old.json");
    };
    EXPECT_FALSE(start());
    EXPECT_TRUE(Store::flag("isLogin"));
    EXPECT_NE(Store::text("usrconf"), "old");
    EXPECT_TRUE(start()) << "the same package again";
}

TEST_F(AppTest, APackageThatIsTooOldWaitsForThePlayer) {
    PracticePhone::plugIn();
    startClient("android");
    step(1);
    ChannelSdk::calls().clear();
    // An answer of 0 leaves the client at the login; 1 takes it to the waiting scene, where the
    // SDK is not called until the player taps.
    ChannelSdk::send("onUpdate|0");
    step();
    EXPECT_EQ(GAMEAPP::runningScene(), "SceneLogin");
    ChannelSdk::send("onUpdate|1");
    step(0.2);
    EXPECT_EQ(GAMEAPP::runningScene(), "SceneWaiting");
    EXPECT_EQ(sdkCalls(), "") << "no login by itself";
    tap("btn_login");
    EXPECT_EQ(sdkCalls(), "login checkUpdate ");
}

TEST_F(AppTest, ErrorsReachTheCrashReporterAndTheDeveloper) {
    startClient();
    std::string printed, tip;
    // Keeps the former output, which is put back before the last checks.
    auto before = MyLog::setOutput([&](const std::string& line) { printed += line + "\n"; });
    net().addEventListener(EVENT_TEXT_TIPS, [&](const Value& event) { tip = event["params"]["text"].str(); });
    EXPECT_EQ(G_TRACKBACK("it broke"), "it broke");
    EXPECT_EQ(tip, "代码已报错，请截图错误日志！");
    EXPECT_NE(printed.find("错误结束"), std::string::npos);
    printed.clear();
    tip.clear();
    // On a phone the player sees no tip and the log gets no closing line, but the crash reporter
    // still receives the message.
    Device::setPlatform("android");
    G_TRACKBACK("it broke again");
    MyLog::setOutput(before);
    EXPECT_EQ(tip, "");
    EXPECT_EQ(printed.find("错误结束"), std::string::npos);
    EXPECT_EQ(CrashReporter::reports().back().message, "it broke again");
}

// Ways out ------------------------------------------------------------------------------------------------------

TEST_F(AppTest, EachWayOutLeavesNothingOfTheGame) {
    struct Way { void (*leave)(); const char* scene; };
    const Way ways[]{
        {game::ExitToRelogin, "SceneLogin"},
        {game::ExitToReSelect, "SceneSelectServer"},
        {game::ExitToAutoSelectRole, "SceneSelectServer"},
        {[] { game::ExitToLogout(); }, "SceneUpdate"},
        {game::ExitToUpdate, "SceneUpdate"},
    };
    startClient();
    for (const auto& way : ways) {
        enterGame();
        // Counts what still runs after leaving: a timer due in the next frame and a listener of
        // the game. Both must be gone, so the event sent and the step below leave it at 0.
        int calls = 0;
        Scheduler::once(0, [&] { ++calls; });
        net().addEventListener(EVENT_BAG_CHANGE, [&](const Value&) { ++calls; });
        way.leave();
        net().dispatchEvent(EVENT_BAG_CHANGE);
        EXPECT_FALSE(MainRole::hasAvatar());
        EXPECT_TRUE(net().mId.empty());
        step(0.05);
        EXPECT_EQ(GAMEAPP::runningScene(), way.scene);
        EXPECT_FALSE(MAIN_IS_IN_GAME);
        EXPECT_EQ(calls, 0);
        // The chosen server outlives each of these ways out.
        EXPECT_EQ(game::mServerID, "yy_s2");
    }
}

// Back after a loss ---------------------------------------------------------------------------------------------

class ReloginTest : public AppTest {
protected:
    // The server is an hour old, so an absence of 600 seconds stays within its first day while one
    // of 7200 reaches back before its opening. The address is that of the test's own server, where
    // the reconnect has to arrive.
    void enter(const char* map = "m10101") {
        enterGame({{"mapId", map}, {"openSvrTime", Clock::wallMillis() - 3600e3}});
        game::mServerIP = "127.0.0.1";
        game::mServerPort = std::to_string(server.port());
        MainRole::_autoFight = true;
    }
    // Twenty short frames, 0.4 seconds in all, give the new connection time to stand before the
    // test goes on.
    void comeBack(double secondsAway = 600) {
        game::dircetRelogin(secondsAway);
        for (int i = 0; i < 20; ++i) step(0.02);
    }
    // The player falls and asks to rise, and the line goes before an answer comes. S_48 is left to
    // the caller, who decides first whether the server has raised the player.
    void askToRiseAsTheLineGoes() {
        enter();
        push(S_354_IdMsg, {{"strValue", net().mId}});
        setValues({{Const::net_hp, 0}});
        step(4);
        tap("btn_yuandi");
        comeBack(5);
        push(S_47_SwitchMapResp, {{"mapId", "m10101"}, {"x", 12}, {"y", 13}});
    }
};

TEST_F(ReloginTest, ThePlayerGoesOnWhereItWas) {
    enter();
    net().eyePet = Value{{"id", "pet"}, {"time", "1000"}, {"gameTime", game::getTime() - 2000}};
    comeBack();
    // The return names neither account nor token; both are sent empty.
    EXPECT_SENT(
        C_47_LoginCheckReq,
        {{"accountId", ""}, {"token", ""}, {"serverId", "yy_s2"}, {"pid", "morv"}, {"via", "r1"}, {"os", "windows"}, {"svrIndex", 2}});
    push(S_47_SwitchMapResp, {{"mapId", "m10101"}, {"x", 12}, {"y", 13}});
    MainRole::_autoFight = false;                  // each map entry ends it
    // Takes away all that was asked earlier, so that the requests found after S_48 belong to the
    // return.
    while (takeSent(C_3006_NULL) || takeSent(C_2256_NULL)) {
    }
    push(S_48_NULL);
    EXPECT_TRUE(takeSent(C_3006_NULL)) << "what was paid for meanwhile is not sold again";
    EXPECT_TRUE(takeSent(C_2256_NULL)) << "the league's battle that has begun meanwhile can be entered";
    // The flag was cleared just above, so it can only be true because the return on the same map
    // restored it.
    EXPECT_TRUE(MainRole::_autoFight);
    EXPECT_TRUE(net().submitTimer) << "minors' hours go on being counted";
    confirm();                                     // a development build tells of it
    net().dispatchEvent(EVENT_CONNECT_FAILED);
    EXPECT_EQ(promptText(), "") << "it no longer listens";

    comeBack();
    push(S_47_SwitchMapResp, {{"mapId", "m30203"}, {"x", 12}, {"y", 13}});
    MainRole::_autoFight = false;
    push(S_48_NULL);
    EXPECT_FALSE(MainRole::_autoFight) << "the server put it elsewhere";
}

TEST_F(ReloginTest, WhoFellMeanwhileCanRise) {
    // The server may tell of a death by the dead flag at 1 or by health at 0, and either must open
    // the way to rise.
    for (int toldBy : {Const::net_dead, Const::net_hp}) {
        enter();
        comeBack();
        push(S_47_SwitchMapResp, {{"mapId", "m10101"}, {"x", 12}, {"y", 13}});
        setValues({{toldBy, toldBy == Const::net_dead ? 1 : 0}});
        push(S_48_NULL);
        confirm();
        EXPECT_TRUE(MainRole::isDead()) << toldBy;
        EXPECT_TRUE(shown("btn_huicheng")) << toldBy;
        EXPECT_FALSE(MainRole::_autoFight);
    }
}

TEST_F(ReloginTest, WhoseWishToRiseWentWithTheLineCanStillRise) {
    askToRiseAsTheLineGoes();
    // Health is still 0 when the return completes, so the lost wish was not granted and the choice
    // is offered again.
    push(S_48_NULL);
    confirm();
    EXPECT_TRUE(shown("btn_huicheng"));
}

TEST_F(ReloginTest, WhoseRiseWasLostWithTheLineDoesNotPayAgain) {
    askToRiseAsTheLineGoes();
    // Health arrives before S_48: the rise was granted and only its answer was lost. Opening the
    // window now would let the player pay twice.
    setValues({{Const::net_hp, 500}});
    push(S_48_NULL);
    confirm();
    EXPECT_FALSE(MainRole::isDead());
    EXPECT_FALSE(isOpen("Panel_relive"));
}

TEST_F(ReloginTest, AnEscortThatEndedMeanwhileDoesNotBarTheNext) {
    enter();
    // One escort and one main task. Both are known to the client only, and after the return the
    // questions about tasks are answered with -1.
    for (const char* task : {"T20101001", "T10040011"}) TaskControl::addTaskById(task, Const::TASK_STATE_ACCEPTED);
    comeBack();
    push(S_47_SwitchMapResp, {{"mapId", "m10101"}, {"x", 12}, {"y", 13}});
    push(S_48_NULL);
    confirm();
    while (takeSent(C_708_IdMsg)) reply(-1);
    EXPECT_FALSE(TaskControl::hasTaskByType(Const::TASK_ESCORT));
    EXPECT_TRUE(TaskControl::getMainTaskId()) << "without it there would be no way on";
}

TEST_F(ReloginTest, ATeamThatEndedMeanwhileDoesNotBarTheNext) {
    enter();
    push(S_552_IdMsg, {{"strValue", "t1"}});
    // The first round has a server that still knows the team, the second one that stays silent.
    for (bool exists : {true, false}) {
        push(S_556_UpdateTeamMemberResp, {{"teamlist", List{{{"id", net().mId}}, {{"id", "left since"}}}}});
        comeBack(5);
        push(S_47_SwitchMapResp, {{"mapId", "m10101"}, {"x", 12}, {"y", 13}});
        push(S_48_NULL);
        confirm();
        EXPECT_SENT(C_555_IdMsg, {{"strValue", "t1"}});
        if (exists) push(S_556_UpdateTeamMemberResp, {{"teamlist", List{{{"id", net().mId}}}}});
        // Without an answer within this time the team counts as ended. With one, the list is the
        // server's, and who left meanwhile is no longer in it.
        step(11);
        EXPECT_EQ(net().mTeamId, exists ? "t1" : "");
        EXPECT_EQ(net().mTeamList.size(), exists ? 1u : 0u);
    }
}

TEST_F(ReloginTest, WhatOthersDidMeanwhileIsFetchedAgain) {
    enter();
    push(S_610_FriendListResp, {{"friendlist", List{{{"id", "f1"}, {"name", "yy_s2.Fay"}}}}});
    auto said = [](const char* words, int time) { return Record{{"id", "f1"}, {"msg", words}, {"time", time}}; };
    auto hear = [this](const char* words, int time, const char* voice = "") {
        push(S_203_PushMessageResp,
             {{"type", Const::CHANNEL_TAG::PRIVATE},
              {"chrId", "f1"},
              {"id", net().mId},
              {"msg", words},
              {"time", time},
              {"voiceUrl", voice},
              {"voiceTime", 3}});
    };
    auto tell = [this](const List& lines) { push(S_618_OpenFriendChatPanalResp, {{"chrId", "f1"}, {"list", lines}}); };
    net().fetchDrawn();
    // Sets the state before the loss: the first line is known from both the push and the history,
    // the second was only heard, with a voice.
    hear("one", 1);
    tell({said("one", 1)});
    hear("two", 2, "url");
    while (takeSent(S_1684_XunbaoListResp) || takeSent(C_618_IdMsg)) {
    }

    comeBack();
    push(S_47_SwitchMapResp, {{"mapId", "m10101"}, {"x", 12}, {"y", 13}});
    push(S_48_NULL);
    confirm();
    net().fetchDrawn();
    EXPECT_TRUE(takeSent(S_1684_XunbaoListResp)) << "prizes that are gone would still show";
    // The first message after the return makes the client fetch the history, because something may
    // have been said in between.
    hear("four", 4);
    EXPECT_SENT(C_618_IdMsg, {{"strValue", "f1"}});
    // The history repeats the second and fourth lines, adds the missed third and carries no voice.
    // Merging must avoid doubles, keep the order by time and keep the voice address already known.
    tell({said("two", 2), said("three", 3), said("four", 4)});
    std::string all;
    for (const Value& line : net().mChatHistroy.items())
        if (line["chrId"] == "f1") all += line["msg"].str() + line["voiceUrl"].str() + " ";
    EXPECT_EQ(all, "one url three four ") << "in order, and what was spoken can still be heard";
}

TEST_F(ReloginTest, LentSkillsThatRanOutMeanwhileGiveBackTheAutomaticFight) {
    enter();
    // Two skills are lent, for 1 and for 60 seconds, and the third comes without an end. After the
    // return one lent skill remains, and a minute later none.
    push(S_363_AddSkillResp, {{"id", "110001001"}, {"type", 0}, {"status", 1}, {"lefttime", 1000}});
    push(S_363_AddSkillResp, {{"id", "110002001"}, {"type", 0}, {"status", 1}, {"lefttime", 60000}});
    push(S_363_AddSkillResp, {{"id", "130000001"}, {"type", 0}});
    step(5);
    comeBack(5);
    push(S_47_SwitchMapResp, {{"mapId", "m10101"}, {"x", 12}, {"y", 13}});
    push(S_48_NULL);
    confirm();
    step(1);
    EXPECT_EQ(net().getLimitSkills().size(), 1u);
    step(60);
    EXPECT_FALSE(net().getLimitSkills());
    // A skill is looked up by its id without the last three digits: 130000001 is found under
    // 130000.
    EXPECT_TRUE(net().getSkill(130000)) << "learnt for good";
}

TEST_F(ReloginTest, WhatWasTappedBeforeTheLineWasBackCanBeTappedAgain) {
    enter();
    auto buy = [] { return sendOnce(C_3443_IntIdMsg, {{"intValue", 1}}, {}); };
    // Called directly and not through comeBack, so that the taps fall before the connection
    // stands.
    game::dircetRelogin(600);
    EXPECT_TRUE(buy());
    // The same purchase counts as under way and is held back. No answer to it can come, so the new
    // connection has to release it.
    EXPECT_FALSE(buy());
    for (int i = 0; i < 20; ++i) step(0.02);
    EXPECT_TRUE(buy());
}

// Midnight need not be the hour at which the server opened, from which its own days count.
TEST_F(ReloginTest, ADayThatBeganMeanwhileIsNotMissed) {
    // Five minutes before midnight: a minute's absence stays within the day, and the ten minutes
    // after it end in the next.
    Clock::setManual(1000, Clock::fromLocalDate({.year = 2023, .month = 11, .day = 15, .hour = 23, .minute = 55}));
    enter();
    net().mFeiJianBuyCount = 2;
    listen(EVENT_DAY_UPDATE);
    auto comeBackAfter = [this](double seconds) {
        step(seconds);
        comeBack(seconds);
        push(S_47_SwitchMapResp, {{"mapId", "m10101"}, {"x", 12}, {"y", 13}});
        push(S_48_NULL);
        confirm();
        return eventNames();
    };
    EXPECT_EQ(comeBackAfter(60), "");
    EXPECT_EQ(comeBackAfter(600), "EVENT_DAY_UPDATE");
    // The day's purchases start again from 0, though the midnight fell into the time away.
    EXPECT_EQ(net().mFeiJianBuyCount, 0);
}

TEST_F(ReloginTest, WhoChoseACharacterOverMidnightHasBegunTheDayAlready) {
    Clock::setManual(1000, Clock::fromLocalDate({.year = 2023, .month = 11, .day = 15, .hour = 23, .minute = 55}));
    enter();
    const Value character = net().playerData;
    step(600);
    // The character is chosen again at 00:05, which begins the new day. The two purchases are set
    // after that, so the return a minute later must not clear them.
    push(S_2_LoginInitResp, character);
    net().mFeiJianBuyCount = 2;
    comeBack(60);
    push(S_47_SwitchMapResp, {{"mapId", "m10101"}, {"x", 12}, {"y", 13}});
    push(S_48_NULL);
    EXPECT_EQ(net().mFeiJianBuyCount, 2) << "bought today";
}

TEST_F(ReloginTest, AServerThatNeverNamesTheMapLeavesNobodyFrozen) {
    enter();
    comeBack();
    // With the 0.4 seconds of comeBack this makes 14.4 without a word to the player; two seconds
    // more, at 16.4, the client must have given up.
    step(14);
    EXPECT_EQ(promptText(), "");
    step(2);
    EXPECT_EQ(promptText(), "网络连接已断开，建议在网络通畅的情况下重新尝试连接...");
}

TEST_F(ReloginTest, RefusalsLeadBackThroughTheChoiceOfCharacters) {
    for (const char* map : {"m10101", "m80801"}) {
        enter(map);
        comeBack(map == std::string("m10101") ? 7200 : 600);           // into the server's day before; a map that nobody returns to
        EXPECT_NOT_SENT(C_47_LoginCheckReq);
        // This text ends in one dot, that of a return that was tried and failed in three. The
        // difference tells which of the two prompts is up.
        EXPECT_EQ(promptText(), "网络连接已断开，建议在网络通畅的情况下重新尝试连接.");
        cancel();
        EXPECT_EQ(GAMEAPP::runningScene(), "SceneLogin");
    }

    enter();
    comeBack();
    // A result of 3 refuses the return. The player stays on the map until the prompt is confirmed,
    // and then comes to the choice of servers and not to the login.
    push(S_47_SwitchMapResp, {}, 3);
    EXPECT_EQ(promptText(), "网络连接已断开，建议在网络通畅的情况下重新尝试连接...");
    EXPECT_TRUE(MainRole::hasAvatar()) << "it stands on the frozen map meanwhile";
    confirm();
    EXPECT_EQ(GAMEAPP::runningScene(), "SceneSelectServer");
    step(10);                                      // no server answers
    confirm();
    tap("btn_account");
    step(1);
    EXPECT_EQ(GAMEAPP::runningScene(), "SceneLogin") << "another account can be typed there";
}
