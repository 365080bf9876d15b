// Whether a system can grow now with what the player has. Pages, red dots and the hints at growing stronger share these answers.
//
// None of them changes anything. A "check..." answers for a whole system and says no while that is closed. The others answer for
// one place, weapon or beast of it, for the dots and buttons of its page, and do not ask whether the system is open.
#pragma once
#include "core/value.h"

namespace GuideManager {

// ---- strengthening.cpp: equipment, and the powers of the elements 1 to 4
bool checkDuanZao();
bool checkFeiShengStrong();
bool checkZhuanShengQH();
bool checkYuanSuQiangHua(int element);
bool checkFuMoYuanSu(int element);
bool checkYuanSuShenTong(int element);

// ---- levels.cpp: levels that are paid in currencies, experience or points
bool checkPlayerCanUp(int pills);                  // 0: the bag has none
bool checkHeroCanUp(int steps);                    // the pet, by money alone; 0: the money is short of one
bool checkShenLu(int furnace, int steps = 1, bool noActivation = false);   // 1 xuanbing, 2 xueyu, 3 lingbao
bool checkFumpUp(int steps = 1);
bool checkShenTong();
bool checkYuanShen();
bool checkFeisheng();
bool checkXianBan();
bool checkAchievement();                           // the medal
bool canRaiseHonour();                             // or activate it
int findXiuLianRoad();                             // 0 none, 1 by pills, 2 by spirit

// ---- exchanges.cpp: what can be bought or claimed today
bool canBuyXianLi();
bool canBuyXiuWei();                               // the cultivation that ascension takes
bool hasHonourToGain();                            // honour is active, and it or the huayu tier has a next level
bool canBuyHonour();
bool canBuySocketStone();
Value donationTermsOfToday(const Value& tier);     // of a row of GameFeiShengJuanXian: "score", "cost_num" and "cost_value"
bool canClaimDonation(int tier);                   // of ascension equipment, 1 to 3
bool isDonationClaimed(int tier);

// ---- tiers.cpp: the five transformations, holy soul and rebirth; what they and honour wear
bool checkHuaShenLevelUp();
bool checkHuaJieLevelUp();
bool checkHuaShengLevelUp();
bool checkHuaMoLevelUp();
bool checkHuaYuLevelUp();
bool checkShengHunLevel();
bool checkZhuanShengLevel();

bool checkHuaShenUseItem();
bool checkHuaJieExp();
bool checkHuaShengExp();
bool checkShengHunExchange();
bool checkZhuanShengDH();

bool checkHuaShenWear();
bool checkHuaJieWear();
bool checkHuaShengWear();
bool checkHuaMoWear();
bool checkHuaYuWear();
bool checkRongYuSSEquip();
bool checkShengHunEquip();
// For the containers of these seven (ItemConst::huashenEquipIndex ...). Slots count from 0, also those of huamo.
bool mayWear(int container, const Value& itemRow);
Value findBetterPiece(int container, int slot);    // the bag's best one that may be worn there and beats what is; else nothing

// ---- places.cpp, tumo.cpp: systems that rise place by place; places count from 0
bool checkPanGu();
bool checkKaiTian();
bool checkPanGuJingLian();
bool checkJingLianTuMo();
bool checkRongYuZaiBian();
bool checkShenJieZaiBian();
bool checkShouHuZaiBian();
bool checkFeiShengZaiBian();
bool checkTuMoZaiBian();
bool checkYuanSuShengQi(int kind = 1);             // 1 awakening, 2 casting
bool canRaisePanGu(int place);
bool canRaiseKaiTian(int place);
bool canRefinePanGu(int place);
bool canActivateZaiBian(int type);                 // 1 honour, 2 rings, 3 guardians, 4 ascension, 5 demon-slayer
bool canRaiseZaiBian(int type, int place);
bool canRaiseShengQi(int kind, int place);         // or activate it

// ---- elements.cpp: the element chapter, its hidden weapons 1 to 6 and its gems
bool checkYuanSuActive();
bool checkYuanSuTask();
bool checkYuanSuLevelUp();
bool checkIsMaxYuanSu();
bool checkYuanSuDuiHuan();
bool checkYuanSuAnQiActive();
bool checkYuanSuAnQiLevel();
bool checkYuanSuAnQiSkill();
bool checkYuanSuGem();
inline constexpr int gemMineEmpty = 0, gemMineHolds = 1, gemMineFull = 2;
int checkYuansuGemMine();
bool checkYuansuGemMiShu();
bool canRaiseYuanSu(int element);
bool canActivateAnQi(int weapon);
bool canRaiseAnQi(int weapon);
bool canRaiseAnQiSkill(int weapon);
bool canOpenYuanSuSocket(int place, int socket);   // a closed one, from 1

// ---- treasures.cpp: magic treasures and divine swords 1 to 7, formations 1 to 5, wings
enum Step { noStep, activationStep, levelStep, skillStep };
Step findFaBaoStep(int type);
Step findShenJianStep(int type);
Step findZhenFaStep(int type);
bool bearsWingSkills();                            // the wing is high enough for skills
bool haveWingSkillsCome();                         // by the server's day
bool canRaiseWingSkill(int number);                // 1 to 8
int findWingSkill();                               // the first of them, 0 for none or before the wing has skills
bool canActivateYuanSuWing();

// ---- awakening.cpp: appearances, the XuMi bag, awakening and its runes
bool checkHuanHuaLevel();
bool checkIsCanHuanHua();
bool checkEquipHuanHuaById(const Value& skin);     // whether or not its system is open
bool checkXuMiBagActive();
bool checkJueXingLevelUp();
bool checkJueXingSkillLevelUp();
bool checkFuWenIsOpen(int skillSlot, int runeSlot);    // the skill's "pos" less 1; 1 to 3
bool checkFuWenWear();
bool canRaiseJueXing(int awakening);               // 1 or 2
bool hasBetterFuWen(const Value& skill, int runeSlot); // the rune bag has one for that slot of the skill, be it open or not

}  // namespace GuideManager
