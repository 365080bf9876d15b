// The way to the recharge windows, and what only those can use who went there.
#pragma once
#include <string>

namespace MyUtil {

void showRechargePanel();

// Whether the VIP level (kind 1) or the privilege card (kind 2) is there; else it is offered, and the window closes when the
// player goes for it.
bool checkPrivilege(int kind, int level, const std::string& window = {});

}  // namespace MyUtil
