// The welfare envoy's dialog, which leads to the change of job.
#include "app/ui/window.h"

class Panel_fulidashi : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_fulidashi.csb");
        widget.get("btn_zhuanzhi").onClick([this] {
            LayerManager::open("Panel_job");
            close();
        });
        return widget;
    }
};
PANEL(Panel_fulidashi, .noTop = true);
