/*
 * Plays the character window as the veteran and compares its tabs, readouts and red dots with the
 * values of the player, the bag and the practice server. A test calls enter() first, which logs
 * in, starts to listen for floating texts and runs the given steps; arrange() then changes the
 * state in mid-test, while wear() fills a container in the client alone. told() hands out the last
 * floating text and empties it, so a later look sees what has come since.
 */
#include "app/UserConfig.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/yuanshen.h"
#include "app/manager/opening/FunManager.h"
#include "app/panels/role/set_readouts.h"
#include "app/ui/widgets/Com_listView.h"
#include "engine/scene/emblems.h"
#include "role/role_test.h"

using namespace Const;

// Level 100 lies below the 120 that the text names, and so_1058 is set to closed as well, so the
// tap gives a floating text and leaves the player panel where it was.
TEST_F(RoleTest, AClosedSystemRefusesItsTabAndTheArtefactsCloseTheWindow) {
    enter(R"([["set", "net_level", 100]])");
    FunManager::getOpenByDataId("so_1058").set("isOpen", false);
    openTab(1);
    tap("器灵");
    EXPECT_EQ(told(), "器灵将在120级开启");
    EXPECT_TRUE(isOpen("Panel_role_player"));
    shut("Panel_role");
    // Opened at 8_2, the window and its player panel must both be gone half a second later.
    LayerManager::open("Panel_role", "8_2");
    step(0.5);
    EXPECT_FALSE(isOpen("Panel_role"));
    EXPECT_FALSE(isOpen("Panel_role_player"));
}

TEST_F(RoleTest, TheHeadOpensTheAttributesWhichFollowTheirValues) {
    enter();
    press("btn_head");
    EXPECT_EQ(textOf("atlas_power"), "8865200");
    // clang-format off
    struct { const char *steps, *row, *text; } cases[]{
        {R"([["set", "attr_BJ", 0.29]])", "row_crit_rate", "29%"},
        {R"([["set", "attr_BJ", 0.05259]])", "row_crit_rate", "5.25%"},
        {R"([["set", "attr_BJ", -0.1]])", "row_crit_rate", "0%"},
        {R"([["set", "net_maxneijia", 1000]])", "row_neijia", "1000/1000"},
        {R"([["set", "net_maxneijia", 0]])", "row_neijia", "0"},
    };
    // clang-format on
    for (const auto& [steps, row, text] : cases) {
        // Decimals past the second are cut, not rounded: 0.05259 reads 5.25%, not 5.26%. Even so
        // 0.29 must read 29%, though 0.29 * 100 falls just short of 29 in doubles and a bare cut
        // would lose a hundredth. A negative rate reads 0%, and a maximum of zero drops the slash.
        arrange(steps);
        EXPECT_EQ(textIn(row, "txt_value"), text);
    }
    press("btn_special");
    arrange(R"([["set", "attr_Hit", 777]])");
    // The label is checked with the value, so that a shifted row is not taken for a wrong number.
    EXPECT_EQ(shown("list_special", 3).get<Text>("txt_label").text(), "命中");
    EXPECT_EQ(shown("list_special", 3).get<Text>("txt_value").text(), "777");
    press("Button_tumoshengzhuang");
    EXPECT_EQ(textOf("txt_suit_title"), "屠魔套装属性");
    EXPECT_HAS(markupOf("txt_suit"), "一阶屠魔圣装(6/10)");
    // The event carries this panel's own name, yet the suit view must stay open when it comes.
    net().dispatchEvent(EVENT_PANEL_STATE, {{"pName", "Panel_role_player"}, {"bType", 1}});
    EXPECT_TRUE(shown("txt_suit_title")) << "the figure in the bag has a view of its own";
}

