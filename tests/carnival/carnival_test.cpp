// The premium treasure hunt and the treasure hunt's carnival.
#include "app/const/Const.h"
#include "app/manager/config/opensvr.h"
#include "app/myutil/items.h"
#include "app/panels/carnival/maze.h"
#include "app/ui/widgets/Com_listView.h"
#include "event_test.h"

using namespace Const;

namespace {

// Tests the pages of both treasure hunts in two ways. After enter a simulated server answers,
// whose state is read through server.state and changed with server.run; after enterUnserved the
// test answers the queries itself. walkTo reaches a page through the menus, openHunt and
// openCarnival show it directly. answerAgain first clears what was sent, so that the answer meets
// the query of the newly selected tab. The destructor drops the table of activities, because one
// test changes an entry in it that later tests would otherwise find.
class Carnival : public EventTest {
protected:
    ~Carnival() override { GameConfigManager::mGameOpenSvrSubActive.drop(); }

    void openHunt(const std::string& page) { show("Panel_jpxb_base", "Panel_jpxb_" + page); }
    void openCarnival(const std::string& page) { show("Panel_xbkh_base", "Panel_xbkh_" + page); }
    static Node cell(int number) { return Com_listView(shown("list").id()).getItemAtIndex(number + 1); }       // from 0
    static bool isLit(int number) { return cell(number).get("img_light").visible(); }
    // Numbers the ids from 1 in the order of the statuses: 0 is a tier not yet reached, 1 one that
    // can be claimed and 2 one that has been claimed.
    static Value entries(const std::string& prefix, std::initializer_list<int> statuses) {
        List list;
        for (int status : statuses) list.push({{"id", prefix + std::to_string(list.size() + 1)}, {"status", status}});
        return list;
    }
    // As a new selection of the tab does.
    void answerAgain(int tab, const Value& body) {
        sent.clear();
        press("list_type", tab);
        answerQuery(body);
    }
};

}  // namespace

TEST_F(Carnival, AStepInTheMazeGivesTheItemAndLightsTheNextCell) {
    enter();
    recharge(120);
    walkTo("极品寻宝", "迷宫宝藏");
    EXPECT_EQ(textOf("txt_num_1"), "2/2");
    EXPECT_TRUE(isLit(1) && isLit(6));
    EXPECT_FALSE(isLit(2));
    int before = held("I2500006");

    press(MyUtil::getItemIcon(cell(1).get("icon_bg")));
    EXPECT_EQ(held("I2500006"), before + 2);
    EXPECT_EQ(textOf("txt_num_1"), "1/2");
    EXPECT_TRUE(isLit(2));

    sent.clear();
    // With six cells to a row, 7 lies right below 1, which is taken. It is refused all the same,
    // since no path joins the two.
    press(cell(7).get("img_key"));
    EXPECT_EQ(told(), "请先点亮相邻的格子");
    EXPECT_EQ(claimed(), "");
    // The way leads down through 6 and 12, right to 13 and from there up to the key in 7.
    for (int number : {6, 12, 13}) press(MyUtil::getItemIcon(cell(number).get("icon_bg")));
    press(cell(7).get("img_key"));
    EXPECT_EQ(shown("Image_4").as<Image>().picture(), "img_jpxb_tong.png");
    EXPECT_EQ(textOf("txt_num_3"), "3");
}

TEST_F(Carnival, TheMazesTreasureNeedsItsKeysAndTheLastStepEndsTheDot) {
    enter();
    server.run(R"([["set", "activity.of.kf_jpmgbz.count", 8000], ["set", "activity.of.kf_jpmgbz.chrList", ["7", "10", "21", "23"]]])");
    openHunt("mgbz");
    // The treasure in 29 is lit because 23 above it is taken, but it stays where it is until the
    // key in 22 has been fetched as well.
    press(cell(29).get("icon_bg"));
    EXPECT_TRUE(isLit(29));
    press(cell(22).get("img_key"));
    EXPECT_EQ(ActiveManager::getActiveStatus("kf_jpmgbz"), Active_CanGet);

    int before = held("I4302028");
    press(cell(29).get("icon_bg"));
    EXPECT_EQ(held("I4302028"), before + 1);
    EXPECT_FALSE(isLit(29));
    EXPECT_EQ(ActiveManager::getActiveStatus("kf_jpmgbz"), Active_NotGet);

    server.run(R"([["emit", "midnight"]])");
    EXPECT_EQ(server.state()["activity"]["of"]["kf_jpmgbz"]["chrList"].size(), 0u) << "each day has a maze of its own";
}

