// From map to map, and to the cross server and back.
#include <algorithm>
#include <set>
#include <string>
#include <vector>

#include "core/clock.h"
#include "native/world/monster_quality.h"
#include "practice/game.h"
#include "practice/rules/tables.h"
#include "practice/world/ground.h"

namespace Practice {

namespace {

constexpr int kFacingDown = 4;

Value tile(const Place& place) { return {{"mapId", place.map}, {"x", place.x}, {"y", place.y}, {"dir", kFacingDown}}; }
Place placeOfTile(const Value& tile) { return {tile["mapId"].str(), tile["x"].i(), tile["y"].i()}; }

std::vector<Value> standingBosses(const Value& state, const std::string& map) {
    std::vector<Value> bosses;
    for (const Value& row : rows("GameMonsters").items()) {
        const bool isThere = row["mapId"] == map && row["referPoints"][1];
        if (isThere && row["quality"] == MonsterQuality::Boss && state["fallen"][row["id"]].num() <= Clock::wallMillis())
            bosses.push_back(row);
    }
    return bosses;
}

// Nobody but bosses has his place there.
bool isArena(const std::string& map) {
    for (const Value& row : rows("GameMonsters").items())
        if (row["mapId"] == map && row["referPoints"][1] && row["quality"] != MonsterQuality::Boss) return false;
    return !rowWith("GameCollects", {{"mapId", map}}) && !rowWith("GameNpcs", {{"mapId", map}});
}

// The one whom the player has looked up; of several the strongest that is not above his own level.
Value soughtAmong(const std::vector<Value>& bosses, const Value& state) {
    std::set<std::string> sought;
    for (const Value& id : state["boss"]["sought"].items()) sought.insert(id.str());
    Value best;
    for (const Value& boss : bosses) {
        if (!sought.contains(boss["id"].str())) continue;
        const bool isOwn = boss["lv"].num() <= state["player"]["lv"].num();
        if (!best || (isOwn && boss["lv"].num() > best["lv"].num())) best = boss;
    }
    return best;
}

// One arrives before the boss whom one has looked up, and in an arena before the first, so that he is in full sight and no control
// covers him.
Place arrivalOn(const Value& state, const Place& entrance) {
    constexpr int kAside = 2, kAbove = 1;          // tiles; nearer to him than to others
    const std::vector<Value> bosses = standingBosses(state, entrance.map);
    Value met = soughtAmong(bosses, state);
    if (!met && !bosses.empty() && isArena(entrance.map)) met = bosses.front();
    if (!met) return entrance;
    const Value spot = met["referPoints"][1];
    return freeNear({entrance.map, spot["x"].i() + kAside, spot["y"].i() - kAbove});
}

constexpr int kOut = 0;                            // the status of a pet
constexpr int kPetsApart = 2;                      // tiles to either side of the player, so that three names can be read

// A new map empties the client's sight, so the spirit pet is told of again.
void bringSpiritPet(Call& call, const Place& place) {
    Value pet = call.player()["pet"];
    if (pet["status"] != kOut) return;
    pet.set("currentX", std::max(0, place.x - kPetsApart));
    pet.set("currentY", place.y);
    call.send(S_4006_InitEyePet, {{"chrList", List{pet}}});
}

// Likewise the battle pet.
void bringBattlePet(Call& call, const Place& place) {
    Value pet = call.player()["beauty"];
    if (pet["status"] != kOut) return;
    pet.set("x", place.x + kPetsApart);
    pet.set("y", place.y);
    call.send(S_1185_BeautyBuilder, {{"x", pet["x"]}, {"y", pet["y"]}, {"status", pet["status"]}, {"titleList", pet["titleList"]}});
}

STEP("bring pets", "") {
    const Place place = here(call.state());
    bringSpiritPet(call, place);
    bringBattlePet(call, place);
}

// The message that tells it is 158, or the reply to the login at the cross server.
void arrive(Call& call, const Place& place, int messageId) {
    std::string from = here(call.state()).map;
    if (from != place.map) call.emit("leave", {{"map", from}});
    Value player = call.player();
    player.set("mapId", place.map);
    player.set("currentX", place.x);
    player.set("currentY", place.y);
    call.send(messageId, tile(place));
    showSight(call);
    bringSpiritPet(call, place);
    bringBattlePet(call, place);
    if (from != place.map) call.emit("enter", {{"map", place.map}});
}

}  // namespace

Place here(const Value& state) {
    Value player = state["player"];
    return {player["mapId"].str(), player["currentX"].i(), player["currentY"].i()};
}

Place placeOf(const std::string& id) {
    if (id.empty()) return {};
    for (const Value& link : rows("GameMapTransfer").items())
        if (link["id"].str() == id) return {link["targetId"].str(), link["targetX"].i(), link["targetY"].i()};
    auto isIt = [&](const Value& row) { return row["id"].str() == id || (row.has("transferId") && row["transferId"].str() == id); };
    for (const Value& map : rows("GameMaps").items())
        if (isIt(map)) return {map["id"].str(), map["fhX"].i(), map["fhY"].i()};
    for (const Value& npc : rows("GameNpcs").items())
        if (isIt(npc)) return freeNear({npc["mapId"].str(), npc["initX"].i() + 1, npc["initY"].i() + 1});
    for (const Value& monster : rows("GameMonsters").items()) {
        Value spot = monster["referPoints"][1];
        if (spot && isIt(monster)) return freeNear({monster["mapId"].str(), spot["x"].i() + 1, spot["y"].i() + 1});
    }
    return {};
}

// A cross-server map is reached through the cross server's own login; home again, the player stands where the way
// began, or where it was told to go meanwhile.
void go(Call& call, const Place& place) {
    if (place.map.empty()) return call.send(S_158_SwitchMapResp);      // refused
    Value cross = call.state()["cross"];
    bool leadsAcross = table("GameMaps")[place.map]["iscross"] == 1;
    if (leadsAcross == cross.has("home")) return arrive(call, place, S_158_SwitchMapResp);
    if (!leadsAcross) {
        cross.set("home", tile(place));
        call.game.leavesCross = true;
        return call.send(S_453_NULL);
    }
    cross.set("target", tile(place));
    call.send(S_451_InterServiceLoginPrepareResp,
              {{"address", cross["address"]}, {"port", call.game.crossPort}, {"token", cross["token"]}, {"type", cross["type"]}});
}

STEP("go", "value value? value?") {
    Place place = placeOf(args[1].str());
    const Value map = table("GameMaps")[place.map];
    if (map["fhX"] == place.x && map["fhY"] == place.y) place = arrivalOn(call.state(), place);
    go(call, args[3] ? Place{place.map, args[2].i(), args[3].i()} : place);
}

// As a spectator to a map of the cross server.
STEP("watch", "value") {
    Value cross = call.state()["cross"];
    cross.set("target", tile(placeOf(args[1].str())));
    call.send(S_2089_InterServiceLoginPrepareResp, {{"address", cross["address"]}, {"port", call.game.crossPort}, {"token", cross["token"]}});
}

// The login at the cross server, with its token.
STEP("arrive", "value") {
    Value cross = call.state()["cross"];
    if (!cross["target"] || args[1] != cross["token"]) call.refuse();
    call.game.leavesCross = false;
    if (!cross["home"]) cross.set("home", tile(here(call.state())));
    arrive(call, placeOfTile(cross["target"]), call.id);
}

FUNCTION("mapOf", 1, 1) { return placeOf(args[1].str()).map; }
FUNCTION("anyTile", 0, 0) { return tile(anyTileFrom(here(call.state()))); }

// Who left the game on the cross server has left his map there, and begins where the way there began. The login tells all that
// follows from it.
STEP("begin at home", "") {
    const Value cross = call.state()["cross"], home = cross["home"], player = call.player();
    if (!home) return;
    Call unheard(call.game);
    unheard.start([&] { unheard.emit("leave", {{"map", player["mapId"]}, {"isLogin", true}}); });
    for (auto [field, of] : {std::pair{Key("mapId"), Key("mapId")}, {Key("currentX"), Key("x")}, {Key("currentY"), Key("y")}})
        player.set(field, home[of]);
    cross.remove("home");
}

STEP("back", "") {
    Value cross = call.state()["cross"];
    Value home = cross["home"];
    call.game.leavesCross = false;
    if (!home) return;
    cross.remove("home");
    arrive(call, placeOfTile(home), S_158_SwitchMapResp);
}

}  // namespace Practice
