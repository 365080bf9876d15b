// The daily tasks of the NPCs: their ways through the practice game, and what each window decides.
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/control/task/TaskControl.h"
#include "app/myutil/commands.h"
#include "client_test.h"
#include "core/durations.h"
#include "engine/input.h"
#include "own_bag.h"

using namespace Const;

namespace {

// Drives the windows of the NPCs' daily tasks in two ways. Some tests let the practice server
// answer: they reach a window through its NPC or the tracker, press its buttons and compare the
// bag, the diamonds and the labels before and after. Others play the server themselves, taking
// each request and then answering it, which allows exact states as well as refused, lost or late
// answers. In those, a request has to be taken before its reply, and a reply of 0 means success
// while 1 means refusal.
class NpcTasks : public ClientTest {
protected:
    // Closes the open panels first, so that the wait is met by the window this NPC opens and not
    // by one left from an earlier visit.
    static void visit(const char* npc, const char* panel) {
        LayerManager::closePanelsByLv(2);
        MyUtil::clickTaskAction(List{"flynpc", npc});
        Player::until(panel, [&] { return isOpen(panel); }, 60);
        step(1);
    }
    // Looks for the entry by its caption among the rows the tracker has at the moment, and drags
    // the list 80 units further when it is not there, at most 20 times. The first match is clicked
    // and ends the search. The failure at the end does not stop the test that called it.
    static void followTracker(const char* entry, const char* panel) {
        LayerManager::closePanelsByLv(2);
        step(1);
        TableView tracker = shown("list_task").as<TableView>();
        for (int swipes = 0; swipes < 20 && !isOpen(panel); ++swipes) {
            for (const Node& row : tracker.rows()) {
                if (row.get<Text>("txt_name").text() != entry) continue;
                row.click();
                Player::until(panel, [&] { return isOpen(panel); }, 60);
                return step(1);
            }
            Player::drag(tracker.toWorld({100, 40}), tracker.toWorld({100, 120}), 0.1);
            step(1);
        }
        ADD_FAILURE() << entry << " is not in the tracker";
    }

    // A failed assertion here leaves only this helper, and the test goes on. The pause at the end
    // matters to tests that tap next, since a tap 0.1 after an answer is expected to do nothing.
    void openWith(const char* panel, int query, const Value& answer) {
        open(panel);
        ASSERT_TRUE(takeSent(query));
        reply(0, answer);
        step(0.6);
    }
    // Keeps the order of the pairs, which the sorting test relies on.
    static Value entries(std::initializer_list<std::pair<const char*, int>> states) {
        List list;
        for (auto [id, state] : states) list.push({{"strValue", id}, {"intValue", state}});
        return list;
    }
};

}  // namespace

TEST_F(NpcTasks, ARingIsTakenFromTheTrackerFinishedAndHandedIn) {
    enterAsVeteran();
    fillBagWith(server, "I2100001");
    followTracker("除魔任务", "Panel_taskchumo");
    press("接取任务");
    EXPECT_FALSE(isOpen("Panel_taskchumo"));
    EXPECT_TRUE(TaskControl::hasTaskByType(TASK_CHUMO));

    visit("N1010154", "Panel_taskchumo");
    double diamonds = net().getDiamond();
    press("立即完成");
    EXPECT_EQ(net().getDiamond(), diamonds - 100);
    const int essences = held("I2400001");
    press("领取奖励");
    EXPECT_EQ(held("I2400001"), essences + 2);
    // One ring handed in shows up twice: 9 are left in the window, and the daily record counts 1.
    EXPECT_EQ(textOf("txt_left"), "9");
    EXPECT_FALSE(TaskControl::hasTaskByType(TASK_CHUMO));
    EXPECT_EQ(TaskControl::getDailyTask(TASK_CHUMO)["count"], 1);
}

