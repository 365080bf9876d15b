// Bounties, the red-packet boss, lucky drops and other plays of the day.
#pragma once
#include <string>

#include "core/value.h"

struct PlayState {
    Value xuanshangInfo = Record{};                // the bounties as the server told them: groupList, bossList
    bool mXuanShangEnd = false;                    // there are none any more
    bool isBossRedPoint = false;                   // a bounty's reward waits
    std::string mHongBaoBoss;                      // the monster that carries the red packets
    Value luckyLootInfo = List{};                  // {strValue = kind, intValue = count}; "svip" kinds are those of super VIPs
    Value _shiefInfo = Record{};                   // the thief and its frogs, as told
    double mKfLsJieDuanTime = 0;                   // end of the league's stage, server ms

    void setBossXSRed(bool on);
};
