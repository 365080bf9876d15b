#include "app/manager/BuffManager.h"

namespace BuffManager {

void resetSelfBuffs() {}
double getSkillCdByTempId(const Value&) { return 1; }

bool checkBuffByTemplateId(const Value&, const Value&) { return false; }

}  // namespace BuffManager
