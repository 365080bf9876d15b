// Whatever a player can get has a use, and whatever he is asked for can be got: over all design tables and the practice game's rules.
#include <gtest/gtest.h>

#include <memory>
#include <regex>

#include "core/clock.h"
#include "core/json.h"
#include "practice/game.h"
#include "practice/rules/tables.h"
#include "practice/world/bag.h"
#include "tables/goods.h"

using namespace Goods;
using Practice::rows;

namespace {

// These have a use that no table or rule names.
constexpr std::string_view kUsedElsewhere =
    " I2601013 I2601014 I2601015"                  // strengthening takes the one of the level aimed at
    " I3000001 I3001001 I3002001 I3004001"         // maps are dug with in a window of their own, and the dice is thrown in one
    " I4601001"
    " I5600082 I5600083 I5600084"                  // the leviathan eats them, with whatever else one gives it
    " I3804011 I3804012 I4203002 ";       // the picture of what a purchase gives at once

// Attributes that requests take, and those that anything earns.
struct Points {
    std::set<std::string> paid, earned;
};

void readPoints(const Value& value, Points& points) {
    const auto note = [](const std::string& text, std::set<std::string>& names) {
        static const std::regex kName("attr_\\w+");
        for (std::sregex_iterator at(text.begin(), text.end(), kName), end; at != end; ++at) names.insert(at->str());
    };
    const std::string verb = value.isList() ? value[1].str() : "";
    if (verb == "pay") note(toJson(value[2]), points.paid);
    if (verb == "raise" || verb == "give")
        for (const auto& [name, amount] : value[2].fields()) note(std::string(name.text()), points.earned);
    if (verb == "add" || verb == "set") note(value[2].str(), points.earned);
    for (const Value& item : value.items()) readPoints(item, points);
    for (const auto& [name, field] : value.fields()) readPoints(field, points);
}

// Uses one item after the other in the practice game, and sees whether it goes for nothing.
class User {
public:
    User() { game_.enter(Practice::Game::kVeteranId); }

    bool gainsBy(const std::string& id) {
        constexpr int kTreasure = 52;              // the type of what is activated by a request of its own
        line_->frames = 0;
        Practice::Call call(game_, line_);
        call.request = {{"strValue", id}, {"strValue2", "0"}};
        call.start([&] {
            game_.state()["items"].push({{"id", id}, {"realId", id}, {"count", 1}, {"currentIndexX", 1}, {"currentIndexY", 99}});
            if (Practice::itemRow(id)["type"] == kTreasure) call.perform("2168");
            else call.perform("use", {{"realId", id}, {"count", 1}});
        });
        return keeps(id) || line_->frames > 1;     // the first tells that it is gone
    }

    // Something is missing for its use, or it would do nothing.
    bool keeps(const std::string& id) {
        for (const Value& item : game_.state()["items"].items())
            if (item["realId"] == id) return true;
        return false;
    }

    // All that he has and is.
    std::string condition() {
        std::string all;
        for (const auto& [part, value] : game_.state().fields())
            if (part.text() != "lastId") all += toJson(value);
        return all;
    }

private:
    struct Line : Connection {
        void send(std::string) override { ++frames; }
        void close() override {}
        int frames = 0;
    };
    Practice::Game game_{Practice::Rulebook::ofTheFiles()};
    std::shared_ptr<Line> line_ = std::make_shared<Line>();
};

}  // namespace

TEST(Goods, WhateverAPlayerCanGetHasAUse) {
    Clock::setManual(1000, 1700000000);
    constexpr int kCurrency = 31;                  // a type
    const Flow goods = all();
    User user;
    for (const auto& [id, where] : goods.given) {
        const Value item = Practice::itemRow(id);
        const std::string text = item["desc"][1].str();
        const bool promises = text.starts_with("使用后") || text.starts_with("打开后");
        if (item["type"] == kCurrency || isAmong(kUsedElsewhere, id)) continue;
        if (item["canUse"] == 1)
            EXPECT_TRUE(goods.taken.contains(id) || user.gainsBy(id)) << id << " " << text << ": its use brings nothing; " << where;
        else EXPECT_TRUE(goods.taken.contains(id) && !promises) << id << " " << text << ": nothing takes it; " << where;
    }
    Clock::setReal();
}

