// Which daily entries are offered, and in which state.
#include "app/manager/config/events.h"
#include "client_test.h"
#include "task/in_tasks.h"

using namespace Const;
using TaskControl::getDailyTask;

namespace {

// Adds to the task fixture a way to report the day's counts and a short way to read an entry back.
class DailyTasks : public Tasks {
protected:
    // The number sent is what is left for the day, not what has been done.
    void tellCounts(std::initializer_list<std::pair<const char*, int>> counts) {
        List list;
        for (auto [id, left] : counts) list.push({{"strValue", id}, {"intValue", left}});
        push(S_1110_NoticeEveryDayNeedResp, {{"list", list}});
    }
    // Gives "count/maxCount", or "none" if no entry is offered.
    static std::string done(const Value& id) {
        return getDailyTask(id) ? getDailyTask(id)["count"].str() + "/" + getDailyTask(id)["maxCount"].str() : "none";
    }
};

}  // namespace

TEST_F(DailyTasks, AnEntryNeedsACountALevelAndItsDay) {
    net().mLevel = 600;
    tellCounts({{"6", 3}, {"4", 12}, {"wst", 0}, {"22", 1}, {"huashentask", 1}, {"cailiao1", 3}, {"cailiao4", 2}});
    // 3 left out of 10 means 7 done; the full 12 left for the escort below means none done.
    EXPECT_EQ(done(TASK_CHUMO), "7/10");
    EXPECT_EQ(done(TASK_ESCORT), "0/12");
    EXPECT_EQ(done(TASK_CAILIAO), "5/12");
    // "wst" has nothing left and "hd014" was not reported, but "22" and "huashentask" do have a
    // count: a count alone does not bring an entry.
    for (const char* id : {"wst", "22", "huashentask", "hd014"}) EXPECT_EQ(done(id), "none") << id;
    EXPECT_EQ(TaskControl::getDailyTaskCount("hd014"), 0);
}

TEST_F(DailyTasks, AHeldTaskHidesTheEntryOfItsType) {
    tellCounts({{"6", 3}});
    hold("t", TASK_STATE_ACCEPTED, {{"type", TASK_CHUMO}});
    EXPECT_FALSE(getDailyTask(TASK_CHUMO));
    // Listening starts after the task is held, so the one event expected comes from the refresh.
    listen(EVENT_TASK_REMOVE_BY_TYPE);
    TaskControl::refreshEveryDayTaskById(TASK_CHUMO);
    // An assertion that ends the test, because the next line reads the first event.
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0]["type"], TASK_CHUMO);
    TaskControl::removeTaskById("t");
    // The entry is checked again only after a refresh, now that no held task of this type stands
    // in its way.
    TaskControl::refreshEveryDayTaskById(TASK_CHUMO);
    EXPECT_TRUE(getDailyTask(TASK_CHUMO));
}

TEST_F(DailyTasks, OnlyTheVeryLevelOfARowOffersIt) {
    tellCounts({{"hd014", 2}, {"4", 3}});
    // No refresh is called here: the change of level itself must bring the entries up to date.
    changeValues("", {{net_level, 161}});
    EXPECT_FALSE(getDailyTask("hd014"));
    changeValues("", {{net_level, 180}});
    EXPECT_TRUE(getDailyTask(TASK_ESCORT));
}

TEST_F(DailyTasks, RedPacketsAreCompleteAtTheDaysValueWithNoBossLeft) {
    net().mLevel = 175;
    double goal = GameConfigManager::getCurMaxValue();
    // One below the goal is not enough, and neither is the goal while a boss is named; only the
    // goal with an empty boss completes the entry.
    for (auto [value, boss, status] :
         {std::tuple{goal - 1, "", TASK_STATE_ACCEPTED}, {goal, "Mb3020401", TASK_STATE_ACCEPTED}, {goal, "", TASK_STATE_COMPLETE}}) {
        net().mHongBaoBoss = boss;
        net().setPlayerValue(attr_hongbao_value, value);
        TaskControl::refreshHongBaoDaBao();
        EXPECT_EQ(getDailyTask(TASK_hbboss)["status"], status);
    }
    // A value of -1 takes the entry away altogether, whatever state it had.
    changeValues("", {{attr_hongbao_value, -1}});
    EXPECT_FALSE(getDailyTask(TASK_hbboss));
}

TEST_F(DailyTasks, MiningOutlivesItsLastCountAndNewCounts) {
    net().mLevel = 230;
    double end = net().getServerTime() + 5000;
    TaskControl::initTask({{"dailyCounts", List{Record{{"strValue", "101"}, {"intValue", 0}}}}, {"mineRewardTime", end}});
    // A second report of zero must not wipe the entry that the running reward time keeps alive.
    tellCounts({{"101", 0}});
    EXPECT_EQ(getDailyTask(TASK_WAKUANG)["status"], TASK_STATE_ACCEPTED);
    // leftTime is the moment mining ends, not the time remaining.
    EXPECT_EQ(getDailyTask(TASK_WAKUANG)["leftTime"], end);
    // Moving the end to the current server time makes the entry complete at once.
    TaskControl::restoreMining(net().getServerTime());
    EXPECT_EQ(getDailyTask(TASK_WAKUANG)["status"], TASK_STATE_COMPLETE);
}

TEST_F(DailyTasks, RecyclingKeepsWhatItAsksFor) {
    tellCounts({{"100", 2}});
    push(S_1804_RecycleTaskInfoResp, {{"recycleTaskMap", List{Record{{"intValue", 100}, {"intValue2", 3}}}}});
    // Index 1 is the first record, as lists count from one.
    EXPECT_EQ(getDailyTask(TASK_RECYCLE)["recycleTaskMap"][1]["intValue2"], 3);
    EXPECT_EQ(done(TASK_RECYCLE), "1/3");
}

// Built on the plain client fixture: the test reports no counts itself, so entering the game has
// to be enough for the entry to appear.
TEST_F(ClientTest, TheDaysCultivationTaskIsOfferedFromTheLoginOn) {
    enterAsVeteran();
    EXPECT_EQ(getDailyTask(TASK_xlrw)["maxCount"], 2);
}
