// The boss hall: where its arguments lead, what its pages ask and show, and the ways to the bosses.
#include <map>
#include <set>

#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "client_test.h"
#include "core/clock.h"

namespace {

// Most tests here work in one of two ways. After enter() the test plays the server: EXPECT_SENT
// takes a request and makes it the last one, which reply() then answers. After enterAsVeteran()
// the practice server answers, and scripts given to server.run() arrange its state.
class BossHallTest : public ClientTest {
protected:
    void enter() {
        enterGame({{"lv", 650}});
        openSystems();
    }
    static Value bosses(std::initializer_list<const char*> ids) {
        List list;
        for (const char* id : ids) list.push({{"strValue", id}, {"intValue", 1}, {"strValue2", "0"}});
        return list;
    }
    // Reads the text of row 1, 2 and so on until a row is not shown, and puts a space after each,
    // the last included. Expected texts therefore end in a space, and no rows give an empty
    // string.
    static std::string column(const char* text) {
        std::string all;
        for (int row = 1; shown(text, row); ++row) all += Player::textOf(text, row) + " ";
        return all;
    }
};

TEST_F(BossHallTest, TheArgumentChoosesPageAndRequest) {
    enter();
    // Arguments come as nothing, as text or as a record. Tabs out of range fall back to the first:
    // fuli_tab 9 asks for kind 4, just as fuli_tab 1 does. When kuafu_tab and fuli_tab are both
    // given, fuli_tab decides, and it may be text.
    struct Case { Value args; const char* page; int request, value; };
    const Case cases[]{
        {{}, "Panel_fight_message", C_1019_IntIdMsg, 1},
        {"1_14", "Panel_fight_message", C_1019_IntIdMsg, 14},
        {{{"grade", 16}, {"bType", 9}, {"tab", 2}}, "Panel_fight_message", C_1019_IntIdMsg, 14},
        {{{"tab", 5}}, "Panel_fight_message", C_1019_IntIdMsg, 1},
        {{{"tab", 3}}, "Panel_fight_boss", C_1016_IntIdMsg, 1},
        {{{"kuafu_tab", 2}, {"fuli_tab", "3"}}, "Panel_flboss_rare", C_1016_IntIdMsg, 6},
        {{{"fuli_tab", 9}}, "Panel_flboss_rare", C_1016_IntIdMsg, 4},
        {{{"zhuanshi_tab", 2}}, "Panel_zhuanshi_boss_rare", C_1016_IntIdMsg, 25},
    };
    for (const Case& each : cases) {
        open("Panel_jzboss_base", each.args);
        EXPECT_TRUE(isOpen(each.page)) << each.page;
        EXPECT_SENT(each.request, {{"intValue", each.value}});
        shut("Panel_jzboss_base");
        // The page lives inside the hall and has to go with it.
        EXPECT_FALSE(isOpen(each.page));
    }
}

TEST_F(BossHallTest, EachKindOfBossHasItsPage) {
    enter();
    std::map<int, Value> kinds;                    // a group of each
    // emplace leaves an existing key alone, so the first group of each kind is the one that is
    // opened.
    for (const Value& group : GameConfigManager::gameBossgroup.rows().items()) kinds.emplace(group["tabType"].i(), group["id"]);
    kinds.erase(3);                                // they stand in a palace of their own
    for (const auto& [kind, group] : kinds) {
        SCOPED_TRACE(kind);
        open("Panel_jzboss_base", GameConfigManager::getBossHallPage(group));
        EXPECT_SENT(C_1016_IntIdMsg, {{"intValue", kind}});
        shut("Panel_jzboss_base");
    }
}

TEST_F(BossHallTest, ALateGradeIsOnlyKeptAndServesForTwentySeconds) {
    enter();
    open("Panel_jzboss_base");
    EXPECT_SENT(C_1019_IntIdMsg, {{"intValue", 1}});
    // Keeps the request for grade 1 so that it can be answered after the one for grade 2, as on a
    // slow line.
    auto late = last;
    tap("list_grade", 2);
    EXPECT_SENT(C_1019_IntIdMsg, {{"intValue", 2}});
    // The maps come out of order and with m10101 among them. The page must sort them by floor and
    // leave that one out.
    reply(0, {{"list", List{Record{{"strValue", "m32902"}}, Record{{"strValue", "m10101"}}, Record{{"strValue", "m32901"}}}}});
    last = late;
    // The late answer for grade 1 must not replace the list of grade 2 on the screen, but it is
    // kept: choosing grade 1 below shows it without a request.
    reply(0, {{"list", List{Record{{"strValue", "m32901"}}}}});
    step();
    EXPECT_EQ(column("map_name"), "藏宝秘窟一层 藏宝秘窟二层 ");
    tap("list_grade", 1);
    EXPECT_NOT_SENT(C_1019_IntIdMsg);
    EXPECT_EQ(textOf("map_name"), "藏宝秘窟一层");
    // After 21 seconds the kept answer for grade 2 is past its twenty, so choosing it asks again.
    step(21);
    tap("list_grade", 2);
    EXPECT_SENT(C_1019_IntIdMsg, {{"intValue", 2}});
}

TEST_F(BossHallTest, AnEquipmentKillComesBackAndUnfollowingIsSentTwice) {
    enter();
    open("Panel_jzboss_base", {{"fuli_tab", 1}, {"group_id", "113"}});
    EXPECT_SENT(C_1016_IntIdMsg, {{"intValue", 4}});
    push(S_1060_GuanzhuResp, {{"list", List{Record{{"strValue", "b9901"}, {"intValue", 2}}}}});
    // The list holds an id that the config does not know, and the followed boss comes last.
    // canyuCount is in milliseconds: the spent kill is back after 3 seconds, so the text still
    // reads 0/3 at first and 1/3 after 4 more seconds.
    reply(0, {{"list", bosses({"b11301", "unknown", "b9902", "b9901"})}, {"canyuCount", 3000}});
    step();
    EXPECT_EQ(textOf("monster_name"), "宝甲守将(2900)级");
    EXPECT_EQ(textOf("text_value", 2), "0/3");
    step(4);
    EXPECT_EQ(textOf("text_value", 2), "1/3");
    tap("btn_guanzhu", 1);
    // EXPECT_SENT takes one request at a time, so the loop proves that two equal ones went out.
    // Both name every boss of group 99 in the reply, although only b9901 was followed.
    for (int time = 0; time < 2; ++time) EXPECT_SENT(C_1004_GemInfo, {{"index", 2}, {"list", List{"b9901", "b9902"}}});
    reply(0);
    EXPECT_FALSE(net().checkIsFouceGroup(99));
}

TEST_F(BossHallTest, PersonalBossesStandOnTopOfTheirOwnTabOnly) {
    enter();
    Record honour{{"strValue", "1,1"}, {"strValue2", "Mb8164201,Mb8164301"}};
    open("Panel_jzboss_base", {{"kuafu_tab", 1}});
    EXPECT_SENT(C_1016_IntIdMsg, {{"intValue", 11}});
    EXPECT_SENT(C_194_IntIdMsg, {{"intValue", 1}});
    // This is the request for the personal bosses, the last one taken. It is answered only after
    // the other tab has been chosen, and must add no row there.
    const auto late = last;
    tap("btn1_02");
    EXPECT_SENT(C_1016_IntIdMsg, {{"intValue", 2}});
    reply(0, {{"list", bosses({"b1201"})}});
    last = late;
    reply(0, honour);
    step();
    EXPECT_EQ(column("monter_name"), "鹤仙 ");

    tap("btn1_01");
    EXPECT_SENT(C_194_IntIdMsg, {{"intValue", 1}});
    // The order of these checks matters: the personal request has to be saved before the next
    // EXPECT_SENT makes another one the last.
    const auto own = last;
    EXPECT_SENT(C_1016_IntIdMsg, {{"intValue", 11}});
    reply(0, {{"list", bosses({"b20501", "b20101"})}});
    last = own;
    reply(0, honour);
    step();
    EXPECT_EQ(column("monter_name"), "黑卡荣誉使 荣誉守卫 荣誉校尉 ");

    // Changes the shared config table for the whole process, which is why the table is loaded
    // again at the end of the test. An early return in between would leak the change into later
    // tests.
    for (const Value& row : GameConfigManager::gameSoloMap.rows().items()) row.set("recharge", 6);
    // A recharge of 6 is shown as 600 diamonds. The amount paid today is capped at that goal: 250
    // reads 250/600, but 700 reads 600/600.
    for (auto [today, line] : {std::pair{250, "今日充值600钻石(250/600)"}, {700, "今日充值600钻石(600/600)"}}) {
        net().setPlayerValue(Const::attr_todayrecharge_rmb, today);
        for (int row : {1, 2}) play("list_monster", row);
        EXPECT_NE(column("text_title").find(line), std::string::npos) << column("text_title");
    }
    GameConfigManager::gameSoloMap.load();
}

TEST_F(BossHallTest, TheRareBossesComeOnlyWhileTheirTabIsChosenAndOneOfThemIsFollowed) {
    enter();
    open("Panel_jzboss_base", {{"tab", 3}});
    EXPECT_SENT(C_1016_IntIdMsg, {{"intValue", 1}});
    const auto late = last;
    step(1);
    // The tab changes while the answer is on its way, so the answer must not open the page of the
    // rare bosses.
    play("btn1_02");
    last = late;
    reply(0, {{"list", bosses({"b601"})}});
    step();
    EXPECT_FALSE(isOpen("Panel_fight_rare"));

    open("Panel_fight_rare", {{"bossInfo", bosses({"b601"})}});
    step(1);
    tap("btn_guanzhu", 1);
    // A single boss is followed with index 1 and dropped with index 0, unlike a whole group, which
    // is dropped with index 2.
    EXPECT_SENT(C_1004_GemInfo, {{"index", 1}, {"list", List{"b601"}}});
    reply(0, {{"list", List{Record{{"strValue", "b601"}, {"intValue", 1}}}}});
    step();
    tap("btn_guanzhu", 1);
    EXPECT_SENT(C_1004_GemInfo, {{"index", 0}, {"list", List{"b601"}}});
    reply(0);
    EXPECT_FALSE(net().getFocusInfoById("b601"));
}

TEST_F(BossHallTest, MissingTicketsAreOfferedInPlaceOfTheFight) {
    enter();
    open("Panel_fight_geren", {{"bossInfo", List{}}});
    step(1);
    // A new player has no tickets, so the button opens the purchase and must not send the request
    // for the fight.
    press("btn_go");
    EXPECT_TRUE(isOpen("Panel_buy_batch"));
    EXPECT_NOT_SENT(C_160_IdMsg);
}

TEST_F(BossHallTest, ARestingPersonalBossRefusesAndAFightEndsWithItsTime) {
    enterAsVeteran();
    // The value of 100 marks boss 301 as resting, so the first tap sends nothing. Row 2 is not in
    // the list and can be fought.
    open("Panel_fight_geren", {{"bossInfo", List{Record{{"strValue", "301"}, {"intValue", 100}}}}});
    tap("btn_go");
    EXPECT_NOT_SENT(C_160_IdMsg);
    press("list_monster", 2);
    tap("btn_go");
    LayerManager::close("Panel_fight_geren");
    step(3);
    EXPECT_EQ(Value(net().mCurMapId).str(), "m32702");
    ASSERT_TRUE(isOpen("Panel_fight_geren_boss"));
    // Two seconds are left and no enemy remains, hence 1/1 in the text. Five seconds later the
    // player must be back on the map he came from.
    push(S_3011_Int2Str2Msg, {{"intValue", 2000}, {"intValue2", 0}});
    EXPECT_EQ(textOf("txt_desc"), "击杀镇狱魔帅（1/1）");
    step(5);
    EXPECT_EQ(net().mCurMapId, "m10101");
}

TEST_F(BossHallTest, ANameInADropRecordIsNoMarkup) {
    enter();
    open("Panel_jzboss_base");
    tap("掉落记录");
    // Taking the request makes it the one that reply() answers.
    takeSent(C_1020_NULL);
    // The name holds both a tag and a format mark. It has to come through as plain text, neither
    // read as markup nor filled in as a pattern.
    reply(0,
          {{"list", List{Record{{"time", 1}, {"mapId", "m32101"}, {"monsterId", "Mb3210101"}, {"itemId", "I6100001"}, {"name", "<u>%s"}}}}});
    step();
    EXPECT_TRUE(shown("txt_drop").as<RichText>().plain().starts_with("<u>%s"));
}

TEST_F(BossHallTest, TheVeteranBuysARebirthKillAndSeesTheDotsOfWhatIsLeft) {
    enterAsVeteran();
    open("Panel_jzboss_base", {{"kuafu_tab", 3}});
    step(1);
    tap("list_monster", 2);
    // The chosen name is kept because the purchase refreshes the list, which must not move the
    // choice from row 2.
    const std::string before = column("text_value"), chosen = textOf("monster_name");
    tap("btn_add");
    confirm();
    step(1);
    EXPECT_EQ(textOf("monster_name"), chosen);
    // The leading space comes from column() and keeps " 3/" from matching inside a number such as
    // 13/.
    EXPECT_NE(before.find(" 3/"), std::string::npos) << before;
    EXPECT_NE(column("text_value").find(" 4/"), std::string::npos);

    press("福利BOSS");
    auto hasDot = [](const char* tab) { return RedNodeManager::checkIsShowRed(shown(tab)); };
    EXPECT_TRUE(hasDot("btn1_02"));
    // The second tab stands for kind 5, between kind 4 of the first and 6 of the third. With no
    // kills left its dot goes out, and the third tab keeps its own.
    server.run(R"([["set", "boss.left[5]", 0], ["do", "tell boss kills"]])");
    step();
    EXPECT_FALSE(hasDot("btn1_02"));
    EXPECT_TRUE(hasDot("btn1_03"));
    constexpr int kOfHonour = 9;
    EXPECT_TRUE(RedNodeManager::checkFuLiBossRed(kOfHonour));
}

TEST_F(BossHallTest, ABossOfTheMainTaskSpendsNoKill) {
    enterAsVeteran();
    server.run(R"([["set", "boss.firstFelled", [20, 21]]])");
    // Reports a kill to the practice server and returns how many kills of kind 4 are left.
    auto killsLeftAfter = [this](const std::string& boss) {
        server.run(R"([["emit", "kill", {"id": "x", "templateId": "%s", "currentX": 1, "currentY": 1}]])", {boss});
        return server.state()["boss"]["left"]["4"].i();
    };
    // The task is accepted with its count still at 0. The first kill belongs to it and leaves 3;
    // the next boss has no task and brings the count down to 2.
    server.run(R"([["append", "pre.accepttasklist", {"id": "T10101302", "status": 1, "list": [{"intValue": 0, "intValue2": 0}]}]])");
    EXPECT_EQ(killsLeftAfter("Mb3020301"), 3);
    EXPECT_EQ(killsLeftAfter("Mb3020401"), 2);
}

TEST_F(BossHallTest, TheVeteranLooksThroughTheHallFollowsABossAndFliesToIt) {
    enterAsVeteran();
    press("btn_boss");
    EXPECT_EQ(textOf("map_name"), "藏宝秘窟一层");
    press("地图BOSS");
    EXPECT_TRUE(shown("count"));
    press("掉落记录");
    EXPECT_NE(textOf("txt_drop").find("神兵守将"), std::string::npos);
    press("福利BOSS");
    tap("btn_guanzhu", 2);
    step();
    // The followed id leads to its row in GameTJBoss, and that row's monConfig is the key under
    // which the fallen are kept. The boss is due back in 3 seconds, after the hall has been
    // closed, so that the reminder can appear.
    server.run(R"([["set", "fallen[GameTJBoss[boss.followed[1].strValue].monConfig]", "${now + 3000}"]])");
    tap("btn_close");
    Player::until("the reminder", [] { return bool(shown("btn_look")); });
    step(1);
    press("btn_look");
    EXPECT_EQ(textOf("monster_name"), "宝甲守将(2900)级");
    press("map_1");
    EXPECT_FALSE(isOpen("Panel_jzboss_base"));
    EXPECT_EQ(net().mCurMapId, "m32101");
}

TEST_F(BossHallTest, SpentKillsComeBackOneAtATime) {
    enterAsVeteran();
    server.run(R"([["do", "spend boss kills", {"type": 4, "count": 2}], ["do", "spend boss kills", {"type": 15, "count": 1}]])");
    auto left = [&](Key type) { return server.state()["boss"]["left"][type].i(); };
    // The clock jumps just past one return and step() then lets the game act on it. Kind 4 has two
    // kills to get back, yet gains one for each jump: 1, 2, 3. At the end no return may be
    // pending.
    Clock::step(5402);
    step(2);
    EXPECT_TRUE(left("4") == 2 && left("15") == 2);
    Clock::step(5402);
    step(2);
    EXPECT_TRUE(left("4") == 3 && left("15") == 3);
    EXPECT_EQ(server.state()["boss"]["returnsAt"].size(), 0u);
}

TEST_F(BossHallTest, WhoPaysForHisOwnBossesWhereHeStandsMeetsThemAgain) {
    enterAsVeteran();
    server.run(R"([["go", "m50501"], ["for", "one in sight.monsters", [["set", "one.death", 1], ["do", "fall", "${one}"]]]])");
    step(1);
    net().enterMap("m50501");
    step(1);
    for (const Value& boss : server.state()["sight"]["monsters"].items()) EXPECT_NE(boss["death"], 1) << boss["templateId"].str();
}

TEST_F(BossHallTest, CrossServerMapsKeepTheHoursThatTheirPageShows) {
    // Day 0 of the cases is this Sunday and day 1 the Monday after it. Day 1 at 17 is thus kSunday
    // + 86400 + 61200. The zone is set to UTC+8 so that local hours agree with this.
    constexpr int64_t kSunday = 1798300800;        // its midnight in UTC+8
    struct Case { int day, hour; const char* map; bool isOpen; };
    Clock::setZoneOffset(8 * 3600);
    enterAsVeteran();
    server.hurry(false);
    for (const Case& c :
         {Case{0, 10, "m32503", true},
          {1, 10, "m32503", false},
          {1, 17, "m32503", true},
          {0, 17, "m32603", false},
          {0, 19, "m32603", true},
          {0, 23, "m85101", false},
          {1, 23, "m85101", true}}) {
        Clock::setManual(Clock::now(), kSunday + 86400 * c.day + 3600 * c.hour);
        step(1);
        net().enterMap(c.map);
        step(1);
        EXPECT_EQ(net().mCurMapId == c.map, c.isOpen) << c.map << " on day " << c.day << " at " << c.hour;
        // Each case must start from outside, or a refused entry could not be told from staying
        // where the last one led.
        server.run(R"([["go", "m10101"]])");
        step(1);
    }
    for (int minute : {29, 31}) {
        Clock::setManual(Clock::now(), kSunday + 86400 + 3600 * 23 + 60 * minute);
        // The map is entered only at 23:29 on Monday. At 23:31 nothing is pressed or entered, so
        // it must be the end of the hours that takes the player out.
        if (minute == 29) net().enterMap("m85101");
        step(2);
        EXPECT_EQ(net().mCurMapId == "m85101", minute == 29) << "who stays is led out at the end";
    }
}

TEST_F(BossHallTest, AMapOfBossesThatHidesTheHudsButtonsCanBeLeft) {
    enterAsVeteran();
    std::set<std::string> maps;
    for (const Value& boss : GameConfigManager::gameTJBoss.rows().items())
        if (GameConfigManager::getMapInfo(boss["mapId"])["iscross"] == 1) maps.insert(boss["mapId"].str());
    // With no such map the loop below would pass without checking anything.
    ASSERT_FALSE(maps.empty());
    for (const std::string& map : maps) {
        server.run(R"([["go", "%s"]])", {map});
        step(1);
        EXPECT_TRUE(shown("btn_out") || shown("btn_tuichu")) << map;
        server.run(R"([["go", "m10101"]])");
        step(1);
        EXPECT_FALSE(shown("btn_out")) << map;
    }
}

TEST_F(BossHallTest, TheFirstKillIsFreeAndTheSecondIsNot) {
    enterAsVeteran();
    auto left = [&](const char* boss) {
        server.run(R"([["emit", "kill", {"id": "x", "templateId": "%s", "currentX": 20, "currentY": 20}]])", {boss});
        return server.state()["boss"]["left"]["4"].i();
    };
    // The first kill leaves the count at 3. The second one, of the same boss on another floor, is
    // no longer a first and costs one.
    EXPECT_EQ(left("Mb3210101"), 3);
    EXPECT_EQ(left("Mb3210201"), 2);               // the same boss a floor higher
    open("Panel_jzboss_base", {{"fuli_tab", 1}});
    step(1);
    // The boss chosen on opening has been felled and no longer promises the first-kill reward; the
    // one in row 2 still does.
    EXPECT_EQ(column("text_title").find("首次击杀"), std::string::npos);
    tap("list_monster", 2);
    EXPECT_NE(column("text_title").find("首次击杀"), std::string::npos);
}

TEST_F(BossHallTest, EachKillSpendsOneOfItsOwnLineAndTheLastOneStillPays) {
    enterAsVeteran();
    // Read once but used after every script in the loop, so it has to be a view of the live state
    // and not a copy.
    const Value state = server.state();
    for (const Value& row : GameConfigManager::gameTJBoss.rows().items()) {
        constexpr int kOfTheField = 1, kPersonal = 3;
        const Value type = GameConfigManager::getBossGroupByMonsterId(row["monConfig"])["tabType"];
        // Field bosses, personal bosses and those on the maps of solo bosses spend nothing from
        // these counters.
        const bool isCounted = type != kOfTheField && type != kPersonal && !state["solo"]["types"].has(row["mapId"]);
        // Every counter starts at 1 and the ground is cleared for each boss, so each kill is both
        // the last one and judged alone. The raw string needs its ~ mark because the script itself
        // contains a bracket followed by a quote, which would end a plain one.
        server.run(
            R"~([["for", "type in keys(boss.left)", [["set", "boss.left[type]", 1]]], ["set", "boss.firstFree", []], ["set", "drops.m10101", []],
                        ["do", "leave the boss's loot", {"templateId": "%s", "currentX": 40, "currentY": 41}]])~",
            {row["monConfig"]});
        EXPECT_GE(state["drops"]["m10101"].size(), 3u) << row["id"].str();
        // A counted kill takes its own kind from 1 to 0 and leaves the others at 1. For an
        // uncounted one all stay at 1.
        for (const auto& [other, left] : state["boss"]["left"].fields())
            EXPECT_EQ(left, isCounted && type.str() == other.text() ? 0 : 1) << row["id"].str() << " and type " << other.text();
    }
}

