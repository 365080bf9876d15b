// Another player in a list, on <PlayerRow/>, and the menu of what can be done with them.
//
//     Com_listView(widget.get("list"), players, [](Node cell, const Value& player) {
//         PlayerRow::show(cell, player);
//         cell.onClick([player] { PlayerMenu::open(player, {PlayerMenu::Inspect, PlayerMenu::Chat}); });
//     });
//
// A player is a record {id, name, lv, vocation}, and where they are known serverId, isOnLine, zuanInfo, familyId and teamId.
#pragma once
#include <initializer_list>

#include "engine/node.h"

namespace PlayerRow {

void show(Node row, const Value& player);          // head, name, level and job; grey while offline
Value inSight();                                   // the players around, also with familyname

}  // namespace PlayerRow

namespace PlayerMenu {

enum Entry {
    Inspect = 1,
    Chat,
    Trade,
    Friend,
    Team,
    Blacklist,
    MakeTeamLeader,
    KickFromTeam,
    ApplyToGuild,
    FindPosition,
    CopyName,
    ChangeRank,
    KickFromGuild,
    RankLeader,
    RankDeputy,
    RankElder,
    RankElite,
    RankMember,
    InviteToGuild,
    Mute,
    HandOverGuild
};

// Nothing for oneself. "at" is a record {x, y}; without it the menu stands in the middle.
void open(const Value& player, std::initializer_list<Entry> entries, const Value& at = {});
inline const Value& besideGuildList() {
    static const Value at = Record{{"x", 965}, {"y", 458}};
    return at;
}

}  // namespace PlayerMenu
