// How a design table is declared, and the accessors over it.
//
// A family of tables is one header here, named after what it is about; GameConfigManager.h includes them all,
// a panel includes the family it reads. A table is one line, and so is an accessor:
//
//     TABLE(gameRuMo, "GameRuMo", lazy);                                    // src/app/data/GameRuMo.json
//     inline constexpr Find  getGameRuMoCfgByTypeLv{gameRuMo, {"type", "lv"}};
//     inline constexpr Whole getGameRuMo{gameRuMo};
//     inline constexpr Cell  getGameRuMoConst{gameRuMoConst, "value"};
//
// and the rest of the client calls GameConfigManager::getGameRuMoCfgByTypeLv(type, level).
//
// TABLE(holder, file, when) or TABLE(holder, file, when, variant). "when" is the moment the table loads:
//     start    with GameConfigManager::load()
//     loader   when its loader asks (loadItemCfg, loadMapCfgs ...): the loader calls holder.loadOnce()
//     second   with secondLoadData(), each time afresh
//     lazy     at the first read
// "variant" tables have a file of their own on some editions (GameMapsNew.json).
//
// The kinds of accessors:
//     Whole  ()         the whole table
//     Row    (key)      the row of a key, or of a position in a list; with orAll the whole table without a key, with
//                       sortedBy("field") a new list of the rows
//     Cell   (key)      one field of that row
//     Find   (a, b, c)  the first row whose fields have these values; with orAll the whole table when a value is
//                       missing, with orEmpty an empty row when none matches
//     Rows   (a, b, c)  a new list of every such row, in table order or sortedBy("field"); without fields, all rows
//     Lists  (a)        the rows by one field: that value's list (always the same list); without a value, all lists
//     Tree   (a, b, c)  the rows by up to three fields, map in map; with fewer values the map at that place, with
//                       orEmpty an empty one when there is none. Of two rows with equal fields the later one stands
// Any other miss answers nothing. Keys that are numbers and keys that are their decimal text find the same row. A row
// whose field is a list is found by each of the list's items.
// What needs more than this is a function, declared in the family's header and written in its .cpp file; there
// "holder.all()" is the table, "holder[key]" a row, "holder.rows()" the list of its rows, and "holder.made(name, make)"
// keeps what is worked out from them.
#pragma once
#include <functional>
#include <vector>

#include "core/value.h"

namespace GameConfigManager {

enum class When : uint8_t { start, loader, second, lazy };
enum class Edition : uint8_t { same, variant };
enum class Otherwise : uint8_t { nothing, all, emptyRow };
inline constexpr Otherwise orAll = Otherwise::all, orEmpty = Otherwise::emptyRow;

// Up to three field names.
struct Fields {
    consteval Fields() : Fields(0) {}
    template <size_t N> consteval Fields(const char (&name)[N]) : Fields(Key(name)) {}
    consteval Fields(Key a, Key b = 0, Key c = 0) : names{a, b, c}, count(!a.isNumber() + !b.isNumber() + !c.isNumber()) {}
    Key names[3];
    int count;
};

struct Order {
    consteval Order(Key field = 0, Key second = 0) : by(field), then(second) {}
    constexpr bool any() const { return !by.isNumber(); }
    Key by, then;
};
consteval Order sortedBy(Key field, Key second = 0) { return Order(field, second); }   // lowest first

class Table {
public:
    constexpr Table(const char* file, When when, Edition edition = Edition::same) : file_(file), when_(when), edition_(edition) {}

    Value all();                                   // as in the file: a record by key, or a list; nothing while not loaded
    Value operator[](const Value& key);
    Value rows();                                  // the list of the rows, in table order
    Value made(Key name, const std::function<Value()>& make);   // what make() gives, kept until the rows are loaded again

    void load();                                   // afresh; what was written into the rows is gone
    void loadOnce() { if (!state_) load(); }
    void setRows(Value rows);                      // rows from elsewhere, for tests
    void drop();                                   // as before the first load

    const char* file() const { return file_; }
    When when() const { return when_; }

private:
    friend struct Find;
    friend struct Rows;
    friend struct Lists;
    friend struct Tree;
    struct State;
    State* ready();
    Value made(uint64_t name, const std::function<Value()>& make);
    enum class Of { first, last };                 // which of several rows with equal fields
    Value tree(const Fields& fields, Of of);
    Value lists(Key field, Order order);

    const char* file_;
    State* state_ = nullptr;
    When when_;
    Edition edition_;
};

struct Whole {
    Table& table;
    Value operator()() const { return table.all(); }
};

struct Row {
    constexpr Row(Table& rows, Otherwise without = Otherwise::nothing) : table(rows), otherwise(without) {}
    constexpr Row(Table& rows, Order sorted) : table(rows), order(sorted) {}
    Table& table;
    Otherwise otherwise = Otherwise::nothing;
    Order order = {};
    Value operator()(const Value& key = {}) const;
};

struct Cell {
    Table& table;
    Key field;
    Value operator()(const Value& key) const { return table[key][field]; }
};

struct Find {
    Table& table;
    Fields fields;
    Otherwise otherwise = Otherwise::nothing;
    Value operator()(const Value& a = {}, const Value& b = {}, const Value& c = {}) const;
};

struct Rows {
    Table& table;
    Fields fields;
    Order order = {};
    Value operator()(const Value& a = {}, const Value& b = {}, const Value& c = {}) const;
};

struct Lists {
    Table& table;
    Key field;
    Order order = {};
    Value operator()(const Value& value = {}) const;
};

struct Tree {
    Table& table;
    Fields fields;
    Otherwise otherwise = Otherwise::nothing;
    Value operator()(const Value& a = {}, const Value& b = {}, const Value& c = {}) const;
};

// Every table that GameConfigManager.h reaches.
struct ListedTable {
    explicit ListedTable(Table& table);
};
const std::vector<Table*>& allTables();

}  // namespace GameConfigManager

#ifdef LIST_THE_TABLES                             // GameConfigManager.cpp alone, where every table enters the list
#define TABLE(holder, file, when, ...) \
    inline constinit Table holder{file, When::when __VA_OPT__(, Edition::__VA_ARGS__)}; \
    static const ListedTable holder##_listed{holder}
#else
#define TABLE(holder, file, when, ...) inline constinit Table holder{file, When::when __VA_OPT__(, Edition::__VA_ARGS__)}
#endif
