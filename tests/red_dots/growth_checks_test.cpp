/*
 * Checks the dots for everything that makes a character stronger: forging, gems, wings, souls,
 * artefacts, swords, beasts, pets and fashion. Most tests give the player exactly what the next
 * step costs, expect red, then take a little away and expect dark. Costs come from the game's
 * tables, and where a test edits a row it first creates an EditedTables for that table. Single
 * checks return their result, while those that sum up several also set the dots of the buttons
 * above, which dots() reads. The last test opens every system and reports all attributes as
 * changed, to run the handlers as a whole.
 */
#include "app/control/main_role/MainRole.h"
#include "app/manager/guide/GuideManager.h"
#include "app/myutil/costs.h"
#include "edited_tables.h"
#include "red_dots/dots_test.h"

using namespace RedNodeManager;

TEST_F(DotsTest, CostsAreReadInEveryForm) {
    hold("I2600001", 5);
    hold("I2600002", 1);
    struct Case { const char* json; bool held; };
    // Costs come as text or as a list of pairs. A leading underscore and a trailing semicolon are
    // accepted, every cost must be met, and a pair without a count or no cost at all gives false.
    const Case cases[]{
        {R"("I2600001,5")", true},
        {R"("_I2600001,5;I2600002,1;")", true},
        {R"("I2600001,5;I2600002,2")", false},
        {R"([["I2600001", 5], ["I2600002", 1]])", true},
        {R"([["I2600001", 6]])", false},
        {"[[6888]]", false},
        {"null", false},
    };
    for (auto [json, held] : cases) EXPECT_EQ(holdsCosts(parseJson(json)), held) << json;
}

TEST_F(DotsTest, ABetterPieceFillsAnEmptyPlaceOrHasAHigherLevel) {
    // Lets every piece through, so that only the place and the level decide.
    auto any = [](const Value&, const Value&) { return true; };
    hold("I2600001");
    // A material in the bag is not a piece for any place.
    EXPECT_FALSE(bestBagPiece(25, 0, any));
    hold("FS3000002");
    EXPECT_TRUE(bestBagPiece(25, 0, any));
    EXPECT_FALSE(bestBagPiece(25, 1, any));
    // An equal piece is worn now, so the one in the bag no longer counts; over the lower FS3000001
    // it does again.
    put("FS3000002", 25, 0);
    EXPECT_FALSE(bestBagPiece(25, 0, any));
    put("FS3000001", 25, 0);
    EXPECT_TRUE(bestBagPiece(25, 0, any));
}

TEST_F(DotsTest, StonesLeadFromTheSwitchToTheForgingTab) {
    watch({"mainQH", "mainDZ", "zhuzaoZZ", "zhuzaoYS", "zhuzaoQH"});
    net().mLevel = 176;
    hold("I2600001", 999);
    hold("I2600002", 999);
    checkQH();
    EXPECT_EQ(dots(), "");
    allow({"so_1016"});
    checkQH();
    EXPECT_EQ(dots(), "mainQH mainDZ zhuzaoZZ zhuzaoQH");
    // One level less takes only mainQH away. The stones still lead through mainDZ to the forging
    // tabs.
    net().mLevel = 175;
    checkQH();
    EXPECT_EQ(dots(), "mainDZ zhuzaoZZ zhuzaoQH");

    // With all twelve places at 11 the stones in the bag allow no further step. A single place at
    // 10 is enough to bring the dot back.
    for (int place = 0; place < 12; ++place) net().intensifyList.set(place, {{"lv", 11}});
    EXPECT_FALSE(checkDuanZao());
    EXPECT_EQ(dots(), "");
    net().intensifyList[11].set("lv", 10);
    EXPECT_TRUE(checkDuanZao());
}

TEST_F(DotsTest, TheLaterForgingTabsReadTheirOwnTables) {
    allow({"so_1039_a", "so_362_a", "so_1041", "so_1043"});
    net().mIsActiveKG = true;
    // The last cost of each row is the one reduced below, so it must be held in exactly the amount
    // needed.
    struct { bool (*check)(); std::vector<std::pair<const char*, int>> cost; } cases[]{
        {checkFSQingHua, {{"I2600004", 2}}},
        {checkZhuanShengQH, {{"I2600001", 10}, {"I2609102", 1}}},
        {checkZhuLing, {{"I2602001", 2}}},
        {checkKaiGuang, {{"I2608001", 25}}},
    };
    for (const auto& [check, cost] : cases) {
        net().getBagItemInfo().clear();
        for (auto [id, count] : cost) hold(id, count);
        EXPECT_TRUE(check()) << cost[0].first;
        // One piece short. For I2609102 that makes 0, which removes it from the bag.
        hold(cost.back().first, cost.back().second - 1);
        EXPECT_FALSE(check()) << cost[0].first;
    }
    // The loop left 24 of I2608001, one too few for a step, so this red comes from the feature not
    // yet being active.
    net().mIsActiveKG = false;
    EXPECT_TRUE(checkKaiGuang());
}

