// The rebate lottery of the server's first days: up to eight draws, each with a stake and multipliers of its own.
#include "app/manager/activity/ActiveManager.h"
#include "app/ui/draws/draw_round.h"
#include "app/ui/draws/rebate_wheel.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/events/event_lines.h"
#include "app/ui/window.h"
#include "app/util.h"

// Runs the lottery by joining a wheel that shows the draws to a round that carries one out. A
// click starts the round, the round has the wheel roll to the outcome, and the wheel reports back
// when it stands still. The length of the reply's list says how many draws were made, and from it
// follow both the next draw and the end of the offer. Each draw() builds the wheel's state afresh
// from the configuration and the reply.
class Panel_hd_gbfl : public ActivityPage {
public:
    Panel_hd_gbfl() : ActivityPage({.layout = "UI_hd_gbfl.csb", .storesStatuses = false, .fillsBanner = false}) {}

private:
    static constexpr size_t kMostDraws = 8;

    void build() override {
        MyUtil::downAndLoadTexture(widget.get("bg"), "imgbg/gbfl_bg_1.png", true);
        // Rows count from 1: after three draws the fourth row is next. The handler reads round_
        // only at the click, so it may be set here before round_ is assigned below.
        wheel_.build(widget, [this] { round_.start(activityId(), subRows()[reply()["list"].size() + 1]["id"]); });
        wheel_.setMultipliers(util::splitList(row()["advertisement"], ","));
        auto rollWheel = [this](int outcome) { return wheel_.roll(outcome, [this] { round_.finish(); }); };
        round_ = DrawRound(
            *this, {.roll = rollWheel, .rolled = [this] { wheel_.endRoll(); }, .askAgain = [this](auto answered) { query(answered); }});
    }

    void onLeft() override { round_.abandon(); }

    void onReply(const Value& reply) override {
        if (reply["list"].size() >= kMostDraws) return end(activityId());
        // With no draws left the activity goes back to NotGet.
        if (reply["count"].i() == 0) ActiveManager::updateActiveStatus(activityId(), Const::Active_NotGet, true);
    }

    void draw() override {
        RebateWheel::State state;
        for (const Value& turn : subRows().items()) {
            Value terms = turn["completeConditionPar"];
            state.turns.push_back({terms[2].num(), util::splitList(terms[3].str(), ":")});
        }
        for (const Value& made : reply()["list"].items()) state.outcomes.push_back(made["id"].i());
        state.draws = reply()["count"].i();
        // The server's -1 stands for nothing missing, and the field is then left unset.
        if (reply()["time"] != "-1") state.missing = reply()["time"].str();
        state.wins = reply()["chrList"];
        wheel_.show(std::move(state));

        // Milliseconds become seconds, and a time already past becomes 0 instead of a negative
        // count.
        double left = std::max(ActiveManager::getActiveLeftTime(activityId()) / 1000, 0.0);
        auto text = EventLines::labelled(LangConst("recyledesc0"), AppUtil::kClock);
        MyUtil::showCountDown(widget.get("txt_time"), left, text, [this] { end(row()["hdId"]); });
    }

    void end(const Value& entry) {
        ActiveManager::showActive(entry, false);
        close();
    }

    RebateWheel wheel_;
    DrawRound round_;
};
PANEL(Panel_hd_gbfl, .sample = [] { return Const::Activity_kf_gbfl; });