TEST_F(NpcTasks, TheOtherNpcsPayForABossAPieceSixTasksAndADonation) {
    enterAsVeteran();
    // The first piece is spent on the recycling task, the other four on the donation further down.
    fillBagWith(server, "E3000030;E3007032;E3001032;E3002032;E3003032");
    visit("N1010122", "Panel_taskjnboss");
    press("btn_state_1", 2);                       // four stars: no question
    press("立即完成");
    confirm();
    step(0.6);
    press("领取奖励");
    EXPECT_EQ(held("I2214001"), 2);
    EXPECT_FALSE(TaskControl::hasTaskByType(TASK_TAOFABOSS));

    followTracker("回收任务", "Panel_taskrecovery");
    press("双倍领取");
    EXPECT_EQ(held("E3000030"), 0);
    EXPECT_EQ(held("I3800008"), 6);
    EXPECT_EQ(textOf("txt_cost"), "2");

    visit("N1010124", "Panel_taskweiming");
    // Five rounds of taking, finishing and claiming. The number is not passed on: each press finds
    // its button by the caption, so the three have to come in this order.
    for (int task = 2; task <= 6; ++task)
        for (const char* button : {"接取任务", "立即完成", "领取奖励"}) press(button);
    press("btn_double");
    EXPECT_EQ(held("I3200002"), 4);
    EXPECT_TRUE(shown("img_finish"));

    step(30);                                      // the hints at new items close any tip as they go
    followTracker("修炼任务", "Panel_taskxiulian");
    for (const char* piece : {"E3007032", "E3001032", "E3002032", "E3003032"}) {
        // The index in the bag counts from zero, the cells of the list from one.
        press("list_bag", net().getItemById({}, piece)["currentIndexY"].i() + 1);
        press("放入");
    }
    // The score need not reach 300 for a reward: 128 is enough for five items. The donation then
    // uses up one of the two for the day and sets the score back to 0.
    EXPECT_EQ(textOf("txt_amount"), "128/300");
    press("btn_reward");
    EXPECT_EQ(held("E3007032"), 0);
    EXPECT_EQ(held("I4901001"), 5);
    EXPECT_EQ(textOf("txt_costvalue"), "1/2");
    EXPECT_EQ(textOf("txt_amount"), "0/300");
}

TEST_F(NpcTasks, DiamondsRefreshAllBossesOnlyWhileThereIsABetterOne) {
    enterAsVeteran();
    hearFloatingTexts();
    visit("N1010122", "Panel_taskjnboss");
    // Read once before both rounds. The first costs 20, the second only brings the notice that all
    // offers have three stars or more, so the same difference has to hold after each.
    const double diamonds = net().getDiamond();
    for (const char* notice : {"消耗20钻石", "已全部是三星以上的任务"}) {
        // Called only to drop the texts heard so far, so that the next call returns what this
        // refresh says.
        told();
        press("btn_refresh_all");
        confirm();
        step(kSettles);
        EXPECT_EQ(told(), notice);
        EXPECT_EQ(net().getDiamond(), diamonds - 20);
    }
}

TEST_F(NpcTasks, TheBuffOfTheDailyRechargeSavesPricesAndQuestions) {
    enterAsVeteran();
    fillBagWith(server, "I2100001");
    server.run(
        R"([["set", "perks.savesUntil", "${now + 600000}"], ["do", "save diamonds"], ["set", "pre.dailyCounts[strValue='6'].intValue", 0]])");
    // Ends the buff, looks at the open window and grants the buff again, so that each check starts
    // and ends with the buff on. The look has to come before the second grant, or it would see the
    // window as it was.
    auto isShownAtMidnight = [this](const char* part) {
        server.run(R"([["do", "end buff", {"id": "${player.id}", "instance": "${combat.lastBuff.szmj1}"}]])");
        step();
        const bool isShown = bool(shown(part));
        server.run(R"([["do", "save diamonds"]])");
        step();
        return isShown;
    };
    // Compared at the very end: nothing pressed in the three windows may cost a diamond while the
    // buff lasts.
    const double diamonds = net().getDiamond();
    visit("N1010122", "Panel_taskjnboss");
    EXPECT_TRUE(shown("免费刷新"));
    EXPECT_TRUE(shown("txt_szmj_finish"));
    EXPECT_FALSE(isShownAtMidnight("txt_szmj_finish"));
    press("btn_state_1", 2);
    press("立即完成");
    EXPECT_TRUE(shown("领取奖励"));

    visit("N1010125", "Panel_taskrecovery");
    // The price appears only while the buff is gone, and the next line finds it hidden again after
    // the renewal.
    EXPECT_TRUE(isShownAtMidnight("cost"));
    EXPECT_FALSE(shown("cost"));
    press("立即完成");
    EXPECT_TRUE(shown("txt_szmj"));
    press("双倍领取");
    EXPECT_EQ(textOf("txt_cost"), "2");

    visit("N1010154", "Panel_taskchumo");
    EXPECT_TRUE(isShownAtMidnight("text"));
    EXPECT_TRUE(shown("txt_szmj"));
    press("btn_state_2");
    EXPECT_TRUE(shown("all_finish"));
    EXPECT_EQ(net().getDiamond(), diamonds);
}

