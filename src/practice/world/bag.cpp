/*
 * Keeps what the player owns: things are entries of the state's items with a container and a slot,
 * and currencies are attributes that the purse leads to. readGoods brings the many written forms
 * of goods to ids and amounts, and currency tells money from things. During play, things are
 * altered through Change, which acts on the items at once and gathers one message, so tell belongs
 * at the end. Settling the start, splitting heaps and stocking materials send nothing. The steps
 * and functions at the end make this available to the rules.
 */
#include "practice/world/bag.h"

#include <algorithm>
#include <cmath>
#include <set>
#include <stdexcept>
#include <tuple>

#include "app/const/ItemConst.h"
#include "app/const/item_types.h"
#include "app/util.h"
#include "core/clock.h"
#include "core/search.h"
#include "practice/game.h"
#include "practice/rules/expression.h"
#include "practice/rules/tables.h"
#include "practice/world/attributes.h"
#include "practice/world/world.h"

namespace Practice {

namespace {

constexpr int kWorn = ItemConst::equipIndex, kBag = ItemConst::packgeIndex, kStorage = ItemConst::storegeIndex;
constexpr int kKeptBack = -2;                      // a container that the client never sees
constexpr int kElbowRoom = 25;                     // slots of the bag that materials leave free
constexpr int kUnannounced = 5;                    // the source of a change
constexpr char kLacksItems[] = "e_item_short", kLacksPoints[] = "e_points_short", kNoSuchItem[] = "e_19038";

// A leading underscore marks the unbound form of an item; the tables and the items themselves know
// the id without it, so "_I7" becomes "I7".
std::string plain(const std::string& id) { return id.starts_with('_') ? id.substr(1) : id; }
bool isEquipment(const std::string& id) { return table("GameEquips").has(plain(id)); }
int containerOf(const Value& item) { return item["currentIndexX"].i(); }

// Honour ornaments, honour gear and holy-soul gear are compared by a score.
void giveScore(const Value& item) {
    constexpr int kScoredTypes[] = {EquipType::kOrnament, EquipType::kHonour, EquipType::kHolySoul};
    constexpr int kPerGrade = 1000;
    Value row = table("GameEquips")[item["id"]];
    // A score that the item already has is kept; otherwise a level of 3 gives 3000.
    if (!item["scoreVP"] && std::ranges::count(kScoredTypes, row["type"].i())) item.set("scoreVP", row["level"].i() * kPerGrade);
}

// Answers a new list of the same items, so callers may change an item's container while they walk
// through it.
Value itemsIn(const Value& state, int container) {
    Value found = Value::list();
    for (const Value& item : entriesWith(state["items"], "currentIndexX", container)) found.push(item);
    return found;
}

Value itemByRealId(const Value& state, const Value& realId) {
    for (const Value& item : state["items"].items())
        if (item["realId"] == realId) return item;
    return {};
}

int freeSlot(const Value& state, int container) {
    const std::vector<Value> items = entriesWith(state["items"], "currentIndexX", container);
    // With one more slot than there are items, at least one stays free. Three items in 0, 1 and 7
    // give four slots to look at; 7 lies beyond them and is ignored, and the answer is 2.
    std::vector<bool> taken(items.size() + 1);     // one of these is free
    for (const Value& item : items)
        if (Value slot = item["currentIndexY"]; slot && static_cast<size_t>(slot.i()) < taken.size())
            taken[static_cast<size_t>(slot.i())] = true;
    return static_cast<int>(std::ranges::find(taken, false) - taken.begin());
}

int roomInBag(const Value& state) {
    // Entries are counted, not pieces: a bag of 100 slots widened by 20 that holds 118 entries has
    // room for 2.
    return rows("GlobalPars")[1]["bagMax"].i() + state["player"]["packExpand"].i() - static_cast<int>(itemsIn(state, kBag).size());
}

// Where an item goes in a container: equipment to its place where it is worn, all else to the first free slot.
int slotFor(const Value& state, const Value& id, int container) {
    if (container == kKeptBack) return 0;          // it has no slots
    // Equipment has a fixed place just outside the stores; inside a store it takes a free slot
    // like the rest.
    Value place = table("GameEquips")[id]["place"];
    return place && !isStore(container) ? place.i() : freeSlot(state, container);
}

// {"from": the attributes that hold it, "error"}; nothing for an item.
Value currency(const Value& state, const std::string& id) {
    if (isAttribute(id)) {
        // An attribute named directly still gets the error text of the purse entry that draws on
        // it first, if there is one.
        for (const auto& [key, known] : state["purse"].fields())
            if (known["from"][1] == id) return {{"from", List{id}}, {"error", known["error"]}};
        return {{"from", List{id}}};
    }
    Value found = state["purse"][plain(id)];
    // An entry that is a text is another name for a currency and is followed to that one.
    if (found.isText()) return currency(state, found.str());
    // Neither money nor a known item: this stops a misspelt id here, since callers read an empty
    // answer as "an item".
    if (!found && !itemRow(id)) throw std::runtime_error("there is no item or currency \"" + id + "\"");
    return found;
}

// Changes of items, told in one message.
class Change {
public:
    // The state is changed by the methods themselves; the lists hold just what the client is still
    // to hear. Whoever wants it told calls tell once, after the last change.
    explicit Change(Value state) : state_(std::move(state)) {}

