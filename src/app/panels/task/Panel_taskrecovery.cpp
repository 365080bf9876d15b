// Recycling: the NPC asks for any one of a few pieces of equipment, a few times a day.
#include "app/control/task/TaskControl.h"
#include "app/manager/EffectManager.h"
#include "app/manager/config/activity.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/commands.h"
#include "app/myutil/costs.h"
#include "app/panels/task/npc_task_panel.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

using namespace Const;

// Shows the current recycling task, its reward and the ways to finish it: handing in a listed
// piece from the bag, or paying to finish without one. Tasks arrive by EVENT_RECYCLE_TASK_UPDATE
// or in the answer to a claim, and both end in show(). It keeps the task in task_, so that changes
// to the bag, the tasks or the buff can redraw it without asking the server.
class Panel_taskrecovery : public NpcTaskPanel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_taskhuishou_index.csb");
        widget.get("btn_refresh").onClick([this] { refresh(); });
        // Hidden until showButtons() has a task to decide by.
        widget.get("lay_buttons").setVisible(false);
        // The queries, refreshes and finishes at once sent below draw no task themselves; their
        // result is drawn here, and a failed one leaves task_ as it was.
        on(EVENT_RECYCLE_TASK_UPDATE, [this](const Value& event) {
            if (event["result"].i() == 0) show(event["msg"]);
        });
        // Whether a listed piece is in the bag decides what the first button does, so each change
        // to the bag draws the buttons anew. The argument is task_ itself, which show() assigns to
        // task_.
        on(EVENT_ITEM_CHANGE, [this] { show(task_); });
        on(EVENT_TASK_CHANGE, [this] { show(task_); });
        on(EVENT_UPDATE_BUFF, [this] {
            // The price was last drawn visible exactly when nothing was saved. If both sides are
            // now true, or both false, the drawing is out of date.
            if (widget.get("cost").visible() == savesDiamonds()) show(task_);  // it has ended, as at midnight
        });
        return widget;
    }

    void onOpen(const Value&) override { net().sendPbMsg(C_1804_IntStrMsg, {{"intValue", Query}}); }

