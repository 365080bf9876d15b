// What gives skills beyond the job's own: awakening and runes, dragon pearls, shape change, star core, chakra wheel,
// combos, mastery and the cursed weapon.
#pragma once
#include "app/manager/config/skills.h"

namespace GameConfigManager {

TABLE(gameJueXing, "GameJueXing", lazy);
TABLE(gameJueXingSkill, "GameJueXingSkill", lazy);
TABLE(gameJueXingConst, "GameJueXingConst", lazy);
inline constexpr Lists getAllGameJueXingCfgs{gameJueXing, "skill", sortedBy("lv")};
inline constexpr Tree  getGameJueXingCfgBySkillLv{gameJueXing, {"skill", "lv"}};
inline constexpr Tree  getAllGameJueXingSkill{gameJueXingSkill, {"type", "lv"}}, getGameJueXingSkillByTypeLv = getAllGameJueXingSkill;
inline constexpr Cell  getGameJueXingConst{gameJueXingConst, "value"};

TABLE(gameJueXingMap, "GameJueXingMap", lazy);
TABLE(gameJueXingCost, "GameJueXingCost", lazy);
inline Value getJueXingMapCfgs(const Value& type = {}) { return type ? Rows{gameJueXingMap, "type"}(type) : gameJueXingMap.all(); }
inline constexpr Find  getJueXingCostCfgs{gameJueXingCost, {"type", "count"}, orAll};

TABLE(gameJueXingFuWenTuJian, "GameJueXingTuJian", lazy);
TABLE(gameSkillFuWenSplit, "GameSkillFuWenSplit", lazy);
Value getGameJueXingTuJian();                                       // job -> type -> the runes of the atlas
inline constexpr Row   getgameSkillFuWenSplitByQuality{gameSkillFuWenSplit};

// Dragon pearls and shape change: level n stands at position n, and names the full id of its skill.
TABLE(gameLongZhu, "GameLongZhu", lazy);
TABLE(gameHuanXing, "GameHuanXing", lazy);
inline constexpr Row   getGameLongZhuByLv{gameLongZhu}, getGameHuanXingByLv{gameHuanXing};
inline constexpr IsSkillOf chkIsLongZhuSkillId{gameLongZhu, "skillId"}, chkIsHuanXingSkillId{gameHuanXing, "skillId"};
Value getLongZhuNextCfg(const Value& fullSkillId);                  // the row after the one with this skill
Value getHuanXingNextCfg(const Value& fullSkillId);

TABLE(gameXingHe, "GameXingHe", lazy);
inline constexpr Find  getGameXingHeCfgByTypeLv{gameXingHe, {"type", "lv"}};

TABLE(gameLunPan, "GameLunPan", start);
TABLE(gameLunPanSkill, "GameLunPanSkill", start);
TABLE(gameLunPanConst, "GameLunPanConst", start);
Value getGameLunPanCfgByTypeLv(const Value& type, const Value& level);               // the row whose range "0,1000" holds the level
inline constexpr Find  getGameLunPanSkillCfgByTypeLv{gameLunPanSkill, {"type", "level"}};
inline constexpr Find  getGameLunPanSkillCfgBySkillId{gameLunPanSkill, "skill"};
inline bool getGameIsLunPanSkill(const Value& skill) { return bool(getGameLunPanSkillCfgBySkillId(skill)); }
inline constexpr Cell  getGameLunPanConst{gameLunPanConst, "value"};

TABLE(gameLianZhanSkillCfg, "GameLianJiSuitSkill", start);
TABLE(gameLianZhanAttrCfg, "GameLianJiSuitAttr", start);
Value getGameLianZhanSkillCfg(const Value& place1, const Value& place2, const Value& level);   // an empty row when there is none
inline constexpr Find  getGameLianZhanAttrCfgByLv{gameLianZhanAttrCfg, "level", orEmpty};
inline constexpr Find  lianZhanSkill{gameLianZhanSkillCfg, "skill"};
inline bool getGameIsLianZhanSkill(const Value& skill) { return bool(lianZhanSkill(skill)); }

TABLE(gameZhiYeZhuanJingCfg, "GameZhuanJing", start);
TABLE(gameZhiYeZhuanJingConst, "GameZhuanJingConst", start);
inline constexpr Tree  getGameZhuanJingTbByTypeLevel{gameZhiYeZhuanJingCfg, {"index", "lv"}, orEmpty};
inline constexpr Cell  getZhuanJingConst{gameZhiYeZhuanJingConst, "value"};

TABLE(gameZuZhouHuanWuCfg, "GameZuZhouHuanWu", start);              // level 0 comes first
TABLE(gameZuZhouHuanWuConst, "GameZuZhouHuanWuConst", start);
Value getGameZuZhouHuanWuCfg(const Value& level);                   // an empty row when there is none
inline int getZuZhouHuanWuMaxLv() { return static_cast<int>(gameZuZhouHuanWuCfg.all().size()) - 1; }
inline constexpr Cell  getZuZhouHuanWuConst{gameZuZhouHuanWuConst, "value"};

}  // namespace GameConfigManager
