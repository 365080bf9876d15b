#include "app/control/AIManager.h"

namespace AIManager {

void showDangerHp() {}
void checkAutoUseDrug() {}
void startHangUp(const Value&) {}

}  // namespace AIManager
