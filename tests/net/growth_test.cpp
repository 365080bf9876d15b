/*
 * Checks the systems in which a character grows: which mount is shown, which step can be paid for,
 * and what a message changes or announces. A test usually puts small config tables in place first,
 * then sets levels through lists or messages, puts the cost into the bag or the purse, and asks
 * the client's check methods. Their answers join these three sources, so the cases vary one of
 * them at a time where they can. Tables are shared between tests, which is why rows() notes each
 * one it changes for the destructor to drop.
 */
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/GameConfigManager.h"
#include "net/net_test.h"

using namespace GameConfigManager;

namespace {

class Growth : public NetTest {
protected:
    Growth() { net().mainGhost = CCNetGhost::create(); }
    ~Growth() override {
        for (Table* table : changed) table->drop();
    }
    void rows(Table& table, const Value& rows) {
        table.setRows(rows);
        changed.push_back(&table);
    }
    static Record two(int a, int b) { return {{"intValue", a}, {"intValue2", b}}; }
    static Record three(int a, int b, int c) { return {{"intValue", a}, {"intValue2", b}, {"intValue3", c}}; }
    void fill(int container, const Value& items) {     // [{id, count, currentIndexY}]
        // Callers give only id, count and slot, and the container is written into each item here.
        for (const Value& item : items.items()) item.set("currentIndexX", container);
        push(S_314_InitItemsControlerResp, {{"type", container}, {"addList", items}});
    }
    void stones(int count) { fill(ItemConst::packgeIndex, List{{{"id", "S"}, {"count", count}, {"currentIndexY", 1}}}); }
    std::vector<Table*> changed;
};

}  // namespace

// Flying swords, beasts, demon forms -----------------------------------------------------------------------------

TEST_F(Growth, TheMountIsASwordOrABeast) {
    // The row at level 1 has a different resId, so a result of 39 would show that the wrong row
    // was picked.
    rows(gameFeiJian, List{{{"type", 3}, {"lv", 0}, {"resId", 30}, {"bigResId", 31}},
                           {{"type", 3}, {"lv", 1}, {"resId", 39}},
                           {{"type", 999}, {"lv", 0}, {"resId", 32}}});
    rows(gameFeiJianHuanHua, List{{{"skinId", 1001}, {"lv", 0}, {"resId", 40}}});
    rows(gameYiShou, List{{{"type", 2}, {"lv", 0}, {"resId", 50}}});
    rows(gameYiShouHuanHua, List{{{"skinId", 1002}, {"lv", 0}, {"resId", 60}}});
    struct Case { Value sword, beast; int shown; };
    // A beast is shown before a sword, and ids from the skin tables are found as well. An unknown
    // beast, 7, gives 0 and does not fall back to the sword. Sword 2001 is the exception that wins
    // over a beast.
    const Case cases[]{
        {3, 0, 30}, {999, 0, 32}, {1001, 0, 40}, {3, 2, 50}, {3, 1002, 60}, {3, 7, 0}, {"x", 2, 0}, {0, 0, 0}, {2001, 2, 409003},
    };
    for (const Case& c : cases) EXPECT_EQ(net().getMountId(c.sword, c.beast), c.shown) << c.sword.str() << " " << c.beast.str();
    EXPECT_EQ(net().getMountId(3, 0, {.isBig = true}), 31);
    EXPECT_EQ(net().getMountId(2001, 0, {.one_dir = true}), 409067);

    listen(EVENT_FEIJIAN_SHOW_CHANGE);
    net().initFeiJianList(List{three(999, 4, 5)});
    EXPECT_EQ(net().getFeiJianList(3)["level"], 0);
    EXPECT_TRUE(net().checkFeiJianActiveNums(1) && !net().checkFeiJianActiveNums(2));
    // The third number tells what was held before. Above 0 the form is not new, so the mount stays
    // as it is. With 0 it counts as newly won and is put on at once, with an event.
    net().setFeiJianList(3, 1, 30);
    EXPECT_TRUE(events.empty()) << "it was active before";
    net().setFeiJianList(3, 1, 0);
    EXPECT_EQ(net().getPlayerValue(Const::net_mount), 30);
    // A newly won beast skin takes over from the sword, whose shown id goes back to 0.
    net().setYiShouHHInfo(1002, two(1002, 1));
    EXPECT_EQ(net().getPlayerValue(Const::net_mount), 60);
    EXPECT_EQ(net().getFeiJianShowId(), 0);
    EXPECT_EQ(eventNames(), "EVENT_FEIJIAN_SHOW_CHANGE EVENT_FEIJIAN_SHOW_CHANGE");

    // While this garment is shown there is no mount. Hiding the fashion brings back 60, so the
    // choice itself was not lost.
    net().setPlayerValue(Const::net_fashion_cloth, "fs018");
    for (auto [fashionShows, mount] : {std::pair{true, 0}, {false, 60}}) {
        net().setPlayerValue(Const::net_fashion_show, fashionShows);
        net().upDataFeiJianShow();
        EXPECT_EQ(net().getPlayerValue(Const::net_mount), mount);
    }
    net().initYiShouHdgmList(List{two(1, 2), two(2, 1), two(3, 2)});
    // A message without the list must keep the earlier one. Two of its three entries have the
    // value 2, and these are counted.
    net().initYiShouHdgmList({});
    EXPECT_EQ(net().getYiShouHdgmCount(), 2);
}

