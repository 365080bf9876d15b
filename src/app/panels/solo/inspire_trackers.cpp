// The trackers of the maps where a player fights alone and can be inspired for diamonds: personal bosses and constellations.
#include <algorithm>
#include <cmath>

#include "app/manager/config/ascension.h"
#include "app/manager/config/hangup.h"
#include "app/manager/config/honour.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/skills.h"
#include "app/myutil/costs.h"
#include "app/myutil/current_map.h"
#include "app/panels/solo/solo_maps.h"
#include "app/server_days.h"
#include "app/ui/answers.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/players/monster_picture.h"
#include "app/ui/widgets/follow_purse.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

namespace {

// Shared half of the trackers below. The state message and the purchase message both end in
// takeInspiration(), which stores the count and the price of the next step. A subclass supplies
// the config row for a count, the drawing of its own state fields and the drawing of the buff.
class InspireTracker : public MapTracker {
public:
    // Only the layout pointer is kept, not a copy, so it must outlive the tracker. The subclasses
    // here pass string literals.
    InspireTracker(const char* layout, int stateMessage, int inspireMessage)
        : layout_(layout), stateMessage_(stateMessage), inspireMessage_(inspireMessage) {}

    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget(layout_));
        // The click only sends a request; the new count and price arrive through the inspire
        // message registered below.
        widget.get("btn_guwu").onClick([this] { inspire(); });
        widget.get("btn_tuichu").onClick([this] { askToLeave(question()); });
        on(stateMessage_, ifTold([this](const Value& state) {
            // This must come before takeInspiration(): a subclass may learn its map type here, and
            // showBuff(), called from there, picks its config table by that type.
            showState(state);
            takeInspiration(state["tox"].i(), state["fromy"].i());
        }));
        on(inspireMessage_, ifTold([this](const Value& bought) { takeInspiration(bought["intValue"].i(), bought["intValue2"].i()); }));
        return widget;
    }

    // Also after a lost line, with which the news of a purchase and of the next one's price may have gone.
    void onUpdate(const Value&) override { net().sendPbMsg(stateMessage_); }

protected:
    virtual Value inspireRow(int times) const = 0;             // nothing beyond the limit
    virtual void showState(const Value& state) = 0;
    virtual void showBuff() const = 0;

    // Rounding up keeps a started second on the clock: a "toy" of 61200 counts down from 62, and
    // 300 from 1.
    void showTimeLeft(const Value& state) { countDown(std::ceil(state["toy"].num() / 1000)); }
    // Rounds before formatting, so 112.6 gives "113%" and the value is not cut to 112.
    static std::string percent(double value) { return formatText("%d%%", {std::round(value)}); }

    int count = 0;                                 // inspirations bought

private:
    void takeInspiration(int times, int price) {
        count = times;
        Text cost = widget.get<Text>("txt_cost").set(price > 0 ? formatText("%d钻石", {price}) : "???");
        tintWhile(cost, [price] { return price > 0 && hasDiamonds(price); });
        showBuff();
    }

    // The limit is wherever the config rows end: with rows for 1 to 5 and a count of 5, the row
    // for 6 is empty, so the message appears and nothing is sent.
    void inspire() {
        if (inspireRow(count + 1)) ask(inspireMessage_, {});
        else net().showErrTxt("已达到最大鼓舞次数");
    }

    // Built at the click, not in init(), so it names the map the player is on at that moment. A
    // map without a name becomes "此地图".
    static std::string question() {
        constexpr char kQuestion[] = "确定要退出%s吗？<br/><font color='#FF0000'>退出后鼓舞buff将被清除，请谨慎操作</font>";
        Value map = currentMap()["name"];
        return formatText(kQuestion, {map ? map : Value("此地图")});
    }

    const char* layout_;
    int stateMessage_, inspireMessage_;
};

struct SoloMap {
    SoloMapType type;
    const char *title, *help;
};
// Searched by type and not by index, since the type numbers have gaps (0, 1, 3, 4, 10).
constexpr SoloMap kSoloMaps[]{
    {kAscension, "飞升禁地", "solo_feisheng"},
    {kHonour, "荣誉禁地", "solo_rongyu"},
    {kTarnicAscension, "黑色飞升禁地", "solo_bcfeisheng"},
    {kTarnicHonour, "黑色云海禁地", "solo_bcrongyu"},
    {kHolySoul, "上古禁地", "solo_shenghun"},
};

}  // namespace

// One class serves several maps. Which one it is comes with the state message, so title, help,
// config table and boss are all chosen at run time through b_type.
class Panel_solomap_track : public InspireTracker {
public:
    explicit Panel_solomap_track(const char* layout = "UI_solomap_track.csb") : InspireTracker(layout, C_193_NULL, C_192_NULL) {}

protected:
    // The holy-soul map has its own table of inspirations; the other types share one.
    Value inspireRow(int times) const override {
        return b_type == kHolySoul ? getGameSHGuWuCfgByCount(times) : getGameGuWuCfgByCount(times);
    }

    void showState(const Value& state) override {
        // Set before anything else here, because bossOf() and inspireRow() depend on it. A type
        // that is not in kSoloMaps leaves title and help as they were.
        b_type = state["fromx"].i();
        for (const SoloMap& map : kSoloMaps) {
            if (map.type != b_type) continue;
            setTitle(map.title);
            bindHelp(map.help);
        }
        showTimeLeft(state);
        std::string name = bossOf(state["realid"])["name"].str();
        // Cuts the name at the full-width bracket, so "石魔（一阶）" shows as "石魔". Without a bracket
        // find() returns npos and substr() keeps the whole name.
        widget.get<Text>("txt_name").set(name.substr(0, name.find("（")));
    }

