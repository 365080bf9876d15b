// The six-path pieces, and the dungeon from its lobby to the own death.
#include "app/UserConfig.h"
#include "app/const/LangConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/activity.h"
#include "app/manager/config/league.h"
#include "app/manager/config/skills.h"
#include "app/myutil/links.h"
#include "edited_tables.h"
#include "engine/input.h"
#include "native/world/avatars.h"
#include "native/world/ghosts.h"
#include "on_the_map.h"
#include "practice/ways.h"
#include "with_items.h"

namespace {

// Covers the pieces, the lobby and the run. Some tests let the practice server play along and read
// its state; others push messages of their own, built by member(), room() and tell(), and check
// what the client shows and sends.
class SixPaths : public WithItems {
protected:
    // In November 2023, whose 13th is a Monday.
    void setClock(int day, int hour, int minute = 0) {
        // The time goes out as text in milliseconds, for a local date. setClock(15, 12) is
        // therefore Wednesday at noon.
        push(S_29_IdMsg, {{"strValue", std::to_string(Clock::fromLocalDate({2023, 11, day, hour, minute, 0, 0, 0}) * 1000)}});
    }

    // Status 1 marks the leader and 0 a member, as openRoom() uses them. The list waixing
    // deliberately mixes "null", empty and filled entries, which the room has to put up with.
    static Value member(const Value& id, int status, const char* name = "morv_s2.清风") {
        return {{"id", id}, {"name", name}, {"status", status}, {"count", 2}, {"waixing", List{"null", "", "null", "null", "", "x"}}};
    }
    // The id "a_1", the token "7" and the limit of 6000000 come back in the messages that the
    // tests expect, so changing them here changes those too.
    static Value room(const Value& members) {
        return {{"id", "a_1"}, {"mapid", "m61101"}, {"token", "7"}, {"zhandouli", 6000000}, {"list", members}};
    }
    void openRoom(bool leads) { open("Panel_liudaomap_team", {{"msg", room(List{member("r9", !leads), member(net().mId, leads)})}}); }
    static void enterText(const char* field, const char* text) {
        // The click brings up the edit box, which needs a moment to get the focus. Enter then ends
        // the input, and the second wait lets the window act on it.
        shown("lay_terms").get(field).click();
        step(0.3);
        EditBox::focused().as<EditBox>().set(text);
        Input::enter();
        step(0.3);
    }
    static std::string limit() { return textIn(shown("lay_terms"), "txt_power"); }

