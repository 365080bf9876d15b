#include "app/manager/ActiveManager.h"

namespace ActiveManager {

void initActive(const Value&) {}
void sendRefreshActive() {}
void updateDayChange() {}
void updateActiveStatus(const Value&, int, bool) {}

}  // namespace ActiveManager