    // Shows the strength now and after one more purchase. When no row follows the current count,
    // the next value is emptied and its title turns into a red "已达上限".
    void showBuff() const override {
        constexpr Color kPlain = Color::hex(0xE6D4BD);
        bool canRise = bool(inspireRow(count + 1));
        const char* rises = b_type == kHolySoul ? "输出提升至" : "攻击提升至";
        widget.get<Text>("txt_buff_now_value").set(strengthAt(count));
        widget.get<Text>("txt_buff_next_value").set(canRise ? strengthAt(count + 1) : "");
        widget.get<Text>("txt_buff_next_title").set(canRise ? rises : "已达上限").setColor(canRise ? kPlain : Const::COLOR_RED);
    }

    // The honour map names two bosses: the second comes when honour is transformed.
    virtual Value bossOf(const Value& ids) const {
        Value choices = util::splitList(ids);
        // Only kHonour chooses between bosses, and only when two ids are given; otherwise the ids
        // go to getMonster() as they came.
        if (b_type != kHonour || choices.size() < 2) return getMonster(ids);
        // List indexes start at 1. With a "soDay" of 30, server day 29 gives the first boss and
        // day 30 already the second.
        return getMonster(choices[game::getSvrOpenDay() >= getGameRongYuZaiBianConstByKey("soDay").i() ? 2 : 1]);
    }

private:
    // The first "MP1Par" entry is a fraction added to the full strength: 0.2 gives 100 * (1 +
    // 0.2), shown as "120%".
    std::string strengthAt(int times) const { return percent(100 * (1 + getBuff(inspireRow(times)["buffId"])["MP1Par"][1].num())); }

    // Holds until the first state message replaces it.
    int b_type = kAscension;
};
MAP_TRACKER(Panel_solomap_track, .maps = {"m81641", "m81642", "m81643", "m81644"});

// The holy-soul boss has shields, whose bars take the band's place: time and inspiration stand apart and stay in sight.
class Panel_solomapsh_track : public Panel_solomap_track {
public:
    Panel_solomapsh_track() : Panel_solomap_track("UI_solomapsh_strack.csb") {}

    Node init(const Value& args) override {
        constexpr float kBesideBand = 260;
        InspireTracker::init(args);
        // Must follow the base init(), which loads the widget. Anchor, screen and vertical offset
        // stay those of kPlace; only the horizontal offset changes.
        pin(widget.get("panel_task"), {.anchor = kPlace.anchor, .screen = kPlace.screen, .offset = {kBesideBand, kPlace.offset.y}});
        return widget;
    }

private:
    // One boss only, so the id is looked up directly, without the choice by server day.
    Value bossOf(const Value& id) const override { return getMonster(id); }

    void showState(const Value& state) override {
        Panel_solomap_track::showState(state);
        showMonsterHead(widget.get("img_head"), bossOf(state["realid"]));
    }

    // The glow tells that another inspiration can be bought. It is decided anew at every change of
    // the count and goes away once the limit is reached.
    void showBuff() const override {
        constexpr int kGlow = 470082;
        Panel_solomap_track::showBuff();
        Node button = widget.get("btn_guwu");
        if (inspireRow(count + 1)) MyUtil::showBinEffect(kGlow, button, {.offset = {3, -3}, .blend = true, .createnew = true});
        else MyUtil::removeBinEffectFrom(button);
    }
};
MAP_TRACKER(Panel_solomapsh_track, .maps = {"m81645"});

// Reads the same state message fields differently: "fromx" is the progress and "realid" the whole,
// where the solo maps find their type and boss.
class Panel_xingxiu_boss_track : public InspireTracker {
public:
    Panel_xingxiu_boss_track() : InspireTracker("UI_xingxiu_boss_track.csb", C_3453_NULL, C_3454_NULL) {}

    void onOpen(const Value&) override {
        Value boxes = getGameXingXiuBoxByMap(net().mCurMapId);
        // A map whose row lacks one of the times shows "00:00:00" for it.
        auto timeOf = [](const Value& time) { return time ? time.str() : "00:00:00"; };
        widget.get<Text>("txt_box_time2").set(timeOf(boxes["two"]));
        widget.get<Text>("txt_box_time3").set(timeOf(boxes["thr"]));
        setTitle(currentMap()["name"]);
        bindHelp("xingxiu_fuben");
    }

private:
    Value inspireRow(int times) const override { return getGameXingXiuGuWuByCount(times); }

    void showState(const Value& state) override {
        double done = state["fromx"].num(), whole = state["realid"].num();
        // Without time left the countdown is not started anew.
        if (state["toy"].num() > 0) showTimeLeft(state);
        widget.get<Text>("txt_percent").set(formatText("%d/%d", {done, whole}));
        // The bar is held between empty and full while the text keeps the raw numbers: 12 of 10
        // reads "12/10" with a bar of 100. A whole of 0 gives 0 and avoids the division.
        widget.get<ProgressBar>("load_per").setPercent(whole > 0 ? static_cast<float>(100 * std::min(done / whole, 1.0)) : 0);
    }

    // Computed from the count alone, ten percent for each inspiration, so 3 shows "30%". The
    // config row serves only to find the limit.
    void showBuff() const override {
        constexpr int kPercentEach = 10;
        widget.get<Text>("txt_buff_now_value").set(percent(count * kPercentEach));
    }
};
MAP_TRACKER(Panel_xingxiu_boss_track, .sampleMap = "m84301");
