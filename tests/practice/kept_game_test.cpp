// What the practice game still knows at the next start.
#include "practice/kept_game.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <set>

#include "app/MsgProtocol.h"
#include "app/const/attributes.h"
#include "core/clock.h"
#include "core/json.h"
#include "core/report.h"
#include "engine/files.h"
#include "practice/game.h"
#include "practice/server.h"
#include "practice/world/attributes.h"

using namespace Practice;

namespace {

// From a start of the client to its end.
struct Session {
    // Declared before "kept", which is built on it: members are destroyed in reverse order, so the
    // game is still there when "kept" ends.
    Game game{Rulebook::ofTheFiles()};
    KeptGame kept;
    explicit Session(const std::string& file) : kept(game, file) {}
};

// Each test starts with a file that holds one character of the player's own, "r1" at level 12,
// left by a session that has ended.
class Kept : public testing::Test {
protected:
    Kept() : folder(testing::TempDir() + "kept_game/"), file(folder + "practice.json") {
        // A run that was broken off may have left its folder behind.
        std::filesystem::remove_all(folder);
        std::filesystem::create_directories(folder);
        // Time stands still from here on, unless a test steps it.
        Clock::setManual(Clock::now(), 1'700'640'000);
        // Ends with this constructor, and its end is what writes the file; the level set below
        // gets there without any further call.
        Session first(file);
        first.game.create("青竹", 1);
        first.game.enter("r1");
        first.game.state()["player"].set("lv", 12);
    }
    ~Kept() override {
        // The clock is shared by the whole process, so later tests would otherwise stay at the
        // manual time.
        Clock::setReal();
        std::filesystem::remove_all(folder);
    }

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

// Who comes back is as strong as he was, but for what has ended while he was away.
class ComingBack : public Kept, public testing::WithParamInterface<const char*> {
protected:
    // A start of the client, in which he does these steps. Answers his attributes at its end, one a line, without the times among
    // them.
    std::string play(std::string_view steps = "[]") {
        // A new server for each call, so two calls are two starts of the client with only the file
        // between them.
        PracticeServer server;
        server.keepIn(file);
        const auto ask = [&](int id, const std::string& payload = "") {
            server.play({.id = id, .payload = payload}, [](const ByteArray&) {});
        };
        ask(C_2_IdMsg, rules.codec().encode(MsgProtocol::msgReq(C_2_IdMsg), {{"strValue", GetParam()}}));
        server.run(steps);
        // Must follow the steps, or the attributes would lack what these have just given.
        ask(C_41_NULL);                            // growth is settled after each request
        std::string all;
        constexpr int kKeys = 1000;                // more than there are
        for (int key = 0; key < kKeys; ++key) {
            const std::string name(Const::attributeName(key));
            // Keys without a name are gaps in the numbering. The rest come in the order of their
            // keys, so two answers can be compared as plain text.
            if (name.empty() || name.starts_with("attr_Vip") || name.ends_with("_time")) continue;
            all += name + " " + attribute(server.state(), name).str() + "\n";
        }
        return all;
    }

    Rulebook rules = Rulebook::ofTheFiles();
};

TEST_P(ComingBack, ChangesNoAttributeButForWhatHasEnded) {
    constexpr double kMonth = 31 * 86400;
    // Only leaves a file behind; its answer isn't used, as it may still hold what ends within the
    // month.
    play();
    Clock::step(kMonth);                           // the veteran's looks on trial end
    const std::string usual = play();
    const std::string withCards = play(R"([["for", "card in [1, 2, 3]", [["do", "extend privilege card", {"card": "${card}"}]]]])");
    // Shows that the cards do raise something; otherwise the comparisons below would prove
    // nothing.
    EXPECT_NE(withCards, usual);
    // Coming back must neither lose what the cards give nor add it a second time.
    EXPECT_EQ(play(), withCards);
    Clock::step(kMonth);
    EXPECT_EQ(play(), usual);
    // Once more, since the start before this one took the ended cards away, and that must have
    // been kept too.
    EXPECT_EQ(play(), usual);
}
INSTANTIATE_TEST_SUITE_P(Characters, ComingBack, testing::Values("r1", Game::kVeteranId));

TEST_F(Kept, WhatTheRulesHaveGotSinceThenIsAdded) {
    Value memory = parseJson(*Files::read(file));
    // Lists count from 1, so this is the first character. Without these parts the file looks like
    // one written before the rules had them.
    memory["created"][1].remove("forge");
    memory["created"][1]["tasks"].remove("skills");
    Files::replaceFile(file, toJson(memory));
    Session next(file);
    next.game.enter("r1");
    EXPECT_TRUE(next.game.state()["forge"].isRecord());
    EXPECT_FALSE(next.game.state()["tasks"]["skills"].empty());
    // What is added must not replace what was kept.
    EXPECT_EQ(next.game.state()["player"]["lv"], 12);
}

TEST_F(Kept, PillsThatLayInOneHeapLieOneByOne) {
    Value memory = parseJson(*Files::read(file));
    // Five pieces in one slot. The experience belongs to each piece and isn't divided among them.
    const Record heap{{"id", "I5500002"},      {"realId", "heap"},   {"count", 5},
                      {"currentExp", "30000"}, {"currentIndexX", 1}, {"currentIndexY", 40}};
    memory["created"][1]["items"].push(heap);
    Files::replaceFile(file, toJson(memory));
    Session next(file);
    next.game.enter("r1");
    // Sets, so that two pieces with the same id or slot would count as one and miss the 5 expected
    // below.
    std::set<std::string> pieces, slots;
    for (const Value& item : next.game.state()["items"].items()) {
        if (item["id"] != "I5500002") continue;
        EXPECT_EQ(item["count"], 1);
        EXPECT_EQ(item["currentExp"], "30000");
        pieces.insert(item["realId"].str());
        slots.insert(item["currentIndexY"].str());
    }
    EXPECT_EQ(pieces.size(), 5u);
    EXPECT_EQ(slots.size(), 5u);
}

TEST_F(Kept, ADamagedFileIsPutAside) {
    // Half of a JSON record never closes its braces, so it can't be parsed.
    const std::string whole = *Files::read(file), half = whole.substr(0, whole.size() / 2);
    Files::replaceFile(file, half);
    std::string told;
    ErrorHandler before = setErrorHandler([&](const std::string& text) { told += text; });
    std::string news;
    {
        // The block ends this session, and so writes the new game, before the last line opens the
        // file again.
        Session next(file);
        news = next.kept.takeNews();
        EXPECT_FALSE(next.game.enter("r1"));
    }
    // The handler above refers to "told", which is gone after this test, so the former one has to
    // come back.
    setErrorHandler(before);
    EXPECT_NE(told, "");
    const size_t name = news.find("practice-");
    ASSERT_NE(name, std::string::npos) << news;
    // Cuts the file's name out of the news, where 5 is the length of ".json": "practice-7.json"
    // gives 15 characters. The damaged text must be there unchanged.
    EXPECT_EQ(Files::read(folder + news.substr(name, news.find(".json") + 5 - name)), half);
    EXPECT_EQ(Session(file).kept.takeNews(), "") << "the new game is sound";
}

TEST_F(Kept, ASecondClientDeletesNothing) {
    Session first(file);
    {
        // Opened while the first still runs. It is told so, and the character it creates must not
        // reach the file.
        Session second(file);
        EXPECT_NE(second.kept.takeNews(), "");
        second.game.create("墨白", 2);
    }
    first.game.create("清风", 1);
    // Writes while the session is still open, so the file can be read before its end.
    first.kept.look();
    const Value kept = parseJson(*Files::read(file));
    ASSERT_EQ(kept["created"].size(), 2u);
    EXPECT_EQ(kept["created"][2]["player"]["name"], "yy_s2.清风");
}

TEST_F(Kept, WhoseGameCannotBeKeptIsToldOnce) {
    Session next(file);
    std::filesystem::remove_all(folder);
    // Without its last slash the folder's name becomes that of a plain file, so the folder can't
    // be made again and writing fails.
    Files::replaceFile(folder.substr(0, folder.size() - 1), "in the way of the folder");
    ErrorHandler before = setErrorHandler([](const std::string&) {});
    next.game.create("清风", 1);
    next.kept.look();
    EXPECT_NE(next.kept.takeNews(), "");
    // Taking the news empties it.
    EXPECT_EQ(next.kept.takeNews(), "");
    // The session writes once more when it ends, after the handler is restored, so the folder has
    // to be back by then.
    std::filesystem::remove(folder.substr(0, folder.size() - 1));
    std::filesystem::create_directories(folder);
    next.game.create("墨白", 1);
    setErrorHandler(before);
}
