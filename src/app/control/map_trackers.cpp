// What each map shows beside the task list, and a few things that only single maps have.
#include <algorithm>
#include <map>
#include <optional>

#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/control/MapControl.h"
#include "app/control/task/TaskControl.h"
#include "app/editions.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/layers/LayerManager.h"
#include "app/manager/layers/after_closing.h"
#include "app/myutil/current_map.h"
#include "app/net/NetClient.h"
#include "app/ui/panel.h"
#include "app/util.h"
#include "engine/scheduler.h"

using namespace Const;

namespace MapControl {

namespace {

// Keeps the side panel of the current map open and those of other maps closed. initEvent builds a
// table from map to panel and connects the events; entering a map and changes of the escort task
// lead through doEnterMap to enterMap, which looks the map up. Trackers borrow their place from
// the task panel with lendTab, and giveTabBack returns it. The table, listeners and timer live in
// var, which exists from init to dispose.
struct MapTrackerRow {
    std::string panel;
    Value params = Record{};                       // what it is opened with
};
using Table = std::map<std::string, MapTrackerRow>;        // by map

constexpr char kTasks[] = "minitask", kThief[] = "Panel_thief", kBonfire[] = "Panel_gouhuo_track", kEscort[] = "Panel_yabiao_tab";
constexpr char kVault[] = "m81005";                // of treasures
constexpr double kLeaveAfter = 5;                  // s after the last pick-up there

struct State {
    Table map2Tab;
    bool isShowDamage = false;
    EventProxy events;
    OwnedTimer leaving;
};
std::optional<State> var;

// A later row replaces an earlier one for the same map: panel definitions go over the fixed rows,
// and addRowsOfTables, which runs afterwards, goes over both.
Table rowsOfPanels() {
    Table rows;
    for (const char* map : {"m82001", "m82002", "m82003"}) rows[map] = {"Panel_zodiactab"};      // not in this client
    for (const PanelRow& panel : Panels::rows())
        for (const std::string& map : panel.def.maps) rows[map] = {panel.name};
    return rows;
}

void addRowsOfTables(Table& rows) {
    constexpr int kPersonalBosses = 3;             // a tab of the boss hall
    for (const Value& group : GameConfigManager::getGameBossGroupByType(kPersonalBosses).items())
        rows[group["mapId"].str()] = {"Panel_fight_geren_boss"};
    // All floors share one panel, so the row also carries the floor's number for it.
    for (const Value& floor : GameConfigManager::gameTower.rows().items())
        rows[floor["mapId"].str()] = {"Panel_towertab", {{"floor", floor["num"]}}};
    for (const char* invasion : {"hd015", "hd015_1", "hd015_10", "hd015_11"})
        for (const Value& map : GameConfigManager::getGameActivityById(invasion)["mapID"].items()) rows[map.str()] = {"Panel_hhlx"};
    for (const auto& [floor, map] : GameConfigManager::getAllMoWangAllMaps().fields()) rows[map.str()] = {"Panel_lord_tab"};
    for (const Value& box : GameConfigManager::gameXingXiuBox.rows().items()) rows[box["mapId"].str()] = {"Panel_xingxiu_boss_track"};
}

void openTracker(const std::string& panel, const Value& args = {}) {
    LayerManager::open(panel, args);
    lendTab(panel);
}

void giveTabBack() { LayerManager::callPanel(kTasks, "showTaskGroup"); }

void enterGuildMap() {
    if (TaskControl::getDailyTaskCount(TASK_weiyang) > 0) LayerManager::open("Panel_qifu_caiji_track");
    // enterMap may just have given the tab back to the tasks, so an open bonfire borrows it again.
    if (LayerManager::isPanelOpened(kBonfire)) lendTab(kBonfire);
}

void showExtras(const std::string& map) {
    if (map == "m81004") LayerManager::open("Panel_falseking", {{"bType", 1}});
    else if (map == "m80201") enterGuildMap();
    else if (mapIsFabao() && TaskControl::getDailyTaskCount(TASK_fabaomap) > 0) LayerManager::open("Panel_task_fabao_track");
}

void enterArea(const Value& event) {
    bool entered = event["type"] == 1;
    // One match between the event's ids and the given ones is enough.
    auto isIn = [&](std::initializer_list<std::string_view> ids) {
        for (const Value& id : event["pars"].items())
            if (std::ranges::find(ids, id.str()) != ids.end()) return true;
        return false;
    };
    if (isIn({"hd001", "hd001_1"})) {              // the thief hunt
        if (entered) openTracker(kThief);
        else if (isActiviOpend()) LayerManager::close(kThief);
    } else if (isIn({"hd021", "hd021_1"})) {       // the bonfire
        // Read once before anything opens or closes, as the text and both actions depend on it.
        // Entering again while it is open only repeats the text, and leaving while it is closed
        // does nothing.
        bool isOpen = LayerManager::isPanelOpened(kBonfire);
        if (entered || isOpen) net().showError(entered ? "e_gouhuointo" : "e_gouhuoout");
        if (entered && !isOpen) openTracker(kBonfire);
        if (!entered && isOpen) LayerManager::close(kBonfire);
    } else if (entered && isIn({"hd004_1"})) net().showErrTxt(LangConst("txt_sxmz2"));
}

void greet(const Value& lastMapId) {
    constexpr int kBottomLine = 4;
    if (Value words = currentMap()["enterWord"]) net().showErrTxt(words.str(), List{kBottomLine});
    if (net().mCurMapId != kVault) var->leaving = {};          // he has gone by himself, and may soon enter the next one
    doEnterMap();
    LayerManager::callPanel("Panel_kuangchang_tab", "arriveFrom", lastMapId);  // it opens too late to hear of that itself
}

void leaveVault() {
    // Each finished pick-up puts a new timer in place of the waiting one, so the 5 s start again.
    if (net().mCurMapId == kVault) var->leaving = Scheduler::once(kLeaveAfter, [] { net().leaveMap(kVault); });
}

// The escort panel needs a task to show, so its arrival calls for another look at the map.
void taskCame(const Value& event) {
    if (event["task"]["type"] == TASK_ESCORT) doEnterMap();
}

// With the panel closed there is nothing to take down. Otherwise enterMap finds no escort task
// left, closes the panel and gives the tab back.
void taskWent(const Value& event) {
    if (event["task"]["type"] == TASK_ESCORT && LayerManager::isPanelOpened(kEscort)) doEnterMap();
}

// Those of the element boss that the player has chosen, in the place of the team.
void trackShields(const Value& event) {
    constexpr char kShields[] = "Panel_yuansu_boss_dun";
    if (!event["avatarId"]) return;
    LayerManager::open(kShields, {{"avatarId", event["avatarId"]}});
    lendTab(kShields, "hideTeamGroup");
}

void attackModeChanged() {
    // Before the event, so that its listeners already read the new relations.
    updateAroundPKRelation();
    net().dispatchEvent(EVENT_PK_RELATION_CHANGE);
}

}  // namespace

void dispose() {
    // The listeners go first: greet and leaveVault use var without checking it.
    if (var) var->events.removeAllEventListeners();
    var.reset();
}

// Starts afresh on every call, with the rows of the panels only; initEvent adds those from the
// game's tables and the listeners.
void init() {
    dispose();
    endTouchCollect();
    var.emplace().map2Tab = rowsOfPanels();
}

void initEvent() {
    init();
    addRowsOfTables(var->map2Tab);
    var->events.addEventListener(EVENT_MAP_ENTER, [](const Value& event) { greet(event["lastMapId"]); });
    var->events.addEventListener(EVENT_PKMODE_CHANGE, [](const Value&) { attackModeChanged(); });
    var->events.addEventListener(EVENT_TASK_ADD, taskCame);
    var->events.addEventListener(EVENT_TASK_REMOVE, taskWent);
    var->events.addEventListener(EVENT_ACTIVE_AREA_CHANGE, enterArea);
    var->events.addEventListener(EVENT_PICK_FINISH, [](const Value&) { leaveVault(); });
    var->events.addEventListener(EVENT_SHOW_MINI_DUN, trackShields);
    // The player may already stand on a map whose entering nobody heard.
    doEnterMap();
}

// Also serves as a refresh without a change of map, as for the escort task. Does nothing before
// init or after dispose.
void doEnterMap() {
    if (!var) return;
    endTouchCollect();
    var->isShowDamage = net().mCurMapId == "m81301";
    enterMap(net().mCurMapId);
}

// Does nothing while the player watches a war.
void enterMap(const Value& mapId) {
    if (!var || net().isWatchWar()) return;
    auto row = var->map2Tab.find(mapId.str());
    const MapTrackerRow* tracker = row == var->map2Tab.end() ? nullptr : &row->second;
    // Compares panels, not maps: going between two maps that both show "Panel_towertab" leaves it
    // open. On a map without a row, every panel in the table is closed.
    for (const auto& [map, other] : var->map2Tab)
        if (!tracker || other.panel != tracker->panel) LayerManager::close(other.panel);
    if (tracker) {
        // Out and in again within one frame, as the messages come after a stall.
        if (isClosing(tracker->panel)) return afterClosing(tracker->panel, [] { enterMap(net().mCurMapId); });
        Value params = tracker->params;
        if (tracker->panel == kEscort) {
            // The row has no task in it, so the running one is looked up on each call. Without one
            // the panel has nothing to show, and the tab goes back to the tasks.
            Value task = TaskControl::getTaskByType(TASK_ESCORT);
            if (!task) {
                giveTabBack();
                return LayerManager::close(tracker->panel);
            }
            params = TaskControl::getTaskById(task);
        }
        // If the panel does not open, the tasks keep their tab, and the extras are left out too.
        if (!LayerManager::open(tracker->panel, params)) return;
        lendTab(tracker->panel);
    } else {
        // An area opens the thief panel, not only the table, so it may still be using the tab.
        if (!isActiviOpend()) giveTabBack();
        if (net().isKuaFu()) offerExit();          // the HUD's own ways out are hidden there
    }
    showExtras(mapId.str());
}

// The task panel switches to the given group and answers whether it is shown; the tracker then
// shows or hides its band to match. The name is captured as a copy, so it is valid whenever the
// answer comes.
void lendTab(const std::string& tracker, Key group) {
    LayerManager::callPanel(kTasks, group, [tracker](const Value& shown) {
        LayerManager::callPanel(tracker, shown ? Key("showBand") : Key("hideBand"));
    });
}

void offerExit() { net().dispatchEvent(EVENT_SHOW_MAP_EXIT, {{"param", true}}); }
bool isActiviOpend() { return LayerManager::isPanelOpened(kThief); }
// False as well while var does not exist.
bool showDamage() { return var && var->isShowDamage; }

// The place in the list counted from 1, so "m82703" gives 3. 0 means another map, which lets
// showExtras use the result as a condition.
int mapIsFabao() {
    constexpr std::string_view kMaps[] = {"m82701", "m82702", "m82703", "m82704", "m82705", "m82706", "m82707"};
    auto found = std::ranges::find(kMaps, net().mCurMapId);
    return found == std::end(kMaps) ? 0 : static_cast<int>(found - kMaps) + 1;
}

// Keeps the second piece: "高爆゛A゛B" becomes "A". The kr edition splits at another sign, and a name
// without that sign comes back whole.
std::string getMapNameNoPre(const std::string& name) {         // "高爆゛..." drops more
    if (name.find("高爆゛") == std::string::npos) return name;
    std::vector<std::string> pieces = util::split(name, game::isEqualPid("kr") ? "`" : "゛");
    return pieces.size() > 1 ? pieces[1] : name;
}

}  // namespace MapControl