    void enterRun() {
        enterAsVeteran();
        // Set before the map is entered, so that a test can see the run show the monsters and
        // afterwards restore this 1.
        UserConfig::setConf("ShieldMon", 1);
        server.run(R"([["go", "m61201"]])");
        step(3);
        // Switched off after the arrival, which still needs the server. From here on a test
        // answers by itself unless it calls serve() again.
        serve(false);
    }
    // Sends a state of the run in which the fields not named in the changes are -1. With type -2
    // the field time carries the id of an entity instead of a time.
    void tell(const Value& changes) {
        Record state{{"x", -1}, {"index", -1}, {"indexX", -1}, {"stauts", -1}, {"clientTime", -1}, {"type", -1}};
        for (const auto& [key, value] : changes.fields()) state.set(key, value);
        arrive(S_2704_HfCopyPanel, state, 0, 0, true);
    }
};

TEST_F(SixPaths, TheSuitIsThatOfTheLowestOfSixPieces) {
    enter();
    struct Case { std::vector<int> tiers; const char *now, *next; };
    // The lowest piece decides. With 3, 3, 4, 5, 8, 8 all six reach tier three, and four of them
    // reach tier four, so the next suit stands at 4/6. Five pieces make no suit at all, and at
    // tier eight there is no next one.
    const Case cases[]{
        {{2, 2, 2, 2, 2}, "", "'#F0F0F0'>一阶套装6件套装(5/6)"},
        {{3, 3, 4, 5, 8, 8}, "'#00FF00'>三阶套装6件套装(6/6)", "'#F0F0F0'>四阶套装6件套装(4/6)"},
        {{8, 8, 8, 8, 8, 8}, "八阶套装6件套装(6/6)", ""},
    };
    // An item of another kind in the sixth place. It must not count, so the first case stays at
    // 5/6; the later cases replace it with a real piece.
    put(55, "E3000001", 1, false, 0);
    open("Panel_liudao");
    for (const auto& [tiers, now, next] : cases) {
        // The id is made of the number of the piece and its tier: the first piece of tier 2 is
        // LD3001002 and goes to place 50.
        for (size_t piece = 0; piece < tiers.size(); ++piece)
            put(50 + static_cast<int>(piece), formatText("LD300%d00%d", {piece + 1, tiers[piece]}), 1, false, 0);
        net().dispatchEvent(EVENT_ITEM_CHANGE);
        // An empty text is found in any markup, so for those cases it is the images below that
        // decide.
        EXPECT_NE(shown("node_lb_now").get<RichText>("txt_suit").markup().find(now), std::string::npos) << now;
        EXPECT_NE(shown("node_lb_next").get<RichText>("txt_suit").markup().find(next), std::string::npos) << next;
        EXPECT_EQ(bool(shown("img_weijihuoaaaa")), !*now);
        EXPECT_EQ(bool(shown("img_yimanji")), !*next);
    }
}

TEST_F(SixPaths, ATouchOnTheRingTakesThePieceOfItsSectorOff) {
    enterAsVeteran();
    Player::tapFunctionButton("so_348", "六道");
    // The corner belongs to the node that takes the touch but lies outside the ring, so no piece
    // may answer there. A drag from a point to itself is a plain touch.
    Vec2 corner = shown("equip_click").toWorld({5, 5});
    Player::drag(corner, corner);
    EXPECT_FALSE(shown(LangConst("common_off")));
    drag(shown("node_zb_4"), shown("node_zb_4"));
    step(0.5);
    press(LangConst("common_off"));
    // The fourth piece lies at place 53, as the places start at 50.
    EXPECT_FALSE(net().getItemInfo(0, 53));
    EXPECT_TRUE(shown("img_weijihuoaaaa"));
}

// The lobby --------------------------------------------------------------------------------------------------------

TEST_F(SixPaths, TheVeteranLeadsARoomIntoTheDungeon) {
    enterAsVeteran();
    setClock(15, 12);
    step(1);
    Player::tapTopButton("六道轮回");
    press("button", 2);
    tap("btn_create");
    step(3);
    EXPECT_EQ(textIn(shown("item_2"), "txt_name"), "麒_s7.血手");
    enterText("Image_4_0", "abc");
    EXPECT_EQ(server.state()["sixPaths"]["room"]["token"], "abc");
    press("邀请");
    EXPECT_FALSE(shown("邀请")) << "the guild has filled the room";
    tap("btn_start");
    step(3);
    EXPECT_EQ(net().mCurMapId, "m61201");
    EXPECT_TRUE(net().isKuaFu());
    EXPECT_EQ(server.state()["sixPaths"]["map"], "m61201") << "who ends the client now would not be led back";
    for (const char* window : {"Panel_liudaomap_base", "Panel_liudaomap_boss", "Panel_liudaomap_team"})
        EXPECT_FALSE(isOpen(window)) << window;
    tap("btn_family");
    EXPECT_TRUE(shown("list_rank", 4));
    tap("btn_shuoming");
    EXPECT_TRUE(shown("lay_desc"));
    tap("btn_shuoming");
    EXPECT_FALSE(shown("lay_desc"));
    tap("btn_tuichu");
    confirm();
    step(3);
    EXPECT_FALSE(net().isKuaFu());
    EXPECT_FALSE(isOpen("Panel_liudaomap_strack"));
}

TEST_F(SixPaths, ALockedRoomIsJoinedWithItsPassword) {
    enterAsVeteran();
    server.run(R"([["do", "gmpaths"], ["set", "sixPaths.left", 2]])");
    Player::talkTo("N1100207", "Panel_liudaomap_base");
    press("button", 1);
    EXPECT_EQ(textOf("txt_left"), "0/1");
    EXPECT_FALSE(shown("btn_enter", 5));
    tap("btn_cailiao");
    EXPECT_TRUE(shown("btn_enter", 5));
    tap("btn_enter", 2);
    // The check at the top of the second round shows that the password "1" was refused. After
    // "123" the loop is over, and the window for the password must be gone.
    for (const char* password : {"1", "123"}) {
        step(0.5);
        EXPECT_FALSE(isOpen("Panel_liudaomap_team"));
        type("txt_password", password);
        tap("btn_ok");
    }
    step(0.5);
    EXPECT_FALSE(isOpen("Panel_liudaomap_enter"));
    play("准备");
    EXPECT_TRUE(shown("取消准备"));
    step(5);
    EXPECT_EQ(net().mCurMapId, "m61101");

    // The two victories follow each other: the first must bring the chest and the second the other
    // reward. The newest letter is the last in the box, whose positions start at 1.
    for (const char* reward : {"I4310029", "I7501001"}) {      // the chest is for the day's first victory
        server.run(R"([["emit", "kill", {"templateId": "${GameLiuDaoMap.m61101.monsterId}"}]])");
        const Value box = server.state()["mail"]["box"];
        EXPECT_NE(toJson(box[box.size()]["items"]).find(reward), std::string::npos) << toJson(box[box.size()]);
    }
}

TEST_F(SixPaths, AnInvitationLeadsFromAnotherMapIntoTheRoom) {
    enterAsVeteran();
    // What follows the prefix is the id of the room, made of the map and a number.
    MyUtil::clickUrl("joinLiudao_m61101_1");
    confirm();
    step(3);
    EXPECT_EQ(net().mCurMapId, "m11002");
    EXPECT_TRUE(shown("准备"));
    EXPECT_EQ(server.state()["sixPaths"]["room"]["id"], "m61101_1");

    MyUtil::clickUrl("joinLiudao_m61201_1");       // out of one room into another
    confirm();
    step(3);
    EXPECT_TRUE(isOpen("Panel_liudaomap_team"));
    EXPECT_EQ(server.state()["sixPaths"]["room"]["id"], "m61201_1");
}

TEST_F(SixPaths, ARunEndsWithItsTimeAndWhoLeavesItWaitsForThat) {
    enterAsVeteran();
    hearFloatingTexts();
    // Follows the same invitation each time and tells whether the room has opened, so that
    // refusals can be tested as well.
    auto join = [this] {
        MyUtil::clickUrl("joinLiudao_m61101_1");
        confirm();
        step(3);
        return isOpen("Panel_liudaomap_team");
    };
    // A failed ASSERT leaves just this lambda, not the test.
    auto start = [&] {
        ASSERT_TRUE(join());
        tap("准备");
        step(5);
        ASSERT_EQ(net().mCurMapId, "m61101");
    };
    start();
    server.run(R"([["go", "m10101"]])");
    step(3);
    EXPECT_FALSE(join());
    EXPECT_NE(told().find("上次副本尚未结束"), std::string::npos);

    // The run left behind lasts 900 seconds from its start, so after this jump the invitation is
    // accepted again.
    Clock::step(900);
    start();                                       // from the map of the lobby, whose window the invitation closes
    // The clock jumps close to the end, and the 15 seconds that are played then carry the run
    // beyond its 900.
    Clock::step(890);
    step(15);
    EXPECT_EQ(net().mCurMapId, "m10101");
    // One below the limit of 5200000 is refused; the limit itself is enough.
    server.run(R"([["set", "attr_Fight", 5199999]])");
    EXPECT_FALSE(join());
    EXPECT_NE(told().find("战力达到520万"), std::string::npos);
    server.run(R"([["set", "attr_Fight", 5200000]])");
    EXPECT_TRUE(join());
}

TEST_F(SixPaths, TheWindowGoesByTheHoursOfTheWeek) {
    const EditedTables edited(GameConfigManager::gameActivity);
    enter();
    // This is the list in the table itself, so clearing and filling it changes what the window
    // reads.
    Value ranges = GameConfigManager::getGameActivityById("hd036")["timeRange"];
    ranges.clear();
    for (const char* range : {"1,16:30-1,23:00", "3,11:00-3,23:00"}) ranges.push(range);
    struct Case { int day, hour, minute; const char* text; };
    // An empty text means open. The start belongs to the opening hours, as 16:30 is open, but the
    // end does not, as 23:00 is closed. Tuesday points to Wednesday, and Thursday, after the last
    // range of the week, to next Monday.
    const Case cases[]{
        {13, 16, 29, "16:30-23:00"},       {13, 16, 30, ""}, {13, 23, 0, "16:30-23:00"}, {14, 12, 0, "周三 11:00-23:00"},
        {16, 12, 0, "下周一 16:30-23:00"},
    };
    for (const auto& [day, hour, minute, text] : cases) {
        setClock(day, hour, minute);
        open("Panel_liudaomap_base");
        // The window asks the server for its contents just while the dungeon is open.
        EXPECT_EQ(bool(takeSent(C_2691_NULL)), !*text);
        if (*text) {
            EXPECT_EQ(textOf("txt_time"), formatText("活动时间：<font color='#FF0000'>%s</font>", {text}));
        }
        shut("Panel_liudaomap_base");
    }
}

TEST_F(SixPaths, ALockedCardOpensNothingAndAnUnknownOneIsLeftOut) {
    enter();
    setClock(15, 12);
    open("Panel_liudaomap_base");
    // The first entry names a map that is not in the table and gets no card, so the first power
    // and the first button belong to m61401.
    push(S_2691_HfPanelInfo, {{"list", List{Record{{"mapid", "m1"}, {"type", 1}}, Record{{"mapid", "m61401"}, {"x", 2}, {"list", "9,1"}}}}});
    EXPECT_EQ(textOf("txt_power"), "1200万");
    EXPECT_FALSE(shown("Image_39", 2));
    tap("button");
    EXPECT_EQ(told(), "需通关前一难度副本");
    EXPECT_FALSE(isOpen("Panel_liudaomap_boss"));
}

TEST_F(SixPaths, OnlyDigitsAreAPowerLimitAndARefusalPutsTheOldOneBack) {
    enter();
    openRoom(true);
    // Exponents, decimals and an empty field are no limit, and the lowest one of the map, 5000000,
    // is sent instead. After the refusal the 6000000 of the room is shown again.
    for (const char* text : {"1e99", "7000000.5", ""}) {
        enterText("Image_4", text);
        EXPECT_SENT(C_2693_IntStr2Msg, {{"intValue", 5000000}, {"strValue", "a_1"}, {"strValue2", "7"}});
        reply(-1);
        EXPECT_EQ(limit(), "6000000");
    }
    // One below the lowest limit is turned down by the client with a message of its own.
    enterText("Image_4", "4999999");
    EXPECT_EQ(told(), "战力要求不能低于地图进入条件");
    // The second field is the password. Both values go out together, so this message repeats the
    // limit in force, and after it is accepted the next change of the limit carries "xy".
    enterText("Image_4_0", "xy");
    EXPECT_SENT(C_2693_IntStr2Msg, {{"intValue", 6000000}, {"strValue", "a_1"}, {"strValue2", "xy"}});
    reply(0);
    enterText("Image_4", "7000000");
    EXPECT_SENT(C_2693_IntStr2Msg, {{"intValue", 7000000}, {"strValue", "a_1"}, {"strValue2", "xy"}});
    reply(0);
    // This update still says 6000000, but the limit just accepted must stay. The name holds
    // further dots and a semicolon, and has to appear whole.
    push(S_2694_UpdateRoomInfo, room(List{member(net().mId, 1), member("r8", 0, "zz_s3.a.b;c")}));
    EXPECT_EQ(limit(), "7000000");
    EXPECT_EQ(textIn(shown("item_1"), "txt_name"), "zz_s3.a.b;c");
    // The place is remembered because the next update puts another member under it. The second tap
    // at the same spot must not remove r9 as well.
    const Vec2 remove = shown("请离队伍").worldBox().centre();
    Input::tap(remove);
    EXPECT_SENT(C_2696_IdMsg, {{"strValue", "r8"}});
    push(S_2694_UpdateRoomInfo, room(List{member(net().mId, 1), member("r9", 0)}));
    Input::tap(remove);
    EXPECT_NOT_SENT(C_2696_IdMsg) << "a double tap";
}

TEST_F(SixPaths, EachWayOutOfTheRoomTellsTheServerOnceUnlessItKnows) {
    enter();
    // The flag says whether the client has to report its leaving. It does for both buttons, the
    // escape key and a change of map, but not when the server itself has sent the player out.
    struct Case { std::function<void()> leave; bool tells; };
    const Case cases[]{
        {[] { tap("btn_out"); }, true},
        {[] { tap("btn_close"); }, true},
        {[] { Input::key(Input::kEscape, true); }, true},
        {[] { net().dispatchEvent(EVENT_MAP_ENTER); }, true},
        {[this] { push(S_2705_IdMsg); }, false},
    };
    for (const auto& [leave, tells] : cases) {
        openRoom(false);
        EXPECT_FALSE(shown("请离队伍"));
        // Opening and closing another window of the lobby must not count as leaving the room.
        open("Panel_liudaomap_boss", {{"info", Record{{"mapid", "m61101"}}}});
        shut("Panel_liudaomap_boss");
        EXPECT_NOT_SENT(C_2697_NULL) << "another window of the lobby";
        leave();
        step(0.5);
        EXPECT_FALSE(isOpen("Panel_liudaomap_team"));
        // The first line takes the message out, and the second makes sure that no other was sent.
        EXPECT_EQ(bool(takeSent(C_2697_NULL)), tells);
        EXPECT_NOT_SENT(C_2697_NULL);
    }
}

TEST_F(SixPaths, ARoomDoesNotOpenForWhoHasClosedTheListMeanwhile) {
    enter();
    for (const bool waits : {true, false}) {
        open("Panel_liudaomap_boss", {{"info", Record{{"mapid", "m61101"}}}});
        tap("btn_create");
        EXPECT_SENT(C_2692_IdMsg, {{"strValue", "m61101"}});
        // In the second round the list is closed between the request and the reply, and the late
        // reply must not bring the room up.
        if (!waits) shut("Panel_liudaomap_boss");
        reply(0, room(List{member(net().mId, 1)}));
        step(0.5);
        EXPECT_EQ(isOpen("Panel_liudaomap_team"), waits);
        shut("Panel_liudaomap_team");
        shut("Panel_liudaomap_boss");
    }
}

// The run ----------------------------------------------------------------------------------------------------------

TEST_F(SixPaths, AnEntitysIdIsNoTimeAndKeptValuesStayInTheirRow) {
    enterRun();
    tap("btn_family");
    tell({{"time", "61000"},
          {"list", List{Record{{"name", "morv_s1.甲"}, {"count", 5}, {"x", 2}}, Record{{"name", "morv_s1.乙"}, {"count", 9}, {"x", 3}}}}});
    // This time is an id, so the clock stays at the 61000 milliseconds of the first message,
    // 01分01秒. The record has no name and an x of -1, so the first row keeps 乙 and 3; 乙 stands
    // there because 9 goes before 5.
    tell({{"type", -2}, {"time", "900000"}, {"list", List{Record{{"count", 1}, {"x", -1}, {"status", 7}}}}});
    EXPECT_EQ(textOf("txt_left_time"), "01分01秒");
    Node row = shown("list_rank", 1);
    EXPECT_EQ(textIn(row, "txt_name"), "墨_s1.乙");
    EXPECT_EQ(textIn(row.get("txt_title_left"), "txt"), "3");
    EXPECT_EQ(textIn(row, "txt_state"), "在线");
}

TEST_F(SixPaths, TheBossAnnouncesItsDeeds) {
    enterRun();
    std::string line;
    int listener = net().addEventListener(EVENT_TIME_DOWN, [&](const Value& event) {
        line = formatText(event["params"]["text"].str(), {event["params"]["time"]});
    });
    // The 5900 milliseconds are announced as 5 whole seconds. Here -1 is a kind of its own, while
    // 0 announces nothing.
    for (auto [kind, text] : {std::pair{-1, "BOSS将在5秒后出牌"}, {3, "BOSS将在5秒后获得鼓舞"}, {4, "BOSS将在5秒后吸收剑魂"}, {0, ""}}) {
        tell({{"type", kind}, {"clientTime", 5900}});
        // Empties the line as it is read, so that a text from the case before cannot pass for a
        // new one.
        EXPECT_EQ(std::exchange(line, ""), text);
    }
    // The listener refers to a local variable and must be gone before the test ends.
    net().removeEventListener(listener);
}

TEST_F(SixPaths, TheMarkedOneLightsUpAndEveryOwnLossHasItsNumber) {
    enterRun();
    // An id that nobody has must light nobody up.
    tell({{"type", -2}, {"time", "gone"}});
    EXPECT_TRUE(onTheMap("skill").empty());
    tell({{"type", -2}, {"time", net().mId}});
    EXPECT_EQ(onTheMap("skill").size(), 1u);

    const double life = net().getPlayerValue(Const::net_hp).num();
    // First a loss of 700, then the way back to full life. One number may appear, for the loss.
    for (double now : {life - 700, life}) {
        const Value change = Record{{"intValue", Const::net_hp}, {"strValue", numberText(now)}};
        arrive(S_353_updatePlayerAttr, {{"id", net().mId}, {"list", List{change}}}, 0, 0, true);
    }
    ASSERT_EQ(onTheMap("damage").size(), 1u) << "healing has none";
    EXPECT_EQ(onTheMap("damage")[0].fields()["text"], "-700");
}

TEST_F(SixPaths, AMonsterChangesPlaceAndFacesDown) {
    enterRun();
    std::string boss = NetCC::getNearGhost(Const::GHOST_MONSTER).at(0);
    // The entry with an unknown id stands first, so that it would show if it kept the second from
    // being carried out.
    arrive(S_2707_Exchangepos,
           {{"list", List{Record{{"strValue", "gone"}}, Record{{"strValue", boss}, {"intValue", 22}, {"intValue2", 17}}}}}, 0, 0, true);
    step(1.5);
    Avatar avatar = CCGhostManager::getPixesAvatarByID(boss);
    EXPECT_EQ(formatText("%d,%d", {avatar.NetAttr(Const::net_x), avatar.NetAttr(Const::net_y)}), "22,17");
    EXPECT_EQ(avatar.NetAttr(Const::net_dir), 4);
}

TEST_F(SixPaths, EachReliveCostsMoreAndLeavesOneFewer) {
    enterRun();
    // enterRun() has switched the server off, and here it must charge for each return to life.
    serve();
    double diamonds = net().getDiamond();
    for (const char* left : {"剩余复活次数：3", "剩余复活次数：2"}) {
        server.run(R"([["do", "gmdie"]])");
        step(1);
        EXPECT_EQ(textOf("txt_count"), left);
        press("btn_fuhuodian");
        EXPECT_FALSE(isOpen("Panel_liudaomap_relive"));
    }
    // The first costs 10 and the second 20, together 30.
    EXPECT_EQ(net().getDiamond(), diamonds - 10 - 20);
}

TEST_F(SixPaths, WhoLeavesDeadComesHomeAlive) {
    enterRun();
    serve();
    server.run(R"([["do", "gmdie"]])");
    step(1);
    ASSERT_TRUE(MainRole::isDead());
    shown("Panel_liudaomap_relive").get("btn_out").click();
    step(3);
    EXPECT_EQ(net().mCurMapId, "m10101");
    EXPECT_FALSE(MainRole::isDead());
}

TEST_F(SixPaths, WhoLiesDeadWhenTheTimeEndsComesHomeAlive) {
    enterRun();
    serve();
    // The end is set two seconds ahead, so it falls within the steps below while the role still
    // lies dead.
    server.run(R"([["do", "gmdie"], ["set", "battles.sixPaths.ends", "${now + 2000}"]])");
    step(1);
    ASSERT_TRUE(MainRole::isDead());
    step(5);
    EXPECT_EQ(net().mCurMapId, "m10101");
    EXPECT_FALSE(MainRole::isDead());
}

TEST_F(SixPaths, ClosingEndsTheRainAndShowsMonstersAsBefore) {
    enterRun();
    // Both ways of closing have to clean up. The second round starts from the 1 that the first has
    // put back.
    for (bool byDispose : {false, true}) {
        open("Panel_liudaomap_strack");
        EXPECT_EQ(UserConfig::getConf("ShieldMon"), 0);
        tell({{"type", 1}});
        EXPECT_TRUE(scene::root().find("node_flower"));
        LayerManager::close("Panel_liudaomap_strack", true, byDispose);
        step(0.5);
        EXPECT_FALSE(scene::root().find("node_flower"));
        EXPECT_EQ(UserConfig::getConf("ShieldMon"), 1);
    }
}

TEST_F(SixPaths, TheBuffGoesToALivingPlayerNearby) {
    enterAsVeteran();
    // The dead player stands one cell away and the living one fourteen, so at first there is
    // nobody to pass the buff to.
    server.run(R"([["set", "players.m61201", [
        {"id": "dead", "name": "yy_s2.甲", "currentX": 21, "currentY": 20, "curHp": 0, "maxHp": 9, "lv": 600},
        {"id": "far", "name": "yy_s2.乙", "currentX": 34, "currentY": 20, "curHp": 9, "maxHp": 9, "lv": 600}]], ["go", "m61201", 20, 20]])");
    step(3);
    EXPECT_FALSE(shown("btn_send"));
    Record buff{{"id", "JGCH_1"}, {"buffid", "b"}, {"count", 1}, {"lastTime", 8000}};
    arrive(S_392_UpdateBuffResp, {{"id", net().mId}, {"buffers", List{buff}}}, 0, 0, true);
    serve(false);
    EXPECT_EQ(shown("btn_send").as<Button>().title(), "传递8");
    // Makes sure that the client knows the dead player; otherwise he would be passed over for
    // being absent, not for being dead.
    ASSERT_TRUE(NetCC::getGhostByID("dead"));
    tap("btn_send");
    EXPECT_NOT_SENT(C_2708_IdMsg);
    // Moves the living player to two cells away, within reach.
    NetCC::getGhostByID("far").setNetValue(Const::net_x, 22);
    tap("btn_send");
    EXPECT_SENT(C_2708_IdMsg, {{"strValue", "far"}});
}

