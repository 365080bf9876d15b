/*
 * Plays the server's part in a login and checks what the client sends, stores and announces in
 * return. login() pushes three records in a fixed order, the character last, and that last one
 * builds the character and leads to the map. Later messages, such as a new day or a refused map
 * switch, then act on the state the login left behind. Time moves only when a test steps the clock
 * or sets the server's time, so times can be compared exactly.
 */
#include "app/MyApp.h"
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/manager/config/recharge.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/session.h"
#include "net/net_test.h"

namespace {

class EnterGame : public NetTest {
protected:
    EnterGame() {
        View::open({.window = false});             // the first map leads into the game's scene
        for (Key event : {Key(EVENT_LOGIN_CHECK_RESP), Key(EVENT_LOGIN_INIT_RESP), Key(EVENT_SERVER_INIT_OVER), Key(EVENT_MAP_ENTER),
                          Key(EVENT_DAY_UPDATE), Key(EVENT_ACTIVE_LOCAL_STATUS_REFRESH), Key(EVENT_RECYCLE_EQUIP)})
            listen(event);
    }
    // The layers, the view, the device data and the in-game flag are shared by the whole process,
    // so they are put back here for the next test.
    ~EnterGame() override {
        LayerManager::dispose();
        View::close();
        PlatformManager::device() = {};
        MAIN_IS_IN_GAME = false;
    }

    // The records of a small character; fields given replace those of the last one.
    void login(const Record& changes = {}) {
        push(S_4_LoginCheckPreRes,
             {{"kapaiJiHuoStatus", 1}, {"kapaiList", List{{{"strValue", "K1"}}, {{"strValue", "null"}}}}, {"lotterypackage", 3}});
        // Equal ids in recycleList are counted, so r1, sent twice, is later read as 2.
        push(S_4007_LoginCheckPreRes2, {{"recycleList", List{{{"strValue", "r1"}}, {{"strValue", "r1"}}}},
                                        {"cataclysmOtherActive", List{{{"intValue", 3}}, {{"intValue", 9}}}}});
        Record main{
            {"id", "c1"},
            {"name", "yy_s2.Bob"},
            {"serverId", "yy_s2"},
            {"lv", 30},
            {"vocation", 1},
            {"gold", "120"},
            {"giveGold", "30"},
            {"mapId", "m1"},
            {"currentX", 5},
            {"currentY", 6},
            {"shenqiJH", "1,0,1"},
            {"redboss", "b7,b8"},
            {"openSvrTime", "1699000000000"},
            {"cloak", Record{{"lv", 2}, {"cloakLuckTime", 3600000}}}};
        // The changes go in after the defaults, so a test can replace a field such as openSvrTime
        // or add one that is absent here, such as kuafuStatus.
        for (const auto& [key, value] : changes.fields()) main.set(key, value);
        push(S_2_LoginInitResp, main);
    }
};

}  // namespace

TEST_F(EnterGame, LoginRequestsNameTheAccountAndTheServer) {
    PlatformManager::device().account = "acc";
    PlatformManager::device().loginCode = "code";
    PlatformManager::device().platformId = "25062ios";
    PlatformManager::device().channel = "54";
    game::mServerID = "yy_s2";
    game::mServerIndex = 12;
    game::selectedId = "c1";
    Record request{
        {"accountId", "acc"}, {"token", "code"}, {"serverId", "yy_s2"}, {"pid", "25062ios"},
        {"via", "54"},        {"os", "android"}, {"svrIndex", 12},      {"ver", "1.0.0"},
    };
    net().loginCheckReq();
    EXPECT_TRUE(sameBody(takeSent(C_1_LoginCheckReq), request));
    net().reloginCheckReq();
    // A repeated login sends the same body with two differences: via carries the selected
    // character's id, and ver is left out.
    request.set("via", "c1");
    request.remove("ver");
    EXPECT_TRUE(sameBody(takeSent(C_47_LoginCheckReq), request));
    // These are globals that the fixture's destructor does not reset, so the test clears them
    // itself.
    game::mServerID.clear();
    game::mServerIndex = 0;
}