TEST_F(Growth, ADemonFormCanBeRaised) {
    List forms;
    for (int type = 1; type <= 5; ++type) {
        // The row of level 0 holds the price of activating, 10 stones, and that of level 1 the
        // price of an ordinary step, 20. Level 2 has no price and is the end.
        forms.push({{"type", type}, {"lv", 0}, {"tupoId", "S"}, {"tupoCount", 10}});
        forms.push({{"type", type}, {"lv", 1}, {"itemId", "S"}, {"itemCount", 20}});
        forms.push({{"type", type}, {"lv", 2}});
    }
    // Type 6 has no row for level 0, so its activation is priced by the row of level 1.
    forms.push({{"type", 6}, {"lv", 1}, {"itemId", "S"}, {"itemCount", 30}});
    rows(gameRuMo, forms);
    struct Case { const char* levels; int stones, diamonds; bool can; const char* what; };
    // Each digit is the level of one type, from type 1 on. In 222200 types 5 and 6 are inactive:
    // type 5 can be had for 10 stones because the four before it are active, while type 6 would
    // need 30.
    const Case cases[]{
        {"222200", 10, 0, true, "the last, when the others are active"},
        {"220200", 9, 0, false, "too few"},
        {"220201", 10, 0, true, "the third"},
        {"022201", 10, 0, false, "the first costs diamonds, and keeps the last from being activated"},
        {"022201", 0, 10, true, "diamonds"},
        {"122221", 19, 0, false, "an ordinary level"},
        {"122221", 20, 0, true, "an ordinary level"},
        {"222220", 30, 0, true, "an appearance"},
    };
    for (const Case& c : cases) {
        List levels;
        for (int type = 1; type <= 6; ++type) levels.push(three(type, c.levels[type - 1] - '0', 0));
        net().initRuMoList(levels);
        net().mGold = c.diamonds;
        stones(c.stones);
        EXPECT_EQ(net().checkRuMoUpgrade(), c.can) << c.what;
    }
    // The state is still that of the last case, so only type 6 can be raised. Type 9 does not
    // exist and gives false.
    EXPECT_TRUE(net().checkRuMoUpgrade(6) && !net().checkRuMoUpgrade(3) && !net().checkRuMoUpgrade(9));
}

// Awakening and its neighbours -----------------------------------------------------------------------------------

