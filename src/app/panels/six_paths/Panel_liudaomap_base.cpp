// The six-path dungeon: while it runs, a card for each map of the match; else when it opens, and what it gives.
#include "app/AppUtil.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/activity.h"
#include "app/manager/config/league.h"
#include "app/myutil/colored.h"
#include "app/panels/six_paths/dungeon.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "core/clock.h"

using namespace GameConfigManager;

namespace {

// Reads an activity's weekly ranges, decides whether one of them holds now, and shows either the
// closed half of the panel with the hours and rewards or the open half with the cards. The
// decision is made once, in init, and the match is requested only if it is open; the answer
// arrives in showMatch. There the entries are filtered before a card is made, and a card hands its
// entry and the participations left to Panel_liudaomap_boss.
struct Hours {                                     // of "1,16:30-1,23:00"
    explicit Hours(const Value& range) {
        // Lists count from 1. Of "1,16:30-1,23:00" the first end gives weekday 1 and "16:30", the
        // second gives "23:00". The weekday of the second end is not read, so a range belongs to
        // the day on which it starts.
        Value ends = util::splitList(range, "-");
        Value start = util::splitList(ends[1], ",");
        weekday = start[1].i();
        from = start[2].str();
        to = util::splitList(ends[2], ",")[2].str();
    }
    std::string times() const { return from + "-" + to; }
    Value dayName() const { return LangConst["num_chiness"][weekday]; }

    int weekday = 0;
    std::string from, to;                          // with two digits each, so that they compare as texts
};

struct Opening {
    bool isOpen = false;
    std::string text;
};

// Takes the first range that is not on an earlier weekday, so the ranges must be sorted by day.
// With ranges on days 1, 3 and 5, day 3 skips the first and reports the second, even after its
// hours; day 4 reports day 5; day 6 falls through to the first range, as one of next week.
Opening openingOf(const Value& ranges) {
    double seconds = net().getServerTimeSecond();
    int today = AppUtil::getWeek(seconds);
    // Built from the server's time, so a wrong clock on the device does not change the result.
    Clock::Date date = Clock::localDate(Value(seconds).i64());
    // Padded to two digits because the times are compared as texts: "09:05" sorts before "16:30",
    // while "9:05" would sort after it.
    std::string now = formatText("%02d:%02d", {date.hour, date.minute});
    for (const Value& range : ranges.items()) {
        Hours hours(range);
        if (hours.weekday > today)
            return {false, formatText("活动时间：<font color='#FF0000'>周%s %s</font>", {hours.dayName(), hours.times()})};
        if (hours.weekday < today) continue;
        // The start belongs to the range and the end does not: 16:30 is open, 23:00 is closed.
        bool isOpen = now >= hours.from && now < hours.to;
        return {isOpen, formatText("活动时间：<font color='%s'>%s</font>", {metColor(isOpen), hours.times()})};
    }
    // Without ranges the result is closed with an empty text; the next line needs a first range.
    if (ranges.empty()) return {};
    Hours first(ranges[1]);
    return {false, formatText("活动时间：<font color='#FF0000'>下周%s %s</font>", {first.dayName(), first.times()})};
}

}  // namespace

class Panel_liudaomap_base : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_liudaomap_base.csb");
        SixPaths::bindHelp(widget);
        on(S_2691_HfPanelInfo, ifTold([this](const Value& info) { showMatch(info); }));
        on(EVENT_MAP_ENTER, [this] { close(); });

        Value activity = getGameActivityById(SixPaths::kActivity);
        Opening opening = openingOf(activity["timeRange"]);
        Node closed = widget.get("panel_close").setVisible(!opening.isOpen);
        MyUtil::downAndLoadTexture(closed.get("img_closed"), "imgbg/bg_liudaomap_close.jpg", true);
        closed.get<UIRichText>("txt_time").setString(opening.text);
        SixPaths::showRewards(closed.get("list_reward"), activity["rewardPanelItems"]);
        widget.get("panel_open").setVisible(opening.isOpen);
        // Sent after the handler for its answer has been registered above.
        if (opening.isOpen) net().sendPbMsg(C_2691_NULL);
        return widget;
    }

    void onClose(bool byDispose) override {
        // Leaving the lobby is skipped when the panel is disposed of, and while the activity is
        // not running.
        if (!byDispose && ActiveManager::activeIsOpen(SixPaths::kActivity)) SixPaths::leaveLobby();
    }

private:
    void showMatch(const Value& info) const {
        List entries;
        // Entries without a boss or a level configuration are dropped here, so showCard need not
        // deal with them.
        for (const Value& entry : info["list"].items())
            if (SixPaths::bossOf(entry["mapid"]) && getGameLiuDaoMapLevelCfg(entry["x"].i())) entries.push(entry);
        int count = info["count"].i();
        Com_listView cards(widget.get("list_monster"), entries, [count](Node card, const Value& entry) { showCard(card, entry, count); });
        // The arrow hints at further cards and disappears at the end of the list.
        cards.addScrollEndListener([arrow = widget.get("img_arrow")](bool atEnd) { arrow.setVisible(!atEnd); }, true);
        SixPaths::showCounts(widget, count);
    }

    static void showCard(Node card, const Value& entry, int count) {
        bool isLocked = entry["type"].i() == 0;
        SixPaths::showCard(card, entry["mapid"], entry["x"].i(), entry["list"]);
        card.get("img_clock").setVisible(isLocked);
        // A locked card is grey but keeps its click, which tells the player to clear the previous
        // difficulty first.
        card.get("button").setGray(isLocked).onClick([isLocked, entry, count] {
            if (isLocked) net().showErrTxt("需通关前一难度副本");
            else LayerManager::open("Panel_liudaomap_boss", {{"info", entry}, {"count", count}});
        });
    }
};
PANEL(Panel_liudaomap_base, .sampleCommand = "gmpaths");
