// Tells of a system that has opened. Those with a picture and a window show in the panel "sys_open", one after the other, and the
// rest of the client hears of each when its icon has landed.
#include "app/manager/layers/LayerManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/opening/state.h"
#include "app/net/NetClient.h"
#include "engine/scheduler.h"

namespace FunManager {

void sysOpening(const Value& row, bool openPanel) {
    if (!row["openIcoId"] || !hasPanel(row)) return net().dispatchEvent(EVENT_SYSTEM_OPEN, {{"data", row}, {"open", openPanel}});
    if (LayerManager::isPanelOpened("sys_open")) return state.waitForOpening.push_back(row);
    if (LayerManager::open("sys_open", row)) return;
    net().dispatchEvent(EVENT_SYSTEM_OPEN, {{"data", row}});   // before the game scene there is nowhere to show it
    triggerNextWaitOpening(0);
}

void triggerNextWaitOpening(double delay) {
    if (state.waitForOpening.empty()) return;
    Scheduler::once(delay, [] {
        if (state.waitForOpening.empty()) return;
        Value row = state.waitForOpening.front();
        state.waitForOpening.pop_front();
        sysOpening(row);
    });
}

}  // namespace FunManager