TEST_F(Growth, RunesAreCountedAndWorn) {
    rows(gameSkillFuWen, {{"R1", Record{{"id", "R1"}, {"name", "rune"}, {"quality", 1}}}});
    for (Key event : {Key(EVENT_FUWEN_BAG), Key(EVENT_TEXT_TIPS), Key(EVENT_FUWEN_EQUIP)}) listen(event);
    // Only R1 is in the table, so the other entry is dropped and the bag holds one kind.
    net().initJueXingFuWenBag({{"runePackageList", List{{{"strValue", "R1"}, {"intValue", 5}}, {{"strValue", "no rune"}, {"intValue", 5}}}}});
    EXPECT_EQ(net().jxfuwen_bag.size(), 1u);
    // The message carries the new count, not a difference. Going from 5 to 2 is a loss, so the bag
    // event comes without a tip.
    push(S_3337_JieLingBossStatus, {{"list", List{{{"strValue", "R1"}, {"intValue", 2}}, {{"strValue", "no rune"}, {"intValue", 9}}}}});
    EXPECT_EQ(events[0]["msgs"]["count"], 2);
    EXPECT_EQ(eventNames(), "EVENT_FUWEN_BAG");
    // From 2 to 3 is a gain, and the tip is raised before the bag event.
    net().setJueXingFuWenCount("R1", 3);
    EXPECT_EQ(eventNames(), "EVENT_TEXT_TIPS EVENT_FUWEN_BAG") << "a gain is told";
    // A count of 0 removes the entry, so the bag never holds a rune with nothing left of it.
    net().setJueXingFuWenCount("R1", 0);
    EXPECT_TRUE(net().jxfuwen_bag.empty());
    net().setJueXingFuWenEquipBySkill(120005, 2, "R1");
    // The skill's id finds the same entry as a number or as text, and a place without a rune reads
    // "null".
    EXPECT_EQ(net().getJueXingFuWenEquipBySkill("120005")[2], "R1");
    EXPECT_EQ(net().getJueXingFuWenEquipBySkill("120005")[1], "null");
}

TEST_F(Growth, MasteryAsksForPointsAndForTheTypeBefore) {
    List levels;
    for (int type = 1; type <= 13; ++type)
        for (int level : {0, 1, 4, 5, 10}) {
            // Most types cost 100, more than the largest purse below, which is 99. Only type 2 at
            // 3 points and type 13 at 5 can therefore make the answer true.
            Record row{{"index", type}, {"lv", level}, {"maxLv", 10}, {"count", type == 13 ? 5 : 100}};
            if (type == 2) {
                row.set("type", 1);
                row.set("count", 3);
            }
            levels.push(row);
        }
    rows(gameZhiYeZhuanJingCfg, levels);
    EXPECT_TRUE(net().chkZhuanJingUpgrade()) << "it can be activated";
    net().setActiveZhuangJingSys(1);
    struct Case { int others, exception, last, points; bool can; const char* what; };
    // Type 7 takes the exception, and the rest of the first twelve share one level. Type 13 needs
    // them at 5 for its first step and at 10 for its second, so a single type at 4 or 5 holds it
    // back. In the fifth case type 2 is still affordable with 4 points, which keeps the answer
    // true.
    const Case cases[]{
        {0, 0, 0, 3, false, "type 2 needs type 1"},
        {1, 1, 0, 3, true, "type 2"},
        {1, 1, 0, 2, false, "too few points"},
        {5, 5, 0, 5, true, "type 13"},
        {5, 4, 2, 4, true, "type 2"},
        {10, 10, 1, 5, true, "type 13 again"},
        {10, 5, 1, 2, false, "one is not at 10"},
        {10, 10, 2, 99, false, "the end"},
    };
    for (const Case& c : cases) {
        net().initZhuanJingList({});
        for (int type = 1; type <= 12; ++type) net().setZhuanJingList(type, type == 7 ? c.exception : c.others);
        net().setZhuanJingList(13, c.last);
        net().setPlayerValue(Const::attr_zhuanjing_num, c.points);
        EXPECT_EQ(net().chkZhuanJingUpgrade(), c.can) << c.what;
    }
}

