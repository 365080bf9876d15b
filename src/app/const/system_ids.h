// The systems that the code asks for, by the ids of their rows in SysOpens.json.
#pragma once

namespace SystemId {

// The ids are char arrays, so == between two of them compares addresses; compare through
// std::string_view or std::string. Some names, such as kGuard and kAscension, also exist in
// EquipType as int numbers, so keep the namespace in front when both headers are in use.
inline constexpr char kBag[] = "so_1012";                       // 背包
inline constexpr char kAuction[] = "so_1048";                   // 拍卖
inline constexpr char kStore[] = "so_1054";                     // 仓库
inline constexpr char kCompose[] = "so_1020";                   // 合成
inline constexpr char kSplit[] = "so_1040";                     // 分解
inline constexpr char kInsurance[] = "so_1070";                 // 装备投保
inline constexpr char kXuMiBag[] = "so_1180";                   // 须弥背包

// The numbers do not ascend within a group: so_1060 stands before so_1032. Search the whole list
// for an id before adding one, since the compiler accepts two names for the same string.
inline constexpr char kRole[] = "so_1060";                      // 角色
inline constexpr char kLevel[] = "so_1032";                     // 等级
inline constexpr char kFairy[] = "so_1034";                     // 仙班
inline constexpr char kGuard[] = "so_1033";                     // 守护
inline constexpr char kWeaponSpirit[] = "so_1028";              // 器灵
// The three grades follow the general id so_1028, so grade n has the number 1028 + n: grade 2 is
// so_1030.
inline constexpr char kWeaponSpirit1[] = "so_1029";             // 初阶器灵
inline constexpr char kWeaponSpirit2[] = "so_1030";             // 中阶器灵
inline constexpr char kWeaponSpirit3[] = "so_1031";             // 高阶器灵
inline constexpr char kCultivation[] = "so_1052";               // 修炼
inline constexpr char kAscension[] = "so_1057";                 // 飞升
inline constexpr char kDivineArtefact[] = "so_1058";            // 神器
inline constexpr char kAppearance[] = "so_1182";                // 装备幻化

inline constexpr char kDemonSlayerRefining[] = "so_363";        // 屠魔精炼
inline constexpr char kPrimalSpirit[] = "so_1051";              // 元神
inline constexpr char kPrimalSpiritTrial[] = "so_366";          // 元神挑战

inline constexpr char kHosting[] = "so_1056";                   // 离线托管
inline constexpr char kSweep[] = "so_364";                      // 首领扫荡
// Not the same as kHosting: hanging up offline is so_239 and hosting offline so_1056, two rows, so
// asking for one tells nothing of the other.
inline constexpr char kOfflineHangUp[] = "so_239";              // 离线挂机
inline constexpr char kStrategy[] = "so_5000";                  // 攻略
inline constexpr char kSoulBeast[] = "so_1196";                 // 魂兽

inline constexpr char kSkills[] = "so_1013";                    // 技能
inline constexpr char kMastery[] = "so_1174";                   // 职业专精
// EquipType has a kCombo and a kDragonPearl too, the numbers 23 and 26 of equipment rows; the ones
// here are ids of systems, and the two kinds cannot stand in for each other.
inline constexpr char kCombo[] = "so_1183";                     // 连击
inline constexpr char kStarCore[] = "so_1188";                  // 星核
inline constexpr char kWheel[] = "so_1191";                     // 轮盘
inline constexpr char kDragonPearl[] = "so_1195";               // 龙珠
inline constexpr char kDivineSkill[] = "so_1197";               // 神技
inline constexpr char kPhantomForm[] = "so_1198";               // 幻形

inline constexpr char kForge[] = "so_1016";                     // 铸造
inline constexpr char kStrengthening[] = "so_1039";             // 强化
// The suffix belongs to the id. so_1039, so_1039_a and so_1039_b name three different rows, so
// code that cuts an id at its second underscore would end up at plain strengthening.
inline constexpr char kAscensionStrengthening[] = "so_1039_a";  // 飞升强化
// Splitting ascension equipment hangs on the number of strengthening, not on so_1040, the id of
// kSplit.
inline constexpr char kAscensionSplit[] = "so_1039_b";          // 飞升装备分解
inline constexpr char kSoulInfusion[] = "so_1041";              // 注灵
inline constexpr char kGems[] = "so_1021";                      // 宝石
inline constexpr char kConsecration[] = "so_1043";              // 开光
inline constexpr char kEnchanting[] = "so_1044";                // 附魔

inline constexpr char kPets[] = "so_1027";                      // 宠物
// Beasts have the number of pets with the letter d, though no a, b or c is listed here; a letter
// does not count the entries.
inline constexpr char kBeasts[] = "so_1027_d";                  // 异兽
inline constexpr char kKun[] = "so_367";                        // 鲲吞
inline constexpr char kCurseBlade[] = "so_1178";                // 咒刃
inline constexpr char kElementPet[] = "so_355";                 // 元素宠物
inline constexpr char kFurnace[] = "so_1036";                   // 玄兵

inline constexpr char kWing[] = "so_1017";                      // 翅膀
// The element versions stand beside the systems they vary but have numbers of their own: wings are
// so_1017 and element wings so_354, so the one id cannot be derived from the other.
inline constexpr char kElementWing[] = "so_354";                // 元素翅膀
inline constexpr char kSubduing[] = "so_1015";                  // 伏魔
inline constexpr char kMagicTreasure[] = "so_1015_a";           // 法宝
inline constexpr char kFormation[] = "so_1015_b";               // 阵法
inline constexpr char kDivineSword[] = "so_1015_c";             // 神剑
inline constexpr char kPowers[] = "so_1035";                    // 神通
inline constexpr char kElementSubduing[] = "so_351";            // 元素伏魔
inline constexpr char kElementPowers[] = "so_352";              // 元素神通

inline constexpr char kGuildBoss[] = "so_4002";                 // 帮会首领
inline constexpr char kAchievement[] = "so_1022";               // 成就
inline constexpr char kRings[] = "so_1049";                     // 神戒
// No underscore before the letter here, unlike so_1015_a. The spelling is part of the id, so
// so_1049_a would be a different key.
inline constexpr char kRingRefining[] = "so_1049a";             // 神戒精炼
inline constexpr char kHonour[] = "so_1019";                    // 荣誉
// Here a digit is appended to so_1019 instead of a letter. A test for ids that begin with so_1019
// would match honour, its level and its ornament alike; compare the whole id.
inline constexpr char kHonourLevel[] = "so_10191";              // 荣誉等级
inline constexpr char kHonourOrnament[] = "so_10192";           // 荣誉神饰

inline constexpr char kCards[] = "so_116";                      // 神卡
inline constexpr char kPangu[] = "so_117";                      // 盘古
inline constexpr char kKaitian[] = "so_1170";                   // 开天
inline constexpr char kPanguRefining[] = "so_1189";             // 盘古精炼
inline constexpr char kSoulHunt[] = "so_1171";                  // 猎魂
// Easily confused with kSoulHunt, as the Chinese labels mean nearly the same; the ids so_1171 and
// so_361 keep them apart.
inline constexpr char kBeastSoulHunt[] = "so_361";              // 狩魂

inline constexpr char kTransformation[] = "so_1173";            // 化身
// The letters a to d stand for ring, demon, birth and honour, added to the number of
// kTransformation without an underscore.
inline constexpr char kRingTransformation[] = "so_1173a";       // 化戒
inline constexpr char kDemonTransformation[] = "so_1173b";      // 化魔
inline constexpr char kBirthTransformation[] = "so_1173c";      // 化生
inline constexpr char kHonourTransformation[] = "so_1173d";     // 化誉

// The label is the bare word for calamity while the four below name their subject; only the
// constant says honour. Its id is also the stem of kCalamityField, so_368_a.
inline constexpr char kHonourCalamity[] = "so_368";             // 灾变
inline constexpr char kRingCalamity[] = "so_369";               // 神戒灾变
inline constexpr char kGuardCalamity[] = "so_370";              // 守护灾变
inline constexpr char kAscensionCalamity[] = "so_1175";         // 飞升灾变
inline constexpr char kDemonSlayerCalamity[] = "so_1179";       // 屠魔灾变

inline constexpr char kAwakening[] = "so_1193";                 // 觉醒
inline constexpr char kElements[] = "so_348";                   // 元素
inline constexpr char kHiddenWeapon[] = "so_356";               // 暗器
inline constexpr char kHolySoul[] = "so_359";                   // 圣魂
inline constexpr char kRebirth[] = "so_362";                    // 转生
inline constexpr char kRebirthGear[] = "so_362_a";              // 转生强化
inline constexpr char kFlyingSword[] = "so_371";                // 飞剑
// Demon form is so_1184; kDemonTransformation, so_1173b, is a different row despite the close
// name.
inline constexpr char kDemonForm[] = "so_1184";                 // 入魔
inline constexpr char kSixPaths[] = "so_1185";                  // 六道
inline constexpr char kElementGems[] = "so_358";                // 元素宝石

inline constexpr char kHolyArtefact[] = "so_1176";              // 圣器
inline constexpr char kHolyCasting[] = "so_1177";               // 圣器神铸
inline constexpr char kThreeSouls[] = "so_1181";                // 三魂七魄
inline constexpr char kDivineBeast[] = "so_1190";               // 神兽
inline constexpr char kRareTreasures[] = "so_1192";             // 稀世珍藏
// kRebirth and kReincarnation are near synonyms with separate ids, so_362 and so_1194, just as
// EquipType keeps them apart as 21 and 25.
inline constexpr char kReincarnation[] = "so_1194";             // 转世
inline constexpr char kConstellation[] = "so_1199";             // 星宿

inline constexpr char kBosses[] = "so_403";                     // 首领
inline constexpr char kBounty[] = "so_111";                     // BOSS悬赏
inline constexpr char kWelfare[] = "so_201";                    // 福利
inline constexpr char kDaily[] = "so_202";                      // 日常
inline constexpr char kWeek[] = "so_231";                       // 每周必做
inline constexpr char kCalendar[] = "so_1050";                  // 活动日历
inline constexpr char kTower[] = "so_108";                      // 诸天魔塔
inline constexpr char kMoneyTree[] = "so_114";                  // 摇钱树

inline constexpr char kCrossServer[] = "so_107";                // 跨服争霸
// Same label as kCrossServer above, but another row: so_109 against so_107. The label cannot
// decide which one is wanted, so go by the id.
inline constexpr char kCrossServerContest[] = "so_109";         // 跨服争霸
inline constexpr char kHolyDomain[] = "so_335";                 // 远古圣域
inline constexpr char kRealmContest[] = "so_105";               // 仙域争霸
inline constexpr char kRealmContestEve[] = "so_106";            // 仙域争霸备战
inline constexpr char kRealmContestFinal[] = "so_110";          // 仙域争霸决战
inline constexpr char kCrossEscort[] = "so_336";                // 跨服运送
inline constexpr char kCrossEscortEvening[] = "so_337";         // 跨服押镖晚场
inline constexpr char kLeague[] = "so_346";                     // 跨服联赛

// A place has an id apart from the system it is named after: kHolySoul is so_359 and its field
// so_360, kSixPaths so_1185 and its map so_1186.
inline constexpr char kHolySoulField[] = "so_360";              // 圣魂战场
inline constexpr char kCalamityField[] = "so_368_a";            // 灾变战场
inline constexpr char kSixPathsMap[] = "so_1186";               // 六道轮回
inline constexpr char kHonourMap[] = "so_344";                  // 荣誉秘境
inline constexpr char kAscensionMap[] = "so_345";               // 飞升秘境

inline constexpr char kFirstRechargeGift[] = "so_211";          // 首充豪礼
inline constexpr char kFirstRecharge[] = "so_208";              // 首充
inline constexpr char kFirstRechargeMore[] = "so_222";          // 福利加量
inline constexpr char kDailyRecharge[] = "so_221";              // 每日充值
inline constexpr char kOpeningEvents[] = "so_206";              // 开服活动
inline constexpr char kSuperValue[] = "so_212";                 // 超值特惠

inline constexpr char kInvestment[] = "so_209";                 // 投资计划
inline constexpr char kSuperInvestment[] = "so_214";            // 超级投资
inline constexpr char kInvestmentRelay[] = "so_224";            // 投资接力
inline constexpr char kHuntCarnival[] = "so_226";               // 寻宝狂欢
inline constexpr char kFineHunt[] = "so_228";                   // 极品寻宝
inline constexpr char kFreeFashion[] = "so_227";                // 免费时装
inline constexpr char kHighRebate[] = "so_236";                 // 高倍返利
inline constexpr char kTreasureBowl[] = "so_249";               // 聚宝盆

inline constexpr char kSupremePack[] = "so_245";                // 至尊礼包
inline constexpr char kSupremeGift[] = "so_246";                // 至尊豪礼
// This pair and the next two each share one label. The suffixed name is the second of this pair,
// so_225, but the first of the others: so_218 and so_240 are the Monday ones.
inline constexpr char kWorkWelfare[] = "so_215";                // 开工福利
inline constexpr char kWorkWelfareOpening[] = "so_225";         // 开工福利
inline constexpr char kSundayWelfareMonday[] = "so_218";        // 周日福利
inline constexpr char kSundayWelfare[] = "so_219";              // 周日福利
inline constexpr char kWeekCardMonday[] = "so_240";             // 活跃周卡
inline constexpr char kWeekCard[] = "so_241";                   // 活跃周卡

inline constexpr char kSwordPower[] = "so_261";                 // 御剑之力
inline constexpr char kAncientBeasts[] = "so_262";              // 远古异兽
inline constexpr char kLimitedTasks[] = "so_319";               // 限时任务
inline constexpr char kDivineWeapon[] = "so_118";               // 神兵铸造
inline constexpr char kSupremePass[] = "so_244";                // 至尊通行证
inline constexpr char kQuestionnaire[] = "so_230";              // 问卷调查
inline constexpr char kElementAscent[] = "so_349";              // 直升元素
inline constexpr char kElementAssistant[] = "so_350";           // 元素助手

inline constexpr char kMysteryPack[] = "so_247";                // 神秘礼包
inline constexpr char kSuperVip[] = "so_115";                   // 超级VIP
inline constexpr char kChannelWelfare[] = "so_357";             // 渠道福利
inline constexpr char kZodiacGate[] = "so_223";                 // 生肖守护

inline constexpr char kBeastArcana[] = "so_248";                // 神兽奥义
inline constexpr char kPetLuck[] = "so_258";                    // 宠物幸运
inline constexpr char kExclusiveBlessing[] = "so_259";          // 专属祝福
inline constexpr char kTreasurePrivilege[] = "so_260";          // 珍宝特权
inline constexpr char kSupremePower[] = "so_263";               // 至尊之力
// kCurseBlade, so_1178, is a different system from this one, so_264.
inline constexpr char kCurseWeapon[] = "so_264";                // 诅咒幻武
inline constexpr char kLuckArrives[] = "so_266";                // 幸运来到

}  // namespace SystemId
