// On the dizang map: the stamina and the bosses.
#include "app/ui/maps/stamina_tracker.h"

class Panel_dizangmaptab : public StaminaTracker {
public:
    Panel_dizangmaptab() : StaminaTracker({.layout = "UI_dizang_track.csb", .help = "sanhun"}) {}

protected:
    int restoreKind() const override { return 3; }
};
MAP_TRACKER(Panel_dizangmaptab, .maps = {"m82015"});
