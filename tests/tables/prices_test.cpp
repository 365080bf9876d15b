// Prices, over all design tables and the practice game's rules: an offer is cheaper than the mall, and worth its price.
#include <gtest/gtest.h>

#include <cstdlib>

#include "app/util.h"
#include "core/json.h"
#include "practice/rules/tables.h"
#include "practice/world/bag.h"
#include "tables/goods.h"

using namespace Goods;
using Practice::readGoods;
using Practice::rows;

namespace {

constexpr int kMallTabs = 5, kDiamonds = 2;        // tabs 0 to 4

// What the mall asks for a piece, in diamonds, where it sells as many as one likes; or, before its discount, where it sells a few.
std::map<std::string, double> mallPrices(bool limited = false) {
    // emplace keeps the first price, so when an item stands in several matching rows, the earliest
    // one counts.
    std::map<std::string, double> prices;
    // The flag picks one of two separate halves of the mall: rows with a limit on purchases or
    // rows without. A limited row with an old price of 2000 and a current one of 1200 gives 2000,
    // an unlimited one gives 1200.
    for (const Value& row : rows("GameShop").items())
        if (row["type"].i() < kMallTabs && row["moneyType"] == kDiamonds && limited == (row["personLimitCount"] || row["lifeCount"]))
            prices.emplace(plainId(row["itemId"]), (limited && row["oldPrice"] ? row["oldPrice"] : row["currPrice"]).num());
    return prices;
}

// Brings tables of different shapes into one form, so that the tests needn't know where an offer
// came from. The text in where serves the failure messages, and one test searches it too.
struct Offer {
    std::string where;
    Value goods;                                   // one item and its count
    double price, oldPrice;                        // 0 where it names none
};

double numberIn(const Value& text) {               // "原价：2000"
    // Reading starts at the first digit and ends where the number ends, so words on either side do
    // no harm. A text without digits gives 0, which an Offer takes as no price named.
    size_t at = text.str().find_first_of("0123456789");
    return at == std::string::npos ? 0 : std::atof(text.str().c_str() + at);
}

// The order of this list matters to knownPrices(), where the first offer that prices an item wins.
std::vector<Offer> offers() {
    std::vector<Offer> all;
    // Each table brings its own reader, which returns goods, price and old price. The old price
    // goes through numberIn because it may be wrapped in words.
    auto add = [&](const char* table, auto read) {
        for (const Value& row : rows(table).items()) {
            auto [goods, price, oldPrice] = read(row);
            all.push_back({told(table, row), goods, price.num(), numberIn(oldPrice)});
        }
    };
    using Read = std::tuple<Value, Value, Value>;
    // Puts an id and a count from two columns into one value, the form in which the other tables
    // already hold their goods.
    auto pair = [](const Value& id, const Value& count) { return Value(List{id, count}); };
    for (const char* table : {"GameXsqgGift", "GameHfthGift", "GameWxhlgGift"})
        add(table, [](const Value& row) { return Read{row["buyId"], row["price"], row["shopPrice"]}; });
    add("GameFkms", [&](const Value& row) { return Read{pair(row["itemId"], row["itemCount"]), row["price"], row["oldPrice"]}; });
    add("GameSmshop", [&](const Value& row) { return Read{pair(row["itemId"], row["itemCount"]), {}, row["oldPrice"]}; });
    add("GameBuyShop", [&](const Value& row) { return Read{pair(row["itemId"], row["itemCount"]), row["price"], {}}; });
    add("GameRongYuActive", [](const Value& row) { return Read{row["item"], row["gold"], {}}; });
    // The rows share a column for their terms, but pid decides what stands where: the first kind
    // has only an old price, in third place, the second only a price, in first place, and the
    // third has both, in first and second place.
    for (const Value& row : rows("GameOpenSvrSubActive").items())
        if (const Value terms = row["completeConditionPar"]; row["pid"] == "kf_czjh1")
            all.push_back({told("GameOpenSvrSubActive", row), row["rewardPar"][1], 0, terms[3].num()});
        else if (row["pid"] == "kf_hdsztm") all.push_back({told("GameOpenSvrSubActive", row), row["rewardPar"][1], terms[1].num(), 0});
        else if (row["pid"] == "kf_xszk")
            all.push_back({told("GameOpenSvrSubActive", row), row["rewardPar"][1], row["completeConditionPar"][1].num(),
                           row["completeConditionPar"][2].num()});
    for (const auto& [page, content] : veteran()["operator"]["pages"].fields())
        for (const Value& row : content["rows"].items()) {
            auto price = readGoods(row["price"]);
            // Only one kind of goods for one sum in diamonds can be compared piece by piece. The
            // size is asked first, so price[0] exists when its id is read.
            if (price.size() != 1 || price[0].id != "I3100003" || readGoods(row["items"]).size() != 1) continue;
            const std::string terms = row["conditoDesc"].str();
            // The description isn't always a price. It counts as the old one if it begins with the
            // words for "original price" or names more than the offer costs: at a price of 500,
            // "1000" is an old price and "3" is not.
            const bool areThePrice = terms.starts_with("原价") || numberIn(terms) > price[0].count;
            all.push_back({"the operator's page " + std::string(page.text()) + ": " + toJson(row), row["items"], price[0].count,
                           areThePrice ? numberIn(terms) : 0});
        }
    return all;
}

// What a piece costs in the mall, by the old price or else the price of an offer, or by its recipe.
std::map<std::string, double> knownPrices() {
    // Since emplace never replaces an entry, the order of the steps is an order of trust: the
    // mall, then old prices, then the prices of offers, then recipes. Moving a step changes which
    // price wins.
    std::map<std::string, double> prices = mallPrices();
    // Prices are kept for one piece: 10 pieces with an old price of 2000 make 200 each. at(0)
    // throws if an offer holds no goods.
    for (const Offer& offer : offers())
        if (const Practice::Good good = readGoods(offer.goods).at(0); offer.oldPrice > 0)
            prices.emplace(plainId(good.id), offer.oldPrice / good.count);
    for (const Offer& offer : offers())
        if (const Practice::Good good = readGoods(offer.goods).at(0); offer.price > 0)
            prices.emplace(plainId(good.id), offer.price / good.count);
    // Only recipes with a single ingredient are used: 3 pieces at 20 each make a product of 60.
    // The table is read once from top to bottom, so a price made here can serve only the recipes
    // below it.
    for (const Value& recipe : rows("GameComposite").items()) {
        const std::vector<Practice::Good> parts = readGoods(recipe["item1"]);
        if (parts.size() == 1 && prices.contains(parts[0].id)) prices.emplace(recipe["id"].str(), prices[parts[0].id] * parts[0].count);
    }
    // These are assigned, not emplaced, and so override what was found before. If I3800009 costs
    // 1000, the two smaller ones cost 100 and 10.
    prices["I3800008"] = prices["I3800009"] / 10;  // 10万元宝, 100万元宝
    prices["I3802008"] = prices["I3800009"] / 100; // 金币袋
    // The diamond is the unit of all these prices; with this entry worthOf() can also value a
    // price that is paid in diamonds.
    prices["I3100003"] = 1;
    return prices;
}

// 0 when a piece has no price.
double worthOf(const Value& goods, const std::map<std::string, double>& prices) {
    double worth = 0;
    for (const Practice::Good& good : readGoods(goods)) {
        auto price = prices.find(plainId(good.id));
        // One unknown piece makes the whole sum 0, because the sum of the others would pass for
        // the full worth.
        if (price == prices.end()) return 0;
        worth += price->second * good.count;
    }
    return worth;
}

}  // namespace