TEST_F(SixPaths, ItsBossesCastInTurnTheSkillsThatTheirPagesName) {
    enterAsVeteran();
    hearFloatingTexts();
    for (const std::string map : {"m61101", "m61201", "m61301", "m61401", "m61501", "m61601"}) {
        server.run(R"([["go", "%s"]])", {map});
        step(2);
        const Value place = GameConfigManager::getGameLiuDaoMapById(map);
        // An expression for the practice server that picks the map's boss by its template id; the
        // scripts below use it in several places.
        const std::string boss = "sight.monsters[templateId='" + place["monsterId"].str() + "']";
        // The player starts with full life and the boss with a third of its own. The 90 seconds
        // outlast the 24 rounds below.
        server.run(R"([["set", "combat.heldUntil[%s.id]", "${now + 90000}"], ["set", "net_hp", "${net_maxhp}"],
                       ["set", "%s.curHp", "${floor(%s.hp / 3)}"]])",
                   {boss, boss, boss});
        std::string said;
        bool isHelpless = false, isHalved = false;
        for (int second = 0; second < 24; ++second) {
            server.run(R"([["provoke", "${%s.id}"]])", {boss});
            step(1);
            // Texts and states are gathered second by second, because they may have passed by the
            // end of the loop.
            said += told();
            isHelpless |= server.state()["combat"]["fury"].num() == -1;
            isHalved |= server.state()["combat"]["fury"].num() == -0.5;
        }
        for (int i = 1; i <= 2; ++i)
            EXPECT_NE(said.find(GameConfigManager::getSkill(place["skillId"][i], 1)["name"].str()), std::string::npos) << map << said;
        // A fury of -1 may occur on m61201 alone, and one of -0.5 on m61301 alone, so the other
        // maps are tested for its absence.
        EXPECT_EQ(isHelpless, map == "m61201");
        EXPECT_EQ(isHalved, map == "m61301");
    }
}

