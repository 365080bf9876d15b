// What the tasks show around the map: the greeting, the count-down, ways to do a task, the time-limited chain.
#include "all_systems.h"
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/LoginManager.h"
#include "app/manager/config/monsters.h"
#include "app/manager/opening/FunManager.h"
#include "client_test.h"
#include "core/literal.h"
#include "engine/input.h"
#include "own_bag.h"

using namespace Const;

namespace {

// Opens the small windows around the tasks and checks what they offer, when they close by
// themselves and where they send the player. The greeting and the time-limited chain run against
// the practice server. The count-down and the lists of ways are mostly fed with records made up
// here, then changed by an event or by removing the task while the window is open.
class TaskPopUps : public ClientTest {
protected:
    // Joins the captions from the first place to the first gap, so that one comparison covers both
    // the choice of ways and their order.
    static std::string ways() {
        std::string titles;
        for (int place = 1; shown("btn_way", place); ++place) titles += shown("btn_way", place).as<Button>().title();
        return titles;
    }
};

}  // namespace

TEST_F(TaskPopUps, TheGreetingStartsTheFirstTaskByItself) {
    standIn({"Panel_maintask"});
    // Requests have to reach the server here instead of waiting for the test, and the address must
    // be set before the client starts.
    takeRequests = false;
    localServerAddress = "127.0.0.1:" + std::to_string(server.port());
    startClient();
    Player::enterGame();
    EXPECT_TRUE(isOpen("Panel_welcome"));
    Player::until("the guide's words", [] { return isOpen("Panel_maintask"); });
    EXPECT_FALSE(isOpen("Panel_welcome"));
}

TEST_F(TaskPopUps, TheCountDownTeleportsOnceUnlessThePlayerLogsOut) {
    enterGame();
    int flights = 0;
    Record args{{"time", 3}, {"fun", [&] { ++flights; }}};
    open("Panel_transfer", args);
    step(1.1);
    EXPECT_EQ(textOf("txt_time"), "2秒后自动起飞");
    step(2);
    EXPECT_EQ(flights, 1);
    open("Panel_transfer", args);
    tap("btn_go");
    // The button flies at once, making two flights. Waiting past the three seconds shows that the
    // count-down does not add a third.
    step(4);
    EXPECT_EQ(flights, 2);
    open("Panel_transfer", args);
    LayerManager::closeAll(true);
    step(4);
    EXPECT_EQ(flights, 2);
}

TEST_F(TaskPopUps, TheWaysFollowTheBountyAndTheAttemptsLeft) {
    enterGame();
    TaskControl::addTaskById("T10101519", TASK_STATE_ACCEPTED);
    Value record = parseLiteral(R"({id="T10101519", type=1, list={{title="a", cmd={"open","Panel_boss_xuanshang"}},
        {title="b", cmd={"open","Panel_jzboss_base",4}}, {title="c", cmd={"fuliboss",1}}, {title="d", cmd={"fuliboss",2}}}})");
    // Only group 2 has an attempt recorded, so way d is open while c has none.
    net().mFuLiBossLeftNum.set(2, 1);
    struct Case { const char* box; int bounty; const char* ways; };
    // A bounty of -1 means that no group is sent at all. At 0 way b drops out, and at 1 or 2 way a
    // does. Way c, without attempts, is missing from the first box only while a and b are both
    // there; the second box shows all four then.
    const Case cases[]{
        {"Panel_task_quick", -1, "abd"},     {"Panel_task_quick", 1, "bcd"},      {"Panel_task_quick_left", -1, "abcd"},
        {"Panel_task_quick_left", 0, "acd"}, {"Panel_task_quick_left", 2, "bcd"},
    };
    for (const Case& c : cases) {
        Value groups = c.bounty < 0 ? List{} : List{Record{{"intValue", 1}, {"intValue3", c.bounty}}};
        net().xuanshangInfo = Record{{"bossList", List{}}, {"groupList", groups}};
        open(c.box, record);
        EXPECT_EQ(ways(), c.ways) << c.box << c.bounty;
        shut(c.box);
    }
    // Hiding ways must not alter the record it was given. Its lists count from one, so this is the
    // 4 in the command of b.
    EXPECT_EQ(record["list"][2]["cmd"][3], 4);

    open("Panel_task_quick", record);
    TaskControl::removeTaskById("T10101519");
    EXPECT_FALSE(isOpen("Panel_task_quick"));
}

