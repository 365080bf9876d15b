// A character among the cells of what it wears, 406 x 540. The page itself is Panel_wear, in the folder of the bag.
//
//     WornFigure::embed(widget.get("layer_role"));                                // the own one, which follows the bag
//     WornFigure::embed(widget.get("node_equip"), {{"player", eyePlayer}});       // somebody else, as a still picture
//
// With {notClick = true} its items open no tips. The own one tells its view after each switch and each change of the bag:
// EVENT_PANEL_STATE {pName = "Panel_role_player", bType = a View}. It goes with its widget.
#pragma once
#include "app/ui/panel.h"

class WornFigure : public Panel {
public:
    enum View { Worn = 1, Tumo, CrossServer };

    // In the middle of the place. Null in a build without the bag's windows.
    static WornFigure* embed(Node place, const Value& args = {}) {
        return static_cast<WornFigure*>(Panels::embed("Panel_wear", place, args));
    }

    virtual View view() const = 0;
    virtual void hideAllEquipAndCloth() = 0;       // nobody is shown, for good: empty cells with their labels
};
