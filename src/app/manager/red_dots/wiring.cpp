// When the checks run: at login, when something they depend on has changed, and when a window opens. Never by the clock.
// Each check tells beside it what touches it (watch.h); here a change finds the checks that it touches.
#include <algorithm>
#include <deque>
#include <unordered_map>

#include "app/MyLog.h"
#include "app/const/GlobalDef.h"
#include "app/manager/config/items.h"
#include "app/manager/config/material_ids.h"
#include "app/manager/guide/state.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/check_parts.h"
#include "engine/scheduler.h"

namespace RedNodeManager {

namespace {

// Connects the game's events to the checks that the systems' files register. init() listens, and a
// handler gathers what its event touches in a Touched, whose lookAgain() runs checks, sums, the
// switch and hints in that order. Until the server's data is complete, a new HUD gets only the
// checks of the login event; after that everything is looked at. This state belongs to one session
// and is emptied by dispose(), while the registered rows and their index stay for the life of the
// program.
struct {
    EventProxy eventProxy;
    OwnedTimer soon;                               // all checks
    // Tells drawOnNewHud() whether a full look is possible yet, and handSysOpend() whether one is
    // worth planning.
    bool serverInitOver = false;
} state;

// What the systems' files tell ------------------------------------------------------------------------------------

std::deque<Watch>& watches() {
    // Local to the function, so that it exists when a static Watches object of another file is
    // constructed, in whatever order the files are initialized.
    static std::deque<Watch> rows;
    return rows;
}

std::vector<Hearing>& hearings() {
    static std::vector<Hearing> rows;
    return rows;
}

// The rows that an item, a value, an event or a window touches.
using Index = std::unordered_map<uint64_t, std::vector<const Watch*>>;

// The pointers stay good because rows are only added at the deque's end, which does not move the
// others.
Index indexBy(std::vector<Key> Watch::* causes) {
    Index index;
    for (const Watch& row : watches())
        for (Key cause : row.*causes) index[cause.hash()].push_back(&row);
    return index;
}

// Made once: the rows are all there before main().
struct Indexes {
    Index items = indexBy(&Watch::items), values = indexBy(&Watch::values), funds = indexBy(&Watch::funds);
    Index events = indexBy(&Watch::events), windows = indexBy(&Watch::windows);
};
// The first call must come after all rows are registered; later ones would not be found.
const Indexes& indexes() {
    static const Indexes made;
    return made;
}

// The cost tables are asked by id. The kind needs the item's configuration row, so an unknown item
// is not tried by it.
bool isTouchedBy(const Watch& watch, const std::string& id, const Value& row) {
    auto names = [id = Key(id)](GameConfigManager::Table* table) { return namesItem(*table, id); };
    return std::ranges::any_of(watch.costs, names) || (watch.material && row && watch.material(row));
}

// What one change touches -----------------------------------------------------------------------------------------

bool always(std::string_view) { return true; }
// For looks that draw dots but leave the hints alone.
bool never(std::string_view) { return false; }

void addOnce(auto& list, const auto& entry) {
    if (std::ranges::find(list, entry) == list.end()) list.push_back(entry);
}

class Touched {
public:
    void add(const Watch& row, const auto& isHintTouched) {
        // Checks are compared by their function, so two rows with the same function give one run,
        // while two lambdas with the same body count as two.
        if (row.check) addOnce(checks_, row.check);
        for (const Check& sum : row.within) addOnce(sums_, sum);
        for (std::string_view hint : row.hints)
            if (isHintTouched(hint)) addOnce(hints_, hint);
    }
    void add(const Index& index, Key cause, const auto& isHintTouched) {
        if (auto found = index.find(cause.hash()); found != index.end())
            for (const Watch* row : found->second) add(*row, isHintTouched);
    }

