// The design data as the client reads it.
#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>
#include <map>
#include <set>

#include "app/const/ItemConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"
#include "app/util.h"
#include "core/json.h"
#include "core/random.h"
#include "practice/rules/tables.h"

using namespace GameConfigManager;

namespace {

// Loads the design tables once for the whole suite. The tests share them along with net() and the
// device, so whatever a test changes there it has to put back, as WaysBetweenMaps does by loading
// mapTransfer again.
class TableRows : public testing::Test {
protected:
    static void SetUpTestSuite() {
        load();
        secondLoadData();
        loadItemCfg();
        loadEquipCfg();
        loadErrorMsgCfg();
        loadSkillCfg();
        loadCompositeCfg();
        loadMapCfgs();
        loadMonstersCfg();
        loadPlayerLevelCfg();
    }
    // Drops each table in the list, not just those loaded above, so that a later suite in the same
    // program begins without rows left over from this one.
    static void TearDownTestSuite() {
        for (Table* table : allTables()) table->drop();
    }
};

// The ids in a text: "I2300001,7;_I3100003,1" names two items.
template <class F> void eachWord(std::string_view text, const F& f) {
    // Cuts at whatever is neither letter nor digit. The example gives I2300001, 7, I3100003 and 1:
    // the numbers come along as words, and it is left to the caller to tell ids from amounts.
    for (size_t at = 0; at < text.size();) {
        size_t end = at;
        while (end < text.size() && std::isalnum(static_cast<unsigned char>(text[end]))) ++end;
        // Two separators in a row, as in ";_", leave an empty word between them, which is skipped.
        if (end > at) f(text.substr(at, end - at));
        at = end + 1;
    }
}

// Every text and number of a table, with the field that it stands in. A constant without a key is the server's: no lookup reaches it.
template <class F> void eachValue(const Value& value, std::string_view name, const F& f) {
    if (value.isRecord() && value.size() == 1 && value.has("value")) return;
    if (value.isText() || value.isNumber()) f(name, value);
    // Items of a list keep the name of the field that holds the list, so a number inside a list of
    // skills still counts as one of a skill field.
    for (const Value& item : value.items()) eachValue(item, name, f);
    // A field whose name starts with "resId" is left out with all that is below it. Whether the
    // key is a number is asked first, so that the prefix is looked for in text keys alone.
    for (const auto& [key, field] : value.fields())
        if (key.isNumber() || !key.text().starts_with("resId")) eachValue(field, key.text(), f);
}

// The prefix, then at least so many digits and nothing else up to the end. "FSE" with seven digits
// therefore isn't taken for "FS", as an E follows where digits must stand; an id with more digits
// than asked still counts.
bool looksLike(std::string_view word, std::string_view prefix, size_t digits) {
    return word.size() >= prefix.size() + digits && word.starts_with(prefix) &&
           word.find_first_not_of("0123456789", prefix.size()) == word.npos;
}

}  // namespace

// An item, monster, NPC, map, skill or attribute that any row names has a row of its own.
TEST_F(TableRows, NameOnlyWhatExists) {
    // An id is looked up in the table of the kind whose prefix and digits it fits. Several
    // prefixes may lead to one table, and a new kind of id goes unchecked until it has an entry
    // here.
    struct Kind { const char* prefix; size_t digits; Table& table; };
    const Kind kinds[]{
        {"I", 7, itemConfigs},   {"LH", 7, equipConfigs},  {"MH", 8, equipConfigs},  {"E", 7, equipConfigs},  {"CE", 7, equipConfigs},
        {"FS", 7, equipConfigs}, {"FSE", 7, equipConfigs}, {"HS", 7, equipConfigs},  {"LD", 7, equipConfigs}, {"ZS", 7, equipConfigs},
        {"Mo", 7, gameMonsters}, {"Mb", 6, gameMonsters},  {"Mbf", 7, gameMonsters}, {"N", 7, gameNpcs},      {"m", 5, gameMaps},
    };
    // A set, so that an id which many rows of a table name is reported once for that table, and in
    // a steady order.
    std::set<std::string> missing;
    for (Table* table : allTables())
        eachValue(table->all(), {}, [&](std::string_view field, const Value& value) {
            auto miss = [&](const Value& what) { missing.insert(std::string(table->file()) + " names " + what.str()); };
            if (value.isNumber()) {                // a full skill id, unless its level is left open
                // A full id is the skill times 1000 plus its level: 250001001 is skill 250001 at
                // level 1. A remainder of 0, as in 250001000, is a level left open and isn't
                // looked up. The bound of 1e8 keeps short numbers out.
                if (field.starts_with("skill") && value.num() > 1e8 && value.i64() % 1000 && !getSkillById(value)) miss(value);
                return;
            }
            std::string text = value.str();
            eachWord(text, [&](std::string_view word) {
                for (const auto& [prefix, digits, rows] : kinds)
                    if (looksLike(word, prefix, digits) && !rows[word]) miss(word);
            });
            // Such a text may list attributes with ";" between them; the last one is looked up.
            if (field.starts_with("magic") && text.ends_with("_zl_a") && !getMagicCfg(util::split(text, ";").back())) miss(text);
        });
    for (const std::string& line : missing) ADD_FAILURE() << line;
}

