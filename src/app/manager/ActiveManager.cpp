#include "app/manager/ActiveManager.h"

#include "core/format.h"

namespace ActiveManager {

void initActive(const Value&) {}
void sendRefreshActive() {}
void updateDayChange() {}
void updateActiveStatus(const Value&, int, bool) {}
void showActive(const Value&, bool) {}
bool activeIsOpen(const Value&) { return false; }
Value getActive(const Value&) { return {}; }
double getActiveLeftTime(const Value&) { return 0; }
void updateXyzpActiveStatus() {}
std::string getZuanInfoStr(const Value& member) { return formatText("%d,%d,%d", {member["type"].i(), member["currentX"].i(), member["currentY"].i()}); }
Value getSubActiveStatus(const Value&, const Value&, bool orNothing) { return orNothing ? Value() : Value(0); }
bool checkRechageFljl() { return true; }

}  // namespace ActiveManager
