// The supreme wheel, the lucky wheel and the wheels of the artefacts' spirits.
#include "app/manager/activity/ActiveManager.h"
#include "app/myutil/items.h"
#include "engine/input.h"
#include "event_window_test.h"

using namespace Const;

namespace {

// Runs the same promises over three wheels that differ in panel, button, request and answer, and
// then tests what is special to each. A draw has two halves that may arrive in either order: the
// answer, which says where the light lands, and the item change, which the client holds back until
// then. Tests with enter() alone let the server answer; after takeOver() the test answers by
// itself and decides the order. The veteran is logged in before each test.
struct Wheel {
    const char *entry, *panel, *button;
    int request;
    Record drawn, unknown;                         // answers
};

// The second answer of each wheel names a prize that has no place on it, such as index 14 where 4
// is valid.
const Wheel kWheels[] = {
    {"至尊转盘", "Panel_hd_zzzp", "btn_go", C_1749_IntIdMsg, {{"strValue", "5"}}, {{"strValue", "99"}}},
    {"幸运转盘", "Panel_hd_xyzp", "btn_cj", C_1741_NULL, {{"index", 4}}, {{"index", 14}}},
    {"器灵助力", "Panel_hd_sqzl", "btn_start", C_3041_IntIdMsg, {{"intValue", 3}}, {{"intValue", 99}}},
};

class Wheels : public EventWindowTest {
protected:
    void SetUp() override { enterAsVeteran(); }

