// The diamond rebate of a merged server. It is opened with its group's id, and ends when its last tier is taken.
#include <algorithm>
#include <cmath>
#include <iterator>

#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/opensvr.h"
#include "app/ui/answers.h"
#include "app/ui/events/goal_list_page.h"
#include "app/ui/hosts/wanted_tab.h"
#include "app/ui/window.h"

using namespace Const;

// Lists the tiers of a recharge rebate, with the sum recharged and the sum already rebated above
// them. The server's count feeds the head, the choice of visible tiers and the amount each title
// says is missing, so a change of attr_Vip_Exp asks for it anew. The goal list takes its rows from
// goals(), its titles from describe() and the rest of a cell from drawCell(). Claiming the last
// tier closes the window and hides its HUD entry.
class Panel_hfhd_zsfl : public GoalListPage {
public:
    Panel_hfhd_zsfl() : GoalListPage({.layout = "UI_hfhd_zsfl.csb", .fillsBanner = false}, {.scrollsToOpenGoal = true}) {}

private:
    Value rowOf(const Value& args) const override {
        Value group = wantedTab(args);
        // A running row of the group wins. If there is none, the group's first row is used, so the
        // window still has something to show.
        Value running = GameConfigManager::getOpenSvrByHdId(group, true)[1];
        return running ? running : GameConfigManager::getOpenSvrByHdId(group)[1];
    }

    void build() override {
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/hfhd_zsfl_2.png", true);
        on(EVENT_ATTRIBUTE_CHANGE, ifChanged({attr_Vip_Exp}, [this] { query(); }));
    }

    // A server that was never merged has no date to count from.
    std::string timeText() const override {
        // "closeTime" is in hours and is rounded up to whole days: 60 hours are 2.5 days and read
        // as 3.
        constexpr double kHoursOfADay = 24;
        if (net().getSvrMergeTime() > 0) return GoalListPage::timeText();
        return LangConst("txt_kfhd_zbfl1", formatText("合服后%d天内", {std::ceil(row()["closeTime"].num() / kHoursOfADay)}));
    }

    double recharged() const { return reply()["count"].num(); }

    // The dearest tiers show only to those who come near them.
    Value goals() const override {
        // The recharge needed to see a tier, by its position: the first five always show, the
        // sixth from 100000, the seventh from 300000. Further tiers share the last number. With
        // 150000 recharged, six tiers are listed.
        static constexpr double kShownFrom[] = {0, 0, 0, 0, 0, 100000, 300000};
        List listed;
        size_t position = 0;
        // position must advance for hidden tiers too, or a later tier would be measured against an
        // earlier threshold.
        for (const Value& tier : subRows().items())
            if (recharged() >= kShownFrom[std::min(position++, std::size(kShownFrom) - 1)]) listed.push(tier);
        return listed;
    }

    void drawHead() override {
        double rebated = 0;
        // The sum runs over all tiers, not over goals(), and counts only those already taken. A
        // taken tier with amounts 100 and 50 adds 150, while one that is merely claimable adds
        // nothing.
        for (const Value& tier : subRows().items()) {
            if (statusOf(tier["id"]) != Active_HasGet) continue;
            for (const Value& amount : tier["rewardPar"].items()) rebated += amount.num();
        }
        widget.get<UIRichText>("txt_time").setString(timeText());
        widget.get<Text>("txt_cost").set(LangConst("txt_hfzsfl_txt1", recharged()));
        widget.get<Text>("txt_num").set(LangConst("txt_hfzsfl_txt4", rebated));
        Layout::arrange(widget.get("lay_sums"));
    }

    void describe(const Value& tier, ClaimRow::Goal& shown) override {
        // A taken tier counts as reached too. For an open one the title tells what is missing: a
        // target of 10000 with 6500 recharged gives 3500.
        bool reached = statusOf(tier["id"]) != Active_NotGet;
        shown.title = reached ? LangConst("txt_hfzsfl_txt3") : LangConst("txt_hfzsfl_txt2", targetOf(tier).num() - recharged());
        shown.claimTitle = LangConst("txt_hd_sclb17");
        shown.unreachedTitle = LangConst("txt_hd_sclb16");
        shown.rewards = {};                        // they are bare amounts
    }

    void drawCell(Node cell, const Value& tier) override {
        constexpr int kQuality = 6;
        cell.get<Text>("txt_need").set(formatText("充值%s钻石", {targetOf(tier)}));
        // The amounts carry no item id, so each is drawn as the same fixed item with the amount as
        // its count. This is why describe() leaves the rewards empty.
        auto drawAmount = [](Node place, const Value& amount) {
            MyUtil::setItemInfo(place, {.id = "I3100003", .count = amount, .is_bind = 0, .quality = kQuality});
        };
        Com_listView(cell.get("list_reward"), tier["rewardPar"], {.fadeIn = false}, drawAmount).setNoMove(true);
    }

    void claimGoal(const Value& tier) override {
        claim(tier["id"], {.store = [this] {
            // With a tier still open the window stays and its HUD entry remains.
            if (!allTaken()) return;
            LayerManager::close("Panel_hfhd_zsfl");
            ActiveManager::showActive(row()["hdId"], false);
        }});
    }
};
PANEL(Panel_hfhd_zsfl, .daily = true, .sample = [] { return Value("kf_hfzsfl"); });
