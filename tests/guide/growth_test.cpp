// The questions behind red dots and hints, each at the point where its answer turns.
#include "app/const/ItemConst.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/guide/GuideManager.h"
#include "app/myutil/costs.h"
#include "app/util.h"
#include "edited_tables.h"
#include "red_dots/dots_test.h"

using namespace Const;
using namespace GameConfigManager;
using namespace GuideManager;

namespace {

// Puts the questions behind red dots and hints straight to the functions that answer them, without
// opening a window. A test writes the player's values, bag and levels into the client's state,
// then moves one of them across the point where the answer turns. The amounts mostly come from the
// game's own tables, so new numbers there do not break the tests. Rows that a test rewrites are
// loaded again when it ends.
class CanGrow : public DotsTest {
protected:
    // The rows are shared by all tests of the program. Without loading them again, an edited item
    // or price would reach whichever test runs next. A test that writes into another table has to
    // add it here or restore it itself.
    ~CanGrow() override {                           // the tests write into their rows
        for (Table* table : {&itemConfigs, &equipConfigs, &gameSkills, &gameHeros, &XiuweiExchange, &gameShop, &gameZhenfa, &gameSkillFuWen})
            table->load();
    }

    static void setMoney(double amount) { net().mMoney = amount; }
    // The diamonds are kept in mGold, the ordinary money in mMoney. The two are easily mistaken
    // for each other.
    static void setDiamonds(double amount) { net().mGold = amount; }
    static void learn(int skill, int level) {
        // The level stands twice, in the entry and in its model, and both have to agree.
        net().skillInfo.set(skill, {{"id", skill}, {"lv", level}, {"model", Record{{"lv", level}}}});
    }

    // The answer is no with one less, and yes with that much.
    static void expectNeeds(const std::function<bool()>& check, const std::function<void(double)>& give, double amount) {
        // The lesser amount is given first, so the state is left with the answer yes. Many tests
        // build on this: the next question starts with the last condition just fulfilled. For an
        // amount of 0 the first try is -1.
        give(amount - 1);
        EXPECT_FALSE(check()) << "with less than " << amount;
        give(amount);
        EXPECT_TRUE(check()) << "with " << amount;
    }
    static auto value(int key) {
        return [key](double amount) { setValue(key, amount); };
    }
    // Only the pointer to the id is kept, so the text has to live as long as the returned
    // function. The count comes as a double, to fit expectNeeds, and is cut to a whole number.
    auto item(const char* id) {
        return [this, id](double count) { hold(id, static_cast<int>(count)); };
    }

    // Two pieces of equipment that become what the test needs.
    static constexpr char kPiece[] = "FS3000001", kWorn[] = "FS3000002";
    // Changes the row of the table, not one copy of the item, so every piece with this id changes,
    // worn or in the bag.
    static void shape(const char* id, int type, int place, int level) {
        for (const auto& [field, number] : Record{{"type", type}, {"type3", 0}, {"place", place}, {"level", level}}.fields())
            itemRow(id).set(field, number);
    }
};

}  // namespace

TEST_F(CanGrow, APieceIsBetterWhereItsTierAllowsItAndItBeatsTheWornOne) {
    setValue(attr_feisheng, 1);
    // The place in the item's row and the slot it is worn in are two numbers. They agree for most
    // tiers, but the piece for checkHuaMoWear has place 21 and goes to slot 2.
    struct { bool (*check)(); const char* system; int levelKey, type, place, container, slot; } cases[]{
        {checkHuaShenWear, "so_1173", attr_huashen_lv, 6, 2, 25, 2},
        {checkHuaJieWear, "so_1173a", attr_huajie_lv, 3, 10, 26, 10},
        {checkHuaShengWear, "so_1173c", attr_huasheng_lv, 1, 0, 28, 0},
        {checkHuaMoWear, "so_1173b", attr_huamo_lv, 0, 21, 27, 2},
        {checkRongYuSSEquip, "so_10192", attr_rongyu_lv, 9, 3, 30, 3},
        {checkShengHunEquip, "so_359", attr_yuansu_shenghun_lv, 16, 3, 35, 3},
    };
    hold(kPiece);
    for (const auto& tier : cases) {
        SCOPED_TRACE(tier.system);
        shape(kPiece, tier.type, tier.place, 1);
        setValue(tier.levelKey, 1);
        // The level is high enough already, and the system is still closed. This shows that the
        // opening is asked for as well.
        EXPECT_FALSE(tier.check());
        allow({tier.system});
        expectNeeds(tier.check, value(tier.levelKey), 1);
        EXPECT_EQ(findBetterPiece(tier.container, tier.slot)["id"], kPiece);
        // The neighbouring slot must find nothing, or a piece would be offered where it cannot be
        // worn.
        EXPECT_FALSE(findBetterPiece(tier.container, tier.slot + 1));

        put(kWorn, tier.container, tier.slot);
        shape(kWorn, tier.type, tier.place, 1);
        // A worn piece of the same level is not beaten. With the worn one at 0 the answer is yes,
        // and with the new one at 2 it is no again, because the tier's level is only 1.
        EXPECT_FALSE(tier.check());
        shape(kWorn, tier.type, tier.place, 0);
        EXPECT_TRUE(tier.check());
        shape(kPiece, tier.type, tier.place, 2);
        EXPECT_FALSE(tier.check());
    }
    shape(kPiece, 6, 0, 0);                        // a locked place
    EXPECT_FALSE(checkHuaShenWear());
    shape(kPiece, 6, 2, 1);
    shape(kWorn, 6, 2, 0);
    expectNeeds(checkHuaShenWear, value(attr_feisheng), 1);
}

