/*
 * Covers composing from the recipe list in the bag to the two dialogs that send C_325_EqupCompose.
 * The tests set level, money and items, open a window by its address or recipe, and check what is
 * listed, which count is allowed, and what is sent or told. Many alter rows of the configuration
 * in place, which the windows then read; these tables are shared by all tests, so the fixture
 * loads them anew after each one.
 */
#include "app/UserConfig.h"
#include "app/manager/config/heros.h"
#include "app/panels/compose/recipes.h"
#include "engine/input.h"
#include "with_items.h"

using GameConfigManager::getGameCompositeById;

class ComposeTest : public WithItems {
protected:
    // Without this, a level or price condition set by one test would still hold in the next.
    void TearDown() override {
        GameConfigManager::GameComposite.load();
        GameConfigManager::equipConfigs.load();
        GameConfigManager::itemConfigs.load();
    }

    // Searches all three layers, entries, groups and recipes, in a list built afresh on each call,
    // so a change of level shows at once.
    static bool isListed(const char* id) {
        for (const auto& entry : Recipes::initConfigData())
            for (const auto& group : entry.subList)
                for (const Value& recipe : group.items.items())
                    if (recipe["id"] == id) return true;
        return false;
    }

    void openCount(const char* id) { open("Panel_compose_count", getGameCompositeById(id)); }
};

TEST_F(ComposeTest, RecipesAreListedByLevelAndDay) {
    enter();
    struct Case { int level; const char* id; bool listed; };
    // The first four cases show one pill giving way to the next between levels 250 and 300:
    // neither is listed along with the other.
    const Case cases[]{
        {250, "I7002001", true},
        {250, "I7003001", false},
        {300, "I7002001", false},
        {300, "I7003001", true},
        // Whatever the level
        {1, "SQ3000001", true},
        // From day 75
        {650, "I5600070", false},
        // Cards have a window of their own
        {650, "I5100002", false},
    };
    for (const auto& [level, id, listed] : cases) {
        net().mLevel = level;
        EXPECT_EQ(isListed(id), listed) << id << " at " << level;
    }
}

TEST_F(ComposeTest, WearingAHighOrbListsTheNextOneAtOnce) {
    enter({{"lv", 300}});
    GameConfigManager::getItemInfo("E3012006").set("level", 13);
    GameConfigManager::getItemInfo("E3012007").set("level", 14);
    open("Panel_bag", "4_3,1");
    EXPECT_FALSE(shown("btn_hecheng", 6));
    // The orb arrives as worn while the window is open, and the list has to follow without a tap.
    push(S_308_ItemChangeResp,
         {{"addList", List{Record{{"id", "E3012006"}, {"realId", "orb"}, {"count", 1}, {"currentIndexX", 0}, {"currentIndexY", 12}}}}});
    EXPECT_EQ(textIn(shown("ListView_1", 6), "txt_name"), "混沌·七阶");
}

TEST_F(ComposeTest, ATapTellsWhatLacksMost) {
    enter({{"lv", 100}, {"bindMoney", "0"}});
    // This is the row of the table itself and no copy, so the changes made in the loop reach the
    // window that is already open.
    Value recipe = getGameCompositeById("I2700002");
    recipe.set("equipsmelt", 1);
    open("Panel_bag", "4_2,1");
    struct Case { int gems, openlv, consumeType; const char* message; };
    // Each case removes the lack told before it and so uncovers the next: first material, then
    // level (200 against the player's 100), then the currency, which consumeType chooses.
    const Case cases[]{
        {1, 200, 0, "材料不足"},
        {3, 200, 0, "200级可合成此装备"},
        {3, 1, 1, "仙力不足，无法合成"},
        {3, 1, 0, "元宝不足"},
    };
    for (const auto& [gems, openlv, consumeType, message] : cases) {
        put(0, "I2700001", gems);
        recipe.set("openlv", openlv);
        recipe.set("consumeType", consumeType);
        tap("btn_hecheng");
        EXPECT_EQ(told(), message);
        EXPECT_FALSE(isOpen("Panel_compose_count"));
    }
}

