// The sign-in pages of the celebrations, and the privilege card with its own sign-in and shop.
#include "app/manager/TipsManager.h"
#include "app/panels/operator/shop_pages.h"
#include "app/panels/operator/sign_in.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/sales/paid_offer.h"
#include "app/ui/widgets/looks.h"
#include "app/util.h"
#include "core/clock.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

namespace {

class Panel_qdhd_qfqd : public SignInGridPage {
public:
    Panel_qdhd_qfqd() : SignInGridPage({.layout = "UI_qdhd_qfqd.csb", .title = "庆典签到"}) {}
};
PAGE(Panel_qdhd_qfqd, .sample = sampleTab(10));

// The days as tabs. The last three rows are no days: they exchange what signing gives, "item,count" in their "para".
class Panel_qjcj_dlzf : public SignInPage {
public:
    Panel_qjcj_dlzf() : SignInPage({.layout = "UI_qjcj_dlzf.csb", .title = "登录祝福"}) {}

private:
    static constexpr int kExchanges = 3;

    void onContent() override { day_ = 1; }

    void draw() override {
        const int all = static_cast<int>(rows().size());
        const Value days = rows(1, all - kExchanges);
        showInnerTabs("list_type", days, day_, [](Node cell, const EventPageRow& day, int number) {
            showWordedArt(cell.get("img_wk"), formatText("qjcj_week_%d.png", {number}), formatText("第%d天", {number}));
            cell.get("img_bq").setVisible(day["status"] == kMissed);
            cell.get("img_red").setVisible(day["status"] == Active_CanGet);
        });
        updateTab(days[day_]);
        showRows("list", rows(std::max(1, all - kExchanges + 1), all),
                 [this](Node cell, const EventPageRow& row, int number) { drawExchange(cell, row, number); });
    }

    void updateTab(const EventPageRow& day) {
        Node place = widget.get("lay_day").setVisible(bool(day));
        MyUtil::showItems(place.get("list_qd_reward"), day["rewards"]);
        showDay(place, day, TabDot::Stays);
    }

    void drawExchange(Node cell, const EventPageRow& row, int number) {
        const CostLine::Item cost = CostLine::of(row["para"]);
        const bool held = inBag(cost.id) >= cost.need.num();
        MyUtil::loadTextureToVirutalSize(cell.get("img_rank"), formatText("qjcj_reward_%d.png", {number}), true);
        ClaimRow(cell).show(
            {.status = isUsedUp(row) ? Active_HasGet : Active_CanGet,
             .title = formatText(row["conditoDesc"].str(), {metColor(held)}),
             .rewards = row["rewards"],
             .claim = [this, row] { claim(row, {.then = Then::CountsUp, .store = [this] { day_ = 1; }}); },
             .claimTitle = "兑换",
             .redDot = false});
    }

    int day_ = 1;
};
PAGE(Panel_qjcj_dlzf, .sample = sampleTab(63));

// Only today's rows show: "para" begins with "month-day". The button is never grey; the server says what is missing.
class Panel_mvhd_mvqd : public OperatorPage {
public:
    Panel_mvhd_mvqd() : OperatorPage({.layout = "UI_mvhd_mvqd.csb", .title = "会员签到", .asksAgainOn = {.newDay = true}}) {}

private:
    void onContent() override {
        const Clock::Date today = Clock::localDate(Value(net().getServerTimeSecond()).i64());
        today_ = rowsWhere([today](const EventPageRow& row) {
            const Value date = util::splitList(paraOf(row)[1], "-");
            return date[1].i() == today.month && date[2].i() == today.day;
        });
    }

    void draw() override {
        auto rollUp = [this] {
            if (!anyClaimable(today_)) clearTabDot();
        };
        showRows("list", today_, [this, rollUp](Node cell, const EventPageRow& row, int number) {
            const bool taken = row["status"] == Active_HasGet;
            ClaimRow(cell).show({.status = taken ? Active_HasGet : Active_CanGet,
                                 .title = number == 1 ? "每日签到" : "会员专享",
                                 .rewards = row["rewards"],
                                 .claim = [this, row, rollUp] { claim(row, {.store = rollUp}); },
                                 .redDot = row["status"] == Active_CanGet});
        });
    }

    Value today_;
};
PAGE(Panel_mvhd_mvqd, .sample = sampleTab(87));

class Panel_mvhd_mvzg : public OperatorPage {
public:
    Panel_mvhd_mvzg() : OperatorPage({.layout = "UI_mvhd_mvzg.csb", .title = "会员直购", .asksAgainOn = {.recharge = true}}) {}

private:
    void build() override {
        showWords(widget.get("panel_desc"), ActiveLangConst("txt_mv_1"));
        widget.get("tips_title").onClick([this] {
            if (const Value item = row(1)["rewards"][1]) TipsManager::show(item["id"]);
        });
    }

    void draw() override {
        const EventPageRow card = row(1);
        showPrizes(widget.get("list_reward"), card["rewards"]);
        PaidOffer(widget).show({.goodId = card["para"], .status = card["status"], .claim = [this, card] { claim(card, {}); }});
        showArtOver(widget.get("img"), card["status"] == Active_CanGet ? "img_ljlq.png" : "img_jhmv.png");
    }
};
PAGE(Panel_mvhd_mvzg, .sample = sampleTab(86));

class Panel_mvhd_wxhlg : public BatchShopPage {
public:
    Panel_mvhd_wxhlg() : BatchShopPage({.layout = "UI_qdhd_7_wxhl.csb", .title = "会员欢乐购", .asksAgainOn = {.newDay = true}}) {}

private:
    void describe(const EventPageRow& row, GoodsCell::Goods& goods) override {
        BatchShopPage::describe(row, goods);
        goods.price.label = LangConst("txt_mvqd_wxhl_1");
    }
};
PAGE(Panel_mvhd_wxhlg, .sample = sampleTab(85));

}  // namespace
