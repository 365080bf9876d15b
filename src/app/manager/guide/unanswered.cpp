// The growth questions that are not worked out yet: each says no, so its red dot and its hint stay away.
#include "app/manager/guide/growth.h"

namespace GuideManager {

// The arguments have no names because the answer does not depend on them. To a caller this false
// looks the same as a condition that was tested and not met.
bool checkShenLu(int, int, bool) { return false; }
bool checkFumpUp(int) { return false; }
bool checkShenTong() { return false; }
bool checkHuaShenLevelUp() { return false; }
bool checkHuaShenWear() { return false; }
bool checkHuaShenUseItem() { return false; }
bool checkHuaJieLevelUp() { return false; }
bool checkHuaJieWear() { return false; }
bool checkHuaJieExp() { return false; }
bool checkHuaShengLevelUp() { return false; }
bool checkHuaShengWear() { return false; }
bool checkHuaShengExp() { return false; }
bool checkHuaMoLevelUp() { return false; }
bool checkHuaMoWear() { return false; }
bool checkHuaYuLevelUp() { return false; }
bool checkHuaYuWear() { return false; }
bool checkPanGu() { return false; }
bool checkPanGuJingLian() { return false; }
bool checkKaiTian() { return false; }
bool checkRongYuZaiBian() { return false; }
bool checkShenJieZaiBian() { return false; }
bool checkShouHuZaiBian() { return false; }
bool checkFeiShengZaiBian() { return false; }
bool checkTuMoZaiBian() { return false; }
bool checkRongYuSSEquip() { return false; }
bool checkYuanSuActive() { return false; }
bool checkYuanSuTask() { return false; }
bool checkYuanSuLevelUp() { return false; }
bool checkYuanSuDuiHuan() { return false; }
bool checkYuanSuAnQiActive() { return false; }
bool checkYuanSuAnQiLevel() { return false; }
bool checkYuanSuAnQiSkill() { return false; }
bool checkShengHunEquip() { return false; }
bool checkShengHunLevel() { return false; }
bool checkShengHunExchange() { return false; }
bool checkZhuanShengLevel() { return false; }
bool checkZhuanShengDH() { return false; }
bool checkYuanSuShengQi(int) { return false; }
bool checkYuanSuGem() { return false; }
// Answers with a number, where 0 stands for nothing, as in findWingSkill().
int checkYuansuGemMine() { return 0; }
bool checkYuansuGemMiShu() { return false; }
bool checkXuMiBagActive() { return false; }
bool checkJueXingLevelUp() { return false; }
bool checkJueXingSkillLevelUp() { return false; }
bool checkFuWenWear() { return false; }
// The one function here that can say yes. The first entry of the condition is its kind and the
// second the argument for checkPlayerCanUp(). Any other kind than levelPlayerCanUp gives false
// before the second entry is read.
bool getCheckResult(const Value& condition) { return condition[1] == levelPlayerCanUp && checkPlayerCanUp(condition[2].i()); }
// An empty Found means that nothing was found; this one and the next two give it for both values
// of their flags.
Found checkStrongFaBao(bool, bool) { return {}; }
Found checkStrongZhenfa(bool, bool) { return {}; }
Found checkStrongShenJian(bool, bool) { return {}; }
bool checkStrongBuyRongYu(bool, bool) { return false; }
bool checkStrongRongYuLevelUp(bool, bool) { return false; }
bool checkStrongWingSkill(bool) { return false; }
bool checkStrongYuanSuWing(bool) { return false; }
bool checkStrongOpenStone(bool) { return false; }
// Takes the event and changes nothing, so it can be called at any time.
void handleShopRefresh(const Value&) {}
bool checkStrongSign(bool) { return false; }
bool checkStrongZhaoHui(bool) { return false; }
bool checkStrongFeiSheng(bool) { return false; }
bool checkStrongFeiJian(bool) { return false; }
bool checkStrongYiShou(bool) { return false; }
// This one and the two below return nothing, so a caller cannot learn from them whether there was
// something to do.
void checkStrongCardWear(bool) {}
void checkStrongHBFL(bool) {}
void checkStrongWeekTask(bool, bool) {}

}  // namespace GuideManager