TEST_F(DotsTest, AnElementPowerCostsFairyPower) {
    watch({"ysshentong_1", "ysshentong_2", "yuansuShenTong"});
    MainRole::ys_st_levels[1] = 1;
    MainRole::ys_st_levels[2] = 2;
    // 2000 is the price at level 1, and 1999 is one short. At level 2 the same amount is not
    // enough, so only the first dot shows.
    setValue(Const::attr_FairyNum, 1999);
    EXPECT_FALSE(checkYuanSuShenTong());
    setValue(Const::attr_FairyNum, 2000);
    checkYuanSuShenTong();
    EXPECT_EQ(dots(), "ysshentong_1 yuansuShenTong");
}

TEST_F(DotsTest, AGemIsWantedForAnEmptyHoleOrInPlaceOfALowerOne) {
    const EditedTables edited(GameConfigManager::GameStone);
    allow({"so_1021"});
    watch({"gemItem3"});
    GameConfigManager::getGameStoneById("I2703007").set("gemPlace", 4);
    // In the list of holes an empty text is an open hole without a gem, and null is a hole that is
    // not open.
    struct { const char* holes; const char* inBag; int level; bool red; } cases[]{
        {R"(["", "null", "null", "null", "null"])", "I2700001", 1, true},
        {R"(["I2700001", "", "null", "null", "null"])", "I2700001", 1, false},
        {R"(["I2700001", "null", "null", "null", "null"])", "I2700002", 1, true},
        {R"(["I2700001", "null", "null", "null", "null"])", "I2701001", 1, false},
        {R"(["null", "null", "null", "null", "null"])", "I2712001", 79, false},
        {R"(["null", "null", "null", "null", "null"])", "I2712001", 80, true},
        {R"(["I2700001", "I2701001", "I2702001", "I2703001", "null"])", "I2703007", 1, true},
        {R"(["I2700001", "I2701001", "I2702001", "", "null"])", "I2703007", 1, false},
    };
    for (auto [holes, inBag, level, red] : cases) {
        net().getBagItemInfo().clear();
        hold(inBag);
        net().mLevel = level;
        net().gemList.set(3, {{"index", 3}, {"list", parseJson(holes)}});
        checkGem();
        EXPECT_EQ(checkIsShowRed("gemItem3"), red) << holes << inBag;
    }
}

TEST_F(DotsTest, TheFirstInactiveResonanceDecides) {
    allow({"so_1181"});
    net().mIsActiveSHQP = true;
    // All ten places stand at 21. As the first resonance is active, the second is judged, and one
    // place at 20 is enough to fail it.
    for (int place = 29; place <= 38; ++place) net().setEquipSHQPLevel(place, 21);
    net().tbSHQPGongMingState.set(1, 1);
    EXPECT_TRUE(checkSHQP());
    net().setEquipSHQPLevel(38, 20);
    EXPECT_FALSE(checkSHQP());
}

TEST_F(DotsTest, FeathersMustFillABlessingThatRunsOut) {
    const EditedTables edited(GameConfigManager::gameWingInfo);
    allow({"so_1017"});
    // At 10 points for 16 feathers, 6 feathers give 3.75 and 7 give 4.375, so 7 are the fewest
    // that cover the missing 4.
    net().wingInfo = Record{{"lv", 7}, {"lucky", 6396}};       // 4 short, at 10 for 16 feathers
    hold("I2300001", 6);
    EXPECT_FALSE(checkWing());
    hold("I2300001", 7);
    EXPECT_TRUE(checkWing());
    // With zhufuUp at 0 the blessing does not run out and need not be filled at once, so the check
    // asks for the 16 feathers of one full try.
    GameConfigManager::getWingInfo(7).set("zhufuUp", 0);
    EXPECT_FALSE(checkWing());
    hold("I2300001", 16);
    EXPECT_TRUE(checkWing());
}

