// The guide's reminder that the character can level up.
#include "app/ui/items/offer_place.h"
#include "app/ui/window.h"

// Shows a notice whose button opens Panel_role with tab 2 and then closes the notice, so that it
// doesn't stay behind once the player has followed it.
class Panel_goto_level : public Panel {
public:
    Node init(const Value&) override {
        constexpr int kLevelTab = 2;
        widget = LayerManager::LoadWidget("UI_levelcanup.csb");
        widget.get("btn_gotolevel").onClick([this] {
            LayerManager::open("Panel_role", {{"tab", kLevelTab}});
            close();
        });
        return widget;
    }
};
PANEL(Panel_goto_level, .layerLv = 1, .align = kOfferPlace, .needAdapt = 10);
static const OfferOnPc onPc("Panel_goto_level");
