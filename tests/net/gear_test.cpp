/*
 * Feeds equipment messages to the client and reads back the levels it keeps by place and kind.
 * Some answers are derived from that state: the level of a set, whether a gem hole can be opened,
 * whether one of the six paths can rise. These also depend on the character's level, on the bag
 * and on two config tables, which the fixture replaces with small ones and drops again at the end.
 */
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "net/net_test.h"

namespace {

class Gear : public NetTest {
protected:
    Gear() {
        net().mainGhost = CCNetGhost::create();
        // Holes are numbered from 0 here: hole 0 needs level 90 and one stone, hole 3 level 20 and
        // two stones.
        GameConfigManager::GameStoneOpen.setRows(
            {{"0", Record{{"needLv", List{90, 90, 90, 20}}, {"costItemId0", List{"S", 1}}, {"costItemId3", List{"S", 2}}}}});
        GameConfigManager::liuDaoQiangHuaUpgrade.setRows(List{path(0), path(10), path(11), path(12)});
    }
    ~Gear() override {
        GameConfigManager::GameStoneOpen.drop();
        GameConfigManager::liuDaoQiangHuaUpgrade.drop();
    }
    static Record path(int level) { return {{"strengLv", level}, {"strengId", "_S"}, {"strengCount", 2}, {"needsoul", 5}}; }
    static Record three(int a, int b, int c) { return {{"intValue", a}, {"intValue2", b}, {"intValue3", c}}; }
    static Record two(int a, int b) { return {{"intValue", a}, {"intValue2", b}}; }
    // The stack goes to the same slot each time, so a later call replaces the count: stones(1)
    // after stones(2) leaves one.
    void stones(int count) {
        push(S_314_InitItemsControlerResp,
             {{"type", ItemConst::packgeIndex},
              {"addList", List{{{"id", "S"}, {"count", count}, {"currentIndexX", ItemConst::packgeIndex}, {"currentIndexY", 1}}}}});
    }
};

}  // namespace

TEST_F(Gear, ForgingResultsAreKeptByPlace) {
    listen(EVENT_DUANZAO_CHANGE);
    listen(EVENT_INTENSIFY_REQ);
    net()._initIntensifyList(List{two(3, 7)});
    push(S_1244_Int3IdMsg, three(5, 3, 1));        // a failure that cost two levels
    EXPECT_EQ(net().intensifyList[3]["lv"], 5);
    push(S_1244_Int3IdMsg, two(6, 3));             // a success, whose 0 need not be sent
    EXPECT_EQ(net().intensifyList[3]["lv"], 6);
    push(S_1244_Int3IdMsg, {{"intValue", 4}});     // of the weapon, in place 0
    EXPECT_EQ(net().intensifyList[0]["lv"], 4);
    EXPECT_EQ(eventNames(), "EVENT_DUANZAO_CHANGE EVENT_INTENSIFY_REQ EVENT_DUANZAO_CHANGE EVENT_INTENSIFY_REQ "
                            "EVENT_DUANZAO_CHANGE EVENT_INTENSIFY_REQ");
    push(S_1260_Int2IdMsg, two(3, 8));
    EXPECT_EQ(net().zhulingList[3]["lv"], 8);

    std::string counts;
    // A level equal to the one held counts as a failed try, and a new level sets the count back to
    // 0. Starting from 0, the levels 0, 2, 2, 2, 3 give 1, 0, 1, 2, 0.
    for (int level : {0, 2, 2, 2, 3}) {
        push(S_3285_Int3IdMsg, three(level, 1, 0));
        counts += net().zhuanshengIntensifyList[1]["count"].str();
    }
    EXPECT_EQ(counts, "10120");
    net().updataYuanSuIntensifyList(three(31, 10, 4));
    // The key joins the first two numbers of the message, and the third is the level.
    EXPECT_EQ(net().yuansuIntensifyList["31_10"]["lv"], 4);
    net().initSanHunQiPoGongMingList(List{{{"intValue", 0}}, {{"intValue", 1}}});
    EXPECT_EQ(net().tbSHQPGongMingState[2], 1);
}

TEST_F(Gear, AClosedHoleCanBeOpenedWithStonesAndLevel) {
    auto holes = [] {
        std::string all;
        for (const Value& hole : net().gemList[0]["list"].items()) all += hole.str() + ",";
        return all;
    };
    // "null" marks a closed hole, and an open hole without a gem is the empty text.
    net()._initGemList(List{{{"index", 0}, {"list", List{"null", "G1", "null", "null", "null"}}}});
    struct Case { int level, stones; bool opens; };
    // With 20 and 2 it is hole 3 that can be opened, with 90 and 1 it is hole 0. One level or one
    // stone less for hole 3 is not enough.
    for (Case c : {Case{20, 2, true}, {19, 2, false}, {20, 1, false}, {90, 1, true}}) {
        net().mLevel = c.level;
        stones(c.stones);
        net().setGemOpenState();
        EXPECT_EQ(net().gemOpenState, c.opens) << c.level << " " << c.stones;
    }
    push(S_1255_Int2IdMsg, {{"intValue", 0}});
    push(S_1249_Int2StrMsg, {{"intValue2", 3}, {"strValue", "G2"}});
    // There is no hole 9, so this message must leave the list as it was.
    push(S_1249_Int2StrMsg, {{"intValue2", 9}, {"strValue", "G3"}});
    EXPECT_EQ(holes(), ",G1,null,G2,null,");
    // The last case above left this true, and setGemOpenState() is not called again here, so the
    // messages themselves have to refresh it.
    EXPECT_FALSE(net().gemOpenState) << "the last hole opens by other means";
    // Place 4 had no entry yet, so the message creates one. The missing intValue2 is read as 0,
    // the first hole, which a list read from 1 shows at [1].
    push(S_1249_Int2StrMsg, {{"intValue", 4}, {"strValue", "G4"}});
    EXPECT_EQ(net().gemList[4]["list"][1], "G4");
}

