// The bag window: the bag, and what is done with items besides, each behind its tab.
#include "app/UserConfig.h"
#include "app/const/privileges.h"
#include "app/const/system_ids.h"
#include "app/manager/config/monsters.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/ui/hosts/tab_host.h"
#include "app/ui/window.h"

// Holds seven pages behind tabs and works out from the arguments which tab to show and what its
// page receives. onOpen notes whether an NPC opened the window, wishOf turns the different forms
// of argument into a tab and page arguments, and allows guards the store tab. npc_open_ links
// them: it is set before the base class gets the arguments, because allows reads it.
class Panel_bag : public TabHost {
public:
    Panel_bag()
        : TabHost("UI_bag_base.csb",
                  {
                      {"img_tab", "Panel_bag_bag", "titlebag.png", SystemId::kBag, "bag"},
                      {"img_tab_paimai", "Panel_bag_auction", "titilepaimai.png", SystemId::kAuction, "auction"},
                      {"img_tab_cangku", "Panel_bag_store", "titlecangku.png", SystemId::kStore, "store"},
                      {"img_tab_hecheng", "Panel_bag_compose", "titilehecheng.png", SystemId::kCompose, "compose"},
                      {"img_tab_fenjie", "Panel_bag_split", "titlefenjie.png", SystemId::kSplit, "split"},
                      {"img_tab_zhihuan", "Panel_bag_zhihuan", "titlezhihuan.png", SystemId::kSplit, "zhihuan"},
                      {"img_tab_toubao", "Panel_bag_toubao", "img_tb_title.png", SystemId::kInsurance, "toubao"},
                  }) {}

    Node init(const Value& args) override {
        TabHost::init(args);
        layer_.setName("layerbag");
        return widget;
    }

    void onOpen(const Value& args) override {
        npc_open_ = isByNpc(args);
        if (npc_open_) widget.get("lay_tab").setVisible(false);
        TabHost::onOpen(npc_open_ ? args["par1"] : args["tab"]);
    }

    void onUpdate(const Value& args) override {
        // An update can add the NPC's access but doesn't take it away; only the next onOpen sets
        // the flag afresh.
        npc_open_ = npc_open_ || isByNpc(args);
        Wish wish = wishOf(args);
        choose(wish.tab, wish.pageArgs);
    }

    void onClose(bool byDispose) override {
        TabHost::onClose(byDispose);
        UserConfig::save();                        // pages write settings
    }

protected:
    // Also {par1 = 2}, {par1 = {2, what the page gets}}, and "4_1,3" with the page's part behind the "_".
    Wish wishOf(const Value& args) const override {
        // The wish is looked for under "tab", then under "par1", and failing both the argument
        // itself is taken, as when onOpen has passed on the bare value.
        Value wish = args["tab"] ? args["tab"] : args["par1"];
        if (!wish) wish = args;
        if (args["par1"].isList()) return {wish[1].i(), wish[2]};
        // A list or record that is left at this point names no tab, so the default wish is
        // returned.
        if (wish.isList() || wish.isRecord()) return {};
        std::string text = wish.str();
        size_t mark = text.find('_');
        // "4_1,3" gives tab 4 and "1,3" for the page. Without a "_" the whole text is the tab
        // number and the page gets an empty value.
        return {static_cast<int>(numberOf(text.substr(0, mark), 1)), mark == std::string::npos ? Value() : Value(text.substr(mark + 1))};
    }

    bool allows(int tab) override {
        // The position of the store's row in the constructor's list, counted from 1; moving the
        // rows means changing this too.
        constexpr int kStore = 3;
        if (tab == kStore && !npc_open_ && !MyUtil::checkPrivilege(Privilege::kByCard, Privilege::kDiamondCard, name)) return false;
        // Passing the privilege check isn't enough: the base class still decides, for the store as
        // for the other tabs.
        return TabHost::allows(tab);
    }

private:
    // All three must hold: a wish in par1, an id in par2, and an NPC in the configuration under
    // that id.
    static bool isByNpc(const Value& args) { return args["par1"] && args["par2"] && GameConfigManager::getNpc(args["par2"]); }

    bool npc_open_ = false;                        // somebody who keeps a store: it needs no privilege
};
PANEL(Panel_bag);

RED_DOTS({"bagBag", "Panel_bag", "img_tab"},
         {"bagFusion", "Panel_bag", "img_tab_hecheng"},
         {"bagSplit", "Panel_bag", "img_tab_fenjie"},
         {"bagZhiHuan", "Panel_bag", "img_tab_zhihuan"},
         {"bagHuiShou", "Panel_bag", "bag/btn_equiprecover"});