TEST_F(NpcTasks, ARingThatTheServerDoesNotTakeBackStays) {
    enterGame();
    TaskControl::addTaskById("T10060001", TASK_STATE_COMPLETE);
    openWith("Panel_taskchumo", C_716_NULL, {{"id", "T10060001"}, {"status", 2}, {"count", 3}});
    EXPECT_FALSE(shown("btn_state_2"));
    tap("btn_state_1");
    EXPECT_SENT(C_715_IdMsg, {{"strValue", "T10060001"}});
    // A refused claim must not remove the task on the client, or the tracker would lose a ring
    // that the server still counts as held.
    reply(1);
    EXPECT_TRUE(TaskControl::hasTask("T10060001"));
}

TEST_F(NpcTasks, ATakenRingThatTheCardFinishedLeavesTheTracker) {
    enterGame();
    net().setPlayerValue(attr_Vip3_EndTime, 1);
    TaskControl::addTaskById("T10060001", TASK_STATE_ACCEPTED);
    openWith("Panel_taskchumo", C_716_NULL, {{"id", "T10060001"}, {"status", 1}, {"count", 3}});
    EXPECT_TRUE(TaskControl::hasTask("T10060001"));
    tap("立即完成");
    EXPECT_SENT(C_748_IdMsg, {{"strValue", "T10060001"}});
    reply(0);
    // The window asks for the ring anew after a successful finish. The answer offers another one
    // in state 0, not taken yet, so no ring may remain among the client's tasks.
    ASSERT_TRUE(takeSent(C_716_NULL));
    reply(0, {{"id", "T10060002"}, {"status", 0}, {"count", 2}});
    EXPECT_FALSE(TaskControl::hasTaskByType(TASK_CHUMO));
}

TEST_F(NpcTasks, ACardThatRanOutStillOffersItsFinishAndTheLastRewardGoesByItsOwnPrice) {
    enterGame();
    net().setPlayerValue(attr_Vip3_EndTime, 1);
    // Exactly the first price of the last reward, which is why that price is expected in green
    // further down.
    net().mGold = 100;
    net().mBindGold = 0;
    openWith("Panel_taskchumo", C_716_NULL, {{"id", "T10060001"}, {"status", 0}, {"count", 1}});
    EXPECT_TRUE(shown("txt_tip_vip"));
    EXPECT_FALSE(shown("text"));
    tap("特权完成");
    EXPECT_SENT(C_748_IdMsg, {{"strValue", "T10060001"}});
    reply(0);
    confirm();
    ASSERT_TRUE(takeSent(C_716_NULL));
    reply(0, {{"count", 0}, {"isUse", 0}});
    step(0.6);
    EXPECT_EQ(textOf("text"), "100钻石");
    EXPECT_EQ(shown("text").color(), COLOR_GREEN1);
    // Seven days back makes today the eighth day since the opening. The price is worked out again
    // only when the day event arrives, so the event has to follow the change.
    net().serverOpenTime -= 7 * kDayMs;
    net().dispatchEvent(EVENT_DAY_UPDATE);
    EXPECT_EQ(textOf("text"), "200钻石") << "from the eighth day on";
    tap("三倍领取");
    // The choice goes out as a number, and 2 stands for the triple reward.
    EXPECT_SENT(C_749_IntIdMsg, {{"intValue", 2}});
}

