/*
 * Plays roads through the client's own buttons against the practice server, from the way in to the
 * answer that each road expects. Before a road, playSystemRoads returns to the starting town,
 * clears the screen, takes earlier rewards away and supplies the system's materials. walk() then
 * judges the answer and judgePower() the change in power. Problems travel as runtime_error and are
 * collected road by road, so one failure does not hide the others.
 */
#include "practice/system_roads.h"

#include <algorithm>
#include <set>
#include <stdexcept>

#include "app/const/Const.h"
#include "app/net/NetClient.h"
#include "practice/rules/replies.h"
#include "practice/server.h"
#include "practice/showcase.h"
#include "practice/ways.h"

namespace Player {

namespace {

constexpr double kOpening = 0.6;                   // seconds that a window takes

std::set<std::string> systemsOfThisBuild() {
    std::set<std::string> systems;
    for (const std::string& subject : Showcase::subjects()) systems.insert(Showcase::systemOf(subject));
    return systems;
}

void tapWhenShown(const std::string& target) {
    const Target wanted = readTarget(target);
    // The target may appear only after an answer from the server, so it is looked for until it is
    // there and tapped only then.
    until(target, [&] { return bool(find(wanted.name, wanted.position)); });
    tap(wanted.name, wanted.position);
    Showcase::settle(kOpening);
}

void useFromBag(const std::string& id) {
    const Value item = net().getItemById({}, id);
    if (!item) throw std::runtime_error("the bag does not hold " + id);
    tapFunctionButton("btn_bag");
    // The item's index counts from 0 and the list's positions from 1: index 4 is list_item:5.
    tapWhenShown("list_item:" + std::to_string(item["currentIndexY"].i() + 1));
    tapWhenShown("使用");
}

void goIn(const Way& way) {
    switch (way.by) {
        case Way::By::HudNode: return tapFunctionButton(way.name);          // the switch also brings back what the function buttons hid
        case Way::By::TopButton: return tapTopButton(way.name);
        case Way::By::EventButton: return tapEventButton(way.name);
        case Way::By::UsedItem: return useFromBag(way.name);
        case Way::By::Figure: return tapSomeone(way.name);
        case Way::By::Npc: return talkTo(way.name, way.window);
    }
}

// Only what follows the last tap counts: a window may ask the same when it opens.
void walk(const Road& road) {
    // Made before the way in, so that a road without taps can still find its answer among the
    // replies.
    Practice::Replies replies;
    goIn(road.way);
    for (const std::string& target : road.taps) {
        replies.all.clear();
        tapWhenShown(target);
    }
    // Searched anew at each call, since replies may be added while waiting and an iterator kept
    // from before might no longer hold.
    auto reply = [&] { return std::ranges::find(replies.all, road.request, &Practice::Replies::Reply::request); };
    const std::string request = "request " + std::to_string(road.request);
    until("the answer to " + request, [&] { return reply() != replies.all.end(); });
    if (reply()->result != 0) throw std::runtime_error(request + " was refused with " + std::to_string(reply()->result));
}

// One step makes a veteran a little stronger.
void judgePower(double before, double after) {
    constexpr double kMostAtOnce = 1.2;
    // From 1000 a rise to 1200 passes and 1201 does not. A loss passes too; from 0, any gain at
    // all fails.
    if (after > before * kMostAtOnce)
        throw std::runtime_error("the power leaps from " + numberText(before) + " to " + numberText(after) + ": see AttributePowers");
}

void returnTo(const std::string& map) {
    if (net().mCurMapId == map) return;
    net().sendPbMsg(C_160_IdMsg, {{"strValue", map}});
    until("the way back to " + map, [&] { return net().mCurMapId == map; });
}

std::set<std::string> itemsInBag(PracticeServer& server) {
    constexpr int kBag = 1;
    std::set<std::string> realIds;
    const Value items = server.state()["items"];
    for (const Value& item : items.items())
        if (item["currentIndexX"].i() == kBag) realIds.insert(item["realId"].str());
    return realIds;
}

// The rewards of all roads together would fill the bag.
void takeRewardsAway(PracticeServer& server, const std::set<std::string>& own) {
    for (const std::string& realId : itemsInBag(server))
        if (!own.contains(realId)) server.run(R"([["take", "%s"]])", {realId});
}

}  // namespace

int playSystemRoads(PracticeServer& server, const std::vector<Road>& roads) {
    const std::set<std::string> built = systemsOfThisBuild();
    auto isBuilt = [&built](const std::string& system) { return built.contains(system); };
    const Showcase showcase;
    const std::string town = net().mCurMapId;
    std::set<std::string> own = itemsInBag(server);
    std::string failures;
    int walked = 0;
    for (const Road& road : roads) {
        // A road needs its own system and each one it leads through. Skipped roads are not counted
        // in the result.
        if (!isBuilt(road.system) || !std::ranges::all_of(road.through, isBuilt)) continue;
        try {
            showcase.clear();
            returnTo(town);
            // The order matters: leftovers of the last road go first, then the materials come, and
            // own is read again so that the next round does not take them for rewards.
            takeRewardsAway(server, own);
            server.supply(road.system);
            own = itemsInBag(server);
            // Gives the pop-ups time to appear; cleared too early, they would come up in the
            // middle of the road.
            Showcase::settle(kOpening);
            showcase.clear();                      // the pop-ups that offer to use the new items
            // Read after supplying and just before the walk, so that only what the road itself
            // changes is judged.
            const double power = net().getPlayerValue(Const::attr_Fight).num();
            walk(road);
            judgePower(power, net().getPlayerValue(Const::attr_Fight).num());
            ++walked;
        } catch (const std::runtime_error& error) {
            failures += "\n  " + road.system + ": " + error.what();
        }
    }
    // Thrown only after the last road, with one line for each that failed; the count is returned
    // only when none did.
    if (!failures.empty()) throw std::runtime_error("these roads do not lead to their end:" + failures);
    return walked;
}

}  // namespace Player
