// The list of hints: what enters it, when it is announced, and the way from the HUD's button to the window.
#include <set>

#include "app/AppUtil.h"
#include "app/UserConfig.h"
#include "app/const/LangConst.h"
#include "app/control/task/TaskControl.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/guide/GuideManager.h"
#include "app/manager/guide/hint_table.h"
#include "app/manager/guide/state.h"
#include "app/ui/widgets/Com_listView.h"
#include "app/util.h"
#include "engine/input.h"
#include "red_dots/dots_test.h"

using namespace Const;
using namespace GameConfigManager;
using namespace GuideManager;

namespace {

// Base classes are constructed in the order they are listed, so as the first base of Hints this
// stands the windows in before the constructor of DotsTest runs.
struct TheirWindows {
    TheirWindows() {
        standIn({"Panel_fuli_base", "Panel_specail_base", "Panel_yuansu_base", "Panel_pet_base", "Panel_pangu_base", "Panel_shenka",
                 "Panel_role", "Panel_rongyu_base", "Panel_fumo_base", "Panel_firstrecharge", "Panel_firstrecharge_fljl"});
    }
};

class Hints : TheirWindows, public DotsTest {
protected:
    // The base constructors have finished by now, so clearing the list here also removes whatever
    // they put into it, and the count starts from an empty list.
    Hints() {
        var.strongList.clear();
        EventProxy(scene::root()).addEventListener(EVENT_STRONGER_PLAYER, [this](const Value&) { ++announced; });
    }
    // One test replaces the rows of gameTiSheng and another writes an item into a row of the fabao
    // table. Both tables outlive the fixture, so they are dropped to keep those edits out of the
    // next test.
    ~Hints() override {
        gameTiSheng.drop();
        gameFabao.drop();
    }

    // Encoding the command as text lets a test compare the nested list with a single literal.
    static std::string commandOf(Key key) { return util::encode(var.strongList[key]["cmd"]); }
    // Dispatches the event alone and stores nothing. The checks read the current value from net(),
    // so a test has to set that first; the two numbers only say which way it moved.
    static void change(int key, double from, double to) {
        net().dispatchEvent(EVENT_ATTRIBUTE_CHANGE, {{"msg", Record{{key, Record{{"oldValue", from}, {"newValue", to}}}}}});
    }
    // Like change(), this only reports. What the bag contains is arranged beforehand with hold().
    static void changeBag(std::string_view id, int how = item_change_count) {
        net().dispatchEvent(EVENT_BAG_CHANGE, {{"msg", Record{{id, Record{{"itemId", id}, {"bType", how}}}}}});
    }
    static void holdTask(std::string_view id, int state) { net().mTasks.set(id, {{"id", id}, {"status", state}}); }
    // Each string is one slot: an empty one makes a slot without a card, the others a card with
    // that many milliseconds left. {"", "9000", "3500"} is thus one free slot and two cards at
    // work.
    static void pushCards(std::initializer_list<const char*> millisecondsLeft, int extractions) {
        List slots;
        for (const char* left : millisecondsLeft) slots.push({{"strValue", *left ? "card" : "null"}, {"strValue2", left}});
        refreshCardData({{"msg", Record{{"list", slots}, {"count", extractions}}}, {"result", 0}});
    }

    int announced = 0;
};

}  // namespace

TEST_F(Hints, EveryRowHasItsTextsAndTables) {
    // These titles name the thing that waits instead of the system behind it, so the name
    // comparison below passes them over.
    const std::set<std::string_view> kNameWhatWaits{"xldh", "sign", "guaji", "findziyuan", "qianghua"};
    std::set<std::string_view> keys;
    for (const Hint& hint : allHints()) {
        SCOPED_TRACE(hint.key);
        EXPECT_TRUE(keys.insert(hint.key).second);
        EXPECT_TRUE(!*hint.title || LangConst[std::string_view(hint.title)]);
        EXPECT_TRUE(!hint.system || FunManager::getOpenByDataId(hint.system));
        if (hint.system && *hint.title && !kNameWhatWaits.contains(hint.key)) {
            const std::string system = FunManager::getOpenByDataId(hint.system)["name"].str();
            const std::string title = LangConst[std::string_view(hint.title)].str();
            // The title must contain the first two or the last two characters of the system's
            // name. For a name of four characters the pieces start at 1 and at 3.
            const auto isNamed = [&](int from) { return title.find(AppUtil::subUTF8String(system, from, 2)) != title.npos; };
            EXPECT_TRUE(isNamed(1) || isNamed(AppUtil::utfstrlen(system) - 1)) << title << " is told of " << system;
        }
        // Checked in both directions: a limited hint needs rows in the table, and a hint with rows
        // must be marked as limited.
        EXPECT_EQ(hint.limited, !getTishengById(hint.key).empty());
    }
    EXPECT_FALSE(keys.empty());
}

