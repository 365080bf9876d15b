// Where a task leads, what its line says, and when the main task goes on by itself.
#include "app/control/main_role/parts.h"
#include "app/manager/config/maps.h"
#include "core/literal.h"
#include "task/in_tasks.h"

using namespace Const;

// Each row's JSON is laid over the default task row, so "{}" shows the defaults alone: in state 2
// they lead to the npc N3020401.
TEST_F(Tasks, TheCommandFollowsStateMapAndCondition) {
    // The command is compared as exact JSON text, so the order of the entries counts as much as
    // their values. "null" stands for a task that yields no command.
    struct Case { int status; const char *fields, *command; };
    // With rmap "m30204" the variant ending in 1 wins, so commitcmd and commitcmd1 give ["b"].
    // With "m10101" the plain docmd gives ["a"]. That choice also beats taskQuickWay, which
    // otherwise opens a panel and gets the task's id added to its arguments. A quick way that
    // holds a call instead of data gives no command at all.
    const Case cases[]{
        {0, R"({"cmd": ["flynpc", "N1"]})", R"(["flynpc","N1"])"},
        {1, R"({"type": 4, "docmd": ["x"]})", R"(["npc","N3020401"])"},
        {2, "{}", R"(["npc","N3020401"])"},
        {2, R"({"rmap": "m30204", "commitcmd": ["a"], "commitcmd1": ["b"]})", R"(["b"])"},
        {1, R"({"rmap": "m10101", "docmd": ["a"], "docmd1": ["b"]})", R"(["a"])"},
        {1, R"({"conditionsPar": ["Mb3020401", 1]})", R"(["monster","Mb3020401",28,40,"Mb3020401","m30204"])"},
        {1, R"({"conditions": "f_KillMonsterSpecialType", "conditionsPar": [1, 99]})", R"(["open","Panel_jzboss_base",{"grade":99}])"},
        {1, R"({"conditions": "f_KillMonsterSpecialType3", "conditionsPar": [1, "2-5"]})", R"(["flymap","m30202"])"},
        {1, R"({"conditions": "f_MapMonster", "conditionsPar": ["m30204", 1]})", R"(["flymap","m30204"])"},
        {1, R"({"conditions": "f_MapMonster", "conditionsPar": ["m30203", 1]})", R"(["gomap","m30203"])"},
        {1, R"({"taskQuickWay": "{title='a'}"})", R"(["open","Panel_task_quick",{"title":"a","id":"t"}])"},
        {1, R"({"taskQuickWay1": "{title='a'}", "type": 10})", R"(["open","Panel_task_quick_left",{"title":"a","id":"t"}])"},
        {1, R"({"taskQuickWay": "{title='a'}", "rmap": "m30204", "docmd1": ["b"]})", R"(["b"])"},
        {1, R"x({"taskQuickWay": "{title=quit()}"})x", "null"},
    };
    // All rows share this one expectation, so the fields are printed to tell which of them failed.
    for (const Case& one : cases)
        EXPECT_EQ(toJson(TaskControl::getCmd(hold("t", one.status, parseJson(one.fields)))), one.command) << one.fields;
}

TEST(Literal, ReadsDataAndNothingElse) {
    // Braces with keys become an object and braces without keys a list, so the empty pair at the
    // end of list turns into []. Both kinds of quotes, an escaped quote, negative fractions and a
    // comma before a closing brace are accepted.
    EXPECT_EQ(toJson(parseLiteral(R"( {title = "a\"b", list={{cmd={'npc', -1.5,},}, {}}, on=false} )")),
              R"({"title":"a\"b","list":[{"cmd":["npc",-1.5]},[]],"on":false})");
    // Refused are an open brace, text after the end, an open quote, a bare name as value, two
    // values without a comma, a lone comma and empty text. The 100000 open braces must be refused
    // as well, not followed down until the stack runs out.
    for (const std::string& text : {std::string("{a=1"), std::string("{a=1} x"), std::string("{'a}"), std::string("{a=b}"),
                                    std::string("{1 2}"), std::string("{,}"), std::string(), std::string(100000, '{')})
        EXPECT_FALSE(parseLiteral(text)) << text.substr(0, 20);
}

