// The language of res/practice: what it computes, keeps and refuses, and what it finds misspelt.
#include <gtest/gtest.h>

#include <set>

#include "core/clock.h"
#include "core/json.h"
#include "core/report.h"
#include "engine/files.h"
#include "practice/game.h"
#include "practice/rules/expression.h"
#include "practice/rules/tables.h"
#include "practice/world/bag.h"

using namespace Practice;

namespace {

// The files of the way into the game and of the bag, and these.
Rulebook bookWith(const std::string& files) {
    std::string error;
    Value all = parseJson(files, &error);
    EXPECT_EQ(error, "") << files;
    // The snippets may leave "about" out, since each system gets one here. The setting goes
    // through to `all`, from which the book is made.
    for (const auto& [system, file] : all.fields()) file.set("about", "A test.");
    // These come after the loop, so the real files keep their own "about". A snippet must not call
    // its system by one of these four names, because the real file would take its place.
    for (std::string system : {"login", "world", "bag", "combat"})
        all.set(system, parseJson(*Files::read("res/practice/" + system + ".json")));
    return Rulebook(all);
}

// Takes what is sent, as "308 353 1244:-1".
struct Line : Connection {
    void send(std::string bytes) override {
        // The result is written only when it isn't 0, so a plain reply 308 followed by a refused
        // 1244 reads "308 1244:-1".
        MsgFrame frame = MsgFrame::read(ByteArray(std::move(bytes)));
        ids += (ids.empty() ? "" : " ") + std::to_string(frame.id) + (frame.result ? ":" + std::to_string(frame.result) : "");
        // A negative result means that the payload is an error and not the reply's own type.
        // Bodies are kept by id, so of two messages 308 in one run only the last can be looked at.
        bodies[frame.id] = Rulebook::ofTheFiles().codec().decode(
            frame.result < 0 ? "msg.ErrorMsg" : MsgProtocol::msgResp(frame.id), frame.payload);
    }
    void close() override {}
    std::string ids;
    std::map<int, Value> bodies;
};

// A game on a clock that stands still, driven without a network. All that is reported gathers in
// `reported`, and the destructor expects it to be empty. A test that provokes a report must
// therefore take it out with std::exchange.
class Rules : public testing::Test {
protected:
    Rules() : before_(setErrorHandler([this](const std::string& text) { reported += text; })) { Clock::setManual(1000, 1700000000); }
    ~Rules() override {
        // The clock and the error handler are shared by the whole program, so both are given back
        // before the next test starts.
        Clock::setReal();
        setErrorHandler(before_);
        EXPECT_EQ(reported, "");
    }

    void load(const std::string& files) {
        // `game` is null until here, so a test calls load before run or value. A book with
        // problems fails the test, which keeps a misspelt snippet from passing as a rule that does
        // nothing.
        game = std::make_unique<Game>(bookWith(files));
        EXPECT_EQ(game->rules.problems, std::vector<std::string>());
    }
    // As the steps of a request 1244.
    std::string run(const std::string& steps, const Value& request = {}) {
        *line = {};
        // The line has just been emptied, so the ids that come back belong to this run alone.
        Call call(*game, line);
        // A refusal is answered under this id, which is why the tests below expect "1244:-1".
        call.id = C_1244_EquipIntensifyReq;
        call.request = request;
        // The steps run inside start, which turns a refusal among them into the failed reply. The
        // steps after the refused one are left out.
        call.start([&] { call.run(parseJson(steps)); });
        return line->ids;
    }
    // The result is put into a list before it becomes text. That is where the outer brackets of
    // all expected values come from: 11 reads "[11]".
    std::string value(const std::string& expression) { return toJson(List{Call(*game).evaluate(readExpression(expression))}); }

    std::unique_ptr<Game> game;
    std::shared_ptr<Line> line = std::make_shared<Line>();
    std::string reported;

private:
    // Declared last on purpose: members are made in this order, so `reported` and `line` exist
    // before the handler that writes to `reported` is set.
    ErrorHandler before_;
};

}  // namespace

