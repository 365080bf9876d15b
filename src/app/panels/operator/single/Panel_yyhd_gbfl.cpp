// The wheel of multipliers, as a window of its own or as a page. Each row is a turn, "threshold:stake:multipliers" in its "para",
// and once it is spun its "timeStamp" is the position of the multiplier that came.
#include "app/manager/activity/ActiveManager.h"
#include "app/panels/operator/operator_page.h"
#include "app/ui/draws/draw_round.h"
#include "app/ui/draws/rebate_wheel.h"
#include "app/util.h"

using Const::Active_HasGet;

namespace {

class Panel_yyhd_gbfl : public OperatorPage {
public:
    Panel_yyhd_gbfl() : OperatorPage({.layout = "UI_hd_gbfl.csb", .title = "高倍返利", .belongs = Belongs::ById, .header = Header::Own}) {}

    void onClose(bool byDispose) override {
        // Only a real close abandons the round; a disposal leaves it alone.
        if (!byDispose) round_.abandon();
    }

private:
    // Without a host this is the window, with one it is a page among tabs, and each has its own
    // layout.
    std::string layout() const override { return host.empty() ? OperatorPage::layout() : "UI_yyhd_gbfl_page.csb"; }

    void build() override {
        wheel_.build(widget, [this] {
            // The turn is chosen at the moment of the spin: the first row that is not spun yet.
            // With none left no request goes out.
            if (const EventPageRow turn = turnsToCome()[1]) round_.startBy(C_1354_Int2Str2Msg, claimBody(turn["slot"].i(), 1));
        });
        // The wheel reports the end of its roll to the round, which is finished only then.
        auto rollWheel = [this](int outcome) { return wheel_.roll(outcome, [this] { round_.finish(); }); };
        auto askAgain = [this](const std::function<void()>& answered) {
            // The tab's id is copied now and showDot is static, so the answer needs nothing of the
            // page to put the dot out.
            queryThen([answered, id = tabId()](const Value& content) {     // by then the page may have been left
                showDot(id, content["list"]);
                answered();
            });
        };
        round_ = DrawRound(*this, {.roll = rollWheel, .rolled = [this] { wheel_.endRoll(); }, .askAgain = askAgain});
    }

    // Of the window's button, or of the tab.
    static void showDot(const std::string& id, const Value& turns) {
        // The dot is only ever put out here, never lit: while one turn can be claimed nothing
        // changes.
        if (anyClaimable(turns)) return;
        ActiveManager::updateActiveStatus(id, Const::Active_NotGet, true);
        net().dispatchEvent(EVENT_QDHD_UPDATE_RED, {{"hdId", id}});
    }

    Value turnsToCome() const {
        return rowsWhere([](const EventPageRow& turn) { return turn["status"] != Active_HasGet; });
    }

    void onContent() override {
        constexpr int kMultipliers = 4;
        wheel_.setMultipliers(util::splitList(descPart(kMultipliers), ","));
        showTimeLeft(LangConst("recyledesc0"), AppUtil::kClock);
        showDot(tabId(), rows());
    }

    void onTimeOver() override {
        // As a page it stays, since closing is the host's affair; only the window closes itself.
        if (host.empty()) close();
    }

    void draw() override {
        RebateWheel::State state;
        state.draws = static_cast<int>(withStatus(Const::Active_CanGet).size());
        state.wins = List{};
        // Spun turns move to the front, so that outcomes[i] belongs to turns[i]. With turns 1 and
        // 2 spun and 3 waiting, there are three turns and two outcomes.
        const Value spunFirst = lastWhere(rows(), [](const EventPageRow& turn) { return turn["status"] != Active_HasGet; });
        for (const EventPageRow& turn : spunFirst.items()) {
            // A "para" of "100:60:2-3-5" gives the stake 60 and the multipliers 2, 3 and 5.
            state.turns.push_back({paraOf(turn)[2].num(), util::splitList(paraOf(turn)[3], "-")});
            if (turn["status"] == Active_HasGet) state.outcomes.push_back(turn["timeStamp"].i());
        }
        // What the first locked turn still needs: a threshold of 500 with 320 in the last row's
        // "counter" leaves 180. With no locked turn "missing" keeps its default.
        if (const EventPageRow locked = withStatus(Const::Active_NotGet)[1])
            state.missing = paraOf(locked)[1].num() - lastRow()["counter"].num();
        for (const Value& win : content()["rankStr"].items()) state.wins.push(win["strValue"]);
        wheel_.show(std::move(state));
    }

    RebateWheel wheel_;
    DrawRound round_;
};
PANEL(Panel_yyhd_gbfl, .sample = [] { return Value("8001"); });

}  // namespace
