// The design data as the client reads it.
#include <gtest/gtest.h>

#include <cctype>
#include <set>

#include "app/manager/GameConfigManager.h"
#include "app/net/NetClient.h"
#include "core/json.h"
#include "core/random.h"

using namespace GameConfigManager;

namespace {

class TableRows : public testing::Test {
protected:
    static void SetUpTestSuite() {
        load();
        secondLoadData();
        loadItemCfg(), loadEquipCfg(), loadErrorMsgCfg(), loadSkillCfg(), loadCompositeCfg(), loadMapCfgs(), loadMonstersCfg(), loadPlayerLevelCfg();
    }
    static void TearDownTestSuite() {
        for (Table* table : allTables()) table->drop();
    }
};

// The ids in a text: "I2300001,7;_I3100003,1" names two items.
template <class F> void eachWord(std::string_view text, const F& f) {
    for (size_t at = 0; at < text.size();) {
        size_t end = at;
        while (end < text.size() && std::isalnum(static_cast<unsigned char>(text[end]))) ++end;
        if (end > at) f(text.substr(at, end - at));
        at = end + 1;
    }
}

template <class F> void eachText(const Value& value, const F& f) {
    if (value.isText()) f(value.view());
    for (const Value& item : value.items()) eachText(item, f);
    for (const auto& [key, field] : value.fields())
        if (key.isNumber() || !key.text().starts_with("resId")) eachText(field, f);
}

bool looksLike(std::string_view word, std::string_view prefix, size_t digits) {
    return word.size() == prefix.size() + digits && word.starts_with(prefix) && word.find_first_not_of("0123456789", prefix.size()) == word.npos;
}

}  // namespace

TEST_F(TableRows, NameOnlyWhatExists) {
    std::set<std::string> missing;
    auto check = [&](Table& table, bool world) {
        eachText(table.all(), [&](std::string_view text) {
            eachWord(text, [&](std::string_view word) {
                Value id(word);
                if (looksLike(word, "I", 7) ? !itemConfigs[id] : looksLike(word, "E", 7) ? !equipConfigs[id]
                    : world && (looksLike(word, "Mo", 7) || looksLike(word, "Mb", 7)) ? !gameMonsters[id]
                    : world && looksLike(word, "N", 7) ? !gameNpcs[id] : world && looksLike(word, "m", 5) && !gameMaps[id])
                    missing.insert(std::string(table.file()) + " names " + std::string(word));
            });
        });
    };
    for (Table* table : allTables()) check(*table, false);
    for (Table* table : {&gameMaps, &mapTransfer, &gameMapPublic, &mapEnters, &mapVipEnters, &gameMonsters, &monsterMap, &gameNpcs, &gameTasks}) check(*table, true);
    for (const std::string& line : missing) ADD_FAILURE() << line;
}

TEST_F(TableRows, GlobalParameters) {
    EXPECT_EQ(getGlobalPars("bagMax"), 100);
    EXPECT_TRUE(getGlobalPars("no such").isNothing() && getGlobalInt("petdialog").isNothing());
    EXPECT_TRUE(kuafuLocalSendCode.contains(453) && !kuafuLocalSendCode.contains(0));
    for (int loginOfCrossServer : {452, 2090, 2706}) EXPECT_FALSE(kuafuLocalSendCode.contains(loginOfCrossServer));

    auto rounds = [](int kind, int round) { return net().xunBaoType = kind, net().xunBaoRound = round, getGlobalXunbaoPars(); };
    EXPECT_EQ((std::vector{rounds(1, 2), rounds(1, 5), rounds(2, 1), rounds(3, 1)}), (std::vector{80, 50, 30, 0}));
    net().initFields();

    seedRandom(3);
    HeroLine line = getRandomHeroTalk();
    EXPECT_TRUE(!line.text.empty() && line.delay >= 20);
    EXPECT_EQ(heroTalkCfg.maxLevel, 60);
    EXPECT_EQ(gameWingEffect(3), 0);
    EXPECT_EQ(gameWingEffect(10), 403027);
    EXPECT_TRUE(gameWingEffect(11).isNothing());
}

TEST_F(TableRows, Items) {
    EXPECT_TRUE(getItemInfo("_I3100003") && getItemInfo("_I3100003") == getItemInfo("I3100003"));
    EXPECT_TRUE(checkIsEquip("CE3001001") && !checkIsEquip("_CE3001001") && getItemInfo("no such").isNothing());
    struct { int level; Value pill; } pills[] = {{150, {}}, {200, "I7002001"}, {349, "I7003001"}, {350, "I7004001"}, {1000, "I7009001"}};
    for (const auto& [level, pill] : pills) EXPECT_EQ(getDanByLevel(level), pill) << level;
    EXPECT_EQ(getFakeItemId(2), "I3100003");
}

TEST_F(TableRows, TextsSkillsAndPets) {
    EXPECT_EQ(getErrorIdByCode(1965), "e_xingbi");
    EXPECT_EQ(getErrorByCodeId(6)["value"], "强化成功，强化至+p{0}");
    EXPECT_TRUE(getErrorByCodeId(-1).isNothing());
    EXPECT_TRUE(getSkill("250001", 1) && getSkill(250001, 1) == getSkillById("250001001") && getSkill(250001, 99).isNothing());
    EXPECT_EQ(getBuff("CombaBuff1")["skill"][2], 100010);
    EXPECT_TRUE(getHero(8) && getHero(8) == getHeroByLv("71") && getHero(8) == getHeroByGrade(8));
    EXPECT_EQ(getHero(2, 10)["lv"], 20);
    EXPECT_EQ(getHero(1001)["id"], 1001);
}

TEST_F(TableRows, WaysBetweenMaps) {
    Value gate = getMapTeleport("m10101", "m30203");
    int x = gate["x"].i(), y = gate["y"].i();
    EXPECT_EQ(mMiniMapConn("m10101")[1], "m30203");
    EXPECT_TRUE(getMapTransfer("m10101", x - 1, y + 1) == gate && getMapTransfer("m10101", x + 2, y).isNothing());
    addDynamicTransfer("m10101", x, y, "m30204");
    EXPECT_EQ(getMapTransfer("m10101", x, y)["type"], -1) << "a way that opened while playing comes first";
    EXPECT_TRUE(getMapTeleport("m10101", "m30204").isNothing());
    mapTransfer.load();
    EXPECT_TRUE(getMapReliveInfo("no such").isNothing() && !checkMapIsFuBen("no such") && checkMapIsFuBen("m80801"));
}

TEST_F(TableRows, MonstersAndWhereToHuntThem) {
    EXPECT_EQ(getMonster("cj8010101")["quality"], 2) << "what can be collected stands among the monsters";
    EXPECT_EQ(getTask("T10040011")["monsterId"], "Mo9900001");
    EXPECT_TRUE(getMonsterRandomMap(3, 100).isNothing() && getMonsterRandomMap(1, 0).isNothing() && getMonsterRandomMap(1, 199));
    EXPECT_EQ(getMonsterRandomMap(4, 224), "m30103");
    EXPECT_TRUE(getPlayerLevelCfg(12) && getPlayerLevelCfg(12) == getPlayerLevelCfg("12") && getPlayerLevelCfg(12.5).isNothing());
    EXPECT_EQ(getAttributePower("mixYsAttack_zl")["value"], 800000);
}
