// What an NPC says to a task that is done, and its rewards. The argument is the task's row; closing hands it in.
#include "app/const/GlobalDef.h"
#include "app/const/SoundConst.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/SoundManager.h"
#include "app/manager/TipsManager.h"
#include "app/manager/config/monsters.h"
#include "app/ui/items/centred_items.h"
#include "app/ui/window.h"

// Shows a finished task with its rewards and commits it when the window closes. The button and the
// end of the countdown do nothing but close, so the commit stands in one place, onClose. It works
// from task_, which onOpen keeps because closing is not given the task.
class Panel_maintask : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_taskzhuxian.csb");
        widget.get("btn_go").onClick([this] { close(); });
        return widget;
    }

    void onOpen(const Value& task) override {
        task_ = task;
        widget.get<Text>("txt_title").set(GameConfigManager::getNpc(task["relayNpcId"])["name"]);
        widget.get<Text>("txt_task").set(task["name"]);
        widget.get<Text>("txt_dialogue").set(task["relayDialogue"]);
        Layout::arrange(widget);
        // The rewards depend on the player's job, so it is read at each opening.
        showRewards(TaskControl::getRewardItems(task["relayResults"], task["relayResultsPar"], MainRole::getAttr(Const::net_job).i()));
        TipsManager::registPanelCloseTips(name);

        // A positive G_TASK_CD replaces the ten seconds; 0 or less leaves them as they are.
        int seconds = G_TASK_CD > 0 ? G_TASK_CD : kSecondsToRead;
        MyUtil::showCountDown(widget.get("btn_go"), seconds, std::string("完成任务(%d)"), [this] { close(); });
    }

    void onClose(bool byDispose) override {
        // A window that is disposed of, or was never given a task, commits nothing.
        if (byDispose || !task_) return;
        MainRole::clearAimGhost();
        SoundManager::playEffect(SoundConst::COMPLETE_TASK_SE);
        TaskControl::commitTask(task_);
    }

private:
    void showRewards(const Value& rewards) {
        const Node list = widget.get("list_reward");
        showCentredRewards(list, rewards, widget.width(), list.width());
    }

    static constexpr int kSecondsToRead = 10;
    Value task_;
};

static Value sample() { return GameConfigManager::getTask("T10101001"); }
PANEL(Panel_maintask, .noTop = true, .sample = sample);
