// The three souls and seven spirits.
#include "core/format.h"
#include "with_items.h"

namespace {

class Souls : public WithItems {
protected:
    // Gives all ten codes, 29 to 38, the same level, so that a test need only change the ones it
    // is about.
    void enterAt(int level) {
        enter();
        net().mIsActiveSHQP = true;
        for (int code = 29; code <= 38; ++code) net().setEquipSHQPLevel(code, level);
    }
    static int litStars() {
        return static_cast<int>(std::ranges::count_if(shown("lay_star").children(), [](Node star) { return !star.gray(); }));
    }
};

TEST_F(Souls, AllTenAreRaisedAndResonate) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1181");
    EXPECT_FALSE(shown("btn_up").touchable());
    // Either item can pay for a raise, so their sum is compared. It is taken before the
    // activation, so the 50 covers that step and the ten raises together.
    const int pills = held("I5290029") + held("I5290030");
    press("btn_jihuo");
    // The counter tells how many are raised before this one: at place 3 it reads 3/10. That place
    // is chosen with btn_2 and not with an img_item button.
    for (int place = 0; place < 10; ++place) {
        if (place == 3) press("btn_2");
        else press("img_item_" + std::to_string(place));
        EXPECT_EQ(textOf("txt_val"), formatText("%d/10", {place}));
        press("btn_up");
    }
    EXPECT_EQ(held("I5290029") + held("I5290030"), pills - 50);
    EXPECT_EQ(textOf("cur_title"), "灵识·一重·英魄·1级");
    EXPECT_TRUE(shown("img_max_desc"));
    EXPECT_TRUE(hasDot("btn_gongming"));

    press("btn_gongming");
    press("btn_jihuo");
    EXPECT_EQ(textOf("txt_weijihuo", 1), "已激活");
    EXPECT_EQ(textOf("txt_weijihuo", 2), "未激活");
    EXPECT_FALSE(hasDot("btn_gongming"));
}

TEST_F(Souls, TheStarsShowTheLevelWithinItsTen) {
    enterAt(0);
    // A code's place is the code less 29, so 30 is img_item_1 and 32 is behind btn_2. Level 13
    // lights 3 stars; level 20 lights all 10 and not none.
    net().setEquipSHQPLevel(30, 13);
    net().setEquipSHQPLevel(31, 20);
    net().setEquipSHQPLevel(32, 61);
    open("Panel_sanhun_qipo");
    EXPECT_EQ(litStars(), 0);
    press("img_item_1");
    EXPECT_EQ(litStars(), 3);
    press("img_item_2");
    EXPECT_EQ(litStars(), 10);
    press("btn_2");
    EXPECT_EQ(textOf("cur_title_0"), "已满阶");
    EXPECT_FALSE(shown("btn_up"));
}

TEST_F(Souls, ATierIsOfferedWhenAllReachItAndKeptAfterClosing) {
    enterAt(41);
    net().setEquipSHQPLevel(38, 40);
    net().updateSanHunQiPoGongMingList(1, 1);
    open("Panel_sanhun_qipo");
    press("btn_gongming");
    EXPECT_FALSE(shown("btn_jihuo", 2));
    tap("btn_jihuo");
    EXPECT_SENT(C_2238_IntIdMsg, {{"intValue", 1}});
    shut("Panel_sanhun_qipo");
    // Listening starts after the window is shut and before the reply, so the single event recorded
    // comes from the answer and needs no open window.
    listen(EVENT_SHQP_ACTIVE_GM_SYS);
    reply(0);
    EXPECT_EQ(net().tbSHQPGongMingState[2], 1);
    EXPECT_EQ(eventNames(), EVENT_SHQP_ACTIVE_GM_SYS);
}

}  // namespace
