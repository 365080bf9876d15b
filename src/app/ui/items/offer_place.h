// Where the pop-ups stand that offer what has just come into the bag: at the player's right, above the skills and the
// banners of automatic play, so that the fight goes on under them.
#pragma once
#include <algorithm>

#include "app/const/GlobalDef.h"
#include "app/manager/layers/LayerManager.h"
#include "app/ui/panel.h"

inline constexpr PanelAlign kOfferPlace{{1, 0}, {1, 0}, {-166, 372}};
inline constexpr PanelAlign kOfferPlaceOnPc{{1, 0}, {1, 0}, {-400, 380}};      // beside the function grid, which is always out

// These reach into that place, and the player has come to them or looks at them: the offer waits until they are closed.
inline void waitForPlace(Node offer) {
    offer.every(0, [offer, waits = false](double) mutable {
        constexpr const char* kTakers[]{"Panel_up_tips", "Panel_maintask", "Panel_skill_open", "Panel_hero_get"};
        const bool isTaken = std::ranges::any_of(kTakers, [](const char* panel) { return LayerManager::isPanelOpened(panel); });
        if (isTaken || waits) offer.setVisible(!isTaken);
        waits = isTaken;
    });
}
