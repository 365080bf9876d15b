// The hub of cross-server play: a column of tabs, of which five show the same window.
#include "app/const/system_ids.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"

namespace {

// A row describes one tab, and its place in kTabs is the tab's number. A pageTab of 0 passes no
// argument to the page; a null background or levelKey hides the matching part of the hub.
struct HubTab {
    const char* page;
    int pageTab;                                   // of Panel_kuafu
    const char* system;
    const char* background;
    const char* levelKey;                          // of "svr_lv_desc": what the server's level means here
};
constexpr HubTab kTabs[]{
    {"Panel_activity_xyzb_base", 0, SystemId::kCrossServer, "imgbg/xyzb_bg1.jpg", nullptr},
    {"Panel_kuafu", 1, SystemId::kCrossServer, "imgbg/kf_mijing.jpg", "fymj"},
    {"Panel_kuafu", 2, SystemId::kCrossServer, "imgbg/kf_zhengzhan.jpg", "jct"},
    {"Panel_kuafu", 3, SystemId::kCrossServer, nullptr, nullptr},
    {"Panel_kuafu", 4, SystemId::kHolyDomain, "imgbg/kf_shengyu.jpg", "ygsy"},
    {"Panel_kuafu", 5, SystemId::kHolyDomain, nullptr, nullptr},
    {"Panel_kf_wangcheng", 0, SystemId::kHolyDomain, "imgbg/img_kfwc_bbg.jpg", "syzb"},
};

std::vector<PageTab> pageTabs() {
    std::vector<PageTab> tabs;
    for (const HubTab& tab : kTabs) {
        // The number is taken before the row is added, so the first row gets "tab_1" and
        // "img_rxzc_title_1.png". A row inserted in the middle renumbers those after it, and their
        // nodes, title pictures and the "tab_6" of the red dot below must follow.
        std::string number = std::to_string(tabs.size() + 1);
        tabs.push_back({.node = "tab_" + number,
                        .page = tab.page,
                        .title = "img_rxzc_title_" + number + ".png",
                        .system = tab.system,
                        .args = tab.pageTab ? Value{{"tab", tab.pageTab}} : Value()});
    }
    return tabs;
}

}  // namespace

class Panel_rxzc_base : public TabHost {
public:
    Panel_rxzc_base() : TabHost("UI_rxzc_base.csb", pageTabs()) {}

    Node init(const Value& args) override {
        TabHost::init(args);
        widget.get("lay_svr_lv").setVisible(false);
        widget.get<Text>("txt_svr_lv").set(net().getPlayerValue(Const::attr_svr_lv));
        widget.get("txt_desc").onClick([this] {
            // shownTab() counts from 1, the array from 0.
            LayerManager::open("Panel_sys_desc", {{"desc", LangConst["svr_lv_desc"][std::string_view(kTabs[shownTab() - 1].levelKey)]}});
        });
        background_ = widget.get("img_bg");
        return widget;
    }

private:
    bool allows(int) override { return true; }     // a page of which the maps are closed tells when they open

    void onTabShown(int index) override {
        const HubTab& tab = kTabs[index - 1];
        background_.setVisible(tab.background != nullptr);
        // Loading is skipped for a tab without a background. The node still holds the picture of
        // an earlier tab then, which is why the line above hides it.
        if (tab.background) MyUtil::downAndLoadTexture(background_, tab.background, true);
        widget.get("lay_svr_lv").setVisible(tab.levelKey != nullptr);
    }

    Node background_;
};
PANEL(Panel_rxzc_base);
// The sixth row of kTabs, which opens Panel_kuafu on its tab 5.
RED_DOTS({"rxzcFusion", "Panel_rxzc_base", "tab_6"});
