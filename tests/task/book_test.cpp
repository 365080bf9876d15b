// The tasks that are held: login, progress, handing in.
#include "task/in_tasks.h"

using namespace Const;

// Only "escort" and "main" get a config row. "unknown" is still held after the login, but without
// a row it leads to no command.
TEST_F(Tasks, TheLoginRecordFillsTheBook) {
    row("escort", {{"type", TASK_ESCORT}});
    row("main");
    // intValue is a position counted from zero and intValue2 the count there. Position 2 therefore
    // gives [0,0,7], with the places before it filled with zeros. The position of two billion is
    // dropped; growing the list to reach it would exhaust memory.
    Value counts = List{Record{{"intValue", 2}, {"intValue2", 7}}, Record{{"intValue", 2000000000}, {"intValue2", 1}}};
    TaskControl::initTask(
        {{"accepttasklist", List{Record{{"id", "unknown"}, {"status", 1}}, Record{{"id", "escort"}, {"status", 1}, {"lasttime", 500}},
                                 Record{{"id", "main"}, {"status", 1}, {"lasttime", 500}, {"list", counts}}}}});
    EXPECT_TRUE(TaskControl::hasTask("unknown"));
    EXPECT_EQ(TaskControl::getMainTaskId(), "main");
    EXPECT_EQ(toJson(TaskControl::getMainTask()["count"]), "[0,0,7]");
    EXPECT_EQ(TaskControl::getMainTask()["limitTime"], 500);
    // For an escort the 500 is added to the server time and becomes a moment, while the main task
    // keeps the bare 500.
    EXPECT_EQ(TaskControl::getTaskById("escort")["limitTime"], net().getServerTime() + 500);
    EXPECT_FALSE(TaskControl::getCmd(TaskControl::getTaskById("unknown")));
}

TEST_F(Tasks, ProgressIsToldByTheEventOfItsType) {
    // All six events are listened to in every round, so a row also proves that none of the others
    // was raised.
    for (const char* event : {"EVENT_TASK_CHANGE", "EVENT_TASK_WEEK_CHANGE", "EVENT_TASK_ZZTXZ_CHANGE", "EVENT_TASK_ZZBK_CHANGE",
                              "EVENT_TASK_XIANSH_CHANGE", "EVENT_FRESH_NPC_FLAG"})
        listen(std::string_view(event));
    struct Case { int type, status, index; const char* told; };
    // Index -1 touches no count, so it is told only when the state changes: state 2 raises events
    // and state 1 stays silent. Indexes -2 and two billion are ignored. EVENT_FRESH_NPC_FLAG
    // follows completion for some types only; TASK_WEEK goes without it.
    const Case cases[]{
        {TASK_BRANCH, 1, 0, "EVENT_TASK_CHANGE"},
        {TASK_BRANCH, 2, -1, "EVENT_TASK_CHANGE EVENT_FRESH_NPC_FLAG"},
        {TASK_BRANCH, 1, -1, ""},
        {TASK_BRANCH, 1, -2, ""},
        {TASK_BRANCH, 1, 2000000000, ""},
        {TASK_WEEK, 2, 0, "EVENT_TASK_WEEK_CHANGE"},
        {TASK_ZZTXZ, 1, 0, "EVENT_TASK_ZZTXZ_CHANGE"},
        {TASK_ZZBK, 1, 1, "EVENT_TASK_ZZBK_CHANGE"},
        {TASK_XIANSH, 2, 0, "EVENT_TASK_XIANSH_CHANGE EVENT_FRESH_NPC_FLAG"},
        {TASK_HYD, 2, 0, ""},
    };
    for (const Case& one : cases) {
        TaskControl::removeTaskById("t");
        hold("t", TASK_STATE_ACCEPTED, {{"type", one.type}});
        // Cleared after the task is set up, so that only what the progress raises is compared.
        events.clear();
        progress("t", one.status, one.index, 1);
        EXPECT_EQ(eventNames(), one.told) << one.type << " " << one.status << " " << one.index;
    }
}

