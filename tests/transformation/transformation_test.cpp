// The five transformation tiers: their levels, slots, pills and exchanges.
#include "app/const/Const.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/ascension.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "practice/ways.h"
#include "with_items.h"

using namespace Const;

namespace {

// Tests of the windows of the five tiers, tabs 1 to 5 of Panel_huashen_base. Those that enter as
// the veteran let the practice server answer and look at the values that result; those that call
// enter() set the values and the bag themselves, and look at what is shown, told or sent.
class Transformation : public WithItems {
protected:
    void openTier(int tab) { open("Panel_huashen_base", {{"tab", tab}}); }
    static Node slot(int number) { return shown("item_" + std::to_string(number)); }
    static void tapSlot(int number) { press("item_" + std::to_string(number)); }
    // Needs the picker to be open already. The choice has to come before the button, which does
    // nothing without one; the half second leaves time for the answer.
    static void wearFirst() {
        press("list_equip", 1);
        press("btn_ok");
        step(0.5);
    }
};

TEST_F(Transformation, AnAvatarIsActivatedFedAndRaised) {
    enterAsVeteran();
    // The veteran is put back to before the activation, so that the price is shown and the first
    // level is reached by paying it.
    server.run(R"([["set", "attr_huashen_lv", 0], ["set", "attr_huashen_exp", 0]])");
    Player::tapFunctionButton("so_1173", "化身");
    EXPECT_EQ(textOf("txt_price"), "5000钻石");
    press("btn_active");
    EXPECT_EQ(textOf("txt_left_name"), "一阶灵智境·一重");

    press("btn_get_exp");
    press("btn_paid", 1);
    EXPECT_EQ(textOf("txt_left"), "9");
    press("btn_free", 1);
    confirm();
    step();
    shut("Panel_huashen_dh");
    // The experience exceeds what the level needs, yet the bar stops at 100 percent. Levels do not
    // rise by themselves: the dot only calls for the tap that follows.
    EXPECT_EQ(textOf("txt_amount"), "40000/30000");
    EXPECT_EQ(shown("bar_exp").as<ProgressBar>().percent(), 100);
    EXPECT_TRUE(hasDot("btn_up"));
    press("btn_up");
    EXPECT_EQ(textOf("txt_left_name"), "一阶神动境·二重");
}

TEST_F(Transformation, PillsThatWereBoughtTogetherFillAndAreUsedOneByOne) {
    enterAsVeteran();
    // One kill has to fill all five pills of the stack. If it filled just one, none would be
    // usable after the first is gone.
    server.run(R"([["give", "I5500002,5"], ["emit", "kill", {"templateId": "Mo3020401"}]])");
    open("Panel_huashen_dh");
    press("btn_free", 2);
    confirm();
    step();
    EXPECT_EQ(held("I5500002"), 4);
    // The number stands between markup tags, hence the brackets around the 4; they keep 14 or 40
    // from passing.
    EXPECT_NE(textOf("txt_usable", 2).find(">4<"), std::string::npos) << textOf("txt_usable", 2);
}

TEST_F(Transformation, EachTierWearsAPieceAndTakesItOff) {
    enterAsVeteran();
    struct Case { int tab, slot, container; const char* piece; };
    // Each tier keeps its worn pieces in a container of its own, 24 plus the tab. The piece is
    // named in full, as the picker's first row must be one that fits this slot.
    const Case cases[]{
        {1, 5, 25, "FS3005002"}, {2, 8, 26, "JE3008001"}, {3, 4, 27, "TM3023001"}, {4, 8, 28, "SE3008001"}, {5, 7, 29, "RY3007001"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.piece);
        openTier(each.tab);
        tapSlot(each.slot);
        wearFirst();
        EXPECT_EQ(wornAt(each.container, each.slot), each.piece);
        tapSlot(each.slot);
        press("卸下");
        EXPECT_EQ(wornAt(each.container, each.slot), "");
        shut("Panel_huashen_base");
    }
}

TEST_F(Transformation, ExchangesEndWithTheirCountAndTheOtherTiersRise) {
    enterAsVeteran();
    for (const auto& [tab, level, exp] :
         {std::tuple(2, attr_huajie_lv, attr_huajie_exp), std::tuple(4, attr_huasheng_lv, attr_huasheng_exp)}) {
        const double levelBefore = playerValue(level), expBefore = playerValue(exp);
        openTier(tab);
        press("btn_get_exp");
        // These three use up the exchanges, so the window closes by itself and the next tap on
        // btn_get_exp no longer opens it.
        for (const char* button : {"btn_duihuan", "btn_shuangbei", "btn_shuangbei"}) press(button);
        EXPECT_EQ(playerValue(exp), expBefore + 55000);
        EXPECT_FALSE(isOpen("Panel_huajie_buy"));
        press("btn_get_exp");
        EXPECT_FALSE(isOpen("Panel_huajie_buy"));
        press("btn_up");
        EXPECT_EQ(playerValue(level), levelBefore + 1);
        shut("Panel_huashen_base");
    }
    // The last tier feeds on honour: its experience is in attr_rongyu_exp, but the level it raises
    // is attr_huayu_lv. One exchange adds the 10000 that are wanting to 100000, and as others
    // remain, the window has to be shut by hand.
    server.run(R"([["set", "attr_rongyu_exp", 90000]])");
    openTier(5);
    press("btn_get_exp");
    press("btn_duihuan");
    EXPECT_EQ(playerValue(attr_rongyu_exp), 100000);
    shut("Panel_rongyu_buy");
    press("btn_up");
    EXPECT_EQ(playerValue(attr_huayu_lv), 9);
    EXPECT_NE(markupOf("txt_tips").find("shop_I5502001_3"), std::string::npos) << "7 of 10 are left";
}

TEST_F(Transformation, TheNamesOfTheStonesSellThem) {
    enterAsVeteran();
    openTier(3);
    step(0.5);
    shown("lay_feed").get("txt_name").click();
    step(0.5);
    EXPECT_TRUE(isOpen("Panel_buy_batch"));
    // Without this the second check would find the window that the first name had opened.
    shut("Panel_buy_batch");
    press("化誉");
    press("荣誉石");
    EXPECT_TRUE(isOpen("Panel_buy_batch"));
}

TEST_F(Transformation, TheTopLevelEndsTheDailyPills) {
    server.run(R"([["day", 40]])");
    enterAsVeteran();
    push(S_1110_NoticeEveryDayNeedResp, {{"list", List{Record{{"strValue", "huashentask"}, {"intValue", 10}}}}});
    openTier(1);
    // The task must be there first, or its absence after the last level would prove nothing.
    ASSERT_TRUE(TaskControl::getDailyTask("huashentask"));
    setValues({{attr_huashen_lv, 100}});
    EXPECT_FALSE(TaskControl::getDailyTask("huashentask"));
}

TEST_F(Transformation, TheDemonIsFedUntilItsNextLevel) {
    enterAsVeteran();
    openTier(3);
    press("btn_up_auto");
    // The run has to stop by itself at the next level. The start button is back although plenty of
    // stones are left, 190 where one go takes 2.
    step(3);
    EXPECT_EQ(playerValue(attr_huamo_lv), 8);
    EXPECT_EQ(textOf("txt_count"), "190/2");
    EXPECT_TRUE(shown("btn_up_auto"));
}

TEST_F(Transformation, ARunStepsOnExperienceNotOnTheAnswer) {
    enter();
    openTier(3);
    press("btn_up_auto");
    EXPECT_EQ(told(), "请先激活化魔");
    setValues({{attr_huamo_lv, 1}});
    press("check_auto");
    press("btn_up_auto");
    EXPECT_SENT(C_2143_IntIdMsg, {{"intValue", 1}});
    // A good answer alone must not send the next request; the new experience does that. Stepping
    // on both would feed twice for one answer. A refusal ends the run, since no experience would
    // follow it.
    reply(0);
    step();
    EXPECT_NOT_SENT(C_2143_IntIdMsg);
    EXPECT_TRUE(shown("btn_stop_auto"));
    setValues({{attr_huamo_exp, 2000}});
    EXPECT_SENT(C_2143_IntIdMsg, {{"intValue", 1}});
    reply(-1);
    step();
    EXPECT_FALSE(shown("btn_stop_auto"));
}

TEST_F(Transformation, ATabShowsOnceTheTierBeforeItIsOpen) {
    enter();
    // No level reaches 999, so these three stay closed. The second tab shows all the same, because
    // it depends on the first tier; opening so_1173a then brings the third tab and not yet the
    // fourth.
    for (const char* system : {"so_1173a", "so_1173b", "so_1173c"}) FunManager::getOpenByDataId(system).set("par", List{999});
    openTier(1);
    EXPECT_TRUE(shown("化戒") && !shown("化魔"));
    FunManager::getOpenByDataId("so_1173a").set("par", List{0});
    // The window is already open and learns of the change from this event.
    net().dispatchEvent(EVENT_SYSTEM_OPEN, {{"id", "so_1173a"}});
    EXPECT_TRUE(shown("化魔") && !shown("化生"));
}

TEST_F(Transformation, ALevelThatNeedsNoExperienceHasAFullBar) {
    enter();
    // The row is changed in place for all who read the table, so the old value is kept here and
    // put back at the end. With 0 needed, the share of the bar cannot be had by dividing.
    const Value row = GameConfigManager::getGameHuaShenCfgByLv(1), exp = row["exp"];
    row.set("exp", 0);
    setValues({{attr_huashen_lv, 1}});
    openTier(1);
    EXPECT_EQ(shown("bar_exp").as<ProgressBar>().percent(), 100);
    row.set("exp", exp);
}

TEST_F(Transformation, TheTopLevelSellsNoMoreExperience) {
    enter();
    // The highest levels of three tiers: 90, 100 and 60. A further purchase is refused with a
    // message, in the tier's own window as well as in the one for the pills.
    setValues({{attr_huajie_lv, 90}, {attr_huajie_num, 3}, {attr_huashen_lv, 100}, {attr_huayu_lv, 60}});
    openTier(2);
    EXPECT_TRUE(shown("img_level_full_1") && !shown("btn_up") && !shown("bar_exp"));
    press("btn_get_exp");
    EXPECT_EQ(told(), "化戒等级已满");
    press("化誉");
    EXPECT_EQ(textOf("txt_amount"), "MAX/MAX");
    open("Panel_huashen_dh");
    press("btn_paid", 1);
    EXPECT_EQ(told(), "化身等级已满");
}

TEST_F(Transformation, ASlotMarksWhatFitsItsCeilingAndHonourCapsTheLastTier) {
    enter();
    // At level 2 the piece for slot 2 fits, while the one for slot 3 is above the ceiling and gets
    // no mark. Slot 4 is still locked. The ascension level of 0 must not matter to the mark.
    setValues({{attr_huashen_lv, 2}, {attr_huayu_lv, 1}, {attr_rongyu_lv, 0}, {attr_feisheng, 0}});
    put(0, "FS3002001");
    put(1, "FS3003002");
    put(2, "RY3002001");
    openTier(1);
    EXPECT_TRUE(slot(2).get("img_add").visible()) << "whatever the ascension level";
    EXPECT_FALSE(slot(3).get("img_add").visible());
    EXPECT_TRUE(slot(4).get("img_suo").visible());
    tapSlot(3);
    EXPECT_EQ(told(), "尚未获得可穿戴的飞升装备");
    step(0.5);

    press("化誉");
    // The tier's own level would allow the first grade, but honour is 0. So the piece in the bag
    // is not marked, and a tap neither opens the picker nor says why.
    EXPECT_EQ(textIn(slot(2), "txt_state"), "最高1阶");
    EXPECT_FALSE(slot(2).get("img_add").visible());
    tapSlot(2);
    EXPECT_FALSE(isOpen("Panel_huashen_wear"));
    EXPECT_EQ(told(), "");
}

TEST_F(Transformation, ThePickerOpenedAgainForgetsItsChoiceAndItsTier) {
    enter();
    put(0, "FS3002001");
    put(1, "TM3023001");
    open("Panel_huashen_wear", {{"index", 2}, {"max_level", 1}});
    press("list_equip", 1);
    // Opened anew without being closed, for another slot and tier. The row chosen before must be
    // forgotten, so btn_ok has nothing to wear and the window stays. The request afterwards names
    // r1, the piece of the new tier.
    open("Panel_huashen_wear", {{"index", 23}, {"max_level", 1}, {"b_type", 4}});
    press("btn_ok");
    EXPECT_TRUE(isOpen("Panel_huashen_wear"));
    wearFirst();
    EXPECT_SENT(C_2146_Int2StrMsg, {{"intValue", 1}, {"intValue2", 1}, {"strValue", "r1"}});
}

TEST_F(Transformation, OnlyAFullPillIsUsed) {
    enter();
    // A pill of this kind is full at 30000, and these two lie on either side of it. Only the
    // second counts as usable, and the request must name it, r1, though the unfilled one comes
    // first in the bag.
    put(0, "I5500002").set("currentExp", "29999");
    put(1, "I5500002").set("currentExp", "30001");
    put(2, "I5500003").set("currentExp", "5");
    open("Panel_huashen_dh");
    EXPECT_EQ(textOf("txt_left"), "10");
    EXPECT_EQ(markupOf("txt_usable", 2), "可使用：<font color='#00FF00'>1</font>");
    press("btn_paid", 1);
    EXPECT_EQ(told(), "背包中没有化身丹");
    press("btn_paid", 3);
    EXPECT_EQ(told(), "化身丹经验未满，请前往获取经验");
    press("btn_paid", 2);
    EXPECT_SENT(C_2142_IntStrMsg, {{"intValue", 1}, {"strValue", "r1"}});
}

}  // namespace