// A key that no hint has is reported.
TEST_F(Hints, EveryItemAndValueLeadsToKnownHints) {
    // Allows the id of every function, so that no check is held back by a function that is still
    // closed.
    for (const auto& [id, row] : FunManager::getAllData().fields()) allow({row["id"].str().c_str()});
    Value items = Record{}, values = Record{};
    for (const Value& row : itemConfigs.rows().items()) items.set(row["id"], {{"itemId", row["id"]}, {"bType", item_change_add}});
    // The keys are swept as plain numbers, 0 to 1999, so a newly added attribute in that range is
    // covered without a list to maintain.
    for (int key = 0; key < 2000; ++key) values.set(key, {{"oldValue", 0}, {"newValue", 1}});
    net().dispatchEvent(EVENT_BAG_CHANGE, {{"msg", items}});
    net().dispatchEvent(EVENT_ATTRIBUTE_CHANGE, {{"msg", values}});
    // Without this floor the test would also pass if the two events had reached no hint at all.
    EXPECT_GE(announced, 2);
}

// The rows overlap from 15 to 20 and two items are held. At 20 the first row fits and wants 3, so
// the hint fails although the second row would be content with 1. At 21 only the second row fits.
// Both ends of a range belong to it, hence true at 30 and false at 31.
TEST_F(Hints, ALimitedHintHoldsOnlyAtTheLevelsOfItsFirstFittingRow) {
    gameTiSheng.setRows(parseJson(R"([{"id": "level", "minLv": 10, "maxLv": 20, "params": 3},
                                      {"id": "level", "minLv": 15, "maxLv": 30, "params": 1}])"));
    net().mLevelUpNeed = "I2600001";
    hold("I2600001", 2);
    for (auto [level, holds] : {std::pair{9, false}, {20, false}, {21, true}, {30, true}, {31, false}}) {
        net().mLevel = level;
        checkStrongLevelUp(true);
        EXPECT_EQ(hasHint("level"), holds) << level;
    }
    // With true as its argument the check updates the list silently. The plain call and the first
    // removal below then announce once each; removing a key that is already gone adds nothing,
    // which makes two.
    EXPECT_EQ(announced, 0);
    net().mLevel = 25;
    checkStrongLevelUp();
    EXPECT_EQ(commandOf("level"), R"(["open","Panel_role",2])");
    removeStrongByKey("level");
    removeStrongByKey("level");
    EXPECT_EQ(announced, 2);
    // Level and items still satisfy the row here, so the refusal comes from this state alone.
    setValue(net_pkstate, 1);
    EXPECT_FALSE(checkStrongLevelUp());
}

TEST_F(Hints, OneWithoutItsWindowAnswersButIsNotListed) {
    net().mSignPoint = 1;
    allow({"so_201"});
    EXPECT_TRUE(checkStrongSign());
    EXPECT_EQ(var.strongList["sign"]["title"], LangConst("player_up_sign"));

    allow({"so_211"});
    ActiveManager::showActive(Activity_First_j, true, false, Active_CanGet);
    // The answer of a check and the entry in the list are separate results, so a caller must not
    // take true as proof that the hint can be found in the list.
    EXPECT_TRUE(checkStrongFirstCharge_f());
    EXPECT_FALSE(hasHint("first_f"));
}

