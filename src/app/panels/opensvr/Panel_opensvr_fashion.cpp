// Four pieces of fashion, each sold once for diamonds.
#include "app/manager/activity/ActiveManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

using namespace Const;

// Fills four panes from the first four sub-rows, each with an item, a price in diamonds and a
// button to buy. The same draw() serves the first showing and later ones, and the tint of a price
// follows the player's diamonds.
class Panel_opensvr_fashion : public ActivityPage {
public:
    Panel_opensvr_fashion() : ActivityPage({.layout = "UI_opensvr_fashion.csb", .asks = Asks::Once}) {}

private:
    // Goods and prices come from the configuration, so they can show before the server has
    // answered.
    void build() override { draw(); }
    std::string timeText() const override { return LangConst("txt_kfhd_zbfl1", ActiveManager::getAcitveShowTime(row(), AppUtil::kDate)); }

    void draw() override {
        constexpr int kPanes = 4;
        Value rows = subRows();
        // Rows count from 1 but panes from 0: rows[1] goes to "pane_0".
        for (int position = 1; position <= kPanes; ++position)
            showGoods(widget.get("pane_" + std::to_string(position - 1)), rows[position]);
    }

    void showGoods(Node pane, const Value& goods) {
        constexpr Color kBoughtColor{229, 213, 167};
        std::vector<MyUtil::ItemInfo> items = MyUtil::itemsOf(goods["rewardPar"]);
        // A row without rewards hides its pane, and the return below keeps items[0] from being
        // read on an empty list.
        pane.setVisible(!items.empty());
        if (items.empty()) return;
        bool bought = statusOf(goods["id"]) == Active_HasGet;
        auto buyGoods = [this, goods] { claim(goods["id"], {.refused = [] { net().showError("e_02030"); }}); };
        GoodsCell(pane).show(
            {.id = items[0].id, .count = items[0].count, .enabled = !bought, .buyTitle = bought ? "已购买" : "立即抢购", .buy = buyGoods});
        Value price = goods["completeConditionPar"][1];
        const Text text = pane.get<Text>("txt_xianjia").set(price.str() + "钻石");
        // A bought piece keeps its fixed colour however many diamonds the player has.
        followPurse(text, [=] { text.setColor(bought ? kBoughtColor : metTint(hasDiamonds(price))); });
    }
};
PAGE(Panel_opensvr_fashion);
