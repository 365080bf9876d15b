// Where the pop-ups stand that offer what has just come into the bag: at the player's right, above the skills and the
// banners of automatic play, so that the fight goes on under them.
#pragma once
#include <algorithm>
#include <vector>

#include "app/const/GlobalDef.h"
#include "app/manager/free_hands.h"
#include "app/manager/layers/LayerManager.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/panel.h"
#include "engine/rects.h"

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

class OfferPanel : public Panel {
public:
    OfferPanel() { offers_.push_back(this); }
    ~OfferPanel() override { std::erase(offers_, this); }

    static bool oneLiesOn(const Rect& place) {
        return std::ranges::any_of(offers_, [&](const OfferPanel* offer) {
            return offer->widget.shown() && overlap(place, offer->widget.worldBox());
        });
    }

protected:
    // The offer waits while the player looks at something else: a window, a dungeon or an event, the fight with a boss, which may
    // have begun since, or one of the pop-ups that reach into that place.
    void waitForPlace() {
        on({EVENT_PANEL_OPENED, EVENT_PANEL_CLOSED}, [this] { makeWay(); });
        widget.every(kLook, [this](double) { makeWay(); });
        on(EVENT_ITEM_CHANGE, [this] {
            if (wasHeld_ && !held()) close();
        });
    }

    // An item that is used, recycled or sold meanwhile takes its offer with it.
    void offer(const Value& item) {
        item_ = item;
        wasHeld_ = bool(held());
    }
    Value held() const { return net().getItemByRealId(item_["currentIndexX"], item_["realId"].str()); }

    Value item_;                                   // what it offers

private:
    static constexpr double kLook = 0.2;           // s

    void makeWay() {
        constexpr const char* kTakers[]{"Panel_up_tips", "Panel_maintask", "Panel_skill_open", "Panel_hero_get"};
        const bool isTaken = std::ranges::any_of(kTakers, [](const char* panel) { return LayerManager::isPanelOpened(panel); });
        const bool listIsWanted = bool(LayerManager::callPanel("Panel_xsbosstip", "isAskedFor"));
        const bool mustWait = isTaken || listIsWanted || FreeHands::windowIsOpen() || FreeHands::fightsBoss() || MapTracker::isOpen();
        if (mustWait || waits_) widget.setVisible(!mustWait);
        waits_ = mustWait;
    }

    static inline std::vector<const OfferPanel*> offers_;
    bool waits_ = false;
    bool wasHeld_ = false;
};
