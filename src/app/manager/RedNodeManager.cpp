#include "app/manager/RedNodeManager.h"

namespace RedNodeManager {

void checkQH() {}
void checkMainSkill() {}
void checkWingSkill() {}
void checkMainWing() {}

}  // namespace RedNodeManager