TEST_F(EnterGame, RolesComeWithTheServersClock) {
    // The last argument is the result code. A failed answer still reaches the listeners, but its
    // time is not taken over.
    push(S_1_LoginCheckRes, {{"serverCurTime", 5000}}, 3);
    EXPECT_EQ(events[0]["result"], 3);
    EXPECT_EQ(net().serverCurTime, 0);
    push(S_1_LoginCheckRes, {{"serverCurTime", 5000}, {"openServerTime", "1000"}, {"list", List{{{"id", "c1"}}}}});
    EXPECT_EQ(events[1]["params"][1]["id"], "c1");
    // A quarter of a second on top of 5000 ms gives 5250 ms. In seconds that reads as 6, because a
    // second that has begun counts in full.
    Clock::step(0.25);
    EXPECT_EQ(net().getServerTime(), 5250);
    EXPECT_EQ(net().getServerTimeSecond(), 6);
    EXPECT_EQ(net().getSvrOpenTime(), 1000);
}

TEST_F(EnterGame, TheThreeRecordsBuildTheCharacterAndEnterTheMap) {
    login();
    EXPECT_EQ(eventNames(), "EVENT_LOGIN_INIT_RESP EVENT_MAP_ENTER");
    // The server's part of yy_s2.Bob is cut to s2 and kept apart from the name, while the full
    // text stays available.
    EXPECT_EQ(net().mNamePre + " " + net().mName + " " + net().mOriganlName, "s2 Bob yy_s2.Bob");
    // Both kinds of currency arrive as text and are added as numbers: 120 + 30 = 150.
    EXPECT_EQ(net().getDiamond(), 150);
    EXPECT_EQ(net().mCurMapId, "m1");
    EXPECT_EQ(net().getShenQiActiveByIndex(3), 1);
    EXPECT_EQ(net().mHongBaoBoss, "b7");
    EXPECT_EQ(net().recycleSelfInfo["r1"], 2);
    EXPECT_EQ(net().mActiveSXZB, 1);
    EXPECT_EQ(net().mCardList[1][1], "K1");
    EXPECT_EQ(net().xunBaoType1, 3);
    // The record holds a time span, which is stored as a moment on the server's clock, one hour
    // ahead.
    EXPECT_EQ(net().getWingInfo()["cloakLuckTime"], net().getServerTime() + 3600000);
    EXPECT_TRUE(net().mainGhost);
    std::string asked;
    for (const Request& request : sent) asked += std::to_string(request.id) + " ";
    // Only the end of the request list is checked, so what is asked for earlier may change, but
    // these four must come last and in this order.
    EXPECT_TRUE(asked.ends_with("326 1126 2112 2256 ")) << asked;

    // The text "null" stands for having no guild, so the guild request is held back although the
    // event is still raised.
    net().setPlayerValue(Const::net_guild_id, "null");
    sent.clear();
    push(S_5_NULL);
    EXPECT_NOT_SENT(C_920_NULL);
    net().setPlayerValue(Const::net_guild_id, "g1");
    push(S_5_NULL);
    EXPECT_TRUE(takeSent(C_920_NULL));
    EXPECT_EQ(eventNames(), "EVENT_SERVER_INIT_OVER EVENT_SERVER_INIT_OVER");
}

TEST_F(EnterGame, ACharacterOnACrossServerEntersNoHomeMap) {
    login({{"kuafuStatus", 1}, {"address", "127.0.0.1"}, {"port", 1}, {"token", "t"}});
    EXPECT_EQ(eventNames(), "EVENT_LOGIN_INIT_RESP");
    EXPECT_EQ(net().kuaFuToken, "t");
    net().disconnect();
}

TEST_F(EnterGame, TheMainRecordAloneOrAFailureDoesNoHarm) {
    push(S_2_LoginInitResp, {{"id", "c1"}}, 4);
    EXPECT_EQ(events[0]["result"], 4);
    EXPECT_EQ(net().mId, "");
    // With just an id and a name, the other fields are missing and have to be read without
    // failing.
    push(S_2_LoginInitResp, {{"id", "c1"}, {"name", "Bob"}});
    EXPECT_EQ(net().mId, "c1");
}