TEST_F(BossHallTest, AFollowedBossIsReportedWhenHeIsBack) {
    enterAsVeteran();
    for (const char* boss : {"b601", "b101"}) {    // the second has slept until the main line led to him
        // The boss is due in 10 seconds: no reminder may show after 8, and it must be there after
        // 14.
        server.run(R"([["set", "fallen[GameTJBoss.%s.monConfig]", "${now + 10000}"]])", {boss});
        net().sendPbMsg(C_1004_GemInfo, {{"index", 1}, {"list", List{boss}}});
        step(8);
        EXPECT_FALSE(shown("btn_look")) << boss;
        step(6);
        ASSERT_TRUE(shown("btn_look")) << boss;
        press("btn_look");
        shut("Panel_jzboss_base");
    }
}

TEST_F(BossHallTest, AKillOfMaterialsCountsForTheEntryThatLedToIt) {
    enterAsVeteran();
    // Each round spends the three kills of the first entry's kind. The entry then disappears, so
    // the list shrinks from 4 to 1 and a new entry moves up to the first place.
    for (int left = 4; left > 0; --left) {
        show("Panel_cailiao_tips");
        EXPECT_EQ(listOf("listview").getItemNums(), left);
        sent.clear();
        const Node entry = listOf("listview").getItemAtIndex(1);
        const std::string name = entry.get<Text>("txt_name").text();
        press(entry);
        const Value kind = takeSent(C_1016_IntIdMsg)["intValue"];
        // Pressing the tab with the entry's name must ask for the same kind as the entry did,
        // which ties the two lists together.
        press(name);
        EXPECT_EQ(takeSent(C_1016_IntIdMsg)["intValue"], kind) << "the tab of that name shows others";
        server.run(R"([["do", "spend boss kills", {"type": %d, "count": 3}]])", {kind});
        step();
        shut("Panel_jzboss_base");
    }
}

TEST_F(BossHallTest, APersonalBossIsFelledOnceADay) {
    enterAsVeteran();
    // The kill has to happen on the boss's own map. The player then returns before the hall is
    // opened to read the count.
    server.run(
        R"([["go", "m81642"], ["emit", "kill", {"id": "x", "templateId": "Mb8164201", "currentX": 20, "currentY": 20}], ["go", "m10101"]])");
    open("Panel_jzboss_base", {{"kuafu_tab", 1}});
    step(1);
    tap("list_monster", 2);
    EXPECT_NE(column("text_value").find("0/1"), std::string::npos) << column("text_value");
}

}  // namespace
