// The files of LayerManager among themselves.
#pragma once

namespace LayerManager::parts {

void showBottomUI();                               // the HUD parts and what else shows when the game scene starts
void onKeyboard(int key);
void refreshAdaptPanel();

}  // namespace LayerManager::parts