    void add(const std::string& id, double count, int container) {
        // The item is bound unless its id has the underscore. It gets a realId of its own even if
        // others of its kind are there.
        Value item{{"id", plain(id)}, {"realId", newId(state_, "item")}, {"count", count}, {"isBinded", id.starts_with('_') ? 0 : 1}};
        giveScore(item);
        // The limit is given in seconds and the end is kept in milliseconds of wall time: a limit
        // of 60 adds 60000.
        if (double seconds = itemRow(id)["limitTime"].num(); seconds > 0)
            item.set("lastTime", std::floor(Clock::wallMillis()) + seconds * 1000);
        enter(item, container);
        state_["items"].push(item);
    }

    void enter(const Value& item, int container) {
        // The slot is chosen before the container is set, so that the item does not count as one
        // of those already there.
        item.set("currentIndexY", slotFor(state_, item["id"], container));
        item.set("currentIndexX", container);
        if (container != kKeptBack) added_.push(item);
    }

    void leave(const Value& item) {
        // Noted first, because the client must be told the place that the item leaves. The item
        // stays in the state, in the container that is kept back.
        removed_.push({{"intValue", containerOf(item)}, {"intValue2", item["currentIndexY"]}});
        item.set("currentIndexX", kKeptBack);
    }

    void recount(const Value& item, double count) {
        if (count > 0) {
            item.set("count", count);
            // The move to its own place puts the item with its new count among the changes.
            return move(item, containerOf(item), item["currentIndexY"].i());
        }
        // At zero or below, the client hears of the removal and the entry is then deleted from the
        // state. Callers that still hold the item can go on using it.
        leave(item);
        Value all = state_["items"];
        for (size_t at = all.size(); at > 0; --at)
            if (all[at] == item) all.remove(at);
    }

    void move(const Value& item, int container, int slot) {
        // The copy keeps the old place in currentIndexX and currentIndexY and gets the new one in
        // indexX and indexY, so it must be made before the item itself is altered.
        Value told = item.copy();
        told.set("indexX", container);
        told.set("indexY", slot);
        changed_.push(told);
        item.set("currentIndexX", container);
        item.set("currentIndexY", slot);
    }

