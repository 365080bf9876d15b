// The supernatural powers, plain and by element.
#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/myutil/costs.h"
#include "engine/input.h"
#include "practice/ways.h"
#include "with_items.h"

using namespace Const;

namespace {

// Checks the window of the supernatural powers, first the plain one and then those of the four
// elements. Two tests play through it as the veteran against the practice game, while the others
// set levels, money and items by hand and examine each message and each refusal. Levels reach the
// client by messages from the server, so a tap alone raises nothing until the answer has come. The
// elements are numbered 1 to 4 as wind, fire, ice and lightning, and this number is what the
// messages carry.
class Powers : public WithItems {
protected:
    static Text costIn(const char* line) { return shown(line).get<Text>("text"); }
};

TEST_F(Powers, TheVeteranLightsAStarAndRaisesEachKindOfElementStep) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1015", "神通");
    const double money = net().mMoney;
    EXPECT_TRUE(shown("img_7").gray());
    press("Bbtn_shengjie");
    EXPECT_FALSE(shown("img_7").gray());
    EXPECT_LT(net().mMoney, money);

    press("元素神通");
    for (const char* element : {"风元素", "火元素", "冰元素"}) {
        press(element);
        press("Bbtn_shengjie");
    }
    press("雷元素");
    press("btn_jihuo");
    // The first three were raised by one press each, and the activation puts the fourth at 1. The
    // numbers rest on the levels that the veteran starts with.
    EXPECT_EQ(MainRole::ys_st_levels, (std::unordered_map<int, int>{{1, 17}, {2, 11}, {3, 3}, {4, 1}}));
    EXPECT_EQ(held("I3300003"), 54);
}

TEST_F(Powers, TheActivationLinksToTheLevelOfItsElement) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1015", "元素神通");
    for (const char* node : {"雷元素", "前往提升元素等级"}) press(node);
    ASSERT_TRUE(isOpen("Panel_yuansu_level"));
    // The link must carry the element along, so that the other window opens on lightning and not
    // on its first tab.
    EXPECT_EQ(LayerManager::getPanelByName("Panel_yuansu_level")->hostTab.wish["tab"], 4);
}

TEST_F(Powers, EachLevelShowsItsSharesCostsAndHalo) {
    enter();
    // Level 0 costs money but no immortal power yet, and 100 is the end, where both costs make way
    // for the picture of the full level. The defence starts later than the attack and is still 0%
    // at 19.
    const struct { int level; const char *attack, *defence; bool halo, money, xianli; } cases[]{
        {0, "0%", "0%", true, true, false},
        {19, "1.5%", "0%", false, true, true},
        {36, "3.5%", "0.5%", true, true, true},
        {100, "10%", "4%", false, false, false},
    };
    open("Panel_fumo_base", {{"tab", 2}});
    for (const auto& each : cases) {
        SCOPED_TRACE(each.level);
        push(S_2007_IntIdMsg, {{"intValue", each.level}});
        step();
        EXPECT_EQ(textOf("fnt_atk"), each.attack);
        EXPECT_EQ(textOf("fnt_def"), each.defence);
        EXPECT_EQ(bool(shown("img_yellow")), each.halo);
        EXPECT_EQ(bool(shown("txt_cost_gold")), each.money);
        EXPECT_EQ(bool(shown("txt_cost_xl")), each.xianli);
        EXPECT_EQ(bool(shown("img_full_level")), !each.money);
    }
    EXPECT_EQ(textOf("txt_value_now_5"), "4%");
}

TEST_F(Powers, ARefusalWithABodyRaisesNothing) {
    enter();
    // The 6 is the result code of a failure. The 9 in the body must then be ignored, although it
    // could be read.
    push(S_2007_IntIdMsg, {{"intValue", 9}}, 6);
    step();
    EXPECT_EQ(playerValue(attr_ShenTong), 0);
}

