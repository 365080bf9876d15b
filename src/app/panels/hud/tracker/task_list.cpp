/*
 * Keeps the list of tasks and the table over it in step, draws the rows and runs a task that is
 * tapped. rebuild() gathers everything anew, while changed() and removed() touch single rows where
 * the order can stay. Positions in taskDatas_ count from 1 and the table's cells from 0, hence the
 * "- 1" on the way to the table. draw() may also start a mining countdown, whose end completes the
 * task and rebuilds the list.
 */
#include "app/panels/hud/tracker/task_list.h"

#include <algorithm>

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/const/item_ids.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/SoundManager.h"
#include "app/myutil/effects.h"
#include "app/myutil/numbers.h"
#include "app/myutil/textures.h"
#include "app/net/NetClient.h"
#include "app/panels/hud/tracker/task_rows.h"
#include "app/ui/widgets/Com_item.h"
#include "engine/rich_text.h"

using namespace Const;

namespace {

constexpr float kWiderOnPc = 80;

int typeOf(const Value& task) { return task["model"]["type"].i(); }

struct StateMark {
    const char* picture;
    uint32_t tint;                                 // of what is drawn while the picture is missing
};

StateMark markOf(int status) {
    if (status == TASK_STATE_COMPLETE) return {"task_over.png", 0x70FFC0};
    if (status == TASK_STATE_ACCEPTED) return {"ing.png", 0xD8E4FF};
    return {"kejie.png", 0xFFFFFF};
}

void widen(Node node) { node.setSize({node.width() + kWiderOnPc, node.height()}); }

// The reward that the main task shows beside it: {item, count}, or nothing.
Value rewardToShow(const Value& task) {
    Value reward = task["model"]["relayResultsPar"][1];
    // Just the first result of a main task counts, and just when it is the level pill part; bound
    // money is ruled out by its kind.
    bool shows = typeOf(task) == TASK_MAINLINE && task["model"]["relayResults"][1] != "e_BindMoney" && reward[1] == ItemId::kLevelPillPart;
    return shows ? reward : Value();
}

void drawReward(Node row, const Value& reward) {
    Com_item icon = row.child("item").as<Com_item>();
    // The icon is made when a row first needs it and stays there under the name "item". Later
    // draws find it, refill it, or hide it for a task without a reward.
    if (!icon && reward) {
        icon = Com_item::create();
        row.add(icon, 1, "item").setAnchor({0, 0}).setPosition(250, 2).setScale(0.75f);
        Image ground = Image::create("renwulieb.png").setInsets(9, 6, 19, 14);
        icon.add(ground, -1).setSize({90, 90}).setPosition(40, 40).setVisible(ground.loaded());
    }
    icon.setVisible(bool(reward));
    if (reward) icon.set({.itemId = reward[1], .count = reward[2], .autoClick = true});
}

void drawState(Node row, const Value& task) {
    constexpr int kFinishEffect = 470073;
    int status = task["status"].i();
    bool isComplete = status == TASK_STATE_COMPLETE;
    Image state = row.get<Image>("img_stats");
    // A main task shows its state just when complete; other tasks show it in each state.
    state.setVisible(isComplete || typeOf(task) != TASK_MAINLINE);
    const StateMark mark = markOf(status);
    MyUtil::loadTextureToVirutalSize(state, mark.picture);
    if (!state.loaded()) state.setColor(Color::hex(mark.tint));
    row.get("img_done").setVisible(isComplete);
    // The check for a running effect keeps a redraw of a complete row from adding a second one.
    if (!isComplete) MyUtil::removeBinEffectFrom(row);
    else if (!MyUtil::hasBinEffect(row)) MyUtil::showBinEffect(kFinishEffect, row, {.offset = {-39, -12}, .blend = true});
}

void run(const Value& task) {
    SoundManager::playClickSound();
    MainRole::_attackTargetId = {};
    TaskControl::doTaskAction(task);
}

}  // namespace

TaskList::TaskList(Node layer) {
    Node list = layer.get("list_task");
    // The layout's height is the upper limit for rebuild(), so it is read before the table is ever
    // shrunk.
    highest_ = list.height();
    if (WINDOWS_APP) {
        // The model is widened before the table is built from the list.
        Node model = list.as<TableView>().model();
        for (Node node : {layer, list, model, model.get("img_ground"), model.get("img_done")}) widen(node);
    }
    // The callback holds this object's address, which is one reason why a TaskList must not be
    // copied.
    table_ = Com_TableView(list, taskDatas_, {}, [this](Node row, const Value& task) { draw(row, task); });
    table_.addCellTouched([](Node, const Value& task) { run(task); });
}

void TaskList::rebuild() {
    // Emptied and refilled in place, since the table was given this value in the constructor; a
    // new List put here could leave it with the old one.
    taskDatas_.clear();
    for (const Value& task : TaskRows::gather().items()) taskDatas_.push(task);
    // With rows of 60 and a limit of 240, three tasks make the table 180 high; six leave it at
    // 240, and it scrolls.
    table_.setTableSize({table_.width(), std::min(static_cast<float>(taskDatas_.size()) * table_.model().height(), highest_)});
}