TEST_F(SixPaths, PoisonAndStonesStrikeWhereTheMapTellsOfThem) {
    enterAsVeteran();
    // The last two values bound the share of life that is lost: on m61301 between 1 and 5 percent
    // within 5 seconds. The first map has no such danger and must cost nothing.
    const struct { const char* map; int seconds; double least, most; } cases[]{
        {"m61101", 12, 0, 0},
        {"m61301", 5, 0.01, 0.05},                 // poison
        {"m61501", 14, 0.05, 0.35},                // stones, on who stands still
    };
    for (const auto& [map, seconds, least, most] : cases) {
        server.run(R"([["go", "%s"]])", {map});
        step(2);
        // Life is filled up after the arrival, so that the loss is measured from the full value.
        server.run(R"([["set", "combat.heldUntil[sight.monsters[1].id]", "${now + 60000}"], ["set", "net_hp", "${net_maxhp}"]])");
        for (int second = 0; second < seconds; ++second) {
            server.run(R"([["provoke", "${sight.monsters[1].id}"]])");
            step(1);
        }
        const double lost = 1 - server.state()["player"]["curHp"].num() / server.state()["player"]["hp"].num();
        EXPECT_GE(lost, least) << map;
        EXPECT_LE(lost, most) << map;
    }
}

TEST_F(SixPaths, AfterTwoMinutesTheDeadRiseOrLeave) {
    enterRun();
    for (int relives : {2, 0}) {
        // The index is the price, shown as 30 diamonds, and indexX the number of returns left.
        // With 2 left the role rises when the time is over; with 0 it leaves.
        tell({{"index", 30}, {"indexX", relives}});
        net().dispatchEvent(EVENT_SELF_DEAD);
        step(0.5);
        // The general window for the dead must not come up beside the one of this dungeon.
        EXPECT_FALSE(isOpen("Panel_relive"));
        EXPECT_TRUE(shown("Panel_liudaomap_relive").get<Text>("txt_tips").text() == "消耗30钻石复活");
        EXPECT_EQ(textOf("txt_then"), relives > 0 ? "秒后自动复活" : "秒后离开副本");
        // The jump and the steps together go just past the 120 seconds.
        Clock::step(119);
        step(2);
        EXPECT_EQ(bool(takeSent(C_161_IdMsg)), relives == 0);
        if (relives == 0) continue;
        EXPECT_SENT(C_395_Int2IdMsg, {{"intValue", 1}, {"intValue2", 0}});
        reply(0);
        step(0.5);
        EXPECT_FALSE(isOpen("Panel_liudaomap_relive"));
    }
}

