// The black and the white flash over the whole screen, when a constellation skill blinds or dazzles somebody in sight.
#include "app/manager/layers/LayerManager.h"
#include "app/ui/panel.h"
#include "engine/actions.h"
#include "engine/view.h"

// Stretches one image over the visible screen, fades it out and closes the panel by a timer of the
// same length, one second. The black and the white panel add only their layout and the name of the
// image node. Both are registered through one macro, so they share the same panel options.
class Flash : public Panel {
public:
    Flash(std::string layout, std::string image) : layout_(std::move(layout)), image_(std::move(image)) {}

    Node init(const Value&) override {
        constexpr double kSeconds = 1;
        widget = LayerManager::LoadWidget(layout_);
        // The widget covers the whole screen, so it must not take the touches meant for what lies
        // below.
        widget.setSize(View::visible()).setTouchable(false);
        // With its anchor in the corner and its position at zero, an image of the widget's size
        // covers it exactly.
        Node image = widget.get(image_).setSize(widget.size()).setAnchor({0, 0}).setPosition(0, 0);
        image.run(act::fadeOut(kSeconds));
        widget.after(kSeconds, [this] { close(); });
        return widget;
    }

private:
    std::string layout_, image_;
};

#define FLASH(Class)                                                                                                               \
    PANEL(Class, .layerLv = 4, .openNoSound = 1, .notHideMainUI = true, .noTop = true, .closeNoDelay = true, .notAutoClose = true, \
          .notEsc = true)

class Panel_xingxiu_skill_eff_black : public Flash {
public:
    Panel_xingxiu_skill_eff_black() : Flash("uilayout/UI_xingxiu_skill_eff_black.csb", "BlackBg") {}
};
FLASH(Panel_xingxiu_skill_eff_black);

class Panel_xingxiu_skill_eff_white : public Flash {
public:
    Panel_xingxiu_skill_eff_white() : Flash("uilayout/UI_xingxiu_skill_eff_white.csb", "WhiteBg") {}
};
FLASH(Panel_xingxiu_skill_eff_white);
