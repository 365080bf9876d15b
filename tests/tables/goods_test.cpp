// What shops, offers and rewards promise, over all design tables and the practice game's rules: fair prices, an order of its
// own for each offer, and a use for whatever a player can get. A message names the table and the row.
#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <map>
#include <regex>
#include <set>

#include "app/manager/config/GameConfigManager.h"
#include "app/util.h"
#include "core/clock.h"
#include "core/json.h"
#include "practice/game.h"
#include "practice/rules/tables.h"
#include "practice/world/bag.h"

using Practice::readGoods;
using Practice::rows;

namespace {

// starts_with() yields 0 or 1, which is where the rest begins: "_I3100003" becomes "I3100003", and
// an id without the mark stays whole.
std::string plainId(const Value& id) { return id.str().substr(id.str().starts_with("_")); }
// The row is cut after 150 bytes, which keeps a failure's message readable.
std::string told(const char* table, const Value& row) { return std::string(table) + " " + toJson(row).substr(0, 150); }
// The name is searched with a space on each side, so that "GameGift" doesn't match inside a longer
// name. Each list must begin and end with a space for its first and last name to be found.
bool isAmong(std::string_view names, const std::string& name) { return names.find(" " + name + " ") != names.npos; }
const Value& veteran() { return Practice::Rulebook::ofTheFiles().veteran; }

// Prices ---------------------------------------------------------------------------------------------------------------

constexpr int kMallTabs = 5, kDiamonds = 2;        // tabs 0 to 4

// What the mall asks for a piece, in diamonds, where it sells as many as one likes; or, before its discount, where it sells a few.
std::map<std::string, double> mallPrices(bool limited = false) {
    // A row counts as limited if it has a limit per person or for life, and only rows of the
    // wanted kind are read. emplace keeps the first price of an item that stands in several rows.
    // A limited row without an old price falls back to its current one.
    std::map<std::string, double> prices;
    for (const Value& row : rows("GameShop").items())
        if (row["type"].i() < kMallTabs && row["moneyType"] == kDiamonds && limited == (row["personLimitCount"] || row["lifeCount"]))
            prices.emplace(plainId(row["itemId"]), (limited && row["oldPrice"] ? row["oldPrice"] : row["currPrice"]).num());
    return prices;
}

// One thing for sale, brought into the same form from whichever table or page it comes. where is
// the text that a failed check prints.
struct Offer {
    std::string where;
    Value goods;                                   // one item and its count
    double price, oldPrice;                        // 0 where it names none
};

// Reads the number that starts at the first digit: "原价：2000" gives 2000, and a text without digits
// gives 0, which stands for no price. Searching bytes is enough, since a digit never occurs inside
// a longer UTF-8 character.
double numberIn(const Value& text) {               // "原价：2000"
    size_t at = text.str().find_first_of("0123456789");
    return at == std::string::npos ? 0 : std::atof(text.str().c_str() + at);
}

// Gathers the offers of several tables and of the operator's pages. Each source keeps its goods
// and prices in other fields, so each has a small reader of its own.
std::vector<Offer> offers() {
    std::vector<Offer> all;
    // read() picks goods, price and old price from a row. The old price goes through numberIn()
    // because some tables word it as text; an empty Value becomes 0 and so counts as not named.
    auto add = [&](const char* table, auto read) {
        for (const Value& row : rows(table).items()) {
            auto [goods, price, oldPrice] = read(row);
            all.push_back({told(table, row), goods, price.num(), numberIn(oldPrice)});
        }
    };
    using Read = std::tuple<Value, Value, Value>;
    // Puts an item and its count, which stand in two fields, into the one list that readGoods()
    // takes.
    auto pair = [](const Value& id, const Value& count) { return Value(List{id, count}); };
    for (const char* table : {"GameXsqgGift", "GameHfthGift", "GameWxhlgGift"})
        add(table, [](const Value& row) { return Read{row["buyId"], row["price"], row["shopPrice"]}; });
    add("GameFkms", [&](const Value& row) { return Read{pair(row["itemId"], row["itemCount"]), row["price"], row["oldPrice"]}; });
    // Only the old price is read here, so the price stays 0. The comparison with the mall then
    // checks nothing but the old price.
    add("GameSmshop", [&](const Value& row) { return Read{pair(row["itemId"], row["itemCount"]), {}, row["oldPrice"]}; });
    add("GameBuyShop", [&](const Value& row) { return Read{pair(row["itemId"], row["itemCount"]), row["price"], {}}; });
    add("GameRongYuActive", [](const Value& row) { return Read{row["item"], row["gold"], {}}; });
    // The three kinds of events order their terms differently: the first has only an old price, in
    // place 3; the second only a price, in place 1; the third has a price in place 1 and an old
    // price in place 2. Lists count from 1.
    for (const Value& row : rows("GameOpenSvrSubActive").items())
        if (const Value terms = row["completeConditionPar"]; row["pid"] == "kf_czjh1")
            all.push_back({told("GameOpenSvrSubActive", row), row["rewardPar"][1], 0, terms[3].num()});
        else if (row["pid"] == "kf_hdsztm") all.push_back({told("GameOpenSvrSubActive", row), row["rewardPar"][1], terms[1].num(), 0});
        else if (row["pid"] == "kf_xszk")
            all.push_back({told("GameOpenSvrSubActive", row), row["rewardPar"][1], row["completeConditionPar"][1].num(),
                           row["completeConditionPar"][2].num()});
    for (const auto& [page, content] : veteran()["operator"]["pages"].fields())
        for (const Value& row : content["rows"].items()) {
            // Only a plain purchase can be compared: one kind of goods for one kind of payment,
            // and that payment must be I3100003, the unit in which all prices here are counted.
            auto price = readGoods(row["price"]);
            if (price.size() != 1 || price[0].id != "I3100003" || readGoods(row["items"]).size() != 1) continue;
            const std::string terms = row["conditoDesc"].str();
            // The description may hold a number that is no price. It is taken as the old price if
            // the text says so or if it exceeds the price: beside a price of 500, an 800 is the
            // old price, but a 3 is not and leaves 0.
            const bool areThePrice = terms.starts_with("原价") || numberIn(terms) > price[0].count;
            all.push_back({"the operator's page " + std::string(page.text()) + ": " + toJson(row), row["items"], price[0].count,
                           areThePrice ? numberIn(terms) : 0});
        }
    return all;
}

// What a piece costs in the mall, by the old price or else the price of an offer, or by its recipe.
std::map<std::string, double> knownPrices() {
    // emplace never replaces, so the order of the steps is the order of precedence: the mall, old
    // prices, prices of offers, recipes. Changing the order changes which price wins.
    std::map<std::string, double> prices = mallPrices();
    // Old prices need a pass of their own before the prices. In a single pass, the discounted
    // price of an early offer would win over the old price of a later one. An offer of 3 pieces at
    // an old price of 300 gives 100 for each.
    for (const Offer& offer : offers())
        if (const Practice::Good good = readGoods(offer.goods).at(0); offer.oldPrice > 0)
            prices.emplace(plainId(good.id), offer.oldPrice / good.count);
    for (const Offer& offer : offers())
        if (const Practice::Good good = readGoods(offer.goods).at(0); offer.price > 0)
            prices.emplace(plainId(good.id), offer.price / good.count);
    // A product is worth what its ingredient costs, if there is just one kind and its price is
    // known: 3 pieces at 10 each make 30. The table is read once from top to bottom, so a recipe
    // can build on the product of an earlier one but not on that of a later one.
    for (const Value& recipe : rows("GameComposite").items()) {
        const std::vector<Practice::Good> parts = readGoods(recipe["item1"]);
        if (parts.size() == 1 && prices.contains(parts[0].id)) prices.emplace(recipe["id"].str(), prices[parts[0].id] * parts[0].count);
    }
    // These are assigned, so they replace whatever was found above. If I3800009 costs 1000, the
    // smaller one is worth 100 and the bag 10.
    prices["I3800008"] = prices["I3800009"] / 10;  // 10万元宝, 100万元宝
    prices["I3802008"] = prices["I3800009"] / 100; // 金币袋
    // The unit itself, so that payments in it can be valued by worthOf() like other goods.
    prices["I3100003"] = 1;
    return prices;
}

// 0 when a piece has no price.
double worthOf(const Value& goods, const std::map<std::string, double>& prices) {
    // Adds up price times count: 2 pieces at 50 and 1 at 30 make 130. A single good of unknown
    // price makes the whole sum 0, since a partial sum would pass for the full worth. Callers
    // therefore read 0 as impossible to judge.
    double worth = 0;
    for (const Practice::Good& good : readGoods(goods)) {
        auto price = prices.find(plainId(good.id));
        if (price == prices.end()) return 0;
        worth += price->second * good.count;
    }
    return worth;
}

// Orders ---------------------------------------------------------------------------------------------------------------

// The goods id that pays for each offer, of those whose order names nothing else.
std::vector<std::pair<int, std::string>> ordersByGoods() {
    // Collects pairs of goods id and offer without removing duplicates, because a duplicate is
    // just what the test of orders looks for.
    std::vector<std::pair<int, std::string>> orders;
    auto add = [&](const Value& goods, const std::string& offer) {
        // The goods id stands before the first colon: "1001:6" gives 1001. Rows whose id isn't
        // above 0 have no order and are left out.
        if (int id = numberOf(util::split(goods.str(), ":")[0], 0); id > 0) orders.emplace_back(id, offer);
    };
    // Only for these events is the first term a goods id. Others keep something else in that
    // place, such as the price of kf_hdsztm, which would be mistaken for an id.
    constexpr std::string_view kPaidOffers = " kf_cwxy kf_zszf kf_zbtq kf_zzzl kf_zzhw kf_xyld kf_jrbg kf_sssg ";
    for (const Value& row : rows("GameOpenSvrSubActive").items())
        if (isAmong(kPaidOffers, row["pid"].str())) add(row["completeConditionPar"][1], told("GameOpenSvrSubActive", row));
    for (const Value& row : rows("GameSmlbActive").items()) add(row["goodsId"], told("GameSmlbActive", row));
    for (const char* table : {"GameFeiJianTyhd", "GameYiShouTyhd"})
        for (const Value& row : rows(table).items()) add(row["gold"], told(table, row));
    // These tables hold one constant per row, as key and value. Looking for "oodId" at the end
    // finds both goodId and names that end in GoodId.
    for (const char* table : {"GameZhenfaHdConst", "GameSevenDaysConst", "GameWeekHuoYueDuConst", "GameZztxzConst"})
        for (const Value& row : rows(table).items())
            if (std::string key = row["key"].str(); key.ends_with("oodId") || key == "gold" || key == "rechargeGold")
                add(row["value"], told(table, row));
    // Packs of the operator's pages are paid for with the same kind of goods id, so they must not
    // share one with the tables above.
    for (const auto& [page, content] : veteran()["operator"]["pages"].fields())
        for (const Value& row : content["rows"].items())
            add(row["goodId"], "the operator's page " + std::string(page.text()) + ": " + toJson(row));
    return orders;
}

// Uses -----------------------------------------------------------------------------------------------------------------

// Tables, or fields of tables, that give items or show what is given, where a rule reads them. All others take what they name, or
// it is worn there.
constexpr std::string_view kGive =
    " Game7RiTouZi Game7RiTouZiNew GameActivity GameBossgroup GameBuyShop GameChaojiVip GameComposite.id GameEquips"
    " GameEveryDayRecharge GameFamilyplay GameFamilyshop GameFeiJianTyhd GameFeiJianTyhdGetCfg GameFkms GameGemMap GameGift GameHfthGift"
    " GameHuiGuiCfg GameItems GameJNBoss GameJieLingMap GameJueXingMap GameKFLSParams GameKZDTHDLevel GameKZDTHDPlayer GameKZLZHDDaily"
    " GameKZLZHDLevel GameKZLZHDPlayer GameKaiFuZhuanPan GameKaiGuangMap GameKuaFuCityConst GameLNeweijichongzhi GameLeijichongzhi"
    " GameLiuDaoMapLevel GameLjczConst GameLlbtCfg.itemId GameMapEnter GameMgGezi GameMines GameMoWang.reward GameMonsters"
    " GameNewLeijichongzhi GameNewZhiZunZPActive GameOffline GameOpenSvrSubActive GameQuestionReward GameRongYuActive GameRongYuZaiBianMap"
    " GameSQZLReward"
    " GameShengHunMapCfg GameShop GameSmlbActive GameSmshop GameSpecialGift GameSundayWelfareTask GameSuperTouZi GameSxConst GameTargetReward"
    " GameTaskCMRewards GameTaskJGrewards GameTaskRecovery GameTasks.relayResultsPar GameTouZiJieLi GameTower GameWd718Cfg GameWeekHuoYueDu"
    " GameWeekTaskReward GameWxhlgGift GameXsqgGift GameYiShouTyhd GameYiShouTyhdGetCfg GameZhaoHuiFuLi GameZhenfaHd.item"
    " GameZhenfaHdConst GameZztxzReward OpenSpecialXunBao ServiceXunBao SigninReward SysOpens TreasureConst TreasureFen TreasureItem"
    " Treasurewabao VipConfig sxmzreward ";
// These only show, store or explain.
constexpr std::string_view kTell =
    " FakeItems GameFashion GameGuide GameHelpCfg GameLiuDaoMapConst GamePrompt GameRechargeCard GameXuMiBag GameZhuanShiBox ";

// These have a use that no table or rule names.
constexpr std::string_view kUsedElsewhere =
    " I2601013 I2601014 I2601015"                  // strengthening takes the one of the level aimed at
    " I3000001 I3001001 I3002001 I3004001"         // maps are dug with in a window of their own, and the dice is thrown in one
    " I4601001"
    " I5600082 I5600083 I5600084"                  // the leviathan eats them, with whatever else one gives it
    " I3804011 I3804012 I4203002 ";       // the picture of what a purchase gives at once

// Passes on each run of ASCII letters and digits. An underscore ends a word, so "_I3100003" gives
// the plain id. A text that starts with another sign, as JSON does, first yields an empty word,
// which f must bear. The cast is needed because isalnum() is undefined for negative values, which
// bytes of Chinese text may have.
template <class F> void eachWord(const std::string& text, const F& f) {
    auto isPart = [](char c) { return std::isalnum(static_cast<unsigned char>(c)); };
    for (auto at = text.begin(); at != text.end();) {
        auto end = std::find_if_not(at, text.end(), isPart);
        f(std::string(at, end));
        at = std::find_if(end, text.end(), isPart);
    }
}

// Checking the length first also keeps word[0] from being read in an empty word. The table has the
// last say, since other words may look like an id.
template <class F> void eachItem(const std::string& text, const F& f) {
    eachWord(text, [&](const std::string& word) {
        if (word.size() >= 8 && word[0] == 'I' && Practice::table("GameItems").has(word)) f(word);
    });
}

// A list entry is either a table, all of whose fields give, or a table and one field, like
// GameMoWang.reward. In the latter case the table's other fields count as taking.
bool givesItems(const std::string& table, const Key& field) {
    return isAmong(kGive, table) || isAmong(kGive, table + "." + std::string(field.text()));
}

// The result of reading tables and rules. An item may stand on both sides, and the tests look for
// those that stand on only one.
struct Goods {
    std::map<std::string, std::string> given;      // by id: where
    std::set<std::string> taken;
};

// In rules, what stands in "pay" and "take" or is a price is taken.
void readRules(const Value& value, const std::string& where, Goods& goods) {
    // Searches the whole text of what is named, so it doesn't matter whether the goods are a
    // string, a list or an object. For given items the first place stays; it is only used in
    // messages.
    auto note = [&](const Value& named, bool takes) {
        eachItem(toJson(named), [&](const std::string& id) { takes ? void(goods.taken.insert(id)) : void(goods.given.emplace(id, where)); });
    };
    // A step is a list with its verb in place 1 and its object in place 2. For anything but a list
    // the verb stays empty and matches none of the four.
    const Value verb = value.isList() ? value[1] : Value();
    if (verb == "pay" || verb == "take") return note(value[2], true);
    if (verb == "give" || verb == "drop") return note(value[2], false);
    // What isn't such a step is searched further, so a payment is found inside conditions and
    // nested blocks too.
    for (const Value& item : value.items()) readRules(item, where, goods);
    // The key decides before the content does: all that stands under price is taken and all under
    // items, shows or steps is given. Only other keys are searched deeper.
    for (const auto& [key, field] : value.fields())
        if (isAmong(" price firstPrice ", std::string(key.text()))) note(field, true);
        else if (isAmong(" items shows steps ", std::string(key.text()))) note(field, false);
        else readRules(field, where, goods);
}

// One long text to search for names. A table or field counts as read wherever its name turns up in
// a step, even as part of a longer word.
std::string textOfRules() {
    std::string text;
    const Practice::Rulebook& book = Practice::Rulebook::ofTheFiles();
    for (const std::string& name : book.names())
        for (const Practice::Rule& rule : book.named(name)) text += toJson(rule.steps);
    return text;
}

// A table takes what a field names that some rule reads. Rules number the fields themselves: consume2.
Goods allGoods() {
    // Tables are read first and rules second, so a message about an item that both give names the
    // table's row.
    Goods goods;
    const std::string rules = textOfRules();
    // Rules build such names from a stem and a number, so only the stem can be found in their
    // text: consume2 is searched as consume.
    const auto isRead = [&](const std::string& field) {
        return rules.find(field.substr(0, field.find_last_not_of("0123456789") + 1)) != rules.npos;
    };
    for (const GameConfigManager::Table* holder : GameConfigManager::allTables()) {
        const std::string table = holder->file();
        // Mentions in these tables are neither gifts nor demands and would hide an item that
        // nothing really gives or takes.
        if (isAmong(kTell, table)) continue;
        for (const Value& row : rows(table).items())
            for (const auto& [field, value] : row.fields()) {
                const bool gives = givesItems(table, field);
                // The id of a row in a giving table says which row it is, not what it gives.
                // Without this exception each row of GameItems would count as a gift of itself.
                const bool isGiven = rules.find(table) != rules.npos && field.text() != "id";
                eachItem(toJson(value), [&](const std::string& id) {
                    if (!gives) {
                        // A table that no rule names takes nothing in the practice game, whatever
                        // its fields say; the same holds for a field whose stem is nowhere read.
                        if (rules.find(table) != rules.npos && isRead(std::string(field.text()))) goods.taken.insert(id);
                    } else if (isGiven) goods.given.emplace(id, told(table.c_str(), row));
                });
            }
    }
    const Practice::Rulebook& book = Practice::Rulebook::ofTheFiles();
    for (const std::string& name : book.names())
        for (const Practice::Rule& rule : book.named(name)) readRules(rule.steps, rule.where, goods);
    // The pages are part of the veteran's state and not of the rules, so the loop above does not
    // meet them.
    readRules(veteran()["operator"], "the operator's pages", goods);
    return goods;
}

// Attributes that requests take, and those that anything earns.
struct Points {
    // Both hold names like attr_money. A name in paid that is missing from earned is a price that
    // nobody can pay.
    std::set<std::string> paid, earned;
};

// Sorts the attributes in a rule's steps by verb. What is paid may be worded freely, so its text
// is searched for names; raise and give have the names as keys; add and set name one directly.
// Unlike readRules(), it goes on into the parts of a step after its verb is dealt with.
void readPoints(const Value& value, Points& points) {
    const auto note = [](const std::string& text, std::set<std::string>& names) {
        // Static, so that the expression is built once and not at each of the many calls.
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
    // One game serves all uses. What an item changes stays for the items after it, so the order of
    // uses can matter to a result.
    User() { game_.enter(Practice::Game::kVeteranId); }

    // Puts one piece into the bag and uses it by the same requests that a player's client sends.
    // It tells of success if the piece is still there, for then nothing was wasted, or if more
    // than the one message about its loss went out.
    bool gainsBy(const std::string& id) {
        constexpr int kTreasure = 52;              // the type of what is activated by a request of its own
        // The count must start anew for each item, or the messages of the one before would pass
        // for an effect.
        line_->frames = 0;
        Practice::Call call(game_, line_);
        call.request = {{"strValue", id}, {"strValue2", "0"}};
        call.start([&] {
            // The new piece has the same text as id and realId; keeps() and the use request go by
            // realId.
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
        // lastId is left out, so that a change in it alone does not pass for an effect of the
        // item.
        std::string all;
        for (const auto& [part, value] : game_.state().fields())
            if (part.text() != "lastId") all += toJson(value);
        return all;
    }

private:
    // Stands in for the player's connection: it drops what the game sends and only counts the
    // messages, from which gainsBy() concludes whether anything happened.
    struct Line : Connection {
        void send(std::string) override { ++frames; }
        void close() override {}
        int frames = 0;
    };
    Practice::Game game_{Practice::Rulebook::ofTheFiles()};
    std::shared_ptr<Line> line_ = std::make_shared<Line>();
};

}  // namespace

TEST(Goods, AnOfferIsCheaperThanTheMallAndNamesItsPrice) {
    // merge() adds only items that are still missing, so a price without limits wins over the
    // undiscounted price of a limited sale.
    auto mall = mallPrices();
    mall.merge(mallPrices(true));
    for (const Offer& offer : offers()) {
        auto goods = readGoods(offer.goods);
        auto piece = mall.find(plainId(goods.at(0).id));
        // What the mall doesn't sell can't be compared.
        if (piece == mall.end()) continue;
        // The price for as many pieces as the offer has: 3 pieces at 100 allow at most 300, and an
        // old price must be exactly 300. An offer without a price has 0 and passes the first
        // check.
        const double price = piece->second * goods[0].count;
        EXPECT_LE(offer.price, price) << offer.where;
        if (offer.oldPrice > 0) EXPECT_EQ(offer.oldPrice, price) << offer.where;
        // A thing described as not for sale must not be sold in the mall.
        EXPECT_EQ(offer.where.find("非卖品"), std::string::npos) << offer.where << " is in the mall";
    }
}

TEST(Goods, APackComparesItsPriceWithWhatItsContentsCost) {
    // Known prices win; the limited sales only fill gaps.
    auto prices = knownPrices();
    prices.merge(mallPrices(true));
    for (const Value& pack : rows("GameItems").items()) {
        // Only packs with this effect have a price and contents in their terms.
        if (pack["useMPId"][1] != "M_ConsumeAddItem") continue;
        const Value terms = pack["useMPPar"];
        // The contents have signs of their own, which are turned into those that readGoods()
        // takes: "I3800009&2#I3800008&5" becomes "I3800009,2;I3800008,5".
        std::string contents = terms[3][1].str();
        util::replaceAll(contents, "#", ";");
        util::replaceAll(contents, "&", ",");
        // The price is either a plain number, which counts diamonds, or an item and a count: with
        // I3800009 at 1000, "I3800009#3" is 3000. at() throws for an item without a price instead
        // of taking it as 0.
        const std::vector<std::string> compared = util::split(terms[4][1].str(), "#");
        const double price = std::atof(compared.back().c_str()) * (compared.size() > 1 ? prices.at(compared[0]) : 1);
        EXPECT_EQ(price, worthOf(contents, prices)) << toJson(pack);
    }
}

// The money would buy its price in diamonds; and a share or an old price that a page names is that of the mall.
TEST(Goods, AnEventsPackIsWorthItsPrice) {
    constexpr double kDiamondsForOne = 100;        // yuan
    // Limited sales are not merged in here, so a pack with goods that only they price has a worth
    // of 0 and is skipped.
    const auto prices = knownPrices();
    std::map<int, double> yuan;
    // Finds the money for an order by the goods id that a page's row names.
    for (const Value& goods : rows("GameRecharge").items()) yuan[goods["goodId"].i()] = goods["rmb"].num();
    for (const auto& [page, content] : veteran()["operator"]["pages"].fields())
        for (const Value& row : content["rows"].items()) {
            const double worth = worthOf(row["items"], prices), price = worthOf(row["price"], prices);
            const std::string where = "the operator's page " + std::string(page.text()) + ": " + toJson(row);
            // One good without a known price is enough to make this 0, and then nothing can be
            // said of the row.
            if (!worth) continue;
            const bool paysBackLater = page.text() == "t75";
            // An order for 6 yuan must bring goods worth at least 600 diamonds. The page t75 is
            // exempt, as it gives more at a later time.
            if (row["goodId"] && !paysBackLater) EXPECT_LE(yuan[row["goodId"].i()] * kDiamondsForOne, worth) << where;
            if (page.text() == "t91") EXPECT_EQ(row["para"].num(), worth) << where;
            // The description holds the share in tenths: goods worth 1000 with an 8 must cost 800.
            if (page.text() == "t121") EXPECT_EQ(price, worth * row["conditoDesc"].num() / 10) << where;
        }
}

TEST(Goods, WhatWasMissedIsWorthItsPrice) {
    const auto prices = knownPrices();
    for (const Value& missed : veteran()["welfare"]["missed"].items()) {
        // Rewards are valued one by one, so one without a known price adds 0 and leaves the others
        // counted. The sum is then too low rather than too high, which makes the check stricter.
        double worth = 0;
        for (const Value& reward : missed["chrlist"].items()) worth += worthOf(List{reward["strValue"], reward["intValue"]}, prices);
        EXPECT_GE(worth, Practice::table("GameFuLiZhaoHui")[missed["index"].str()]["price"].num() * missed["count"].num()) << toJson(missed);
    }
}

// In a shop for tokens or points, what is worth more costs more, within reason.
TEST(Goods, AnEventsShopHasNoAbsurdBargain) {
    constexpr double kReason = 15;
    const auto prices = knownPrices();
    for (const auto& [page, content] : veteran()["operator"]["pages"].fields()) {
        // Worth per token for each row of a page. Pages are compared only within themselves, since
        // their tokens differ in value.
        std::vector<double> bargains;
        for (const Value& row : content["rows"].items()) {
            const auto price = readGoods(row["price"]);
            // The cost is the points if there are any, else the count of a single kind of payment.
            // Several kinds can't be expressed as one number and give 0, which leaves the row out.
            const double worth = worthOf(row["items"], prices),
                         cost = row["points"]       ? row["points"].num()
                                : price.size() == 1 ? price[0].count
                                                    : 0;
            // Rows paid in I3100003 are left out, for they are no token shop. price[0] is read
            // only when there are no points, and then a cost above 0 means that price has exactly
            // one entry.
            if (worth && cost && (row["points"] || price[0].id != "I3100003")) bargains.push_back(worth / cost);
        }
        // With no rows or just one, both iterators are equal and there is nothing to compare. If
        // the worst row gives 0.2 for a token, the best must stay below 3.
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
        // Only the first row of an item matters. If it belongs to another shop, it is noted, and a
        // later row of the mall for the same item is a failure. An item that no mall tab sells may
        // stand anywhere.
        const bool first = seen.insert(id).second;
        if (row["type"].i() >= kMallTabs && first) elsewhere[id] = told("GameShop", row);
        if (row["type"].i() < kMallTabs && elsewhere.contains(id)) ADD_FAILURE() << elsewhere[id];
    }
}

namespace {

// usableFrom() works on the client's own tables, so the tests that call it load these first and
// drop them at the end.
void loadTables() {
    GameConfigManager::load();
    GameConfigManager::loadItemCfg();
    GameConfigManager::loadEquipCfg();
}
void dropTables() {
    for (GameConfigManager::Table* table : GameConfigManager::allTables()) table->drop();
}

// The defaults mean from the start. A use that knows only its level leaves the day at 1.
struct Opening { double day = 1, level = 1; };

// When the first system opens that takes the goods, by their id.
std::map<std::string, Opening> openings() {
    // Names that begin with M_ are effects, matched with an item's useMPId. All others are tables,
    // and each item that such a table names anywhere counts as used by the system.
    struct Use { std::string_view of, system; };   // a table that takes the goods, or the effect of their use
    constexpr Use kUses[]{
        {"GameWingInfo", "so_1017"},      {"GameFabao", "so_1015_a"},         {"GameStone", "so_1021"},
        {"GameStoneOpen", "so_1021"},     {"GameShenJian", "so_1015_c"},      {"GameKaiGuangMapEnter", "so_1043"},
        {"GameShenShouConst", "so_1190"}, {"GameXingXiu", "so_1199"},         {"GameHuanHuaCfg", "so_1182"},
        {"GameShengShouCfg", "so_1058"},  {"GameJueXing", "so_1193"},         {"GameHuaMoCfg", "so_1173b"},
        {"GameHuaYuCfg", "so_1173d"},     {"GamePanCfg", "so_117"},           {"GameKaiTianCfg", "so_1170"},
        {"GameKunCfg", "so_367"},         {"GameAnQiCfg", "so_356"},          {"GameRuMo", "so_1184"},
        {"GameFeiJianHuanHua", "so_371"}, {"GameXingHe", "so_1188"},          {"GameShouHunConst", "so_361"},
        {"GameXuMiConst", "so_1180"},     {"GameYuanSuShentong", "so_348"},   {"M_AddXuanBingExp", "so_1036"},
        {"M_AddXueYuExp", "so_1037"},     {"M_AddHuFuExp", "so_1038"},        {"M_xiuwei", "so_1034"},
        {"M_AddLingQi", "so_1052"},       {"M_feisheng", "so_1057"},          {"FsStrengthens", "so_1039_a"},
        {"ZhuLing", "so_1041"},           {"GameTuMoJingLianAttr", "so_363"}, {"GameRongYuJianDing", "so_10191"},
        {"GameXiulian", "so_1052"},       {"GameLunPanConst", "so_1191"},     {"GameRingJingLian", "so_1049a"},
        {"GameCard", "so_116"},           {"GameFeiJian", "so_371"},          {"GameYiShou", "so_1027_d"},
        {"GameShenShou", "so_1190"},      {"GameZhenBao", "so_1192"},         {"M_KaPaiExp", "so_116"},
    };
    constexpr std::pair<int, const char*> kConsecrations[]{{1, "so_1043"}, {2, "so_1044"}, {3, "so_1181"}, {5, "so_1189"}};
    // Lists count from 1, so par[par.size()] is the last value, which is the level. Only mode 7
    // has a day before it: {3, 80} opens on day 3 at level 80, while in other modes the day is 1.
    auto openingOf = [](std::string_view system) -> Opening {
        constexpr int kByDayAndLevel = 7;
        const Value row = Practice::table("SysOpens")[system], par = row["par"];
        return {row["mode"] == kByDayAndLevel ? par[1].num() : 1, par[par.size()].num()};
    };
    std::map<std::string, Opening> opens;          // the first of its uses
    // Day and level are lowered separately. Uses from day 3 at level 80 and from day 1 at level
    // 120 become day 1 and level 80, which may be earlier than either use; the checks built on it
    // are therefore lenient.
    auto note = [&](const std::string& id, Opening use) {
        Opening& first = opens.emplace(id, use).first->second;
        first = {std::min(first.day, use.day), std::min(first.level, use.level)};
    };
    for (const auto& [of, system] : kUses)
        if (of.starts_with("M_")) {
            for (const Value& item : rows("GameItems").items())
                if (item["useMPId"][1] == of) note(item["id"].str(), openingOf(system));
        } else {
            eachItem(toJson(rows(std::string(of))), [&](const std::string& id) { note(id, openingOf(system)); });
        }
    // A ticket has its use from the level of the realm that asks for it, and from the first day.
    for (const Value& realm : rows("QilingTransfer").items())
        eachItem(realm["needItem"].str(), [&](const std::string& ticket) { note(ticket, {.level = realm["lv"].num()}); });
    // Several systems share the table GameKaiGuangCfg, so its rows are told apart by type and each
    // gets the opening of its own system.
    for (const auto& [type, system] : kConsecrations)
        for (const Value& row : rows("GameKaiGuangCfg").items())
            if (row["type"] == type) eachItem(toJson(row), [&, use = openingOf(system)](const std::string& id) { note(id, use); });
    return opens;
}

}  // namespace

// Nobody is sold what he has no use for yet. The mall's windows tell the level from which a thing can be bought.
TEST(Goods, NothingIsSoldOrComposedBeforeItsSystemOpens) {
    const auto opens = openings();
    // Checks level and day separately against the first use of the item. An item without a known
    // use has nothing to wait for and passes.
    const auto expectOpen = [&](const char* table, const Value& row, const Value& item, const Opening& offer) {
        const auto use = opens.find(plainId(item));
        if (use == opens.end()) return;
        EXPECT_GE(offer.level, use->second.level) << told(table, row) << " " << Practice::itemRow(item)["name"][1].str();
        EXPECT_GE(offer.day, use->second.day) << told(table, row) << " " << Practice::itemRow(item)["name"][1].str();
    };
    constexpr int kCrossServerShop = 100;          // counts its days from 0
    for (const Value& row : rows("GameShop").items()) {
        // The cross-server shop's showDay of 0 is day 1, so one is added before it is compared
        // with openings that count from 1.
        const double day = row["type"] == kCrossServerShop ? row["showDay"].num() + 1 : row["buyDay"].num();
        expectOpen("GameShop", row, row["itemId"], {day, row["buylv"].num()});
    }
    // A recipe without an openday reads as 0 and is raised to 1, the first day; otherwise it would
    // fail against each opening on day 1.
    for (const Value& row : rows("GameComposite").items())
        expectOpen("GameComposite", row, row["id"], {std::max(1.0, row["openday"].num()), row["openlv"].num()});
}

// What a pack mainly holds stands first in it.
TEST(Goods, APackForMoneyNamesTheLevelThatItsGoodsAskFor) {
    constexpr int kReachedAtOnce = 60;
    loadTables();
    for (const Value& gift : rows("GameGift").items()) {
        // Only the first item of the list is asked for its level; the rest of the pack isn't
        // judged.
        const int level = GameConfigManager::usableFrom(util::split(gift["itemId"].str(), ",")[0]);
        const bool isNamed = gift["name"].str().find(std::to_string(level) + "级") != std::string::npos;
        // The check goes both ways: a pack whose goods need level 80 must have 80级 in its name,
        // and one whose goods need 60 or less must not name that level. Packs without a price are
        // not checked.
        if (gift["price"].num() > 0) EXPECT_EQ(isNamed, level > kReachedAtOnce) << told("GameGift", gift);
    }
    dropTables();
}

TEST(Goods, TheirLevelIsThatOfTheirSystem) {
    loadTables();
    constexpr int kCurrency = 31;                  // a type
    // Compares the level that the client tells with the one worked out from the systems. Skipped
    // are ids without an item row, currencies and whatever has an effect when used.
    for (const auto& [id, use] : openings())       // what fills a purse may be used before
        if (const Value item = Practice::itemRow(id); item && item["type"] != kCurrency && !item["useMPId"])
            EXPECT_EQ(GameConfigManager::usableFrom(id), use.level) << id << " " << item["name"][1].str();
    dropTables();
}

TEST(Goods, WhatIsRecommendedTodayIsOnOffer) {
    for (const Value& row : rows("GameJinRiTuiJian").items()) {
        const Value offer = row["pars"][2];
        // This entry opens a page by its command, whose fourth part selects the gift. That gift
        // must be the recommended one.
        if (row["pars"][1] == "kf_th009")
            EXPECT_EQ(rows("GameSpecialGift")[row["cmd"][4]]["index"], offer)
                << "the page opens another gift than " << told("GameJinRiTuiJian", row);
        for (const Value& sold : rows("GameOpenSvrSubActive").items()) {
            // The span of a sale reads like "3-7" and is split into its first and last day. Sales
            // without a last day are skipped, as are those that this recommendation doesn't mean.
            const Value days = util::splitList(sold["completeConditionPar"][3], "-");
            if (!offer.isText() || sold["id"] != offer || !days[2]) continue;
            // The recommendation must lie within the sale: for "3-7" it may start on day 3 at the
            // earliest and end on day 7 at the latest. An endTime of 0 fails.
            const bool lasts = row["endTime"].i() != 0 && row["endTime"].i() <= days[2].i() && row["startTime"].i() >= days[1].i();
            EXPECT_TRUE(lasts) << told("GameOpenSvrSubActive", sold) << " is recommended on other days";
        }
    }
}

// Before and after a merger of servers
TEST(Goods, AWholeSetIsRecycledForMoreThanItsPieces) {
    enum Kind { kPiece, kSet };
    // The key joins the state of merger with the ids, so the prices before and after a merger are
    // never added up together.
    auto at = [](const Value& row) { return row["isMerger"].str() + row["equipId"].str(); };
    std::map<std::string, double> pieces;
    // All pieces are read before any set, so the order of the rows in the table doesn't matter.
    for (const Value& row : rows("GameRecycle").items())
        if (row["type"] == kPiece) pieces[at(row)] = row["gold"].num();
    for (const Value& row : rows("GameRecycle").items()) {
        if (row["type"] != kSet) continue;
        double apart = 0;
        // A set lists its pieces with semicolons between them. A piece without a row of its own
        // adds 0.
        for (const std::string& piece : util::split(row["equipId"].str(), ";")) apart += pieces[row["isMerger"].str() + piece];
        EXPECT_GT(row["gold"].num(), apart) << told("GameRecycle", row);
    }
}

TEST(Goods, ARecipeCostsNoMoreThanItsProduct) {
    const auto mall = mallPrices();
    for (const Value& recipe : rows("GameComposite").items()) {
        double cost = 0;
        // An ingredient that the mall doesn't sell lowers the cost by a billion, so the recipe
        // passes: without a price for each part no fair comparison is possible.
        for (const Practice::Good& good : readGoods(recipe["item1"])) cost += mall.contains(good.id) ? mall.at(good.id) * good.count : -1e9;
        if (auto product = mall.find(recipe["id"].str()); product != mall.end())
            EXPECT_LE(cost, product->second) << told("GameComposite", recipe);
    }
}

// An order names its goods alone, unless it pays for one of the gift packs.
TEST(Goods, EachOfferForMoneyHasAnOrderOfItsOwn) {
    // offers holds the first offer seen for each goods id, and sold the kinds of phones for which
    // these goods exist.
    std::map<int, std::string> offers, sold;
    // The packs go in first, so that an order from elsewhere can't use the goods of a pack. Two
    // packs that share an id are not reported, since this emplace is not checked. Type 7 is left
    // out.
    for (const Value& gift : rows("GameGift").items())
        if (gift["type"] != 7) offers.emplace(gift["goodId"].i(), told("GameGift", gift));
    // The kinds are strung together in the order of the rows: goods for 1 and then for 2 give
    // "12". Goods for one kind give only "1" or "2", and unknown goods an empty text, so both
    // fail.
    for (const Value& goods : rows("GameRecharge").items()) sold[goods["goodId"].i()] += goods["phoneType"].str();
    for (const auto& [id, offer] : ordersByGoods()) {
        // If the id is taken already, emplace changes nothing and returns the earlier entry, which
        // the message then names beside the new offer.
        auto [other, isNew] = offers.emplace(id, offer);
        EXPECT_TRUE(isNew) << id << " pays for both " << offer << " and " << other->second;
        EXPECT_EQ(sold[id], "12") << offer << " lacks its goods for one kind of phone";
    }
}

TEST(Goods, WhateverAPlayerCanGetHasAUse) {
    // The clock stands still at a fixed time, so that uses that depend on the time come out the
    // same at each run. It is set back at the end, as other tests share it.
    Clock::setManual(1000, 1700000000);
    constexpr int kCurrency = 31;                  // a type
    const Goods goods = allGoods();
    User user;
    for (const auto& [id, where] : goods.given) {
        const Value item = Practice::itemRow(id);
        const std::string text = item["desc"][1].str();
        const bool promises = text.starts_with("使用后") || text.starts_with("打开后");
        if (item["type"] == kCurrency || isAmong(kUsedElsewhere, id)) continue;
        // gainsBy() is asked only for items that no rule or table takes, so the one player isn't
        // changed by needless uses.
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
    // One player uses all the items in turn, so he is changed by those that came before. Each item
    // is therefore judged by its own second use.
    User user;
    for (const Value& item : rows("GameItems").items()) {
        const std::string id = item["id"].str();
        // Left out are items that can't be used, those with an openType, and the two kinds that
        // may be wasted.
        if (item["canUse"] != 1 || item["openType"] || item["type"] == kPotion || item["type"] == kScroll) continue;
        user.gainsBy(id);
        const bool isKept = user.keeps(id);
        // The state is written out only if the first piece was used up. The second piece must then
        // either stay in the bag or change something in the state.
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
    const Goods goods = allGoods();
    for (const std::string& id : goods.taken) {
        // Runes with these first letters appear in tables for show, so nothing needs to give them.
        const bool isShownOnly = Practice::itemRow(id)["type"] == kRune && id.starts_with("I804");       // an atlas of runes
        if (isAmong(kWorkedOut, id) || isAmong(kNeverAskedFor, id) || isAmong(kOfCampaigns, id) || isShownOnly ||
            Practice::table("GameZhenBao").has(id))
            continue;
        // A recipe is a source too, but recipes count their product neither as given nor as taken,
        // so GameComposite is asked here. Currencies are left to the test of points below.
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
    const Goods goods = allGoods();
    // A purse links an item to the attribute that counts it. It is written either as the plain
    // name or as an object whose from starts with the name. If the item is given anywhere, the
    // attribute is earned.
    for (const auto& [id, purse] : book.start["purse"].fields()) {
        const std::string name = purse["from"] ? purse["from"][1].str() : purse.str();
        if (goods.given.contains(std::string(id.text()))) points.earned.insert(name);
        if (name.starts_with("attr_")) points.paid.insert(name);       // shops ask for each of them
    }
    // The other way to earn: an item that is given somewhere and whose use has an effect that
    // fills the purse.
    for (const auto& [effect, name] : book.start["usable"]["purses"].fields())
        for (const auto& [id, where] : goods.given)
            if (Practice::itemRow(id)["useMPId"][1] == effect.text()) points.earned.insert(name.str());
    // Checked last, when the rules, the purses and the effects have all added what can be earned.
    for (const std::string& name : points.paid) EXPECT_TRUE(points.earned.contains(name)) << name;
}

// Where tips say that items come from ----------------------------------------------------------------------------------

struct Pool {
    const char* name;                              // as a tip calls it
    std::string_view tables;
    // A type of 0 accepts all rows; any other value only those rows that have it.
    int type = 0;                                  // of the rows, where kinds of places share a table
};
// Connects the words of tips with the tables behind them. A place can be spread over several
// tables, and GameKaiGuangMap holds several places, told apart by type.
constexpr Pool kPools[]{
    {"任务", "GameTasks GameTaskJGrewards"},
    {"帮会商店", "GameFamilyshop"},
    {"每日目标", "GameTargetReward"},
    {"寻宝", "TreasureItem TreasureFen"},
    {"挖宝", "Treasurewabao"},
    {"缉拿BOSS", "GameJNBoss"},
    {"宝石副本", "GameGemMap"},
    {"矿场", "GameMines"},
    {"六道轮回", "GameLiuDaoMapLevel"},
    {"圣魂战场", "GameShengHunMapCfg"},
    {"觉醒地图", "GameJueXingMap"},
    {"开光秘境", "GameKaiGuangMap", 1},
    {"附魔秘境", "GameKaiGuangMap", 2},
    {"地藏秘境", "GameKaiGuangMap", 3},
    {"入魔秘境", "GameKaiGuangMap", 4},
    {"戒灵秘境", "GameJieLingMap", 1},
    {"圣器秘境", "GameJieLingMap", 4},
    {"活动", "GameOpenSvrSubActive GameActivity GameKZLZHDLevel GameNewZhiZunZPActive GameKaiFuZhuanPan GameZhenfaHd GameFeiJianTyhd"
             " GameFeiJianTyhdGetCfg GameYiShouTyhd GameMgGezi GameHfthGift GameKuaFuCityConst GameLeijichongzhi GameZhaoHuiFuLi"
             " GameSQZLReward GameFkms GameSpecialGift GameRongYuActive GameBuyShop"},
};
// By the type of a shop's rows. The first three tabs share one name, since tips don't tell them
// apart.
constexpr std::pair<int, const char*> kShops[]{
    {0, "商城"}, {1, "商城"}, {2, "商城"}, {3, "元宝商店"}, {4, "声望商店"}, {5, "星币商店"}, {100, "跨服商店"}};
constexpr std::pair<int, const char*> kBossPages[]{
    {1, "野外BOSS"},  {2, "飞升BOSS"},  {4, "装备BOSS"},  {5, "凶兽BOSS"},  {6, "特戒BOSS"},  {7, "洪荒BOSS"},  {8, "灵宝BOSS"},
    {9, "玄兵BOSS"},  {10, "神羽BOSS"}, {11, "荣誉BOSS"}, {12, "法宝BOSS"}, {13, "元素BOSS"}, {14, "领主BOSS"}, {15, "淬炼BOSS"},
    {17, "转生BOSS"}, {20, "飞剑BOSS"}, {21, "异兽BOSS"}, {23, "圣器BOSS"}, {26, "星宿BOSS"}};
// What these give, a rule works out.
constexpr std::string_view kOwnWays =
    " 充值 限时任务 修炼任务 喜气临门活动 雪人大战活动 双旦挖宝活动 打开麻痹宠物 器灵秘境 转生幻境 帮会 帮会神兽祈福 神兽祈祷 背包置换"
    " 神兵铸造 猎魂 狩魂 圣魂兑换 分解珍宝 首领掉落 元素宝石·原石矿场 挑战个人首领时购买 七把神剑全部达到2级后领取 ";

// "" for what only a window of its own sells.
std::string shopOf(const Value& goods) {
    // Asked before the type, because this shop has a name of its own whatever type its rows have.
    // A type that isn't listed gives an empty name, which the test of shops lets pass.
    if (goods["shopId"] == "II3001001") return "商城(需省钻秘笈)";
    for (const auto& [type, name] : kShops)
        if (goods["type"] == type) return name;
    return "";
}

using Sources = std::map<std::string, std::set<std::string>>;      // the items of each, by its name

// Bosses that the hall does not list are called by their map. Who shows a rare treasure drops any of its level.
void readBosses(Sources& sources) {
    // Turned into a map, so that a missing tabType can be told by end().
    const std::map<int, const char*> pages(std::begin(kBossPages), std::end(kBossPages));
    for (const Value& boss : rows("GameTJBoss").items()) {
        const Value group = Practice::table("GameBossgroup")[boss["groupId"].str()];
        const auto page = pages.find(group["tabType"].i());
        // A boss is named by the page of its group, or by its map if isShow is set or its group
        // has no page.
        const std::string place = boss["isShow"] || page == pages.end() ? Practice::table("GameMaps")[boss["mapId"].str()]["name"].str()
                                                                        : page->second;
        eachItem(group["rewardItem"].str(), [&](const std::string& id) {
            sources[place].insert(id);
            // A rare treasure stands for all of its level, so each of them is entered for this
            // place, not only the one shown.
            if (const Value treasure = Practice::table("GameZhenBao")[id])
                for (const Value& other : rows("GameZhenBao").items())
                    if (other["lv"] == treasure["lv"]) sources[place].insert(other["id"].str());
        });
    }
    sources["星宿BOSS"].insert("I5600020");        // counted as points
}

Sources sourcesOfItems() {
    // Builds the counterpart to the tips: for each place, the set of items that it gives. Several
    // steps may add to the same name; the sets simply grow.
    Sources sources;
    auto add = [&](const char* source, const Value& goods) {
        eachItem(toJson(goods), [&](const std::string& id) { sources[source].insert(id); });
    };
    for (const Value& row : rows("GameShop").items()) add(shopOf(row).c_str(), row["itemId"]);
    for (const Value& row : rows("GameComposite").items()) add("合成", row["id"]);
    for (const Value& row : rows("GameEquips").items()) add("分解装备", row["deReceive"]);
    // Each event goes under its own name here, and GameActivity is read again among the pools
    // under the common name 活动, so a tip may use either.
    for (const Value& event : rows("GameActivity").items())
        add(event["name"].str().c_str(), List{event["fbInfoPanelItems"], event["rewardPanelItems"]});
    for (const Pool& pool : kPools)
        for (const std::string& table : util::split(pool.tables, " "))
            for (const Value& row : rows(table).items())
                for (const auto& [field, value] : row.fields())
                    if (givesItems(table, field) && (!pool.type || row["type"] == pool.type)) add(pool.name, value);
    // What the operator hands out comes from the veteran's pages and from rules whose place
    // mentions the operator. Only the given side is used; it all counts as 活动.
    Goods ofTheOperator;
    readRules(veteran()["operator"], "", ofTheOperator);
    const Practice::Rulebook& book = Practice::Rulebook::ofTheFiles();
    for (const std::string& name : book.names())
        for (const Practice::Rule& rule : book.named(name))
            if (rule.where.find("operator") != rule.where.npos) readRules(rule.steps, rule.where, ofTheOperator);
    for (const auto& [id, where] : ofTheOperator.given) sources["活动"].insert(id);
    for (const Value& row : rows("GameOpenSvrSubActive").items()) {
        // These rewards also stand in a pool as 活动. Here they are entered a second time under the
        // name of their event followed by that word.
        const std::string event = Practice::table("GameOpenSvrActive")[row["pid"]]["activeName"].str() + "活动";
        eachItem(toJson(row["rewardPar"]), [&](const std::string& id) { sources[event].insert(id); });
    }
    readBosses(sources);
    return sources;
}

// Takes the head off and splits the rest: "【产出途径】寻宝、挖宝" gives 寻宝 and 挖宝. An item without a tip
// names no place, which is no failure here.
std::vector<std::string> placesNamedBy(const Value& item) {
    constexpr std::string_view kHead = "【产出途径】";
    const std::string way = item["getWay"].str();
    if (way.empty()) return {};
    EXPECT_TRUE(way.starts_with(kHead)) << item["id"].str();
    return util::split(way.substr(kHead.size()), "、");
}

// Each place that a tip names gives the item.
TEST(Goods, ATipNamesWhereItsItemComesFrom) {
    const Sources sources = sourcesOfItems();
    for (const Value& item : rows("GameItems").items()) {
        const std::string id = item["id"].str();
        for (const std::string& name : placesNamedBy(item)) {
            const auto source = sources.find(name);
            // A place that the tables know must give the item. One that they don't know is
            // accepted only if it stands in kOwnWays, so a misspelt name fails as well.
            EXPECT_TRUE(source == sources.end() ? isAmong(kOwnWays, name) : source->second.contains(id))
                << id << " " << item["name"][1].str() << " isn't from " << name;
        }
    }
}

TEST(Goods, WhatAShopSellsNamesTheShop) {
    for (const Value& row : rows("GameShop").items()) {
        // The other direction of the test above: it starts from the sale and asks that the tip
        // name the shop.
        const std::vector<std::string> places = placesNamedBy(Practice::itemRow(row["itemId"]));
        const std::string shop = shopOf(row);
        EXPECT_TRUE(shop.empty() || std::ranges::find(places, shop) != places.end())
            << told("GameShop", row) << " isn't told to be from " << shop;
    }
}

// What is asked for and can be got tells where; so does the help for who lacks it.
TEST(Goods, WhatIsAskedForTellsWhereItComesFrom) {
    constexpr int kCurrency = 31, kTitle = 29, kCard = 51;
    const Goods goods = allGoods();
    for (const auto& [id, where] : goods.given) {
        const Value item = Practice::itemRow(id);
        // An item passes if it has a tip or needs none: nothing takes it, or it is a currency, a
        // title or a card.
        const bool tells = item["getWay"] || !goods.taken.contains(id) || item["type"] == kCurrency || item["type"] == kTitle ||
                           item["type"] == kCard;
        EXPECT_TRUE(tells) << id << " " << item["name"][1].str();
    }
}

// Who owns a sword or a mount already still has a use for a second one: its level stops until it is broken through, or its skill
// rises by it.
TEST(Goods, WhatIsBrokenThroughWithTellsSo) {
    for (const char* table : {"GameFabao", "GameShenJian", "GameFeiJian", "GameYiShou"})
        for (const Value& row : rows(table).items())
            if (row["lv"].num() > 0 && row["tupoId"]) {
                // Rows at level 0 or without a tupoId need nothing to break through and are
                // skipped. For the others the description of the item must mention 突破.
                const std::string tip = Practice::itemRow(row["tupoId"])["desc"][1].str();
                EXPECT_NE(tip.find("突破"), tip.npos) << told(table, row) << ": " << tip;
            }
    for (const char* table : {"GameFabaoSkills", "GameShenShouSkill", "GameAnQiSkill"})
        for (const Value& row : rows(table).items())
            for (const Practice::Good& book : readGoods(row["itemId"])) {
                // The items that raise a skill must mention 技能 in the same way; a row may ask for
                // several of them.
                const std::string tip = Practice::itemRow(book.id)["desc"][1].str();
                EXPECT_NE(tip.find("技能"), tip.npos) << told(table, row) << ": " << tip;
            }
}

// A boss drops any piece of the set that he shows; chests, draws and recipes give what they name. So each place can be filled.
TEST(Goods, EachPlaceForGearCanBeFilled) {
    constexpr std::string_view kMakers = " QiLingMade GameLieHunCfg GameShouHunCfg ";
    constexpr std::string_view kBosses = " GameBossgroup GameMonsters GameKaiGuangMap GameShengHunMapCfg GameRongYuZaiBianMap GameJieLingMap ";
    // Food for souls, and single pieces of an older numbering
    constexpr std::string_view kNotWorn = " LH00 MH000 IE30 WE30 ";
    // An id ends in five characters for place and tier, and the first two of these are the place.
    // For an id like JE3003001 the kind is JE30, and the kind with its place is JE3003.
    constexpr size_t kPlaceAndTier = 5, kPlace = 2;
    auto kindOf = [](const std::string& id) { return id.substr(0, id.size() - kPlaceAndTier); };
    // Ordinary gear, beasts' and demon slayers' gear share their letters: the atlas tells them apart.
    auto familyOf = [](const std::string& id) {
        // Looks for the family that lists the type2 of this gear. Gear that none of them lists
        // gets an empty name, which works as a family of its own.
        for (const Value& family : rows("GameEquipTuJian").items())
            for (const Value& place : family["type"].items())
                if (place == Practice::table("GameEquips")[id]["type2"]) return family["id"].str();
        return std::string();
    };
    std::set<std::string> pieces, sets;            // "JE3003" and "JE30 6"
    for (const GameConfigManager::Table* holder : GameConfigManager::allTables()) {
        const std::string table = holder->file();
        // The table of gear names each piece by its own id and would make all of them look
        // obtainable.
        if (table == "GameEquips") continue;
        for (const Value& row : rows(table).items())
            for (const auto& [field, value] : row.fields())
                if (givesItems(table, field) || isAmong(kMakers, table))
                    eachWord(toJson(value), [&](const std::string& word) {
                        // The words include item ids, keys and numbers; only ids of gear go on.
                        if (!Practice::table("GameEquips").has(word)) return;
                        // One piece named by a boss stands for all places of its kind and family,
                        // while any other source counts only for the place of the very piece it
                        // names. The tier is ignored in both.
                        if (isAmong(kBosses, table)) sets.insert(kindOf(word) + " " + familyOf(word));
                        else pieces.insert(word.substr(0, word.size() - kPlaceAndTier + kPlace));
                    });
    }
    std::map<std::string, std::string> missing;
    for (const Value& piece : rows("GameEquips").items()) {
        const std::string id = piece["id"].str(), place = id.substr(0, id.size() - kPlaceAndTier + kPlace);
        // A place is filled if a piece for it is given directly or if a boss drops the set it
        // belongs to.
        if (!isAmong(kNotWorn, kindOf(id)) && !pieces.contains(place) && !sets.contains(kindOf(id) + " " + familyOf(id)))
            missing.emplace(place, piece["name"][1].str());
    }
    for (const auto& [place, piece] : missing) ADD_FAILURE() << "nothing gives " << place << ", " << piece;
}
