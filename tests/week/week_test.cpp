// The weekly window and the activeness card.
#include "app/AppUtil.h"
#include "app/const/Const.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/TipsManager.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/welfare.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "client_test.h"
#include "core/format.h"
#include "own_bag.h"

using namespace Const;

namespace {

// Checks the weekly window, its daily goals and the activeness card, both as the player sees them
// and as the server counts them. Some tests press through the windows while the server answers;
// others push messages or answer requests by hand to fix an exact state. The helpers read list
// cells by place and move the server's time. Much of the outcome hangs on the weekday, so time is
// set before the window opens or is moved while it stands open.
class Week : public ClientTest {
protected:
    void openTab(int tab) { show("Panel_week_base", {{"tab", tab}}); }
    static std::string cellText(const char* list, int cell, const char* node) { return shown(list, cell).get<Text>(node).text(); }
    static Node icon(const char* list, int cell) { return shown(list, cell).get("node_icon").children().at(0); }
    static bool isClaimed(const char* list, int cell) { return shown(list, cell).get("img_get").visible(); }

    // Moves the server's time forward by zero to six whole days and keeps the hour. From weekday 6
    // to weekday 1 it is (1 - 6 + 7) % 7 = 2 days; the added 7 keeps the difference from going
    // negative. If the weekday is already right, the same time is pushed again.
    void moveToWeekday(int weekday) {
        double now = net().getServerTime();
        push(S_29_IdMsg, {{"strValue", numberText(now + (weekday - AppUtil::getWeek(now / 1000) + 7) % 7 * 86'400'000.0)}});
    }
};

}  // namespace

TEST_F(Week, HandingInEquipmentUnlocksAStepWhichIsClaimed) {
    enterAsVeteran();
    fillBagWith(server, "E3000023;E3001024;E3000026");
    step(1);
    press("日常");
    EXPECT_EQ(cellText("list_equip", 2, "txt_have"), "(2)");
    // A step that is not reached yet sends no claim when clicked. What the click opens is closed
    // before the lists are pressed.
    icon("list_equip_reward", 1).click();
    EXPECT_NOT_SENT(C_3010_Int3IdMsg);
    TipsManager::close();

    press("list_equip", 2);                        // it leaves the weapon to the row that asks for one
    press("list_equip", 3);
    EXPECT_EQ(cellText("list_equip", 3, "txt_num"), "1/1");
    EXPECT_EQ(cellText("list_equip", 2, "txt_have"), "(0)");
    EXPECT_FALSE(icon("list_equip_reward", 1).gray());
    EXPECT_TRUE(icon("list_equip_reward", 2).gray());
    icon("list_equip_reward", 1).click();
    step(0.6);
    EXPECT_SENT(C_3010_Int3IdMsg, {{"intValue", 1}, {"intValue2", 3}, {"intValue3", 2}});
    EXPECT_TRUE(isClaimed("list_equip_reward", 1));
}

TEST_F(Week, TheStepsFollowATaskAndTheNewWeek) {
    enterAsVeteran();
    openTab(1);
    EXPECT_TRUE(icon("list_boss_reward", 3).gray());
    // The pushed count of 12 goes beyond the goal of 10, and the row must show it capped as 10/10.
    push(S_708_UpdateTaskConditionResp, {{"id", "Tw1106"}, {"status", 2}, {"index", 0}, {"count", 12}});
    EXPECT_EQ(cellText("list_boss", 6, "txt_num"), "10/10");
    EXPECT_FALSE(icon("list_boss_reward", 3).gray());

    EXPECT_TRUE(isClaimed("list_boss_reward", 1));
    TaskControl::removeWeekTask();
    net().initWeekRewardList({});
    // Tasks and claimed steps are emptied directly in the client, with the window open. It needs
    // this step to notice, and then the first reward must be neither claimed nor within reach.
    step();
    EXPECT_FALSE(isClaimed("list_boss_reward", 1));
    EXPECT_TRUE(icon("list_boss_reward", 1).gray());
}