    void tell(Call& call, int source = 0) const {
        // Without changes no message goes out, so callers need not check.
        if (added_.empty() && removed_.empty() && changed_.empty()) return;
        call.send(S_308_ItemChangeResp, {{"source", source}, {"removeList", removed_}, {"addList", added_}, {"changeList", changed_}});
    }

private:
    Value state_;
    List added_, removed_, changed_;
};

// [id, count], and not a list of two goods.
bool isPair(const Value& goods) {
    if (!goods.isList() || goods.size() != 2 || !goods[1].isText()) return false;
    const std::string id = goods[1].str();
    const Value count = goods[2];
    if (id.find(',') != std::string::npos) return false;
    // The second part decides: ["I7", 5], ["I7", "5"] and ["I7"] with an empty second place are
    // one good, while ["I7", "I8"] names two, because "I8" is no number.
    return id.starts_with("e_") || !count || count.isNumber() || numberOf(count.str(), -1) >= 0;
}

void collect(std::vector<Good>& into, const Value& goods) {
    auto add = [&](const Value& id, const Value& given) {
        Value count = id == "e_BindMoney" && given.isList() ? given[1] : given;        // a task has its money as [500]
        // A wrapper has its real goods in place of the count, so the inner list is read and the
        // outer id is dropped.
        if (count.isList()) return collect(into, count);       // ["e_AddItem", [id, count]]
        // A good without a count means one piece. Those with an empty id, or with an amount of
        // zero or less, are left out.
        double amount = count.isNothing() ? 1 : count.num();
        if (id.str().empty() || amount <= 0) return;
        // Goods with the same id become one, at the place of the first. The bound and unbound
        // forms have different ids and stay apart here.
        auto same = std::ranges::find(into, id.str(), &Good::id);
        if (same == into.end()) into.push_back({id.str(), amount});
        else same->count += amount;
    };
    if (isPair(goods)) return add(goods[1], goods[2]);
    if (goods.isRecord() && goods.has("id")) return add(goods["id"], goods["count"]);
    // A record without an id holds amounts by id; a list is read part by part, each in whatever
    // form it has.
    for (const auto& [id, count] : goods.fields()) add(id.text(), count);
    for (const Value& part : goods.items()) collect(into, part);
    if (!goods.isText()) return;
    // The text form: "I7,2;I8,1;I7,3" gives 5 of I7 and 1 of I8.
    for (const Value& part : util::splitList(goods, ";").items()) {
        Value pair = util::splitList(part, ",");
        add(pair[1], pair[2]);
    }
}

}  // namespace

std::vector<Good> readGoods(const Value& goods) {
    std::vector<Good> read;
    collect(read, goods);
    return read;
}

bool isStore(int container) {
    using namespace ItemConst;
    // The containers where things simply take a free slot. The worn one is not among them, which
    // is how slotFor and the move step tell putting on from putting away.
    constexpr int kStores[]{kKeptBack,       kBag,           kStorage,        xunBaoStoreIndex, stoneStoregeIndex,
                            heikaStoreIndex, liehunBagIndex, shouhunBagIndex, yuansuGemIndex};
    return std::ranges::count(kStores, container) > 0;
}

Value itemRow(const Value& id) {
    // The first table that knows the id wins, so the order of kItemTables matters where two of
    // them share one.
    for (const char* name : kItemTables)
        if (Value row = table(name)[plain(id.str())]) return row;
    return {};
}

// Those of the bag, the bound ones first.
static std::vector<Value> stacksOf(const Value& state, const std::string& id, bool onlyUnbound = false) {
    std::vector<Value> stacks;
    for (const Value& item : itemsIn(state, kBag).items())
        if (item["id"] == plain(id) && !(onlyUnbound && item["isBinded"] == 1)) stacks.push_back(item);
    // The partition keeps the order within both groups, so payments use up bound stacks first and
    // unbound ones last.
    std::ranges::stable_partition(stacks, [](const Value& item) { return item["isBinded"] == 1; });
    return stacks;
}

static double held(const Value& state, const std::string& id, bool onlyUnbound) {
    double count = 0;
    const Value money = currency(state, id);
    // A currency counts all the attributes that it may be drawn from; onlyUnbound has no effect on
    // it.
    for (const Value& name : money["from"].items()) count += attribute(state, name.str()).num();
    if (money) return count;
    for (const Value& item : stacksOf(state, id, onlyUnbound)) count += item["count"].num();
    return count;
}
double held(const Value& state, const std::string& id) { return held(state, id, false); }

void pay(Call& call, const Value& goods, const Value& errorId, bool onlyUnbound) {
    Value state = call.state();
    Value costs = Value::list();                   // the unbound form of a cost is the same thing
    // With the underscore gone, 2 of "_I7" and 3 of "I7" are read again as one cost of 5. Checked
    // apart, both could be met by the same 3 pieces.
    for (const Good& good : readGoods(goods)) costs.push(List{plain(good.id), good.count});
    std::vector<Good> due = readGoods(costs);
    // All costs are checked before the first is taken, so that a lack of the last one does not
    // leave the others paid.
    for (const Good& good : due) {
        Value ownError = currency(state, good.id)["error"];
        const bool isItem = !itemRow(good.id).isNothing();     // an attribute has no name to tell
        const Value usualError = errorId ? errorId : Value(isItem ? kLacksItems : kLacksPoints);
        // The currency's own error goes before the caller's, and the caller's before the usual
        // one.
        if (held(state, good.id, onlyUnbound) < good.count)
            call.refuse(ownError ? ownError : usualError, isItem ? Value(List{good.id}) : Value());
    }
    Change change(state);
    for (Good& good : due) {
        // Lowers what is still due as it goes: with 50 due and 30 there, it takes 30, leaves 20
        // due and answers 0.
        auto takeFrom = [&](double has) {          // answers what stays
            double taken = std::min(has, good.count);
            good.count -= taken;
            return has - taken;
        };
        const Value fromPurses = Record{}, purses = currency(state, good.id)["from"];
        for (size_t at = purses.size(); at > 0; --at) {        // bound diamonds stand last and go first: the others can be traded
            const std::string name = purses[at].str();
            const double has = attribute(state, name).num();
            // What stays less what was there is the amount with a minus sign. A purse that need
            // not pay gets 0, which addAttributes skips.
            fromPurses.set(name, takeFrom(has) - has);
        }
        addAttributes(call, fromPurses);
        // The stacks were gathered beforehand, so recount may delete entries on the way. Once
        // nothing is due the remaining stacks are left alone and do not appear in the message.
        for (const Value& item : stacksOf(state, good.id, onlyUnbound))
            if (good.count > 0) change.recount(item, takeFrom(item["count"].num()));
    }
    change.tell(call);
}

// Some kinds lie in a store of their own, where their window looks for them.
static int storeOf(const std::string& id) {
    if (table("GameCard").has(id)) return ItemConst::cardIndex;
    if (table("GameZhenBao").has(id)) return ItemConst::xiShiZhenBaoIndex;
    const Value type = table("GameEquips")[id]["type"];
    if (type == EquipType::kHuntedSoul) return ItemConst::liehunBagIndex;
    if (type == EquipType::kBeastSoul) return ItemConst::shouhunBagIndex;
    return kBag;
}

// Pieces of gear lie one by one, and so do the raw stones of the mine and the pills that fill with experience.
static bool isSingle(const std::string& id) { return isEquipment(id) || itemRow(id)["maxNum"] == 1; }

// The last one that these things can join, however large it grows.
static Value stackFor(const Value& state, const std::string& id, int container) {
    const bool isUnbound = id.starts_with('_');
    Value stack;
    for (const Value& item : itemsIn(state, container).items())
        if (item["id"] == plain(id) && (item["isBinded"] != 1) == isUnbound) stack = item;
    return stack;
}

// What a full bag can't take overflows.
void give(Call& call, const Value& goods, int source, int wanted) {
    constexpr double kMostPieces = 200;
    const Value state = call.state(), overflow = Value::list();
    Change change(state);
    auto add = [&](const std::string& id, double count, int container) {
        // Room is counted afresh for each entry, because those added before are already in the
        // state. Other containers have no limit here.
        if (container == kBag && roomInBag(state) <= 0) overflow.push({{"id", id}, {"count", count}});
        else change.add(id, count, container);
    };
    for (const Good& good : readGoods(goods)) {
        if (const Value money = currency(state, good.id)) {
            const std::string name = money["from"][1].str();
            // Money goes to the first attribute of the currency, the one that pay empties last.
            setAttribute(call, name, attribute(state, name).num() + good.count);
            continue;
        }
        // A request for the bag may be led to the store of that kind; a container that was asked
        // for by name is kept.
        const int container = wanted == kBag ? storeOf(plain(good.id)) : wanted;
        if (isSingle(good.id)) {
            // 3 pieces of gear become three entries of one piece each, and a single good brings at
            // most 200.
            for (double left = std::min(good.count, kMostPieces); left > 0; --left) add(good.id, 1, container);
        } else if (const Value stack = stackFor(state, good.id, container)) {
            // Joining a stack needs no new slot, so it works with a full bag too.
            change.recount(stack, stack["count"].num() + good.count);
        } else {
            add(good.id, good.count, container);
        }
    }
    change.tell(call, source);
    // Comes after the message of changes, so that what did fit is told first.
    if (!overflow.empty()) call.emit("overflow", overflow);
}

// The start ------------------------------------------------------------------------------------------------------

void settleItems(const Value& state) {
    // The first pass fills in what each item lacks, the container among it. Slots can be given
    // just when all the containers are known.
    for (const Value& item : state["items"].items()) {
        if (!itemRow(item["id"])) throw std::runtime_error("there is no item \"" + item["id"].str() + "\" to start with");
        if (!item["realId"]) item.set("realId", newId(state, "item"));
        giveScore(item);
        if (!item["count"]) item.set("count", 1);
        if (!item["currentIndexX"]) item.set("currentIndexX", kBag);
    }
    std::set<std::pair<int, int>> taken;
    for (const Value& item : state["items"].items()) {
        // freeSlot looks at the whole container, so a slot that a later item names for itself is
        // not given away here.
        if (!item["currentIndexY"]) item.set("currentIndexY", slotFor(state, item["id"], containerOf(item)));
        if (!taken.emplace(containerOf(item), item["currentIndexY"].i()).second)
            throw std::runtime_error("the item " + item["id"].str() + " starts in a slot that another has");
    }
}

void splitHeaps(const Value& state) {
    const Value items = state["items"];
    // The end is fixed before the loop, so the pieces added to the list are not looked at again.
    for (size_t at = 1, kept = items.size(); at <= kept; ++at) {
        const Value heap = items[at];
        if (!isSingle(heap["id"].str())) continue;
        // A heap of 3 becomes two new pieces and itself with a count of 1. When the bag has no
        // more room the heap keeps what is left.
        for (; heap["count"].num() > 1 && roomInBag(state) > 0; heap.set("count", heap["count"].num() - 1)) {
            const Value piece = heap.copy();
            piece.set("count", 1);
            // The copy would otherwise share its realId with the heap, and itemByRealId would find
            // just the first of them.
            piece.set("realId", newId(state, "item"));
            piece.set("currentIndexY", slotFor(state, piece["id"], containerOf(piece)));
            items.push(piece);
        }
    }
}

void stockMaterials(Call& call) {
    Value state = call.state();
    Value all = entriesOf(call.game.rules.materials);
    int room = roomInBag(state) - kElbowRoom;
    Change change(state);
    for (const Good& good : readGoods(all)) {
        // A currency would have to go to an attribute, not among the items.
        if (currency(state, good.id)) throw std::runtime_error(good.id + " is a currency, no material");
        double count = isSingle(good.id) ? 1 : good.count;
        // Single things become one entry each, the others one heap with the full count. As long as
        // room lasts, entries go into the bag; the rest are kept back until supply fetches them.
        for (double left = good.count; left > 0; left -= count) change.add("_" + plain(good.id), count, room-- > 0 ? kBag : kKeptBack);
    }
}

// The materials of other systems make way, the last of the bag first.
void supply(Call& call, const Value& state, const std::string& system) {
    auto isMaterial = [](const Value& materials, const Value& item) {
        return materials.has(item["id"].str()) || materials.has("_" + item["id"].str());
    };
    Value wanted = call.game.rules.materials[system];
    // The materials of all systems together, which tells a spare material from the player's other
    // things.
    Value ofAnySystem = Value::record();
    for (const auto& [name, materials] : call.game.rules.materials.fields())
        for (const auto& [id, count] : materials.fields()) ofAnySystem.set(id, count);
    Value spare = Value::list();
    // Inserting at the front turns the order round, so the last of the bag is the first to leave.
    for (const Value& item : itemsIn(state, kBag).items())
        if (isMaterial(ofAnySystem, item) && !isMaterial(wanted, item)) spare.insert(1, item);
    Change change(state);
    for (const Value& item : itemsIn(state, kKeptBack).items()) {
        if (!isMaterial(wanted, item)) continue;
        // With 25 slots free one spare entry leaves, which makes 26, and the new one brings it
        // back to 25. Without spares the free slots are used up, and what finds none stays kept
        // back.
        if (roomInBag(state) <= kElbowRoom && !spare.empty()) {
            change.leave(spare[1]);
            spare.remove(1);
        }
        if (roomInBag(state) > 0) change.enter(item, kBag);
    }
    change.tell(call, kUnannounced);
}

Value takeOut(Call& call, const Value& realId) {
    const Value item = itemByRealId(call.state(), realId);
    if (!item) call.refuse(kNoSuchItem);
    Change change(call.state());
    // A count of 0 deletes the entry from the state; the item lives on in the answer, with its
    // realId and other fields, for putBack.
    change.recount(item, 0);
    change.tell(call);
    return item;
}

void putBack(Call& call, const Value& item) {
    const Value state = call.state();
    // Stacks, and single things that find no room, are given anew in unbound form, so they join an
    // unbound stack or overflow. A single thing with room returns as the very same item.
    if (!isSingle(item["id"].str()) || roomInBag(state) <= 0) return give(call, List{"_" + item["id"].str(), item["count"]});
    Change change(state);
    // The slot is found before the item is back in the list.
    change.enter(item, kBag);
    state["items"].push(item);
    change.tell(call);
}

// Steps ----------------------------------------------------------------------------------------------------------

static int trades = 0;
// Counts the pay, give and take steps; each is counted before its work, so a refused one counts
// too.
int tradesSoFar() { return trades; }

STEP("pay", "value error? value?") {
    ++trades;
    pay(call, args[1], args[2], isTrue(args[3]));
}

STEP("give", "value value? value?") {
    ++trades;
    // Without a container the goods are meant for the bag, from where give may lead them to their
    // own store.
    give(call, args[1], args[2].i(), args[3] ? args[3].i() : kBag);
}

STEP("supply", "value") { supply(call, call.state(), args[1].str()); }

STEP("take", "value value?") {
    ++trades;
    Value item = itemByRealId(call.state(), args[1]);
    // An unknown item, a count above what the stack holds and a negative count are refused alike,
    // before anything changes.
    if (!item || item["count"].num() < args[2].num() || args[2].num() < 0) call.refuse(kNoSuchItem);
    Change change(call.state());
    // Without a count the whole entry goes; from 5 pieces a count of 2 leaves 3.
    change.recount(item, args[2] ? item["count"].num() - args[2].num() : 0);
    change.tell(call);
}

STEP("return", "value") { putBack(call, args[1]); }

// What lies in the slot already changes places with it.
STEP("move", "value value value?") {
    Value state = call.state();
    Value item = itemByRealId(state, args[1]);
    int from = containerOf(item);
    // A request below the number of the worn container, such as -1, means the worn one.
    int to = std::max(kWorn, args[2].i());
    if (!item) call.refuse(kNoSuchItem);
    if (to == kWorn && !isEquipment(item["id"].str())) call.refuse();
    // The level matters just for what is put on; putting things away is open at any level.
    if (!isStore(to) && itemRow(item["id"])["needLv"].num() > attribute(state, "net_level").num()) call.refuse("e_rolelevelshort");
    // A slot that was asked for counts if it is not negative; otherwise slotFor chooses.
    int slot = args[3] && args[3].i() >= 0 ? args[3].i() : slotFor(state, item["id"], to);
    Value replaced;
    for (const Value& other : itemsIn(state, to).items())
        if (other["currentIndexY"] == slot && other != item) replaced = other;
    // A swap needs no free slot, and neither does a move within the bag.
    if (to == kBag && from != kBag && !replaced && roomInBag(state) <= 0) call.refuse("e_bag_full");
    // Kept before the move overwrites it, for the item that changes places with this one.
    int vacated = item["currentIndexY"].i();
    Change change(state);
    change.move(item, to, slot);
    if (replaced) change.move(replaced, from, vacated);
    change.tell(call);
    call.emit("move", {{"item", item}, {"from", from}, {"to", to}});
}

// Equipment first, the best in front. With a first slot and a count: only that page of the container.
STEP("sort", "value value? value?") {
    int first = args[2].i();
    Value items = Value::list();
    for (const Value& item : itemsIn(call.state(), args[1].i()).items()) {
        // A page from slot 20 with a count of 20 takes in slots 20 to 39; items outside it are not
        // touched.
        int position = item["currentIndexY"].i() - first;
        if (!args[3] || (position >= 0 && position < args[3].i())) items.push(item);
    }
    auto order = [](const Value& item) {
        // false sorts before true, so equipment leads. The minus puts the highest quality in
        // front, and the id keeps equal things together.
        return std::tuple(!isEquipment(item["id"].str()), -itemRow(item["id"])["quality"].i(), item["id"].str());
    };
    items.sort([&](const Value& a, const Value& b) { return order(a) < order(b); });
    Change change(call.state());
    // The slots are dealt out one after another from the first, which also closes the gaps.
    for (int slot = first; const Value& item : items.items()) change.move(item, containerOf(item), slot++);
    change.tell(call, kUnannounced);
}

// Without a container: all that the client gets at the login. The stores are asked for by their windows.
STEP("items", "value?") {
    std::set<int> containers{args[1].i()};
    if (!args[1]) {
        // The worn things and the bag are sent even when empty; another store is sent just when
        // something lies in it.
        containers = {kWorn, kBag};
        for (const Value& item : call.state()["items"].items())
            if (containerOf(item) > kStorage && containerOf(item) != ItemConst::xunBaoStoreIndex) containers.insert(containerOf(item));
    }
    for (int container : containers)
        call.send(S_314_InitItemsControlerResp, {{"type", container}, {"addList", itemsIn(call.state(), container)}});
}

FUNCTION("held", 1, 2) { return held(call.state(), args[1].str(), isTrue(args[2])); }
FUNCTION("itemsIn", 1, 1) { return itemsIn(call.state(), args[1].i()); }
FUNCTION("itemRow", 1, 1) { return itemRow(args[1]); }
FUNCTION("room", 0, 0) { return roomInBag(call.state()); }

FUNCTION("goods", 1, 2) {
    Value list = Value::list();
    // The optional factor multiplies each amount: 2 of I7 with a factor of 3 become 6.
    for (const Good& good : readGoods(args[1])) list.push({{"id", good.id}, {"count", good.count * (args[2] ? args[2].num() : 1)}});
    return list;
}

}  // namespace Practice
