// What the practice game still knows at the next start.
#include "practice/kept_game.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "core/json.h"
#include "core/report.h"
#include "engine/files.h"
#include "practice/game.h"

using namespace Practice;

namespace {

// From a start of the client to its end.
struct Session {
    Game game{Rulebook::ofTheFiles()};
    KeptGame kept;
    explicit Session(const std::string& file) : kept(game, file) {}
};

class Kept : public testing::Test {
protected:
    Kept() : folder(testing::TempDir() + "kept_game/"), file(folder + "practice.json") {
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        Session first(file);
        first.game.create("青竹", 1);
        first.game.enter("r1");
        first.game.state()["player"].set("lv", 12);
    }
    ~Kept() override { std::filesystem::remove_all(folder); }

    std::string folder, file;
};

}  // namespace

TEST_F(Kept, ACharacterGoesOnWhereItStopped) {
    Session next(file);
    ASSERT_TRUE(next.game.enter("r1"));
    EXPECT_EQ(next.game.state()["player"]["name"], "yy_s2.青竹");
    EXPECT_EQ(next.game.state()["player"]["lv"], 12);
    EXPECT_EQ(next.game.characters()[1]["player"]["id"], "r1") << "one's own come before the veteran";
}

TEST_F(Kept, WhatTheRulesHaveGotSinceThenIsAdded) {
    Value memory = parseJson(*Files::read(file));
    memory["created"][1].remove("forge");
    memory["created"][1]["tasks"].remove("skills");
    Files::replaceFile(file, toJson(memory));
    Session next(file);
    next.game.enter("r1");
    EXPECT_TRUE(next.game.state()["forge"].isRecord());
    EXPECT_FALSE(next.game.state()["tasks"]["skills"].empty());
    EXPECT_EQ(next.game.state()["player"]["lv"], 12);
}

TEST_F(Kept, ADamagedFileIsPutAside) {
    const std::string whole = *Files::read(file), half = whole.substr(0, whole.size() / 2);
    Files::replaceFile(file, half);
    std::string told;
    ErrorHandler before = setErrorHandler([&](const std::string& text) { told += text; });
    std::string aside;
    {
        Session next(file);
        aside = next.kept.setAside();
        EXPECT_FALSE(next.game.enter("r1"));
    }
    setErrorHandler(before);
    EXPECT_NE(told, "");
    ASSERT_NE(aside, "");
    EXPECT_EQ(Files::read(folder + aside), half);
    EXPECT_EQ(Session(file).kept.setAside(), "") << "the new game is sound";
}
