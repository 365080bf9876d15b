// The tracker's second tab: the members of the team with the ways to invite and to leave, or the ways to a team.
#pragma once
#include "app/ui/widgets/Com_listView.h"

class TeamList {
public:
    TeamList() = default;
    TeamList(Node area, Text count);               // asks for the members
    void refresh() const;

private:
    Node area_;
    Text count_;
    Com_listView list_;
};
