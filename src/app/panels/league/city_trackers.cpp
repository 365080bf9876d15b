// The trackers of a league battle. In the outer city the guilds strike a statue; whoever fells it enters the inner city first.
#include <algorithm>
#include <cmath>

#include "app/control/MapControl.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/current_map.h"
#include "app/myutil/full_name.h"
#include "app/panels/league/league.h"
#include "app/ui/answers.h"
#include "app/ui/maps/cross_maps.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"
#include "app/util.h"
#include "native/world/ghosts.h"
#include "native/world/map.h"

using CrossMaps::isNumber;
using CrossMaps::secondsOf;
using CrossMaps::tellsNumber;

namespace {

// Both trackers below run on one loop: onOpen subscribes to S_2255 and sends C_2255, and each
// reply goes through showCity, which lets the subclass draw its statue in showStatue and then
// picks the lines that fit the result. left_hp outlives a single message, so a reply without new
// hp is judged by the last one known. Rows of the ranking are filled through showEntrant, and
// onTimeUp is the hook for a countdown that has run out.
class LeagueCityTracker : public MapTracker {
public:
    explicit LeagueCityTracker(const char* layout) : layout_(layout) {}

    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget(layout_));
        ranking_ = Com_listView(widget.get("list_family"), List{}, {.fadeIn = false}, [this](Node row, const Value& entry, int place) {
            row.get<Text>("index").set(Value(place));
            showEntrant(row.get<Text>("name"), row.get<Text>("count"), entry);
        });
        widget.get("btn_help").setVisible(true).onClick([] {
            // The stage is read at the tap, not at the opening: stage 9 still gives the rules of
            // the heats, stage 10 those of the knock-out.
            std::string_view rules = League::stage() <= League::LastHeat ? "kfsl_haixuan_ruler" : "kfsl_taotai_ruler";
            LayerManager::open("Panel_sys_desc", {{"desc", LangConst["txt_sys_desc"][rules]}});
        });
        showLines(Lines::Plain);
        return widget;
    }

    void onOpen(const Value&) override {
        // The listener comes before the request, so the reply to askForCity can't arrive unheard.
        on(S_2255_WorldPanelResp, ifTold([this](const Value& city) { showCity(city); }));
        askForCity();
        MapControl::offerExit();
    }

    void onUpdate(const Value&) override { setTitle(currentMap()["name"]); }

protected:
    enum class Statue { Stands, Untold, Gone };    // untold: it stood, and this message has nothing new of it

    virtual Statue showStatue(const Value& city) = 0;
    virtual void showEntrant(Text name, Text count, const Value& entry) const = 0;
    virtual void onTimeUp() const {}               // of the statue, or of the priority

    static void askForCity() { net().sendPbMsg(C_2255_NULL); }

    // -1 and an empty text are "as before".
    void rememberHp(const Value& city) {
        // A 0 is stored like any other hp. After 500, a reply of -1 leaves 500, while a reply of 0
        // brings left_hp to 0, and that is how the statue is known to have fallen.
        if (isNumber(city["hp"]) && city["hp"].num() != -1) left_hp = city["hp"].num();
    }

    void showHp(const std::string& hp) const {
        text("txt_1").set("霸主雕像血量:");
        text("txt_value_1").set(hp);
    }

    void showStatueTime(const Value& city, const char* label) const {
        // Without a number the label and the countdown already running are left alone.
        if (!tellsNumber(city, "lefttime")) return;
        text("txt_2").set(label);
        count("txt_value_2", city["lefttime"], whileOpen([this] { onTimeUp(); }));
    }

    void count(const char* value, const Value& ms, std::function<void()> ended = {}) const {
        // A negative time is raised to 0, so an end that has already passed counts as just
        // reached.
        MyUtil::showCountDown(text(value), std::max(0.0, secondsOf(ms)), AppUtil::kClock, std::move(ended));
    }

    Com_listView ranking_;
    double left_hp = 0;

private:
    enum class Lines { Plain, Statue, Priority, Ownership };

    Text text(const char* node) const { return widget.get<Text>(node); }

    void showCity(const Value& city) {
        if (tellsNumber(city, "time")) countDown(secondsOf(city["time"]));
        // The statue goes first because showOwnership writes over the same txt_1 and txt_2 once it
        // is gone.
        Statue statue = showStatue(city);
        text("txt_value_3").set(city["name"]);
        // A running priority outranks the state of the statue: with count at 30000 and the statue
        // gone, the priority is shown, and the ownership waits for a later message.
        if (city["count"].num() > 0) {
            count("txt_value_4", city["count"], whileOpen([this] { onTimeUp(); }));
            showLines(Lines::Priority);
        } else if (statue == Statue::Gone) {
            showOwnership(city);
            showLines(Lines::Ownership);
        } else {
            // Untold ends up as Plain: the values drawn last stay, without the extra line of a
            // standing statue.
            showLines(statue == Statue::Stands ? Lines::Statue : Lines::Plain);
        }
    }

    void showOwnership(const Value& city) const {
        std::string owner = city["familyName"].str();
        text("txt_1").set("当前内城归属:");
        text("txt_2").set("内城关闭时间:");
        text("txt_value_1").set(owner.empty() || owner == "null" ? "无" : owner);
        if (!isNumber(city["closetime"])) return;
        count("txt_value_2", city["closetime"]);
        // This has to follow count, which writes to the same text and would leave a clock at zero
        // there.
        if (city["closetime"].num() <= 0) text("txt_value_2").set("已关闭");
    }

    // At most one of the three extras is visible, and Plain hides them all. The band is fitted
    // last, when it is settled what shows.
    void showLines(Lines lines) const {
        widget.get("lay_priority").setVisible(lines == Lines::Priority);
        text("txt_5").setVisible(lines == Lines::Statue);
        text("txt_6").setVisible(lines == Lines::Ownership);
        fitBand();
    }

    // Not owned: both subclasses pass a string literal, which lives as long as the program.
    const char* layout_;
};

}  // namespace

