// The guide for new players, and the hints at growing stronger (guide/hints.h) with the questions behind them (guide/growth.h).
//
// A step of the guide is a row of GameGuide. When something of its trigger types happens, it is tested, and runs its actions: most
// show an arrow, a row of GameGuideArrow, which Panel_guide draws.
//
//     minLv, maxLv         of the player
//     trigger              [[type, parameter] ...], the guide_type_ constants; without it the row only serves arrows as a condition
//     checkGroup           "34:1,5:Panel_role_level#1;2:T10101301#1": ";" is or, "," is and (guide/conditions.cpp)
//     doThing              "1:kaLevelArrow1;8:1" (guide/actions.cpp)
//     isContinued          it is also tested every second
#pragma once
#include "app/manager/guide/growth.h"
#include "app/manager/guide/hints.h"

namespace GuideManager {

void init();                                       // as new, for the next login
void initGuide();                                  // with the login record: it begins to listen
void dispose();

// ---- Steps and arrows
void skipSteps();                                  // of this login; arrows that windows ask for still show
void triggerGuildByType(int type, const Value& event = {});
bool checkGuideById(const Value& step, const Value& event = {});
inline constexpr int levelPlayerCanUp = 34, levelHeroCanUp = 35;       // checks: by so many levels
bool getCheckResult(const Value& check, const Value& step = {});       // [type, parameter]
void doAction(const Value& step);                  // those of its "cmd"
void showArrowById(const Value& arrow);
inline void showBossArrowById(const Value& arrow) { showArrowById(arrow); }

// ---- The offer to compose level pills, for players who have asked for it
void checkAuToComPoseDan(bool noPrompt = false);   // counts the material anew
void checkPromptComPose();

// ---- The countdown to the next refined card. A list is the body of S_2159_KapailianhuaResp
void refreshCardData(const Value& event);          // {msg = a list, result}
void refreshCardLeftNums(int left);                // extractions
void checkIsHaveOverCard();
void removeAndRestart(int slot, const Value& list);    // after an extraction

}  // namespace GuideManager
