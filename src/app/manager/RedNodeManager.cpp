#include "app/manager/RedNodeManager.h"

namespace RedNodeManager {

void checkQH() {}
void checkMainSkill() {}
void checkWingSkill() {}
void checkMainWing() {}
void checkWing() {}
void checkYuanSuWing() {}
void checkGem() {}
void checkDuanZao() {}
void checkFaBao() {}
void checkHangUp() {}

}  // namespace RedNodeManager
