// Systems that open: their rules, the gate before windows, what opens and closes them in play, and their announcement.
#include <set>

#include "all_systems.h"
#include "app/const/Const.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/config/items.h"
#include "app/manager/opening/FunManager.h"
#include "app/server_days.h"
#include "app/util.h"
#include "client_test.h"
#include "core/format.h"
#include "engine/view.h"

using namespace FunManager;

namespace {

// start logs a player in at a level and server day, useRows then swaps in a small table, and told
// returns the openings and closings since it was last read. Listeners write these notes, so they
// keep the order of the changes.
class SystemOpening : public ClientTest {
protected:
    // The rows live in GameConfigManager, not in the fixture, and would otherwise outlast the test
    // that set them.
    ~SystemOpening() override { GameConfigManager::gameSysOpens.drop(); }

    // Aims at the middle of the day: setDay(7) puts the opening 6.5 days back, 561,600,000 ms, and
    // setDay(1) twelve hours.
    void setDay(int day) { net().serverOpenTime = net().getServerTime() - (day - 0.5) * 86'400'000; }

    // Logs in anew, with these rows for a table.
    void useRows(std::string_view json) {
        Record rows;
        for (const Value& row : util::decode(json).items()) rows.set(row["id"], row);
        ASSERT_FALSE(rows.empty());
        GameConfigManager::gameSysOpens.setRows(rows);
        initData();
    }
    void start(int level, int day) {
        enterGame({{"lv", level}});
        setDay(day);
        net().addEventListener(EVENT_SYSTEM_OPEN, [this](const Value& event) {
            note((event["open"] ? "!" : "+") + event["data"]["id"].str());
        });
        net().addEventListener(EVENT_SYSTEM_CLOSE, [this](const Value& event) { note("-" + event["data"]["id"].str()); });
    }
    void rise(int level) { triggerByLv(net().mLevel = level); }
    std::string told() { return std::exchange(told_, ""); }

private:
    void note(const std::string& change) { told_ += (told_.empty() ? "" : " ") + change; }
    std::string told_;
};

TEST_F(SystemOpening, EachModeHasItsRule) {
    // The cases rest on level 100 and day 7. Mode 7 wants both a day and a level: [8, 1] fails on
    // the day, [1, 101] on the level. Under mode 8 day 6 is already over. Mode 16 takes a span:
    // "3,7" still counts day 7, "3,6" is past and "8,9" is to come.
    start(100, 7);
    net().setPlayerValue(Const::attr_huashen_lv, 3);
    net().setPlayerValue(Const::attr_huayu_lv, 2);
    net().setPlayerValue(Const::attr_kfls_jiandun, -1);
    net().mYuanSuLevel = List{1, 0, 30, 2};
    // clang-format off
    const std::pair<const char*, bool> cases[] = {
        {R"("mode": 0, "par": [100])", true}, {R"("mode": 0, "par": [101])", false},
        {R"("mode": 1, "par": [1])", false}, {R"("mode": 4)", false},
        {R"("mode": 7, "par": [7, 100])", true}, {R"("mode": 7, "par": [8, 1])", false}, {R"("mode": 7, "par": [1, 101])", false},
        {R"("mode": 8, "par": [7, 100])", true}, {R"("mode": 8, "par": [6, 1])", false},
        {R"("mode": 14, "par": [1])", false}, {R"("mode": 15, "par": [])", false},
        {R"("mode": 16, "par": ["3,7"])", true}, {R"("mode": 16, "par": ["3,6"])", false}, {R"("mode": 16, "par": ["8,9"])", false},
        {R"("mode": 17, "par": [3])", true}, {R"("mode": 17, "par": [4])", false}, {R"("mode": 18)", false},
        {R"("mode": 19, "par": [2020, 10, 1])", true}, {R"("mode": 19, "par": [2099, 1, 1])", false},
        {R"("mode": 20, "par": [30])", true}, {R"("mode": 21, "par": [7, 31])", false}, {R"("mode": 21, "par": [8, 1])", false},
        {R"("mode": 22, "par": [7, 5, 2])", true}, {R"("mode": 22, "par": [7, 3, 1])", false}, {R"("mode": 22, "par": [7, 1, 3, 1])", false},
        {R"("mode": 0, "par": [1], "activityId": "never")", false}};
    // clang-format on
    for (const auto& [rule, open] : cases) {
        useRows(std::string(R"([{"id": "so_1", )") + rule + "}]");
        EXPECT_EQ(isOpenById("so_1"), open) << rule;
        EXPECT_EQ((open ? getOpenedData() : getNeedTrigger()).size(), 1u) << rule;
    }
    // The last case left a row whose level 1 is met but whose activity has not begun. With true
    // the level rule alone answers, so the same row counts as open.
    EXPECT_TRUE(isOpenById("so_1", true));
    EXPECT_FALSE(isOpenById("so_2"));
}

TEST_F(SystemOpening, WhatAnOfferSellsCanBeUsedAtOnce) {
    enterGame();
    auto levelOf = [](const char* system) {
        // Lists count from 1, so this is the last entry, the level in rows by level and by day and
        // level alike: 51 for [51] and for [2, 51].
        const Value levels = GameConfigManager::gameSysOpens[system]["par"];
        return levels[levels.size()].i();
    };
    const std::pair<const char*, const char*> offers[] = {
        {"so_260", "so_1192"},  {"so_261", "so_371"},   {"so_262", "so_1027_d"},  {"so_263", "so_1015_c"},
        {"so_264", "so_1178"},  {"so_2037", "so_1190"}, {"so_2003", "so_1015_a"}, {"so_2005", "so_1058"},
        {"so_2006", "so_1019"}, {"so_2032", "so_1049"}, {"so_2036", "so_1041"},   {"so_266", "so_1033"}};
    for (const auto& [offer, system] : offers) EXPECT_GE(levelOf(offer), levelOf(system)) << offer;
    EXPECT_GE(levelOf("so_248"), GameConfigManager::getItemInfo("I4000004")["needLv"].i());
    EXPECT_GE(levelOf("so_2031"), levelOf("so_116")) << "the festival of magic treasures sells cards";
}

TEST_F(SystemOpening, SomeSystemsAreOverOnceTheyAreDone) {
    start(599, 7);
    // clang-format off
    const std::pair<const char*, std::function<void()>> endings[] = {
        {"so_319", [] { net().limitTaskEnd = true; }}, {"so_230", [] { net().isQuestionEnd = true; }},
        {"so_118", [] { net().fashionList.set("ws002", Record{}); }}, {"so_244", [] { net().mZztxzStatus = 0; }},
        {"so_349", [] { net().mLevel = 600; }}, {"so_227", [this] { setDay(31); }}};
    // clang-format on
    for (const auto& [system, end] : endings) {
        // Open before and shut after shows that the ending did it. The endings pile up, as none is
        // undone: so_227 is still open at level 600, until day 31.
        EXPECT_TRUE(isOpenById(system, true)) << system;
        end();
        EXPECT_FALSE(isOpenById(system, true)) << system;
    }
    EXPECT_FALSE(isOpenById("so_357")) << "it belongs to other channels";
}

TEST_F(SystemOpening, TheGateAsksTheRowOfTheTabElseThatOfTheWindow) {
    start(10, 1);
    useRows(R"([{"id": "so_3", "mode": 0, "par": [20], "cmd": ["open", "A", 3], "parentId": "so_1", "desc": "e_so_335"},
                {"id": "so_1", "mode": 0, "par": [1], "cmd": ["open", "A"]},
                {"id": "so_2", "mode": 0, "par": [20], "cmd": ["open", "B", 1]},
                {"id": "so_4", "mode": 0, "par": [20], "cmd": ["open", "Panel_tyhd_base", "host"]},
                {"id": "so_1043", "mode": 0, "par": [20]}])");
    EXPECT_TRUE(checkIsOpen("A"));
    // Tab 2 has no row, so so_1, the row of the window, decides; tab 3 has so_3 and needs level
    // 20.
    EXPECT_TRUE(checkIsOpen("A", 2));
    // The tab may come as a number, as text or in a record, where tab goes before par1: the record
    // with 3 and 1 is shut as tab 3, though tab 1 would fall back to the open window.
    for (const Value& third : {Value(3), Value("3"), Value{{"tab", 3}, {"par1", 1}}, Value{{"par1", 3}}})
        EXPECT_FALSE(checkIsOpen("A", third, true));
    // B has a row for tab 1 alone, and that one answers for tab 2 too.
    EXPECT_FALSE(checkIsOpen("B", 2));
    EXPECT_FALSE(checkIsOpen("Panel_tyhd_base", "host;page"));
    EXPECT_FALSE(checkIsOpen("Panel_kaiguang_map"));
    EXPECT_TRUE(checkIsOpen("C", 1));
    forceOpen("so_2");
    EXPECT_TRUE(checkIsOpen("B"));
}

