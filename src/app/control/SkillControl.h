// Casts skills and shows what others cast.
#pragma once
#include "core/value.h"

namespace SkillControl {

void init();                                       // from the learnt skills
void handle_use_skill(const Value& cast);
void handle_break_skill(const Value& skillId);
void handle_enter_chaint(const Value& chant);
void play_fs_text(const Value& message);           // a skill's floating text
void doOtherCollect(const Value& playerId, double ms, int x, int y);   // somebody collects at a tile
void updatePublicSkillCd();                        // by the attack speed
void breakCollect();                               // stops gathering

}  // namespace SkillControl
