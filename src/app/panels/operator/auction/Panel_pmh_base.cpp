// The window of the auction: the family 5001.
#include "app/panels/operator/picture_tab_host.h"
#include "app/ui/window.h"

namespace {

// Gives the picture-tab window the auction's layout and tab faces that are alike, and loads the
// title picture before the base class handles the arguments.
class Panel_pmh_base : public PictureTabHost {
public:
    Panel_pmh_base() : PictureTabHost({.layout = "UI_pmh_base.csb", .hearsRed = false}, Faces::Alike) {}

    void onOpen(const Value& args) override {
        MyUtil::loadTextureToVirutalSize(widget.get("img_title"), "imgscene/qdhd_title.png");
        PictureTabHost::onOpen(args);
    }
};
PANEL(Panel_pmh_base, .sample = [] { return Value("5001"); });

}  // namespace