TEST(Goods, AnOfferIsCheaperThanTheMallAndNamesItsPrice) {
    auto mall = mallPrices();
    // merge adds only items that are still missing, so an item sold both with and without a limit
    // keeps its unlimited price.
    mall.merge(mallPrices(true));
    for (const Offer& offer : offers()) {
        auto goods = readGoods(offer.goods);
        auto piece = mall.find(plainId(goods.at(0).id));
        if (piece == mall.end()) continue;
        const double price = piece->second * goods[0].count;
        // An offer that names no price has 0 here and passes. The old price, where there is one,
        // must match the mall exactly.
        EXPECT_LE(offer.price, price) << offer.where;
        if (offer.oldPrice > 0) EXPECT_EQ(offer.oldPrice, price) << offer.where;
        // The words mean "not for sale", which an item that the mall sells can't claim to be.
        EXPECT_EQ(offer.where.find("非卖品"), std::string::npos) << offer.where << " is in the mall";
    }
}

TEST(Goods, APackComparesItsPriceWithWhatItsContentsCost) {
    auto prices = knownPrices();
    prices.merge(mallPrices(true));
    for (const Value& pack : rows("GameItems").items()) {
        if (pack["useMPId"][1] != "M_ConsumeAddItem") continue;
        const Value terms = pack["useMPPar"];
        // The contents use other separators than readGoods expects: "A&2#B&1" becomes "A,2;B,1".
        std::string contents = terms[3][1].str();
        util::replaceAll(contents, "#", ";");
        util::replaceAll(contents, "&", ",");
        const std::vector<std::string> compared = util::split(terms[4][1].str(), "#");
        // The price is either a bare number, in diamonds, or an item and a count: "500" is 500,
        // and "X#3" is three times the price of X. at throws if that item has no known price.
        const double price = std::atof(compared.back().c_str()) * (compared.size() > 1 ? prices.at(compared[0]) : 1);
        // Contents without a known price are worth 0, so such a pack fails here unless its price
        // is 0 too.
        EXPECT_EQ(price, worthOf(contents, prices)) << toJson(pack);
    }
}

