// The buffs of all that stands on the map: what they forbid, and how they show. The code stands in manager/buff/.
//
// A buff is a record {id = of this instance, data = its design row, count, counter, lastTime = ms left when it came or -1 for
// ever, addTime = server seconds when it came, lock = ms of cooldown left then, lockEnd = server ms}. EVENT_UPDATE_BUFF follows
// every change that the server sends.
#pragma once
#include <string_view>

#include "core/value.h"
#include "native/world/avatar.h"

namespace BuffManager {

void init();
void dispose();

void updateBuff(const Value& event);               // {msg = {id, buffers}}, as message 392; a count below 1 ends a buff
void initBuffs(const Value& id, const Value& buffs);           // all that an entity has
void resetSelfBuffs();                             // undoes the own ones; the server sends those that last
void removeBuffs(const Value& id);                 // it is leaving: nothing is undone
void removeAllExcludeId(const Value& id);
void cleanAllData();

Value getBuffs(const Value& id);                   // instance id -> buff; nothing for an entity that is not known
Value getBuff(const Value& id, const Value& instance);
Value getBuffByTemplateId(const Value& id, const Value& templateId);
bool checkBuffByTemplateId(const Value& id, const Value& templateId);
bool isCharmed(const Value& id);                   // a buff leads it against its will
double getSkillCdByTempId(const Value& prefix);    // what the own buffs leave of a skill's cooldown: 1 is all

// How they show ----------------------------------------------------------------------------------------------------

void updateAvatarColor(const Value& id, Avatar avatar = {});   // by the colour buff with the highest "showlv"
void useShaderByType(const Avatar& avatar, int type);          // a ShaderType on what it wears, -1 for none
void setYuanSuBuffEffect(const Value& id);         // the element shields, side by side
void checkAddBuffEffect(const Avatar& avatar, const Value& key, int effect, int order);
bool checkHunShouBuff(const Value& templateId);    // a soul guard, which lies under the figure

// A channel is a group of buffs: "PGBUFF1", "SHBUFF1" ...
void shieldBuffEffectByChannel(const Value& id, std::string_view channel);
void showBuffEffectByChannel(const Value& id, std::string_view channel);
void refreshHutidunBuffEffect(const Avatar& avatar);           // the body shield, after a change of its fashion
void shieldLianSaiEffect(const Value& id, bool shown);         // of the best of the league

}  // namespace BuffManager
