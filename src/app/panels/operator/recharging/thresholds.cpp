// Rewards for what the player has recharged or spent during the event, and for the days on which they did.
#include "app/panels/operator/threshold_page.h"
#include "app/ui/widgets/looks.h"

using Const::Active_HasGet;

namespace {

// Adds only a layout and a title; the behaviour is that of TotalRechargePage.
class Panel_qdhd_ljcz : public TotalRechargePage {
public:
    Panel_qdhd_ljcz() : TotalRechargePage({.layout = "UI_qdhd_ljcz.csb", .title = "累计充值"}) {}
};
PAGE(Panel_qdhd_ljcz, .sample = sampleTab(17));

class Panel_qdhd_czdl : public ThresholdPage {
public:
    Panel_qdhd_czdl() : ThresholdPage({.layout = "UI_qdhd_czdl.csb", .title = "充值大礼", .asksAgainOn = {.todaysRecharge = true}}) {}

private:
    // Supplies the words of one row and the way to the recharge panel; the base fills in the rest
    // of the goal.
    void describe(const EventPageRow& row, ClaimRow::Goal& goal) override {
        goal.title = LangConst("txt_qdhd_czdl1", row["para"].num());
        goal.go = MyUtil::showRechargePanel;
        goal.goTitle = LangConst("txt_qdhd_hyzp3");
        goal.claimTitle = LangConst("txt_qdhd_hyzp4");
    }
};
PAGE(Panel_qdhd_czdl, .sample = sampleTab(2));

class Panel_qjcj_ljdb : public ThresholdPage {
public:
    Panel_qjcj_ljdb() : ThresholdPage({.layout = "UI_qjcj_xfdb.csb", .title = "累计达标"}) {}

private:
    void drawTotal(double total) override { showWords(widget.get("txt_cost"), LangConst("txt_tyhd_txt9", total)); }

    void describe(const EventPageRow& row, ClaimRow::Goal& goal) override {
        goal.title = inDiamonds(row["para"]);
        goal.claimTitle = LangConst("txt_hd_sclb17");
        goal.unreachedTitle = LangConst("txt_hd_sclb16");
    }

    void draw() override {
        ThresholdPage::draw();
        // Counts the claimed rows from the top. With rows 1 and 2 claimed the list jumps to row 3;
        // a later row that was claimed out of turn does not matter. The loop ends after the last
        // row, as an empty row is not claimed, and the list then goes back to 1.
        int open = 1;
        while (row(open)["status"] == Active_HasGet) ++open;
        // The base's draw() has to come first, since it fills the list that moves here.
        goalList().jumpToItem(row(open) ? open : 1, {0, 1}, {0, 1});
    }
};
PAGE(Panel_qjcj_ljdb, .sample = sampleTab(13));

// Three tiers, each with rewards for so many days of recharging that much: "para" is "tier,days".
class Panel_qjcj_lccc : public OperatorPage {
public:
    Panel_qjcj_lccc() : OperatorPage({.layout = "UI_qjcj_lccc.csb", .title = "日充返利"}) {}

private:
    static constexpr int kTiers = 3;
    static constexpr int kFirstTitle = 4;          // part of "desc"

    // Both numbers come from one "para": "100,3" is the tier of 100 and its third day.
    static double tierOf(const EventPageRow& row) { return paraOf(row, ",")[1].num(); }
    static double daysOf(const EventPageRow& row) { return paraOf(row, ",")[2].num(); }

    void onContent() override {
        // Groups first, then sorts the tiers by amount, so that the cut to kTiers drops the
        // highest amounts and keeps the lowest three.
        tiers_ = grouped(rows(), tierOf);
        tiers_.sort([](const Value& a, const Value& b) { return tierOf(a[1]) < tierOf(b[1]); });
        while (tiers_.size() > kTiers) tiers_.remove(tiers_.size());
        for (int slot = 0; const Value& tier : tiers_.items()) {
            // Inside a tier the rows go by days, fewest first.
            tier.sort([](const Value& a, const Value& b) { return daysOf(a) < daysOf(b); });
            // The slot runs on from tier to tier and does not start again. With three rows in each
            // tier, the second tier has slots 3 to 5. It is given after both sorts because it
            // stands for the final order.
            for (const Value& row : tier.items()) row.set("slot", slot++);
        }
        // A chosen tier that the new content no longer has gives way to the first.
        if (!tiers_[selected_]) selected_ = 1;
    }

    void draw() override {
        bool anyDot = false;
        // Looks at all tiers, not just the chosen one, so the tab keeps its dot while another tier
        // has something to claim.
        for (const Value& tier : tiers_.items()) anyDot |= anyClaimable(tier);
        if (!anyDot) clearTabDot();

        showInnerTabs("tab_list", tiers_, selected_, [this](Node cell, const Value& tier, int number) {
            // Tabs 1 to 3 take parts 4 to 6 of "desc".
            cell.get<Text>("title").set(descPart(kFirstTitle + number - 1));
            cell.get("img_red").setVisible(anyClaimable(tier));
        });
        showRows("list", tiers_[selected_], [this](Node cell, const EventPageRow& row) {
            const char* color = metColor(row["counter"] == daysOf(row));
            ClaimRow::Goal goal = goalOf(row);
            // The description is a pattern, filled with the amount and then the days: 100 and 3
            // for "100,3".
            goal.title = formatText(row["conditoDesc"].str(), {tierOf(row), daysOf(row)});
            ClaimRow(cell).show(goal);
            showWords(cell.get("txt_progress"), ActiveLangConst("txt_qjcj_5", color, row["counter"].i(), daysOf(row)));
        });
    }

    Value tiers_;
    int selected_ = 1;
};
PAGE(Panel_qjcj_lccc, .daily = true, .sample = sampleTab(67));

}  // namespace