TEST_F(CanGrow, HuayuGoesByScore) {
    allow({"so_1173d"});
    // The worn piece has level 5 and the new one level 1, so a comparison by level would say no.
    // The score alone decides: against 50 another 50 is not enough, and 51 is.
    setValue(attr_huayu_lv, 1);
    shape(kPiece, 10, 2, 1);
    shape(kWorn, 10, 2, 5);
    put(kPiece, 1, 0);
    expectNeeds(checkHuaYuWear, value(attr_rongyu_lv), 1);
    put(kWorn, 29, 2);
    net().getItemInfo(29, 2).set("scoreVP", 50);
    expectNeeds(checkHuaYuWear, [](double score) { net().getItemInfo(1, 0).set("scoreVP", score); }, 51);
    // A piece with the better score is still refused once its type3 is 10.
    itemRow(kPiece).set("type3", 10);
    EXPECT_FALSE(checkHuaYuWear());
}

TEST_F(CanGrow, TiersRiseByWhatEachAsks) {
    allow({"so_1173", "so_1173a", "so_1173b", "so_1173d", "so_359", "so_362"});
    // At 100 the answer can still be yes, if the experience of that row is there. For
    // attr_huajie_lv the last row ends it: not even 1e9 helps.
    setValue(attr_huashen_lv, 100);                // the top
    expectNeeds(checkHuaShenLevelUp, value(attr_huashen_exp), getGameHuaShenCfgByLv(100)["exp"].num());
    setValue(attr_huajie_lv, 1);
    expectNeeds(checkHuaJieLevelUp, value(attr_huajie_exp), getGameHuaJieCfgByLv(1)["exp"].num());
    setValue(attr_huajie_lv, gameHuaJieCfg.rows().size());
    setValue(attr_huajie_exp, 1e9);
    EXPECT_FALSE(checkHuaJieLevelUp());
    setValue(attr_huamo_lv, 1);
    expectNeeds(checkHuaMoLevelUp, item("I5500004"), getGameHuaMoCfgByLv(1)["needcount"].num());
    setValue(attr_huayu_lv, 8);
    // There is more than enough experience, so what is wanting at level 8 is the item. tupoItem
    // holds the id first and the count second.
    setValue(attr_rongyu_exp, 1e9);
    expectNeeds(checkHuaYuLevelUp, item("I5502001"), getGameHuaYuCfgByLv(8)["tupoItem"][2].num());
    // Without a level yet, both systems are begun with 8888 diamonds. From level 1 on it is the
    // experience of the row that counts.
    expectNeeds(checkShengHunLevel, setDiamonds, 8888);
    expectNeeds(checkZhuanShengLevel, setDiamonds, 8888);
    setValue(attr_zhuansheng_lv, 1);
    expectNeeds(checkZhuanShengLevel, value(attr_zhuansheng_exp), getGameZhuanShengCfgByLv(1)["needExp"].num());
}

