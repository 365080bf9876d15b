// Whether a system can grow now with what the player has. Pages, red dots and the hints at growing stronger share these answers.
// A predicate changes nothing, and says no while its system is closed.
#pragma once
#include "core/value.h"

namespace GuideManager {

// ---- Strengthening, and the powers of the elements 1 to 4
bool checkDuanZao();
bool checkFeiShengStrong();
bool checkZhuanShengQH();
bool checkYuanSuQiangHua(int element);
bool checkFuMoYuanSu(int element);
bool checkYuanSuShenTong(int element);

// ---- Levels that are paid in currencies or experience
bool checkYuanShen();
bool checkFeisheng();
bool checkAchievement();                           // the medal
bool checkPlayerCanUp(int pills);                  // 0: the bag has none
bool checkXianBan();
bool checkShenLu(int furnace, int steps = 1, bool noActivation = false);
bool checkFumpUp(int steps = 1);
bool checkShenTong();

// ---- The transformations
bool checkHuaShenLevelUp();
bool checkHuaShenWear();
bool checkHuaShenUseItem();
bool checkHuaJieLevelUp();
bool checkHuaJieWear();
bool checkHuaJieExp();
bool checkHuaShengLevelUp();
bool checkHuaShengWear();
bool checkHuaShengExp();
bool checkHuaMoLevelUp();
bool checkHuaMoWear();
bool checkHuaYuLevelUp();
bool checkHuaYuWear();
bool checkHuanHuaLevel();
bool checkIsCanHuanHua();
bool checkEquipHuanHuaById(const Value& skin);     // whether or not its system is open

// ---- Systems that rise place by place
bool checkPanGu();
bool checkPanGuJingLian();
bool checkKaiTian();
bool checkJingLianTuMo();
bool checkRongYuZaiBian();
bool checkShenJieZaiBian();
bool checkShouHuZaiBian();
bool checkFeiShengZaiBian();
bool checkTuMoZaiBian();
bool checkRongYuSSEquip();

// ---- The element chapter
bool checkYuanSuActive();
bool checkYuanSuTask();
bool checkYuanSuLevelUp();
bool checkYuanSuDuiHuan();
bool checkYuanSuAnQiActive();
bool checkYuanSuAnQiLevel();
bool checkYuanSuAnQiSkill();
bool checkShengHunEquip();
bool checkShengHunLevel();
bool checkShengHunExchange();
bool checkZhuanShengLevel();
bool checkZhuanShengDH();
bool checkYuanSuShengQi(int kind = 1);
bool checkYuanSuGem();
int checkYuansuGemMine();                          // 0 empty, 1 holds gems, 2 full
bool checkYuansuGemMiShu();

// ---- Others
bool checkXuMiBagActive();
bool checkJueXingLevelUp();
bool checkJueXingSkillLevelUp();
bool checkFuWenWear();

// A condition of the guide, as its rows write it: [kind, parameters ...].
inline constexpr int levelPlayerCanUp = 34, levelHeroCanUp = 35;       // by so many levels
bool getCheckResult(const Value& condition);

// ---- Hints. Each sets or clears its entry in the list unless "keepList", and announces the list unless "silent".
struct Found {
    bool found = false;
    int type = 1;                                  // the first that can rise
    operator bool() const { return found; }
};
Found checkStrongFaBao(bool silent = false, bool keepList = false);
Found checkStrongZhenfa(bool silent = false, bool keepList = false);
Found checkStrongShenJian(bool silent = false, bool keepList = false);
bool checkStrongBuyXianLi(bool silent = false);
bool checkStrongBuyRongYu(bool silent = false, bool keepList = false);
bool checkStrongRongYuLevelUp(bool silent = false, bool keepList = false);
bool checkStrongWingSkill(bool silent = false);
bool checkStrongYuanSuWing(bool silent = false);
bool checkStrongOpenStone(bool silent = false);
void handleShopRefresh(const Value& event);        // after a purchase in the mall: {have_strone}
bool checkStrongSign(bool silent = false);
bool checkStrongZhaoHui(bool silent = false);
bool checkStrongFeiSheng(bool silent = false);
bool checkStrongFeiJian(bool silent = false);
bool checkStrongYiShou(bool silent = false);
void checkStrongCardWear(bool red);                // these follow a red dot
void checkStrongHBFL(bool red);
void checkStrongWeekTask(bool red, bool silent = false);

}  // namespace GuideManager
