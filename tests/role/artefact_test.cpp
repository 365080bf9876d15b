/*
 * Checks the artefact tab of the role window and the prize wheel, mostly against a server that
 * answers by itself. The fixture brings the player and the server into a known state before a
 * window opens, because the window shows what it finds then. Where the moment of a reply matters,
 * the server is silenced and the test sends the reply itself. The wheel tests follow one cycle of
 * eight draws, from the free first one to the message that ends it, and close the window at
 * awkward moments in between.
 */
#include "app/UserConfig.h"
#include "app/ui/widgets/Com_listView.h"
#include "engine/input.h"
#include "own_bag.h"
#include "role/role_test.h"

using namespace Const;

class ArtefactTest : public RoleTest {
protected:
    // The first artefact is reset in the client's store as well as on the server, so the window
    // cannot show it as active from what the client already holds.
    void enterWithoutArtefacts() {
        enter(R"([["set", "player.shenqiJH", "0,0,0,0,0"], ["set", "player.shenqiLV", "0,0,0,0,0"]])");
        net().setShenQiActiveByIndex(1, 0);
        net().setShenQiLevelByIndex(1, 0);
    }

    // Starts inside a running cycle. The list names the draws already made, and its length decides
    // the price: one draw makes the next cost 300, two 350, three 400.
    void openWheelAfter(const char* drawn) {
        enter(R"([["set", "attr_shenqi_state", 1]])");
        arrange(R"([["set", "role.drawn", %s]])", {drawn});
        show("Panel_shenqi_zhuanpan");
    }

    // A prize that was won turns grey, so the sum over the eight places is the number of draws
    // shown as done.
    static int greyPrizes() {
        int grey = 0;
        for (int place = 1; place <= 8; ++place) grey += MyUtil::getItemIcon(shown("node_" + std::to_string(place))).gray();
        return grey;
    }
};

TEST_F(ArtefactTest, TheFirstArtefactOpensTheOthersAndRises) {
    enterWithoutArtefacts();
    show("Panel_role", "8_2");
    EXPECT_EQ(told(), "激活东皇");
    tap("btn_2");
    EXPECT_EQ(told(), "请先激活东皇装备");
    press("btn_active");
    int shards = held("I5300001");
    press("btn_up");
    EXPECT_EQ(textOf("txt_artefact"), "东皇 初窥期");
    EXPECT_EQ(held("I5300001"), shards - 30);
    press("btn_2");
    EXPECT_EQ(textOf("txt_price"), "免费");
    // Level 420 lies below the 450 that the third artefact needs, so the refusal is certain
    // whatever the veteran's own level is.
    arrange(R"([["set", "net_level", 420]])");
    tap("btn_3");
    EXPECT_EQ(told(), "450级开启");
}

TEST_F(ArtefactTest, ALevelThatComesAfterClosingIsKept) {
    enter();
    openTab(8);
    // From here the server does not answer, so the reply can be held back until the window is
    // gone.
    silence();
    tap("btn_up");
    EXPECT_SENT(C_350_IntIdMsg, {{"intValue", 16}});
    shut("Panel_role");
    reply(0, {{"intValue", 16}, {"intValue2", 7}});
    EXPECT_EQ(net().getShenQiLevelByIndex(1), 7);
}

TEST_F(ArtefactTest, PiecesAreWornByPickingOrAllAtOnce) {
    enter();
    // For slot 1 the bag holds 20, 30 and 26. The 30 is too high to be worn, so 26 leads; for slot
    // 2 it is 22 before 15.
    fillBagWith(server, "E3000026;E3001020;E3001030;E3001026;E3002022;E3002015");
    openTab(8);
    EXPECT_EQ(textIn("lay_tier_now", "txt_count"), "(7/12)");
    press("slot_1");
    Com_listView pieces(shown("list_equip").id());
    EXPECT_EQ(pieces.getData().size(), 10u);
    EXPECT_EQ(pieces.getData()[1]["id"], "E3001026");          // the highest that may be worn
    // Confirming without a choice leaves the window open and wears nothing.
    press("btn_ok");
    EXPECT_TRUE(isOpen("Panel_shenqi_wear"));
    pieces.getItemAtIndex(1).click();
    press("btn_ok");
    EXPECT_EQ(textIn("lay_tier_now", "txt_count"), "(8/12)");
    press("btn_wear_all");
    EXPECT_EQ(levelWornAt(16, 0), 26);
    EXPECT_EQ(levelWornAt(16, 1), 26);
    EXPECT_EQ(levelWornAt(16, 2), 22);
}

