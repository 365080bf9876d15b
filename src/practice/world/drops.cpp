// What lies on the ground: the state's "drops", by map. Those that fell during play are also in "fading", the oldest first.
#include "core/clock.h"
#include "core/durations.h"
#include "core/random.h"
#include "practice/world/bag.h"
#include "practice/world/world.h"

namespace Practice {

void drop(Call& call, const std::string& itemId, double count, const Place& beside) {
    constexpr int kScatter = 2;                    // tiles
    constexpr double kLiesMs = 3 * kMinuteMs;
    Value fallen{{"id", newId(call.state(), "drop")},
                 {"chrId", itemId},
                 {"count", count},
                 {"result", 1},
                 {"x", beside.x + randomInt(-kScatter, kScatter)},
                 {"y", beside.y + randomInt(-kScatter, kScatter)},
                 {"startX", beside.x},
                 {"startY", beside.y}};
    Value drops = call.state()["drops"];
    if (!drops[beside.map]) drops.set(beside.map, Value::list());
    drops[beside.map].push(fallen);
    call.state()["fading"].push({{"id", fallen["id"]}, {"map", beside.map}, {"at", Clock::wallMillis() + kLiesMs}});
    call.send(S_301_DropItemResp, {{"mapId", beside.map}, {"result", 1}, {"list", List{fallen}}});
}

STEP("drop", "value value? value?") {
    Place place = here(call.state());
    if (args[3]) place = {place.map, args[2].i(), args[3].i()};
    for (const Good& good : readGoods(args[1])) drop(call, good.id.starts_with('_') ? good.id.substr(1) : good.id, good.count, place);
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

// The drops of these ids. What is found is unbound.
STEP("pick", "value") {
    for (const Value& id : args[1].items()) {
        const Value lying = takeAway(call, here(call.state()).map, id);
        if (!lying) continue;
        give(call, List{"_" + lying["chrId"].str(), lying["count"]});
        call.emit("pick", {{"id", lying["chrId"]}, {"count", lying["count"]}});
    }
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

}  // namespace Practice
