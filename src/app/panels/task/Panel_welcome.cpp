// Greets a new character. When it closes, by a tap or by itself, the first task begins.
#include "app/control/TaskControl.h"
#include "app/ui/window.h"

class Panel_welcome : public Panel {
public:
    Node init(const Value&) override {
        constexpr double kSecondsShown = 5;
        widget = LayerManager::LoadWidget("UI_welcome.csb");
        MyUtil::downAndLoadTexture(widget.get("Image_1"), "imgbg/bg_welcom.png", true);
        widget.get("btn_go").onClick([this] { close(); });
        widget.after(kSecondsShown, [this] { close(); });
        return widget;
    }

    void onClose(bool byDispose) override {
        if (!byDispose) TaskControl::beginAutoMainTask();
    }
};
PANEL(Panel_welcome, .layerLv = 3, .shade = 1);
