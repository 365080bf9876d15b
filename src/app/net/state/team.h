// The team, and who wants to join it or have the player in theirs.
#pragma once
#include <string>

#include "core/value.h"

struct TeamState {
    std::string mTeamId;                           // empty without a team
    bool teamLead = false;                         // the player leads it
    Value mTeamList = Record{};                    // member's id -> the server's record, with isLead and death added
    int mTeamPlayerNum = 0;
    void setTeamLead() { teamLead = true; }
    Value mTeamApplyList = List{};                 // {id, name, lv, vocation, familyname}, oldest first
};