TEST_F(SixPaths, WhoComesBackDeadCanStillRise) {
    enterGame({{"mapId", "m61201"}, {"death", 1}});
    step(0.5);
    EXPECT_EQ(textOf("txt_tips"), "消耗10钻石复活") << "after a new login";
    // The same map again, as after a reconnection, must leave the window open, whereas another map
    // closes it.
    push(S_158_SwitchMapResp, {{"mapId", "m61201"}, {"x", 12}, {"y", 13}});
    step(0.5);
    EXPECT_TRUE(isOpen("Panel_liudaomap_relive")) << "after a lost line";
    push(S_158_SwitchMapResp, {{"mapId", "m10101"}, {"x", 12}, {"y", 13}});
    step(0.5);
    EXPECT_FALSE(isOpen("Panel_liudaomap_relive"));
}

TEST_F(SixPaths, WhoEndsTheClientInARunIsLedBack) {
    // Waits for the map to change, since the client is led into the run some time after the start
    // or the login.
    auto arrive = [] { Player::until("the run", [] { return net().mCurMapId == "m61201"; }); };
    enterAsVeteran();
    server.run(R"([["do", "enter room", {"id": "m61201_9", "others": 2}], ["do", "start six paths"]])");
    arrive();
    // The end of the run is noted to show that the role returns to the same one. After the 60
    // seconds below, a new run would have a later end.
    const Value ends = server.state()["battles"]["sixPaths"]["ends"];
    step(60);
    net().onCloseSocketKuaFu();
    enterAsVeteran();
    // The login leads to the usual map first, and from there back into the run.
    EXPECT_EQ(net().mCurMapId, "m10101");
    arrive();
    EXPECT_EQ(server.state()["battles"]["sixPaths"]["ends"], ends);
    EXPECT_EQ(server.state()["combat"]["helpers"].size(), 2u);
}

}  // namespace
