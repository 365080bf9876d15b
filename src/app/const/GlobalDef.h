// Switches that hot code reads without a look-up. Most follow the saved setting of the same name without "G_":
// UserConfig writes them on every load of the settings and on every change. Shield switches count as on above 0.
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"
#include "native/const.h"

inline bool WINDOWS_APP = false;                   // PC client mode
inline bool MAIN_IS_IN_GAME = false;               // the game scene runs

inline int G_AVATAR_LIMIT = 10, G_AVATAR_PLAYER_SCALE = 10000;
inline int G_IsAutoDrugHp = 1, G_AutoDrugHp = 60, G_IsAutoFlyHp = 1, G_AutoFlyHp = 30, G_AutoBuyDrug = 0;
inline std::string G_FlyItem = "回城符";
inline int G_AutoCallPet = 0, G_AllMapFight = 0, G_IsDIYSkill = 0, G_IsAutoYinShenSkill = 1, G_IsAutoUseCard = 0;
inline int G_AutoPickEquip = 0, G_AutoPickLevelDan = 0, G_AutoPickGlod = 0, G_AutoPickXianLi = 0, G_IsAutoPickCaiLiao = 1,
    G_IsAutoPickXiongShou = 1;
inline int G_IsOpenMusic = 1, G_IsOpenSound = 1, G_soundValue = 100, G_musicValue = 100;
inline int G_huamian = 0, G_xingneng = 0, G_ShowDanger = 1, G_ChatPop = 1, G_ShowHeadHp = 0, G_ShowShake = 1;
inline int G_RefuseFriend = 0, G_RefuseTrade = 0, G_RefuseGuild = 0;
inline int G_ShieldMon = 0, G_ShieldBoss = 0, G_ShieldPet = 0, G_ShieldWing = 0, G_ShieldFaBao = 0, G_ShieldZhenFa = 0,
    G_ShieldShenShou = 0, G_ShieldTitle = 0, G_ShieldPetName = 0, G_ShieldSkill = 0, G_ShieldLianSaiEffect = 1, G_ShieldGuild = 0,
    G_ShieldTeam = 0, G_autoShield = 1;
inline int G_AutoYYWorld = 1, G_AutoYYGuild = 1, G_AutoYYPrivate = 1, G_AutoYYNear = 1, G_AutoYYGroup = 1, G_AutoYYHorn = 1;

inline int G_AttackCamp = 0;                       // the camp attack mode
inline int G_TASK_CD = 0;

inline constexpr int G_DANGER_HP = 20;             // percent of life at which the player counts as in danger
inline constexpr int G_SELF_MOVE_BASE = 615;       // ms between two pick-ups of the player
inline constexpr int G_FOLLOWER_MOVE_BASE = 420;   // speed of followers
inline constexpr int G_AVATAR_NPC_SCALE = 10000;   // in 1/10000
inline constexpr int G_ITEM_TIPS_SIE = 20;         // font size of skill and attribute tips

using Const::TILE_CENTER_WIDTH, Const::TILE_CENTER_HEIGHT;

namespace GlobalDef {

void mirror(std::string_view key, const Value& value);   // a setting into its switch, where it has one

}  // namespace GlobalDef
