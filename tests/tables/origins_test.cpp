// Where tips say that items come from, and that each place for gear can be filled: over all design tables and the practice game's rules.
#include <gtest/gtest.h>

#include <vector>

#include "app/manager/config/GameConfigManager.h"
#include "app/util.h"
#include "core/json.h"
#include "practice/game.h"
#include "practice/rules/tables.h"
#include "practice/world/bag.h"
#include "tables/goods.h"

using namespace Goods;
using Practice::readGoods;
using Practice::rows;

namespace {

struct Pool {
    const char* name;                              // as a tip calls it
    std::string_view tables;
    int type = 0;                                  // of the rows, where kinds of places share a table
};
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
    if (goods["shopId"] == "II3001001") return "商城(需省钻秘笈)";
    for (const auto& [type, name] : kShops)
        if (goods["type"] == type) return name;
    return "";
}

using Sources = std::map<std::string, std::set<std::string>>;      // the items of each, by its name

// Bosses that the hall does not list are called by their map. Who shows a rare treasure drops any of its level.
void readBosses(Sources& sources) {
    const std::map<int, const char*> pages(std::begin(kBossPages), std::end(kBossPages));
    for (const Value& boss : rows("GameTJBoss").items()) {
        const Value group = Practice::table("GameBossgroup")[boss["groupId"].str()];
        const auto page = pages.find(group["tabType"].i());
        const std::string place = boss["isShow"] || page == pages.end() ? Practice::table("GameMaps")[boss["mapId"].str()]["name"].str()
                                                                        : page->second;
        eachItem(group["rewardItem"].str(), [&](const std::string& id) {
            sources[place].insert(id);
            if (const Value treasure = Practice::table("GameZhenBao")[id])
                for (const Value& other : rows("GameZhenBao").items())
                    if (other["lv"] == treasure["lv"]) sources[place].insert(other["id"].str());
        });
    }
    sources["星宿BOSS"].insert("I5600020");        // counted as points
}

Sources sourcesOfItems() {
    Sources sources;
    auto add = [&](const char* source, const Value& goods) {
        eachItem(toJson(goods), [&](const std::string& id) { sources[source].insert(id); });
    };
    for (const Value& row : rows("GameShop").items()) add(shopOf(row).c_str(), row["itemId"]);
    for (const Value& row : rows("GameComposite").items()) add("合成", row["id"]);
    for (const Value& row : rows("GameEquips").items()) add("分解装备", row["deReceive"]);
    for (const Value& event : rows("GameActivity").items())
        add(event["name"].str().c_str(), List{event["fbInfoPanelItems"], event["rewardPanelItems"]});
    for (const Pool& pool : kPools)
        for (const std::string& table : util::split(pool.tables, " "))
            for (const Value& row : rows(table).items())
                for (const auto& [field, value] : row.fields())
                    if (givesItems(table, field) && (!pool.type || row["type"] == pool.type)) add(pool.name, value);
    Flow ofTheOperator;
    readRules(veteran()["operator"], "", ofTheOperator);
    const Practice::Rulebook& book = Practice::Rulebook::ofTheFiles();
    for (const std::string& name : book.names())
        for (const Practice::Rule& rule : book.named(name))
            if (rule.where.find("operator") != rule.where.npos) readRules(rule.steps, rule.where, ofTheOperator);
    for (const auto& [id, where] : ofTheOperator.given) sources["活动"].insert(id);
    for (const Value& row : rows("GameOpenSvrSubActive").items()) {
        const std::string event = Practice::table("GameOpenSvrActive")[row["pid"]]["activeName"].str() + "活动";
        eachItem(toJson(row["rewardPar"]), [&](const std::string& id) { sources[event].insert(id); });
    }
    readBosses(sources);
    return sources;
}

std::vector<std::string> placesNamedBy(const Value& item) {
    constexpr std::string_view kHead = "【产出途径】";
    const std::string way = item["getWay"].str();
    if (way.empty()) return {};
    EXPECT_TRUE(way.starts_with(kHead)) << item["id"].str();
    return util::split(way.substr(kHead.size()), "、");
}

}  // namespace

// Each place that a tip names gives the item.
TEST(Goods, ATipNamesWhereItsItemComesFrom) {
    const Sources sources = sourcesOfItems();
    for (const Value& item : rows("GameItems").items()) {
        const std::string id = item["id"].str();
        for (const std::string& name : placesNamedBy(item)) {
            const auto source = sources.find(name);
            EXPECT_TRUE(source == sources.end() ? isAmong(kOwnWays, name) : source->second.contains(id))
                << id << " " << item["name"][1].str() << " isn't from " << name;
        }
    }
}

TEST(Goods, WhatAShopSellsNamesTheShop) {
    for (const Value& row : rows("GameShop").items()) {
        const std::vector<std::string> places = placesNamedBy(Practice::itemRow(row["itemId"]));
        const std::string shop = shopOf(row);
        EXPECT_TRUE(shop.empty() || std::ranges::find(places, shop) != places.end())
            << told("GameShop", row) << " isn't told to be from " << shop;
    }
}

// What is asked for and can be got tells where; so does the help for who lacks it.
TEST(Goods, WhatIsAskedForTellsWhereItComesFrom) {
    constexpr int kCurrency = 31, kTitle = 29, kCard = 51;
    const Flow goods = all();
    for (const auto& [id, where] : goods.given) {
        const Value item = Practice::itemRow(id);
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
                const std::string tip = Practice::itemRow(row["tupoId"])["desc"][1].str();
                EXPECT_NE(tip.find("突破"), tip.npos) << told(table, row) << ": " << tip;
            }
    for (const char* table : {"GameFabaoSkills", "GameShenShouSkill", "GameAnQiSkill"})
        for (const Value& row : rows(table).items())
            for (const Practice::Good& book : readGoods(row["itemId"])) {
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
    constexpr size_t kPlaceAndTier = 5, kPlace = 2;
    auto kindOf = [](const std::string& id) { return id.substr(0, id.size() - kPlaceAndTier); };
    // Ordinary gear, beasts' and demon slayers' gear share their letters: the atlas tells them apart.
    auto familyOf = [](const std::string& id) {
        for (const Value& family : rows("GameEquipTuJian").items())
            for (const Value& place : family["type"].items())
                if (place == Practice::table("GameEquips")[id]["type2"]) return family["id"].str();
        return std::string();
    };
    std::set<std::string> pieces, sets;            // "JE3003" and "JE30 6"
    for (const GameConfigManager::Table* holder : GameConfigManager::allTables()) {
        const std::string table = holder->file();
        if (table == "GameEquips") continue;
        for (const Value& row : rows(table).items())
            for (const auto& [field, value] : row.fields())
                if (givesItems(table, field) || isAmong(kMakers, table))
                    eachWord(toJson(value), [&](const std::string& word) {
                        if (!Practice::table("GameEquips").has(word)) return;
                        if (isAmong(kBosses, table)) sets.insert(kindOf(word) + " " + familyOf(word));
                        else pieces.insert(word.substr(0, word.size() - kPlaceAndTier + kPlace));
                    });
    }
    std::map<std::string, std::string> missing;
    for (const Value& piece : rows("GameEquips").items()) {
        const std::string id = piece["id"].str(), place = id.substr(0, id.size() - kPlaceAndTier + kPlace);
        if (!isAmong(kNotWorn, kindOf(id)) && !pieces.contains(place) && !sets.contains(kindOf(id) + " " + familyOf(id)))
            missing.emplace(place, piece["name"][1].str());
    }
    for (const auto& [place, piece] : missing) ADD_FAILURE() << "nothing gives " << place << ", " << piece;
}
