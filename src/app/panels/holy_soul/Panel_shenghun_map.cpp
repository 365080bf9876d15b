// The two floors of the holy-soul maps: their bosses and drops, today's hours, and the way to the NPC at the entrance.
#include <cmath>

#include "app/AppUtil.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/activity.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/monsters.h"
#include "app/myutil/colored.h"
#include "app/panels/holy_soul/server_level.h"
#include "app/ui/answers.h"
#include "app/ui/maps/map_bosses.h"
#include "app/util.h"
#include "core/clock.h"

using namespace GameConfigManager;

namespace {

// Lists the bosses of two floors with their drops, shows today's opening hours and sends the
// player to the entrance. showBoss stores each cell with its row in listed_, which later serves to
// mark the chosen boss and to find the cell for a state from the server. onOpen therefore builds
// the lists before it sends the request that showStates answers. The hours come from the
// activity's calendar, and the same activity decides in enter() whether the player may go.
constexpr char kActivity[] = "hd032";

using TimeOfDay = std::pair<int, int>;             // hour and minute

// The part after the comma is the time: "1,10:00" gives {10, 0}.
TimeOfDay timeOf(const Value& weekdayAndTime) {
    const Value time = util::splitList(util::splitList(weekdayAndTime, ",")[2], ":");
    return {time[1].i(), time[2].i()};
}

// The calendar writes each day as "1,10:00-1,22:30".
std::pair<TimeOfDay, TimeOfDay> hoursOn(int weekday) {
    for (const Value& entry : getGameActivityById(kActivity)["timeRange"].items()) {
        const Value ends = util::splitList(entry, "-");
        // The weekday is read from the start of the entry, and the first entry that matches is
        // used. The example above gives {10, 0} and {22, 30} for weekday 1.
        if (util::splitList(ends[1], ",")[1].i() == weekday) return {timeOf(ends[1]), timeOf(ends[2])};
    }
    // A weekday that the calendar does not list gets these hours.
    return {{10, 0}, {23, 30}};
}

std::string shortTitle(const Value& monsterId) {
    std::string name = getMonster(monsterId)["name"].str();
    for (const std::string_view part : {"上古·", "魔之"}) util::replaceAll(name, part, "");
    return name;
}

}  // namespace

class Panel_shenghun_map : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("uilayout/UI_shenghun_map.csb");
        widget.get("btn_enter").onClick([this] { enter(); });
        MyUtil::bindHelp(widget.get("btn_desc"), "shenghunmap");
        showOpenTime();
        return widget;
    }

    void onOpen(const Value&) override {
        // This has to be registered before the request below goes out.
        on(S_3245_ShengHunMapResp, ifGranted([this](const Value& body) { showStates(body); }));
        on(EVENT_DAY_UPDATE, [this] { showOpenTime(); });
        showBosses();
        showServerLevel(widget.get<Text>("txt_svr_lv"), widget.get("txt_svr_desc"), "shkf");
        net().sendPbMsg(C_3245_NULL);
    }

private:
    struct Listed {
        Value row;
        Node cell;
    };

    void showOpenTime() const {
        const auto now = static_cast<int64_t>(net().getServerTimeSecond());
        const auto [start, end] = hoursOn(AppUtil::getWeek(static_cast<double>(now)));
        const Clock::Date date = Clock::localDate(now);
        const TimeOfDay time{date.hour, date.minute};
        Text text = widget.get<Text>("txt_desc");
        text.set(formatText("今日:%02d:%02d-%02d:%02d", {start.first, start.second, end.first, end.second}));
        // Pairs compare by hour and then by minute. The start belongs to the opening hours and the
        // end does not: with an end of 22:30 the map counts as open at 22:29 and as closed at
        // 22:30.
        text.setColor(metTint(time >= start && time < end));
    }

    void showBosses() {
        for (int floor : {1, 2}) {
            const Value rows = MapBosses::onFloor(getGameShengHunMapCfgs(), floor);
            Com_listView(widget.get("list_mon_" + std::to_string(floor)), rows, {.hideTailItem = true, .fadeIn = false},
                         [this](Node cell, const Value& row) { showBoss(cell, row); });
        }
        // The first boss is chosen to begin with. This relies on the lists above having drawn
        // their cells; if no boss is listed, no drops are shown.
        if (!listed_.empty()) showRewards(listed_.front().row);
    }

    void showBoss(Node cell, const Value& row) {
        MapBosses::showCell(cell, row["id"]);
        MapBosses::showFloor(cell, row["num"]);
        cell.get("img_tl").setVisible(false);
        cell.get<Text>("txt_title").set(shortTitle(row["id"]));
        cell.onClick([this, row] { showRewards(row); });
        listed_.push_back({row, cell});
    }

    void showRewards(const Value& chosen) const {
        // The marker is set on all listed cells of both floors, so the earlier choice loses it in
        // the same pass.
        for (const auto& [row, cell] : listed_) cell.get("img_se").setVisible(row["id"] == chosen["id"]);
        MapBosses::showDrops(widget.get("list"), chosen["rewardItem"]);
    }

    void showStates(const Value& body) const {
        // strValue is the monster id and strValue2 the time in milliseconds until the boss is up.
        for (const Value& entry : body["list"].items()) showState(cellOf(entry["strValue"]), entry["strValue2"]);
        showCount("txt_count_guishu", body["count"].i(), "guishu");
        showCount("txt_count_canyu", body["joincount"].i(), "canyu");
    }

    // The boss of another server level stands for the listed one of its floor and place.
    Node cellOf(const Value& monsterId) const {
        // The id itself may differ from the listed one, so the table is asked for its index and
        // num, and both must match: index 2 on floor 1 finds the second place of that floor
        // whatever the id.
        const Value told = getGameShengHunMapMonster(monsterId);
        for (const auto& [row, cell] : listed_)
            if (told && row["index"] == told["index"] && row["num"] == told["num"]) return cell;
        // An empty node tells showState to skip a monster that has no cell here.
        return {};
    }

    static void showState(Node cell, const Value& msLeft) {
        if (!cell) return;
        Text state = cell.get<Text>("txt_state");
        // Rounding up keeps a boss from being shown as up too early: 1500 ms counts as 2 seconds,
        // and 1 ms still counts as 1.
        const double seconds = std::ceil(msLeft.num() / 1000);
        // A countdown from an earlier answer would go on writing into this text, so it is stopped
        // before the new state is drawn.
        MyUtil::stopCountDown(state);
        MapBosses::showState(cell, seconds <= 0);
        // When the time has run out, the callback turns the cell to "up" without another answer
        // from the server.
        if (seconds > 0) MyUtil::showCountDown(state, seconds, AppUtil::kHoursInWords, [cell] { MapBosses::showState(cell, true); });
    }

    void showCount(const char* node, int left, const char* most) const {
        Text text = widget.get<Text>(node).set(formatText("%d/%d", {left, getGameShengHunMapConst(most)}));
        // The colour follows what is left, so 0 of the daily limit appears as not met.
        text.setColor(metTint(left > 0));
    }

    void enter() const {
        // While the activity is closed the player gets the error and the panel stays open.
        if (!ActiveManager::activeIsOpen(kActivity)) return net().showError("e_16001");
        net().fly2Npc("N8510101");
        close();
    }

    std::vector<Listed> listed_;                   // the first floor first
};
PANEL(Panel_shenghun_map);