// Here the hp of the statue and of the entrants is shown as a share of max_hp. The state follows
// from the remembered hp together with "type", so showStatue answers Stands or Gone and not
// Untold.
class Panel_kfls_wc_city : public LeagueCityTracker {
public:
    Panel_kfls_wc_city() : LeagueCityTracker("UI_kfsl_wc_track.csb") {}

private:
    Statue showStatue(const Value& city) override {
        constexpr int kStatueStands = 1;           // "type"; above it the statue is gone
        if (city["canUseTime"].num() > 0) raiseBarrier(city["canUseTime"]);
        // The maximum is taken in before showHp, because shareOf divides by it; a reply without
        // one keeps the former.
        if (city["maxhp"].num() > 0) max_hp = city["maxhp"].num();
        rememberHp(city);
        if (left_hp > 0) showHp(shareOf(left_hp));
        showStatueTime(city, "雕像自爆时间:");
        bool isDestroyed = city["type"].i() > kStatueStands;
        // No callback goes with this zero. With onTimeUp, each reply about a fallen statue could
        // ask for the next one.
        if (isDestroyed) count("txt_value_2", 0);
        // An empty list keeps the ranking that is already shown.
        if (!city["list"].empty()) ranking_.setData(city["list"]);
        // Both signs must agree: hp 300 with type 2 is Gone, and so is hp 0 with type 1.
        return left_hp > 0 && !isDestroyed ? Statue::Stands : Statue::Gone;
    }

    void showEntrant(Text name, Text count, const Value& entry) const override {
        name.set(entry["strValue"]);
        count.set(shareOf(entry["strValue2"].num()));
    }

    void onTimeUp() const override { askForCity(); }

    std::string shareOf(double hp) const {
        constexpr double kUnknownMost = 999999999999;
        return formatText("%.2f%%", {100 * hp / (max_hp > 0 ? max_hp : kUnknownMost)});
    }

    // During the preparation it closes a part of the map.
    void raiseBarrier(const Value& ms) const {
        constexpr int kArea = 1, kEffect = 409001;
        constexpr double kEffectMs = 700;
        WorldMap* map = NetCC::getMap();
        if (!map) return;
        map->setAreaBlock(kArea, 1);
        // Rounded up so that the effect does not end before the barrier: 1500 ms need 3 loops of
        // 700 ms, which last 2100 ms.
        int loops = Value(std::ceil(ms.num() / kEffectMs)).i();
        for (const Value& point : util::splitList(GameConfigManager::getKflsParamsByKey("world_e_" + net().mCurMapId)).items()) {
            Value tile = util::splitList(point, ",");
            map->addMapEffect(static_cast<float>(tile[1].i()), static_cast<float>(tile[2].i()), kEffect, true, loops);
        }
        // The map is looked up again when the time is up, since the one of now may have been left
        // by then.
        auto lower = [] {
            if (WorldMap* current = NetCC::getMap()) current->setAreaBlock(kArea, 0);
        };
        LayerManager::open("Panel_time_altas", {{"panel", name}, {"time", secondsOf(ms)}, {"open_type", 1}, {"call_back", lower}});
    }

    double max_hp = 0;
};
MAP_TRACKER(Panel_kfls_wc_city, .maps = {"m90301", "m90302"}, .sampleMap = "m90302");

// This tracker goes by hp alone and shows it as plain figures. Its ranking comes in a message of
// its own, S_2258, and not with the state of the city.
class Panel_kfls_nc_city : public LeagueCityTracker {
public:
    Panel_kfls_nc_city() : LeagueCityTracker("UI_kfsl_nc_track.csb") {}

    void onOpen(const Value& args) override {
        on(S_2258_WorldFamilyInfo, ifGranted([this](const Value& body) { ranking_.setData(body["list"]); }));
        LeagueCityTracker::onOpen(args);
    }

private:
    Statue showStatue(const Value& city) override {
        bool stands = city["hp"].num() > 0;
        rememberHp(city);
        if (stands) showHp(formatText("%d/%d", {city["hp"].num(), city["maxhp"].num()}));
        showStatueTime(city, "霸主雕像时间:");
        if (stands) return Statue::Stands;
        // After an hp of 500, a reply with -1 is Untold, while a reply with 0 has just set left_hp
        // to 0 and is Gone. If no hp has ever come, the statue also counts as Gone.
        return left_hp > 0 ? Statue::Untold : Statue::Gone;
    }

    void showEntrant(Text name, Text count, const Value& entry) const override {
        name.set(nameAfterTag(entry["strValue"], ':'));
        count.set(Value(entry["intValue"].i()));
    }
};
MAP_TRACKER(Panel_kfls_nc_city, .maps = {"m90303", "m90304"}, .sampleMap = "m90304");
