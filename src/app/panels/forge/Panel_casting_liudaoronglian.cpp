// Smelts six-path equipment into the souls that strengthen it.
#include "app/net/state/disposal.h"
#include "app/panels/forge/smelt_page.h"

class Panel_casting_liudaoronglian : public SmeltPage {
public:
    Panel_casting_liudaoronglian() : SmeltPage({"UI_liudao_ronglian.csb", "liudaoronglian", smeltsAsSixPaths, C_3372_Recycle}) {}

    Node init(const Value& args) override {
        SmeltPage::init(args);
        widget.get("txt_link").onClick([] { LayerManager::open("Panel_liudaomap_base"); });
        return widget;
    }

    // The tab beside this one spends souls.
    void onOpen(const Value&) override { showSouls(); }

private:
    void showYield(const ItemPicks& picks) override {
        widget.get<Text>("txt_yield").set(numberText(picks.yield("e_RecycleLiuDaoSoul")));
        showSouls();
    }

    void showSouls() const { widget.get<Text>("txt_souls").set(std::to_string(net().getLiuDaoNum())); }
};
PAGE(Panel_casting_liudaoronglian);
