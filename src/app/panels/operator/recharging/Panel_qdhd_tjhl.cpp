// Gifts in tiers. Each recharge of a tier's amount, its rows' "para", earns one credit, which claims any one gift of that tier.
#include <algorithm>

#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/widgets/looks.h"

namespace {

// Both the last position of the strip and the choice of tiers that count as out of sight on the
// right rest on this number.
constexpr int kVisibleTiers = 5;

class Panel_qdhd_tjhl : public OperatorPage {
public:
    Panel_qdhd_tjhl() : OperatorPage({.layout = "UI_qdhd_tjhl.csb", .title = "天降好礼", .asksAgainOn = {.recharge = true}}) {}

private:
    void build() override {
        widget.get<Button>("btn_left").onClick([this] { updateIndex(-1); });
        widget.get<Button>("btn_right").onClick([this] { updateIndex(1); });
    }

    Value getListData() const {
        // Gives one list of rows for each different "para", so the first index is the tier and the
        // second the gift. A tier's amount can be read from any of its rows, and the code uses the
        // first.
        return grouped(rows(), [](const EventPageRow& row) { return row["para"].num(); });
    }

    void onContent() override {
        cur_list_data = getListData();
        // The player's choice outlives new content, unless there are now fewer tiers than that;
        // then the first is chosen.
        if (!cur_list_data[index]) index = 1;
    }

    void draw() override {
        strip_ = showInnerTabs("list_title", cur_list_data, index, [](Node cell, const Value& tier) {
            constexpr double kDiamondsAYuan = 100;
            // An amount of 600 diamonds gives "6", hence the picture "tjhl_6.png" and the words
            // "6元".
            const std::string yuan = numberText(tier[1]["para"].num() / kDiamondsAYuan);
            showWordedArt(cell.get("img_title"), "tjhl_" + yuan + ".png", yuan + "元");
            cell.get("img_red").setVisible(anyClaimable(tier));
        });
        showRows("list", cur_list_data[index], [this](Node cell, const EventPageRow& gift) { updateItemUI(cell, gift); });
        // A step of 0 keeps the strip where it is, but fits the position to the present number of
        // tiers and refreshes the arrows and their dots.
        updateIndex(0);
    }

    // The strip ----------------------------------------------------------------------------------------------------

    void updateIndex(int by) {
        // With 8 tiers the last start is 8 - 5 + 1 = 4, which shows tiers 4 to 8. With five or
        // fewer it is 1, so the clamp has a valid range and both arrows are disabled.
        const int lastStart = std::max(1, static_cast<int>(cur_list_data.size()) - kVisibleTiers + 1);
        tab_index = std::clamp(tab_index + by, 1, lastStart);
        MyUtil::setButtonEnable(widget.get("btn_left"), tab_index > 1);
        MyUtil::setButtonEnable(widget.get("btn_right"), tab_index < lastStart);
        strip_.setNoMove(true).jumpToItem(tab_index, {0, 1}, {0, 1});
        updateRed();
    }

    void updateRed() const {
        bool left = false;
        bool right = false;
        for (int tier = 1; cur_list_data[tier]; ++tier) {
            if (!anyClaimable(cur_list_data[tier])) continue;
            // With tab_index at 2, tiers 2 to 6 are in sight: tier 1 lights the left arrow, and
            // tier 7 the right one, as 7 - 2 = 5. Tiers in sight carry their own dot.
            left |= tier < tab_index;
            right |= tier - tab_index >= kVisibleTiers;
        }
        RedNodeManager::showRed(widget.get("btn_left"), left);
        RedNodeManager::showRed(widget.get("btn_right"), right);
        // Before any content there are no rows to judge by, so the tab's dot is left alone until
        // content is there.
        if (content() && !anyClaimable(rows())) clearTabDot();
    }

    // The gifts ----------------------------------------------------------------------------------------------------

    void updateItemUI(Node cell, const EventPageRow& gift) {
        // Credits and the limit both bound what is left. With a counter of 3, a limit of 2 and 1
        // claimed, it is min(3, 2) - 1 = 1.
        const int left = std::min(gift["counter"].i(), gift["playersurpluscount"].i()) - gift["count"].i();
        // The tier is taken along now, as another one may be chosen by the time the claim is
        // stored.
        auto spend = [gift, tier = cur_list_data[index]] { spendCredit(tier, gift); };
        ClaimRow(cell).show(
            {.status = gift["status"],
             .title = limitOf(gift, ActiveLangConst("txt_tjhl_1", gift["para"].num()), "(%d/%d)"),
             .rewards = gift["rewards"],
             .claim = [this, gift, spend] { claim(gift, {.then = Then::CountsUp, .store = spend}); },
             .go = MyUtil::showRechargePanel,
             .claimTitle = LangConst("btn_task1"),
             .goTitle = LangConst("txt_qdhd_hyzp3")});
        showWords(cell.get("txt_progress"), LangConst("txt_zshd_txt2") + colored(std::max(0, left), left >= 1));
    }

    // A row's "counter" is its own claims and the tier's open credits, so that of the claimed gift stays.
    static void spendCredit(const Value& tier, const EventPageRow& claimed) {
        for (const EventPageRow& gift : tier.items()) {
            // One credit serves the whole tier, so its other gifts lose it too. A gift with
            // counter 2 and count 1 drops to 1, which its own claim already uses up, and it is no
            // longer claimable.
            if (gift != claimed) gift.set("counter", gift["counter"].num() - 1);
            if (gift["counter"].num() <= gift["count"].num()) gift.set("status", Const::Active_NotGet);
            // Comes last so that a gift at its limit ends as taken, even where the line before has
            // just marked it as not reached.
            if (isUsedUp(gift)) gift.set("status", Const::Active_HasGet);
        }
    }

    Value cur_list_data;
    int index = 1;                                 // the chosen tier
    int tab_index = 1;                             // the first one in sight
    Com_listView strip_;
};
PAGE(Panel_qdhd_tjhl, .daily = true, .sample = sampleTab(96));

}  // namespace