// The marker must go onto a copy. Appended to the row's own list, it would stay there and grow
// with every run, which the size of 2 at the end rules out.
TEST_F(Tasks, TheFlightMarkerTravelsWithACopyOfTheCommand) {
    Value task = hold("t", TASK_STATE_COMPLETE, {{"autoTrance", 2}, {"commitcmd", List{"npc", "N3020401"}}});
    TaskControl::doTaskAction(task);
    EXPECT_EQ(toJson(MainRole::_taskTarget), R"(["npc","N3020401","autofly"])");
    EXPECT_EQ(task["model"]["commitcmd"].size(), 2u);

    hold("t", TASK_STATE_COMPLETE, {{"type", TASK_CHUMO}});
    // Level 250 is the last one that still gets "autofly_1"; from 251 on the text is empty.
    for (auto [level, marker] : {std::pair{250, "autofly_1"}, {251, ""}}) {
        net().mLevel = level;
        TaskControl::doTaskById("t");
        // Value lists count from one, so index 3 is the third entry, the place "autofly" took
        // above.
        EXPECT_EQ(MainRole::_taskTarget[3].str(), marker);
    }
}

// The same call is made twice, and only the task's state decides whether the monster or the npc is
// the goal. Each request carries the goal's id and its map.
TEST_F(Tasks, AFlightLeadsToTheMonsterAndThenToTheNpc) {
    hold("t", TASK_STATE_ACCEPTED, {{"type", TASK_BRANCH}, {"conditionsPar", List{"Mb3020401", 1}}});
    EXPECT_TRUE(TaskControl::doTaskFlyCmd("t"));
    EXPECT_SENT(C_157_Str2Msg, {{"strValue", "Mb3020401"}, {"strValue2", "m30204"}});
    // After the flight the target holds just kind and id, without the position and map that getCmd
    // adds for a monster.
    EXPECT_EQ(toJson(MainRole::_taskTarget), R"(["monster","Mb3020401"])");
    progress("t", TASK_STATE_COMPLETE, 0, 1);
    TaskControl::doTaskFlyCmd("t");
    EXPECT_SENT(C_157_Str2Msg, {{"strValue", "N3020401"}, {"strValue2", "m30204"}});
}

// A row runs if a command list ends up as the target. Force overrides the switch and a docmd of
// the task's own, but neither level 200 nor an instance. Inside an instance the task goes on only
// where commitcmd1 is a leavemap.
TEST_F(Tasks, TheMainTaskGoesOnByItselfUnlessSomethingHoldsIt) {
    struct Case { const char *why, *fields; int level; bool allowed, instance, force, runs; };
    const Case cases[]{
        {"plain", "{}", 199, true, false, false, true},
        {"grown up", "{}", 200, true, false, true, false},
        {"switched off", "{}", 1, false, false, false, false},
        {"forced", "{}", 1, false, false, true, true},
        {"own command", R"({"docmd": ["npc", "N3020401"]})", 1, true, false, false, false},
        {"own command, forced", R"({"docmd": ["npc", "N3020401"]})", 1, true, false, true, true},
        {"instance", "{}", 1, true, true, true, false},
        {"its own instance", R"({"commitcmd1": ["leavemap"]})", 1, true, true, false, true},
    };
    for (const Case& one : cases) {
        // The target left by the row before has to go first, or a row that expects no run would
        // still find a list.
        MainRole::stopMoveAndFight();
        hold("t", TASK_STATE_ACCEPTED, parseJson(one.fields));
        net().mLevel = one.level;
        net().isFuBen = one.instance;
        // True lets the main task go on, as the first row shows; false holds it unless it is
        // forced.
        TaskControl::setStopAutoTaskStatus(one.allowed);
        TaskControl::beginAutoMainTask({}, one.force);
        EXPECT_EQ(MainRole::_taskTarget.isList(), one.runs) << one.why;
    }
}

TEST_F(Tasks, TheMainTaskWaitsForDropsToBePickedUp) {
    hold("t", TASK_STATE_ACCEPTED);
    // An empty entry is enough, since what counts is that something still lies on the ground.
    MainRole::_dropItems["d"] = {};
    progress("t", TASK_STATE_COMPLETE, 0, 3);
    // The target is a plain word here and not a command list: the intention is kept for later and
    // no walk to the npc has begun.
    EXPECT_EQ(MainRole::_taskTarget, "autodomaintask");
}