TEST_F(DotsTest, ASoulRisesFromThePoolUntilItsTopLevel) {
    const EditedTables edited(GameConfigManager::gameLieHunCfg);
    Record slot{{"status", 1}, {"level", 1}, {"itemId", "LH0001001"}};
    net().liehunEquipInfo = Record{{"exp", 19}, {"equipList", List{slot}}};
    EXPECT_FALSE(checkLieHunLevelUp());
    // The step to level 2 costs 20 from the pool, one more than the 19 above.
    net().setLieHunExp(20);
    EXPECT_TRUE(checkLieHunLevelUp());
    // The row of the level to be reached may ask for an item too, and then a full pool alone is
    // not enough.
    GameConfigManager::getLieHunCfgByIdLevel("LH0001001", 2).set("item", "I2600001,1");
    EXPECT_FALSE(checkLieHunLevelUp());
    net().setLieHunExp(1e12);
    // The number of rows is the top level, beyond which even a huge pool has no use.
    slot.set("level", GameConfigManager::getLieHunCfgByIdLevel("LH0001001").size());
    EXPECT_FALSE(checkLieHunLevelUp());
}

TEST_F(DotsTest, ARecipeIsJudgedOnItsFirstFourCosts) {
    const EditedTables edited(GameConfigManager::qilingMade);
    hold("I2800001");
    hold("I2600001", 10);
    net().mMoney = 10000;
    setValue(Const::attr_qiling_score, 99);
    EXPECT_FALSE(checkQiLingByType(1));
    // The fifth cost, I2600002, is not in the bag, yet the recipe is red. The first four are all
    // held, even though one item is named three times.
    GameConfigManager::getQiLingMadeInfoById(1).set("needItem", "I2800001,1;I2600001,1;I2600001,1;I2600001,1;I2600002,1");
    EXPECT_TRUE(checkQiLingByType(1));
    // The price is 10000, so one coin less refuses the recipe.
    net().mMoney = 9999;
    EXPECT_FALSE(checkQiLingByType(1));
}

TEST_F(DotsTest, AnArtefactIsActivatedThenRaisedAndFitted) {
    const EditedTables edited(GameConfigManager::equipConfigs);
    net().mLevel = 999;
    net().svrVersion = 1;
    setDay(99);
    hold("I5300001", 30);
    EXPECT_TRUE(checkShenQiJiHuoByType(16));
    // Type 17 waits for the artefact before it; the 30 pieces are held already, and only the
    // activation below is missing.
    EXPECT_FALSE(checkShenQiJiHuoByType(17));
    EXPECT_FALSE(checkShenQiLevelUp());
    net().setShenQiActiveByIndex(1, 1);
    EXPECT_TRUE(checkShenQiJiHuoByType(17));
    EXPECT_TRUE(checkShenQiLevelUp());

    put("E3000017", 16, 0);
    // Called after the worn piece is in place, since the pieces in the bag are measured against
    // it.
    setShenQiNeedEquipLevel();
    // The order matters, because pieces held in earlier rounds stay in the bag: only the last one
    // may be better.
    for (auto [id, better] : {std::pair{"E3000017", false}, {"E3000021", false}, {"HX3007018", false}, {"E3000018", true}}) {
        itemRow(id).set("otherIndex", 1);
        hold(id);
        refreshItemCount(id);
        EXPECT_EQ(checkShenQiWearEquip(), better) << id;
    }
}

TEST_F(DotsTest, TheLastSwordAndTheLastBeastAskForAllOthers) {
    allow({"so_371"});
    net().initFeiJianList({});
    net().initYiShouList({});
    Value sword = GameConfigManager::getGameFeiJianByLevel(5, 0), beast = GameConfigManager::getGameYiShouByLevel(4, 0);
    // The amounts are read from the tables, so the material is sufficient and only the other kinds
    // can hold the last one back.
    hold(sword["tupoId"].str().c_str(), sword["tupoCount"].i());
    hold(beast["tupoId"].str().c_str(), beast["tupoCount"].i());
    // Every kind is set to level 1 except the last one and kind 3, which is therefore the single
    // one missing.
    for (const auto& [kind, known] : net().feijianList.fields()) known.set("level", known["type"] != 5 && known["type"] != 3 ? 1 : 0);
    for (const auto& [kind, known] : net().yishouList.fields()) known.set("level", known["type"] != 4 && known["type"] != 3 ? 1 : 0);
    EXPECT_FALSE(checkFeiJianJiHuo());
    EXPECT_FALSE(checkPetYiShouLevevUp());
    net().feijianList[3].set("level", 1);
    net().yishouList[3].set("level", 1);
    EXPECT_TRUE(checkFeiJianJiHuo());
    EXPECT_TRUE(checkPetYiShouLevevUp());
    // The same check asked for kind 1 stays dark; the red belongs to the last beast.
    EXPECT_FALSE(checkPetYiShouLevevUp(1));
}

