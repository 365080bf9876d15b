#include "practice/rules/tables.h"

#include <algorithm>
#include <map>
#include <stdexcept>
#include <unordered_set>

#include "core/json.h"
#include "engine/files.h"

namespace Practice {

namespace {

std::string fileOf(const std::string& name) { return "src/app/data/" + name + ".json"; }

class Table : public RecordType {
public:
    explicit Table(const std::string& name) : name_(name) {
        std::string error = "the file is missing";
        all = parseJson(Files::read(fileOf(name)).value_or(""), &error);
        if (!all) throw std::runtime_error("table " + name + ": " + error);
        for (const auto& [key, row] : all.fields()) keep(key, row);
        for (size_t at = 1; all.isList() && at <= all.size(); ++at) keep(at, all[at]);
    }

    std::string_view name() const override { return name_; }
    bool hasField(Key key) const override;

    Value all;
    Value rows = Value::list();

private:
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
};

const Table& loaded(const std::string& name) {
    static std::map<std::string, Table> tables;
    return tables.try_emplace(name, name).first->second;
}

// Whatever lies in a bag may be asked for the fields of any such thing.
bool Table::hasField(Key key) const {
    auto holds = [&](const Table& table) { return table.fields_.contains(key.hash()); };
    if (holds(*this)) return true;
    return std::ranges::count(kItemTables, name_) && std::ranges::any_of(kItemTables, [&](const char* name) { return holds(loaded(name)); });
}

}  // namespace

bool isTable(const std::string& name) { return Files::exists(fileOf(name)); }
Value table(const std::string& name) { return loaded(name).all; }
Value rows(const std::string& name) { return loaded(name).rows; }
bool isDesignRow(const Value& record) { return dynamic_cast<const Table*>(record.recordType()) != nullptr; }

}  // namespace Practice
