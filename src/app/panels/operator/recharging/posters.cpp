// The pages with one button: a daily recharge reward, a pack, the doubling of a recharge, and the way to the event's boss.
#include <cmath>

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/activity.h"
#include "app/panels/operator/operator_page.h"
#include "app/server_days.h"
#include "app/ui/draws/prizes.h"
#include "app/ui/sales/recharge_double.h"
#include "app/ui/widgets/looks.h"
#include "core/durations.h"

using Const::Active_CanGet;
using Const::Active_HasGet;

namespace {

// One row for each day of recharging; the page offers the one that matters today.
class Panel_qdhd_qfmrcz : public OperatorPage {
public:
    Panel_qdhd_qfmrcz() : OperatorPage({.layout = "UI_qdhd_qfmrcz.csb", .title = "每日充值"}) {}

private:
    void draw() override {
        constexpr int kLine = 4;                   // part of "desc"
        // Picked once for each draw, so that the prizes, the status and the claim speak of the
        // same day.
        const EventPageRow offered = rowOfToday();
        showWords(widget.get("txt_times"), descPart(kLine).str());
        showPrizes(widget.get("list_prizes"), offered["rewards"]);
        auto send = [this, offered] { claim(offered, {.then = Then::AsksAgain, .dot = TabDot::GoesOut}); };
        ClaimRow(widget.get("lay_claim")).show({.status = offered["status"], .claim = send});
    }

    // When all are taken, the last one.
    EventPageRow rowOfToday() const {
        // Something to claim goes before everything else, even if it was earned on an earlier day.
        if (const EventPageRow claimable = withStatus(Active_CanGet)[1]) return claimable;
        const Value taken = withStatus(Active_HasGet);
        const EventPageRow next = withStatus(Const::Active_NotGet)[1];
        // After today's recharge the next row can't be earned before tomorrow, so the one just
        // taken stays. With day 2 taken and day 3 not reached, the page shows day 2 for the rest
        // of today and day 3 from tomorrow.
        return !next || (hasRechargedToday() && !taken.empty()) ? taken[taken.size()] : next;
    }

    bool hasRechargedToday() const {
        // The last row carries the time of the recharge; 0 means there was none.
        const double time = lastRow()["timeStamp"].num();
        // Turns the time into a day counted from the server's opening. The added 1 puts a recharge
        // at the very start of a day into that day: at the opening itself it gives ceil(1 /
        // kDayMs) = 1, where 0 would name no day.
        return time != 0 && std::ceil((time + 1 - game::getSvrOpenTime()) / kDayMs) == game::getSvrOpenDay();
    }
};
PAGE(Panel_qdhd_qfmrcz, .sample = sampleTab(37));

// The button is never grey, and the tab keeps its dot: the server decides both.
class Panel_qdhd_cjlb : public OperatorPage {
public:
    Panel_qdhd_cjlb() : OperatorPage({.layout = "UI_qdhd_cjlb.csb", .title = "超级礼包"}) {}

private:
    void build() override {
        // The row is looked up at the press, so the handler set once here works for later content
        // too.
        widget.get<Button>("btn_get").onClick([this] { claim(row(1), {}); });
    }

    void draw() override {
        const EventPageRow pack = row(1);
        const bool taken = pack["status"] == Active_HasGet;
        // Hidden without a row as well, when there is nothing to claim; the mark for a taken pack
        // then stays hidden too.
        widget.get("btn_get").setVisible(pack && !taken);
        widget.get("img_get").setVisible(taken);
        showWords(widget.get("txt_cost"), pack ? LangConst("txt_qdhd_cjlb1", pack["para"]) : "");
        showPrizes(widget.get("list_item"), pack["rewards"]);
    }
};
PAGE(Panel_qdhd_cjlb, .daily = true, .sample = sampleTab(34));

class Panel_qdhd_czfb : public OperatorPage {
public:
    Panel_qdhd_czfb() : OperatorPage({.layout = "UI_qdhd_czfb.csb", .title = "充值翻倍"}) {}

private:
    // Fills the page at once, without waiting for content.
    void build() override { draw(); }

    void draw() override {
        // Both functions read row(1) when they are called, so they see the status of that moment
        // and not the one at the time of drawing.
        auto isActivated = [this] { return row(1)["status"] == Active_HasGet; };
        showRechargeDouble(widget, isActivated, [this] { claim(row(1), {.dot = TabDot::GoesOut, .count = 0}); });
    }
};
PAGE(Panel_qdhd_czfb, .sample = sampleTab(28));

class Panel_qdhd_qfboss : public OperatorPage {
public:
    Panel_qdhd_qfboss() : OperatorPage({.layout = "UI_qdhd_qfboss.csb", .title = "活动BOSS"}) {}

private:
    void build() override {
        widget.get<Button>("btn_goto").onClick([this] { goToBoss(); });
    }

    // Nothing on this page depends on the content.
    void draw() override {}

    void goToBoss() const {
        // The order is a preference: if both activities are open, the first one listed is entered.
        for (const char* activity : {"hd015_10", "hd015_11"}) {
            if (!ActiveManager::activeIsOpen(activity)) continue;
            // The page closes for an open activity even if its config row is missing; in that case
            // no map is entered. The error below appears only when neither is open.
            if (const Value row = GameConfigManager::getGameActivityById(activity)) net().enterMap(row["mapID"][1]);
            return close();
        }
        net().showError("e_16001");
    }
};
PAGE(Panel_qdhd_qfboss, .sample = sampleTab(26));

}  // namespace