TEST_F(TableRows, GlobalParameters) {
    EXPECT_EQ(getGlobalPars("bagMax"), 100);
    // A key without a row gives nothing, not 0 or an error, and callers can ask for that with
    // isNothing.
    EXPECT_TRUE(getGlobalPars("no such").isNothing() && getGlobalInt("petdialog").isNothing());
    EXPECT_TRUE(kuafuLocalSendCode.contains(453) && !kuafuLocalSendCode.contains(0));
    for (int loginOfCrossServer : {452, 2090, 2706}) EXPECT_FALSE(kuafuLocalSendCode.contains(loginOfCrossServer));

    // The lookup takes no arguments: it reads kind and round from net(), so both are set before
    // each call.
    auto rounds = [](int kind, int round) {
        net().xunBaoType = kind;
        net().xunBaoRound = round;
        return getGlobalXunbaoPars();
    };
    // For kind 1 the round decides, 80 in round 2 and 50 in round 5. Kind 3 gives 0.
    EXPECT_EQ((std::vector{rounds(1, 2), rounds(1, 5), rounds(2, 1), rounds(3, 1)}), (std::vector{80, 50, 30, 0}));
    // Clears kind and round, which the tests after this one would otherwise find in net().
    net().initFields();

    // A fixed seed makes the random pick the same in each run, so that a failure can be repeated.
    seedRandom(3);
    HeroLine line = getRandomHeroTalk();
    EXPECT_TRUE(!line.text.empty() && line.delay >= 20);
    EXPECT_EQ(heroTalkCfg.maxLevel, 60);
    // 0 and nothing are different answers: 3 gives 0, while 11 is past what the table knows and
    // gives nothing.
    EXPECT_EQ(gameWingEffect(3), 0);
    EXPECT_EQ(gameWingEffect(10), 403027);
    EXPECT_TRUE(gameWingEffect(11).isNothing());
}

TEST_F(TableRows, Items) {
    // An item is found with or without the leading "_", and both ways lead to the same row. The
    // check for gear in the next line doesn't take the mark off, so there it has to be gone
    // already.
    EXPECT_TRUE(getItemInfo("_I3100003") && getItemInfo("_I3100003") == getItemInfo("I3100003"));
    EXPECT_TRUE(checkIsEquip("CE3001001") && !checkIsEquip("_CE3001001") && getItemInfo("no such").isNothing());
    // The levels stand at the edges of the steps: 349 still gets I7003001, and 350 is the first to
    // get I7004001.
    struct { int level; Value pill; } pills[] = {{0, "I3510001"}, {150, "I7000001"}, {200, "I7002001"}, {349, "I7003001"}, {350, "I7004001"}, {1000, "I7009001"}};
    for (const auto& [level, pill] : pills) EXPECT_EQ(getDanByLevel(level), pill) << level;
    EXPECT_EQ(getFakeItemId(2), "I3100003");
    EXPECT_TRUE(getItemInfo("I2600001")["isMaterial"] == 1 && !getItemInfo("I2100001")["isMaterial"])
        << "picking up can leave out materials";
    // Goes over each row of the table, so that a new item is checked without being listed here. A
    // digit must stand somewhere in the path; whether the picture's file exists isn't looked at.
    for (const Value& item : Practice::rows("GameItems").items()) {
        std::string picture = ItemConst::getItemIconPath(item["id"]);
        EXPECT_TRUE(std::ranges::any_of(picture, [](char c) { return std::isdigit(static_cast<unsigned char>(c)); }))
            << item["id"].str() << ": " << picture;
    }
}

