// The left edge of the screen: tabs over the task list and the team. The tracker of a map (ui/maps/map_tracker.h) borrows a tab: the
// fight tab then stands in place of the tasks', or the boss tab in place of the team's, and its callback is told when to show.
#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/task/TaskControl.h"
#include "app/panels/hud/shared/taps.h"
#include "app/panels/hud/tracker/task_list.h"
#include "app/panels/hud/tracker/team_list.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

using namespace Const;

// Keeps the chosen tab, whether the band is folded, and the callbacks of the two tabs on loan. A
// change to any of these ends in select(), which redraws the tabs and tells both callbacks whether
// to show. init() registers the calls open to other panels and the events that feed the two lists;
// onOpen() binds the taps and makes the first draw.
class Layer_minitask : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_main_minitask.csb");
        // Built here and not as a plain member because TaskList needs the loaded widget and cannot
        // be copied. It has to exist before listen(), whose listeners use it unasked.
        tasks_.emplace(widget);
        listen();
        var.set("hideTaskGroup", [this](const Value& call) { lend(Fight, fight_call_, call); });
        var.set("hideTeamGroup", [this](const Value& call) { lend(Boss, boss_call_, call); });
        var.set("showTaskGroup", [this] {
            // Emptied before select(), which shows the fight tab for as long as a callback is
            // held.
            fight_call_ = {};
            select(Tasks);
        });
        var.set("showTeamGroup", [this] {
            boss_call_ = {};
            // Not simply the tasks: the fight tab may still be on loan in their place.
            select(firstTab());
        });
        // Leaves boss_call_ held: the boss tab stays in the row of tabs, and its callback just
        // hears that it is not chosen.
        var.set("showTeamGroupNoClost", [this] { select(firstTab()); });
        var.set("showBand", [this] { fold(false); });
        var.set("hideBand", [this] { fold(true); });
        var.set("getGuideTarget", [this](const Value& path) { return Value(tasks_->rowOfType(path[1].i())); });
        return widget;
    }

    void onOpen(const Value&) override {
        for (Tab tab : {Tasks, Team, Fight, Boss}) onClickWithSound(button(tab), [this, tab] { tapTab(tab); });
        onClickWithSound(widget.get("btn_shoufang"), [this] { fold(!isHide_); });
        tasks_->rebuild();
        team_ = TeamList(widget.get("panel_groupmembers"), widget.get<Text>("txt_dui_num"));
        // Comes last, since it runs select() and so draws tabs, lists and visibility for the first
        // time.
        fold(false);
    }

private:
    enum Tab { Tasks, Team, Fight, Boss };

    Node button(Tab tab) const {
        constexpr const char* kNames[]{"btn_task", "btn_zudui", "btn_fight", "btn_boss"};
        return widget.get(kNames[tab]);
    }

    Tab firstTab() const { return fight_call_ ? Fight : Tasks; }

    void tapTab(Tab tab) {
        // The first tap on the team tab chooses it, the second opens the team panel. The other
        // tabs are just chosen again.
        if (tab == Team && btn_index_ == Team) LayerManager::open("Panel_team_base", {{"index", 1}});
        else select(tab);
    }

    void lend(Tab tab, Value& held, const Value& call) {
        // Stored before select(), which picks the visible tabs by what is held. A callback already
        // there is replaced without being told.
        held = call;
        select(tab);
        LayerManager::close("Panel_task_quick");
    }

    void fold(bool folded) {
        isHide_ = folded;
        widget.get("box_list").setVisible(!folded);
        widget.get<Button>("btn_shoufang").load(folded ? "renwuzhankai.png" : "renwuhuishou.png");
        // Chooses the same tab again so that a borrowed tab's callback learns of the folding.
        select(btn_index_);
    }

    void select(Tab chosen) {
        btn_index_ = chosen;
        button(Tasks).setVisible(!fight_call_);
        button(Fight).setVisible(bool(fight_call_));
        button(Team).setVisible(!boss_call_);
        button(Boss).setVisible(bool(boss_call_));
        for (Tab tab : {Tasks, Team, Fight, Boss}) button(tab).get("img_state").setVisible(tab == chosen);
        widget.get("list_task").setVisible(chosen == Tasks);
        widget.get("panel_groupmembers").setVisible(chosen == Team);
        // Such a callback can call "showTaskGroup" or "showTeamGroup", which empties the member
        // and enters select() again. The copies keep both values intact until the two calls are
        // done.
        Value fight = fight_call_, boss = boss_call_;          // a callback may give its tab back
        // True just when the tab is chosen and the band unfolded; a callback hears false in the
        // other cases.
        fight(chosen == Fight && !isHide_);
        boss(chosen == Boss && !isHide_);
        showOrHide();
    }

    // On the phone a beginner has only the centre's card, until the main line reaches the demon slaying.
    void showOrHide() const {
        constexpr char kDemonSlaying[] = "T10101505";
        Value main = TaskControl::getMainTaskId();
        // Without a main task nobody counts as a beginner. One whose main task is the demon
        // slaying, or who has finished it, sees the tracker; one on an earlier task does not.
        bool isBeginner = !WINDOWS_APP && main && main != kDemonSlaying && !TaskControl::hasFinishTask(kDemonSlaying);
        // A borrowed tab shows the tracker even to a beginner, but while watching a war it is
        // hidden in any case.
        widget.setVisible((fight_call_ || boss_call_ || !isBeginner) && !net().isWatchWar());
    }

    void listen() {
        auto onTasks = [this](Key event, Dispatcher::Listener listener) {
            // The list is updated first, then the visibility, because a task event may have moved
            // the main line on. The listener is moved into the closure, which outlives this
            // function.
            on(event, [this, listener = std::move(listener)](const Value& change) {
                listener(change);
                showOrHide();
            });
        };
        onTasks(EVENT_TASK_ADD, [this](const Value& event) { tasks_->added(event["data"]); });
        onTasks(EVENT_TASK_CHANGE, [this](const Value& event) { tasks_->changed(event["data"], bool(event["statusChange"])); });
        onTasks(EVENT_TASK_REMOVE, [this](const Value& event) { tasks_->removed(event["data"]); });
        for (Key event : {Key(EVENT_TASK_ADD_BY_TYPE), Key(EVENT_TASK_REMOVE_BY_TYPE)})
            onTasks(event, [this](const Value&) { tasks_->rebuild(); });
        if (WINDOWS_APP) on(EVENT_DAY_UPDATE, [this] { tasks_->rebuild(); });
        on(EVENT_LEVEL_CHANGE, [this] { tasks_->redrawType(TASK_RECYCLE); });
        on(EVENT_TEAM_CHANGED, [this] { team_.refresh(); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({net_yuanshen_energy, net_yuanshen_times}, [] { TaskControl::refreshYuanShenTask(); }));
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({attr_xiulian_lv, attr_juanxian_count}, [] { TaskControl::refreshXiuLianTask(); }));
    }

    std::optional<TaskList> tasks_;
    TeamList team_;
    Tab btn_index_ = Tasks;
    bool isHide_ = false;
    Value fight_call_, boss_call_;                 // held while the tab is lent
};
PAGE(Layer_minitask);
