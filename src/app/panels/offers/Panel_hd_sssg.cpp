// A subscription with real money; at a fixed hour the server draws who gets the prize.
#include <algorithm>
#include <cmath>

#include "app/manager/config/recharge.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/items/item_face.h"
#include "app/ui/sales/paid_offer.h"
#include "app/ui/window.h"
#include "core/durations.h"

// Shows one of two states, chosen by the reply: before the draw a countdown with a button to
// subscribe, after it the list of winners. build() sets what depends on the row alone, and draw()
// sets the rest from each answer. A successful recharge refreshes the page, and the end of the
// countdown asks the server again, which is how the window passes from the first state to the
// second while open.
class Panel_hd_sssg : public ActivityPage {
public:
    Panel_hd_sssg() : ActivityPage({.layout = "UI_hd_sssg.csb", .storesStatuses = false, .fillsBanner = false}) {}

private:
    void build() override {
        Value picture = row()["advertisement"];
        MyUtil::downAndLoadTexture(widget.get("bg"), picture ? picture : Value("activity_bg/yxmb/flps1.png"), true);
        widget.get<UIRichText>("txt_time").setString(timeText());
        if (row()["desc"]) widget.get<UIRichText>("txt_desc").setString(LangConst[row()["desc"]]);
        widget.get("btn_wenhao").onClick([] { LayerManager::open("Panel_sys_desc", {{"desc", LangConst["pc_sssg_wenhao"]}}); });
        // Hidden at first, because only the reply tells whether the player has subscribed or the
        // draw is over; draw() then decides.
        widget.get("btn_buy").setVisible(false).onClick([this] {
            // The purchase is bounded by the hour of the draw. A "startTime" of 3 and an "endTime"
            // of 20 put it two days and twenty hours after the opening time.
            if (Value goods = rechargeGoods()) buyUntil(drawTime(), goods["id"]);
        });
        on({EVENT_RECHARGE_SUCCESS, S_48_NULL}, [this] { refresh(); });
    }

    void draw() override {
        bool drawn = reply()["time"] == "n";
        // The one sub-row serves both sides: its reward is the prize, and its condition names the
        // recharge goods that rechargeGoods() looks up.
        Value prize = subRows()[1]["rewardPar"][1];
        MyUtil::setItemInfo(widget.get("icon"), {.id = prize[1], .count = prize[2]});
        showItemName(widget.get("txt_name"), prize[1]);
        widget.get<Text>("num_level").set(reply()["count"].i());
        widget.get<Text>("txt_cost").set(LangConst("txt_hd_sclb4", rechargeGoods()["rmb"]));
        // Before the draw exactly one of the button and "img_get" shows; after it neither does,
        // and the list takes over.
        widget.get("btn_buy").setVisible(!drawn && !hasSubscribed());
        widget.get("img_get").setVisible(!drawn && hasSubscribed());
        widget.get("img_wkj").setVisible(!drawn);
        widget.get("show_list").setVisible(drawn);
        if (drawn) showWinners();
        else countToDraw();
    }

    void showWinners() const {
        showDrawOver();
        Com_listView(widget.get("show_list"), reply()["list"],
                     [](Node cell, const Value& entry) { cell.get<Text>("txt_player").set(net().getRealName(entry["str"])); });
    }

    void showDrawOver() const {
        // "txt_dt" also carries the countdown, so a running one must stop before the fixed text is
        // set, or it would go on writing there.
        MyUtil::stopCountDown(widget.get("txt_dt"));
        widget.get<Text>("txt_dt").set(ActiveLangConst("txt_hd_sssg_2"));
    }

    // It counts from the server's opening, also for a row of a merged server. In ms.
    double drawTime() const { return net().getSvrOpenTime() + (row()["startTime"].num() - 1) * kDayMs + row()["endTime"].num() * kHourMs; }

    // To the full second after the draw: whoever asks in the last one before it hears of no winners.
    void countToDraw() {
        auto text = EventLines::labelled(ActiveLangConst("txt_hd_sssg_1"), AppUtil::kClock);
        // Milliseconds become whole seconds, rounded up: 1500 ms left give 2. A draw time already
        // past gives a negative number, which is raised to 0 below.
        const double seconds = std::ceil((drawTime() - net().getServerTime()) / 1000);
        MyUtil::showCountDown(widget.get("txt_dt"), std::max(seconds, 0.0), text, [this] {
            // The label changes at once, while the winners appear only when the answer to query()
            // reaches draw().
            showDrawOver();
            query();
        });
    }

    // One entry with a status other than 0 is enough, and an empty list means no. After the draw
    // showWinners() reads names from the same list, so draw() asks this only while the draw is
    // still to come.
    bool hasSubscribed() const {
        for (const Value& entry : reply()["list"].items())
            if (entry["status"].i() != 0) return true;
        return false;
    }

    Value rechargeGoods() const { return GameConfigManager::getGameRechargeByGoodId(subRows()[1]["completeConditionPar"][1]); }
};
PANEL(Panel_hd_sssg, .sample = [] { return "kf_sssg"; });