TEST_F(Growth, ComboSkillsComeFromPairsOfEquipment) {
    rows(gameLianZhanSkillCfg,
         List{{{"part", List{2, 3}}, {"level", 2}, {"skill", 131015}}, {{"part", List{4, 5}}, {"level", 0}, {"skill", 131010}}});
    auto piece = [](int place, int level) {
        return Record{{"place", place}, {"level", level}, {"otherIndex", List{ItemConst::lianzhanEquipIndex}}};
    };
    // Piece d has the highest level but no otherIndex, so it cannot be worn for combos. Piece c is
    // one level above a in the same place.
    rows(equipConfigs, {{"a", piece(2, 2)}, {"b", piece(3, 4)}, {"c", piece(2, 3)}, {"d", Record{{"place", 2}, {"level", 9}}}});
    EXPECT_TRUE(net().chkLianJiSet()) << "it can be activated";
    net().setLianZhanIsActive(1);
    EXPECT_FALSE(net().chkLianJiSet());
    fill(ItemConst::lianzhanEquipIndex,
         List{{{"id", "a"}, {"count", 1}, {"currentIndexY", 2}}, {{"id", "b"}, {"count", 1}, {"currentIndexY", 3}}});
    // The pair counts as its weaker piece: levels 2 and 4 give 2, just enough for the skill.
    EXPECT_EQ(net().getLianJiSkillLvByPos(2, 3), 2);
    EXPECT_TRUE(net().chkLianJiSkillSet());
    listen(EVENT_LZ_SET_SKILL);
    // Without intValue2 the skill goes to the first place, and -1 marks the places still free.
    push(S_3352_Int3StrMsg, {{"intValue", 131015}, {"strValue", "x"}});
    EXPECT_EQ(toJson(net().getLianZhanSkill()), "[131015,-1,-1,-1]");
    EXPECT_EQ(eventNames(), "EVENT_LZ_SET_SKILL");
    EXPECT_FALSE(net().chkLianJiSet());
    fill(ItemConst::packgeIndex, List{{{"id", "d"}, {"count", 1}, {"currentIndexY", 1}}});
    EXPECT_FALSE(net().chkLianJiSet()) << "better, but not for combos";
    // This fill uses the slot that held d. Level 3 beats the worn level 2, so the hint appears.
    fill(ItemConst::packgeIndex, List{{{"id", "c"}, {"count", 1}, {"currentIndexY", 1}}});
    EXPECT_TRUE(net().chkLianJiSet());
}

// The elements ---------------------------------------------------------------------------------------------------

TEST_F(Growth, TheElementChapterIsOpenFromItsFirstTaskToItsLast) {
    rows(gameTasks, {{"Ys1001", Record{{"type", Const::TASK_YUANSU}}}});
    auto state = [] { return std::pair{net().checkIsOpenYuanSu(), net().checkIsActiveYuanSu()}; };
    EXPECT_EQ(state(), (std::pair{false, false}));
    // The last task is already in the finished list, but an accepted task of this type keeps the
    // chapter open. Only when it is gone does the chapter count as active.
    net()._initTask({{"accepttasklist", List{{{"id", "Ys1001"}, {"status", 1}}}}, {"finishTaskList", List{"Ys1004"}}});
    EXPECT_EQ(state(), (std::pair{true, false})) << "a task is still held";
    net().mTasks.clear();
    EXPECT_EQ(state(), (std::pair{false, true}));

    // There are four elements, so the entry for 9 is dropped.
    net().initYuanSuLevel({{"yslvList", List{two(1, 7), two(2, 8), two(9, 9)}}});
    // The attribute is a type and a level in one text: type 2 rises from 8 to 25 and type 1 keeps
    // its 7.
    net().setPlayerValue(Const::attr_yuansu_lv, "2,25");
    net().refreshYuanSuLv();
    EXPECT_EQ(toJson(net().mYuanSuLevel), "[7,25,0,0]");
    EXPECT_EQ(net().getMaxYuanSuLevel(), 25);
    // -1 means not activated, which differs from an active one at level 0.
    EXPECT_EQ(net().getAnQiLevelByType(2), -1);
    // For a place without gems a new list is handed out, so the push here reaches only a temporary
    // one.
    net().getYuanSuGemListByIndex(3).push("G");
    EXPECT_TRUE(net().getYuanSuGemListByIndex(3).empty()) << "an empty place is not kept";
}