TEST_F(NpcTasks, RefreshingAsksForTheBestOfferAndThenForThePrice) {
    enterGame();
    openWith("Panel_taskjnboss", C_1996_NULL, {{"count", 0}, {"list", entries({{"T10026001", 0}, {"T10026004", 0}})}});
    // Two questions follow each other, first about the four-star offer that would vanish, then
    // about the 20 diamonds. Nothing may be sent until both are confirmed.
    tap("btn_refresh");
    EXPECT_EQ(promptText(), "列表中有四星任务，刷新后将会消失，确定刷新吗？");
    confirm();
    step(0.6);
    EXPECT_NOT_SENT(C_1997_IntIdMsg);
    EXPECT_EQ(promptText(), "免费次数已用完，是否花费20钻石刷新？");
    confirm();
    EXPECT_SENT(C_1997_IntIdMsg, {{"intValue", 0}});

    // State 2 is a hunt that is done but not claimed. While it waits, refreshing one or all and
    // taking another are each turned down without a question and without a request.
    reply(0, {{"list", entries({{"T10026001", 2}, {"T10026004", 0}})}});
    TaskControl::addTaskById("T10026001", TASK_STATE_COMPLETE);
    for (const char* refused : {"btn_refresh", "btn_refresh_all", "接取任务"}) {
        step(0.6);
        tap(refused);
        EXPECT_EQ(promptText(), "");
    }
    EXPECT_NOT_SENT(C_1997_IntIdMsg);
    EXPECT_NOT_SENT(C_1998_IdMsg);

    // The client's own list still holds T10026001 as complete. State 4 in the server's list has to
    // count for more, or the player could take no further hunt.
    push(S_1997_OpenChuMoTaskResp, {{"list", entries({{"T10026001", 4}, {"T10026004", 0}})}});
    tap("接取任务");
    EXPECT_SENT(C_1998_IdMsg, {{"strValue", "T10026004"}}) << "the answer to the claim may have been lost with the line";
}

TEST_F(NpcTasks, ATaskIsFoundThoughTheAnswerThatGaveItWasLost) {
    enterGame();
    struct Case { const char* panel; int query; Value answer; const char* task; };
    const Case cases[]{
        {"Panel_taskchumo", C_716_NULL, {{"id", "T10060001"}, {"status", 1}, {"count", 3}}, "T10060001"},
        {"Panel_taskjnboss", C_1996_NULL, {{"list", entries({{"T10026001", 1}})}}, "T10026001"},
    };
    // In both answers the task is in state 1, already taken, while the client knows nothing of it.
    // Tapping the way there has to add it to the client's tasks.
    for (const auto& [panel, query, answer, task] : cases) {
        openWith(panel, query, answer);
        tap("立即前往");
        EXPECT_TRUE(TaskControl::hasTask(task)) << panel;
    }
}

TEST_F(NpcTasks, RecyclingAsksForGearOfOnesOwnLevelAndForOtherGearWhenItIsPaidTo) {
    rich = true;
    enterGame({{"lv", 210}, {"bindMoney", 9000}});
    serve();
    open("Panel_taskrecovery");
    const auto asked = [this] { return server.state()["task"]["recycling"]["level"].i(); };
    // Starting from 0 cannot clash with the first level asked for, which is at least 15. After
    // that each refresh has to ask for a level other than the one before.
    for (int before = 0, times = 0; times < 3; ++times) {
        EXPECT_GE(asked(), 15) << "worn from level 200";
        EXPECT_NE(asked(), before);
        before = asked();
        press("btn_refresh");
    }
    // The asked level becomes the end of the item's id, so level 15 gives E3000015. This works
    // because the level has two digits.
    server.run(R"([["give", "E30000%d"]])", {asked()});
    step(1);
    press("btn_state_2");
    EXPECT_EQ(held("I3800008"), 3);
}