TEST_F(ComposeTest, ASkillBookIsComposedOnceAndAtOnce) {
    enter({{"lv", 300}});
    put(0, "I4005001", 99);
    open("Panel_bag", "4_1,3");
    tap("btn_hecheng");
    tap("btn_hecheng");
    EXPECT_SENT(C_325_EqupCompose, {{"realId", "I4000002"}, {"count", 1}, {"isBinded", 1}});
    EXPECT_NOT_SENT(C_325_EqupCompose);

    tap("img_tab");
    // The book arrives while another tab is in front, so the button has to be judged anew on the
    // way back.
    put(1, "I4000002");
    tap("img_tab_hecheng");
    EXPECT_FALSE(shown("btn_hecheng").touchable()) << "the bag holds one";
    // Neither category 99 nor group -9 exists; such an address must still end at a filled list.
    open("Panel_bag", "4_99,1");
    EXPECT_EQ(textIn(shown("ListView_1", 1), "txt_name"), "技能书·切割");
    open("Panel_bag", "4_7,-9");
    EXPECT_EQ(textIn(shown("ListView_1", 1), "txt_name"), "火之圣杖");
}

TEST_F(ComposeTest, TheHintOfARecipeCanBeSwitchedOffAndOn) {
    enter({{"lv", 300}});
    put(0, "I5300001", 10);
    open("Panel_bag", "4_1,5");
    // The hint is on at first, so the first tap switches it off and the second on again.
    for (bool wanted : {false, true}) {
        tap("check_auto");
        // Reads the settings back, so that the check sees what was stored and not just what the
        // window remembers.
        UserConfig::reloadData();
        EXPECT_EQ(UserConfig::getConf("FusionNotices").size(), wanted ? 1u : 0u);
        EXPECT_EQ(hasDot("lay_tab_0ji", 1), wanted);
        EXPECT_EQ(hasDot("lay_liebiao_1ji", 5), wanted);
    }
}

TEST_F(ComposeTest, NoPillIsMadeForLevelsThatThePlayerHasLeftMeanwhile) {
    enter({{"lv", 299}, {"bindMoney", "90000"}});
    put(0, "I3500000", 400);
    open("Panel_bag", "4_1,1");
    auto offered = [] { return textIn(shown("ListView_1", 1), "txt_name"); };
    const std::string before = offered();
    // The level changes without any message, so the list on screen is out of date. The tap must
    // notice this and renew the list instead of opening the dialog for the old pill.
    net().mLevel = 300;
    tap("btn_hecheng");
    EXPECT_FALSE(isOpen("Panel_compose_count"));
    EXPECT_NE(offered(), before);
    step(0.5);
    tap("btn_hecheng");
    EXPECT_EQ(textOf("edit_count"), "9") << "as the purse allows";
}

TEST_F(ComposeTest, TheCountKeepsWithinMaterialsPillAndPurse) {
    enter({{"lv", 297}, {"bindMoney", "9000"}});
    // Ends the use of the pill at level 299. From level 297 this leaves 297, 298 and 299, so three
    // at most, however much material there is.
    GameConfigManager::getItemInfo("I7002001").set("useMPPar", List{List{1}, List{299}});
    net().setPlayerValue(Const::attr_FairyNum, 99999);
    put(0, "I3500000", 35);
    put(1, "I3500000", 10, true);
    put(2, "I2700001", 90);
    put(3, "I2700002", 90);
    put(4, "I5290008", 900);
    put(5, "I5290010", 900);
    put(6, "I5290011", 2, true);
    // The smallest limit wins. For the pill, 35 unbound and 10 bound pieces make two, the 35 alone
    // only one. For the gem, 90 pieces would do for 45, but 9000 of money at 4000 each pays for
    // two. The third recipe has only bound pieces of I5290011, so without them nothing can be made
    // and the count falls to 0.
    struct { const char *id, *first, *most, *unbound; } cases[]{
        {"I7002001", "2", "2", "1"},
        {"I2700002", "2", "2", "2"},               // by the money
        {"SQ3000001", "1", "2", "0"},             // by the third material
    };
    for (const auto& [id, first, most, unbound] : cases) {
        openCount(id);
        EXPECT_EQ(textOf("edit_count"), first) << id;
        type("edit_count", "999999");
        EXPECT_EQ(textOf("edit_count"), most) << id;
        tap("btn_bangding");
        EXPECT_EQ(textOf("edit_count"), unbound) << id;
    }
    put(0, "I3500000", 900);
    openCount("I7002001");
    EXPECT_EQ(textOf("edit_count"), "3") << "the pill ends at level 299";
    // Even with an empty purse the dialog opens at 1 and not at 0.
    net().mMoney = 0;
    openCount("I2700003");
    EXPECT_EQ(textOf("edit_count"), "1");
}

