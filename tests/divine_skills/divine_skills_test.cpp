// The divine skills.
#include "practice/ways.h"
#include "with_items.h"

namespace {

class DivineSkills : public WithItems {
protected:
    void show(int level) {
        net().tbShenJiList.set(1, level);
        open("Panel_shenji");
        step(0.3);
    }
    // Returns the markup and not the plain text, so that ">200<" matches the whole number between
    // two tags and not a part of a longer one.
    static std::string markup(int cell, const char* text) { return shown("list_attr", cell).get<RichText>(text).markup(); }
};

TEST_F(DivineSkills, LevelZeroPreviewsTheFinishedLineAndTheTopLevelEndsIt) {
    enter();
    struct Case { int level; const char *now, *next, *button; };
    // Level 0 shows the value of the top level, 602720, as a promise and has no next value. Level
    // 1 shows 200 and then 202. At 101 there is nothing to buy, so the cost goes and the button is
    // dead.
    const Case cases[]{
        {0, ">602720<", "", "升级"},
        {1, ">200<", "202", "升级"},
        {101, ">602720<", "已满级", "已满级"},
    };
    for (const auto& c : cases) {
        show(c.level);
        EXPECT_NE(markup(2, "curTxt").find(c.now), std::string::npos) << c.level;
        EXPECT_EQ(markup(2, "nextTxt"), c.next);
        EXPECT_EQ(shown("btn_shengji").as<Button>().title(), c.button);
        EXPECT_EQ(shown("btn_shengji").touchable(), c.level < 101);
        EXPECT_EQ(bool(shown("txt_active_cost")), c.level < 101);
        EXPECT_EQ(shown("txt_skill_name").as<RichText>().markup().find("(满级获得)") != std::string::npos, c.level == 0);
        shut("Panel_shenji");
    }
}

TEST_F(DivineSkills, TheLevelIsStoredBeforeAnybodyHearsOfItAlsoAfterClosing) {
    enter();
    show(3);
    tap("btn_shengji");
    EXPECT_SENT(C_3431_IntIdMsg, {{"intValue", 1}});
    shut("Panel_shenji");
    int heard = 0;
    // Reads the list while the event is being sent round. Hearing 4 proves that the level was
    // stored first, and by something other than the closed page.
    const int listener = net().addEventListener(S_3431_Int2IdMsg, [&](const Value&) { heard = net().tbShenJiList[1].i(); });
    reply(0, {{"intValue", 1}, {"intValue2", 4}});
    net().removeEventListener(listener);
    EXPECT_EQ(heard, 4);
}

TEST_F(DivineSkills, InThePracticeGameALineRisesOnTheSkillWindowsLastTab) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1013");
    tap("神技");
    step(0.3);
    const int before = held("I9000001");
    tap("btn_shengji");
    step(0.3);
    EXPECT_EQ(textOf("txt_lv"), "8");
    // Going up to level 8 costs 17 of this item.
    EXPECT_EQ(held("I9000001"), before - 17);
}

}  // namespace
