// The artefact window: magic treasures, formations and divine swords.
#include "app/manager/config/treasures.h"
#include "app/manager/opening/FunManager.h"
#include "engine/input.h"
#include "practice/ways.h"
#include "with_items.h"

namespace {

// The fixture serves two kinds of test. Those that begin with enterAsVeteran play through the
// window and look at the outcome; those that begin with enter write each answer themselves, and so
// decide the order in which answers come back.
class Artefacts : public WithItems {
protected:
    static std::string page() { return pageIn("Panel_specail_base"); }
    // Level 0 with skill 0 describes a type that has not been activated, for which the page shows
    // sp_weijihuo. The defaults describe a type with no experience and its skill at 1.
    static Value detail(int level, int exp = 0, int skill = 1) {
        return Record{{"lv", level}, {"exp", exp}, {"skillLv", skill}, {"index", 0}};
    }

    // Opens the panel on type 1 and answers its two requests, the list and then the detail. The
    // panel's name decides whether the requests for swords or for treasures are answered. The list
    // holds the same pair for every test; the level a test starts from is in firstDetail.
    void openWith(const char* panel, const Value& firstDetail) {
        const bool swords = std::string_view(panel) == "Panel_shenjian";
        sent.clear();
        open(panel);
        answer(swords ? C_3447_NULL : C_2166_NULL, {{"list", List{Record{{"intValue", 1}, {"intValue2", 2}}}}});
        answer(swords ? C_3448_IntIdMsg : C_2167_IntIdMsg, firstDetail);
    }
    // The expected request leaves the queue, so an EXPECT_NOT_SENT that follows speaks only of
    // later feeds.
    void expectFeed(int type = 1) { EXPECT_SENT(C_2169_Int2IdMsg, {{"intValue", type}, {"intValue2", 0}}); }
    void fed(int level, int exp) { reply(0, {{"intValue", level}, {"intValue2", exp}}); }
};

TEST_F(Artefacts, ATreasureIsActivatedFedTaughtAndShownAndASwordFollows) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1015_a");
    EXPECT_TRUE(hasDot("tab_fabao"));
    play("ListView_fabao", 3);
    EXPECT_TRUE(shown("sp_weijihuo"));
    play("btn_active");
    step();
    EXPECT_EQ(net().fabaoLvList[3], 1);
    EXPECT_EQ(wordsOn("img_fabaoname"), "混天绫");

    // Counted after the activation, so that a drop can only come from feeding.
    const int stones = held("I5290001");
    play("btn_up_auto");
    step(2);
    EXPECT_EQ(net().fabaoLvList[3], 2);
    EXPECT_LT(held("I5290001"), stones);
    // The start button is back without a tap on the stop button: the run ended by itself at level
    // 2.
    EXPECT_TRUE(shown("btn_up_auto"));
    play("check_se");
    EXPECT_TRUE(ticked("check_se"));
    // The figure wears the resId of the first row for type 3, although the treasure has reached
    // level 2.
    EXPECT_EQ(net().mainGhost.NetAttr(Const::net_fabao), GameConfigManager::getFabaoByType(3)[1]["resId"]);
    play("btn_fabaopro");
    confirm();
    step();
    EXPECT_EQ(textOf("txt_pills"), "1/2");

    play("ListView_fabao", 1);
    // Type 3 is the one being worn, so the tick must not carry over to type 1.
    EXPECT_FALSE(ticked("check_se"));
    EXPECT_TRUE(hasDot("ListView_fabao", 1));
    play("btn_shengjie");
    play("btn_cancle");
    EXPECT_EQ(textOf("txt_skillname"), "琉璃瓶 Lv.3");
    play("btn_close", 2);

    play("tab_shenjian");
    step();
    EXPECT_FALSE(isOpen("Panel_fabao"));
    EXPECT_FALSE(shown("btn_fabaopro"));
    EXPECT_TRUE(hasDot("btn_shengjie"));
    // This sword starts at 5. Feeding brings it to 6, where the page offers a breakthrough, and
    // btn_active makes that step to 7. For sword 2, which is not yet active, the same button
    // activates it.
    play("btn_up_auto");
    step(1);
    EXPECT_EQ(net().shenjianLvList[1], 6);
    EXPECT_TRUE(says("node_lb_next", "可突破当前等级"));
    play("btn_active");
    EXPECT_EQ(net().shenjianLvList[1], 7);
    play("ListView_fabao", 2);
    play("btn_active");
    EXPECT_EQ(net().shenjianLvList[2], 1);
}

