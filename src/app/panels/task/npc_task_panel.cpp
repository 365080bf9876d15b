/*
 * Draws the common parts of the daily task windows and brings the client's tasks in line with the
 * server's list. The helpers are static and keep nothing between calls: a window passes its nodes
 * and data in, and calls again when something changes. Texts and rewards come from a task's config
 * row, while progress comes from TaskControl, so a task must be held there before its count means
 * anything.
 */
#include "app/panels/task/npc_task_panel.h"

#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/buff/BuffManager.h"
#include "app/myutil/costs.h"
#include "app/ui/items/centred_items.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

using namespace Const;

void NpcTaskPanel::offer(Node button, const Choice& choice) {
    // The action decides whether the button shows, so a default Choice hides it.
    button.as<Button>().setTitle(choice.title).onClick(choice.act).setVisible(bool(choice.act));
    // Taken off first, as the same button is offered again on each redraw and may have glowed for
    // the state before.
    MyUtil::removeBinEffectFrom(button);
    if (choice.glows) MyUtil::showBinEffect(ClaimRow::kGlow, button, {.offset = {0, -2}});
}

void NpcTaskPanel::showPrice(Node text, const Value& diamonds) {
    text.as<Text>().set(LangConst("text_task_cost", diamonds.num()));
    // The colour is worked out again through the purse's callback, so a price can change colour
    // while the window is open. Node and price are captured by value for that.
    followPurse(text, [text, diamonds] { MyUtil::checkTextColor(text.as<Text>(), hasDiamonds(diamonds)); });
}

void NpcTaskPanel::showLeft(Node text, int left) { MyUtil::checkTextColor(text.as<Text>().set(Value(left)), left > 0); }

bool NpcTaskPanel::savesDiamonds() { return BuffManager::checkBuffByTemplateId(MainRole::getAttr(net_id), Buff_szmj); }

void NpcTaskPanel::holdTask(const Value& id) {
    if (!TaskControl::hasTask(id)) TaskControl::addTaskById(id, TASK_STATE_ACCEPTED);
}

void NpcTaskPanel::dropEnded(int type, const Value& listed) {
    auto isUnderWay = [&](const Value& id) {
        for (const Value& entry : listed.items())
            if (entry["strValue"] == id) return entry["intValue"] != TASK_STATE_CAN_ACCEPT && entry["intValue"] != TASK_STATE_PASSED;
        // A task that the list doesn't name at all counts as ended, just like one listed as passed
        // or still to be accepted.
        return false;
    };
    for (const Value& task : TaskControl::getAllTaskByType(type).items()) {
        if (isUnderWay(task["id"])) continue;
        TaskControl::removeTaskById(task["id"]);
        TaskControl::refreshEveryDayTaskById(type);
    }
}

std::string NpcTaskPanel::describe(const Value& row, int state, int usualTarget) {
    if (!row) return "";
    // The second parameter is the target if the row has one.
    Value target = row["conditionsPar"][2] ? row["conditionsPar"][2] : Value(usualTarget);
    // A passed task shows its target as the count, 10 of 10 for instance, without asking
    // TaskControl. One not yet accepted is worded below like an accepted one.
    Value count = state == TASK_STATE_PASSED ? target : Value(TaskControl::getTaskById(row["id"])["count"][1].num());
    return TaskControl::getTaskText(row, state == TASK_STATE_CAN_ACCEPT ? TASK_STATE_ACCEPTED : state, List{count}, target);
}

Value NpcTaskPanel::rewardsOf(const Value& row) {
    return TaskControl::getRewardItems(row["relayResults"], row["relayResultsPar"], MainRole::getAttr(net_job).i());
}

void NpcTaskPanel::showInMiddle(Node list, const Value& rewards) {
    showCentredRewards(list, rewards, list.parent().width(), list.parent().width());
}

std::string NpcTaskPanel::idOfPiece(const Value& piece) {
    return ItemConst::getRecoveryItemIdByPlaceAndLv(piece["intValue2"].i(), piece["intValue"].i());
}

void NpcTaskPanel::showPieces(Node list, const Value& pieces) {
    Com_listView(list, pieces, {.fadeIn = false}, [](Node cell, const Value& piece) {
        std::string id = idOfPiece(piece);
        MyUtil::setItemInfo(cell.get("node_item"), {.id = id}).setGray(net().getAllItemCountById({}, id) == 0);
        cell.get<Text>("txt_name").set(ItemConst::getItemName(id));
    });
}
