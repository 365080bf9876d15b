// The combo tab and the star cores.
#include "app/const/ItemConst.h"
#include "app/const/LangConst.h"
#include "core/format.h"
#include "skills/skills_test.h"

// Plays the combo tab and the star cores of Panel_skill_baseExt through taps and drags, then
// checks the texts shown, the messages sent and the state in net(). The combo tests dress places
// of 42 and open tab 3; suit and turn give the nodes to drag between, and order reads the result
// back. Some tests answer a message themselves with reply, while the veteran test steps time and
// looks at what server has stored.
class ComboTab : public SkillsTest {
protected:
    // A 0 skips the place without undressing it, so calls add up: {3, 0} and then {0, 5} leave
    // LJ3002003 in place 2 and LJ3003005 in place 3.
    void wear(std::initializer_list<int> levels) {             // from place 2 on; 0 leaves one empty
        int place = 2;
        for (int level : levels) {
            if (level > 0) give(formatText("LJ30%02d%03d", {place, level}).c_str(), 1, 42, place);
            ++place;
        }
    }
    void openTab() {
        net().setLianZhanIsActive(1);
        open("Panel_skill_baseExt", {{"tab", 3}});
    }
    static Node suit(int pair) { return shown("btn_top_skill_" + std::to_string(pair)); }
    static Node turn(int slot) { return shown("btn_btm_skill_" + std::to_string(slot)); }
    static std::string order() { return toJson(net().getLianZhanSkill()); }
};

TEST_F(ComboTab, OnePairGivesLevelOneAndFourTheirLowest) {
    enter();
    openTab();
    wear({3, 0});
    EXPECT_EQ(textOf("img_skill_desc"), "<font color='#aaaaaa'>无双连斩 Lv: 0</font>");
    wear({0, 5});
    EXPECT_EQ(textOf("img_skill_desc"), "无双连斩 Lv: 1");
    wear({0, 0, 4, 4, 2, 3});
    EXPECT_EQ(textOf("img_skill_desc"), "无双连斩 Lv: 1");
    tap("btn_equip_desc");
    EXPECT_TRUE(says(read("Panel_sys_desc"), "攻击:540 - 1080"));
    EXPECT_TRUE(says(read("Panel_sys_desc"), "暴击:4.2%"));
    EXPECT_TRUE(says(read("Panel_sys_desc"), "【套装属性】(6/8)"));
    // Places 8 and 9 complete the fourth pair. The worn levels are now 3, 5, 4, 4, 2, 3, 5, 5, and
    // the lowest, 2, becomes the skill's level.
    wear({0, 0, 0, 0, 0, 0, 5, 5});
    EXPECT_EQ(textOf("img_skill_desc"), "无双连斩 Lv: 2");
}

TEST_F(ComboTab, AnEmptyPlaceTakesTheBestPieceOfTheBag) {
    enter();
    give("LJ3002002");
    give("LJ3002004");
    give("LJ3002004");
    give("LJ3003001", 1, 42, 3);
    give("LJ3003001");
    give("WE3002011");
    openTab();
    tap("img_item_2");
    EXPECT_NOT_SENT(C_304_Int3StrMsg);
    // Icon n stands for place n + 2. The bag had nothing for icon 2, place 4; for place 2 it has
    // three pieces, and r2 is the first of the two at level 4.
    tap("img_item_0");
    EXPECT_SENT(C_304_Int3StrMsg, {{"intValue", 1}, {"intValue2", 2}, {"intValue3", 42}, {"strValue", "r2"}});
    EXPECT_FALSE(net().getIsHaveEquip(3, net().getItemInfo(42, 3))) << "an equal piece is no better";
}

