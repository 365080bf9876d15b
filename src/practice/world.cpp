/*
 * Plays the server's side of travel, belongings and fighting: act finds a verb by name, and the
 * verb changes state and answers a list of messages for the client. Values read from state share
 * their records with it, so a set on a local one changes the world itself. Verbs call one another
 * where one event leads to the next, as strike to drop, pick to give, or go and arrive to sight.
 * The monsters of the current map live outside state, in around_; fill makes them anew when the
 * map changes.
 */
#include "practice/world.h"

#include <map>
#include <set>
#include <utility>

#include "app/MsgProtocol.h"
#include "app/const/attributes.h"
#include "core/clock.h"
#include "core/json.h"
#include "core/random.h"
#include "core/report.h"
#include "engine/files.h"

namespace {

constexpr int kBag = 1;                            // the container

// Messages as steps: {S_158_SwitchMapResp, body}.
class Steps : public List {
public:
    // A step is the message, its body and its result; a result other than 0 marks a refusal, as in
    // arrive and share.
    Steps& add(int id, const Value& body = {}, int result = 0) { push(List{id, body, result}); return *this; }
    // Takes over the steps of another verb's answer one by one, so that the whole stays one flat
    // list in the order in which things happened.
    Steps& add(const Value& steps) { for (const Value& step : steps.items()) push(step); return *this; }
};

// The rows of a table, which is a list or a record by id.
Value table(const std::string& name) {
    // A table without a file reads as an empty list, so lookups in it find nothing and the world
    // still starts.
    Value read = parseJson(Files::read("src/app/data/" + name + ".json").value_or("[]"));
    if (read.isList()) return read;
    Value rows = Value::list();
    // The record's keys are dropped here; later lookups go by the id field inside each row.
    for (const auto& [id, row] : read.fields()) rows.push(row);
    return rows;
}

Value tile(const std::string& map, int x, int y) { return {{"mapId", map}, {"x", x}, {"y", y}, {"dir", 4}}; }

}  // namespace

PracticeWorld::PracticeWorld()
    : maps_(table("GameMaps")), links_(table("GameMapTransfer")), npcs_(table("GameNpcs")), monsters_(table("GameMonsters")), equips_(table("GameEquips")) {}

// The verbs share one signature, which lets a single table of member pointers serve them all. An
// unknown name is reported and answers no steps.
Value PracticeWorld::act(const std::string& name, const Value& argument) {
    static const std::map<std::string, Value (PracticeWorld::*)(const Value&)> verbs = {
        {"go", &PracticeWorld::go}, {"arrive", &PracticeWorld::arrive}, {"back", &PracticeWorld::back},
        {"sight", &PracticeWorld::sight}, {"talk", &PracticeWorld::talk}, {"drop", &PracticeWorld::drop},
        {"pick", &PracticeWorld::pick}, {"give", &PracticeWorld::give}, {"items", &PracticeWorld::items}, {"share", &PracticeWorld::share},
        {"take", &PracticeWorld::take}, {"use", &PracticeWorld::use}, {"move", &PracticeWorld::move}, {"strengthen", &PracticeWorld::strengthen},
        {"attributes", &PracticeWorld::attributes}, {"strike", &PracticeWorld::strike}, {"rest", &PracticeWorld::rest},
        {"revive", &PracticeWorld::revive}};
    auto verb = verbs.find(name);
    if (verb != verbs.end()) return (this->*verb->second)(argument);
    reportError("there is no step \"" + name + "\"");
    return {};
}