TEST_F(SystemOpening, AShutWindowTellsWhenItOpens) {
    start(1, 1);
    listen(EVENT_TEXT_TIPS);
    // The third argument keeps the refusal silent; without it the player reads which level is
    // missing, here 2.
    EXPECT_FALSE(checkIsOpen("Panel_casting_base", {}, true));
    EXPECT_TRUE(events.empty());
    EXPECT_FALSE(checkIsOpen("Panel_casting_base"));
    ASSERT_EQ(events.size(), 1u);
    EXPECT_NE(util::encode(events[0]).find("铸造将在2级开启"), std::string::npos);
}

TEST_F(SystemOpening, LevelsAndDaysOpenTheirOwnRows) {
    start(48, 1);
    useRows(R"([{"id": "so_49", "mode": 0, "par": [49]}, {"id": "so_51", "mode": 0, "par": [51]}, {"id": "so_319", "mode": 0, "par": [51]},
                {"id": "so_day", "mode": 7, "par": [2, 51]}, {"id": "so_late", "mode": 7, "par": [2, 52]},
                {"id": "so_t1", "mode": 2, "par": ["T1"]}, {"id": "so_t2", "mode": 2, "par": ["T1"]}, {"id": "so_guild", "mode": 14, "par": [2]}])");
    // A rise opens the rows of the level reached, not of those it skips: from 48 to 51, so_49
    // stays shut.
    rise(51);
    EXPECT_EQ(told(), "+so_51 +so_319");
    EXPECT_EQ(net().xianshiEndTime, game::getTime() + 86'400'000);
    setDay(2);
    triggerByOpenDay();
    EXPECT_EQ(told(), "+so_day");
    // What a day opens is also sent to the server, as the id with "1". so_late has its day but
    // lacks level 52.
    EXPECT_SENT(C_18_CommonSettingUpdate, ({{"list", List{{{"strValue", "so_day"}, {"strValue2", "1"}}}}}));
    rise(52);
    triggerByTask("T1", Const::TASK_STATE_ACCEPTED);
    triggerByFamilyLv(1);
    EXPECT_EQ(told(), "+so_late");
    // A passed task opens one row, so so_t2 keeps waiting, while a guild level of 3 also satisfies
    // a row for 2.
    triggerByTask("T1", Const::TASK_STATE_PASSED);
    triggerByFamilyLv(3);
    EXPECT_EQ(told(), "+so_t1 +so_guild");

    sysClose("so_51");
    sysClose("so_51");
    EXPECT_EQ(told(), "-so_51 -so_51");
    // Two closings are told twice but put so_51 back among the waiting rows once, behind so_49 and
    // so_t2, so it is also the last to open again.
    EXPECT_EQ(getNeedTrigger().size(), 3u);
    openAllSystem();
    EXPECT_EQ(told(), "+so_49 +so_t2 +so_51");
}

