// After the last task of the main line: what there is to do next.
#include "app/ui/window.h"

class Panel_finishtask : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_finishtask.csb");
        leadTo("btn_hongbao", "Panel_hongbaofuli_base");
        leadTo("btn_jzboss", "Panel_boss_xuanshang");
        return widget;
    }

private:
    void leadTo(const char* button, const char* window) const {
        widget.get(button).onClick([this, window] {
            LayerManager::open(window);
            close();
        });
    }
};
PANEL(Panel_finishtask, .noTop = true);