TEST_F(Rules, Expressions) {
    load(R"({"t": {"start": {"t": {"list": [{"a": 1, "b": 2}, {"a": 1, "b": 3, "c": "x"}], "by": {"7": 70}}}}})");
    // Minus works from the left: 10 - 4 - 3 is 6 - 3 = 3. Dividing by zero gives 0, so floor(7 /
    // 2) + 7 % 2 + 1 / 0 is 3 + 1 + 0 = 4. What isn't there equals 0 and gives way to the right
    // side of ||. The number 3 + 4 finds the key "7", and 70 equals '70'. Lists count from 1,
    // range includes its end, and a slice stops where the list does: five from the seventh of nine
    // leaves 7, 8 and 9.
    for (const auto& [expression, expected] : std::vector<std::pair<std::string, std::string>>{
             {"1 + 2 * 3 - -4", "[11]"},
             {"10 - 4 - 3", "[3]"},
             {"floor(7 / 2) + 7 % 2 + 1 / 0", "[4]"},
             {"1 < 2 && !(2 <= 1) ? 'yes' : 'no'", R"(["yes"])"},
             {"t.by[8] || 5", "[5]"},
             {"t.by[3 + 4] == '70'", "[true]"},
             {"t.by[8] == 0", "[true]"},
             {"t.list[a=1, b=3].c", R"(["x"])"},
             {"t.list[1 == 1 ? 2 : 1].b", "[3]"},
             {"Strengthens[1].needMoney", "[2000]"},
             {"GameRuMo[type=1, lv=0].tupoCount", "[8888]"},
             {"attr_money + net_level", "[100001]"},
             {"join(slice(range(1, 9), 7, 5), '-')", R"(["7-8-9"])"},
             {"sorted(t.list, '-b')[1].b", "[3]"},
             {"has(split('a;b', ';'), 'b')", "[true]"}})
        EXPECT_EQ(value(expression), expected) << expression;
}

TEST_F(Rules, GoodsAreReadInTheFormsOfTheTables) {
    // All five spellings mean two of A and one of B. A missing count is 1, a count may be text,
    // and a count of 0 drops the entry, as C shows. In the fourth, "A,1" and the later "A" add up
    // to 2 and keep the place of the first.
    for (const char* goods : {R"("A,2;B")", R"([["A", 2], ["B"]])", R"({"A": "2", "B": 1, "C": 0})", R"(["A,1", "B,1", "A"])",
                              R"([["e_AddItem", ["A", "2"]], {"id": "B", "count": 1}])"}) {
        std::string read;
        for (const Good& good : readGoods(parseJson(goods))) read += good.id + numberText(good.count);
        EXPECT_EQ(read, "A2B1") << goods;
    }
}

TEST_F(Rules, PlacesAreMadeChangedAndRemoved) {
    load(R"({"t": {"start": {"t": {}}}})");
    // Place 4 comes up twice, so its lv is 1 + 1 = 2 and its count 2 + 2 = 4, while place 5 is
    // made once. `entry` names the place itself and not a copy, so `seen` shows in t.levels.
    // Removing from t.none, which isn't there, neither fails nor makes it. The raw string needs
    // its own delimiter because the steps contain a bracket followed by a quote.
    run(R"j([["for", "n in [4, 5, 4]", [["add", "t.levels[place=n].lv", 1], ["add", "t.counts[n]", 2]]],
            ["let", "entry", "${t.levels[place=4]}"], ["append", "t.levels", {"place": 6}], ["set", "entry.seen", true],
            ["remove", "t.levels[place=5]"], ["remove", "t.none[a=1]"],
            ["set", "t.odd", [{"for": "n in range(1, 4)", "if": "n % 2", "is": "n${n}"}]]])j");
    EXPECT_EQ(value("t"), R"([{"levels":[{"place":4,"lv":2,"seen":true},{"place":6}],"counts":{"4":4,"5":2},"odd":["n1","n3"]}])");

    // Rows of the tables can be read under a name but not written through it.
    run(R"([["let", "row", "${Strengthens[1]}"], ["set", "row.needMoney", 1]])");
    // std::exchange hands over the report and empties it, or the destructor would fail the test.
    EXPECT_NE(std::exchange(reported, "").find("can't be changed"), std::string::npos);
    value("Strengthens[1].needMony");
    EXPECT_NE(std::exchange(reported, "").find("needMony"), std::string::npos);
}

