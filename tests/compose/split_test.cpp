/*
 * Checks the bag's tab for splitting pieces: which ones are listed, which one is chosen before and
 * after an answer, what price and daily count each class shows, and what a split yields. Most of
 * it is driven by hand: a test fills the bag, opens tab 5, taps, and answers the request itself.
 * The tests with the veteran leave the answers to his server. Some tests edit the equipment table,
 * which all of them share, so it is loaded anew after each test.
 */
#include "app/const/Const.h"
#include "app/server_days.h"
#include "engine/input.h"
#include "with_items.h"

class SplitTest : public WithItems {
protected:
    // Tests write deConsumDay and deConsum into the shared table. Without loading it again those
    // values would reach the tests that follow.
    void TearDown() override { GameConfigManager::equipConfigs.load(); }
};

// Of six pieces four are listed: slot 4 yields nothing and slot 5 may be split only from tomorrow
// on, so the fifth row stays empty. Slots 0 and 1 hold the same kind, which is why the request
// must carry the id "r1" and not just the kind.
TEST_F(SplitTest, TheChosenPieceIsSplitAndNoOtherOfItsKind) {
    enter();
    put(0, "E3012005");
    put(1, "E3012005", 1, true);
    put(2, "E3012003");
    put(3, "SQ3000001");
    put(4, "E3012001");                            // yields nothing
    put(5, "E3013004");
    GameConfigManager::getItemInfo("E3013004").set("deConsumDay", game::getSvrOpenDay() + 1);
    open("Panel_bag", 5);
    EXPECT_EQ(textIn(shown("list_fenjie", 1), "txt_name"), "风之圣剑");
    EXPECT_EQ(textIn(shown("list_fenjie", 2), "txt_name"), "混沌·三阶");
    EXPECT_FALSE(shown("list_fenjie", 5).get("txt_name").shown());

    tap("item_icon", 4);
    tap("btn_fenjie");
    EXPECT_SENT(C_1278_Int2StrMsg, {{"intValue", 1}, {"intValue2", 1}, {"strValue", "r1"}});
    reply(0);
    tap("btn_fenjie");
    EXPECT_EQ(takeSent(C_1278_Int2StrMsg)["strValue"], "r3") << "the first is chosen again";

    tap("item_icon", 3);
    // r3 is still being split when r0 is chosen. Its answer comes afterwards and the rows move up,
    // yet the choice must stay with r0 and neither return to the first row nor keep to the old row
    // number.
    net().getBagItemInfo().remove(3);
    reply(0);
    step(kSettles);
    tap("btn_fenjie");
    EXPECT_EQ(takeSent(C_1278_Int2StrMsg)["strValue"], "r0") << "the one that was chosen before a late answer";

    tap("img_qiling");
    tap("btn_fenjie");
    EXPECT_EQ(told(), "请放入物品");
}

// The answer and the removal are separate messages. Between them the old piece is still in the
// bag, and the next is chosen only when the removal has come.
TEST_F(SplitTest, TheNextIsChosenOnceThePieceLeavesTheBagThoughThatIsAfterTheAnswer) {
    enter();
    put(0, "E3012003");
    put(1, "E3012005");
    open("Panel_bag", 5);
    tap("btn_fenjie");
    EXPECT_EQ(takeSent(C_1278_Int2StrMsg)["strValue"], "r0");
    reply(0);
    step(kSettles);
    push(S_308_ItemChangeResp, {{"removeList", List{Record{{"intValue", 1}, {"intValue2", 0}}}}});
    // A quick second tap on the same point arrives just as the choice has moved on. It is
    // swallowed, so r1 is not split by mistake; the following tap counts again.
    Input::tap(Input::lastTap().point);            // meant for the piece before
    EXPECT_NOT_SENT(C_1278_Int2StrMsg);
    tap("btn_fenjie");
    EXPECT_EQ(takeSent(C_1278_Int2StrMsg)["strValue"], "r1");
}

TEST_F(SplitTest, ClassesTellTheirPriceAndWhatIsLeft) {
    enter();
    put(0, "FS3000002");
    GameConfigManager::getItemInfo("FS3000002").set("deConsum", 7);
    open("Panel_bag", 5);
    EXPECT_FALSE(shown("txt_left_count"));
    tap("img_feisheng");
    EXPECT_EQ(shown("txt_cost").as<RichText>().plain(), "消耗仙力：200仙力");
    tap("img_rongyu");
    EXPECT_EQ(textIn(shown("txt_left_count"), "text"), "5次");
    // The parts are separated by semicolons and one of them is empty. The reader has to pass over
    // it to reach "10,0", which brings the count from 5 to 0.
    net().setPlayerValue(Const::attr_huishou_nums, "3,2;;10,0");
    net().dispatchEvent(EVENT_ATTRIBUTE_CHANGE, {{"msg", Record{{Const::attr_huishou_nums, Record{}}}}});
    EXPECT_EQ(textIn(shown("txt_left_count"), "text"), "0次");
}

TEST_F(SplitTest, TheTabOfAClosedSystemLeavesNoGap) {
    enter();
    Value system = FunManager::getOpenByDataId("so_1039_b");
    system.set("par", List{999});
    system.set("isOpen", false);
    open("Panel_bag", 5);
    EXPECT_FALSE(shown("img_feisheng"));
    // With the closed tab gone its neighbours stand side by side: one width plus the usual 5
    // between them.
    EXPECT_EQ(shown("img_yuanshen").x() - shown("img_tumo").x(), shown("img_tumo").width() + 5);
}

TEST_F(SplitTest, EachDayAllowsAFewPiecesOfRebirthAndHonour) {
    enterAsVeteran();
    struct { const char *tab, *piece; int allowance; } cases[]{{"img_zhuansheng", "ZS3001002", 10}, {"img_rongyu", "RY3000006", 5}};
    open("Panel_bag", 5);
    for (const auto& [tab, piece, allowance] : cases) {
        SCOPED_TRACE(tab);
        // One piece more than the day allows, so that a piece is left when the count reaches 0.
        // Otherwise the last press would prove nothing, as the bag would be empty anyway.
        server.run(R"([["give", "%s,%d"]])", {piece, allowance + 1});
        tap(tab);
        EXPECT_EQ(textIn(shown("txt_left_count"), "text"), std::to_string(allowance) + "次");
        for (int time = 0; time < allowance; ++time) press("btn_fenjie");
        EXPECT_EQ(textIn(shown("txt_left_count"), "text"), "0次");
        const int left = held(piece);
        press("btn_fenjie");
        EXPECT_EQ(held(piece), left);
    }
}

// No row is tapped here: the first piece is chosen as soon as the tab opens, and after the split
// another one has taken its row.
TEST_F(SplitTest, TheVeteranGetsTheYield) {
    enterAsVeteran();
    tap("btn_bag");
    tap("img_tab_fenjie");
    int stones = held("I5290008");
    press("btn_fenjie");
    EXPECT_EQ(held("I5290008"), stones + 10);
    EXPECT_NE(textIn(shown("list_fenjie", 1), "txt_name"), "火之圣杖");
}