TEST_F(CanGrow, ExperienceIsOfferedWhileExchangesAreLeft) {
    allow({"so_1173", "so_1173c", "so_359"});
    setValue(attr_huasheng_lv, 1);
    setValue(attr_huasheng_num, 1);
    // The price stands in the table as text. After this line the diamonds are just sufficient, so
    // the next one depends on the remaining exchanges alone: none left is no, one is yes.
    expectNeeds(checkHuaShengExp, setDiamonds, std::stod(getGlobalPars("huasheng2").str()));
    expectNeeds(checkHuaShengExp, value(attr_huasheng_num), 1);
    setValue(attr_shenghun_count, 1);
    expectNeeds(checkShengHunExchange, value(attr_yuansu_shenghun_lv), 1);

    setValue(attr_huashen_lv, 1);
    itemRow("I5500002").set("needExp", 500);
    put("I5500002", 1, 0);
    // The item fills up by itself and can be used when currentExp reaches the needExp of its row,
    // here 500. It is stored as text, hence numberText.
    expectNeeds(checkHuaShenUseItem, [](double stored) { net().getItemInfo(1, 0).set("currentExp", numberText(stored)); }, 500);
    // The full item is still there, but the uses of its kind are spent, and that must silence the
    // hint.
    net().itemTypeUseCount.set(5500, 10);
    EXPECT_FALSE(checkHuaShenUseItem());
}

TEST_F(CanGrow, SeveralLevelsAreSummedUp) {
    allow({"so_1036", "so_1015"});
    net().mLevel = 500;
    EXPECT_FALSE(checkShenLu(1, 1, true));
    setValue(attr_XuanBingLv, 9);                  // the tenth step is a breakthrough
    setDiamonds(1e6);
    auto threeSteps = [] { return checkShenLu(1, 3); };
    Value rows = getShenluModelByType(0);
    // From level 9 the three steps go by rows 9, 10 and 11. The first and the third cost
    // experience, which is added up, and the second costs diamonds. The third also asks for the
    // player's level. Each of the three lines varies one of these, with the others fulfilled.
    expectNeeds(threeSteps, value(attr_XuanBingExp), rows[9]["exp"].num() + rows[11]["exp"].num());
    expectNeeds(threeSteps, setDiamonds, rows[10]["topoCount"].num());
    expectNeeds(threeSteps, [](double level) { net().mLevel = static_cast<int>(level); }, rows[11]["needLv"].num());

    expectNeeds([] { return checkFumpUp(2); }, setMoney, getFumoByLv(0)["needmoney"].num() + getFumoByLv(1)["needmoney"].num());
    setMoney(1e12);
    // The rows begin with level 0, so the highest level is one less than their number. From two
    // less there is one step to go, and no money makes it two.
    setValue(attr_FMLevel, GameFumo.rows().size() - 2);
    EXPECT_TRUE(checkFumpUp(1));
    EXPECT_FALSE(checkFumpUp(2));

    net().hero = {};
    EXPECT_FALSE(checkHeroCanUp(1));
    net().hero = Record{{"lv", 1}};
    expectNeeds([] { return checkHeroCanUp(2); }, setMoney, getHeroByLv(1)["needmoney"].num() + getHeroByLv(2)["needmoney"].num());
    // The money for both levels is there, but the second row now asks for something else. One
    // level that cannot be had makes the answer no for the whole way.
    getHeroByLv(2).set("needType", 1);
    EXPECT_FALSE(checkHeroCanUp(2));
}

TEST_F(CanGrow, ACalamityIsActivatedBeforeItsPlacesCount) {
    allow({"so_368", "so_369"});
    // Fills container 1 with 999 of each material, so that materials never decide below. The
    // needed amount serves as the number of the cell here.
    for (const Value& cost : getGameRongYuZaiBianCfgByLevel(0, 1)["consume0"].items()) put(cost[1].str().c_str(), 1, cost[2].i(), 999);
    setDiamonds(1e6);
    expectNeeds(checkRongYuZaiBian, value(attr_FairyNum), getGameZaiBianCostByType(1)["buy"].num());
    expectNeeds(checkShenJieZaiBian, setDiamonds, getGameZaiBianCostByType(2)["buy"].num());
    // Once activated, the price no longer matters: with attr_FairyNum at 0 the materials alone
    // give a yes. It turns to no when all ten places, 0 to 9, are at level 999 and nothing can
    // rise.
    net().mActiveRYZB = 1;
    setValue(attr_FairyNum, 0);
    EXPECT_TRUE(checkRongYuZaiBian());
    for (int place = 0; place < 10; ++place) net().setZBLevelByPos(place, 999, 1);
    EXPECT_FALSE(checkRongYuZaiBian());
}

