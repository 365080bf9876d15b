// Arranging the quick bar and the skills of automatic fighting.
#include "app/UserConfig.h"
#include "app/const/GlobalDef.h"
#include "app/ui/widgets/Com_listView.h"
#include "engine/input.h"
#include "skills/skills_test.h"

// Drags skills and items about the pages of Panel_key_base and compares bar(), which lists the
// filled slots as slot:id. SetUp enters the game and learns six skills, and the derived PC fixture
// differs in its platform alone. Changes to the bar are sent when the window closes; the order for
// automatic fighting goes to UserConfig instead.
class QuickBarPages : public SkillsTest {
protected:
    // platform() is virtual and SetUp runs after construction, so the PC fixture's override is in
    // force here.
    void SetUp() override {
        enter(platform());
        for (int prefix : {100002, 100005, 100010, 140000, 160000, 130000}) learn(prefix);
    }
    virtual const char* platform() const { return "windows"; }

    // Images count from 1 and slots from 0: on the first skill page image 3 is slot 2. On the
    // second page image 1 is still slot 0, but image 3 is slot 7. On the item page image 1 is slot
    // 21.
    static Node image(int number) { return shown("img_yuankuang_" + std::to_string(number)); }
    static Node ground() { return shown("txt_title"); }
};

TEST_F(QuickBarPages, SkillsAreDraggedOntoBetweenAndOffTheSlots) {
    setBar({{2, 100005}, {9, 100002}});
    open("Panel_key_base");
    Node list = in("Panel_key_skill", "ListView");
    auto listed = [&](int position) { return Com_listView(list.id()).getItemAtIndex(position).get("Image_icon"); };
    drag(listed(3), image(3));
    EXPECT_EQ(bar(), "2:100002 9:100005") << "it had a slot on the other page, so the two change places";
    drag(listed(1), image(3));
    EXPECT_EQ(bar(), "2:130000 9:100005") << "it had none, so the other one leaves";
    drag(listed(2), image(1));
    EXPECT_EQ(bar(), "0:100005 2:130000");
    drag(listed(4), ground());
    EXPECT_EQ(bar(), "0:100005 2:130000");

    tap("btn_right");
    EXPECT_TRUE(says(read("Panel_key_skill"), "第二页"));
    drag(image(1), image(3));
    EXPECT_EQ(bar(), "2:130000 7:100005");
    // The point is worked out while the image is still on show, then pressed once tab_3 has hidden
    // the page.
    Vec2 overSlot = image(3).toWorld({10, 10});
    tap("tab_3");
    Player::drag(overSlot, ground().toWorld({}));
    EXPECT_EQ(bar(), "2:130000 7:100005") << "a hidden page takes no drags";
    tap("tab_1");
    drag(image(3), ground());
    EXPECT_EQ(bar(), "2:130000");
    EXPECT_FALSE(isOpen("Panel_skill_tips"));
}

TEST_F(QuickBarPages, ADragThatTheSystemBreaksOffMovesNothing) {
    setBar({{2, 100005}});
    open("Panel_key_base");
    const Vec2 home = image(3).worldBox().centre(), other = image(4).worldBox().centre();
    Input::touch(Touch::Began, home);
    for (Touch::Phase phase : {Touch::Moved, Touch::Cancelled}) {
        Input::touch(phase, other);
        step();
    }
    EXPECT_EQ(bar(), "2:100005");
    drag(image(3), image(4));
    EXPECT_EQ(bar(), "3:100005") << "the next drag is free";
}

TEST_F(QuickBarPages, DefaultAndClearSpareTheComboAndClosingSaves) {
    setBar({{10, 170001}, {11, 132000}});
    open("Panel_key_base");
    tap("btn_duihuan");
    EXPECT_EQ(bar(), "0:130000 1:100005 2:100002 3:160000 11:132000");
    tap("btn_duihuan_0");
    EXPECT_EQ(bar(), "11:132000");
    EXPECT_NOT_SENT(C_323_QuickBarMoveControlerResp);
    listen(EVENT_QUICK_CHANGE);
    tap("btn_close");
    EXPECT_EQ(eventNames(), "EVENT_QUICK_CHANGE");
    // Five skills went off the bar, 170001 under the default and the four default ones on
    // clearing, and five entries are sent. 132000 in slot 11 stayed throughout.
    Value saved = takeSent(C_323_QuickBarMoveControlerResp)["list"];
    EXPECT_EQ(saved.size(), 5u);
    EXPECT_TRUE(sameBody(saved[1], {{"intValue", -1}, {"intValue2", 10}, {"strValue", "170001"}}));
}

TEST_F(QuickBarPages, ItemsAreDraggedFromWhatTheBagHas) {
    give("I2206001", 5);
    give("I2100002", 9);
    open("Panel_key_base", 2);
    auto cell = [](int position) { return Com_listView(in("Panel_key_item", "ListView").id()).getItemAtIndex(position); };
    drag(cell(2), image(1));
    EXPECT_EQ(bar(), "") << "a default item that the player lacks";
    tap("btn_duihuan");
    EXPECT_EQ(bar(), "21:I2100003 22:I2205001 23:I2206001");
    drag(cell(3), image(1));
    EXPECT_EQ(bar(), "21:I2206001 22:I2205001 23:I2100003");
    drag(cell(4), image(2));
    drag(image(3), ground());
    EXPECT_EQ(bar(), "21:I2206001 22:I2100002");
}

TEST_F(QuickBarPages, TheAutomaticOrderKeepsItsGapsAndIsStoredOnLeaving) {
    UserConfig::setConf("SkillsStore", List{100002, 100005, -1, 130000});
    open("Panel_key_base", {{"tab", 3}});
    // 130000 leaves the fourth slot and drives out 100005, which does not take the freed slot as
    // it would on the quick bar. The next two drags swap 130000 with 100002, then move 100002 on
    // to the fifth slot.
    drag(Com_listView(in("Panel_key_ai", "list_skill").id()).getItemAtIndex(1), image(2));
    drag(image(1), image(2));
    drag(image(2), image(5));
    tap("check_box");
    EXPECT_EQ(G_IsDIYSkill, 1);
    tap("btn_close");
    EXPECT_TRUE(sameBody(UserConfig::getConf("SkillsStore"), List{130000, -1, -1, -1, 100002}));

    step(0.5);
    open("Panel_key_base", {{"tab", 3}});
    tap("btn_clear");
    tap("btn_close");
    // A cleared order is stored as an empty list, not as a row of -1.
    EXPECT_TRUE(UserConfig::getConf("SkillsStore").empty());
}

class QuickBarPagesOnThePc : public QuickBarPages {
    const char* platform() const override { return "windows1"; }
};

TEST_F(QuickBarPagesOnThePc, HaveTheBasicAttackTenSkillSlotsAndTwoItemSlots) {
    open("Panel_key_base");
    tap("btn_duihuan");
    // The default put 100001 in slot 1, which is image 2; image 10 is slot 9.
    drag(image(2), image(10));
    tap("tab_2");
    tap("btn_duihuan");
    EXPECT_EQ(bar(), "0:130000 2:100005 3:100002 4:160000 9:100001 21:I2205001 22:I2206001");
}
