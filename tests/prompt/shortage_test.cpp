// What is missing: help, a full bag, a purchase in passing.
#include "app/const/Const.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/guide.h"
#include "app/manager/config/shop.h"
#include "app/manager/prompts/PromptManager.h"
#include "client_test.h"

// Drives the prompts of PromptManager through real client events and checks which panel opens or
// which packet leaves. Tests put made-up rows into the shared config tables or set the purse and
// bag on net(), then raise an event or push a server message. The panels named in the constructor
// are stood in for, so their opening is all that counts. A check with opened() also closes the
// panel, so the next check starts from a closed one.
class Shortage : public ClientTest {
protected:
    Shortage() {
        standIn({"Panel_help", "Panel_bag_full", "Panel_buy_batch", "Panel_hd_sclb_base"});
        enterGame();
    }
    // The tables are static and outlive the fixture; rows set by one test would otherwise be found
    // by the next.
    ~Shortage() override {
        GameConfigManager::gameHelpCfg.drop();
        GameConfigManager::gameShop.drop();
    }
    // The state is read before closing, so a second call gives false unless something opened the
    // panel in between.
    static bool opened(const char* panel) {        // and closes it
        bool open = isOpen(panel);
        LayerManager::close(panel);
        step(0);
        return open;
    }
    // Container 1 is the bag, and the slot doubles as the source of realId: itemAt(2, ...) gives
    // "r2" at 1/2, so equal ids in different slots stay different items.
    static Value itemAt(int slot, const char* id, int count = 1) {
        return {{"id", id}, {"realId", "r" + std::to_string(slot)}, {"count", count}, {"currentIndexX", 1}, {"currentIndexY", slot}};
    }
};

TEST_F(Shortage, HelpIsForTheLevelsOfItsEntry) {
    // The range includes its upper end: level 50 still gets help, 51 is the first that does not.
    GameConfigManager::gameHelpCfg.setRows(Record{{"6", Record{{"id", 6}, {"minLv", 1}, {"maxLv", 50}}}});
    for (auto [level, helps] : {std::pair{50, true}, {51, false}}) {
        net().mLevel = level;
        PromptManager::showHelp("help,6");
        EXPECT_EQ(opened("Panel_help"), helps) << level;
    }
    // An id without a row and an empty argument are both passed over; one check after the two
    // calls covers both.
    PromptManager::showHelp("help,999");
    PromptManager::showHelp({});
    EXPECT_FALSE(opened("Panel_help"));
}

TEST_F(Shortage, MissingDiamondsLeadToTheRecharge) {
    for (const char* gifts : {Const::Activity_First_j, Const::Activity_First, Const::Activity_First2})
        ActiveManager::showActive(gifts, false);
    net().showError("e_13001");
    EXPECT_EQ(promptText(), "钻石不足，是否前往充值？");
    confirm();
    EXPECT_TRUE(opened("Panel_hd_sclb_base"));
}

TEST_F(Shortage, AFullBagIsToldWhenItChanges) {
    // Slots 0 to size - 2 are filled and the pushed item takes size - 1. With a size of 100 that
    // is 99 items and then the hundredth, so the bag becomes full by the change itself.
    int size = GameConfigManager::getGlobalPars("bagMax").i();
    List items;
    for (int slot = 0; slot < size - 1; ++slot) items.push(itemAt(slot, "I2100001"));
    net().setBagInfo(items, 1);
    push(S_308_ItemChangeResp, {{"addList", List{itemAt(size - 1, "I2300001")}}});
    EXPECT_TRUE(opened("Panel_bag_full"));
    push(S_308_ItemChangeResp, {{"removeList", List{Record{{"intValue", 2}, {"intValue2", 5}}}}});     // another container
    EXPECT_FALSE(opened("Panel_bag_full"));
    // The bag is still full here, so it is the no-prompt entry that keeps the panel shut, even
    // when asked for directly.
    PromptManager::addNoPrompt(Const::BAG_FULL);
    PromptManager::showHelp("bagfull");
    EXPECT_FALSE(opened("Panel_bag_full"));
}

