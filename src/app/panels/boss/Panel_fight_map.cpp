// The boss maps by kind: those that the player may enter, and below them the others.
#include <algorithm>
#include <map>

#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/map_conditions.h"
#include "app/panels/boss/boss_maps.h"
#include "app/ui/window.h"

using namespace GameConfigManager;

// Fills a menu of map types and, for the chosen type, two grids of map cells with the open maps
// above the closed ones. One request in init asks for the boss counts of all the listed types
// together. The reply is first sorted into byWorldType_ and only then is the menu shown, because
// choosing a type reads its maps from there. Later choices need no further request.
class Panel_fight_map : public Panel {
public:
    Node init(const Value& args) override {
        widget = LayerManager::LoadWidget("UI_bossjz_map.csb");
        Value types = getJZBossByType2(kMapMenu, true);
        List worldTypes;
        for (const Value& type : types.items()) worldTypes.push(type["maptype"]);
        // Falls back to the first type when bType is missing or has no type at its place.
        int first = types[args["bType"].i()] ? args["bType"].i() : 1;
        net().sendPacketCallBack(C_1018_GetMapBossReq, {{"list", worldTypes}}, whileOpen([this, types, first](const Value& reply, int result) {
            // After a failed request the menu and the grids are left unfilled.
            if (result != 0) return;
            // Before the maps are sorted in: some ask for this rank.
            if (reply) net().setPlayerValue(Const::attr_yaoqianshu_rank, reply["moneyTreeRanking"].i());
            handleReceiveInfo(reply["list"]);
            showTypes(types, first);
        }));
        return widget;
    }

private:
    static constexpr int kMapMenu = 2, kColumns = 3;
    static constexpr float kRowHeight = 65, kGap = 3, kTallest = 518, kLabelDrop = 18;

    struct Maps { List open, closed; };            // of {map_cfg, alive_num}

    void handleReceiveInfo(const Value& counts) {
        for (const Value& count : counts.items()) {
            Value map = getMapInfo(count["strValue"]);
            // A map without a worldType belongs to no menu entry, so it is left out.
            if (!map["worldType"]) continue;
            Maps& maps = byWorldType_[map["worldType"].i()];
            const Value& list = MyUtil::getMapJoinConditions(count["strValue"]).met ? maps.open : maps.closed;
            list.push({{"map_cfg", map}, {"alive_num", count["intValue"]}});
        }
        // Pairs compare by index first; playerLv decides only between maps of equal index.
        auto order = [](const Value& entry) { return std::pair(entry["map_cfg"]["index"].num(), entry["map_cfg"]["playerLv"].num()); };
        auto isBefore = [&](const Value& a, const Value& b) { return order(a) < order(b); };
        for (auto& [type, maps] : byWorldType_) {
            maps.open.sort(isBefore);
            maps.closed.sort(isBefore);
        }
    }

    void showTypes(const Value& types, int first) {
        Com_listView list(widget.get("list_type"), types,
                          [](Node cell, const Value& type) { cell.get<Text>("txt_name").set(type["nameurl"]); });
        // A type for which the reply brought no maps gets an empty pair here, so both grids are
        // emptied instead of keeping those of the last choice.
        list.addSelectListener([this](Node, const Value& type) { setRightMessageInfo(byWorldType_[type["maptype"].i()]); });
        // Comes after the listener is added, so that the first choice can reach it too.
        list.setSelected(first);
    }

    void setRightMessageInfo(const Maps& maps) const {
        float top = widget.get("lay_maps").size().h;
        float taken = showGrid(widget.get("list_open"), maps.open, true, top, kTallest);
        Node label = widget.get("lay_label");
        label.setY(top - taken - kLabelDrop);
        // The height left beneath the label, at least 0. With a top of 600, four open maps take
        // 127 and the label goes to 455; if the label is 20 high, 442 remain for the closed maps.
        float room = std::max(0.f, label.y() - label.size().h / 2 - kGap);
        label.setVisible(room > 0 && !maps.closed.empty());
        // The room is both the top edge and the greatest height, since the closed grid may reach
        // down to 0.
        showGrid(widget.get("list_closed"), maps.closed, false, room, room);
    }

    // Answers its height.
    static float showGrid(Node grid, const Value& entries, bool isOpen, float top, float tallest) {
        int rows = (static_cast<int>(entries.size()) + kColumns - 1) / kColumns;
        // kRowHeight includes the gap, which the last row does not need: four entries make 2 rows
        // and 127. No entries would give -3, hence the lower bound.
        float needed = std::max(0.f, rows * kRowHeight - kGap);
        float height = std::min(needed, tallest);
        grid.setSize({grid.size().w, height});
        grid.setY(top);
        Com_listView list(grid, entries, [isOpen](Node cell, const Value& entry) {
            BossHall::showMapCell(cell, entry["map_cfg"], entry["alive_num"], isOpen);
            cell.get("img_go").setOpacity(isOpen ? 255 : 0);           // its place stays
            if (isOpen) cell.onClick([map = entry["map_cfg"]] { BossHall::goToBossMap(map, map["id"]); });
        });
        // Scrolling is allowed only when the rows do not fit: 8 rows need 517 of the 518 for open
        // maps and stay still, 9 need 582 and scroll.
        list.setNoMove(needed <= tallest).jumpToTop();
        return height;
    }

    std::map<int, Maps> byWorldType_;
};
PANEL(Panel_fight_map);