// The money would buy its price in diamonds; and a share or an old price that a page names is that of the mall.
TEST(Goods, AnEventsPackIsWorthItsPrice) {
    constexpr double kDiamondsForOne = 100;        // yuan
    const auto prices = knownPrices();
    std::map<int, double> yuan;
    for (const Value& goods : rows("GameRecharge").items()) yuan[goods["goodId"].i()] = goods["rmb"].num();
    for (const auto& [page, content] : veteran()["operator"]["pages"].fields())
        for (const Value& row : content["rows"].items()) {
            const double worth = worthOf(row["items"], prices), price = worthOf(row["price"], prices);
            const std::string where = "the operator's page " + std::string(page.text()) + ": " + toJson(row);
            // Goods that can't be valued are skipped, or their 0 would fail each comparison below.
            if (!worth) continue;
            const bool paysBackLater = page.text() == "t75";
            // A pack sold for 6 yuan has to hold goods worth at least 600 diamonds.
            if (row["goodId"] && !paysBackLater) EXPECT_LE(yuan[row["goodId"].i()] * kDiamondsForOne, worth) << where;
            if (page.text() == "t91") EXPECT_EQ(row["para"].num(), worth) << where;
            // The description is a share in tenths: with 7, goods worth 1000 must cost 700.
            if (page.text() == "t121") EXPECT_EQ(price, worth * row["conditoDesc"].num() / 10) << where;
        }
}

TEST(Goods, WhatWasMissedIsWorthItsPrice) {
    const auto prices = knownPrices();
    // Without entries the loop would check nothing and the test would pass, so an empty list is a
    // failure.
    EXPECT_FALSE(veteran()["welfare"]["missed"].empty());
    for (const Value& missed : veteran()["welfare"]["missed"].items()) {
        double worth = 0;
        for (const Value& reward : missed["chrlist"].items()) worth += worthOf(List{reward["strValue"], reward["intValue"]}, prices);
        // The table's price is for one time missed, so it is multiplied by the count before it is
        // held against all the rewards together.
        EXPECT_GE(worth, Practice::table("GameFuLiZhaoHui")[missed["index"].str()]["price"].num() * missed["count"].num()) << toJson(missed);
    }
}

