// Demon forms and their appearances.
#include "app/manager/config/companions.h"
#include "app/myutil/effects.h"
#include "engine/input.h"
#include "practice/ways.h"
#include "with_items.h"

namespace {

class DemonForms : public WithItems {
protected:
    // Writes the state straight into the client, with no request. Level and progress have the same
    // fields as the answers to C_3361 below.
    static void setForm(int type, int level, int exp = 0) { net().setRuMoInfo(type, {{"intValue", level}, {"intValue2", exp}}); }
    static int formOnMap() { return net().mainGhost.NetAttr(Const::attr_rumo_res).i(); }
};

TEST_F(DemonForms, AFormIsActivatedRaisedAndShownAndThenAnAppearance) {
    enterAsVeteran();
    Player::tapFunctionButton("so_348");
    play("btn_7");
    play("item_2");
    play("btn_active");
    play("btn_up_auto");
    // The automatic run needs time to reach level 2. Then it must have stopped there with the
    // second star lit and the third one gray.
    step(2);
    EXPECT_EQ(net().getRuMoInfo(2)["level"], 2);
    EXPECT_TRUE(shown("btn_up_auto"));
    EXPECT_FALSE(shown("img_star_2").gray());
    EXPECT_TRUE(shown("img_star_3").gray());
    play("check_huanhua");
    // The form is at level 2, but its look is compared with the row of level 1.
    EXPECT_EQ(formOnMap(), GameConfigManager::getGameRuMoCfgByTypeLv(2, 1)["resId"].i());

    EXPECT_TRUE(hasDot("btn_huanhua"));
    play("btn_huanhua");
    play("btn_level");
    EXPECT_EQ(textOf("txt_status"), "已激活");
    play("check_se");
    EXPECT_EQ(formOnMap(), GameConfigManager::getGameRuMoCfgByTypeLv(7, 1)["resId"].i());
    shut("Panel_rumo_huanhua");
    // One look is worn at a time: choosing the appearance has replaced the form on the map, so the
    // form's box must have lost its tick.
    EXPECT_FALSE(ticked("check_huanhua"));
    EXPECT_FALSE(hasDot("btn_huanhua"));
}

TEST_F(DemonForms, TheFirstFormCostsDiamonds) {
    enter();
    open("Panel_rumo");
    EXPECT_TRUE(says("txt_active_cost", "8888钻石"));
    EXPECT_FALSE(shown("txt_active_cost").touchable());
    EXPECT_FALSE(MyUtil::hasBinEffect(shown("btn_active")));
}

TEST_F(DemonForms, ARestartedRunSpendsNoBreakthroughItem) {
    enter();
    // There are plenty of items in the bag, so a run that stops does not stop for want of them.
    put(0, "I52400001", 99);
    setForm(1, 10, 150);
    open("Panel_rumo");
    EXPECT_EQ(shown("panel_bar").as<ProgressBar>().percent(), 100);
    tap("btn_up_auto");
    EXPECT_SENT(C_3361_IntIdMsg, {{"intValue", 1}});
    // The run is stopped and started again while its first request is still open. The answer then
    // brings level 11, where a break-through is due, and neither start may go on to send it.
    tap("btn_stop_auto");
    tap("btn_up_auto");
    reply(0, {{"intValue", 11}, {"intValue2", 0}});
    EXPECT_NOT_SENT(C_3361_IntIdMsg);
    EXPECT_EQ(wordsOn("img_words"), "突破");
}

TEST_F(DemonForms, QuickTapsFeedAndDoNotBreakThrough) {
    enter();
    setForm(1, 10);
    open("Panel_rumo");
    step(1);
    // The place is measured before the answer, because the answer changes the buttons. The
    // break-through button then covers the same spot, so a player who taps on quickly would hit
    // it.
    const Rect button = shown("btn_up").worldBox();
    const Vec2 place{button.x + button.w - 20, button.centre().y};
    Input::tap(place);
    answer(C_3361_IntIdMsg, {{"intValue", 11}, {"intValue2", 0}});
    EXPECT_TRUE(shown("btn_active").worldBox().contains(place));
    Input::tap(place);
    EXPECT_NOT_SENT(C_3361_IntIdMsg);
}

TEST_F(DemonForms, BoxAndButtonFollowTheChosenEntrysOwnState) {
    enter();
    setForm(1, 1);
    setForm(2, 1);
    open("Panel_rumo");
    tap("check_huanhua");
    // The other form is chosen before the answer comes. The answer belongs to form 1, so the box
    // of form 2 stays empty and the tick appears on going back.
    tap("item_2");
    answer(C_3362_IntIdMsg);
    EXPECT_FALSE(ticked("check_huanhua"));
    tap("item_1");
    EXPECT_TRUE(ticked("check_huanhua"));

    open("Panel_rumo_huanhua");
    tap("btn_level");
    // The same with activation: the answer is for the first entry, so the button stays for the
    // second one and is gone for the first.
    tap("list_view", 2);
    answer(C_3361_IntIdMsg, {{"intValue", 1}, {"intValue2", 0}});
    EXPECT_TRUE(shown("btn_level"));
    tap("list_view", 1);
    EXPECT_FALSE(shown("btn_level"));
    tap("check_se");
    // A refusal must take back the tick that the tap has set.
    answer(C_3362_IntIdMsg, {}, -1);
    EXPECT_FALSE(ticked("check_se"));
}

}  // namespace