TEST_F(Week, FromTheNinthDayTheCycleEndsWithSunday) {
    constexpr double kDay = 86'400'000;
    enterAsVeteran();
    serve(false);
    // These two days must come before moveToWeekday, which reads the time they produce. Added
    // afterwards, they would carry the clock from weekday 5 on to weekday 7.
    push(S_29_IdMsg, {{"strValue", numberText(net().getServerTime() + 2 * kDay)}});
    moveToWeekday(5);
    openTab(1);
    // From Friday, Saturday and Sunday are the two full days left. The rest of the text depends on
    // the hour at which the test runs, so just its beginning is compared.
    EXPECT_TRUE(textOf("txt_timevalue").starts_with("02天")) << textOf("txt_timevalue");
    icon("list_boss_reward", 1).click();
    EXPECT_SENT(C_3010_Int3IdMsg, {{"intValue", 2}, {"intValue2", 1}, {"intValue3", 2}});
}

TEST_F(Week, AGoalThatIsReachedGivesItsActiveness) {
    enterAsVeteran();
    server.run(R"([["for", "time in [1, 2, 3, 4]", [["emit", "daily task", 100]]], ["emit", "daily task", 22]])");
    openTab(2);
    EXPECT_EQ(textOf("txt_jindu"), "400/1000");
    openTab(1);
    EXPECT_EQ(cellText("list_fun", 4, "txt_num"), "4/12");
}

TEST_F(Week, ATaskClosesTheWindowUnlessItLeadsToAnotherTab) {
    enterAsVeteran();
    openTab(1);
    press("list_fun", 8);
    EXPECT_TRUE(isOpen("Panel_meirimubiao"));
    openTab(1);
    press("list_fun", 4);
    EXPECT_FALSE(isOpen("Panel_week_base"));

    net().mLevel = 100;                            // too low for the week's tasks
    // No tab is named, so the window chooses by itself, and at this level it must land on the
    // daily goals.
    open("Panel_week_base");
    EXPECT_TRUE(isOpen("Panel_meirimubiao"));
}

TEST_F(Week, TheLastPackTakesTheDotAway) {
    enterAsVeteran();
    server.run(R"([["set", "attr_huoyuedu", 250]])");
    step(1);
    press("日常");
    press("每日目标");
    EXPECT_EQ(textOf("txt_jindu"), "250/1000");
    EXPECT_EQ(cellText("left_list", 1, "txt_name"), "每日首充(0/600)");        // the first goal is done
    EXPECT_TRUE(RedNodeManager::checkIsShowRed("weekMubiao"));
    // The veteran may own some already, so the pack is measured by the difference of 10.
    int feathers = net().getAllItemCountById({}, "I2300001");
    // With 250 points a single pack is open, so this one claim has to put the dot out.
    press("btn_get");
    EXPECT_EQ(net().getAllItemCountById({}, "I2300001"), feathers + 10);
    EXPECT_FALSE(RedNodeManager::checkIsShowRed("weekMubiao"));
}

TEST_F(Week, ANewDayTakesTheDotAway) {
    enterAsVeteran();
    server.run(R"([["set", "attr_huoyuedu", 250], ["do", "tell of packs"]])");
    open("Panel_week_base");
    step(0.5);
    EXPECT_TRUE(RedNodeManager::checkIsShowRed("weekMubiao"));
    // The pack is left unclaimed on purpose: here the change of day has to clear the dot, not a
    // claim.
    server.run(R"([["day", 8], ["emit", "midnight"]])");
    step(0.5);
    EXPECT_FALSE(RedNodeManager::checkIsShowRed("weekMubiao"));
}

TEST_F(Week, TheDaysGoalsCountWhatIsDone) {
    enterGame();
    serve();
    server.run(R"([["set", "net_level", 200], ["emit", "kill", {"templateId": "Mb3220101"}], ["emit", "spend", 120],
                   ["emit", "recharge", {"goods": {"rmb": 6}}], ["emit", "daily task", 4], ["emit", "enter", {"map": "m80301"}]])");
    const Value goals = server.state()["week"]["goals"];
    // Amounts and events count differently: spending 120 adds 120 and a recharge of 6 rmb adds
    // 600, while each of the other goals listed goes up by 1, even though the daily task event
    // carries a 4.
    for (auto [goal, count] :
         {std::pair("T10080004", 1), {"T10080010", 1}, {"T10080000", 120}, {"T10080001", 600}, {"T10080007", 1}, {"T10080020", 1}})
        EXPECT_EQ(goals[Value(goal)], count) << goal;
}

