// The activities: which run, and what waits in them.
#pragma once
#include "core/value.h"

namespace ActiveManager {

void initActive(const Value& loginRecord);
void sendRefreshActive();                          // asks for all states again
void updateDayChange();
void updateActiveStatus(const Value& activity, int status, bool notify);  // an Active_ constant

}  // namespace ActiveManager
