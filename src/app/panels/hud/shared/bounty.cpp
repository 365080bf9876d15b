/*
 * Decides when the bounty button shows, when its list opens by itself, and which main task asks
 * for target arrows. The main task's id and the current map are looked up afresh on each call; no
 * state is kept here. bind has to come first, since it hides the button and gives it its tap, and
 * update may return without touching it.
 */
#include "app/panels/hud/shared/bounty.h"

#include "app/const/GlobalDef.h"
#include "app/control/task/TaskControl.h"
#include "app/myutil/current_map.h"
#include "app/ui/window.h"

namespace Bounty {

namespace {

using Const::Set;
constexpr char kList[] = "Panel_xsbosstip";

// Main tasks that hunt monsters of a grade: the first in the caves, the later ones on the maps of bosses.
constexpr Set<std::string_view, 2> kCaveTasks{"T10101594", "T10101595"};
constexpr Set<std::string_view, 4> kCaves{"m30301", "m30302", "m30303", "m30304"};
constexpr Set<std::string_view, 2> kBossTasksWithArrows{"T10101599", "T10101700"};
constexpr Set<std::string_view, 2> kOtherBossTasks{"T10101596", "T10101701"};

int worldType() { return currentMap()["worldType"].i(); }
bool onBossMap() { return Set{3, 4, 5}.has(worldType()); }
bool huntsInCave(const std::string& task) { return kCaveTasks.has(task) && kCaves.has(net().mCurMapId); }

// Closes the list along with the button, which would otherwise stay open with no button to close
// it.
void hide(Node button) {
    button.setVisible(false);
    if (LayerManager::isPanelOpened(kList)) LayerManager::close(kList);
}

void update(Node button, bool mayOpenList) {
    constexpr char kFirstBountyTask[] = "T10101519";
    constexpr Set kWorldsWithBounties{3, 999, 4, 5, 6, 9};
    constexpr int kGroupsThatOpenTheList = 5;
    // Until the first bounty task is done and the group list is there, the button stays as it was.
    if (!TaskControl::hasFinishTask(kFirstBountyTask) || !net().getXuanShangInfo()["groupList"]) return;
    if (!net().checkIsNotFinishXS() || !kWorldsWithBounties.has(worldType())) return hide(button);
    button.setVisible(true);
    // Outside the Windows app an open Panel_wabao_opera keeps the list from opening by itself; a
    // tap still opens it.
    bool placeTaken = !WINDOWS_APP && LayerManager::isPanelOpened("Panel_wabao_opera");
    if (mayOpenList && net().getNearXSIndex() < kGroupsThatOpenTheList && !placeTaken) LayerManager::open(kList);
}

}  // namespace

void bind(Node button) {
    button.setVisible(false).onClick([] {
        if (LayerManager::isPanelOpened(kList)) LayerManager::close(kList);
        else LayerManager::open(kList);
    });
}

// Either kind of hunt stops the list from opening by itself, but not the button from showing. The
// result is narrower in the caves: T10101594 gives true there, T10101595 false.
bool checkShowXSOrAttack(Node button) {
    std::string task = TaskControl::getMainTask()["id"].str();
    bool inCave = huntsInCave(task);
    bool amongBosses = (kBossTasksWithArrows.has(task) || kOtherBossTasks.has(task)) && onBossMap();
    update(button, !inCave && !amongBosses);
    return amongBosses || (inCave && task == kCaveTasks.items[0]);
}

void handleXSBossDeath(Node button) {
    if (!net().checkIsNotFinishXS()) hide(button);
}

Value taskThatWantsArrows() {
    Value task = TaskControl::getMainTask();
    std::string id = task["id"].str();
    // The condition spans both sides of the or. Both cave tasks count, but of the boss tasks only
    // those in kBossTasksWithArrows; otherwise the result is an empty Value.
    return huntsInCave(id) || (kBossTasksWithArrows.has(id) && onBossMap()) ? task["model"] : Value();
}

}  // namespace Bounty
