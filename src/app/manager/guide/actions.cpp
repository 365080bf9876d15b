// What a step of the guide does once it has passed. Each action is a number and its argument: "1:kaLevelArrow1".
#include <cmath>

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/control/main_role/MainRole.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/guide/state.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "app/util.h"
#include "engine/scheduler.h"

using namespace Const;
using util::splitList;

namespace GuideManager {

namespace {

// Numbers not listed here pass through run() without effect, so an unknown action in a row does no
// harm to the ones after it.
enum Action {
    showArrow = 1,
    openPanel = 2,
    closeArrow = 3,
    addQuickList = 5,
    closePanel = 7,
    autoTask = 8,
    openLevelPanel = 14,
    autoCheck = 15,
};

constexpr char kOverlay[] = "Panel_guide";

void openIfKnown(const std::string& panel, const Value& args = {}) {
    if (panelExists(panel)) LayerManager::open(panel, args);
}

// The way through opening the overlay: arrow and step travel as its arguments. If the panel does
// not exist, the request is dropped.
void requestArrow(const Value& arrow, const Value& step) { openIfKnown(kOverlay, {{"doInfo", List{"1", arrow}}, {"cfg", step}}); }

// A moment later, because the window that the arrow points into may still be opening.
void showArrowSoon(const Value& arrow, const Value& step) {
    constexpr double kDelay = 0.1;
    // An overlay that answers has taken the arrow. Otherwise it is requested 0.1 seconds later,
    // and the lambda holds its own copies because both parameters are gone by then.
    if (!LayerManager::callPanel(kOverlay, "getArrowById", arrow)) Scheduler::once(kDelay, [arrow, step] { requestArrow(arrow, step); });
}

void openWith(const std::string& argument) {       // "Panel_bag,2"
    size_t comma = argument.find(',');
    // Without a comma the whole text is the panel's name, as substr up to npos runs to the end,
    // and "par" stays empty.
    openIfKnown(argument.substr(0, comma), {{"par", comma == std::string::npos ? Value() : Value(argument.substr(comma + 1))}});
}

void removeArrows(const Value& group) {
    // NAN marks a group that is not a number: "12" is handed over as the number 12,
    // "bossTreasureArrow" as it stands.
    double number = numberOf(group.str(), NAN);
    LayerManager::callPanel(kOverlay, "removeArrowByGroup", std::isnan(number) ? group : Value(number));
}

bool isFreeItemSlot(int slot) {
    constexpr int kEmpty = -1;
    Value entry = net().quickBarList[QUICK_ITEM_INDEX + slot];
    // A slot outside 1 to QUICK_ITEM counts as taken, so putOnQuickBar never writes there and
    // looks for another.
    return slot >= 1 && slot <= QUICK_ITEM && (!entry || entry["type"] == kEmpty);
}

// The PC client counts its item slots from the other side.
void putOnQuickBar(const Value& item, int wished) {
    constexpr int kItem = 1;
    if (net().getQuickIndexById(item)) return;
    // The wish is mirrored: the first slot becomes the last, and the last the first.
    int slot = WINDOWS_APP ? QUICK_ITEM + 1 - wished : wished;
    // The wished slot is tried first, then the slots from 1 upwards. With all of them taken the
    // loop ends on the last one, so it is tested again before anything is written.
    for (int next = 1; !isFreeItemSlot(slot) && next <= QUICK_ITEM; ++next) slot = next;
    if (int index = QUICK_ITEM_INDEX + slot; isFreeItemSlot(slot))
        net().setSlot(index, {{"index", index}, {"type", kItem}, {"id", item}, {"isOpen", 1}});
    net().dispatchEvent(EVENT_QUICK_CHANGE);
    net().sendSaveQuickBarData();
}

// Switching off also halts the walk under way. Switching on sets the status before the main task
// begins.
void setAutoTask(bool on) {
    if (!on) MainRole::stopAutoMove();
    TaskControl::setStopAutoTaskStatus(on);
    if (on) TaskControl::beginAutoMainTask({}, true);
}

void run(int action, const Value& argument, const Value& step) {
    switch (action) {
        case showArrow: return showArrowSoon(argument, step);
        case openPanel: return openWith(argument.str());
        case closeArrow: return removeArrows(argument);
        // The argument is the item and the wished slot: "5:10101#3" puts item 10101 into slot 3 if
        // it is free.
        case addQuickList: return putOnQuickBar(splitList(argument, "#")[1], splitList(argument, "#")[2].i());
        case closePanel: return LayerManager::close(argument.str());
        case autoTask: return setAutoTask(argument.i() == 1);
        case openLevelPanel: return openIfKnown("Panel_goto_level");
        // Unlike autoTask this sets the status alone: no walk is stopped and no task begun.
        case autoCheck: return TaskControl::setStopAutoTaskStatus(argument.i() != 0);
    }
}

}  // namespace

// Runs the texts of "cmd" in their order. The parts of a split text count from 1, so
// "1:kaLevelArrow1" gives action 1 with the argument "kaLevelArrow1".
void doAction(const Value& step) {
    for (const Value& text : step["cmd"].items()) {
        Value action = splitList(text, ":");
        run(action[1].i(), action[2], step);
    }
}

void showArrowById(const Value& arrow) { requestArrow(arrow, {}); }

}  // namespace GuideManager
