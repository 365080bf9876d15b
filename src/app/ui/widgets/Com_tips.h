// The tips of items and of equipment. TipsManager shows them; nobody else needs to.
#pragma once
#include "engine/widgets.h"

class Com_tips : public Node {
public:
    WIDGET(Com_tips, Node)
    static Com_tips create(const Value& request);  // {itemId, itemInfo, offSetX = beside the middle}; empty for an unknown item
    const Com_tips& show(const Value& actions) const;          // with a button for each; pressed, it closes the tip
    void closeTips() const { remove(); }
};

class Com_equip_tips : public Com_tips {
public:
    using Com_tips::Com_tips;
    static Com_equip_tips create(const Value& request, const Value& actions = {});     // a request of TipsManager::showTips
    float getBgTopPosY() const;                    // for the piece beside it, so that both begin at one height
};
