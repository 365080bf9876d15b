/*
 * Brings the server's word on bosses to markers that already stand on the map. The map's id picks
 * a type from a table, and the type picks the request and the way its answer is read. The answer
 * comes later, so each callback keeps its own copy of the marker table and does not depend on the
 * caller's. A failed answer leaves the markers as they are.
 */
#include "app/panels/minimap/boss_states.h"

#include <algorithm>
#include <set>

#include "app/manager/config/boss.h"
#include "app/manager/config/monsters.h"
#include "app/myutil/gray.h"
#include "app/net/NetClient.h"

namespace {

// Kinds of bosses in the boss hall; these four are not among them, and one kind of map has two.
constexpr int kCrossServer = 11, kZodiac = 101, kHolySoul = 102, kByOwnList = 103;
constexpr int kTwoGroups = 14, kItsOtherGroup = 13;

// Both ends belong to the range. Ids are compared as text, which orders them properly only while
// they have the same length.
struct BossMaps { std::string_view first, last; int type; };
// clang-format off
constexpr BossMaps map2type[]{
    {"m90101", "m90108", 2}, {"m82801", "m82803", 7}, {"m82901", "m82901", 8}, {"m82902", "m82902", 9}, {"m82903", "m82903", 10},
    {"m83001", "m83002", kCrossServer}, {"m83004", "m83004", kCrossServer}, {"m82904", "m82904", 12},
    {"m85001", "m85004", kItsOtherGroup}, {"m85051", "m85051", kItsOtherGroup},
    {"m85011", "m85013", kTwoGroups}, {"m85021", "m85024", kTwoGroups}, {"m85031", "m85034", kTwoGroups},
    {"m85041", "m85041", 15}, {"m86001", "m86008", 17}, {"m83101", "m83101", 20}, {"m83102", "m83102", 21},
    {"m82011", "m82017", kZodiac}, {"m85101", "m85102", kHolySoul}, {"m87001", "m87002", kByOwnList},
    {"m32401", "m32404", 7}, {"m34101", "m34104", 8}, {"m34201", "m34204", 9}, {"m34301", "m34304", 10}, {"m34401", "m34403", 12},
    {"m34801", "m34804", kItsOtherGroup}, {"m34901", "m34903", kTwoGroups}, {"m35001", "m35003", 15}, {"m32601", "m32603", 17},
    {"m34601", "m34603", 20}, {"m34501", "m34503", 21}};
// clang-format on

// Some bosses come in a kind for each level of the server. They share a place, and the map shows the marker of one.
std::string markerOf(const Value& monster, const MonsterMarkers& markers) {
    const std::string own = monster["id"].str();
    // The boss's own marker wins. Only without one is a marker sought whose monster has the same
    // map and the same first point.
    if (markers.contains(own)) return own;
    auto sharesPlace = [&](const auto& shown) {
        const Value other = GameConfigManager::getMonster(shown.first);
        return other["mapId"] == monster["mapId"] && other["referPoints"][1].same(monster["referPoints"][1]);
    };
    auto found = std::ranges::find_if(markers, sharesPlace);
    // Without a match the own id goes back. turnGrey then finds nothing under it, and no marker
    // changes.
    return found == markers.end() ? own : found->first;
}

// False when there is no such marker.
bool turnGrey(const MonsterMarkers& markers, const Value& key) {
    auto found = markers.find(key.str());
    if (found != markers.end()) MyUtil::setGray(found->second.marker, true);
    return found != markers.end();
}

void askBossHall(int kind, const MonsterMarkers& markers) {
    net().sendPacketCallBack(C_1016_IntIdMsg, {{"intValue", kind}}, [markers](const Value& reply, int result) {
        if (result != 0) return;
        for (const Value& entry : reply["list"].items()) {
            // The entry names a row of the boss hall, and monConfig in that row leads to the
            // monster.
            Value row = GameConfigManager::getTJBossInfo(entry["strValue"]);
            Value monster = GameConfigManager::getMonster(row["monConfig"]);
            // A state of 1 means the boss is up. For a fallen one the row's bossId is tried first,
            // and the monster's id only if no marker has that key. Bosses missing from the list
            // are left alone.
            if (monster && entry["intValue"] != 1 && !turnGrey(markers, row["bossId"])) turnGrey(markers, monster["id"]);
        }
    });
}

bool isUpByState(const Value& entry) { return entry["intValue"] == 1; }
// Only the text "-1" counts as up; any other value turns the marker grey.
bool isUpByTime(const Value& entry) { return entry["strValue2"] == "-1"; }
// What happens to markers the answer does not name: Stay keeps marker and name, LoseMarker hides
// the marker but keeps the name, Go hides both.
enum class Unnamed { Stay, LoseMarker, Go };

void askMonsters(int request, bool (*isUp)(const Value& entry), Unnamed unnamed, const MonsterMarkers& markers) {
    net().sendPacketCallBack(request, {}, [=](const Value& reply, int result) {
        if (result != 0 || !reply) return;
        std::set<std::string> named;
        for (const Value& entry : reply["list"].items()) {
            Value monster = GameConfigManager::getMonster(entry["strValue"]);
            if (!monster) continue;
            const std::string marker = markerOf(monster, markers);
            // Entered whether the boss is up or not, since a fallen one is still named and must
            // stay on the map in grey.
            named.insert(marker);
            if (!isUp(entry)) turnGrey(markers, marker);
        }
        // Runs after the whole list is read, because the last entry may still name a marker.
        for (const auto& [key, shown] : markers) {
            if (named.contains(key)) continue;
            shown.marker.setVisible(unnamed == Unnamed::Stay);
            shown.name.setVisible(unnamed != Unnamed::Go);
        }
    });
}

}  // namespace

void askForBossStates(const std::string& mapId, const MonsterMarkers& markers) {
    // The first range that fits wins. "m83002" falls in the row m83001 to m83002, while "m83003"
    // lies between two rows, so nothing is asked for it.
    auto maps = std::ranges::find_if(map2type, [&](const BossMaps& some) { return some.first <= mapId && mapId <= some.last; });
    if (maps == std::end(map2type)) return;
    switch (maps->type) {
        case kCrossServer: return askMonsters(C_190_NULL, isUpByState, Unnamed::Go, markers);
        case kZodiac: return askMonsters(C_2232_NULL, isUpByTime, Unnamed::Stay, markers);
        case kHolySoul: return askMonsters(C_3245_NULL, isUpByTime, Unnamed::LoseMarker, markers);
        case kByOwnList: return askMonsters(C_2237_NULL, isUpByState, Unnamed::Go, markers);
        // Type 14 asks for group 13 and then falls through to ask for 14 as well. Both answers
        // only turn markers grey, so they may arrive in either order.
        case kTwoGroups: askBossHall(kItsOtherGroup, markers); [[fallthrough]];
        default: return askBossHall(maps->type, markers);
    }
}
