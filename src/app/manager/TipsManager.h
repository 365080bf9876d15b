// The tip of an item: one at a time, with the worn piece beside it where there is something to compare.
//
// Buttons are records {name = the text, actType = an action of CmdManager, params = what it gets, norImg and preImg = its
// pictures}, or a text and a function: tipButton("使用", [] { ... }). A request of showTips
// is a record {itemId, itemInfo, posX, posY, playerInfo (somebody else's item: its player, or an empty record),
// notContrast, offSetX}.
#pragma once
#include <functional>
#include <string>

#include "core/value.h"

namespace TipsManager {

void init();                                       // when the game scene is built, after the layers
// "itemInfo" is the item's record or, for equipment, the container that it lies in.
void show(const Value& itemId, const Value& itemInfo = {}, const Value& actions = {}, bool offSetX = false);
void showTips(const Value& request, const Value& actions = {});
Value checkIsShowContrast(const Value& request);   // the worn piece to compare with
bool close();                                      // false when none was open
Value tipButton(std::string_view text, std::function<void()> call);

void registPanelCloseTips(const std::string& panel);           // closing this panel closes the tip
void unregistPanelCloseTips(const std::string& panel);

}  // namespace TipsManager
