// The wing window.
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "engine/input.h"
#include "practice/ways.h"
#include "with_items.h"

namespace {

// Plays the wing window in two ways: a veteran's login lets the practice game answer, while openAt
// logs in with a given wing and leaves the answers to the test. A run is a chain in which a tap
// sends one attempt, and the answer to it sends the next until the grade rises or an attempt is
// refused. Levels count from 0 and grades from 1, so lv 2 is read as "3阶". Tests check the window,
// the requests and the figure on the map, which must agree.
class Wings : public WithItems {
protected:
    // The wing goes into the login record, so the window finds it there when it opens; args choose
    // the page, as "2_5" does below.
    void openAt(const Value& cloak, const Value& args = {}) {
        enter({{"cloak", cloak}});
        open("Panel_wing", args);
    }
    // A matched request is used up: a later EXPECT_NOT_SENT in the same test would otherwise still
    // find this one.
    void expectAttempt() { EXPECT_SENT(C_1193_Int2IdMsg, {{"intValue", 0}, {"intValue2", 1}}); }
    // An unchanged level means that only the blessing grew and the run goes on; a higher level
    // with blessing 0 is a rise and ends it.
    void blessed(int level, int blessing) { reply(0, {{"lv", level}, {"lucky", blessing}, {"cloakLuckTime", 0}, {"zhandouli", 1}}); }
    static int wingOnMap() { return net().mainGhost.NetAttr(Const::net_wing).i(); }
};

TEST_F(Wings, TheWingRisesShowsAnOldGradeLearnsASkillAndGainsTheElements) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1017");
    EXPECT_TRUE(hasDot("tab_level"));
    play("btn_up_auto");
    // The run needs several answers, one after the other, so the single frame in play would not
    // bring it to its end.
    step(1);
    EXPECT_EQ(wordsOn("img_grade"), "6阶");
    EXPECT_EQ(textOf("txt_time"), "本阶祝福为限时24小时");
    // Kept to prove that the tick below changes the figure on the map, and not just the box in the
    // window.
    const int newest = wingOnMap();
    play("btn_left");
    EXPECT_FALSE(ticked("check_se"));
    play("check_se");
    EXPECT_TRUE(ticked("check_se"));
    EXPECT_NE(wingOnMap(), newest);

    play("tab_skill");
    EXPECT_TRUE(shown("list_skill", 7).get("img_mark").visible());
    play("list_skill", 7);
    play("btn_skill");
    // Learning opens a window of its own, which is closed before the page beneath is read.
    shut("Panel_skill_open");
    EXPECT_EQ(net().getSkill(140010)["lv"], 1);
    EXPECT_EQ(textOf("txt_skill_lv"), "Lv.1");

    play("tab_yuansu");
    play("btn_active");
    EXPECT_TRUE(ticked("check_se"));
    play("btn_up");
    EXPECT_EQ(textOf("txt_amount"), "20/1000");

    play("tab_level");
    play("node_item");
    play("卸下");
    EXPECT_FALSE(net().getBagItemInfo(ItemConst::cloakEquipIndex)[0]);
}

TEST_F(Wings, OnlyTheAnswerToItsLastRequestCarriesARunOn) {
    openAt({{"lv", 1}, {"resId", 1}, {"lucky", 0}});
    tap("btn_up_auto");
    expectAttempt();
    // News of the wing that answers no request must not send the next attempt.
    push(S_1194_CloakBuilder, {{"lv", -1}, {"lucky", 5}});
    tap("btn_stop_auto");
    // The first attempt still waits for its answer, so stopping and starting again may not send a
    // second; its answer then carries the new run on.
    tap("btn_up_auto");
    EXPECT_NOT_SENT(C_1193_Int2IdMsg);
    blessed(1, 10);
    expectAttempt();
    blessed(2, 0);
    EXPECT_NOT_SENT(C_1193_Int2IdMsg);
    EXPECT_EQ(wordsOn("img_grade"), "3阶");

    tap("btn_up_auto");
    // A refusal (result -1) ends the run too, and the button that starts one comes back.
    answer(C_1193_Int2IdMsg, {}, -1);
    EXPECT_TRUE(shown("btn_up_auto"));
}

