#include "app/manager/GuideManager.h"

namespace GuideManager {

void initGuide() {}
void triggerGuildByType(int, const Value&) {}
void showArrowById(const Value&) {}
void showBossArrowById(const Value& arrow) { showArrowById(arrow); }
void checkCanStronger() {}
bool checkStrongWingSkill() { return false; }
bool checkStrongYuanSuWing() { return false; }
bool checkStrongSign() { return false; }
bool checkStrongZhaoHui() { return false; }
bool checkStrongFaBao() { return false; }
void refreshCardLeftNums(int) {}

}  // namespace GuideManager
