// Goods for real money, whose rewards are claimed after each payment. A row's "para" names the goods; "counter" were bought,
// "count" are claimed, and "playersurpluscount" is the limit.
#include "app/manager/TipsManager.h"
#include "app/manager/config/recharge.h"
#include "app/panels/operator/shop_pages.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/sales/paid_offer.h"
#include "app/ui/widgets/looks.h"

using Const::Active_CanGet;
using Const::Active_HasGet;
using Const::Active_NotGet;

namespace {

class Panel_qdhd_jfzkq : public OperatorPage {
public:
    Panel_qdhd_jfzkq() : OperatorPage({.layout = "UI_qdhd_jfzkq.csb", .title = "讨伐令礼包", .asksAgainOn = {.recharge = true}}) {}

private:
    void draw() override {
        // May be empty when the event has no rows, hence the checks of the offer below.
        const EventPageRow offer = row(1);
        showPrizes(widget.get("list_reward"), offer["rewards"]);
        updateBtnTxt(offer);
    }

    void updateBtnTxt(const EventPageRow& offer) {
        // Takes a copy of the offer, since the press comes after this method has returned.
        auto send = [this, offer] { claim(offer, {.then = Then::ClaimsPurchase}); };
        // Without an offer the status falls back to not reached, so purchaseStatus() is never
        // asked about an empty row.
        PaidOffer(widget).show(
            {.goodId = offer["para"], .status = offer ? purchaseStatus(offer) : Active_NotGet, .claim = send, .soldUntil = endTime()});
        showWords(widget.get("txt_limit"), offer ? limitOf(offer, LangConst("txt_hd_zfdh2")) : "");
    }
};
PAGE(Panel_qdhd_jfzkq, .sample = sampleTab(72));

// Two tiers. Row 1 is the first, row 2 the second at its full price, and row 3 the second for who owns the first.
class Panel_qdhd_zzjf : public OperatorPage {
public:
    Panel_qdhd_zzjf() : OperatorPage({.layout = "UI_qdhd_zzjf.csb", .title = "至尊祝福", .asksAgainOn = {.recharge = true}}) {}

private:
    // The values are row numbers, counted from 1. The first two also serve as tier numbers, and
    // kSecondTier as the number of tabs.
    enum Row { kFirstTier = 1, kSecondTier, kUpgrade };

    // New content brings the page back to the first tier, whichever was open.
    void onContent() override { tier_ = kFirstTier; }

    // Paid for, but not yet claimed.
    bool waits(Row offer) const { return row(offer)["status"] == Active_CanGet; }

    // Picks the row that sells a tier. The second tier uses the upgrade once the first is paid
    // for, claimed or not. But if the full-price row is itself waiting to be claimed, it stays, or
    // its claim button would give way to the upgrade's.
    int positionOf(int tier) const {
        if (tier == kFirstTier) return kFirstTier;
        return row(kFirstTier)["status"].i() == Active_NotGet || waits(kSecondTier) ? kSecondTier : kUpgrade;
    }

    // The second tier holds the first. But what was paid for can always be claimed.
    int statusOf(int tier) const {
        // The row's own status wins if it can be claimed. Otherwise a tier counts as taken when
        // the second was claimed through either of its rows, and the first also while the
        // full-price second waits. So with row 1 not bought and row 2 claimed, the first tier is
        // no longer for sale.
        const int own = row(positionOf(tier))["status"].i();
        if (own == Active_CanGet) return own;
        const bool ownsSecond = row(kSecondTier)["status"] == Active_HasGet || row(kUpgrade)["status"] == Active_HasGet;
        return ownsSecond || (tier == kFirstTier && waits(kSecondTier)) ? Active_HasGet : own;
    }

    void draw() override {
        showInnerTabs("list_btn", kSecondTier, tier_, [this](Node cell, const Value&, int tier) {
            showWordedArt(cell.get("img_title"), formatText("zzjf_img_%d.png", {tier}), tier == kFirstTier ? "元宝祝福" : "至尊祝福");
            showArtOver(cell.get("img_face"), formatText(tier == tier_ ? "zzjf_tab_n_%d.png" : "zzjf_tab_p_%d.png", {tier}));
            // Uses the raw status of the row and not statusOf(); the two agree on what can be
            // claimed, which is all the dot needs.
            cell.get("img_red").setVisible(row(positionOf(tier))["status"] == Active_CanGet);
        });
        selectTab(tier_);
    }

    void selectTab(int tier) {
        const bool isFirst = tier == kFirstTier;
        Node icon = MyUtil::loadTextureToVirutalSize(widget.get("icon"), isFirst ? "zzjf_img_3.png" : "zzjf_img_4.png", true);
        // The icon belongs to the tier's own row, 1 or 2, even when the offer below comes from the
        // upgrade in row 3.
        const Value item = row(tier)["rewards"][1]["id"];
        icon.onClick([item] {
            if (item) TipsManager::show(item);
        });
        showWords(widget.get("panel_desc"), isFirst ? ActiveLangConst("txt_zzjf_1") : ActiveLangConst("txt_zzjf_2"));

        // The price, the rewards and the claim must come from one and the same row, or the player
        // would pay for one and claim another.
        const EventPageRow offer = row(positionOf(tier));
        const int status = statusOf(tier);
        showPrizes(widget.get("list_reward"), offer["rewards"]);
        PaidOffer(widget).show(
            {.goodId = offer["para"], .status = status, .claim = [this, offer] { claim(offer, {}); }, .soldUntil = endTime()});
        // The words follow the row and not the tab, so the upgrade shows "zzjf_txt_3.png" on the
        // second tab.
        showArtOver(widget.get("img"), status == Active_CanGet ? "img_ljlq.png" : formatText("zzjf_txt_%d.png", {positionOf(tier)}));
    }

    int tier_ = kFirstTier;
};
PAGE(Panel_qdhd_zzjf, .sample = sampleTab(114));

// Talismans for the treasure hunt, whose window shows these rows in its banner.
class Panel_qdhd_xbfzg : public PaidOffersPage {
public:
    Panel_qdhd_xbfzg()
        : PaidOffersPage({.layout = "UI_qdhd_xbfzg.csb", .title = "寻宝钥匙直购", .asksAgainOn = {.todaysRecharge = true}}) {}

private:
    void build() override {
        // Payment changes what can be claimed here, so the rows are asked for again and not
        // reckoned on the spot.
        onWhileShown(EVENT_RECHARGE_XBFZG_CHANGE, [this] { query(); });
        onWhileShown(S_48_NULL, [this] { query(); });          // the notice of a payment may have gone with the line
    }

    void draw() override {
        showRows("listview", rows(), [this](Node cell, const EventPageRow& row) { updateItemUI(cell, row); });
    }

    void updateItemUI(Node cell, const EventPageRow& offer) {
        constexpr char kVipExp[] = "I3100013";
        // A copy, because push() would otherwise add the entry to the row's own rewards, and one
        // more with each redraw.
        const Value rewards = offer["rewards"].copy();
        // The VIP experience is no part of the row: it comes from the recharge table, found by the
        // goods in "para".
        rewards.push({{"id", kVipExp}, {"count", GameConfigManager::getGameRechargeByGoodId(offer["para"].num())["vipExp"].num()}});
        showWords(cell.get("txt_name"), offer["conditoDesc"].str());
        MyUtil::showItems(cell.get("list_reward"), rewards);
        showOffer(cell, offer, "txt_xiangou");
    }
};
PAGE(Panel_qdhd_xbfzg, .sample = sampleTab(33));

}  // namespace
