#include "app/control/SkillControl.h"

namespace SkillControl {

void handle_use_skill(const Value&) {}
void handle_break_skill(const Value&) {}
void handle_enter_chaint(const Value&) {}
void play_fs_text(const Value&) {}
void updatePublicSkillCd() {}

}  // namespace SkillControl
