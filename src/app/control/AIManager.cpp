#include "app/control/AIManager.h"

namespace AIManager {

void showDangerHp() {}
void checkAutoUseDrug() {}

}  // namespace AIManager