TEST_F(ComposeTest, ABlowThatFallsMeanwhileDoesNotWriteIntoTheCount) {
    enter();
    put(0, "I2700001", 90);
    openCount("I2700002");
    tap("edit_count");
    while (!textOf("edit_count").empty()) Input::erase();
    // The field is empty and being typed into. If this change of life put a 1 back, the 5 typed
    // next would make it 15.
    setValues({{Const::net_hp, 50}});
    Input::text("5");
    EXPECT_EQ(textOf("edit_count"), "5");
    net().mMoney = 0;
    // A change of money does bear on the count, so here the field is corrected.
    setValues({{Const::attr_money, 0}});
    EXPECT_EQ(textOf("edit_count"), "1") << "too much by now";
}

TEST_F(ComposeTest, TheCountDialogSendsOnceAndClosesOnAnyReply) {
    enter();
    put(0, "I2700001", 5);
    int exits = 0;
    // A copy, because the callback refers to a local variable and must not stay behind in the
    // shared table.
    Value recipe = getGameCompositeById("I2700002").copy();
    recipe.set("exit_call", [&] { ++exits; });
    open("Panel_compose_count", recipe);
    // Switches to unbound material, which is sent as isBinded 2; five gems at two apiece give the
    // count of 2.
    tap("btn_bangding");
    tap("btn_hecheng");
    tap("btn_hecheng");
    EXPECT_SENT(C_325_EqupCompose, {{"realId", "I2700002"}, {"count", 2}, {"isBinded", 2}});
    reply(-1);
    EXPECT_NOT_SENT(C_325_EqupCompose);
    EXPECT_FALSE(isOpen("Panel_compose_count"));
    EXPECT_EQ(exits, 1);
}

TEST_F(ComposeTest, TheSingleDialogClosesOnSuccessOnly) {
    enter();
    put(0, "I5300001", 9);
    open("Panel_compose_item", "I5207701");
    EXPECT_EQ(textOf("txt_cost"), "20000");
    tap("btn_ok");
    EXPECT_EQ(told(), "所需物品不足");
    shut("Panel_compose_item");

    put(0, "I5300001", 10);
    open("Panel_compose_item", "I5300002");
    tap("btn_ok");
    EXPECT_SENT(C_325_EqupCompose, {{"realId", "I5300002"}, {"count", 1}, {"isBinded", 1}});
    // A failing reply neither closes this dialog nor frees its button; it takes the pushed
    // S_325_IntIdMsg with 1 to close it.
    reply(-1);
    EXPECT_FALSE(shown("btn_ok").touchable());
    push(S_325_IntIdMsg, {{"intValue", 1}});
    EXPECT_FALSE(isOpen("Panel_compose_item"));

    step(0.5);
    // Opened without a recipe there is nothing to show, so the window must not stay.
    LayerManager::open("Panel_compose_item");
    EXPECT_FALSE(isOpen("Panel_compose_item"));
}

TEST_F(ComposeTest, TheVeteranBuysAMaterialAndComposesGems) {
    enterAsVeteran();
    tap("btn_bag");
    tap("img_tab_hecheng");
    tap("lay_tab_0ji", 2);
    // What the veteran holds is not fixed here, so the checks below are all relative to these
    // amounts.
    int low = held("I2700001");
    int high = held("I2700002");
    tap("txt_cailiao1");
    type("edit_count", "7");
    press("btn_goumai");
    EXPECT_EQ(textOf("txt_cailiao1"), "一级攻击宝石：" + std::to_string(low + 7) + "/2");

    // Read after the purchase, so that only the price of composing is measured.
    double money = net().mMoney;
    // Two gems make one and an odd one is left over: with 4 at first, 11 / 2 gives 5, for 20000.
    int made = (low + 7) / 2;
    tap("btn_hecheng");
    tap("btn_max");
    EXPECT_EQ(in("Panel_compose_count", "txt_cost").as<Text>().text(), std::to_string(made * 4000));
    press("btn_hecheng");
    EXPECT_EQ(held("I2700002"), high + made);
    EXPECT_EQ(net().mMoney, money - made * 4000);
    EXPECT_FALSE(isOpen("Panel_compose_count"));
}