TEST_F(Tasks, EachTypeIsHandedInByItsOwnRequest) {
    // Main line and TASK_CHUMO share one request; the other three types have their own.
    const std::pair<int, int> cases[]{
        {TASK_MAINLINE, C_702_IdMsg}, {TASK_CHUMO, C_702_IdMsg},     {TASK_BRANCH, C_707_IdMsg},
        {TASK_OTHER, C_710_IdMsg},    {TASK_TAOFABOSS, C_741_IdMsg},
    };
    for (auto [type, request] : cases) {
        TaskControl::commitTask(row("t", {{"type", type}}));
        EXPECT_SENT(request, {{"strValue", "t"}});
    }
}

TEST_F(Tasks, OnlyWhatWasHandedInAsAMainTaskIsRemembered) {
    hold("branch", TASK_STATE_COMPLETE, {{"type", TASK_BRANCH}});
    hold("T10101709", TASK_STATE_COMPLETE);
    // Both answers take their task out of the book, but only the 702 one records it as finished
    // and opens the window.
    push(S_707_FinishTaskResp, {{"id", "branch"}});
    EXPECT_FALSE(isOpen("Panel_finishtask"));
    push(S_702_FinishTaskResp, {{"id", "T10101709"}});
    EXPECT_TRUE(net().mTasks.empty());
    EXPECT_FALSE(TaskControl::hasFinishTask("branch"));
    EXPECT_TRUE(TaskControl::hasFinishTask("T10101709"));
    EXPECT_TRUE(isOpen("Panel_finishtask"));
}

TEST_F(Tasks, FinishedTasksAreFoundByKindAndQuality) {
    for (auto [id, subType, quality] : {std::tuple{"a", 1, 1}, {"b", 2, 5}, {"c", 1, 3}})
        row(id, {{"type", TASK_XIANSH}, {"subType", subType}, {"quality", quality}});
    // One id has no row and "a" occurs twice, to show that the first is skipped and the second
    // listed twice.
    net().mFinishTasks = List{"a", "unknown", "b", "c", "a"};
    auto ids = [](const Value& rows) {
        std::string joined;
        for (const Value& one : rows.items()) joined += one["id"].str();
        return joined;
    };
    // The highest quality comes first: b with 5, c with 3, then both a with 1.
    EXPECT_EQ(ids(TaskControl::getAllFinishTashByType(TASK_XIANSH)), "bcaa");
    // This takes out a single occurrence, so one "a" is left behind c among those of subtype 1.
    TaskControl::removeFinishTask("a");
    EXPECT_EQ(ids(TaskControl::getAllFinishTask(TASK_XIANSH, 1)), "ca");
}

// Index -1 changes the state alone. The walk then leads to N2030101 and not to the default row's
// npc, and talking to that npc opens the escort window without C_22_IdMsg being sent.
TEST_F(Tasks, ACompletedEscortWalksToItsGoalAndOpensItsOwnWindow) {
    hold("t", TASK_STATE_ACCEPTED, {{"type", TASK_ESCORT}});
    progress("t", TASK_STATE_COMPLETE, -1, 0);
    EXPECT_EQ(toJson(MainRole::_taskTarget), R"(["npc","N2030101"])");
    TaskControl::checkNpcTask("N3020401");
    EXPECT_TRUE(isOpen("Panel_yabiao_finish"));
    EXPECT_NOT_SENT(C_22_IdMsg);
}

TEST_F(Tasks, CollectingGoesOnWithTheNextPlant) {
    hold("t", TASK_STATE_ACCEPTED, {{"conditions", "f_CollectItem"}, {"conditionsPar", List{"", 2, 0, "cj8010102"}}});
    seeMonster("near", "cj8010102", {{"currentX", 21}, {"currentY", 20}});
    seeMonster("far", "cj8010102", {{"currentX", 25}, {"currentY", 20}});
    CCGhostManager::selectSomeOne("near");
    // One of two is gathered, so the task stays accepted. The plant still selected is passed over,
    // and the aim moves on to the other one of the same kind.
    progress("t", TASK_STATE_ACCEPTED, 0, 1);
    EXPECT_EQ(MainRole::_aimGhostID, "far");
}
