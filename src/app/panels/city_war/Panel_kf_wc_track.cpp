// The tracker of the city war: who holds the city and its two blessings, what the player's zone yields, and the way inwards.
#include "app/control/MapControl.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/full_name.h"
#include "app/panels/city_war/city_war.h"
#include "app/ui/answers.h"
#include "app/ui/maps/cross_maps.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/maps/top_strip.h"
#include "app/ui/widgets/padded_list.h"
#include "app/ui/window.h"
#include "core/random.h"
#include "native/world/ghosts.h"
#include "native/world/map.h"

using namespace CityWar;

namespace {

constexpr int kPreparationArea = 3;                // of the outer city, closed until the war begins
constexpr size_t kGuildRows = 4;                   // the heading is one of them
// The order counts: entry 0 belongs to buff_1 and entry 1 to buff_2.
constexpr const char* kBuffs[]{"cj9020101", "cj9020102"};

// The inner city has one multiplier throughout, the outer city one for each area: area 2 gives 2,
// area 1 gives 0. An area outside the table, such as a negative one, gives 0 as well instead of
// reading past its end.
int zoneMultiplier() {
    constexpr int kInnerMultiplier = 3, kByArea[]{1, 0, 2, 1};
    if (net().mCurMapId == kInnerCity) return kInnerMultiplier;
    int area = MainRole::curAreaId;
    return area >= 0 && area < std::ssize(kByArea) ? kByArea[area] : 0;
}

// Picks one of two spots of the outer city at random, which spreads the players. On another map
// the tap does nothing.
void walkToInnerCity() {
    if (net().mCurMapId != kOuterCity) return;
    if (randomInt(0, 1) == 0) CrossMaps::walkTo(kOuterCity, 15, 16);
    else CrossMaps::walkTo(kOuterCity, 32, 4);
}

// Goes to the first of the banner's referPoints, counted from 1. A banner without one leads
// nowhere.
void walkToBuff(const char* id) {
    Value banner = GameConfigManager::getMonster(id);
    if (Value spot = banner["referPoints"][1]) CrossMaps::walkTo(banner["mapId"], spot["x"].i(), spot["y"].i());
}

// PaddedList calls this for each row. Row 1 carries the heading, whatever its record holds, and a
// row without a guild is left blank.
void showGuild(Node row, const Value& guild, int place) {
    constexpr Color kHeading{255, 96, 0};
    Text name = row.get<Text>("txt_name");
    Text count = row.get<Text>("txt_count");
    if (place == 1) {
        name.set("帮会").setColor(kHeading);
        count.set("剩余人数").setColor(kHeading);
        return;
    }
    name.set(nameAfterTag(guild["strValue"], '_')).setColor(Const::COLOR_LIGHT_BLUE);
    // An empty row gets an empty value, since the count of a missing guild would otherwise show as
    // 0.
    count.set(guild ? Value(guild["intValue"].i()) : Value()).setColor(Const::COLOR_RED);
}

}  // namespace

// One tracker serves both maps of the war. onOpen sets up the listeners, and onUpdate asks for the
// whole state, which showWar spreads over the parts; the later messages each renew one part. count
// and counter are kept as fields because the strip is also redrawn when only the player's area has
// changed.
class Panel_kf_wc_track : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("UI_kf_wc_track.csb"));
        bindHelp("syzb");
        strip_ = TopStrip(widget.get("img_top"));
        pin(strip_, TopStrip::place());
        // Hidden until the server has told whether the preparation is over.
        inwards_ = widget.get("btn_nc").setVisible(false).onClick(walkToInnerCity);
        pin(inwards_, CrossMaps::besideTopButtons());
        widget.get("btn_go").onClick([buffs = widget.get("img_find")] { buffs.setVisible(!buffs.visible()); });
        for (int buff : {1, 2}) buffEntry(buff).onClick([buff] { walkToBuff(kBuffs[buff - 1]); });
        guilds_ = PaddedList(widget.get("list_count"), kGuildRows, showGuild);
        return widget;
    }

    void onOpen(const Value&) override {
        // The multiplier depends on the area, so the strip has to follow the player's steps.
        on(EVENT_MAP_AREA_CHANGE, [this] { showStrip(); });
        on(S_2077_KuaFuZhanResp, ifGranted([this](const Value& war) { showWar(war); }));
        on(S_2078_NULL, ifGranted([this] { setPreparing(false); }));
        on(S_2079_IdMsg, ifGranted([this](const Value& body) { showHolder(body["strValue"].str()); }));
        // This message brings the total and S_2082 the rate; each passes the other number on as it
        // stands.
        on(S_2080_IntIdMsg, ifGranted([this](const Value& body) { setStones(count, body["intValue"].i()); }));
        on(S_2081_Str2Msg, ifGranted([this](const Value& body) { showBuffHolders(body["strValue"], body["strValue2"]); }));
        on(S_2082_IntIdMsg, ifGranted([this](const Value& body) { setStones(body["intValue"].i(), counter); }));
        on(S_2083_KuaFuZhanFamilyInfo, ifGranted([this](const Value& body) { showGuilds(body["list"]); }));
    }

    // On each of the two maps.
    void onUpdate(const Value&) override {
        // The guilds' counts belong to the inner city, the way to the banners to the outer one.
        widget.get("list_count").setVisible(net().mCurMapId == kInnerCity);
        widget.get("img_find").setVisible(net().mCurMapId == kOuterCity);
        fitBand();
        showStrip();
        // The answer is S_2077, which ends in showWar().
        net().sendPbMsg(C_2077_NULL);
        MapControl::offerExit();
    }

