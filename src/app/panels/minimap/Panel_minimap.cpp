// The whole map with its people, gates and monsters. A tap walks there; beside it are the quick ways to town.
#include <algorithm>
#include <cmath>
#include <vector>

#include "app/const/ItemConst.h"
#include "app/control/AIManager.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"
#include "app/myutil/current_map.h"
#include "app/panels/minimap/boss_states.h"
#include "app/panels/minimap/drawn_path.h"
#include "app/ui/answers.h"
#include "app/ui/window.h"
#include "engine/rects.h"

using namespace Const;

// showMap builds the picture for the map the role stands in, and two timers then keep it current:
// a slow one for the place text and the player's marker, a fast one for the drawn path. While a
// path is drawn DrawnPath moves the player's marker, otherwise showPlace does. Taps on the ground,
// on gates and on people end in MainRole::startAutoMoveToMap. Entering a map closes the window,
// except after its own random teleport within the same map.
class Panel_minimap : public Panel {
public:
    Node init(const Value&) override {
        widget = LayerManager::LoadWidget("UI_minimap.csb");
        on(EVENT_ITEM_CHANGE, [this] { showHCNum(); });
        on(EVENT_MAP_ENTER, [this](const Value& event) { handleEnterMap(event["lastMapId"] == net().mCurMapId); });
        on(S_568_TeammatePlaceResp, ifGranted([this](const Value& places) { showTeamPlayer(places["list"]); }));
        return widget;
    }

    void onOpen(const Value&) override {
        if (!NetCC::getMap()) return close();
        if (!net().mCurMapId.empty()) showMap();
        setNpcBtn();
        showHCNum();
    }

private:
    // The map ------------------------------------------------------------------------------------------------------

    void showMap() {
        // The path is looked at ten times for each renewal of the place text, so a dot goes soon
        // after the step that used it.
        constexpr double kPlaceEvery = 0.5, kPathEvery = 0.05;
        // The row comes first, since the picture's file, the map's name and each group of markers
        // below are read from it.
        map_ = currentMap();
        widget.get("btn_leaveCMap").setVisible(net().getYuanSuLevelByIndex(1) >= 1);
        picture_ = MapPicture(widget.get<ScrollView>("scroll_map"), "minimap/" + map_["resId"].str() + ".jpg");
        // Acts when the finger lifts. toLocal gives a point in the picture's own unscaled size,
        // which is what miniPosToMap expects.
        picture_.image().onTouch([this](const Touch& touch) {
            if (touch.phase == Touch::Ended) walkToPoint(picture_.image().toLocal(touch.point));
        });
        showPlace();
        widget.every(kPlaceEvery, [this](double) { showPlace(); });
        widget.every(kPathEvery, [this](double) { path_.showAutoMovePath(picture_); });
        // People, gates and monsters are added in a later tick, when the picture and the player's
        // marker already stand.
        widget.after(0, [this] {
            showMiniNpc();
            showMiniTransfer();
            showMiniMonster();
        });
        if (!net().mTeamId.empty()) net().sendPbMsg(C_568_NULL);
    }

    // With a path drawn, showPlayer would pull the marker off its dot and undo the turn that
    // DrawnPath::follow gave it.
    void showPlace() {
        widget.get<Text>("txt_mappos").set(formatText("%s(%d,%d)", {map_["name"], MainRole::getAttr(net_x), MainRole::getAttr(net_y)}));
        if (!path_.isDrawn()) picture_.showPlayer();           // steps in a fight, or by hand
    }

    void handleEnterMap(bool isSameMap) {
        // The exchange stands first in the condition, so that any entry of a map uses the flag up,
        // whichever map it is.
        if (std::exchange(donotClose_, false) && isSameMap) picture_.showPlayer();
        else close();
    }

    // Markers ------------------------------------------------------------------------------------------------------

    Text addName(std::string_view model, Node marker, const Value& text) {
        constexpr float kTucked = 8;
        // Heights grow upwards. A marker 30 high has its name 30 above its foot, but on this one
        // map at 8 - 30 = -22, so below it.
        float rise = map_["id"] == "m82601" ? kTucked - marker.height() : marker.height();     // its people stand at the upper edge
        return picture_.addLabel(model, {marker.x(), marker.y() + rise}, text);
    }

