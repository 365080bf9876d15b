// The calendar of the weekly window: today's timed events, what the chosen one gives, and the way into it.

#include "app/AppUtil.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/activity.h"
#include "app/manager/config/monsters.h"
#include "app/myutil/colored.h"
#include "app/myutil/commands.h"
#include "app/myutil/map_conditions.h"
#include "app/server_days.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "core/clock.h"
#include "core/durations.h"

using ActiveManager::activeIsOpen;

namespace {

// The order of the values matters: todaysEntries sorts by it, running events first, and fillRow
// uses it as the index into its texts and colours.
enum State { kRunning, kNotYet, kEnded };
// The numbers are those in the "openType" column; Today::holds turns down a type that is not among
// them.
enum OpenType { kDaily = 0, kWeekly = 1, kOneDay = 2, kWeeklySinceOpening = 8 };

constexpr Color kGrey{0x7c, 0x6b, 0x54}, kLight{0xe5, 0xd5, 0xa7};

// One entry of "timeRange": "12:00-12:20", or with a weekday or server day "1,16:30-1,23:30".
struct TimeWindow {
    // Stays 0 when the entry names no day, which is enough for daily events, as their day is not
    // compared.
    int day = 0;
    std::string from, to;

    explicit TimeWindow(const Value& entry) {
        // "1,16:30-1,23:30" parts into "1,16:30" and "1,23:30"; the first gives day 1 and from
        // 16:30, the second to 23:30. With "12:00-12:20" there is no comma, so back() is the time
        // itself.
        std::vector<std::string> ends = util::split(entry.str(), "-");
        std::vector<std::string> start = util::split(ends.front(), ",");
        if (start.size() > 1) day = Value(start.front()).i();
        from = start.back();
        to = util::split(ends.back(), ",").back();
    }
    // 16:30 becomes 16 * 3600 + 30 * 60 = 59400, to be compared with Today::second.
    int startSecond() const {
        std::vector<std::string> parts = util::split(from, ":");
        return Value(parts.front()).i() * kHourSeconds + Value(parts.back()).i() * kMinuteSeconds;
    }
};

struct Today {
    int weekday, second, openDay, serverDay;       // the last counts from a merger during the week after it

    Today() {
        constexpr int kMergerWeek = 7;
        // The server's clock is in milliseconds; everything below works in seconds.
        double now = net().getServerTime() / 1000;
        Clock::Date date = Clock::localDate(Value(now).i64());
        int mergerDay = game::getSvrMergerDay();
        weekday = AppUtil::getWeek(now);
        second = date.hour * kHourSeconds + date.minute * kMinuteSeconds + date.second;
        openDay = game::getSvrOpenDay();
        // With merger day 3 and opening day 60 the server day is 3; from merger day 8 on, or with
        // a merger day below 1, it is the opening day again.
        serverDay = mergerDay >= 1 && mergerDay <= kMergerWeek ? mergerDay : openDay;
    }