TEST_F(Shortage, TheRechargeCardInvitesWhenItIsUsedUp) {
    net().setBagInfo(List{itemAt(1, "I3804013", 2), itemAt(2, "I2300001")}, 1);
    auto gone = [](int slot) { return Record{{"intValue", 1}, {"intValue2", slot}}; };
    push(S_308_ItemChangeResp, {{"removeList", List{gone(2)}}});
    EXPECT_FALSE(opened("Panel_hd_sclb_base"));
    // Slot 2 is empty already; the repeated removal must not stop the search before the card in
    // slot 1 is reached.
    push(S_308_ItemChangeResp, {{"removeList", List{gone(2), gone(1)}}});
    EXPECT_TRUE(opened("Panel_hd_sclb_base"));
}

TEST_F(Shortage, QuickPurchasesBuyWhatThePurseAllows) {
    auto goods = [](const char* id, const char* item, int money, int price) {
        return Record{{"shopId", id}, {"itemId", item}, {"type", 1}, {"moneyType", money}, {"currPrice", price}, {"maxBuyCount", 50}};
    };
    GameConfigManager::gameShop.setRows(
        Record{{"s1", goods("s1", "I2300001", 2, 30)},
               {"s2", goods("s2", "I2600001", 1, 10)},
               {"s3", goods("s3", "I2600003", 12, 999)},
               {"s4", goods("s4", "I2604001", 2, 0)}});
    // Currency 2 is paid from gold and bound gold together: 60 + 40 = 100 buys 3 at 30, where gold
    // alone would buy 2. Currency 1 is mMoney: 25 buys 2 at 10.
    net().mGold = 60;
    net().mBindGold = 40;
    net().mMoney = 25;
    struct Case { const char* item; int wanted, bought; const char* shopId; };
    // A leading underscore on the item id finds the same goods. For s3 the 80 wanted are cut to
    // maxBuyCount, 50, and the price 0 of s4 must not end in a division: all 9 are bought.
    const Case cases[]{
        {"I2300001", 10, 3, "s1"},
        {"_I2300001", 2, 2, "s1"},
        {"I2600001", 5, 2, "s2"},
        // Its currency is not in the purse
        {"I2600003", 80, 50, "s3"},
        {"I2604001", 9, 9, "s4"},
    };
    for (const auto& c : cases) {
        net().dispatchEvent(EVENT_QUICK_BUY, {{"itemId", c.item}, {"count", c.wanted}});
        EXPECT_SENT(C_327_IntStrMsg, {{"intValue", c.bought}, {"strValue", c.shopId}}) << c.item;
    }

    int answer = -1;
    // Without a count one piece is bought. The -1 tells a callback that never ran from one that
    // brought result 0.
    net().dispatchEvent(EVENT_QUICK_BUY, {{"itemId", "I2300001"}, {"onBuySuc", [&](const Value& bought) { answer = bought["result"].i(); }}});
    EXPECT_SENT(C_327_IntStrMsg, {{"intValue", 1}, {"strValue", "s1"}});
    reply(0);
    EXPECT_EQ(answer, 0);

    // 10 + 10 is less than the price of 30, so not even one piece can be paid.
    net().mGold = net().mBindGold = 10;
    listen(EVENT_TEXT_TIPS);
    net().dispatchEvent(EVENT_QUICK_BUY, {{"itemId", "I2300001"}, {"error", "买不起"}});
    // No goods sell this item, so its error text is not told; the single event comes from the call
    // before.
    net().dispatchEvent(EVENT_QUICK_BUY, {{"itemId", "I0000000"}, {"error", "没有卖"}});
    EXPECT_NOT_SENT(C_327_IntStrMsg);
    ASSERT_EQ(events.size(), 1u);
    EXPECT_EQ(events[0]["params"]["text"], "买不起");
    // With showPanel the batch window opens although the purse is still too small.
    net().dispatchEvent(EVENT_QUICK_BUY, {{"itemId", "I2300001"}, {"showPanel", true}});
    EXPECT_TRUE(opened("Panel_buy_batch"));
}
