// The red dots: each check finds out anew whether its dot shows.
#pragma once
#include "core/value.h"

namespace RedNodeManager {

void checkQH();                                    // the upgrade switch
void checkMainSkill();
void checkWingSkill();
void checkMainWing();

}  // namespace RedNodeManager
