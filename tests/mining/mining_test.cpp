/*
 * Covers mining from the walk to the foreman up to plundering other miners. Some tests play
 * against the practice server and compare its state and the bag before and after; others hand the
 * panel written replies, so that they can choose counts, levels and the order of messages. The
 * daily task runs alongside: its status follows the replies about the dig, and several tests read
 * both.
 */
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/myutil/commands.h"
#include "engine/input.h"
#include "play_test.h"

using Mining = PlayTest;

TEST_F(Mining, FromTheCityToTheOreInTheBag) {
    MyUtil::clickTaskAction(List{"flynpc", "N1010138"});
    awaitOpen("Panel_npcfun");
    tap("btn_into");
    awaitOpen("Panel_kuangchang");
    play("btn_level_up");
    EXPECT_TRUE(shown("item_2").get("img_light").visible());
    play("btn_start");
    EXPECT_FALSE(shown("btn_start"));
    EXPECT_EQ(TaskControl::getDailyTask(Const::TASK_WAKUANG)["status"], Const::TASK_STATE_ACCEPTED);
    // Taken after the start and before the claim, so that the 30 stones gained are those of this
    // dig alone.
    int stones = held("I2600001");
    Player::until("the dig's end", [] { return bool(shown("btn_ok")); }, 65);
    press("btn_ok");
    EXPECT_EQ(held("I2600001"), stones + 30);
    EXPECT_EQ(textOf("txt_wk_times"), "剩余挖矿次数：2");
    EXPECT_NE(TaskControl::getDailyTask(Const::TASK_WAKUANG)["status"], Const::TASK_STATE_ACCEPTED);
}

TEST_F(Mining, ATryNeedsALevelToGainADigAndItsItem) {
    hold("I2207001", 0);
    show("Panel_kuangchang");
    push(S_1419_Int3StrMsg, {{"strValue", "0"}, {"intValue3", 0}});
    struct Case { int level, digs; const char* told; };
    // The first two cases are refused with a message: level 4 is already the top, and at level 1
    // no dig is left. The third passes both checks and says nothing, but the item is missing, so
    // it ends in an offer to buy.
    for (const Case& c : {Case{4, 1, "已提升到顶级矿工"}, {1, 0, "剩余挖矿次数不足"}, {1, 1, ""}}) {
        net()._setPlayerAtrByOne(Const::attr_mine_quality, c.level);
        net()._setPlayerAtrByOne(Const::attr_count_wakuang, c.digs);
        // Called for its effect: it takes away what was told earlier, so that the next call
        // returns what the tap caused.
        told();
        tap("btn_level_up");
        EXPECT_EQ(told(), c.told);
        EXPECT_NOT_SENT(C_1411_IntIdMsg);
    }
    EXPECT_TRUE(wishToBuy().starts_with("I2207001"));
    shut("Panel_buy_batch");
    tap("check_buy");
    tap("btn_level_up");
    // The ticked box puts 1 into the request, here and again below while a free try is left.
    // Without the tick, as in the next test, a tap sends 0.
    EXPECT_SENT(C_1411_IntIdMsg, {{"intValue", 1}});
    reply(0, {{"intValue", 0}});
    EXPECT_EQ(told(), "矿工品质没有变化，再试一次吧");
    // Leaves a single free try. The first tap uses it up, so the one that follows at once would be
    // the first to cost something.
    push(S_1419_Int3StrMsg, {{"strValue", "0"}, {"intValue3", 1}});
    tap("btn_level_up");
    EXPECT_SENT(C_1411_IntIdMsg, {{"intValue", 1}});
    reply(0, {{"intValue", 0}});
    Input::tap(shown("btn_level_up").worldBox().centre());
    EXPECT_NOT_SENT(C_1411_IntIdMsg) << "the second half of a double tap pays for nothing";
}

