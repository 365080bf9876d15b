/*
 * Takes the player to a boss map and writes the texts that boss pages show about one, such as its
 * name, level and refresh state.
 */
#include "app/panels/boss/boss_maps.h"

#include "app/control/MapControl.h"
#include "app/myutil/colored.h"
#include "app/ui/window.h"

namespace BossHall {

void goToBossMap(const Value& map, const Value& forNpc) {
    // An NPC on the map goes first; the transfer point is used when there is none.
    if (map["npcId"]) net().fly2Npc(map["npcId"], true, forNpc);
    else net().flyByTransfer(map["transferId"], {}, true);
    LayerManager::close(kWindow);
}

void showMapCell(Node cell, const Value& map, const Value& bossCount, bool isOpen) {
    // A closed map's texts are all grey, whatever colour is passed.
    auto write = [&](const char* name, const std::string& text, Color color) {
        cell.get<Text>(name).set(text).setColor(isOpen ? color : kGrey);
    };
    std::string flagKey = "mapflag_" + map["flag"].str();
    write("map_name", MapControl::getMapNameNoPre(map["name"].str()), map["flag"] == 1 ? kOrange : kGreen);
    // A flag replaces the level: flag 1 shows the text of "mapflag_1", and its name above is
    // orange.
    write("level", map["flag"] ? "(" + LangConst(flagKey) + ")" : levelInBrackets(map), kBeige);
    write("count", "(" + numberText(bossCount.num()) + LangConst("common_count") + ")", kGreen);
}

std::string levelInBrackets(const Value& map) { return "(" + numberText(map["playerLv"].num()) + LangConst("common_level") + ")"; }

void showRefreshState(Text text, bool isUp) {
    text.set(isUp ? LangConst("pc_jizhanBoss") : LangConst("pc_jizhanBoss2")).setColor(metTint(isUp));
}

}  // namespace BossHall
