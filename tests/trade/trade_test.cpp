/*
 * Drives the trade window from both ends: pushed messages play the server and the partner, and the
 * requests sent show what the player's taps led to. Nothing is put on offer by the tap alone; the
 * window waits for the server to accept it with an index of its own, by which the item is later
 * taken back. The player's offers lie in img_5 to img_8 and the partner's start at img_1. The last
 * test trades with the practice server instead, up to the exchange itself.
 */
#include "app/ui/widgets/Com_item.h"
#include "with_items.h"

class TradeTest : public WithItems {
protected:
    // The item in bag slot 0 is not listed, so cell n of the grid shows bag slot n. Each stack
    // counts ten times its slot, which lets a count of 30 tell that it came from slot 3. The 500
    // diamonds are the limit that DiamondsGoOutAsWholeNumbersWithinThePurse runs into.
    void begin() {
        enter({{"gold", "500"}});
        put(0, "I2600003", 1, true);
        for (int slot = 1; slot <= 5; ++slot) put(slot, "I2600001", 10 * slot);
        beginWith("p", "清风");
        step();
    }
    void beginWith(const char* id, const char* name) { push(S_954_IntStr2Msg, {{"intValue", 1}, {"strValue", id}, {"strValue2", name}}); }
    // The server's word that an item is on offer. The index is its own number for the offer and
    // not the place on the screen: the first item gets 7 in one test and still lies in img_5.
    void accept(int bagSlot, int index) { push(S_955_Int2IdMsg, {{"intValue", bagSlot}, {"intValue2", index}}); }
    static std::string countIn(int node) { return textIn(shown("img_" + std::to_string(node)), "txt_num"); }
    static bool isGray(int cell) { return shown("ListView_1", cell).gray(); }
};

TEST_F(TradeTest, ItemsTakeTheFirstFreeOfFourSlots) {
    begin();
    accept(1, 7);
    accept(2, 3);
    EXPECT_TRUE(isGray(1));
    tap("ListView_1", 1);
    EXPECT_FALSE(shown("tips"));

    shown("img_5").get("node_item").children().front().click();
    tap("拿下");
    EXPECT_SENT(C_957_IntStrMsg, {{"strValue", "p"}, {"intValue", 7}});
    push(S_957_IntIdMsg, {{"intValue", 7}});
    EXPECT_FALSE(isGray(1));
    EXPECT_EQ(countIn(5), "");

    tap("ListView_1", 3);
    tap("交易");
    EXPECT_SENT(C_955_Int2StrMsg, {{"strValue", "p"}, {"intValue", 3}, {"intValue2", 0}});
    // Index 7 has left img_5 free, so this one goes there and not behind the item with index 3.
    // The next two fill img_7 and img_8.
    accept(3, 0);
    EXPECT_EQ(countIn(5), "数量：30");
    accept(4, 2);
    accept(5, 1);
    tap("ListView_1", 1);
    EXPECT_TRUE(shown("tips"));
    EXPECT_FALSE(shown("交易")) << "a fifth";

    push(S_956_TradeAddItemResp, {{"list", List{Record{{"id", "I2700003"}, {"count", 2}}}}, {"indexY", 3}});
    EXPECT_EQ(countIn(1), "数量：2");
    // Both sides have an offer with index 3 by now. Only the partner's may go: img_1 becomes empty
    // and img_6 keeps its 20, which the joined text checks at once.
    push(S_958_IntIdMsg, {{"intValue", 3}});
    EXPECT_EQ(countIn(1) + countIn(6), "数量：20");
}

TEST_F(TradeTest, TheGridFollowsTheBag) {
    begin();
    accept(1, 0);
    // The offered stack moves within the bag, from place 1 to place 9, while another item takes
    // the place of the second stack.
    const Value first{{"id", "I2600001"},   {"realId", "r1"}, {"count", 10}, {"currentIndexX", 1},
                      {"currentIndexY", 1}, {"indexX", 1},    {"indexY", 9}};
    const Value gem{{"id", "I2700003"}, {"realId", "gem"}, {"count", 1}, {"currentIndexX", 1}, {"currentIndexY", 2}};
    tap("ListView_1", 2);                          // the tip of what is gone by the tap on its button
    push(S_308_ItemChangeResp,
         {{"removeList", List{Record{{"intValue", 1}, {"intValue2", 2}}}}, {"addList", List{gem}}, {"changeList", List{first}}});
    tap("交易");
    EXPECT_NOT_SENT(C_955_Int2StrMsg);

    int grey = 0;
    for (int cell = 1; cell <= 5; ++cell) {
        grey += isGray(cell);
        EXPECT_EQ(isGray(cell), Com_item(shown("ListView_1", cell).id()).itemInfo()["realId"] == "r1") << cell;
    }
    // The loop alone would also pass if the offered item had vanished from the grid and no cell
    // were grey.
    EXPECT_EQ(grey, 1) << "what is offered, wherever it lies";
}

