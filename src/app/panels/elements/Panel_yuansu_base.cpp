// The window of the element chapter: {tab, idx = the element that its first page shows}. Until the chapter is active it has no
// tabs, and shows the opening.
#include "app/const/system_ids.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"

class Panel_yuansu_base : public TabHost {
public:
    Panel_yuansu_base()
        : TabHost("uilayout/UI_yuansu_base.csb",
                  {{"btn_1", "Panel_yuansu_role", "img_ysrole_title.png", SystemId::kElements},
                   {"btn_2", "Panel_yuansu_level", "img_yslevel_title.png", SystemId::kElements},
                   {"btn_3", "Panel_yuansu_anqi", "img_ysanqi_title.png", SystemId::kHiddenWeapon},
                   {"btn_4", "Panel_yuansu_shenghun", "img_ysshenghun_title.png", SystemId::kHolySoul},
                   {"btn_5", "Panel_yuansu_zhuansheng", "img_yszhuansheng_title.png", SystemId::kRebirth},
                   {"btn_6", "Panel_feijian", "img_title_feijian.png", SystemId::kFlyingSword},
                   {"btn_7", "Panel_rumo", "img_title_rumo.png", SystemId::kDemonForm},
                   {"btn_8", "Panel_liudao", "img_title_liudao.png", SystemId::kSixPaths}},
                  {.secondOpen = SecondOpen::Chooses, .hidesClosed = true}) {}

    // Panel_yuansu_open sends this event once the last card has turned, which lets the tabs
    // replace the opening without the window being reopened.
    void onOpen(const Value& args) override {
        TabHost::onOpen(args);
        on(EVENT_ACTIVE_YUANSU, [this] { refreshPanelShow(); });
    }

    void onUpdate(const Value& args) override {
        TabHost::onUpdate(args);
        refreshPanelShow();
    }

    // The opening is a page of its own in LayerManager, so an ordinary close has to take it along.
    // On disposal this call is left out.
    void onClose(bool byDispose) override {
        TabHost::onClose(byDispose);
        if (!byDispose) LayerManager::close(kOpening);
    }

private:
    static constexpr char kOpening[] = "Panel_yuansu_open";

    bool isReady() const override { return net().checkIsActiveYuanSu(); }

    // Two different tabs meet here: the outer one picks the page, while the one in the record
    // tells that page its element. With eight tabs, a wish for tab 9 with idx 3 becomes tab 1 with
    // {tab = 3}. Arguments that are no record, or an idx of zero or less, lead to element 1.
    Wish wishOf(const Value& args) const override {
        const int tab = TabHost::wishOf(args).tab;
        const int element = args.isRecord() ? args["idx"].i() : 0;
        return {tab <= tabCount() ? tab : 1, Record{{"tab", element > 0 ? element : 1}}};
    }

    // Runs on each update as well as on the activation event. Tabs are refreshed first, then
    // isReady() decides whether the opening is closed or is put into layer_open with its own title
    // picture.
    void refreshPanelShow() {
        refreshTabs();
        if (isReady()) return void(LayerManager::close(kOpening));
        LayerManager::openPage(kOpening, {}, widget.get("layer_open"), name, {});
        MyUtil::loadTextureToVirutalSize(widget.get("img_title"), "img_ysopen_title.png");
    }
};
PANEL(Panel_yuansu_base);
// The buttons are named by their node, so these entries must follow the tab list above when its
// order changes.
RED_DOTS({"yuansuLevel", "Panel_yuansu_base", "btn_2"},
         {"yuansuAnQi", "Panel_yuansu_base", "btn_3"},
         {"yuansuShengHun", "Panel_yuansu_base", "btn_4"},
         {"yuansuZhuanSheng", "Panel_yuansu_base", "btn_5"},
         {"yuansuFeiJian", "Panel_yuansu_base", "btn_6"},
         {"rumo", "Panel_yuansu_base", "btn_7"});
