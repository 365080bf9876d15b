/*
 * Reads design tables from JSON files when they are first asked for and finds rows in them by the
 * values of some fields. Lookups go through loaded, which keeps one Table per name until the
 * program ends. Loading a missing file throws, so a name that may be no table has to pass isTable
 * first. Each row that is a record carries its Table as its type, which is how isDesignRow knows
 * it and how the table's fields are known.
 */
#include "practice/rules/tables.h"

#include <algorithm>
#include <map>
#include <stdexcept>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "core/json.h"
#include "engine/files.h"
#include "practice/rules/expression.h"

namespace Practice {

namespace {

std::string fileOf(const std::string& name) { return "src/app/data/" + name + ".json"; }

// The rows point back to their Table through their record type, so it must stay at its address
// while they are in use.
class Table : public RecordType {
public:
    explicit Table(const std::string& name) : name_(name) {
        std::string error = "the file is missing";
        all = parseJson(Files::read(fileOf(name)).value_or(""), &error);
        if (!all) throw std::runtime_error("table " + name + ": " + error);
        // keep puts the typed row back under the key it was read from, so this loop adds no key to
        // the fields it runs over.
        for (const auto& [key, row] : all.fields()) keep(key, row);
        for (size_t at = 1; all.isList() && at <= all.size(); ++at) keep(at, all[at]);
    }

    std::string_view name() const override { return name_; }
    bool hasField(Key key) const override;

    Value rowWith(const Value& fields);

    Value all;
    Value rows = Value::list();

private:
    // The rows by what some fields hold. Where one of these is neither a number nor a text, the row is "odd".
    struct Index {
        std::unordered_map<std::string, size_t> first;
        std::vector<size_t> odd;
    };
    const Index& indexOf(const Value& fields);

    void keep(Key key, const Value& read) {
        Value row = read.isRecord() ? Value::record(this) : read;
        row.reserve(read.size());
        for (const auto& [field, value] : read.fields()) {
            fields_.insert(field.hash());
            row.set(field, value);
        }
        all.set(key, row);
        rows.push(row);
    }

    std::string name_;
    std::unordered_set<uint64_t> fields_;
    std::map<std::string, Index> indexes_;         // by the fields' names
};

// Empty when a value is neither a number nor a text.
std::string wordsOf(const Value& record, const Value& fields) {
    std::string words;
    for (const auto& [field, value] : fields.fields()) {
        const Value held = record[field];
        if (!held.isNumber() && !held.isText()) return "";
        // The line break keeps neighbouring values apart: "1" and "23" would otherwise read like
        // "12" and "3".
        words += held.str() + '\n';
    }
    return words;
}

const Table::Index& Table::indexOf(const Value& fields) {
    std::string names;
    for (const auto& [field, value] : fields.fields()) names += std::string(field.text()) + ' ';
    // One index serves all questions with the same field names in the same order; it is filled
    // when they first come up. Asking for a, b and for b, a makes two.
    auto [entry, isNew] = indexes_.try_emplace(names);
    for (size_t at = 1; isNew && at <= rows.size(); ++at) {
        const std::string words = wordsOf(rows[at], fields);
        if (words.empty()) entry->second.odd.push_back(at);
        else entry->second.first.try_emplace(words, at);
    }
    return entry->second;
}

Value Table::rowWith(const Value& fields) {
    const std::string words = wordsOf(fields, fields);
    if (words.empty()) {
        for (const Value& row : rows.items())
            if (hasFields(row, fields)) return row;
        return {};
    }
    const Index& index = indexOf(fields);
    const auto plain = index.first.find(words);
    // One past the last row stands for "not found", so that any odd row that matches lies before
    // it.
    size_t found = plain == index.first.end() ? rows.size() + 1 : plain->second;
    // An odd row may stand above the plain one. With a plain match at 7 and an odd one at 3, row 3
    // is the answer, as in a search from the top.
    for (size_t at : index.odd)
        if (at < found && hasFields(rows[at], fields)) found = at;
    return rows[found];
}

Table& loaded(const std::string& name) {
    static std::map<std::string, Table> tables;
    // The Table is built in place, and a std::map does not move its entries when others are
    // loaded. When the constructor throws, no entry is left, and the next call tries again.
    return tables.try_emplace(name, name).first->second;
}

// Whatever lies in a bag may be asked for the fields of any such thing.
bool Table::hasField(Key key) const {
    auto holds = [&](const Table& table) { return table.fields_.contains(key.hash()); };
    if (holds(*this)) return true;
    return std::ranges::count(kItemTables, name_) && std::ranges::any_of(kItemTables, [&](const char* name) { return holds(loaded(name)); });
}

}  // namespace

bool isTable(const std::string& name) {
    // Call::named comes here for many names that are no table, so a "no" is remembered as well. A
    // file that appears later is not noticed.
    static std::unordered_map<std::string, bool> known;
    const auto [entry, isNew] = known.try_emplace(name);
    if (isNew) entry->second = Files::exists(fileOf(name));
    return entry->second;
}
Value table(const std::string& name) { return loaded(name).all; }
Value rows(const std::string& name) { return loaded(name).rows; }
Value rowWith(const std::string& name, const Value& fields) { return loaded(name).rowWith(fields); }
bool isDesignRow(const Value& record) { return dynamic_cast<const Table*>(record.recordType()) != nullptr; }

}  // namespace Practice
