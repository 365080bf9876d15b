/*
 * Fills an entry dialog from its table row, and looks up what a map's conditions ask.
 */
#include "app/ui/maps/map_entry.h"

#include "app/manager/config/maps.h"
#include "app/ui/window.h"
#include "app/util.h"

void showMapEntry(Node dialog, const Value& entryRow) {
    dialog.get<Text>("txt_title").set(entryRow["titleName"]);
    dialog.get<Text>("txt_enter_level").set(entryRow["enterLv"]);
    dialog.get<Text>("txt_enter_level_0").set(entryRow["enterCon"]);
    dialog.get<Text>("txt_enter_level_1").set(entryRow["refreshTime"]);
    dialog.get<UIRichText>("txt_enter_level_2").setString(entryRow["desc"]);

    std::string drops = entryRow["showReward"].str();
    // Underscores go before the split, so "_101_,_102_" gives the ids 101 and 102.
    std::erase(drops, '_');
    Com_listTable(dialog.get("ListView_3"), util::splitList(drops, ","),
                  [](Node cell, const Value& id) { MyUtil::setItemInfo(cell, {.id = id}); });
}

// The two lists run side by side from 1, and the first match wins: with kinds 3, 7 and values 10,
// 20, kind 7 answers 20.
Value mapConditionValue(const Value& mapId, int kind) {
    Value row = GameConfigManager::getMapPublic(mapId);
    for (size_t i = 1; i <= row["conditionMagicList"].size(); ++i)
        if (row["conditionMagicList"][i].i() == kind) return row["conditionMagicPars"][i];
    return {};
}
