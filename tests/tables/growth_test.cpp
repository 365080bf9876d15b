// The rules of the accessors that the growth systems, the league and the recharge pages read.
#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <regex>
#include <utility>

#include "app/const/Const.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/net/NetClient.h"
#include "core/clock.h"
#include "core/json.h"

using namespace GameConfigManager;

namespace {

constexpr double kDay = 86400000, kMinute = 60000;

class GrowthTables : public testing::Test {
protected:
    GrowthTables() {
        Clock::setManual(1000000, 1700000000);
        load();
        loadItemCfg();
        loadEquipCfg();
        loadSkillCfg();
        loadCompositeCfg();
        net().initFields();
        net().mainGhost = CCNetGhost::create();
        opened(1);
    }
    ~GrowthTables() override {
        for (Table* table : allTables()) table->drop();
        PlatformManager::device() = {};
        net().initFields();
        Clock::setReal();
    }
    // The day of the server; it is noon. The first day is a Monday and the first of its month.
    static void opened(int day) {
        double first = 1704067200000 - 8 * 3600000.0;      // 2024-01-01 in China
        net().setServerTime(first + (day - 1) * kDay + kDay / 2);
        net().serverOpenTime = first;
    }
};

std::string list(const Value& rows, Key field) {
    std::string all;
    for (const Value& row : rows.items()) all += (all.empty() ? "" : " ") + row[field].str();
    return all;
}

}  // namespace

TEST_F(GrowthTables, Treasures) {
    EXPECT_EQ(getGameZhenBaoSuit({}, 1).size(), gameZhenBaoSuit.all().size());
    EXPECT_TRUE(getGameZhenBaoSuit(9, 1).isNothing());
    EXPECT_EQ(list(getCardExchangeInfo()[2]["list"], "index"), "1 2 3 4 5 6") << "without the recipes that fuse cards";
    EXPECT_EQ(getCardExchangeInfo()[2]["title"], "二品魂卡");
    EXPECT_EQ(getFaBaoSkillIdByIndex(2), 141005);
    EXPECT_EQ(getFaBaoSkillLevelUpNeed(1, 11), "I5200001,3");
    EXPECT_EQ(getShenJianSkillIdByIndex(3), 280003);
    EXPECT_TRUE(getShenJianSkillIdByIndex(8).isNothing() && getShenJianSkillLevelUpNeed(1, 1).isNothing());
    EXPECT_TRUE(chkIsShenShouSkillId(220001) && chkIsShenShouSkillId("220001"));
    for (Value none : {Value(220001001), Value(22000), Value("x"), Value()}) EXPECT_FALSE(chkIsShenShouSkillId(none)) << none.str();
    EXPECT_TRUE(chkIsXingXiuSkillId(310001) && !chkIsXingXiuSkillId(310009)) << "most steps have no skill";
}

TEST_F(GrowthTables, LevelsAndTheirEnds) {
    EXPECT_TRUE(!checkFeiJianLevelMax(1, 108) && checkFeiJianLevelMax(1, 109) && checkFeiJianLevelMax(9, 0));
    EXPECT_EQ(getGameFeiJianHuanHuaNor().size(), 5u);
    EXPECT_EQ(list(getGameRuMoHuanHua(), "name"), "修罗魔 幽冥魔 混沌魔");
    EXPECT_EQ(getLongZhuNextCfg("250001003")["skillId"], 250002001);
    EXPECT_TRUE(getLongZhuNextCfg(250005003).isNothing() && getHuanXingNextCfg(1).isNothing());
    EXPECT_TRUE(getGameLunPanCfgByTypeLv(1, 0) && getGameLunPanCfgByTypeLv(1, 1000) && !getGameLunPanCfgByTypeLv(1, 1001));
    EXPECT_EQ(getGameLianZhanSkillCfg(2, 3, 5)["skill"], 131015);
    EXPECT_TRUE(getGameLianZhanSkillCfg(3, 2, 5).isRecord() && getGameLianZhanSkillCfg(3, 2, 5).empty());
    EXPECT_EQ(getGameZuZhouHuanWuCfg(0)["itemId"][1], "I5600070");
    EXPECT_TRUE(getGameZuZhouHuanWuCfg(getZuZhouHuanWuMaxLv()).size() && getGameZuZhouHuanWuCfg(getZuZhouHuanWuMaxLv() + 1).empty());
    EXPECT_TRUE(getXiuweiLv()[0] == getFeiShengCfg("0") && getXiuweiLv().size() == 13);
    EXPECT_EQ(getGameXingXiuBefByIndex(3).size(), 3u);
    EXPECT_EQ(getGameZhuanShengSuitById("ZS3003002")["name"], "二阶转生4件套装");
    EXPECT_TRUE(getGameZhuanShengSuitById("no such").isNothing());
    EXPECT_EQ(getGameHuaShenTabByPlace(2)[1]["lv"], 1) << "the level that opens the place";
    EXPECT_EQ(getGameYuanShenJingLianSkillMaxLevel(140003), 5);
}

