// The month's calendar with a stamp on each signed day, and the rewards for so many of them.
#include "app/manager/config/welfare.h"
#include "app/manager/guide/hints.h"
#include "app/panels/welfare/welfare_dots.h"
#include "app/ui/window.h"
#include "core/clock.h"

namespace {

// Draws the current month in 42 cells and up to five reward tiers, then fills both from the
// server's answer. The calendar is laid out first from the server's clock, and the stamps and
// tiers follow through showState, which every later sign-in answer passes through as well. The
// tiers and the selected tab are shared state: showTiers draws buttons, dots and glow from them,
// so they must be changed before it runs.
constexpr int kCells = 42, kTiers = 5, kRewardCells = 5;
enum SignKind { kToday, kMakeUp };
enum TierState { kClaimable, kClaimed };           // any other is not earned yet

// Day 0 is the last of the month before.
Clock::Date dateInMonth(Clock::Date month, int day) {
    // At noon, a clock shift of an hour cannot push the result into a neighbouring day.
    constexpr int kNoon = 12;
    month.day = day;
    month.hour = kNoon;
    return Clock::localDate(Clock::fromLocalDate(month));
}

}  // namespace

class Panel_fuli_qiandao : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_free_sign.csb");
        MyUtil::downAndLoadTexture(widget.get("free_bg1_2"), "imgbg/free_bg1.jpg", true);
        widget.get("btn_qiandao").onClick([this] { onClickQianDao(kToday); });
        widget.get("btn_buqian").onClick([this] { onClickQianDao(kMakeUp); });
        widget.get("btn_jsdw").onClick([this] { onClickGetReward(); });
        MyUtil::showBinEffect(ClaimRow::kGlow, widget.get("btn_qiandao"));
        MyUtil::showBinEffect(ClaimRow::kGlow, widget.get("node_glow"));
        // No tab is chosen at first, because selectTab needs the tiers that only the answer
        // brings.
        tabs_ = Com_tab(widget.get("lay_tier"), [this](int tier) { return selectTab(tier); }, {.defaultIndex = 0});
        calendar_ = Com_listView(widget.get("item_list"), {}, {.fadeIn = false}, [this](Node cell, const Value& day) {
            showDay(cell, day.i());
        });
        showCalendar();
        net().sendPacketCallBack(C_1421_NULL, {}, whileOpen([this](const Value& body, int result) {
            if (result != 0 || body.empty()) return;
            showState(body);
            // After showState, which has stored the tiers. With nothing to claim, firstClaimable
            // gives 0 and the first tab is taken.
            tabs_.setSelected(std::max(1, firstClaimable()));
        }));
        return widget;
    }

