// The new server's advantage: half an hour that the top of the HUD counts down. The gift of one VIP level starts it.
#pragma once
#include "app/net/NetClient.h"

inline constexpr int kAdvantageVipLevel = 2;

inline void startNewServerAdvantage() {
    constexpr double kSeconds = 1800;
    net().sendSaveSetInfo(Const::net_set_auto_zzfl, net().getServerTimeSecond() + kSeconds);
}