TEST_F(GrowthTables, NoLevelGivesLessThanTheOneBefore) {
    static const std::regex number(R"(\d+(\.\d+)?)");
    const auto numbersOf = [](const Value& amounts) {
        const std::string text = toJson(amounts);
        std::vector<double> all;
        for (std::sregex_iterator found(text.begin(), text.end(), number), end; found != end; ++found)
            all.push_back(std::stod(found->str()));
        return all;
    };
    int compared = 0;
    for (Table* table : allTables()) {
        Value last;
        for (const Value& row : table->rows().items()) {
            const Value before = std::exchange(last, row);
            if (before["lv"].num() < 1 || row["lv"].num() != before["lv"].num() + 1) continue;
            for (const auto& [field, amounts] : row.fields()) {
                std::string names(field.text());   // "magicPar1" has the amounts of "magicId1"
                const size_t at = names.find("Par");
                if (at == names.npos || !names.starts_with("magic")) continue;
                names.replace(at, 3, "Id");
                if (!row[names] || toJson(row[names]) != toJson(before[names])) continue;
                const std::vector<double> less = numbersOf(before[field]), more = numbersOf(amounts);
                ++compared;
                for (size_t each = 0; each < std::min(less.size(), more.size()); ++each)
                    EXPECT_LE(less[each], more[each]) << table->file() << " " << row["lv"].str() << " " << names;
            }
        }
    }
    EXPECT_GT(compared, 1000);
}

TEST_F(GrowthTables, AnElementsPowerAsksForALevelThatTheElementReaches) {
    int asked = 0;
    for (const Value& row : gameYuanSuShenTong.rows().items())
        for (size_t cost = 1; cost <= row["cumId"].size(); ++cost) {
            if (row["cumId"][cost] != Const::consumYsLv) continue;
            const Value needed = row["needmoney"][cost];
            EXPECT_TRUE(getYuanSuCfgByTypeAndLevel(needed[1], needed[2])) << row["lv"].str();
            ++asked;
        }
    EXPECT_GT(asked, 0);
}

TEST_F(GrowthTables, EachSetOfAnArtefactCanBeWorn) {
    constexpr int kPlaces = 12;
    std::map<int, int> pieces;                     // by grade
    for (const Value& row : equipConfigs.rows().items())
        if (row["type"] == 0 && row["canDress"] == 1 && row["otherIndex"]) ++pieces[row["level"].i()];
    for (const Value& set : gameShengShouSuit.rows().items()) {
        double accepted = 0;
        for (const auto& [number, level] : getAllShenShouCfg()[set["weidu"]].fields())
            accepted = std::max(accepted, level["equipLevel"][2].num());
        EXPECT_GE(accepted, set["lv"].num()) << set["name"].str();
        EXPECT_GE(pieces[set["lv"].i()], kPlaces) << set["name"].str();
    }
}