// A link, map, person or monster, by its own id or by that of the flight that leads there.
PracticeWorld::Place PracticeWorld::find(const std::string& id) const {
    // Links are searched first, then maps, people and monsters, so an id that occurs in two tables
    // means the earlier one. An id found nowhere gives a Place with an empty map, which go takes
    // as a refusal.
    for (const Value& link : links_.items())
        if (link["id"].str() == id) return {link["targetId"].str(), link["targetX"].i(), link["targetY"].i()};
    auto isIt = [&](const Value& row) { return row["id"].str() == id || row["transferId"].str() == id; };
    for (const Value& map : maps_.items())
        if (isIt(map)) return {map["id"].str(), map["fhX"].i(), map["fhY"].i()};
    // One tile off in both directions, so that the player stands beside the person: an NPC at 40,
    // 25 is met at 41, 26.
    for (const Value& npc : npcs_.items())
        if (isIt(npc)) return {npc["mapId"].str(), npc["initX"].i() + 1, npc["initY"].i() + 1};
    // A monster is met at the first of its reference points; one without any can't be a
    // destination and is passed over.
    for (const Value& monster : monsters_.items())
        if (Value spot = monster["referPoints"][1]; spot && isIt(monster)) return {monster["mapId"].str(), spot["x"].i() + 1, spot["y"].i() + 1};
    return {};
}

PracticeWorld::Place PracticeWorld::here() const {
    Value player = state["player"];
    return {player["mapId"].str(), player["currentX"].i(), player["currentY"].i()};
}

// To another place. A cross-server map is reached through the cross server's own login; home again, the player
// stands where the way began, or where it was told to go meanwhile.
Value PracticeWorld::go(const Value& id) {
    Place place = find(id.str());
    // An unknown destination is answered with an empty body, and the player's place stays as it
    // was.
    if (place.map.empty()) return Steps().add(S_158_SwitchMapResp);   // refused
    Value target = tile(place.map, place.x, place.y), cross = state["cross"], player = state["player"];
    bool leadsAcross = false;
    for (const Value& map : maps_.items()) leadsAcross |= map["id"].str() == place.map && map["iscross"] == 1;
    if (leadsAcross && !cross["home"]) {
        // Here the player does not move yet. The target waits in the cross record until arrive is
        // called with the token that this answer hands out.
        cross.set("target", target);
        return Steps().add(S_451_InterServiceLoginPrepareResp, {{"address", cross["address"]}, {"port", cross["port"]}, {"token", cross["token"]}, {"type", 0}});
    }
    if (!leadsAcross && cross["home"]) {
        // The destination replaces the place to return to, and back does the move later. The
        // player's own position must not change before that.
        cross.set("home", target);
        return Steps().add(S_453_NULL);
    }
    // Reached for a move that does not cross over, which includes one between two cross-server
    // maps while home is set.
    player.set("mapId", place.map);
    player.set("currentX", place.x);
    player.set("currentY", place.y);
    // sight comes after the new position is written, because it reads the map from there; its
    // steps follow the switch so that the client has the map before what stands on it.
    return Steps().add(S_158_SwitchMapResp, target).add(sight({}));
}

// The login at the cross server: {"id": of the message, "token"}.
Value PracticeWorld::arrive(const Value& login) {
    Value cross = state["cross"], target = cross["target"], player = state["player"];
    int id = login["id"].i();
    // Without a target from go, or with another token, the login fails and neither position nor
    // home is touched.
    if (!target || !login["token"].same(cross["token"])) return Steps().add(id, {{"errorNum", 1}}, -1);
    // The old place must be read before the lines below overwrite it, or back would lead to the
    // target itself.
    Place home = here();
    cross.set("home", tile(home.map, home.x, home.y));
    player.set("mapId", target["mapId"]);
    player.set("currentX", target["x"]);
    player.set("currentY", target["y"]);
    return Steps().add(id, target).add(sight({}));
}

Value PracticeWorld::back(const Value&) {
    Value cross = state["cross"], home = cross["home"], player = state["player"];
    // Home is set just while the player is across, so without it there is nowhere to return to and
    // no step follows.
    if (!home) return {};
    // From here on go treats the player as being at home again.
    cross.remove("home");
    player.set("mapId", home["mapId"]);
    player.set("currentX", home["x"]);
    player.set("currentY", home["y"]);
    return Steps().add(S_158_SwitchMapResp, home).add(sight({}));
}

