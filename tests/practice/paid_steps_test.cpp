// Whoever pays for a step of growth gets something for it, at each place and level.
#include <cstdlib>
#include <regex>
#include <set>

#include "client_test.h"
#include "core/format.h"
#include "practice/game.h"
#include "practice/rules/expression.h"
#include "practice/rules/reads.h"
#include "practice/rules/tables.h"
#include "practice/world/growth.h"
#include "rule_text.h"

using Practice::Call;
using Practice::Game;
using Practice::Rulebook;

namespace {

// The places for which a request raises something: the first and the last number in its field, and what else it names. A request
// that isn't here names none.
struct Places {
    std::string request, field;
    int first, last;
    Value with = {};
};
const Places kPlaces[]{
    {"350", "intValue", 16, 20},
    {"1244", "index", 0, 11},
    {"1249", "intValue", 0, 11, {{"strValue", "I2700001"}}},
    {"1258", "intValue", 0, 2},
    {"1260", "currentIndexY", 0, 11},
    {"1276", "intValue", 0, 2},
    {"1280", "intValue", 0, 11},
    {"1280", "intValue", 0, 6, {{"intValue2", 12}}},           // where ascension gear is worn
    {"1281", "intValue", 0, 9},
    {"2133", "index", 0, 9},
    {"2152", "intValue", 0, 7},                    // where cards are worn
    {"2231", "intValue", 0, 11, {{"intValue2", 1}}},
    {"2231", "intValue", 19, 28, {{"intValue2", 2}}},
    {"2231", "intValue", 29, 38, {{"intValue2", 3}}},
    {"2236", "intValue", 0, 9, {{"intValue2", 1}}},
    {"2236", "intValue", 0, 14, {{"intValue2", 2}}},
    {"2236", "intValue", 0, 11, {{"intValue2", 3}}},
    {"2236", "intValue", 0, 9, {{"intValue2", 4}}},
    {"2236", "intValue", 0, 9, {{"intValue2", 5}}},
    {"3093", "intValue2", 0, 3},
    {"3093", "intValue2", 0, 3, {{"intValue", 1}}},
    {"3101", "intValue", 1, 4},
    {"3102", "intValue", 1, 4},
    {"3106", "index", 0, 11, {{"type", 31}}},
    {"3106", "index", 0, 11, {{"type", 34}}},
    {"3111", "intValue", 1, 4},
    {"3202", "intValue", 1, 6},
    {"3225", "intValue", 0, 11, {{"strValue", "I5910001"}}},
    {"3335", "intValue", 1, 9},
    {"3336", "intValue", 1, 9},
    {"3371", "index", 50, 55},
    {"3373", "intValue", 1, 5},
    {"3391", "intValue", 50, 50},                  // so many draws at once
    {"3431", "intValue", 1, 9},
};

std::vector<Value> bodiesOf(const std::string& request) {
    std::vector<Value> bodies;
    for (const Places& places : kPlaces)
        for (int place = places.first; request == places.request && place <= places.last; ++place) {
            bodies.push_back(places.with ? places.with.copy() : Value(Record{}));
            bodies.back().set(places.field, place);
        }
    return bodies.empty() ? std::vector<Value>{Record{}} : bodies;
}

// The levels that raise attributes: all that "gives" reads.
std::set<std::string> levelsThatGive() {
    const std::set<std::string> conditions{"gear", "net_level", "player.cloak"};
    std::set<std::string> all;
    for (const Value& entry : Rulebook::ofTheFiles().gives.items())
        for (const std::string& place : Practice::placesReadBy(entry))
            if (!conditions.contains(place)) all.insert(place);
    return all;
}

// The veteran without a client. He has none of these levels yet, and enough for every price that the steps name.
class Payer {
public:
    Payer(const std::set<std::string>& levels, const std::string& steps) : levels_(levels), currencies_(attributesIn(steps)) {
        constexpr double kPlenty = 1e12;
        game_.hurried = true;
        game_.enter(Game::kVeteranId);
        for (const std::string& place : levels_) currencies_.erase(place);
        currencies_.insert("attr_money");          // for which he gets all items
        const Value purse = game_.state()["purse"], money = Record{{"from", List{"attr_money"}}};
        for (const auto& item : Practice::table("GameItems").fields()) purse.set(item.key, money);
        for (const std::string& name : currencies_) run(R"(["set", "%s", %d])", {name, kPlenty});
        for (const std::string& place : levels_) run(R"(["empty", ["%s"]])", {place});
        // What can only be raised once it is there.
        run(R"~(["set", "pre2.runePanelOpen", 1], ["set", "player.shenqiJH", "1,1,1,1,1"],
               ["set", "pre.gemMap", [{"for": "place in range(0, 11)", "index": "${place}", "list": ["", "", "", "", ""]}]],
               ["set", "attr_XuanBingLv", 1], ["set", "attr_XueYuLv", 1], ["set", "attr_LingBaoLv", 1])~");
    }