    void showMiniNpc() {
        for (const Value& npc : GameConfigManager::getGameNpcsByMapId(map_["id"]).items()) {
            // showNameOnMap decides about the marker itself, not only the name. The name needs a
            // text in mapDisplay as well.
            if (npc["showNameOnMap"] != 1) continue;
            Node marker = picture_.addMarker("img_npc", {npc["initX"].i(), npc["initY"].i()});
            // The row is captured by value, because the tap comes long after the loop's reference
            // has ended.
            marker.setName(npc["id"].str()).onClick([this, npc] { walkToNpc(npc); });
            if (npc["mapDisplay"]) addName("txt_npc", marker, npc["mapDisplay"]);
        }
    }

    void showMiniTransfer() {
        constexpr int kHiddenType = 12;
        constexpr float kLabelBelow = 25;
        for (const Value& gate : GameConfigManager::getMapTransferByMapId(map_["id"]).items()) {
            // A 1 in smallMapShow hides the gate, just as a 1 in smallMap hides a monster.
            if (gate["type"] == kHiddenType || gate["smallMapShow"] == 1) continue;
            Tile tile{gate["x"].i(), gate["y"].i()};
            Node marker = picture_.addMarker("img_chuansong", tile);
            marker.setName("gate_" + gate["id"].str()).onClick([this, tile] { startAutoMoveToPos(tile); });
            // A gate is labelled with the name of the map it leads to, not with its own.
            picture_.addLabel("txt_conn", {marker.x(), marker.y() - kLabelBelow}, GameConfigManager::getMapInfo(gate["targetId"])["name"]);
        }
    }

    // While the tracker of the cross-server bosses is open, it knows which of them are up: a record by monster id.
    static bool checkShowAlive() { return LayerManager::isPanelOpened("Panel_kuafu_boss"); }
    static Value getAliveList() { return LayerManager::callPanel("Panel_kuafu_boss", "getAliveList"); }

    void showMiniMonster() {
        // Read once for the whole loop. It counts only while checkShowAlive is true, and a boss
        // missing from it then gets no marker at all.
        Value alive = getAliveList();
        MonsterMarkers show_boss_list;
        for (const Value& monster : GameConfigManager::getGameMonstersByMapId(map_["id"]).items()) {
            bool boss = monster["quality"] == MonsterQuality::Boss;
            if (monster["smallMap"] == 1 || (boss && checkShowAlive() && !alive[monster["id"]])) continue;
            Value points = monster["referPoints"];
            const char* model = boss ? "img_boss" : "img_xiaoguai";
            // A monster with five points gets five markers where isDiGong is set and one
            // elsewhere. Without points it gets none.
            size_t shown = map_["isDiGong"].num() != 0 ? points.size() : std::min<size_t>(points.size(), 1);
            // A fresh list for each monster row, so names are compared only within one pack and
            // not between different monsters.
            std::vector<Rect> names;
            for (size_t position = 1; position <= shown; ++position) {
                // A point may have an id of its own in referId, else the monster's id serves.
                // askForBossStates finds the marker by this key.
                Value key = monster["referId"][position] ? monster["referId"][position] : monster["id"];
                Node marker = picture_.addMarker(model, {points[position]["x"].i(), points[position]["y"].i()});
                // The marker must have its name before the call, as addMonsterName builds the
                // label's name from it.
                Node label = addMonsterName(marker.setName(key.str()), monster);
                // Common monsters are entered too, so the server's answer can also hide them on
                // maps where unnamed markers go.
                show_boss_list[key.str()] = {marker, label};
                // Of a pack one name is enough; of bosses each tells whether he is up.
                const Rect box = label.worldBox();
                // A hidden name is not kept for comparison. If B overlaps A, and C overlaps only
                // B, then A and C both show.
                if (!boss && std::ranges::any_of(names, [&](const Rect& other) { return overlap(box, other); })) label.setVisible(false);
                else names.push_back(box);
            }
        }
        // Called after the loop because the request takes its own copy of the table, and a marker
        // entered later would be missing from it.
        askForBossStates(net().mCurMapId, show_boss_list);
    }