private:
    Node buffEntry(int buff) const { return widget.get("item_list").get("buff_" + std::to_string(buff)); }

    void showWar(const Value& war) {
        countDown(CrossMaps::secondsOf(war["lasttime"]));
        showHolder(war["name"].str());
        showClosing(CrossMaps::secondsOf(war["closetime"]));
        showBuffHolders(war["familyname1"], war["familyname2"]);
        setStones(war["count"].i(), war["counter"].i());

        // Milliseconds become seconds: 90000 gives 90. At zero or below the war has begun, so the
        // way inwards shows at once and no countdown starts.
        double preparation = war["canUseTime"].num() / 1000;
        if (preparation <= 0) return void(inwards_.setVisible(true));
        setPreparing(true);
        // The preparation ends with this countdown or with S_2078, whichever comes first; the
        // second merely sets the same state again.
        net().showTimeDown({{"panel", name}, {"time", preparation}, {"text", "%d秒后圣域争霸活动开始！"}, {"callFun", whileOpen([this] {
            setPreparing(false);
        })}});
    }

    // The blocked area and the button always change together, so nobody is offered a way that is
    // still closed.
    void setPreparing(bool preparing) const {
        // The map can be missing, and then only the button changes.
        if (WorldMap* map = NetCC::getMap()) map->setAreaBlock(kPreparationArea, preparing);
        inwards_.setVisible(!preparing);
    }

    void showHolder(const std::string& alliance) const {
        widget.get<Text>("guishu_value").set(alliance.empty() ? "暂无" : alliance + "(联盟)");
    }

    void showClosing(double seconds) const {
        Text time = inwards_.get<Text>("txt_time");
        auto showClosed = [time] { time.set("已关闭").setColor(Const::COLOR_RED); };
        // A countdown from an earlier answer would go on writing over the new text.
        MyUtil::stopCountDown(time);
        // showClosed serves both a time that is already over and the end of the countdown.
        if (seconds > 0) MyUtil::showCountDown(time.setColor(Const::COLOR_GREEN), seconds, AppUtil::kClock, showClosed);
        else showClosed();
    }

    void showBuffHolders(const Value& first, const Value& second) const {
        for (int buff : {1, 2}) {
            std::string guild = (buff == 1 ? first : second).str();
            // The guild's name goes into markup, so it is escaped; a "<" in it would otherwise be
            // read as a tag.
            buffEntry(buff)
                .get<UIRichText>("txt_owner")
                .setString(guild.empty() ? "归属：<font color='#FF0000'>暂无</font>"
                                         : "归属：<font color='#00FF00'>" + escapeMarkup(guild) + "</font>");
        }
    }

    void showGuilds(const Value& guilds) const {
        // The empty record in front makes room for the heading that showGuild() writes into row 1;
        // two guilds thus give three rows.
        List rows{Record{}};
        for (const Value& guild : guilds.items()) rows.push(guild);
        guilds_.show(rows);
    }

    // The one place that changes the two numbers, so the strip cannot fall behind them.
    void setStones(int rate, int earned) {
        count = rate;
        counter = earned;
        showStrip();
    }

    void showStrip() const {
        // The rate is shown as the server gives it and is not multiplied here: in area 2 with a
        // rate of 10 and 50 earned the strip reads 2, 10 and 50.
        strip_.show(formatText("当前%d倍区:<font color='#00FF00'>%d灵石/20s  </font>累计获得:<font color='#00FF00'>%d灵石  </font>",
                               {zoneMultiplier(), count, counter}));
    }

    TopStrip strip_;
    Node inwards_;
    PaddedList guilds_;
    int count = 0, counter = 0;                    // spirit stones: each 20 s in this zone, and so far in this war
};
MAP_TRACKER(Panel_kf_wc_track, .maps = {kOuterCity, kInnerCity});
