// The pop-up that offers to use what has just come into the bag.
#include "app/const/ItemConst.h"
#include "app/manager/config/heros.h"
#include "app/ui/widgets/Com_item.h"
#include "client_test.h"

// Checks the pop-up that offers a newly arrived item for use, composing or automatic use. Items
// reach it in two ways: checkIsTipsItem() lines them up so that the next follows when one closes,
// while show() opens the panel directly. In both cases the bag has to be filled with hold() first
// where the button should work, because the pop-up compares its item with what the bag holds now.
// The messages sent carry container, slot, count and real id.
class NewItem : public ClientTest {
protected:
    NewItem() { enterGame({{"lv", 210}}); }

    static Value item(const char* id, int count = 1, int slot = 3) {
        // The real id is made from the id, so a message tells which item was meant.
        return {{"id", id}, {"realId", std::string("r") + id}, {"count", count}, {"currentIndexX", 1}, {"currentIndexY", slot}};
    }
    static void hold(const List& items) { net().setBagInfo(items, 1); }
    void show(const Value& item) {
        LayerManager::open("Panel_new_item", {{"itemInfo", item}});
        step(0.3);
    }
    static bool isOpen() { return LayerManager::isPanelOpened("Panel_new_item"); }
    static std::string button() { return shown("btn_use").as<Button>().title(); }
};

TEST_F(NewItem, WhatWasUsedMeanwhileIsNotOffered) {
    const List bag{item("I2101001"), item("I7002001", 1, 4), item("I3800008", 1, 5)};
    hold(bag);
    for (const Value& one : bag.items()) net().checkIsTipsItem(one);
    step(1);
    ASSERT_TRUE(isOpen());
    // The first two leave the bag while the pop-up is open. Closing it must pass over the waiting
    // second item and offer the third.
    hold({item("I3800008", 1, 5)});
    tap("btn_close");
    step(1);
    EXPECT_EQ(LayerManager::callPanel("Panel_new_item", "getShowItemInfo")["id"], "I3800008");
}

TEST_F(NewItem, ItCountsWhatIsLeftOfThem) {
    const auto counted = [] {
        const Node place = LayerManager::getPanelByName("Panel_new_item")->widget.find("img_item_bg");
        return Com_item(place.children().front().id()).param().count;
    };
    hold({item("I2101001", 2), item("I3800008", 3, 4)});
    for (const Value& one : {item("I2101001", 2), item("I3800008", 3, 4)}) net().checkIsTipsItem(one);
    step(1);
    ASSERT_TRUE(isOpen());
    // An entry of the change message names the place twice. Equal pairs mean that the item stays
    // where it is and just its count changes.
    const auto staying = [](const Value& held) {
        held.set("indexX", held["currentIndexX"]);
        held.set("indexY", held["currentIndexY"]);
        return held;
    };
    // One of each was used: 2 become 1 for the item on show and 3 become 2 for the one still
    // waiting. Both counts must follow, the second without being visible yet.
    push(S_308_ItemChangeResp, {{"changeList", List{staying(item("I2101001", 1)), staying(item("I3800008", 2, 4))}}});
    step(0.3);
    EXPECT_EQ(counted(), 1);
    tap("btn_close");
    step(1);
    ASSERT_TRUE(isOpen());
    EXPECT_EQ(counted(), 2) << "of what had waited";
}

TEST_F(NewItem, SomeUseThemselvesAfterThreeSeconds) {
    hold({item("I3800008"), item("I2101001", 2, 5)});
    show(item("I3800008"));
    EXPECT_EQ(button(), "使用(3)");
    step(1.5);
    // About 1.8 of the 3 seconds are over here. Without a new start the item would be used during
    // the next 2.5 seconds, where the test expects no message; it comes with the further second.
    LayerManager::getPanelByName("Panel_new_item")->var["updateUseCount"](item("I3800008", 2));       // more came: it waits anew
    EXPECT_EQ(button(), "使用(3)");
    step(2.5);
    EXPECT_NOT_SENT(C_307_Int3Str2Msg);
    step(1);
    EXPECT_SENT(C_307_Int3Str2Msg, {{"intValue", 1}, {"intValue2", 3}, {"intValue3", 1}, {"strValue", "rI3800008"}});
    EXPECT_FALSE(isOpen());

    show(item("I3800008"));
    // For an item that uses itself, closing does not decline it but uses it without waiting.
    tap("btn_close");                              // at once, then
    EXPECT_TRUE(takeSent(C_307_Int3Str2Msg));

    show(item("I2101001", 2, 5));                  // this one asks
    EXPECT_EQ(button(), "使用");
    // No number stands on this button, and waiting longer than 3 seconds must not use the item.
    step(4);
    // Slot 5 now holds a different item. The tap has to compare the two before it sends, or the
    // wrong item would be used.
    hold({item("I3800008", 1, 5)});                // it was moved meanwhile, and something else lies there
    tap("btn_use");
    EXPECT_NOT_SENT(C_307_Int3Str2Msg);
    EXPECT_FALSE(isOpen());
}

