// A player on any page of the team window.
#pragma once
#include "app/ui/players/player_row.h"
#include "app/ui/window.h"

inline void showTeamRow(Node row, const Value& player, const Value& guild = {}) {
    using namespace PlayerMenu;
    PlayerRow::show(row, player);
    row.get<Text>("txt_hanghui").set(guild.str().empty() ? "无" : guild.str());
    row.onClick([player] { PlayerMenu::open(player, {Inspect, Chat, Friend, MakeTeamLeader, KickFromTeam, Blacklist}); });
}