void PracticeWorld::fill(const std::string& map) {
    // Stores the new map and compares the old one in a single step. On the same map the monsters
    // stay as they are, with their wounds and deaths; on another the list is built from the table.
    if (std::exchange(filled_, map) == map) return;
    fallen_.clear();
    around_ = Value::list();
    for (const Value& monster : monsters_.items()) {
        if (monster["mapId"].str() != map) continue;
        // Numbers the places of one kind, as several monsters share a template: kind 501 with
        // three reference points becomes 501_1, 501_2 and 501_3. strike and rest find a monster by
        // this id.
        int number = 0;
        for (const Value& spot : monster["referPoints"].items())
            around_.push({{"id", monster["id"].str() + "_" + std::to_string(++number)}, {"templateId", monster["id"]}, {"currentX", spot["x"]},
                          {"currentY", spot["y"]}, {"dir", randomInt(0, 7)}, {"moveSpeed", 100}, {"curHp", monster["maxHP"]}, {"hp", monster["maxHP"]}, {"death", 0}});
    }
}

Value PracticeWorld::sight(const Value&) {
    std::string map = here().map;
    // Must come before around_ is read, which may still hold the monsters of the map just left.
    fill(map);
    Steps seen;
    if (Value players = state["players"][map]) seen.add(S_4001_InitEyePlayer, {{"chrList", players}});
    if (!around_.empty()) seen.add(S_4002_InitEyeMonster, {{"chrList", around_}});
    if (Value pets = state["heros"][map]) seen.add(S_4005_InitEyeHero, {{"chrList", pets}});
    if (Value traps = state["traps"][map]) seen.add(S_4004_InitEyeTrap, {{"chrList", traps}});
    if (Value drops = state["drops"][map]) seen.add(S_4003_InitDropItemsResp, {{"mapId", map}, {"chrList", drops}});
    return seen;
}

Value PracticeWorld::talk(const Value& npc) {
    Value functions = Value::list();
    for (const Value& row : npcs_.items())
        if (row["id"].same(npc) && row["npcFun"]) functions.push({{"strValue", row["npcFun"]}});
    // The answer goes out even when the person has no function; its list is then empty.
    return Steps().add(S_22_NPCFunctionInfoResp, {{"id", npc}, {"list", functions}});
}

// {"id": of the item, "count"} falls beside the player, or beside "x" and "y".
Value PracticeWorld::drop(const Value& item) {
    Place place = here();
    // "x" alone decides whether the given place counts, so both must come together.
    if (item["x"]) place.x = item["x"].i(), place.y = item["y"].i();
    // The drop lands up to two tiles from its origin in each direction, and startX and startY tell
    // the client where it comes from. A missing count makes one piece.
    Value fallen{{"id", "drop" + std::to_string(++lastId_)}, {"chrId", item["id"]}, {"count", std::max(1, item["count"].i())},
                 {"x", place.x + randomInt(-2, 2)}, {"y", place.y + randomInt(-2, 2)}, {"startX", place.x}, {"startY", place.y}, {"result", 1}};
    Value drops = state["drops"];
    // The list has to be in state before the push, so that later picks and sights on this map find
    // the drop.
    if (!drops[place.map]) drops.set(place.map, Value::list());
    drops[place.map].push(fallen);
    return Steps().add(S_301_DropItemResp, {{"mapId", place.map}, {"result", 1}, {"list", List{fallen}}});
}

Value PracticeWorld::pick(const Value& ids) {
    Steps steps;
    // Just the current map's drops are searched; an id that lies elsewhere has no effect.
    Value drops = state["drops"][here().map];
    for (const Value& id : ids.items())
        for (int at = static_cast<int>(drops.size()); at > 0; --at) {
            // The walk runs from the end, so that removing an entry does not shift those still to
            // be looked at.
            Value item = drops[at];
            if (!item["id"].same(id)) continue;
            drops.remove(at);
            steps.add(S_306_IntStrMsg, {{"strValue", id}}).add(give({{"id", item["chrId"]}, {"count", item["count"]}}));
        }
    return steps;
}

