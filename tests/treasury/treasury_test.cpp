// The artefact treasury: its chain of tasks and the flash sale.
#include "app/control/task/TaskControl.h"
#include "app/myutil/items.h"
#include "event_window_test.h"

using namespace Const;

namespace {

// Each test starts as a veteran on the served game. Those that need to time the answers themselves
// call takeOver() later on.
class Treasury : public EventWindowTest {
protected:
    void SetUp() override { enterAsVeteran(); }
    // The reward is claimed by pressing its icon, which sits inside the node of the task.
    static void tapReward(int task) { press(MyUtil::getItemIcon(shown("node_" + std::to_string(task)).get("icon_bg"))); }
};

// Walks the chain on the served game: a finished task has to be claimed before the next can be
// bought, buying costs 300 diamonds, and midnight starts the chain afresh.
TEST_F(Treasury, TasksAreClaimedAndFinishedAtOnce) {
    hearFloatingTexts();
    Player::tapTopButton("法宝宝库");
    EXPECT_TRUE(hasDot("btn_1"));
    press("btn_get");
    EXPECT_EQ(told(), "任务已完成，请先领取奖励");
    EXPECT_NOT_SENT(C_3024_IntStrMsg);

    tapReward(3);
    EXPECT_SENT(C_3024_IntStrMsg, {{"strValue", "T10340003"}, {"intValue", 0}});
    EXPECT_TRUE(shown("node_3").get("img_get").visible());
    EXPECT_FALSE(hasDot("btn_1"));

    const double diamonds = net().getDiamond();
    press("btn_get");
    EXPECT_EQ(promptText(), "是否花费300钻石立即完成“击杀2阶以上首领”？");
    confirm();
    step(0.5);
    EXPECT_EQ(net().getDiamond(), diamonds - 300);
    EXPECT_TRUE(hasDot("btn_1"));
    tapReward(4);
    EXPECT_TRUE(TaskControl::hasFinishTask("T10340004"));

    server.run(R"([["do", "gmmidnight"]])");
    step(2);
    EXPECT_FALSE(TaskControl::hasFinishTask("T10340004")) << "each day has a chain of its own";
    EXPECT_EQ(TaskControl::getTaskById("T10340003")["status"], Const::TASK_STATE_ACCEPTED);
    EXPECT_FALSE(shown("node_3").get("img_get").visible());
}

// The question was asked when the task was still open, so its state has to be looked at again on
// confirming, or the player would pay for nothing.
TEST_F(Treasury, ATaskThatIsCompletedWhileTheQuestionStandsIsNotPaidFor) {
    Player::tapTopButton("法宝宝库");
    tapReward(3);
    press("btn_get");
    TaskControl::getTaskById("T10340004").set("status", TASK_STATE_COMPLETE);
    net().dispatchEvent(EVENT_TASK_ZZBK_CHANGE);
    // The claim of the third task used the same message. Without clearing it, the last check would
    // find that one.
    sent.clear();
    confirm();
    EXPECT_NOT_SENT(C_3024_IntStrMsg);
}

TEST_F(Treasury, AClaimedTaskMakesWayForTheNextThoughItEndsOnlyAfterTheAnswer) {
    Player::tapTopButton("法宝宝库");
    takeOver();
    tapReward(3);
    answer(C_3024_IntStrMsg, {{"strValue", "T10340003"}});
    // The end of the task comes after the answer to the claim. The board must move on to the
    // fourth task, as the text of the prompt shows.
    push(S_702_FinishTaskResp, {{"id", "T10340003"}});
    EXPECT_FALSE(hasDot("btn_1"));
    press("btn_get");
    EXPECT_EQ(promptText(), "是否花费300钻石立即完成“击杀2阶以上首领”？");
}

TEST_F(Treasury, AnOpenBoardShowsTheNewDaysChainThoughItComesAfterMidnight) {
    Player::tapTopButton("法宝宝库");
    tapReward(3);
    EXPECT_TRUE(shown("node_3").get("img_get").visible());
    takeOver();
    push(S_3003_updatePlayerAttr, {{"list", List{Record{{"intValue", 7}}}}});
    // The claimed task comes back as accepted while the board is open, so its mark has to go
    // without the window being opened again.
    push(S_709_SysteAcceptTaskResp, {{"id", "T10340003"}, {"status", TASK_STATE_ACCEPTED}});
    EXPECT_FALSE(shown("node_3").get("img_get").visible());
}

TEST_F(Treasury, ItsWindowClosesWithTheEvent) {
    Player::tapTopButton("法宝宝库");
    // Both events must end at this midnight. While one of them lasts there is still a page to
    // show.
    server.run(
        R"([["set", "activity.announced.kf_zzbk", "${day - 1}"], ["set", "activity.announced.miaosha", "${day - 1}"], ["do", "gmmidnight"]])");
    step(2);
    EXPECT_FALSE(isOpen("Panel_fabaobaoku_base"));
}

TEST_F(Treasury, TheSaleOpensWithTodaysRechargeAndSeenGoodsLoseTheirDot) {
    show("Panel_fabaobaoku_base", {{"tab", 2}});
    EXPECT_FALSE(shown("btn_4")) << "its page has no goods";
    EXPECT_EQ(textOf("txt_cost"), "今日还需充值1000钻石");
    EXPECT_FALSE(in("list", 1, "btn_buy").touchable());

    // The recharge of 6800 is above the 1000 that were missing, so the goods can now be bought.
    arrange(R"([["set", "attr_todayrecharge_rmb", 6800], ["set", "attr_todayrecharge_gold", 6800]])");
    EXPECT_FALSE(hasDot("btn_2"));
    EXPECT_TRUE(hasDot("btn_3"));
    const int before = held("I4302019");
    press(in("list", 1, "btn_buy"));
    EXPECT_SENT(C_2110_Str2Msg, {{"strValue", "miaosha"}, {"strValue2", "msI4302019_1"}});
    EXPECT_EQ(held("I4302019"), before + 1);
    EXPECT_EQ(writtenIn(in("list", 1, "txt_limit")), "限购：<font color='#FF0000'>1/1</font>");
    // The button stays usable at 1/1.
    EXPECT_TRUE(in("list", 1, "btn_buy").touchable()) << "the server refuses";

    press("豪华秒杀");
    EXPECT_EQ(writtenIn(in("list", 1, "txt_name")), "秒杀礼包·金");
    press("疯狂秒杀");
    // Having been looked at is enough to take the dot away; nothing was bought on this page.
    EXPECT_FALSE(hasDot("btn_3"));

    // Ends the sale alone, so the window has to stay with the page of the tasks.
    arrange(R"([["do", "gmactivityend", ["miaosha"]]])");
    EXPECT_TRUE(isOpen("Panel_hd_zzbk"));
}

}  // namespace