// What lasts isn't used up a second time: it stays in the bag. Potions and scrolls are for everybody to waste.
TEST(Goods, NothingIsUsedUpForNothing) {
    Clock::setManual(1000, 1700000000);
    constexpr int kPotion = 21, kScroll = 22;
    User user;
    for (const Value& item : rows("GameItems").items()) {
        const std::string id = item["id"].str();
        if (item["canUse"] != 1 || item["openType"] || item["type"] == kPotion || item["type"] == kScroll) continue;
        user.gainsBy(id);
        const bool isKept = user.keeps(id);
        const std::string before = isKept ? "" : user.condition();
        if (!isKept) user.gainsBy(id);
        EXPECT_TRUE(isKept || user.keeps(id) || user.condition() != before) << id << " " << item["desc"][1].str();
    }
    Clock::setReal();
}

// Whoever is asked for something can get it: from a shop, a fight, a recipe or an event.
TEST(Goods, WhateverASystemAsksForCanBeGot) {
    constexpr int kCurrency = 31, kRune = 80;
    // What a rule works out: fodder, marks of tasks, souls of beasts and of demons, the prize for all swords, an element's title
    constexpr std::string_view kWorkedOut =
        " I3401001 I5720001 I5720002 I5720003 I5720004 I7601001 I7601002 I7601004 I4510002 I5225006 I2901042 ";
    // No request takes them: formations, the curse weapon, reincarnation, and constants that no window reads
    constexpr std::string_view kNeverAskedFor =
        " I5231001 I5232001 I5233001 I5234001 I5235001 I5290028 I8120001 I8120002 I3400001 I4401001 I5600050 ";
    constexpr std::string_view kOfCampaigns = " I2204000001 ";        // a key for some days, which an operator may hand out
    const Flow goods = all();
    for (const std::string& id : goods.taken) {
        const bool isShownOnly = Practice::itemRow(id)["type"] == kRune && id.starts_with("I804");       // an atlas of runes
        if (isAmong(kWorkedOut, id) || isAmong(kNeverAskedFor, id) || isAmong(kOfCampaigns, id) || isShownOnly ||
            Practice::table("GameZhenBao").has(id))
            continue;
        if (goods.given.contains(id) || Practice::table("GameComposite").has(id) || Practice::itemRow(id)["type"] == kCurrency) continue;
        ADD_FAILURE() << "nothing gives " << id << " " << Practice::itemRow(id)["name"][1].str();
    }
}

// The same holds for what is counted in points: experience of a kind, soul stones. The veteran has some from the start.
TEST(Goods, WhoeverPaysWithPointsCanEarnThem) {
    Points points;
    const Practice::Rulebook& book = Practice::Rulebook::ofTheFiles();
    for (const std::string& name : book.names())
        for (const Practice::Rule& rule : book.named(name)) readPoints(rule.steps, points);
    const Flow goods = all();
    for (const auto& [id, purse] : book.start["purse"].fields()) {
        const std::string name = purse["from"] ? purse["from"][1].str() : purse.str();
        if (goods.given.contains(std::string(id.text()))) points.earned.insert(name);
        if (name.starts_with("attr_")) points.paid.insert(name);       // shops ask for each of them
    }
    for (const auto& [effect, name] : book.start["usable"]["purses"].fields())
        for (const auto& [id, where] : goods.given)
            if (Practice::itemRow(id)["useMPId"][1] == effect.text()) points.earned.insert(name.str());
    for (const std::string& name : points.paid) EXPECT_TRUE(points.earned.contains(name)) << name;
}
