// The treasure maps that are on sale, for who wants to dig and has none.
#include <optional>

#include "app/manager/config/digging.h"
#include "app/manager/config/shop.h"
#include "app/myutil/colored.h"
#include "app/server_days.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/items/item_face.h"
#include "app/ui/window.h"

// Lists the maps that have a row in the goods table. The choice and order of maps are fixed in
// init, while showMap looks up the goods of a row at each drawing, so the two shop events need
// only refresh the list.
class Panel_buy_cangbao : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_wabao_quick_buy.csb");
        Com_listView list(widget.get("list"), mapsOnSale(), showMap);
        // The list is a local of init, so the listeners hold their own copy of it.
        on(EVENT_SHOP_LIMIT_REFRESH, [list] { list.refresh(); });
        on(EVENT_SHOP_BUY_SUC, [list] { list.refresh(); });
        return widget;
    }

private:
    static Value mapsOnSale() {
        List maps;
        for (const Value& map : GameConfigManager::getCangBaoTuCfg().items())
            if (GameConfigManager::getGoodsCfgByItemId(map["id"])) maps.push(map);
        maps.sort([](const Value& a, const Value& b) { return a["type2"].num() > b["type2"].num(); });
        return maps;
    }

    // The first of the two counts that is present and not negative decides, the one for life
    // before the personal one. No value means that there is no limit.
    static std::optional<int> stockOf(const Value& goods) {
        for (const Value& left : {goods["lifeCount"], goods["personLimitCount"]})
            if (left && left.num() >= 0) return left.i();
        return std::nullopt;
    }

    static void showMap(Node row, const Value& map) {
        constexpr int kDiamonds = 2;
        Value goods = GameConfigManager::getGoodsCfgByItemId(map["id"]);
        MyUtil::setItemInfo(row.get("img_item"), {.id = map["id"]});
        showItemName(row.get("txt_name"), map["id"]);
        const char* currency = goods["moneyType"] == kDiamonds ? CostLine::kDiamonds : CostLine::kMoney;
        CostLine(row.get("txt_cost")).showPrice({.amount = goods["currPrice"], .currency = currency});

        std::optional<int> stock = stockOf(goods);
        // Goods without a limit count as in stock.
        bool inStock = stock.value_or(1) > 0;
        row.get<Text>("txt_left").set(stock ? Value(*stock) : Value("无限")).setColor(metTint(inStock));

        // With buyDay 5 on day 3 the row says 2 days and hides its button; from day 5 on, it is
        // the other way round.
        int daysToGo = goods["buyDay"].i() - game::getSvrOpenDay();
        row.get<Text>("open_day").set(formatText("%d天后开放购买", {daysToGo})).setVisible(daysToGo > 0);
        row.get("btn_buy").setVisible(daysToGo <= 0).onClick([inStock, id = map["id"]] {
            if (inStock) offerToBuy(id);
            else net().showErrTxt("超出购买数量");
        });
    }
};
PANEL(Panel_buy_cangbao, .layerLv = 3, .zorder = 90, .shade = 0);