TEST_F(NpcTasks, TheRecycleButtonSaysWhatItDoes) {
    rich = true;                                   // the bag holds armour of level 3
    enterGame();
    open("Panel_taskrecovery");
    net().mGold = 150;
    struct Case { int level, index, left; const char *title, *price; bool plain; int request; };
    // The bag's armour is of level 3, so level 9 stands for gear the player lacks. Without it the
    // button finishes the task at a price, unless index 1 says that it is finished already, as in
    // the last row. Rows two and three differ only in the count left: at 0 the plain claim
    // disappears and the double one stays.
    const Case cases[]{
        {9, 0, 3, "立即完成", "250钻石", false, C_1804_IntStrMsg},
        {3, 0, 3, "双倍领取", "50钻石", true, C_1806_Int2StrMsg},
        {3, 0, 0, "双倍领取", "50钻石", false, C_1806_Int2StrMsg},
        {9, 1, 3, "双倍领取", "50钻石", true, C_1806_Int2StrMsg},
    };
    for (const Case& c : cases) {
        net().mDailyCount.set("recycleTask", {{"leftCount", c.left}});
        push(S_1804_RecycleTaskInfoResp,
             {{"id", "1"}, {"index", c.index}, {"recycleTaskMap", List{Record{{"intValue", c.level}, {"intValue2", 1}}}}});
        // Drops earlier requests, so that the one taken below comes from this tap.
        sent.clear();
        EXPECT_EQ(textOf("cost"), c.price);
        EXPECT_EQ(bool(shown("btn_state_2")), c.plain);
        tap(c.title);
        Value request = takeSent(c.request);
        ASSERT_TRUE(request) << c.level << c.index << c.left;
        // The piece is named only where the task still needs it. A finished task is claimed with
        // an empty string.
        EXPECT_EQ(request["strValue"].str(), c.level == 3 ? "gear-1" : "");
        reply(1);
    }
}

TEST_F(NpcTasks, ADoubleTapHandsInOnePiece) {
    rich = true;
    enterGame();
    open("Panel_taskrecovery");
    const Value task{{"id", "1"}, {"recycleTaskMap", List{Record{{"intValue", 3}, {"intValue2", 1}}}}};
    net().mDailyCount.set("recycleTask", {{"leftCount", 3}});
    for (const char* button : {"btn_state_1", "btn_state_2"}) {
        push(S_1804_RecycleTaskInfoResp, task);
        step(1);
        // The place is kept, and both taps go to the screen rather than to a named button, so the
        // second hits whatever lies there after the answer.
        const Vec2 place = shown(button).worldBox().centre();
        Input::tap(place);
        step(0.1);
        ASSERT_TRUE(takeSent(C_1806_Int2StrMsg));
        // The same task comes back as the next one, which the bag could serve at once. Only the
        // short time since the answer can hold the second tap back.
        reply(0, task);
        step(0.1);
        Input::tap(place);
        EXPECT_NOT_SENT(C_1806_Int2StrMsg) << "the bag has a piece for the next task, too";
    }
}

TEST_F(NpcTasks, ADoubleTapOnTheLastRingLeavesTheChoiceOfTheLastReward) {
    enterGame();
    openWith("Panel_taskchumo", C_716_NULL, {{"id", "T10060001"}, {"status", 2}, {"count", 1}});
    const Vec2 place = shown("btn_state_1").worldBox().centre();
    Input::tap(place);
    step(0.1);
    ASSERT_TRUE(takeSent(C_715_IdMsg));
    reply(0);
    ASSERT_TRUE(takeSent(C_716_NULL));
    // No rings are left and the last reward is unused, so the window now offers that reward. A
    // second tap in the old place would take it before the player could choose a multiple.
    reply(0, {{"count", 0}, {"isUse", 0}});
    step(0.1);
    Input::tap(place);
    EXPECT_NOT_SENT(C_749_IntIdMsg) << "it may be multiplied";
}