TEST_F(Artefacts, QuickTapsActivateAndDoNotFeedOrFeedAndDoNotBreakThrough) {
    const auto tapTwice = [](const char* button, float side) {
        // The place is worked out once, before the first tap, so the second tap lands on whatever
        // has come to lie there. A third of the width from the centre is still inside the button.
        const Rect box = shown(button).worldBox();
        const Vec2 place{box.centre().x + side * box.w / 3, box.centre().y};
        for (double pause : {0.2, 0.5}) {
            Input::tap(place);
            step(pause);
        }
    };
    enterAsVeteran();
    Player::tapFunctionButton("so_1015_a");
    play("ListView_fabao", 3);
    const int stones = held("I5290001");
    // The stones are unchanged, so the second tap, 0.2 seconds after the first, did not feed the
    // treasure that had just become active.
    tapTwice("btn_active", 1);
    EXPECT_EQ(net().fabaoLvList[3], 1);
    EXPECT_EQ(held("I5290001"), stones);

    play("tab_shenjian");
    step();
    // The bound of 20 makes a sword that never gains a level fail the test instead of hanging it.
    // Level 6 rather than 7, with I5207101 still held, shows that the last second tap did not
    // break through.
    for (int feed = 0; feed < 20 && net().shenjianLvList[1] == 5; ++feed) tapTwice("btn_up", 1);
    EXPECT_EQ(net().shenjianLvList[1], 6);
    EXPECT_EQ(held("I5207101"), 1);
}

TEST_F(Artefacts, AClosedTabGivesWayToTheFirstAndASecondOpeningKeepsTheTab) {
    enter();
    const Value swords = FunManager::getOpenByDataId("so_1015_c");
    // The entry is changed in place, so the window finds the swords closed when it opens.
    swords.set("par", List{9999});
    swords.set("isOpen", false);
    open("Panel_specail_base", {{"tab", 3}});
    EXPECT_EQ(page(), "Panel_fabao");
    open("Panel_specail_base", {{"tab", 2}});
    EXPECT_EQ(page(), "Panel_fabao");
}

TEST_F(Artefacts, ARunEndsWithTheFeedThatCompletesTheLevelAndHasOneRequestUnderWay) {
    enter();
    openWith("Panel_fabao", detail(1, 700));
    tap("btn_up_auto");
    expectFeed();
    // Stopping and starting again while a feed is unanswered must not send a second one. The run
    // goes on when that answer arrives, from 700 to 800 and then to 900.
    tap("btn_stop_auto");
    tap("btn_up_auto");
    EXPECT_NOT_SENT(C_2169_Int2IdMsg);
    fed(1, 800);
    expectFeed();
    fed(1, 900);
    expectFeed();
    // The third feed is still unanswered, yet the start button is already back: that feed
    // completes the level, so no other will follow it.
    EXPECT_TRUE(shown("btn_up_auto"));
    fed(2, 0);
    EXPECT_NOT_SENT(C_2169_Int2IdMsg);
    EXPECT_EQ(net().fabaoLvList[1], 2);
}

TEST_F(Artefacts, AnAnswerBelongsToTheTypeThatWasSent) {
    enter();
    openWith("Panel_fabao", detail(1, 100));
    tap("btn_up_auto");
    expectFeed();
    tap("ListView_fabao", 2);
    tap("ListView_fabao", 3);
    // This answers the feed sent for type 1, although type 3 is now selected. It must raise type 1
    // and must not continue the run on another type.
    fed(2, 0);
    // The older detail request was for type 2. Its answer is kept, but lay_detail stays hidden
    // until the answer for the selected type 3 arrives.
    answer(C_2167_IntIdMsg, detail(5));
    EXPECT_NOT_SENT(C_2169_Int2IdMsg);
    EXPECT_EQ(net().fabaoLvList[1], 2);
    EXPECT_FALSE(shown("lay_detail"));
    answer(C_2167_IntIdMsg, detail(0, 0, 0));
    EXPECT_TRUE(shown("sp_weijihuo"));
    EXPECT_EQ(textOf("txt_skill_lv"), "LV.12");
    // No answer follows this tap, so the text for level 5 comes from the detail that was kept
    // earlier.
    tap("ListView_fabao", 2);
    EXPECT_TRUE(says("node_lb_now", GameConfigManager::getFaBaoByTypeAndLv(2, 5)["magicPars"][2].str().c_str()));
}