TEST_F(Carnival, WhatThePlayerDoesReachesItsGoals) {
    enterGame();
    serve();
    server.run(R"~([["for", "n in range(1, 10)", [["emit", "kill", {"templateId": "Mb3260202"}]]],
                    ["set", "activity.of.kf_fbcc1", {"count": 0}]])~");
    // Later events show up in reels without fetching it again, so it refers to the server's own
    // data and is no snapshot.
    const Value reels = server.state()["activity"]["of"]["kf_jpbslb"];
    EXPECT_EQ(reels["counts"]["kfjpbslb_1"], 10);
    EXPECT_EQ(reels["count"], 1) << "a spin";
    server.run(R"([["emit", "recharge", {"goods": {"goodId": 1, "gold": 1000, "rmb": 10}}]])");
    EXPECT_EQ(reels["status"]["kfjpbslb_2"], 1) << "whichever goal comes next, the next reel turns";
    step(1.1);
    server.run(R"([["give", "I5290001,120"]])");
    step(1.1);
    EXPECT_EQ(server.state()["activity"]["of"]["kf_fbcc1"]["status"]["fbcc1_1"], 1);
    // The 120 given before and the one given here make 121. The piece that is thrown down and
    // picked up again must not add to that.
    for (const char* deed : {R"([["give", "_I5290001"]])", R"([["throw", "${items[id='I5290001', isBinded=0].realId}"]])"}) {
        server.run(deed);
        step(1.1);
    }
    server.run(R"([["pick", ["${fading[size(fading)].id}"]]])");
    step(1.1);
    EXPECT_EQ(server.state()["activity"]["of"]["kf_fbcc1"]["count"], 121) << "what was only laid down is not found again";

    server.run(R"([["set", "net_level", 230]])");
    net().sendPacketCallBack(C_1670_IdMsg, {{"strValue", "kf_hd001"}}, [](const Value&, int) {});
    step();
    EXPECT_EQ(server.state()["activity"]["of"]["kf_hd001"]["status"]["hd001_1"], 1);
    EXPECT_FALSE(server.state()["activity"]["of"]["kf_hd001"]["status"]["hd001_2"]);
    // This replaces the whole entry of kf_jpbslb, so the check below fetches it afresh instead of
    // reading reels.
    server.run(R"~([["day", 20], ["set", "player.openSvrTime", "${opened}"], ["set", "activity.of.kf_jpbslb", {"count": 0}],
                    ["emit", "recharge", {"goods": {"goodId": 1, "gold": 1000, "rmb": 10}}]])~");
    EXPECT_EQ(server.state()["activity"]["of"]["kf_jpbslb"]["count"], 0) << "it is over";
}

TEST_F(Carnival, TheMazeFollowsItsPathsAndCountsItsSteps) {
    enterGame();
    EXPECT_EQ(Maze(List{"3"}, 0).checkLight(9), Maze::Light::Lit);
    EXPECT_EQ(Maze(List{"9"}, 0).checkLight(3), Maze::Light::Lit);
    // 17 ends the third row of six and 18 begins the fourth, so numbers that follow each other
    // need not be neighbours.
    EXPECT_EQ(Maze(List{"17"}, 0).checkLight(18), Maze::Light::Dark);
    EXPECT_EQ(Maze({}, 60000).calSteps().earned, 27);
    // Five cells taken use up the two free steps and the three that 7000 earns, so nothing is left
    // of either.
    Maze::Steps steps = Maze(List{"1", "2", "6", "8", "9"}, 7000).calSteps();
    EXPECT_EQ(steps.earned, 3);
    EXPECT_EQ(steps.freeLeft, 0);
    EXPECT_EQ(steps.earnedLeft, 0);
}

