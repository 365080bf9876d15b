// The guild as it is played against the practice game.
#include <set>

#include "app/UserConfig.h"
#include "app/control/AIManager.h"
#include "app/control/main_role/MainRole.h"
#include "app/manager/config/family.h"
#include "app/myutil/commands.h"
#include "family/family_test.h"
#include "join_event.h"
#include "practice/ways.h"
#include "practice/world/fighters.h"

using namespace Const;

// Plays the guild as a veteran on the practice game, whose state a test can change or read through
// server. The helpers reach a tab by the same taps a player makes and wait for panels instead of
// trusting a fixed delay, because the answers come from a running game.
class GuildRoads : public GuildTest {
protected:
    static double contribution() { return net().getPlayerValue(attr_family_gongxian).num(); }
    static void goToTab(int tab) {
        Player::tapFunctionButton("so_1018");
        waitFor("Panel_family_base");
        tapTab(tab);
        step(0.5);
    }
    // The half second after the panel has opened gives its contents time to arrive before a test
    // reads or taps them.
    static void waitFor(const char* panel) {
        Player::until(panel, [=] { return isOpen(panel); });
        step(0.5);
    }
};

TEST_F(GuildRoads, LeavingFoundingAndAcceptingAnApplicant) {
    enterAsVeteran();
    goToTab(2);
    tap("tuichu_bh");
    confirm();
    step(0.5);
    // Without a guild the first tab turns into the list of guilds and the members' tab is hidden.
    // Founding one brings the tabs back, which is checked by tab 8 further down.
    EXPECT_EQ(textOf("txt_minchen_1", 1), "听雨阁");
    EXPECT_EQ(shown("btn_tab").as<Button>().title(), "帮会列表");
    EXPECT_FALSE(shown("img_tab_2"));

    tap("bnt_anniu_0");
    type("Panel_1", "凌霄阁");
    press("Button_1");
    EXPECT_FALSE(isOpen("Panel_family_create"));
    EXPECT_TRUE(shown("img_tab_8"));
    EXPECT_EQ(textOf("txt_minchen_0"), "凌霄阁");
    EXPECT_NE(wordsOf("txt_lines").find("加入了帮会"), std::string::npos);
    // The dot stands for the waiting applicant. It has to be gone once he is accepted, when the
    // founder and he make the 2 of 2/70.
    EXPECT_TRUE(hasDot("img_tab_2"));

    tapTab(2);
    play("shenqing_bh");
    play("btn_agree");
    EXPECT_FALSE(shown("btn_agree"));
    shut("Panel_family_shenhe");
    EXPECT_EQ(textOf("txt_mingcheng", 2), "初见");
    EXPECT_EQ(textOf("txt_nums"), "2/70");
    EXPECT_FALSE(hasDot("img_tab_2"));
}

// However fast the answer comes, diamonds go once: the price that stands there then was not read yet.
TEST_F(GuildRoads, ADoubleTapGivesDiamondsOnceAndCoinsTwice) {
    enterAsVeteran();
    open("Panel_family_play_donation");
    step(1);
    // Returns what two taps took. Diamonds and coins are added together because a button takes one
    // or the other, so the same sum serves both kinds. The last pause is a full second, which lets
    // the second answer arrive before the balance is read.
    auto givenByTwoTaps = [](const char* button, double between) {
        const double before = net().getDiamond() + static_cast<double>(net().mMoney);
        for (double pause : {between, 1.0}) {
            Input::tap(shown(button).worldBox().centre());
            step(pause);
        }
        return before - net().getDiamond() - static_cast<double>(net().mMoney);
    };
    const Value& rows = GameConfigManager::getGameFamilydonations();
    const double coins = rows[1]["count"].num(), diamonds = rows[4]["count"].num();
    EXPECT_EQ(givenByTwoTaps("Button_1", 0.2), 2 * coins);
    // A gap of 0.2 seconds is too short for the second diamond tap to count, while 0.6 is enough.
    // Coins are taken twice even at 0.2.
    EXPECT_EQ(givenByTwoTaps("Button_4", 0.2), diamonds);
    EXPECT_EQ(givenByTwoTaps("Button_4", 0.6), 2 * diamonds);
}