TEST_F(ArtefactTest, TheUpperTierIsTheHighestCompleteOne) {
    enter();
    openTab(8);
    // Eleven pieces of 30 do not complete that tier, so 26 stays on top and 11 of 12 are counted
    // below. The twelfth moves 30 up, and the count for the next tier starts at 0.
    struct { int pieces, level; const char *upper, *lowerCount; } cases[]{{11, 30, "东皇全身26阶", "(11/12)"}, {12, 30, "东皇全身30阶", "(0/12)"}};
    for (const auto& [pieces, level, upper, lowerCount] : cases) {
        std::vector<std::string> ids;
        for (int slot = 0; slot < pieces; ++slot) ids.push_back(formatText("E30%02d0%d", {slot, level}));
        wear(16, 0, ids);
        tap("btn_1");
        EXPECT_EQ(textIn("lay_tier_now", "txt_tier"), upper);
        EXPECT_EQ(textIn("lay_tier_next", "txt_count"), lowerCount);
    }
}

TEST_F(ArtefactTest, TheWheelStartsFromRecyclingAndHandsOutItsPrizeWhenItStops) {
    enter(R"([["set", "attr_shenqi_value", 1500]])");
    show("Panel_bag_recycle");
    press("btn_zp");
    step(0.5);
    EXPECT_EQ(textOf("txt_cost"), "免费");
    int shards = held("I5300001");
    press("btn_start");
    tap("btn_start");
    EXPECT_EQ(told(), "转盘停后再次抽奖！");
    // The prize is already decided, but the shards may not rise before the wheel has stopped.
    EXPECT_EQ(held("I5300001"), shards);
    step(5);
    EXPECT_GT(held("I5300001"), shards);
    EXPECT_EQ(greyPrizes(), 1);
    EXPECT_EQ(textOf("txt_cost"), "300钻石");
}

// Each draw is dearer than the last, the eighth costs 2950 diamonds.
TEST_F(ArtefactTest, NoDrawIsPaidForBeforeItsPriceShows) {
    openWheelAfter("[1]");
    press("btn_start");
    // The paid draw itself is forgotten here, so any further request must come from the taps that
    // follow.
    sent.clear();
    const Vec2 button = shown("btn_start").worldBox().centre();
    Player::until("the wheel stops under an impatient finger", [button] {
        Input::tap(button);
        return textOf("txt_cost") == "350钻石";
    });
    // Even the tap right after the new price has appeared must not pay for a draw.
    Input::tap(button);
    EXPECT_NOT_SENT(C_3033_NULl);

    shut("Panel_shenqi_zhuanpan");
    silence();
    open("Panel_shenqi_zhuanpan");
    EXPECT_SENT(C_3032_NULl, {});
    // Without an answer to the request the window knows no price, so a tap may not start a draw.
    tap("btn_start");
    EXPECT_NOT_SENT(C_3033_NULl);
    push(S_3032_YuanShenBox, {{"count", 3}});
    EXPECT_EQ(textOf("txt_cost"), "400钻石");
}

TEST_F(ArtefactTest, APrizeArrivesThoughTheWheelClosedBeforeTheReply) {
    openWheelAfter("[1, 2, 3]");
    EXPECT_EQ(greyPrizes(), 3);
    int shards = held("I5300001");
    // A direct click lets no time pass, so the window is shut before the reply comes.
    shown("btn_start").click();
    shut("Panel_shenqi_zhuanpan");
    EXPECT_GT(held("I5300001"), shards);
    // With four of eight drawn, closing must leave the cycle running.
    EXPECT_EQ(playerValue(attr_shenqi_state), 1);
}

TEST_F(ArtefactTest, LeavingTheWheelEndsItsCycleOnlyAfterTheLastDraw) {
    openWheelAfter("[1, 2, 3, 4, 5, 6, 7]");
    shut("Panel_shenqi_zhuanpan");
    EXPECT_NOT_SENT(C_3031_IntIdMsg);
    show("Panel_shenqi_zhuanpan");
    // Switches the animation off, so the eighth draw is finished by the time the window is shut.
    tap("check_ani");
    press("btn_start");
    shut("Panel_shenqi_zhuanpan");
    EXPECT_SENT(C_3031_IntIdMsg, {{"intValue", 0}});
}

TEST_F(ArtefactTest, AfterTheLastDrawTheCycleIsEndedOnce) {
    openWheelAfter("[1, 2, 3, 4, 5, 6, 7]");
    tap("check_ani");
    EXPECT_EQ(UserConfig::getConf("SQZhuanPanPlay"), 1);
    press("btn_start");
    tap("btn_start");
    EXPECT_EQ(told(), "已抽取全部奖励");
    silence();
    press("btn_end");
    confirm();
    step(0.5);
    EXPECT_SENT(C_3031_IntIdMsg, {{"intValue", 0}});
    // The check above has taken the first message, so this one finds only a second.
    EXPECT_NOT_SENT(C_3031_IntIdMsg);
}