TEST_F(TableRows, GearOfOneKindIsWornInOnePlace) {
    constexpr int kSpirit = 4;                     // a type whose pieces fit several places
    constexpr int kOfTheFurnace = 1;               // a "type3": levels, which are never in a bag
    // The place of the first piece seen, by type and type2. Later pieces of that pair must agree
    // with it, so the order of the rows decides which of two that differ is reported.
    std::map<std::pair<int, int>, Value> places;
    for (const Value& piece : equipConfigs.rows().items()) {
        if (piece["type"] == kSpirit || piece["type3"] == kOfTheFurnace) continue;
        // try_emplace leaves an entry that is already there as it is, and its first part points to
        // the entry in either case. For the first piece of a pair the comparison below thus holds
        // by itself.
        const auto& [kind, place] = *places.try_emplace({piece["type"].i(), piece["type2"].i()}, piece["place"]).first;
        EXPECT_EQ(piece["place"], place) << piece["id"].str() << " " << ItemConst::getItemName(piece["id"]);
    }
}

TEST_F(TableRows, EachMarketCategoryListsGoodsOfItsOwn) {
    // Both fields are lists in a text and must have equally many parts: "a;b;c" beside "x;y" would
    // fail.
    for (const Value& row : GameAuctionRole.rows().items())
        EXPECT_EQ(util::split(row["par"].str(), ";").size(), util::split(row["parRes"].str(), ";").size()) << row["subtitle"].str();
}

TEST_F(TableRows, TextsSkillsAndPets) {
    EXPECT_EQ(getErrorIdByCode(1965), "e_xingbi");
    // The text comes with its mark p{0} still in it; the lookup doesn't fill it in.
    EXPECT_EQ(getErrorByCodeId(6)["value"], "强化成功，强化至+p{0}");
    EXPECT_TRUE(getErrorByCodeId(-1).isNothing());
    // Id and level may come apart or joined, the id as number or as text, and the same row is
    // found. A level without a row gives nothing, not the nearest level.
    EXPECT_TRUE(getSkill("250001", 1) && getSkill(250001, 1) == getSkillById("250001001") && getSkill(250001, 99).isNothing());
    EXPECT_EQ(getBuff("CombaBuff1")["skill"][2], 100010);
    // One row by grade, by level and by the lookup for grades. The numbers fit ten levels to a
    // grade: grade 8 begins at 7 * 10 + 1 = 71, and step 10 of grade 2 is level 10 + 10 = 20.
    EXPECT_TRUE(getHero(8) && getHero(8) == getHeroByLv("71") && getHero(8) == getHeroByGrade(8));
    EXPECT_EQ(getHero(2, 10)["lv"], 20);
    EXPECT_EQ(getHero(1001)["id"], 1001);
}

TEST_F(TableRows, WaysBetweenMaps) {
    Value gate = getMapTeleport("m10101", "m30203");
    int x = gate["x"].i(), y = gate["y"].i();
    EXPECT_EQ(mMiniMapConn("m10101")[1], "m30203");
    // The gate is also found from a neighbouring cell, here one to the left and one further in y,
    // but no longer from two cells away.
    EXPECT_TRUE(getMapTransfer("m10101", x - 1, y + 1) == gate && getMapTransfer("m10101", x + 2, y).isNothing());
    // Opened on the very cell of the gate, so that both ways fit and the next line can tell which
    // one is preferred.
    addDynamicTransfer("m10101", x, y, "m30204");
    EXPECT_EQ(getMapTransfer("m10101", x, y)["type"], -1) << "a way that opened while playing comes first";
    // The lookup by two maps doesn't see ways opened while playing, only the one by place does.
    EXPECT_TRUE(getMapTeleport("m10101", "m30204").isNothing());
    // Puts the rows of the file back, because the suite shares this table and a load is a new
    // copy.
    mapTransfer.load();
    EXPECT_TRUE(getMapReliveInfo("no such").isNothing() && !checkMapIsFuBen("no such") && checkMapIsFuBen("m80801"));
}

TEST_F(TableRows, MonstersAndWhereToHuntThem) {
    EXPECT_EQ(getMonster("cj8010101")["quality"], 2) << "what can be collected stands among the monsters";
    EXPECT_EQ(getTask("T10040011")["monsterId"], "Mo9900001");
    // The second number must lie in a range that the first one has: 1 finds a map at 199 but none
    // at 0.
    EXPECT_TRUE(getMonsterRandomMap(3, 100).isNothing() && getMonsterRandomMap(1, 0).isNothing() && getMonsterRandomMap(1, 199));
    EXPECT_EQ(getMonsterRandomMap(7, 224), "m30304");
    // A level may be a number or a text. 12.5 isn't rounded down to 12 but finds nothing.
    EXPECT_TRUE(getPlayerLevelCfg(12) && getPlayerLevelCfg(12) == getPlayerLevelCfg("12") && getPlayerLevelCfg(12.5).isNothing());
    EXPECT_EQ(getAttributePower("mixYsAttack_zl")["value"], 800000);
}

