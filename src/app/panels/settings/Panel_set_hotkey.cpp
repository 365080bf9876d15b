// The chart of the PC client's hot keys; manager/layers/keys.cpp handles them.
#include "app/manager/layers/LayerManager.h"

class Panel_set_hotkey : public Panel {
    Node init(const Value&) override { return LayerManager::LoadWidget("UI_shezhi_hotkey.csb"); }
};
PANEL(Panel_set_hotkey, .openNoSound = 1, .noTop = true);
