// The bag's own page, and the dialog of a full bag.
#include "all_systems.h"
#include "app/manager/prompts/PromptManager.h"
#include "app/server_days.h"
#include "bag/bag_fixture.h"

// The titles in the order of the tip, with spaces between them; empty when no tip is open.
static std::string buttons() {                     // of the tip
    std::string texts;
    if (Node tip = Player::find("tips"))
        for (const Node& child : tip.child("ground").children())
            if (scene::isKind(child, "Button")) texts += (texts.empty() ? "" : " ") + Button(child.id()).title();
    return texts;
}

TEST_F(BagTest, LockedSlotsAreSoldUpToTheTappedOne) {
    enterGame({{"gold", "3000"}, {"giveGold", "0"}});
    // The first 100 slots are free. With none bought, cell 103 means 3 slots for 2400; with 8
    // bought, cell 112 means 4 more for 4800. The price is green or red depending on whether the
    // 3000 diamonds are enough. The request counts slots from 0, so cell 103 is sent as 102,
    // followed by the number of slots.
    struct { int owned, tapped; const char* question; Record request; } cases[]{
        {0, 103, "是否花费<font color='#00FF00'>2400钻石</font>将背包扩展到103格", {{"intValue", 0}, {"intValue2", 102}, {"intValue3", 3}}},
        {8, 112, "是否花费<font color='#FF0000'>4800钻石</font>将背包扩展到112格", {{"intValue", 0}, {"intValue2", 111}, {"intValue3", 4}}},
    };
    for (const auto& [owned, tapped, question, request] : cases) {
        net().mBagExpand = owned;
        open("Panel_bag");
        tap("list_item", tapped);
        EXPECT_EQ(promptText(), question);
        confirm();
        EXPECT_TRUE(sameBody(takeSent(C_309_ItemExpand), request));
        EXPECT_TRUE(cell(tapped).isClock());
        reply(0);
        // The slots open only with the answer, up to the tapped one and not beyond it.
        EXPECT_EQ(net().mBagExpand, tapped - 100);
        EXPECT_FALSE(cell(tapped).isClock());
        EXPECT_TRUE(cell(tapped + 1).isClock());
        LayerManager::close("Panel_bag");
        step();
    }
}

TEST_F(BagTest, TipsOfferWhatTheItemIsFor) {
    enterGame({{"lv", 50}});
    struct { const char *id, *buttons; } cases[]{{"E3001003", "穿戴 丢弃"}, {"I2100001", "使用 丢弃"}, {"I3000001", "使用 丢弃"}, {"I2600001", "丢弃"}};
    for (int slot = 0; const auto& item : cases) put(slot++, item.id);
    open("Panel_bag");
    for (int number = 1; const auto& item : cases) {
        tap("list_item", number++);
        EXPECT_EQ(buttons(), item.buttons) << item.id;
    }
    tap("list_item", 3);
    tap("list_item", 3);
    // With no digs left the use is refused by a single text, and the bag stays open instead of
    // making way for the search.
    net().setPlayerValue(Const::attr_Wabao_Count, 0);
    listen(EVENT_TEXT_TIPS);
    tap("使用");
    EXPECT_EQ(events.size(), 1u) << "no digs are left today";
    EXPECT_TRUE(isOpen("Panel_bag"));
}

TEST_F(BagTest, SlotsFollowTheBagAndItsCoolDowns) {
    enterGame();
    put(0, "I2205001", 5);
    open("Panel_bag");
    EXPECT_FALSE(cell(1).child("_cd"));
    // Ends one second from now, of three in all, so about a third of the ring remains.
    net().itemCdGroups.set("I2205001", game::getTime() + 1000);
    net().dispatchEvent(EVENT_ITEM_CD, {{"group", "I2205001"}});
    // Lets the window redraw without time passing, which would change the share.
    step(0);
    EXPECT_NEAR(ProgressBar(cell(1).child("_cd").id()).percent(), 33, 4) << "1 of 3 seconds";
    put(1, "I2100001", 7);
    // The slot was filled directly in the client's data; the window learns of it by this event.
    net().dispatchEvent(EVENT_ITEM_CHANGE);
    EXPECT_EQ(cell(2).getItemID(), "I2100001");
    step(1.1);
    EXPECT_FALSE(cell(1).child("_cd"));
}

TEST_F(BagTest, SortingRestsForTenSeconds) {
    enterGame();
    open("Panel_bag");
    tap("btn_zhengli");
    EXPECT_SENT(C_318_Int2IdMsg, {{"intValue", 1}});
    // The second tap falls into the ten seconds of rest, so it sends nothing and the button shows
    // the time left.
    tap("btn_zhengli");
    EXPECT_NOT_SENT(C_318_Int2IdMsg);
    EXPECT_EQ(textOf("btn_zhengli"), "整理(10)");
    step(10);
    EXPECT_EQ(textOf("btn_zhengli"), "整理");
    tap("btn_zhengli");
    EXPECT_SENT(C_318_Int2IdMsg, {{"intValue", 1}});
}

