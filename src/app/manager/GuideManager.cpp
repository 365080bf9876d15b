/*
 * Accepts the calls for guides and hints and does nothing with them; showBossArrowById merely
 * forwards to showArrowById.
 */
#include "app/manager/GuideManager.h"

namespace GuideManager {

void initGuide() {}
void triggerGuildByType(int, const Value&) {}
void showArrowById(const Value&) {}
void showBossArrowById(const Value& arrow) { showArrowById(arrow); }
void checkAuToComPoseDan(bool) {}
void checkCanStronger() {}
void checkStrongMuBiao(const Value&) {}
void refreshCardLeftNums(int) {}

}  // namespace GuideManager