// One balance is followed through three places: 13000 after the donation, 11700 after the skill
// has cost 1300, and 11500 after the purchase has cost 200. A change to the veteran's starting
// contribution or to one of these prices moves the later numbers too.
TEST_F(GuildRoads, ContributionIsEarnedAndSpent) {
    enterAsVeteran();
    goToTab(4);
    tap("Button_1", 1);
    waitFor("Panel_family_play_donation");
    play("Button_5");
    EXPECT_EQ(textOf("txt_dangqian_1"), "13000");
    EXPECT_EQ(textOf("txt_jinri_0"), "12");
    shut("Panel_family_play_donation");

    tapTab(6);
    step();
    tap("ListView_4", 3);
    EXPECT_EQ(textOf("txt_4_1", 3), "满级");
    EXPECT_FALSE(shown("Button_3"));
    tap("ListView_4", 2);
    play("Button_3");
    EXPECT_EQ(textOf("txt_dengji"), "金敏诀 LV.13");
    EXPECT_EQ(contribution(), 11700);

    // The dot must be there before the tab is opened, or its absence afterwards would prove
    // nothing.
    EXPECT_TRUE(hasDot("img_tab_7"));
    tapTab(7);
    step();
    EXPECT_FALSE(hasDot("img_tab_7"));
    play("btn_buy", 1);
    EXPECT_EQ(textOf("txt_shuliang_0"), "11500");
}

TEST_F(GuildRoads, APacketIsSentAndOpened) {
    enterAsVeteran();
    goToTab(3);
    type("TextField_1", "600");
    type("TextField_1_0", "3");
    play("Button_14");
    tap("Button_12", 1);
    waitFor("Panel_family_pack_details");
    EXPECT_EQ(textOf("txt_count"), "200钻石");
    EXPECT_EQ(textOf("txt_shumu"), "1060");
    press("Button_1");
    // Looking into the packet again must not pay again, so the number is the same 1060 as at the
    // first opening.
    tap("Text_1", 1);
    waitFor("Panel_family_pack_details");
    EXPECT_EQ(textOf("txt_shumu"), "1060");
}

TEST_F(GuildRoads, EquipmentGoesIntoTheStorehouseAndComesOut) {
    enterAsVeteran();
    goToTab(8);
    // With this ticked, a tap on a piece moves it at once. The veteran's storehouse starts with 30
    // pieces, so one donation makes 31.
    tap("check_click");
    LayerManager::getTargetNode("Panel_family_bag", List{"list_bag", 1}).click();
    step(0.5);
    EXPECT_EQ(textOf("txt_cangkunum"), "仓库第1页（31/300件）");
    // Counted after the donation, so that the piece just given away does not upset the comparison.
    int pieces = net().getItemCountById({}, "E3000036");
    LayerManager::getTargetNode("Panel_family_bag", List{"list_cangku", 1}).click();
    step(0.5);
    EXPECT_EQ(net().getItemCountById({}, "E3000036"), pieces + 1);
    EXPECT_NE(wordsOf("rich_txt", 1).find("取出了"), std::string::npos);
}

