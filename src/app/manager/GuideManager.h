// The guide for new players and the hints at growing stronger.
#pragma once
#include "app/manager/guide/growth.h"
#include "core/value.h"

namespace GuideManager {

void initGuide();
void triggerGuildByType(int type, const Value& event = {});    // a guide_type_ of Const
void showArrowById(const Value& arrow);
void showBossArrowById(const Value& arrow);
void checkAuToComPoseDan(bool noPrompt = false);               // offers to compose level pills
void checkCanStronger();                           // all hints anew
void checkStrongMuBiao(const Value& event);        // {msg = {intValue = 1: a pack for activeness waits}}
void refreshCardLeftNums(int left);                // draws of divine cards

}  // namespace GuideManager
