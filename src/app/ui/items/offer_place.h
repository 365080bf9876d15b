// Where the pop-ups stand that offer what has just come into the bag: at the player's right, above the skills and the
// banners of automatic play, so that the fight goes on under them.
#pragma once
#include "app/manager/layers/LayerManager.h"
#include "app/ui/panel.h"

inline constexpr PanelAlign kOfferPlace{{1, 0}, {1, 0}, {-166, 372}};
inline constexpr PanelAlign kOfferPlaceOnPc{{1, 0}, {1, 0}, {-400, 380}};      // beside the function grid, which is always out

// On a phone a window that the player has just asked for takes their place as long as it is open.
inline void showOffers(bool shown) {
    for (const char* offer : {"Panel_hight_equip", "Panel_new_item", "Panel_goto_level"})
        if (LayerManager::isPanelOpened(offer)) LayerManager::setPanelVisible(offer, shown);
}