    void lookAgain() const {
        // A check that is also a sum of another row waits for the second loop. So it runs once,
        // and after the dots that it contains.
        for (const Check& check : checks_)
            if (std::ranges::find(sums_, check) == sums_.end()) check();
        for (const Check& sum : sums_) sum();
        // The switch reads what lies behind it, so it comes after the rest, and only if some check
        // or sum ran.
        if (!checks_.empty() || !sums_.empty()) checkQH();
        GuideManager::checkHints(hints_);
    }

private:
    std::vector<Check> checks_, sums_;
    GuideManager::HintKeys hints_;
};

void lookAtAll() {
    Touched touched;
    for (const Watch& row : watches()) touched.add(row, never);
    touched.lookAgain();
}

// The server has told nothing but the login record yet.
void loginCheck() {
    Touched touched;
    // Other checks would read data that has not come yet, so only rows that name the login event
    // are taken.
    touched.add(indexes().events, EVENT_LOGIN_INIT_RESP, never);
    touched.lookAgain();
}

// Events ----------------------------------------------------------------------------------------------------------

void handleEvent(Key name, const Value& event) {
    // Hearings go first because they prepare what the checks read: EVENT_TASK_WEEK_ADD rebuilds
    // the list of equipment tasks before the week's dot is asked.
    for (const Hearing& row : hearings())
        if (row.event.hash() == name.hash()) row.hear(event);
    Touched touched;
    touched.add(indexes().events, name, always);
    touched.lookAgain();
}

void handleBagChanged(const Value& event) {
    // Shared by all changes of the message, so a check touched by several items runs once, after
    // the last was looked up.
    Touched touched;
    for (const auto& [key, change] : event["msg"].fields()) {
        const std::string id = GameConfigManager::plainItemId(change["itemId"]);
        const Value row = GameConfigManager::getItemInfo(id);
        touched.add(indexes().items, id, always);
        // The index knows only ids that rows name outright. Costs and kinds have to be tried row
        // by row.
        for (const Watch& watch : watches())
            if (isTouchedBy(watch, id, row)) touched.add(watch, always);
    }
    touched.lookAgain();
}

void handlePanelOpen(const Value& event) {
    // Calls the checks directly, without sums, switch or hints. A row without a check does nothing
    // here, since an empty Check can be called.
    if (auto found = indexes().windows.find(Key(event["pName"]).hash()); found != indexes().windows.end())
        for (const Watch* row : found->second) row->check();
}

// The HUD hears of a new system after this does, so its button is there only in the next frame.
void handSysOpend(const Value&) {
    // Before the server's data is complete nothing is planned, as a full look follows then anyway.
    if (state.serverInitOver) state.soon = Scheduler::once(0, lookAtAll);
}

// Before there is a HUD, drawOnNewHud() does it.
void handleServerInitOver(const Value&) {
    state.serverInitOver = true;
    if (MAIN_IS_IN_GAME) lookAtAll();
}

void handleReceiveRedInfo(const Value& event) {
    if (event["result"] == 0) trace("red", "通用红点提醒");
}

void listen() {
    std::vector<Key> heard;
    auto hear = [&heard](Key name) {
        // handleEvent already goes through all rows of its event, so a second listener for the
        // same name would run them twice.
        if (std::ranges::find(heard, name.hash(), &Key::hash) != heard.end()) return;
        heard.push_back(name);
        state.eventProxy.addEventListener(name, [name](const Value& event) { handleEvent(name, event); });
    };
    // Keep these ahead of the fixed handlers below: the VIP hearing of EVENT_ATTRIBUTE_CHANGE sets
    // a flag that the checks run by handleAttrChange use up.
    for (const Hearing& row : hearings()) hear(row.event);
    for (const Watch& row : watches()) std::ranges::for_each(row.events, hear);

    state.eventProxy.addEventListener(EVENT_ATTRIBUTE_CHANGE, handleAttrChange)
        .addEventListener(EVENT_BAG_CHANGE, handleBagChanged)
        .addEventListener(EVENT_PANEL_OPENED, handlePanelOpen)
        .addEventListener(EVENT_SERVER_INIT_OVER, handleServerInitOver)
        .addEventListener(EVENT_SYSTEM_OPEN, handSysOpend)
        .addEventListener(EVENT_LEVEL_CHANGE, handSysOpend)
        .addEventListener(EVENT_DAY_UPDATE, handSysOpend)
        .addEventListener(S_3004_NoticeOperateResp, handleReceiveRedInfo);
}

}  // namespace

Watches::Watches(std::initializer_list<Watch> rows) { watches().insert(watches().end(), rows); }
Hearings::Hearings(std::initializer_list<Hearing> rows) { hearings().insert(hearings().end(), rows); }

void handleAttrChange(const Value& event) {
    Touched touched;
    for (const auto& [key, change] : event["msg"].fields()) {
        // From 50 to 80 the gain is 30, so hints not yet shown are asked; from 80 to 50 it is -30,
        // and those already shown are. The rows' checks run either way.
        const double gain = change["newValue"].num() - change["oldValue"].num();
        touched.add(indexes().values, key, always);
        touched.add(indexes().funds, key, [gain](std::string_view hint) { return GuideManager::hasHint(hint) ? gain < 0 : gain > 0; });
    }
    touched.lookAgain();
}

std::vector<Check> systemsBehindSwitch() {
    std::vector<const Watch*> rows;
    // Zero, the default, means that the switch does not hide the system.
    for (const Watch& row : watches())
        if (row.behindSwitch) rows.push_back(&row);
    // Lower numbers are asked first, and checkQH stops at the first red. Equal numbers have no
    // fixed order among themselves.
    std::ranges::sort(rows, {}, &Watch::behindSwitch);
    std::vector<Check> systems;
    for (const Watch* row : rows) systems.push_back(row->check);
    return systems;
}

void init() {
    // Clears listeners of an earlier init(), so that calling it again does not handle events
    // twice.
    dispose();
    listen();
}

void drawOnNewHud() {
    // A look planned for the next frame is dropped, because this one takes its place.
    state.soon = {};
    if (state.serverInitOver) lookAtAll();
    else loginCheck();
}

void dispose() {
    // Listeners go first, so that no event reaches a half-cleared state.
    state.eventProxy.removeAllEventListeners();
    // Drops the timer too and sets serverInitOver back to false, so the next login starts with
    // loginCheck() again.
    state = {};
    resetChecks();
    resetForcedDots();
}

}  // namespace RedNodeManager
