// On the holy-soul maps: what the stay costs, and which bosses are up.
#include "app/control/MapControl.h"
#include "app/manager/config/elements.h"
#include "app/myutil/current_map.h"
#include "app/ui/answers.h"
#include "app/ui/maps/boss_state_list.h"
#include "app/ui/maps/map_fee.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/window.h"
#include "app/util.h"

using namespace GameConfigManager;

// Tracks the stay on a map by its fee and the state of its bosses. onUpdate finds the fee of the
// current map, shows it and asks the server; the answer starts the running total from the time
// already spent and fills the boss list. perMinute_ links the two, so it has to be set before the
// request goes out.
class Panel_shenghun_track : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("uilayout/UI_shenghun_track.csb"));
        bindHelp("shenghuntrack");
        bosses_ = BossStateList(widget.get("ListView_1"), {.order = BossStateList::byLevel, .name = nameOf, .state = showState});
        return widget;
    }

    void onOpen(const Value&) override {
        on(S_3246_ShengHunMapResp, ifTold([this](const Value& body) {
            MapFee(band, "灵石").start(perMinute_, MapFee::Total::Counted, body["time"].i());
            bosses_.show(body["list"]);
        }));
    }

    void onUpdate(const Value&) override {
        // Each entry pairs a map id with its fee: on m85101 an entry "m85101,120" would set 120.
        // Entries for other maps are passed over.
        for (const Value& entry : util::splitList(getGameShengHunMapConst("cost")).items())
            if (Value pair = util::splitList(entry, ","); pair[1] == net().mCurMapId) perMinute_ = pair[2].i();
        // The fee is shown right away, before the time spent is known.
        MapFee(band, "灵石").showFee(perMinute_);
        setTitle(currentMap()["name"]);
        net().sendPbMsg(C_3246_NULL);
        MapControl::offerExit();
    }

private:
    static std::string nameOf(const BossStateList::Boss& boss) {
        return formatText("%s(%d级)", {BossStateList::without("上古·")(boss), boss.row["lv"]});
    }

    // The server sends "-1" for a boss that is up.
    static void showState(Text state, const BossStateList::Boss& boss) { BossStateList::showUp(state, boss.entry["strValue2"] == "-1"); }

    BossStateList bosses_;
    int perMinute_ = 100;                          // spirit stones, where the table names no fee for the map
};
MAP_TRACKER(Panel_shenghun_track, .maps = {"m85101", "m85102"});
