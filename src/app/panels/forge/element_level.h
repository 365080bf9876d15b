// The equipment of an element is strengthened from a level of that element on.
#pragma once
#include "app/ui/window.h"

// Elements count from 1: wind, fire, ice, thunder. Tells the player when the level is short.
inline bool checkElementLevel(int element) {
    constexpr int kNeeded = 30;
    if (net().getYuanSuLevelByIndex(element) >= kNeeded) return true;
    net().showErrTxt(formatText(LangConst["yuansu_fomu"][element].str(), {kNeeded}));
    return false;
}
