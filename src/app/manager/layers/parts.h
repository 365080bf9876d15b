// The files of LayerManager among themselves.
#pragma once

namespace LayerManager::parts {

void showBottomUI();                               // the HUD parts and what else shows when the game scene starts
void onKeyboard(const Value& event);               // notes in the event that Escape was "taken"
void refreshAdaptPanel();

}  // namespace LayerManager::parts