TEST_F(Growth, ActivationsArriveAsMessages) {
    rows(gameYuanSuMineConst, {{"cellCount_Defaul", Record{{"value", 20}}}, {"stonePlayerCount_Default", Record{{"value", 2}}}});
    for (Key event : {Key(EVENT_ACTIVE_SHENGQI), Key(EVENT_ACTIVE_SHENGQISZ), Key(EVENT_LEVEL_SHENGQI), Key(EVENT_LEVEL_SHENGQISZ),
                      Key(EVENT_ACTIVE_ANQI), Key(EVENT_YUANSU_GEM_MINE_COUNT), Key(EVENT_SHENQI_ACTIVE)})
        listen(event);
    // Kinds 0 and 1 are kept apart, with levels 3 and 4 for the same place. Kind 2 is unknown and
    // must raise no event.
    for (int kind : {0, 1, 2}) {
        push(S_3092_Int3IdMsg, three(kind, 5, 1));
        push(S_3093_Int3IdMsg, three(kind, 5, 3 + kind));
    }
    EXPECT_EQ(eventNames(), "EVENT_ACTIVE_SHENGQI EVENT_LEVEL_SHENGQI EVENT_ACTIVE_SHENGQISZ EVENT_LEVEL_SHENGQISZ");
    EXPECT_EQ(net().getLevelYSSQByPlace(5) * 10 + net().getLevelYSSQSZByPlace(5), 34);
    push(S_3200_IntIdMsg, {{"intValue", 1}});
    EXPECT_EQ(net().getAnQiLevelByType(1), 1);
    // The message is empty, so the size of the bag and the number of mines both come from the
    // config table.
    push(S_3228_NULL);
    EXPECT_EQ(net().getPlayerValue(Const::attr_yuansu_gem_bag), 20);
    EXPECT_EQ(net().mGemMineNums, 2);
    // Id 18 sets the third of five places. The failed 17 must leave the second at 0 and raise
    // nothing, so the last event is still that of 18.
    push(S_349_IntIdMsg, {{"intValue", 18}});
    push(S_349_IntIdMsg, {{"intValue", 17}}, 5);
    EXPECT_EQ(events.back()["index"], 18);
    EXPECT_EQ(toJson(net().mShenQiState), "[0,0,1,0,0]");
    EXPECT_EQ(eventNames(), "EVENT_ACTIVE_ANQI EVENT_YUANSU_GEM_MINE_COUNT EVENT_SHENQI_ACTIVE");
}

TEST_F(Growth, TheXuMiBagIsOpenForSomeHours) {
    rows(gameXuMiConst, {{"time", Record{{"value", 24}}}});
    listen(EVENT_XUMI_ACTIVE);
    net().setServerTime(1e12);
    for (auto [hoursAgo, open] : {std::pair{23, 1}, {25, 0}}) {
        // The message gives the starting time. With 24 hours configured, a start 23 hours ago is
        // still open and one 25 hours ago is over. The event is raised in both cases.
        push(S_3095_IntStrMsg, {{"strValue", Value(1e12 - hoursAgo * 3600000.0).str()}});
        EXPECT_EQ(net().mIsActiveXuMiBag, open) << hoursAgo;
    }
    EXPECT_EQ(events.size(), 2u);
}

// Single steps ---------------------------------------------------------------------------------------------------

TEST_F(Growth, ATreasureTakesThePlaceOfTheOneBefore) {
    rows(gameZhenBao, {{"A", Record{{"place", 1}}}, {"B", Record{{"place", 2}}}, {"C", Record{{"place", 2}}}, {"D", Record{{"place", 3}}}});
    net().initZhenBaoList(List{{{"strValue", "A"}}, {{"strValue", "B"}}});
    // C shares place 2 with B and pushes it out, while D goes to a place that was free.
    net().updateZhenBaoInfo("C");
    net().updateZhenBaoInfo("D");
    EXPECT_EQ(toJson(net().getZhenBaoInfo()), R"(["A","C","D"])");
}

