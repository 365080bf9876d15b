// The auction in time slots, a row for each. "para" has the terms of each lot, joined by ":", and the first also the slot's day,
// start and end: "_,_,_,500,2,12-00,12-30". "spare1" has "price,bidder" of each lot, joined by ";".
#include "app/AppUtil.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/myutil/full_name.h"
#include "app/panels/operator/auction/auction_page.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/widgets/looks.h"
#include "app/util.h"
#include "core/clock.h"

namespace {

// Reduces the day's slots to one current state, a position and a phase of bidding, and draws the
// page from it. onContent() sets the day and starts a timer of one second; followClock() works out
// the state anew and only on a change draws and queries. drawCurrent() must store the state first,
// as the countdown and the lots below both read it. Times come from the rows' "para", prices and
// bidders from "spare1".
enum Schedule { kDay = 5, kStart = 6, kEnd = 7 };  // fields of the first lot's terms

// Splits twice, counting from 1: the first lot's terms at ":", then their fields at ",". In
// "_,_,_,500,2,12-00,12-30" kDay gives "2" and kStart "12-00".
Value scheduleOf(const EventPageRow& slot, Schedule field) { return util::splitList(util::splitList(slot["para"], ":")[1], ",")[field]; }
double now() { return net().getServerTimeSecond(); }

// In seconds, on the device's calendar.
double getDataTime(const EventPageRow& slot, Schedule field, int daysAhead = 0) {
    const Value time = util::splitList(scheduleOf(slot, field), "-");
    Clock::Date date = Clock::localDate(Value(now()).i64());
    // Added to the day of the month as it is, so the last of a month gives a day such as 32, which
    // is left to fromLocalDate().
    date.day += daysAhead;
    // 24 is let through, so that a slot may end at midnight with "24-00".
    date.hour = std::clamp(time[1].i(), 0, 24);
    date.minute = std::clamp(time[2].i(), 0, 60);
    date.second = 0;
    return static_cast<double>(Clock::fromLocalDate(date));
}

std::string clockOf(const EventPageRow& slot, Schedule field) {
    std::string time = scheduleOf(slot, field).str();
    util::replaceAll(time, "-", ":");
    return time;
}

class Panel_pmh_jspm : public AuctionPage {
public:
    Panel_pmh_jspm() : AuctionPage("UI_pmh_jspm.csb", "极速拍卖", "每日多场，限时竞价") {}

    // Setting timer_ back to 0 lets a later onContent() start a new timer.
    void onClose(bool) override { widget.stopTimer(std::exchange(timer_, 0)); }

private:
    struct Current {
        int position = 0;                          // among today's slots; 0: none has started
        Bidding bidding = Bidding::NotYet;
        bool operator==(const Current&) const = default;
    };

    void onContent() override {
        day_ = ActiveManager::getQdhdActiveDay(startTime());
        showTimeLeft(ActiveLangConst("txt_pmh_11"), AppUtil::kClock);
        // New content may arrive while the page is open; a second timer would double the checks
        // and lose the number of the first.
        if (timer_) return;
        timer_ = widget.every(1, [this](double) { followClock(); });
    }

    // The query is sent here and not by the slot's countdown, which this drawing may replace just before its end. Its answer may
    // come in the last moment of the old day.
    void followClock() {
        const int today = ActiveManager::getQdhdActiveDay(startTime());
        // The day is compared as well, because two days can have the same position and phase.
        if (today == day_ && getCurrentData() == current_) return;
        day_ = today;
        // draw() stores the new state in current_, so the next tick finds no difference and the
        // query is sent once per change.
        draw();
        query();
    }

    Value slotsOf(int day) const {
        return rowsWhere([day](const EventPageRow& slot) { return scheduleOf(slot, kDay).i() == day; });
    }

