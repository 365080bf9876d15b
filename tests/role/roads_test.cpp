// The ways from the HUD to all that raises the character and its equipment, by taps alone, on a phone and on a PC.
#include "practice/ways.h"
#include "role/role_test.h"

using namespace Const;

namespace {

// Each test runs once for each platform name, which SetUp() hands to startClient() before anything
// is tapped.
class GrowthRoads : public RoleTest, public testing::WithParamInterface<const char*> {
protected:
    void SetUp() override { startClient(GetParam()); }

    // Logs in first, because the goods go to a player who is already in the game, and then gives
    // them half a second to reach the client.
    void enterWith(const char* materials) {
        enter();
        server.supply(materials);
        step(0.5);
    }

    static bool onPhone() { return GetParam() == std::string_view("android"); }

    static void openForge() { Player::tapFunctionButton("so_1016"); }

    // Taps the envoy's name and lets the character walk there. The window opens on arrival, so the
    // wait is for the window, with 60 as its limit.
    static void walkTo(const char* npc, const char* window) {
        press("box_touch");
        tap(npc);
        Player::until(window, [window] { return isOpen(window); }, 60);
        step(0.5);
    }
};

TEST_P(GrowthRoads, TheHeadLeadsToEveryRankOfTheCharacter) {
    enterWith("role");
    press("btn_head");
    press("等级");
    press("btn_shengji");
    step(1);
    // The veteran starts at level 650, and one pill raises it by one.
    EXPECT_EQ(net().mLevel, 651);

    struct { const char *tab, *button; int (*rank)(); } ranks[]{
        {"仙班", "btn_up", [] { return static_cast<int>(playerValue(attr_Fairy)); }},
        {"tab_7", "btn_shengji", [] { return static_cast<int>(playerValue(attr_feisheng)); }},
        {"幻化", "btn_up", [] { return net().getHuanHuaLv(); }},
        {"神器", "btn_up", [] { return net().getShenQiLevelByIndex(1); }},
    };
    // The tabs are named by caption or by node name, as press() takes either. The rank is read
    // before and after the press, so the test does not depend on where the veteran stands.
    for (const auto& [tab, button, rank] : ranks) {
        press(tab);
        int before = rank();
        press(button);
        EXPECT_EQ(rank(), before + 1) << tab;
    }
}

TEST_P(GrowthRoads, ASkinThatWaitsHasADotUntilItIsActivated) {
    enterWith("wardrobe");
    press("btn_head");
    press("幻化");
    // The node is kept, so that the dot and the grey icon are checked on the same cell before and
    // after activation.
    Node skin = shown("list_all", 2).get("node_skin2");
    EXPECT_TRUE(RedNodeManager::checkIsShowRed(skin));
    MyUtil::getItemIcon(skin).click();
    step(0.5);
    press("btn_active");
    EXPECT_FALSE(MyUtil::getItemIcon(skin).gray());
    EXPECT_FALSE(RedNodeManager::checkIsShowRed(skin));
}

TEST_P(GrowthRoads, TheForgeInfusesEnchantsAndStrengthensAnElement) {
    enterWith("forge");
    openForge();
    press("tab_2");
    int souls = net().zhulingList[0]["lv"].i();
    press("btn_zhuling");
    EXPECT_EQ(net().zhulingList[0]["lv"], souls + 1);

    press("tab_yuansu");
    press("Bbtn_shengjie");
    EXPECT_EQ(net().yuansuIntensifyList["31_0"]["lv"], 13);
    EXPECT_EQ(net().yuansuIntensifyList["32_0"]["lv"], 9);

    // Supplied in mid-test, since the enchanting at the end needs goods of another set than the
    // two steps before it.
    server.supply("refine");
    press("tab_zhuangbei");
    press("tab_6");
    press("btn_up");
    EXPECT_EQ(net().getEquipFumoLevel(19), 1);
}

TEST_P(GrowthRoads, TheFigureLeadsToRefiningTheTumoSetAndBack) {
    enterWith("refine");
    press("btn_head");
    press("Button_tumoshengzhuang");
    press("btn_tumo_jinglian");
    press("btn_jh");
    press("btn_up");
    EXPECT_EQ(net().getTmJingLianByPlace(0), 1);
    press("btn_close");
    // Closing the refining window must bring the player back to the figure with its set button.
    EXPECT_TRUE(shown("btn_tumo_jinglian"));
}

TEST_P(GrowthRoads, TheBagLeadsToTheArtefactWheel) {
    enterWith("role");
    arrange(R"([["set", "attr_shenqi_value", 1500]])");
    int shards = held("I5300001");
    press("btn_bag");
    press("btn_equiprecover");
    press("btn_zp");
    step(0.5);
    press("btn_start");
    // Leaves the wheel time to turn before the shards are counted.
    step(5);
    EXPECT_GT(held("I5300001"), shards);
}

TEST_P(GrowthRoads, TheEnvoysOpenTheSpiritDungeonAndTheBeastSouls) {
    enterWith("refine");
    walkTo("N1010175", "Panel_qiling_boss");
    EXPECT_HAS(markupOf("txt_nums"), "器灵秘境门票");
    press("btn_close");

    // The second envoy stands on another map, so the player is taken there before the walk.
    arrange(R"([["go", "m10201"]])");
    walkTo("N1020151", "Panel_hunshou_base");
    double money = net().mMoney;
    press("回收");
    press("btn_01-10");
    press("btn_huishou");
    EXPECT_GT(net().mMoney, money);
}

// The last argument ends the test names in /android and /windows1, where gtest would put a running
// number.
INSTANTIATE_TEST_SUITE_P(, GrowthRoads, testing::Values("android", "windows1"), [](const auto& screen) { return std::string(screen.param); });

}  // namespace
