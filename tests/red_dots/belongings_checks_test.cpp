/*
 * Puts items, tasks and player values into the client's state and asks the red-dot checks what
 * they make of them: splitting, rings, composing, recycling, cards, the guild, week tasks, bosses,
 * VIP and materials. A test opens the systems it needs with allow(), names its dots with watch(),
 * and places items with hold() or put(). After that it calls a check directly, or sends the event
 * that leads to it, and compares the return value or the text from dots(). Holding an item only
 * changes the data, so a check or an event must follow before a dot can change.
 */
#include "app/AppUtil.h"
#include "app/UserConfig.h"
#include "edited_tables.h"
#include "red_dots/dots_test.h"

using namespace RedNodeManager;

// FS3000001 and E3000001 belong to different groups of the split window, and each group has its
// own limit on turns.
TEST_F(DotsTest, SplittingShowsTheGroupsThatHaveTurnsLeft) {
    const EditedTables edited(GameConfigManager::equipConfigs);
    allow({"so_1039_b"});
    watch({"bagSplit", "splitEquip", "splitFeisheng", "splitRongyu"});
    // Both pieces are given something to yield, so that only the turns decide below.
    for (const char* id : {"FS3000001", "E3000001"}) itemRow(id).set("deReceive", "I2600001,1");
    hold("FS3000001");
    dumpBag(2);
    EXPECT_EQ(dots(), "");
    hold("E3000001");
    dumpBag(2);
    EXPECT_EQ(dots(), "bagSplit splitEquip");
    // One turn lights the group of FS3000001, while a deConsumDay of 9999 puts out that of
    // E3000001, though both pieces are still in the bag.
    setValue(Const::attr_fs_jx_fj_num, 1);
    itemRow("E3000001").set("deConsumDay", 9999);
    dumpBag(2);
    EXPECT_EQ(dots(), "bagSplit splitFeisheng");

    // The value is a text of number pairs divided by semicolons. An empty part before or after a
    // semicolon is accepted.
    for (auto [left, red] : {std::pair{"3,0;", true}, {"3,1;10,0", false}, {";10,2", true}}) {
        setValue(Const::attr_huishou_nums, left);
        EXPECT_EQ(checkSplit({{7, true}}), red) << left;
    }
}

TEST_F(DotsTest, RingsAreWornOrFeedTheirOwnBand) {
    const EditedTables edited(GameConfigManager::equipConfigs);
    allow({"so_1049a"});
    watch({"mainJie", "ring_jl"});
    itemRow("JE3005001").set("jieLingExp", 1000);
    net().mLeftJLRingCount = 0;
    hold("JE3005001");
    dumpBag();
    EXPECT_EQ(dots(), "mainJie");
    // One sum for each of three bands; the ring's 1000 falls into the second, which covers the
    // slots 5 to 9.
    EXPECT_EQ(toJson(getBagRingJingLianExp()), "[0,1000,0]");
    // With the same ring worn in slot 5, the one in the bag is no improvement. As no refining is
    // left either, nothing is red.
    put("JE3005001", 11, 5);
    EXPECT_FALSE(dumpBag());
    net().mLeftJLRingCount = 1;
    dumpBag();
    EXPECT_EQ(dots(), "mainJie ring_jl");
    // At level 30 the whole band of the ring is finished. The slots of the other bands are
    // untouched, yet they cannot use its experience.
    for (int slot = 5; slot < 10; ++slot) net().setRingJingLianInfo(slot, 30, 0);
    EXPECT_FALSE(dumpBag());
    net().setRingJingLianInfo(5, 5, 100);          // full, and breaks through with an item
    EXPECT_FALSE(dumpBag());
    // The item for the breakthrough is what slot 5 lacked, so the check turns red although the
    // ring has not changed.
    hold("I2604003");
    EXPECT_TRUE(dumpBag());
}

TEST_F(DotsTest, ACompositeNeedsItsLevelsItsPriceAndAUse) {
    const EditedTables edited(GameConfigManager::GameComposite);
    hold("I3500000", 20);
    // The level must lie in a window: 200 and 299 are inside, 199 and 300 just outside.
    for (auto [level, possible] : {std::pair{199, false}, {200, true}, {299, true}, {300, false}}) {
        net().mLevel = level;
        EXPECT_EQ(checkIsFusion("I7002001"), possible) << level;
    }
    net().mLevel = 600;
    hold("I5290004", 600);
    EXPECT_TRUE(checkIsFusion("I5600070"));
    // The recipe is the table's own row, so these edits reach the check.
    Value recipe = GameConfigManager::getGameCompositeById("I5600070");
    recipe.set("needMoney", 5);
    // With consumeType 2 the price is taken from mBindGold; the 5 in mMoney do not help.
    recipe.set("consumeType", 2);
    net().mMoney = 5;
    EXPECT_FALSE(checkIsFusion("I5600070"));
    net().mBindGold = 5;
    EXPECT_TRUE(checkIsFusion("I5600070"));
    // Owning the result already leaves no use for a second one, even with level, materials and
    // price all met.
    hold("I5600070");
    EXPECT_FALSE(checkIsFusion("I5600070"));
}

