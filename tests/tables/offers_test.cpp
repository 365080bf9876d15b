// What is sold serves who can buy it, and has an order of its own: over all design tables and the practice game's rules.
#include <gtest/gtest.h>

#include "app/manager/config/GameConfigManager.h"
#include "app/util.h"
#include "core/json.h"
#include "practice/rules/tables.h"
#include "practice/world/bag.h"
#include "tables/goods.h"

using namespace Goods;
using Practice::rows;

namespace {

// Events that sell one thing or a few, each for diamonds or money
constexpr std::string_view kPaidOffers = " kf_cwxy kf_zszf kf_zbtq kf_zzzl kf_zzhw kf_xyld kf_jrbg kf_sssg ";

// The goods id that pays for each offer, of those whose order names nothing else.
std::vector<std::pair<int, std::string>> ordersByGoods() {
    std::vector<std::pair<int, std::string>> orders;
    auto add = [&](const Value& goods, const std::string& offer) {
        if (int id = numberOf(util::split(goods.str(), ":")[0], 0); id > 0) orders.emplace_back(id, offer);
    };
    for (const Value& row : rows("GameOpenSvrSubActive").items())
        if (isAmong(kPaidOffers, row["pid"].str())) add(row["completeConditionPar"][1], told("GameOpenSvrSubActive", row));
    for (const Value& row : rows("GameSmlbActive").items()) add(row["goodsId"], told("GameSmlbActive", row));
    for (const char* table : {"GameFeiJianTyhd", "GameYiShouTyhd"})
        for (const Value& row : rows(table).items()) add(row["gold"], told(table, row));
    for (const char* table : {"GameZhenfaHdConst", "GameSevenDaysConst", "GameWeekHuoYueDuConst", "GameZztxzConst"})
        for (const Value& row : rows(table).items())
            if (std::string key = row["key"].str(); key.ends_with("oodId") || key == "gold" || key == "rechargeGold")
                add(row["value"], told(table, row));
    for (const auto& [page, content] : veteran()["operator"]["pages"].fields())
        for (const Value& row : content["rows"].items())
            add(row["goodId"], "the operator's page " + std::string(page.text()) + ": " + toJson(row));
    return orders;
}

void loadTables() {
    GameConfigManager::load();
    GameConfigManager::loadItemCfg();
    GameConfigManager::loadEquipCfg();
}
void dropTables() {
    for (GameConfigManager::Table* table : GameConfigManager::allTables()) table->drop();
}

struct Opening { double day = 1, level = 1; };

// When the first system opens that takes the goods, by their id.
std::map<std::string, Opening> openings() {
    struct Use { std::string_view of, system; };   // a table that takes the goods, the effect of their use, or one item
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
        {"I5600049", "so_368_a"},
    };
    constexpr std::pair<int, const char*> kConsecrations[]{{1, "so_1043"}, {2, "so_1044"}, {3, "so_1181"}, {5, "so_1189"}};
    auto openingOf = [](std::string_view system) -> Opening {
        constexpr int kByDayAndLevel = 7;
        const Value row = Practice::table("SysOpens")[system], par = row["par"];
        return {row["mode"] == kByDayAndLevel ? par[1].num() : 1, par[par.size()].num()};
    };
    std::map<std::string, Opening> opens;          // the first of its uses
    auto note = [&](const std::string& id, Opening use) {
        Opening& first = opens.emplace(id, use).first->second;
        first = {std::min(first.day, use.day), std::min(first.level, use.level)};
    };
    for (const auto& [of, system] : kUses)
        if (of.starts_with("M_")) {
            for (const Value& item : rows("GameItems").items())
                if (item["useMPId"][1] == of) note(item["id"].str(), openingOf(system));
        } else {
            const std::string name(of);
            eachItem(isItem(name) ? name : toJson(rows(name)), [&](const std::string& id) { note(id, openingOf(system)); });
        }
    for (const Value& realm : rows("QilingTransfer").items())
        eachItem(realm["needItem"].str(), [&](const std::string& ticket) { note(ticket, {.level = realm["lv"].num()}); });
    for (const auto& [type, system] : kConsecrations)
        for (const Value& row : rows("GameKaiGuangCfg").items())
            if (row["type"] == type) eachItem(toJson(row), [&, use = openingOf(system)](const std::string& id) { note(id, use); });
    return opens;
}

}  // namespace

