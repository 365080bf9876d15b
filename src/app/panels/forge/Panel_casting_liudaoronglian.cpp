// Smelts six-path equipment into the souls that strengthen it.
#include "app/net/state/disposal.h"
#include "app/panels/forge/smelt_page.h"
#include "app/ui/widgets/follow_purse.h"

// Fits the general smelting page to six-path equipment by giving it the filter and the request. It
// adds the number of souls owned, which follows the purse, and the number that the picked pieces
// would yield, along with a link to the maps.
class Panel_casting_liudaoronglian : public SmeltPage {
public:
    Panel_casting_liudaoronglian() : SmeltPage({"UI_liudao_ronglian.csb", "liudaoronglian", smeltsAsSixPaths, C_3372_Recycle}) {}

    Node init(const Value& args) override {
        SmeltPage::init(args);
        widget.get("txt_link").onClick([] { LayerManager::open("Panel_liudaomap_base"); });
        followWords(widget.get("txt_souls"), [] { return std::to_string(net().getLiuDaoNum()); });
        return widget;
    }

private:
    void showYield(const ItemPicks& picks) override { widget.get<Text>("txt_yield").set(numberText(picks.yield("e_RecycleLiuDaoSoul"))); }
};
PAGE(Panel_casting_liudaoronglian);
