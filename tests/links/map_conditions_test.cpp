/*
 * Checks what a map demands of those who want to enter: whether the demands are met, and the
 * entries that tell the player about them. Each test puts a table with a single map in place of
 * the real one, lists kinds of conditions and their parameters side by side, and asks for the
 * result. The player's values are then changed through attributes or the bag, so one condition can
 * be seen both failing and met. The table is shared by all tests and has to be loaded again
 * afterwards.
 */
#include "app/myutil/map_conditions.h"
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "client_test.h"

using namespace Const;

class MapConditionsTest : public ClientTest {
protected:
    MapConditionsTest() { enterGame({{"lv", 250}}); }
    // setRows replaces the whole shared table; without loading it again later tests would find m1
    // and no other map.
    ~MapConditionsTest() override { GameConfigManager::gameMapPublic.load(); }

    static MyUtil::JoinConditions check(const Value& kinds, const Value& pars) {
        GameConfigManager::gameMapPublic.setRows(
            {{"m1", Record{{"mapId", "m1"}, {"conditionMagicList", kinds}, {"conditionMagicPars", pars}}}});
        return MyUtil::getMapJoinConditions("m1");
    }
    static void own(int attribute, int value) { net().setPlayerValue(attribute, value); }
    static void wear(int container, int slot, const char* id) {
        net().setBagItemInfo(slot, {{"id", id}, {"count", 1}, {"realId", id}}, container);
    }
};

TEST_F(MapConditionsTest, EntriesTellWhatIsMissing) {
    // Kind 999 is unknown. It must add no entry and yet not shift the parameters: the third kind
    // still gets the third one, 0. Level 250 fails against 300, and one failure is enough to leave
    // the whole unmet.
    auto conditions = check(List{checkLv, 999, checkLotteryCount}, List{300, "x", 0});
    EXPECT_FALSE(conditions.met);
    EXPECT_TRUE(conditions.entries.same(
        List{Record{{"state", false}, {"text", "等级达到300级"}, {"text1", "300级解锁"}, {"par", 300}, {"bType", checkLv}},
             Record{{"state", true}, {"text", "本周寻宝0次"}}}))
        << toJson(conditions.entries);
    conditions = MyUtil::getMapJoinConditions("a map without a row");
    EXPECT_TRUE(conditions.met && conditions.entries.empty());
}

TEST_F(MapConditionsTest, EachKindLooksAtItsOwnValue) {
    // Each case must fail before reach and hold after it. In "5,100" the recharge of 100 suffices
    // without the VIP level; in "5,10" rank 10 itself still counts.
    const struct { const char* what; Value kind, par; std::function<void()> reach; const char* text; } cases[]{
        {"VIP level or recharge", checkVipLvOrRmb, "5,100", [] { own(attr_todayrecharge_rmb, 100); }, "VIP等级不足，无法进入"},
        {"money tree outside the first three", checkYaoQianShuRank2, 0, [] { own(attr_yaoqianshu_rank, 4); }, "摇钱树排行三名以后"},
        {"money tree between ranks", checkYaoQianShuRank1, "5,10", [] { own(attr_yaoqianshu_rank, 10); }, "摇钱树排行第5,10名"},
        {"money tree at one rank", checkYaoQianShuRank1, 1, [] { own(attr_yaoqianshu_rank, 1); }, "摇钱树排行第1名"},
        {"an item", checkItem, "I3610001,2", [] { net().setBagItemInfo(40, {{"id", "I3610001"}, {"count", 2}, {"realId", "r"}}, 1); },
         nullptr},
        {"rebirth", checkZhuanShengRealLv, 3, [] { own(attr_zhuansheng_lv, 3); }, "转生达到2转"},
        {"honour", checkRuShengLv, 2, [] { own(attr_rongyu_lv, 2); }, "荣誉系统达到2阶"},
        {"one element", checkYuanSuLv, 7, [] { net().mYuanSuLevel.set(3, 7); }, "任意元素达到7级"},
        {"stages, by name", "checkXingXiuPassCount", 2, [] { own(attr_xingxiu_fuben_cnt, 2); }, "请通关上一副本"},
        {"a kind of treasure", checkFaBaoType, 2, [] { net().setFaBaoLvByIndex(2, 1); }, nullptr},
    };
    for (const auto& [what, kind, par, reach, text] : cases) {
        EXPECT_FALSE(check(List{kind}, List{par}).met) << what;
        reach();
        auto conditions = check(List{kind}, List{par});
        EXPECT_TRUE(conditions.met) << what;
        if (text) {
            EXPECT_EQ(conditions.entries[1]["text"], text);
        }
    }
}

TEST_F(MapConditionsTest, OneGroupOfWornPiecesIsEnough) {
    constexpr int kContainer = 5;
    auto met = [&](const char* groups) { return check(List{Const::checkPutOnEquip}, List{std::string("5,") + groups + ",1"}).met; };
    // The two pieces must differ in type2, since a group asks for types and not for single items.
    Value piece = GameConfigManager::equipConfigs.rows()[1], other;
    for (const Value& row : GameConfigManager::equipConfigs.rows().items())
        if (row["type2"] != piece["type2"]) other = row;
    std::string first = piece["type2"].str(), second = other["type2"].str();
    wear(kContainer, 1, piece["id"].str().c_str());
    EXPECT_FALSE(met((first + "#" + second).c_str()));
    // # joins the types that a group needs together, and & parts the groups. With the first type
    // worn, "first#second" fails, but "first#second&first" holds through its second group.
    EXPECT_TRUE(met((first + "#" + second + "&" + first).c_str()));
}
