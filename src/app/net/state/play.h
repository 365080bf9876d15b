// Followed bosses, bounties, the treasure hunt and results of daily plays.
#pragma once
#include "core/value.h"

struct PlayState {
    Value focusInfo = Record{}, fuliFocusInfo = Record{};
    Value xunbaoIdsList, xunbaoExchangeList = List{};
    int xunBaoType = 0, xunBaoType1 = -1, xunBaoRound = 1, xunBaoState = 0, serviceXunBaoCount = 0;
    Value xuanshangInfo = Record{}, _shiefInfo = Record{};

    void setXBState(int) {}
};
