// The red-packet window: equipment is handed in for a reward, and a daily boss is summoned. Its pages are built once.
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/manager/red_dots/checks.h"
#include "app/myutil/recycle_rows.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/hosts/wanted_tab.h"
#include "app/ui/window.h"

namespace {

enum Tab { kHome = 1, kPieces, kSets, kPermanent };

// The red dots look for a page under the name of its button.
PageTab tabOf(const char* button, const char* page) { return {.node = button, .page = page, .name = button}; }

}  // namespace

class Panel_hongbaofuli_base : public TabHost {
public:
    Panel_hongbaofuli_base()
        : TabHost("uilayout/UI_redpacket_base.csb",
                  {
                      tabOf("tab_1", "Panel_hongbaofuli_shouye"),
                      tabOf("tab_2", "Panel_hongbaofuli_shoushi"),
                      tabOf("tab_3", "Panel_hongbaofuli_taozhuang"),
                      tabOf("tab_4", "Panel_hongbaofuli_yongjiu"),
                      tabOf("tab_5", "Panel_hongbaofuli_log"),
                      tabOf("tab_6", "Panel_hongbaofuli_hbdb"),
                  }) {}

    Node init(const Value& args) override {
        TabHost::init(args);
        MyUtil::bindHelp(widget.get("btn_help"), "hongbao");
        return widget;
    }

private:
    bool allows(int) override { return true; }

    bool hasCome(int tab) const override { return (tab != kPieces && tab != kSets) || RecycleRows::periodLeft(tab - kPieces) > 0; }

    // Unless the opener names a tab: the first on which something can be handed in.
    Wish wishOf(const Value& args) const override {
        if (wantedTab(args)) return TabHost::wishOf(args);
        const Value claimable = RedNodeManager::checkRedBag().tabs;
        for (int tab : {kPieces, kSets, kPermanent})
            if (!claimable[Value(tab - kPieces)].empty() && isTabVisible(tab)) return {tab};
        return {kHome};
    }

    void onTabShown(int tab) override {
        widget.get("Image_txt").setVisible(net().getSvrMergeTime() <= 0 || (tab != kPieces && tab != kSets));
    }
};
PANEL(Panel_hongbaofuli_base);

RED_DOTS({"redType0", "Panel_hongbaofuli_base", "lay_btn/tab_2"},
         {"redType1", "Panel_hongbaofuli_base", "lay_btn/tab_3"},
         {"redType2", "Panel_hongbaofuli_base", "lay_btn/tab_4"});
