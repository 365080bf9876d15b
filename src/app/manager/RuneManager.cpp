#include "app/manager/RuneManager.h"

namespace RuneManager {

void initUserRunes(const Value&, const Value&) {}
void updateUserRunes(const Value&, const Value&) {}

}  // namespace RuneManager
