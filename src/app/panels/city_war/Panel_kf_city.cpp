// The tracker of the holy city: its bosses, and the button of the escort, whose own band takes this one's place while a cart is out.
#include <algorithm>

#include "app/AppUtil.h"
#include "app/const/system_ids.h"
#include "app/control/MapControl.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/commands.h"
#include "app/panels/city_war/city_war.h"
#include "app/ui/answers.h"
#include "app/ui/maps/boss_state_list.h"
#include "app/ui/maps/cross_maps.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"
#include "core/clock.h"
#include "core/random.h"

namespace {

constexpr char kEscortTracker[] = "Panel_kf_yabiao_tab";
constexpr const char* kEscortSystems[]{SystemId::kCrossEscort, SystemId::kCrossEscortEvening};            // at noon, and in the evening
constexpr int kEscortEffect = 470362;

// Here "-1" says that the boss is up; with any other value it shows as not up.
void showReliving(Text state, const BossStateList::Boss& boss) { BossStateList::showUp(state, boss.entry["strValue2"] == "-1"); }

// For these "-1" means that it is not there.
void showTimed(Text state, const BossStateList::Boss& boss) {
    // Comes first, so that a boss with no seconds left keeps this state. A positive time replaces
    // it with the countdown, whose end brings it back.
    BossStateList::showUp(state, false);
    double seconds = CrossMaps::secondsOf(boss.entry["strValue2"]);
    if (seconds <= 0) return;
    auto words = [](double left) { return formatText("%s后消失", {AppUtil::formatTimer(left, AppUtil::kHoursAndMinutes)}); };
    MyUtil::showCountDown(state, seconds, words, [state] { BossStateList::showUp(state, false); });
}

// The two conditions exclude each other, so at most one prompt appears: 0 means the guild has not
// signed up, 1 with an empty strValue that it has no alliance. Other answers stay silent.
void remindOfWar(const Value& standing) {
    auto tell = [](const char* words) { PromptManager::showPrompt(words, {}, {}, {{"buttonNum", 1}}); };
    if (standing["intValue"].i() == 0) tell("您的帮会还未报名参加圣域争霸，请通知帮主前来报名！");
    if (standing["intValue"] == 1 && standing["strValue"].str().empty()) tell("您的帮会未创建或加入任何联盟，请前往查看！");
}

// Counts minutes since midnight by the server's time. The noon round ends at 14 * 60 + 30 = 870:
// at 14:29 (869) the text still names 14:00, and from 14:30 until midnight it names 18:30.
const char* nextEscort() {
    constexpr int kNoonEnds = 14 * 60 + 30;
    Clock::Date now = Clock::localDate(Value(net().getServerTimeSecond()).i64());
    return now.hour * 60 + now.minute < kNoonEnds ? "14:00开启" : "18:30开启";
}

}  // namespace

