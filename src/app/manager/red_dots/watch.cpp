// A change finds its checks here: watch.h tells how each names what touches it.
#include "app/manager/red_dots/watch.h"

#include <algorithm>
#include <deque>
#include <unordered_map>

#include "app/manager/config/items.h"
#include "app/manager/config/material_ids.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/guide/state.h"
#include "app/manager/red_dots/checks.h"

namespace RedNodeManager {

namespace {

// Gathers the rows that static Watches objects register, indexes them by cause and runs what a
// change touches. Each entry point fills one Touched from the index and then has it look again, so
// a check named by several rows or several changes is listed once; watchWindow alone calls the
// checks directly. The index holds pointers into this deque and is made at first use, so all rows
// must be registered before that. Being local to the function, the deque exists as soon as the
// first static object asks for it.
std::deque<Watch>& watches() {
    static std::deque<Watch> rows;
    return rows;
}

// The rows that an item, a value, an event or a window touches.
struct Rows {
    // The map's key is only a hash, and watchEvents needs the event itself to listen for it.
    Key cause = 0;
    std::vector<const Watch*> list;
};
using Index = std::unordered_map<uint64_t, Rows>;

// One row lands under each of its causes. The list holds pointers, so the rows must stay where
// they are.
Index indexBy(std::vector<Key> Watch::* causes) {
    Index index;
    for (const Watch& row : watches())
        for (Key cause : row.*causes) {
            Rows& rows = index[cause.hash()];
            rows.cause = cause;
            rows.list.push_back(&row);
        }
    return index;
}

// Made once: the rows are all there before main().
struct Indexes {
    Index items = indexBy(&Watch::items), values = indexBy(&Watch::values), funds = indexBy(&Watch::funds);
    Index events = indexBy(&Watch::events), windows = indexBy(&Watch::windows);
};
const Indexes& indexes() {
    static const Indexes made;
    return made;
}

bool always(std::string_view) { return true; }

// A linear search that keeps the order in which entries came.
void addOnce(auto& list, const auto& entry) {
    if (std::ranges::find(list, entry) == list.end()) list.push_back(entry);
}

// What one change touches.
class Touched {
public:
    // The filter decides on hints alone; the row's check and sums are taken in any case.
    void add(const Watch& row, const auto& isHintTouched) {
        if (row.check) addOnce(checks_, row.check);
        for (const Check& sum : row.within) addOnce(sums_, sum);
        for (std::string_view hint : row.hints)
            if (isHintTouched(hint)) addOnce(hints_, hint);
    }
    void add(const Index& index, Key cause, const auto& isHintTouched) {
        if (auto found = index.find(cause.hash()); found != index.end())
            for (const Watch* row : found->second.list) add(*row, isHintTouched);
    }

    void lookAgain() const {
        for (const Check& check : checks_) check();
        for (const Check& sum : sums_) sum();
        // A change that touched only hints has drawn no dot, so the switch need not be asked.
        if (!checks_.empty() || !sums_.empty()) checkQH();
        GuideManager::checkHints(hints_);
    }

private:
    std::vector<Check> checks_, sums_;
    GuideManager::HintKeys hints_;
};

bool isTouchedBy(const Watch& row, const Material& item) {
    // An item without a configuration row cannot be judged by kind, but it can still be named by a
    // cost table.
    return (row.material && item.row && row.material(item)) ||
           std::ranges::any_of(row.costs, [id = Key(item.id)](GameConfigManager::Table* table) { return namesItem(*table, id); });
}

}  // namespace

Watches::Watches(std::initializer_list<Watch> rows) { watches().insert(watches().end(), rows); }

void watchEvents(EventProxy& events) {
    // The index has one entry per event, so each gets a single listener however many rows name it.
    for (const auto& [hash, rows] : indexes().events)
        events.addEventListener(rows.cause, [cause = rows.cause](const Value&) {
            Touched touched;
            touched.add(indexes().events, cause, always);
            touched.lookAgain();
        });
}

void watchBag(const Value& changes) {
    // One Touched serves the whole message: if five items change that one check depends on, it
    // runs once.
    Touched touched;
    for (const auto& [key, change] : changes.fields()) {
        const Material item{GameConfigManager::plainItemId(change["itemId"]), GameConfigManager::getItemInfo(change["itemId"])};
        touched.add(indexes().items, item.id, always);
        // Cost tables and kinds are not in the index, so every row is tried for each item.
        for (const Watch& row : watches())
            if (isTouchedBy(row, item)) touched.add(row, always);
    }
    touched.lookAgain();
}

void watchValues(const Value& changes) {
    Touched touched;
    for (const auto& [key, change] : changes.fields()) {
        const double gain = change["newValue"].num() - change["oldValue"].num();
        touched.add(indexes().values, key, always);
        // Going from 100 to 80 gives -20, which can only end a hint that is there; a rise can only
        // bring one that is not. No change asks neither.
        touched.add(indexes().funds, key, [gain](std::string_view hint) { return GuideManager::hasHint(hint) ? gain < 0 : gain > 0; });
    }
    touched.lookAgain();
}

void watchWindow(const Value& panel) {
    // An opening window only needs its dots drawn, so sums, switch and hints are left out.
    if (auto found = indexes().windows.find(Key(panel).hash()); found != indexes().windows.end())
        for (const Watch* row : found->second.list) row->check();
}

}  // namespace RedNodeManager
