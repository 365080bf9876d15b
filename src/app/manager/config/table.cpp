/*
 * Holds the rows of each configuration table and answers keyed queries over them. A query passes
 * through ready(), which loads a lazy table on demand, and then reads the rows directly or through
 * an index that made() builds once and keeps. Rows and indexes live in one State, so replacing or
 * dropping the rows discards each index built from them. Values are shared handles: an index
 * points to the table's own rows, and a list already stored in a map can still be filled and
 * sorted.
 */
#include "app/manager/config/table.h"

#include <cmath>

#include "app/manager/config/table_files.h"

namespace GameConfigManager {

struct Table::State {
    struct Made {
        uint64_t name;
        Value value;
    };
    Value rows;
    std::vector<Made> made;                        // a few, so they are found by looking at each
};

namespace {

// Rows and callers write a number as 3 or as "3"; an index knows it by one key.
Key indexKey(const Value& value) {
    // Text that starts beyond '9' cannot be a plain number, which spares most ids the parsing.
    if (!value.isText() || value.view().empty() || value.view()[0] > '9') return Key(value);
    double number = numberOf(value.view(), NAN);
    // Only text that survives the round trip becomes a number: "3" turns into 3, but "03" would
    // come back as "3" and so stays text.
    return numberText(number) == value.view() ? Key(number) : Key(value);
}

bool sameKey(Key a, Key b) { return a.hash() == b.hash() && a.isNumber() == b.isNumber(); }

// The keys by which a field is found: one, or one for each item of a list.
template <class F> void eachKey(const Value& field, const F& f) {
    if (!field.isNothing() && !field.isList()) f(indexKey(field));
    for (const Value& item : field.items()) f(indexKey(item));
}

// Whether a row has the asked values in the fields after the first.
bool matches(const Value& row, const Fields& fields, const Key* asked) {
    // The first field is skipped because the caller picked its candidates by it.
    for (int i = 1; i < fields.count; ++i) {
        bool found = false;
        eachKey(row[fields.names[i]], [&](Key key) { found |= sameKey(key, asked[i]); });
        if (!found) return false;
    }
    return true;
}

void enter(const Value& place, const Value& row, const Key* names, int count, bool lastStands) {
    eachKey(row[*names], [&](Key key) {
        if (count == 1) {
            // Decides between rows with equal keys: Tree lets the last one stand, Find the first.
            if (lastStands || !place.has(key)) place.set(key, row);
            return;
        }
        // Each field but the last opens a nested record, so {"type", "lv"} is read as
        // map[type][lv].
        Value next = place[key];
        if (!next) place.set(key, next = Value::record());
        enter(next, row, names + 1, count - 1, lastStands);
    });
}

bool complete(const Fields& fields, const Value& a, const Value& b, const Value& c) {
    return (fields.count < 1 || !a.isNothing()) && (fields.count < 2 || !b.isNothing()) && (fields.count < 3 || !c.isNothing());
}

Value sorted(Value list, Order order) {
    if (order.any())
        list.sort([&](const Value& a, const Value& b) {
            double x = a[order.by].num(), y = b[order.by].num();
            // A number in place of a second field name means that there is no tie-breaker.
            return x != y || order.then.isNumber() ? x < y : a[order.then].num() < b[order.then].num();
        });
    return list;
}

// The name under which an index over these fields is kept.
uint64_t nameOf(std::initializer_list<Key> parts) {
    uint64_t name = 1;
    // Multiplying after each part makes the order of the fields count, so {a, b} and {b, a} get
    // separate indexes.
    for (Key part : parts) name = (name ^ part.hash()) * 0x9e3779b97f4a7c15u + 1;
    return name;
}

std::vector<Table*>& list() {
    // Built at the first call, so tables constructed during static initialisation in other source
    // files can already register.
    static std::vector<Table*> tables;
    return tables;
}

}  // namespace

ListedTable::ListedTable(Table& table) { list().push_back(&table); }
const std::vector<Table*>& allTables() { return list(); }

void Table::load() { setRows(edition_ == Edition::variant ? game::loadExcelCfg(file_) : game::reload(file_)); }

void Table::setRows(Value rows) {
    drop();
    state_ = new State{std::move(rows), {}};
}

void Table::drop() {
    State* old = state_;
    state_ = nullptr;
    delete old;
}

Table::State* Table::ready() {
    // A lazy table that was dropped is loaded again here at its next use; the others stay empty
    // until load() or setRows().
    if (!state_ && when_ == When::lazy) load();
    return state_;
}

Value Table::all() { return ready() ? state_->rows : Value(); }

Value Table::operator[](const Value& key) {
    if (!ready()) return {};
    const Value& rows = state_->rows;
    if (rows.isList()) return rows[key.num()];
    // A record's keys are text, so the number 3 has to ask for "3".
    return key.isNumber() ? rows[numberText(key.num())] : rows[key];
}

Value Table::rows() {
    Value table = all();
    if (table.isList()) return table;
    // A record is copied into a new list on each call, while a table that is a list returns that
    // list itself.
    Value list = Value::list();
    list.reserve(table.size());
    for (const auto& [key, row] : table.fields()) list.push(row);
    return list;
}

Value Table::made(Key name, const std::function<Value()>& make) { return made(name.hash(), make); }

Value Table::made(uint64_t name, const std::function<Value()>& make) {
    // Nothing is kept for a table without rows, so the index is still built once they arrive.
    if (!ready()) return {};
    for (const State::Made& made : state_->made)
        if (made.name == name) return made.value;
    Value value = make();
    state_->made.push_back({name, value});
    return value;
}

Value Table::lists(Key field, Order order) {
    // The order is part of the name: one field sorted in two ways makes two indexes.
    return made(nameOf({"lists", field, order.by, order.then}), [&] {
        Value map = Value::record();
        for (const Value& row : rows().items()) {
            eachKey(row[field], [&](Key key) {
                Value list = map[key];
                if (!list) map.set(key, list = Value::list());
                list.push(row);
            });
        }
        // Sorts in place; the returned handle is the list that the map already holds.
        for (const auto& [key, list] : map.fields()) sorted(list, order);
        return map;
    });
}

Value Table::tree(const Fields& fields, Of of) {
    return made(nameOf({of, fields.names[0], fields.names[1], fields.names[2]}), [&] {
        Value map = Value::record();
        for (const Value& row : rows().items()) enter(map, row, fields.names, fields.count, of == Of::last);
        return map;
    });
}

Value Row::operator()(const Value& key) const {
    // Without a key the order is tried first, then orAll; an unknown key gives whatever the table
    // gives, never the whole table.
    if (!key.isNothing()) return table[key];
    if (order.any()) return Rows{table, {}, order}();
    return otherwise == Otherwise::all ? table.all() : Value();
}

Value Find::operator()(const Value& a, const Value& b, const Value& c) const {
    if (complete(fields, a, b, c)) {
        Value row = table.tree(fields, Table::Of::first);
        // Each value narrows the result by one level, and a miss at any level ends as no row.
        for (const Value* value : {&a, &b, &c})
            if (!value->isNothing()) row = row[indexKey(*value)];
        if (row) return row;
    } else if (otherwise == Otherwise::all) return table.all();
    return otherwise == Otherwise::emptyRow ? Value::record() : Value();
}

Value Rows::operator()(const Value& a, const Value& b, const Value& c) const {
    Value found = Value::list();
    if (!complete(fields, a, b, c)) return found;
    const Key asked[] = {indexKey(a), indexKey(b), indexKey(c)};
    // Only the first field goes through an index; the rest are checked row by row. No fields at
    // all means every row.
    Value candidates = fields.count ? table.lists(fields.names[0], {})[asked[0]] : table.rows();
    for (const Value& row : candidates.items())
        if (matches(row, fields, asked)) found.push(row);
    // The list is this call's own, so sorting it leaves the table and its indexes in their order.
    return sorted(found, order);
}

Value Lists::operator()(const Value& value) const {
    Value map = table.lists(field, order);
    return value.isNothing() ? map : map[indexKey(value)];
}

Value Tree::operator()(const Value& a, const Value& b, const Value& c) const {
    Value place = table.tree(fields, Table::Of::last);
    for (const Value* value : {&a, &b, &c}) {
        // Stopping at the first missing value is what allows partial keys: with {"part", "lv"},
        // the part alone returns its record of rows by level.
        if (value->isNothing()) break;
        place = place[indexKey(*value)];
    }
    return place || otherwise != Otherwise::emptyRow ? place : Value::record();
}

}  // namespace GameConfigManager