TEST_F(Tasks, AnInstanceGetsItsExitWhenTheTaskIsDone) {
    net().isFuBen = true;
    // The leavemap command names the map, the spot 24, 22 and the map it leads to; completing the
    // task turns these into a transfer.
    hold("t", TASK_STATE_ACCEPTED, {{"rmap", "m30204"}, {"commitcmd1", List{"leavemap", "m30204", 24, 22, "m10101"}}});
    progress("t", TASK_STATE_COMPLETE, 0, 3);
    EXPECT_EQ(GameConfigManager::getMapTransfer("m30204", 24, 22)["targetId"], "m10101");
    // The request does not go out at once, so the test keeps polling for it.
    Player::until("the way out", [&] { return bool(takeSent(C_161_IdMsg)); });
    // The transfer was added to a table shared by all tests; loading it anew keeps the exit from
    // leaking into later ones.
    GameConfigManager::mapTransfer.load();
}

TEST_F(Tasks, TheTrackerLineIsFilledFromTheCondition) {
    struct Case { int status; const char *fields, *text; };
    // The needed amount sits at a different place for each condition: second for f_CollectItem
    // (4), first for f_KillMonsterSpecialType (5), third for f_EquipJieLingCount (7). An unknown
    // condition without parameters shows 0. Type 4 uses completeDesc even in state 1.
    const Case cases[]{
        {1, R"({"desc": "%s %d/%d"})", "荒原毒蛛 2/3"},
        {1, R"({"desc": "a", "other": "b%s", "rmap": "m30204"})", "b荒原毒蛛"},
        {1, R"({"desc": "%s %d/%d", "conditions": "f_CollectItem", "conditionsPar": ["", 4, 0, "cj8010102"]})", "灵芝 2/4"},
        {1, R"({"desc": "%s %d/%d", "conditions": "f_KillMonsterSpecialType", "conditionsPar": [5, 2]})", "精英 2/5"},
        {1, R"({"desc": "%s %d/%d", "conditions": "f_IntoMap", "conditionsPar": ["m10101", 6]})", "中州城 2/6"},
        {1, R"({"desc": "%d/%d", "conditions": "f_EquipJieLingCount", "conditionsPar": [1, 1, 7]})", "2/7"},
        {1, R"({"desc": "%d/%d", "conditions": "f_Other", "conditionsPar": []})", "2/0"},
        {2, R"({"completeDesc": "回复%s"})", "回复营地校尉"},
        {1, R"({"completeDesc": "去%s", "type": 4})", "去营地校尉"},
        {1, R"({"type": 100})", "回收:100级以上装备"},
    };
    // List{2} is the progress made so far, hence the 2 in "2/3".
    for (const Case& one : cases) EXPECT_EQ(TaskControl::getTaskText(row("t", parseJson(one.fields)), one.status, List{2}), one.text);
    // Progress may also be a bare number, and a task without a condition needs 0.
    EXPECT_EQ(TaskControl::getTaskText({{"type", -1}, {"canAccDec", "%d/%d"}}, TASK_STATE_ACCEPTED, 3), "3/0");
}

TEST_F(Tasks, RewardsAndGradesAreReadFromTheirTexts) {
    Value results = List{"e_AddExp", "e_AddWeiwang", "e_AddItemOnce", "e_AddVocationItem"};
    Value parameters = parseJson(R"([[5], [30], [["I1#2", "I2#3"]], ["A#B#C", 1]])");
    // Results and parameters pair up by position. Experience gives no item, e_AddWeiwang becomes
    // 30 of I3100001, "I1#2" splits into id and count, and "A#B#C" yields its second part, B.
    EXPECT_EQ(toJson(TaskControl::getRewardItems(results, parameters, 1)),
              R"([{"itemId":"I3100001","count":30},{"itemId":"I1","count":2},{"itemId":"I2","count":3},{"itemId":"B","count":1}])");

    Value hunt = row("t", {{"conditions", "f_KillMonsterSpecialType3"}, {"conditionsPar", List{4, "2-3", "9-12"}}});
    std::string needed;
    // One character per grade from 1 to 13: both ranges include their ends, so 2, 3 and 9 to 12
    // are marked and the gap between them is not.
    for (int grade = 1; grade <= 13; ++grade) needed += TaskControl::checkIsNeedMonstGrade(hunt, grade) ? 'x' : '.';
    EXPECT_EQ(needed, ".xx.....xxxx.");
}