    // Whether the request is granted, and has cost something.
    bool pays(const std::string& request, const Value& body) {
        Call call(game_);
        call.id = std::atoi(request.c_str());
        call.request = body;
        const double before = wealth();
        bool isGranted = false;
        call.start([&] {
            call.perform(request);
            isGranted = true;
        });
        call.start([&] { Practice::settleGrowth(call); });
        return isGranted && wealth() < before;
    }

    Value gains() { return game_.state()["gives"]; }           // a new record whenever they change
    Value reached() {
        Value all = List{};
        for (const std::string& place : levels_) all.push(at(place).copy());
        return all;
    }

private:
    static std::set<std::string> attributesIn(const std::string& steps) {
        static const std::regex name(R"(["']((?:attr|net)_\w+)["'])");
        return findAll(steps, name);
    }
    void run(const char* steps, std::initializer_list<Value> values = {}) {
        Call call(game_);
        call.start([&] { call.run(parseJson("[" + formatText(steps, values) + "]")); });
    }
    Value at(const std::string& place) { return Call(game_).evaluate(Practice::readExpression(place)); }
    double wealth() {
        double sum = 0;
        for (const std::string& name : currencies_) sum += at(name).num();
        return sum;
    }

    Game game_{Rulebook::ofTheFiles()};
    std::set<std::string> levels_, currencies_;
};

// Pays until nothing more is granted, and answers how many steps that were.
int climb(Payer& payer, const std::string& request, const Value& body) {
    constexpr int kLongestBar = 10;                // in payments; the wing's is longer, and draws have no end
    int steps = 0;
    Value before = payer.reached(), gave = payer.gains();
    for (int idle = 0; idle < kLongestBar && payer.pays(request, body); ++idle) {
        const Value now = payer.reached(), gives = payer.gains();
        if (now.same(before)) continue;
        if (gives.same(gave)) {
            ADD_FAILURE() << request << " takes its price and gives nothing for " << toJson(body);
            break;
        }
        ++steps;
        idle = 0;
        before = now;
        gave = gives;
    }
    return steps;
}

}  // namespace

TEST_F(ClientTest, NoStepIsPaidForNothing) {
    const std::set<std::string> holes{"1255", "3227"};         // give nothing until a gem is set
    static const std::regex written(R"~(\["(?:add|set|append)","([\w.]+))~");
    const std::set<std::string> known = levelsThatGive();
    int steps = 0;
    for (const std::string& request : Rulebook::ofTheFiles().names()) {
        const std::string text = std::isdigit(request[0]) ? stepsOf(request) : "";
        if (text.find("[\"pay\"") == std::string::npos || holes.contains(request)) continue;
        std::set<std::string> raised = findAll(text, written);
        std::erase_if(raised, [&](const std::string& place) { return !known.contains(place); });
        if (raised.empty()) continue;
        Payer payer(raised, text);
        for (const Value& body : bodiesOf(request)) steps += climb(payer, request, body);
    }
    EXPECT_GT(steps, 4000);
}
