// Who is on the player's map. The client places the people of the tables by itself.
#include <stdexcept>

#include "core/random.h"
#include "practice/rules/tables.h"
#include "practice/world/world.h"

namespace Practice {

namespace {

// An element boss has a shield for each element that the boss hall names.
void giveShields(const Value& monster) {
    constexpr const char* kElements[]{"feng", "huo", "bing", "lei"};
    constexpr double kShareOfLife = 0.25;
    if (table("GameMonsters")[monster["templateId"]]["isYuansu"] != 1) return;
    for (const Value& boss : rows("GameTJBoss").items()) {
        if (boss["monConfig"] != monster["templateId"]) continue;
        for (int kind = 1; kind <= static_cast<int>(std::size(kElements)); ++kind) {
            if (boss["monConfigType"].str().find(std::to_string(kind)) == std::string::npos) continue;
            std::string element = kElements[kind - 1];
            for (const std::string& field : {element + "hp", "cur" + element + "Hp"})
                monster.set(field, monster["hp"].num() * kShareOfLife);
        }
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

}  // namespace

std::string newId(const Value& state, const std::string& prefix) {
    state.set("lastId", state["lastId"].i() + 1);
    return prefix + state["lastId"].str();
}

// A map is peopled afresh whenever the player comes from another.
Value monsters(const Value& state) {
    Value sight = state["sight"];
    std::string map = here(state).map;
    if (sight["map"] == map) return sight["monsters"];
    Value around = Value::list();
    auto populate = [&](const Value& row, const Value& life) {
        for (size_t at = 1; row["mapId"] == map && at <= row["referPoints"].size(); ++at) {
            Value spot = row["referPoints"][at];
            around.push(monsterAt(row["id"], life, row["id"].str() + "_" + std::to_string(at), spot["x"], spot["y"]));
        }
    };
    for (const Value& row : rows("GameMonsters").items()) populate(row, row["maxHP"]);
    for (const Value& row : rows("GameCollects").items()) populate(row, 1);
    sight.set("map", map);
    sight.set("monsters", around);
    return around;
}

Value spawn(Call& call, const Value& templateId, const Place& place) {
    Value row = table("GameMonsters")[templateId];
    if (!row) throw std::runtime_error("there is no monster \"" + templateId.str() + "\"");
    Value monster = monsterAt(row["id"], row["maxHP"], newId(call.state(), "monster"), place.x, place.y);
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
    show(S_4002_InitEyeMonster, monsters(state));
    show(S_4005_InitEyeHero, state["heros"][map]);
    show(S_4004_InitEyeTrap, state["traps"][map]);
    if (Value drops = state["drops"][map]) call.send(S_4003_InitDropItemsResp, {{"mapId", map}, {"chrList", drops}});
}

STEP("sight", "") { showSight(call); }

STEP("spawn", "value value? value?") {
    Place place = here(call.state());
    spawn(call, args[1], args[3] ? Place{place.map, args[2].i(), args[3].i()} : place);
}

FUNCTION("newId", 1, 1) { return newId(call.state(), args[1].str()); }

}  // namespace Practice