// Walks through the whole rank table, sets the player to each rank and looks up the caption of the
// picture shown. The rank's name may have more in front, but must end with that caption.
TEST_F(RoleTest, ARankIsCalledWhatItsPictureSays) {
    enter();
    openTab(3);
    const NamedLines captions = readNamedLines("res/captions.txt");
    for (const Value& rank : GameConfigManager::GameFairy.rows().items()) {
        arrange(formatText(R"([["set", "attr_Fairy", %d]])", {rank["lv"]}));
        const std::string picture = shown("lay_now").get<Image>("img_rank").picture();
        // Captions are keyed by the picture's name without its extension.
        const auto caption = captions.find(picture.substr(0, picture.find('.')));
        // An ASSERT, because the next line reads through the iterator, which must not be done at
        // end().
        ASSERT_NE(caption, captions.end()) << picture;
        EXPECT_TRUE(rank["name"].str().ends_with(caption->second)) << rank["name"].str() << " has the picture of " << caption->second;
    }
}

// The last digit of these ids acts as the piece's level. Levels 3, 3, 5 and 2 make a set of level
// two with 4 of 10 pieces, and the next level counts the 3 pieces that reach it.
TEST_F(RoleTest, TheTumoSetIsOfItsLowestPieceAndAtMostOfTheFourthLevel) {
    enter();
    wear(0, 19, {"TM3019003", "TM3020003", "TM3021005", "TM3022002"});
    EXPECT_HAS(Role::tumoReadout(), "二阶屠魔圣装(4/10)");
    EXPECT_HAS(Role::tumoReadout(), "三阶屠魔圣装(3/10)");
    // All five pieces reach level five, but the set stops at four: the fourth level is shown as
    // reached and the fifth as the next, both with 5 of 10.
    wear(0, 19, {"TM3019006", "TM3020005", "TM3021005", "TM3022005", "TM3023005"});
    EXPECT_HAS(Role::tumoReadout(), "四阶屠魔圣装(5/10)");
    EXPECT_HAS(Role::tumoReadout(), "五阶屠魔圣装(5/10)");
    // With no piece the readout says that nothing is active and still shows the first level as the
    // goal.
    wear(0, 19, {});
    EXPECT_HAS(Role::tumoReadout(), "当前未激活套装属性");
    EXPECT_HAS(Role::tumoReadout(), "一阶屠魔圣装(0/10)");
}

TEST_F(RoleTest, TheAncientSetCountsThePiecesThatReachEachLevel) {
    enter();
    // Levels 1, 2, 2, 1 and 1: five pieces reach level one and two reach level two. The count
    // stops at the size of the set, so five pieces read 4/4 for the set of four and 5/8 for the
    // set of eight.
    wear(22, 0, {"CE3000001", "CE3001002", "CE3002002", "CE3003001", "CE3004001"});
    for (const char* part : {"一阶远古套装（4件）(4/4)", "一阶远古套装（8件）(5/8)", "二阶远古套装（4件）(2/4)"})
        EXPECT_HAS(Role::ancientReadout(), part);
    wear(22, 0, {});
    EXPECT_HAS(Role::ancientReadout(), "当前未激活套装属性");
    EXPECT_HAS(Role::ancientReadout(), "一阶远古套装（4件）(0/4)");
}

TEST_F(RoleTest, EachTapUsesOnePillUnlessItsFillIsCutOff) {
    enter();
    openTab(2);
    EXPECT_TRUE(RedNodeManager::checkIsShowRed("roleLevel"));
    int pills = held("I7009001");
    tap("btn_shengji");
    step(0.2);
    // A tap starts a fill, and the pill is not yet spent 0.2 seconds later. The second tap falls
    // into that fill, and by the end both have cost a pill.
    EXPECT_EQ(held("I7009001"), pills);
    tap("btn_shengji");
    step(1.5);
    EXPECT_EQ(held("I7009001"), pills - 2);
    EXPECT_EQ(textOf("txt_role_level"), "652级");
    EXPECT_EQ(textOf("atlas_power"), numberText(net().getPlayerValue(Const::attr_Fight).num()));
    tap("btn_shengji");
    // Leaving the tab before the fill ends drops the tap, so the count stays at the two pills
    // already used.
    tap("角色");
    step(1.5);
    EXPECT_EQ(held("I7009001"), pills - 2);
}

