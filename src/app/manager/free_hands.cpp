/*
 * Holds back news until the player's hands are free, then shows it piece by piece. wait() runs
 * news at once or queues it, and a timer calls goOn() until the queue is empty. Freedom is judged
 * from the last touch, open windows, and whether the player fights a boss or strikes by hand.
 * Apart from the queue, standAndLook() runs an action once the role stands idle near where it was.
 */
#include "app/manager/free_hands.h"

#include <deque>

#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/monsters.h"
#include "app/manager/layers/LayerManager.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "engine/scheduler.h"
#include "native/world/monster_quality.h"

namespace FreeHands {

namespace {

UntilLogout<std::deque<std::function<void()>>> waiting;
// So far back that the time before the first touch counts as rest.
UntilLogout<double> touchedAt(-1e9);               // ms
UntilLogout<bool> setOutInWindow(false);
Scheduler::Handle timer = 0, looking = 0;
constexpr double kLook = 0.3;                      // s

void goOn() {
    // One piece at each tick, as it may open a window; forNews() is asked again before the next.
    if (!waiting->empty() && forNews()) {
        std::function<void()> next = std::move(waiting->front());
        // Taken out before it runs, since the news may itself call wait() and change the queue.
        waiting->pop_front();
        next();
    }
    // Zeroing the handle lets wait() start a new timer later.
    if (waiting->empty()) Scheduler::cancel(std::exchange(timer, 0));
}

}  // namespace

void touched() { touchedAt = game::getTime(); }

bool windowIsOpen() {
    constexpr int kWindows = 2, kOverWindows = 3;
    return LayerManager::hasOpenedAndVisiblePanels(kWindows) || LayerManager::hasOpenedAndVisiblePanels(kOverWindows);
}

void setOut() { setOutInWindow = windowIsOpen(); }
// A window that was already open at setOut() doesn't count, even if another opens since.
bool windowCameOnTheWay() { return !*setOutInWindow && windowIsOpen(); }

bool haveRested(double ms) { return game::getTime() - *touchedAt >= ms; }

// One second after a touch the hands are free, but not while the hints panel is open: that takes
// six.
bool areFree() {
    constexpr double kRest = 700, kToReadHints = 6000;         // ms after a touch: the next one is often on its way
    const bool reads = LayerManager::isPanelOpened("Panel_up_tips");
    return haveRested(reads ? kToReadHints : kRest) && !windowIsOpen();
}

bool fightsBoss() {
    MainRole::AimGhost aim = MainRole::getAimGhost();
    return aim && aim.pkRelation == Const::PK_ENEMY && aim.NetAttr(Const::net_monster_quality) == MonsterQuality::Boss;
}

bool isOccupied() {
    const bool isLed = LayerManager::isPanelOpened("Panel_yabiao_tab") || LayerManager::isPanelOpened("Panel_wabao_opera");
    // A map that no task leads to also counts as occupied.
    return isLed || !GameConfigManager::tasksLeadTo(net().mCurMapId);
}

// The automatic fights on beside the news.
static bool strikesByHand() { return !MainRole::_autoFight && MainRole::_attackTargetId && MainRole::checkTargetCanAttack(); }

bool forNews() { return areFree() && !fightsBoss() && !strikesByHand(); }

void wait(std::function<void()> news) {
    // Runs at once only if nothing is queued, so later news can't overtake earlier.
    if (waiting->empty() && forNews()) return news();
    waiting->push_back(std::move(news));
    if (!Scheduler::waits(timer)) timer = Scheduler::every(kLook, [](double) { goOn(); });
}

void stopLooking() { Scheduler::cancel(std::exchange(looking, 0)); }

// A step or a blow may still be ending.
static void lookFrom(Tile place, std::function<void()> look) {
    // Only one look is pending at a time; a new one replaces the old.
    stopLooking();
    looking = Scheduler::once(kLook, [place, look = std::move(look)] {
        if (!MainRole::updateAttr() || MainRole::isDead()) return;
        // More than one tile from the starting place means the role has walked on, and the look is
        // dropped without notice.
        if (distance({MainRole::mX, MainRole::mY}, place) > 1) return;
        if (MainRole::getState() == Const::STATE_IDLE) look();
        else lookFrom(place, look);
    });
}

void standAndLook(std::function<void()> look) {
    // Refreshes the position before it is taken as the starting place.
    MainRole::updateAttr();
    lookFrom({MainRole::mX, MainRole::mY}, std::move(look));
}

void announce(const std::string& popup, const Value& args, const std::string& broughtAboutIn) {
    // With the popup or the panel that caused it already open, waiting for windows to close would
    // only delay the answer.
    if (LayerManager::isPanelOpened(popup) || LayerManager::isPanelOpened(broughtAboutIn)) LayerManager::open(popup, args);
    else wait([popup, args] { LayerManager::open(popup, args); });
}

}  // namespace FreeHands
