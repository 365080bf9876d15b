/*
 * Plays the tower through its windows and checks how a climb starts, goes on and ends. Tests of a
 * single floor's rules go straight to its map and send the end of the pick-up themselves, then
 * look at the clock, the prompt and the requests that leave the client. Several others have the
 * practice server fight, drop loot, hand out tasks or change the map. A floor's map is m821 and
 * the floor in two digits, so m82131 is floor 31.
 */
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/digging.h"
#include "play_test.h"
#include "practice/ways.h"

namespace {

class Tower : public PlayTest {
protected:
    // Some tests write into the rows of this table. Without the reload a num of 101 or a
    // challengeLv of 999 would still hold in the next test.
    ~Tower() override { GameConfigManager::gameTower.load(); }

    static void finishPickUp() {
        net().dispatchEvent(EVENT_PICK_FINISH);
        step(0.5);
    }
};

}  // namespace

TEST_F(Tower, AWinAndItsPickUpLeadToTheNextFloor) {
    double money = net().mMoney;
    Player::tapTopButton("诸天魔塔");
    awaitOpen("Panel_getmoney_base");
    tap("btn_challenge");
    awaitOpen("Panel_towertab");
    EXPECT_EQ(textOf("txt_floorvalue"), "1层");
    EXPECT_TRUE(textOf("txt_left_time").starts_with("00:0"));
    Player::until("the second floor", [] { return net().mCurMapId == "m82102"; }, 50);
    step(1);
    EXPECT_EQ(textOf("txt_floorvalue"), "2层");
    // The attribute counts cleared floors, so it is 1 while he stands on the second.
    EXPECT_EQ(net().getPlayerValue(Const::attr_tower_floor), 1);
    EXPECT_GE(net().mMoney, money + 10000);

    show("Panel_tower");
    tap("btn_challenge");
    EXPECT_EQ(told(), "正在挑战中，不能再次挑战");
}

TEST_F(Tower, WhoIsAboveTheFloorThatATaskAsksForHasDoneIt) {
    for (const int floor : {0, 8}) {
        // The task is taken away first, so that the second pass has it handed out anew, now with 8
        // floors cleared.
        arrangeUnserved(
            R"([["set", "attr_tower_floor", %d], ["remove", "pre.accepttasklist[id=T11001114]"], ["do", "hand out task", "T11001114"]])",
            {floor});
        EXPECT_EQ(net().mTasks["T11001114"]["status"], floor ? Const::TASK_STATE_COMPLETE : Const::TASK_STATE_ACCEPTED);
    }
}

TEST_F(Tower, WhoHasClearedItIsNotSentThereEachDay) {
    serve();
    for (const int cleared : {49, 50}) {
        arrangeUnserved(R"([["set", "attr_tower_floor", %d], ["gm", "gmmidnight"], ["emit", "second"]])", {cleared});
        EXPECT_EQ(bool(TaskControl::getDailyTask("wst")), cleared < 50);
    }
}

TEST_F(Tower, WhoLosesAFloorIsToldSoInTheTown) {
    goTo("m82101");
    Player::until("the fight", [] { return MainRole::_autoFight; });
    tap("btn_tuichu");
    server.run(R"([[1202, {"intValue": 0}], ["go", "m10101"]])");
    Player::until("the town", [] { return net().mCurMapId == "m10101"; });
    step(3);
    EXPECT_EQ(promptText(), "挑战失败，提升实力后再来吧！");
}

TEST_F(Tower, WhoWinsButCantPickUpIsLedOutWithHisLoot) {
    goTo("m82101");
    // The loop leaves the bag too full for the drop that comes a second later, together with the
    // kill.
    arrangeUnserved(R"~([["for", "n in range(1, room)", [["give", "E3000001"]]],
                 ["later", 1, [["emit", "kill", {"templateId": "Mo8210101", "currentX": 24, "currentY": 22}], ["drop", "E3000002"]]]])~");
    serve();
    // He has to be still there after 50 seconds and gone after 65. The loot he could not take then
    // arrives as one more mail.
    step(50);
    EXPECT_EQ(net().mCurMapId, "m82101");
    const size_t mails = server.state()["mail"]["box"].size();
    step(15);
    EXPECT_EQ(net().mCurMapId, "m10101");
    EXPECT_EQ(server.state()["mail"]["box"].size(), mails + 1);
    EXPECT_EQ(net().getPlayerValue(Const::attr_tower_floor), 1);
}