int PracticeWorld::freeSlot(int container) const {
    std::set<int> taken;
    for (const Value& held : state["items"].items())
        if (held["currentIndexX"] == container) taken.insert(held["currentIndexY"].i());
    // Gaps are filled first: with slots 0, 1 and 3 taken the answer is 2. There is no upper limit,
    // so give finds a slot however much is carried.
    int slot = 0;
    while (taken.contains(slot)) ++slot;
    return slot;
}

// {"id", "count"} into the first free slot of the bag.
Value PracticeWorld::give(const Value& item) {
    if (item["id"].str().starts_with("money")) {   // into the purse
        // The sum is counted as a number but kept in the player's record as text. No item is made,
        // and the client hears of it as an attribute.
        double money = state["player"]["bindMoney"].num() + item["count"].num();
        state["player"].set("bindMoney", numberText(money));
        return attributes({{"attr_money", money}});
    }
    // Each gift becomes an entry of its own with a fresh realId; it does not join a stack that is
    // already there.
    Value given{{"id", item["id"]}, {"realId", "item" + std::to_string(++lastId_)}, {"count", std::max(1, item["count"].i())},
                {"currentIndexX", kBag}, {"currentIndexY", freeSlot(kBag)}, {"isBinded", 0}};
    state["items"].push(given);
    return Steps().add(S_308_ItemChangeResp, {{"addList", List{given}}});
}

// All that a container holds.
Value PracticeWorld::items(const Value& container) {
    Value held = Value::list();
    for (const Value& item : state["items"].items())
        if (item["currentIndexX"].same(container)) held.push(item);
    return Steps().add(S_314_InitItemsControlerResp, {{"type", container}, {"addList", held}});
}

// What a link in the chat shows, whoever has it.
Value PracticeWorld::share(const Value& realId) {
    for (const Value& item : state["items"].items())
        if (item["realId"].same(realId)) return Steps().add(S_279_SharedItemResp, {{"item", item}});
    // An unknown realId is answered all the same, with the result -1.
    return Steps().add(S_279_SharedItemResp, {}, -1);
}

// {"count"} of the first item in the bag that has all the other fields; without a count all of it.
Value PracticeWorld::take(const Value& wanted) {
    Value all = state["items"];
    for (int at = 1; at <= static_cast<int>(all.size()); ++at) {
        Value item = all[at];
        bool fits = item["currentIndexX"] == kBag;
        // The count is an amount to take and no mark of the item, so it is left out of the
        // comparison.
        for (const auto& [field, value] : wanted.fields()) fits = fits && (field.text() == "count" || item[field].same(value));
        if (!fits) continue;
        // From 5 pieces a count of 2 leaves 3 and the stack is changed; a count of 5 or more, or
        // none at all, leaves nothing and the entry is removed.
        int left = wanted["count"] ? item["count"].i() - wanted["count"].i() : 0;
        item.set("count", left);
        // The client reads an item's new place from indexX and indexY, so they are filled even
        // though the place is the same.
        item.set("indexX", kBag), item.set("indexY", item["currentIndexY"]);       // it stays where it is
        if (left > 0) return Steps().add(S_308_ItemChangeResp, {{"changeList", List{item}}});
        all.remove(at);
        return Steps().add(S_308_ItemChangeResp, {{"removeList", List{Record{{"intValue", kBag}, {"intValue2", item["currentIndexY"]}}}}});
    }
    // Nothing in the bag fits, so no step follows and the bag is unchanged.
    return {};
}

