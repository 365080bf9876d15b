// The day's six tasks of prestige, and the reward for all of them, which can be doubled for diamonds.
#include "app/MyLog.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/EffectManager.h"
#include "app/manager/config/activity.h"
#include "app/manager/config/monsters.h"
#include "app/panels/task/npc_task_panel.h"
#include "app/panels/task/touch_beside.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"

using namespace Const;
using GameConfigManager::getJGTaskAward, GameConfigManager::getJGTaskInfo;

namespace {
// Lists the day's tasks with the furthest on top, and below them the reward for passing all, which
// is claimed plain or doubled. The server's list and status enter through showSorted(); single
// answers then change one entry through setState(). Handing in the last task makes the status
// claimable and opens the small window at the end, whose claim is answered to the large one. Free
// and Doubled are sent as the numbers 1 and 2, so their values must stay.
enum Claim { Free = 1, Doubled = 2 };
}

class Panel_taskweiming : public NpcTaskPanel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_task_weiming.csb");
        list_ = Com_listView(widget.get("list_task"), List{}, {.fadeIn = false}, [this](Node row, const Value& entry) {
            showTask(row, entry);
        });
        award_ = widget.get("item_award");
        award_.get("btn_state_2").onClick([this] { ask(C_1725_IntIdMsg, {{"intValue", Free}}); });
        award_.get("btn_state_3").onClick([this] { ask(C_1725_IntIdMsg, {{"intValue", Doubled}}); });
        // Neither claim button gives ask() a callback, so this listener is what moves the reward
        // on from claimable to claimed.
        on(S_1725_IntIdMsg, ifGranted([this](const Value& award) {     // also of a claim in the pop-up
            status_ = award["intValue"].i();
            showAward();
        }));
        // Until the list arrives, status_ is Active_NotGet, which hides the claim buttons and the
        // price.
        showAward();
        return widget;
    }

    void onOpen(const Value&) override {
        ask(C_1721_NULL, {}, [this](const Value& info) { showSorted(info); });
    }