// The server's answers drive this tracker: onOpen sets up the listeners, then sends three
// questions, and showBosses, setEscorting and remindOfWar deal with what comes back. The time on
// the escort button comes from the activity tables instead, and is worked out anew whenever an
// activity or one of the two escort systems changes.
class Panel_kf_city : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_kf_city_track.csb"));
        bindHelp("shengyu");
        reliving_ = BossStateList(widget.get("list_boss"), {.order = BossStateList::byLevel, .state = showReliving});
        timed_ = BossStateList(widget.get("list_time_boss"),
                               {.order = BossStateList::byLevel, .name = BossStateList::without("超级·"), .state = showTimed});
        // The NPC is drawn anew on each tap, so the players spread over the two.
        escort_ = widget.get("btn_yb").onClick([] { MyUtil::clickTaskAction(List{"npc", randomInt(0, 1) == 0 ? "N8260103" : "N8260104"}); });
        pin(escort_, CrossMaps::besideTopButtons());
        MyUtil::showBinEffect(kEscortEffect, escort_.get("node_effect"), {.offset = {15, -37}});
        // Wraps the functions that stand under these names by now, so this has to follow setUp().
        // A call reaches the escort's band first and then this one's own, which keeps both folded
        // or unfolded together.
        for (std::string_view change : {"showBand", "hideBand"})
            var.set(change, [change, own = var[change]] {
                LayerManager::callPanel(kEscortTracker, change);
                own();
            });
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_2056_KuafuCityBossResp, ifGranted([this](const Value& body) { showBosses(body); }));
        // A cart under way brings up the escort's tracker and any other state closes it, except
        // that "can accept" changes nothing.
        on(S_2062_Int2StrMsg, ifGranted([this](const Value& body) {
            int state = body["intValue"].i();
            if (state != Const::TASK_STATE_CAN_ACCEPT) setEscorting(state == Const::TASK_STATE_ACCEPTED);
        }));
        on(S_2063_NULL, ifGranted([this] { setEscorting(true); }));
        on(S_2076_Int2StrMsg, ifTold(remindOfWar));
        // Panel_kf_yabiao_tab sends this event when the cart's time has run out; that is how the
        // band of the bosses returns without word from the server.
        on(EVENT_PANEL_STATE, [this](const Value& event) {
            if (event["pName"] == name && event["bType"] == 1) setEscorting(false);
        });
        on({EVENT_SYSTEM_OPEN, EVENT_SYSTEM_CLOSE}, [this](const Value& event) {
            for (const char* system : kEscortSystems)
                if (event["data"]["id"] == system) showEscortTime();
        });
        on(EVENT_ACTIVE_OPEN_CHANGE, [this] { showEscortTime(); });     // what runs all day has a new end each midnight
        for (int question : {C_2056_NULL, C_2062_NULL, C_2076_NULL}) net().sendPbMsg(question);
        showEscortTime();
        MapControl::offerExit();
    }

    void onClose(bool byDispose) override {
        // The escort's tracker is a panel of its own and would outlive this one.
        LayerManager::close(kEscortTracker, true, byDispose);
        MapTracker::onClose(byDispose);
    }

private:
    // A count of -1 and an empty list mean "as before".
    void showBosses(const Value& city) const {
        if (int welfare = city["count"].i(); welfare != -1)
            widget.get<Text>("txt_left_fuli").set(Value(welfare)).setColor(metTint(welfare != 0));
        if (!city["list"].empty()) reliving_.show(city["list"]);
        if (!city["charlist"].empty()) timed_.show(city["charlist"]);
    }

    // Hides the content of this band rather than the panel, since the panel has to go on listening
    // for the end of the escort.
    void setEscorting(bool escorting) const {
        widget.get("lay_show").setVisible(!escorting);
        if (!escorting) return LayerManager::close(kEscortTracker);
        LayerManager::open(kEscortTracker);
        // A player who had folded this band away gets the escort's folded too.
        if (!band.visible()) LayerManager::callPanel(kEscortTracker, "hideBand");
    }

    void showEscortTime() const {
        Text time = escort_.get<Text>("txt_time");
        // Noon is looked at before the evening; with neither system open the time left stays 0.
        auto open = std::ranges::find_if(kEscortSystems, [](const char* system) { return FunManager::isOpenById(system); });
        const bool isOpen = open != std::end(kEscortSystems);
        const double left = isOpen ? ActiveManager::getActiveLeftTime(FunManager::getOpenByDataId(*open)["activityId"]) / 1000 : 0;
        // The time left comes in milliseconds and is divided by 1000, so less than a whole second
        // counts as over: 999 does not start a countdown, 1000 does.
        const bool runs = left >= 1;
        escort_.get("node_effect").setVisible(runs);
        // This method runs again on every change, so an earlier countdown has to stop before the
        // text is set, or it would go on writing over it. When the new one ends it calls this
        // method, which then shows the next opening time.
        MyUtil::stopCountDown(time.setColor(metTint(runs)));
        if (runs) MyUtil::showCountDown(time, left, AppUtil::kClock, [this] { showEscortTime(); });
        else time.set(nextEscort());
    }

    BossStateList reliving_, timed_;
    Node escort_;
};
MAP_TRACKER(Panel_kf_city, .maps = {CityWar::kHolyCity});