private:
    // Six weeks from Sunday on. The days of other months are negative.
    void showCalendar() {
        // Set before any cell is drawn: today's mark, the stamps and the search for missed days go
        // by this date.
        now_ = Clock::localDate(Value(net().getServerTimeSecond()).i64());
        widget.get<Text>("txt_month").set(std::to_string(now_.month));
        const int firstWeekday = dateInMonth(now_, 1).weekday;
        List days;
        for (int cell = 1; cell <= kCells; ++cell) {
            // If the first falls on weekday 3, cell 4 is day 1, while cell 1 asks for day -2, the
            // third last of the month before.
            const Clock::Date date = dateInMonth(now_, cell - firstWeekday);
            days.push(date.month == now_.month ? date.day : -date.day);
        }
        calendar_.setData(days);
    }

    void showDay(Node cell, int day) const {
        constexpr Color kOfThisMonth{250, 233, 196}, kOfAnother{110, 110, 110};
        cell.get<Text>("txt_day").set(std::to_string(std::abs(day))).setColor(day > 0 ? kOfThisMonth : kOfAnother);
        cell.get("item").setVisible(day == now_.day);
        // The sign is tested first, so a day of another month never looks up a stamp.
        cell.get("img_qianzhang_free").setVisible(day > 0 && signed_[day] == 1);
    }

    void showState(const Value& state) {
        signed_ = state["list"];
        tiers_ = state["addList"];
        // Once true it stays true, so an answer whose list does not yet hold today cannot bring
        // the sign button back.
        isSignedToday_ = isSignedToday_ || signed_[now_.day] == 1;
        // The days stay the same; only their stamps are drawn again.
        calendar_.refresh();
        widget.get<Text>("txt_count").set(std::to_string(state["count"].i()));
        widget.get<Text>("txt_mNum").set(std::to_string(state["reTryTimes"].i()));
        widget.get("btn_qiandao").setVisible(!isSignedToday_);
        // Making up takes the place of signing once today is done, and needs both a try left and a
        // day to use it on.
        MyUtil::setButtonEnable(widget.get("btn_buqian").setVisible(isSignedToday_), state["reTryTimes"].i() > 0 && hasMissedDay());
        widget.get("text_desc").setVisible(isSignedToday_ && state["reTryTimes"].i() < 1);
        showTiers();
    }

    bool hasMissedDay() const {
        // Today is not counted as missed, and on the first of the month there is nothing to look
        // through.
        for (int day = 1; day < now_.day; ++day)
            if (signed_[day] != 1) return true;
        return false;
    }

    void showTiers() const {
        for (int tier = 1; tier <= kTiers; ++tier) {
            const Button tab = widget.get<Button>("tab_" + std::to_string(tier));
            // A tier that the server did not send hides its tab.
            tab.setTitle(formatText("%d天", {tiers_[tier]["intValue"].i()})).setVisible(bool(tiers_[tier]));
            tab.get("img_red").setVisible(is(tier, kClaimable));
        }
        // Hidden once claimed, and visible but disabled while the tier is not earned yet.
        MyUtil::setButtonEnable(widget.get("btn_jsdw").setVisible(tiers_[shown_] && !is(shown_, kClaimed)), is(shown_, kClaimable));
        widget.get("node_glow").setVisible(is(shown_, kClaimable));
        widget.get("img_geted").setVisible(is(shown_, kClaimed));
    }

    bool selectTab(int tier) {
        shown_ = tier;
        // The reward table is keyed by the number of days of the tier, not by its place.
        const auto rewards = MyUtil::itemsOf(GameConfigManager::getFuLiQianDaoModel()[tiers_[tier]["intValue"].str()]["reward"]);
        for (size_t at = 0; at < kRewardCells; ++at) {
            // With three rewards, cells 4 and 5 are hidden; they may still hold the items of the
            // tab before.
            const Node cell = widget.get("img_item" + std::to_string(at + 1)).setVisible(at < rewards.size());
            if (at < rewards.size()) MyUtil::setItemInfo(cell, rewards[at]);
        }
        Layout::arrange(widget.get("lay_reward"));
        showTiers();
        return true;
    }

    // A missing tier has no state at all. Without the first test it could pass for kClaimable,
    // which is 0.
    bool is(int tier, TierState state) const { return tiers_[tier] && tiers_[tier]["intValue2"].i() == state; }

    int firstClaimable() const {
        for (int tier = 1; tier <= kTiers; ++tier)
            if (is(tier, kClaimable)) return tier;
        return 0;
    }

    // The page is kept behind other tabs, so it follows an answer also while it is hidden.
    void onClickQianDao(SignKind kind) {
        ask(C_1422_IntIdMsg, {{"intValue", int{kind}}}, {.store = [this, kind](const Value& state) {
            if (state.empty()) return;
            // Only signing for today touches the red dots and the guide; a day made up changes
            // just the page.
            if (kind == kToday) {
                isSignedToday_ = true;
                net().setSignedToday();
                checkWelfareDots();
                GuideManager::checkStrongSign();
            }
            if (widget) showState(state);
        }});
    }

    void onClickGetReward() {
        // Kept for the answer, because another tab may be chosen before it arrives.
        const int tier = shown_;
        if (!tiers_[tier]) return;
        ask(C_1423_Int2IdMsg, {{"intValue", tiers_[tier]["intValue"]}, {"intValue2", 0}}, {.store = [this, tier] {
            if (!widget || !tiers_[tier]) return;
            // Marked before the next tab is sought, or firstClaimable could return the tier just
            // taken.
            tiers_[tier].set("intValue2", int{kClaimed});
            // If tiers 2 and 3 were claimable and 2 was taken, this moves on to 3. With none left,
            // the current tab is selected again and so redrawn.
            tabs_.setSelected(firstClaimable() ? firstClaimable() : shown_);
        }});
    }

    Clock::Date now_{};
    Com_listView calendar_;
    Com_tab tabs_;
    Value signed_, tiers_;                         // by day, and {intValue: days, intValue2: state}
    bool isSignedToday_ = false;
    int shown_ = 0;
};
PAGE(Panel_fuli_qiandao);
