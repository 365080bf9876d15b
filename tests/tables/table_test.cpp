/*
 * Checks how design tables are loaded and how the lookups Find, Tree, Lists, Rows, Row and Cell
 * answer, hits and misses alike. The fixture writes a small Levels file into a user folder that is
 * searched first, and a test that needs other rows writes over it before its first lookup. The
 * tables are globals shared by the tests, so they are dropped after each one. The last test leaves
 * the fixture aside and loads the real tables.
 */
#include <gtest/gtest.h>

#include "app/manager/config/GameConfigManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/session.h"
#include "core/json.h"
#include "user_folder.h"

using namespace GameConfigManager;

namespace {

Table levels{"Levels", When::lazy}, variantLevels{"Levels", When::lazy, Edition::variant}, later{"Later", When::second};

// Tables come from an update, so that a test can write its own.
class TableTest : public testing::Test {
protected:
    void SetUp() override {
        // Searched before the other folders, so that a file written here hides one of the same
        // name that comes with the game.
        Files::addSearchPath(Files::writablePath() + "update", Files::At::front);
        // Out of order on purpose: two rows share type 1 and lv 2, and one has no type, which
        // shows what each lookup does with twins and gaps.
        write("Levels", R"([
            {"type": 1, "lv": 2, "name": "b"}, {"type": 1, "lv": 1, "name": "a"}, {"type": 2, "lv": 1, "name": "c"},
            {"type": 1, "lv": 2, "name": "again"}, {"lv": 1, "name": "no type"}])");
    }
    // Without this the next test would still see the rows loaded by this one, whatever its own
    // file says.
    void TearDown() override {
        for (Table* table : {&levels, &variantLevels, &later}) table->drop();
    }
    // Below "update" the path is that of the game's own data, which lets the search path find it.
    static void write(const std::string& table, std::string_view text) { Files::write("update/src/app/data/" + table + ".json", text); }
    UserFolder folder;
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
    // Sorting keeps rows with the same lv in the order of the file: "b" stays before "again".
    EXPECT_EQ(names(lists(1)), "a b again");
    EXPECT_TRUE(lists(1) == lists(1));
    EXPECT_EQ(names(rows(1)), "b a again");
    EXPECT_EQ(names(all()), "a c no type b again");
    // Find needs all its keys, so find(1) is a miss, whereas tree(1) above gives the branch below
    // type 1.
    for (const Value& miss : {find(1, 9), find(1), tree(3), tree(3, 1), lists(3)}) EXPECT_TRUE(miss.isNothing());
    // Rows answers a miss with an empty list, which can be looped over without asking first.
    EXPECT_TRUE(rows(3).isList() && rows(3).empty());
    EXPECT_TRUE((Find{levels, {"type", "lv"}, orAll}(1)) == levels.all());
    EXPECT_TRUE((Find{levels, {"type", "lv"}, orEmpty}(1, 9)).isRecord());
}

TEST_F(TableTest, ARowIsFoundByEachItemOfAList) {
    write("Levels",
          R"([{"places": [2, 3], "lv": 1, "name": "a"}, {"places": [3, 4], "lv": 1, "name": "b"}, {"places": [3], "lv": 2, "name": "c"}])");
    // The field with the list may stand at any position among the keys.
    constexpr static Find find{levels, {"lv", "places"}};
    constexpr static Tree tree{levels, {"places", "lv"}};
    constexpr static Lists lists{levels, "places", sortedBy("lv", "name")};
    constexpr static Rows rows{levels, {"lv", "places"}};
    EXPECT_EQ(find(1, 4)["name"], "b");
    EXPECT_EQ(find(1, 3)["name"], "a");
    // Both "a" and "b" hold place 3 at lv 1. Find gave the first of them, Tree gives the later
    // one.
    EXPECT_EQ(tree(3, 1)["name"], "b");
    EXPECT_TRUE(find(2, 2).isNothing() && tree(5).isNothing());
    EXPECT_EQ(names(lists(3)) + "|" + names(rows(1, 3)), "a b c|a b");
}

TEST_F(TableTest, KeysFindTheirRowAsNumberAndAsText) {
    write("Levels", R"({"1": {"value": 5}, "m1": {"value": 6}})");
    constexpr static Row row{levels}, rowOrAll{levels, orAll};
    constexpr static GameConfigManager::Cell value{levels, "value"};
    EXPECT_EQ(value(1), 5);
    EXPECT_EQ(value("1"), 5);
    EXPECT_EQ(value("m1"), 6);
    // A call without a key is a miss too, unless the lookup was made with orAll.
    EXPECT_TRUE(value(2).isNothing() && row().isNothing());
    EXPECT_EQ(rowOrAll().size(), 2u);
}

TEST_F(TableTest, AnEditionHasItsOwnVariantOfSomeTables) {
    write("LevelsKZGame1", R"([{"name": "its own"}])");
    PlatformManager::device().platform = "5062";
    PlatformManager::device().platformId = "kzgame";
    game::mServerIndex = 5;
    EXPECT_EQ(variantLevels[1]["name"], "its own");
    // A table not declared as Edition::variant keeps to the plain file, even on this platform.
    EXPECT_EQ(levels[1]["name"], "b");
    // Platform and server index are global and would choose the variant in later tests as well.
    PlatformManager::device() = {};
    game::mServerIndex = 0;
    game::initVar();
}

TEST_F(TableTest, ATableLoadsAtItsMomentAndALoadIsANewCopy) {
    write("Later", R"({"1": {}})");
    // Looking into a table of When::second doesn't load it; load() has to come first.
    EXPECT_TRUE(later[1].isNothing());
    later.load();
    later[1].set("seen", true);
    EXPECT_TRUE(later[1]["seen"]);
    later.load();
    EXPECT_TRUE(later[1] && !later[1]["seen"]);
}

TEST_F(TableTest, ABrokenFileIsReportedOnce) {
    write("Levels", "{");
    // Two lookups, since the second must not report the broken file again.
    EXPECT_TRUE(levels[1].isNothing() && levels[2].isNothing());
    EXPECT_EQ(folder.errors(), 1);
}

TEST_F(TableTest, AKeyThatStandsTwiceIsReported) {
    write("Levels", R"({"1": {"name": "a"}, "2": {"name": "b"}, "1": {"name": "c"}})");
    // The first of the two rows stays, and the repeated key counts as an error.
    EXPECT_EQ(levels[1]["name"], "a");
    EXPECT_EQ(folder.errors(), 1);
}

// Whoever declares a table also adds its file.
TEST(Tables, EveryTableHasItsFile) {
    for (Table* table : allTables()) {
        // Loaded by hand, whatever moment the table was declared for.
        table->load();
        EXPECT_GT(table->all().size(), 0u) << table->file();
        table->drop();
    }
}