    // Slots that haven't started are skipped, an open one is returned at once, and of those that
    // are over the last remains. With 12:00 to 12:30 and 18:00 to 18:30, 11:00 gives position 0,
    // 12:10 gives 1 and open, 13:00 gives 1 and over. The second of the end still counts as open.
    Current getCurrentData() const {
        Current current;
        int position = 0;
        for (const EventPageRow& slot : slotsOf(day_).items()) {
            ++position;
            if (now() < getDataTime(slot, kStart)) continue;
            if (now() <= getDataTime(slot, kEnd)) return {position, Bidding::Open};
            current = {position, Bidding::Over};
        }
        return current;
    }

    // Seconds; 0 when no slot follows.
    double getNextTimeDown() const {
        const Value slots = slotsOf(day_);
        if (slots.empty()) return 0;
        // Position 0 leads to the day's first slot, any other to the one after it. This reads
        // current_, which therefore has to be up to date.
        if (const EventPageRow next = slots[current_.position + 1]) return getDataTime(next, kStart) - now();
        const EventPageRow tomorrow = slotsOf(day_ + 1)[1];
        // Tomorrow's row holds only a clock time, so the one day ahead is added to today's date.
        return tomorrow ? getDataTime(tomorrow, kStart, 1) - now() : 0;
    }

    void draw() override {
        drawScore();
        drawCurrent();
        for (int day = 1; day <= kDays; ++day) {
            Node lamp = widget.get("img_deng_" + std::to_string(day));
            if (day == day_) showWordedArt(lamp, "pmh_img_11.png", std::to_string(day), "button.primary");
            else showWordedArt(lamp, "pmh_img_10.png", std::to_string(day), "cell");
        }
        showRows("list_time", slotsOf(day_), [](Node cell, const EventPageRow& slot, int position) {
            const std::string hours = ActiveLangConst("txt_pmh_8", clockOf(slot, kStart) + "--" + clockOf(slot, kEnd));
            showWords(cell.get("txt_time"), ActiveLangConst["txt_pmh_order"][position].str() + hours);
        });
    }

    void drawCurrent() {
        current_ = getCurrentData();
        drawSlotLine();
        resfreshPaiMai();
    }

    // Before the first start, position 0 is raised to 1 and the coming slot's lots are shown.
    // After an end, its lots stay until the next slot starts.
    EventPageRow shownSlot() const { return slotsOf(day_)[std::max(1, current_.position)]; }

    void drawSlotLine() {
        Node label = widget.get("txt_time_cur");
        const bool isOpen = current_.bidding == Bidding::Open;
        const double left = isOpen ? getDataTime(shownSlot(), kEnd) - now() : getNextTimeDown();
        if (!isOpen && left <= 0) {
            // The old countdown has to stop first, or its next tick would write over these words.
            MyUtil::stopCountDown(label);
            return showWords(label, ActiveLangConst("txt_pmh_10"));
        }
        auto text = [isOpen](double seconds) {
            return ActiveLangConst(isOpen ? Key("txt_pmh_9") : Key("txt_pmh_13"), AppUtil::formatTimer(seconds, AppUtil::kClock));
        };
        MyUtil::showCountDown(label, left, text);
    }

    static Value bidsOf(const EventPageRow& slot) { return util::splitList(slot["spare1"], ";"); }

    void resfreshPaiMai() {
        const size_t bids = bidsOf(shownSlot()).size();
        // One card for each bid entry, or kLots when there are none, but no more than the slot has
        // rewards: 3 entries and 4 rewards make 3 cards.
        const size_t lots = std::min(bids ? bids : size_t{kLots}, shownSlot()["rewards"].size());
        showRows("list", lots, [this](Node card, const Value&, int position) {
            const EventPageRow slot = shownSlot();
            const Value bid = splitAroundNames(bidsOf(slot)[position]);
            const Lot lot{.item = slot["rewards"][position],
                          .terms = paraOf(slot)[position],
                          .price = bid[1].num(),
                          .bidder = bid[1].num() > 0 ? bid[2] : Value(),
                          .row = slot,
                          .position = std::to_string(position - 1)};
            drawLot(card, lot, current_.bidding);
        });
    }

    int day_ = 1;                                  // of the event
    Current current_;                              // as drawn
    int timer_ = 0;
};
PAGE(Panel_pmh_jspm, .sample = sampleTab(83));

}  // namespace