TEST_F(Tower, TheWindowShowsTheGradeOfTheNextFloor) {
    struct Case { int cleared; const char *floor, *marks; };
    for (const Case& c : {Case{0, "1", "dssss"}, {7, "8", "oodss"}, {50, "50", "ooooo"}, {60, "50", "ooooo"}}) {
        net()._setPlayerAtrByOne(Const::attr_tower_floor, c.cleared);
        show("Panel_tower");
        // One letter for each of the five places, read right after "mota_" in the picture's name.
        // With 7 cleared, "oodss" is two floors done, the next one (8) and two still ahead.
        std::string marks;
        for (int at = 1; at <= 5; ++at)
            marks += shown("txt_towerfloor" + std::to_string(at)).parent().get<Image>("img_state").picture().at(std::size("mota_") - 1);
        EXPECT_EQ(marks, c.marks);
        EXPECT_EQ(textOf("font_floor"), c.floor);
        EXPECT_EQ(bool(shown("btn_challenge")), c.cleared < 50);
        press("btn_close");
    }
}

TEST_F(Tower, GoesOnOnceAFloor) {
    goTo("m82103");
    push(S_1201_IdMsg, {{"strValue", "500000"}});
    EXPECT_EQ(textOf("txt_left_time"), "00:01:00");
    tap("btn_tuichu");
    finishPickUp();
    EXPECT_EQ(promptText(), "") << "the question goes";
    step(3);
    // A repeated end of the pick-up must not count as a second one. The request has to be out 4.3
    // seconds after the first event, and the four seconds that follow would show another.
    finishPickUp();
    step(0.3);
    EXPECT_SENT(C_160_IdMsg, {{"strValue", "m82104"}});
    step(4);
    EXPECT_NOT_SENT(C_160_IdMsg);
}

TEST_F(Tower, AFloorAboveTheHundredthHasTwoMinutes) {
    // The first floor poses as the 101st. The message that gives one minute in GoesOnOnceAFloor
    // gives two here, so the limit follows the row.
    GameConfigManager::getGameTower(1).set("num", 101);
    show("Panel_tower");
    EXPECT_EQ(textOf("txt_time"), "120秒");
    tap("btn_challenge");
    awaitOpen("Panel_towertab");
    push(S_1201_IdMsg, {{"strValue", "500000"}});
    EXPECT_EQ(textOf("txt_left_time"), "00:02:00");
}

TEST_F(Tower, TheClimbEndsAtTheTopOrAtTheLevel) {
    // This keeps him from the second floor by his level, while after m82150 there is no next floor
    // at all. In either case he is led out, even if he has closed the prompt.
    GameConfigManager::getGameTower(2).set("challengeLv", 999);
    struct Case { const char *map, *reason; bool isDismissed; };
    for (auto [map, reason, isDismissed] :
         {Case{"m82101", "999级", false}, {"m82150", "后续关卡暂未开放", false}, {"m82101", "999级", true}}) {
        goTo(map);
        finishPickUp();
        finishPickUp();
        EXPECT_NE(promptText().find(reason), std::string::npos);
        if (isDismissed) LayerManager::close("Panel_prompt");
        step(10.5);
        EXPECT_SENT(C_161_IdMsg, {{"strValue", map}});
        EXPECT_EQ(promptText(), "");
    }
}

TEST_F(Tower, DropsArePickedUpByThemselvesFromFloor31) {
    for (auto [map, picks] : {std::pair("m82130", false), {"m82131", true}}) {
        goTo(map);
        arrangeUnserved(R"([["drop", "I2600001", 26, 26]])");
        sent.clear();
        step(0.8);
        EXPECT_EQ(bool(takeSent(322)), picks) << map;
    }
}