TEST_F(Carnival, EachReelStopsOnItsSymbolAndThenOneFinalRewardIsTaken) {
    enter();
    recharge(10);
    walkTo("极品寻宝", "BOSS礼包");
    for (int reel = 1; reel <= 3; ++reel) {
        Value symbols = GameConfigManager::getOpenSvrSubActive("kf_jpbslb")[reel]["rewardPar"];
        auto heldOfAll = [&] { return held(symbols[1][1]) + held(symbols[2][1]) + held(symbols[3][1]); };
        int before = heldOfAll();
        tap("btn_start");
        // A second start while the reel rolls must not cost a spin: the server's symbols grow by
        // one in each round, and the item arrives only when the reel stops.
        press("btn_start");
        EXPECT_EQ(heldOfAll(), before);
        Player::until("the reel's stop", [&] { return heldOfAll() == before + reel; }, 12);
        ASSERT_EQ(server.state()["carnival"]["symbols"].size(), size_t(reel));
        // The server counts symbols from 0 and the nodes count from 1. The node of the symbol that
        // was won has to come to rest at 155.
        int won = server.state()["carnival"]["symbols"][reel].i() + 1;
        EXPECT_EQ(shown("panel_" + std::to_string(reel)).get("item_" + std::to_string(won)).y(), 155);
        EXPECT_EQ(textOf("txt_count"), std::to_string(3 - reel) + "/3");
        step(0.6);
    }
    press("btn_start");
    EXPECT_EQ(told(), "剩余次数不足");
    EXPECT_EQ(ActiveManager::getActiveStatus("kf_jpbslb"), Active_CanGet);
    for (int tier = 1; tier <= 3; ++tier) press(shown("list_reward", tier).get("btn_get"));
    EXPECT_TRUE(shown("img_get"));
    EXPECT_NE(ActiveManager::getActiveStatus("kf_jpbslb"), Active_CanGet);

    server.run(R"([["do", "gmmidnight"]])");
    step(2);
    for (int tab : {1, 2}) press("list_type", tab);
    EXPECT_EQ(textOf("txt_count"), "0/3") << "each day has three goals of its own";
    EXPECT_FALSE(shown("img_get"));
}

TEST_F(Carnival, AReelLeftWhileItRollsShowsItsSymbolAfterwards) {
    enter();
    recharge(10);
    openHunt("bosslb");
    press("btn_start");
    // Leaving the tab and coming back builds the reel again in mid-roll. It must then stand on the
    // symbol the server has already drawn, with that spin counted.
    press("list_type", 1);
    press("list_type", 2);
    int won = server.state()["carnival"]["symbols"][1].i() + 1;
    EXPECT_EQ(shown("panel_1").get("item_" + std::to_string(won)).y(), 155);
    EXPECT_EQ(textOf("txt_count"), "2/3");
}

TEST_F(Carnival, EachRechargeTabHasTheDotOfItsOwnGoals) {
    enter();
    openHunt("lxcz");
    EXPECT_TRUE(shown("tab_list", 2).get("img_red").visible());
    press("tab_list", 2);
    press(shown("list", 1).get("btn_get"));
    EXPECT_EQ(claimed(), "jplcdl_5");
    EXPECT_FALSE(shown("tab_list", 2).get("img_red").visible());
    EXPECT_TRUE(shown("tab_list", 1).get("img_red").visible());
}

TEST_F(Carnival, AnExchangeBooksThePriceOfWhatWasSent) {
    enterUnserved();
    openHunt("jfdh");
    answerQuery({{"count", 5100}});
    press(cell(0).get("btn_buy"));
    // The first exchange is still waiting, so this press sends nothing. The points then fall from
    // 5100 to 100, by the price of the first exchange alone.
    press(cell(2).get("btn_buy"));
    EXPECT_EQ(claimed(), "jpxfjf_1");
    EXPECT_EQ(claimed(), "");
    reply(0);
    EXPECT_EQ(textOf("txt_cost"), "100");
    EXPECT_FALSE(cell(0).get("btn_buy").touchable());
}

TEST_F(Carnival, AClaimedRechargeTierSinks) {
    enter();
    walkTo("寻宝狂欢", "累计充值");
    press(shown("list", 1).get("btn_get"));
    EXPECT_EQ(claimed(), "xbljcz_1");
    // The claimed tier has moved down to the fifth place, and the second tier has taken the first,
    // where the next press claims it.
    EXPECT_TRUE(shown("list", 5).get("img_get").visible());
    press(shown("list", 1).get("btn_get"));
    EXPECT_EQ(claimed(), "xbljcz_2");
}

// With talismans of one's own, too.
TEST_F(Carnival, EachHuntPaysBackWhatThePageCounts) {
    enter();
    walkTo("寻宝狂欢", "八折寻宝");
    const int saved = std::stoi(textOf("txt_num_value"));
    const double diamonds = net().getDiamond();
    // These pay for the ten hunts, so no diamonds are spent and the balance rises by the full 400
    // that the page counts.
    server.run(R"([["give", "I2204001,10"]])");
    press("btn_get");
    press("btn_10");
    for (int windows = 0; windows < 2; ++windows) press("btn_close");
    walkTo("寻宝狂欢", "八折寻宝");
    EXPECT_EQ(std::stoi(textOf("txt_num_value")) - saved, 400);
    EXPECT_EQ(net().getDiamond() - diamonds, 400);
}

