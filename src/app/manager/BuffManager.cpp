#include "app/manager/BuffManager.h"

namespace BuffManager {

double getSkillCdByTempId(const Value&) { return 1; }

}  // namespace BuffManager