TEST_F(TradeTest, ANewTradeTakesThePlaceOfTheOldOne) {
    begin();
    accept(1, 0);
    beginWith("q", "墨白");
    EXPECT_EQ(textOf("txt_wanjia_name"), "墨白");
    EXPECT_EQ(countIn(5), "");
    EXPECT_SENT(C_963_IntStrMsg, {{"strValue", "p"}, {"intValue", 0}});

    // No time passes between the end and the new beginning, so the closing of the old trade must
    // not take the new window with it. A beginning repeated for the same player cancels nothing.
    push(S_964_IntIdMsg, {{"intValue", 1}});       // and the next at once, with the same player
    beginWith("q", "墨白");
    EXPECT_TRUE(isOpen("Panel_trade"));
    beginWith("q", "墨白");
    EXPECT_TRUE(isOpen("Panel_trade"));
    EXPECT_NOT_SENT(C_963_IntStrMsg);
}

TEST_F(TradeTest, DiamondsGoOutAsWholeNumbersWithinThePurse) {
    begin();
    for (auto [typed, wanted] : {std::pair{"120", "120"}, {"9999", "500"}, {"", "0"}, {"007", "7"}}) {
        type("img_zuanshinum_bg2", typed);
        EXPECT_SENT(C_961_IntStr2Msg, {{"strValue", "p"}, {"intValue", 0}, {"strValue2", wanted}});
    }
    // The server confirms 5, and that is what the field falls back to, both after an entry that is
    // no valid sum and after a refusal.
    push(S_961_IntStrMsg, {{"intValue", 0}, {"strValue", "5"}});
    shown("img_zuanshinum_bg2").as<EditBox>().focus().set("-3").blur();
    EXPECT_NOT_SENT(C_961_IntStr2Msg);
    EXPECT_EQ(textOf("img_zuanshinum_bg2"), "5");
    type("img_zuanshinum_bg2", "0");
    push(S_961_IntStrMsg, {}, 1);
    EXPECT_EQ(textOf("img_zuanshinum_bg2"), "5") << "a refusal takes nothing back";

    push(S_959_IntIdMsg, {{"intValue", 1}});
    EXPECT_FALSE(shown("img_zuanshinum_bg2").touchable());
    tap("解  锁");
    EXPECT_SENT(C_959_IntStrMsg, {{"strValue", "p"}, {"intValue", 0}});
}

TEST_F(TradeTest, OnlyATradeThatStillRunsIsCancelled) {
    begin();
    push(S_963_NULL);
    EXPECT_TRUE(isOpen("Panel_trade")) << "the server was not ready";
    shut("Panel_trade");
    EXPECT_SENT(C_963_IntStrMsg, {{"strValue", "p"}, {"intValue", 0}});

    // However the server ends a trade, the window closes without a request to cancel it, as there
    // is nothing left to cancel.
    for (int state : {0, 1, 2}) {
        open("Panel_trade", {{"id", "p"}, {"name", "清风"}});
        push(S_964_IntIdMsg, {{"intValue", state}});
        if (state == 0) push(S_963_NULL);
        EXPECT_FALSE(isOpen("Panel_trade")) << state;
        step(0.5);
    }
    EXPECT_NOT_SENT(C_963_IntStrMsg);
}

TEST_F(TradeTest, TheVeteranTradesWithAFriend) {
    enterAsVeteran();
    double diamonds = net().mGold;
    int gems = held("I2700003");
    Player::tapSomeone("r2");
    tap("img_avatar");
    tap("交易");
    step(1.5);
    EXPECT_EQ(textOf("txt_diamond"), "50");
    std::string given = Com_item(shown("ListView_1", 1).id()).itemInfo()["realId"].str();
    tap("ListView_1", 1);
    tap("交易");
    type("img_zuanshinum_bg2", "200");
    play("btn_suoding");
    EXPECT_TRUE(shown("lay_01") && shown("lay_02"));
    press("btn_queren");
    EXPECT_FALSE(isOpen("Panel_trade"));
    EXPECT_FALSE(net().getItemByRealId({}, given));
    EXPECT_EQ(held("I2700003"), gems + 3);
    // He gives 200 and gets the partner's 50.
    EXPECT_EQ(net().mGold, diamonds - 150);
}
