// The player's own figure: where it goes, what it fights, what it picks up.
#pragma once
#include "core/value.h"

namespace MainRole {

Value getMainRole();                               // the main avatar; nothing before the world is up
void dispose();

}  // namespace MainRole
