// The holy-soul battlefield: its boss maps, the catastrophe maps, and the gear that their drops are made into.
#include "app/const/system_ids.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"

// Hosts three pages as tabs of one window, with the background and title art around them. The
// table fixes the order of the tabs, the page each opens and the system it belongs to, while
// TabHost does the switching and calls onTabShown, which fits the title to the tab.
class Panel_shenghun_base : public TabHost {
public:
    Panel_shenghun_base()
        : TabHost("uilayout/UI_shenghun_map_base.csb",
                  {
                      {"tab_1", "Panel_shenghun_map", "title_kf_shenghun.png", SystemId::kHolySoul},
                      {"tab_3", "Panel_rongyuzaibian_map", "title_kf_zaibian.png", SystemId::kCalamityField},
                      {"tab_2", "Panel_shenghun_hecheng", "title_kf_shenghun.png", SystemId::kHolySoul},
                  },
                  {.secondOpen = SecondOpen::Chooses, .hidesClosed = true}) {}

    Node init(const Value& args) override {
        TabHost::init(args);
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/bg_img_shenghun.jpg", true);
        showArtOver(widget.get("bg"), "imgbg/img_kg_rootbg.png");
        return widget;
    }

private:
    // The two titles are painted in different sizes.
    void onTabShown(int tab) override {
        // Tabs are numbered by their row in the table, not by their button: the catastrophe page
        // is the second row although its button is tab_3.
        constexpr int kCatastrophe = 2;
        constexpr float kScale = 0.76f, kCatastropheScale = 1.6f * kScale;
        Image title = widget.get<Image>("img_title");
        const float artScale = tab == kCatastrophe ? kCatastropheScale : kScale;
        // The catastrophe title is drawn at 1.6 * 0.76 = 1.216. An image that is not loaded keeps
        // the scale 1.
        title.setScale(title.loaded() ? artScale : 1);
    }
};
PANEL(Panel_shenghun_base);

RED_DOTS({"shzcFusion", "Panel_shenghun_base", "tab_2"});
