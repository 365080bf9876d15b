/*
 * Takes the calls for casting, breaking and collecting and does nothing with them: these bodies
 * are empty and return nothing, so callers continue at once.
 */
#include "app/control/SkillControl.h"

namespace SkillControl {

void initAutoQueue() {}
void handle_break_skill(const Value&) {}
void handle_enter_chaint(const Value&) {}
void play_fs_text(const Value&) {}
void doOtherCollect(const Value&, double, int, int) {}
void breakSkill() {}
void breakCollect() {}
void directDoCollect(const Value&) {}
void playSkillEffect(const Value&, const Value&, int, int, int) {}
void handle_use_shenshou_skill(const Value&, const Value&, double) {}
void updatePublicSkillCd() {}

}  // namespace SkillControl
