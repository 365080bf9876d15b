// The week's tasks in three kinds. Every second task that is finished unlocks the next reward of its kind.
#include <algorithm>
#include <array>

#include "app/AppUtil.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/immortal.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/growth_steps.h"
#include "app/myutil/commands.h"
#include "app/server_days.h"
#include "app/ui/players/model.h"
#include "app/ui/window.h"
#include "core/durations.h"

using namespace Const;

// Fills a pair of lists for each kind, tasks and reward steps, from the task store and the reward
// table. Everything passes through showKind, which counts the finished tasks of a kind before it
// hands over the rows, since the steps compare themselves with that count. Task events redraw the
// kind concerned, while the removal of tasks redraws all three. Claimed steps are remembered under
// a key of cycle, kind and number of tasks, so a request and its answer must lead to the same key.
class Panel_weekmustdo : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_weekmustdo.csb");
        MyUtil::downAndLoadTexture(widget.get("img_top"), "imgbg/img_week_top.jpg", true);
        // The reward list of a kind has the name of its task list with "_reward" added, for
        // example list_boss_reward.
        for (auto [kind, list] : {std::pair{Boss, "list_boss"}, {Play, "list_fun"}, {Equipment, "list_equip"}}) {
            columnOf(kind).tasks = Com_listView(widget.get(list), List{}, {.fadeIn = false}, [this](Node row, const Value& task) {
                showTask(row, task);
            });
            auto drawStep = [this, kind](Node cell, const Value& row, int step) { showStep(cell, row, kind, step); };
            columnOf(kind).steps = Com_listView(widget.get(list + std::string("_reward")), List{}, {.fadeIn = false}, drawStep);
        }
        on({EVENT_TASK_WEEK_ADD, EVENT_TASK_WEEK_CHANGE}, [this](const Value& event) { showKind(event["task"]["quality"].i()); });
        // The claimed steps are forgotten after the tasks have gone.
        on(EVENT_TASK_WEEK_REMOVE, [this] { widget.after(0, [this] { showWeek(); }); });
        // Of the three kinds, only equipment is refreshed here, as its rows show how many fitting
        // items are held.
        on(EVENT_ITEM_CHANGE, [this] { columnOf(Equipment).tasks.refresh(); });
        return widget;
    }

    void onOpen(const Value&) override {
        showWeek();
        net().setWeekTasksSeen();
        RedNodeManager::checkMainWeek(true);
    }

