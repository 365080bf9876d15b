// What constellation coins buy.
#include <algorithm>

#include "app/manager/config/shop.h"
#include "app/myutil/costs.h"
#include "app/server_days.h"
#include "app/ui/answers.h"
#include "app/ui/items/buy_link.h"
#include "app/ui/items/item_face.h"
#include "app/ui/window.h"
#include "core/durations.h"

namespace {

// Goods of this shop type appear once their day has come: showDay 1 asks for no elapsed time,
// showDay 3 for two full days in milliseconds. The sort is stable, so goods with the same index
// keep the order in which the configuration gave them.
Value initShopData() {
    constexpr int kShopType = 5;
    std::vector<Value> offered;
    for (const auto& [id, goods] : GameConfigManager::getAllGoodsInfo().fields())
        if (goods["type"] == kShopType && game::getSvrSkipTime() >= (goods["showDay"].num() - 1) * kDayMs) offered.push_back(goods);
    std::ranges::stable_sort(offered, {}, [](const Value& goods) { return goods["index"].num(); });
    List sorted;
    for (const Value& goods : offered) sorted.push(goods);
    return sorted;
}

void showGoods(Node cell, const Value& goods) {
    constexpr Color kPlain{230, 212, 189};
    MyUtil::setItemInfo(cell.get("item_icon"), {.id = goods["itemId"], .is_bind = 1});
    showItemName(cell.get("txt_name"), goods["itemId"]);
    Text price = cell.get<Text>("txt_score").set(goods["currPrice"].str() + LangConst["common_xingbi"].str());
    price.setColor(reaches(Const::attr_xingxiu_num, goods["currPrice"]) ? kPlain : Const::COLOR_RED);
    // The click comes long after this function has returned, so the handler holds goods by value.
    cell.get("button").onClick([goods] { offerToBuy(goods["itemId"], 1, {{"moneyType", goods["moneyType"]}}); });
}

}  // namespace

// The list starts empty, and updateSetAll fills it after the listeners are set. Purchases, limit
// changes and a changed coin balance run it again. Each run filters the goods anew and compares
// every price with the present balance.
class Panel_xingxiu_shop : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_xingxiu_shop.csb");
        MyUtil::downAndLoadTexture(widget.get("img_bg"), "imgbg/xingxiu_bg1.jpg", true);
        list_ = Com_listView(widget.get("list_shop"), List{}, {.fadeIn = false}, showGoods);
        on({EVENT_SHOP_BUY_SUC, EVENT_SHOP_LIMIT_REFRESH}, [this] { updateSetAll(); });
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_xingxiu_num}, [this] { updateSetAll(); }));
        updateSetAll();
        return widget;
    }

private:
    void updateSetAll() const {
        list_.setData(initShopData());
        widget.get("img_score").get<Text>("txt_score").set(numberText(playerValue(Const::attr_xingxiu_num)));
    }

    Com_listView list_;
};
PANEL(Panel_xingxiu_shop);
