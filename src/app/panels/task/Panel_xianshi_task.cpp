// Five tasks for a limited time, each with its reward, and a last reward behind them. {panel = "skill"}: the skill window sent the player.
#include "app/const/ItemConst.h"
#include "app/control/task/TaskControl.h"
#include "app/control/task/limited_task.h"
#include "app/manager/config/items.h"
#include "app/manager/layers/after_closing.h"
#include "app/manager/opening/FunManager.h"
#include "app/ui/window.h"

using namespace Const;
using namespace LimitedTask;

class Panel_xianshi_task : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_xianshitask.csb");
        widget.get("img_lock").onClick([] { net().showError("e_ltimeTask1"); });
        for (int step = 1; step <= kLast; ++step) box(step).setVisible(false);
        return widget;
    }

    void onOpen(const Value& args) override {
        constexpr int kThisChain = 6;
        fromSkills_ = args["panel"] == "skill";
        net().sendPacketCallBack(C_737_IntIdMsg, {{"intValue", kThisChain}}, whileOpen([this](const Value& chain, int result) {
            if (result != 0) return;
            entries_ = chain["list"];
            showTime(chain["time"].num() / 1000);
            showChain();
        }));
    }

    void onClose(bool byDispose) override {
        if (fromSkills_ && !byDispose) LayerManager::open("Panel_skill_baseExt");
    }

private:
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
            locked = locked || inProgress(entries_[step]);
        }
        widget.get("img_lock").setVisible(locked);
        const Value last = rowOf(entries_[kLast])["relayResultsPar"][1];
        const std::string use = ItemConst::getRealName(GameConfigManager::getItemInfo(last[1])["desc"]);
        widget.get<Text>("txt_last").set("完成以上任务后可得" + ItemConst::getItemName(last[1]) + "\n" + use);
        box(kLast).setVisible(!locked && entries_[kLast]);
        if (!locked) showReward(kLast, [] { net().showError("e_ltimeTask2"); });
    }

    void showTask(int step) {
        Value entry = entries_[step];
        Value row = rowOf(entry);
        Value task = TaskControl::getTaskById(entry["strValue"]);
        box(step).setVisible(bool(row));
        if (!row) return;
        if (!task) task = Record{{"id", entry["strValue"]}, {"status", TASK_STATE_ACCEPTED}, {"model", row}};      // not handed out yet
        Value parameters = row["conditionsPar"];
        Value target = parameters[parameters.size() > 1 ? 2 : 1];
        if (row["conditions"] == "f_TaoZhuangEquip") target = 1;
        bool done = !inProgress(entry);
        Text progress = box(step).get<Text>("txt_jindu").set(done ? "(已完成)" : formatText("(%s/%s)", {task["count"][1].num(), target}));
        MyUtil::checkTextColor(progress, done);
        box(step).get<Text>("txt_taskscript").set(row["name"]);
        box(step).get("img_star").setVisible(done);
        showReward(step, [this, task] { goTo(task); });
    }

    // A window opens over this one; a way on the map leads away from it.
    void goTo(const Value& task) {
        const Value command = task["model"]["docmd"];
        if (command[1] == "open") return (void)LayerManager::open(command[2].str());
        fromSkills_ = false;
        close();
        TaskControl::doTaskAction(task);
    }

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
            entry.set("intValue2", 1);
            TaskControl::finishTask(entry["strValue"]);
            endWhenAllIsClaimed();
        };
        auto drawAnswer = [this, step] {
            if (step == kLast) showChain();
            else if (anotherWaits()) openAnew();
            else close();
        };
        ask(C_738_IdMsg, {{"strValue", entry["strValue"]}}, {.store = storeAnswer, .draw = drawAnswer});
    }

    // The last reward waits once all the others are taken.
    bool anotherWaits() const {
        bool allAreTaken = true;
        for (int step = 1; step < kLast; ++step) {
            if (!inProgress(entries_[step]) && !isClaimed(entries_[step])) return true;
            allAreTaken = allAreTaken && isClaimed(entries_[step]);
        }
        return allAreTaken;
    }

    // The chain is asked for once in each opening.
    void openAnew() {
        const Value args = std::exchange(fromSkills_, false) ? Value{{"panel", "skill"}} : Value();
        LayerManager::close(name, true);
        afterClosing(name, [panel = name, args] { LayerManager::open(panel, args); });
    }

    void endWhenAllIsClaimed() const {
        for (int step = 1; step <= kLast; ++step)
            if (!isClaimed(entries_[step])) return;
        net().limitTaskEnd = true;
        FunManager::sysClose("so_319");
    }

    Node box(int step) const { return widget.get("img_box" + std::to_string(step)); }

    static constexpr int kLast = 6;
    Value entries_;                                // as the server told them
    bool fromSkills_ = false;
};
PANEL(Panel_xianshi_task);