TEST_F(EnterGame, ARefusedMapSwitchIsNoTeleport) {
    net().need_play_turnmap = true;
    push(S_158_SwitchMapResp);
    EXPECT_FALSE(net().need_play_turnmap);
}

TEST_F(EnterGame, MidnightStartsADayAndOnTheFirstAMonth) {
    // The dates below are midnights at UTC+8. In another zone they would fall on other hours, and
    // the first of the month might not be recognised.
    Clock::setZoneOffset(8 * 3600);
    login();
    // eventNames() empties the list it reads, so this call drops the events of the login.
    eventNames();
    sent.clear();
    net().mFeiJianBuyCount = 4;
    net().mZztxzStatus = 2;
    constexpr int kPills = 5500;
    push(S_312_ItemsInfoResp, {{"typetwolist", List{Record{{"strValue", std::to_string(kPills)}, {"intValue", 10}}}}});
    EXPECT_EQ(net().itemTypeUseCount[kPills].i(), 10);
    int boughtToday = -1;                          // as those see it who draw the new day
    // The counter is read while the event is being raised. A check made afterwards could not tell
    // whether the reset came before the listeners ran.
    const int handle = net().addEventListener(EVENT_DAY_UPDATE, [&](const Value&) { boughtToday = net().mFeiJianBuyCount; });
    push(S_29_IdMsg, {{"strValue", "1706803200000"}});           // 2 February 2024
    net().removeEventListener(handle);
    EXPECT_EQ(boughtToday, 0);
    EXPECT_EQ(net().itemTypeUseCount[kPills].i(), 0);
    EXPECT_EQ(net().mZztxzStatus, 2);
    push(S_29_IdMsg, {{"strValue", "1706716800000"}});           // the first
    EXPECT_FALSE(net().mZztxzStatus);
    EXPECT_TRUE(takeSent(C_326_NULL));
    // The first 84 characters hold exactly these three names. Events that follow are left open.
    EXPECT_EQ(eventNames().substr(0, 84), "EVENT_DAY_UPDATE EVENT_ACTIVE_LOCAL_STATUS_REFRESH EVENT_ACTIVE_LOCAL_STATUS_REFRESH");
}

TEST_F(EnterGame, MidnightThatIsHeardAfterAStayInTheBackgroundDoesNotSetTheClockBack) {
    constexpr double kMidnight = 1706716800000, kMinute = 60'000;
    login();
    // Ten minutes before midnight plus thirty in the background makes twenty past. The midnight
    // message is then older than the clock and must not pull it back.
    net().setServerTime(kMidnight - 10 * kMinute);
    applicationDidEnterBackground();
    Clock::step(30 * 60);
    applicationWillEnterForeground();
    push(S_29_IdMsg, {{"strValue", numberText(kMidnight)}});
    EXPECT_EQ(net().getServerTime(), kMidnight + 20 * kMinute);
    push(S_29_IdMsg, {{"strValue", numberText(kMidnight + 24 * 60 * kMinute)}});
    EXPECT_EQ(net().getServerTime(), kMidnight + 24 * 60 * kMinute + 1) << "the next one is on time";
}

// The packs are chosen once a day, and what opens on a day is looked for only then.
TEST_F(EnterGame, AtTheStrokeOfMidnightTheNewDaysPacksAreSold) {
    const double opened = 1706716800000;
    login({{"openSvrTime", numberText(opened)}});
    GameConfigManager::gameGift.setRows(Record{{"1", Record{{"type", 1}, {"startTime", 1}, {"endTime", 1}, {"index", 1}}},
                                               {"2", Record{{"type", 1}, {"startTime", 2}, {"endTime", 2}, {"index", 2}}}});
    // One day after opening is the second day, so the pack with startTime and endTime 2 replaces
    // the one for day 1.
    push(S_29_IdMsg, {{"strValue", numberText(opened + 86'400'000)}});
    EXPECT_EQ(GameConfigManager::getGameGift(1)[1]["index"], 2);
    GameConfigManager::gameGift.load();
}
