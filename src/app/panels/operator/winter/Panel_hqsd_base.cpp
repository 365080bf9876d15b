// The window of the winter festival: the family 6006.
#include "app/panels/operator/picture_tab_host.h"
#include "app/ui/window.h"

namespace {

class Panel_hqsd_base : public PictureTabHost {
public:
    Panel_hqsd_base()
        : PictureTabHost({.layout = "UI_hqsd_base.csb",
                          .separator = ",",
                          .titleParts = {"bg", "img_title"},
                          .asksAgainOn = {EVENT_FLPS_UPDATE_ACTIVE, EVENT_RECHARGE_SUCCESS}},
                         Faces::Alike) {}

private:
    // Here the second part of a tab's name is the window's title.
    void onTabShown(int tab) override {
        if (const std::string& title = tabAt(tab).corner; !title.empty()) MyUtil::downAndLoadTexture(widget.get("img_title"), title);
    }
};
PANEL(Panel_hqsd_base, .sample = [] { return Value("6006"); });

}  // namespace