TEST_F(ComboTab, EveryDragOfTheOrderIsSaved) {
    enter();
    // Pairs 1, 2 and 4 are complete and pair 3 is not. Pairs 1, 3 and 4 belong to 131015, 131005
    // and 131000.
    wear({1, 1, 1, 1, 0, 0, 1, 1});
    net().setLianZhanSkill({{"intValue", 131010}, {"intValue2", 131005}, {"intValue3", 131015}});
    openTab();
    tap("连击顺序");
    drag(suit(3), turn(4));
    drag(turn(2), turn(4));
    EXPECT_NOT_SENT(C_3352_Int3StrMsg) << "that pair is not complete";
    // 131015 already had slot 3, so it leaves a -1 there, and 131010 is pushed out of slot 1
    // rather than moved across. The fourth slot travels in strValue.
    drag(suit(1), turn(1));
    EXPECT_SENT(C_3352_Int3StrMsg, {{"intValue", 131015}, {"intValue2", 131005}, {"intValue3", -1}, {"strValue", "-1"}});
    listen(EVENT_LZ_SET_SKILL);
    reply(0);
    EXPECT_EQ(eventNames(), "EVENT_LZ_SET_SKILL");
    drag(suit(4), turn(4));
    // Between two slots the skills do change places; a drop outside the slots empties the one it
    // came from.
    drag(turn(1), turn(4));
    EXPECT_EQ(order(), toJson(List{131000, 131005, -1, 131015}));
    drag(turn(1), suit(2));
    EXPECT_EQ(order(), toJson(List{-1, 131005, -1, 131015}));
}

TEST_F(ComboTab, TheVeteranActivatesCompletesAPairAndRaisesAStarCore) {
    enterAsVeteran();
    open("Panel_skill_baseExt", {{"tab", 3}});
    EXPECT_FALSE(in("Panel_skill_lianzhan", "list_now").visible());
    press("btn_jihuo");
    tap("img_item_4");
    press("img_item_5");
    EXPECT_EQ(net().getSkill(131005)["lv"], 2);
    EXPECT_TRUE(net().chkLianJiSkillSet());
    EXPECT_EQ(net().getQuickIndexById(132000), 11) << "the HUD has its button";
    tap("连击顺序");
    drag(suit(3), turn(3));
    step(0.5);
    EXPECT_EQ(server.state()["pre"]["lianJiSkillOrder"]["intValue3"], 131005);
    EXPECT_FALSE(net().chkLianJiSkillSet());
    tap("btn_close_set");
    tap("img_item_4");
    tap(LangConst("common_off"));
    step(0.5);
    EXPECT_FALSE(net().getItemInfo(ItemConst::lianzhanEquipIndex, 6));
    EXPECT_TRUE(shown("img_item_4").get("img_add").visible());

    tap("星核");
    tap("item_6");
    EXPECT_TRUE(says(read("Panel_sys_desc"), "无属性"));
    LayerManager::close("Panel_sys_desc");
    tap("item_5");
    press("btn_upgrade");
    EXPECT_EQ(textOf("txt_core"), "廉贞星 · 一阶入门");
    EXPECT_EQ(net().getAllItemCountById({}, "I7500005"), 39);
    // Raising item_5 is what gives item_6 its bonus; it had none before.
    tap("item_6");
    EXPECT_TRUE(says(read("Panel_sys_desc"), "荒神技能终极伤害提高1%"));
}

using StarCores = SkillsTest;

TEST_F(StarCores, TheAnswerRaisesTheCoreThatWasAskedFor) {
    enter();
    net().initXingHeList(List{Record{{"intValue", 1}, {"intValue2", 19}}, Record{{"intValue", 2}, {"intValue2", 3}}});
    open("Panel_skill_baseExt", {{"tab", 4}});
    tap("btn_upgrade");
    // The choice moves to core 2 before the answer arrives. The answer carries a level but no core
    // number, so 20 must go to core 1, and core 2 stays at 3.
    tap("item_2");
    EXPECT_SENT(C_3373_IntIdMsg, {{"intValue", 1}});
    reply(0, {{"intValue2", 20}});
    EXPECT_TRUE(says(read(shown("item_1")), "五阶圆满"));
    EXPECT_EQ(net().getXingHeLv(2), 3);
    tap("item_1");
    EXPECT_FALSE(in("Panel_xinghe", "btn_upgrade").visible());
    EXPECT_FALSE(in("Panel_xinghe", "txt_cost1").visible());
    tap("btn_wenhao");
    EXPECT_TRUE(says(read("Panel_sys_desc"), "生命:138000"));
    EXPECT_TRUE(says(read("Panel_sys_desc"), "烈焰斩终极伤害提高20%"));
}
