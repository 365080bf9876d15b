// The map files against the design tables.
#include "app/manager/config/maps.h"
#include "app/manager/config/table_files.h"
#include "client_test.h"
#include "engine/files.h"
#include "native/world/map.h"
#include "native/world/monster_quality.h"

using namespace GameConfigManager;

// Collects, map by map, the tiles on which the tables place somebody or something, then asks the
// game's own path finder for a way to them from the map's entry tile. A row of a table that names
// a tile nobody can walk to therefore fails here, with the map and the tile in the message.
TEST_F(ClientTest, EveryMapHasAFileOnWhichAWayLeadsToAllThatStandsThere) {
    enterGame();
    std::map<std::string, std::vector<Tile>> places;
    auto stands = [&](const Value& map, const Value& x, const Value& y) { places[map.str()].push_back({x.i(), y.i()}); };
    for (const auto& [id, npc] : game::loadExcelCfg("GameNpcs").fields()) stands(npc["mapId"], npc["initX"], npc["initY"]);
    for (const char* table : {"GameMonsters", "GameCollects"})
        for (const auto& [id, row] : game::loadExcelCfg(table).fields())
            for (const Value& point : row["referPoints"].items()) stands(row["mapId"], point["x"], point["y"]);
    // Both ends of a gate count: the tile that one steps on and the tile of the other map on which
    // one comes out.
    for (const Value& gate : game::loadExcelCfg("GameMapTransfer").items()) {
        stands(gate["mapId"], gate["x"], gate["y"]);
        stands(gate["targetId"], gate["targetX"], gate["targetY"]);
    }

    for (const Value& row : gameMaps.rows().items()) {
        std::string id = row["id"].str(), error;
        // A map file that cannot be read goes to the parser as empty text, so that no second way
        // of failing is needed here.
        MapFile file = MapFile::parse(Files::read("res/maps/" + row["resId"].str() + ".map").value_or(""), error);
        // A map that does not parse ends the whole test, because the path finder would have no
        // ground to work on. The other checks report and go on.
        ASSERT_EQ(error, "") << id;
        std::vector<uint8_t> blocked;
        for (Ground ground : file.tiles) blocked.push_back(blocks(ground));
        PathFinder paths;
        // One flag for each tile, in the order of the file. The list is moved away and built anew
        // for the next map.
        paths.setBlocks(file.width, file.height, std::move(blocked));
        Tile entry{row["fhX"].i(), row["fhY"].i()};
        EXPECT_FALSE(paths.blocked(entry)) << id;
        // reachable() answers with a tile, and the place counts as reached when that tile is the
        // place itself. A map on which nothing stands gets an empty list from places[id] and
        // passes.
        for (Tile place : places[id]) EXPECT_TRUE(paths.reachable(entry, place) == place) << id << " " << place.x << "," << place.y;
    }
}

// The first text shows what the parser puts up with: a remark, an empty line, carriage returns and
// too few rows. Its size of 3 by 2 makes 6 tiles although a single row of three is drawn. The
// faulty texts must leave no tiles at all besides their message.
TEST(MapFiles, AreReadAsTheirMakerWroteThemOrTellTheirFault) {
    struct Case { const char *text, *error; int tiles; };
    for (const Case& one :
         {Case{"# a yard\r\n\r\nsize 3 2\r\nlook snow\r\ntiles\r\n.#.\r\n", "", 6},
          {"size -4 2\ntiles\n....\n", "it has no size", 0},
          {"tiles\n...\n", "it has no size", 0},
          {"size 3\ntiles\n", "\"size 3\" lacks a number", 0},
          {"size 3 2\nlok snow\n", "\"lok\" is no word of a map", 0}}) {
        std::string error;
        const MapFile file = MapFile::parse(one.text, error);
        EXPECT_EQ(error, one.error) << one.text;
        EXPECT_EQ(static_cast<int>(file.tiles.size()), one.tiles) << one.text;
    }
}

// Who steps out of a boss's ring is not held by a tree.
TEST_F(ClientTest, BossesStandInTheOpen) {
    enterGame();
    // Two tiles to either side make a square of 5 by 5, so 25 tiles are looked at around a boss
    // and one of them may be blocked.
    constexpr int kRoom = 2, kMostInTheWay = 1;    // a lantern may stand there
    for (const auto& [id, row] : game::loadExcelCfg("GameMonsters").fields()) {
        const Value map = getMapInfo(row["mapId"]);
        if (row["quality"] != MonsterQuality::Boss || !map) continue;
        const MapFile file = MapFile::load(map["resId"].str(), {});
        for (const Value& point : row["referPoints"].items()) {
            int inTheWay = 0;
            for (int y = -kRoom; y <= kRoom; ++y)
                for (int x = -kRoom; x <= kRoom; ++x) {
                    // The tiles lie row after row. On a map 40 wide, the point 10, 5 with y = -2
                    // and x = 1 gives (5 - 2) * 40 + 10 + 1 = 131.
                    const int place = (point["y"].i() + y) * file.width + point["x"].i() + x;
                    const Ground ground = file.tiles.at(static_cast<size_t>(place));
                    // Water blocks a step too but is not counted as being in the way; other
                    // blocking ground adds 1.
                    inTheWay += blocks(ground) && ground != Ground::Water;
                }
            EXPECT_LE(inTheWay, kMostInTheWay) << row["name"].str() << " on " << map["name"].str();
        }
    }
}

// The automatic fight takes whoever is nearest.
TEST_F(ClientTest, WhoIsWantedSeveralTimesStandsWithHisKind) {
    enterGame();
    constexpr int kPack = 3;                       // ordinary ones stand in packs that reach so far
    const Value monsters = game::loadExcelCfg("GameMonsters");
    // Tiles across plus tiles down to the nearest other point on the same map, either of the
    // wanted kind or of the rest: from 10, 10 to 12, 11 it is 3. With nobody there it stays 999.
    auto nearest = [&](const Value& from, const Value& wanted, bool ofHisKind) {
        int least = 999;
        for (const auto& [id, row] : monsters.fields())
            for (const Value& point : row["referPoints"].items()) {
                // The point itself is left out, or the nearest of its kind would be 0 away.
                if (row["mapId"] != wanted["mapId"] || (row["id"] == wanted["id"]) != ofHisKind || point == from) continue;
                least = std::min(least, std::abs(point["x"].i() - from["x"].i()) + std::abs(point["y"].i() - from["y"].i()));
            }
        return least;
    };
    for (const auto& [id, task] : game::loadExcelCfg("GameTasks").fields()) {
        // Tasks that ask for a single kill are passed over, since there the fight need not find a
        // second one of the kind.
        if (task["conditions"] != "f_KillMonster" || task["conditionsPar"][2].i() < 2) continue;
        const Value wanted = monsters[task["conditionsPar"][1]];
        if (wanted["quality"].i() >= MonsterQuality::Boss) continue;
        // Around ordinary monsters a stranger may stand 4 tiles off but not 3. For the stronger
        // ones below a boss the stranger must be farther than the next of the kind: with that one
        // 5 away, at least 6. Such a kind needs two points on its map, because 999 is not greater
        // than 999.
        for (const Value& point : wanted["referPoints"].items())
            EXPECT_GT(nearest(point, wanted, false), wanted["quality"] == MonsterQuality::Ordinary ? kPack : nearest(point, wanted, true))
                << task["name"].str() << " " << point["x"].i() << "," << point["y"].i();
    }
}