// In a shop for tokens or points, what is worth more costs more, within reason.
TEST(Goods, AnEventsShopHasNoAbsurdBargain) {
    constexpr double kReason = 15;
    const auto prices = knownPrices();
    for (const auto& [page, content] : veteran()["operator"]["pages"].fields()) {
        // Collected page by page, since the tokens of one page can't be measured against those of
        // another.
        std::vector<double> bargains;
        for (const Value& row : content["rows"].items()) {
            const auto price = readGoods(row["price"]);
            // Points come first, then a price of one single kind; a mixed price gives 0 and drops
            // out below.
            const double worth = worthOf(row["items"], prices),
                         cost = row["points"]       ? row["points"].num()
                                : price.size() == 1 ? price[0].count
                                                    : 0;
            // Rows sold for diamonds are left out. When there are no points, a cost other than 0
            // means that price has exactly one entry, so price[0] can be read.
            if (worth && cost && (row["points"] || price[0].id != "I3100003")) bargains.push_back(worth / cost);
        }
        // With no row or just one, both iterators are equal and nothing is read or compared.
        // Otherwise, if the worst row gives 2 for each token, the best must give less than 30.
        if (const auto [worst, best] = std::ranges::minmax_element(bargains); worst != best)
            EXPECT_LT(*best, *worst * kReason) << "the operator's page " << page.text();
    }
}

// Who asks where an item is sold gets the first row.
TEST(Goods, TheMallStandsBeforeTheOtherShops) {
    std::set<std::string> seen;
    std::map<std::string, std::string> elsewhere;
    for (const Value& row : rows("GameShop").items()) {
        const std::string id = plainId(row["itemId"]);
        // Only the first row of an item matters: if that one is outside the mall it is remembered,
        // and a later mall row of the same item is then a failure. The reverse order passes.
        const bool first = seen.insert(id).second;
        if (row["type"].i() >= kMallTabs && first) elsewhere[id] = told("GameShop", row);
        if (row["type"].i() < kMallTabs && elsewhere.contains(id)) ADD_FAILURE() << elsewhere[id];
    }
}

// Before and after a merger of servers
TEST(Goods, AWholeSetIsRecycledForMoreThanItsPieces) {
    enum Kind { kPiece, kSet };
    // The merger flag is part of the key, so a set is compared with the prices of its pieces from
    // the same state of the server.
    auto at = [](const Value& row) { return row["isMerger"].str() + row["equipId"].str(); };
    std::map<std::string, double> pieces;
    // The pieces are read in a pass of their own, so a set may stand above its pieces in the
    // table.
    for (const Value& row : rows("GameRecycle").items())
        if (row["type"] == kPiece) pieces[at(row)] = row["gold"].num();
    for (const Value& row : rows("GameRecycle").items()) {
        if (row["type"] != kSet) continue;
        double apart = 0;
        for (const std::string& piece : util::split(row["equipId"].str(), ";")) apart += pieces[row["isMerger"].str() + piece];
        EXPECT_GT(row["gold"].num(), apart) << told("GameRecycle", row);
    }
}

TEST(Goods, ARecipeCostsNoMoreThanItsProduct) {
    const auto mall = mallPrices();
    for (const Value& recipe : rows("GameComposite").items()) {
        double cost = 0;
        // An ingredient that the mall doesn't sell without limit has no price here. The huge
        // negative number drags the sum below any product's price, so such a recipe passes instead
        // of being judged on half its cost.
        for (const Practice::Good& good : readGoods(recipe["item1"])) cost += mall.contains(good.id) ? mall.at(good.id) * good.count : -1e9;
        if (auto product = mall.find(recipe["id"].str()); product != mall.end())
            EXPECT_LE(cost, product->second) << told("GameComposite", recipe);
    }
}
