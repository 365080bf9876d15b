// What the operator sells for diamonds: four fashions, a shop of two tabs, the mystery shop and the flash sale.
#include "app/manager/config/invest.h"
#include "app/myutil/costs.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/sales/mystery_shop.h"
#include "app/ui/sales/sale_cells.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/util.h"

using Const::Active_HasGet;

namespace {

// Four pages that sell through claims but get their goods in different ways. One puts its first
// rows into fixed panes, one switches between its own rows and those of a second activity, one
// hands its rows to a MysteryShop that calls back to query, buy and refresh, and one looks up the
// gift of each row in a config table. After a purchase a page either asks the server again or,
// where it can tell the outcome itself, counts up or marks the goods on the spot.
class Panel_qdhd_sztm : public OperatorPage {
public:
    Panel_qdhd_sztm() : OperatorPage({.layout = "UI_qdhd_sztm.csb", .title = "时装特卖"}) {}

private:
    void draw() override {
        constexpr int kPanes = 4;
        for (int slot = 0; slot < kPanes; ++slot) {
            // Panes are named from 0 and rows count from 1, so pane_0 shows row 1. A pane without
            // a row is hidden, and rows after the fourth are not shown.
            const EventPageRow offer = row(slot + 1);
            Node pane = widget.get("pane_" + std::to_string(slot)).setVisible(bool(offer));
            if (offer) drawPane(pane, offer);
        }
    }

    void drawPane(Node pane, const EventPageRow& offer) {
        const bool bought = offer["status"] == Active_HasGet;
        const double price = offer["para"].num();
        auto buyOffer = [this, offer] { claim(offer, {.then = Then::AsksAgain}); };
        GoodsCell(pane).show(
            {.id = offer["rewards"][1]["id"], .enabled = !bought, .buyTitle = bought ? "已购买" : "立即抢购", .buy = buyOffer});
        // Red also for who has just enough: nothing would be left.
        followWords(pane.get("txt_01_0"),
                    [price] { return LangConst("txt_qdhd_sztm1", net().getDiamond() > price ? "00ff00" : "ff0000", price); });
    }
};
PAGE(Panel_qdhd_sztm, .daily = true, .sample = sampleTab(4));

// The second tab sells the rows of another activity, for diamonds and an item. A row's "conditoDesc" has three lines joined by "^",
// each "label,value,icon".
class Panel_qjcj_bzsc : public OperatorPage {
public:
    Panel_qjcj_bzsc() : OperatorPage({.layout = "UI_qjcj_bzsc.csb", .title = "宝藏商城"}) {}

private:
    enum DescPart { kCaptions = 4, kSecondActivity };

    void onContent() override {
        if (descPart(kSecondActivity)) query(descPart(kSecondActivity));
        else secondRows_ = {};                     // they would be bought from the first activity
    }

    void onOtherContent(const EventPageContent& other) override {
        // Drops answers for an activity that is no longer the second one, as well as those when
        // there is none.
        if (!descPart(kSecondActivity) || other["oaid"] != descPart(kSecondActivity)) return;
        prepareRows(other);
        secondRows_ = other["list"];
        redraw();
    }

    void draw() override {
        showInnerTabs("tab_list", util::splitList(descPart(kCaptions), "&"), selected_,
                      [](Node cell, const Value& caption) { cell.get<Text>("title").set(caption); });
        showRows("list", selected_ == 1 ? rows() : secondRows_, [this](Node cell, const EventPageRow& row) { drawRow(cell, row); });
    }

    void drawRow(Node cell, const EventPageRow& row) {
        const bool isFirst = selected_ == 1;
        // An empty value stands for the page's own activity. It is fixed when the row is drawn and
        // captured with it, so the claim goes to the activity that the row came from.
        const Value activity = isFirst ? Value() : descPart(kSecondActivity);
        GoodsCell::Goods goods = goodsOf(row);
        goods.soldOut = isUsedUp(row);
        goods.buy = [this, row, activity] { claim(row, {.then = Then::CountsUp, .activity = activity}); };
        GoodsCell(cell).show(goods);

        // Only the terms depend on what the player holds, so they alone are handed to
        // followPurse() and the goods stay as drawn.
        followPurse(cell, [this, cell, row] { drawTerms(cell, row); });
    }

    // The tabs fill the same three lines differently. The first shows the value written in
    // "conditoDesc", then the price in diamonds; the second shows the diamonds, then the item cost
    // from the second field of "para". The third line is the limit in both.
    void drawTerms(Node cell, const EventPageRow& row) const {
        const bool isFirst = selected_ == 1;
        const Value para = paraOf(row);
        const Value lines = util::splitList(row["conditoDesc"], "^");
        const std::string price = colored(para[1].num(), hasDiamonds(para[1]));
        const CostLine::Item cost = CostLine::of(para[2]);
        const std::string itemCost = colored(cost.need, inBag(cost.id) >= cost.need.num());
        showLine(cell, 1, lines, isFirst ? util::splitList(lines[1], ",")[2].str() : price);
        showLine(cell, 2, lines, isFirst ? price : itemCost);
        showLine(cell, 3, lines, limitOf(row, ""));
        cell.get("img_strike").setVisible(isFirst && lines[1]);
    }

