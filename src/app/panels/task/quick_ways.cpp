// The boxes that suggest ways to do a task: one for the main task, one for all others.
//
// Their argument is the task's quick way: {id, title, list = {{title, cmd} ...}, type = the bounty group that it concerns}.
#include "app/const/GlobalDef.h"
#include "app/const/item_ids.h"
#include "app/control/task/TaskControl.h"
#include "app/control/task/monster_walk.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/monsters.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/commands.h"
#include "app/myutil/costs.h"
#include "app/panels/task/touch_beside.h"
#include "app/ui/window.h"

namespace {

constexpr char kByLevels[] = "f_DownLv";           // the condition of a task that is done by gaining levels
constexpr int kBossAlive = 0, kHallWay = 2;        // of a bounty: its state, and which of its ways leads to the boss hall

Value way(const char* title, const char* panel, int tab) { return {{"title", title}, {"cmd", List{"open", panel, tab}}}; }
bool holdsLevelPill() { return GuideManager::getCheckResult(List{GuideManager::levelPlayerCanUp, 1}); }

// A number as third part is wrapped into a record: {"open", panel, 4} becomes {"open", panel,
// {grade = 4}}. The change is made on a copy of the way, and one without a third part comes back
// as it was.
Value atItsGrade(const Value& hallWay) {
    Value changed = hallWay.copy();
    Value command = changed["cmd"];
    if (command[3]) command.set(3, {{"grade", command[3].num()}});
    return changed;
}

// Holds what both boxes share. onOpen() creates the list and the listeners, onUpdate() stores the
// record and calls build(), and build() picks the ways and hands them to show(). The list must
// exist before the first build(), so onUpdate() has to come after onOpen(). A tap on a row goes
// through commandFor() to follow().
class QuickWayBox : public Panel {
public:
    void onOpen(const Value&) override {
        list_ = Com_listView(widget.get("item_list"), List{}, {.fadeIn = false}, [this](Node row, const Value& way) {
            row.get<Button>("btn_way").setTitle(way["title"].str()).onClick([this, command = way["cmd"]] { follow(command); });
        });
        // Items in the bag decide about some of the ways, so the choice is made anew.
        on(EVENT_ITEM_CHANGE, [this] { build(); });
        on({EVENT_TASK_CHANGE, EVENT_TASK_REMOVE}, [this] {
            // The handler isn't told which task changed, so it looks up its own. Any status but
            // accepted makes the suggestions pointless.
            if (TaskControl::getTaskById(record_["id"])["status"] != Const::TASK_STATE_ACCEPTED) close();
        });
    }

    void onUpdate(const Value& record) override {
        record_ = record;
        build();
    }

protected:
    virtual void build() = 0;
    virtual Value commandFor(const Value& command) const { return command; }       // nothing: it leads nowhere

    void follow(const Value& suggested) {
        Value command = commandFor(suggested);
        // Without a command the box stays open, so the player can pick another way.
        if (!command) return;
        MyUtil::clickTaskAction(command);
        close();
    }

    // Those of the record that pass; with "graded" the way to the boss hall opens it at the boss's grade.
    Value waysWhere(const std::function<bool(const Value& command, int place)>& passes, bool graded = false) const {
        List ways;
        int place = 0;
        for (const Value& one : record_["list"].items())
            if (passes(one["cmd"], ++place)) ways.push(graded && place == kHallWay ? atItsGrade(one) : one);
        return ways;
    }

    // An empty Value means that no bounty is concerned. That differs from state 0, which is
    // kBossAlive, so callers test for presence first and compare afterwards.
    Value bountyState() const { return record_["type"] ? net().getXSBossStateByGroupId(record_["type"].i()) : Value(); }

    void show(const Value& ways) {
        constexpr float kRow = 46, kGap = 6, kFrame = 50, kCaption = 33;
        // The last row has no gap below it: three rows give 3 * 52 - 6 = 150, a frame of 200 and a
        // caption at 183. With no rows the sum would be -6, so it is held at 0.
        float listHeight = std::max(0.f, static_cast<float>(ways.size()) * (kRow + kGap) - kGap);
        list_.setSize({list_.width(), listHeight});
        list_.setData(ways);
        for (Node frame : {widget, widget.get("img_tishengbg")}) frame.setSize({frame.width(), listHeight + kFrame});
        widget.get<Text>("txt_miaoshu").set(record_["title"]).setY(listHeight + kCaption);
        widget.find("btn_close").setY(listHeight + kFrame);
    }

    Value record_;

private:
    Com_listView list_;
};

Value sample() {
    Value ways = List{way("强化装备", "Panel_casting_base", 1), way("整理背包", "Panel_bag", 1), way("每日目标", "Panel_week_base", 2)};
    return {{"id", "T10101709"}, {"title", "提升战力"}, {"list", ways}};
}

}  // namespace

