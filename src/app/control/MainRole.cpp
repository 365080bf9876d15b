#include "app/control/MainRole.h"

namespace MainRole {

bool hasAvatar() { return false; }
int avatarState() { return 0; }
bool isDead() { return false; }
Value getMainRole() { return {}; }
void dispose() {}
void initVar() {}

}  // namespace MainRole