TEST_F(Rules, PayingTakesAllOrRefusesWithTheRealError) {
    load("{}");
    // Together these are 7000, so the 7001 of I3100003 asked for next are one too many. The one
    // I2600001 in the same price stays too: 30 are still held further down.
    run(R"([["set", "player.gold", 5000], ["set", "player.giveGold", 2000]])");
    EXPECT_EQ(run(R"([["pay", {"I2600001": 1, "I3100003": 7001}], [5]])"), "15 1244:-1");
    EXPECT_EQ(line->bodies[15]["id"], "e_13001");
    // 20 of any kind and 11 that must be unbound make 31, one more than the 30 held. The refusal
    // carries the error named in the step, and the money of the same price isn't taken.
    EXPECT_EQ(run(R"([["pay", {"money": 1, "I2600001": 20, "_I2600001": 11}, "e_01002"], [5]])"), "1244:-1");
    EXPECT_EQ(line->bodies[1244]["errorNum"], 2);
    EXPECT_EQ(value("[held('I2600001'), attr_money]"), "[[30,100000]]");

    // 30 + 5 - 32 leaves 3 things. Of the 5500, 2000 come from giveGold and the other 3500 from
    // gold, which leaves 1500.
    EXPECT_EQ(run(R"([["give", "I2600001,5"], ["pay", {"I2600001": 32, "I3100003": 5500}], [1244]])"), "308 353 308 1244");
    EXPECT_EQ(value("[held('I2600001'), player.gold, player.giveGold]"), "[[3,1500,0]]") << "bound diamonds go first";

    // The underscore marks unbound things. The 3 left over and these 7 make 10 unbound, and the 4
    // bound ones pay the whole price.
    run(R"([["give", "_I2600001,7;I2600001,4"], ["pay", "I2600001,4"]])");
    EXPECT_EQ(value("items[id='I2600001', isBinded=0].count"), "[10]") << "bound ones go first";
    EXPECT_EQ(run(R"([["pay", "I2600001,11", "e_item_short", 1]])"), "15 1244:-1") << "only unbound ones";
}

TEST_F(Rules, GiftsJoinTheirStackAndNeverOverfillTheBag) {
    // This rule answers with 5 only when exactly two things find no place, so the 5 below proves
    // how many were left over.
    load(R"({"a": {"rules": {"on overflow": [["if", "size(arg) == 2", [[5]]]]}}})");
    // The 5 unbound ones join the stack of 30 and make 35, which is a change. The two E3001003
    // don't stack and are two additions. The 4 comes back as the source.
    run(R"([["give", "_I2600001,5;E3001003,2", 4]])");
    Value change = line->bodies[308];
    EXPECT_EQ(change["source"], 4);
    EXPECT_EQ(change["changeList"][1]["count"], 35);
    EXPECT_EQ(change["addList"].size(), 2u);
    // The bag takes as many as it has room for, and the last two go to the overflow event.
    EXPECT_EQ(run(R"([["give", ["E3001003", "${room + 2}"]]])"), "308 5");
    EXPECT_EQ(value("room"), "[0]");
}

