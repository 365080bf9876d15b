/*
 * Opens the money tree from the top button, alone and through its groves, and checks what a shake
 * costs and gives, which grove lets the player in, and what a failed ranking request does.
 */
#include "client_test.h"
#include "practice/ways.h"

using MoneyTreeTest = ClientTest;

TEST_F(MoneyTreeTest, ShakingCostsDiamondsAndAnEntranceClosesTheWindow) {
    enterAsVeteran();
    Player::tapTopButton("摇钱树");
    const double diamonds = net().getDiamond(), money = net().getPlayerValue(Const::attr_money).num();
    press("btn_yao2");
    EXPECT_GT(net().getPlayerValue(Const::attr_money).num(), money + 5'000'000) << "the mall gives as much for 1000 diamonds";
    EXPECT_EQ(net().getDiamond(), diamonds - 1000);
    // Three labels are joined into one comparison: the name, the 1000 spent, and the line with
    // today's total.
    EXPECT_EQ(textOf("txt_playername2") + textOf("txt_playercost2") + textOf("txt_costnum"), "凌霄1000今日已消耗：1000钻石");
    tap("btn_into_2");
    step(2);
    EXPECT_EQ(net().mCurMapId, "m80702");
    EXPECT_FALSE(isOpen("Panel_getmoney_base"));
}

TEST_F(MoneyTreeTest, EachGroveAsksForItsPlaceInTheRanking) {
    enterAsVeteran();
    server.hurry(false);
    for (auto [shakes, open] : {std::pair{0, "m80703"}, {100, "m80701"}}) {
        server.run(R"([["set", "moneyTree.shakes", %d]])", {shakes});
        for (const char* grove : {"m80701", "m80702", "m80703"}) {
            net().enterMap(grove);
            step(1);
            // No shakes lead to m80703 and 100 to m80701; the other groves leave the player
            // outside. The return to m10101 keeps one try from passing for the next.
            EXPECT_EQ(net().mCurMapId == grove, std::string(grove) == open) << grove << " after " << shakes;
            server.run(R"([["go", "m10101"]])");
            step(1);
        }
    }
}

TEST_F(MoneyTreeTest, AloneItHasAFrameAndClosesWithoutARanking) {
    enterGame({{"lv", 200}, {"gold", 999}, {"giveGold", 0}});
    open("Panel_yaoqianshu");
    EXPECT_TRUE(shown("btn_close"));
    // With 999 gold the first price is within reach and green, the second is not and red.
    EXPECT_EQ(shown("txt_cost1").color().text() + shown("txt_cost2").color().text(), "#00FF00#FF0000");
    EXPECT_SENT(C_261_NULL, {});
    reply(-1);
    step(1);
    EXPECT_FALSE(isOpen("Panel_yaoqianshu"));
}
