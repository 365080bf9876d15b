#include "app/manager/RuneManager.h"

namespace RuneManager {

void updateUserRunes(const Value&, const Value&) {}

}  // namespace RuneManager