TEST_F(RoleTest, ANewLevelBringsItsOwnPillAndPlaces) {
    enter();
    openTab(2);
    arrange(R"([["set", "net_level", 250]])");
    // At level 250 the pill on offer is the one named for level 200, of which the veteran has too
    // few; at 99 it is the free one.
    EXPECT_HAS(markupOf("txt_dan_name"), "200级等级丹");
    tap("btn_shengji");
    EXPECT_EQ(told(), "等级丹不足");
    arrange(R"([["set", "net_level", 99]])");
    EXPECT_HAS(markupOf("txt_dan_name"), "免费升级丹");
    EXPECT_HAS(textOf("txt_place"), "荒原狼穴(");
    // Choosing a place closes the window, moves the player to its map and starts the fight there,
    // which may take a few seconds to begin.
    press("list_map", 1);
    EXPECT_FALSE(isOpen("Panel_role"));
    EXPECT_EQ(server.state()["player"]["mapId"], "m30202");
    Player::until("the hunt", [] { return MainRole::_autoFight; }, 5);
}

// At level 179 with 1999 power both conditions fail, and the text names the level. At 180 the
// power is what is missing.
TEST_F(RoleTest, TheFairyRankNeedsTheLevelFirstAndThenThePower) {
    enter(R"([["set", "attr_Fairy", 1], ["set", "attr_FairyNum", 1999], ["set", "net_level", 179]])");
    openTab(3);
    press("btn_up");
    EXPECT_EQ(told(), "等级不足，无法提升仙班");
    arrange(R"([["set", "net_level", 180]])");
    press("btn_up");
    EXPECT_EQ(told(), "仙力不足");
    LayerManager::close("Panel_help");
    EXPECT_FALSE(RedNodeManager::checkIsShowRed("roleXianBan"));
    arrange(R"([["set", "attr_FairyNum", 2005]])");
    EXPECT_TRUE(RedNodeManager::checkIsShowRed("roleXianBan"));
    // The rise costs 2000 power: 2005 leaves 5, and the 1999 from before was one short.
    press("btn_up");
    EXPECT_EQ(playerValue(attr_Fairy), 2);
    EXPECT_EQ(textOf("txt_own_power"), "5");
    arrange(R"([["set", "attr_Fairy", 23]])");
    EXPECT_EQ(textOf("txt_best_loot"), "260%");
    EXPECT_TRUE(shown("img_full"));
}

TEST_F(RoleTest, AscensionIsActivatedAndRaisedUpToItsTop) {
    enter(R"([["set", "attr_feisheng", 0]])");
    openTab(7);
    EXPECT_EQ(UserConfig::getConf("IsTipsOpenFS"), 1);
    // Read before the press, since activation takes its 5000 diamonds at once.
    double diamonds = net().getDiamond();
    press("btn_jihuo");
    EXPECT_EQ(net().getDiamond(), diamonds - 5000);
    press("btn_shengji");
    EXPECT_EQ(shown("img_dengjie").as<Image>().picture(), "2jie.png");
    EXPECT_HAS(markupOf("node_cost"), "5900万/");
    // At 13 the top is reached, and a tap on btn_buy gets a floating text instead of a further
    // level.
    arrange(R"([["set", "attr_feisheng", 13]])");
    EXPECT_TRUE(shown("yimanji_7"));
    tap("btn_buy");
    EXPECT_EQ(told(), "飞升等级已满");
}

TEST_F(RoleTest, TheActivateButtonGoesWhenTheLevelComesAfterTheReply) {
    enter(R"([["set", "attr_feisheng", 0]])");
    openTab(7);
    // Kept in hand, so that this same node can still be asked after it has been hidden.
    Node activate = shown("btn_jihuo");
    silence();
    tap("btn_jihuo");
    EXPECT_TRUE(takeSent(C_2131_NULL));
    // The reply of 0 does not carry the new level, so the button must outlast it. It goes when the
    // value is set and the event then names attr_feisheng; the value has to come first, as the
    // event itself holds an empty record.
    reply(0);
    EXPECT_TRUE(activate.shown());
    net().setPlayerValue(attr_feisheng, 1);
    net().dispatchEvent(EVENT_ATTRIBUTE_CHANGE, {{"msg", Record{{attr_feisheng, Record{}}}}});
    EXPECT_FALSE(activate.shown());
}

