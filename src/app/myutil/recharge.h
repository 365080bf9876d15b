// The way to the recharge window.
#pragma once

namespace MyUtil {

void showRechargePanel();

}  // namespace MyUtil