TEST_F(CanGrow, PlacesRiseWithItemsAndXianli) {
    allow({"so_117", "so_1176", "so_1177"});
    hold("I4701001", 1);
    expectNeeds(checkPanGu, value(attr_FairyNum), getPanGuCfgByIndexAndLv(0, 0)["xianli"].num());
    EXPECT_FALSE(checkYuanSuShengQi(2));
    // Nothing can be done for a place without its equipment. The check's 2 goes with slot 3 here,
    // and with place 3 in the lines below. Being worn is enough for the first yes. After the
    // activation the material of the next level is asked for.
    put(kWorn, ItemConst::shengqiEquipIndex, 3);
    EXPECT_TRUE(checkYuanSuShengQi(2));
    net().setActiveStateYSSQSZ(3, 1);
    setValue(attr_FairyNum, 1e9);
    Value cost = getGameYuanSuShengQiSZCfgByPlace(3, 0)["consume0"][1];
    expectNeeds([] { return checkYuanSuShengQi(2); }, [&](double count) { put(cost[1].str().c_str(), 1, 0, static_cast<int>(count)); },
                cost[2].num());
}

TEST_F(CanGrow, AnElementGemFillsAMissingColourOrBeatsItsOwn) {
    allow({"so_358"});
    hold("I5910002");
    struct Case { Value sockets; bool improves; };
    // The gem at hand is of level 2. An empty socket or a weaker gem of its colour can take it. If
    // the colour is already there with an equal or better gem, another empty socket does not help,
    // as each colour is set once. An empty seventh entry does not count as a socket.
    const Case cases[]{
        {List{""}, true},
        {List{"I5910001"}, true},
        {List{"I5910002", ""}, false},
        {List{"", "I5910003"}, false},
        {List{"null", "null", "null", "null", "null", "null", ""}, false},
    };
    for (const auto& [sockets, improves] : cases) {
        net().mYuansuGemList.set(4, sockets);
        EXPECT_EQ(checkYuanSuGem(), improves) << util::encode(sockets);
    }
    // The gem in the socket equals the one at hand, so only the opening of the second socket can
    // give a yes. The stones are there, which leaves the element's level to decide.
    net().mYuansuGemList.set(4, List{"I5910002", "null"});
    hold("I2712001", 99);
    expectNeeds(checkYuanSuGem, [](double level) { net().mYuanSuLevel.set(3, level); }, getGameYuanSuMineOpenByPlace(4)["needLv"][2].num());

    setValue(attr_yuansu_gem_bag, 2);
    // The question comes before the next stack is put in, so it is asked with 0, 1 and 2 stacks in
    // a bag of 2 cells. The answer is a number, not merely yes or no.
    for (int stacks : {0, 1, 2}) {
        EXPECT_EQ(checkYuansuGemMine(), stacks);
        put("I5910001", ItemConst::yuansuGemIndex, stacks);
    }
}

TEST_F(CanGrow, ElementsAndHiddenWeaponsWaitForEachOther) {
    net().mYuanSuLevel.set(1, 9);
    setValue(attr_yuansu_exp, 1e9);
    // The first entry of needpars names another element and the level it must have. Experience is
    // plentiful, so this alone holds back element 1.
    Value needed = getYuanSuCfgByTypeAndLevel(1, 9)["needpars"][1];
    expectNeeds([] { return canRaiseYuanSu(1); }, [&](double level) { net().mYuanSuLevel.set(needed[1], level); }, needed[2].num());

    allow({"so_356"});
    expectNeeds(checkYuanSuAnQiActive, setDiamonds, getGameAnQiConstByType("activeSysGold").num());
    net().mIsActiveAnQi = 1;
    setDiamonds(1e6);
    hold("I5711001", 999);
    EXPECT_FALSE(checkYuanSuAnQiLevel());
    // The weapon is tried at level -1 and then at 0. At 0 the answer to this question turns to
    // yes, and so does that to the next one, which was no before in spite of 999 items.
    expectNeeds(checkYuanSuAnQiActive, [](double level) { net().setAnQiLevelByType(1, level); }, 0);
    EXPECT_TRUE(checkYuanSuAnQiLevel());
    net().setAnQiLevelByType(1, getGameAnQiCfgByType(1)["maxLv"]);
    EXPECT_FALSE(checkYuanSuAnQiLevel());
    learn(200005, 1);
    expectNeeds(checkYuanSuAnQiSkill, item("I5712001"), 1);
}

