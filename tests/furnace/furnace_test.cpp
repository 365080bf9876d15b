// The divine furnace.
#include "app/manager/config/immortal.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "core/format.h"
#include "engine/input.h"
#include "practice/ways.h"
#include "with_items.h"

using namespace Const;

namespace {

class Furnace : public WithItems {
protected:
    // A test may write into the furnace's rows, as the one on blood jade does. Dropping the model
    // keeps such changes from reaching the next test.
    ~Furnace() override { GameConfigManager::shenluModel.drop(); }

    void show(int tab) {
        open("Panel_shenlu_base", {{"tab", tab}});
        step(0.3);
    }
};

TEST_F(Furnace, EachPieceIsAPanelOfItsOwnToThoseWhoListen) {
    enter();
    show(1);
    // Done before listening starts, so the events are those of the second change alone.
    tap("血玉");
    listen(EVENT_PANEL_CLOSED);
    listen(EVENT_PANEL_OPENED);
    tap("灵宝");
    std::set<std::string> told;
    for (const Value& event : events) told.insert(event["name"].str() + " " + event["pName"].str());
    EXPECT_EQ(told, (std::set<std::string>{"EVENT_PANEL_CLOSED Panel_shenlu_xuanbing", "EVENT_PANEL_CLOSED Panel_shenlu_xueyu",
                                           "EVENT_PANEL_OPENED Panel_shenlu_lingbao"}));
    // The set above ignores order and would hide a repeat; the count shows that each event came
    // once.
    EXPECT_EQ(events.size(), 3u);
    EXPECT_EQ(textOf("txt_title_3"), "激活属性");
    EXPECT_EQ(textOf("txt_attr_next_1"), "100-200");
    tap("btn_jihuo");
    EXPECT_SENT(C_1257_IntIdMsg, {{"intValue", 2}});
}

TEST_F(Furnace, TheStepFollowsTheRowAndIsSentWhateverIsHeld) {
    enter();
    struct Case { int level; const char *button, *label, *cost; int request; };
    // Level 9 is raised with experience, while 10 ends a stage and is broken through for diamonds,
    // with another button and another message. The bag and purse are empty, so the cost does not
    // hold the request back.
    const Case cases[]{
        {9, "btn_shengji", "消耗玄兵经验:", "8100", C_1258_IntIdMsg},
        {10, "btn_shengjie", "突破消耗钻石:", "500", C_1276_IntIdMsg},
    };
    for (const auto& c : cases) {
        net().setPlayerValue(attr_XuanBingLv, c.level);
        show(1);
        EXPECT_EQ(textOf("txt_desc_2"), c.label);
        EXPECT_EQ(textOf("txt_xiaohao"), c.cost);
        tap(c.button);
        EXPECT_SENT(c.request, {{"intValue", 0}});
        shut("Panel_shenlu_base");
    }
    // The last level has no next attributes and no button, just the mark for the maximum.
    net().setPlayerValue(attr_XuanBingLv, 60);
    show(1);
    EXPECT_EQ(textOf("txt_attr_now_1"), "12%");
    EXPECT_TRUE(shown("img_max_level"));
    EXPECT_FALSE(shown("btn_shengjie") || shown("txt_title_3"));
}

TEST_F(Furnace, TheSecondHalfOfADoubleTapDoesNotBreakThroughForDiamonds) {
    enter();
    net().setPlayerValue(attr_XuanBingLv, 9);
    show(1);
    // The place is kept, not the button: after the rise the button for diamonds stands where the
    // one for experience was.
    const Vec2 place = shown("btn_shengji").worldBox().centre();
    Input::tap(place);
    EXPECT_SENT(C_1258_IntIdMsg, {{"intValue", 0}});
    reply(0);
    setValues({{attr_XuanBingLv, 10}});            // some servers tell it after their answer
    step(0.2);
    EXPECT_TRUE(shown("btn_shengjie"));
    // Comes 0.2 seconds after the change and must be swallowed. After another 0.4 the same tap
    // counts.
    Input::tap(place);
    EXPECT_NOT_SENT(C_1276_IntIdMsg);
    step(0.4);
    Input::tap(place);
    EXPECT_SENT(C_1276_IntIdMsg, {{"intValue", 0}});
}

TEST_F(Furnace, BloodJadeShowsItsStageAndGrade) {
    enter();
    net().setPlayerValue(attr_XueYuLv, 1);
    struct Case { int index; const char *stage, *grade; float plate; };
    // The stage is the index divided by ten and rounded up: 101 gives 11, 415 gives 42 and 501
    // gives 51. The plate grows with the text, 0.5 for two characters, 0.8 for three and 1 for
    // four.
    const Case cases[]{
        {10, "一\n阶", "", 0.5f},        {100, "十\n阶", "", 0.5f},        {101, "十\n一\n阶", "王", 0.8f},
        {200, "二\n十\n阶", "王", 0.8f}, {415, "四\n十\n二\n阶", "神", 1}, {501, "五\n十\n一\n阶", "", 1},
    };
    for (const auto& c : cases) {
        // The row of level 1 gets the index of the case, so the player's level can stay the same
        // throughout.
        GameConfigManager::getShenluModelByType(1)[1].set("index", c.index);
        show(2);
        EXPECT_EQ(textOf("txt_font"), c.stage);
        EXPECT_EQ(shown("img_grade") ? textIn(shown("img_grade"), "txt_words") : "", c.grade);
        EXPECT_EQ(shown("img_dengjie").scale().y, c.plate);
        shut("Panel_shenlu_base");
    }
}

TEST_F(Furnace, InThePracticeGameAPieceIsActivatedRaisedAndBrokenThrough) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1014");
    tap("灵宝");
    EXPECT_EQ(textOf("txt_dormant"), "灵宝尚未激活");
    tap("btn_jihuo");
    step(0.3);
    EXPECT_TRUE(shown("btn_shengji"));
    tap("玄兵");
    const double diamonds = net().getDiamond();
    // Two rises and one breakthrough end at level 21, the first of a new stage, hence one lit
    // star. The 1000 diamonds are the price of the breakthrough.
    for (const char* button : {"btn_shengji", "btn_shengji", "btn_shengjie"}) {
        tap(button);
        step(0.3);
    }
    EXPECT_EQ(playerValue(attr_XuanBingLv), 21);
    EXPECT_EQ(net().getDiamond(), diamonds - 1000);
    EXPECT_TRUE(!shown("img_star_1").gray() && shown("img_star_2").gray());
}

TEST_F(Furnace, WithoutAWishItOpensOnTheFirstPieceThatIsOpen) {
    enter();
    // With the first two pieces closed and no tab in the arguments, the window has to pass over
    // both and begin with the third.
    FunManager::sysClose("so_1036");
    FunManager::sysClose("so_1037");
    open("Panel_shenlu_base");
    EXPECT_EQ(textOf("txt_dormant"), "灵宝尚未激活");
}

}  // namespace