    Node addMonsterName(Node marker, const Value& monster) {
        constexpr float kItemStep = 42, kItemScale = 0.5f;
        Value text = map_["isShowMonsterLv"] == 1 ? formatText("%s(%d级)", {monster["name"], monster["lv"]}) : monster["name"];
        Text label = addName("txt_conn", marker, text);
        label.setName("txt_" + marker.name());
        Value loot = monster["itemSet"];
        // Centres the row of icons over the name. Three icons start 42 left of the middle, two
        // start 21 left of it.
        float x = label.width() / 2 - (static_cast<float>(loot.size()) - 1) / 2 * kItemStep;
        for (const Value& id : loot.items()) {
            // An id with an underscore in it is shown as an unbound item, one without as bound.
            Com_item icon = Com_item::create({.itemId = id, .isBind = id.str().find('_') == std::string::npos, .autoClick = true});
            // The icons are children of the label, so they vanish with it when the name is hidden.
            label.add(icon).setScale(kItemScale).setAnchor({0.5f, 0}).setPosition(x, label.height());
            x += kItemStep;
        }
        return label;
    }

    void showTeamPlayer(const Value& places) {
        // The list may hold the role itself, which already has the player's marker and is left
        // out.
        for (const Value& mate : places.items())
            if (mate["strValue"] != net().mId)
                picture_.addMarker("img_team", {mate["intValue"].i(), mate["intValue2"].i()}).setName("mate");
    }

    // Walking ------------------------------------------------------------------------------------------------------

    void walkToPoint(Vec2 point) {
        // Renews mX and mY, which are the goal when the point gives no tile, so that such a tap
        // leaves the role where it is.
        MainRole::updateAttr();
        startAutoMoveToPos(picture_.miniPosToMap({std::round(point.x), std::round(point.y)}).value_or(Tile{MainRole::mX, MainRole::mY}));
    }

    void startAutoMoveToPos(Tile tile) {
        // A new path is drawn only when the old dots are gone, so a new goal must clear them. A
        // second tap on the same goal keeps them. It happens before the walk starts, because
        // clearing also resets start_point, without which nothing is drawn.
        if (MainRole::isMoving() && tile != Tile{MainRole::_autoMoveX, MainRole::_autoMoveY}) path_.clearPathNodes();
        MainRole::startAutoMoveToMap({.mapId = net().mCurMapId, .x = tile.x, .y = tile.y, .flag = move_to_pos});
    }

    void walkToNpc(const Value& npc) {
        // A repeated tap on the same person is ignored: of taps on A, A, B, A the second does
        // nothing.
        if (std::exchange(curClickNpcId_, npc["id"]) == npc["id"]) return;
        path_.clearPathNodes();
        // The teleport id goes along only where canfly is 1; elsewhere an empty value is passed.
        MainRole::startAutoMoveToMap(
            {.mapId = npc["mapId"],
             .x = npc["initX"].i(),
             .y = npc["initY"].i(),
             .flag = move_to_npc,
             .transferId = map_["canfly"] == 1 ? npc["transferId"] : Value(),
             .taskTarget = List{"npc", npc["id"]}});
    }

    // Buttons ------------------------------------------------------------------------------------------------------

    void setNpcBtn() {
        widget.get("btn_huishou").onClick([this] { flyToNpc("N1010112"); });
        widget.get("btn_cangku").onClick([this] { flyToNpc("N1010119"); });
        widget.get("btn_huixue").onClick([this] { flyToNpc("N1010101"); });
        // No close here: the entry into the map closes the window through handleEnterMap.
        widget.get("btn_huicheng").onClick([] { AIManager::transfer2Home(true); });
        widget.get("btn_suiji").onClick([this] {
            // Set only when the teleport was accepted, else the flag would wait for some later map
            // entry and keep the window open then.
            if (AIManager::transferByRandom(true)) donotClose_ = true;
        });
        widget.get("btn_leaveCMap").onClick([this] {
            net().flyByTransfer("m11001");
            close();
        });
    }

    void flyToNpc(const char* npcId) {
        MainRole::Permission way = MainRole::mapCanFlyOut();
        // A refusal shows its reason and leaves the window open.
        if (!way.can) return net().showErrTxt(way.why);
        net().fly2Npc(npcId);
        close();
    }

    void showHCNum() {
        auto counted = [](Key name, const char* itemId) {
            return formatText("%s(%d)", {LangConst(name), net().getItemCountById({}, itemId).all});
        };
        widget.get<Button>("btn_huicheng").setTitle(counted("back_item", ItemConst::GoHomeItemId));
        widget.get<Button>("btn_suiji").setTitle(counted("randomBack_item", ItemConst::RandomItemId));
    }

    Value map_;                                    // its row
    MapPicture picture_;
    DrawnPath path_;
    // Empty until a person is tapped, so the first tap on anyone walks.
    Value curClickNpcId_;
    bool donotClose_ = false;                      // its own random teleport is under way
};
PANEL(Panel_minimap, .noTop = true);