TEST_F(SystemOpening, LaterActivitiesShareTheIconOfTheirGroup) {
    start(1, 14);
    useRows(R"([{"id": "so_1", "mode": 0, "par": [1], "activityId": "a", "unitType": "group"},
                {"id": "so_2", "mode": 0, "par": [1], "activityId": "b", "unitType": "group"},
                {"id": "so_3", "mode": 0, "par": [2], "activityId": "c", "unitType": "group"}])");
    // On day 14 a row with a unitType still opens as itself and is returned; on day 15 it goes
    // into its group and the call returns nothing.
    EXPECT_EQ(triggerByActivity("a", true)["id"], "so_1");
    EXPECT_TRUE(closeByActivity("a"));
    EXPECT_FALSE(closeByActivity("a"));
    EXPECT_EQ(told(), "!so_1 -so_1");

    setDay(15);
    EXPECT_FALSE(triggerByActivity("a"));
    EXPECT_FALSE(triggerByActivity("b"));
    EXPECT_EQ(told(), "+group");
    EXPECT_EQ(getOpenUnitData().size(), 2u);
    ASSERT_EQ(getSysOpenedData().size(), 1u);
    EXPECT_TRUE(getSysOpenedData()[1]["cmd"].same(List{"open_unit_hd", "group"}));

    ActiveManager::createActive("c");
    rise(2);
    EXPECT_EQ(told(), "") << "one that a level opens joins them";
    ActiveManager::updateActiveStatus("c", Const::Active_CanGet, true);
    EXPECT_EQ(ActiveManager::getActiveStatus("group"), Const::Active_CanGet);
    closeByActivity("c");
    EXPECT_EQ(ActiveManager::getActiveStatus("group"), Const::Active_NotGet) << "its dot goes with it";

    for (const char* activity : {"a", "b", "group"}) closeByActivity(activity);
    EXPECT_TRUE(getOpenUnitData().empty());
    EXPECT_EQ(getNeedTrigger().size(), 3u);
    told();
    triggerByActivity("a");
    EXPECT_EQ(told(), "+group") << "the icon comes again";
}