TEST_F(DotsTest, ComposingMarksTheBag) {
    watch({"mainBag", "bagFusion", "shzcFusion"});
    net().mLevel = 200;
    hold("I3500000", 20);
    // Level and materials suffice, but the system is still closed, so the check must not light
    // anything.
    checkBag();
    EXPECT_EQ(dots(), "");
    allow({"so_1012"});
    // Reports a single item as composable, which marks the dots above it and enters it in the
    // fusion state.
    addFusionData("I7002001");
    EXPECT_EQ(dots(), "mainBag bagFusion");
    EXPECT_TRUE(getFusionState()["I7002001"]);
}

TEST_F(DotsTest, ARedPacketWaitsUntilTheServerHasHadEnough) {
    watch({"mainRed", "redType0", "redType1"});
    // The value is a duration and not a point in time: 60'000 ms counted from the login, so the
    // period ends after 60 seconds.
    setValue(Const::attr_recycleEndTime, 60'000);  // ms, told at the login
    net().mLoginTime = Value(net().getServerTimeSecond()).i64();
    initRedBagData();
    hold("E3000016");
    // The changed entry is named by the item's id with an underscore in front.
    handleRecyleChanged({{"id", "_E3000016"}});
    EXPECT_EQ(dots(), "mainRed redType0");
    EXPECT_TRUE(checkRedBag().tabs[0][0]);
    // One second past the end. No event is sent, so the dot has to go out by the passing of time
    // alone.
    step(61);
    EXPECT_EQ(dots(), "") << "its period is over";
    setValues({{Const::attr_recycleEndTime, 60'000}});
    EXPECT_EQ(dots(), "mainRed redType0") << "and a new one lasts as long as it was told";
    // A count of 9999 exhausts re12, the entry behind the item held here.
    net().recycleInfo.set("re12", {{"count", 9999}});
    handleRecyleChanged({{"id", "re12"}});
    EXPECT_EQ(dots(), "");

    Record merger{{"realId", "x"}, {"type", 0}, {"isMerger", 1}};
    EXPECT_FALSE(checkIsRecycle(merger));
    // An entry marked isMerger counts only once the server has a merger time.
    net().serverMergerTime = 1;
    EXPECT_TRUE(checkIsRecycle(merger));
    EXPECT_FALSE(checkIsRecycle(GameConfigManager::getRecycleModelById("re2")));
}

TEST_F(DotsTest, CardsAreWornComposedAndExchanged) {
    allow({"so_116"});
    // Page 1 wears I5100004 in its first place, so the three equal cards in container 15 are no
    // improvement.
    net().mCardList.set(1, List{"I5100004", "null", "null", "null", "null", "null"});
    hold("I5100004", 3, 15);
    EXPECT_FALSE(checkCard());
    hold("I5100003", 3, 15);
    // Three cards of the third grade are ready, but fusing starts on the seventh day.
    setDay(6);
    EXPECT_FALSE(checkCardComPose());
    setDay(7);
    EXPECT_EQ(checkCardComPose().quality, 3);
    // Two cards are one too few. The three I5100004 still held do not make up for it.
    hold("I5100003", 2, 15);
    EXPECT_FALSE(checkCardComPose()) << "the fourth grade is not fused";
    EXPECT_FALSE(checkCardShop());
    setValue(Const::attr_shenka_exp, 300);
    EXPECT_TRUE(checkCardShop());
    EXPECT_TRUE(getFusionCards()[1]["I5100005"]);

    // A count of 0 takes the cards out, so that I5100005 is judged alone: better than the worn
    // card, but not to be fused.
    hold("I5100004", 0, 15);
    hold("I5100005", 5, 15);
    EXPECT_TRUE(checkCard());
    EXPECT_FALSE(checkCardComPose());
}

TEST_F(DotsTest, TheGuildStorehouseWarnsItsLeadersUntilTheyHaveLooked) {
    // Tells the client by message how many items the storehouse holds, then asks for the dot.
    auto holding = [](int items) {
        dealmsg927({{"msg", Record{{"intValue", items}}}});
        return checkFamilyBagRed();
    };
    // The limit is 250 items, and the warning starts with the 251st.
    EXPECT_FALSE(holding(250));
    EXPECT_TRUE(holding(251));
    // Title 3 is not warned and title 2 is, with the same 251 items.
    setValue(Const::net_guild_title, 3);
    EXPECT_FALSE(checkFamilyBagRed());
    setValue(Const::net_guild_title, 2);
    EXPECT_TRUE(checkFamilyBagRed());
    // Marks the storehouse as looked at, after which even a fuller one does not warn again.
    setFamliyBagRed(false);
    EXPECT_FALSE(holding(300));
}

TEST_F(DotsTest, TheGuildShopIsNewEveryThreeHours) {
    EXPECT_FALSE(checkFamilyShopRed());
    // The guild's id and name are both set before the shop is asked.
    setValue(Const::net_guild_id, "guild");
    setValue(Const::net_guild_name, "guild");
    EXPECT_TRUE(checkFamilyShopRed());
    // Integer division rounds down to the start of the period: hour 14 gives 14 / 3 * 3 = 12.
    int periodBegan = AppUtil::getHourTime(net().getServerTimeSecond()) / 3 * 3;
    UserConfig::setConf("familyShopTag", periodBegan);
    EXPECT_FALSE(checkFamilyShopRed());
    // One less than a multiple of three is the start of no period, so the tag stands for an older
    // visit.
    UserConfig::setConf("familyShopTag", periodBegan - 1);
    EXPECT_TRUE(checkFamilyShopRed());
}

// The status belongs to the task itself, while type, quality and conditions are read from the row
// kept as its model.
static void holdTask(const std::string& id, int status, const Value& row) {
    net().mTasks.set(id, {{"id", id}, {"status", status}, {"model", row}});
}

TEST_F(DotsTest, EverySecondWeekTaskEarnsAReward) {
    allow({"so_231"});
    Record row{{"type", Const::TASK_WEEK}, {"quality", 1}};
    // Three finished tasks contain one reward, due at the second. Once 1_1_2 is listed as taken,
    // the next is due only with the fourth task.
    for (const char* id : {"a", "b", "c"}) holdTask(id, Const::TASK_STATE_COMPLETE, row);
    EXPECT_TRUE(checkWeekTask());
    net().addWeekRewardList("1_1_2");
    EXPECT_FALSE(checkMainWeek());
    // Handled once with a message and once without; both calls must work.
    handleReceiveHY({{"msg", Record{{"intValue", 1}}}});
    handleReceiveHY();
    EXPECT_TRUE(checkMainWeek());
    holdTask("d", Const::TASK_STATE_COMPLETE, row);
    EXPECT_TRUE(checkWeekTask());
}

TEST_F(DotsTest, AWeekTaskTakesEquipmentOfItsLevelsAndPlace) {
    hold("E3001016");
    refreshItemCount("E3001016");
    struct Case { const char* parameters; bool red; };
    // The parameters are the level or a range of levels, the count and, if given, the place. The
    // piece matches level 16 and place 1, but neither level 15 nor place 0.
    const Case cases[]{
        {"[16, 1]", true}, {"[15, 1]", false}, {R"(["15-17", 1])", true}, {R"(["15-17", 1, 1])", true}, {R"(["15-17", 1, 0])", false},
    };
    for (auto [parameters, red] : cases) {
        holdTask(
            "w", Const::TASK_STATE_ACCEPTED,
            {{"type", Const::TASK_WEEK}, {"quality", 3}, {"conditions", "f_ExchangeItemCount"}, {"conditionsPar", parseJson(parameters)}});
        // Run for every case, as it is what takes in the new conditions before the check.
        initWeekTask();
        EXPECT_EQ(checkCommitEquip(), red) << parameters;
    }
}

TEST_F(DotsTest, TasksThatWaitForOthersAreNotRedYet) {
    watch({"mainXSTask", "mainZzbk"});
    auto check = [] {
        checkXianShiTask();
        checkZzbkMainRed();
    };
    holdTask("TltimeT1002", Const::TASK_STATE_ACCEPTED, {{"type", Const::TASK_XIANSH}});
    // This task is finished, but TltimeT1002 is still open and holds its dot back.
    holdTask("TltimeT1006", Const::TASK_STATE_COMPLETE, {{"type", Const::TASK_XIANSH}});
    holdTask("second", Const::TASK_STATE_COMPLETE, {{"type", Const::TASK_ZZBK}, {"order", 2}, {"relayResultsPar", parseJson("[[1, 1]]")}});
    holdTask("first", Const::TASK_STATE_ACCEPTED, {{"type", Const::TASK_ZZBK}, {"order", 1}});
    check();
    EXPECT_EQ(dots(), "");
    net().mTasks.remove("TltimeT1002");
    // The second task becomes red only when the first has passed; both are told apart by their
    // order.
    net().mTasks["first"].set("status", Const::TASK_STATE_PASSED);
    check();
    EXPECT_EQ(dots(), "mainXSTask mainZzbk");
}

TEST_F(DotsTest, AWelfareBossTabNeedsEntriesAndAMapToEnter) {
    // Level 999 and day 99 rule out the player's progress as a reason for a dark tab.
    net().mLevel = 999;
    setDay(99);
    GameConfigManager::gameBossgroup.setRows(parseJson(R"({"1": {"id": 1, "tabType": 7}})"));
    GameConfigManager::gameTJBoss.setRows(parseJson(R"({"b": {"id": "b", "groupId": 1, "mapId": "open"}})"));
    net().mFuLiBossLeftNum = List{3, 3, 3};
    EXPECT_TRUE(checkFuLiBossRed(4));
    for (int tab : {0, 1, 5, 10, 24}) EXPECT_FALSE(checkFuLiBossRed(tab)) << tab;
    EXPECT_FALSE(checkSaoDangFuLiBossRed(7)) << "without the buff";
    // A fourth number of 0 puts tab 4 out, although the three before it still leave entries.
    net().mFuLiBossLeftNum.push(0);
    EXPECT_FALSE(checkFuLiBossRed(4));
    GameConfigManager::gameBossgroup.drop();       // later tests need the real rows
    GameConfigManager::gameTJBoss.drop();
}

TEST_F(DotsTest, NewVipValuesOverruleTheLevelsHeardEarlier) {
    watch({"mainVip", "vipTeQuan", "vipFuli"});
    net().vipBuyStatus = List{0, 0};
    setValue(Const::attr_Vip_state, 1);
    EXPECT_TRUE(checkVipFuli());
    // Status 2 marks the rewards of both levels as taken, so no dot is left.
    for (int level : {1, 2}) setVipRewardStatus(level, 2);
    checkMainVip();
    EXPECT_EQ(dots(), "");
    setValue(Const::attr_Vip2_EndTime, 5);
    // The message needs only the key of the changed value; its record is empty because the value
    // itself is read from the player.
    net().dispatchEvent(EVENT_ATTRIBUTE_CHANGE, {{"msg", Record{{Const::attr_Vip2_EndTime, Record{}}}}});
    EXPECT_EQ(dots(), "mainVip vipTeQuan vipFuli");
    setValue(Const::attr_Vip2AwardStauts, 2);
    EXPECT_FALSE(checkMainVip());
}

TEST_F(DotsTest, TakenGiftsEarnARewardOnce) {
    allow({"so_262"});
    watch({"mainTyhdYgys"});
    constexpr int kBeastBought = 25;
    push(S_3003_updatePlayerAttr, {{"list", List{Record{{"intValue", kBeastBought}, {"strValue", "1"}}}}});
    EXPECT_EQ(dots(), "mainTyhdYgys");
    // Both lists are set to 2 under the same index, and the check must be run again to put the dot
    // out.
    net().mYiShouhdgmList.set(1, 2);               // taken
    net().mYiShouhdlqList.set(1, 2);
    checkTyhdYgysRed();
    EXPECT_EQ(dots(), "");
}

TEST_F(DotsTest, AMaterialLightsItsDotAsItComes) {
    allow({"so_358", "so_1178", "so_362_a"});
    watch({"mainYSGem", "pet_ZuZhouHuanWu", "zhuzaoZS"});
    net().mYuansuGemList.set(0, List{""});
    net().nZuZhouHuanWuLv = 1;
    // Held from the start and dark with all three dots, so each dot below is due to its own item.
    hold("I2600001", 999);
    const std::pair<std::string, std::string> lights[]{{"I5910001", "mainYSGem"}, {"I5290004", "pet_ZuZhouHuanWu"}, {"I2609102", "zhuzaoZS"}};
    for (const auto& [item, key] : lights) {
        EXPECT_FALSE(checkIsShowRed(key)) << key;
        // The item is in the bag before the event goes out, because the check counts what is held
        // at that moment.
        hold(item.c_str(), 999);
        Record changes;
        changes.set(item, {{"itemId", item}, {"bType", Const::item_change_add}, {"posX", 1}});
        net().dispatchEvent(EVENT_BAG_CHANGE, {{"msg", changes}});
        EXPECT_TRUE(checkIsShowRed(key)) << key;
    }
}
