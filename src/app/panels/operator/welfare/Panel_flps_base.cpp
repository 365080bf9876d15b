// The window of the welfare treasury: the family 6005.
#include "app/panels/operator/picture_tab_host.h"
#include "app/ui/window.h"

namespace {

// Only options are set here; the tabs come from the host. It asks again after a recharge as well
// as on its own event, since recharging can change what the pages offer.
class Panel_flps_base : public PictureTabHost {
public:
    Panel_flps_base()
        : PictureTabHost({.layout = "UI_flps_base.csb",
                          .separator = ",",
                          .titleParts = {"bg", "img_title"},
                          .asksAgainOn = {EVENT_FLPS_UPDATE_ACTIVE, EVENT_RECHARGE_SUCCESS}},
                         Faces::GreyUnlessChosen) {}
};
PANEL(Panel_flps_base, .sample = [] { return Value("6005"); });

}  // namespace