TEST_F(TableRows, TreasureHuntAndFurnace) {
    // Joins one field of the rows in their order, so that one comparison covers which rows came,
    // how many and in what order. Each entry ends with a space, the last one too.
    auto ids = [](const Value& rows, Key field) {
        std::string all;
        for (const Value& row : rows.items()) all += row[field].str() + " ";
        return all;
    };
    EXPECT_EQ(ids(getTreasureFen(0), "index"), "1 2 3 4 ");
    EXPECT_EQ(ids(getTreasureFen(0, 3), "index"), "1 2 3 ") << "the fourth is offered from day 8";
    EXPECT_EQ(ids(getServiceXunBao("2"), "itemId"), ids(getServiceXunBao(2, 1), "itemId"));
    EXPECT_TRUE(isShowXunBaoXyd(1) && !isShowXunBaoXyd(9));
    // 60 gives 10 and 100 gives 30 for type 1, whereas the unknown type 9 gives 0 and not nothing,
    // so the result can be used as a number.
    EXPECT_EQ((std::vector{getXunBaoXyd(1, 60), getXunBaoXyd(1, 100), getXunBaoXyd(9, 100)}), (std::vector{10, 30, 0}));
    EXPECT_TRUE(getGuildInfo12Bylevel(1) == getGameGuard()["6"] && getGuildInfo6Bylevel(6).isNothing());
    EXPECT_TRUE(getYuanSuFuMoCfgs(1, 0) && getYuanSuFuMoCfgs(1).isNothing());
    EXPECT_EQ(getShenluModelByType(0)[1]["index"], 1);
    EXPECT_EQ(getWeekReward()[1][2][4]["award"][1], "I2300001");
}

TEST_F(TableRows, BossesAndGuild) {
    EXPECT_EQ(getJZBossCfg()[2].size(), 2u) << "the maps with bosses of grade 2";
    EXPECT_TRUE(checkIsFuLiBoss("b101") && !checkIsFuLiBoss("no such"));
    EXPECT_EQ(getBossGroupByMonsterId("Mb3010101")["bossName"], "夔牛");
    // Entries are parted by ";" and each holds index, value and rewards: "1,30,b&c" becomes index
    // 1, value 30 and the list b, c. The input begins with the third rank, to show that the result
    // is put in order.
    Value ranks = getSxRankRewards({{"rankRewards", "3,10,a;1,30,b&c;2,20,d"}});
    EXPECT_EQ(toJson(ranks),
              R"([{"index":1,"value":30,"reward":["b","c"]},{"index":2,"value":20,"reward":["d"]},{"index":3,"value":10,"reward":["a"]}])");
    EXPECT_EQ(getBeastAttributeByLvAndProp(1, "hp_zl_a"), 57);
    EXPECT_TRUE(getBeastAttributeByLvAndProp(1, "lucky_zl").isNothing());
    EXPECT_EQ(getGameMgGezi(29, "kf_jpmgbz")["type"], 3);
    EXPECT_EQ(getGameMgGezi(99, "kf_jpmgbz").size(), 30u) << "a cell that is missing gives the whole board";
    EXPECT_EQ(getYuanSuStrengthenMagicTypeAndLevel(31, 0)["attributeId"][1], "fengattack_zl");
}

