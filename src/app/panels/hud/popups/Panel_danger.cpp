// The edges of the screen pulse in red while the player's life is low.
#include "app/UserConfig.h"
#include "app/const/GlobalDef.h"
#include "app/control/main_role/MainRole.h"
#include "app/panels/hud/shared/fits_window.h"
#include "app/ui/window.h"
#include "engine/actions.h"
#include "engine/view.h"

namespace {

// Comparing products avoids a division: were G_DANGER_HP 30, a life of 300 out of 1000 would give
// 30000 on both sides and still count as danger. The test for most > 0 matters because 0 out of 0
// would pass the comparison.
bool isInDanger() {
    double life = MainRole::getAttr(Const::net_hp).num();
    double most = MainRole::getAttr(Const::net_maxhp).num();
    return !MainRole::isDead() && most > 0 && life * 100 <= G_DANGER_HP * most && UserConfig::getConf("ShowDanger").num() != 0;
}

class Panel_danger : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_danger.csb");
        return widget;
    }

    void onOpen(const Value&) override {
        fitsWindow(widget, [this] { widget.get("img_danger").setSize(View::visible()); });
        auto check = [this] {
            if (!isInDanger()) close();
        };
        // Starts transparent so that the first fade-in has something to do. The check runs after
        // each fade-out, about once a second, so recovery closes the panel while the red is
        // invisible.
        Node red = widget.get("img_danger").setOpacity(0);
        red.run(act::forever(act::sequence({act::sineOut(act::fadeIn(0.5)), act::sineOut(act::fadeOut(0.5)), act::call(check)})));
    }
};

}  // namespace

PANEL(Panel_danger, .layerLv = 1, .zorder = 1, .closeNoDelay = true);
