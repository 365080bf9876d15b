// The way to the recharge windows.
#pragma once

namespace MyUtil {

void showRechargePanel();

}  // namespace MyUtil