TEST_F(Mining, ANewDaysFreeTriesAreNotBought) {
    hold("I2207001", 0);
    show("Panel_kuangchang");
    answer(C_1419_NULL, {{"strValue", "0"}, {"intValue3", 0}});
    push(S_29_IdMsg, {{"strValue", numberText(net().getServerTime())}});
    // The new server time makes the panel ask again, and the free tries go from 0 to 2. Had it
    // kept the old 0, the tap would offer the item for sale.
    answer(C_1419_NULL, {{"strValue", "0"}, {"intValue3", 2}});
    tap("btn_level_up");
    EXPECT_SENT(C_1411_IntIdMsg, {{"intValue", 0}});
    EXPECT_EQ(wishToBuy(), "");
}

TEST_F(Mining, AClaimRenewsTheDailyEntryAlsoWhenTheWindowIsClosedAtOnce) {
    const auto status = [] { return TaskControl::getDailyTask(Const::TASK_WAKUANG)["status"]; };
    serve(false);
    TaskControl::addTaskByType(Const::TASK_WAKUANG, Const::TASK_STATE_ACCEPTED, 1);
    show("Panel_kuangchang");
    answer(C_1419_NULL, {{"strValue", "1"}});
    EXPECT_EQ(status(), Const::TASK_STATE_COMPLETE);
    tap("btn_ok");
    // The window is gone before the claim is answered, so the request for the new state and the
    // renewal of the task cannot depend on the panel.
    shut("Panel_kuangchang");
    answer(C_1416_NULL);
    answer(C_1419_NULL, {{"strValue", "0"}});
    EXPECT_EQ(status(), Const::TASK_STATE_CAN_ACCEPT);
}

TEST_F(Mining, RecordsEscapeNamesAndSkipUnknownMiners) {
    goTo("m81102");
    goTo("m81101");
    auto record = [](const char* id, int level, int takenBack) {
        return Record{{"id", id}, {"robId", "r9"}, {"robName", "yy_s2.<u>贼"}, {"minerLv", level}, {"duohui", takenBack}};
    };
    // Level 9 belongs to no known miner, so record "a" is left out and two rows remain. Row 1 is
    // then "b", already taken back and not touchable, and row 2 is "c".
    push(S_1415_MiningRecordsResp, {{"list", List{record("a", 9, 0), record("b", 2, 1), record("c", 4, 0)}}});
    step(0.5);
    ASSERT_EQ(rowsOf("list"), 2);
    EXPECT_EQ(rowOf("list", 1).get<RichText>("txt_player").markup().find("<u>"), std::string::npos);
    EXPECT_FALSE(rowOf("list", 1).get("btn_get_back").touchable());
    tap("btn_get_back", 2);
    EXPECT_SENT(C_1413_IdMsg, {{"strValue", "c"}});
    EXPECT_FALSE(isOpen("Panel_kuangchang_ld"));
}

TEST_F(Mining, APlunderLeadsIntoAMineWhoseCountRunsOn) {
    goTo("m81102");
    goTo("m81101");
    serve();
    tap("btn_list");
    awaitOpen("Panel_kuangchang_list");
    tap("btn", 1);
    awaitOpen("Panel_kuangchang_mine_tab");
    step(5);
    goTo("m81103");
    // Compares as text, which agrees with the order of the times because hours, minutes and
    // seconds have fixed widths. The 5 seconds spent before the move have to be missing from the
    // count.
    EXPECT_LT(textOf("txt_left_time"), "00:02:55");
}

TEST_F(Mining, EachPlunderFindsItsGuardianAndIsRecordedWhenItIsWon) {
    goTo("m81101");
    // The first visit to "r2" is left without a win and adds no record, since stays is added as 0.
    // The same miner can then be raided again, and each win adds 1.
    for (const auto& [miner, stays] : {std::pair{"r2", false}, {"r2", true}, {"r5", true}}) {
        const int stones = held("I2600001");
        const size_t records = server.state()["mining"]["records"].size();
        serve();
        net().sendPbMsg(C_1412_IdMsg, {{"strValue", miner}});
        awaitOpen("Panel_kuangchang_mine_tab");
        if (stays) {
            MainRole::startAutoFight();
            Player::until("the guardian's fall", [this] { return server.state()["mining"]["raid"].empty(); }, 90);
            EXPECT_GT(held("I2600001"), stones);
        }
        goTo("m81101");
        EXPECT_EQ(server.state()["mining"]["records"].size(), records + stays);
    }
}