TEST_F(Hints, TitleAndTabFollowWhatWasFound) {
    allow({"so_1015_a", "so_359"});
    hold("I5200001");
    EXPECT_FALSE(checkStrongFaBao());              // the levels have not come
    EXPECT_EQ(announced, 0);
    net().mIsInitFaBao = true;
    net().setFaBaoLvByIndex(1, 999);
    // Makes the first step of type 3 cost the item held above, so that type 3 is what the check
    // finds.
    getFaBaoByTypeAndLv(3, 0).set("itemId", "I5200001");
    // Called this way the check returns what it found but lists nothing; the entry appears only
    // with the bag event that follows.
    EXPECT_EQ(checkStrongFaBao(true, true).type, 3);
    EXPECT_FALSE(hasHint("fabao"));
    changeBag("I5200001");
    EXPECT_EQ(var.strongList["fabao"]["title"], LangConst("player_fb_1"));

    net().mGold = 8888;
    change(attr_gold, 0, 8888);
    EXPECT_EQ(var.strongList["shenghun_lv"]["title"], LangConst("player_shenghun_active"));
    // The same hint changes its title: first it offers the activation, and from level 1 on, with
    // ample experience, the next level.
    setValue(attr_yuansu_shenghun_lv, 1);
    setValue(attr_yuansu_shenghun_exp, 1e9);
    change(attr_yuansu_shenghun_lv, 0, 1);
    EXPECT_EQ(var.strongList["shenghun_lv"]["title"], LangConst("player_shenghun_lv"));
}

// Most materials are read from the tables the checks use, so new costs need no change here.
// "juexing" stands twice because its materials come from two sources, a skill's row and a
// constant.
TEST_F(Hints, OneGoesWhenAMaterialOfItsTableIsSpent) {
    const struct { Key hint; Value material; } cases[]{
        {"jinglian_tumo", getGameTMJingLianValueByLv(0)["strengId"][1][1]},
        {"juexing", getGameJueXingCfgBySkillLv(1, 1)["itemId"][1]},
        {"juexing", util::splitList(getGameJueXingConst("activeCost"), ",")[1]},
        {"rumo", "I52400001"},
        {"qianghua", getStrengthensByLv(0)["strengId"]},
    };
    for (const auto& [hint, material] : cases) {
        // An empty record is enough to count as listed. The test never puts the material into the
        // bag, so the check set off by the deletion has nothing to keep the entry for.
        var.strongList.set(hint, Record{});
        changeBag(material.str(), item_change_del);
        EXPECT_FALSE(var.strongList.has(hint)) << material.str();
    }
}

TEST_F(Hints, MoneyRunsACheckOnlyWhenItCanTurnIt) {
    net().mLevel = 100;
    net().hero = Record{{"lv", 1}};
    net().mMoney = 1e9;
    // The money falls from 2e9 to 1e9. That is still enough for the hint, but a fall can only take
    // a hint away, so no check runs and nothing is listed.
    change(attr_money, 2e9, 1e9);
    EXPECT_FALSE(hasHint("hero"));
    change(attr_money, 0, 1e9);
    EXPECT_TRUE(hasHint("hero"));
    // The reverse case: 1 is too little, yet a reported rise can only add a hint, so the old entry
    // stays until the fall from 2 to 1 is reported.
    net().mMoney = 1;
    change(attr_money, 0, 1);
    EXPECT_TRUE(hasHint("hero"));
    change(attr_money, 2, 1);
    EXPECT_FALSE(hasHint("hero"));
}

TEST_F(Hints, PanguFollowsItsStackAsItGrowsAndGoes) {
    allow({"so_117"});
    setValue(attr_FairyNum, 1e9);
    hold("I4701001", 99);
    changeBag("I4701001");
    EXPECT_TRUE(hasHint("pangu"));
    // The stack is emptied before the event goes out, because the check reads the bag as it is at
    // that moment.
    hold("I4701001", 0);
    changeBag("I4701001", item_change_del);
    EXPECT_FALSE(hasHint("pangu"));
}

TEST_F(Hints, TheSixthLimitedTaskCountsOnlyAlone) {
    allow({"so_319"});
    holdTask("TltimeT1006", TASK_STATE_COMPLETE);
    EXPECT_TRUE(checkStrongTaskXianshi(true));
    EXPECT_EQ(announced, 1);
    // The sixth task is still complete, but holding any other limited task, even an unfinished
    // one, stops it from counting. Then one of the others has to be complete, as T1003 is below.
    holdTask("TltimeT1001", TASK_STATE_ACCEPTED);
    EXPECT_FALSE(checkStrongTaskXianshi());
    holdTask("TltimeT1003", TASK_STATE_COMPLETE);
    EXPECT_TRUE(checkStrongTaskXianshi());
}

