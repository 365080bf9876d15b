// On the battlefield of the king's city: the stage of the battle, its figures and times, and the ranking by points.
#include <algorithm>
#include <optional>

#include "app/AppUtil.h"
#include "app/manager/config/globals.h"
#include "app/panels/timed_events/event_tracker.h"
#include "native/world/ghosts.h"
#include "native/world/map.h"

namespace {

// The server leaves out what has not changed, or writes it in one of these ways.
bool isNews(const Value& field) { return field && field != -1 && field != "-1" && field != ""; }

// Without a map the call has no effect. guardStart makes it again with each report up to the
// statue stage, so a block missed once is set by a later report.
void blockOuterCity(bool blocked) {
    constexpr int kArea = 1;
    if (WorldMap* map = NetCC::getMap()) map->setAreaBlock(kArea, blocked);
}

}  // namespace

// Reports of 1037 may be partial, so takeNews merges them into battle_ and works out the stage and
// points from the merged record. The wait before the start is the exception and is read from the
// report itself. Between reports the panel counts on by itself, first the priority time and then
// the time the seal has been held, both in the text of secondValue().
class Panel_activity_xyzb_zhuizong : public EventTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_xyzb_track.csb"));
        bindRules(LangConst["pc_hczb_6"]);
        bindLeave();
        Node ranking = widget.get("panel_rank");
        pin(ranking, {});
        ranking.get("btn_close").onClick([ranking] { ranking.setVisible(false); });
        // The ranking is asked for on each press, also on the one that hides it. The reply of 1038
        // fills the list either way.
        widget.get("btn_watchCore").onClick([ranking] {
            net().sendPbMsg(C_1038_IntIdMsg, {{"intValue", 0}});
            ranking.setVisible(!ranking.visible());
        });
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_1037_KingCityCMMsgPanelResp, ifTold([this](const Value& news) { takeNews(news); }));
        on(S_1038_KingCityRankResp,
           ifGranted([this](const Value& ranks) { showRanking(widget.get("list_rank"), ranks["list"], "strValue2"); }));
        net().sendPbMsg(C_1037_NULL);
    }

private:
    enum Stage { kPreparation, kStatue, kPriority, kSeal };

    void takeNews(const Value& news) {
        for (const auto& [field, value] : news.fields())
            if (isNews(value)) battle_.set(field, value);
        // The time is in milliseconds and stays in the merged record, so without hasClock() each
        // later report would start the clock again from an old value.
        if (battle_["time"] && !hasClock()) countDown(battle_["time"].num() / 1000, AppUtil::kShortClock);
        // A report that still holds a count above 0 can't turn the stage back once the count of
        // drawPriority has ended and set kSeal.
        stage_ = std::max(stage_, toldStage());
        notePoints(battle_["index"].i());
        drawStage();
        // Only a wait in this very report counts. One taken from battle_ would start the count
        // afresh with each report.
        if (stage_ <= kStatue) guardStart(news.has("canUseTime") ? news["canUseTime"] : Value());
    }

    // The order of the tests is the order of the battle. With type 1, hp 0 and count 900000 the
    // answer is kPriority; with count 0 as well it is kSeal.
    Stage toldStage() const {
        if (battle_["type"].i() == 0) return kPreparation;
        if (battle_["hp"].num() > 0) return kStatue;
        return battle_["count"].num() > 0 ? kPriority : kSeal;
    }

    // The first total is only a base and is not announced. With 30 and then 45 the player is told
    // of 15 points; a later 40 changes nothing.
    void notePoints(int points) {
        if (points_ && points <= *points_) return;
        if (points_) tellPoints(points - *points_);
        points_ = points;
    }

    // Nobody gets into the city until the count has run out, or the server says that it has.
    void guardStart(const Value& wait) {
        constexpr int kBarrier = 409001;
        if (wait == 0) {
            net().dispatchEvent(EVENT_CLOSE_TIME_DOWN, {{"pName", name}});
            isBarred_ = false;
        }
        // Without a usable wait the present state is just set again on the map. After a wait of 0
        // that state is open, because isBarred_ was cleared above.
        if (!isNews(wait) || wait == 0) return blockOuterCity(isBarred_);
        isBarred_ = true;
        blockOuterCity(true);
        addEffectOnTiles(GameConfigManager::getGlobalPars("wcsafe1"), kBarrier, true);
        auto start = whileOpen([this] {
            isBarred_ = false;
            blockOuterCity(false);
        });
        // Whole seconds, rounded down: 5500 ms gives 5.
        net().showTimeDown({{"panel", name}, {"time", wait.i64() / 1000}, {"text", "%d秒后仙域争霸活动开始！"}, {"callFun", start}});
    }

    // The stages ---------------------------------------------------------------------------------------------------

    void drawStage() {
        if (stage_ == kPriority) return drawPriority();
        if (stage_ == kSeal) return drawSeal();
        label("摧毁城主雕像", "城主雕像血量:", formatText("%d/%d", {battle_["hp"].num(), battle_["maxhp"].num()}), "我的积分:");
        secondValue().set(Value(battle_["index"].i()));
    }

    void drawPriority() {
        label("占领玉玺(15分钟)", "优先占领权:", battle_["name"].str(), "优先占领时间:");
        // The labels are drawn with each report, but the count starts once. Its end moves the
        // stage on by itself, without waiting for the server.
        if (std::exchange(countsPriority_, true)) return;
        auto end = [this] {
            stage_ = kSeal;
            drawSeal();
        };
        // An empty answer means that no count has begun, so nothing would call end later and it
        // has to run here.
        if (!MyUtil::showCountDown(secondValue(), battle_["count"].num() / 1000, AppUtil::kShortClock, end)) end();
    }

    void drawSeal() {
        Value holder = battle_["familyName"];
        label("占领玉玺(15分钟)", "玉玺归属:", holder ? holder.str() + "(帮派)" : "无", "占领玉玺时间:");
        // The priority count writes to the same text and would overwrite the held time.
        MyUtil::stopCountDown(secondValue());
        showHeldTime();
        if (!holder) return;
        // Each report comes through here again. Without the stop two timers would run, and the
        // time would grow by two seconds a second.
        widget.stopTimer(holding_);
        holding_ = widget.every(1, [this](double) {
            // A local estimate in milliseconds: 65000 becomes 66000 after one tick. The next
            // report that tells x replaces it.
            battle_.set("x", battle_["x"].num() + 1000);
            showHeldTime();
        });
    }

    void showHeldTime() const { secondValue().set(AppUtil::formatTimer(battle_["x"].num() / 1000, AppUtil::kShortClock)); }

    void label(const char* goal, const char* first, const std::string& firstValue, const char* second) const {
        widget.get<Text>("lb_target").set(goal);
        widget.get<Text>("txt_01").set(first);
        widget.get<Text>("txt_diaoxianghp").set(firstValue);
        widget.get<Text>("Text5_1").set(second);
    }

    Text secondValue() const { return widget.get<Text>("txt_jifen"); }

    Value battle_ = Record{};                      // the fields of 1037, each as it was told last
    Stage stage_ = kPreparation;                   // never goes back
    std::optional<int> points_;
    bool isBarred_ = false;
    bool countsPriority_ = false;
    int holding_ = 0;                              // timer
};
MAP_TRACKER(Panel_activity_xyzb_zhuizong, .maps = {"m80601", "m80602"});