TEST_F(GrowthTables, Refining) {
    EXPECT_EQ(getKaiTianCfgByIndexAndLv(9, 5)["itemId"], "I4702010");
    EXPECT_EQ(getGameKaiGuangMapEnterByTypeCount(1, 2)["itemId"][2], 15);
    EXPECT_EQ(getGameKaiGuangMapEnterByTypeCount(1, 99)["itemId"][2], 30);
    EXPECT_TRUE(getGameKaiGuangMapEnterByTypeCount(9, 0).isNothing());
    EXPECT_EQ(list(getGameKaiGuangMapByType(3), "index"), "0 1 2 3 4 0 1 2 3 4") << "floor by floor";
    getGameKaiGuangSuitByType(3)[1].set("lv", 99);
    EXPECT_EQ(getGameKaiGuangSuitByType(3)[1]["lv"], 1);
    EXPECT_EQ(getGameHunShouRate("HS3101001"), 1.0);
    EXPECT_TRUE(getGameHunShouRate("HS3101019").isNothing());

    for (int place = 42; place < 50; ++place) net().yuanshenJingLian.set(place, place == 45 ? 12 : 20);
    EXPECT_EQ(getGameYuanShenJingLianSkillByType(1), 2) << "one place is below the third step";
    EXPECT_EQ(getGameYuanShenJingLianSkillByType(2), 0);
    EXPECT_EQ(getYuanshenLevelInfoMax(1)["strengLv"], 30);
}

TEST_F(GrowthTables, StepsOfTheServersDays) {
    struct Case { int day; double artefacts, redPackets; };
    for (Case c : {Case{1, 1000, 600}, {6, 1000, 2000}, {7, 1500, 2500}, {14, 1500, 2500}, {40, 2000, 3000}}) {
        opened(c.day);
        EXPECT_EQ(getGameShengShouMaxValue(), c.artefacts) << c.day;
        EXPECT_EQ(getCurMaxValue(), c.redPackets) << c.day;
        EXPECT_EQ(getRongYuExchangeCount(), 3);
    }
    EXPECT_EQ(getAllHangupTime(), 840);
    EXPECT_EQ(getRongYuJianDingInfo({{"level", 2}, {"place", 1}}, 2)["count"], 4);
    EXPECT_TRUE(getRongYuJianDingInfo({{"level", 2}, {"place", 30}}, 2).isNothing());
    for (auto [level, bosses] : {std::pair{Value(), 6}, {3, 6}, {8, 8}}) {
        net().setPlayerValue(Const::attr_svr_lv, level);
        EXPECT_EQ(getGameShengHunMapCfgs()[8]["severLv"], bosses);
    }
}

TEST_F(GrowthTables, LeagueSchedule) {
    EXPECT_TRUE(getCurKfLsLeftTime().left == 0 && getCurKfLsLeftTime().point.empty()) << "no league";
    net().setPlayerValue(Const::attr_kfls_time, net().getServerTime() - 100 * kMinute);
    LeaguePoint next = getCurKfLsLeftTime();
    EXPECT_EQ(next.left, 1340 * kMinute);
    EXPECT_EQ(next.point["name"], "报名结束");
    EXPECT_EQ(list(getAllKfLsPPGameTime(), "index"), "5 7 9 11 13 15 17 19");
    EXPECT_EQ(list(getAllKfLsTTGameTime(), "index"), "25 27 29 31 33");
    EXPECT_EQ((std::pair{getAllKfLsPPGame().size(), getAllKfLsPPGame1().size()}), (std::pair<size_t, size_t>{18, 36}));
    EXPECT_TRUE(getRandomDanMuText().isText());
}

TEST_F(GrowthTables, GoodsOfThisPhoneAndChannel) {
    EXPECT_EQ(getPlatformType(), PHONE_ANDROID);
    EXPECT_EQ(list(getGameRecharge(1), "goodId"), "1 2 3 4 5 6 100000");
    EXPECT_EQ(list(getGameRecharge(1, true), "goodId"), "1 2 3 4 5 6");
    net().gm = 1;
    EXPECT_EQ(getGameRecharge(1, true).size(), 7u);
    EXPECT_EQ(getGameRechargeByGoodId(103)["id"], 20103);
    PlatformManager::device().platformId = "kzgame";
    EXPECT_EQ(list(getGameRecharge(1), "goodId"), "1 2 3 4 5 6 9") << "a channel with goods of its own sells no others";
    EXPECT_EQ(getGameRecharge(1)[1]["platformId"], "kzgame");
}

