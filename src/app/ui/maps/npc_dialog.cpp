/*
 * Fills an NPC's dialog with the facts of a place and a list of the ways into it. showPlace()
 * copies a config row into the texts, showEntrances() builds one row for each entrance, and both
 * write into the widget, so it must exist before either is called. wishOf() needs no widget and
 * only reads a command.
 */
#include "app/ui/maps/npc_dialog.h"

#include <algorithm>

#include "app/const/Const.h"
#include "app/manager/config/maps.h"
#include "app/myutil/costs.h"
#include "app/ui/widgets/fit_to_rows.h"
#include "app/ui/widgets/scroll_hint.h"
#include "app/ui/window.h"

// A record {mapId = "m1", specil = 2} yields both fields; a bare "m1" yields that map and an empty
// specil.
NpcDialog::Wish NpcDialog::wishOf(const Value& taskTarget) {
    Value wish = taskTarget[3];
    return wish.isRecord() ? Wish{wish["mapId"], wish["specil"]} : Wish{wish, {}};
}

void NpcDialog::showPlace(const Value& npcId) {
    Value row = GameConfigManager::getMapEnter(npcId);
    widget.get<Text>("txt_title").set(row["titleName"]);
    widget.get<Text>("txt_refreshvalue").set(row["enterLv"]);
    widget.get<Text>("txt_intovalue").set(row["enterCon"]);
    widget.get<Text>("txt_refreshtimevalue").set(row["refreshTime"]);
    widget.get<UIRichText>("txt_scriptvalue").setString(row["desc"]);

    bool ascension = npcId == "N8305301";          // on these two the bosses grow with the server
    widget.get("panel_center").setVisible(ascension || npcId == "N8300301");
    widget.get<Text>("txt_svr_lv").set(numberText(playerValue(Const::attr_svr_lv)));
    widget.get("txt_desc").onClick([ascension] {
        LayerManager::open("Panel_sys_desc", {{"desc", ascension ? LangConst["svr_lv_desc"]["fsyj"] : LangConst["svr_lv_desc"]["ry"]}});
    });
    Layout::arrange(widget);
}

void NpcDialog::showEntrances(std::vector<Entrance> entrances) {
    constexpr Color kGold{255, 222, 120}, kGrey{150, 150, 150};
    constexpr size_t kRowsInSight = 5;
    const size_t count = entrances.size();
    ListView list = widget.get<ListView>("list_map");
    // Three entrances ask for three rows, eight for five; the others are reached by scrolling.
    fitToRows(list, std::min(count, kRowsInSight));
    Layout::arrange(widget);

    // The rows are built from the moved vector, which this callback now owns, hence the count
    // taken beforehand.
    Com_listView view(list, count, [this, entrances = std::move(entrances), kGold, kGrey](Node cell, const Value&, int index) {
        // The list counts its rows from 1, the vector from 0.
        const Entrance& entrance = entrances[static_cast<size_t>(index - 1)];
        bool open = bool(entrance.enter);
        bool explained = !entrance.obstacle.empty();
        cell.get<Text>("txt_name").set(entrance.name).setColor(open ? kGold : kGrey).setVisible(!explained);
        cell.get<Text>("txt_obstacle").set(entrance.name + "(" + entrance.obstacle + ")").setVisible(explained);
        cell.get("img_line").setVisible(open && entrance.marked);
        // enter() runs first, and close() then spares a successor that it opened under the same
        // name.
        Node button = cell.get("btn_into").setVisible(!explained).onClick([this, enter = entrance.enter] {
            if (!enter) return;
            enter();
            close();
        });
        MyUtil::setButtonEnable(button, open);
    });

    Node more = widget.find("img_bottom").setVisible(count > kRowsInSight);
    if (count > kRowsInSight) showScrollHint(view, more);
}
