/*
 * Takes the buff calls without keeping any state: those that change or show something do nothing,
 * the check for a buff answers false, and each skill gets 1.
 */
#include "app/manager/BuffManager.h"

namespace BuffManager {

void initBuffs(const Value&, const Value&) {}
void removeBuffs(const Value&) {}
void removeAllExcludeId(const Value&) {}
bool checkBuffByTemplateId(const Value&, const Value&) { return false; }
void shieldBuffEffectByChannel(const Value&, std::string_view) {}
void showBuffEffectByChannel(const Value&, std::string_view) {}
void refreshHutidunBuffEffect(const Avatar&) {}
void shieldLianSaiEffect(const Value&, bool) {}
void resetSelfBuffs() {}
double getSkillCdByTempId(const Value&) { return 1; }

}  // namespace BuffManager
