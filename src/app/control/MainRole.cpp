#include "app/control/MainRole.h"

namespace MainRole {

Value getMainRole() { return {}; }
void dispose() {}

}  // namespace MainRole
