// On the dizang map: the stamina and the bosses.
#include "app/control/MapControl.h"
#include "app/ui/maps/stamina_tracker.h"

class Panel_dizangmaptab : public StaminaTracker {
public:
    Panel_dizangmaptab() : StaminaTracker({.layout = "UI_dizang_track.csb", .help = "sanhun"}) {}

protected:
    int restoreKind() const override { return 3; }
};
MAP_TRACKER(Panel_dizangmaptab, .sampleMap = "m82015");

static const MapControl::Tracked maps({.panel = "Panel_dizangmaptab"}, {"m82015"});
