#include "app/control/SkillControl.h"

namespace SkillControl {

void init() {}
void handle_use_skill(const Value&) {}
void handle_break_skill(const Value&) {}
void handle_enter_chaint(const Value&) {}
void play_fs_text(const Value&) {}
void doOtherCollect(const Value&, double, int, int) {}
void updatePublicSkillCd() {}

void breakCollect() {}

}  // namespace SkillControl
