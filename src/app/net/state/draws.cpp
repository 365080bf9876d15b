/*
 * Queues bag changes and lets checkChouJiangTips apply them in order, followed by the notice about
 * diamonds. A piece handed out before its bag change arrives is remembered and releases the queue
 * on arrival.
 */
#include "app/net/NetClient.h"

#include <utility>

#include "app/manager/prompts/PromptManager.h"

void DrawState::setChouJiangWaitintTips(const Value& bagChange, const Value& cost) {
    if (bagChange) choujiang_msg.push(bagChange);
    choujiang_cost = cost;
    if (!choujiang_plain) return;
    for (const Value& item : bagChange["addList"].items()) {
        if (item["id"] != choujiang_plain) continue;
        choujiang_plain = {};
        return checkChouJiangTips();
    }
}

void DrawState::handOut(const Value& piece) {
    if (choujiang_msg.empty()) choujiang_plain = piece;
    checkChouJiangTips();
}

void DrawState::checkChouJiangTips() {
    // The queue is emptied before the loop, so a listener that calls back here cannot apply a
    // change twice.
    for (const Value& change : std::exchange(choujiang_msg, List{}).items()) {
        net().changeBagInfo(change);
        net().dispatchEvent(EVENT_ITEM_CHANGE, {{"params", change}});
    }
    if (!choujiang_cost || !choujiang_change) return;
    // Taking the cost out makes the notice appear once per draw.
    PromptManager::showGoldChange(choujiang_change, std::exchange(choujiang_cost, {}));
    net().dispatchEvent(EVENT_ATTRIBUTE_UPDATE);
}
