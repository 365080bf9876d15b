// What the Qixi festival sells for diamonds, and exchanges for points and items.
#include "app/manager/TipsManager.h"
#include "app/panels/operator/shop_pages.h"
#include "app/ui/widgets/looks.h"
#include "app/util.h"

namespace {

// "I2300001,5:I2600001,1"
Value itemsIn(const Value& text) { return util::splitList(text, ":"); }

class Panel_qdhd_7_wxhl : public BatchShopPage {
public:
    Panel_qdhd_7_wxhl() : BatchShopPage({.layout = "UI_qdhd_7_wxhl.csb", .title = "无限欢乐购"}) {}
};
PAGE(Panel_qdhd_7_wxhl, .daily = true, .sample = sampleTab(20));

// The same shelves, but one piece a tap, up to a limit.
class Panel_qdhd_7_xsbg : public BatchShopPage {
public:
    Panel_qdhd_7_xsbg() : BatchShopPage({.layout = "UI_qdhd_7_wxhl.csb", .title = "限时补购"}) {}

private:
    // Receives the goods already filled in and changes only what differs here: the limit text, the
    // sold-out mark and what a tap does. Whatever else they hold stays as it came.
    void describe(const Value& row, GoodsCell::Goods& goods) override {
        goods.limit = limitOf(row, LangConst("txt_qdhd_7_xsbg_1"));
        // The |= keeps a sold-out mark that the goods already carry; a plain assignment would put
        // such a row back on sale whenever isUsedUp is false.
        goods.soldOut |= isUsedUp(row);
        // The row is captured by value because the handler runs on a later tap, when the reference
        // passed to this method is no longer valid.
        goods.buy = [this, row] { claim(row, {.then = Then::CountsUp}); };
    }
};
PAGE(Panel_qdhd_7_xsbg, .daily = true, .sample = sampleTab(24));

// Fashions, each for a price and so many of an item: "para" is "680:I2214001,5".
class Panel_qdhd_7_szzg : public OperatorPage {
public:
    Panel_qdhd_7_szzg() : OperatorPage({.layout = "UI_qdhd_7_szzg.csb", .title = "时装直购"}) {}

private:
    void draw() override {
        showRows("listview", rows(), [this](Node cell, const Value& row) { drawRow(cell, row); });
    }

    // Lists count from 1, so for "680:I2214001,5" para[1] is the price 680 and para[2] is
    // "I2214001,5", five pieces of one item. A sold-out row skips price, old price and need, and
    // shows only what goodsOf gave it.
    void drawRow(Node cell, const Value& row) {
        const Value para = paraOf(row);
        GoodsCell::Goods goods = goodsOf(row);
        if (!goods.soldOut) {
            goods.price = {.amount = para[1].num(), .label = LangConst("txt_qdhd_7_szzg_2")};
            goods.oldPrice = LangConst("txt_tyhd_txt2", row["conditoDesc"]);
            goods.limit = needText(CostLine::of(para[2]));
        }
        goods.buy = [this, row] { claim(row, {}); };
        GoodsCell(cell).show(goods);
    }

    // Gives the item's name and the amount needed, coloured by whether the bag holds enough: with
    // 3 of 5 in the bag "x5" gets the colour for not held, with 5 or more the other. A row without
    // an item gives an empty text.
    static std::string needText(const CostLine::Item& item) {
        if (!item.id) return "";
        const bool held = inBag(item.id) >= item.need.num();
        return ItemConst::getItemName(item.id) + colored("x" + item.need.str(), held);
    }
};
PAGE(Panel_qdhd_7_szzg, .daily = true, .sample = sampleTab(42));

// One chest, between what it may hold.
class Panel_qdhd_7_mgbx : public OperatorPage {
public:
    Panel_qdhd_7_mgbx() : OperatorPage({.layout = "UI_qdhd_7_mgbx.csb", .title = "玫瑰宝箱"}) {}

private:
    void build() override {
        // Both handlers look up row 1 at the moment of the tap instead of capturing it, since
        // build does not have the row at hand and later content may replace it.
        widget.get("panel_tips").onClick([this] {
            if (const Value chest = row(1)["rewards"][1]) TipsManager::show(chest["id"]);
        });
        widget.get<Button>("btn_get").onClick([this] { claim(row(1), {.then = Then::AsksAgain}); });
    }

    void draw() override {
        const Value chest = row(1);
        showContents(itemsIn(chest["conditoDesc"]));
        widget.get<Text>("txt_name").set(ItemConst::getItemName(chest["rewards"][1]["id"]));
        CostLine(widget.get("txt_cost")).showPrice({chest["para"].num()});
        showWords(widget.get("txt_limit"), limitOf(chest, LangConst("txt_qdhd_7_mgbx_2"), "(%d/%d)"));

        const bool soldOut = chest["status"] == Const::Active_HasGet;
        // There are three cases: a chest on sale shows the buying panel, a bought one shows the
        // mark instead, and without a row both stay hidden.
        widget.get("panel_buy").setVisible(chest && !soldOut);
        widget.get("img_get").setVisible(soldOut);
    }

    // Splits the items in their order, the first half to the left and the rest to the right. The
    // left list takes items until it holds size / 2, rounded down, so five items give two and
    // three, and a single item goes to the right.
    void showContents(const Value& items) const {
        const Value left = List{};
        const Value right = List{};
        for (const Value& item : items.items()) (left.size() < items.size() / 2 ? left : right).push(item);
        MyUtil::showItems(widget.get("list_left"), left);
        MyUtil::showItems(widget.get("list_right"), right);
    }
};
PAGE(Panel_qdhd_7_mgbx, .sample = sampleTab(43));

class Panel_qdhd_7_jfdh : public PointsExchangePage {
public:
    Panel_qdhd_7_jfdh() : PointsExchangePage({.layout = "UI_qdhd_7_jfdh.csb", .title = "积分兑换"}) {}
};
PAGE(Panel_qdhd_7_jfdh, .daily = true, .sample = sampleTab(44));

// A row's item for the rewards in its "para". The button stays at the limit: the server refuses then.
class Panel_qdhd_7_qxdh : public OperatorPage {
public:
    Panel_qdhd_7_qxdh() : OperatorPage({.layout = "UI_qdhd_7_qxdh.csb", .title = "情缘兑换"}) {}

private:
    void draw() override {
        showRows("list", rows(), [this](Node cell, const Value& row) {
            showReward(cell.get("icon"), row["rewards"][1]);
            // The "para" of a row has the form that itemsIn reads, items parted by colons, so
            // "I2300001,5:I2600001,1" shows as two rewards.
            MyUtil::showItems(cell.get("list_reward"), itemsIn(row["para"]));
            showWords(cell.get("txt"), limitOf(row, LangConst("txt_qdhd_7_qxdh_1"), "(%d/%d)"));
            // Bound anew with each drawing, so that a cell claims the row it shows now and not one
            // it showed before.
            cell.get<Button>("btn_get").onClick([this, row] { claim(row, {.then = Then::CountsUp}); });
        });
    }
};
PAGE(Panel_qdhd_7_qxdh, .daily = true, .sample = sampleTab(41));

}  // namespace