private:
    // The values travel as intValue: Query is 0, Refresh 1 and FinishAtOnce 2. Reordering them
    // would change the requests.
    enum Wish { Query, Refresh, FinishAtOnce };
    // Sent as intValue2 by claim(), 0 for Plain and 1 for Multiplied, so this order matters too.
    enum Reward { Plain, Multiplied };

    void show(const Value& task) {
        task_ = task;
        // Events can come before the first task has arrived; there is nothing to draw then.
        if (!task) return;
        showPieces(widget.get("list_item"), task["recycleTaskMap"]);
        MyUtil::showItems(widget.get("list_reward"), award()["rewards"]);
        showLeft(widget.get("txt_cost"), tasksLeft());

        double money = GameConfigManager::getRecoveryconst("cummoney")["value"].num();
        const Text price = widget.get<Text>("cost_refresh").set(numberText(money) + LangConst("money_text"));
        followPurse(price, [price, money] { MyUtil::checkTextColor(price, hasMoney(money)); });
        widget.get("lay_refresh").setVisible(task["status"].i() == TASK_STATE_CAN_ACCEPT);
        showButtons();
    }

    void showButtons() {
        // Three cases. Finished: both rewards are offered. A piece in the bag: the same while
        // tasks are left, but with none left rewarded is false and the plain reward is hidden.
        // Neither: the first button finishes at once for diamonds instead.
        bool claims = isFinished() || pieceInBag();
        bool rewarded = isFinished() || (claims && tasksLeft() > 0);
        if (claims) offer(widget.get("btn_state_1"), {LangConst("btn_task6"), [this] { claim(Multiplied); }, rewarded});
        else offer(widget.get("btn_state_1"), {LangConst("btn_task8"), [this] { finishAtOnce(); }});
        offer(widget.get("btn_state_2"), {LangConst("btn_task1"), [this] { claim(Plain); }});
        widget.get("lay_plain").setVisible(rewarded);

        Node price = widget.get("cost").setVisible(!savesDiamonds());
        // The price belongs to the first button: that of the multiplied reward when it claims, or
        // of finishing at once when it does not.
        showPrice(price, claims ? award()["count"] : GameConfigManager::getRecoveryconst("gold")["value"]);
        widget.get<Text>("txt_szmj").set(LangConst(claims ? Key("recycle_txt_3") : Key("recycle_txt_2"))).setVisible(savesDiamonds());
        // Arranged last, after the parts have been shown or hidden.
        Layout::arrange(widget.get("lay_buttons").setVisible(true));
    }

    void refresh() {
        auto send = [this] { ask(C_1804_IntStrMsg, {{"intValue", Refresh}}); };
        // A piece in the bag means this task could be handed in now, so giving it up takes a
        // question first.
        if (pieceInBag()) PromptManager::showPrompt(LangConst("recycle_txt_1"), whileOpen(send), {}, {{"check", RECYCLETASK_REFRESH_MAX}});
        else send();
    }

    void finishAtOnce() {
        constexpr int kLeastDiamonds = 100;        // less than it costs: above this the server judges
        if (!hasDiamonds(kLeastDiamonds) && !savesDiamonds()) return net().showError("e_01078");
        ask(C_1804_IntStrMsg, {{"intValue", FinishAtOnce}}, [] { EffectManager::showEffect("taskFinish"); });
    }

    void claim(Reward reward) {
        Record request{{"intValue2", reward}};
        // A finished task is claimed without naming a piece. Otherwise the piece is looked up
        // again at the press, as the bag may have changed, and is named by its realId and its
        // place in the bag. If it is gone, nothing is sent.
        if (!isFinished()) {
            Value piece = pieceInBag();
            if (!piece) return;
            request.set("strValue", piece["realId"]);
            request.set("intValue", piece["currentIndexY"]);
        }
        // The answer is the next task, stored as open to accept. This step uses no member, unlike
        // the drawing below.
        auto storeAnswer = [](const Value& next) { TaskControl::addTaskByType(TASK_RECYCLE, TASK_STATE_CAN_ACCEPT, {}, next); };
        auto drawAnswer = [this](const Value& next) {
            show(next);
            LayerManager::cameUnderTheFinger();    // the next piece, which the bag may have, too
            EffectManager::showEffect("taskFinish");
        };
        ask(C_1806_Int2StrMsg, request, {.store = storeAnswer, .draw = drawAnswer});
    }

    Value award() const { return GameConfigManager::getRecoveryAward(task_["id"].str()); }
    bool isFinished() const { return task_["index"] == 1; }        // at once, without a piece

    // The daily counter wins when there is one; the count that came with the task stands in until
    // then.
    int tasksLeft() const {
        Value daily = net().mDailyCount["recycleTask"];
        return (daily ? daily["leftCount"] : task_["count"]).i();
    }

    // Takes the first listed piece that the bag holds. The empty Value returned otherwise counts
    // as false, which lets callers use this as a test.
    Value pieceInBag() const {
        for (const Value& piece : task_["recycleTaskMap"].items())
            if (Value item = net().getItemById(ItemConst::packgeIndex, idOfPiece(piece))) return item;
        return {};
    }

    Value task_;
};
PANEL(Panel_taskrecovery);

// The pieces that a task asks for, far from the NPC. Its argument is their list.
class Panel_taskrecovery_tips : public NpcTaskPanel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_recycle_tag.csb");
        widget.get("btn_finish").onClick([this] {
            MyUtil::clickTaskAction(List{"npc", "N1010125"});
            close();
        });
        // The event brings no list, so the one kept by onUpdate() is drawn again.
        on(EVENT_ITEM_CHANGE, [this] { onUpdate(pieces_); });
        return widget;
    }

    void onUpdate(const Value& pieces) override {
        pieces_ = pieces;
        showPieces(widget.get("item_list"), pieces_);
    }

private:
    Value pieces_;
};

// Sample argument for the panel: four entries alike but for intValue2, in the form showPieces() is
// given.
static Value somePieces() {
    List pieces;
    for (int place : {0, 1, 3, 6}) pieces.push({{"intValue", 30}, {"intValue2", place}});
    return pieces;
}
PANEL(Panel_taskrecovery_tips, .noTop = true, .sample = somePieces);
