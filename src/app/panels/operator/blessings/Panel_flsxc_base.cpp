// The window of the five blessings: the family 6004.
#include "app/panels/operator/picture_tab_host.h"

namespace {

class Panel_flsxc_base : public PictureTabHost {
public:
    Panel_flsxc_base() : PictureTabHost({.layout = "UI_flsxc_base.csb", .separator = ",", .titleParts = {"bg"}}, Faces::GreyUnlessChosen) {}
};
PANEL(Panel_flsxc_base, .sample = [] { return Value("6004"); });

}  // namespace