    static void showLine(Node cell, int number, const Value& lines, const std::string& value) {
        const std::string suffix = std::to_string(number);
        // Of "label,value,icon" only the label and the icon are read here. The value comes from
        // the caller, since most lines show a computed one.
        const Value line = util::splitList(lines[number], ",");
        cell.get<Text>("txt_title_" + suffix).set(line[1].str());
        showWords(cell.get("txt_num_" + suffix), value);
        const bool hasIcon = !line[3].str().empty();
        Node icon = cell.get("icon_" + suffix).setVisible(hasIcon);
        if (hasIcon) MyUtil::loadTextureToVirutalSize(icon, line[3], true);
    }

    Value secondRows_;
    // Tabs count from 1, and 1 is the page's own activity.
    int selected_ = 1;
};
PAGE(Panel_qjcj_bzsc, .daily = true, .sample = sampleTab(61));

// "templateId" is the time until new goods, "tempStr" the refreshes made. A row's "awardLogo" names its goods, "spare2" its rate.
class Panel_qdhd_smsc : public OperatorPage {
public:
    Panel_qdhd_smsc() : OperatorPage({.layout = "UI_qdhd_smsc.csb", .title = "神秘商城"}) {}

private:
    static constexpr int kRefresh = -1;            // in place of a slot
    static constexpr int kBought = 1;

    void build() override {
        auto buyAt = [this](const Value&, int position) { buy(position); };
        auto renew = [this] { return refresh(); };
        shop_.build(widget, {.query = [this] { query(); }, .buy = buyAt, .refresh = renew});
    }

    bool refresh() {
        // A refusal queries as well, so the page is brought up to date whichever way the refresh
        // ends.
        return claimSlot(kRefresh, {.then = Then::AsksAgain, .refused = [this] { queryAfterClaim(); }});
    }

    void onContent() override {
        // The stock is built anew from each content and keeps the order of the rows, because buy()
        // uses the position in the shop as the row number.
        MysteryShop::Stock stock{content()["templateId"].num(), content()["tempStr"].i(), {}};
        for (const EventPageRow& row : rows().items())
            stock.offers.push_back({row["awardLogo"], row["spare2"].num(), row["status"] == kBought});
        shop_.take(std::move(stock));
    }

    void draw() override { shop_.draw(); }

    void buy(int position) {
        // Then::Keeps asks for nothing afterwards, so the shop has to be told which position was
        // bought.
        claim(row(position), {.then = Then::Keeps, .store = [this, position] { shop_.markBought(position); }});
    }

    MysteryShop shop_;
};
PAGE(Panel_qdhd_smsc, .daily = true, .sample = sampleTab(6));

// Each row is a chain of gifts: its "count" is the chain and its "counter" the step. The highest chain comes first.
class Panel_qdhd_xsqg : public OperatorPage {
public:
    Panel_qdhd_xsqg() : OperatorPage({.layout = "UI_qdhd_xsqg.csb", .title = "限时抢购"}) {}

private:
    // The chain, the step and the tab together pick the gift, so the same step may hold another
    // gift on another tab.
    Value giftOf(const EventPageRow& row) const {
        return GameConfigManager::getGameXsqgGift(row["count"].i(), row["counter"].i(), tabId());
    }

    void draw() override {
        // A chain with no gift for its step in the table is left out, so the cells below need no
        // check for an empty one.
        const Value chains = rowsWhere([this](const EventPageRow& row) { return bool(giftOf(row)); });
        // Chains 1, 3 and 2 are listed as 3, 2, 1.
        chains.sort([](const EventPageRow& a, const EventPageRow& b) { return a["count"].i() > b["count"].i(); });
        const Com_listView& list = showRows("list", chains, [this](Node cell, const EventPageRow& row) {
            // The chain number is what gets claimed, not the position in the list, so sorting and
            // filtering don't affect which gift is bought.
            SaleCells::showFlashGift(cell, giftOf(row), row["status"] == Active_HasGet, [this, chain = row["count"].i()] {
                claimSlot(chain, {.then = Then::AsksAgain, .refused = [this] { queryAfterClaim(); }});
            });
        });
        showDailyScrollHint(list, widget.get("img_arrow"), "qdhd_xsqg");
    }
};
PAGE(Panel_qdhd_xsqg, .daily = true, .sample = sampleTab(7));

}  // namespace