private:
    enum Kind { Boss = 1, Play, Equipment };

    void showWeek() {
        constexpr int kSunday = 7;
        for (int kind : {Boss, Play, Equipment}) showKind(kind);
        // Later cycles run to the end of the current week. On open day 10 with weekday 3, lastDay
        // is 10 + 7 - 3 = 14.
        int lastDay = cycle() == 1 ? kFirstCycleDays : game::getSvrOpenDay() + kSunday - AppUtil::getWeek(net().getServerTime() / 1000);
        // The end is lastDay whole days after the opening time, in milliseconds; the countdown
        // takes seconds.
        double left = game::getSvrOpenTime() + lastDay * kDayMs - net().getServerTime();
        MyUtil::showCountDown(widget.get("txt_timevalue"), left / 1000, AppUtil::kDaysInWords);
    }

    void showKind(int kind) {
        // The kind may come straight from an event, and any other value would reach past the end
        // of columns_.
        if (kind < Boss || kind > Equipment) return;
        Column& column = columnOf(kind);
        List tasks, steps;
        // Counting starts anew on each call, otherwise redrawing a kind would add its finished
        // tasks again.
        column.finished = 0;
        for (const Value& task : TaskControl::getAllWeekTask().items()) {
            if (task["model"]["quality"] != kind) continue;
            tasks.push(task);
            column.finished += isFinished(task);
        }
        for (const auto& [count, row] : GameConfigManager::getWeekReward()[cycle()][kind].fields()) steps.push(row);
        tasks.sort([](const Value& a, const Value& b) { return a["model"]["order"].num() < b["model"]["order"].num(); });
        // The order matters beyond looks: showStep works out the number of tasks needed from a
        // row's place in this list.
        steps.sort([](const Value& a, const Value& b) { return a["count"].num() < b["count"].num(); });
        column.tasks.setData(tasks);
        column.steps.setData(steps);
    }

    // Tasks ------------------------------------------------------------------------------------------------------

    void showTask(Node cell, const Value& task) {
        constexpr int kCanHandIn = 470301;
        Value row = task["model"];
        bool open = !isFinished(task);
        int target = targetOf(row);
        // A finished task shows its full target whatever its counter says, and an open one is
        // capped: 7 of 5 reads 5/5.
        int progress = open ? std::min(task["count"][1].i(), target) : target;
        cell.get<UIRichText>("txt_title").setString(TaskControl::getTaskText(row, TASK_STATE_ACCEPTED, task["count"]));
        MyUtil::checkTextColor(cell.get<Text>("txt_num").set(formatText("%d/%d", {progress, target})), progress >= target);
        Node go = cell.get("txt_go").setVisible(open);
        cell.onClick([this, task] { doTask(task); });

        Text have = cell.find("txt_have").as<Text>();
        // Cells without this text have nothing more to show, so the held items are left out for
        // them.
        if (!have) return;
        int held = row["conditions"] == "f_ExchangeItemCount" ? RedNodeManager::countEquipmentFor(row["conditionsPar"]) : 0;
        MyUtil::checkTextColor(have.set(formatText("(%d)", {held})), held > 0).setVisible(open);
        // A cell can be drawn again, so the old effect goes first; it would otherwise pile up or
        // outlast the items.
        MyUtil::removeBinEffectFrom(go);
        if (open && held > 0 && hasArt(kCanHandIn)) MyUtil::showBinEffect(kCanHandIn, go, {.scale = 0.6f});
    }

    // Finds how often a task must be done; where the number stands among the parameters depends on
    // the condition. Parameters count from 1.
    static int targetOf(const Value& row) {
        Value condition = row["conditions"], parameters = row["conditionsPar"];
        if (condition == "f_KillBossAnyMonster") return 1;
        // The number comes last here, after a list of varying length: with four parameters it is
        // the fourth.
        if (condition == "f_IntoMapsOR") return parameters[parameters.size()].i();
        bool second = condition == "f_ExchangeItemCount" || condition == "f_IntoMap" || condition == "f_IntoMap1";
        return parameters[second ? 2 : 1].i();
    }

    void doTask(const Value& task) {
        Value row = task["model"];
        Value id = row["id"];
        // Finished rows keep their click handler, so the click is dropped here.
        if (isFinished(task)) return;
        if (row["quality"] == Equipment) {
            // Equipment is handed in by a message and the window stays open, showing the new state
            // once the answer is in.
            ask(C_3009_IdMsg, {{"strValue", id}}, [this] { showKind(Equipment); });
            return;
        }
        bool digs = id == "Tw2201_1" || id == "Tw2201_2" || id == "Tw1202";
        // A task whose command opens this very window must not close it afterwards. The three ids
        // above run another command, so this does not hold for them.
        bool stays = !digs && row["docmd"][1] == "open" && row["docmd"][2] == "Panel_week_base";
        if (digs) MyUtil::clickTaskAction(List{"wabao"});
        else TaskControl::doTaskAction(task);
        if (!stays) close();
    }

    // Rewards ----------------------------------------------------------------------------------------------------

    void showStep(Node cell, const Value& row, int kind, int step) {
        constexpr int kTasksOfStep = 2;
        // The third step needs 3 * 2 = 6 finished tasks.
        int needed = step * kTasksOfStep;
        // The same three values are sent as the request and, through keyOf, looked up among the
        // claimed steps.
        Record request{{"intValue", cycle()}, {"intValue2", kind}, {"intValue3", needed}};
        // A step that cannot be claimed yet explains what it needs and shows its first reward.
        auto explain = [kind, needed, itemId = row["award"][1]] {
            net().showErrTxt(formatText(LangConst["week_reward_tips"][kind].str(), {needed}));
            TipsManager::show(itemId);
        };
        ClaimRow(cell).show({.status = ClaimRow::statusOf(columnOf(kind).finished >= needed, net().checkWeekReward(keyOf(request))),
                             .title = formatText("完成%d个", {needed}),
                             .rewards = row["award"],
                             .claim = [this, request] { claim(request); },
                             .go = explain});
    }

    void claim(const Value& request) {
        // The key is built from the answer, not from the request, and must be stored before the
        // red dot is checked and the kind is drawn.
        auto storeAnswer = [](const Value& step) {
            net().addWeekRewardList(keyOf(step));
            RedNodeManager::checkMainWeek();
        };
        ask(C_3010_Int3IdMsg, request, {.store = storeAnswer, .draw = [this](const Value& step) { showKind(step["intValue2"].i()); }});
    }

    static std::string keyOf(const Value& step) {
        return formatText("%d_%d_%d", {step["intValue"].i(), step["intValue2"].i(), step["intValue3"].i()});
    }

    static bool isFinished(const Value& task) { return task["status"] == TASK_STATE_COMPLETE; }
    // Open day 8 still belongs to cycle 1, day 9 is the first of cycle 2; all later weeks share
    // the rewards of cycle 2.
    static int cycle() { return game::getSvrOpenDay() <= kFirstCycleDays ? 1 : 2; }

    static constexpr int kFirstCycleDays = 8;      // of a new server; from then on a cycle ends with Sunday
    struct Column {
        Com_listView tasks, steps;
        int finished = 0;
    };
    // Kinds start at 1, the array at 0.
    Column& columnOf(int kind) { return columns_[static_cast<size_t>(kind) - 1]; }
    std::array<Column, 3> columns_;
};
PANEL(Panel_weekmustdo, .daily = true);
