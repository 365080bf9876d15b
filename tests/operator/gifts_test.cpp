// The pages of gifts and draws, and the events with a window of their own.
#include "app/const/Const.h"
#include "operator/operator_test.h"

namespace {

class OperatorGiftsTest : public OperatorTest {
protected:
    // Both rows have status 1 and can be spun. The last part of "para" lists the outcomes by
    // position from 0: the first row holds 2, 3 and 7, and no field of the wheel in sendTurns
    // carries the 7.
    static Value turns() { return List{Record{{"status", 1}, {"para", "0:100:2-3-7"}}, Record{{"status", 1}, {"para", "0:200:2-3"}}}; }
    // Lays out a wheel of eight fields, 2,3,4,5 twice over, for an event begun a day ago. The
    // winner's name starts with a tag on purpose: the page has to show it as text and not obey it.
    void sendTurns(const char* id) {
        const Value wins = List{Record{{"strValue", "<b>甲,2,200"}}};
        sendContent(id, "29", turns(), {{"desc", begunDaysAgo(1) + "^^^2,3,4,5,2,3,4,5"}, {"rankStr", wins}});
    }
};

TEST_F(OperatorGiftsTest, TheVeteranDrawsTenAndSpinsTheMultiplierWheelAndAReel) {
    enter();
    walkToEvent("35_1");
    EXPECT_TRUE(shown("check_ani").as<CheckBox>().selected());
    press("btn_cj_10");
    EXPECT_FALSE(isPrizeHeld());
    EXPECT_TRUE(shown("node_item", 10));
    press("btn_ok");
    press("btn_go");
    EXPECT_EQ(textOf("txt_label"), "拥有福袋：");
    // Read before the purchase, so that the check does not depend on how many bags the player
    // begins with.
    const int bags = held("I2212011");
    press("btn_buy");
    EXPECT_EQ(textOf("txt_cost"), std::to_string(bags - 3));

    chooseTab("高倍返利");
    press("btn_start");
    step(12);
    EXPECT_TRUE(cell(2, "geren_list"));
    EXPECT_TRUE(cell(4, "quanfu_list"));

    chooseTab("首领礼包");
    press("btn_start");
    EXPECT_TRUE(isPrizeHeld());
    step(30);
    EXPECT_FALSE(isPrizeHeld());
    EXPECT_EQ(wordsOf("txt_count"), "剩余次数：1/3");
    // This second spin is left while its prize is still held. Changing the tab has to let the
    // prize go without the wait that step(30) gave the first one.
    press("btn_start");
    chooseTab("免费钻石");
    EXPECT_FALSE(isPrizeHeld());
    press("btn_get");
    EXPECT_FALSE(shown("btn_get").touchable());
    EXPECT_FALSE(tabHasDot(6));
}

TEST_F(OperatorGiftsTest, AfterTheThirdReelNoDrawClaimsTheRewardBelow) {
    // "3^3" stands for three reels already turned. The fourth row is the reward, at position 3
    // counted from 0, so a press that took the number of turns for a position would claim it.
    openPage("50", List{Record{}, Record{}, Record{}, Record{{"status", 1}}}, {{"tempStr", "3^3"}});
    press("btn_start");
    EXPECT_FALSE(claimSent());
}

TEST_F(OperatorGiftsTest, TheTabsDotGoesWithTheLastSpinThoughItsPageWasLeft) {
    enter();
    show("Panel_qdhd_base", "35_1;29");
    press("btn_start");
    step(12);
    EXPECT_TRUE(tabHasDot(2));
    // The last spin is left before its wheel comes to rest, yet the dot has to go. The first spin
    // ran its full course and left the dot lit, since one more turn remained.
    press("btn_start");
    chooseTab("免费钻石");
    EXPECT_FALSE(tabHasDot(2));
}

TEST_F(OperatorGiftsTest, APrizeThatComesAfterItsWindowHasClosedIsHandedOut) {
    enter();
    for (auto [args, button] : {std::pair{"35_1;52", "btn_cj_1"}, {"35_1;50", "btn_start"}, {"6005;104", "btn_start"}}) {
        show("Panel_qdhd_base", args);
        // No step lies between the click and the closing, so the prize has no window left to be
        // shown in when it comes.
        shown(button).click();
        shut("Panel_qdhd_base");
        EXPECT_FALSE(isPrizeHeld()) << args;
    }
}

TEST_F(OperatorGiftsTest, TheMultiplierWheelTakesOnlyItsOwnOutcomeAndOneThatItHas) {
    enterUnserved();
    openTabs(List{tab("a", "29"), tab("b", "29")});
    sendTurns("a");
    EXPECT_EQ(wordsOf("rich_txt"), "<b>甲获得2倍返利，共200钻石");
    // No spin was asked for yet, so this outcome belongs to something else and must not turn the
    // wheel.
    push(S_1693_IntIdMsg, {{"intValue", 0}});
    step();
    EXPECT_EQ(shown("img_zhuanpan").rotation(), 0);

    press("list_type", 2);
    sendTurns("b");
    // Forgets what was sent so far. Of the two presses below only the first may claim, because the
    // second comes while that claim is unanswered.
    sent.clear();
    press("btn_start");
    press("btn_start");
    EXPECT_SENT(C_1354_Int2Str2Msg, {{"strValue", "b"}, {"intValue", 0}, {"intValue2", 1}});
    answerClaim();
    EXPECT_FALSE(claimSent());
    // Position 2 of the first row's 2-3-7 is the 7, which the wheel lacks. It has no field to stop
    // at, so it stays at 0 and the page asks for its content again.
    push(S_1693_IntIdMsg, {{"intValue", 2}});
    step();
    EXPECT_EQ(shown("img_zhuanpan").rotation(), 0);
    EXPECT_EQ(asked(), "b");
}

TEST_F(OperatorGiftsTest, TheWheelAsksWhatBecameOfASpinThatWasLostWithTheLine) {
    enterUnserved();
    openTabs(List{tab("a", "29")});
    sendTurns("a");
    sent.clear();
    press("btn_start");
    EXPECT_TRUE(claimSent());
    // The claim went out, but its outcome can no longer arrive over the broken line. The page has
    // to ask the server how things stand instead of waiting on.
    net().disconnect(true);
    push(S_48_NULL);
    EXPECT_EQ(asked(), "a");
}

TEST_F(OperatorGiftsTest, AReelRollsToItsFirstSymbolWhereTheServerLeavesOutTheZero) {
    const Value symbol = items("I2600001")[1];
    const Value reel = Record{{"itemList", List{symbol, symbol, symbol}}, {"spare1", ""}};
    openPage("50", List{reel, reel, reel}, {{"tempStr", "0^1"}});
    press("btn_start");
    answerClaim();
    const float before = shown("panel_1").get("item_1").y();
    // A message without "intValue" means 0, the first symbol. The height was read before it, so
    // any movement proves that the reel took the message as an outcome.
    push(S_1693_IntIdMsg, Record{});
    step(1);
    EXPECT_NE(shown("panel_1").get("item_1").y(), before);
}

TEST_F(OperatorGiftsTest, AtTheEventsEndOnlySomeWindowsClose) {
    enterUnserved();
    auto endSoon = [this](const char* id) {
        // The end lies 2000 ahead in server time, and the step that follows passes it while the
        // window is open.
        sendContent(id, "29", turns(), {{"desc", "0#" + numberText(net().getServerTime() + 2000)}});
        step(4);
    };
    for (auto [window, closes] :
         {std::pair{"Panel_yyhd_aefg", true}, {"Panel_yyhd_fxgz", true}, {"Panel_yyhd_gbfl", true}, {"Panel_yyhd_hwzl", false}}) {
        open(window, {{"tab", 77}});
        EXPECT_EQ(asked(), "77");
        endSoon("77");
        // Open and closing must differ: a window marked true has to be gone by now, one marked
        // false has to be there still.
        EXPECT_NE(isOpen(window), closes) << window;
    }
    openTabs(List{tab("a", "29")});
    endSoon("a");
    EXPECT_TRUE(shown("img_zhuanpan"));
}

TEST_F(OperatorGiftsTest, TheEventsPictureFillsItsPlaceInTheWindow) {
    enterUnserved();
    for (const char* window : {"Panel_yyhd_aefg", "Panel_yyhd_fxgz", "Panel_yyhd_gbfl", "Panel_yyhd_hwzl"}) {
        const Node widget = open(window, {{"tab", 77}}).widget;
        sendContent("77", "29", turns(), {{"imgId", "poster"}});
        const Node ground = widget.get("bg"), place = ground.parent();
        // Were the picture laid straight into the window, filling its parent would mean covering
        // the whole window, so the parent has to be a place of its own.
        EXPECT_NE(place, widget) << window;
        EXPECT_EQ(ground.box(), (Rect{0, 0, place.width(), place.height()})) << window;
        shut(window);
    }
}

TEST_F(OperatorGiftsTest, TheVeteranBuysTheGiftActivatesAPrivilegeAndWalksThePath) {
    enter();
    walkToEvent("8007");
    press("btn_buy");
    press("btn_buy");
    EXPECT_TRUE(shown("img_get"));
    press("btn_close");

    walkToEvent("8013");
    press(cell(2, "list_view").get("btn"));
    EXPECT_EQ(textOf("txt_tequan_num"), "2/5");
    // The fifth privilege cannot be activated yet, so its button opens a description instead of
    // raising the 2/5.
    press(cell(5, "list_view").get("btn"));
    EXPECT_TRUE(isOpen("Panel_sys_desc"));
    LayerManager::close("Panel_sys_desc");
    LayerManager::close("Panel_yyhd_fxgz");

    walkToEvent("8005");
    for (int earned = 0; earned < 3; ++earned) press("btn_go");      // the last by buying the gift
    EXPECT_TRUE(cell(7, "panel_item").get("img_select").visible());
    EXPECT_FALSE(shown("btn_go").touchable());
    EXPECT_FALSE(shown("btn_get").touchable());
}

TEST_F(OperatorGiftsTest, ThePathsRestIsClaimedOnceTheTotalIsReached) {
    enter();
    // Sets the total on the server behind the client's back. The client learns of it only when its
    // round of the events comes by, hence the long step before the status is read.
    server.run(R"([["set", "operator.pages['8005'].rows[1].count", 5], ["set", "operator.pages['8005'].rows[1].timeStamp", 648]])");
    step(40);                                      // each event is looked at in turn
    EXPECT_EQ(ActiveManager::getActiveStatus("8005"), Const::Active_CanGet);
    walkToEvent("8005");
    press("btn_get");
    EXPECT_TRUE(cell(29, "panel_item").get("img_get").visible());
    EXPECT_FALSE(shown("btn_get").touchable());
    // The claim changes the page at once, but the event's status follows only after another round.
    step(40);
    EXPECT_EQ(ActiveManager::getActiveStatus("8005"), Const::Active_NotGet);
}

TEST_F(OperatorGiftsTest, TheHuntsPageLeavesItsWindowForTheHunt) {
    enter();
    walkToEvent("35_1");
    chooseTab("限时寻宝");
    press("btn_get");
    EXPECT_FALSE(isOpen("Panel_qdhd_base"));
    EXPECT_TRUE(isOpen("Panel_xunbao_base"));
}

TEST_F(OperatorGiftsTest, AClosedHuntKeepsItsShowcase) {
    openPage("58", List{Record{{"itemList", items("I2600001")}}});
    // The second content has a row without goods, which closes the hunt. The name from the first
    // content has to stay on the page.
    sendContent("a", "58", List{Record{}});
    EXPECT_EQ(told(), "活动入口已关闭");
    EXPECT_EQ(textOf("txt_name"), "强化石");
}

TEST_F(OperatorGiftsTest, WhoNamesNoInviterIsAskedForOne) {
    enter();
    walkToEvent("34_1");
    play("确认邀请人");
    EXPECT_EQ(told(), "请填写邀请您回来的玩家");
}

}  // namespace
