/*
 * The checks defined here have empty bodies, so they read and change no state, and callers may run
 * them at any time and in any order.
 */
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
void checkFuLi() {}
void checkWeekTask() {}
void checkVipRed() {}
void checkZfdhRed() {}
void checkEmailRedPoint() {}
void checkZzlbhRed() {}
void checkKfjbpRed() {}
void checkTyhdYjcfRed() {}
void checkTyhdYgysRed() {}
void checkFamily() {}
void checkHead() {}
void checkMainCardBtn() {}
void changeZztxzRed(bool) {}
void checkFaBao() {}
void checkHangUp() {}

}  // namespace RedNodeManager