    // Hands the answers back to the server, so takeOver() has to be called again after each entry.
    // A failed ASSERT leaves this helper alone, and the calling test goes on. The tab is pressed
    // just where the panel has one.
    void enter(const Wheel& wheel) {
        serve();
        Player::tapTopButton(wheel.entry);
        ASSERT_TRUE(isOpen(wheel.panel));
        if (shown("img_tab_2")) press("btn_tab", 2);
    }
    // Sends the item change apart from the draw's answer, so a test can place it before or after.
    void holdPrize() { push(S_308_ItemChangeResp, {{"source", 4}}); }
};

TEST_F(Wheels, ThePrizeReachesTheBagWhenTheLightLands) {
    // The spirits' wheel asks for this recharge; with 2999 it does not turn, as the next test
    // shows.
    server.run(R"([["set", "attr_todayrecharge_gold", 3000]])");
    for (const Wheel& wheel : kWheels) {
        SCOPED_TRACE(wheel.panel);
        enter(wheel);
        press(wheel.button);
        step(2);
        EXPECT_TRUE(isPrizeHeld());
        step(4);
        EXPECT_FALSE(isPrizeHeld());
        // Forgets the first draw's request, so that the check below can be met by the second
        // alone.
        sent.clear();
        press(wheel.button);
        EXPECT_TRUE(takeSent(wheel.request));
        shut(wheel.panel);
        EXPECT_FALSE(isPrizeHeld()) << "closed while it runs";
    }
}

TEST_F(Wheels, ASpiritsWheelTurnsAfterTheRechargeThatItNames) {
    server.run(R"([["set", "attr_todayrecharge_gold", 2999]])");
    enter(kWheels[2]);
    press("btn_start");
    step(4);
    EXPECT_TRUE(server.state()["wheels"]["spirits"]["2"].empty());
}

TEST_F(Wheels, OneDrawIsPaidAtATimeAndItsPrizeAlwaysComesOut) {
    for (const Wheel& wheel : kWheels) {
        SCOPED_TRACE(wheel.panel);
        enter(wheel);
        takeOver();
        tap(wheel.button);
        // The first tap's answer is still out, so this one must send nothing; takeSent removes the
        // one request before the check for another.
        tap(wheel.button);
        ASSERT_TRUE(takeSent(wheel.request));
        EXPECT_NOT_SENT(wheel.request);
        shut(wheel.panel);
        holdPrize();
        // The panel is gone when the answer comes, so no light can land, and the prize has to be
        // let go at once.
        reply(0, wheel.drawn);
        EXPECT_FALSE(isPrizeHeld()) << "answered after closing";

        enter(wheel);
        takeOver();
        tap(wheel.button);
        holdPrize();
        answer(wheel.request, wheel.unknown);
        step(3.5);
        EXPECT_FALSE(isPrizeHeld()) << "not on the wheel";
        if (wheel.request == C_1741_NULL) EXPECT_SENT(C_1740_NULL, {});
        // The item change may also come after the draw has ended. Closing the panel must release
        // such a prize too.
        holdPrize();
        shut(wheel.panel);
        EXPECT_FALSE(isPrizeHeld()) << "told only after the draw";
    }
}

TEST_F(Wheels, TheSupremeDrawAndItsRollExcludeEachOther) {
    enter(kWheels[0]);
    takeOver();
    EXPECT_EQ(wordsOf("txt_cost"), "刷新需要1钻石");
    tap("btn_refresh");
    tap("btn_go");
    step(2.5);
    // The roll is still unanswered, so neither button may send anything. The single answer below
    // uses up the one C_1748_NULL, and no second may be left.
    tap("btn_refresh");
    tap("btn_go");
    step(2.5);
    EXPECT_NOT_SENT(C_1749_IntIdMsg);
    // The two values fill the last two places: prize 14 goes to item_13, while 99 is unknown and
    // leaves item_14 hidden.
    answer(C_1748_NULL, {{"strValue", "14"}, {"strValue2", "99"}});
    EXPECT_NOT_SENT(C_1748_NULL);
    EXPECT_EQ(wordsOf("txt_cost"), "刷新需要10钻石");
    EXPECT_FALSE(shown("item_14"));

    tap("btn_go");
    answer(C_1749_IntIdMsg, {{"strValue", "14"}});
    tap("btn_refresh");
    step(5);
    EXPECT_NOT_SENT(C_1748_NULL);
    // The answer names the prize, not the place. Prize 14 was rolled into item_13, so the light
    // must land there and not on item_14.
    EXPECT_TRUE(shown("item_13").get("img_select").visible());
    EXPECT_TRUE(shown("item_13").get("icon").gray());
}

TEST_F(Wheels, TheLastSupremeDrawPutsTheDotOut) {
    EXPECT_EQ(ActiveManager::getActiveStatus(Activity_Zzzp), Active_CanGet) << "since the login";
    enter(kWheels[0]);
    takeOver();
    ActiveManager::updateActiveStatus(Activity_Zzzp, Active_CanGet, true);
    // One draw is left, so the next answer takes the count to zero, which must put out the dot and
    // close the button.
    push(S_1747_NewZZZhuanPanResp, {{"count", 1}, {"index", 5}});
    EXPECT_EQ(wordsOf("txt_cost"), "刷新需要100钻石");
    EXPECT_TRUE(shown("btn_refresh").touchable()) << "as long as any prize is left";
    tap("btn_go");
    answer(C_1749_IntIdMsg, {{"strValue", "7"}});
    step(4);
    EXPECT_EQ(ActiveManager::getActiveStatus(Activity_Zzzp), Active_NotGet);
    EXPECT_FALSE(shown("btn_go").touchable());
}

TEST_F(Wheels, AnOpenSupremeWheelHasTheDrawsOfARecharge) {
    arrange(R"([["set", "wheels.supreme.left", 0]])");
    enter(kWheels[0]);
    EXPECT_FALSE(shown("btn_go").touchable());
    // The wheel is not opened again; the change has to reach the window that is already up.
    arrange(R"([["set", "wheels.supreme.left", 2], ["set", "attr_todayrecharge_gold", 1000]])");
    EXPECT_EQ(wordsOf("txt_times"), "剩余次数：2");
    EXPECT_TRUE(shown("btn_go").touchable());
}

TEST_F(Wheels, TheLastSupremePrizeEndsTheEventWhateverIsRecharged) {
    // All prizes but one are drawn, so the turns shown are capped at 1 however many the recharge
    // of 2000 rmb would give.
    arrange(R"([["set", "wheels.supreme.left", 1], ["set", "wheels.supreme.drawn", [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 18]],
                ["do", "count recharge", {"rmb": 2000}], ["emit", "recharge", {"goods": {"rmb": 2000}}]])");
    show(kWheels[0].panel);
    EXPECT_EQ(wordsOf("txt_times"), "剩余次数：1") << "a prize is left for each turn";
    tap("btn_go");
    step(8);
    EXPECT_EQ(wordsOf("txt_desc"), "") << "no turn is promised without a prize";
    EXPECT_FALSE(ActiveManager::activeIsOpen(Activity_Zzzp));
}

TEST_F(Wheels, TodaysPointsFillTheLuckyTiersAndTheLastPrizeEndsTheEvent) {
    arrange(R"([["set", "wheels.lucky.drawn", "${range(1, 13)}"], ["set", "attr_shengshou", "3,15,0,0,100,100"]])");
    recharge(1000);
    enter(kWheels[1]);
    // Tier 2 is reached through today's points, though its recharge of 10000 is far off. What is
    // still to be paid follows the recharge: 50000 - 1000 = 49000.
    EXPECT_EQ(textOf("txt_desc_2"), "已达成");
    EXPECT_EQ(textOf("txt_desc_3"), "充值50000钻石可获得120积分");
    EXPECT_EQ(textOf("txt_desc_right"), "再充值49000钻石可获得120积分");
    press("btn_cj");
    step(6);
    EXPECT_FALSE(isOpen("Panel_hd_xyzp"));
    EXPECT_FALSE(ActiveManager::activeIsOpen(Activity_Xyzp));
}

