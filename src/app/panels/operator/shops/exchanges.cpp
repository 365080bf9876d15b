// Goods for the event's points, for cards, and for collected items.
#include "app/manager/prompts/PromptManager.h"
#include "app/panels/operator/shop_pages.h"
#include "app/ui/widgets/looks.h"
#include "app/util.h"

namespace {

// Three of the four pages take their list from PointsExchangePage and change only what differs:
// priceOf() finds the number in their form of "para", describe() replaces goods after the defaults
// are set, and draw() runs the base first and then fills labels of its own. The fourth draws its
// own cells, because its cost is a set of items and not one number. All purchases end in claim();
// on the coupon page a prompt may come before it.
class Panel_qdhd_xfjf : public PointsExchangePage {
public:
    Panel_qdhd_xfjf() : PointsExchangePage({.layout = "UI_qdhd_xfjf.csb", .title = "消费积分"}) {}
};
PAGE(Panel_qdhd_xfjf, .daily = true, .sample = sampleTab(21));

// A coupon lowers the price: "para" is "price:price with a coupon:coupon,how many".
class Panel_qdhd_bjjfdh : public PointsExchangePage {
public:
    Panel_qdhd_bjjfdh() : PointsExchangePage({.layout = "UI_qdhd_bjjfdh.csb", .title = "积分兑换"}) {}

private:
    // The mode travels in the count of the claim, 1 for plain and 2 with a coupon, so the numbers
    // are part of the message.
    enum Mode { kPlain = 1, kWithCoupon };

    static CostLine::Item couponOf(const EventPageRow& row) { return CostLine::of(paraOf(row)[3]); }
    // With "100:80:I5,2" the first field gives 100. The base would split the whole string at the
    // comma and get "100:80:I5", which is no price.
    double priceOf(const EventPageRow& row) const override { return util::splitList(paraOf(row)[1], ",")[1].num(); }

    void draw() override {
        PointsExchangePage::draw();
        // The line above the list names the coupon of the first row for the whole page, and stays
        // empty when that row has none.
        const Value coupon = couponOf(row(1)).id;
        const std::string line = coupon ? ActiveLangConst("txt_qdhd_bjjfdh_1", ItemConst::getItemName(coupon), inBag(coupon)) : "";
        showWords(widget.get("txt_count"), line);
    }

    void describe(Node cell, const EventPageRow& row, GoodsCell::Goods& goods) override {
        const double reduced = paraOf(row)[2].num();
        showWords(cell.get("txt_zk_count"), "用券：" + colored(numberText(reduced) + "积分", points() >= reduced));
        // Replaces the direct claim that the base has set, so that the choice comes before the
        // purchase.
        goods.buy = [this, row] { askForCoupon(row); };
    }

    void askForCoupon(const EventPageRow& row) {
        constexpr int kWithCross = 3;
        const CostLine::Item coupon = couponOf(row);
        // Without a coupon, or with too few, there is nothing to choose: with 1 held of 2 needed
        // the plain purchase goes out and no prompt opens.
        if (!coupon.id || inBag(coupon.id) < coupon.need.num()) return onBuy(row, kPlain);

        // Only the points can fall short here. The coupons were counted above, so their colour is
        // fixed to green.
        const char* color = points() >= priceOf(row) ? "00ff00" : "ff0000";
        const std::string couponName = ItemConst::getItemName(coupon.id);
        const std::string text = ActiveLangConst("qdhd_jfdh_txt_1", color, priceOf(row), "00ff00", couponName, coupon.need);
        // The answer comes later, when the page may no longer be on show, hence whileShown()
        // around both choices.
        auto buyIn = [this, row](Mode mode) { return whileShown([this, row, mode] { onBuy(row, mode); }); };
        PromptManager::showPrompt(text, buyIn(kWithCoupon), buyIn(kPlain),
                                  {{"buttonNum", kWithCross}, {"okTitle", "用券"}, {"cancelTitle", "不用券"}});
    }

    void onBuy(const EventPageRow& row, Mode mode) { claim(row, {.then = Then::AsksAgain, .count = mode}); }
};
PAGE(Panel_qdhd_bjjfdh, .daily = true, .sample = sampleTab(71));

// The treasure hunt's shop, whose currency is a card in the bag. Nothing is ever stamped.
class Panel_qdhd_cfsd : public ItemPointsPage {
public:
    Panel_qdhd_cfsd() : ItemPointsPage({.layout = "UI_qdhd_cfsd.csb", .title = "财富商店"}) {}

private:
    void draw() override {
        PointsExchangePage::draw();
        widget.get<Text>("txt_label").set(ItemConst::getItemName(costItem()) + "：");
    }

    void describe(Node, const EventPageRow& row, GoodsCell::Goods& goods) override {
        // The base has set the event's points as currency. With "I2214001,5" the cell now charges
        // 5 of I2214001 against what the bag holds.
        goods.price = {.amount = priceOf(row), .currency = paraOf(row, ",")[1], .held = points()};
        goods.soldOut = false;
    }
};
PAGE(Panel_qdhd_cfsd, .daily = true, .sample = sampleTab(9));

// A reward for a set of collected items: "para" is "item,count:item,count". The server says what is missing.
class Panel_qjcj_jzyl : public OperatorPage {
public:
    Panel_qjcj_jzyl() : OperatorPage({.layout = "UI_qjcj_jzyl.csb", .title = "集宝有礼"}) {}

private:
    void draw() override {
        showRows("list", rows(), [this](Node cell, const EventPageRow& row) {
            GoodsCell::Goods goods = goodsOf(row);
            goods.soldOut = isUsedUp(row);
            // The limit gives way to the stamp once the row is used up.
            goods.limit = goods.soldOut ? "" : limitOf(row, row["conditoDesc"].str());
            goods.buyTitle = "兑换";
            goods.buy = [this, row] { claim(row, {.then = Then::CountsUp}); };
            GoodsCell(cell).show(goods);
            showSet(cell.get("list_reward"), MyUtil::itemsOf(paraOf(row)));
        });
    }

    static void showSet(Node list, const std::vector<MyUtil::ItemInfo>& items) {
        // The items are captured by value, because the vector is a temporary of the caller and
        // gone after the call.
        Com_listView(list, items.size(), {.fadeIn = false}, [items](Node cell, const Value&, int position) {
            // Positions count from 1 and the vector from 0.
            MyUtil::setItemInfo(cell.get("icon"), items[static_cast<size_t>(position) - 1]);
            // The sign stands between items, so of three it follows the first and the second but
            // not the last.
            cell.get("img_jiahao").setVisible(static_cast<size_t>(position) < items.size());
        });
    }
};
PAGE(Panel_qjcj_jzyl, .daily = true, .sample = sampleTab(62));

}  // namespace
