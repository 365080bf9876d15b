#include "app/manager/BuffManager.h"

namespace BuffManager {

void resetSelfBuffs() {}
double getSkillCdByTempId(const Value&) { return 1; }

}  // namespace BuffManager