TEST_F(DotsTest, ASumStopsAtItsFirstRedCheckAndAnOpeningWindowRunsAll) {
    allow({"so_1173", "so_1173a"});
    watch({"mainHs", "hs_tab", "hj_tab", "hm_tab"});
    // The first red part settles the sum, so the later tabs are not looked at and their dots stay
    // off.
    checkMainHuaShen();
    EXPECT_EQ(dots(), "mainHs hs_tab");
    // The open window needs the dots of all its tabs, so here every part runs and hj_tab appears
    // as well.
    handleHuaShenBaseOpen();
    EXPECT_EQ(dots(), "mainHs hs_tab hj_tab");
    setValue(Const::attr_huashen_lv, 1);
    setValue(Const::attr_huajie_lv, 1);
    // Only one of the two levels is named as changed, but the dots that depend on the other go out
    // too.
    handleAttrChange({{"msg", Record{{Const::attr_huashen_lv, Record{}}}}});
    EXPECT_EQ(dots(), "");
}

TEST_F(DotsTest, APetTabOverwritesTheSumOfThePetButton) {
    allow({"so_1027", "so_355"});
    watch({"mainSkillPet", "pet_HuanChong", "petYS_Tab", "petYSOpen", "petYS_10"});
    hold("I2903001");
    checkPetMainPoint();
    EXPECT_EQ(dots(), "mainSkillPet pet_HuanChong") << "the element pet has no tab yet";
    // This finished task opens the element pet, whose tab then joins the sum.
    net().mFinishTasks.push("Ys1004");
    checkPetMainPoint();
    EXPECT_EQ(dots(), "mainSkillPet pet_HuanChong petYS_Tab");
    net().mYuanSuPetStatus = 1;
    hold("I5600039");
    checkPetYuanSuRedPoint();
    EXPECT_EQ(dots(), "mainSkillPet pet_HuanChong petYS_Tab petYS_10");
    // One book no longer pays for the next level, so petYS_10 goes out.
    net().skillInfo.set(210001, {{"lv", 1}});      // the next level takes two books
    checkPetYuanSuRedPoint();
    // The tab's own check writes mainSkillPet from its own result, although pet_HuanChong is still
    // red.
    EXPECT_EQ(dots(), "pet_HuanChong");
    // After the message for the pet the full sum is dark as well, though I2903001 is still in the
    // bag.
    push(S_1171_BeautyBuilder, {{"id", "pet"}, {"lv", 1}, {"status", 1}, {"fashion", List{Record{{"intValue", 1001}, {"intValue2", 1}}}}});
    EXPECT_FALSE(checkPetMainPoint());
}

TEST_F(DotsTest, OnlyWhatIsOwnedForEverIsRefined) {
    const EditedTables edited(GameConfigManager::fashion);
    watch({"sz_1", "sz_2", "sz_3", "sz_5", "mainSZ"});
    GameConfigManager::getFashionById("fs002").set("type", 2);
    // Both fashions get 99 of a material, so the difference lies in validTime: fs001 ends, while
    // -1 means that fs002 is kept.
    hold(GameConfigManager::getFashionJingLianByIdAndLevel("fs002", 0)["needItem"][1].str().c_str(), 99);
    hold("I29001001", 99);
    net().fashionList = Record{{"fs001", Record{{"id", "fs001"}, {"validTime", 5}}}, {"fs002", Record{{"id", "fs002"}, {"validTime", -1}}}};
    checkFashionRed();
    EXPECT_EQ(dots(), "sz_2 mainSZ");
}

// A misspelt field of a message's record is reported, and fails the test.
TEST_F(DotsTest, WithEverySystemOpenAnyValueMayChange) {
    // The temporary string lives until the end of the full expression, so its pointer is valid for
    // as long as allow() runs.
    for (const auto& [id, row] : FunManager::getAllData().fields()) allow({row["id"].str().c_str()});
    push(S_1171_BeautyBuilder, {{"id", "pet"}, {"lv", 70}, {"status", 1}});
    watch({"mainPet", "mainHead", "mainFM", "mainDZ"});
    Record changed;
    // Every attribute key is reported with an empty record, so each branch of the handler that
    // depends on a key is reached.
    for (int key = 0; key < Const::attribute_count; ++key) changed.set(key, Record{});
    handleAttrChange({{"msg", changed}});
    // These are run for their side effects; an error inside them counts, not a result.
    for (auto check : {checkWingPanel, checkZuanZaoButtons, checkRoleButtons, openBagCheck, handleOpenYuanSuBase}) check();
    EXPECT_EQ(dots(), "mainPet mainHead mainFM mainDZ");
}