TEST_F(CanGrow, AwakeningOpensRuneSlotsThatTakeEachKindOnce) {
    allow({"so_1193"});
    hold("I8010001", 999);
    expectNeeds(checkJueXingLevelUp, item("I8010003"), 10);
    // Entry 1 of juexing_list decides about slot 2 of skill 2, which opens at level 6. The pair
    // (1, 1) stays closed all the while.
    expectNeeds([] { return checkFuWenIsOpen(2, 2); }, [](double level) { net().juexing_list.set(1, level); }, 6);
    EXPECT_FALSE(checkFuWenIsOpen(1, 1));

    gameSkills.setRows(parseJson(R"([{"id": 7, "lv": 0, "pos": 3}])"));
    gameSkillFuWen.setRows(parseJson(R"({"worn": {"f_type": 1, "quality": 3, "needLv": 200, "skillPreId": "7"},
        "same": {"f_type": 1, "quality": 3, "needLv": 200, "skillPreId": "7"}, "finer": {"f_type": 1, "quality": 4, "needLv": 1},
        "later": {"f_type": 1, "quality": 1, "needLv": 300}, "new": {"f_type": 2, "skillPreId": "7"}, "foreign": {"f_type": 2, "skillPreId": 8}})"));
    net().jxfuwen_euqip.set("7", List{"worn", "null", "null", "null", "null"});
    // A rune of a kind that is worn must be better in quality or in needLv, and one of them is
    // enough: "finer" has quality 4 against 3, "later" has 300 against 200. "same" is refused
    // although four slots are free. "new" is of another kind and takes a free one. "foreign"
    // belongs to skill 8, not 7.
    for (auto [rune, better] : {std::pair{"same", false}, {"finer", true}, {"later", true}, {"new", true}, {"foreign", false}}) {
        net().jxfuwen_bag = Record{{std::string_view(rune), 1}};
        EXPECT_EQ(checkFuWenWear(), better) << rune;
    }
}

TEST_F(CanGrow, TreasuresTellTheirNextStep) {
    EXPECT_EQ(findFaBaoStep(1), noStep);
    hold("I5200001");
    EXPECT_EQ(findFaBaoStep(1), activationStep);
    net().setFaBaoLvByIndex(1, 1);
    EXPECT_EQ(findFaBaoStep(1), noStep);
    learn(141001, 1);
    EXPECT_EQ(findFaBaoStep(1), skillStep);
    // The skill could still be learned further, but with enough material the level is named first.
    // The order of these answers is what the lines check.
    hold("I5290001", 999);
    EXPECT_EQ(findFaBaoStep(1), levelStep);

    // At this level the ordinary material is not enough, though 999 are there: one I5207101 must
    // be added.
    net().setShenJianLvByIndex(1, 2);              // a breakthrough
    hold("I5290032", 999);
    expectNeeds([] { return findShenJianStep(1) == levelStep; }, item("I5207101"), 1);

    Value row = getZhenFaByTypeAndLv(1, 10);
    // The row is rewritten so that its two amounts differ, 50 and 3, and the answer turns at 3 of
    // I5290003.
    row.set("itemId", "I5290003");
    row.set("itemCount", 50);
    row.set("jiHuoConst", List{"I5231001", 3});
    net().zhenfaRespList.set(1, {{"lv", 10}});
    expectNeeds([] { return findZhenFaStep(1) == levelStep; }, item("I5290003"), 3);
}

TEST_F(CanGrow, WingSkillsBeginOnTheFourthDay) {
    learn(140006, 1);
    // Each cost is a pair of id and count. The material is held from the start, so first the day
    // and then the level of the wings decide.
    getSkill(140006, 1).set("lvUpCostPar", List{List{"I4010003", 2}});
    hold("I4010003", 2);
    net().wingInfo.set("lv", 2);
    auto found = [] { return findWingSkill() == 3; };
    expectNeeds(found, [](double day) { setDay(static_cast<int>(day)); }, 4);
    expectNeeds(found, [](double level) { net().wingInfo.set("lv", level); }, 2);
}

