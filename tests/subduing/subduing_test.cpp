// The demon-subduing window and its two pages of subduing.
#include "app/const/Const.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "practice/ways.h"
#include "with_items.h"

using namespace Const;

namespace {

class Subduing : public WithItems {
protected:
    static std::string page() { return pageIn("Panel_fumo_base"); }
    // An answer that gives one element its level: levels(2, 1) says that fire, element 2, is at
    // level 1.
    static Value levels(int element, int level) { return {{"list", List{Record{{"intValue", element}, {"intValue2", level}}}}}; }
};

TEST_F(Subduing, TheVeteranRaisesTheBellAndActivatesAnElement) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1015", "伏魔");
    const double money = net().mMoney;
    // The fourth star is the one that the next press earns, so it is gray before and lit after.
    EXPECT_TRUE(shown("img_star_4").gray());
    press("Bbtn_shengjie");
    EXPECT_FALSE(shown("img_star_4").gray());
    EXPECT_LT(net().mMoney, money);

    press("元素伏魔");
    press("雷元素");
    press("btn_jihuo");
    press("Bbtn_shengjie");
    // Thunder is element 4. Its activation and the one raise after it make level 2.
    EXPECT_EQ(net().getYuanSuFoMoLvByType(4), 2);
    EXPECT_FALSE(shown("btn_jihuo"));
}

TEST_F(Subduing, TheFirstAndTheLastLevel) {
    enter();
    // One short of the 300000 that the step costs. That turns the cost red, but the press below
    // still sends its request.
    setValues({{attr_FMLevel, 0}, {attr_money, 299999}});
    open("Panel_fumo_base");
    EXPECT_EQ(textOf("txt_xueliang"), "0%");
    EXPECT_EQ(textOf("txt_value_next_1"), "50-100");
    EXPECT_EQ(markupOf("txt_cost"), "消耗：<font color='#FF0000'>300000</font>元宝");
    press("Bbtn_shengjie");
    EXPECT_SENT(C_2006_IntIdMsg, {});
    setValues({{attr_FMLevel, 1}});
    press("Bbtn_shengjie");
    EXPECT_SENT(C_2006_IntIdMsg, {});        // though the first had no reply of its own

    // Level 70 is the last: a picture of the full level replaces the button, and there are no next
    // values to show.
    setValues({{attr_FMLevel, 70}});
    EXPECT_EQ(textOf("txt_xueliang"), "10%");
    EXPECT_TRUE(shown("img_level_full") && !shown("Bbtn_shengjie") && !shown("txt_value_next_1"));
}

TEST_F(Subduing, ABonusItemFliesToItsButtonFromAnotherTab) {
    enter();
    open("Panel_fumo_base", {{"tab", 2}});
    open("Panel_fumo_base", {{"tab", 1}});
    EXPECT_EQ(page(), "Panel_shentong");
    // Nothing is pressed here. The change of attr_FMAdd alone must turn the window to Panel_fumo,
    // where the item's button is.
    setValues({{attr_FMAdd, 3}});
    EXPECT_EQ(page(), "Panel_fumo");
    // This unrelated update comes while the item is still on its way. It must not light the button
    // early; that happens within the next second.
    setValues({{attr_money, 5}});
    EXPECT_TRUE(shown("btn_duomiao").gray());
    step(1);
    EXPECT_FALSE(shown("btn_duomiao").gray());
    EXPECT_TRUE(shown("btn_gailvfanbei").gray());
}

TEST_F(Subduing, ABonusButtonLosesItsDotAndLeadsToTheItemInTheBag) {
    enter();
    // With the item in the bag the button has a dot, and a press leads to the bag instead of an
    // offer.
    put(0, "I3300001");
    open("Panel_fumo_base");
    const Node heart = shown("btn_gailvfanbei").parent();
    EXPECT_TRUE(RedNodeManager::checkIsShowRed(heart));
    press("btn_gailvfanbei");
    // The press puts out the dot of this bonus alone; that of the other one stays.
    EXPECT_FALSE(RedNodeManager::isForceNodeShowRed("fumoFmzx"));
    EXPECT_TRUE(RedNodeManager::isForceNodeShowRed("fumoCjfm"));
    EXPECT_TRUE(isOpen("Panel_bag"));
}

TEST_F(Subduing, ABonusThatIsNeitherHeldNorBoughtLeadsToItsOffer) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1015", "伏魔");
    press("btn_gailvfanbei");
    step(1);
    EXPECT_TRUE(isOpen("Panel_czth"));
}

TEST_F(Subduing, TabsThatOpenByElementLevelsWaitForTheChapter) {
    enter();
    // The change is made in the table's own row, so the mode is set back at the end and does not
    // stay for whatever reads the row next.
    FunManager::getOpenByDataId("so_351").set("mode", 20);
    open("Panel_fumo_base");
    EXPECT_FALSE(shown("img_tab_yuansu"));
    EXPECT_TRUE(shown("img_tab_yuansu_st"));
    FunManager::getOpenByDataId("so_351").set("mode", 0);
}

TEST_F(Subduing, AnElementNeedsItsLevelButNotTheDiamonds) {
    enter();
    // One level below the 30 that fire needs: the press brings a notice and sends nothing. At
    // exactly 30 the request goes out, though the test has given no diamonds.
    net().mYuanSuLevel.set(2, 29);
    open("Panel_fumo_base", {{"tab", 3}, {"tab2", 2}});
    press("btn_jihuo");
    EXPECT_EQ(told(), "火元素达到30级后开启");
    EXPECT_NOT_SENT(C_3111_IntIdMsg);
    net().mYuanSuLevel.set(2, 30);
    press("btn_jihuo");
    EXPECT_SENT(C_3111_IntIdMsg, {{"intValue", 2}});
}

TEST_F(Subduing, AnActivationIsKeptWhateverShowsWhenItsAnswerComes) {
    enter();
    // Both elements are ready, so that each can be activated in turn.
    for (int element : {1, 2}) net().mYuanSuLevel.set(element, 30);
    open("Panel_fumo_base", {{"tab", 3}});
    press("btn_jihuo");
    EXPECT_SENT(C_3111_IntIdMsg, {{"intValue", 1}});
    // The window turns to fire while the answer for element 1 is under way. That answer must not
    // take away fire's button.
    press("火元素");
    reply(0, levels(1, 1));
    step();
    ASSERT_TRUE(shown("btn_jihuo")) << "fire still waits";

    press("btn_jihuo");
    EXPECT_SENT(C_3111_IntIdMsg, {{"intValue", 2}});
    // Now the window is gone before its answer comes. The levels must reach net() all the same,
    // which the last two lines check.
    shut("Panel_fumo_base");
    reply(0, levels(2, 1));
    step();
    EXPECT_EQ(net().getYuanSuFoMoLvByType(1), 1);
    EXPECT_EQ(net().getYuanSuFoMoLvByType(2), 1);
}

}  // namespace
