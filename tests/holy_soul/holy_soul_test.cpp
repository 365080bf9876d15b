// The holy-soul battlefield: its maps and tracker, the catastrophe tab, composing and the exchange.
#include "app/AppUtil.h"
#include "core/format.h"
#include "cross_test.h"
#include "practice/ways.h"

namespace {

using namespace Const;

class HolySoul : public CrossTest {
protected:
    // A state of "-1" is a boss that has appeared. Another number is the wait, which the map
    // window reads as milliseconds: "1500" is shown as 2 seconds.
    static Value boss(const char* id, const char* state) { return Record{{"strValue", id}, {"strValue2", state}}; }
    static double valueOf(int key) { return net().getPlayerValue(key).num(); }
};

TEST_F(HolySoul, FromTheHudIntoTheMapWhereTimeAndCostAreCounted) {
    enterAsVeteran();
    Player::tapTopButton("圣魂战场");
    EXPECT_EQ(textOf("txt_count_guishu"), "3/3");
    EXPECT_EQ(textOf("txt_state", 1), "已刷新");
    tap("btn_enter");
    // The player has to walk to the NPC first, so the test waits for the dialog instead of a fixed
    // time.
    Player::until("the NPC's dialog", [] { return isOpen("Panel_npcfun"); });
    EXPECT_FALSE(isOpen("Panel_shenghun_base"));
    step(0.6);
    // Read before the entrance, because the first minute is charged as it begins. After 12 seconds
    // the cost is 200; after 12 + 50 = 62 seconds the second minute has begun and it is 400.
    const double before = stones();
    tap("btn_into", 2);
    arriveOn("m85102");
    step(12);
    EXPECT_EQ(textOf("txt_left_time"), "200灵石/分钟");
    EXPECT_EQ(textOf("txt_left_time_1"), "200灵石");
    EXPECT_EQ(rowsOf("ListView_1", {"state"}), "(已刷新)|(已刷新)|(已刷新)");
    step(50);
    EXPECT_EQ(textOf("txt_left_time_1"), "400灵石");
    EXPECT_EQ(stones(), before - 400);
    // Leaving and coming back within a paid minute must not charge it again, so the total stays at
    // 400.
    server.run(R"([["go", "m10101"], ["go", "m85102"]])");
    step(2);
    EXPECT_EQ(stones(), before - 400) << "this minute is paid";
}

TEST_F(HolySoul, TheTierPageLeadsHere) {
    enterAsVeteran();
    Player::tapFunctionButton("so_348");
    tap("圣魂");
    press("txt_get");
    EXPECT_EQ(textOf("txt_count_canyu"), "5/5");
}

TEST_F(HolySoul, OnlyTheBossesOfTheServersLevelStandOnThePracticeMap) {
    enterAsVeteran();
    net().enterMap("m85101");
    arriveOn("m85101");
    EXPECT_EQ(server.state()["sight"]["monsters"].size(), 5u);
}

TEST_F(HolySoul, TheTrackerCountsOnFromTheServersTime) {
    enterGame();
    track("m85101");
    // Without the request there would be nothing to reply to, so a failure here ends the test.
    ASSERT_TRUE(takeSent(C_3246_NULL));
    // The clock goes on from the server's 118 seconds: 3.5 seconds later it shows 121 whole
    // seconds, 02:01, and the cost is that of a third minute. Mb0 gets no row, and the other two
    // are listed by level, 600 before 605, not in the order told.
    reply(0, {{"time", 118}, {"list", List{boss("Mb85101002", "900"), boss("Mb0", "-1"), boss("Mb85101001", "-1")}}});
    step(3.5);
    EXPECT_EQ(textOf("txt_left_time_0"), "02:01");
    EXPECT_EQ(textOf("txt_left_time_1"), "300灵石");
    EXPECT_EQ(rowsOf("ListView_1", {"name", "state"}), "饕餮残魂(600级) (已刷新)|穷奇残魂(605级) (未刷新)");
}

TEST_F(HolySoul, ABossOfAnotherServerLevelCountsDownInItsPlace) {
    enterGame();
    open("Panel_shenghun_map");
    tell(S_3245_ShengHunMapResp, {{"joincount", 2}, {"list", List{boss("Mb85102102", "1500"), boss("Mb0", "-1")}}});
    constexpr int kSecondOfFloorTwo = 7;
    EXPECT_EQ(textOf("txt_state", kSecondOfFloorTwo), "00时00分02秒");
    // Two texts are joined here: "0/3" and "2/5" read together as "0/32/5".
    EXPECT_EQ(textOf("txt_count_guishu") + textOf("txt_count_canyu"), "0/32/5");
    step(2.5);
    EXPECT_EQ(textOf("txt_state", kSecondOfFloorTwo), "已刷新");

    // With its activity hidden, the battlefield must refuse on the client: the player is told so
    // and no request leaves.
    ActiveManager::showActive("hd032", false);
    hearFloatingTexts();
    tap("btn_enter");
    EXPECT_EQ(told(), "暂未开放或已结束");
    EXPECT_NOT_SENT(C_157_Str2Msg);
}

TEST_F(HolySoul, TheHoursAreThoseOfTheWeekdayAndRedOutsideThem) {
    enterGame();
    // The range begins and ends at 00:00 of the current weekday, so no moment lies inside it and
    // the hours are red whenever the test runs.
    const Value today = List{formatText("%d,00:00-%d,00:00", {AppUtil::getWeek(net().getServerTimeSecond()), 1})};
    // The old range is kept because the row belongs to the shared configuration and is altered in
    // place.
    const Value row = GameConfigManager::getGameActivityById("hd032"), kept = row["timeRange"];
    row.set("timeRange", today);
    open("Panel_shenghun_map");
    EXPECT_EQ(textOf("txt_desc"), "今日:00:00-00:00");
    EXPECT_EQ(shown("txt_desc").color(), COLOR_RED);
    // The list counts from 1. If the weekday is 3, the first ten characters are "3,00:00-1," and
    // the new end makes the range "3,00:00-1,24:00", the whole day. This relies on the weekday
    // having one digit.
    row.set("timeRange", List{today[1].str().substr(0, 10) + "24:00"});
    // The open window reads the row again on this event; changing the row alone would not recolour
    // the text.
    net().dispatchEvent(EVENT_DAY_UPDATE);
    EXPECT_EQ(shown("txt_desc").color(), COLOR_GREEN);
    row.set("timeRange", kept);
}

TEST_F(HolySoul, TheCatastropheGaugeStopsAtFullAndSurvivesACapOfNothing) {
    enterGame();
    net().setPlayerValue(attr_zaibian_tequan, 2);
    net().setPlayerValue(attr_zaibian_get, 620);
    open("Panel_rongyuzaibian_map");
    // The text shows the true amount, 620 of 500, while the bar, which would come to 124%, stops
    // at 100.
    EXPECT_EQ(textOf("txt_loading"), "620/500");
    EXPECT_EQ(shown("bar_loading").as<ProgressBar>().percent(), 100);
    EXPECT_NE(textOf("txt_free").find("100"), std::string::npos);
    EXPECT_SENT(C_2233_IntIdMsg, {{"intValue", 3}});
    reply(0);
    step();
    EXPECT_EQ(textOf("txt_state", 3), "(已刷新)");
    shut("Panel_rongyuzaibian_map");

    const Value row = GameConfigManager::gameRongYuZaiBianConst.all()["upLimit"], kept = row["value"];
    // Both maps get a cap of 0, which leaves nothing to divide by, and the bar must then be empty.
    // The row is put back as soon as the window has been opened with it.
    row.set("value", "m87001,0;m87002,0");
    open("Panel_rongyuzaibian_map");
    row.set("value", kept);
    EXPECT_EQ(shown("bar_loading").as<ProgressBar>().percent(), 0);
}

TEST_F(HolySoul, ASecondOpeningTurnsToTheCatastropheTabWhichLeadsToItsMaps) {
    enterAsVeteran();
    // The boss's return is set well ahead of now before the window opens, so it is missing from
    // the 2 that are counted and its row reads 未刷新.
    server.run(R"([["set", "fallen.Mb87002003", "${now + 600000}"]])");
    for (auto [button, map] : {std::pair{"btn_free", "m87001"}, {"btn_diamond", "m87002"}}) {
        open("Panel_shenghun_base");
        // The window is already open at this point, so showing it again has to turn the page. The
        // tab comes as text here, not as a number.
        show("Panel_shenghun_base", {{"tab", "2"}});
        EXPECT_EQ(textOf("txt_boss_value"), "2个");
        EXPECT_EQ(textOf("txt_state", 3), "(未刷新)");
        tap(button);
        arriveOn(map);
        EXPECT_FALSE(isOpen("Panel_shenghun_base"));
    }
}

TEST_F(HolySoul, EachCatastropheMapGivesItsOwnStones) {
    enterAsVeteran();
    server.run(R"([["do", "turn the day"], ["set", "attr_svr_lv", 12]])");
    // The map with the higher cap goes first. Its 250 stones bring the gauge to 250, and m87001
    // must still give its own 50 while the gauge stays where it is.
    for (auto [map, cap] : {std::pair{"m87002", 250}, {"m87001", 50}}) {
        const int before = held("I2609102");
        // The tilde in the delimiter is needed because the script contains a closing bracket
        // followed by a quote, which would end a plain raw string.
        server.run(R"~([["go", "%s"], ["for", "kill in range(1, 40)", [["emit", "kill", {"templateId": "Mo8700101"}]]]])~", {map});
        step(0.5);
        EXPECT_EQ(held("I2609102"), before + cap) << map;
        EXPECT_EQ(net().getPlayerValue(attr_zaibian_get), 250) << "the gauge ends there";
    }
}

TEST_F(HolySoul, ComposingMakesOnlyWhatIsBetterAndWarnsOfWhatCannotBeWorn) {
    constexpr int kGreaves = 9;
    enterAsVeteran();
    server.run(R"([["set", "attr_yuansu_shenghun_lv", 1], ["give", "I4611008,30"]])");
    show("Panel_shenghun_base", {{"tab", 3}});
    EXPECT_TRUE(hasDot("tab_2"));
    EXPECT_TRUE(hasDot("list_type", 1));
    const double before = stones();
    press("button", kGreaves);
    EXPECT_EQ(net().getItemCountAll("FSE3008001"), 1);
    EXPECT_EQ(textOf("txt_score"), numberText(before - 1000));
    // A second copy would be no better than the first, so the button is dead once the piece has
    // been made.
    EXPECT_FALSE(shown("button", kGreaves).touchable());

    tap("list_type", 2);
    tap("button", kGreaves);
    EXPECT_NE(promptText().find("无法穿戴"), std::string::npos);
    // The warning doesn't forbid the composing. Once confirmed, the better piece is made and the
    // first one is used up, which is why its count falls to 0.
    confirm();
    step(0.5);
    EXPECT_EQ(net().getItemCountAll("FSE3008002"), 1);
    EXPECT_EQ(net().getItemCountAll("FSE3008001"), 0);
}

TEST_F(HolySoul, RecipesAreListedByTheRealLevel) {
    enterGame({{"lv", 660}});
    open("Panel_shenghun_hecheng");
    EXPECT_EQ(shown("list_type").as<ListView>().items().size(), 7u);
}

TEST_F(HolySoul, TheExchangeAsksBeforeItTakesStonesAndClosesAfterTheLast) {
    enterAsVeteran();
    server.run(R"([["set", "attr_lingshi_count", 90000], ["set", "attr_shenghun_count", 2]])");
    step();
    // Read before the first exchange, so the 300000 checked later is what both exchanges give
    // together.
    const double experience = valueOf(attr_yuansu_shenghun_exp);
    Player::tapFunctionButton("so_348");
    tap("圣魂");
    tap("btn_charge");
    tap("btn_duihuan");
    EXPECT_NE(promptText().find("免费挑战圣魂个人BOSS"), std::string::npos);
    confirm();
    step(0.5);
    // The first exchange takes 80000 of the 90000 stones, and not before the prompt has been
    // confirmed.
    EXPECT_EQ(stones(), 10000);
    press("btn_shuangbei");
    EXPECT_EQ(valueOf(attr_yuansu_shenghun_exp), experience + 300000);
    EXPECT_FALSE(isOpen("Panel_shenghun_buy"));
}

TEST_F(HolySoul, NpcsLeadToTheHonourAndGuildBossMaps) {
    enterAsVeteran();
    for (const char* npc : {"N8300101", "N8300301", "N8305301"}) {
        Player::talkTo(npc, "Panel_npcfun");
        // The names are compared as strings, since comparing the pointers would not compare the
        // text. The last dialog is left open for the tap that follows the loop.
        if (npc != std::string("N8305301")) LayerManager::close("Panel_npcfun");
    }
    tap("btn_into", 1);
    arriveOn("m83053");
}

}  // namespace