// As take; scrolls lead home or to somebody on this map.
Value PracticeWorld::use(const Value& wanted) {
    // Looked up before take, which may remove the item and with it the way to learn its kind.
    Value id;
    for (const Value& item : state["items"].items()) if (item["realId"].same(wanted["realId"])) id = item["id"];
    Steps steps;
    steps.add(take(wanted));
    if (id == "I2205001") steps.add(go("m10101"));
    if (id != "I2206001") return steps;
    Value there = Value::list();
    // Gathers the people and monsters of the current map; go turns the chosen id into a place
    // beside it.
    for (const Value& rows : {npcs_, monsters_})
        for (const Value& row : rows.items()) if (row["mapId"].str() == here().map) there.push(row["id"]);
    // Lists count from 1, hence the range of the draw. On a map with nobody the scroll is used up
    // and the player stays.
    return there.empty() ? steps : steps.add(go(there[randomInt(1, static_cast<int>(there.size()))]));
}

// {"realId", "to": a container, or -1 for what is worn}. Equipment that is put on changes places with what is worn there.
Value PracticeWorld::move(const Value& way) {
    constexpr int kStorage = 2;
    Value moved, replaced, place;
    for (const Value& item : state["items"].items()) if (item["realId"].same(way["realId"])) moved = item;
    if (!moved) return {};
    // The worn container is 0 in the items, so the -1 of the request becomes 0.
    int to = std::max(0, way["to"].i());
    // Bag and storage give the next free slot; for what is worn the equipment table names the
    // place. A thing without a row there has no place and does not move.
    if (to == kBag || to == kStorage) place = freeSlot(to);
    else for (const Value& row : equips_.items()) if (row["id"].same(moved["id"])) place = row["place"];
    if (!place) return {};
    for (const Value& item : state["items"].items())
        if (item["currentIndexX"] == to && item["currentIndexY"].same(place)) replaced = item;
    Value changes = Value::list();
    auto put = [&](const Value& item, const Value& x, const Value& y) {
        // Copied before the item changes, so that the message holds the old place in currentIndexX
        // and currentIndexY beside the new one in indexX and indexY.
        Value change = item.copy();
        change.set("indexX", x), change.set("indexY", y);
        changes.push(change);
        item.set("currentIndexX", x), item.set("currentIndexY", y);
    };
    // Kept before the first put overwrites them: this is where the replaced piece goes.
    Value fromX = moved["currentIndexX"], fromY = moved["currentIndexY"];
    put(moved, to, place);
    if (replaced) put(replaced, fromX, fromY);
    return Steps().add(S_308_ItemChangeResp, {{"changeList", changes}});
}

// Every attempt succeeds.
Value PracticeWorld::strengthen(const Value& place) {
    Value levels = state["pre"]["intensifyList"], level;
    for (const Value& entry : levels.items()) if (entry["intValue"].same(place)) level = entry;
    // A place strengthened for the first time gets an entry at level 0, which the next line raises
    // to 1. The entry in the list and the local one are the same record.
    if (!level) levels.push(level = Record{{"intValue", place}, {"intValue2", 0}});
    level.set("intValue2", level["intValue2"].num() + 1);
    // The message has level and place the other way round from the entry in the list: intValue is
    // the level here.
    return Steps().add(S_1244_Int3IdMsg, {{"intValue", level["intValue2"]}, {"intValue2", place}, {"intValue3", 0}});
}

// Fighting ---------------------------------------------------------------------------------------------------------

static Value blow(const Value& by, const Value& target, const Value& hp, const Value& x, const Value& y) {
    constexpr int kHit = 1, kUnchanged = -1;
    Value hit{{"id", target}, {"status", 1}, {"attackResult", kHit}, {"curHp", hp}, {"death", hp.num() <= 0 ? 1 : 0}};
    // The shield fields are sent as -1 so that the blow reports no change of them.
    for (Key shield : {Key("curneijia"), Key("curfengHp"), Key("curhuoHp"), Key("curbingHp"), Key("curleiHp")}) hit.set(shield, kUnchanged);
    return {{"id", by}, {"targetX", x}, {"targetY", y}, {"list", List{hit}}};
}

