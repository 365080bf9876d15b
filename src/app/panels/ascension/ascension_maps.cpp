// The ascension maps, on which immortal power is spent by the minute: their NPC's dialog, and their tracker.
#include <algorithm>

#include "app/manager/config/maps.h"
#include "app/myutil/colored.h"
#include "app/myutil/costs.h"
#include "app/ui/answers.h"
#include "app/ui/maps/boss_state_list.h"
#include "app/ui/maps/map_entry.h"
#include "app/ui/maps/map_fee.h"
#include "app/ui/maps/map_tracker.h"
#include "app/ui/widgets/fit_to_rows.h"
#include "app/ui/window.h"
#include "app/util.h"

namespace {

// Lists the maps that an NPC leads to, and follows the player's stay on one of them. Both windows
// start from a public map id, and this lookup takes two steps: the public entry names a mapId,
// which leads to the map's own row. The dialog shows each map's terms and sends the player there.
// The tracker asks for the bosses with C_2138_NULL, fills its list from S_2138_FeishengMapResp and
// shows the spending told by S_2139_IntIdMsg.
Value mapRowOf(const Value& mapId) { return GameConfigManager::getMapInfo(GameConfigManager::getMapPublic(mapId)["mapId"]); }

}  // namespace

// {par2 = the NPC}
class Panel_feisheng_npc : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("uilayout/UI_feisheng_map.csb");
        const Value row = GameConfigManager::getMapEnter(args["par2"]);
        showMaps(util::splitList(row["mapIds"], ","));
        showMapEntry(widget, row);
        return widget;
    }

private:
    void showMaps(const Value& mapIds) {
        constexpr size_t kRowsInSight = 6;
        Value maps = Value::list();
        // Ids without a map row are left out here, since lineOf() and enter() read that row
        // without asking.
        for (const Value& mapId : mapIds.items())
            if (mapRowOf(mapId)) maps.push(mapId);
        const ListView list = widget.get<ListView>("list_map");
        // The list grows with its rows up to six: three maps take three rows, eight take six. The
        // layout is arranged afterwards, when the height is known.
        fitToRows(list, std::min(maps.size(), kRowsInSight));
        Layout::arrange(widget);
        Com_listView(list, maps, [this](Node cell, const Value& mapId) {
            cell.get<UIRichText>("txt_map").setString(lineOf(mapId));
            cell.onClick([this, mapId] { enter(mapRowOf(mapId)); });
        });
    }

    static std::string lineOf(const Value& mapId) {
        const Value level = mapConditionValue(mapId, Const::checkFeiShengLv);
        // Without a level condition this stays false, and the name keeps its pale colour.
        const bool isReached = level && reaches(Const::attr_feisheng, level);
        return MyUtil::htmlLink(mapRowOf(mapId)["name"].str(), isReached ? "#00FF00" : "#F0F0F0") + " " +
               colored(formatText("(消耗%s仙力/分钟)", {mapConditionValue(mapId, Const::checkXianli).num()}), "#00FFFF") + " " +
               colored(formatText("需达到飞升等级：%s", {level.num()}), isReached);
    }

    void enter(const Value& map) const {
        // The two kinds of map are entered by different calls; the dialog closes after either.
        if (GameConfigManager::checkMapIsFuBen(map["id"])) net().enterMap(map["id"]);
        else net().flyByFeiXie(map["id"]);
        close();
    }
};

static Value sampleNpc() { return {{"par2", "N1040115"}}; }
PANEL(Panel_feisheng_npc, .sample = sampleNpc);

// It starts afresh on every map.
class Panel_feisheng_zhuizong : public MapTracker {
public:
    Node init(const Value&) override {
        setUp(LayerManager::LoadWidget("uilayout/UI_feisheng_track.csb"));
        bosses_ = BossStateList(widget.get("list_boss"),
                                {.order = byLevelThenId, .name = BossStateList::without("天之"), .state = showState});
        widget.get("btn_tuichu").onClick([this] { leave(); });
        on(S_2138_FeishengMapResp, ifGranted([this](const Value& body) { bosses_.show(body["list"]); }));
        on(S_2139_IntIdMsg, ifGranted([this](const Value& body) { fee().showSpent(body["intValue"].num()); }));
        return widget;
    }

    void onUpdate(const Value&) override {
        // The title, fee and boss list are reset before the request goes out, so the last map's
        // bosses do not stand there while the answer is awaited.
        const Value map = mapRowOf(net().mCurMapId);
        npcId_ = map["npcId"];
        if (map) setTitle(map["name"]);
        fee().start(mapConditionValue(net().mCurMapId, Const::checkXianli), MapFee::Total::Told);
        bosses_.show({});
        net().sendPbMsg(C_2138_NULL);
    }

private:
    using Boss = BossStateList::Boss;

    // Each call builds a new MapFee on the same widget, so the one that shows the spending is not
    // the one that was started.
    MapFee fee() const { return {widget, "仙力"}; }
    static void showState(Text state, const Boss& boss) { BossStateList::showUp(state, boss.entry["intValue"].i() != 0); }

    static bool byLevelThenId(const Boss& a, const Boss& b) {
        // Levels compare as numbers, but ids of the same level as text, where "m10" comes before
        // "m9".
        auto rank = [](const Boss& boss) { return std::pair(boss.row["lv"].i(), boss.entry["strValue"].str()); };
        return rank(a) < rank(b);
    }

    void leave() const {
        if (net().isKuaFu()) leaveMap();
        else net().flyByTransfer(npcId_);
    }

    BossStateList bosses_;
    // Taken from the map's row in onUpdate(); leave() flies to it unless isKuaFu() holds.
    Value npcId_;
};
MAP_TRACKER(Panel_feisheng_zhuizong, .maps = {"m90101", "m90102", "m90103", "m90104", "m90105", "m90106", "m90107", "m90108"});
