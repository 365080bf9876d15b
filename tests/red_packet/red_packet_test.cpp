// The red-packet window: its feeds, recycling, and the day's boss.
#include "app/manager/config/monsters.h"
#include "app/manager/red_dots/checks.h"
#include "cross_test.h"
#include "engine/input.h"

namespace {

using namespace Const;

constexpr char kWindow[] = "Panel_hongbaofuli_base";

class RedPacket : public CrossTest {
protected:
    // The time left is given in milliseconds: 1e8 is nearly 28 hours and outlasts a test, while
    // 3000 runs out within step(4).
    void enterWithPeriods(double ms = 1e8) {
        enterGame();
        net().setPlayerValue(attr_recycleEndTime, ms);
        net().setPlayerValue(attr_recycleTZEndTime, ms);
    }
    // Rows move when a piece is handed in, so a row is found by its name and not by its position.
    // The search ends at the first position without a text, and a name that is not listed gives an
    // empty node.
    static Node rowOf(const char* name) {
        for (int position = 1; Node text = shown("txt_name", position); ++position)
            if (text.as<Text>().text() == name) return text.parent().parent();
        return {};
    }
};

TEST_F(RedPacket, APieceIsRecycledLoggedAndSummonsTheBoss) {
    enterAsVeteran();
    // The practice state has to agree with itself: a logged piece must also be counted as gone.
    for (const Value& entry : server.state()["red_packet"]["log"].items())
        EXPECT_GT(net().recycleInfo[entry["id"]]["count"].i(), 0) << entry["id"].str() << " is logged, yet none is gone";
    press("btn_hongbao");
    step(0.5);
    ASSERT_TRUE(shown("item_list"));               // it opens where something can be handed in
    EXPECT_TRUE(hasDot("img_tab_1"));
    // The name is kept because the row leaves the first position once its piece is recycled.
    const std::string piece = textOf("txt_name", 1);
    const int held = net().getItemCountById({}, "E3005016");
    press("btn", 1);
    EXPECT_EQ(net().getItemCountById({}, "E3005016"), held - 1);
    EXPECT_NE(textOf("txt_name", 1), piece);
    EXPECT_EQ(textIn(rowOf(piece.c_str()), "txt_1_0"), "已\n回收");
    EXPECT_EQ(textIn(rowOf(piece.c_str()), "txt_num"), "199");
    EXPECT_FALSE(rowOf(piece.c_str()).get("btn").touchable());

    press("tab_5");
    EXPECT_NE(textOf("txt_line", 1).find(piece), std::string::npos);
    press("tab_1");
    // Amounts are in hundredths of a yuan: 10 is one jiao, just as 2500 reads as 25元 in a later
    // test.
    EXPECT_EQ(server.state()["red_packet"]["total"], 10);
    EXPECT_TRUE(shown("left_list", 1));

    press("tab_6");
    press("btn_active");
    // The boss is read after the button was pressed, so the test follows whichever one was
    // summoned.
    const std::string boss = GameConfigManager::getMonster(net().mHongBaoBoss)["name"].str();
    EXPECT_NE(textOf("txt_level_title").find(boss), std::string::npos);
    EXPECT_FALSE(shown("btn_active"));
    server.run(R"([["set", "attr_hongbao_value", -1]])");
    step();
    // The countdown moves on, so only its length is compared.
    EXPECT_EQ(textOf("txt_value").size(), std::string("00:00:00").size());
    EXPECT_EQ(textOf("text"), "激战BOSS");
    server.run(R"([["set", "attr_hongbao_value", 0]])");
    press("btn_go_boss");
    const std::string met = textIn(shown("lay_bosses"), "txt_name");
    EXPECT_EQ(met, boss) << "the hall shows where it lives";
}

TEST_F(RedPacket, WhatIsLeftShowsAsAtLeastTenWhileThereAreSoMany) {
    enterWithPeriods();
    open(kWindow, {{"tab", 2}});
    EXPECT_EQ(textOf("txt_price", 1), "1角");
    // With 195 gone, 200 - 195 would be 5, yet 10 is shown. With 9995 gone the true rest of 4
    // appears, which fits a stock of 9999.
    for (auto [used, left] : {std::pair{0, "200"}, {195, "10"}, {9995, "4"}}) {
        tell(S_2023_IntStr2Msg, {{"strValue", "re1"}, {"intValue", used}});
        EXPECT_EQ(textOf("txt_num", 1), left);
    }
}

TEST_F(RedPacket, NamesStayTextAndUnknownRowsAreLeftOut) {
    enterGame();
    net().setPlayerValue(Const::attr_recycleEndTime, 0);
    open(kWindow);
    EXPECT_FALSE(shown("tab_2"));
    const char* hostile = "yy_s9.<a href='event:x'>坏</a>";
    ASSERT_TRUE(takeSent(C_2024_NULL));
    // Each feed gets one row with an unknown id and one good row. Only the good one may appear, so
    // position 2 stays empty, and the link inside the name must not become markup.
    reply(0, {{"intValue", 12345678},
              {"records", List{Record{{"monsterId", "Mb0"}, {"itemId", "E3000016"}},
                               Record{{"monsterId", "Mb3020301"}, {"itemId", "E3000016"}, {"name", hostile}}}},
              {"logs", List{Record{{"id", "re0"}}, Record{{"id", "re467"}, {"gold", 2500}, {"name", hostile}}}}});
    step();
    // The four texts read 12, 3, 7 and 0: the leading place takes two digits of 12345678, and the
    // last one shows 0 instead of 8.
    EXPECT_EQ(textOf("txt_num7") + textOf("txt_num6") + textOf("txt_num2") + textOf("txt_num1"), "12370");
    for (const char* feed : {"left_list", "right_list"}) {
        EXPECT_EQ(markupOf(shown(feed, 1), "txt_line").find("<a "), std::string::npos);
        EXPECT_FALSE(shown(feed, 2));
    }
    EXPECT_NE(markupOf(shown("right_list", 1), "txt_line").find("25元"), std::string::npos);
}

TEST_F(RedPacket, AMergedServerHasItsOwnRowsWhichCostAnItem) {
    enterWithPeriods();
    // Set before the window opens, since the rows and the hidden tabs depend on it.
    net().serverMergerTime = 1;
    open(kWindow, {{"tab", 2}});
    EXPECT_FALSE(shown("img_tab_1"));
    EXPECT_FALSE(shown("Image_txt"));
    EXPECT_EQ(textOf("txt_price", 1), "2元");
    EXPECT_EQ(textOf("txt_desc_2"), "当前拥有：活动纪念章*0");

    press("tab_3");
    press("img_tab_4");
    EXPECT_EQ(textOf("num3", 4), "剩余3套");
    EXPECT_FALSE(shown("btn", 4).touchable());
    press("txt_name", 4);
    EXPECT_EQ(textOf("txt_piece", 12), "生肖·猪·一阶*1");
    press("txt_piece", 1);
    EXPECT_FALSE(shown("lay_tips"));
}

// The 3000 ms run out while tab_5 is in front, so the closing cannot depend on the recycling tab
// being the one that is drawn.
TEST_F(RedPacket, APeriodThatEndsClosesTheWindowFromBehindAnotherTab) {
    enterWithPeriods(3000);
    open(kWindow, {{"tab", 2}});
    press("tab_5");
    step(4);
    EXPECT_FALSE(isOpen(kWindow));
}

TEST_F(RedPacket, ASetIsHandedInOnceAndAPermanentPieceAgainAndAgain) {
    enterAsVeteran();
    // The placeholder takes the pieces of the set from the row re57, so they need not be listed
    // here. The permanent piece is given twice because it is handed in twice.
    server.run(R"([["give", "${GameRecycle.re57.equipId}"], ["give", "_E3012005"], ["give", "_E3012005"]])");
    step(0.5);
    show(kWindow, {{"tab", 3}});
    press("btn", 1);
    EXPECT_EQ(textOf("num3", 1), "剩余49套");
    EXPECT_TRUE(shown("num4"));

    press("tab_4");
    for (const char* left : {"99998", "99997"}) {
        press("btn", 1);
        press("btn_ok");                           // he wears none of its kind
        EXPECT_EQ(textOf("txt_num", 1), left);
    }
    // The permanent row is not marked as done for this player, which is what lets the second piece
    // follow the first.
    EXPECT_FALSE(net().recycleSelfInfo["re82"]);
}

TEST_F(RedPacket, ADoubleTapHandsInOnePiece) {
    enterAsVeteran();
    server.run(R"([["give", "_E3001016"], ["give", "_E3002016"]])");
    step(0.5);
    show(kWindow, {{"tab", 2}});
    // The point is taken once, and both taps go there, as a finger would, whatever row has moved
    // under it.
    const Vec2 button = shown("btn", 1).worldBox().centre();
    Input::tap(button);
    step(0.15);
    EXPECT_TRUE(takeSent(C_2022_IdMsg));
    // Were the button not touchable, the second tap would send nothing for a trivial reason and
    // the last check would be empty.
    ASSERT_TRUE(shown("btn", 1).touchable()) << "the next piece has come there";
    Input::tap(button);
    EXPECT_NOT_SENT(C_2022_IdMsg);
}

TEST_F(RedPacket, ABetterPieceThanIsWornIsNotHandedInUnasked) {
    enterGame();
    serve();
    server.run(R"([["give", "E3000020"]])");
    step(0.5);
    net().setPlayerValue(attr_recycleEndTime, 1e8);
    open(kWindow, {{"tab", 2}});
    press("img_tab_3");
    press("btn", 1);
    // The first press only asks. The piece is still in the bag and leaves it with btn_ok.
    EXPECT_EQ(net().getItemCountById({}, "E3000020"), 1);
    press("btn_ok");
    EXPECT_EQ(net().getItemCountById({}, "E3000020"), 0);
}

}  // namespace
