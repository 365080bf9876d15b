// The weapon-spirit shop, which has nothing on sale.
#include "app/ui/window.h"

class Panel_shop_qiling : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_role_qiling_shangdian.csb");
        MyUtil::downAndLoadTexture(widget.get("bg_qiling_shangdian"), "imgbg/bg_qiling_shangdian.jpg");
        return widget;
    }
};
PANEL(Panel_shop_qiling, .layerLv = 3, .noTop = true);