private:
    void showSorted(const Value& info) {
        entries_ = info["list"] ? info["list"] : List{};
        status_ = info["status"].i();
        dropEnded(TASK_JUNGONG, entries_);
        auto rank = [](const Value& entry) {       // the furthest first, but those handed in last
            int state = entry["intValue"].i();
            // Compared by the first number, then by index. Unpassed tasks in states 2 and 1 rank
            // -2 and -1, so the further one leads; a passed task ranks 1 and comes after both.
            return std::pair{state == TASK_STATE_PASSED ? 1 : -state, getJGTaskInfo(entry["strValue"])["index"].i()};
        };
        entries_.sort([&](const Value& a, const Value& b) { return rank(a) < rank(b); });
        updateUI();
    }

    void updateUI() {
        list_.setData(entries_);
        showAward();
    }

    void showTask(Node row, const Value& entry) {
        constexpr int kUsualTarget = 5;
        Value id = entry["strValue"];
        Value info = getJGTaskInfo(id);
        Value task = GameConfigManager::getTask(id);
        row.get("bg").setVisible(info && task);
        // A row needs both tables. If either lacks the id, the row's content stays hidden and the
        // report names the missing table.
        if (!info || !task) return reportStackMsg((info ? "task_cfg is nil" : "jg_cfg is nil") + id.str());
        int state = entry["intValue"].i();
        bool passed = state == TASK_STATE_PASSED;
        row.get("bg").setGray(passed);
        MyUtil::loadTextureToVirutalSize(row.get("img_title"), info["imgTitle"], true);
        row.get<UIRichText>("txt_desc").setString(describe(task, state, kUsualTarget));
        Value reward = rewardsOf(task)[1];
        MyUtil::setItemInfo(row.get("img_item01").setVisible(bool(reward)), {.id = reward["itemId"], .count = reward["count"]});

        Text caption = row.get<Text>("text_state");
        // A passed task says so on its first button instead, so the caption is emptied.
        if (passed) caption.set("");
        else caption.set(state == TASK_STATE_FAILED ? "已失败" : LangConst("task_state" + std::to_string(state)));
        MyUtil::checkTextColor(caption, state == TASK_STATE_CAN_ACCEPT || state == TASK_STATE_COMPLETE);

        Choice first, go, finish;
        if (state == TASK_STATE_CAN_ACCEPT) first = {LangConst("btn_task2"), [this, id] { accept(id); }};
        if (state == TASK_STATE_COMPLETE) first = {LangConst("btn_task1"), [this, id] { handIn(id); }, true};
        // The button serves as a label here: it has a text, but pressing it does nothing.
        if (passed) first = {LangConst("task_state4"), [] {}};
        if (state == TASK_STATE_ACCEPTED) {
            go = {LangConst("btn_task4"), [this, id] { goFor(id); }};
            finish = {LangConst("btn_task3"), [this, id] { finishAtOnce(id); }};
        }
        offer(row.get("btn_state_1"), first);
        offer(row.get("btn_state_2"), go);
        offer(row.get("btn_state_3"), finish);
        // The price is shown in the same state in which finishing at once is offered.
        showPrice(row.get("txt_huafei").setVisible(state == TASK_STATE_ACCEPTED), info["count"]);
    }

    void showAward() {
        int passed = 0;
        // Adds 1 for an entry that is passed and 0 otherwise, so three passed tasks give "3/6".
        // The 6 is fixed and does not follow the length of the list.
        for (const Value& entry : entries_.items()) passed += entry["intValue"] == TASK_STATE_PASSED;
        award_.get("txt_miaoshu").get<Text>("text").set(formatText("%d/6", {passed}));
        MyUtil::showItems(award_.get("list_award"), getJGTaskAward()["rewards"]);
        showPrice(award_.get("txt_huafei"), getJGTaskAward()["count"]);
        // Both claims and the price go together, and disappear again once the reward has been
        // taken.
        for (const char* part : {"btn_state_2", "btn_state_3", "txt_huafei"}) award_.get(part).setVisible(status_ == Active_CanGet);
        award_.get("img_finish").setVisible(status_ == Active_HasGet);
    }

    // What the buttons do ----------------------------------------------------------------------------------------

    void accept(const Value& id) {
        auto storeAnswer = [](const Value& answer) {
            // The task is stored as held only if the answer says it was accepted; the drawing
            // below takes whatever state the answer gives.
            if (answer["intValue"] == TASK_STATE_ACCEPTED) TaskControl::addTaskById(answer["strValue"], TASK_STATE_ACCEPTED);
        };
        auto drawAnswer = [this](const Value& answer) {
            EffectManager::showEffect("taskAccept");
            setState(answer["strValue"], answer["intValue"].i());
        };
        ask(C_1722_IdMsg, {{"strValue", id}}, {.store = storeAnswer, .draw = drawAnswer});
    }

    void goFor(const Value& id) {
        holdTask(id);
        TaskControl::doTaskFlyCmd(id);
        close();
    }

    void finishAtOnce(const Value& id) {
        // The state comes from the answer, not from an assumption here. The store step needs only
        // id, so it does not capture the panel.
        ask(C_1723_IdMsg, {{"strValue", id}},
            {
                .store = [id](const Value& answer) { TaskControl::addTaskById(id, answer["intValue"].i()); },
                .draw = [this, id](const Value& answer) { setState(id, answer["intValue"].i()); },
            });
    }

    // The entry is marked as passed at once, but whether the reward for all is open is known only
    // to the server, so the whole list is asked for again. The pop-up test must follow
    // showSorted(), which is what updates status_.
    void handIn(const Value& id) {
        auto drawAnswer = [this, id] {
            EffectManager::showEffect("taskFinish");
            setState(id, TASK_STATE_PASSED);
            ask(C_1721_NULL, {}, [this](const Value& info) {
                showSorted(info);
                if (status_ == Active_CanGet) LayerManager::open("Panel_taskweiming_tips");
            });
        };
        ask(C_1724_IdMsg, {{"strValue", id}}, {.store = [id] { TaskControl::removeTaskById(id); }, .draw = drawAnswer});
    }

    // Redraws without sorting, so the row stays where the player pressed it until showSorted()
    // next runs.
    void setState(const Value& id, int state) {
        for (const Value& entry : entries_.items())
            if (entry["strValue"] == id) entry.set("intValue", state);
        updateUI();
    }

    Com_listView list_;
    Node award_;
    Value entries_;                                // {strValue = task id, intValue = state}
    int status_ = Active_NotGet;                   // of the reward for all
};
PANEL(Panel_taskweiming);

// Offers that reward as soon as the last task is handed in. The window below takes the answer.
class Panel_taskweiming_tips : public NpcTaskPanel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_task_weiming_tips.csb");
        // Collected because onTouchBeside() must know which nodes do not count as beside: both
        // buttons and the two reward icons.
        std::vector<Node> controls{widget.get("btn_free").onClick([this] { claim(Free); }),
                                   widget.get("btn_double").onClick([this] { claim(Doubled); })};
        for (int place : {1, 2}) {
            // These rewards are plain lists, with the item's id at 1 and its count at 2, and
            // places count from 1.
            Value reward = getJGTaskAward()["rewards"][place];
            controls.push_back(MyUtil::setItemInfo(widget.get("img_item_" + std::to_string(place)), {.id = reward[1], .count = reward[2]}));
        }
        showPrice(widget.get("txt_huafei"), getJGTaskAward()["count"]);
        onTouchBeside(widget, controls, [this] { close(); });
        return widget;
    }

private:
    // Closes without waiting for the answer. Panel_taskweiming listens for it and updates the
    // reward there.
    void claim(Claim kind) {
        ask(C_1725_IntIdMsg, {{"intValue", kind}});
        close();
    }
};
PANEL(Panel_taskweiming_tips, .layerLv = 3, .shade = 1);
