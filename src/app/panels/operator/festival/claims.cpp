// What the Qixi festival gives for signing in, for recharging and from its fund.
#include <algorithm>
#include <cmath>

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/widgets/looks.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

namespace {

// Four days with two rows each. Past days can't be opened; those to come can be looked at.
class Panel_qdhd_7_qdyl : public OperatorPage {
public:
    Panel_qdhd_7_qdyl() : OperatorPage({.layout = "UI_qdhd_7_qdyl.csb", .title = "签到有礼"}) {}

private:
    static constexpr int kDays = 4;
    static constexpr int kRowsADay = 2;

    void onContent() override {
        // Kept within 1 to 4, so that the tab chosen first exists. It is set before the tabs are
        // made because selectDay() compares with it.
        today_ = std::clamp(ActiveManager::getActiveLeftDay(startTime()), 1, kDays);
        days_ = Com_tab(widget.get("lay_days"), [this](int day) { return selectDay(day); },
                        {.defaultIndex = today_, .isButtonTitle = true, .isNoBright = true});
        for (int day = 1; day <= kDays; ++day) MyUtil::setGray(widget.get("btn_day_" + std::to_string(day)), day < today_);
    }

    // The answer tells the tabs whether the choice stands. A past day gets a message and false,
    // and day_ stays as it was.
    bool selectDay(int day) {
        if (day < today_) {
            net().showErrTxt(LangConst("txt_qdhd_7_qdyl_3"));
            return false;
        }
        day_ = day;
        redraw();
        return true;
    }

    void draw() override {
        // Day 3 takes rows 5 and 6. Positions count from 1, and the first of the two is the free
        // one.
        showRows("list", rows((day_ - 1) * kRowsADay + 1, day_ * kRowsADay), [this](Node cell, const Value& row, int position) {
            const bool isFree = position == 1;
            ClaimRow::Goal goal = goalOf(row);
            // Replaces the title that goalOf() gave.
            goal.title = row["conditoDesc"].str();
            goal.claimTitle = LangConst(isFree ? Key("txt_qdhd_7_qdyl_1") : Key("txt_qdhd_7_qdyl_2"));
            ClaimRow(cell).show(goal);
            MyUtil::loadBtnTextureToVirutalSize(cell.get("btn_get"), isFree ? "btntongyongbtn.png" : "btntongyong2_01.png", true);
        });
    }

    Com_tab days_;
    int today_ = 1;
    int day_ = 1;
};
PAGE(Panel_qdhd_7_qdyl, .sample = sampleTab(39));

// Two tiers of today's recharge. The page learns of a recharge when its tab is chosen again.
class Panel_qdhd_7_mrcz : public OperatorPage {
public:
    Panel_qdhd_7_mrcz() : OperatorPage({.layout = "UI_qdhd_7_mrcz.csb", .title = "每日充值"}) {}

private:
    void draw() override {
        for (int tier : {1, 2}) {
            const std::string number = std::to_string(tier);
            // A tier without a row is hidden with all that belongs to it.
            widget.get("lay_tier_" + number).setVisible(bool(row(tier)));
            MyUtil::showItems(widget.get("item_" + number), row(tier)["rewards"]);
            drawButton(widget.get<Button>("btn_buy_" + number), row(tier));
        }
    }

    // One button serves three states: a reward to claim, a reward taken, which disables it, and a
    // recharge still to be made, which opens the recharge panel.
    void drawButton(Button button, const Value& tier) {
        const bool claimable = tier["status"] == Active_CanGet;
        const bool taken = tier["status"] == Active_HasGet;
        if (claimable) button.setTitle(LangConst("txt_qdhd_hyzp4"));
        else button.setTitle(taken ? LangConst("txt_qdhd_hyzp5") : LangConst("txt_qdhd_hyzp3"));
        RedNodeManager::showRed(button, claimable);
        // Both branches set the handler, so after a redraw the button doesn't keep the action of
        // its former state.
        if (claimable) button.onClick([this, tier] { claim(tier); });
        else button.onClick(MyUtil::showRechargePanel);
        MyUtil::setButtonEnable(button, !taken);
    }
};
PAGE(Panel_qdhd_7_mrcz, .sample = sampleTab(40));

// Pays a share of what was spent, up to a cap: "para" is "cap:rate".
class Panel_qdhd_7_lajj : public OperatorPage {
public:
    Panel_qdhd_7_lajj() : OperatorPage({.layout = "UI_qdhd_7_lajj.csb", .title = "恋爱基金"}) {}

private:
    void draw() override {
        constexpr int kFirstTip = 4;
        constexpr double kHalfUp = 0.5 + 1e-9;     // 0.145 * 100 lies a hair below the half
        const Value fund = row(1);
        const Value para = paraOf(fund);
        widget.get<Text>("txt_cost").set(fund["counter"].num());
        // Rounds half up and then applies the cap: 100 spent at a rate of 0.145 gives 15, and with
        // a cap of 10 it pays 10.
        const double back = std::min(std::floor(fund["counter"].num() * para[2].num() + kHalfUp), para[1].num());
        widget.get<Text>("txt_num").set(back);
        // "timeStamp" holds no time here but the sum paid back so far.
        widget.get<Text>("txt_total_num").set(fund["timeStamp"].num());
        showWords(widget.get("txt_tips_1"), descPart(kFirstTip).str());
        showWords(widget.get("txt_tips_2"), descPart(kFirstTip + 1).str());

        widget.get("Image_33").setVisible(fund["status"] != Active_HasGet);
        // Adds to that sum the same amount that the page shows, so the total is right without
        // asking for the row again. "back" is captured by value and stays what it was when drawn.
        auto add = [fund, back](const Value&, const Value&) { fund.set("timeStamp", fund["timeStamp"].num() + back); };
        // The row is the only one that the page claims, so the tab's dot can go out with it.
        auto send = [this, fund, add] { claim(fund, {.dot = TabDot::GoesOut, .store = add}); };
        ClaimRow(widget.get("lay_claim")).show({.status = fund["status"], .claim = send});
    }
};
PAGE(Panel_qdhd_7_lajj, .sample = sampleTab(25));

}  // namespace
