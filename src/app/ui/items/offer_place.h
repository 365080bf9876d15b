// Where the pop-ups stand that offer what has just come into the bag: at the player's right, above the skills and the
// banners of automatic play, so that the fight goes on under them.
#pragma once
#include "app/const/GlobalDef.h"
#include "app/ui/panel.h"

inline constexpr PanelAlign kOfferPlace{{1, 0}, {1, 0}, {-166, 372}};

// Beside such a pop-up's row: on a PC it stands above the function grid, which is always out there, and perhaps on another level.
struct OfferOnPc {
    explicit OfferOnPc(const char* offer, int level = 1) {
        Panels::change([offer, level](PanelRow& row) {
            if (!WINDOWS_APP || row.name != offer) return;
            row.def.align = PanelAlign{{1, 0}, {1, 0}, {-12, 388}};
            row.def.layerLv = level;
        });
    }
};
