/*
 * Holds what several event panels share: a help button with given rules, the notice of points
 * gained, effects on map tiles, and the ranking list. The last two are free functions, so a plain
 * panel can use them without being a tracker.
 */
#include "app/panels/timed_events/event_tracker.h"

#include "app/util.h"
#include "native/world/ghosts.h"
#include "native/world/map.h"

void EventTracker::bindRules(const Value& text) const {
    band.get("btn_help").setVisible(true).onClick([text] { LayerManager::open("Panel_sys_desc", {{"desc", text}}); });
}

void EventTracker::tellPoints(int gain, const Value& places) { net().showErrTxt(formatText("获得%d积分", {gain}), places); }

void addEffectOnTiles(const Value& tiles, int effect, bool onGround, int loops) {
    WorldMap* map = NetCC::getMap();
    // Without a map there is nothing to draw on, and the call does nothing.
    if (!map) return;
    for (const Value& tile : util::splitList(tiles).items()) {
        // Each tile is "x,y" and lists count from 1: "16,32" gives at[1] = 16 and at[2] = 32.
        Value at = util::splitList(tile, ",");
        map->addMapEffect(static_cast<float>(at[1].num()), static_cast<float>(at[2].num()), effect, onGround, loops);
    }
}

// "points" names the field that holds an entry's score. The rank is just the row's position, so
// the entries must come already sorted.
void showRanking(Node list, const Value& entries, Key points) {
    List rows;
    for (const Value& entry : entries.items()) rows.push({{"name", net().getRealName(entry["strValue"])}, {"points", entry[points]}});
    Com_listView(list, rows, {.showItemBg = true, .fadeIn = false}, [](Node cell, const Value& row, int rank) {
        cell.get<Text>("txt_rank").set(Value(rank));
        cell.get<Text>("txt_name").set(row["name"]);
        cell.get<Text>("txt_fenshu").set(row["points"]);
    });
}
