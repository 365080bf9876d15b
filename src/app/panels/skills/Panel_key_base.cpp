// The window in which the quick bar and the skills of automatic fighting are arranged. Its pages change the bar in place; the HUD
// and the server hear of it when the window closes.
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"

class Panel_key_base : public TabHost {
public:
    Panel_key_base()
        : TabHost("uilayout/UI_skill_jianwei_base.csb",
                  {
                      {"tab_1", "Panel_key_skill"},
                      {"tab_2", "Panel_key_item"},
                      {"tab_3", "Panel_key_ai"},
                  }) {}

    Node init(const Value& args) override {
        MyUtil::downAndLoadTexture(TabHost::init(args).get("Image_93_0"), "imgbg/bg_skill_shezhi.jpg", true);
        return widget;
    }

    void onClose(bool byDispose) override {
        TabHost::onClose(byDispose);
        net().dispatchEvent(EVENT_QUICK_CHANGE);
        net().sendSaveQuickBarData();
    }
};
PANEL(Panel_key_base);
