// The false king's city of the main quest: a curtain as the player comes and goes, and the fight that runs by itself between.
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/ui/window.h"
#include "engine/actions.h"

using namespace Const;

// The panel is driven by events: a finished main task starts the departure, finished picking up
// stops the fight, and entering another map closes the panel early.
class Panel_falseking : public Panel {
public:
    static constexpr char kMap[] = "m81004";

    Node init(const Value&) override {
        // As long as the opening curtain: 0.3 fading in, 1.2 standing and 0.3 fading out make 1.8
        // seconds.
        constexpr double kFightAfter = 1.8;
        widget = LayerManager::LoadWidget("UI_falseking.csb");
        enterMap();
        widget.after(kFightAfter, [] { MainRole::startAutoFight(); });
        on(EVENT_TASK_CHANGE, [this](const Value& event) {
            if (event["task"]["type"] == TASK_MAINLINE && event["data"]["status"] == TASK_STATE_COMPLETE) outMap();
        });
        // Picking up also finishes in the middle of the fight, so role and fight are stopped only
        // once the main task is complete.
        on(EVENT_PICK_FINISH, [] {
            if (TaskControl::getMainTask()["status"] == TASK_STATE_COMPLETE) MainRole::stopMoveAndFight();
        });
        on(EVENT_MAP_ENTER, [this] {
            if (net().mCurMapId != kMap) close();
        });
        return widget;
    }

private:
    void enterMap() const { showCurtain("王城之战", "击败假冒的城主，夺回王城", 1.2); }

    void outMap() {
        constexpr double kLeaveAfter = 6;
        // The task can change again while the player waits to leave; only the first call starts
        // the curtain and the timer.
        if (std::exchange(isLeaving_, true)) return;
        showCurtain("王城已定", "拾取战利品后将离开此地", 3);
        // The closing curtain takes 0.3 + 3 + 0.3 = 3.6 seconds, which leaves 2.4 more for the
        // loot. After close only the static kMap is used, nothing that belongs to the panel.
        widget.after(kLeaveAfter, [this] {
            close();
            net().leaveMap(kMap);
        });
    }

    void showCurtain(const char* title, const char* words, double seconds) const {
        constexpr double kFade = 0.3;
        widget.get<Text>("txt_title").set(title);
        widget.get<Text>("txt_words").set(words);
        Node curtain = widget.get("lay_curtain").setVisible(true).setOpacity(0);
        // An earlier curtain may still be running, and its final hide would take the new one away.
        curtain.stopAllActions();
        curtain.run(act::sequence({act::fadeIn(kFade), act::delay(seconds), act::fadeOut(kFade), act::hide()}));
    }

    bool isLeaving_ = false;
};
PANEL(Panel_falseking, .layerLv = 0, .zorder = 10, .align = PanelAlign{.offset = {0, 140}}, .sampleMap = Panel_falseking::kMap);