// Each character of tiers is the tier of one piece, in slot order. Six threes and six ones give
// tier three for the set of six and tier one for the set of twelve, since all twelve reach one.
// Eleven fours fall short of twelve, so that line shows tier one with 11/12.
TEST_F(RoleTest, GuardBonusesAreOfTheHighestTierThatEnoughPiecesReach) {
    enter();
    openTab(4);
    struct { std::string tiers; const char *half, *full; } cases[]{
        {"", "一阶6件套（0/6）", "一阶12件套（0/12）"},
        {"333333111111", "三阶6件套（6/6）", "一阶12件套（12/12）"},
        {"44444444444", "四阶6件套（6/6）", "一阶12件套（11/12）"},
        {"444444444444", "四阶6件套（6/6）", "四阶12件套（12/12）"},
    };
    for (const auto& [tiers, half, full] : cases) {
        std::vector<std::string> ids;
        // The size before the push is the slot number: the first piece of tier 3 becomes SE3000003
        // and the twelfth of tier 4 SE3011004.
        for (char tier : tiers) ids.push_back(formatText("SE30%02d00%s", {ids.size(), std::string(1, tier)}));
        wear(10, 0, ids);
        // A change of attr_Fight makes the tab read the worn pieces again.
        arrange(R"([["add", "attr_Fight", 1]])");
        EXPECT_EQ(textOf("Text_6jiantao"), half);
        EXPECT_EQ(textOf("Text_12jiantao"), full);
    }
    wear(10, 0, {"SE3000001"});
    arrange(R"([["add", "attr_Fight", 1]])");
    EXPECT_EQ(textOf("Text_zi"), "生肖·鼠·一阶");
    // Both ends of the range count: (40 + 80) * 0.8 = 96.
    EXPECT_EQ(textOf("atlas_power"), "96");        // attack 40 to 80, at 0.8
}

TEST_F(RoleTest, WeaponSpiritsOfAllGradesAddUpAndCanBeTakenOff) {
    enter();
    openTab(5);
    EXPECT_EQ(textIn("lay_attack", "txt_value"), "1460-2920");
    MyUtil::getItemIcon(shown("cell_15")).click();
    step(0.5);
    press("卸下");
    // The piece gave 500 to 1000 attack, which leaves the total at once, and it is back in the
    // bag.
    EXPECT_EQ(textIn("lay_attack", "txt_value"), "960-1920");
    EXPECT_EQ(held("QE1004005"), 1);
}

TEST_F(RoleTest, TheTransformationIsActivatedAndBreaksThroughAfterTenStars) {
    enter(R"([["set", "pre.huanHuaLv", 0]])");
    // The level is set to zero in the client as well as in the practice game, so that both start
    // from the same state.
    net().setHuanHuaLv(0);
    openTab(9);
    tap("btn_up");
    EXPECT_EQ(told(), "暂未激活，请先激活");
    press("btn_active");
    EXPECT_FALSE(shown("star_1").gray());
    EXPECT_TRUE(shown("star_2").gray());
    int stones = held("I6100001");
    // Activation gave the first star, so nine more presses make ten; the button then reads 突破
    // instead of 升级.
    for (int level = 1; level < 10; ++level) press("升级");
    EXPECT_LT(held("I6100001"), stones);
    EXPECT_HAS(markupOf("list_next"), "(突破可激活)");
    EXPECT_FALSE(hasDot("btn_2"));
    press("突破");
    EXPECT_EQ(textOf("txt_font"), "二阶");
    EXPECT_TRUE(hasDot("btn_2"));
    int pairs = 0;                                 // the unlocked one and the next two
    // visible() adds 0 or 1 for each cell of the list.
    for (const Node& cell : Com_listView(shown("list_all").id()).getItems()) pairs += cell.get("node_skin2").visible();
    EXPECT_EQ(pairs, 3);
}

