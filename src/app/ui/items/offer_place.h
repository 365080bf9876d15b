// Where the pop-ups stand that offer what has just come into the bag: at the player's right, above the skills and the
// banners of automatic play, so that the fight goes on under them.
#pragma once
#include "app/const/GlobalDef.h"
#include "app/manager/free_hands.h"
#include "app/manager/layers/LayerManager.h"
#include "app/ui/panel.h"

inline constexpr PanelAlign kOfferPlace{{1, 0}, {1, 0}, {-166, 372}};
inline constexpr PanelAlign kOfferPlaceOnPc{{1, 0}, {1, 0}, {-400, 380}};      // beside the function grid, which is always out

// The offer waits while the player looks at something else: a window or the fight with a boss, which may have begun since, and on
// a phone the pop-ups that reach into that place, to which he has come himself.
inline void waitForPlace(Node offer) {
    offer.every(0, [offer, waits = false](double) mutable {
        const bool isTaken = !WINDOWS_APP && (LayerManager::isPanelOpened("Panel_up_tips") || LayerManager::isPanelOpened("Panel_maintask"));
        const bool mustWait = isTaken || FreeHands::windowIsOpen() || FreeHands::fightsBoss();
        if (mustWait || waits) offer.setVisible(!mustWait);
        waits = mustWait;
    });
}