TEST_F(Powers, ItOpensOnTheFirstElementThatCanRiseAndTellsWhatIsShort) {
    enter();
    // Wind at 6 costs more than the 2000 at hand and fire is not activated, so the window has to
    // open on ice, the third.
    MainRole::ys_st_levels = {{1, 6}, {2, 0}, {3, 1}, {4, 50}};
    setValues({{attr_FairyNum, 2000}, {attr_gold, 0}, {attr_bind_gold, 0}});
    open("Panel_fumo_base", {{"tab", 4}, {"tab2", 1}});
    EXPECT_EQ(textOf("txt_attr_now_1"), "冰攻击:");
    EXPECT_EQ(textOf("txt_value_now_3"), "0.2%");

    press("风元素");
    EXPECT_EQ(costIn("txt_cost_xl").text(), "元素精华x2");
    press("Bbtn_shengjie");
    EXPECT_EQ(told(), "仙力不足");
    // The costs are tested one after the other: immortal power came first, and now that it is
    // enough the missing essence is named.
    setValues({{attr_FairyNum, 7000}});
    press("Bbtn_shengjie");
    EXPECT_EQ(told(), "元素精华不足");

    press("火元素");
    press("btn_jihuo");
    EXPECT_EQ(told(), "火元素达到50级后开启");
    // The level of the element is tested before the diamonds, so the price is not named until fire
    // has reached 50.
    net().mYuanSuLevel.set(2, 50);
    press("btn_jihuo");
    EXPECT_EQ(told(), "激活需要2000钻石");
    EXPECT_NOT_SENT(C_3102_IntIdMsg);

    press("风元素");
    // The window is not opened again, so the press itself has to look into the bag anew.
    put(0, "I3300003", 2);                         // picked up behind the window
    press("Bbtn_shengjie");
    EXPECT_SENT(C_3102_IntIdMsg, {{"intValue", 1}});
}

// A stage's stars take immortal power, and the step to the next stage diamonds.
TEST_F(Powers, AQuickRowOfTapsEndsBeforeTheStepThatCostsDiamonds) {
    enter();
    MainRole::ys_st_levels = {{1, 9}};
    net().mYuanSuLevel.set(1, 60);
    setValues({{attr_FairyNum, 50000}, {attr_gold, 5000}});
    put(0, "I3300003", 50);
    open("Panel_fumo_base", {{"tab", 4}});
    // The place is kept because the taps must go on hitting the same spot after the answer has
    // changed the step offered there.
    const Vec2 button = shown("Bbtn_shengjie").worldBox().centre();
    Input::tap(button);
    EXPECT_SENT(C_3102_IntIdMsg, {{"intValue", 1}});
    reply(0, {{"list", List{Record{{"intValue", 1}, {"intValue2", 10}}}}});
    // The answer has made it level 10, where the next step costs diamonds. Taps 0.2 seconds apart
    // count as one row and send nothing, and half a second of rest makes the button work again.
    for (int tap = 0; tap < 4; ++tap) {
        step(0.2);
        Input::tap(button);
    }
    EXPECT_NOT_SENT(C_3102_IntIdMsg);
    step(0.5);
    press("升阶");
    EXPECT_SENT(C_3102_IntIdMsg, {{"intValue", 1}});
}

TEST_F(Powers, ALevelThatComesAfterTheClosingIsKept) {
    enter();
    MainRole::ys_st_levels[1] = 1;
    setValues({{attr_FairyNum, 2000}});
    open("Panel_fumo_base", {{"tab", 4}});
    press("Bbtn_shengjie");
    EXPECT_SENT(C_3102_IntIdMsg, {{"intValue", 1}});
    // The window goes before the answer comes, so storing the level must not depend on it.
    shut("Panel_fumo_base");
    reply(0, {{"list", List{Record{{"intValue", 1}, {"intValue2", 2}}}}});
    step();
    EXPECT_EQ(MainRole::ys_st_levels[1], 2);
}

}  // namespace
