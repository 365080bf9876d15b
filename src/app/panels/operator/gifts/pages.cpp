// Gifts for diamonds, a counter with its reward, an exchange and a treasure hunt, which any of the operator's windows may show.
#include "app/panels/operator/hunt_showcase.h"
#include "app/panels/operator/shop_pages.h"
#include "app/ui/widgets/looks.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/util.h"

using Const::Active_HasGet;

namespace {

// "para" is "today's recharge that unlocks it,price".
class Panel_jqsf_czlb : public OperatorPage {
public:
    Panel_jqsf_czlb() : OperatorPage({.layout = "UI_jqsf_czlb.csb", .title = "充值礼包", .asksAgainOn = {.todaysRecharge = true}}) {}

private:
    void draw() override {
        showRows("list", rows(), [this](Node cell, const EventPageRow& row) {
            const Value terms = paraOf(row, ",");
            // With "100,30" and 60 recharged today, 40 is missing. At zero or below the tip is
            // emptied, not skipped, so that a redrawn cell loses its old text.
            const double missing = terms[1].num() - net().getTodayRechargeGold().num();
            showWords(cell.get("txt_tip"), missing > 0 ? LangConst("txt_hd_szmj_txt1", missing) : "");
            GoodsCell::Goods goods = goodsOf(row);
            // For sold-out goods the price stays as goodsOf() left it.
            if (!goods.soldOut) goods.price = {terms[2].num()};
            goods.buy = [this, row] { claim(row, {}); };
            showBundle(cell, row, goods);
        });
    }
};
PAGE(Panel_jqsf_czlb, .daily = true, .sample = sampleTab(18));

class Panel_sjfl_cjlb : public OperatorPage {
public:
    Panel_sjfl_cjlb() : OperatorPage({.layout = "UI_sjfl_cjlb.csb", .title = "超级礼包"}) {}

private:
    void draw() override {
        constexpr int kTargetTab = 4;
        const Value tab = descPart(kTargetTab);
        widget.get<Button>("btn_go").onClick([this, tab] { goToTab(tab); }).setVisible(!tab.str().empty());
        const Com_listView& list = showRows("list", rows(), [this](Node cell, const EventPageRow& row) {
            // As the price is set just for goods still on sale, a sold-out row keeps what
            // goodsOf() gave it. The limit is shown in both cases.
            GoodsCell::Goods goods = goodsOf(row);
            if (!goods.soldOut) goods.price = {row["para"].num()};
            goods.limit = limitOf(row, LangConst("txt_qdhd_7_xsbg_1"));
            goods.buy = [this, row] { claim(row, {.then = Then::SellsOut}); };
            showBundle(cell, row, goods);
        });
        showScrollHint(list, widget.get("img_bottom"));
    }
};
PAGE(Panel_sjfl_cjlb, .daily = true, .sample = sampleTab(51));

// One number that grows, and a reward that the server may offer again and again.
class Panel_sjfl_mfzh : public OperatorPage {
public:
    Panel_sjfl_mfzh() : OperatorPage({.layout = "UI_sjfl_mfzh.csb", .title = "免费钻石"}) {}

private:
    void draw() override {
        constexpr int kTips = 4;
        const EventPageRow goal = row(1);
        widget.get<Text>("txt_total_num").set(goal["counter"].num());
        showWords(widget.get("txt_tips"), descPart(kTips).str());
        // The picture goes away just for a claimed reward; it stays while the goal is not reached
        // yet.
        widget.get("Image_33").setVisible(goal["status"] != Active_HasGet);

        // A claim puts the status back to Active_NotGet and not to Active_HasGet, since the reward
        // is not used up by it. The row can be claimed again as soon as new content says so. The
        // lambda holds the row it was drawn with, so the reset hits the same row that was claimed.
        auto reset = [goal] { goal.set("status", Const::Active_NotGet); };
        // The tab's dot goes out with the claim, as this page has a single reward and nothing else
        // could keep it alight.
        auto send = [this, goal, reset] { claim(goal, {.then = Then::Keeps, .dot = TabDot::GoesOut, .store = reset}); };
        ClaimRow(widget.get("lay_claim")).show({.status = goal["status"], .claim = send});
    }
};
PAGE(Panel_sjfl_mfzh, .sample = sampleTab(12));

class Panel_sjfl_sjdh : public ItemPointsPage {
public:
    Panel_sjfl_sjdh() : ItemPointsPage({.layout = "UI_qdhd_7_jfdh.csb", .title = "收集兑换"}) {}

private:
    // The label names the item that is paid with, which depends on the content and so cannot be
    // set in build().
    void onContent() override { widget.get<Text>("txt_label").set(LangConst("txt_sjfl_sjdh_1", ItemConst::getItemName(costItem()))); }

    void describe(Node cell, const EventPageRow& row, GoodsCell::Goods& goods) override {
        std::string titles = row["conditoDesc"].str();
        // The parts of the title share one text here: "A^B" is shown as "A B".
        util::replaceAll(titles, "^", " ");
        cell.get<Text>("txt_title_2").set(titles);
        // The amount stands without a unit, because the price is in items.
        goods.price.unit.clear();
        goods.soldOut = isUsedUp(row);
    }
};
PAGE(Panel_sjfl_sjdh, .daily = true, .sample = sampleTab(53));

// When the hunt has closed, the prizes that it showed last stay.
class Panel_xbhd_xsxb : public HuntShowcasePage {
public:
    Panel_xbhd_xsxb() : HuntShowcasePage({.layout = "UI_xbhd_xsxb.csb", .title = "限时寻宝"}) {}

private:
    void draw() override {
        // The base reports empty prizes too, but goes on and draws the empty lists. Returning to
        // it just with prizes at hand leaves the old ones in place.
        if (row(1)["rewards"].empty()) net().showErrTxt("活动入口已关闭");
        else HuntShowcasePage::draw();
    }
};
PAGE(Panel_xbhd_xsxb, .sample = sampleTab(58));

}  // namespace
