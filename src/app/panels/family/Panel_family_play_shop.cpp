// Goods for contribution, each to be bought once until the server draws new ones.
#include <cmath>

#include "app/AppUtil.h"
#include "app/panels/family/guild.h"
#include "app/ui/answers.h"

// Sells goods for contribution. Each opening empties the grid and asks for the stock, which
// arrives as EVENT_FAMILY_SHOP and fills the grid and the countdown to the next draw. A purchase
// marks its row as bought and redraws, without asking for the stock again.
class Panel_family_play_shop : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_banghui_shop.csb");
        MyUtil::downAndLoadTexture(widget.get("img_diban_0"), "imgbg/bh_shop_bg.jpg", true);
        widget.get("bnt_wenhao").onClick([] { LayerManager::open("Panel_sys_desc", {{"desc", LangConst("tips_family5")}}); });
        grid_ = Com_listView(widget.get("ListView_1"), List{}, {.hideTailItem = true}, [this](Node cell, const Value& goods, int index) {
            showGoods(cell, goods, index);
        });
        onWhileShown(EVENT_ATTRIBUTE_CHANGE, ifChanged({Const::attr_family_gongxian}, [this] { refresh(); }));
        onWhileShown(EVENT_FAMILY_SHOP, ifTold([this](const Value& stock) { showStock(stock); }));
        return widget;
    }

    void onOpen(const Value&) override {
        // Goods of an earlier opening must not stay on sale while the new stock is on its way.
        grid_.clean();
        refresh();
        net().sendPbMsg(C_913_NULL);
    }

private:
    enum State { OnSale = 1, Bought };

    void refresh() const {
        widget.get<Text>("txt_shuliang_0").set(Value(Guild::contribution()));
        // The cells are redrawn along with the total, because each is given the contribution held
        // to set against its price.
        grid_.refresh();
    }

    void showStock(const Value& stock) const {
        grid_.setData(stock["list"]);
        // The server's time is in milliseconds, the countdown runs in seconds.
        MyUtil::showCountDown(widget.get("txt_time_refresh"), stock["time"].num() / 1000, [](double seconds) {
            return LangConst("txt_qdhd_hyzp6") + AppUtil::formatTimer(seconds, AppUtil::kDaysInWords);
        });
    }

    void showGoods(Node cell, const Value& goods, int index) {
        constexpr double kFullPrice = 10;          // in tenths
        // The discount is in tenths of the full price, and zero or less means none. The old price
        // is worked back from the present one: 80 at 8 tenths gives 80 * 10 / 8 = 100, and 50 at 7
        // gives 71.43, rounded to 71.
        double tenths = goods["index"].num() > 0 ? goods["index"].num() : kFullPrice;
        GoodsCell(cell).show(
            {.id = goods["id"],
             .count = goods["count"],
             .price = {.amount = goods["money"], .currency = CostLine::kPoints, .held = Guild::contribution(), .unit = "帮贡"},
             .oldPrice = std::round(goods["money"].num() * kFullPrice / tenths),
             .discount = tenths,
             .soldOut = goods["type"] == Bought,
             .buy = [this, goods, index] { buy(goods, index); }});
        cell.get("img_huajiaxian").setVisible(tenths < kFullPrice);
    }

    void buy(const Value& goods, int index) {
        // The list counts from 1 but the request from 0, so the third cell sends 2. The goods' own
        // id goes along with it.
        ask(C_914_IntStrMsg, {{"intValue", index - 1}, {"strValue", goods["chrId"]}},
            {.store = [goods] { goods.set("type", Bought); }, .draw = [this] { refresh(); }});
    }

    Com_listView grid_;
};
PAGE(Panel_family_play_shop);
