// A raffle of three prizes a day, which closes at 22:00. A row's "para" begins with the price of an entry, "conditoDesc" is what all
// players have paid, and "spare1" names the winner once there is one.
#include <cmath>

#include "app/AppUtil.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/net/once.h"
#include "app/panels/operator/blessings/blessings.h"
#include "app/panels/operator/closing_time.h"
#include "app/ui/widgets/looks.h"
#include "core/durations.h"

namespace {

constexpr int kRowsADay = 3;
// Entries open at 00:01, so a closed night lasts 7,200 + 60 = 7,260 seconds.
constexpr int kOpensAfterMidnight = 60;            // seconds
// The night starts with 7,260 seconds left, and 7,260 - 6,900 = 360 seconds, or six minutes, pass
// before this mark.
constexpr int kDrawingWhileLeft = 6'900;           // of the night, which is until 22:06

// onContent() settles the days, draw() the tabs and the three prizes of the chosen day, and each
// prize runs its own clock through updateDownTime(). An entry is counted in the row itself, so
// that redraw() can show it at once.
class Panel_flsxc_cai : public OperatorPage {
public:
    Panel_flsxc_cai() : OperatorPage(options()) {}

private:
    static OperatorOptions options() {
        OperatorOptions page = blessingPage("UI_flsxc_cai.csb", "财·天降横财", 4, "每日22点开奖，参与次数越多越容易中奖");
        page.header = Header::Own;
        page.showsBackground = false;
        return page;
    }

    // The loading effect stays until onContent() hides it and brings up the two lists.
    void build() override { MyUtil::showActiveLoading(widget.get("node_effect"), true); }

    // Whole days only: 9 or 10 rows both make 3 days.
    int days() const { return static_cast<int>(rows().size()) / kRowsADay; }

    void onContent() override {
        MyUtil::showActiveLoading(widget.get("node_effect"), false);
        widget.get("list_day").setVisible(true);
        widget.get("list").setVisible(true);
        today_ = ActiveManager::getQdhdActiveDay(startTime());
        // The chosen day is kept within the days that have rows, and at 1 when there are none.
        // today_ itself isn't capped: on day 6 of 5, day_ is 5 and differs from it, so the prizes
        // of day 5 show as closed.
        day_ = std::max(1, std::min(today_, days()));
    }

    void draw() override {
        auto drawDay = [](Node cell, const Value&, int day) { cell.get<Text>("title").set(ActiveLangConst("txt_flsxc_8", numeralOf(day))); };
        showInnerTabs("list_day", days(), day_, drawDay, std::max(1, today_));
        // Day 2 takes rows 4 to 6.
        const Value prizes = rows((day_ - 1) * kRowsADay + 1, day_ * kRowsADay);
        showRows("list", prizes, [this](Node cell, const EventPageRow& row) { drawRow(cell, row); });
    }

    void drawRow(Node cell, const EventPageRow& row) {
        const double price = paraOf(row)[1].num();
        const Value prize = row["rewards"][1];
        const bool isOpen = day_ == today_ && secondsToClose() > 0;
        showReward(cell.get("icon"), prize);
        showWords(cell.get("txt_name"), prize ? ItemConst::getItemRichName(prize["id"]) + colored("x" + prize["count"].str(), true) : "");
        // What all players paid, divided by the price of an entry, is the number of entries: 500
        // at a price of 100 make 5.
        showWords(cell.get("txt_num"), ActiveLangConst("txt_flsxc_18", quotient(row["conditoDesc"].num(), price)));
        showWords(cell.get("txt"), limitOf(row, ActiveLangConst("txt_flsxc_10")));
        showWords(cell.get("txt_title"), isOpen ? ActiveLangConst("txt_flsxc_14") : outcomeOf(row));
        showWords(cell.get("txt_cost"), isOpen ? ActiveLangConst("txt_flsxc_11", price) : ActiveLangConst("txt_flsxc_13"));
        MyUtil::setButtonEnable(cell.get("btn_get").onClick([this, row] { take(row); }), day_ == today_ && !isUsedUp(row));
        updateDownTime(cell.get("txt_time"));
    }

    static std::string outcomeOf(const EventPageRow& row) {
        const std::string winner = row["spare1"].str();
        // Three values mean that there is no winner yet: an empty text, "n" and a number.
        // numberOf() falls back to NAN for a text that isn't a number, so isnan() is what lets a
        // name through.
        const bool isName = !winner.empty() && winner != "n" && std::isnan(numberOf(winner, NAN));
        return isName ? ActiveLangConst("txt_flsxc_16", MyUtil::shownName(winner)) : ActiveLangConst("txt_flsxc_15");
    }

    // Players buy many entries in a row, so no tap waits for the answer to the last.
    void take(const EventPageRow& row) {
        // On a refusal the row is left as it was. On success the count goes up by one here, and
        // the redraw brings the limit and the button up to date without asking for the rows again.
        sendUnlessDoubleTapped(C_1354_Int2Str2Msg, claimBody(row["slot"].i(), 0), whileOpen([this, row](const Value&, int result) {
            if (result != 0) return;
            row.set("count", row["count"].i() + 1);
            redraw();
        }));
    }

    // The clock ------------------------------------------------------------------------------------------------------

    void updateDownTime(Node label) {
        // 86,400 - 7,200 - 60 = 79,140 seconds, from 00:01 to 22:00.
        constexpr int kOpenFor = kDaySeconds - kClosesBeforeMidnight - kOpensAfterMidnight;
        if (day_ != today_) return showClosed(label);
        const int toClose = secondsToClose();
        // Past closing, toClose is negative: at 23:00 it is -3,600, and -3,600 + 7,260 = 3,660
        // seconds lead to 00:01.
        if (toClose <= 0) return countToNextRound(label, toClose + kClosesBeforeMidnight + kOpensAfterMidnight);
        // In the first minute of the day: at 00:00:30 toClose is 79,170, which is 30 seconds more
        // than the open time. At 00:01 sharp the two are equal, and the countdown to closing below
        // takes over.
        if (toClose > kOpenFor) return countToNextRound(label, toClose - kOpenFor);

        auto text = [](double seconds) { return LangConst("txt_tzjl_4") + AppUtil::formatTimer(seconds, AppUtil::kShortWords); };
        MyUtil::showCountDown(label, toClose, text, [this, label] {
            // At this moment the whole night lies ahead, so its length is passed as it is. After
            // the last day there is no next round to count to.
            if (today_ == days()) showClosed(label);
            else countToNextRound(label, kClosesBeforeMidnight + kOpensAfterMidnight);
        });
    }

    void countToNextRound(Node label, int left) {
        auto text = [](double seconds) {
            if (seconds >= kDrawingWhileLeft) return ActiveLangConst("txt_flsxc_17");
            return ActiveLangConst("txt_flsxc_9") + AppUtil::formatTimer(seconds, AppUtil::kShortWords);
        };
        // At zero updateDownTime() reads the server's time afresh and picks the next countdown, so
        // the two methods hand the label back and forth.
        MyUtil::showCountDown(label, left, text, [this, label] { updateDownTime(label); });
    }

    static void showClosed(Node label) {
        // Without this, a countdown begun for another day could go on and replace the words.
        MyUtil::stopCountDown(label);
        showWords(label, ActiveLangConst("txt_flsxc_13"));
    }

    int today_ = 1;                                // counted from the event's start, not from midnight
    int day_ = 1;                                  // that shows
};
PAGE(Panel_flsxc_cai, .daily = true, .sample = sampleTab(94));

}  // namespace