TEST_F(Growth, AStepCanBeMadeWithItsCostInTheBag) {
    auto level = [](int type, int lv) { return Record{{"type", type}, {"lv", lv}, {"itemId", "S,10"}}; };
    rows(gameShenShouSkill, List{{{"type", 1}, {"skillLv", 1}, {"itemId", "S,10"}}, {{"type", 1}, {"skillLv", 2}}});
    // Type 3 has a row for level 5 alone. An empty list puts it at 0, where no price is found, so
    // it cannot rise.
    rows(gameShenJi, List{level(1, 0), level(1, 1), level(3, 5)});
    rows(gameZhuanShi, List{{{"index", 1}, {"LimitLv", "600"}, {"item", List{"S"}}, {"itemCnt", List{10}}}});
    rows(gameXingXiu, List{{{"index", 1}, {"item", List{"S", "S"}}, {"itemCnt", List{1, 10}}}, {{"index", 2}}});
    rows(gameXingHe, List{{{"type", 1}, {"lv", 0}, {"itemId", List{"S"}}, {"itemCount", List{10}}},
                          {{"type", 1}, {"lv", 1}, {"itemId", List{}}, {"itemCount", List{}}}});
    rows(gameLunPanConst, {{"choujiang1", Record{{"value", "S,10"}}}});

    // One digit for each check, in the order of the calls, so a failure shows which system
    // differs.
    auto checks = [&] {
        std::string all;
        for (bool can : {net().checkShenShouSkillUpgrade(), net().checkShenJiUpgrade(), net().checkZhuanShiUpgrade(),
                         net().checkXingXiuUpgrade(), net().checkXingHeUpgrade(), net().checkLunPanLottery()})
            all += can ? '1' : '0';
        return all;
    };
    listen(EVENT_SHENSHOU_CHANGED);
    push(S_3385_FabaoResp, {{"index", 1}, {"lv", 1}, {"skillLv", 1}});
    EXPECT_EQ(eventNames(), "EVENT_SHENSHOU_CHANGED");
    net().initShenJiList({});
    net().initXingHeList(List{two(1, 0)});
    net().mLevel = 600;
    openSystems();
    // Levels and tables already allow each step, so the empty bag is the only thing in the way.
    EXPECT_EQ(checks(), "000000");
    // Asking spends nothing, so the same ten stones satisfy the six checks one after another.
    stones(10);
    EXPECT_EQ(checks(), "111111");
    EXPECT_TRUE(net().checkShenJiUpgrade(1) && !net().checkShenJiUpgrade(3) && !net().checkShenShouSkillUpgrade(2));

    // At their ends
    net().tbShenShouList[1].set("skillLv", 2);
    net().setShenJiList(two(1, 1));
    // One level below the limit of 600 is enough to stop this step.
    net().mLevel = 599;
    net().mXingXiuLv = 2;
    net().setXingHeInfo(1, two(0, 1));
    // The one entry at 3 keeps the lottery worth playing. Once it reaches 4 as well, the last
    // digit turns to 0.
    net().setLunPanList(List{two(13, 4), two(14, 4), two(15, 4), two(16, 3)});
    EXPECT_EQ(checks(), "000001");
    net().setLunPanList(List{two(16, 4)});
    EXPECT_EQ(checks(), "000000");
    // The message carries no level, so each one that arrives raises it by one.
    push(S_1296_NULL);
    push(S_1296_NULL);
    EXPECT_EQ(net().getHuanHuaLv(), 2);
}

// Treasures, souls, bounties, cards ------------------------------------------------------------------------------