TEST_F(TaskPopUps, ALevelTaskWithOnlyAMonsterLeftSendsThePlayerThere) {
    enterGame();
    // The condition is changed on a copy, as the config row is shared with other tests.
    Value row = GameConfigManager::getTask("T10101519").copy();
    row.set("conditions", "f_DownLv");
    TaskControl::addTaskById("T10101519", TASK_STATE_ACCEPTED).set("model", row);
    Value record = parseLiteral(
        R"({id="T10101519", list={{title="a", cmd={"npc","N1010117"}}, {title="b", cmd={"killmonster","Mo1010101"}}}})");
    open("Panel_task_quick", record);
    EXPECT_EQ(ways(), "ab");
    // Set before the event, which makes the open window look again. Only the monster is left then,
    // so the window closes and the player is sent off.
    net().is_end_trial = true;
    net().dispatchEvent(EVENT_ITEM_CHANGE, {{"params", Record{}}});
    EXPECT_FALSE(isOpen("Panel_task_quick"));
    EXPECT_TRUE(MainRole::_taskTarget);
}

TEST_F(TaskPopUps, ALevelPillThatArrivesBecomesTheWay) {
    enterAsVeteran({{"lv", 190}});
    fillBagWith(server, "I2100001");
    server.run(R"([["do", "hand out task", "T11001002"]])");
    step();
    TaskControl::doTaskById("T11001002");
    step(0.6);
    EXPECT_EQ(ways(), "除魔任务击杀首领魔宫试炼");
    // The item arrives while the window is open, and its one way replaces the three others.
    fillBagWith(server, net().mLevelUpNeed);
    step(0.6);
    ASSERT_EQ(ways(), "使用等级丹");
    press("btn_way");
    EXPECT_TRUE(isOpen("Panel_role_level"));
}

TEST_F(TaskPopUps, TheChainLeadsBackToTheSkills) {
    enterAsVeteran();
    open("Panel_xianshi_task", {{"panel", "skill"}});
    step(0.6);
    press("btn_get");
    EXPECT_TRUE(isOpen("Panel_skill_baseExt"));
}

TEST_F(TaskPopUps, TheChainEndsWithItsSixthReward) {
    enterAsVeteran();
    auto openChain = [this] {
        open("Panel_xianshi_task");
        step(0.6);
    };
    openChain();
    EXPECT_EQ(textOf("txt_jindu", 3), "(1/2)");
    EXPECT_TRUE(shown("img_lock"));
    // Steps four and five are completed before step three, so progress may come out of order.
    server.run(R"([["for", "step in [4, 5]", [["do", "count task", {"id": "TltimeT100${step}", "count": 1, "goal": 1}]]]])");
    server.run(R"([["do", "count task", {"id": "TltimeT1003", "count": 1, "goal": 1}]])");
    step(0.6);
    EXPECT_EQ(textOf("txt_jindu", 3), "(已完成)");
    LayerManager::close("Panel_xianshi_task");
    // Each of these four rewards closes the window, so it is opened anew every time. The sixth
    // reward leaves it open and ends the chain.
    for (int task = 2; task <= 5; ++task) {
        step(0.3);
        openChain();
        press("btn_get");
        EXPECT_FALSE(isOpen("Panel_xianshi_task"));
    }
    openChain();
    EXPECT_TRUE(FunManager::isOpenById("so_319"));
    int prizes = net().getAllItemCountById({}, "I2903008");
    press("btn_get");
    EXPECT_EQ(net().getAllItemCountById({}, "I2903008"), prizes + 1);
    EXPECT_TRUE(isOpen("Panel_xianshi_task"));
    EXPECT_FALSE(FunManager::isOpenById("so_319"));
    EXPECT_TRUE(TaskControl::getAllTaskByType(TASK_XIANSH, 6).empty());
}

TEST_F(TaskPopUps, TheListOfWaysToGrowHasWhatTheLevelHasReached) {
    NEEDS_ALL_SYSTEMS();
    enterGame({{"lv", 20}});
    open("Panel_stronger");
    // The captions are joined, so a missing or misplaced entry fails the comparison.
    EXPECT_EQ(textOf("title", 1) + textOf("title", 2) + textOf("title", 3), "提升战力提升等级提升装备");
    EXPECT_EQ(textOf("txt_name", 1) + textOf("txt_name", 2), "技能升级晋升勋章");
}