TEST_F(SystemOpening, AnnouncementsFollowEachOtherAndEndWhereTheButtonIs) {
    start(1, 1);
    useRows(R"([{"id": "so_1", "mode": 0, "par": [2], "openIcoId": "a", "openDescribe": "一", "parentId": "so_9"},
                {"id": "so_2", "mode": 0, "par": [2], "openIcoId": "b", "aid": -1},
                {"id": "so_3", "mode": 0, "par": [2]}, {"id": "so_9", "mode": 0, "par": [1], "aid": 1}])");
    Value asked;
    LayerManager::open("miniskill")->var.set("getFunPos", [&](const Value& row) {
        asked = row["id"];
        return Value{{"x", 900}, {"y", 60}};
    });
    rise(2);
    EXPECT_EQ(told(), "+so_3");
    // An announcement stands for six seconds. At 5.9 the text is still there; at 6.1 the icon
    // flies to the button of the parent, so_9, as so_1 lies behind it; by 6.4 it has landed, and
    // just then the system is told.
    step(5.9);
    EXPECT_EQ(textOf("txt_script"), "一");
    Node icon = shown("img_sysicon");
    step(0.2);
    EXPECT_EQ(asked, "so_9");
    EXPECT_TRUE(icon.shown());
    EXPECT_EQ(told(), "");
    step(0.3);
    EXPECT_EQ(told(), "+so_1");
    EXPECT_FALSE(icon);
    EXPECT_FALSE(isOpen("sys_open"));
    step(0.5);
    tap("img_sysicon");
    EXPECT_EQ(told(), "+so_2") << "without a button nothing flies";
}

TEST_F(SystemOpening, LeavingTheGameEndsTheAnnouncements) {
    NEEDS_ALL_SYSTEMS();
    start(1, 1);
    rise(2);
    rise(3);
    told();
    ASSERT_TRUE(isOpen("sys_open"));
    LayerManager::dispose();
    step(7);
    EXPECT_EQ(told(), "");
}

TEST_F(SystemOpening, WhatADayOpenedMeanwhileIsToldOnce) {
    start(1, 3);
    useRows(R"([{"id": "so_1", "mode": 7, "par": [2, 1], "openIcoId": "a"}, {"id": "so_2", "mode": 0, "par": [1], "openIcoId": "b"}])");
    // so_1 opened on day 2 and is announced on day 3; so_2 rests on a level and is not.
    showNewOpenSys();
    showNewOpenSys();
    // Room for two announcements of some six seconds, so a repeat would show as a second "+so_1".
    step(13);
    EXPECT_EQ(told(), "+so_1");
}

TEST_F(SystemOpening, TheVeteranHasEveryLastingSystem) {
    enterAsVeteran();
    // Rows may still wait if their aid is 0, if an activity opens them, or if they depend on the
    // guild's level, mode 14.
    for (const Value& row : getNeedTrigger().items())
        EXPECT_TRUE(row["aid"] == 0 || row["activityId"] || row["mode"] == 14) << row["id"].str();
}

TEST_F(SystemOpening, TheTableHoldsTogether) {
    start(600, 7);
    std::set<std::string> places;
    for (const auto& [key, row] : getAllData().fields()) {
        SCOPED_TRACE(row["id"].str());
        EXPECT_TRUE(!row["desc"] || GameConfigManager::getErrorById(row["desc"]));
        EXPECT_TRUE(!row["previewMode"] || GameConfigManager::getSysOpenWrodCfg(row["id"]));
        if (row["aid"] == 1) {
            // One set serves both layouts: "2,3" and "pc 2,3" can stand side by side, but a second
            // "2,3" makes insert return false.
            EXPECT_TRUE(places.insert(formatText("%d,%d", {row["rowId"], row["colId"]})).second);
            EXPECT_TRUE(places.insert(formatText("pc %d,%d", {row["pc_rowId"], row["pc_colId"]})).second);
        }
        if (row["parentId"] && row["mode"] != 14) {            // a child that came first would bring the button of a shut system
            Value parent = getOpenByDataId(row["parentId"]);
            Value own = row["mode"] == 20 ? getOpenByDataId("so_348") : row;   // element levels begin where the elements open
            EXPECT_GE(own["par"][own["par"].size()].num(), parent["par"][parent["par"].size()].num());
            // A parent that needs a day takes a child with a day no earlier: under [3, 50], [2,
            // 60] has the level but comes a day too soon.
            EXPECT_TRUE(parent["mode"] == 0 || (row["mode"] == 7 && row["par"][1].num() >= parent["par"][1].num()));
        }
    }
    EXPECT_EQ(getStayData(1).size(), 2u);
    net().mLevel = 399;
    EXPECT_EQ(getLvFunData()["id"], "so_1056");
    EXPECT_EQ(getNextLvFunData()["id"], "so_1057");
}

}  // namespace
