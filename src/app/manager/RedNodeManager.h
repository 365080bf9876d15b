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
void checkFuLi();
void checkWeekTask();
void checkVipRed();
void checkZfdhRed();
void checkEmailRedPoint();
void checkZzlbhRed();
void checkKfjbpRed();
void checkTyhdYjcfRed();
void checkTyhdYgysRed();
void checkFamily();
void checkHead();
void checkMainCardBtn();
void changeZztxzRed(bool on);                      // the supreme pass
void updateForceNodeRedStatus(const Value& dot);   // one that shows until it was seen
void checkFaBao();
void checkHangUp();

}  // namespace RedNodeManager