TEST_F(CanGrow, ExchangesAndDonationsGoByTheDay) {
    const EditedTables edited(GameConfigManager::gameShop);
    setDay(7);
    setValue(attr_feisheng, 1);
    setValue(attr_feisheng_count_duihuan, 1);      // of three
    // One exchange of three is left, so the next is the third, and its row names the price.
    getXiuweiExChange(3).set("needXianli", 777);
    expectNeeds(canBuyXiuWei, setMoney, 777);
    expectNeeds(canBuyXiuWei, value(attr_feisheng), 1);
    expectNeeds(canBuyXiuWei, value(attr_feisheng_count_duihuan), 1);

    setMoney(1e9);
    expectNeeds(canBuyHonour, value(attr_rongyu_lv), 1);
    setValue(attr_rongyu_count, 3);
    EXPECT_FALSE(canBuyHonour());

    net().gemList = Record{{0, Record{{"list", List{"", "", "", "", "null"}}}}};
    EXPECT_FALSE(canBuySocketStone());
    // Counted from 1, this locks the fourth socket. With only the fifth locked, as before, no
    // stone is offered. It is offered now, as long as the shop's limit leaves at least one.
    net().gemList[0]["list"].set(4, "null");
    expectNeeds(canBuySocketStone, [](double left) { getShopInfoById("II2712001").set("personLimitCount", left); }, 1);

    // The claimed rewards are counted from 0, so this text means the first and the third. The
    // second is open and needs 600, while the first is refused until the text is emptied.
    setValue(attr_fs_jx_reward, "0,2");
    expectNeeds([] { return canClaimDonation(2); }, value(attr_fs_jx_num), 600);
    EXPECT_FALSE(canClaimDonation(1));
    setValue(attr_fs_jx_reward, "");
    EXPECT_TRUE(canClaimDonation(1));
}

TEST_F(CanGrow, PowersSetsTheXuMiBagAndTheSecretaryTurnAtTheirPrices) {
    allow({"so_1035", "so_1170", "so_1189", "so_1180"});
    expectNeeds(checkShenTong, setMoney, getShenTongCfg(0)["needmoney"][1].num());
    // The recharge is kept in hundredths of the unit in the table, hence the factor 100.
    expectNeeds(checkYuansuGemMiShu, value(attr_weekrecharge_gold), getGameYuanSuMineMiShu()["recharge"].num() * 100);
    net().mGemMishuStatus = 1;
    EXPECT_FALSE(checkYuansuGemMiShu());
    expectNeeds(checkXuMiBagActive, item("I5600077"), 10);
    net().mIsActiveXuMiBag = 1;
    EXPECT_FALSE(checkXuMiBagActive());

    const Value opening = getKaiTianCfgByIndexAndLv(0, 0);
    const std::string material = plainItemId(opening["itemId"]);
    setValue(attr_FairyNum, opening["xianli"].num());
    expectNeeds(checkKaiTian, item(material.c_str()), opening["itemCount"].num());

    for (const Value& cost : getGameKaiGuangCfgByTypeLv(5, 0)["consume0"].items()) {
        // Asked before each material is added, so every incomplete set must be refused, the empty
        // one included. The yes comes with the last.
        EXPECT_FALSE(checkPanGuJingLian());
        hold(plainItemId(cost[1]).c_str(), cost[2].i());
    }
    EXPECT_TRUE(checkPanGuJingLian());
}

TEST_F(CanGrow, TheElementChapterStartsIsHandedInAndThenSellsExperience) {
    allow({"so_348"});
    EXPECT_TRUE(checkYuanSuActive());
    TaskControl::addTaskById("Ys1001", TASK_STATE_ACCEPTED);
    // An accepted task stops the offer to begin, and so does a finished Ys1004 below. In between
    // the chapter would be offered a second time.
    EXPECT_FALSE(checkYuanSuActive());
    const Value need = getTask("Ys1001")["conditionsPar"];
    const std::string material = plainItemId(need[1]);
    expectNeeds(checkYuanSuTask, item(material.c_str()), need[2].num());

    TaskControl::removeTaskById("Ys1001");
    net().mFinishTasks.push("Ys1004");
    EXPECT_FALSE(checkYuanSuActive());
    net().mLevel = 601;
    // One exchange is left and the level is 601, so the money decides first. Then the level is
    // tried at 600 and 601 with the money at hand.
    setValue(attr_duihuan_ys, 1);
    expectNeeds(checkYuanSuDuiHuan, setMoney, getYuanSuConstByKey("money").num());
    expectNeeds(checkYuanSuDuiHuan, [](double level) { net().mLevel = static_cast<int>(level); }, 601);
}
