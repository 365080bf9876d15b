// What the rules ask about whole sets: the pieces of a container, the level that so many places have reached, and the row for it.
#include <algorithm>
#include <functional>
#include <set>
#include <string>
#include <vector>

#include "core/search.h"
#include "practice/game.h"
#include "practice/rules/tables.h"
#include "practice/world/bag.h"

namespace Practice {

namespace {

// A design table is a list, or a record by key.
void eachRow(const Value& table, const std::function<void(const Value& row)>& see) {
    for (const Value& row : table.items()) see(row);
    if (!table.isList())
        for (const auto& [key, row] : table.fields()) see(row);
}

// Arguments from so many on may name a field and what it must hold, or the least and the greatest of it.
bool passes(const Value& row, const Value& args, size_t from) {
    if (!args[from]) return true;
    const Value held = row[args[from]], wanted = args[from + 1];
    return wanted.isList() ? held.num() >= wanted[1].num() && held.num() <= wanted[2].num() : held == wanted;
}

std::vector<Value> piecesIn(const Call& call, const Value& args) {
    std::vector<Value> rows;
    for (const Value& item : entriesWith(call.state()["items"], "currentIndexX", args[1].i())) {
        const Value row = itemRow(item["id"]);
        if (!args[2] || (row["place"].i() >= args[2].i() && row["place"].i() <= args[3].i())) rows.push_back(row);
    }
    return rows;
}

}  // namespace

// The design rows of what lies in a container, or in some of its places.
FUNCTION("piecesIn", 1, 3) {
    Value rows = Value::list();
    for (const Value& row : piecesIn(call, args)) rows.push(row);
    return rows;
}

// What these give by themselves, without what is added to it.
FUNCTION("basicsOf", 1, 3) {
    constexpr int kMost = 3;
    Value basics = Value::list();
    for (const Value& row : piecesIn(call, args))
        for (int number = 1; number <= kMost; ++number) {
            const std::string field = "basicMP" + std::to_string(number);
            if (row.has(field + "Id")) basics.push({{"magicId", row[field + "Id"]}, {"magicPar", row[field + "Par"]}});
        }
    return basics;
}

// rowsOf(table, list, 'strValue'): the rows that this field of the entries names, one or several, or the entries themselves.
FUNCTION("rowsOf", 2, 3) {
    Value rows = Value::list();
    eachRow(args[2], [&](const Value& entry) {
        const Value named = args[3] ? entry[args[3]] : entry;
        const Value ids = named.isList() ? named : List{named};
        for (const Value& id : ids.items())
            if (const Value row = args[1][id]) rows.push(row);
    });
    return rows;
}

// levelOf(list, 'lv', 12): the level that twelve of the entries have reached. Two more arguments choose among these.
FUNCTION("levelOf", 3, 5) {
    std::vector<double> levels;
    eachRow(args[1], [&](const Value& entry) {
        if (passes(entry, args, 4)) levels.push_back(entry[args[2]].num());
    });
    std::ranges::sort(levels, std::greater());
    const size_t count = static_cast<size_t>(args[3].i());
    return levels.size() < count ? 0 : levels[count - 1];
}

FUNCTION("sum", 2, 4) {
    double sum = 0;
    eachRow(args[1], [&](const Value& entry) { sum += passes(entry, args, 3) ? entry[args[2]].num() : 0; });
    return sum;
}

// reached(table, 'lv', level): the highest row that is reached. Two more arguments choose among these.
FUNCTION("reached", 3, 5) {
    Value best;
    eachRow(args[1], [&](const Value& row) {
        const double asks = row[args[2]].num();
        if (passes(row, args, 4) && asks <= args[3].num() && (!best || asks > best[args[2]].num())) best = row;
    });
    return best;
}

// complete(sets, 'items', list, 'id', count?): the sets of which all parts, or so many, are in the list.
FUNCTION("complete", 4, 5) {
    std::set<std::string> held;
    for (const Value& entry : args[3].items()) held.insert(entry[args[4]].str());
    Value sets = Value::list();
    eachRow(args[1], [&](const Value& set) {
        const Value parts = set[args[2]];
        size_t count = 0;
        for (const Value& part : parts.items()) count += held.contains(part.str());
        if (count >= (args[5] ? static_cast<size_t>(args[5].i()) : parts.size())) sets.push(set);
    });
    return sets;
}

}  // namespace Practice