TEST_F(Artefacts, APaidStepIsKeptWhenItsAnswerComesAfterClosing) {
    // The member levels refers to the player's own list, so it shows a change made after the table
    // was built.
    struct Case { const char *panel, *button; int request, level; Value answer, levels; };
    enter();
    put(0, "I5200001");
    put(1, "I5207101");
    const Case cases[]{
        {"Panel_fabao", "btn_active", C_2168_IntStrMsg, 0, Record{{"intValue", 1}}, net().fabaoLvList},
        {"Panel_fabao", "btn_up", C_2169_Int2IdMsg, 1, Record{{"intValue", 2}}, net().fabaoLvList},
        {"Panel_shenjian", "btn_active", C_3441_IntStrMsg, 0, Record{{"intValue", 1}}, net().shenjianLvList},
        {"Panel_shenjian", "btn_up", C_3442_Int2IdMsg, 1, Record{{"intValue", 2}, {"strValue", "1"}}, net().shenjianLvList},
    };
    for (const Case& one : cases) {
        openWith(one.panel, detail(one.level));
        tap(one.button);
        // The window is closed before the answer comes, so the new level has to be stored without
        // the window's help. A start at 0 must give 1, and a start at 1 must give 2.
        shut(one.panel);
        answer(one.request, one.answer);
        EXPECT_EQ(one.levels[1], one.level + 1) << one.panel << one.button;
    }

    open("Panel_shenjian");
    tap("btn_fabaopro");
    confirm();
    shut("Panel_shenjian");
    answer(C_3445_NULL, {{"intValue", 2}});
    EXPECT_EQ(net().shenJianReceiveStat, 2);
}

TEST_F(Artefacts, ActivationWantsItsItemAndTheBarIsNeverMoreThanFull) {
    enter();
    openWith("Panel_fabao", detail(0, 0, 0));
    tap("btn_active");
    EXPECT_EQ(told(), "道具不足");
    EXPECT_NOT_SENT(C_2168_IntStrMsg);

    // Here the activation did not start in this window, which must ask for the detail of type 1
    // again to show it.
    push(S_2168_IntIdMsg, {{"intValue", 1}});      // the bag's
    EXPECT_SENT(C_2167_IntIdMsg, {{"intValue", 1}});
    reply(0, detail(1, 5000));
    EXPECT_EQ(shown("load_add").as<ProgressBar>().percent(), 100);
}

TEST_F(Artefacts, ASkillAndAPillBelongToTheTypeThatWasSent) {
    enter();
    put(0, "I5291001");
    openWith("Panel_fabao", detail(1));
    // Answers a request made for type 1 while type 2 is selected, then checks that type 2 still
    // has its own skill and pills. The refused detail request on the way back keeps fresh data
    // from hiding a wrong entry.
    auto visitSecond = [this](int request, int value) {
        tap("ListView_fabao", 2);
        answer(request, {{"intValue", value}});
        answer(C_2167_IntIdMsg, detail(2));
        EXPECT_EQ(textOf("txt_skill_lv") + " " + textOf("txt_pills"), "LV.1 0/2");
        tap("ListView_fabao", 1);
        answer(C_2167_IntIdMsg, {}, 1);            // so that the page shows what it has kept
    };
    tap("btn_fabaopro");
    confirm();
    step(0.5);
    visitSecond(C_2172_IntIdMsg, 1);
    // The second figure follows the level in these details: 1 for type 1 at level 1, and 2 for
    // type 2 at level 2.
    EXPECT_EQ(textOf("txt_pills"), "1/1");

    tap("btn_shengjie");
    tap("btn_cancle");
    tap("btn_close");
    visitSecond(C_2170_IntIdMsg, 2);
    EXPECT_EQ(textOf("txt_skill_lv"), "LV.2");
}

}  // namespace