TEST_F(BagTest, ATipLeavesAloneWhatCameToItsSlotMeanwhile) {
    enterGame({{"lv", 50}});
    open("Panel_bag");
    struct Case { const char *id, *other, *button; };
    const Case cases[]{
        {"I2100001", "I2100002", "使用"},
        {"I2100001", "I2100002", "丢弃"},
        {"E3001003", "E3001002", "穿戴"},
    };
    for (const auto& [id, other, button] : cases) {
        put(0, id);
        net().dispatchEvent(EVENT_ITEM_CHANGE);
        slowTap("list_item", 1);
        // Replaces the item without telling the windows, so the tip of the old one is still open.
        // Its button must notice the change, or it would use, drop or wear the wrong item.
        put(0, other);
        sent.clear();
        tap(button);
        // All four requests are ruled out for each button, not just the one that would belong to
        // it.
        for (int request : {C_303_Int2Str2Msg, C_307_Int3Str2Msg, C_317_Int2StrMsg, C_304_Int3StrMsg}) EXPECT_NOT_SENT(request) << button;
    }
}

TEST_F(BagTest, TheVeteranSortsBuysASlotAndUsesAllPurses) {
    enterAsVeteran();
    tap("btn_bag");
    play("btn_zhengli");
    int items = 0;
    // Goes through the server's items and looks each one up in its cell, so the sorted bag must
    // agree on both sides. Containers other than 1 are not part of the bag's page.
    for (const Value& kept : server.state()["items"].items()) {
        if (kept["currentIndexX"] != 1) continue;
        EXPECT_EQ(cell(kept["currentIndexY"].i() + 1).itemInfo()["realId"], kept["realId"]);
        ++items;
    }
    EXPECT_EQ(net().getBagCount(), items);

    double diamonds = net().getDiamond();
    // The price covers all locked slots up to this one, not just the tapped one.
    tap("list_item", 149);
    confirm();
    step();
    EXPECT_FALSE(cell(149).isClock());
    EXPECT_EQ(net().getDiamond(), diamonds - 6600);

    // Two purses worth 10,000 each, placed directly in the server's state at slot 139, which lies
    // within the range just opened.
    server.state()["items"].push(item("I3802008", 139, 2));
    double money = net().mMoney;
    play("btn_yijian");
    EXPECT_EQ(net().mMoney, money + 20000);
}

TEST_F(BagTest, BothPursesOfTheOpenBagFollowAPayment) {
    enterAsVeteran();
    server.run(R"([["set", "attr_money", 2285000]])");
    tap("btn_bag");
    // Two nodes show the same money: the window's header in full, the page in units of 万, which is
    // 10,000, with the rest cut off. So 2285000 reads 228万.
    const Node window = LayerManager::getPanelByName("Panel_bag")->widget, page = LayerManager::getPanelByName("Panel_bag_bag")->widget;
    const auto purses = [&] { return window.find("lay_money").get<Text>("txt_money").text() + " " + page.get<Text>("txt_money").text(); };
    EXPECT_EQ(purses(), "2285000 228万");
    // 2,285,000 and 66,300 make 2,351,300. Both texts have to follow while the bag stays open.
    server.run(R"([["give", {"attr_money": 66300}]])");
    step();
    EXPECT_EQ(purses(), "2351300 235万");
}

TEST_F(BagTest, TheWayToTheMarketSaysFromWhichLevelItIsOpen) {
    NEEDS_ALL_SYSTEMS();
    enterGame({{"lv", 29}});
    open("Panel_bag");
    listen(EVENT_TEXT_TIPS);
    tap("btn_suishenshop");
    // One level short, the button stays visible and tells the level instead of opening the market.
    EXPECT_EQ(said(), "拍卖将在30级开启");
    EXPECT_TRUE(shown("btn_suishenshop"));
}

TEST_F(BagTest, AFullBagCanBeSilencedAndNeedsTheCardForTheWarehouse) {
    enterGame();
    open("Panel_bag_full");
    // The box is a switch: the first tap silences the dialog, the second allows it again.
    for (bool silenced : {true, false}) {
        tap("check_se");
        EXPECT_EQ(PromptManager::checkNoPromptByType(Const::BAG_FULL), silenced);
    }
    press("随身仓库");
    // Without the card the button leads to no warehouse in the bag, but the dialog still closes.
    EXPECT_FALSE(isOpen("Panel_bag"));
    EXPECT_FALSE(isOpen("Panel_bag_full"));
}