TEST_F(NewItem, PillsAreUsedOneByOne) {
    hold({item("I7002001", 2)});
    show(item("I7002001", 2));
    tap("btn_use");
    EXPECT_SENT(C_307_Int3Str2Msg, {{"intValue", 1}, {"intValue2", 3}, {"intValue3", 1}, {"strValue", "rI7002001"}});
    EXPECT_TRUE(isOpen());
    // Stands for the server's answer to the first use. The pop-up stays while a pill is left and
    // closes with the last one.
    hold({item("I7002001", 1)});
    step(0.3);
    tap("btn_use");
    EXPECT_TRUE(takeSent(C_307_Int3Str2Msg));
    EXPECT_FALSE(isOpen());
}

TEST_F(NewItem, ItsTipClosesWithIt) {
    auto tips = [] { return scene::root().find("TipsManager").childCount(); };
    show(item("I2101001"));
    tap("img_item_bg");
    EXPECT_EQ(tips(), 1u);
    // The tip hangs under TipsManager and not under the panel, so closing the panel must remove it
    // expressly.
    LayerManager::close("Panel_new_item");
    step(0);
    EXPECT_EQ(tips(), 0u);
}

TEST_F(NewItem, TheNextOneComesWhenItCloses) {
    hold({item("I2101001"), item("I4200001", 1, 4)});
    for (const char* id : {"I2101001", "I4200001"}) net().checkIsTipsItem(net().getItemById({}, id));
    step(0.3);
    EXPECT_EQ(textOf("txt_item_name"), ItemConst::getItemName("I2101001"));
    tap("btn_close");
    step(1.2);
    EXPECT_EQ(textOf("txt_item_name"), ItemConst::getItemName("I4200001"));
    tap("btn_close");
    EXPECT_FALSE(isOpen());
}

TEST_F(NewItem, FragmentsAreComposedAsFarAsMoneyAndLevelsAllow) {
    // The recipe is a row of the shared table. Its price is kept here because offered() sets it to
    // 100, and the last line puts it back.
    Value recipe = GameConfigManager::getGameCompositeById("I7002001"), price = recipe["needMoney"];
    auto offered = [&](int fragments, int pills, int level, double money) {
        recipe.set("needMoney", 100);
        net().mLevelUpNeed = "I7002001";
        net().mLevelDanNum = 20;
        net().mLevel = level;
        net().mMoney = money;
        hold({item("I3500000", fragments), item("I7002001", pills, 4)});
        show(item("I3500000", fragments));
        // With too few fragments the pop-up does not open at all, so there is no button to ask.
        if (!isOpen()) return std::string("none");
        EXPECT_EQ(button(), "合成");
        tap("btn_use");
        EXPECT_FALSE(isOpen());
        Value order = takeSent(C_325_EqupCompose);
        // The order names the pill that is made, not the fragments that go into it.
        EXPECT_EQ(order["realId"], "I7002001");
        return order["count"].str();
    };
    // A pill takes 20 fragments, so 110 are enough for 5, and 1000 would pay for 10. With 299 the
    // money allows 2. At level 298 two pills can still work, for 298 and 299, and one is already
    // held, which leaves 1. With 19 fragments there is nothing to make.
    EXPECT_EQ(offered(110, 0, 210, 1000), "5");
    EXPECT_EQ(offered(110, 0, 210, 299), "2");
    EXPECT_EQ(offered(110, 1, 298, 1000), "1") << "the pill works up to level 299";
    EXPECT_EQ(offered(19, 0, 210, 1000), "none");

    hold({item("I3500000", 40)});
    show(item("I3500000", 40));
    // The money must be changed before the event, so that the open pop-up finds it can no longer
    // pay and closes.
    net().mMoney = 0;                              // spent elsewhere
    net().dispatchEvent(EVENT_ATTRIBUTE_CHANGE, {{"msg", Record{{Const::attr_money, Record{{"oldValue", 1000}, {"newValue", 0}}}}}});
    EXPECT_FALSE(isOpen());
    recipe.set("needMoney", price);
}