TEST_F(Gear, ASetIsAsHighAsItsLowestPlace) {
    List levels;
    for (int place = 0; place < 10; ++place) levels.push(two(place, 12));
    net()._initPanGuEquip({{"equipPanGuMap", levels}});
    net()._initKaiTianEquip({{"equipOtherPanGuMap", levels}});
    EXPECT_EQ(net().getPanGuSuitLv(), 0) << "two places are missing";
    EXPECT_EQ(net().getKaiTianSuitLv(), 10);
    push(S_1280_Int3IdMsg, three(10, 11, 0));
    push(S_1280_Int3IdMsg, three(11, 3, 0));
    // The third number picks the set: 0 for one, 12 for the other. Kind 5 and the failed result
    // after it must be dropped, since either would pull a set down to 1.
    push(S_1280_Int3IdMsg, three(0, 4, 12));
    push(S_1280_Int3IdMsg, three(0, 1, 5));
    push(S_1280_Int3IdMsg, three(0, 1, 0), 2);
    EXPECT_EQ(net().getPanGuSuitLv(), 3);
    EXPECT_EQ(net().getKaiTianSuitLv(), 4);
}

TEST_F(Gear, RefinementHasItsOwnListForEachKind) {
    // Each entry is place, level and kind, so five entries for place 1 can stand side by side.
    net().initEquipKaiGuang(
        {{"fumoActive", 1}, {"kaiguangList", List{three(1, 11, 1), three(1, 12, 2), three(1, 13, 3), three(1, 14, 4), three(1, 15, 5)}}});
    EXPECT_TRUE(net().mIsActiveFuMo && !net().mIsActiveKG);
    EXPECT_EQ(net().getEquipKaiGuangLevel(1), 11);
    EXPECT_EQ(net().getEquipFumoLevel(1), 12);
    EXPECT_EQ(net().getEquipSHQPLevel(1), 13);
    EXPECT_EQ(net().getPanGuJingLianLevel(1), 15);
    EXPECT_EQ(net().getEquipFumoLevel(2), 0);

    for (Key event : {Key(EVENT_RYZB_LEVEL), Key(EVENT_SXZB_LEVEL), Key(EVENT_RYZB_ACTIVE), Key(EVENT_TMZB_ACTIVE)}) listen(event);
    push(S_2236_Int3IdMsg, three(2, 5, 0));
    push(S_2236_Int3IdMsg, three(2, 6, 3));
    // Kind 7 is unknown and the next message has failed. Neither may store a level or raise an
    // event, so place 2 stays at 6 for kind 3.
    push(S_2236_Int3IdMsg, three(2, 7, 7));
    push(S_2236_Int3IdMsg, three(2, 8, 3), 1);
    EXPECT_EQ(net().getZBLevelByPos(2), 5);
    EXPECT_EQ(net().getZBLevelByPos(2, 3), 6);
    EXPECT_EQ(net().getZBLevelByPos(9, 4), 0);
    EXPECT_FALSE(net().getZBLevelByPos(2, 7));
    // An empty message reads as kind 0, which activates a different system than 5 does.
    push(S_2235_IntIdMsg);
    push(S_2235_IntIdMsg, {{"intValue", 5}});
    EXPECT_EQ(net().mActiveRYZB + net().mActiveTMZB, 2);
    EXPECT_EQ(eventNames(), "EVENT_RYZB_LEVEL EVENT_SXZB_LEVEL EVENT_RYZB_ACTIVE EVENT_TMZB_ACTIVE");

    // Places are numbered through in groups of eight: 42 is the first of group 1 and 34 the first
    // of group 2.
    net().initYuanShenJingLian({{"yuanshenEquipJinglian", List{two(34, 3), two(42, 8)}}});
    EXPECT_TRUE(net().getYuanShenJingLianLevelByPlace(1).same(List{8, 0, 0, 0, 0, 0, 0, 0}));
    EXPECT_TRUE(net().getYuanShenJingLianLevelByPlace(2).same(List{3, 0, 0, 0, 0, 0, 0, 0}));
    // The second entry has no index, so it cannot be placed and is left out.
    net().initRingJingLian({{"jieLingjinglianlist", List{{{"index", 2}, {"lv", 3}}, {{"lv", 9}}}}});
    EXPECT_EQ(net().ringJingLian.size(), 1u);
    // For an unknown ring the caller gets a fresh record, so writing to it must not change what
    // the next caller sees.
    net().getRingJianLianByIndex(1).set("lv", 9);
    EXPECT_EQ(net().getRingJianLianByIndex(1)["lv"], 0);
}

TEST_F(Gear, TheSixPathsAskForAttentionWhileTheyCanRise) {
    struct Case { int level, stones, souls; bool hint; };
    // Two stones and five souls are the price, and one less of either ends the hint. In the last
    // case the price is there, but no place stands at level 10.
    for (Case c : {Case{10, 2, 5, true}, {10, 1, 5, false}, {10, 2, 4, false}, {11, 2, 5, false}}) {
        for (int place = 50; place < 56; ++place) push(S_3371_Int3IdMsg, three(place, 11, 1));
        push(S_3371_Int3IdMsg, three(52, c.level, 1));
        push(S_3371_Int3IdMsg, two(53, 0));
        stones(c.stones);
        net().setPlayerValue(Const::attr_liudao_num, c.souls);
        EXPECT_EQ(net().checkLiuDaoUpgrade(), c.hint) << c.level << " " << c.stones << " " << c.souls;
    }
}
