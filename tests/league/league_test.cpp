// The guild league: its window at each stage, betting, watching, and the trackers of its battles.
#include <set>

#include "app/control/main_role/MainRole.h"
#include "app/panels/league/knockout_page.h"
#include "app/ui/maps/cross_maps.h"
#include "core/clock.h"
#include "core/search.h"
#include "cross_test.h"
#include "on_the_map.h"
#include "practice/ways.h"

namespace {

// Stage and schedule are plain attributes of the main role here, so a test can jump to a point of
// the season without playing up to it. Tests that begin with enter() read and drive the server's
// state; those with enterUnserved() hand the client its messages through tell and reply, and so
// can send refusals and odd values.
struct LeagueTest : CrossTest {
    static void setStage(int stage) { net().mainGhost.set(Const::attr_kfls_jiandun, stage); }

    // So that this point of the schedule is so many minutes away.
    static void beBefore(int point, double minutes) {
        // With the base at 0, start_time is the point's bare offset in milliseconds. The base is
        // then put at now + minutes - offset, so that base + offset falls the wanted time away:
        // for 120 minutes, 7,200,000 ms ahead. A negative count puts the point in the past.
        net().mainGhost.set(Const::attr_kfls_time, 0);
        double offset = GameConfigManager::getAllKfLsPPGame1()[point]["start_time"].num();
        net().mainGhost.set(Const::attr_kfls_time, net().getServerTime() + minutes * 60'000 - offset);
    }

    // The stage must be set before the window opens; one that is already open does not follow a
    // later setStage by itself, which the test of late bets relies on.
    void openAt(int stage) {
        setStage(stage);
        show("Panel_liansai_base");
    }

    // Wraps each text in a record under strValue, the shape in which a bracket's list32 names its
    // guilds.
    static List teams(std::initializer_list<const char*> texts) {
        List list;
        for (const char* text : texts) list.push({{"strValue", text}});
        return list;
    }

    static Node firstMatch() { return shown("item_name_team_1"); }
};

// One walk through the whole evening: sign-up state, bet, outer city, gate, inner city. The battle
// is put 120 minutes away so that betting, which stops 30 minutes before it, is still open.
TEST_F(LeagueTest, TheVeteranFliesToTheNpcBetsAndEntersTheBattle) {
    enter();
    beBefore(27, 120);
    step(1);
    Player::tapTopButton("跨服联赛");
    EXPECT_EQ(textOf("txt_state"), "已报名");
    press("btn_enter");
    Player::until("the league's window", [] { return isOpen("Panel_liansai_base"); });
    step(1);
    EXPECT_FALSE(firstMatch().get("lay_2").visible());         // it has lost

    // Counted before the bet, because the check below is on the difference: the bet takes 6
    // tickets, whatever the bag held. It also adds one person to those who bet on the guild, 49
    // before and 50 after.
    int tickets = held("I2204001");
    press("lay_1");
    EXPECT_EQ(textOf("btn_1"), "投注(49人)");
    press("btn_1");
    press("btn_ok");
    press("btn_sure");
    step(0.6);
    EXPECT_EQ(held("I2204001"), tickets - 6);
    EXPECT_FALSE(isOpen("Panel_liansai_touzhu"));
    EXPECT_TRUE(firstMatch().get("txt_bet").shown());
    press("lay_1");
    EXPECT_EQ(textOf("btn_1"), "已投注(50人)");

    press("btn_enter");
    arriveOn("m90302");
    EXPECT_EQ(textOf("txt_value_1"), "100.00%");
    CrossMaps::walkTo("m90302", 32, 20);           // the gate
    arriveOn("m90304");
    EXPECT_EQ(rowsOf("list_family", {"name", "count"}), "青云门 18|听雨轩 11");
}

TEST_F(LeagueTest, WhoWatchesAMatchSeesItsTwoGuildsFight) {
    enter();
    net().sendPbMsg(C_2089_IdMsg, {{"strValue", "lg10"}});
    arriveOn("m90302");
    // Time for the guilds to meet and wound one another; without it the sum of lost health could
    // still be 0.
    step(12);
    // As a set it holds each name once, so comparing it with two names proves both that the two
    // guilds are there and that nobody of a third is.
    std::set<std::string> guilds;
    double lost = 0;
    for (const Value& fighter : server.state()["players"]["m90302"].items()) {
        guilds.insert(fighter["familyname"].str());
        // Summed over all fighters, so a single wound is enough: one who is at 900 of 1000 adds
        // 100.
        lost += fighter["maxHp"].num() - fighter["curHp"].num();
        EXPECT_TRUE(NetCC::getGhostByID(fighter["id"].str())) << "in sight";
    }
    EXPECT_EQ(guilds, (std::set<std::string>{"傲世皇朝", "风云会"}));
    EXPECT_GT(lost, 0);
}

// The player does nothing but choose a statue and start the automatic fight. The first fall has to
// bring him to m90304 by itself, and the second has to write his guild into the server's state as
// owner.
TEST_F(LeagueTest, WhoFellsTheStatuesOwnsTheInnerCity) {
    constexpr double kFightAndWay = 60;            // s
    enter();
    server.run(R"([["go", "m90302"]])");
    arriveOn("m90302");
    step(2);
    MainRole::selecteNearTarget("Mb90301001");
    MainRole::startAutoFight();
    Player::until("the way inwards", [] { return net().mCurMapId == "m90304"; }, kFightAndWay);
    step(2);
    // The target must be chosen again here, as the second statue stands on another map than the
    // first.
    MainRole::selecteNearTarget("Mb90303001");
    MainRole::startAutoFight();
    // This waits for the server's state, not for the screen; the step after it gives the tracker
    // time to show the new owner.
    Player::until("the fall of the statue", [this] { return server.state()["battles"]["league"]["owner"] == "青云门"; }, kFightAndWay);
    step(1);
    EXPECT_EQ(textOf("txt_1") + textOf("txt_value_1"), "当前内城归属:青云门");
}

TEST_F(LeagueTest, WhoComesBackAfterTheStatuesFallGoesOnInwards) {
    server.hurry(false);
    enter();
    server.run(R"([["go", "m90302"]])");
    step(3);
    // The fall and the departure go in one call with no step between, so no time passes for him on
    // the map after the statue is down. Otherwise he might be taken inwards at once, and the
    // return would test nothing.
    server.run(R"([["do", "let statue fall"], ["go", "m10101"]])");
    step(3);
    server.run(R"([["go", "m90302"]])");
    arriveOn("m90302");
    step(1);
    EXPECT_EQ(textOf("txt_value_1"), "0.00%");
    // He is given no command in this time: from 0.00% on the tracker he must reach m90304 unaided
    // within 25 s.
    step(25);
    EXPECT_EQ(net().mCurMapId, "m90304");
}

TEST_F(LeagueTest, AVictoryEndsTheBattleAndBringsItsMailOnce) {
    server.hurry(false);
    enter();
    EXPECT_FALSE(getCanEnterState()) << "before its hour";
    // The box is emptied first, so that the mails counted later stem from this battle alone.
    server.run(R"([["set", "mail.box", []], ["do", "gmleague", [13, 1]]])");
    step(2);
    ASSERT_TRUE(getCanEnterState());
    server.run(R"([["go", "m90304"]])");
    step(3);
    server.run(R"([["do", "let statue fall"]])");
    // A little over a minute after the fall he must be home, the entrance shut and the stage moved
    // on from 13 to 14.
    step(62);
    EXPECT_EQ(net().mCurMapId, "m10101");
    EXPECT_FALSE(getCanEnterState());
    EXPECT_EQ(net().getPlayerValue(Const::attr_kfls_jiandun), 14);
    // Reads the server's state anew at each call, so the same question can be put before and after
    // the clock is moved.
    auto mails = [this] { return entriesWith(server.state()["mail"]["box"], "title", "mail_kfls_title_6").size(); };
    EXPECT_EQ(mails(), 1u);
    EXPECT_TRUE(entriesWith(server.state()["mail"]["box"], "isHaveAttach", 1).empty()) << "only the final brings goods";
    // Only the wall clock jumps, by 1800 s or half an hour; the running time stays where it is.
    // The battle was already decided, so passing this time must neither raise the stage to 15 nor
    // send the mail again.
    Clock::setManual(Clock::now(), Clock::wallSeconds() + 1800);
    step(62);
    EXPECT_EQ(net().getPlayerValue(Const::attr_kfls_jiandun), 14);
    EXPECT_EQ(mails(), 1u);
}

TEST_F(LeagueTest, TheSeasonGoesOnAndMailsBringWhatWasWon) {
    enterAsVeteran();
    // The season's base is put 20 days, or 1,728,000,000 ms, before today while the stage still
    // says 14. One pass of the time keeper must therefore make up the whole rest and end at 17,
    // paying for the two bets on its way.
    server.run(R"~([["set", "mail.box", []], ["set", "league.bets", [{"strValue": "lg10", "intValue": 6}, {"strValue": "lg2", "intValue": 6}]],
                    ["set", "attr_kfls_jiandun", 14], ["set", "attr_kfls_time", "${today - 20 * 86400000}"], ["do", "keep league time"]])~");
    step();
    EXPECT_EQ(net().getPlayerValue(Const::attr_kfls_jiandun), 17) << "it is over";
    // One line for each item, in the order of the mails. A mail without items adds nothing. The
    // checks below fix the first two lines and the last, and leave open what comes between.
    std::string won;
    for (const Value& mail : server.state()["mail"]["box"].items())
        for (const Value& item : mail["items"].items()) won += mail["title"].str() + " " + item["id"].str() + "\n";
    EXPECT_TRUE(won.starts_with("mail_kfls_title_19 I2204001\nmail_kfls_title_11 I3100011\n")) << won;
    EXPECT_TRUE(won.ends_with("mail_kfls_title_18 I2901060\n")) << won;
}

TEST_F(LeagueTest, ABattleOpensAtItsHour) {
    Clock::setZoneOffset(8 * 3600);                // there it is morning
    enter();
    const Value battle = GameConfigManager::getAllKfLsPPGame1()[27];                 // tonight's
    // The table counts in milliseconds and the wall clock in seconds, hence the division by 1000.
    const double opens = std::floor(battle["start_time"].num() / 1000);
    struct Case { double minutes; bool open; };
    // Minutes from the opening: shut 10 before, open at 2 and at 28, shut again at 30. The times
    // must rise, since the same session runs through all of them.
    for (const Case& c : {Case{-10, false}, {2, true}, {28, true}, {30, false}}) {
        Clock::setManual(Clock::now(), static_cast<int64_t>(opens + 60 * c.minutes));
        step(62);
        EXPECT_EQ(getCanEnterState(), c.open) << c.minutes;
    }
}

TEST_F(LeagueTest, WatchingAMatchClosesTheWindow) {
    enter();
    openAt(13);
    press("lay_1");
    press("观战");
    arriveOn("m90302");
    EXPECT_TRUE(net().isWatchWar());
    EXPECT_FALSE(isOpen("Panel_liansai_base") || isOpen("Panel_kfls_wc_city"));
    EXPECT_EQ(server.state()["battles"]["league"]["ends"].num(), 0) << "he takes no part";

    EXPECT_FALSE(LayerManager::isPanelVisible("miniskill"));
    // The client has to end the watching by itself when the connection closes, and give back the
    // skill panel that it had hidden.
    net().onSocketConnectClosed(0);                // and nobody tells him to go home
    EXPECT_FALSE(net().isWatchWar());
    EXPECT_TRUE(LayerManager::isPanelVisible("miniskill"));
}

TEST_F(LeagueTest, AGuildSignsUpOnce) {
    enter();
    net().sendGMessage("gmleague;0");
    step();
    openAt(0);
    EXPECT_EQ(textOf("txt_state"), "未报名");
    EXPECT_EQ(textOf("txt_add_rule"),
              "1.开服时间<font color='#00FF00'>20</font>天及以上<br/>2.帮主战力达到<font color='#00FF00'>2000000</font>");
    press("btn_bm");
    confirm();
    step(0.6);
    EXPECT_EQ(textIn(shown("item_self"), "txt_family"), "仙_s2.青云门");
    EXPECT_FALSE(shown("btn_bm").touchable());

    // From here on the practice server is silent, so its answers cannot mix with those told below.
    // The 3 in the message changes the conditions from 20 days and 2000000 to 35 days and 5000000.
    serve(false);
    tell(S_2250_Int3IdMsg, {{"intValue", 3}});
    EXPECT_EQ(textOf("txt_add_rule"),
              "1.开服时间<font color='#00FF00'>35</font>天及以上<br/>2.帮主战力达到<font color='#00FF00'>5000000</font>");
    // The guild's name contains both separators, the semicolon and the dot, and must still come
    // out whole as a;b.c, without the second name that follows it.
    tell(S_2251_SignUpResp, {{"list", List{Record{{"intValue", 1}, {"intValue2", 5}, {"strValue", "morv_s1.a;b.c;morv_s1.d;e"}}}}});
    EXPECT_EQ(rowsOf("list_family", {"txt_rank", "txt_family", "txt_platform", "txt_power"}), "1 墨_s1.a;b.c 墨 5");
}

TEST_F(LeagueTest, HeatsHaveThreeGuildsAndGroupsToChoose) {
    enterUnserved();
    openAt(5);
    // The message puts the player into group 3, so the window must ask for that group's heat and
    // not for the bracket of the later rounds.
    tell(S_2250_Int3IdMsg, {{"intValue", 1}, {"intValue2", 3}});
    EXPECT_EQ(textOf("Text_12_0") + textOf("txt_team"), "海选赛第4轮1战区3小组");
    EXPECT_SENT(C_2253_Int2IdMsg, {{"intValue", 0}, {"intValue2", 3}});
    EXPECT_NOT_SENT(C_2254_IntIdMsg);
    // Two guilds are named for three places; the third place must then read as a bye and not stay
    // blank.
    reply(0, {{"list", List{Record{{"strValue", "morv_s1.甲;g1"}, {"strValue2", "morv_s2.乙;g2"}}}}});
    step();
    EXPECT_EQ(textIn(shown("slot_2"), "txt_server") + textIn(shown("slot_3"), "txt_name"), "墨_s2轮空");
    press("btn_grade");
    press("list_grade", 2);
    EXPECT_SENT(C_2253_Int2IdMsg, {{"intValue", 0}, {"intValue2", 2}});

    // At 0 entering is refused with a notice and nothing is requested; 60,000 ms ahead of the
    // server's time the same button sends the request.
    net().mKfLsJieDuanTime = 0;
    press("btn_enter");
    EXPECT_EQ(told(), "活动时间未到");
    net().mKfLsJieDuanTime = net().getServerTime() + 60'000;
    press("btn_enter");
    EXPECT_SENT(C_160_IdMsg, {{"strValue", "m90301"}});
}

TEST_F(LeagueTest, AGoodBracketOutlastsARefusalBeforeOrAfterIt) {
    enterUnserved();
    openAt(12);
    // The guild's id follows the last semicolon, and the name may hold dots and semicolons of its
    // own: morv_s1.a.b;c;g7 is shown as 墨.a.b;c, and watching the match asks for g7.
    Value bracket{{"list32", teams({"morv_s1.a.b;c;g7", "morv_s2.乙;g8"})}};
    tell(S_2254_WorldResp, {}, -1);
    press("btn_enter");
    EXPECT_EQ(told(), "您的帮会没有参与本轮比赛资格");
    tell(S_2254_WorldResp, bracket);
    // A refusal carries no bracket. It must not wipe out the good one that came just before.
    tell(S_2254_WorldResp, {}, -1);
    EXPECT_EQ(textIn(firstMatch(), "name_1"), "墨.a.b;c");

    press("lay_1");
    press("观战");
    EXPECT_SENT(C_2089_IdMsg, {{"strValue", "g7"}});
}

TEST_F(LeagueTest, AfterTheFinalOnlyTheChampionAndTheLinesRemain) {
    enter();
    net().sendGMessage("gmleague;17");
    step();
    openAt(17);
    EXPECT_EQ(textOf("txt_win"), "仙.青云门");
    // The lines halve from round to round, 16, 8, 4, 2, so the first round has its sixteenth line
    // while the fourth has a second but no third.
    EXPECT_TRUE(shown("line_1", 16) && shown("line_4", 2) && !shown("line_4", 3));
    EXPECT_FALSE(shown("lay_1"));
    press("btn_enter");
    EXPECT_EQ(told(), "活动已结束");
}

TEST_F(LeagueTest, BettingClosesHalfAnHourBeforeABattle) {
    enter();
    openAt(13);
    // One tenth of a minute, 6 s, on either side of the limit. The refused case must come first,
    // because the other leaves the betting panel open.
    for (auto [minutes, opens] : {std::pair{29.9, false}, {30.1, true}}) {
        beBefore(27, minutes);
        press("lay_1");
        press("btn_1");
        EXPECT_EQ(isOpen("Panel_liansai_touzhu"), opens);
        EXPECT_EQ(told() == "开赛前30分钟停止投注", !opens);
    }
}

TEST_F(LeagueTest, NobodyBetsOnWhoHasLostSinceTheWindowWasOpened) {
    enter();
    openAt(12);
    // The stage moves on while the window stands open, so it still offers the guild that has lost
    // meanwhile. The press on its button must be checked against the new stage, and the window
    // brought up to date.
    setStage(13);
    beBefore(27, 120);
    press("lay_2");
    press("btn_1");
    EXPECT_FALSE(isOpen("Panel_liansai_touzhu"));
    EXPECT_FALSE(firstMatch().get("lay_2").visible());
    press("lay_1");
    press("btn_1");
    EXPECT_TRUE(isOpen("Panel_liansai_touzhu")) << "who has won is still in";
}

TEST_F(LeagueTest, OneBetAMatch) {
    enterUnserved();
    open("Panel_liansai_touzhu",
         {{"zhanqu_id", 1}, {"sele_info", "morv_s1.a;b;g2"}, {"team_list", List{"morv_s1.甲;g1", "morv_s1.a;b;g2", "morv_s1.丙;g3"}}});
    step(0.6);
    press("btn_ok");
    EXPECT_FALSE(isOpen("Panel_touzhu_sele"));                 // the own bets are not known yet
    // Here the id stands before the name, the other way round than in team_list. The records come
    // with 4 before 9; the list must sort them by count, which puts the guild of this panel
    // second.
    tell(S_2260_ItemSell,
         {{"list", List{Record{{"strValue", "g2;morv_s1.a;b"}, {"intValue", 4}}, Record{{"strValue", "g1;morv_s1.甲"}, {"intValue", 9}}}}});
    EXPECT_EQ(rowsOf("list_family", {"txt_rank", "txt_family", "txt_count"}), "1 墨.甲 9|2 墨.a;b 4||||");
    EXPECT_EQ(textIn(shown("item_self"), "txt_rank"), "2");

    // The guilds are those on which the player has already bet: the one shown, another of the
    // match, and one that brings no notice. That last case must stay last, as it leaves btn_ok up
    // for the press below.
    for (auto [guild, notice] : {std::pair{"g2", "已下注(8张)"}, {"g1", "同一场比赛仅能投注一个选手"}, {"g3", ""}}) {
        tell(S_2259_WorldFamilyInfo, {{"list", List{Record{{"strValue", guild}, {"intValue", 8}}}}});
        EXPECT_EQ(shown("txt_notice") ? textOf("txt_notice") : "", notice);
        // The button is there exactly when the notice is empty: !*notice is true for a text that
        // ends at its first character.
        EXPECT_EQ(bool(shown("btn_ok")), !*notice);
    }
    press("btn_ok");
    EXPECT_TRUE(isOpen("Panel_touzhu_sele"));
}

TEST_F(LeagueTest, TheEntryPageNamesTheNextPoint) {
    enterUnserved();
    struct Case {
        int point;
        double minutes;
        const char* shows;
    };
    // The first four points lie a minute ahead and have a countdown. Point 35 shows the end of the
    // event, and point 36, a minute past, shows nothing; neither has a time beside it.
    const Case cases[]{
        {2, 1, "报名结束:"},
        {21, 1, "64晋32准备中:"},
        {31, 1, "<font color='#ff6000'>半决赛</font>开始:"},
        {32, 1, "<font color='#ff6000'>半决赛</font>结束:"},
        {35, 1, "活动已结束！"},
        {36, -1, ""},
    };
    for (const Case& one : cases) {
        // The schedule is moved before the page opens, and the page is shut after each case, so
        // that each one builds its texts afresh.
        beBefore(one.point, one.minutes);
        Node page = open("Panel_liansai_bm").widget;
        step(0.6);
        EXPECT_EQ(textOf("txt_title_time"), one.shows);
        EXPECT_EQ(textIn(page, "txt_value_time").empty(), one.point >= 35);
        shut("Panel_liansai_bm");
    }
}

TEST_F(LeagueTest, TheBarrierStandsAsLongAsThePreparationLasts) {
    enterUnserved();
    track("m90301");
    layGroundWithAreas();
    // The 3000 are milliseconds: after 2 s the barrier still stands, and after 5 s both the closed
    // area and its effects must be gone.
    tell(S_2255_WorldPanelResp, {{"canUseTime", 3000}, {"hp", -1}});
    step(2);
    EXPECT_EQ(closedAreas(), "1");
    EXPECT_EQ(onTheMap("effect 409001").size(), 53u);
    step(3);
    EXPECT_EQ(closedAreas(), "");
    EXPECT_TRUE(onTheMap("effect 409001").empty());
}

TEST_F(LeagueTest, TheOuterCityGoesFromStatueToPriorityToOwnership) {
    enterUnserved();
    track("m90301");
    tell(S_2255_WorldPanelResp,
         {{"canUseTime", 3000}, {"hp", 500}, {"maxhp", 1000}, {"type", 1}, {"list", List{Record{{"strValue", "甲"}, {"strValue2", "125"}}}}});
    EXPECT_TRUE(isOpen("Panel_time_altas"));
    EXPECT_EQ(rowsOf("list_family", {"index", "name", "count"}), "1 甲 12.50%");
    // An hp of -1 carries no new value: the percentage and the ranking told before must stay.
    tell(S_2255_WorldPanelResp, {{"hp", -1}});
    EXPECT_EQ(textOf("txt_value_1"), "50.00%");
    EXPECT_EQ(rowsOf("list_family", {"index", "name", "count"}), "1 甲 12.50%");
    EXPECT_TRUE(shown("txt_5"));

    // Emptied so that the request found below is a new one: once the 2000 ms of the count have run
    // out, the client asks for the state again.
    sent.clear();
    tell(S_2255_WorldPanelResp, {{"hp", -1}, {"type", 2}, {"count", 2000}, {"name", "甲"}});
    EXPECT_TRUE(shown("txt_value_3") && !shown("txt_5") && !shown("txt_6"));
    step(3);
    EXPECT_SENT(C_2255_NULL, {});

    // The owner comes as the word null in a text and must be shown as nobody; a closetime of 0
    // reads as closed.
    tell(S_2255_WorldPanelResp, {{"hp", -1}, {"type", 2}, {"familyName", "null"}, {"closetime", 0}});
    EXPECT_EQ(textOf("txt_1") + textOf("txt_value_1") + textOf("txt_value_2"), "当前内城归属:无已关闭");
    EXPECT_TRUE(shown("txt_6") && !shown("txt_value_3"));
}

TEST_F(LeagueTest, AServerThatWritesNumbersAsTextsMayLeaveThemEmpty) {
    enterUnserved();
    track("m90301");
    auto tellTexts = [](const Value& city) { net().dispatchEvent(S_2255_WorldPanelResp, {{"msg", city}, {"result", 0}}); };
    tellTexts({{"time", "60000"}, {"hp", "500"}, {"maxhp", "1000"}, {"lefttime", "30000"}});
    // Neither an empty text nor -1 may overwrite what the first message set. No step lies between,
    // so the clocks still show it in full: 60000 ms as 00:01:00 and 30000 ms as 00:00:30.
    for (const char* hp : {"", "-1"}) tellTexts({{"time", ""}, {"hp", hp}, {"maxhp", ""}, {"lefttime", ""}});
    EXPECT_EQ(textOf("txt_left_time") + " " + textOf("txt_value_1") + " " + textOf("txt_value_2"), "00:01:00 50.00% 00:00:30");
}

TEST_F(LeagueTest, TheInnerCityIsOwnedOnlyOnceItsStatueHasFallen) {
    enterUnserved();
    track("m90303");
    tell(S_2255_WorldPanelResp, {{"hp", 30}, {"maxhp", 50}});
    // As in the outer city, -1 leaves the last value, 30/50. Only an hp of 0 together with a
    // guild's name turns the line into its owner.
    tell(S_2255_WorldPanelResp, {{"hp", -1}});
    EXPECT_EQ(textOf("txt_value_1"), "30/50");
    EXPECT_FALSE(shown("txt_5") || shown("txt_6"));
    tell(S_2255_WorldPanelResp, {{"hp", 0}, {"familyName", "甲"}});
    EXPECT_EQ(textOf("txt_value_1"), "甲");
    // Id and name are joined by a colon here, and just the name may reach the list.
    tell(S_2258_WorldFamilyInfo, {{"list", List{Record{{"strValue", "g1:甲"}, {"intValue", 7}}}}});
    EXPECT_EQ(rowsOf("list_family", {"name", "count"}), "甲 7");
}

TEST_F(LeagueTest, TheHistorianShowsTheLastSeason) {
    enter();
    Player::talkTo("N1010169", "Panel_liansai_mingrentang");
    EXPECT_EQ(textOf("txt_grade") + textOf("txt_name_2"), "第一届墨_s2.月满西楼");
    // The mark must be on the second row and absent from the third, so the check fails both when
    // all rows bear it and when none does.
    EXPECT_TRUE(shown("grade_2").get("img_type").visible());
    EXPECT_FALSE(shown("grade_3").get("img_type").visible());
}

}  // namespace
