// The dialog of an NPC who sends the player somewhere: a few lines about the place, and below them a row for each way in.
//
// Its layout is an "NpcDialog" of uilayout/templates/ui/maps.xml with an "Entrances" in it. It is as high as what it shows.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "app/ui/panel.h"

class NpcDialog : public Panel {
protected:
    struct Entrance {
        std::string name;
        std::function<void()> enter = {};          // none: the row is grey. The dialog closes after it
        bool marked = false;                       // the player has come for this one
        std::string obstacle = {};                 // stands behind the name, and the row has no button
    };
    void showEntrances(std::vector<Entrance> entrances);

    // Of "UI_npcfunction.csb": what GameMapEnter says of this NPC's maps.
    void showPlace(const Value& npcId);

    // What the way to the NPC asked for: the third element of its command is a map id, or has these two fields.
    struct Wish { Value mapId, specil; };          // the second counts the monster spots of that map from 1
    static Wish wishOf(const Value& taskTarget);
};