// Nobody is sold what he has no use for yet. The mall's windows tell the level from which a thing can be bought.
TEST(Goods, NothingIsSoldOrComposedBeforeItsSystemOpens) {
    const auto opens = openings();
    const auto expectOpen = [&](const char* table, const Value& row, const Value& item, const Opening& offer) {
        const auto use = opens.find(plainId(item));
        if (use == opens.end()) return;
        EXPECT_GE(offer.level, use->second.level) << told(table, row) << " " << Practice::itemRow(item)["name"][1].str();
        EXPECT_GE(offer.day, use->second.day) << told(table, row) << " " << Practice::itemRow(item)["name"][1].str();
    };
    constexpr int kCrossServerShop = 100;          // counts its days from 0
    for (const Value& row : rows("GameShop").items()) {
        const double day = row["type"] == kCrossServerShop ? row["showDay"].num() + 1 : row["buyDay"].num();
        expectOpen("GameShop", row, row["itemId"], {day, row["buylv"].num()});
    }
    for (const Value& row : rows("GameComposite").items())
        expectOpen("GameComposite", row, row["id"], {std::max(1.0, row["openday"].num()), row["openlv"].num()});
}

// Also what a chest holds. An event sells from the level on at which its button comes.
TEST(Goods, WhatIsSoldFromALevelOnCanBeUsedFromThatLevelOn) {
    constexpr std::pair<const char*, std::string_view> kOwnTables[]{
        {"GameRongYuActive", "ryzl"}, {"GameSQZLReward", "sqzl"}, {"GameFeiJianTyhd", "kf_yjcf"}, {"GameYiShouTyhd", "kf_ygys"}};
    loadTables();
    const auto expectUse = [](const Value& id, const Value& level, const std::string& offer) {
        EXPECT_GE(std::max(1, level.i()), GameConfigManager::usableFrom(id)) << offer << " sells " << id.str();
    };
    for (const Value& row : rows("GameShop").items()) expectUse(row["itemId"], row["buylv"], told("GameShop", row));
    for (const Value& event : rows("SysOpens").items()) {
        const Value level = event["par"][event["par"].size()];
        const auto expectAll = [&](const Value& goods) {
            eachItem(toJson(goods), [&](const std::string& id) { expectUse(id, level, event["name"].str()); });
        };
        for (const auto& [table, activity] : kOwnTables)
            if (event["activityId"] == activity) expectAll(rows(table));
        for (const Value& row : rows("GameOpenSvrSubActive").items())
            if (isAmong(kPaidOffers, row["pid"].str()) && row["pid"] == event["activityId"]) expectAll(row["rewardPar"]);
    }
    dropTables();
}

// What a pack mainly holds stands first in it.
TEST(Goods, APackForMoneyNamesTheLevelThatItsGoodsAskFor) {
    constexpr int kReachedAtOnce = 60;
    loadTables();
    for (const Value& gift : rows("GameGift").items()) {
        const int level = GameConfigManager::usableFrom(util::split(gift["itemId"].str(), ",")[0]);
        const bool isNamed = gift["name"].str().find(std::to_string(level) + "级") != std::string::npos;
        if (gift["price"].num() > 0) EXPECT_EQ(isNamed, level > kReachedAtOnce) << told("GameGift", gift);
    }
    dropTables();
}

TEST(Goods, TheirLevelIsThatOfTheirSystem) {
    loadTables();
    constexpr int kCurrency = 31;                  // a type
    for (const auto& [id, use] : openings())       // what fills a purse may be used before
        if (const Value item = Practice::itemRow(id); item && item["type"] != kCurrency && !item["useMPId"])
            EXPECT_EQ(GameConfigManager::usableFrom(id), use.level) << id << " " << item["name"][1].str();
    dropTables();
}

TEST(Goods, WhatIsRecommendedTodayIsOnOffer) {
    for (const Value& row : rows("GameJinRiTuiJian").items()) {
        const Value offer = row["pars"][2];
        if (row["pars"][1] == "kf_th009")
            EXPECT_EQ(rows("GameSpecialGift")[row["cmd"][4]]["index"], offer)
                << "the page opens another gift than " << told("GameJinRiTuiJian", row);
        for (const Value& sold : rows("GameOpenSvrSubActive").items()) {
            const Value days = util::splitList(sold["completeConditionPar"][3], "-");
            if (!offer.isText() || sold["id"] != offer || !days[2]) continue;
            const bool lasts = row["endTime"].i() != 0 && row["endTime"].i() <= days[2].i() && row["startTime"].i() >= days[1].i();
            EXPECT_TRUE(lasts) << told("GameOpenSvrSubActive", sold) << " is recommended on other days";
        }
    }
}

// An order names its goods alone, unless it pays for one of the gift packs.
TEST(Goods, EachOfferForMoneyHasAnOrderOfItsOwn) {
    std::map<int, std::string> offers, sold;
    for (const Value& gift : rows("GameGift").items())
        if (gift["type"] != 7) offers.emplace(gift["goodId"].i(), told("GameGift", gift));
    for (const Value& goods : rows("GameRecharge").items()) sold[goods["goodId"].i()] += goods["phoneType"].str();
    for (const auto& [id, offer] : ordersByGoods()) {
        auto [other, isNew] = offers.emplace(id, offer);
        EXPECT_TRUE(isNew) << id << " pays for both " << offer << " and " << other->second;
        EXPECT_EQ(sold[id], "12") << offer << " lacks its goods for one kind of phone";
    }
}
