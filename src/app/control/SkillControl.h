// Casts skills and shows what others cast.
#pragma once
#include "core/value.h"

namespace SkillControl {

void handle_use_skill(const Value& cast);
void handle_break_skill(const Value& skillId);
void handle_enter_chaint(const Value& chant);
void play_fs_text(const Value& message);           // a skill's floating text
void updatePublicSkillCd();                        // by the attack speed

}  // namespace SkillControl