TEST_F(GuildRoads, TheBossIsSummonedAndTheBeastFed) {
    enterAsVeteran();
    goToTab(4);
    tap("Button_1", 4);
    waitFor("Panel_family_play_boss");
    EXPECT_EQ(textOf("txt_nandu"), "3转");
    EXPECT_EQ(textOf("txt_cost"), "免费");
    tap("btn_enter");
    confirm();
    step(0.5);
    EXPECT_EQ(textOf("Text2_1"), "开启时间:");
    EXPECT_FALSE(shown("btn_option"));
    // Eight seconds outlast the countdown, and the label changes from the opening to the
    // disappearing time. The fight lasts five minutes; the prefix accepts 4:50 to 4:59, which
    // leaves room for small differences in timing.
    step(8);
    EXPECT_EQ(textOf("Text2_1"), "消失时间：");
    EXPECT_TRUE(textOf("txt_left_time").starts_with("00:04:5"));
    EXPECT_TRUE(isOpen("Panel_bottom_progress"));
    // The boss is ended by a message instead of being fought, before the test turns to the fodder.
    arrives(S_883_IntIdMsg, {{"intValue", 1}});

    tap("前往采集");
    waitFor("Panel_family_play_qifu_siliao");
    tap("cbx");
    tap("btn_caiji");
    step(5.5);
    EXPECT_FALSE(shown("btn_recj"));
    press("btn_sure");
    tap("前往喂养");
    waitFor("Panel_family_play_qifu_shenshou");
    play("btn_wysb");
    EXPECT_EQ(textOf("txt_val"), "2800/3000");
    EXPECT_EQ(textOf("txt_nums"), "2");

    // One feeding has left 2 for the day. Counting two more uses them up, and the track has no
    // reason to stay.
    server.run(R"([["do", "use daily count", ["weiyang", "weiyang"]]])");
    step(0.5);
    EXPECT_FALSE(isOpen("Panel_qifu_caiji_track"));
}

TEST_F(GuildRoads, TheGuildsNpcLeadsToItsMap) {
    enterAsVeteran();
    goToTab(1);
    tap("btn_enter");
    waitFor("Panel_family_jump");
    tap("进入");
    // Walking and changing maps take an unknown time, so the test waits for the map's id and not
    // for a number of seconds.
    Player::until("the guild map", [] { return net().mCurMapId == "m80201"; });
}

TEST_F(GuildRoads, TheBonfireIsWorshippedAndGivesTheTabBack) {
    enterAsVeteran();
    goToTab(4);
    tap("Button_1", 3);
    waitFor("Panel_activity_home");
    joinEvent("帮会篝火");
    waitFor("Panel_gouhuo_track");
    press("btn_close");
    EXPECT_FALSE(shown("btn_option"));
    tap("btn_mobai");
    // The next gift box is announced once the worship has been answered, which makes this text the
    // sign that the contribution can be read.
    Player::until("the next gift box", [] { return bool(shown("txt_goldgiftvalue")); });
    EXPECT_FALSE(MainRole::_autoFight) << "in a safe place";
    const int earned = std::stoi(textOf("txt_gongxian_value"));
    EXPECT_GE(earned, 100) << "for the worship";
    // The worship is paid once, so a number that keeps growing without another tap must come from
    // staying at the fire.
    Player::until("more for staying", [&] { return std::stoi(textOf("txt_gongxian_value")) > earned; });

    // Walking away from the fire closes its track, and the daily way to the fodder gets the place
    // back.
    MyUtil::clickTaskAction(List{"goto", "m80201", 20, 28});
    Player::until("the way to the fodder", [] { return bool(shown("前往采集")); });
    EXPECT_FALSE(isOpen("Panel_gouhuo_track"));
}

TEST_F(GuildRoads, WhoHasLeftTheGuildIsNotCalledToItAnyMore) {
    enterAsVeteran();
    server.run(R"([["set", "family.summons", 0], ["do", "tell guild boss turns"]])");
    step();
    arrives(S_927_IntIdMsg, {{"intValue", 290}});
    // Both reasons for a dot must hold first: the boss that can be summoned and the storehouse at
    // 290 pieces. Otherwise the missing dot at the end could just mean that there never was one.
    EXPECT_TRUE(RedNodeManager::checkFamilyBoss() && RedNodeManager::checkFamilyBagRed());
    server.run(R"([["do", "belong to", {"name": "", "rank": "", "id": ""}]])");
    step();
    EXPECT_FALSE(RedNodeManager::checkIsShowRed("mainFaimy"));
}