void TaskList::added(const Value& task) {
    // Types that the list does not show are dropped here, except for TASK_SHEN_BING in PC client
    // mode.
    if (!TaskRows::listsType(typeOf(task)) && !(WINDOWS_APP && typeOf(task) == TASK_SHEN_BING)) return;
    rebuild();
    scrollTo(task);
}

// What was taken or done just now stands in the middle; the main task, or what waits to be handed in, comes back after a while.
void TaskList::scrollTo(const Value& task) {
    constexpr double kLooksThere = 6;              // s
    // A return still pending from an earlier task would jump away from the row shown now.
    table_.stopTimer(back_);
    const float row = table_.model().height();
    // How much of the list lies outside the table. At zero or less all rows fit, and nothing is
    // scrolled.
    const float hidden = static_cast<float>(taskDatas_.size()) * row - table_.height();
    for (int position = 1; position <= static_cast<int>(taskDatas_.size()); ++position) {
        if (taskDatas_[position]["id"] != task["id"] || hidden <= 0) continue;
        // Puts the row in the middle: with ten rows of 60 in a table of 240, hidden is 360, and
        // position 6 gives 300 - 90 = 210, or 58 percent. Rows near either end are clamped to 0 or
        // 100.
        const float above = static_cast<float>(position - 1) * row - (table_.height() - row) / 2;
        table_.jumpToPercent(std::clamp(above / hidden, 0.f, 1.f) * 100);
        // The list goes back just when its first row is the main task or one to hand in; otherwise
        // it stays where it was scrolled.
        const bool leads = typeOf(taskDatas_[1]) == TASK_MAINLINE || taskDatas_[1]["status"] == TASK_STATE_COMPLETE;
        if (leads) back_ = table_.after(kLooksThere, [this] { table_.jumpToPercent(0); });
    }
}

void TaskList::changed(const Value& task, bool statusChange) {
    if (!task) return rebuild();
    // A new status can change the order, so the list is rebuilt and scrolled to the task. Other
    // changes redraw its cell in place.
    if (statusChange || typeOf(task) == TASK_SHEN_BING) return added(task);
    for (int position = 1; position <= static_cast<int>(taskDatas_.size()); ++position)
        if (taskDatas_[position] == task) table_.updateCellAtIndex(position - 1);
}

void TaskList::removed(const Value& task) {
    if (task["id"] == LAST_MAIN_TASK || (WINDOWS_APP && typeOf(task) == TASK_SHEN_BING)) return rebuild();
    for (int position = 1; position <= static_cast<int>(taskDatas_.size()); ++position) {
        if (taskDatas_[position] != task) continue;
        // Data and cell go together, so that later indexes still mean the same task in both.
        taskDatas_.remove(position);
        table_.removeCellAtIndex(position - 1);
    }
}

int TaskList::indexOfType(int type) const {
    for (int position = 1; position <= static_cast<int>(taskDatas_.size()); ++position)
        if (typeOf(taskDatas_[position]) == type) return position - 1;
    return -1;
}

void TaskList::redrawType(int type) const {
    if (int index = indexOfType(type); index >= 0) table_.updateCellAtIndex(index);
}

Node TaskList::rowOfType(int type) const { return table_.getCellAtIndex(indexOfType(type)); }

void TaskList::draw(Node row, const Value& task) {
    constexpr float kMargin = 6, kRewardWidth = 78;
    row.fields().set("taskData", task);            // for the guide, which may run it
    RichText line = row.get<RichText>("txt_desp");
    // The row may have counted down for another task, and that countdown would go on writing into
    // this line.
    MyUtil::stopCountDown(line);
    // Asked twice on purpose: countMining() may complete the task at once, and then the line gets
    // the normal description instead of a countdown.
    auto isMining = [&] { return typeOf(task) == TASK_WAKUANG && task["status"] == TASK_STATE_ACCEPTED; };
    if (isMining()) countMining(line, task);
    if (!isMining()) line.set(TaskRows::description(task));

    Value reward = rewardToShow(task);
    float right = row.width() - kMargin - (reward ? kRewardWidth : 0);
    // Shrinks a long line to end before the state picture, and does not enlarge a short one. In a
    // row of 340 with a reward, right is 256; text from x 40 that is 300 wide gets 216 / 300 =
    // 0.72. The inner max avoids dividing by zero for an empty line.
    line.setScale(std::min(1.f, (right - line.x()) / std::max(1.f, line.realWidth())));
    row.get("img_stats").setX(right);
    row.get<Image>("img_task").load(TaskRows::kindPicture(task));
    row.get<Text>("txt_name").set(task["model"]["name"]);
    drawState(row, task);
    drawReward(row, reward);
}

void TaskList::countMining(Node line, const Value& entry) {
    // "leftTime" is a moment on the server's clock in milliseconds, not a span: 90000 ahead of now
    // gives 90 seconds.
    double left = (entry["leftTime"].num() - net().getServerTime()) / 1000;
    // With less than a second left, or the moment past, no countdown starts. No rebuild is needed,
    // because draw() goes on to show the new status.
    if (left < 1) return entry.set("status", TASK_STATE_COMPLETE);
    // When the time is up, the task is marked complete before rebuild(), so that the list is
    // gathered with the new status.
    MyUtil::showCountDown(line, left, TaskRows::miningLine, [this, entry] {
        entry.set("status", TASK_STATE_COMPLETE);
        rebuild();
    });
}
