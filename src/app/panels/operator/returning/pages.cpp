// What a returning player gets for logging in, can invest in and can buy.
#include "app/manager/config/recharge.h"
#include "app/myutil/costs.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/sales/paid_offer.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/widgets/looks.h"

namespace {

// Shared drawing for pages of plain goals. A page that needs more overrides draw() and calls this
// one first.
class TitledGoalsPage : public OperatorPage {
public:
    using OperatorPage::OperatorPage;

protected:
    void draw() override {
        showRows("list", rows(), [this](Node cell, const EventPageRow& row) {
            ClaimRow::Goal goal = goalOf(row);
            // The words are meant as plain text, so signs in them must not be read as markup.
            goal.title = escapeMarkup(row["conditoDesc"].str());
            ClaimRow(cell).show(goal);
        });
    }
};

// Needs nothing beyond the shared list.
class Panel_lyhg_hgdl : public TitledGoalsPage {
public:
    Panel_lyhg_hgdl() : TitledGoalsPage({.layout = "UI_lyhg_hgdl.csb", .title = "回归登录"}) {}
};
PAGE(Panel_lyhg_hgdl, .sample = sampleTab(74));

// The last row's "para" begins with the goods that unlock the rows. The first row is reached as soon as they are bought.
class Panel_lyhg_tzjh : public TitledGoalsPage {
public:
    Panel_lyhg_tzjh() : TitledGoalsPage({.layout = "UI_lyhg_tzjh.csb", .title = "投资计划", .asksAgainOn = {.recharge = true}}) {}

private:
    void draw() override {
        TitledGoalsPage::draw();
        // A missing or zero id skips the lookup and leaves the goods empty, which hides the whole
        // offer. The list above it is drawn either way.
        const double goodId = paraOf(lastRow())[1].num();
        const Value goods = goodId > 0 ? GameConfigManager::getGameRechargeByGoodId(goodId) : Value();
        Node offer = widget.get("lay_invest").setVisible(bool(goods));
        if (!goods) return;
        offer.get<Text>("txt_cost").set(LangConst("txt_hd_sclb4", goods["rmb"]));
        // The id and the end time are copied for the press, which comes after this method has
        // returned.
        Node button = offer.get("btn_touzi").onClick([id = goods["id"], end = endTime()] { buyUntil(end, id); });
        // The first row tells whether the goods were bought: once it can be claimed or is taken,
        // the button goes grey and they can't be bought twice.
        MyUtil::setButtonEnable(button, row(1)["status"].i() == Const::Active_NotGet);
    }
};
PAGE(Panel_lyhg_tzjh, .sample = sampleTab(75));

// One item for the diamonds in "para".
class Panel_lyhg_djzs : public OperatorPage {
public:
    Panel_lyhg_djzs() : OperatorPage({.layout = "UI_lyhg_djzs.csb", .title = "道具直售"}) {}

private:
    void draw() override {
        const EventPageRow sale = row(1);
        // The first reward is the item on sale. Without a row there is none, and the page hides
        // the whole place and leaves its parts unset.
        const Value goods = sale["rewards"][1];
        Node place = widget.get("lay_goods").setVisible(bool(goods));
        if (!goods) return;

        const double price = sale["para"].num();
        // A limit of 3 with 1 bought leaves 2.
        const int left = sale["playersurpluscount"].i() - sale["count"].i();
        showReward(place.get("icon"), goods);
        showWords(place.get("txt_name"), ActiveLangConst("txt_lyhd_3") + ItemConst::getItemName(goods["id"]) + "*" + goods["count"].str());
        // Passed as a function and not as finished words, so that the colour can be worked out
        // again when the player's diamonds change.
        followWords(place.get("txt_cost"),
                    [price] { return ActiveLangConst("txt_lyhd_2") + colored(price, hasDiamonds(price)) + LangConst("common_diamond"); });
        showWords(place.get("txt_times"), LangConst("txt_hd_jqsf1") + colored(left, left >= 0));
        // At exactly 0 left the button gives way to the mark on the next line. The sale is copied
        // into the handler for the later press.
        place.get("btn_get").onClick([this, sale] { claim(sale, {.then = Then::CountsUp, .count = {}}); }).setVisible(left != 0);
        place.get("img_get").setVisible(left == 0);
    }
};
PAGE(Panel_lyhg_djzs, .daily = true, .sample = sampleTab(78));

}  // namespace
