// The checks behind the red dots, family by family; each heading names its file.
//
// A check finds out anew whether something can be done, shows or clears the dots of its keys, and answers whether it is red. One
// that sums up others stops at the first red one, so the dots of the later ones stay as they were; that is why a window runs all
// of its own when it opens. Those marked "asks" draw nothing: windows use them for their own buttons.
#pragma once
#include "core/value.h"

namespace RedNodeManager {

void resetChecks();                                // forgets what the checks keep between runs

void handleAttrChange(const Value& event);         // {msg = player value -> {newValue, oldValue}}

// ---- switch_button.cpp: the sum of all systems, the mall
void checkQH();
bool checkShop(const Value& event = {});           // without an event it clears the shop's dots
void handleShopRefresh(const Value& event = {});

// ---- forging.cpp: the forging window, gems, the three souls
bool checkDuanZao();
bool checkDuanZaoTab1();                           // the equipment's tabs
bool checkDuanZaoTab2();                           // those of the elements
void checkZuanZaoButtons();
bool checkQiangHua();
bool checkYuanSuQiangHua(int element);
bool checkYuanSuRongLian();
bool checkLiuDaoRongLian();
bool checkLiuDaoQH();
bool checkZhuanShengQH();
bool checkZhuLing();
bool checkFSQingHua();
bool checkKaiGuang();
bool checkEquipFuMo();
bool checkGem();
bool checkSHQP();
bool getIsSHQPShowRed(int place);                  // asks

// ---- character.cpp: the portrait and the character's window, demon subduing, the wardrobe
bool checkHead();
void checkRoleButtons();
bool checkPlayerLevel();
bool checkXianBan();
bool checkTuMoJingLian();
bool checkXiuLian();
bool checkFeiSheng();
bool checkHuanHua();
bool checkYuanShen();
bool checkQiLing();
bool checkQiLingByType(int type);                  // asks
bool checkQiLingById(const Value& recipe);         // asks
bool checkMainFuMo();
void checkFuMoBase();
void updateFuMoForce();
bool checkFuMo();
bool checkShenTong();
bool checkFuMoYuanSu();
bool checkFashionRed();
bool checkFashionJLById(const Value& id);          // asks
bool checkTitleJLById(const Value& id);            // asks

// ---- artefacts.cpp: the five divine artefacts, by their containers; magic treasures; the divine furnace
bool checkShenQi();
bool checkShenQiLevelUp();                         // these ask
bool checkShenQiLevelUpByType(int container);
bool checkShenQiWearEquip();
bool checkShenQiWearEquipByType(int container);
bool checkShenQiJiHuo();
bool checkShenQiJiHuoByType(int container);
bool checkIsOpenByType(int container);             // activated, and its day and level have come
bool checkIsHeightEquipByPlace(int lowest, int highest, int place, int wornLevel);
bool checkShenQiLevel(int index);                  // the player's level allows artefact 1 to 5
void setShenQiNeedEquipLevel();                    // notes anew what each takes and wears
void handleShenQiLevelUp(int container);
bool checkFaBao();
bool checkFaBaoTab();
bool checkZhenFaTab();
bool checkShenJianTab();
void checkSpecail();
bool checkShenLu();
void checkShenLuPanel();

// ---- realms.cpp: the transformations, honour, the stage upgrades
bool checkMainHuaShen();
void handleHuaShenBaseOpen();
bool checkHuaShen();
bool checkHuaJie();
bool checkHuaSheng();
bool checkHuaMo();
bool checkHuaYu();
bool checkWM();                                    // answers only for buying and levelling
bool checkRYJingLian();                            // asks
void initBagJingLianExp();
double getBagRYJingLianExp();
bool checkMainZaiBian();

// ---- elements.cpp: the element chapter, flying swords, Pangu
bool checkYuanSu();
void handleOpenYuanSuBase();
bool checkRuMo();
bool checkYuanSuZhuanSheng();
bool checkYuanSuShengHun();
bool checkYuanSuAnQi();
bool checkYuanSuLevel();
bool checkYuanSuShenTong();
bool checkYuanSuFeiJian();
bool checkFeiJianJiHuo();                          // asks
bool checkFeijianHHLevelUp(const Value& skin = {});    // asks
bool checkYuanSuGem();
bool checkYuanSuGemXiangQian();
bool checkYuanSuGemBag();
void handleOpenYuanSuGemBase();
void checkYuanSuGemAllState();
bool checkMainYSSQ();
bool checkMainPanGu();
bool checkPanGu();
bool checkPanGuJingLian();
bool checkKaiTian();
void handleOpenPanGuBase();

// ---- souls.cpp: soul hunting, beast souls, awakening
bool checkLieHun();
bool checkLieHunLevelUp();                         // asks
bool checkLieHunOpenIndex();                       // asks
bool checkShouHun();
bool checkShouHunActive();                         // asks
bool checkShouHunLevelUp();                        // asks
bool checkShouHunOpenIndex();                      // asks
bool checkMainJueXing();

// ---- skills.cpp: skills, wings, and the systems that rise by single steps
bool checkMainSkill();
bool checkSkill();                                 // these ask
bool checkZhuanJing();
bool checkLianJi();
bool checkXingHe();
bool checkLunPan();
bool checkShenJi();
bool checkShenShou();
bool checkZhuanshi();
bool checkXingXiu();
bool checkShenShouMain();                          // these draw
bool checkZhuanShiMain();
bool checkXingXiuMain();
bool checkXszcSysRed();
bool checkMainWing();
void checkWingPanel();
bool checkWing();
bool checkYuanSuWing();
bool checkWingSkill();
bool checkWingSkillZhiHuan();

// ---- pets.cpp
bool checkPetMainPoint();
bool checkPetRedPoint();
bool checkPetYuanSuRedPoint();
bool CheckPetHuanChongPoint();
bool checkPetKunPoint();
bool checkPetYiShouRedPoint();
bool checkZuZhouHuanWu();
bool checkPetYiShouLevevUp(const Value& kind = {});    // asks
bool checkPetYiShouHHLevelUp(const Value& skin = {});  // asks

// ---- cards.cpp
bool checkMainCardBtn();
void handleCardOpend();
bool checkCard(bool noNotify = false);
struct CardToCompose {
    bool found = false;
    int quality = 1;
    operator bool() const { return found; }
};
CardToCompose checkCardComPose();
bool checkCardShop();
Value getFusionCards();                            // the exchanges that can be paid: group -> id -> row
void refreshCardData();                            // moves the exchange's dot to its tab of the day

// ---- bag.cpp: the bag, rings, splitting
bool checkBag();
void openBagCheck();
bool checkBagFull();                               // asks
bool checkXuMiBag();
bool checkShenQiZP();
bool dumpBag(int mode = 1);                        // 1 the rings, 2 what can be split
bool checkRing(const Value& row);                  // asks: its place is empty
bool checkRingJingLian(const Value& experience);
Value getBagRingJingLianExp();                     // of paralysis, revival and protection rings
bool checkSplit(const Value& groups);              // group -> true
bool checkCanSplit(const Value& row);              // asks
void initEquipCountByType();                       // counts the bag's equipment by level and place
void refreshItemCount(const Value& itemId);        // it came or went

// ---- composing.cpp: what can be composed, and what can be handed in for red packets
bool checkFusion();
Value getFusionState();                            // product -> true
bool checkIsFusion(const Value& product);          // asks
bool isCanComposeShengHun(const Value& row);       // asks
void initRedBagData();
Value getRedBagData();                             // item id -> the recycle rows that take it
void refreshRedHadData(const Value& itemId);
void refreshRedHadOne(const Value& rowId);
bool checkIsRecycle(const Value& row);             // asks: it can still be handed in
bool getRedBagStatus(const Value& rowId);          // asks: and its parts are in the bag
bool checkRedBagOne(const Value& rowId, const Value& tabs);
struct RedBagTabs {
    Value tabs = Record{};                         // type -> sub-tab -> true
    operator bool() const { return !tabs.empty(); }
};
RedBagTabs checkRedBag();
void handleRecyleChanged(const Value& event);      // {id = an item, or a recycle row}

// ---- social.cpp: guild, friends, mail, achievements
bool checkFamily();
bool checkFamilyJuanXianRed();                     // asks
bool checkFamilyShopRed();                         // asks
bool checkFamilyBoss();                            // asks
bool checkFamilyBagRed();
void setFamliyBagRed(bool red);
void dealmsg913(const Value& event);               // the shop's goods
void dealmsg927(const Value& event);               // how full the storehouse is
bool checkFriend();
bool checkEmailRedPoint();
bool checkAchievement();

// ---- tasks.cpp: tasks of the week, of a limited time and of the treasuries; the strategy guide
bool checkMainWeek(bool noNotify = false);
bool checkWeekTask(bool noNotify = false);
void checkWeekPanelBase();
bool checkCommitEquip();                           // asks
void initWeekTask();
void handleReceiveHY(const Value& event = {});     // {msg = {intValue = 1: a reward for activity waits}}; without it, as it was
void checkXianShiTask(const Value& event = {});
void checkFbjhMainRed();
void checkZzbkMainRed();
void checkShenBingZhu();
void checkMainTiSheng();
bool checkGongLue();
bool checkSysReward();
void handleOpenGongLueBase();

// ---- welfare.cpp: the welfare hall, events and the states of activities
void checkFuLi();
void checkPanelFuli();
void initOffline();
void checkWenJuan();
void setWenJuanCheckState();
void checkTyhdYgysRed();
void checkTyhdYjcfRed();
void checkKfjbpRed();
void checkXBBoxState();
void changeZztxzRed(bool on);                      // the supreme pass
bool checkSmlbRed();
void checkCzthDdqg(const Value& event = {});
void checkKgflRed();
void checkZfdhRed();
void checkZzlbhRed();
void checkVipRed();

// ---- bosses.cpp: bounties, welfare bosses and their sweep
void checkXuanShang();
Value getFuliBossGroup();                          // by tab; tab 10 has none
bool checkFuLiBossRed(int tab, bool needsBuff = false);    // asks
bool checkSaoDangFuLiBossRed(int group);           // asks
bool checkHangUp();

// ---- vip.cpp
bool checkMainVip();
void refreshVipRed();
bool checkVipTeQuan();
bool checkVipFuli();
bool checkVipFuliRed(int level = 0);               // 0: all levels
void setVipRewardStatus(int level, int state);     // 1 can be claimed, 2 was
int getVipRewardStatus(int level);
void setVipBuyStatus(int level, const Value& state, bool looked = false);
Value getVipBuyStatus(int level);

}  // namespace RedNodeManager
