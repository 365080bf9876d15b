// The constellations, their shop and their flashes.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/widgets/Com_listView.h"
#include "with_items.h"

namespace {

using Constellations = WithItems;

// After the step the same point stays selected although the level has moved on. It is done now, so
// its button and its price are gone and the dot sits on item_5.
TEST_F(Constellations, APointIsBrokenThroughAndStaysChosen) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1199");
    EXPECT_TRUE(RedNodeManager::checkIsShowRed("xingxiu"));
    const std::string point = textOf("txt_title_name");
    const int stones = held("I8171004");
    press("btn_tupo");
    EXPECT_EQ(net().mXingXiuLv, 11);
    EXPECT_LT(held("I8171004"), stones);
    EXPECT_EQ(textOf("txt_title_name"), point);
    EXPECT_FALSE(shown("btn_tupo").touchable() || shown("txt_cost"));
    EXPECT_TRUE(hasDot("item_5"));

    press("left_list", 3);
    EXPECT_EQ(textOf("txt_title_name"), "奎宿");
    press("btn_txt_go");
    EXPECT_FALSE(isOpen("Panel_xingxiu_base"));
    EXPECT_TRUE(isOpen("Panel_xingxiu_boss_rare"));
    // The third entry starts with 奎宿, one of the seven mansions of the White Tiger of the West, so
    // the boss that opens has to be that tiger.
    EXPECT_NE(textOf("monster_name").find("西方白虎"), std::string::npos);
}

// Two quick taps give one request, and a refusal frees the button again. The second request is
// answered only after the panel has been shut: the level must still rise and the event must be
// sent exactly once.
TEST_F(Constellations, OneRequestGoesAtATimeAndALateAnswerIsKept) {
    enter();
    open("Panel_xingxiu_base");
    tap("btn_tupo");
    tap("btn_tupo");
    EXPECT_SENT(C_3451_NULL, {});
    EXPECT_NOT_SENT(C_3451_NULL);
    reply(1002);
    tap("btn_tupo");
    EXPECT_SENT(C_3451_NULL, {});
    shut("Panel_xingxiu_base");
    listen(EVENT_XINGXIU_SHENGJI);
    reply(0);
    EXPECT_EQ(net().mXingXiuLv, 1);
    EXPECT_EQ(eventNames(), EVENT_XINGXIU_SHENGJI);
}

TEST_F(Constellations, TheOverviewHasEachSkillAtItsHighestLevel) {
    enter();
    // There are 28 mansions and 轸宿 is the last, so the highest level must not look for a 29th.
    net().mXingXiuLv = 28;
    open("Panel_xingxiu_base");
    EXPECT_EQ(textOf("txt_title_name"), "轸宿");
    // Each of the four beasts has seven mansions. Level 10 covers the seven of the first and three
    // of the second, so the first skill is at its highest, the second at level 1, and there is no
    // third.
    net().mXingXiuLv = 10;
    press("btn_zong_skill");
    EXPECT_EQ(textOf("txt_cardname", 1), "苍龙破 LV.3");
    EXPECT_TRUE(textOf("txt_cardname", 2).ends_with(" LV.1"));
    EXPECT_FALSE(shown("txt_cardname", 3));
}

TEST_F(Constellations, CoinsBuyTheGoodsOfTheDay) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1199");
    press("btn_2");
    Value goods = Com_listView(shown("list_shop").id()).getData();
    // Lists count from 1, so the index goods.size() is the last of the goods and not one past it.
    EXPECT_EQ(goods[goods.size()]["itemId"], "I8171003") << "the stone of the south follows on day 8";
    const int before = held("I2600001");
    press("button", 1);
    press("btn_goumai");
    EXPECT_EQ(held("I2600001"), before + 1);
    EXPECT_EQ(textIn(shown("img_score"), "txt_score"), "595");
}

TEST_F(Constellations, AFlashLetsTouchesThroughAndEndsAfterASecond) {
    enter();
    open("Panel_xingxiu_base");
    LayerManager::open("Panel_xingxiu_skill_eff_black");
    step(0.4);
    tap("btn_tupo");
    EXPECT_SENT(C_3451_NULL, {});
    // Opening it again must not start the second anew: at the check at least 0.4 + 0.75 seconds
    // have passed since the first opening, but only 0.75 since this one.
    LayerManager::open("Panel_xingxiu_skill_eff_black");
    EXPECT_TRUE(shown("BlackBg"));
    step(0.75);
    EXPECT_FALSE(isOpen("Panel_xingxiu_skill_eff_black"));
}

TEST_F(Constellations, ABlindingOrDazzlingBuffFlashes) {
    enterAsVeteran();
    server.run(R"([["do", "gmbuff", ["xingxiuzhimang7"]], ["do", "gmbuff", ["shanbai"]]])");
    // Short enough to look while both flashes are still running, as each is gone after about a
    // second.
    step(0.3);
    EXPECT_TRUE(shown("BlackBg") && shown("WhiteBg"));
    EXPECT_TRUE(shown("btn_qiehuan")) << "the HUD stays";
}

}  // namespace