TEST_F(Hints, TheCardsAreOfferedOnceALogin) {
    // A refusal while the function is closed must not use up the one offer of this login, so the
    // hint still appears after allow().
    EXPECT_FALSE(checkStrongActiveCard());
    allow({"so_116"});
    checkCanStronger();
    EXPECT_TRUE(hasHint("cardactive"));
    checkStrongActiveCard();
    checkCanStronger();
    EXPECT_FALSE(hasHint("cardactive"));
}

TEST_F(Hints, ARefinedCardStaysFinishedWhenOnlyTheCountChanges) {
    // The card with 3500 ms is not yet reported at 3.8 s but is at 4.2 s. The count changes in
    // between; if that restarted the countdown, the hint would be missing after the further 0.4 s.
    pushCards({"", "9000", "3500"}, 3);
    step(3.8);
    EXPECT_FALSE(hasHint("cardget"));
    refreshCardLeftNums(5);
    step(0.4);
    EXPECT_TRUE(hasHint("cardget"));
    refreshCardLeftNums(10);
    EXPECT_TRUE(net().mCardTiQu);
    // Without extractions the hint goes, but the card remains finished: a new count brings the
    // hint back with no new card data.
    refreshCardLeftNums(0);
    EXPECT_FALSE(hasHint("cardget"));
    refreshCardLeftNums(2);
    EXPECT_TRUE(hasHint("cardget"));
    // A new list of cards does replace that state, and its only card still has five seconds to go.
    pushCards({"", "5000", ""}, 1);
    EXPECT_FALSE(net().mCardTiQu);
}

TEST_F(Hints, LevelPillsAreOfferedForComposing) {
    net().changeLevel(320, 319);
    double price = getGameCompositeById(net().mLevelUpNeed)["needMoney"].num();
    ASSERT_GT(net().mLevelDanNum, 0);
    hold("I3500000", net().mLevelDanNum);
    net().mMoney = price;
    checkAuToComPoseDan();
    // Pills and money suffice, but the setting is not yet switched on.
    EXPECT_FALSE(isOpen("Panel_new_item"));

    UserConfig::setConf("AutoComposeDan", 1);
    // Everything needed is there at this moment, yet a deletion in the bag is no occasion for the
    // offer. The next step is short by a single coin.
    changeBag("I3500000", item_change_del);
    net().mMoney = price - 1;
    change(attr_money, 0, price - 1);
    EXPECT_FALSE(isOpen("Panel_new_item"));
    net().mMoney = price;
    change(attr_money, price - 1, price);
    step(0.5);
    EXPECT_TRUE(shown("合成"));

    LayerManager::close("Panel_new_item");
    step();
    hold("I2100001");
    // While the window shows another item, the offer must not replace it and waits in newItemTips
    // instead.
    open("Panel_new_item", {{"itemInfo", net().getItemById({}, "I2100001")}});
    change(attr_money, 0, price);
    EXPECT_EQ(net().newItemTips[1]["id"], "I3500000");
}

TEST_F(ClientTest, AHintOpensItsWindowAndGoes) {
    enterAsVeteran();
    Node button = LayerManager::getTargetNode("miniskill", "btn_tisheng");
    ASSERT_TRUE(button.shown());                   // since the login
    server.run(R"([["give", "I2600001,500;I2600002,500"]])");
    step(0.5);
    const Vec2 middle = button.toWorld({button.width() / 2, button.height() / 2});
    // A real tap at the button's centre, in world coordinates, also proves that nothing covers the
    // button.
    Input::tap(middle);
    step();
    ASSERT_TRUE(isOpen("Panel_up_tips"));
    Com_listView list(LayerManager::getPanelByName("Panel_up_tips")->widget.get("list").id());
    ASSERT_GT(list.getItemNums(), 4);
    // Four rows of 44 with three gaps of 4 make 188. The list holds more than four hints, so its
    // height stops there and the rest is scrolled to.
    EXPECT_EQ(list.height(), 4 * 44 + 3 * 4);
    EXPECT_GT(list.getData()[1]["key"].str(), list.getData()[2]["key"].str());
    press("装备可强化");
    EXPECT_TRUE(isOpen("Panel_casting_strong"));
    EXPECT_FALSE(isOpen("Panel_up_tips"));
    // The materials have not been spent, so following the hint is what removes it.
    EXPECT_FALSE(hasHint("qianghua"));
}

