// The calendar, and the dialogs that lead into events.
#include "app/AppUtil.h"
#include "app/manager/config/activity.h"
#include "app/util.h"
#include "play_test.h"

namespace {

class Calendar : public PlayTest {
protected:
    // A zone in which it is half past twelve.
    Calendar() {
        serve(false);
        // The old zone is kept before it is overwritten, for the destructor to put back.
        zone_ = Clock::zoneOffset(Clock::wallSeconds());
        // The offset is 12:30 less the time of day in UTC. At 05:00 UTC that is 45000 - 18000 =
        // 27000 s, or +7:30, and the local time becomes 12:30 whenever the tests run.
        Clock::setZoneOffset(static_cast<int>(12.5 * 3600 - std::fmod(net().getServerTimeSecond(), 86400)));
    }
    ~Calendar() override {
        // The zone and the activity table are shared by the whole program, so both are restored
        // for the tests that follow.
        Clock::setZoneOffset(zone_);
        GameConfigManager::gameActivity.load();
    }

    // The fields in more are set last and so override the defaults, timeRange included. A repeated
    // id replaces its earlier row, and nothing reaches the game before usePlan().
    void plan(const std::string& id, const std::string& range, const Value& more = Record{}) {
        Record row{{"id", id}, {"name", id}, {"enterlv", 1}, {"openTime", "-"}, {"timeRange", List{range}}, {"lv", List{1, 9999}}};
        for (const auto& [field, value] : more.fields()) row.set(field, value);
        rows_.set(id, row);
    }
    void usePlan() { GameConfigManager::gameActivity.setRows(rows_); }
    void openCalendar() {
        usePlan();
        show("Panel_week_base", 3);
    }
    // Joins name and state of the rows in the order shown, each followed by a space, so one
    // comparison checks choice, order and state, and the expected text ends with a space.
    static std::string listed() {
        std::string rows;
        for (int at = 1; at <= rowsOf("List_huodong"); ++at) {
            Node row = rowOf("List_huodong", at);
            rows += row.get<Text>("txt_name").text() + row.get<Text>("txt_zhuangtai").text() + " ";
        }
        return rows;
    }

private:
    Value rows_ = Record{};
    int zone_ = 0;
};

}  // namespace

TEST_F(Calendar, ListsTodaysEventsByStateAndStart) {
    int weekday = AppUtil::getWeek(net().getServerTimeSecond());
    auto on = [](int day) { return formatText("%d,13:00-%d,14:00", {day, day}); };
    // Its hours include 12:30, yet it is listed as over, because it was not announced: the running
    // state comes from the announcement and not from the hours.
    plan("begun", "12:00-13:00");
    plan("hd010", "20:00-21:00");
    plan("hd008", "15:00-16:00");
    plan("hd101", "22:00-23:00");
    plan("weekly", on(weekday), {{"openType", 1}, {"activeDay", 6}});
    plan("tooEarly", on(weekday), {{"openType", 8}, {"activeDay", 7}});
    plan("otherDay", on(weekday % 7 + 1), {{"openType", 1}, {"activeDay", 0}});
    plan("daySeven", "7,09:00-7,10:00", {{"openType", 2}});
    plan("past", "18:00-19:00", {{"hideDay", 7}});
    openCalendar();
    EXPECT_SENT(C_1001_NULL, {});
    // Events still to come stand first, by start from 13:00 to 22:00, then those that are over,
    // 09:00 before 12:00.
    EXPECT_EQ(listed(), "weekly未开启 hd008未开启 hd010未开启 hd101未开启 daySeven已结束 begun已结束 ");
    EXPECT_FALSE(shown("btn_join").touchable());

    // Row 3 is hd010 at this moment. After the announcements it is row 2, and the choice must move
    // along with it.
    tap("List_huodong", 3);
    announce("hd010");
    announce("hd101_1");
    EXPECT_EQ(listed(), "hd101进行中 hd010进行中 weekly未开启 daySeven已结束 begun已结束 ");
    EXPECT_EQ(textOf("txt_rightname"), "hd010") << "the choice follows its event";
}