TEST_F(Wheels, AnOpenLuckyWheelHasThePointsOfARecharge) {
    arrange(R"([["set", "attr_shengshou", "0,0,0,0,0,0"]])");
    enter(kWheels[1]);
    EXPECT_EQ(textOf("txt_desc_right"), "再充值1000钻石可获得30积分");
    arrange(R"([["set", "attr_shengshou", "1,0,0,0,30,30"], ["set", "attr_todayrecharge_gold", 1000]])");
    EXPECT_EQ(textOf("txt_desc_1"), "已达成");
    // The next tier stands at 10000, of which 1000 is already paid.
    EXPECT_EQ(textOf("txt_desc_right"), "再充值9000钻石可获得60积分");
}

TEST_F(Wheels, ASpiritsDrawWaitsForItsNewPriceAndSurvivesAnotherTab) {
    enter(kWheels[2]);
    takeOver();
    EXPECT_EQ(wordsOf("txt_cost"), "首次免费");
    tap("check_ani");
    tap("btn_start");
    answer(C_3041_IntIdMsg, {{"intValue", 3}});
    EXPECT_TRUE(shown("img_10").gray());
    // The prize is drawn, but the next price has not been told, so a tap must not start a draw of
    // unknown cost.
    tap("btn_start");
    EXPECT_NOT_SENT(C_3041_IntIdMsg);
    holdPrize();
    answer(C_3040_IntIdMsg, {{"count", 16}});
    EXPECT_FALSE(isPrizeHeld()) << "told only after the draw";
    EXPECT_EQ(wordsOf("txt_cost"), "已获取全部奖励");

    tap("btn_start");
    // The answer to a draw begun on tab 2 arrives while tab 3 is in front. It must free the prize
    // without greying a place on the wheel now shown.
    press("btn_tab", 3);
    holdPrize();
    answer(C_3041_IntIdMsg, {{"intValue", 3}});
    EXPECT_FALSE(isPrizeHeld());
    EXPECT_FALSE(shown("img_15").gray());
}

TEST_F(Wheels, ASpiritsFreeDrawIsNotFollowedByAPaidOneUnderAnImpatientFinger) {
    recharge(50000);
    enter(kWheels[2]);
    // The spot is kept because Input::tap hits the screen there whatever state the button is in,
    // as an impatient finger would.
    const Vec2 button = shown("btn_start").worldBox().centre();
    for (int wheel : {2, 3}) {
        press("btn_tab", wheel);
        EXPECT_EQ(wordsOf("txt_cost"), "首次免费");
        if (wheel == 3) tap("check_ani");
        Input::tap(button);
        EXPECT_TRUE(takeSent(C_3041_IntIdMsg));
        // Taps at every check until the price changes, then once more right after it. None of
        // these taps may buy the paid draw. One wheel runs with check_ani untouched, the other
        // with it tapped.
        Player::until("the next price", [button] {
            Input::tap(button);
            return wordsOf("txt_cost") != "首次免费";
        });
        Input::tap(button);
        EXPECT_NOT_SENT(C_3041_IntIdMsg);
    }
}

TEST_F(Wheels, NoSpiritsDrawIsPaidForBeforeItsPriceShows) {
    enter(kWheels[2]);
    takeOver();
    press("btn_tab", 3);
    // The request for this tab's price is still unanswered, so the tap must be ignored.
    tap("btn_start");
    EXPECT_NOT_SENT(C_3041_IntIdMsg);
    answer(C_3040_IntIdMsg, {{"count", 1}});
    EXPECT_TRUE(says("txt_cost", "/20)"));
}

TEST_F(Wheels, ARefusedRollPutsTheRealPrizesBack) {
    auto prizeIn = [](const char* slot) { return MyUtil::getItemIcon(shown(slot).get("icon")).getItemID(); };
    enter(kWheels[0]);
    takeOver();
    tap("btn_refresh");
    step(2.5);
    // A refusal has to bring back the prizes that stood there before the roll, and the price stays
    // at 1 because no roll took place.
    answer(C_1748_NULL, {}, 1);
    EXPECT_EQ(prizeIn("item_13"), "I2901031");
    EXPECT_EQ(prizeIn("item_14"), "I4304043");
    EXPECT_EQ(wordsOf("txt_cost"), "刷新需要1钻石");
}

TEST_F(Wheels, AnOpenSpiritsWheelFollowsARecharge) {
    enter(kWheels[2]);
    EXPECT_TRUE(shown("txt_need_recharge"));
    recharge(3000);
    EXPECT_FALSE(shown("txt_need_recharge"));
}

TEST_F(Wheels, ASpiritsWheelWaitsForItsArtefact) {
    hearFloatingTexts();
    enter(kWheels[2]);
    takeOver();
    net().mLevel = 599;
    // The tab must say what is lacking and must not ask for the state of that wheel.
    press("btn_tab", 5);
    EXPECT_EQ(told(), "请先激活神器盘古斧");
    EXPECT_NOT_SENT(C_3040_IntIdMsg);
}

}  // namespace
