/*
 * Puts values of the last login back to their defaults, leaves the chosen server alone, and passes
 * funnel steps to HttpManager.
 */
#include "app/session.h"

#include "app/manager/HttpManager.h"

namespace game {

void initVar() {
    selectedId.clear();
    mFirstLogin = false;
    isInGame = true;
    timer_enter_bg = timer_enter_fg = time_run_bg = enter_fg_timestamp = 0;
    pingTime = 10;
    isNewExcel = false;
}

void submitPoint(int step) { HttpManager::submitPoint(step); }

}  // namespace game
