// What lies on the ground: the state's "drops", by map.
#include "core/random.h"
#include "practice/world/bag.h"
#include "practice/world/world.h"

namespace Practice {

void drop(Call& call, const std::string& itemId, double count, const Place& beside) {
    constexpr int kScatter = 2;                    // tiles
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
    call.send(S_301_DropItemResp, {{"mapId", beside.map}, {"result", 1}, {"list", List{fallen}}});
}

STEP("drop", "value value? value?") {
    Place place = here(call.state());
    if (args[3]) place = {place.map, args[2].i(), args[3].i()};
    for (const Good& good : readGoods(args[1])) drop(call, good.id.starts_with('_') ? good.id.substr(1) : good.id, good.count, place);
}

// The drops of these ids. What is found is unbound.
STEP("pick", "value") {
    Value drops = call.state()["drops"][here(call.state()).map];
    for (const Value& id : args[1].items())
        for (size_t at = drops.size(); at > 0; --at) {
            Value lying = drops[at];
            if (lying["id"] != id) continue;
            drops.remove(at);
            call.send(S_306_IntStrMsg, {{"strValue", id}});
            give(call, List{"_" + lying["chrId"].str(), lying["count"]});
            call.emit("pick", {{"id", lying["chrId"]}, {"count", lying["count"]}});
        }
}

}  // namespace Practice