TEST_F(GuildRoads, TheNoticeIsFixedInTheFirstThreeDays) {
    // The day is set before entering, so the client learns it at login.
    server.run(R"([["day", 3]])");
    enterAsVeteran();
    hearTips();
    goToTab(1);
    EXPECT_TRUE(shown("tf_input").as<EditBox>().text().starts_with("1.每天积极做帮派任务哦"));
    // The field and the button beside it both lead to editing. Each has to refuse, and the field
    // must not get the focus, or the player could type into a fixed notice.
    for (const char* way : {"tf_input", "编辑公告"}) {
        tap(way);
        EXPECT_TRUE(wasTold("开服三天后可修改公告")) << way;
        EXPECT_FALSE(EditBox::focused());
        step(5);
    }
}

TEST_F(GuildRoads, TheBossIsStillThereAndWoundedWhenThePlayerComesBack) {
    enterAsVeteran();
    // The need makes sure that both shields stood at first. One is then broken while the other
    // stays, so that after the return a kept 0 can be told from shields that were lost or filled
    // anew.
    server.run(R"([["go", "m80201"], ["set", "family.called", 1], ["do", "gmfamilyboss", [3]],
                   ["let", "boss", "${sight.monsters[templateId=GameFamilyboss[index=3].monsterId]}"],
                   ["need", "boss.curfengHp && boss.curleiHp"], ["set", "boss.curHp", 12345], ["set", "boss.curfengHp", 0]])");
    step(2);
    server.run(R"([["go", "m10101"]])");
    step(2);
    server.run(R"([["go", "m80201"]])");
    step(2);
    // Lists in a Value count from 1, so the index size() gives the last monster, here the boss.
    const Value boss = server.state()["sight"]["monsters"][server.state()["sight"]["monsters"].size()];
    EXPECT_EQ(boss["curHp"], 12345);
    EXPECT_EQ(boss["curfengHp"], 0) << "a broken shield stays broken";
    EXPECT_GT(boss["curleiHp"].num(), 0);
    EXPECT_TRUE(isOpen("Panel_family_play_boss_cebianlan"));
    EXPECT_TRUE(textOf("txt_bosshp").starts_with("12345/")) << textOf("txt_bosshp");
    EXPECT_TRUE(NetCC::getGhostByID("r5")) << "who was called has come";
}

TEST_F(GuildRoads, TheSameBossCanBeSummonedTwiceInOneStay) {
    enterAsVeteran();
    // The first boss dies and the second is summoned within one run, without the player leaving
    // the map. What the client remembers of the first must not hide the second's bar or deadline.
    server.run(R"([["go", "m80201"], ["do", "gmfamilyboss", [1]], ["let", "boss", "${sight.monsters[id=battles.guildBoss.boss]}"],
                   ["set", "boss.death", 1], ["emit", "kill", "${boss}"], ["do", "summon guild boss", 1]])");
    step(8);
    EXPECT_TRUE(textOf("txt_left_time").starts_with("00:04:5"));
    EXPECT_EQ(textOf("Text2_1"), "消失时间：");
    EXPECT_TRUE(isOpen("Panel_bottom_progress"));
    server.run(R"([["do", "end battle", "guildBoss"]])");
    step(0.5);
    EXPECT_FALSE(isOpen("Panel_bottom_progress")) << "his deadline goes with him";
}

TEST_F(GuildRoads, AnOfficerSummonsTheBossForAPlainMember) {
    enterAsVeteran();
    // Rank 5 may not summon, and the test taps nothing after opening the panel. The boss that
    // stands there within 12 seconds was therefore called by somebody else in the guild.
    server.run(R"([["go", "m80201"], ["set", "player.rank", 5]])");
    open("Panel_family_play_boss");
    step(12);
    EXPECT_TRUE(isOpen("Panel_family_play_boss_cebianlan"));
    EXPECT_TRUE(server.state()["battles"]["guildBoss"]["ends"]);
}

