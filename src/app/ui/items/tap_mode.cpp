/*
 * Lets a pair of check boxes decide which kind of tap executes an item's move. The constructor
 * sets the boxes from the saved setting, and show() puts a handler for each kind of tap on a cell.
 * Both end in tapped(), which reads the boxes at that moment, so a changed choice also holds for
 * cells filled earlier.
 */
#include "app/ui/items/tap_mode.h"

#include "app/UserConfig.h"
#include "app/manager/CmdManager.h"
#include "app/manager/TipsManager.h"

TapMode::TapMode(Node boxes, Options options) : Node(boxes) {
    if (!boxes) return;
    // Whatever is stored other than doubleValue counts as single taps.
    choose(!options.setting.empty() && UserConfig::getConf(options.setting) != options.doubleValue);
    for (bool single : {false, true}) {
        get<CheckBox>(single ? "check_click" : "check_double").onChange([self = *this, options, single](bool) {
            self.choose(single);
            if (!options.setting.empty()) UserConfig::setConf(options.setting, single ? options.singleValue : options.doubleValue);
        });
    }
    // Moved away only here, after both handlers have taken their copies.
    attach<Options>(std::move(options));
}

bool TapMode::isSingle() const { return get<CheckBox>("check_click").selected(); }

void TapMode::choose(bool single) const {
    // The chosen box takes no touches, so tapping it cannot clear it and leave neither chosen.
    get<CheckBox>("check_double").setSelected(!single).setTouchable(single);
    get<CheckBox>("check_click").setSelected(single).setTouchable(!single);
}

const Com_item& TapMode::show(const Com_item& cell, ItemParam item, const Value& move) const {
    item.clickCall = [self = *this, cell, move] { self.tapped(cell, move, false); };
    return cell.set(item).setDoubleClickFunc([self = *this, cell, move] { self.tapped(cell, move, true); });
}

// The move may fill the cell anew, so nothing here is borrowed from its handlers.
void TapMode::tapped(Com_item cell, Value move, bool twice) const {
    const Options* options = part<Options>();
    if (!options || !move || !cell.getItemID()) return;
    if (!twice && !isSingle()) return TipsManager::show(cell.getItemID(), cell.itemInfo(), List{move});
    if (twice && isSingle() && !options->doubleTapAlways) return;
    CmdManager::execute(move["actType"].str(), move["params"]);
}