    // Tells whether the window belongs to today; the hour plays no part. Both weekly types need
    // the weekday and more than "activeDay" days gone by, but kWeekly counts them with the server
    // day, which starts over in the week after a merger, and the other with the opening day, which
    // does not.
    bool holds(const Value& row, const TimeWindow& window) const {
        switch (row["openType"].i()) {
            case kDaily: return true;
            case kOneDay: return window.day == serverDay;
            case kWeekly: return window.day == weekday && serverDay > row["activeDay"].i();
            case kWeeklySinceOpening: return window.day == weekday && openDay > row["activeDay"].i();
            default: return false;
        }
    }
};

// Two events can also be open under their id with "_1" appended; either form counts as running.
bool runs(const std::string& id) { return activeIsOpen(id) || ((id == "hd008" || id == "hd101") && activeIsOpen(id + "_1")); }

// {row, state, rank, start = second of the day}; nothing for an event that is not listed today.
Value entryOf(const Value& row, const Today& today) {
    std::string id = row["id"].str();
    // What is open comes before the tests of the calendar, so a running event is listed even past
    // its hideDay or without a window today. Rank 1 puts hd010 behind the other running events.
    if (runs(id)) return {{"row", row}, {"state", kRunning}, {"rank", id == "hd010" ? 1 : 0}, {"start", -1}};
    // Reached only when hd008 itself does not run: it then gives way to a running hd101 instead of
    // standing beside it as closed.
    if (id == "hd008" && runs("hd101")) return {};
    // An event without an opening time is not listed, nor is one whose hideDay the opening day has
    // reached: with hideDay 8 it is gone from day 8 on.
    if (!row["openTime"] || (row["hideDay"] && today.openDay >= row["hideDay"].i())) return {};
    for (const Value& range : row["timeRange"].items()) {
        TimeWindow window(range);
        // The first window that falls on today decides; later ones of the same day are not looked
        // at.
        if (!today.holds(row, window)) continue;
        int start = window.startSecond();
        // The end of the window is not needed: the event is known not to run here, so a start that
        // has passed means that it is over. For a start at 12:00, 11:59 gives kNotYet and 12:00
        // gives kEnded.
        return {{"row", row}, {"state", today.second < start ? kNotYet : kEnded}, {"rank", 0}, {"start", start}};
    }
    return {};
}

Value todaysEntries() {
    Today today;
    List entries;
    for (const Value& row : GameConfigManager::getGameActivityByShow().items())
        if (Value entry = entryOf(row, today)) entries.push(entry);
    auto order = [](const Value& entry) {          // of those that run, the easiest first
        // Compared from left to right: state, rank, start, required level. Running events all have
        // start -1, so among those of equal rank the level decides; for the others the earlier
        // start comes first.
        return std::tuple(entry["state"].i(), entry["rank"].i(), entry["start"].i(), entry["row"]["enterlv"].i());
    };
    entries.sort([&](const Value& a, const Value& b) { return order(a) < order(b); });
    return entries;
}

// The six-paths realm has other hours on each of its days.
std::string timeOf(const Value& row) {
    if (row["id"] != "hd036" || row["timeRange"].empty()) return row["openTime"].str();
    int weekday = Today().weekday;
    // Preset to the first range for the case that no day of this week is left. With ranges on days
    // 1, 3 and 5, weekday 4 finds day 5, while weekday 6 finds none and falls back to day 1. This
    // relies on the ranges being in order of their days.
    Value next = row["timeRange"][1];
    for (const Value& range : row["timeRange"].items()) {
        if (TimeWindow(range).day < weekday) continue;
        next = range;
        break;
    }
    TimeWindow window(next);
    return window.from + "-" + window.to;
}

void fillRow(Node cell, const Value& entry) {
    constexpr const char* kStates[]{"进行中", "未开启", "已结束"};
    constexpr Color kStateColors[]{Const::COLOR_GREEN, Const::COLOR_RED, kGrey};
    Value row = entry["row"];
    int state = entry["state"].i();
    bool running = state == kRunning;
    // Whether the player's level suffices is coloured only for running events; the others show it
    // in grey.
    Color level = metTint(net().mLevel >= row["enterlv"].i());
    cell.get<Text>("txt_name").set(row["name"]).setColor(running ? kLight : kGrey);
    cell.get<Text>("txt_time").set(timeOf(row)).setColor(running ? kLight : Const::COLOR_RED);
    cell.get<Text>("txt_level").set(row["enterlv"].str() + "级").setColor(running ? level : kGrey);
    cell.get<Text>("txt_zhuangtai").set(kStates[state]).setColor(kStateColors[state]);
}

// What keeps the player from the map of the NPC to whom a command flies.
std::string obstacleTo(const Value& command) {
    // An empty string means that nothing is in the way; commands other than "flynpc" are not
    // checked and give that too.
    return command[1] == "flynpc" ? MyUtil::getMapJoinConditions(GameConfigManager::getNpc(command[2])["mapId"]).obstacle() : "";
}

}  // namespace

class Panel_activity_home : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_huodong_index.csb");
        list_ = Com_listView(widget.get("List_huodong"), List{}, fillRow);
        list_.addSelectListener([this](Node, const Value& entry) { showDetail(entry); });
        // An event that opens or ends changes both the state and the place of rows, so the whole
        // list is built again.
        onWhileShown(EVENT_ACTIVE_OPEN_CHANGE, [this] { buildList(); });
        return widget;
    }

    void onOpen(const Value&) override {
        // Forgetting the last choice before the list is built makes each opening start at the
        // first entry.
        selectedId_ = {};
        buildList();
        net().sendPbMsg(C_1001_NULL);
    }

private:
    // Keeps the player's choice by the event's id and not by its position, since the sorting may
    // have moved it. If the chosen event is no longer listed, the first entry is selected instead.
    void buildList() {
        Value entries = todaysEntries();
        list_.setData(entries);
        widget.get("lay_detail").setVisible(!entries.empty());
        // Lists count from 1, so 0 stands for no selection when there are no entries.
        int selected = entries.empty() ? 0 : 1;
        for (int at = 1; at <= static_cast<int>(entries.size()); ++at)
            if (entries[at]["row"]["id"] == selectedId_) selected = at;
        list_.setSelected(selected);
    }

    void showDetail(const Value& entry) {
        Value row = entry["row"];
        // Remembered for buildList, which looks for this id the next time it fills the list.
        selectedId_ = row["id"];
        widget.get<Text>("txt_rightname").set(row["name"]);
        widget.get<Text>("txt_righttimevalue").set(timeOf(row));
        widget.get<Text>("txt_righttiaojianvalue").set(row["enterlv"].str() + "级");
        widget.get<UIRichText>("txt_rightcontent").setString(row["desc2"]);
        Com_listView(widget.get("list_reward"), row["fbInfoPanelItems"],
                     [](Node cell, const Value& id) { MyUtil::setItemInfo(cell, {.id = id, .is_bind = 0, .min_count = 1}); });
        Node join = widget.get("btn_join").onClick([this, command = row["npcId"]] { joinBy(command); });
        // The button works only while the event runs and its row has a command to carry out.
        MyUtil::setButtonEnable(join, entry["state"] == static_cast<int>(kRunning) && row["npcId"]);
    }

    void joinBy(const Value& command) const {
        // The obstacle is told before anything closes, so the player stays in the calendar and can
        // choose another event.
        if (const std::string obstacle = obstacleTo(command); !obstacle.empty()) return net().showErrTxt(obstacle);
        close();
        MyUtil::clickTaskAction(command);
    }

    Com_listView list_;
    Value selectedId_;
};
PAGE(Panel_activity_home, .sampleCommand = "gmevents");
