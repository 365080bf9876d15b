// Refining a treasure: each day has its own row, and each further refining costs and gives the next entry of it.
#include <algorithm>

#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/server_days.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/items/item_face.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"

// Uses the number of refinings done as the position in today's lists of prices and gains. A reply
// fills done_ and picks today_, a successful refine() adds one to the count, and draw() derives
// the rest from these two. Until a fitting reply has come, today_ is empty and nothing is drawn.
class Panel_opensvr_zhenbaofuli : public ActivityPage {
public:
    Panel_opensvr_zhenbaofuli() : ActivityPage({.layout = "UI_opensvr_zhenbaofuli.csb", .storesStatuses = false}) {}

private:
    void onReply(const Value& reply) override {
        // A reply about another activity is dropped before it can write its entries into done_.
        if (reply["id"] != activityId()) return;
        for (const Value& entry : reply["list"].items()) done_.set(entry["id"], entry["status"].i());
        Value days = subRows();
        today_ = days[std::min(row()["startTime"].i() - 1 + game::getSvrOpenDay(), static_cast<int>(days.size()))];
    }

    void draw() override {
        if (!today_) return;
        int allowed = static_cast<int>(today_["reward"].size());
        // Held at the number of entries, so that the refinings left can't fall below 0.
        int done = std::min(done_[today_["id"]].i(), allowed);
        Text times = widget.get<Text>("txt_times");
        times.set(LangConst("txt_kfhd_zbfl2", allowed - done, allowed)).setColor(metTint(done < allowed));

        // The next refining, or the last one when all are done: of 3 allowed, 1 done shows entry
        // 2, and 3 done still shows entry 3, with the button disabled.
        int step = std::min(done + 1, allowed);
        Value gain = today_["rewardPar"][step];
        MyUtil::setItemInfo(widget.get("icon"), {.id = gain[1], .count = gain[2]});
        showItemName(widget.get("txt_name"), gain[1]);
        Value price = today_["completeConditionPar"][step];
        followWords(widget.get("txt_cost"), [price] { return LangConst("txt_kfhd_zbfl3", metColor(hasDiamonds(price)), price); });
        MyUtil::setButtonEnable(widget.get("btn_get").onClick([this] { refine(); }), done < allowed);
    }

    void refine() {
        constexpr double kLeastRecharge = 100;
        if (net().getRechargeRmb().num() < kLeastRecharge) return net().showErrTxt("实际充值任意金额即可炼制");
        // The day's id is copied at the click, so the refining is counted for the day it was
        // claimed for, even if a reply has changed today_ meanwhile.
        claim(today_["id"], {.marksTaken = false, .store = [this, day = today_["id"]] { done_.set(day, done_[day].i() + 1); }});
    }

    Value today_;                                  // its sub row; past the last day, that day's
    Record done_;                                  // refinings, by sub id
};
PAGE(Panel_opensvr_zhenbaofuli, .daily = true);