TEST_F(Week, AGoalThatIsNotListedYetGivesNoActiveness) {
    enterGame();
    serve();
    // Both rounds run in the same game, so the order matters. Entering the map at level 16 must
    // give nothing and must not use the goal up either, since the same entry at level 50 still has
    // to bring 100.
    for (auto [level, activeness] : {std::pair(16, 0), {50, 100}}) {
        server.run(R"([["set", "net_level", %d], ["emit", "enter", {"map": "m80201"}]])", {level});
        step(0.2);
        EXPECT_EQ(net().getPlayerValue(attr_huoyuedu).i(), activeness) << level;
    }
}

TEST_F(Week, ABossCountsOnlyForTheTaskThatNamesItsKind) {
    enterAsVeteran();
    auto killAndCount = [this](const char* boss) {
        server.run(R"([["emit", "kill", {"templateId": "%s"}]])", {boss});
        step(0.2);
        return TaskControl::getTaskById("Tw1108")["status"].i();
    };
    // This kill goes first because a completed task could no longer show that the wrong kind of
    // boss was ignored.
    EXPECT_EQ(killAndCount("Mb3410101"), TASK_STATE_ACCEPTED) << "one that drops materials";
    EXPECT_EQ(killAndCount("Mb3220101"), TASK_STATE_COMPLETE);
}

TEST_F(Week, WhoComesBackAfterTheFirstWeekFindsNewTasksAndTheirSteps) {
    enterAsVeteran();
    open("Panel_week_base");
    step(0.5);
    // The window stays open over midnight, so the new tasks have to replace the rows already
    // drawn.
    server.run(R"([["day", 10], ["emit", "midnight"]])");
    step(0.5);
    EXPECT_EQ(textOf("txt_num", 1), "0/5") << "bosses of the third grade";
    EXPECT_EQ(server.state()["pre"]["everyweekTask"].size(), 0u);
}

TEST_F(Week, OnlyTheFirstMissedStepOfTheCardCanBeMadeUp) {
    enterGame();
    ActiveManager::showActive(Activity_Hydzk_1, true);
    struct Case { int card, makeUps; std::vector<int> states; std::string buttons; };
    // In the first case the card is bought, day 1 is claimed and one make-up is left, so day 2
    // offers it and day 3 stays grey: "-+.". A day in state 1 can simply be claimed, which gives
    // "-!.". Without a make-up left, the missed day is grey as well. With the card at 2, the first
    // day can be claimed although its state is 0.
    for (const Case& c : {Case{1, 1, {2, 0, 0}, "-+."}, {1, 1, {2, 1, 0}, "-!."}, {1, 0, {2, 0, 0}, "-.."}, {2, 1, {0, 0, 0}, "!.."}}) {
        net().setPlayerValue(attr_week_hyd_status, c.card);
        open("Panel_week_houyuedu");
        List list;
        for (int state : c.states) list.push({{"strValue", numberText(static_cast<double>(list.size()) + 1)}, {"intValue", state}});
        push(S_1316_HydZhouKaResp, {{"list", list}, {"stauts", c.makeUps}});
        step(0.6);
        std::string buttons;                       // claimed, can be made up, can be claimed, grey
        for (int place = 1; place <= 3; ++place) {
            Node cell = shown("list", place);
            if (isClaimed("list", place)) buttons += '-';
            else if (cell.get("btn_go").visible()) buttons += '+';
            else buttons += cell.get("btn_get").touchable() ? '!' : '.';
        }
        EXPECT_EQ(buttons, c.buttons);
        // Of the four cases the first alone has a make-up in second place. Its request must name
        // day 2, and the non-zero result ends it before the next case begins.
        if (c.buttons[1] != '+') continue;
        tap("补领");
        EXPECT_SENT(C_1318_IntStrMsg, {{"strValue", "2"}, {"intValue", 1}});
        reply(1);
    }
}

