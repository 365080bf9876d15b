// The treasure bowl, the perks of today's recharge, the Sunday welfare and the limited tasks.
#include "app/AppUtil.h"
#include "app/control/task/TaskControl.h"
#include "app/myutil/items.h"
#include "core/clock.h"
#include "event_window_test.h"

using namespace Const;

namespace {

// Each test starts as the veteran in the served game; those that call takeOver answer the client's
// requests themselves from there on.
class Perks : public EventWindowTest {
protected:
    void SetUp() override { enterAsVeteran(); }
    static Node task(int number, const char* part) { return shown("item_model_" + std::to_string(number)).get(part); }
};

TEST_F(Perks, TheBowlIsBoughtAndItsClaimCountsAfterClosing) {
    Player::tapTopButton("聚宝盆");
    EXPECT_TRUE(shown("txt_time_tips"));
    press("btn_touzi");
    EXPECT_FALSE(shown("btn_touzi"));
    EXPECT_EQ(net().mKfJbpPoint, 0) << "it takes an hour online";
    // One second short of an hour online, so the two seconds below cross 3600 and bring the point
    // without an hour of waiting.
    server.run(R"([["set", "week.online", 3599]])");
    step(2);
    EXPECT_EQ(net().mKfJbpPoint, 1);
    shut("Panel_hd_kfjbp");
    show("Panel_hd_kfjbp");
    EXPECT_EQ(textOf("txt_time"), "今日在线：60:00/60:00");
    takeOver();
    press(in("list", 1, "btn_get"));
    // The claim is still unanswered when the panel closes. Its answer must take the point away all
    // the same, or the bowl would go on offering it.
    shut("Panel_hd_kfjbp");
    answer(C_3066_IntStrMsg);
    EXPECT_EQ(net().mKfJbpPoint, 0);
}

TEST_F(Perks, TheBowlAsksAgainAtTheTargetAndEndsWithItsState) {
    show("Panel_hd_kfjbp");
    takeOver();
    setValues({{attr_kfjbp_status, 1}});
    // The count is the time online in milliseconds, five seconds short of the hour. After four
    // seconds the panel must not ask yet; after seven it has asked once more by itself.
    push(S_3065_RandomItemlowResp, {{"count", 3'595'000}, {"list", List{Record{{"intValue", 0}}}}});
    step(4);
    EXPECT_NOT_SENT(C_3065_IdMsg);
    step(3);
    EXPECT_SENT(C_3065_IdMsg, {{"strValue", "kf_zcjb"}});
    setValues({{attr_kfjbp_status, -1}});
    EXPECT_FALSE(isOpen("Panel_hd_kfjbp"));
    EXPECT_FALSE(hasEntry("so_249"));
}

// Type 0 closes the sale and takes the button away. A status of 1, which stands for a bowl that
// was paid for, has to bring it back, as there is still something to claim.
TEST_F(Perks, ABowlWhosePaymentOutlastsItsSaleHasItsButton) {
    push(S_1002_HuodongOpenOrCloseResp, {{"list", List{Record{{"id", Activity_kf_jbp}, {"type", 0}}}}});
    EXPECT_FALSE(hasEntry("so_249"));
    setValues({{attr_kfjbp_status, 1}});
    EXPECT_TRUE(hasEntry("so_249"));
}

// Both offers need 5000 recharged today, and 4999 does not do. Taking the welfare closes its panel
// and removes its button.
TEST_F(Perks, TodaysRechargeUnlocksTheWorkStartWelfareAndTheBuff) {
    recharge(4999);
    Player::tapTopButton("开工福利");
    EXPECT_FALSE(shown("btn_received").touchable());
    recharge(5000);
    press("btn_received");
    EXPECT_FALSE(isOpen("Panel_hd_kgfl"));
    EXPECT_FALSE(hasEntry("so_215"));

    // Back to nothing recharged, so the buff's panel has to follow the new amount while it is
    // open.
    recharge(0);
    Player::tapTopButton("省钻秘笈");
    recharge(5000);
    EXPECT_EQ(wordsOf("txt_cost"), "今日还需充值0钻石");
    listen(EVENT_SZMJ_UPDATE);
    press("btn_get");
    EXPECT_EQ(events.size(), 1u);
    EXPECT_TRUE(shown("txt_get"));
    EXPECT_FALSE(shown("btn_get"));
}

// The dot has to last as long as a cut is left: it is there before each of the five and gone after
// the last.
TEST_F(Perks, ARechargeLightsWhatItBringsUntilThatIsTaken) {
    constexpr int kDearestGoods = 10006;
    step(1);
    press("btn_more");
    EXPECT_FALSE(hasDot("开工福利"));
    net().sendPbMsg(C_3004_Int2IdMsg, {{"intValue", kDearestGoods}});
    step(2);
    EXPECT_TRUE(hasDot("开工福利"));
    EXPECT_TRUE(hasDot("充值钜惠"));
    for (int cut = 0; cut < 5; ++cut) {
        EXPECT_TRUE(hasDot("充值钜惠")) << cut;
        Player::tapTopButton("充值钜惠");
        press("砍一刀");
        shut("Panel_paydown");
        // The button may be folded away again after the panel closes, and then it has to be
        // unfolded before its dot can be checked.
        if (!shown("充值钜惠")) press("btn_more");
    }
    EXPECT_FALSE(hasDot("充值钜惠"));
}

TEST_F(Perks, DiamondsAreSavedUntilTheDayEnds) {
    show("Panel_hd_szmj");
    EXPECT_TRUE(shown("btn_get"));
    // The buff gets two seconds to live while the panel is open, and the panel must show it at
    // once. After three seconds it has run out, and the offer is back.
    arrange(R"([["set", "perks.savesUntil", "${now + 2000}"], ["do", "save diamonds"]])");
    EXPECT_TRUE(shown("txt_get")) << "whenever the buff comes";
    shut("Panel_hd_szmj");
    step(3);
    show("Panel_hd_szmj");
    EXPECT_TRUE(shown("btn_get"));
}

TEST_F(Perks, AMissedDayIsBoughtAndDaysThatTheServerLeavesOutStay) {
    const int today = AppUtil::getWeek(net().getServerTimeSecond());
    // Day 1 has to lie in the past, to be bought as missed, and day 7 in the future. The test
    // therefore cannot run on the first or the last day of the week.
    ASSERT_TRUE(today > 1 && today < 7);
    Player::tapTopButton("周日福利");
    EXPECT_FALSE(shown("btn_go"));
    EXPECT_EQ(writtenIn(in("list_hd", 1, "txt_con")), "?\n?\n?");
    EXPECT_EQ(writtenIn(in("list_hd", 1, "txt_cost")), "50钻石");
    press(in("list_hd", 1, "btn_get"));
    EXPECT_SENT(C_2102_IdMsg, {{"strValue", "swt0"}});
    EXPECT_TRUE(in("list_hd", 1, "img_received").visible());

    // The ids count from swt0, so swt6 is the seventh cell. An id that matches no day is passed
    // over, and today, which the answer leaves out, keeps its state and its item.
    const List days{Record{{"strValue", "none"}}, Record{{"strValue", "swt6"}, {"intValue", 1}, {"strValue2", "I2600001"}}};
    push(S_2101_SundayWelfareResp, {{"list", days}});
    EXPECT_TRUE(in("list_hd", 7, "btn_get").touchable());
    EXPECT_FALSE(in("list_hd", today, "btn_get").touchable());
    EXPECT_EQ(MyUtil::getItemIcon(in("list_hd", today, "img_icon")).getItemID(), "I2300001");
}

TEST_F(Perks, ABeginnerCanDoWhatHisPaidWeekAsksFor) {
    constexpr int kBeginner = 50;
    const Value state = server.state();
    // With an empty table the loop below would pass without having checked anything.
    EXPECT_FALSE(state["perks"]["wanted"].empty());
    for (const auto& [day, wanted] : state["perks"]["wanted"].fields())
        EXPECT_LE(state["week"]["opens"][wanted[1]].i(), kBeginner) << day.text();
}

// The task in cell 3 can be claimed at once; the others are counted up to their goal first. Once
// all are claimed, the final reward, which is a task too, can be taken.
TEST_F(Perks, TheLimitedTasksEndWithTheirFinalReward) {
    Player::tapTopButton("限时挑战");
    EXPECT_EQ(writtenIn(task(2, "txt_num")), "<font color='#FF0000'>6/10</font>");
    press(task(3, "btn_go"));
    EXPECT_TRUE(task(3, "img_get").visible());
    EXPECT_FALSE(TaskControl::hasTask("TltimeT2003"));

    for (int number : {2, 4, 5, 6}) {
        // Checked before each claim: this image stays as long as a task is still open.
        EXPECT_TRUE(shown("img_zjfb"));
        arrange(R"([["do", "count task", {"id": "TltimeT200%s", "count": 99, "goal": 99}]])", {number});
        press(task(number, "btn_go"));
    }
    EXPECT_TRUE(hasDot("btn_get"));
    takeOver();
    tap("btn_get");
    shut("Panel_hd_fbjh");
    answer(C_738_IdMsg);
    EXPECT_FALSE(TaskControl::hasTask("TltimeT2007")) << "granted after closing";
    EXPECT_FALSE(hasEntry("so_2004"));
}

TEST_F(Perks, ARefusedFirstQueryClosesTheLimitedTasks) {
    takeOver();
    show("Panel_hd_fbjh");
    EXPECT_FALSE(shown("item_model_1"));
    answer(C_737_IntIdMsg, {}, 1);
    EXPECT_FALSE(isOpen("Panel_hd_fbjh"));
}

TEST_F(Perks, TheWeekIsActivatedBeforeAnyDayCanBeHad) {
    arrange(R"([["set", "player.sundayWelfare", 0]])");
    // The client got its own copy on entering, so changing the server's state alone would leave
    // the panel with the old value.
    net().sundayWelfare = 0;
    show("Panel_hd_zrfl");
    EXPECT_FALSE(in("list_hd", 1, "btn_get").touchable());
    EXPECT_EQ(writtenIn(shown("lay_activate").get("txt_cost")), "100钻石激活");
    press("btn_go");
    EXPECT_FALSE(shown("btn_go"));
    EXPECT_TRUE(in("list_hd", 1, "btn_get").touchable());
}

// It is Wednesday, and the stored day is set back to Tuesday with Tuesday's goal reached. The two
// seconds let the server change the day. Monday then has a price as a missed day, while Tuesday is
// claimed without spending diamonds.
TEST_F(Perks, ADayThatWasDoneIsClaimedForNothingLater) {
    constexpr double kWednesday = 1'700'640'000;
    Clock::setManual(Clock::now(), kWednesday);
    arrange(R"~([["set", "week.goals", {"T10080004": 10}], ["set", "calendar.day", "${today - 86400000}"]])~");
    step(2);
    show("Panel_hd_zrfl");
    EXPECT_TRUE(in("list_hd", 1, "txt_cost").visible()) << "Monday's was missed";
    const double diamonds = net().getDiamond();
    press(in("list_hd", 2, "btn_get"));
    EXPECT_TRUE(in("list_hd", 2, "img_received").visible());
    EXPECT_EQ(net().getDiamond(), diamonds);
}

}  // namespace