TEST_F(GuildRoads, HelpersStandAroundTheBossAndAClosedBarStaysClosed) {
    enterAsVeteran();
    server.run(R"([["go", "m80201"], ["set", "family.called", 1], ["do", "gmfamilyboss", [1]]])");
    step(2);
    LayerManager::getPanelByName("Panel_bottom_progress")->widget.get("btn_close").click();
    const std::string boss = server.state()["sight"]["monsters"][server.state()["sight"]["monsters"].size()]["id"].str();
    // Each second the helpers hit the boss lightly, so news of him keeps coming. None of it may
    // reopen the bar that was closed by hand.
    for (int second = 0; second < 10; ++second) {
        server.run(R"([["for", "one in combat.helpers", [["assist", "${one.id}", "%s", 0.001]]]])", {boss});
        step(1);
    }
    EXPECT_FALSE(isOpen("Panel_bottom_progress"));
    // A set drops duplicates, so it is as large as the list of players only if no two of them
    // share a tile.
    std::set<std::pair<int, int>> places;
    const Value helpers = server.state()["players"]["m80201"];
    for (const Value& one : helpers.items()) places.insert({one["currentX"].i(), one["currentY"].i()});
    EXPECT_EQ(places.size(), helpers.size());
}

TEST_F(GuildRoads, TheBarGoesWithTheLastShieldWhoeverBreaksIt) {
    enterAsVeteran();
    server.run(R"([["go", "m80201"], ["set", "family.called", 1], ["do", "gmfamilyboss", [1]]])");
    step(2);
    ASSERT_TRUE(isOpen("Panel_bottom_progress"));
    // The player lets go of his target, so that the last shield falls to a helper's blow and not
    // to his own.
    MainRole::clearAimGhost();
    const Value boss = server.state()["sight"]["monsters"][server.state()["sight"]["monsters"].size()];
    // The Value refers to the game's own record, so these sets change the boss on the map. All
    // shields go to 0 and one is put back to 1, which leaves a single point for the helpers to
    // break.
    for (Key shield : Practice::kShields) boss.set(shield, 0);
    boss.set("curleiHp", 1);
    for (int second = 0; second < 10; ++second) {
        server.run(R"([["for", "one in combat.helpers", [["assist", "${one.id}", "%s", 0.001]]]])", {boss["id"]});
        step(1);
    }
    EXPECT_FALSE(isOpen("Panel_bottom_progress"));
}

TEST_F(GuildRoads, ABlessingsChestsFallOnTheLandAndCanAllBePickedUp) {
    enterAsVeteran();
    server.run(R"([["go", "m80201"], ["do", "gmfamilychests"]])");
    EXPECT_EQ(server.state()["drops"]["m80201"].size(), 34u);
    step(2);
    EXPECT_TRUE(says("txt_baoxiangnum", "/34"));
    // Read through the same attribute before and after, since the chests' worth is not fixed here:
    // the test asks just for a rise.
    const auto gift = [] { return net().getPlayerValue(Const::attr_family_gongxian).num(); };
    const double before = gift();
    server.run(R"([["pick", [{"for": "one in drops['m80201']", "is": "${one.id}"}]]])");
    step(1.5);
    EXPECT_GT(gift(), before);
    EXPECT_FALSE(isOpen("Panel_family_play_qifu_cebianlan"));
}

