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
void breakSkill();                                 // the chant, or what would follow
void directDoCollect(const Value& monsterId);      // without a progress bar
void playSkillEffect(const Value& effects, const Value& ownerId, int direction, int x, int y);
void handle_use_shenshou_skill(const Value& owner, const Value& target, double skill);         // of a divine beast
void updatePublicSkillCd();                        // by the attack speed
void breakCollect();                               // stops gathering

}  // namespace SkillControl