TEST_F(Week, TheCardIsSoldUntilMondayEnds) {
    enterGame();
    moveToWeekday(1);
    open("Panel_week_houyuedu");
    tap("btn_go");
    EXPECT_EQ(textOf("txt_cost"), "68元");
    EXPECT_TRUE(takeSent(C_3004_Int2IdMsg));
    moveToWeekday(2);
    step(1.5);
    EXPECT_FALSE(isOpen("Panel_week_houyuedu"));
    // Closing by itself is not enough: once Monday is over, the window must not come up when it is
    // opened anew either.
    LayerManager::open("Panel_week_houyuedu", {}, false, true);
    step();
    EXPECT_FALSE(isOpen("Panel_week_houyuedu"));
    EXPECT_FALSE(ActiveManager::activeIsOpen(Activity_Hydzk_1));
    setValues({{attr_week_hyd_status, 1}});        // the payment took a while
    EXPECT_TRUE(ActiveManager::activeIsOpen(Activity_Hydzk_1));
}

TEST_F(Week, ACardThatWasPaidWhileTheLineWasDownIsNotSoldAgain) {
    startClient("android");
    enterGame();
    moveToWeekday(1);
    ActiveManager::showActive(Activity_Hydzk, true);
    show("Panel_week_houyuedu");
    press("btn_go");
    answer(C_3004_Int2IdMsg, {{"strValue", "order"}});
    for (int result : {1, 0}) {                    // once the payment was given up, once it went through
        // A connection that ended leaves it unknown whether the order was paid. The next press
        // must therefore ask with C_1317_Int2IdMsg first and hold the new order back. Result 1
        // lets a fresh order go out; result 0 means it was paid, and the card's state is asked for
        // instead.
        ++net().connectionsEnded;
        press("btn_go");
        EXPECT_NOT_SENT(C_3004_Int2IdMsg);
        answer(C_1317_Int2IdMsg, {}, result);
        if (result != 0) answer(C_3004_Int2IdMsg, {{"strValue", "order"}});
    }
    answer(C_1316_NULL, {{"list", List{Record{{"strValue", "1"}, {"intValue", 2}}}}, {"stauts", 1}});
    EXPECT_FALSE(shown("btn_go"));
}

TEST_F(Week, WhoPlaysWhenMondayBeginsFindsItsOffersOpen) {
    Clock::setZoneOffset(8 * 3600);
    // This is a Sunday, 23:00 local time, so the first jump of two hours ends at one on Monday
    // morning and the later one of 24 hours on Tuesday.
    Clock::setManual(Clock::now(), Clock::fromLocalDate({2023, 11, 19, 23, 0, 0}));
    enterAsVeteran();
    EXPECT_TRUE(ActiveManager::activeIsOpen(Activity_Hydzk_1));    // last week's card, which is bought
    auto passHours = [](int hours) {
        // Only the wall clock jumps; the running time is handed back as it was. The steps that
        // follow give the client time to notice the new date.
        Clock::setManual(Clock::now(), Clock::wallSeconds() + hours * 3600);
        step(4);
    };
    passHours(2);
    for (const char* offer : {Activity_Hydzk, Activity_Zrfl}) EXPECT_TRUE(ActiveManager::activeIsOpen(offer)) << offer;
    for (const char* offer : {Activity_Hydzk_1, Activity_Zrfl_1}) EXPECT_FALSE(ActiveManager::activeIsOpen(offer)) << offer;
    open("Panel_week_houyuedu");
    tap("btn_go");
    step(3);
    passHours(24);
    EXPECT_TRUE(ActiveManager::activeIsOpen(Activity_Hydzk_1));
    for (const char* offer : {Activity_Hydzk, Activity_Zrfl, Activity_Zrfl_1}) EXPECT_FALSE(ActiveManager::activeIsOpen(offer)) << offer;
}
