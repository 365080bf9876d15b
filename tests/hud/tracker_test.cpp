// The tracker at the left edge: its tasks, its team, and the tabs that it lends.
#include "app/const/Const.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/config/welfare.h"
#include "client_test.h"

using namespace Const;

namespace {

// The tests write straight into the task maps of net() and then dispatch a task event, so that no
// server is needed to give the list a certain content.
class TrackerTest : public ClientTest {
protected:
    static Node layer() { return LayerManager::getPanelByName("minitask")->widget; }
    // Joins the named text of each row, followed by a bar, so that one string shows both wording
    // and order: rows "a" and "b" give "a|b|", an empty list gives "". Rich text is compared
    // without its markup.
    static std::string column(std::string_view node) {
        std::string texts;
        for (const Node& row : layer().get<TableView>("list_task").rows()) {
            Node text = row.get(node);
            texts += (text.kind() == "Text" ? text.as<Text>().text() : text.as<RichText>().plain()) + "|";
        }
        return texts;
    }
    // The maps can be emptied only after entering the game. No event is dispatched here; the first
    // offer() or hold() that follows does it.
    void startWithoutTasks() {
        enterGame();
        net().mTasks.clear();
        net().mCanAcceptTasks.clear();
    }
    // Puts a row of everyDayDo among the tasks that can be accepted. A second offer of the same id
    // replaces the first, which is how the materials go from 8 rounds to 9.
    static Value offer(const char* id, int status, int count = 0) {
        Value row = GameConfigManager::everyDayDo[std::string(id)];
        Record entry{{"model", row}, {"status", status}, {"count", count}, {"maxCount", row["maxCount"]}};
        net().mCanAcceptTasks.set(std::string(id), entry);
        net().dispatchEvent(EVENT_TASK_CHANGE);
        return entry;
    }
    // Puts a made-up task among those that are held. The name serves as id too, so that txt_name
    // shows it and removeTaskById() finds it. The description has a bare percent sign before its
    // %d, which must come through the formatting unharmed.
    static Value hold(const char* name, int type, int status) {
        Record model{{"id", name}, {"name", name}, {"type", type}, {"order", 99}, {"desc", "100% %d"}};
        Record task{{"id", name}, {"model", model}, {"status", status}, {"count", List{0}}};
        net().mTasks.set(std::string(name), task);
        net().dispatchEvent(EVENT_TASK_ADD, {{"data", task}, {"task", model}});
        return task;
    }
};

// The side task comes first although it is only accepted, then the completed bounty, then the two
// that are merely accepted. The weekly task is completed, yet it has no row.
TEST_F(TrackerTest, SideTasksLeadThenWhatIsFurthestAndThenTheOrderOfTheKind) {
    startWithoutTasks();
    offer("hongbao", TASK_STATE_ACCEPTED);
    Value demons = hold("demons", TASK_CHUMO, TASK_STATE_ACCEPTED);
    Value side = hold("side", TASK_BRANCH, TASK_STATE_ACCEPTED);
    hold("weekly", TASK_WEEK, TASK_STATE_COMPLETE);
    offer("xsboss", TASK_STATE_COMPLETE);
    EXPECT_EQ(column("txt_name"), "side|BOSS悬赏|demons|超级红包|");
    EXPECT_EQ(Node(LayerManager::callPanel("minitask", "getGuideTarget", List{"6"})).get<Text>("txt_name").text(), "demons");
    EXPECT_FALSE(LayerManager::callPanel("minitask", "getGuideTarget", List{"26"}));

    // The only count goes from 0 to 7 and takes the place of %d, so the first text ends in 7; the
    // bounty's call to fetch the reward follows it.
    side["count"].set(1, 7);
    net().dispatchEvent(EVENT_TASK_CHANGE, {{"data", side}, {"task", side["model"]}});
    EXPECT_TRUE(column("txt_desp").find("7|前往领奖|") != std::string::npos) << column("txt_desp");
    // The test dispatches nothing after this, so the removal itself has to bring the list up to
    // date.
    TaskControl::removeTaskById("demons");
    EXPECT_EQ(column("txt_name"), "side|BOSS悬赏|超级红包|");
}

// With 8 rounds done the row reads 8/9, and with 9 it is gone. Once the systems are open the same
// stored entry reads 9/12 and is back without a new offer.
TEST_F(TrackerTest, MaterialsEndEarlierWithoutArtefacts) {
    startWithoutTasks();
    offer("cailiao", TASK_STATE_CAN_ACCEPT, 8);
    EXPECT_EQ(column("txt_desp"), "前往挑战材料BOSS(8/9)|");
    offer("cailiao", TASK_STATE_CAN_ACCEPT, 9);
    EXPECT_EQ(column("txt_desp"), "");
    openSystems();
    net().dispatchEvent(EVENT_TASK_CHANGE);
    EXPECT_EQ(column("txt_desp"), "前往挑战材料BOSS(9/12)|");
}

TEST_F(TrackerTest, TheBountyNamesTheBossOfItsGroup) {
    startWithoutTasks();
    // The group has to be known before the offer dispatches its event, as the row takes the boss's
    // name from it.
    net().xuanshangInfo = Record{{"groupList", List{Record{{"intValue", 2}, {"intValue2", 1}, {"intValue3", 0}}}}};
    offer(TASK_xsboss, TASK_STATE_ACCEPTED);
    net().dispatchEvent(EVENT_TASK_CHANGE);
    step();
    EXPECT_TRUE(column("txt_desp").find("二阶妖王") != std::string::npos) << column("txt_desp");
}

TEST_F(TrackerTest, MiningCountsDownAndThenMovesUp) {
    startWithoutTasks();
    hold("demons", TASK_CHUMO, TASK_STATE_ACCEPTED);
    // In spite of its name, leftTime is a moment on the server's clock in milliseconds: 2000 ahead
    // of now is shown as two seconds left.
    offer("101", TASK_STATE_CAN_ACCEPT).set("leftTime", net().getServerTime() + 2000);
    net().mCanAcceptTasks["101"].set("status", TASK_STATE_ACCEPTED);
    net().dispatchEvent(EVENT_TASK_ADD_BY_TYPE);
    EXPECT_TRUE(column("txt_desp").ends_with("|剩余00分02秒|")) << column("txt_desp");
    // This is a little longer than the two seconds. No event is dispatched, so the running clock
    // alone must change the text and move the row from the end to the front.
    step(2.2);
    EXPECT_TRUE(column("txt_desp").starts_with("返回领取奖励|")) << column("txt_desp");
}

TEST_F(TrackerTest, OnAPcTheMainTaskLeadsAndATapFollowsIt) {
    startClient("windows1");
    enterAsVeteran();
    net().mXuanShangEnd = true;                    // the divine weapon waits for the bounty
    net().dispatchEvent(EVENT_TASK_CHANGE);
    step();
    ASSERT_TRUE(column("txt_name").starts_with(TaskControl::getMainTask()["model"]["name"].str() + "|神兵任务1|")) << column("txt_name");
    // Noted before the tap, because only a change of map proves that the tap was followed.
    std::string start = net().mCurMapId;
    tap("list_task", 1);
    Player::until("the map of the task's monster", [&] { return net().mCurMapId != start; }, 60);
}

// One second after the eight side tasks have come the main task has no row; after seven it leads
// again. Its return must come from the passing time, as nothing is dispatched in between.
TEST_F(TrackerTest, ANewTaskHidesTheMainOneOnlyForAWhile) {
    startClient("windows1");
    startWithoutTasks();
    hold("main", TASK_MAINLINE, TASK_STATE_ACCEPTED);
    for (const char* name : {"a", "b", "c", "d", "e", "f", "g", "h"}) hold(name, TASK_BRANCH, TASK_STATE_ACCEPTED);
    step(1);
    EXPECT_EQ(column("txt_name").find("main|"), std::string::npos) << column("txt_name");
    step(6);
    EXPECT_TRUE(column("txt_name").starts_with("main|")) << column("txt_name");
}

TEST_F(TrackerTest, LentTabsTellTheirBorrowersWhenToShow) {
    enterGame();
    hold("first", TASK_MAINLINE, TASK_STATE_ACCEPTED);
    ASSERT_FALSE(layer().visible());               // a beginner's phone
    std::string told;
    // Gives the tracker a callback, or an empty value when nobody borrows. Later steps can still
    // call it, so it keeps its own copy of who. Emptying told with each call leaves every
    // expectation only what its own step caused.
    auto call = [&](Key function, const char* who = nullptr) {
        auto tell = [&told, who](const Value& shown) { told += who + std::string(shown ? "+" : "-"); };
        LayerManager::callPanel("minitask", function, who ? Value(tell) : Value());
        return std::exchange(told, "");
    };
    auto tapped = [&](const char* button) {
        tap(button);
        return std::exchange(told, "");
    };
    EXPECT_EQ(call("hideTaskGroup", "old"), "old+");
    // The second borrower of the task tab takes the place of the first, and "old" is neither told
    // of it nor heard of again.
    EXPECT_EQ(call("hideTaskGroup", "f"), "f+");
    EXPECT_FALSE(shown("btn_task"));
    EXPECT_EQ(tapped("btn_shoufang"), "f-");
    EXPECT_EQ(tapped("btn_shoufang"), "f+");
    // Only one tab shows at a time, so lending the team tab hides f before b is shown.
    EXPECT_EQ(call("hideTeamGroup", "b"), "f-b+");
    EXPECT_EQ(call("showTeamGroupNoClost"), "f+b-");
    EXPECT_EQ(call("showTaskGroup"), "b-");
    EXPECT_EQ(tapped("btn_boss"), "b+");
    // Now both tabs have been given back: nobody is told any more, and the tracker is hidden as it
    // was at the start.
    EXPECT_EQ(call("showTeamGroup"), "");
    EXPECT_FALSE(layer().visible());
}

TEST_F(TrackerTest, ATeamIsFoundedSeenAndLeft) {
    standIn({"Panel_playertips"});
    enterAsVeteran();
    tap("btn_zudui");
    tap("btn_team_create");
    Player::until("the members", [] { return textOf("txt_dui_num") == "[3]"; });
    EXPECT_TRUE(shown("ListView_1", 1).get("img_duizhang").visible());
    EXPECT_TRUE(shown("img_team_down"));

    push(S_567_IntStr2Msg, {{"strValue", "r2"}, {"intValue", 0}});
    EXPECT_EQ(shown("ListView_1", 2).get("text").color(), (Color{170, 170, 170}));
    tap("ListView_1", 2);
    Panel* menu = LayerManager::getPanelByName("Panel_playertips");
    ASSERT_TRUE(menu);
    // The entries are compared as text, so their order counts as well as their numbers.
    if (Value args = menu->var["args"]) EXPECT_EQ(toJson(args["btn_tab"]), toJson(List{1, 2, 4, 7, 8, 6}));
    LayerManager::close("Panel_playertips");

    tap("退出队伍");
    confirm();
    Player::until("the way to a new team", [] { return bool(shown("btn_team_create")); });
    EXPECT_EQ(layer().get<Text>("txt_dui_num").text(), "");
}

}  // namespace
