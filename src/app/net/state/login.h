// Logging in: the requests, and the three records that the server answers with.
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"

struct LoginState {
    Value playerData = Record{};                   // the main record, which comes last
    Value playerDataPre = Record{}, playerDataPre2 = Record{};
    const Value& getPlayerData() const { return playerData; }

    void loginCheckReq() const;
    void reloginCheckReq() const;                  // after a loss in the game
    bool CreateCharacter(std::string_view name, int job, std::string_view invitation) const;
    void EnterGame(std::string_view roleId) const;
    void startSubmitTimeLimitTimer() const;        // tells the channel how long the player plays
};
