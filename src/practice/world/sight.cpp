// Who is on the player's map. The client places the people of the tables by itself.
#include <cmath>
#include <stdexcept>
#include <vector>

#include "app/const/elements.h"
#include "core/clock.h"
#include "core/random.h"
#include "native/world/monster_quality.h"
#include "practice/rules/tables.h"
#include "practice/world/ground.h"

namespace Practice {

namespace {

constexpr char kGrounds[] = "grounds";             // of a battle: who stands and lies on each of its maps

// An element boss has a shield for each element that the boss hall names; who is not in it has all four.
void giveShields(const Value& monster) {
    constexpr double kShareOfLife = 0.25;
    if (table("GameMonsters")[monster["templateId"]]["isYuansu"] != 1) return;
    std::string kinds = "1,2,3,4";
    for (const Value& boss : rows("GameTJBoss").items())
        if (boss["monConfig"] == monster["templateId"]) kinds = boss["monConfigType"].str();
    for (int kind = 1; kind <= Elements::kCount; ++kind) {
        if (kinds.find(std::to_string(kind)) == std::string::npos) continue;
        const std::string element = Elements::kWords[kind - 1];
        for (const std::string& field : {element + "hp", "cur" + element + "Hp"}) monster.set(field, monster["hp"].num() * kShareOfLife);
    }
}

Value monsterAt(const Value& templateId, const Value& life, const std::string& id, const Value& x, const Value& y) {
    constexpr int kDirections = 8, kSpeed = 100;
    Value monster{{"id", id},
                  {"templateId", templateId},
                  {"currentX", x},
                  {"currentY", y},
                  {"dir", randomInt(0, kDirections - 1)},
                  {"moveSpeed", kSpeed},
                  {"curHp", life},
                  {"hp", life},
                  {"death", 0}};
    giveShields(monster);
    return monster;
}

// The places of a monster on its map. Ordinary ones stand in packs of three.
std::vector<Place> spotsOf(const Value& row) {
    constexpr int kMonster = 1;                    // a main type
    constexpr std::pair<int, int> kPack[]{{0, 0}, {2, 1}, {-1, 2}};
    const bool inPacks = row["quality"] == MonsterQuality::Ordinary && row["mainType"] == kMonster;
    std::vector<Place> spots;
    for (auto [x, y] : kPack) {
        for (const Value& spot : row["referPoints"].items()) {
            const Place place{row["mapId"].str(), spot["x"].i() + x, spot["y"].i() + y};
            spots.push_back(x == 0 ? place : freeNear(place));
        }
        if (!inPacks) break;
    }
    return spots;
}

// Who belongs to a map, {monsters, wakes}: those who fell not long ago still lie there, and wake at their time.
Value peopled(const Value& state, const std::string& map) {
    const Value all = Value::list(), wakes = Record{};
    auto place = [&](const Value& row, const Value& life) {
        if (row["mapId"] != map) return;
        const double wakesAt = state["fallen"][row["id"]].num();
        int number = 0;
        for (const Place& spot : spotsOf(row)) {
            const Value one = monsterAt(row["id"], life, row["id"].str() + "_" + std::to_string(++number), spot.x, spot.y);
            all.push(one);
            if (wakesAt <= Clock::wallMillis()) continue;
            one.set("death", 1);
            wakes.set(one["id"], wakesAt);
        }
    };
    for (const Value& row : rows("GameMonsters").items()) place(row, row["maxHP"]);
    for (const Value& row : rows("GameCollects").items()) place(row, 1);
    return {{"monsters", all}, {"wakes", wakes}};
}

}  // namespace

std::string newId(const Value& state, const std::string& prefix) {
    state.set("lastId", state["lastId"].i() + 1);
    return prefix + state["lastId"].str();
}

Value battleOn(const Value& state, const Value& map) {
    for (const auto& [name, battle] : state["battles"].fields())
        for (const Value& ground : battle["maps"].items())
            if (ground == map && battle["ends"].num() > Clock::wallMillis()) return battle;
    return {};
}

// A map is peopled afresh whenever the player comes from another, but as long as a battle lasts its ground stays as he left it.
Value monsters(const Value& state) {
    const Value sight = state["sight"];
    const std::string map = here(state).map;
    if (sight["map"] == map) return sight["monsters"];
    if (const Value battle = battleOn(state, sight["map"]))
        battle[kGrounds].set(sight["map"], {{"monsters", sight["monsters"]}, {"wakes", sight["wakes"]}});
    const Value left = battleOn(state, map)[kGrounds][map];
    const Value ground = left ? left : peopled(state, map);
    sight.set("map", map);
    sight.set("monsters", ground["monsters"]);
    sight.set("wakes", ground["wakes"]);
    return ground["monsters"];
}

Value spawn(Call& call, const Value& templateId, const Place& place, double life) {
    Value row = table("GameMonsters")[templateId];
    if (!row) throw std::runtime_error("there is no monster \"" + templateId.str() + "\"");
    Value monster = monsterAt(row["id"], life > 0 ? Value(std::floor(life)) : row["maxHP"], newId(call.state(), "monster"), place.x, place.y);
    monsters(call.state()).push(monster);
    call.send(S_4002_InitEyeMonster, {{"chrList", List{monster}}});
    return monster;
}

void showSight(Call& call) {
    Value state = call.state();
    std::string map = here(state).map;
    auto show = [&](int messageId, const Value& list) {
        if (!list.empty()) call.send(messageId, {{"chrList", list}});
    };
    show(S_4001_InitEyePlayer, state["players"][map]);
    Value standing = Value::list();
    for (const Value& monster : monsters(state).items())
        if (monster["death"] != 1) standing.push(monster);
    show(S_4002_InitEyeMonster, standing);
    show(S_4005_InitEyeHero, state["heros"][map]);
    show(S_4004_InitEyeTrap, state["traps"][map]);
    if (Value drops = state["drops"][map]) call.send(S_4003_InitDropItemsResp, {{"mapId", map}, {"chrList", drops}});
}

STEP("sight", "") { showSight(call); }

// Who has fallen comes back with all his life, at his place.
STEP("wake", "value") {
    const Value around = monsters(call.state());
    for (size_t at = 1; at <= around.size(); ++at) {
        const Value fallen = around[at];
        if (fallen["id"] != args[1] || fallen["death"] != 1) continue;
        const std::string id = fallen["id"].str(), templateId = fallen["templateId"].str();
        const Value row = table("GameMonsters")[templateId] ? table("GameMonsters")[templateId] : table("GameCollects")[templateId];
        const size_t number = static_cast<size_t>(Value(id.substr(id.rfind('_') + 1)).i());
        const std::vector<Place> spots = spotsOf(row);
        const Place spot = number > 0 && number <= spots.size() ? spots[number - 1]
                                                                : Place{"", fallen["currentX"].i(), fallen["currentY"].i()};
        const Value monster = monsterAt(templateId, fallen["hp"], id, spot.x, spot.y);
        around.set(at, monster);
        call.send(S_173_NoticeMultipleToLeaveResp, {{"list", List{id}}});
        call.send(S_4002_InitEyeMonster, {{"chrList", List{monster}}});
    }
}

STEP("spawn", "value value? value? value?") {
    Place place = here(call.state());
    spawn(call, args[1], args[3] ? Place{place.map, args[2].i(), args[3].i()} : place, args[4].num());
}

// How many ms a boss still lies on the ground, -1 for one who stands.
FUNCTION("liesFor", 1, 1) {
    const double left = call.state()["fallen"][args[1]].num() - Clock::wallMillis();
    return left > 0 ? std::floor(left) : -1;
}

// What its rules keep of the battle that is fought on this map now.
FUNCTION("battleOn", 1, 1) { return battleOn(call.state(), args[1]); }

FUNCTION("newId", 1, 1) { return newId(call.state(), args[1].str()); }

}  // namespace Practice