TEST_F(Growth, SoulHuntingTellsWhatWasGained) {
    for (Key event : {Key(EVENT_TEXT_TIPS), Key(EVENT_LIEHUN_EQUIP_CHANGED)}) listen(event);
    net().setLieHunIndexLockStateByIndex(1, 1);        // before the list: nothing
    // The first list sets the starting point: 100 is stored without a tip, and 250 is then told as
    // a gain of 150.
    push(S_3049_LiehunEquipResp,
         {{"exp", "100"}, {"equipList", List{{{"intValue", 1}, {"intValue2", 4}, {"strValue", "LH"}}, {{"intValue", 0}}}}});
    EXPECT_EQ(eventNames(), "EVENT_LIEHUN_EQUIP_CHANGED");
    net().setLieHunExp(250);
    EXPECT_EQ(events[0]["params"]["text"], "获得150神魂经验");
    // A loss is stored but not announced.
    net().setLieHunExp(200);
    EXPECT_EQ(events.size(), 1u);
    EXPECT_EQ(net().getLieHunExp(), 200);
    net().setLieHunIndexEquipLvByIndex(1, 5);
    EXPECT_EQ(toJson(net().getLieHunEquipInfoByIndex(1)), R"({"status":1,"level":5,"itemId":"LH"})");
    EXPECT_TRUE(net().getLieHunEquipInfoByIndex(3).isNothing() && net().getShouHunExp() == 0);

    // An empty answer still marks the list as received, so having no treasures differs from not
    // knowing them yet.
    push(S_2173_FabaoListResp);
    EXPECT_TRUE(net().mIsInitFaBao && net().getAllFabaoLv() == 0);
    // The levels add up to 3 + 0 + 4 = 7. The entry at level 0 does not count as active, which
    // leaves two.
    push(S_2173_FabaoListResp, {{"list", List{two(1, 3), two(2, 0), two(3, 4)}}});
    EXPECT_EQ(net().getAllFabaoLv(), 7);
    EXPECT_TRUE(net().checkFaBaoActiveNums(2) && !net().checkFaBaoActiveNums(3) && !net().checkFaBaoIsActive(2));
}

TEST_F(Growth, ABountyIsEarnedByKillingAllOfItsKind) {
    rows(gameJNBoss, {{"1", Record{{"tabType", 5}}}, {"2", Record{{"tabType", 5}}}, {"3", Record{{"tabType", 6}}}});
    listen(EVENT_BOSS_XUANSHNAG_DEATH);
    EXPECT_TRUE(!net().checkIsNotFinishXS() && net().getNearXSIndex() == -1);
    // Without the list a kill cannot be assigned to a group, so the client asks for the list.
    push(S_1134_IntIdMsg, {{"intValue", 1}});
    EXPECT_TRUE(takeSent(C_1126_NULL)) << "the bounties are not known yet";
    push(S_1126_JnbossInfo,
         {{"groupList", List{three(3, 2, 0), three(5, 1, 0), three(6, 1, 0)}}, {"bossList", List{two(1, 0), two(2, 0), two(3, 0)}}});
    EXPECT_EQ(net().getNearXSIndex(), 5);
    // Bosses 1 and 2 share tabType 5. The group stays at 0 after the first and turns to 1 with the
    // second.
    push(S_1134_IntIdMsg, {{"intValue", 1}});
    EXPECT_EQ(net().getXSBossStateByGroupId(5), 0);
    push(S_1134_IntIdMsg, {{"intValue", 2}});
    EXPECT_EQ(net().getXSBossStateByGroupId(5), 1);
    // Three kills were pushed but only two events came, as the one before the list merely led to a
    // request.
    EXPECT_EQ(events.size(), 2u);
    EXPECT_EQ((std::array{net().getNearXSIndex(), net().getNearNotFinishXSIndex(), net().getXSSkillNums(5)}), (std::array{6, 5, 2}));
}

TEST_F(Growth, UnwornCardsAreAskedForOnceALoginAndAgainIfTheAnswerIsLost) {
    // The second round starts after initFields(), which stands for a new login, so the bag has to
    // be asked for again.
    for (int login = 0; login < 2; ++login) {
        for (bool answered : {false, true}) {
            net().checkInitCardBag();
            // The second call must send nothing while the first request is waiting. EXPECT_SENT
            // takes that request out, and the check after it would find another.
            net().checkInitCardBag();
            EXPECT_SENT(C_314_IntIdMsg, ({{"intValue", 15}}));
            EXPECT_NOT_SENT(C_314_IntIdMsg);
            if (answered) reply(0, {{"type", 15}});
            // Losing the connection forgets a request without an answer, so it is sent again. An
            // answer already received is kept, which the check after the inner loop proves.
            net().disconnect(true);
        }
        net().checkInitCardBag();
        EXPECT_NOT_SENT(C_314_IntIdMsg);
        net().initFields();
    }
}
