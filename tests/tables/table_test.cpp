#include <gtest/gtest.h>

#include "app/manager/GameConfigManager.h"
#include "app/manager/config/context.h"
#include "core/json.h"
#include "core/report.h"
#include "engine/files.h"
#include "user_folder.h"

using namespace GameConfigManager;

namespace {

Table levels{"Levels", When::lazy}, later{"Later", When::second};

class TableTest : public testing::Test {
protected:
    void SetUp() override {
        Files::addSearchPath(Files::writablePath(), Files::At::front);
        put("Levels", R"([
            {"type": 1, "lv": 2, "name": "b"}, {"type": 1, "lv": 1, "name": "a"}, {"type": 2, "lv": 1, "name": "c"},
            {"type": 1, "lv": 2, "name": "again"}, {"lv": 1, "name": "no type"}])");
    }
    void TearDown() override {
        levels.drop();
        later.drop();
        context() = real;
        Files::clearSearchPaths();
    }
    void put(const std::string& table, std::string_view text) { Files::write("src/app/data/" + table + ".json", text); }
    UserFolder folder;
    Context real = context();
};

std::string names(const Value& rows) {
    std::string all;
    for (const Value& row : rows.items()) all += (all.empty() ? "" : " ") + row["name"].str();
    return all;
}

}  // namespace

TEST_F(TableTest, RowsAreFoundByTheirFields) {
    constexpr static Find find{levels, {"type", "lv"}};
    constexpr static Tree tree{levels, {"type", "lv"}};
    constexpr static Lists lists{levels, "type", sortedBy("lv")};
    constexpr static Rows rows{levels, "type"}, all{levels, {}, sortedBy("lv")};

    EXPECT_EQ(find(1, "2")["name"], "b") << "the first row, and a text that is a number finds the number";
    EXPECT_EQ(tree(1, 2)["name"], "again") << "the later row replaces the earlier one";
    EXPECT_EQ(tree(1).size(), 2u);
    EXPECT_EQ(names(lists(1)), "a b again");
    EXPECT_TRUE(lists(1) == lists(1));
    EXPECT_EQ(names(rows(1)), "b a again");
    EXPECT_EQ(names(all()), "a c no type b again");
    for (const Value& miss : {find(1, 9), find(1), tree(3), tree(3, 1), lists(3)}) EXPECT_TRUE(miss.isNothing());
    EXPECT_TRUE(rows(3).isList() && rows(3).empty());
    EXPECT_TRUE((Find{levels, {"type", "lv"}, orAll}(1)) == levels.all());
    EXPECT_TRUE((Find{levels, {"type", "lv"}, orEmpty}(1, 9)).isRecord());
}

TEST_F(TableTest, KeysFindTheirRowAsNumberAndAsText) {
    put("Levels", R"({"1": {"value": 5}, "m1": {"value": 6}})");
    constexpr static Row row{levels}, rowOrAll{levels, orAll};
    constexpr static Cell value{levels, "value"};
    EXPECT_EQ(value(1), 5);
    EXPECT_EQ(value("1"), 5);
    EXPECT_EQ(value("m1"), 6);
    EXPECT_TRUE(value(2).isNothing() && row().isNothing());
    EXPECT_EQ(rowOrAll().size(), 2u);
}

TEST_F(TableTest, AnEditionHasItsOwnTableWhereThereIsOne) {
    put("LevelsNew", R"([{"name": "new"}])");
    put("Plain", R"([{"name": "plain"}])");
    context().editionSuffix = [] { return "New"; };
    auto first = [](const char* file, Edition edition) {
        Table table{file, When::lazy, edition};
        std::string name = table[1]["name"].str();
        table.drop();
        return name;
    };
    EXPECT_EQ(first("Levels", Edition::variant), "new");
    EXPECT_EQ(first("Levels", Edition::same), "b");
    EXPECT_EQ(first("Plain", Edition::variant), "plain");
}

TEST_F(TableTest, ATableLoadsAtItsMomentAndALoadIsANewCopy) {
    put("Later", R"({"1": {}})");
    EXPECT_TRUE(later[1].isNothing());
    later.load();
    later[1].set("seen", true);
    EXPECT_TRUE(later[1]["seen"]);
    later.load();
    EXPECT_TRUE(later[1] && !later[1]["seen"]);
}

TEST_F(TableTest, ABrokenOrMissingFileIsReportedOnce) {
    std::vector<std::string> errors;
    auto before = setErrorHandler([&](const std::string& message) { errors.push_back(message); });
    put("Levels", "{");
    EXPECT_TRUE(levels[1].isNothing() && levels[2].isNothing());
    Table missing{"Missing", When::lazy};
    EXPECT_TRUE(missing.all().isNothing());
    missing.drop();
    setErrorHandler(before);
    EXPECT_EQ(errors.size(), 2u);
}

// Whoever declares a table also adds its file.
TEST(Tables, EveryTableHasItsFile) {
    for (Table* table : allTables()) {
        table->load();
        EXPECT_GT(table->all().size(), 0u) << table->file();
        table->drop();
    }
}
