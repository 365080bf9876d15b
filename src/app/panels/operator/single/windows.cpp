// Events that have a window of their own, without tabs: a gift for real money, tiers of privileges and a path of rewards.
#include "app/manager/TipsManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/myutil/costs.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/sales/paid_offer.h"
#include "app/ui/widgets/looks.h"
#include "app/util.h"

using Const::Active_CanGet;
using Const::Active_HasGet;
using Const::Active_NotGet;

namespace {

// The id is checked on tap, so a place without an item can be passed too and simply does not
// react.
void showTipOnTap(Node place, const Value& itemId) {
    place.onClick([itemId] {
        if (itemId) TipsManager::show(itemId);
    });
}

// Row 1 is the gift, and its "para" the goods that buy it.
class Panel_yyhd_aefg : public OperatorPage {
public:
    Panel_yyhd_aefg()
        : OperatorPage({.layout = "UI_yyhd_aefg.csb",
                        .header = Header::CountDown,
                        .asksAgainOn = {.recharge = true},
                        .slogan = "限时专享，购买后即可领取"}) {}

private:
    void onTimeOver() override { close(); }

    void draw() override {
        const EventPageRow gift = row(1);
        showPrizes(widget.get("list_reward"), gift["rewards"]);
        showTipOnTap(widget.get("panel_tips"), gift["rewards"][1]["id"]);
        // The offer gets the whole "para" as its good, and the claim keeps its own copy of the
        // row. The sale ends with the event.
        PaidOffer(widget).show(
            {.goodId = gift["para"], .status = gift["status"], .claim = [this, gift] { claim(gift, {}); }, .soldUntil = endTime()});
    }
};
PANEL(Panel_yyhd_aefg, .sample = [] { return Value("8007"); });

// A row for each tier: "para" is its threshold, "conditoDesc" is "title^description".
class Panel_yyhd_fxgz : public OperatorPage {
public:
    Panel_yyhd_fxgz() : OperatorPage({.layout = "UI_yyhd_fxgz.csb", .header = Header::Own, .asksAgainOn = {.recharge = true}}) {}

private:
    void build() override { widget.get<Button>("btn_go").onClick(MyUtil::showRechargePanel); }
    void onTimeOver() override { close(); }

    void onContent() override { showTimeLeft(ActiveLangConst("txt_fxgz_1"), AppUtil::kClock); }

    // "A^B" splits into the title at 1 and the description at 2.
    static Value wordsOf(const EventPageRow& tier) { return util::splitList(tier["conditoDesc"], "^"); }

    void draw() override {
        Text amount = widget.get<Text>("txt_cost_num");
        // The last row's "counter" stands for the total. The parent is arranged after the number
        // is set, as its width depends on the digits.
        amount.set(lastRow()["counter"].num());
        Layout::arrange(amount.parent());
        // Claimed tiers out of all: 3 claimed of 10 reads "3/10". A tier that is reached but not
        // claimed does not count.
        widget.get<Text>("txt_tequan_num").set(formatText("%d/%d", {withStatus(Active_HasGet).size(), rows().size()}));

        // The first tier not reached yet. A threshold of 1000 with a counter of 640 leaves 360
        // missing. When every tier is reached the row is empty, and the number worked out from it
        // is not used, because the other text is chosen.
        const EventPageRow next = withStatus(Active_NotGet)[1];
        const double missing = next["para"].num() - next["counter"].num();
        showWords(widget.get("txt_cost"),
                  next ? ActiveLangConst("txt_fxgz_2", missing, wordsOf(next)[1].str()) : ActiveLangConst("txt_fxgz_3"));
        showRows("list_view", rows(), [this](Node cell, const EventPageRow& tier) { drawTier(cell, tier); });
    }

    void drawTier(Node cell, const EventPageRow& tier) {
        const int status = tier["status"].i();
        cell.get<Text>("txt").set(wordsOf(tier)[1].str());
        cell.get<Text>("txt_num").set(tier["para"].num());
        // Shown for a tier that is reached, whether claimed or not.
        cell.get("panel_bar").setVisible(status != Active_NotGet);
        cell.get("img_get").setVisible(status == Active_HasGet);

        Node button = cell.get("btn").setGray(status == Active_NotGet);
        RedNodeManager::showRed(button, status == Active_CanGet);
        // Only a claimable tier sends a claim. A tier that is locked or already claimed opens its
        // description instead, so the tap handler is set for these as well.
        button.onClick([this, tier, status] {
            if (status == Active_CanGet) claim(tier, {.then = Then::AsksAgain, .count = {}});
            else LayerManager::open("Panel_sys_desc", {{"desc", wordsOf(tier)[2].str()}, {"title", wordsOf(tier)[1].str()}});
        });
    }
};
PANEL(Panel_yyhd_fxgz, .sample = [] { return Value("8013"); });

// Row 1 is the path: its items are the steps, of which "counter" are earned and "count" taken. Its "timeStamp" is the total recharge,
// its "conditoDesc" "featured item;picture of the last prize". Row 2 claims all that is left: "recharge for a step:total needed".
class Panel_yyhd_hwzl : public OperatorPage {
public:
    Panel_yyhd_hwzl() : OperatorPage({.layout = "UI_yyhd_hwzl.csb", .header = Header::CountDown, .hasHelp = true, .helpPart = 3}) {}

private:
    // The path always has this many cells, however many steps the row holds. The last one is kept
    // for the picture of the final prize.
    static constexpr int kCells = 30;