// What a player is offered depends on the channel, the server, the day and the level.
TEST_F(TableRows, OffersForThisPlayer) {
    PlatformManager::device().platformId = "45062";
    // 2400 and 2401 lie on either side of the bound between the two ranges. The name without a
    // number belongs to neither.
    for (auto [server, ranges] : {std::pair{"yy_s2400", "1-2400"}, {"yy_s2401", "2401-99999"}, {"yy", ""}}) {
        net().mServerID = server;
        EXPECT_EQ(getGameChaojiVip()["server"].str(), ranges) << server;
    }
    PlatformManager::device().platformId = "kzgame";
    net().mServerID = "yy_s5000";
    EXPECT_EQ(getGameTempActive().size(), 1u) << "not the hall's gift of older servers, nor that of another device";
    // The device is shared by the whole program and goes back to its defaults before other offers
    // are asked for.
    PlatformManager::device() = {};

    // The plain id finds goods whose own id bears the "_" mark.
    EXPECT_EQ(getGoodsCfgByItemId("I2100001")["itemId"], "_I2100001");
    EXPECT_TRUE(getGoodsCfgByItemId("I4303004").isNothing()) << "goods of tab 99 are not found by item";
    EXPECT_TRUE(getGoodsCfgByItemId("I2100001", 3).isNothing());

    // The level is read from net(), not passed in, so it has to be set before the lookups that
    // follow.
    net().mLevel = 11;                             // the first boss has fallen
    for (const auto& [id, page] : getGongLue().fields())
        if (page["type"] != 1) EXPECT_TRUE(getGameStrongerByType(page["id"].i())) << "no advice for a beginner: " << page["name"].str();
    net().mLevel = 60;
    EXPECT_EQ(getGameStrongerByType(6).size(), 4u);
    EXPECT_EQ(getGameStrongerByType(6)[1]["subType"], "寻宝");
    EXPECT_TRUE(getGameLeijichongzhi() == gameNewLeijichongzhi.all()) << "until the login tells";
    // 0 isn't the same as not yet told: untold gives the new table, 0 the old one, and 7 the new
    // one again.
    net().mContinuityNewTime = 0;
    EXPECT_TRUE(getGameLeijichongzhi() == gameLeijichongzhi.all());
    net().mContinuityNewTime = 7;
    EXPECT_TRUE(getGameLeijichongzhi() == gameNewLeijichongzhi.all());

    // Merged three days ago, for the fourth time: the maze of versions 1 to 3 is over.
    net().initFields();
    net().serverCurTime = 1e12;
    net().serverCurTimestamp = game::getTime();
    // Times are in milliseconds and 86400000 make a day. Two and a half days have passed, so this
    // is the third day, well away from midnight on either side.
    net().serverOpenTime = net().serverMergerTime = 1e12 - 2.5 * 86400000;
    auto running = [](const char* group) { return getOpenSvrByHdId(group, true).size(); };
    net().hefuVersion = 2;
    // Counted first with a version that has the maze, so that the check below needs no fixed
    // number of events and holds when others are added.
    const size_t withMaze = running("kf_hfqd");
    net().hefuVersion = 4;
    EXPECT_EQ(running("kf_hfqd"), withMaze - 1);
    EXPECT_EQ(running("kf_lvcompete"), 3u) << "the contests of days 1 to 3";
    net().initFields();
}

TEST_F(TableRows, ValuesWrittenAsTexts) {
    // Type 2 is shown in larger units: 150 becomes 1.5 of type 3, a hundredth, while 90 is too
    // little for that and becomes 9 of type 2, a tenth. Type 0 stays as it is.
    struct { int type; double amount; int shownType; double shown; } rewards[] = {{2, 150, 3, 1.5}, {2, 90, 2, 9}, {0, 150, 0, 150}};
    for (auto [type, amount, shownType, shown] : rewards) {
        RecycleReward reward = getRealRecycleType(type, amount);
        EXPECT_TRUE(reward.type == shownType && reward.amount == shown) << type << " " << amount;
    }
    EXPECT_EQ(getRecycleByType(0, 1).size(), 42u);
    // Leaving out the second argument means 0.
    EXPECT_EQ(getRecycleByType(0).size(), getRecycleByType(0, 0).size());
    EXPECT_EQ(getGameHfthGift(0, "-1", "kf_hfth")["nextId"], -1);
    EXPECT_EQ(getGameHfthGift(1, "1", "kf_hfth")["buyId"], "I2203001,120");
    EXPECT_EQ(getGameSmshopConst(5), 100);
    EXPECT_EQ(getGameSmshopConst(0), 50);
    EXPECT_EQ(getYuanShenConstByKey("count"), 1);
    EXPECT_EQ(getYuanShenConstByKey("gold")[3], "3,500");
    // The expected text shows what becomes of the parts: score and costs are numbers, and the days
    // are a list that stays text.
    EXPECT_EQ(toJson(getGameFeiShengJuanXian()[1]["index"][3]), R"({"score":300,"cost_num":3,"cost_value":400,"day":["45","9999"]})");
    EXPECT_EQ(getCMAwardInfo()["gold"][1], "1-7,2,100");
    EXPECT_EQ(getBuyShopConstByKey(1)[2], 200);
    EXPECT_EQ(getCangBaoTuCfg(true).size(), 3u);
    EXPECT_EQ(getFashionShowId("fs001", 2, 0), 210002) << "neither man nor woman shows as a woman";
    EXPECT_EQ(getFashionShowId("fs020", 1, 0, 0), 300151);
    // A piece that isn't known shows as 0, not as nothing.
    EXPECT_EQ(getFashionShowId("no such", 1, 0), 0);
}
