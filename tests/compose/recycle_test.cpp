/*
 * Checks the bag's recycling panel: which pieces get chosen, which ids go to the server, how the
 * list closes up afterwards, and how the artefact gauge, its wheel and the automatic levels react.
 * Several tests fill the worn places and the bag through one helper and open the panel only then.
 * Another helper taps the button, reads the request and refuses it, so a test can ask again and
 * again about the same bag. The last test lets the veteran's server answer and compares the money.
 */
#include <set>

#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/ui/widgets/Com_item.h"
#include "with_items.h"

class RecycleTest : public WithItems {
protected:
    // The calls with a fifth argument fill the worn places, the short ones the bag. A bag slot's
    // number returns in the id that is sent, slot 3 as "r3", while the cells of list_bag count
    // from 1, so cell 3 is slot 2.
    void enterWithPieces() {
        enter({{"lv", 300}});
        put(0, "E3000030", 1, true, 0);
        put(1, "E3001004", 1, true, 0);
        put(12, "E3012005", 1, true, 0);
        put(0, "E3000003");
        put(1, "E3001005");                        // better than what is worn
        put(2, "E3000020");                        // the first artefact may want it
        put(3, "E3012003");
        put(4, "I2600001");
        put(5, "E3000016");
    }

    // Returns the sent ids joined in text order, since the set sorts them and drops duplicates.
    // The answer -1 refuses the request, which keeps the pieces for the next call. If nothing was
    // sent the list is empty, no reply is given and the result is "".
    std::string recycled() {
        tap("btn_huishou");
        std::set<std::string> ids;
        for (const Value& entry : takeSent(C_1234_Recycle)["list"].items()) ids.insert(entry["strValue"].str());
        if (!ids.empty()) reply(-1);
        std::string text;
        for (const std::string& id : ids) text += id;
        return text;
    }

    static void setArtefact(int value, int draws, int state) {
        net().setPlayerValue(Const::attr_shenqi_value, value);
        net().setPlayerValue(Const::attr_shenqi_count, draws);
        net().setPlayerValue(Const::attr_shenqi_state, state);
        // Setting the values does not announce them here; the event does. It names only the value,
        // though the draws and the state have changed with it.
        net().dispatchEvent(EVENT_ATTRIBUTE_CHANGE, {{"msg", Record{{Const::attr_shenqi_value, Record{}}}}});
    }
    static std::string gauge() { return shown("txt_zp_value").as<RichText>().plain(); }
};

// The choice starts with r0. The two buttons add r5 and r3, and tapping cell 3 adds r2. Switching
// btn_01-05 off takes away r0 and r3, although btn_xiong had chosen r3. Switching btn_16-20 off
// takes r5 and also r2, which was tapped by hand.
TEST_F(RecycleTest, GradesPickWhatIsSafeAndTapsTheRest) {
    enterWithPieces();
    open("Panel_bag_recycle");
    EXPECT_EQ(recycled(), "r0");
    EXPECT_EQ(textOf("txt_money"), "300");
    tap("btn_16-20");
    tap("btn_xiong");
    EXPECT_EQ(recycled(), "r0r3r5");
    tap("list_bag", 2);
    EXPECT_EQ(told(), "装备属性高于身上装备，不可以回收");
    tap("list_bag", 3);
    tap("btn_01-05");
    EXPECT_EQ(recycled(), "r2r5") << "the beast's piece is of level 3 too";
    tap("btn_16-20");
    EXPECT_EQ(recycled(), "");
    EXPECT_EQ(told(), "未选中任何装备");

    shut("Panel_bag_recycle");
    // Reading the settings again proves that the choice of buttons was stored and not merely kept
    // in memory.
    UserConfig::reloadData();
    EXPECT_EQ(toJson(UserConfig::getConf("recycleGrade")), "[8]");
}

TEST_F(RecycleTest, WhatHasLeftTheBagIsNotNamedToTheServer) {
    enterWithPieces();
    open("Panel_bag_recycle");
    tap("btn_16-20");
    // The piece goes from the data directly, without a message from the server, so the panel has
    // to compare its choice with the bag when the button is tapped.
    net().getBagItemInfo().remove(0);
    EXPECT_EQ(recycled(), "r5");
    net().getBagItemInfo().remove(5);
    EXPECT_EQ(recycled(), "");
    EXPECT_EQ(told(), "未选中任何装备");
}

TEST_F(RecycleTest, AnAutomaticRecyclingEmptiesItsCells) {
    enterWithPieces();
    open("Panel_bag_recycle");
    // No request came before this answer. Slot 0 is named as recycled, so after the list has
    // settled its first cell must hold the piece of slot 1.
    push(S_1234_RecycleResp, {{"index", 300}, {"list", List{Record{{"intValue", 0}}}}});
    EXPECT_TRUE(isOpen("Panel_recycle_money"));
    step(0.4);
    EXPECT_EQ(Com_item(shown("list_bag", 1).id()).getItemID(), "E3001005");
    EXPECT_EQ(textOf("txt_money"), "0");
}

