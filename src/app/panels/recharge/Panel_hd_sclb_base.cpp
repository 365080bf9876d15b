// The recharge hub: a row of tabs that follow what is on offer, and the page of the chosen one.
#include "app/manager/recharge/VipManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/ui/hosts/list_tab_host.h"
#include "app/ui/hosts/way_back.h"
#include "app/ui/window.h"

using namespace Const;

namespace {

const char* getGameGiftPanelName(int type) {
    switch (type) {
        case recharge_jrtj: return "Panel_hd_sclb_jrtj";
        case recharge_cz: return "Panel_hd_sclb_vip";
        case recharge_zszs: return "Panel_hd_sclb_card";
        case recharge_gjjbp: return "Panel_hd_sclb_gjjbp";
        case recharge_jbp: return "Panel_hd_sclb_jbp";
        case recharge_ljcz: return "Panel_hd_sclb_ljcz";
        case recharge_czjj: return "Panel_hd_sclb_czjj";
        default: return "Panel_hd_sclb_xflb";
    }
}

std::string forcedKey(const ListTab& tab) { return "recharge_" + tab.id.str(); }

bool isUnseen(const ListTab& tab) {
    if (tab.id == recharge_jbp && playerValue(attr_sclb_jbp_status) != 0) return false;
    return RedNodeManager::isForceShowRed(forcedKey(tab));
}

}  // namespace

class Panel_hd_sclb_base : public ListTabHost {
public:
    Panel_hd_sclb_base() : ListTabHost({.layout = "UI_hd_sclb_base.csb"}) {}

    Node init(const Value& args) override {
        ListTabHost::init(args);
        const Image ground = widget.get<Image>("bg");
        MyUtil::downAndLoadTexture(ground, "activity_bg/sclb/sclb_bg_1.png", true);
        ground.setVisible(ground.loaded());        // of a stand-in, only a streak would show between banner and list
        on(EVENT_RECHARGE_OPEN, [this] { updateUI(); });
        on(EVENT_RECHARGE_INIT, [this] { updateInit({}); });
        on({EVENT_VIP_CARD_CHANGE, EVENT_CHENGZHANGJIJIN_TOUZI}, [this] { redrawTabs(); });
        return widget;
    }

    void onOpen(const Value& args) override {
        wayBack_ = WayBack(args);
        updateInit(args);
    }

    // A dialog that covers it may have led here.
    void onUpdate(const Value& args) override {
        ListTabHost::onUpdate(args);
        widget.parent().add(widget, widget.z());
    }

    void onClose(bool byDispose) override {
        ListTabHost::onClose(byDispose);
        wayBack_.follow(byDispose);
    }

private:
    // The page is chosen when the server has told the state.
    void updateInit(const Value& args) {
        leavePage();
        moveChoice(0);
        hasState_ = false;
        types_ = VipManager::getTabHdTypeArr();
        ListTabHost::onOpen(args);
        net().sendPbMsg(C_3006_NULL);
    }

    void updateUI() {
        hasState_ = true;
        if (shownTab()) choose(shownTab());
        else refreshTabs();
    }

    std::vector<ListTab> listTabs() override {
        std::vector<ListTab> tabs;
        for (const Value& type : types_.items())
            tabs.push_back({getGameGiftPanelName(type.i()), LangConst["sylb_title"][type].str(), type, type});
        return tabs;
    }

    Wish wishOf(const Value& args) const override {
        Value type = args;
        if (args.isRecord()) type = args["type"] ? args["type"] : args["tab"];
        return {.tab = std::max(1, findTab(type))};
    }

    bool isReady() const override { return hasState_; }
    bool hasDot(const ListTab& tab) override { return VipManager::checkVipRed(tab.id.i()) || isUnseen(tab); }

    void onTabShown(int tab) override {
        if (isUnseen(tabAt(tab))) RedNodeManager::updateForceRedStatus(forcedKey(tabAt(tab)));
    }

    Value types_;
    bool hasState_ = false;
    WayBack wayBack_;
};
// On the level of the dialogs, since some lead here: it stands over them, and under the windows and questions of its own pages.
PANEL(Panel_hd_sclb_base, .plist = {"ui/ui_shouchonglibao", "ui/ui_kzhd"}, .layerLv = 3, .shade = 0, .bgOpacity = 120);