TEST_F(Calendar, AMergerCountsItsOwnDaysAndTheSixPathsShowTheirNextHours) {
    constexpr double kDayAndAHalf = 1.5 * 86'400'000;
    // A day and a half after the merger is its second day, so dayTwo is listed and daySeven is
    // not.
    net().serverMergerTime = net().getServerTime() - kDayAndAHalf;
    int weekday = AppUtil::getWeek(net().getServerTimeSecond());
    plan("dayTwo", "2,13:00-2,14:00", {{"openType", 2}});
    plan("daySeven", "7,13:00-7,14:00", {{"openType", 2}});
    // The first range belongs to the day before and the second to today. The row must show today's
    // 16:30-23:30 and not simply the first entry.
    List hours{formatText("%d,10:00-%d,11:00", {weekday - 1, weekday - 1}), formatText("%d,16:30-%d,23:30", {weekday, weekday})};
    plan("hd036", "", {{"openType", 8}, {"activeDay", 6}, {"timeRange", hours}});
    announce("hd036", false);
    openCalendar();
    EXPECT_EQ(listed(), "dayTwo未开启 hd036未开启 ");
    EXPECT_EQ(rowOf("List_huodong", 2).get<Text>("txt_time").text(), "16:30-23:30");
}

TEST_F(Calendar, TheKingsCityTellsWhenItOpens) {
    int today = AppUtil::getWeek(net().getServerTimeSecond()), tomorrow = today % 7 + 1;
    struct Case { int day; const char *start, *told; };
    // At 12:30 a start at 13:00 is counted down in seconds, one at 16:30 is given as a time of
    // today, and tomorrow's comes with its date. Only the endings are compared, since the
    // beginnings change with the clock.
    for (const Case& c : {Case{today, "13:00", "秒后开启"}, {today, "16:30", "今日16:30开启"}, {tomorrow, "08:00", "日 08:00:00开启"}}) {
        plan("hd006", formatText("%d,%s-%d,23:00", {c.day, c.start, c.day}), {{"openType", 1}, {"activeDay", 0}});
        usePlan();
        show("Panel_activity_xyzb_base");
        EXPECT_TRUE(textOf("txt_time").ends_with(c.told)) << textOf("txt_time");
        shut("Panel_activity_xyzb_base");
    }
}

TEST_F(Calendar, JoiningStopsAtTheConditionsOfTheNpcsMap) {
    plan("far", "12:00-13:00", {{"npcId", List{"flynpc", "N1030110"}}});
    announce("far");
    openCalendar();
    net().mLevel = 149;
    net()._setPlayerAtrByOne(Const::net_level, 149);
    // Throws away what was said so far, so that the next call returns just the refusal.
    told();
    tap("btn_join");
    EXPECT_NE(told().find("150"), std::string::npos);
    EXPECT_TRUE(isOpen("Panel_week_base"));

    net().mLevel = 150;
    net()._setPlayerAtrByOne(Const::net_level, 150);
    tap("btn_join");
    EXPECT_TRUE(takeSent(C_157_Str2Msg));
    EXPECT_FALSE(isOpen("Panel_week_base"));
}

TEST_F(Calendar, TheHallIsEnteredOnlyWhileItRuns) {
    announce("hd003", false);
    show("Panel_activity");
    tap("btn_enter");
    EXPECT_EQ(told(), "活动暂未开启");
    announce("hd003_1");
    tap("btn_enter");
    EXPECT_SENT(C_1008_IdMsg, {{"strValue", "m81201"}});

    step(0.5);
    announce("hd003_2", true, "3725000");
    show("Panel_activity", {{"par1", 1}});
    // 3725000 ms are 62 minutes and 5 seconds. The last digit is left out because a second may
    // pass before the text is read.
    EXPECT_TRUE(textOf("txt_left_time").starts_with("入口开启剩余时间：62:0"));
}

TEST_F(Calendar, TheStartDialogFollowsItsLatestEvent) {
    show("Panel_activity_open", "hd003");
    show("Panel_activity_open", "hd015");
    tap("btn_go");
    // The map belongs to hd015, so the second call has replaced the event of the first.
    EXPECT_EQ(takeSent(C_157_Str2Msg)["strValue"], "m80901");
    step(0.5);
    LayerManager::open("Panel_activity_open", "unknown");
    step(0.5);
    EXPECT_FALSE(isOpen("Panel_activity_open"));
}
