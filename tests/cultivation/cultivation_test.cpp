// The cultivation tab.
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/manager/config/yuanshen.h"
#include "app/myutil/costs.h"
#include "with_items.h"

using namespace Const;

namespace {

class Cultivation : public WithItems {
protected:
    // One test below changes a row of the level table in place. Dropping the table after each test
    // keeps that edit out of the next one.
    ~Cultivation() override { GameConfigManager::gameXiulian.drop(); }

    void show(int level, int energy = 0) {
        net().setPlayerValue(attr_xiulian_lv, level);
        net().setPlayerValue(attr_ling_count, energy);
        open("Panel_xiulian");
        step(0.3);
    }
    // A hidden fill gives -1, so a box that is not filled at all differs from one that is shown
    // with height 0.
    static float fill(int box) {
        const Node panel = shown("lay_box_" + std::to_string(box)).get("lay_fill");
        return panel.visible() ? panel.height() : -1;
    }
};

TEST_F(Cultivation, OnlyActivationAndBreakThroughsShowACost) {
    enter();
    struct Case { int level; const char *button, *label, *cost; };
    // Level 0 is the activation, level 9 an ordinary step and level 10 a break-through.
    const Case cases[]{
        {0, "btn_jihuo", "激活消耗灵石数量:", "0"},
        {9, "btn_up", "", ""},
        {10, "btn_up", "升级消耗道具数量:", "修炼丹*10"},
    };
    for (const auto& c : cases) {
        show(c.level);
        // A hidden cost panel counts as the empty text, which is what the row of level 9 expects.
        EXPECT_EQ(shown("lay_cost") ? textOf("txt_label_1") + textOf("txt_cost_1") : "", std::string(c.label) + c.cost);
        EXPECT_EQ(bool(shown("lay_box_1")), c.level > 0);
        EXPECT_FALSE(shown("check_auto"));
        tap(c.button);
        EXPECT_SENT(C_2010_NULL, {});
        // The refusal settles the request without raising the level, and the window is shut so
        // that the next case opens it afresh.
        reply(-1);
        shut("Panel_xiulian");
    }
    // After level 200 nothing follows, so the sign for full stands in place of the next level and
    // the cost.
    show(200);
    EXPECT_TRUE(shown("img_full") && !shown("lay_next") && !shown("lay_cost"));
}

// Else the next tap on 聚灵 takes pills and fairy power.
TEST_F(Cultivation, ALevelThatIsToldAfterTheAnswerShowsItsBreakThrough) {
    enter();
    show(9, 90000);
    tap("btn_up");
    // The answer comes while the level is still 9. The window must therefore look again when the
    // value changes, not just when its request is answered.
    answer(C_2010_NULL);
    setValues({{attr_xiulian_lv, 10}});
    EXPECT_EQ(wordsOn("img_face"), "突破");
    EXPECT_EQ(textOf("txt_cost_1"), "修炼丹*10");
}

TEST_F(Cultivation, TheBoxOfTheLevelFillsAndNeverOverflows) {
    enter();
    // At level 3, 1500 of 3000 is half of the full height: 51 of 102. 9000 is three times the need
    // and still gives 102. The box before is full, and the fill of the one after is hidden.
    for (const auto& [energy, height] : {std::pair{1500, 51.f}, {9000, 102.f}}) {
        show(3, energy);
        EXPECT_EQ((std::vector{fill(2), fill(3), fill(4)}), (std::vector{102.f, height, -1.f}));
        EXPECT_EQ(textOf("txt_score"), std::to_string(energy) + "/3000");
        shut("Panel_xiulian");
    }
}

TEST_F(Cultivation, TheLevelFontWritesTenAsOneSign) {
    enter();
    GameConfigManager::getXiuLianCfgByLv(46).set("dengJie", 12);
    show(46);
    // In the font, 12 is the sign for ten, "0", and then "2"; the 10 of the second part is "0"
    // alone. The plain label keeps the usual digits.
    EXPECT_EQ(shown("txt_font").fields()["text"], "02c0j");
    EXPECT_EQ(textOf("txt_level"), "12重10阶");
}

// A second request would be the step after, and that may be a break-through, which takes pills.
TEST_F(Cultivation, AutomaticGatheringTakesOneStepAtATime) {
    enter();
    UserConfig::setConf("IsAutoXiuLian", 1);
    net().setPlayerValue(attr_xiulian_lv, 8);
    const Value need = GameConfigManager::getXiuLianCfgByLv(8)["lingqi"];
    setValues({{attr_ling_count, need}});
    EXPECT_SENT(C_2010_NULL, {});
    // The first request stays unanswered while more energy arrives, and is put back into last
    // before the reply below.
    const Request first = last;
    setValues({{attr_ling_count, 9 * need.num()}});
    EXPECT_NOT_SENT(C_2010_NULL);

    // The step has cost one need, 9 - 1 = 8, and its new level is told ahead of the answer. The
    // next request must wait for that answer.
    setValues({{attr_ling_count, 8 * need.num()}, {attr_xiulian_lv, 9}});
    last = first;
    reply(0);
    EXPECT_SENT(C_2010_NULL, {}) << "what is left suffices for the next one";
    setValues({{attr_ling_count, 7 * need.num()}, {attr_xiulian_lv, 10}});
    reply(0);
    EXPECT_NOT_SENT(C_2010_NULL) << "a break-through waits for the player";
}

TEST_F(Cultivation, WhatOneMessageTellsIsLookedAtAsAWhole) {
    enter();
    UserConfig::setConf("IsAutoXiuLian", 1);
    net().setPlayerValue(attr_xiulian_lv, 9);
    // The energy stands before the level. If it were acted on at once, the level would still be 9
    // and a request would go out, though the same message makes the next step a break-through.
    setValues({{attr_ling_count, 1e6}, {attr_xiulian_lv, 10}});
    EXPECT_NOT_SENT(C_2010_NULL);
}

TEST_F(Cultivation, InThePracticeGameAutomaticGatheringStopsAtABreakThrough) {
    enterAsVeteran();
    step(1);
    press("btn_head");
    tap("修炼");
    step(0.3);
    press("check_auto");
    EXPECT_EQ(playerValue(attr_xiulian_lv), 110);
    EXPECT_EQ(textIn(shown("img_face"), "txt_words"), "突破");
    // The pills are counted after the automatic run, so the difference of 110 belongs to the one
    // break-through that is pressed by hand.
    const int pills = held("I4901001");
    press("btn_up");
    EXPECT_EQ(playerValue(attr_xiulian_lv), 111);
    EXPECT_EQ(held("I4901001"), pills - 110);
    shut("Panel_role");
    // Reading the settings again shows that the tick was stored and not just held in memory.
    UserConfig::reloadData();
    EXPECT_EQ(UserConfig::getConf("IsAutoXiuLian"), 1);
}

}  // namespace
