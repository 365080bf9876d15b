// The dialog of a hidden weapon's skill.
#include "practice/ways.h"
#include "with_items.h"

namespace {

class HiddenWeaponSkill : public WithItems {};

TEST_F(HiddenWeaponSkill, ABookRaisesIt) {
    enterAsVeteran();
    // Counted before the dialog is used, so the check at the end measures exactly one book for the
    // one raise.
    const int books = held("I5712001");
    Player::tapFunctionButton("so_348");
    play("暗器");
    play("btn_skill_up");
    step(0.5);
    play("btn_cancle");
    EXPECT_EQ(textOf("txt_skillname"), "暗器·飞蝗神石 Lv.2");
    EXPECT_EQ(held("I5712001"), books - 1);
}

TEST_F(HiddenWeaponSkill, TheButtonStaysAtTheTopAndALateAnswerIsStillAnnounced) {
    enter();
    // The count is shared with the listener, which is not removed here and so must not refer to a
    // local of this test.
    auto raised = std::make_shared<int>(0);
    net().addEventListener(EVENT_SKILL_ANQI, [raised](const Value&) { ++*raised; });
    open("Panel_anqi_skillup", {{"b_type", 2}});
    answer(C_3201_IntIdMsg, {{"skilllv", 6}});
    EXPECT_TRUE(says("node_lbnext", "已满级"));
    EXPECT_FALSE(shown("lay_cost"));
    tap("btn_cancle");
    EXPECT_SENT(C_3203_IntIdMsg, {{"intValue", 2}});
    // The raise is answered after its dialog has gone. The event must still be dispatched, and
    // just once.
    shut("Panel_anqi_skillup");
    reply(0, {{"intValue", 6}});
    EXPECT_EQ(*raised, 1);
}

}  // namespace
