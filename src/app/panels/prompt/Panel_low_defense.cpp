// Tells that the defence is too low for this enemy.
#include "app/const/Const.h"
#include "app/panels/prompt/low_hint.h"

class Panel_low_defense : public LowHint {
public:
    Panel_low_defense() : LowHint("UI_low_defense.csb", Const::TIPS_DEFENSE_LOW) {}
};
PANEL(Panel_low_defense, .layerLv = 1, .align = LowHint::place());