// The player's cast: its target strikes back, or falls and leaves something. The player never dies of it.
Value PracticeWorld::strike(const Value& cast) {
    constexpr int kWeight = 3, kPain = 8;
    Value player = state["player"], loot = state["loot"];
    // around_ may belong to another map, or be empty, when no sight came before the cast.
    fill(here().map);
    for (const Value& monster : around_.items()) {
        // The dead stay in around_ until rest raises them, so they must be passed over here.
        if (!monster["id"].same(cast["targetId"]) || monster["death"] == 1) continue;
        Value x = monster["currentX"], y = monster["currentY"];
        // Three times a draw between the player's least and greatest attack, and never below 0: a
        // draw of 20 takes 60, so 100 becomes 40 and 50 becomes 0.
        double left = std::max(0.0, monster["curHp"].num() - kWeight * randomInt(player["minAttack"].i(), player["maxAttack"].i()));
        monster.set("curHp", left);
        Steps steps;
        steps.add(S_351_SkillUseResp, blow(player["id"], monster["id"], left, x, y));
        if (left > 0) {
            // The monster answers with 1 to 8 points, and the floor of 1 keeps the player alive.
            player.set("curHp", std::max(1.0, player["curHp"].num() - randomInt(1, kPain)));
            return steps.add(S_351_SkillUseResp, blow(monster["id"], player["id"], player["curHp"], player["currentX"], player["currentY"]));
        }
        monster.set("death", 1);
        // rest measures from this moment how long the monster has been lying.
        fallen_[monster["id"].str()] = Clock::now();
        // One entry of the loot list, drawn at random, falls where the monster stood. An empty
        // list leaves just the blow.
        return loot.empty() ? steps : steps.add(drop({{"id", loot[randomInt(1, static_cast<int>(loot.size()))]}, {"x", x}, {"y", y}}));
    }
    return {};
}

// Time goes by: the player recovers, and what fell stands up again.
Value PracticeWorld::rest(const Value&) {
    constexpr double kLies = 12000;                // ms
    Steps steps;
    Value player = state["player"];
    if (double hp = player["curHp"].num(), all = player["hp"].num(); hp < all) {
        // A twentieth of full health for each call, up to the full amount: with 400 in all, 300
        // becomes 320 and 390 becomes 400.
        player.set("curHp", std::min(all, hp + all / 20));
        steps.add(attributes({{"net_hp", player["curHp"]}}));
    }
    for (const Value& monster : around_.items()) {
        auto fell = fallen_.find(monster["id"].str());
        // Passes over monsters that stand, and those that have lain for less than twelve seconds.
        if (fell == fallen_.end() || Clock::now() - fell->second < kLies) continue;
        // Forgotten at once, so that the next call does not raise the same monster again.
        fallen_.erase(fell);
        monster.set("death", 0);
        monster.set("curHp", monster["hp"]);
        steps.add(S_357_ReliveResp, {{"id", monster["id"]}, {"curHp", monster["hp"]}, {"maxHp", monster["hp"]}, {"x", monster["currentX"]}, {"y", monster["currentY"]}, {"death", 0}});
    }
    return steps;
}

// The player gets up: where he fell, or in the first town.
Value PracticeWorld::revive(const Value& way) {
    constexpr int kHome = 2;
    Value player = state["player"];
    player.set("curHp", player["hp"]);
    Steps steps;
    steps.add(S_357_ReliveResp, {{"id", player["id"]}, {"curHp", player["hp"]}, {"maxHp", player["hp"]}, {"x", player["currentX"]},
                                 {"y", player["currentY"]}, {"curneijia", player["neijia"]}});
    // The player is already at full health when the journey starts, so the revival is told before
    // the change of map.
    return way == kHome ? steps.add(go("m10101")) : steps;
}

// {"net_level": 20} of the player.
Value PracticeWorld::attributes(const Value& changes) {
    Value list = Value::list();
    // The client knows attributes by number, so each name is translated to its index here.
    for (const auto& [name, value] : changes.fields()) list.push({{"intValue", Const::attributeIndex(name.text())}, {"strValue", value}});
    return Steps().add(S_353_updatePlayerAttr, {{"id", ""}, {"list", list}});
}
