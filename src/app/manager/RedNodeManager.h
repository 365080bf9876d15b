// The red dots: each check finds out anew whether its dot shows.
#pragma once
#include "core/value.h"

namespace RedNodeManager {

void checkQH();                                    // the upgrade switch
void checkMainSkill();
void checkWingSkill();
void checkMainWing();
void checkWing();
void checkYuanSuWing();
void checkGem();
void checkDuanZao();
void checkFaBao();
void checkHangUp();

}  // namespace RedNodeManager