TEST_F(RoleTest, TheSpiritIsActivatedFromTheHudAndRaised) {
    enter(R"([["set", "net_yuanshen_lv", 0]])");
    press("btn_yuanshen");
    press("btn_jihuo");
    EXPECT_TRUE(shown("star_2").gray());
    press("btn_lvup");
    EXPECT_FALSE(shown("star_2").gray());
    EXPECT_EQ(playerValue(net_yuanshen_exp), 178000);
    tap("btn_zhuangbei");
    EXPECT_EQ(told(), "元神3阶10星开启装备！");
}

TEST_F(RoleTest, TheHeartDemonTakesEnergyThenDiamondsAndThenNothing) {
    enter(R"([["set", "net_yuanshen_energy", 640]])");
    open("Panel_role_yuanshen");
    press("btn_tiaozhan");
    EXPECT_TRUE(isOpen("Panel_sys_desc"));
    LayerManager::close("Panel_sys_desc");
    arrange(R"([["set", "net_yuanshen_times", 8]])");
    EXPECT_EQ(markupOf("txt_challenge"), "本日次数已用完");
    // The value counts the challenges already used of eight a day: at 8 none is left, and at 1 the
    // prompt offers 8 - 1 = 7.
    arrange(R"([["set", "net_yuanshen_times", 1]])");
    press("btn_tiaozhan");
    EXPECT_EQ(promptText(), "此操作要消耗100钻石，今日还剩7此挑战机会，是否继续？");
    confirm();
    step(1);
    EXPECT_EQ(server.state()["player"]["mapId"], "m82501");
    EXPECT_FALSE(isOpen("Panel_role_yuanshen"));
    MainRole::startAutoFight();
    Player::until("the way back from the fallen demon", [] { return net().mCurMapId != "m82501"; }, 60);
    EXPECT_EQ(playerValue(net_yuanshen_exp), 200000);
}

TEST_F(RoleTest, AnEnergyBarOfNoLengthIsFull) {
    enter(R"([["set", "net_yuanshen_energy", 0]])");
    GameConfigManager::yuanShenConst[1].set("maxnengliang", 0);
    open("Panel_role_yuanshen");
    // Zero of zero must come out as 100 percent and not as the result of a division by zero.
    EXPECT_EQ(shown("node_jindu").as<ProgressBar>().percent(), 100);
    // The table is shared by the whole process, so it is loaded again to keep the zero from later
    // tests.
    GameConfigManager::yuanShenConst.load();
}

TEST_F(RoleTest, TheSpiritDungeonNeedsTheLevelAndATicketWhichCanBeBought) {
    // Pays away as many tickets as are held, so that the lack of one can be tested whatever the
    // veteran starts with.
    enter(R"([["pay", {"I3610009": "${held('I3610009')}"}], ["set", "net_level", 299]])");
    auto talk = [this] { show("Panel_qiling_boss", {{"par1", 1}, {"par2", "N1010175"}}); };
    talk();
    press("btn_enter");
    EXPECT_EQ(told(), "等级不足");
    arrange(R"([["set", "net_level", 300]])");
    talk();
    press("btn_enter");
    EXPECT_EQ(told(), "消耗品不足");
    talk();
    press("btn_buy");
    press("btn_goumai");
    EXPECT_HAS(markupOf("txt_nums"), "(1/1)");
    press("btn_enter");
    EXPECT_EQ(server.state()["player"]["mapId"], "m81401");
}

TEST_F(RoleTest, AWornPieceGoesBackToTheBagFromItsTip) {
    enter();
    struct Case { int tab; const char *slot, *piece; };
    const Case cases[]{
        {4, "img_item_zi", "SE3000003"},
        {7, "slot_0", "FS3000003"},
        {7, "slot_10", "FS3010002"},
        {8, "slot_3", "E3003026"},
    };
    openTab(1);
    for (const auto& [tab, slot, piece] : cases) {
        press("tab_" + std::to_string(tab));
        // Counted anew for each piece, as the bag may already hold others of the same id.
        int before = held(piece);
        press(slot);
        press("卸下");
        EXPECT_EQ(held(piece), before + 1) << piece;
    }
}