TEST_F(Wings, ARunThatPaysInDiamondsStopsAtTheFirstTap) {
    openAt({{"lv", 1}, {"resId", 1}, {"lucky", 0}});
    step(0.5);
    // Reached through its parent, as the button itself is not shown before the run. Its place is
    // needed now, for a tap by position later.
    const Vec2 stop = shown("lay_step").get("btn_stop_auto").worldBox().centre();
    Input::tap({stop.x + 30, stop.y});             // the edge of the button that starts the run
    for (int paid = 1; paid <= 10; ++paid) {
        expectAttempt();
        // The payment arrives between request and answer, as 9900 diamonds after the first attempt
        // and 9000 after the tenth; the window must take it without losing the run.
        setValues({{Const::attr_gold, 10000 - 100 * paid}});
        blessed(1, 10 * paid);
    }
    // A single tap has to do, although the tenth answer has just sent another attempt.
    Input::tap(stop);
    EXPECT_TRUE(shown("btn_up_auto"));
}

TEST_F(Wings, AStopThatComesAfterTheEndOfARunStartsNoOther) {
    openAt({{"lv", 1}, {"resId", 1}, {"lucky", 90}});
    tap("btn_up_auto");
    expectAttempt();
    const Vec2 stop = shown("btn_stop_auto").worldBox().centre();
    blessed(2, 0);
    // The run is over and other buttons stand where the stop was, so both sides are tapped by
    // position; neither tap may spend anything.
    for (float side : {-30.f, 30.f}) Input::tap({stop.x + side, stop.y});
    EXPECT_NOT_SENT(C_1193_Int2IdMsg);
    // The pause passes after which the same spot starts a run again, which shows that the taps
    // before were held off for a while and not for good.
    step(0.4);
    Input::tap({stop.x + 30, stop.y});
    expectAttempt();
}

TEST_F(Wings, BrowsingEndsAtTheFirstGradeAndOneAheadAndTheShownWingStays) {
    openAt({{"lv", 0}, {"resId", 0}});
    EXPECT_FALSE(shown("btn_left").touchable());
    // The only wing cannot be unticked: the box stays as it was, the player is told why, and
    // nothing is sent.
    tap("check_se");
    EXPECT_TRUE(ticked("check_se"));
    EXPECT_EQ(told(), "至少要展示一个翅膀");
    EXPECT_NOT_SENT(C_1197_Int2IdMsg);
    tap("btn_right");
    // One grade ahead can be looked at, but it is not owned yet, so there is no box to tick.
    EXPECT_FALSE(shown("btn_right").touchable());
    EXPECT_FALSE(shown("check_se"));

    // Level 14 is the last: the window turns to it, and there is no grade ahead to browse to.
    push(S_1194_CloakBuilder, {{"lv", 14}});
    EXPECT_TRUE(shown("img_full"));
    EXPECT_FALSE(shown("btn_up"));
    EXPECT_FALSE(shown("btn_right").touchable());
}

TEST_F(Wings, TheFirstGradeCanBeShown) {
    openAt({{"lv", 1}, {"resId", 1}, {"lucky", 0}});
    const int newest = wingOnMap();
    tap("btn_left");
    tap("check_se");
    // The 0 in intValue2 is the first grade's level, and must not be taken for a missing choice,
    // neither here nor in the answer.
    EXPECT_SENT(C_1197_Int2IdMsg, {{"intValue", 0}, {"intValue2", 0}});
    reply(0, {{"intValue", 0}});
    EXPECT_TRUE(ticked("check_se"));
    EXPECT_NE(wingOnMap(), newest);
}

