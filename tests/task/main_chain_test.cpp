// The main story in the practice game.
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/activity.h"
#include "app/manager/opening/FunManager.h"
#include "client_test.h"
#include "practice/rules/tables.h"

using namespace Const;

namespace {

class MainChain : public ClientTest {
protected:
    void SetUp() override {
        rich = true;
        enterGame();
        serve();
    }

    // The player reads what the NPCs say, uses what he is offered, and taps the tracker where nothing goes on by itself for long.
    static void playUntilHeld(const std::string& task) {
        constexpr int kPatience = 40;              // seconds
        int seconds = 0;
        auto isHeld = [&] {
            if (TaskControl::hasTask(task) || TaskControl::hasFinishTask(task)) return true;
            const bool isBusy = MainRole::_autoFight || MainRole::isMoving();
            if (isOpen("Panel_new_item")) tap("btn_use");
            else if (shown("btn_go")) tap("btn_go");
            else if (isOpen("Panel_task_quick")) tap("btn_way");
            else if (!isBusy || ++seconds % kPatience == 0) tap("panel_task");
            step(1);
            return false;
        };
        Player::until(task, isHeld, 240);
    }
};

}  // namespace

TEST_F(MainChain, LeadsFromTheGuideToTheWolvesAndOn) {
    ASSERT_EQ(TaskControl::getMainTaskId(), "T20101001");
    tap("panel_task");
    playUntilHeld("T10101001");
    EXPECT_EQ(net().mLevel, 3);                    // one of them by the pill that he was given
    EXPECT_TRUE(FunManager::isOpenById("so_1016"));            // the forge

    playUntilHeld("T10101002");
    EXPECT_EQ(net().mCurMapId, "m30203");
    EXPECT_EQ(net().mLevel, 4);
    EXPECT_EQ(net().getItemCountById({}, "E3003001"), 1);

    playUntilHeld("T10101102");                    // herbs, a stone demon, the healer and her pet
    EXPECT_TRUE(NetCC::getGhostByID("spirit"));
    server.run(R"([["for", "id in ['E3003001', 'E3009001']", [["move", "${items[id=id].realId}", 0]]]])");

    playUntilHeld("T10101206");                    // any five monsters, the leaders of the pack
    playUntilHeld("T10101302");                    // herbs for the wounded, the way to the lair
    playUntilHeld("T10101309");                    // the king of the wolves
    EXPECT_TRUE(takeSent(C_346_BatchPickItemReq));
    tap("panel_task");
    playUntilHeld("T10101313");                    // the next map, monsters by their grade, the healer's advice
    EXPECT_GE(net().mLevel, 15);
}

TEST_F(MainChain, LeadsWhomNoMonsterWithstandsToItsEnd) {
    server.run(R"([["set", "attr_MinAtk", 1e12], ["set", "attr_MaxAtk", 1e12]])");
    std::map<int, std::string> story;
    for (const Value& row : Practice::rows("GameTasks").items())
        if (row["type"] == TASK_MAINLINE && row["conditions"] != "f_DownLv") story[row["order"].i()] = row["id"].str();
    for (const auto& [order, task] : story) playUntilHeld(task);
    Player::until("its last boss", [&] { return TaskControl::hasFinishTask(story.rbegin()->second); }, 60);
}

TEST_F(MainChain, FightingByItselfBuysDrugsAndDrinksThem) {
    server.run(R"([["pay", {"I2100001": "${held('I2100001')}"}], ["go", "Mo3020302"], ["set", "net_hp", 100]])");
    step(1);
    MainRole::startAutoFight();
    Player::until("a purchase", [&] { return bool(takeSent(C_327_IntStrMsg)); });
    Player::until("full life", [] { return MainRole::getAttr(net_hp).num() > 450; }, 3);
    EXPECT_TRUE(MainRole::_autoFight);
    EXPECT_EQ(net().getItemCountById({}, "I2100001"), 98);
}

TEST_F(MainChain, ItsBossLeavesNothingBehindWhereAPetPicksUp) {
    server.run(R"([["do", "keep spirit pet"], ["do", "tell of spirit pet"],
                   ["gm", "gmfinishpretask T10101593"], ["do", "rise to level", 60], ["go", "Mb3010101"]])");
    Player::until("the lair", [] { return net().mCurMapId == "m30101"; });
    Player::until("the way back", [] { return net().mCurMapId != "m30101"; }, 200);
    EXPECT_EQ(TaskControl::getTaskById("T10101593")["status"], TASK_STATE_COMPLETE);
    EXPECT_TRUE(server.state()["drops"]["m30101"].empty());
}

TEST_F(MainChain, WhoFellsItsBossByHandTakesTheLootAlong) {
    server.run(R"([["gm", "gmfinishpretask T10101593"], ["do", "rise to level", 60], ["go", "Mb3010101"]])");
    Player::until("the lair", [] { return net().mCurMapId == "m30101"; });
    step(1);
    MainRole::stopMoveAndFight();
    server.run(R"([["drop", "I2600001"], ["drop", "money"], ["do", "count task", {"id": "T10101593", "count": 1, "goal": 1}]])");
    Player::until("the way back", [] { return net().mCurMapId != "m30101"; }, 60);
    EXPECT_TRUE(server.state()["drops"]["m30101"].empty());
}

// The next prey lives on the first map behind the city's gate, or on the second.
TEST_F(MainChain, GoesOnBehindTheGateForWhoIsBackFromAnEvent) {
    for (const auto& [task, map] : {std::pair{"T10101302", "m30203"}, {"T10101503", "m30204"}}) {
        server.run(R"([["gm", "gmfinishpretask %s"], ["do", "rise to level", 60], ["go", "m80801"]])", {task});
        Player::until("the event", [] { return net().mCurMapId == "m80801"; });
        step(1);
        net().leaveMap(net().mCurMapId);
        Player::until("the city", [] { return net().mCurMapId == "m10101"; });
        Player::until(map, [&] { return net().mCurMapId == map; }, 60);
    }
}

TEST_F(MainChain, AMasterSkipsToALaterTask) {
    server.run(R"([["gm", "gmfinishpretask T10101505"]])");
    Player::until("the task", [] { return TaskControl::hasTask("T10101505"); });
    EXPECT_EQ(TaskControl::getAllTaskByType(TASK_MAINLINE).size(), 1u);
    EXPECT_TRUE(TaskControl::hasFinishTask("T10101504"));
}

TEST_F(MainChain, GoesOnWhereThePlayerLeftBeforeItCouldHandInATask) {
    server.run(
        R"([["set", "pre.accepttasklist", [{"id": "T10102025", "status": 2, "list": [{"intValue": 0, "intValue2": 25}]}]], ["emit", "ready"]])");
    step();
    EXPECT_TRUE(TaskControl::hasTask("T10101504"));
}

// He fells each at one blow, and is off to the next place before they stand up again.
TEST_F(ClientTest, APrestigeTasksPreyIsFoundByTheAutomaticFight) {
    enterAsVeteran();
    for (const Value& task : GameConfigManager::gameTaskJGinfo.rows().items()) {
        const std::string id = task["id"].str();
        net().sendPacketCallBack(C_1722_IdMsg, {{"strValue", id}}, [&](const Value&, int) { TaskControl::addTaskById(id, 1); });
        step(0.5);
        TaskControl::doTaskFlyCmd(id);
        Player::until(id, [&] { return TaskControl::getTaskById(id)["status"] == TASK_STATE_COMPLETE; }, 300);
    }
}
