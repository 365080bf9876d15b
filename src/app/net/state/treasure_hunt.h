// The treasure hunt: draws from a pool that the whole server shares, round by round.
#pragma once
#include "core/value.h"

struct TreasureHuntState {
    int xunBaoType = 0, xunBaoRound = 1;           // the pool and its round
    int xunBaoType1 = -1;                          // the pool of a running event, -1 without one
    int serviceXunBaoCount = 0;
    int xunBaoState = 0;                           // 1: the reward of the hunt's box can be taken
    Value xunbaoIdsList;                           // what was drawn in this round; nothing until it was told
    Value xunbaoExchangeList = List{};             // who exchanged points for what: {strValue = player, strValue2 = item}, oldest first

    void fetchDrawn();                             // once
    void setXBState(int state) { xunBaoState = state; }
    int getXBState() const { return xunBaoState; }
};