TEST_F(Wings, ABlessingThatDoesNotLastIsCountedDownAndCleared) {
    openAt({{"lv", 5}, {"lucky", 300}});
    // The time is in milliseconds: 3000 leaves three seconds, so just the last digit of the
    // countdown is left open, and step(4) outlasts it.
    push(S_1194_CloakBuilder, {{"cloakLuckTime", 3000}});
    EXPECT_TRUE(says("txt_time", "祝福值清空倒计时:00时00分0"));
    step(4);
    EXPECT_EQ(textOf("txt_time"), "本阶祝福值为限时24小时");
    EXPECT_EQ(textOf("txt_amount"), "0/3600");
}

TEST_F(Wings, AfterADayTheBlessingBeginsAnew) {
    // Set before the login, which hands the wing to the client. From blessing 0, the first feeding
    // shows what one is worth.
    server.veteran()["player"]["cloak"].set("lv", 5);
    server.veteran()["player"]["cloak"].set("lucky", 0);
    enterAsVeteran();
    open("Panel_wing");
    const auto feed = [] {
        play("btn_up");
        return net().getWingInfo()["lucky"].num();
    };
    const double once = feed();
    EXPECT_EQ(feed(), 2 * once);
    server.run(R"([["set", "wing.ends", "${now + 2000}"]])");
    step(3);
    EXPECT_EQ(net().getWingInfo()["lucky"], 0);
    // One feeding's worth again, not three: the practice game has cleared its own count as well as
    // the client's.
    EXPECT_EQ(feed(), once);
}

TEST_F(Wings, SkillsWaitForTheThirdGradeAndForTheirBook) {
    // The args ask for the skill page, but lv 1 is the second grade, so the window stays on the
    // page of levels.
    openAt({{"lv", 1}}, "2_5");
    EXPECT_EQ(told(), "翅膀等阶达到3阶解锁翅膀技能");
    EXPECT_TRUE(shown("lay_level"));
    push(S_1194_CloakBuilder, {{"lv", 2}});
    tap("tab_skill");
    EXPECT_EQ(textOf("txt_skill_name"), "光之翼");
    tap("btn_skill");
    EXPECT_EQ(told(), "翅膀技能书不足");
    // The missing book also opens a help window, which would lie over the button.
    shut("Panel_help");
    put(0, "I4010005");
    tap("btn_skill");
    EXPECT_SENT(C_2121_IntStrMsg, {{"strValue", "140008000"}, {"intValue", 0}});
    tap("list_skill", 1);
    reply(0, {{"strValue", "140008001"}});
    EXPECT_EQ(textOf("txt_skill_name"), "风之翼") << "else the next tap raises the one that was left";
}

TEST_F(Wings, TheLinkOfTheElementWingLeadsToItsSaleAndTheBoughtOneIsWorn) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1017");
    play("tab_yuansu");
    press("txt_link");
    press("btn_wing");
    confirm();
    shut("Panel_hd_yszs");
    EXPECT_EQ(wordsOn("img_grade"), "3阶");
    EXPECT_TRUE(ticked("check_se"));
    // Here the row has the grade's own number, 3 for "3阶", unlike the levels of the common wing,
    // which begin at 0.
    EXPECT_EQ(net().mainGhost.NetAttr(Const::ys_wing_effect), GameConfigManager::getYuanSuWingInfo(3)["smallResId"]);
}

TEST_F(Wings, ALevelThatNeedsNoBlessingHasAFullBar) {
    enterAsVeteran();
    const Value row = GameConfigManager::getWingInfo(net().getWingInfo()["lv"].i());
    const Value need = row["zhuFuMax"];
    // The row is the table's own and not a copy, so the window sees the 0, by which no share can
    // be computed. It has to be put back at the end for the tests that follow.
    row.set("zhuFuMax", 0);
    open("Panel_wing");
    EXPECT_EQ(shown("bar_lucky").as<ProgressBar>().percent(), 100);
    row.set("zhuFuMax", need);
}

}  // namespace