TEST_F(NpcTasks, PrestigeTasksAreSortedOnceAndTheOneThatWasSentIsFinished) {
    enterGame();
    // Neither the ids nor the states are in order, and two tasks share state 1. By the captions
    // the rows run through the states 3, 2, 1, 1, 0 and 4, and the two equal ones go by their ids.
    Value list = entries({{"T10022001", 4}, {"T10022002", 0}, {"T10022003", 2}, {"T10022005", 1}, {"T10022004", 1}, {"T10022006", 3}});
    openWith("Panel_taskweiming", C_1721_NULL, {{"list", list}});
    auto captions = [] {
        std::string all;
        for (int row = 1; row <= 6; ++row) all += textOf("text_state", row) + "|";
        return all;
    };
    EXPECT_EQ(captions(), "已失败|可领取|进行中|进行中|可接取||");
    // The second button of this name is in row four, which holds T10022005 after the sorting. Its
    // caption changes with the answer but the row stays where it is, and T10022004 in row three is
    // left alone.
    tap("btn_state_3", 2);
    EXPECT_SENT(C_1723_IdMsg, {{"strValue", "T10022005"}});
    reply(0, {{"intValue", 2}});
    EXPECT_EQ(captions(), "已失败|可领取|进行中|可领取|可接取||");
    EXPECT_EQ(TaskControl::getTaskById("T10022005")["status"], TASK_STATE_COMPLETE);
    EXPECT_FALSE(TaskControl::hasTask("T10022004"));
}

TEST_F(NpcTasks, PrestigeTasksOfYesterdayLeaveTheTracker) {
    enterGame();
    for (const char* id : {"T10022001", "T10022002", "T10022003"}) TaskControl::addTaskById(id, TASK_STATE_ACCEPTED);
    push(S_1726_JunGongPanelResp);
    // All three are held as accepted from before. State 0 says that the first two are on offer
    // again, so these go and only the third, in state 1, stays.
    openWith("Panel_taskweiming", C_1721_NULL, {{"list", entries({{"T10022001", 0}, {"T10022002", 0}, {"T10022003", 1}})}});
    EXPECT_EQ(TaskControl::getAllTaskByType(TASK_JUNGONG).size(), 1u);
    EXPECT_TRUE(TaskControl::hasTask("T10022003")) << "taken anew";
}

TEST_F(NpcTasks, FifteenItemsCanBePickedAndOneThatIsPutBackIsFreeAgain) {
    enterAsVeteran();
    fillBagWith(server, "E3000025,16");
    show("Panel_taskxiulian");
    serve(false);
    // Two clicks on a cell move a piece, from the bag into the choice or from the choice back.
    auto tapTwice = [](const char* list, int cell) {
        for (int times = 0; times < 2; ++times) shown(list, cell).click();
        step(0.6);
    };
    tap("btn_reward");
    EXPECT_NOT_SENT(C_1274_EquipJuanXianResp);
    std::vector<int> cells;
    for (const Value& piece : net().getAllItemById({}, "E3000025").items()) cells.push_back(piece["currentIndexY"].i() + 1);
    ASSERT_EQ(cells.size(), 16u);
    for (int cell : cells) tapTwice("list_bag", cell);
    // Sixteen pieces are tried and fifteen fit: the fifteenth is greyed as chosen, the sixteenth
    // stays free.
    EXPECT_TRUE(shown("list_bag", cells[14]).gray());
    EXPECT_FALSE(shown("list_bag", cells[15]).gray());
    EXPECT_EQ(shown("score_bar").as<ProgressBar>().percent(), 100);

    tapTwice("list_cangku", 3);
    EXPECT_FALSE(shown("list_bag", cells[2]).gray());
    tap("五倍奖励");
    Value request = takeSent(C_1274_EquipJuanXianResp);
    EXPECT_EQ(request["type"], 3);
    EXPECT_EQ(request["list"].size(), 14u);
    // Lists of this kind count from one, so this is the third piece sent. With cells[2] put back,
    // the order is cells[0], cells[1], cells[3]. The subtraction turns the cell back into an index
    // of the bag.
    EXPECT_EQ(request["list"][3]["intValue2"], cells[3] - 1);
}

