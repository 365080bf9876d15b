// What lies on the ground: the state's "drops", by map. Those that fell during play are also in "fading", the oldest first.
#include "core/clock.h"
#include "core/durations.h"
#include "core/random.h"
#include "practice/rules/tables.h"
#include "practice/world/bag.h"
#include "practice/world/ground.h"
#include "practice/world/world.h"

namespace Practice {

// Coins and the like fall as the item that names what the heap is worth, by which the player chooses what he picks up.
static std::string heapOf(const std::string& itemId, double count) {
    constexpr int kCurrency = 31;                  // a type
    const Value given = table("GameItems")[itemId];
    if (given["type"] != kCurrency || !given["useMPPar"]) return itemId;
    Value best, least;
    for (const Value& row : rows("GameItems").items()) {
        if (row["type"] != kCurrency || row["type2"] != given["type2"] || !row["useMPPar"]) continue;
        const double worth = row["useMPPar"][1][1].num();
        if (!least || worth < least["useMPPar"][1][1].num()) least = row;
        if (worth <= count && (!best || worth > best["useMPPar"][1][1].num())) best = row;
    }
    return (best ? best : least)["id"].str();
}

void drop(Call& call, const std::string& itemId, double count, const Place& beside, const Value& thrown) {
    constexpr int kScatter = 2;                    // tiles
    constexpr double kLiesMs = 3 * kMinuteMs;
    const int comesByItself = thrown ? 0 : 1;
    const Place spot = freeNear({beside.map, beside.x + randomInt(-kScatter, kScatter), beside.y + randomInt(-kScatter, kScatter)});
    Value fallen{{"id", newId(call.state(), "drop")},
                 {"chrId", heapOf(itemId, count)},
                 {"count", count},
                 {"result", comesByItself},
                 {"x", spot.x},
                 {"y", spot.y},
                 {"startX", beside.x},
                 {"startY", beside.y}};
    Value drops = call.state()["drops"];
    if (!drops[beside.map]) drops.set(beside.map, Value::list());
    drops[beside.map].push(fallen);
    call.state()["fading"].push({{"id", fallen["id"]}, {"map", beside.map}, {"at", Clock::wallMillis() + kLiesMs}, {"thrown", thrown}});
    call.send(S_301_DropItemResp, {{"mapId", beside.map}, {"result", comesByItself}, {"list", List{fallen}}});
}

STEP("drop", "value value? value?") {
    Place place = here(call.state());
    if (args[3]) place = {place.map, args[2].i(), args[3].i()};
    for (const Good& good : readGoods(args[1])) drop(call, good.id.starts_with('_') ? good.id.substr(1) : good.id, good.count, place);
}

STEP("throw", "value") {
    const Value item = takeOut(call, args[1]);
    drop(call, item["id"].str(), item["count"].num(), here(call.state()), item);
}

// Answers the drop that it took from the ground; nothing when it lay there no more.
static Value takeAway(Call& call, const std::string& map, const Value& id) {
    Value drops = call.state()["drops"][map];
    for (size_t at = drops.size(); at > 0; --at) {
        Value lying = drops[at];
        if (lying["id"] != id) continue;
        drops.remove(at);
        if (map == here(call.state()).map) call.send(S_306_IntStrMsg, {{"strValue", id}});
        return lying;
    }
    return {};
}

// The drop fades no more. Answers the item itself if the player threw it there.
static Value stopFading(Value fading, const Value& id) {
    for (size_t at = 1; at <= fading.size(); ++at) {
        if (fading[at]["id"] != id) continue;
        const Value thrown = fading[at]["thrown"];
        fading.remove(at);
        return thrown;
    }
    return {};
}

// The drops of these ids. What is found is unbound, and given at once, so that what a full bag can't take comes by one mail.
STEP("pick", "value") {
    const Value found = Value::list(), goods = Value::list();
    for (const Value& id : args[1].items()) {
        const Value lying = takeAway(call, here(call.state()).map, id);
        if (!lying) continue;
        if (const Value thrown = stopFading(call.state()["fading"], id)) {
            putBack(call, thrown);
            continue;
        }
        found.push({{"id", lying["chrId"]}, {"count", lying["count"]}});
        goods.push({{"id", "_" + lying["chrId"].str()}, {"count", lying["count"]}});
    }
    give(call, goods);
    for (const Value& one : found.items()) call.emit("pick", one);
}

// What has lain too long goes, on every map.
STEP("fade", "") {
    Value fading = call.state()["fading"];
    while (fading.size() > 0 && fading[1]["at"].num() <= Clock::wallMillis()) {
        const Value oldest = fading[1];
        fading.remove(1);
        takeAway(call, oldest["map"].str(), oldest["id"]);
    }
}

// Sets are told by their ids, "SE30" place "07" tier "002"; ordinary gear, beasts' gear and demon slayers' share their letters.
static bool areOfOneSet(const Value& piece, const Value& other) {
    constexpr size_t kPlace = 5, kTier = 3;        // digits from the end
    const std::string id = piece["id"].str(), of = other["id"].str();
    if (id.size() != of.size() || id.size() < kPlace) return false;
    const size_t place = id.size() - kPlace, tier = id.size() - kTier;
    if (id.compare(0, place, of, 0, place) != 0 || id.compare(tier, kTier, of, tier, kTier) != 0) return false;
    for (const Value& family : rows("GameEquipTuJian").items()) {
        bool has[2]{};
        for (const Value& worn : family["type"].items()) has[0] |= worn == piece["type2"], has[1] |= worn == other["type2"];
        if (has[0] != has[1]) return false;
    }
    return true;
}

// Who shows a piece of gear gives any of its set: the same tier, worn at whatever place. So it is with the rare treasures.
FUNCTION("anyOfSet", 1, 1) {
    if (const Value treasure = table("GameZhenBao")[args[1]]) {
        List alike;
        for (const Value& other : rows("GameZhenBao").items())
            if (other["lv"] == treasure["lv"]) alike.push(other["id"]);
        return alike[randomInt(1, static_cast<int>(alike.size()))];
    }
    const std::string shown = args[1].str(), unbound = shown.starts_with('_') ? "_" : "";
    const Value piece = table("GameEquips")[shown.substr(unbound.size())];
    if (!piece) return args[1];
    List set;
    for (const Value& other : rows("GameEquips").items())
        if (areOfOneSet(piece, other)) set.push(other["id"]);
    return unbound + set[randomInt(1, static_cast<int>(set.size()))].str();
}

}  // namespace Practice