// The server lends the swords' skills only once it has told all else.
TEST_F(ClientTest, ASwordsSkillIsHintedAtFromTheLoginOn) {
    enterAsVeteran();
    step(1);
    EXPECT_TRUE(hasHint("shenjian"));
}

TEST_F(Hints, CultivationAndHonourAreTitledByTheirNextStep) {
    // A hint that is not listed yields an empty title, so "" below means that there is no entry.
    auto titleOf = [](Key hint) { return var.strongList[hint]["title"].str(); };
    auto cultivate = [&](int level) {
        setValue(attr_xiulian_lv, level);
        checkStrongXiuLianTask();
        return titleOf("xiulian");
    };
    allow({"so_1052", "so_10191"});
    setValue(attr_ling_count, 1000);
    setValue(attr_FairyNum, 10000);
    EXPECT_EQ(cultivate(0), "");
    EXPECT_EQ(cultivate(1), LangConst("player_up_xl_2"));
    // The 1000 set above cover the step from level 1 but not this one, and the entry of the
    // previous call has to disappear.
    EXPECT_EQ(cultivate(2), "") << "it takes 2000";
    EXPECT_EQ(cultivate(10), "") << "it takes pills";
    hold("I4901001", 10);
    EXPECT_EQ(cultivate(10), LangConst("player_up_xl_1"));

    // Each limit is tried from one below and exactly on it. Level 0 depends on the money, 2000000,
    // and level 1 on the experience alone: 24000 suffice with no money, while 23999 fail with
    // plenty.
    const struct { int level, money, experience; const char* title; } cases[] = {
        {0, 1999999, 0, nullptr}, {0, 2000000, 0, "player_rongyu_jh"}, {1, 2000000, 23999, nullptr}, {1, 0, 24000, "player_rongyu_sj"}};
    for (const auto& [level, money, experience, title] : cases) {
        setValue(attr_rongyu_lv, level);
        setValue(attr_rongyu_exp, experience);
        net().mMoney = money;
        checkStrongRongYuLevelUp();
        EXPECT_EQ(titleOf("rysj"), title ? LangConst[std::string(title)].str() : "") << level << " " << money;
    }
}

TEST_F(Hints, TheSecondRechargeWaitsBehindTheFirst) {
    allow({"so_211", "so_208", "so_222"});
    // Both rewards can be collected, so only their order decides which one is listed.
    for (const char* activity : {Activity_First, Activity_First2}) {
        ActiveManager::showActive(activity, true);
        ActiveManager::updateActiveStatus(activity, Active_CanGet, true);
    }
    checkStrongFirstCharge2();
    EXPECT_TRUE(hasHint("first") && !hasHint("first_2"));
    ActiveManager::updateActiveStatus(Activity_First, Active_HasGet, true);
    checkStrongFirstCharge2();
    EXPECT_TRUE(!hasHint("first") && hasHint("first_2"));
}

TEST_F(Hints, SubduingNamesTheFirstElementThatCanBeActivated) {
    net().mLevel = 600;
    net().mGold = 1000;
    // Element 1 is one level short at 29 and is passed over; element 3 has reached 30, so the
    // command opens its tab.
    net().mYuanSuLevel.set(1, 29);
    net().mYuanSuLevel.set(3, 30);
    checkFuMoYuanSuUp();
    EXPECT_FALSE(hasHint("ysfumo")) << "the chapter is not open";
    push(S_702_FinishTaskResp, {{"id", "Ys1004"}});
    checkFuMoYuanSuUp();
    EXPECT_EQ(var.strongList["ysfumo"]["cmd"][3]["tab2"], 3);
}
