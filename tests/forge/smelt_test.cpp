/*
 * Fills the bag, picks pieces into the furnace of tabs 12 and 14, and compares what its slots show
 * with what is sent. SetUp provides the worn pieces that the picked ones are measured against;
 * each test adds its own to the bag before it opens the tab. smelt() taps the button and takes the
 * message out, a reply or a push then plays the server, and furnace() reads what is left in the
 * slots.
 */
#include "forge/forge_test.h"

class SmeltTest : public ForgeTest {
protected:
    void SetUp() override {
        enterWithElements();
        put(0, "FE3000002", 1, true, ItemConst::yuansuFengIndex);
        put(50, "LD3001003", 1, true, ItemConst::equipIndex);
    }
    static void pick(int index) { tap("list_bag", index); }

    // The unique ids in its slots, "-" for a gap.
    static std::string furnace(int slots) {
        std::string ids;
        for (int index = 1; index <= slots; ++index) {
            Com_item slot = shown("list_ronglian", index).as<Com_item>();
            ids += slot.getItemID() ? slot.itemInfo()["realId"].str() : "-";
        }
        return ids;
    }
    std::string smelt(int message = C_3119_Recycle) {
        tap("btn_ronglian");
        std::string entries;
        Value sent = takeSent(message);
        // An entry is the unique id and the bag place, so a piece put at 2 reads "r2@2 ". If
        // nothing was sent the text is empty.
        for (const Value& entry : sent["list"].items()) entries += entry["strValue"].str() + "@" + entry["intValue2"].str() + " ";
        return entries;
    }
};

TEST_F(SmeltTest, PiecesKeepTheirSlotsAndYieldsAddUp) {
    put(1, "FE3000001");
    put(2, "FE3000001");
    put(3, "FE3000002");
    put(4, "FE3000003");
    openTab(12);
    EXPECT_EQ(smelt(), "");
    EXPECT_EQ(told(), "未选中任何装备");
    // The fourth is refused for being better than the worn FE3000002, while the third, its equal,
    // is taken. The reward is therefore the sum of three pieces.
    for (int index : {1, 2, 3, 4}) pick(index);
    EXPECT_EQ(told(), "装备属性高于身上装备，不可以熔炼");
    EXPECT_EQ(toJson(Com_listView(shown("list_reward").id()).getData()), R"([{"id":"I2600012","count":11},{"id":"I2600016","count":1}])");

    tap("list_ronglian", 2);
    EXPECT_EQ(furnace(4), "r1-r3-");
    // Picking the first again takes it out, and the second then goes into the first gap, slot 1,
    // while r3 stays in slot 3.
    pick(1);
    pick(2);
    EXPECT_EQ(furnace(4), "r2-r3-");
}

TEST_F(SmeltTest, TheLinksFillTheFurnaceUpToTen) {
    put(1, "FE3000003");
    put(2, "FE3000002");
    // Twelve pieces for ten slots: r13 and r14 stay in the bag.
    for (int slot = 3; slot <= 14; ++slot) put(slot, "FE3000001");
    openTab(12);
    tap("txt_put_50");
    EXPECT_EQ(furnace(10), "r3r4r5r6r7r8r9r10r11r12");
    EXPECT_EQ(told(), "");
    tap("txt_put_50");
    EXPECT_EQ(told(), "没有符合条件的装备");
    pick(2);
    EXPECT_EQ(told(), "一次最多熔炼十个道具！");
    // Picking r3 again frees slot 1, which the next link fills with r2.
    pick(3);
    tap("txt_put_70");
    EXPECT_EQ(furnace(1), "r2") << "the first is better than what is worn";
}

TEST_F(SmeltTest, TheFurnaceShowsWhatWillBeSent) {
    for (int slot : {1, 2, 3}) put(slot, "FE3000001");
    openTab(12);
    tap("txt_put_50");
    EXPECT_EQ(smelt(), "r1@1 r2@2 r3@3 ");
    // A refusal leaves the furnace as it was, so the same three pieces can be sent again.
    reply(-1);
    step(1);
    EXPECT_EQ(smelt(), "r1@1 r2@2 r3@3 ");
    reply(0, {{"list", List{Record{{"intValue", 1}}}}});
    step(1);
    EXPECT_EQ(furnace(3), "-r2r3") << "the server took only one";

    push(S_308_ItemChangeResp, {{"removeList", List{Record{{"intValue", 1}, {"intValue2", 2}}}}});
    EXPECT_EQ(furnace(3), "--r3");
    EXPECT_EQ(smelt(), "r3@3 ");
}

TEST_F(SmeltTest, OnlySoulsCountAsSouls) {
    Value row = GameConfigManager::getItemInfo("LD3001001");
    // The row belongs to the shared configuration, so a copy is kept and written back at the end
    // for the tests that follow.
    const Value before = row.copy();
    row.set("fenJiePar", List{"E_RecycleMoney", "e_RecycleLiuDaoSoul"});
    row.set("fenJieValue", List{5000, 20});
    put(1, "LD3001001");
    put(2, "FE3000001");
    openTab(14);
    pick(1);
    pick(2);
    EXPECT_EQ(textOf("txt_yield"), "20");
    EXPECT_EQ(smelt(C_3372_Recycle), "r1@1 ");
    for (const char* field : {"fenJiePar", "fenJieValue"}) row.set(std::string(field), before[std::string(field)]);
}
