// On the boss maps of consecration, enchanting and the demon form: the stamina and the bosses.
#include "app/net/NetClient.h"
#include "app/ui/maps/stamina_tracker.h"

class Panel_kgmaptab : public StaminaTracker {
public:
    Panel_kgmaptab() : StaminaTracker({.layout = "uilayout/UI_kaiguang_track.csb", .help = "kaiguang"}) {}

protected:
    int restoreKind() const override {
        const Record kinds{{"m82011", 1}, {"m82012", 1}, {"m82013", 2}, {"m82014", 2}, {"m82016", 4}, {"m82017", 4}};
        return kinds[net().mCurMapId].i();
    }
};
MAP_TRACKER(Panel_kgmaptab, .maps = {"m82011", "m82012", "m82013", "m82014", "m82016", "m82017"});