TEST_F(Carnival, EachHuntTierFillsAFifthOfTheBar) {
    enterUnserved();
    openCarnival("xbdb");
    // Within a fifth the bar grows evenly: 35 hunts are half way through the third, 40 + 10
    // percent, and 150 half way through the last, 80 + 10. More hunts than the last tier asks for
    // leave it at 100.
    for (auto [hunts, percent] : {std::pair{0, 0}, {10, 20}, {35, 50}, {150, 90}, {300, 100}}) {
        answerAgain(3, {{"count", hunts}});
        EXPECT_NEAR(shown("panel_load").as<ProgressBar>().percent(), percent, 0.01) << hunts;
    }
    EXPECT_EQ(textOf("txt_count"), "200");
}

// A tier that asks for 0 hunts leaves no span to divide by, so it has to count as full and not as
// 0 of 0.
TEST_F(Carnival, AFirstTierOfNoHuntsIsReached) {
    enterUnserved();
    GameConfigManager::getOpenSvrSubActive("kf_xbxbdb")[1]["completeConditionPar"].set(1, 0);
    openCarnival("xbdb");
    answerQuery({{"count", 0}});
    EXPECT_NEAR(shown("panel_load").as<ProgressBar>().percent(), 20, 0.01);
}

TEST_F(Carnival, TheHuntButtonClaimsTheLowestTierOrSaysWhyNot) {
    enterUnserved();
    openCarnival("xbdb");
    press("领取奖励");
    EXPECT_EQ(told(), "累计寻宝次数不足");
    // The sixth entry could be claimed but lies beyond the five tiers, so it does not count. In
    // the next answer the third tier is ready, yet the second is not, and nothing is claimed out
    // of turn.
    answerAgain(3, {{"list", entries("xbxbdb_", {2, 2, 2, 2, 2, 1})}});
    press("领取奖励");
    EXPECT_EQ(told(), "奖励已全部领取");
    answerAgain(3, {{"list", entries("xbxbdb_", {2, 0, 1, 0, 0})}});
    press("领取奖励");
    EXPECT_EQ(claimed(), "");
    answerAgain(3, {{"list", entries("xbxbdb_", {2, 1, 1, 0, 0})}});
    press("领取奖励");
    EXPECT_EQ(claimed(), "xbxbdb_2");
}

// The places ask for 50000, 20000 and 10000. With 9999 none is within reach and the rows tell no
// sums. With 20000 the second row tells what its holder has spent, the first still tells just its
// threshold, and the vacant third tells what it takes to enter.
TEST_F(Carnival, TheRankingTellsSpendingOnlyOfPlacesWithinReach) {
    enterUnserved();
    openCarnival("xfph");
    List places{Record{{"str", "<b>甲"}, {"count", 70000}}, Record{{"str", "乙"}, {"count", 30000}}, Record{{"str", ""}}};
    answerQuery({{"count", 9999}, {"list", places}});
    EXPECT_EQ(textIn(shown("list", 1), "txt_low"), "<b>甲");
    EXPECT_FALSE(shown("list", 1).get("txt_cost").visible());
    EXPECT_TRUE(says("txt_tips", "50000、20000、10000钻石"));

    answerAgain(4, {{"count", 20000}, {"list", places}});
    EXPECT_EQ(textIn(shown("list", 1), "txt_cost"), "消费50000钻石入榜");
    EXPECT_EQ(textIn(shown("list", 2), "txt_cost"), "已消费30000钻石");
    EXPECT_EQ(textIn(shown("list", 3), "txt_name"), "(虚位以待)");
    EXPECT_EQ(textIn(shown("list", 3), "txt_cost"), "消费10000钻石入榜");
}

TEST_F(Carnival, ADayWithoutARechargeBreaksTheRow) {
    enter();
    auto daysOf = [this] {
        const Value events = server.state()["activity"]["of"];
        return std::pair(events["kf_hdlxcz"]["count"].i(), events["kf_jplcdl"]["counts"]["jplcdl_9"].i());
    };
    server.run(R"([["emit", "midnight"]])");
    EXPECT_EQ(daysOf(), std::pair(3, 5)) << "yesterday's recharge may go on today";
    // Puts the last recharge two days back before midnight comes, so a whole day has gone by
    // without one and both counters fall to 0.
    server.run(
        R"([["set", "activity.of.kf_hdlxcz.last", "${day - 2}"], ["set", "activity.of.kf_jplcdl.last.jplcdl_9", "${day - 2}"], ["emit", "midnight"]])");
    EXPECT_EQ(daysOf(), std::pair(0, 0));
}