TEST_F(Rules, SystemsShareRequestsAndEvents) {
    load(R"({"a": {"rules": {"r": [[5]], "on login": [[5]], "1244 strengthen a place": [[48]]}},
             "b": {"rules": {"r if arg == 1": [[7]], "on login if player.lv > 1": [[7]], "on login": [["later", 2, [[48]]], [453]]}}})");
    // For 1 the condition holds and that form wins over the plain one of the other system. For 2
    // the plain form runs.
    EXPECT_EQ(run(R"([["do", "r", 1], ["do", "r", 2]])"), "7 5");
    // The words after the number are no part of the rule's name.
    EXPECT_EQ(run(R"([["do", "1244"]])"), "48");
    // Unlike a rule, an event runs in both systems. Within the second system its plain form is
    // taken, as the player's level is 1. What `later` puts off doesn't hold up the 453.
    EXPECT_EQ(run(R"([["emit", "login"]])"), "5 453");
    // After 1.5 seconds the 2 seconds aren't over, after 3 they are, and after 4.5 nothing comes a
    // second time. The ids add up, since the line isn't emptied in between.
    for (const char* sent : {"5 453", "5 453 48", "5 453 48"}) {
        Clock::step(1.5);
        game->runWhatIsDue(line);
        EXPECT_EQ(line->ids, sent);
    }
}

TEST_F(Rules, WhatARefusedRuleHasNamedIsForgotten) {
    load("{}");
    // The same call has to be asked after the refusal, so `run`, which makes its own, won't do.
    // There "player" must mean the record of the state again, and not the text "somebody".
    Call call(*game, line);
    call.start([&] { call.run(parseJson(R"([["let", "player", "somebody"], ["refuse"]])")); });
    EXPECT_TRUE(call.evaluate(readExpression("player")).isRecord());
}

TEST_F(Rules, ARuleMayPutItselfOffAgainAndAgain) {
    load(R"({"t": {"start": {"t": {"turns": 0}}, "rules": {"turn": [["add", "t.turns", 1], ["later", 0, [["do", "turn"]]]]}}})");
    run(R"([["do", "turn"]])");
    // A delay of 0 is due at the next round, not within the same one, or this would never end. The
    // first run and 99 rounds make 100 turns.
    for (int times = 0; times < 99; ++times) game->runWhatIsDue(line);
    EXPECT_EQ(value("t.turns"), "[100]");
}

TEST_F(Rules, TheMaterialsOfManySystemsLeaveRoomInTheBag) {
    Value files = Record{};
    std::vector<std::string> ids;
    // Ids are compared as text. The things wanted stack up to 999, so one slot can hold the 50
    // given of each.
    for (const Value& row : rows("GameItems").items())
        if (row["maxNum"] == 999 && row["id"].str() > "I4" && row["id"].str() < "I56" && ids.size() < 200) ids.push_back(row["id"].str());
    // The checks below use ids 140 to 149, so fewer would read past the end.
    ASSERT_GT(ids.size(), 150u);
    for (size_t at = 0; at < ids.size(); ++at) {
        // Ten things to a system: 140 to 149 belong to s14.
        std::string system = "s" + std::to_string(at / 10);
        if (!files[system]) files.set(system, {{"materials", Record{}}});
        files[system]["materials"].set(ids[at], 50);
    }
    load(toJson(files));
    game->enter(Game::kVeteranId);
    // Entering gives the veteran none of these materials. They come when their system is supplied,
    // and then only that system's ten.
    EXPECT_EQ(held(game->state(), ids[140]), 0);
    EXPECT_EQ(run(R"([["supply", "s14"]])"), "308");
    for (size_t at = 140; at < 150; ++at) EXPECT_EQ(held(game->state(), ids[at]), 50);
    EXPECT_EQ(value("room"), "[25]");
    std::set<int> slots;
    // insert answers false for a slot that is already taken, so two things in one slot of the bag
    // fail here.
    for (const Value& item : game->state()["items"].items())
        if (item["currentIndexX"] == 1) EXPECT_TRUE(slots.insert(item["currentIndexY"].i()).second);
    EXPECT_LT(*slots.rbegin(), 140);
}

