#include "app/manager/ActiveManager.h"

namespace ActiveManager {

void initActive(const Value&) {}
void sendRefreshActive() {}
void updateDayChange() {}
void updateActiveStatus(const Value&, int, bool) {}

bool activeIsOpen(const Value&) { return false; }
Value getSubActiveStatus(const Value&, const Value&, bool orNothing) { return orNothing ? Value() : Value(0); }
bool checkRechageFljl() { return true; }

}  // namespace ActiveManager
