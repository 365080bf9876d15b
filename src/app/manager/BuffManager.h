// Buffs of all that stands on the map.
#pragma once
#include "core/value.h"

class Avatar;

namespace BuffManager {

void initBuffs(const Value& id, const Value& buffs);           // all that an entity has
void removeBuffs(const Value& id);
void removeAllExcludeId(const Value& id);
void resetSelfBuffs();                             // forgets the own ones; the server sends those that last
bool checkBuffByTemplateId(const Value& id, const Value& buff);
double getSkillCdByTempId(const Value& skill);     // what buffs leave of its cooldown

// How they show. A channel is a kind of effects: "PGBUFF1" on the figure, "SHBUFF1" ...
void shieldBuffEffectByChannel(const Value& id, std::string_view channel);
void showBuffEffectByChannel(const Value& id, std::string_view channel);
void refreshHutidunBuffEffect(const Avatar& avatar);           // the body shield
void shieldLianSaiEffect(const Value& id, bool shown);         // of the best of the league

}  // namespace BuffManager
