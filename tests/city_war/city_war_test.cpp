// The holy city, its escort, the alliances and the war.
#include "app/control/main_role/MainRole.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "cross_test.h"
#include "engine/input.h"
#include "on_the_map.h"
#include "practice/ways.h"

namespace {

// Follows the holy city from the sign-up through alliances and the escort to the war on its two
// maps. After enter a simulated server plays the other guilds, and server.run makes things happen
// or changes its state. After enterUnserved the test is the server: tell pushes a message, reply
// grants the waiting request and refuse declines it. track brings up the tracker of a map, which
// the last tests feed with messages. Rows and their buttons count from 1, and a guild's server is
// the last part of its strValue2.
struct CityWar : CrossTest {
    static Record guild(const char* id) { return {{"strValue", id}, {"strValue2", "a_b_s3"}, {"strValue3", id}}; }
    static Node buttonIn(int row, const char* name = "button") { return shown("list", row).get(name); }

    static void leave(const char* window) { shut(window); }

    void openAlliances() {
        enterUnserved();
        show("Panel_kf_wc_lm");
    }
};

// The order matters: the guild has to be signed up before the war lets it in, and it has to found
// its alliance before it can accept an applicant. The escort starts on the city's map, so it comes
// before the move to m90201.
TEST_F(CityWar, TheVeteranSignsUpFoundsAnAllianceEscortsAndFights) {
    enter();
    server.run(R"([["set", "fallen.Mb82601006", "${now + 600000}"]])");
    step(1);
    Player::tapTopButton("跨服争霸");
    press("tab_7");
    press("btn_qianwang");
    arriveOn("m82601");
    EXPECT_EQ(promptText(), "您的帮会还未报名参加圣域争霸，请通知帮主前来报名！");
    confirm();
    EXPECT_EQ(rowsOf("list_time_boss", {"name", "state"}), "烛龙 1时29分后消失|相柳 (未刷新)");

    Player::talkTo("N8260101", "Panel_kf_wc_npc");
    press("报名");
    press("btn_1");
    EXPECT_EQ(rowsOf("list", {"txt_svr"}), "s1|s3|s5|s7|s2|||||");
    press("btn_1");
    EXPECT_EQ(told(), "您已报名，无法重新报名");
    leave("Panel_kf_wc_bm");
    press("联盟");
    press("btn_creat");
    press("申请列表");
    press(buttonIn(1, "button_1"));
    leave("Panel_kf_wc_sqlb");
    EXPECT_EQ(rowsOf("list", {"txt_mengyou"}), "青云门|烟雨楼|||||||");
    leave("Panel_kf_wc_lm");
    leave("Panel_kf_wc_npc");

    press("btn_yb");
    Player::until("the escort's dialog", [] { return isOpen("Panel_kf_yabiao"); });
    step(0.6);
    EXPECT_EQ(textOf("txt_state"), "今日尚未运送");
    press("btn_start");
    step(0.6);
    EXPECT_EQ(textOf("txt_biaochehp"), "100000/100000");
    // The escort's band takes the place of the list of bosses while the cart is on its way.
    EXPECT_FALSE(isOpen("Panel_kf_yabiao") || shown("list_boss"));
    press("前往镖车");
    EXPECT_SENT(C_2065_NULL, {});

    Player::talkTo("N8260101", "Panel_kf_wc_npc");
    press("btn_enter");
    arriveOn("m90201");
    EXPECT_FALSE(isOpen("Panel_kf_yabiao_tab") || isOpen("Panel_kf_wc_npc"));
    EXPECT_EQ(textOf("guishu_value"), "凌霄阁(联盟)");
    step(20);
    EXPECT_NE(textOf("txt_top").find("累计获得:<font color='#00FF00'>20灵石"), std::string::npos) << "what each 20 seconds there give";
    press("btn_nc");
    arriveOn("m90202");
    EXPECT_EQ(rowsOf("list_count", {"txt_name"}), "帮会|凌霄阁|青云门|");
}

TEST_F(CityWar, WhoHasNoGuildIsToldToJoinOne) {
    enter();
    server.run(R"([["set", "player.familyId", ""]])");
    for (const auto& [window, button] : {std::pair{"Panel_kf_wc_bm", "btn_1"}, std::pair{"Panel_kf_wc_lm", "btn_creat"}}) {
        show(window);
        press(button);
        EXPECT_EQ(told(), "请先加入帮会") << window;
        leave(window);
    }
}

TEST_F(CityWar, OnlyGuildsThatHaveSignedUpFight) {
    enter();
    server.hurry(false);
    step(3);
    // Tries to enter the war and gives back what the player is told. The text depends on his rank:
    // the leader is sent to sign up, rank 5 is asked to tell the leader.
    auto answer = [&] {
        net().enterMap("m90201");
        step(0.5);
        return told();
    };
    EXPECT_EQ(answer(), "您的帮会还未报名参加圣域争霸，请前往报名！");
    server.run(R"([["set", "player.rank", 5]])");
    EXPECT_EQ(answer(), "您的帮会还未报名参加圣域争霸，请通知帮主前来报名！");
    // Tells the leader, who signs up within the next 21 seconds, so the same attempt then gets
    // through.
    net().sendPbMsg(C_2076_NULL);
    step(21);                                      // the leader reads of it, too
    answer();
    arriveOn("m90201");
}

TEST_F(CityWar, WhoHoldsTheCityHasToDefendIt) {
    enter();
    // Fells the rival r12 the given number of times and reads who holds the city. Five defeats
    // take it, so four leave it with 凌霄阁 and one more hands it over; with 0 it just reads.
    auto fight = [&](int felled) {
        for (int n = 0; n < felled; ++n) server.run(R"([["emit", "defeat", {"id": "r12"}]])");
        step(3);
        return textOf("guishu_value");
    };
    auto toTheInnerCity = [&] {
        server.run(R"([["do", "sign up"], ["go", "m90201"]])");
        arriveOn("m90201");
        server.run(R"([["go", "m90202"]])");
        arriveOn("m90202");
    };
    toTheInnerCity();
    EXPECT_EQ(fight(4), "凌霄阁(联盟)");
    EXPECT_EQ(fight(1), "青云门(联盟)");
    EXPECT_TRUE(server.state()["players"]["m90202"].empty()) << "they have withdrawn";
    // Lets the war run out, after which the player is back on m10101. The holder stays for the
    // next war.
    Clock::step(2700);
    arriveOn("m10101");

    toTheInnerCity();
    EXPECT_EQ(fight(0), "青云门(联盟)");
    // Ten minutes without a fight lose the city to a rival. It again takes 4 + 1 defeats to win it
    // back.
    Clock::step(600);
    step(2);
    EXPECT_NE(fight(4), "青云门(联盟)") << "nobody was there to hold it";
    EXPECT_EQ(fight(1), "青云门(联盟)");
    Clock::step(2700);
    arriveOn("m10101");

    toTheInnerCity();
    // This time the whole war passes without a defence, so the city is lost for good when it ends.
    Clock::step(2700);
    arriveOn("m10101");
    EXPECT_NE(server.state()["war"]["holder"], "青云门");
}

TEST_F(CityWar, FelledRivalsStandUpAlsoAfterARestart) {
    enter();
    auto goIn = [&] {
        server.run(R"([["do", "sign up"], ["go", "m90202"]])");
        arriveOn("m90202");
    };
    goIn();
    // Marks the rivals as dead and reports their defeat, then the connection breaks before they
    // can stand up. Whatever would have revived them must not depend on the session that ended.
    server.run(R"([["for", "one in players['m90202']", [["set", "one.death", 1], ["emit", "defeat", "${one}"]]]])");
    net().onCloseSocketKuaFu();
    server.run(R"([["play", "${player.id}"], ["emit", "play"]])");
    EXPECT_EQ(server.state()["player"]["attackMode"], 0) << "the login says so";
    enterAsVeteran();
    step(15);
    goIn();
    step(2);
    for (const Value& rival : server.state()["players"]["m90202"].items()) EXPECT_EQ(rival["death"], 0) << rival["name"].str();
}

TEST_F(CityWar, AnAllianceTakesTheGuildThatAsksAndLetsItGo) {
    enter();
    show("Panel_kf_wc_lm");
    press("全部联盟");
    press(buttonIn(2));
    // Gives the leader of the other alliance time to accept; until then the guild is not in its
    // list.
    step(21);
    press("我的联盟");
    EXPECT_EQ(rowsOf("list", {"txt_mengyou"}), "醉仙盟|逍遥谷|青云门||||||");
    press("退出联盟");
    EXPECT_TRUE(shown("btn_creat"));
    press("全部联盟");
    EXPECT_EQ(buttonIn(2).as<Button>().title(), "申请");
}

TEST_F(CityWar, OnlyTheLeadingGuildExpelsAndSeesApplications) {
    openAlliances();
    tell(S_2086_MyLeagueResp);
    EXPECT_TRUE(shown("btn_creat"));
    EXPECT_FALSE(shown("btn_1").touchable() || shown("btn_2").touchable());

    // The first guild in the list leads. The player's own is g1, so here he may just leave, while
    // in the next message he leads and may expel or dissolve.
    tell(S_2086_MyLeagueResp, {{"list", List{guild("g5"), guild("g1")}}});
    EXPECT_TRUE(shown("退出联盟"));
    EXPECT_FALSE(shown("btn_creat") || shown("btn_1").touchable() || buttonIn(1).touchable());

    tell(S_2086_MyLeagueResp, {{"list", List{guild("g1"), guild("g5")}}});
    EXPECT_TRUE(shown("解散联盟"));
    EXPECT_EQ(textIn(shown("list", 2), "txt_svr"), "s3");
    EXPECT_FALSE(buttonIn(1).visible() || buttonIn(3).visible());
    // Keeps the point on the screen, not the button. Once g5 is gone, g6 stands at the same place,
    // and a second tap in quick succession would expel it as well. After half a second a tap
    // counts again.
    const Vec2 expel = buttonIn(2).worldBox().centre();
    Input::tap(expel);
    EXPECT_SENT(C_2073_IdMsg, {{"strValue", "g5"}});
    reply(0);
    tell(S_2086_MyLeagueResp, {{"list", List{guild("g1"), guild("g6")}}});
    Input::tap(expel);
    EXPECT_NOT_SENT(C_2073_IdMsg) << "a double tap";
    step(0.5);
    Input::tap(expel);
    EXPECT_SENT(C_2073_IdMsg, {{"strValue", "g6"}});
}

TEST_F(CityWar, ARefusedApplicationIsTakenBack) {
    openAlliances();
    press("btn_4");
    tell(S_2084_LeagueListResp, {{"list", List{Record{{"id", "a1"}, {"name", "甲"}}}}});
    press(buttonIn(1));
    // The button changes before the server has answered, so a refusal has to restore both its
    // title and its touch.
    EXPECT_EQ(buttonIn(1).as<Button>().title(), "已申请");
    EXPECT_FALSE(buttonIn(1).touchable());
    refuse(C_2071_IdMsg);
    EXPECT_EQ(buttonIn(1).as<Button>().title(), "申请");
    EXPECT_TRUE(buttonIn(1).touchable());

    press(buttonIn(1));
    EXPECT_SENT(C_2071_IdMsg, {{"strValue", "a1"}});
    reply(0);
    EXPECT_EQ(buttonIn(1).as<Button>().title(), "已申请");
}

TEST_F(CityWar, ARefusedAnswerIsTakenBackAndTheListClearsTheDot) {
    enterUnserved();
    // Set before the windows open, so the dot is there to begin with. The arrival of the list of
    // applications clears it, as they count as seen.
    net().mLianMengRes = true;
    Node dotted = open("Panel_kf_wc_npc").widget.get("btn_1");
    open("Panel_kf_wc_lm");
    EXPECT_TRUE(RedNodeManager::checkIsShowRed(dotted));
    tell(S_2075_LeagueAppListResp, {{"list", List{guild("g5")}}});
    step(0.6);
    EXPECT_FALSE(RedNodeManager::checkIsShowRed(dotted));

    sent.clear();
    press(buttonIn(1, "button_2"));
    EXPECT_EQ(textOf("txt_state"), "已拒绝");
    refuse(C_2072_IntStrMsg);
    EXPECT_TRUE(!buttonIn(1, "txt_state").visible() && buttonIn(1, "button_1").visible());
    // A request for the alliance's members goes out only after an accepted application, since a
    // refused answer leaves them as they were.
    EXPECT_NOT_SENT(C_2086_NULL);

    press(buttonIn(1, "button_1"));
    EXPECT_SENT(C_2072_IntStrMsg, {{"intValue", 0}, {"strValue", "g5"}});
    reply(0);
    EXPECT_EQ(textOf("txt_state"), "已同意");
    EXPECT_SENT(C_2086_NULL, {});
}

TEST_F(CityWar, TheBannersOfTheOuterCityHelpInTheInnerCity) {
    enter();
    server.run(R"([["go", "m90201"]])");
    arriveOn("m90201");
    EXPECT_EQ(textOf("txt_owner", 1), "归属：<font color='#00FF00'>醉仙盟</font>");
    for (const char* banner : {"cj9020101_1", "cj9020102_1"}) net().sendPbMsg(C_652_IdMsg, {{"strValue", banner}});
    step(1);
    for (int banner : {1, 2}) EXPECT_EQ(textOf("txt_owner", banner), "归属：<font color='#00FF00'>青云门</font>");
    server.run(R"([["go", "m90202"]])");
    arriveOn("m90202");
    // fight refers to the server's own state: it is read again after the new login, without
    // fetching it, and then shows that the banners' help has ended.
    const Value fight = server.state()["combat"];
    EXPECT_TRUE(fight["fury"] == 0.2 && fight["cover"] == 0.2);

    server.run(R"([["play", "${player.id}"], ["emit", "play"]])");         // the client ended and began again
    EXPECT_EQ(server.state()["player"]["mapId"], "m10101");
    EXPECT_TRUE(fight["fury"] == 0 && fight["cover"] == 0);
}

TEST_F(CityWar, ThePreparationEndsByItselfOrWhenTheServerSaysSo) {
    enterUnserved();
    track("m90201");
    layGroundWithAreas();
    // Both times are in milliseconds. After 3 seconds the 2000 of the preparation are over, so
    // area 3 and the way into the inner city open; after 5 the 4000 are over too and the way is
    // marked as closed.
    tell(S_2077_KuaFuZhanResp, {{"canUseTime", 2000}, {"closetime", 4000}});
    EXPECT_FALSE(shown("btn_nc"));
    EXPECT_EQ(closedAreas(), "3");
    step(3);
    EXPECT_EQ(closedAreas(), "");
    EXPECT_TRUE(shown("btn_nc"));
    step(2);
    EXPECT_EQ(textIn(shown("btn_nc"), "txt_time"), "已关闭");

    tell(S_2077_KuaFuZhanResp, {{"canUseTime", 30000}});
    EXPECT_FALSE(shown("btn_nc"));
    EXPECT_EQ(closedAreas(), "3");
    // Ends the preparation long before its 30 seconds are up.
    tell(S_2078_NULL);
    EXPECT_TRUE(shown("btn_nc"));
    EXPECT_EQ(closedAreas(), "");
}

TEST_F(CityWar, TheTrackerShowsZonesGuildsAndNamesWithoutTheirMarkup) {
    enterUnserved();
    track("m90201");
    tell(S_2081_Str2Msg, {{"strValue", "<a href='event:x'>甲"}});
    EXPECT_EQ(textOf("txt_owner", 2), "归属：<font color='#FF0000'>暂无</font>");
    EXPECT_NE(markupOf(shown("buff_1"), "txt_owner").find("&lt;a"), std::string::npos);
    for (auto [area, multiplier] :
         {std::pair{-1, "当前0倍区"}, {0, "当前1倍区"}, {1, "当前0倍区"}, {2, "当前2倍区"}, {3, "当前1倍区"}, {4, "当前0倍区"}}) {
        // Setting the area tells nobody, so the event has to be sent by hand for the tracker to
        // read it.
        MainRole::curAreaId = area;
        net().dispatchEvent(EVENT_MAP_AREA_CHANGE);
        EXPECT_TRUE(textOf("txt_top").starts_with(multiplier)) << area;
    }

    track("m90202");
    // The server's prefix is cut from the names, so s1_甲 reads 甲, and a count left out is shown as
    // 0.
    tell(S_2083_KuaFuZhanFamilyInfo, {{"list", List{Record{{"strValue", "s1_甲"}, {"intValue", 9}}, Record{{"strValue", "s2_乙"}}}}});
    EXPECT_TRUE(textOf("txt_top").starts_with("当前3倍区"));
    EXPECT_EQ(rowsOf("list_count", {"txt_name", "txt_count"}), "帮会 剩余人数|甲 9|乙 0|");
    EXPECT_FALSE(shown("img_find"));
}

TEST_F(CityWar, TheCityKeepsWhatAMessageLeavesOut) {
    enterUnserved();
    track("m82601");
    auto boss = [](const char* id, const char* time) { return Record{{"strValue", id}, {"strValue2", time}}; };
    tell(S_2056_KuafuCityBossResp, {{"count", 2}, {"list", List{boss("Mb82601002", "500"), boss("Mb82601001", "-1")}}});
    // A count of -1 keeps the 2 from before, and without a list the first bosses stay too. This
    // message just adds the timed boss, whose 2000 milliseconds are over after the step of 3
    // seconds.
    tell(S_2056_KuafuCityBossResp, {{"count", -1}, {"charlist", List{boss("Mb82601005", "2000")}}});
    EXPECT_EQ(textOf("txt_left_fuli"), "2");
    EXPECT_EQ(rowsOf("list_boss", {"name", "state"}), "远古刑天 (已刷新)|远古夸父 (未刷新)");
    step(3);
    EXPECT_EQ(rowsOf("list_time_boss", {"state"}), "(未刷新)");

    ActiveManager::showActive("hd023_1", false);
    step();
    EXPECT_TRUE(textIn(shown("btn_yb"), "txt_time").ends_with("开启"));
}

TEST_F(CityWar, TheEscortsBandHidesWithTheCitysAndGoesWhenItsTimeIsUp) {
    enterUnserved();
    track("m82601");
    // The second number is a percentage, so 37 gives 37000 of 100000. Repeating the message must
    // do no harm, and the shorter one after it keeps both the health and the time.
    for (int times = 0; times < 2; ++times) tell(S_2062_Int2StrMsg, {{"intValue", 1}, {"intValue2", 37}, {"strValue", "3000"}});
    tell(S_2062_Int2StrMsg, {{"intValue", 1}});
    EXPECT_EQ(textOf("txt_biaochehp"), "37000/100000");
    LayerManager::callPanel("Panel_kf_city", "hideBand");
    EXPECT_TRUE(!shown("txt_biaochehp") && shown("btn_yb"));
    LayerManager::callPanel("Panel_kf_city", "showBand");
    EXPECT_TRUE(shown("txt_biaochehp"));
    step(4);
    EXPECT_TRUE(!isOpen("Panel_kf_yabiao_tab") && shown("list_boss"));
}

}  // namespace