// The box for the main task. It may close during build() without showing anything, when a single
// walk to a monster is all there is to suggest.
class Panel_task_quick : public QuickWayBox {
public:
    Node init(const Value&) override {
        return widget = LayerManager::LoadWidget(WINDOWS_APP ? "UI_task_quick_win.csb" : "UI_task_quick.csb");
    }

private:
    void build() override {
        bool byLevels = TaskControl::getMainTask()["model"]["conditions"] == kByLevels;
        Value ways = byLevels ? waysToLevels() : waysWhere([](const Value& command, int) {
            // A way to such a boss is dropped when none is left of the kind that its third part
            // names; all other ways pass.
            return command[1] != "fuliboss" || net().mFuLiBossLeftNum[command[2].i()].i() > 0;
        });
        // Tested after the pill's way was put in, so a player who holds or can compose a pill
        // still gets the choice. The command is run directly, then the box closes.
        if (byLevels && ways.size() == 1 && ways[1]["cmd"][1] == "killmonster") {      // there is nothing to choose
            MyUtil::clickTaskAction(commandFor(ways[1]["cmd"]));
            return close();
        }
        Value bounty = bountyState();
        // A bounty takes precedence: its ways replace those chosen above.
        show(bounty ? waysToBounty(bounty == kBossAlive) : ways);
    }

    Value waysToLevels() const {
        constexpr char kTrialNpc[] = "N1010117";
        Value ways = waysWhere([&](const Value& command, int) {
            // Once the trial has ended, the way to its NPC drops out; other NPCs stay.
            return !net().is_end_trial || command[1] != "npc" || command[2] != kTrialNpc;
        });
        // At most one pill way is added, in first place. A pill in the bag comes before composing
        // one.
        if (holdsLevelPill()) ways.insert(1, way("前往升级", "Panel_role", 2));
        else if (canComposeLevelPill()) ways.insert(1, way("合成等级丹", "Panel_bag", 4));
        return ways;
    }

    static bool canComposeLevelPill() {
        Value recipe = GameConfigManager::getGameCompositeById(net().mLevelUpNeed);
        // Needs a recipe, its money and enough parts. The recipe is tested first, since the price
        // is read from it.
        return recipe && hasMoney(recipe["needMoney"]) && net().getAllItemCountById({}, ItemId::kLevelPillPart) >= net().mLevelDanNum;
    }

    Value waysToBounty(bool alive) const {
        auto passes = [alive](const Value& command, int) {
            // Ways without a third part are dropped. So is the panel that doesn't fit the boss's
            // state: one of the two while it lives, the other once it is dead.
            if (!command[2] || command[2] == (alive ? "Panel_jzboss_base" : "Panel_boss_xuanshang")) return false;
            return !alive || command[1] != "fuliboss" || RedNodeManager::isForceShowRed("falsebossArrow1");
        };
        // With the boss dead, the second way of the record opens the hall at the boss's grade.
        return waysWhere(passes, !alive);
    }

    Value commandFor(const Value& command) const override {
        constexpr size_t kWithPlace = 6;
        // A monster command of six or more parts already carries its place and is used unchanged.
        // A shorter one, such as {"monster", id}, is replaced by a walk looked up from the id.
        if ((command[1] != "monster" && command[1] != "killmonster") || command.size() >= kWithPlace) return command;
        return TaskControl::walkToMonster("monster", command[2]);
    }
};
PANEL(Panel_task_quick, .layerLv = 1, .align = PanelAlign{{0.5f, 0}, {0.5f, 0}, {0, 156}}, .sample = sample);

// The box for all other tasks. It takes the level condition from the record's own task instead of
// the main task, and a touch beside the list closes it.
class Panel_task_quick_left : public QuickWayBox {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_task_quick.csb");
        // The list is named as a control, so that a touch on a row reaches its button and doesn't
        // close the box first.
        onTouchBeside(widget, {widget.get("item_list")}, [this] { close(); });
        return widget;
    }

private:
    void build() override {
        Value bounty = bountyState();
        // Of three ways, the first and third are shown while the boss lives, and the second and
        // third otherwise, the second then at the boss's grade.
        if (bounty == kBossAlive) return show(waysWhere([](const Value&, int place) { return place != kHallWay; }));
        if (bounty) return show(waysWhere([](const Value&, int place) { return place >= kHallWay; }, true));
        bool byLevels = GameConfigManager::getTask(record_["id"])["conditions"] == kByLevels;
        // With a pill in the bag a level task gets this one way in place of the whole list;
        // otherwise the record's list is shown unfiltered.
        show(byLevels && holdsLevelPill() ? List{way("使用等级丹", "Panel_role", 2)} : record_["list"]);
    }
};
PANEL(Panel_task_quick_left, .layerLv = 1, .align = PanelAlign{{0, 0.5f}, {0, 0.5f}, {290, 40}}, .sample = sample);