    void build() override {
        // Both buttons look up their row on tap. This one claims along the path in row 1, the
        // other claims row 2, the rest at once.
        widget.get<Button>("btn_go").onClick([this] { claim(row(1), {.then = Then::CountsUp, .count = {}}); });
        widget.get<Button>("btn_get").onClick([this] { claim(row(2), {.then = Then::AsksAgain, .count = {}}); });
    }

    Value steps() const { return row(1)["rewards"]; }
    int stepsTaken() const { return row(1)["count"].i(); }
    Value looks() const { return util::splitList(row(1)["conditoDesc"], ";"); }

    void draw() override {
        const Value terms = paraOf(row(2));
        const double total = row(1)["timeStamp"].num();
        showWords(widget.get("txt_tips1"), ActiveLangConst("txt_hwzl_1"));
        showWords(widget.get("txt_tips2"), ActiveLangConst("txt_hwzl_2", terms[1].num()));
        showWords(widget.get("txt_today"), ActiveLangConst("txt_hwzl_3", playerValue(Const::attr_todayrecharge_real_rmb)));
        showWords(widget.get("txt_total"), ActiveLangConst("txt_hwzl_4", total));
        widget.get<Text>("txt_num").set(terms[2].num());

        // Without a featured item the panel is hidden and its icon is left untouched.
        Node featured = widget.get("panel_tips").setVisible(bool(looks()[1]));
        if (looks()[1]) MyUtil::setItemInfo(featured.get("icon"), {.id = looks()[1], .count = 1});
        showTipOnTap(featured, looks()[1]);

        // Steps earned and not yet taken: "counter" 12 with "count" 9 leaves 3.
        const int left = row(1)["counter"].i() - stepsTaken();
        showWords(widget.get("txt_times"), LangConst("txt_hd_jqsf1") + colored(left, left >= 0));
        offer("btn_go", left > 0);
        // Needs three things: row 2 exists, the total recharge reaches its second term, and some
        // step is still to be taken. With terms "10:300", a total of 320 and 18 of 30 steps taken
        // it is offered; once all 30 are taken it is not, whatever the total.
        offer("btn_get", row(2) && total >= terms[2].num() && stepsTaken() != static_cast<int>(steps().size()));

        widget.get("panel_item").setVisible(true);
        showRows("panel_item", kCells, [this](Node cell, const Value&, int step) { drawStep(cell, step); });
    }

    // Keeps the button and its red dot in step: a button that is off has no dot.
    void offer(const char* button, bool isOffered) const {
        MyUtil::setButtonEnable(widget.get(button), isOffered);
        RedNodeManager::showRed(widget.get(button), isOffered);
    }

    void drawStep(Node cell, int step) const {
        const bool isLast = step == kCells;
        // The last cell gets an empty prize on purpose, which hides its icon and both marks and
        // leaves the picture alone. A cell beyond the end of the steps has no prize either and
        // stays bare.
        const Value prize = isLast ? Value() : steps()[step];
        cell.get("icon").setVisible(bool(prize));
        // Steps are taken in order, so the count alone tells which are done: with 4 taken, cells 1
        // to 4 turn grey.
        if (prize) MyUtil::setItemInfo(cell.get("icon"), {.id = prize["id"], .count = prize["count"]}).setGray(step <= stepsTaken());
        cell.get("img_get").setVisible(prize && step <= stepsTaken()).fields().set("overlay", true);
        // Marks the next step to take, cell 5 after 4 taken, even if it has not been earned yet.
        cell.get("img_select").setVisible(prize && step == stepsTaken() + 1);

        Node picture = cell.get("img_final").setVisible(isLast);
        // The picture and its tip belong to the last cell alone. The tip uses the last step in the
        // list, so it names the final prize even when the list is not as long as the path.
        if (!isLast) return;
        MyUtil::downAndLoadTexture(picture, looks()[2], true);
        showTipOnTap(picture, steps()[steps().size()]["id"]);
    }
};
PANEL(Panel_yyhd_hwzl, .sample = [] { return Value("8005"); });

}  // namespace
