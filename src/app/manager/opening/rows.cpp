// The rows of the systems: sorted into open and waiting at login, and handed out.
#include <algorithm>
#include <string_view>

#include "app/const/system_ids.h"
#include "app/manager/config/guide.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/opening/state.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/ui/panel.h"

namespace FunManager {

static void adjustToDayAndChannel() {
    constexpr int kNewHonourIconDay = 8, kNever = 9999;
    constexpr std::string_view kWithOwnWelfare[] = {"nelk", "nelk1", "nelk2", "nelk3", "nelk4", "sarn"};
    // Counts day 8 itself, so the button changes from the eighth day on.
    if (Value honour = state.rows[SystemId::kHonour]; honour && game::getSvrOpenDay() >= kNewHonourIconDay)
        honour.set("btnId", "rongyusys001");
    // Puts 9999 into the first parameter for a channel that is not in the list. In a rule that
    // asks for at least that day or level, this is out of reach, so the row stays among the
    // waiting ones.
    if (Value par = state.rows[SystemId::kChannelWelfare]["par"];
        par && !std::ranges::count(kWithOwnWelfare, PlatformManager::getPlatformId()))
        par.set(1, kNever);
}

void initData() {
    // A new State also drops the group members, the preview list and the queue, so nothing of an
    // earlier login stays behind. The adjustment must come before the loop, as isOpenById reads
    // par from these same rows.
    state = {.rows = GameConfigManager::gameSysOpens.all().copy(), .stayRows = GameConfigManager::gameSysOpensStay.rows()};
    adjustToDayAndChannel();
    for (const auto& [id, row] : state.rows.fields()) {
        bool open = isOpenById(row["id"]);
        row.set("isOpen", open);
        (open ? state.hasOpensSys : state.needTriggers).push(row);
    }
}

void dispose() { state = {}; }

// Gives the row whether or not its system is open; isOpen on the row tells which.
Value getOpenByDataId(const Value& system) { return state.rows[system]; }
Value getAllData() { return state.rows; }
Value getOpenedData() { return state.hasOpensSys; }
Value getNeedTrigger() { return state.needTriggers; }
Value getOpenUnitData() { return state.opensvrHdData; }

Value getSysOpenedData() {
    List shown;
    // Members of a group are open too, but they show inside the group's icon, so they are left out
    // here.
    for (const Value& row : state.hasOpensSys.items())
        if (!row["activityId"] || !state.opensvrHdData.has(row["activityId"])) shown.push(row);
    return shown;
}

Value getStayData(int gridRow) {
    // Both bounds count: with minLv 30 and maxLv 50, a player of level 50 still passes.
    auto within = [](int value, const Value& least, const Value& most) { return least.num() <= value && value <= most.num(); };
    List staying;
    for (const Value& stay : state.stayRows.items()) {
        Value row = state.rows[stay["id"]];
        if (!row["isOpen"] || row["rowId"] != gridRow || !within(net().mLevel, stay["minLv"], stay["maxLv"])) continue;
        // Without minDay the days are not looked at, and maxDay then has no effect.
        if (!stay["minDay"] || within(game::getSvrOpenDay(), stay["minDay"], stay["maxDay"])) staying.push(stay);
    }
    staying.sort([](const Value& a, const Value& b) { return a["index"].num() < b["index"].num(); });
    return staying;
}

// Lists count from 1, so size() is the place of the last entry: {3, 80} gives 80.
static int previewLevel(const Value& row) { return row["previewPar"][row["previewPar"].size()].i(); }

static const Value& initLevelFunData() {
    // The sorted list is kept until initData or dispose replaces the state. Both preview getters
    // rely on its ascending order.
    if (state.levelFunData) return state.levelFunData;
    state.levelFunData = List{};
    for (const auto& [id, row] : state.rows.fields())
        if (row["previewMode"] == int(ByLevel)) state.levelFunData.push(row);
    state.levelFunData.sort([](const Value& a, const Value& b) { return previewLevel(a) < previewLevel(b); });
    return state.levelFunData;
}

Value getLvFunData() {
    Value reached;
    // The last row that passes is the highest one reached. With previews at 10, 20 and 30, level
    // 25 gives the row of 20, and getNextLvFunData the row of 30.
    for (const Value& row : initLevelFunData().items())
        if (previewLevel(row) <= net().mLevel) reached = row;
    return reached;
}

Value getNextLvFunData() {
    for (const Value& row : initLevelFunData().items())
        if (previewLevel(row) > net().mLevel) return row;
    return {};
}

bool isSysXyzb(const Value& row) {
    return row["id"] == SystemId::kRealmContest || row["id"] == SystemId::kRealmContestEve || row["id"] == SystemId::kRealmContestFinal;
}
bool isSysKfzc(const Value& row) { return row["id"] == SystemId::kCrossServer || row["id"] == SystemId::kCrossServerContest; }

// Only the command "open" names a panel that has to be known; a row with another command passes.
bool hasPanel(const Value& row) { return row["cmd"][1] != "open" || Panels::known(row["cmd"][2].str()); }

}  // namespace FunManager