TEST_F(NpcTasks, APieceThatWasPutOnMeanwhileIsNotDonated) {
    enterAsVeteran();
    fillBagWith(server, "E3000032;E3001032;E3002032;E3003032");
    show("Panel_taskxiulian");
    for (const char* piece : {"E3000032", "E3001032", "E3002032", "E3003032"}) {
        const int cell = net().getItemById({}, piece)["currentIndexY"].i() + 1;
        for (int times = 0; times < 2; ++times) shown("list_bag", cell).click();
        step(0.6);
    }
    // The server puts the piece on while the window still has it among the chosen, so the score on
    // display is too high by then. The press has to drop that piece and donate nothing.
    arrange(R"([["move", "${items[id='E3000032'].realId}", 0]])");
    press("btn_reward");
    EXPECT_EQ(wornAt(ItemConst::equipIndex, 0), "E3000032");
    EXPECT_EQ(held("E3001032"), 1) << "the score was that of all";
    EXPECT_FALSE(textOf("txt_amount").starts_with("0/")) << "the others are still chosen";
}

TEST_F(NpcTasks, ADonationGoesByTheScoresOfTheNewDay) {
    enterGame();
    open("Panel_taskxiulian");
    EXPECT_EQ(textOf("txt_target4"), "300");
    // The target rises with the age of the server, from 300 to 600 here, and an open window has to
    // follow when the day event comes.
    net().serverOpenTime -= 30 * kDayMs;
    net().dispatchEvent(EVENT_DAY_UPDATE);
    EXPECT_EQ(textOf("txt_target4"), "600");
    EXPECT_EQ(textOf("txt_amount"), "0/600");

    push(S_353_updatePlayerAttr, {{"id", net().mId}, {"list", List{Record{{"intValue", attr_juanxian_count}, {"strValue", "1"}}}}});
    EXPECT_EQ(textOf("txt_costvalue"), "1/2") << "the count may come after the answer";
}

TEST_F(NpcTasks, ARewardThatWaitsAtMidnightComesByMail) {
    enterAsVeteran();
    // The deeds are pasted in front of further commands, so each string has to end in a comma. The
    // box is emptied before the day ends, and only mails with exactly two items are counted.
    const auto sleep = [this](const std::string& deeds) {
        server.run(R"([%s["set", "mail.box", []], ["emit", "day over"]])", {deeds});
        std::string told;
        for (const Value& mail : server.state()["mail"]["box"].items())
            if (mail["items"].size() == 2) told += mail["msg"].str();
        return told;
    };
    const std::string tasks[]{"“除魔任务”", "“威名任务”", "“回收任务”", "“缉拿BOSS”"};
    const std::string idle = sleep(R"(["do", "keep task", "T10026005"], )");
    // Without this the loop below would pass on an empty list.
    EXPECT_FALSE(server.state()["pre"]["accepttasklist"].empty());
    for (const Value& task : server.state()["pre"]["accepttasklist"].items())
        EXPECT_NE(task["id"], "T10026005") << "it would bar the new day's hunts";
    // Brings each of the four tasks to the point where a reward waits: no rings left, six prestige
    // tasks handed in, a recycling finished and a hunt complete. The evening before, with the hunt
    // merely taken, must bring none of these mails.
    const std::string busy = sleep(R"(["set", "pre.dailyCounts[strValue='6'].intValue", 0], ["set", "task.handedIn", [1, 2, 3, 4, 5, 6]],
                                      ["set", "task.recycling.finished", 1], ["do", "complete task", "T10026005"], )");
    for (const std::string& task : tasks) {
        EXPECT_EQ(idle.find(task), std::string::npos) << idle;
        EXPECT_NE(busy.find(task), std::string::npos) << busy;
    }
}

TEST_F(NpcTasks, ADonationTooSmallForARewardCostsNothing) {
    enterAsVeteran();
    fillBagWith(server, "E3000025");
    show("Panel_taskxiulian");
    const double diamonds = net().getDiamond();
    const Value piece = net().getItemById({}, "E3000025");
    // A single piece is chosen, too little for any reward. The press must then take neither the
    // diamonds for the fivefold reward nor the piece.
    for (int times = 0; times < 2; ++times) shown("list_bag", piece["currentIndexY"].i() + 1).click();
    step(0.6);
    press("五倍奖励");
    EXPECT_EQ(net().getDiamond(), diamonds);
    EXPECT_TRUE(net().getItemById({}, "E3000025"));
}