TEST_F(RecycleTest, ThePiecesThatAreKeptStayInSightAfterALateSorting) {
    enterWithPieces();
    open("Panel_bag_recycle");
    auto moved = [](int slot, int to) {
        // Records are shared, so without the copy the new position would be written into the bag's
        // own item before the message arrives.
        Value item = net().getItemInfo({}, slot).copy();
        item.set("indexX", ItemConst::packgeIndex);
        item.set("indexY", to);
        return item;
    };
    // Slots 0 and 1 change places, then slot 1 is emptied and reported as recycled. E3001005 now
    // lies in slot 0 and must be what the first cell shows.
    push(S_308_ItemChangeResp, {{"changeList", List{moved(0, 1), moved(1, 0)}}});
    push(S_308_ItemChangeResp, {{"removeList", List{Record{{"intValue", 1}, {"intValue2", 1}}}}});
    push(S_1234_RecycleResp, {{"index", 300}, {"list", List{Record{{"intValue", 1}}}}});
    step(0.4);
    EXPECT_EQ(Com_item(shown("list_bag", 1).id()).getItemID(), "E3001005");
}

TEST_F(RecycleTest, ThePreviewEndsAtTheFullValue) {
    enterWithPieces();
    open("Panel_bag_recycle");
    net().mShenQiState.set(1, 1);
    put(0, "E3000035", 1, true, ItemConst::donghuangIndex);
    setArtefact(1450, 1, 0);
    press("list_bag", 5);
    // 1450 + 38 is 1488, which leaves 12 up to the full 1500. The second press would go beyond
    // that, so the preview stops at 1500 - 1450 = 50 and its bar fills the whole width.
    EXPECT_EQ(gauge(), "1450+38/1500");
    press("list_bag", 3);
    EXPECT_EQ(gauge(), "1450+50/1500");
    EXPECT_EQ(shown("bar_pre").width(), shown("bar_pre").parent().width());
}

TEST_F(RecycleTest, TheWheelNeedsADrawAndTheFullValue) {
    standIn({"Panel_shenqi_zhuanpan"});
    enter();
    open("Panel_bag_recycle");
    // Each of the first two rows fails one condition alone: no draw at the full value, then a draw
    // with one point too few. Only the row with an empty message may send the request.
    struct { int value, draws; const char* message; } cases[]{{1500, 0, "剩余次数不足"}, {1499, 1, "神器值不足"}, {1500, 1, ""}};
    for (const auto& [value, draws, message] : cases) {
        setArtefact(value, draws, 0);
        tap("btn_zp");
        EXPECT_EQ(told(), message);
        EXPECT_EQ(bool(takeSent(C_3031_IntIdMsg)), !*message);
    }
    // In state 1 the gauge reads full even at value 0, and the button opens the wheel without
    // needing value or draws.
    setArtefact(0, 0, 1);
    EXPECT_EQ(gauge(), "1500/1500");
    tap("btn_zp");
    EXPECT_TRUE(isOpen("Panel_shenqi_zhuanpan"));
}

TEST_F(RecycleTest, AutomaticLevelsNeedTheSecondCard) {
    enter();
    open("Panel_bag_recycle");
    tap("btn_xiala_monster");
    EXPECT_FALSE(shown("list_equip_monster"));
    // The server's time is in milliseconds, so the card lasts one more minute.
    net().setPlayerValue(Const::attr_Vip2_EndTime, net().getServerTime() + 60'000);
    tap("btn_xiala_monster");
    tap("list_equip_monster", 3);
    EXPECT_EQ(textOf("txt_grade_1"), "4阶及以下");
    // Rows count from 1 and the stored setting from 0: row 3 is kept as 2.
    EXPECT_EQ(UserConfig::getConf("IsRecycleMonster"), 2);
}

TEST_F(RecycleTest, TheVeteranRecyclesAGradeAndReturnsToTheBag) {
    enterAsVeteran();
    tap("btn_bag");
    tap("btn_equiprecover");
    tap("btn_06-10");
    double money = net().mMoney;
    // Read before the button is pressed, because the text falls back to 0 once the pieces are
    // gone.
    double promised = numberOf(textOf("txt_money"));
    press("btn_huishou");
    EXPECT_EQ(held("E3000003") + held("E3000008"), 0);
    // Without this the comparison of the money would also hold if nothing had been recycled.
    EXPECT_GT(promised, 0);
    EXPECT_EQ(net().mMoney, money + promised);
    EXPECT_EQ(textOf("txt_money"), "0");
    shut("Panel_bag_recycle");
    EXPECT_TRUE(LayerManager::isPanelVisible("Panel_bag"));
}
