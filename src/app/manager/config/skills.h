// Skills, buffs and traps. A full skill id is the skill's number followed by the level in three digits: 250001 at
// level 1 is 250001001.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(gameSkills, "GameSkills", loader);                            // a row for each level
TABLE(gameFakeSkills, "GameSkillsFake", start);                     // guild skills
TABLE(gameBuffs, "GameBuffs", start);
TABLE(buffWords, "GameBuffWords", second);
TABLE(gameTraps, "GameTraps", start);

inline void loadSkillCfg() { gameSkills.loadOnce(); }
inline constexpr Whole getGameSkills{gameSkills};
inline constexpr Tree  getSkill{gameSkills, {"id", "lv"}};
inline Value getSkillById(const Value& fullId) { return getSkill(fullId.i64() / 1000, fullId.i64() % 1000); }
inline Value skillOf(const Value& fullId) { return fullId ? Value(fullId.i64() / 1000) : Value(); }   // the skill's number alone

// Whether a skill's number is among the full skill ids of a table.
struct IsSkillOf {
    Table& table;
    Key field;
    bool operator()(const Value& skill) const;
};
inline constexpr Tree  getFakeSkill{gameFakeSkills, {"id", "lv"}};
inline constexpr Row   getBuff{gameBuffs};
inline constexpr Row   getBuffWords{buffWords};
inline constexpr Row   getTrap{gameTraps};

}  // namespace GameConfigManager
