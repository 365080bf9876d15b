// The slots of gear that is worn in a container of its own. A worn piece shows its tip, which takes it off.
//
//     <GearSlot name="img_item_ren"/>             while it is empty its "text" shows, and an "img_icon" that it was given
//     GearRing{ItemConst::rongyuIndex, C_2303_Int3StrMsg}.show(widget.get("img_item_ren"), 0);      // and again at each change
//
// With a request to wear by, the bag is searched too: a better piece marks the slot, and a tap or the tip puts it on.
#pragma once
#include "engine/node.h"

struct GearRing {                                  // in this order
    int container = 0;
    int wearRequest = 0;

    void show(Node slot, int place) const;
    Value getHeightEquip(int place) const;  // of the pieces that may be worn there, the one of the highest score above the worn one

private:
    void handleEquipClicked(int place) const;
    void wear(const Value& piece) const;
};
