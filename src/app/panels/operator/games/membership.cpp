// The membership card for real money, with its daily sign-in and its shop.
#include "app/manager/TipsManager.h"
#include "app/panels/operator/shop_pages.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/sales/paid_offer.h"
#include "app/ui/widgets/looks.h"
#include "app/util.h"
#include "core/clock.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

namespace {

// Only today's rows show: "para" begins with "month-day". The button is never grey; the server says what is missing.
class Panel_mvhd_mvqd : public OperatorPage {
public:
    Panel_mvhd_mvqd() : OperatorPage({.layout = "UI_mvhd_mvqd.csb", .title = "会员签到"}) {}

private:
    void onContent() override {
        // The day is taken from the server's time, not from the device's clock, which the player
        // could have set differently.
        const Clock::Date today = Clock::localDate(Value(net().getServerTimeSecond()).i64());
        // The rows are picked when content arrives, not on each draw, so draw() and the roll-up of
        // the dot work on the same set. The first part of "para" is split at "-": "3-7" matches on
        // 7 March. Month and day are compared as numbers.
        today_ = rowsWhere([today](const EventPageRow& row) {
            const Value date = util::splitList(paraOf(row)[1], "-");
            return date[1].i() == today.month && date[2].i() == today.day;
        });
    }

    void draw() override {
        // Each row's claim gets its own copy of this lambda, because a tap comes long after draw()
        // has returned.
        auto rollUp = [this] {
            if (!anyClaimable(today_)) clearTabDot();
        };
        showRows("list", today_, [this, rollUp](Node cell, const EventPageRow& row, int number) {
            const bool taken = row["status"] == Active_HasGet;
            // Whatever is not taken is shown as claimable, even a row that is still Active_NotGet.
            // The red dot keeps to the true status.
            ClaimRow(cell).show({.status = taken ? Active_HasGet : Active_CanGet,
                                 .title = number == 1 ? "每日签到" : "会员专享",
                                 .rewards = row["rewards"],
                                 .claim = [this, row, rollUp] { claim(row, {.store = rollUp}); },
                                 .redDot = row["status"] == Active_CanGet});
        });
    }

    Value today_;
};
PAGE(Panel_mvhd_mvqd, .daily = true, .sample = sampleTab(87));

class Panel_mvhd_mvzg : public OperatorPage {
public:
    Panel_mvhd_mvzg() : OperatorPage({.layout = "UI_mvhd_mvzg.csb", .title = "会员直购", .asksAgainOn = {.recharge = true}}) {}

private:
    void build() override {
        showWords(widget.get("panel_desc"), ActiveLangConst("txt_mv_1"));
        widget.get("tips_title").onClick([this] {
            // The tap is tied once in build(), so the row is read at the moment of the tap and
            // fits the latest content. Without a first item nothing happens.
            if (const Value item = row(1)["rewards"][1]) TipsManager::show(item["id"]);
        });
    }

    void draw() override {
        const EventPageRow card = row(1);
        showPrizes(widget.get("list_reward"), card["rewards"]);
        PaidOffer(widget).show(
            {.goodId = card["para"], .status = card["status"], .claim = [this, card] { claim(card, {}); }, .soldUntil = endTime()});
        // Just a card that waits to be claimed gets the first picture. One not yet bought and one
        // already claimed share the second.
        showArtOver(widget.get("img"), card["status"] == Active_CanGet ? "img_ljlq.png" : "img_jhmv.png");
    }
};
PAGE(Panel_mvhd_mvzg, .sample = sampleTab(86));

class Panel_mvhd_wxhlg : public BatchShopPage {
public:
    Panel_mvhd_wxhlg() : BatchShopPage({.layout = "UI_qdhd_7_wxhl.csb", .title = "会员欢乐购"}) {}

private:
    void describe(const EventPageRow& row, GoodsCell::Goods& goods) override {
        // The base fills the goods first and the label is added to its result. In the reverse
        // order the base could overwrite it.
        BatchShopPage::describe(row, goods);
        goods.price.label = LangConst("txt_mvqd_wxhl_1");
    }
};
PAGE(Panel_mvhd_wxhlg, .daily = true, .sample = sampleTab(85));

}  // namespace
