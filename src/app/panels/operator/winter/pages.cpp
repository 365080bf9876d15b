// The winter festival's rewards for recharging and signing in, and its two shops.
#include "app/panels/operator/shop_pages.h"
#include "app/panels/operator/sign_in.h"
#include "app/panels/operator/threshold_page.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/widgets/looks.h"

namespace {

// Gives the recharging and signing-in pages just a layout and a title, and leaves their work to
// the base classes. The diamond shop groups its rows by number, makes a tab of each group and
// lists the goods of the chosen one. The other shop keeps row 1 apart as the draw and hands the
// remaining rows to the list as offers.
class Panel_hqsd_ljcz : public TotalRechargePage {
public:
    Panel_hqsd_ljcz() : TotalRechargePage({.layout = "UI_hqsd_ljcz.csb", .title = "累计充值", .belongs = Belongs::ById}) {}
};
PAGE(Panel_hqsd_ljcz, .sample = sampleTab(123));

class Panel_hqsd_mrqd : public SignInGridPage {
public:
    Panel_hqsd_mrqd() : SignInGridPage({.layout = "UI_hqsd_mrqd.csb", .title = "每日签到", .belongs = Belongs::ById}) {}
};
PAGE(Panel_hqsd_mrqd, .sample = sampleTab(122));

// Goods for diamonds in groups, whose number is "conditoDesc". Those of status 0 are not on sale yet.
class Panel_hqsd_sdsc : public OperatorPage {
public:
    Panel_hqsd_sdsc() : OperatorPage({.layout = "UI_hqsd_sdsc.csb", .title = "双旦商城", .belongs = Belongs::ById}) {}

private:
    static double groupOf(const EventPageRow& row) { return row["conditoDesc"].num(); }

    void draw() override {
        const Value groups = grouped(rows(), groupOf);
        // Highest group number first: 1, 3, 2 become 3, 2, 1. The first row can speak for its
        // group, since the rows in it share the number.
        groups.sort([](const Value& a, const Value& b) { return groupOf(a[1]) > groupOf(b[1]); });
        // New rows may bring fewer groups than before, so a choice that no longer exists falls
        // back to the first tab.
        if (!groups[group_]) group_ = 1;
        showInnerTabs("tab_list", groups, group_, [this](Node cell, const Value& group, int tab) {
            cell.fields().set("normalImg", "tabhengxiang.png");
            cell.fields().set("selectImg", "tabhengxiangxuanzhong.png");
            Text title = cell.get<Text>("title");
            title.set(ActiveLangConst("txt_hqsd_sdsc_1", groupOf(group[1])));
            title.setColor(tab == group_ ? Const::TAB_SELECTED_COLOR : Const::TAB_DEFAULT_COLOR);
        });
        showRows("list", groups[group_], [this](Node cell, const EventPageRow& row) { drawGoods(cell, row); });
    }

    void drawGoods(Node cell, const EventPageRow& row) {
        // The festival's window names this event among those on which it asks again, so a purchase
        // can change the tabs too.
        auto renewTabs = [] { net().dispatchEvent(EVENT_FLPS_UPDATE_ACTIVE); };
        GoodsCell::Goods goods = goodsOf(row);
        goods.limit = limitOf(row, LangConst("txt_qdhd_7_xsbg_1"));
        // Goods of another status are still listed, but can't be bought.
        goods.enabled = row["status"] == Const::Active_CanGet;
        goods.buy = [this, row, renewTabs] { claim(row, {.then = Then::SellsOut, .store = renewTabs}); };
        showBundle(cell, row, goods);
        followWords(CostLine(cell.find("txt_price")), [price = paraOf(row)[1].num()] { return EventLines::diamonds(price); });
    }

    // The tab's position in the sorted list, counted from 1, and not the group's own number. It
    // outlives a redraw.
    int group_ = 1;
};
PAGE(Panel_hqsd_sdsc, .daily = true, .sample = sampleTab(121));

// Row 1 is a draw for the token in its "para". The others are offers for real money.
class Panel_hqsd_sdwb : public PaidOffersPage {
public:
    Panel_hqsd_sdwb()
        : PaidOffersPage({.layout = "UI_hqsd_sdwb.csb", .title = "双旦挖宝", .belongs = Belongs::ById, .asksAgainOn = {.recharge = true}}) {
    }

private:
    void build() override {
        // The number is both the end of the button's name and the count sent: btn_10 claims row 1
        // with a count of 10.
        for (int count : {1, 10}) {
            Button button = widget.get<Button>("btn_" + std::to_string(count));
            button.onClick([this, count] { claim(row(1), {.then = Then::AsksAgain, .count = count}); });
        }
        // A change in the bag redraws the token count alone, not the offers.
        onWhileShown(EVENT_BAG_CHANGE, [this] { showTokens(); });
    }

    void showTokens() const {
        // The whole "para" is the token here, with no price to split off.
        showWords(widget.get("lay_draw").get("txt_num"), ActiveLangConst("txt_hqsd_sdwb_1") + colored(inBag(row(1)["para"]), true));
    }

    // Starts after the draw's row: of five rows, 2 to 5 are offers.
    Value offers() const override { return rows(2, static_cast<int>(rows().size())); }

    void draw() override {
        Node block = widget.get("lay_draw").setVisible(bool(row(1)));
        MyUtil::showItems(block.get("list_reward"), row(1)["rewards"]);
        showTokens();
        showRows("list", offers(), [this](Node cell, const EventPageRow& offer) {
            MyUtil::showItems(cell.get("list_reward"), offer["rewards"]);
            showOffer(cell, offer, "txt_limit");
            // For the three usual statuses the cell stays as showOffer left it. Outside that range
            // the button gives way to the mark, so this has to come after showOffer.
            if (offer["status"].i() >= Const::Active_NotGet && offer["status"].i() <= Const::Active_HasGet) return;
            cell.get("btn_buy").setVisible(false);
            cell.get("img_get").setVisible(true);
        });
    }
};
PAGE(Panel_hqsd_sdwb, .sample = sampleTab(120));

}  // namespace
