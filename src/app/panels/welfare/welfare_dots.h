// After one of the welfare flags has changed: the dots of the hall's HUD button and of its tabs.
#pragma once
#include "app/manager/red_dots/checks.h"

inline void checkWelfareDots() {
    RedNodeManager::checkFuLi();
    RedNodeManager::checkPanelFuli();
    RedNodeManager::initOffline();
}
