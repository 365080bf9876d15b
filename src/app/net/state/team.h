// The team.
#pragma once
#include "core/value.h"

struct TeamState {
    std::string mTeamId;
    bool teamLead = false;
    int mTeamPlayerNum = 0;
    Value mTeamList = List{}, mTeamApplyList = List{};
};