TEST_F(Rules, WhatIsMisspeltIsFoundBeforeItRuns) {
    // Each row holds a part of a system "t" and some words that its problem must contain. The loop
    // that pays does so two levels down, through another rule and an "if". Rule 2 and the
    // veteran's lv clash with the real files that bookWith adds.
    for (const auto& [file, told] : std::vector<std::pair<std::string, std::string>>{
             {R"("rule": {})", "no such section"},
             {R"("rules": {"1244": [["if", "1", [["pai", "x"]]]]})", "t.json, rule 1244: there is no step \"pai\""},
             {R"("rules": {"1244": ["sight"]})", "is no step"},
             {R"("rules": {"1244": [["set", "attr_gold"]]})", "takes: place value"},
             {R"("rules": {"1244": {"intvalue": 1}})", "no field \"intvalue\""},
             {R"("rules": {"1244": [[308, {"addList": [{"for": "n in [1]", "cnt": "${n}"}]}]]})", "no field \"cnt\""},
             {R"("rules": {"1244": [["need", "req.indx"]]})", "no field \"indx\""},
             {R"("rules": {"1244": [["need", "1", "e_none"]]})", "no error e_none"},
             {R"("rules": {"1244": [["need", "1 +"]]})", "needs a name"},
             {R"("rules": {"1244": [["need", "Strengthen[1]"]]})", "\"Strengthen\""},
             {R"("rules": {"1244": [["need", "GlobalPars.bagMax"]]})", "no row \"bagMax\""},
             {R"("rules": {"1244": [["need", "GameZhenfaHdConst[key='non']"]]})", "no row with {\"key\":\"non\"}"},
             {R"("rules": {"1244": [["add", "attr_golt", 1]]})", "\"attr_golt\""},
             {R"("rules": {"1244": [["add", "req.index", 1]]})", "can't be changed"},
             {R"("start": {"t": {"lv": 0}}, "rules": {"1244": [["add", "t.level", 1]]})", "\"t.level\""},
             {R"("rules": {"1244": [["do", "nothing"]]})", "no rule"},
             {R"("rules": {"1244": [["for", "n in [1]", [["do", "r"]]]], "r": [["if", "1", [["pay", "I2600001"]]]]})", "a loop pays"},
             {R"("rules": {"99999": []})", "no request"},
             {R"("rules": {"on logon": []})", "no event"},
             {R"("rules": {"2": []})", "there is also"},
             {R"("veteran": {"player": {"lv": 5}})", "another file gives \"lv\""},
             {R"("veteran": {"pre": {"intensifyList": [{"lv": 1}]}})", "no field \"lv\""},
             {R"("veteran": {"attributes": {"attr_golt": 1}})", "no attribute"},
             {R"("materials": {"I0": 1})", "no item I0"}}) {
        std::vector<std::string> problems = bookWith("{\"t\": {" + file + "}}").problems;
        // Exactly one problem: the mistake is told once and nothing sound is blamed along with it.
        // It has to be an assertion, because the next line reads the first problem.
        ASSERT_EQ(problems.size(), 1u) << file;
        EXPECT_NE(problems[0].find(told), std::string::npos) << problems[0];
    }
}

TEST_F(Rules, TheExamplesOfTheManualAreSound) {
    std::string manual = *Files::read("res/practice/README.md");
    auto block = [&](size_t from) {
        // The 8 skips the opening fence with its line break, so the block starts at the JSON
        // itself.
        size_t start = manual.find("```json\n", from) + 8;
        return manual.substr(start, manual.find("```", start) - start);
    };
    std::string more = block(manual.find("## More examples"));
    // In this block the sections come first and the rules after the first empty line. Opening
    // "rules" there makes one system of it, and the three braces in the next line close the rules,
    // the system and the whole.
    more.insert(more.find("\n\n"), "\"rules\": {");
    load("{\"forge\": " + block(0) + ", \"more\": {" + more + "}}}");
    game->enter(Game::kVeteranId);
    EXPECT_EQ(run(R"([["do", "1244"]])", {{"index", 4}}), "308 1244");
    EXPECT_EQ(line->bodies[1244]["intValue"], 7);
    // The id of the letter is worked out when its step runs, after gmmail has put a letter into
    // the box. Reading it empties the box again.
    run(R"([["gm", "gmbuy;II2300001,2"], ["gm", "gmmail"], ["gm", "gmread;${mail.box[1].id}"]])");
    EXPECT_EQ(value("[held('I2300001'), mall.bought, mail.box]"), R"([[7,{"II2300001":2},[]]])");
}
