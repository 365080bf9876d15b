// Five tasks for a limited time, each with its reward, and a last reward behind them. {panel = "skill"}: the skill window sent the player.
#include "app/const/system_ids.h"
#include "app/control/task/TaskControl.h"
#include "app/control/task/limited_task.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/commands.h"
#include "app/ui/window.h"

using namespace Const;
using namespace LimitedTask;

// The server's answer drives the window: askChain() stores the list in entries_, and showChain()
// draws each box from it. The same request is sent on opening and on each change of the chain, so
// nothing has to be merged by hand.
class Panel_xianshi_task : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_xianshitask.csb");
        widget.get("img_lock").onClick([] { net().showError("e_ltimeTask1"); });
        // All six boxes stay hidden until an answer has been drawn, since before it there are no
        // entries to fill them with.
        for (int step = 1; step <= kLast; ++step) box(step).setVisible(false);
        on(EVENT_TASK_XIANSH_CHANGE, [this] { askChain(); });      // as in the forge, to which a task led
        return widget;
    }

    void onOpen(const Value& args) override {
        fromSkills_ = args["panel"] == "skill";
        askChain();
    }

    void onClose(bool byDispose) override {
        if (fromSkills_ && !byDispose) LayerManager::open("Panel_skill_baseExt");
    }

private:
    void askChain() {
        constexpr int kThisChain = 6;
        net().sendPacketCallBack(C_737_IntIdMsg, {{"intValue", kThisChain}}, whileOpen([this](const Value& chain, int result) {
            if (result != 0) return;
            entries_ = chain["list"];
            // The time is divided by 1000 for a countdown in seconds: 90000 becomes 90.
            showTime(chain["time"].num() / 1000);
            showChain();
        }));
    }

    // At its end the countdown calls this again with 0. That call hides the clock, swaps the two
    // pictures and starts no new countdown, so it ends there.
    void showTime(double seconds) {
        bool runs = seconds > 0;
        Node time = widget.get("txt_time").setVisible(runs);
        widget.get("img_dazhao").setVisible(runs);
        widget.get("img_dazhao_0").setVisible(!runs);
        if (runs) MyUtil::showCountDown(time, seconds, AppUtil::kHoursInWords, [this] { showTime(0); });
    }

    void showChain() {
        bool locked = false;
        for (int step = 1; step < kLast; ++step) {
            showTask(step);
            // One task in progress among the first five is enough to lock the last reward.
            // showTask() stands apart from this test, so every box is drawn even after the lock is
            // found.
            locked = locked || inProgress(entries_[step]);
        }
        widget.get("img_lock").setVisible(locked);
        box(kLast).setVisible(!locked && entries_[kLast]);
        // While locked, the last box is hidden and its reward is left as it was.
        if (!locked) showReward(kLast, [] { net().showError("e_ltimeTask2"); });
    }

    void showTask(int step) {
        Value entry = entries_[step];
        Value row = rowOf(entry);
        box(step).setVisible(bool(row));
        if (!row) return;
        Value parameters = row["conditionsPar"];
        // Lists count from 1. With several parameters the second is the target, with a single one
        // the first: {3, 10} and {10} both give 10.
        Value target = parameters[parameters.size() > 1 ? 2 : 1];
        // This condition is shown as one thing to do, whatever its parameters say.
        if (row["conditions"] == "f_TaoZhuangEquip") target = 1;
        const double count = TaskControl::getTaskById(entry["strValue"])["count"][1].num();
        bool done = !inProgress(entry);
        Text progress = box(step).get<Text>("txt_jindu").set(done ? "(已完成)" : formatText("(%s/%s)", {count, target}));
        MyUtil::checkTextColor(progress, done);
        box(step).get<Text>("txt_taskscript").set(row["name"]);
        box(step).get("img_star").setVisible(done);
        // The command is captured by value, because the button is pressed long after the local row
        // is gone.
        showReward(step, [command = row["docmd"]] { MyUtil::clickTaskAction(command); });
    }

    // Serves the five tasks and the last reward alike; they differ in what the button does while
    // the entry is in progress, which the caller hands in.
    void showReward(int step, std::function<void()> whileInProgress) {
        constexpr int kGlow = 470291;
        Value entry = entries_[step];
        Value reward = rowOf(entry)["relayResultsPar"][1];
        MyUtil::setItemInfo(box(step).get("img_icon"), {.id = reward[1], .count = reward[2]});
        auto takeStep = [this, step] { claim(step); };
        ClaimRow(box(step)).show(
            {.status = ClaimRow::statusOf(!inProgress(entry), isClaimed(entry)),
             .claim = takeStep,
             .go = std::move(whileInProgress),
             .goTitle = step == kLast ? "领取" : "",
             .glow = kGlow});
    }

    void claim(int step) {
        Value entry = entries_[step];
        auto storeAnswer = [this, entry] {
            // The entry is marked before endWhenAllIsClaimed() goes through entries_ again, so
            // that the claim just made counts.
            entry.set("intValue2", 1);
            TaskControl::finishTask(entry["strValue"]);
            endWhenAllIsClaimed();
        };
        auto drawAnswer = [this, step] {
            // After the last reward the window stays and is redrawn. After any other it closes,
            // which also leads back to the skill window if that sent the player.
            if (step == kLast) showChain();
            else close();
        };
        ask(C_738_IdMsg, {{"strValue", entry["strValue"]}}, {.store = storeAnswer, .draw = drawAnswer});
    }

    void endWhenAllIsClaimed() const {
        // One unclaimed entry ends the search. The system is closed when all six, the last reward
        // included, have been claimed.
        for (int step = 1; step <= kLast; ++step)
            if (!isClaimed(entries_[step])) return;
        net().setLimitedTasksDone();
        FunManager::sysClose(SystemId::kLimitedTasks);
    }

    Node box(int step) const { return widget.get("img_box" + std::to_string(step)); }

    // Both the number of boxes and the place of the last reward; the tasks are 1 to kLast - 1.
    static constexpr int kLast = 6;
    Value entries_;                                // as the server told them
    bool fromSkills_ = false;
};
PANEL(Panel_xianshi_task);
