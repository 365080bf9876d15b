// What follows, carries or changes the player: Kun, spirit pet, element pet, flying swords, strange beasts, divine
// beasts, demon forms. A pet and its skins: heros.h.
#pragma once
#include "app/manager/config/skills.h"

namespace GameConfigManager {

TABLE(gameKunCfg, "GameKunCfg", lazy);
TABLE(gameSpritePet, "GameLingchong", lazy);
TABLE(gameYuanSuPetCfgs, "GameYuanSuPetCfgs", start);
inline constexpr Row   getGameKunCfg{gameKunCfg, orAll};
inline constexpr Row   getSpritePet{gameSpritePet};
inline constexpr Row   getYuanSuPetDanYaoByType{gameYuanSuPetCfgs};

// Flying swords and strange beasts: a row for each level from 0, which is the step of activation. Skins have ids above 999.
TABLE(gameFeiJian, "GameFeiJian", lazy);
TABLE(gameFeiJianHuanHua, "GameFeiJianHuanHua", lazy);
TABLE(gameFeiJianConst, "GameFeiJianConst", lazy);
inline constexpr Whole getGameFeiJian{gameFeiJian};
inline constexpr Find  getGameFeiJianByLevel{gameFeiJian, {"type", "lv"}};
inline bool checkFeiJianLevelMax(const Value& type, const Value& level) { return !getGameFeiJianByLevel(type, level.num() + 1); }
inline constexpr Whole getGameFeiJianHuanHua{gameFeiJianHuanHua};
inline constexpr Find  getGameFeiJianHuanHuaBySkinId{gameFeiJianHuanHua, {"skinId", "lv"}};
inline constexpr Rows  feiJianSkins{gameFeiJianHuanHua, "lv"};
inline Value getGameFeiJianHuanHuaNor() { return feiJianSkins(0); }                  // one row for each skin
inline constexpr Cell  getFeijianConst{gameFeiJianConst, "value"};

TABLE(gameYiShou, "GameYiShou", lazy);
TABLE(gameYiShouHuanHua, "GameYiShouHuanHua", lazy);
TABLE(gameYiShouConst, "GameYiShouConst", lazy);
inline constexpr Whole getGameYiShou{gameYiShou};
inline constexpr Find  getGameYiShouByLevel{gameYiShou, {"type", "lv"}};
inline constexpr Whole getGameYiShouHuanHua{gameYiShouHuanHua};
inline constexpr Find  getGameYiShouHHByLevel{gameYiShouHuanHua, {"skinId", "lv"}};
inline constexpr Cell  getYiShouConst{gameYiShouConst, "value"};

// Buying swords and beasts, and the reward for having bought so many.
TABLE(gameFeiJianTyhd, "GameFeiJianTyhd", lazy);
TABLE(gameFeiJianTyhdGetCfg, "GameFeiJianTyhdGetCfg", lazy);
TABLE(gameYiShouTyhd, "GameYiShouTyhd", lazy);
TABLE(gameYiShouTyhdGetCfg, "GameYiShouTyhdGetCfg", lazy);
inline constexpr Row   getGameFeiJianTyhd{gameFeiJianTyhd, orAll};
inline constexpr Row   getGameFeiJianTyhdGetCfg{gameFeiJianTyhdGetCfg, orAll};
inline constexpr Row   getGameYiShouTyhd{gameYiShouTyhd, orAll};
inline constexpr Row   getGameYiShouTyhdGetCfg{gameYiShouTyhdGetCfg, orAll};

TABLE(gameShenShou, "GameShenShou", lazy);
TABLE(gameShenShouSkill, "GameShenShouSkill", lazy);
TABLE(gameShenShouConst, "GameShenShouConst", lazy);
TABLE(gameShenShouZhiHuan, "GameShenShouZhiHuan", lazy);
inline constexpr Whole getGameShenShouCfg{gameShenShou};
inline constexpr Lists getGameShenShouCfgsByType{gameShenShou, "type", sortedBy("lv")};
inline constexpr Find  getGameShenShouCfgByTypeLv{gameShenShou, {"type", "lv"}}, getGameShenShouCfgByTypeAndLv = getGameShenShouCfgByTypeLv;
inline constexpr Find  shenShouWith{gameShenShou, "itemId"};
inline Value getGameShenShouTypeByItemId(const Value& itemId) { return shenShouWith(itemId)["type"]; }
inline constexpr Find  getGameShenShouSkillCfgByTypeLv{gameShenShouSkill, {"type", "skillLv"}};
inline Value getGameShenShouSkillLevelUpNeed(const Value& type, const Value& level) { return getGameShenShouSkillCfgByTypeLv(type, level)["itemId"]; }
inline constexpr IsSkillOf chkIsShenShouSkillId{gameShenShouSkill, "skillId"};
inline constexpr Cell  getShenShouConst{gameShenShouConst, "value"};
Value getShenShouZhiHuanTb();                                       // the items that a token can be exchanged for

// Types 1 to 5 are raised; those above are skins.
TABLE(gameRuMo, "GameRuMo", lazy);
TABLE(gameRuMoConst, "GameRuMoConst", lazy);
inline constexpr Whole getGameRuMo{gameRuMo};
inline constexpr Find  getGameRuMoCfgByTypeLv{gameRuMo, {"type", "lv"}};
Value getGameRuMoHuanHua();                                         // a new list with the first row of each skin
Value getGameRuMoCfgByIndex(const Value& position);                 // an empty row when there is none
inline constexpr Cell  getGameRuMoConst{gameRuMoConst, "value"};

}  // namespace GameConfigManager
