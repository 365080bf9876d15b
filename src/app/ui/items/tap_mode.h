// The player's choice of how items move between two grids: by a double tap, while one tap opens the tip with a button for the
// move, or by a single tap. In the layout: <TapMode name="lay_mode"/>.
//
//     mode_ = TapMode(widget.get("lay_mode"), {.setting = "BagStoreState"});
//     mode_.show(cell, {.itemInfo = item}, TipsManager::tipButton("放入", [item] { put(item); }));
#pragma once
#include <string>

#include "app/ui/widgets/Com_item.h"

class TapMode : public Node {
public:
    struct Options {                               // in this order
        std::string setting = {};                  // of UserConfig, which the window saves; without one it begins with double taps
        int doubleValue = 0, singleValue = 1;      // of the setting
        bool doubleTapAlways = false;              // it moves in the other mode too
    };

    TapMode() = default;
    TapMode(Node boxes, Options options);

    bool isSingle() const;
    // Fills a cell. The move is a button of a tip (TipsManager.h); without one taps do nothing.
    const Com_item& show(const Com_item& cell, ItemParam item, const Value& move) const;

private:
    void choose(bool single) const;
    void tapped(Com_item cell, Value move, bool twice) const;
};