TEST_F(GrowthTables, GiftPacksOfTheDayWeekAndMonth) {
    List rows;
    for (int type : {1, 2, 3})
        for (int start : {1, 8, 32})
            rows.push({{"type", type}, {"startTime", start}, {"endTime", start == 32 ? 99 : start + 6}, {"index", start}});
    rows.push({{"type", 1}, {"startTime", 1}, {"endTime", 99}, {"index", 0}, {"isHide", 1}});
    gameGift.setRows(rows);
    auto starts = [](int day) {
        opened(day);
        initGameGift();
        return list(getGameGift(1), "startTime") + "|" + list(getGameGift(2), "startTime") + "|" + list(getGameGift(3), "startTime");
    };
    EXPECT_EQ(starts(7), "1|1|1");
    EXPECT_EQ(starts(10), "8|8|1") << "the week that began on day 8 and the month of day 1";
    EXPECT_EQ(starts(33), "32||32");

    initGameGift();
    Value today = getGameGift(1);
    opened(7);
    EXPECT_TRUE(getGameGift(1) == today) << "until the next day's call";
    initGameGift();
    EXPECT_EQ(list(getGameGift(1), "startTime"), "1");
}

TEST_F(GrowthTables, RewardsWrittenAsTexts) {
    EXPECT_EQ(toJson(getGameGiftReward({{"gold", 60}, {"itemId", "I1,I2"}, {"itemCount", "3,4"}, {"vipExp", 7}})),
              R"([{"id":"_I3100003","count":60},{"id":"I1","count":3},{"id":"I2","count":4},{"id":"I3100013","count":7}])");
    EXPECT_EQ(toJson(getGameLjczReward({{"type", "e_GiveGold;e_Other;e_AddItem"}, {"reward", "888;1;I1,2"}})),
              R"([{"id":"_I3100003","count":"888"},{"id":"I1","count":"2"}])");
    for (auto [day, first] : {std::pair{1, "I3800009,1"}, {8, "I3800009,2"}, {20000, "I3800009,5"}}) {
        opened(day);
        EXPECT_EQ(getKgflReawrd()[1], first) << day;
    }
    itemConfigs.setRows(
        {{"I1", Record{{"useMPId", List{"M_ConsumeAddItem"}},
                       {"useMPPar", List{List{Const::consumGold}, List{"100"}, List{"I5&2#I6&1"}, List{300}}}}},
         {"I2",
          Record{{"useMPId", List{"M_ConsumeAddItem"}}, {"useMPPar", List{List{"consumItem2"}, List{"I9#5"}, List{"I5&2"}, List{"I9#8"}}}}},
         {"I3", Record{{"useMPId", List{"M_HpAdd"}}}}});
    EXPECT_EQ(toJson(getItemUseMPPrReward("I1")),
              R"({"type":1,"cost_data":{"num":100},"pre_cost":300,"reward":[{"id":"I5","num":"2"},{"id":"I6","num":"1"}]})");
    EXPECT_EQ(toJson(getItemUseMPPrReward("I2")),
              R"({"type":2,"cost_data":{"id":"I9","num":5},"pre_cost":8,"reward":[{"id":"I5","num":"2"}]})");
    EXPECT_TRUE(getItemUseMPPrReward("I3").isRecord() && getItemUseMPPrReward("I3").empty());
}

TEST_F(GrowthTables, WheelsAndGiftsByLevel) {
    EXPECT_EQ(getGameXyzpNextLevel(1000, List{0, 15, 0, 0})["index"], 3) << "the second was reached often enough";
    EXPECT_TRUE(getGameXyzpNextLevel(100000, List{}).isNothing());
    EXPECT_EQ(getGameNewZhiZunZPConst(7)["gold"], 100);
    EXPECT_EQ(getGameNewZhiZunZPConst(1)["gold"], 10);
    EXPECT_EQ(getGameNewZhiZunZPConst().size(), 3u);
    EXPECT_EQ(getKZDTHDByType(3)["id"], 3);
    EXPECT_EQ(list(getKZDTHDByType(4), "lv"), "150 230 310 360 410 450");
    EXPECT_EQ(getKZLZHDByType(4)["id"], 2);
    EXPECT_TRUE(getKZLZHDByType(5).isNothing() && getKZDTHDByType({}).isNothing());
    EXPECT_EQ(toJson(getSoloMapRecharge(0)), "[0,68,328,648,1288]");
    EXPECT_EQ(getGameZhaoHuiFuLi(1)["count"], 1);
}
