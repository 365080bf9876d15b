/*
 * Passes a server message on as an event and works out when activities end. The times are in ms
 * and count from the server's opening or its merge, through the clock functions of game. The two
 * kinds share endOf(), so a change there moves both.
 */
#include "app/manager/ActiveManager.h"

#include "app/game.h"
#include "app/net/NetClient.h"
#include "core/format.h"

SERVER_MESSAGE(S_1316_HydZhouKaResp) { net().dispatchEvent(EVENT_ACTIVE_HYDZK, {{"msg", msg}}); }

namespace ActiveManager {

void initActive(const Value&) {}
void sendRefreshActive() {}
void updateDayChange() {}
void updateActiveStatus(const Value&, int, bool) {}
void updateSubActiveStatus(const Value&, const Value&, int, bool) {}
void showActive(const Value&, bool, bool) {}
bool activeIsOpen(const Value&) { return false; }
Value getActive(const Value&) { return {}; }
double getActiveLeftTime(const Value&) { return 0; }
Value createActive(const Value&) { return {}; }
bool checkFinishYuanSuAcitve() { return false; }
int getActiveStatus(const Value&) { return -1; }

bool isOpenUnitOpensvrActive(const Value& system) {
    constexpr int kGroupedFromDay = 15;
    // Day 15 itself counts, and a system without a unitType gives false on any day.
    return system["unitType"] && game::getSvrOpenDay() >= kGroupedFromDay;
}

// From the first moment of the day "showTime" on, "endTime" hours, less a minute.
static double endOf(const Value& row) { return (row["showTime"].num() - 1) * 86'400'000 + row["endTime"].num() * 3'600'000 - 60'000; }
// With showTime 3 and endTime 24 the end lies at 172,800,000 + 86,400,000 - 60,000 = 259,140,000
// ms after the opening. The result is negative once that has passed.
double getLeftTime(const Value& row) { return endOf(row) - game::getSvrSkipTime(); }
double getMergeLeftTime(const Value& row) { return endOf(row) - game::getSvrMergerSkipTime(); }

void updateXyzpActiveStatus() {}
std::string getZuanInfoStr(const Value& member) { return formatText("%d,%d,%d", {member["type"].i(), member["currentX"].i(), member["currentY"].i()}); }
Value getSubActiveStatus(const Value&, const Value&, bool orNothing) { return orNothing ? Value() : Value(0); }
bool checkRechageFljl() { return true; }
Value getYunYingDatas() { return Record{}; }
NextOpening getXyzbOpenLeftTime() { return {}; }

}  // namespace ActiveManager