TEST_F(GuildRoads, TheBossLeavesPrizesButNoSingleCoin) {
    enterAsVeteran();
    server.run(R"([["go", "m80201"]])");
    // What falls is not the same every time, so eight bosses are killed to give an unwanted coin
    // the chance to show. The 24 drops asked for below are three for each boss on average.
    for (int boss = 0; boss < 8; ++boss)
        server.run(R"([["emit", "kill", {"id": "x", "templateId": "Mb80201102", "currentX": 40, "currentY": 40}]])");
    const Value drops = server.state()["drops"]["m80201"];
    EXPECT_GE(drops.size(), 24);
    for (const Value& one : drops.items()) EXPECT_NE(one["chrId"], "I3100002");
}

TEST_F(GuildRoads, FromDayThirtyTheBossTakesTheBonfiresPlace) {
    server.run(R"([["day", 30]])");
    enterAsVeteran();
    // Level 1 is far below the 6 that cell 4 asks for, yet cell 3 must open the boss. On earlier
    // days cell 3 leads to the bonfire and cell 4 to the boss.
    server.run(R"([["set", "family.lv", 1]])");
    goToTab(4);
    EXPECT_FALSE(shown("txt_huodong", 4));
    tap("Button_1", 3);
    waitFor("Panel_family_play_boss");
}

TEST_F(GuildRoads, TheContestCellLeadsToTheBattleForTheCity) {
    enterAsVeteran();
    goToTab(4);
    // In this tab cell 1 leads to the donation, 2 to the contest, 3 to the bonfire and 4 to the
    // boss; the tests rely on this order.
    tap("Button_1", 2);
    waitFor("Panel_activity_xyzb_base");
}

TEST_F(GuildRoads, TheGuildTasksPointAtTheDonationAndAtTheSkill) {
    enterAsVeteran();
    goToTab(1);
    for (auto [task, tab, arrow] : {std::tuple{"Tzs1003", 4, "familyguild1"}, {"Tzs1005", 6, "familyguild2"}}) {
        // The task is put straight into the client's list before the tab is tapped, because
        // showing the tab is what brings up the arrow.
        net().mTasks.set(std::string(task), Record{{"id", task}});
        tapTab(tab);
        step(0.5);
        EXPECT_TRUE(Node(LayerManager::callPanel("Panel_guide", "getArrowById", arrow)).shown()) << arrow;
    }
}

TEST_F(GuildRoads, ThePrivilegeGathersTheBestFodderAndFeedsForNothing) {
    enterAsVeteran();
    server.run(R"([["set", "perks.savesUntil", "${now + 600000}"], ["do", "save diamonds"]])");
    step();
    open("Panel_family_play_qifu_shenshou");
    EXPECT_TRUE(shown("txt_szmj"));
    EXPECT_FALSE(shown("txt_nums_0"));
    open("Panel_family_play_qifu_siliao");
    EXPECT_FALSE(shown("cbx"));
    double diamonds = net().getDiamond();
    play("btn_caiji");
    // The checkbox is hidden, but the request still carries the 1 of a paid gathering. That the
    // diamonds stay the same shows that the privilege pays for it.
    EXPECT_EQ(takeSent(C_889_IntIdMsg)["intValue"], 1);
    EXPECT_EQ(net().getDiamond(), diamonds);

    LayerManager::close("Panel_family_play_qifu_siliao");
    step();
    open("Panel_family_play_qifu_siliao");
    // The privilege ends while the panel is open. The checkbox has to come back without reopening,
    // and an unticked gathering is the ordinary one again, with 0.
    server.run(R"([["set", "perks.savesUntil", 0], ["do", "end buff", {"id": "${player.id}", "instance": "${combat.lastBuff.szmj1}"}]])");
    step();
    EXPECT_TRUE(shown("cbx")) << "it ends at midnight";
    play("btn_caiji");
    EXPECT_EQ(takeSent(C_889_IntIdMsg)["intValue"], 0);
    LayerManager::close("Panel_family_play_qifu_siliao");
    // The beast's panel has stayed open underneath since the start, so it too must have noticed
    // the end of the privilege.
    EXPECT_TRUE(shown("txt_nums_0"));
}
