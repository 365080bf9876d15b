// What the buttons of item tips ask of the server.
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/CmdManager.h"
#include "app/manager/config/items.h"
#include "client_test.h"

// Puts a single item into the client's bag, runs the action behind a tip's button and compares the
// request that goes out with the expected one. hold fills slot 4 of a container and run names that
// same place, so hold has to come first: the "r" in the expected bodies stands in the held record
// alone. takeSent removes the request it returns, which lets one test look for the same request
// again. The last two tests let the practice game answer and read the result back from the bag.
class ItemActions : public ClientTest {
protected:
    static Record place(const char* id, int container = 1, int slot = 4) { return {{"posX", container}, {"posY", slot}, {"itemId", id}}; }
    static void hold(const char* id, int count = 1, int container = 1, int bound = 0) {
        Record item{
            {"id", id}, {"realId", "r"}, {"count", count}, {"currentIndexX", container}, {"currentIndexY", 4}, {"isBinded", bound},
        };
        net().setBagInfo(List{item}, container);
    }
    static void run(const char* action, const char* id, int container = 1) { CmdManager::execute(action, place(id, container)); }
};

TEST_F(ItemActions, UsingTakesTheRoadOfTheItem) {
    enterGame({{"lv", 250}});
    // The count travels with the second item alone: its 37 becomes intValue3, while the stacks of
    // 5 and 2 send a body without a count. The comparison would notice a stack that went out by
    // the wrong request.
    struct { const char* id; int count, request; Record body; } cases[]{
        {"I3300001", 5, C_303_Int2Str2Msg, {{"intValue", 1}, {"intValue2", 4}, {"strValue", "r"}}},
        {"I3800008", 37, C_307_Int3Str2Msg, {{"intValue", 1}, {"intValue2", 4}, {"intValue3", 37}, {"strValue", "r"}}},
        {"I2205001", 2, C_303_Int2Str2Msg, {{"intValue", 1}, {"intValue2", 4}, {"strValue", "r"}}},
    };
    for (const auto& [id, count, request, body] : cases) {
        hold(id, count);
        run("bagUseItem", id);
        EXPECT_TRUE(sameBody(takeSent(request), body)) << id;
        step(0.6);                                 // longer than a double tap
    }
    // This one asks for more input before the server hears of it, so a window opens in place of a
    // request.
    hold("I4604001");
    run("bagUseItem", "I4604001");
    EXPECT_TRUE(isOpen("Panel_prompt_gaiming"));
    CmdManager::useItem("I3300001");               // there is none
    EXPECT_NOT_SENT(C_303_Int2Str2Msg);
}

TEST_F(ItemActions, TheLevelOfTheItemIsEnough) {
    enterGame({{"lv", 49}});
    // The row is the live entry of the item table, not a copy. Setting needLv changes it for
    // whatever reads the table later, hence the saved value and its return at the end. The EXPECT
    // checks in between do not leave the test when they fail, so the return is still reached; an
    // ASSERT here could skip it.
    Value row = GameConfigManager::getItemInfo("I3300001"), before = row["needLv"];
    row.set("needLv", 50);
    hold("I3300001");
    listen(EVENT_TEXT_TIPS);
    run("bagUseItem", "I3300001");
    EXPECT_NOT_SENT(C_303_Int2Str2Msg);
    EXPECT_EQ(events.size(), 1u);
    // The limit is inclusive: 49 against 50 gives one tip and no request, 50 against 50 sends.
    net().mLevel = 50;
    run("bagUseItem", "I3300001");
    EXPECT_TRUE(takeSent(C_303_Int2Str2Msg));
    row.set("needLv", before);
}

TEST_F(ItemActions, PillsOutsideTheirLevelsAreExchangedAfterAQuestion) {
    enterGame({{"lv", 300}});
    hold("I7002001", 3);
    run("bagUseItem", "I7002001");
    EXPECT_NOT_SENT(C_307_Int3Str2Msg);
    // At level 300 the use is held back by a question, and the confirmed exchange takes the whole
    // stack of 3 at once. At 200 and at 299 no question comes up, so 300 is tested right at its
    // edge.
    EXPECT_NE(promptText(), "");
    confirm();
    EXPECT_SENT(C_307_Int3Str2Msg, {{"intValue", 1}, {"intValue2", 4}, {"intValue3", 3}, {"strValue", "r"}});
    for (int level : {200, 299}) {
        net().mLevel = level;
        run("bagUseItem", "I7002001");
        EXPECT_EQ(promptText(), "") << level;
    }
}

TEST_F(ItemActions, EquipmentIsPutOnByItsType) {
    enterGame({{"lv", 700}});
    // The two request shapes name the same source, container 1 and slot 4, under different keys.
    // The general one has a target in intValue3, the other one names the target container and its
    // place 0.
    auto general = [](int target) { return Record{{"intValue", 1}, {"intValue2", 4}, {"intValue3", target}, {"strValue", "r"}}; };
    auto putOn = [](int container) { return Record{{"fromx", 1}, {"fromy", 4}, {"tox", container}, {"toy", 0}, {"realid", "r"}}; };
    struct Case { const char* id; int request; Record body; };
    // E, CE and HX pieces share one request and differ in intValue3 alone: -1, 22 and 46. Checking
    // the request number without the body would miss a mix-up among them.
    const Case cases[]{
        {"E3000001", C_304_Int3StrMsg, general(-1)},    {"SE3000001", C_339_Int3StrMsg, general(-1)},
        {"JE3000001", C_341_EquipPutOn, putOn(11)},     {"QE1004001", C_331_Int3StrMsg, general(-1)},
        {"FS3000001", C_2134_EquipPutOn, putOn(12)},    {"FS3010001", C_2136_Int3StrMsg, general(-1)},
        {"CE3001001", C_304_Int3StrMsg, general(22)},   {"BE3000001", C_3120_EquipPutOn, putOn(33)},
        {"FSE3000001", C_3243_Int3StrMsg, general(-1)}, {"ZS3000001", C_3283_Int3StrMsg, general(-1)},
        {"SQ3000001", C_3090_Int3StrMsg, general(-1)},  {"HX3007020", C_304_Int3StrMsg, general(46)},
    };
    for (const auto& [id, request, body] : cases) {
        hold(id);
        run("wearEquip", id);
        EXPECT_TRUE(sameBody(takeSent(request), body)) << id;
    }
}

TEST_F(ItemActions, TheContainerDecidesHowItIsTakenOff) {
    enterGame();
    struct Case { int container, request; };
    // The item is the same in all rows, so nothing but the container can pick the request. The
    // body keeps one shape and repeats the container as intValue.
    const Case cases[]{
        {0, C_305_Int2StrMsg},   {25, C_2135_Int2StrMsg}, {27, C_2147_Int2StrMsg}, {31, C_3121_Int2StrMsg},
        {35, C_3244_Int2StrMsg}, {40, C_3284_Int2StrMsg}, {41, C_3091_Int2StrMsg},
    };
    for (const auto& [container, request] : cases) {
        hold("E3000001", 1, container);
        run("takeOffEquip", "E3000001", container);
        EXPECT_TRUE(sameBody(takeSent(request), {{"intValue", container}, {"intValue2", 4}, {"strValue", "r"}})) << container;
    }
}

TEST_F(ItemActions, BoundItemsAskBeforeTheyAreDropped) {
    enterGame();
    // One body serves both halves, since the question changes when the request goes out and not
    // what it says. It has no count, although nine are held.
    Record request{{"intValue", 1}, {"intValue2", 4}, {"strValue", "r"}};
    hold("I2600001", 9);
    run("dropItem", "I2600001");
    EXPECT_TRUE(sameBody(takeSent(C_317_Int2StrMsg), request));
    hold("I2600001", 9, 1, 1);
    run("dropItem", "I2600001");
    EXPECT_NOT_SENT(C_317_Int2StrMsg);
    EXPECT_EQ(promptText(), "绑定物品丢弃会消失");
    confirm();
    EXPECT_TRUE(sameBody(takeSent(C_317_Int2StrMsg), request));
}

// With the practice game: the bag shows what came of it.
TEST_F(ItemActions, TheBagFollowsWhatItsTipsDo) {
    rich = true;
    enterGame({{"lv", 50}});
    serve();
    open("Panel_bag");
    // Slots count from 0 here, while the cells given to tap count from 1: cell 10 is slot 9, where
    // the piece that was worn turns up after the exchange.
    auto held = [](int container, int slot) { return net().getItemInfo(container, slot)["realId"].str(); };
    tap("list_item", 10);
    press("穿戴");
    EXPECT_EQ(held(0, 1), "gear-1");
    EXPECT_EQ(held(1, 9), "worn-1");
    CmdManager::execute("takeOffEquip", {{"posX", 0}, {"itemId", "E3001003"}});
    step(0.5);
    EXPECT_EQ(held(0, 1), "");
    EXPECT_EQ(held(1, 13), "gear-1") << "behind what the beginner's pack held";
    tap("list_item", 2);
    press("使用");
    EXPECT_EQ(net().getItemInfo(1, 1)["count"], 99) << "who is whole needs no drug";
    // Health has to be lowered on the server first, because the use just before, at full health,
    // left the count at 99. From 1 health the same two steps bring it to 98.
    server.run(R"([["set", "net_hp", 1]])");
    tap("list_item", 2);
    press("使用");
    EXPECT_EQ(net().getItemInfo(1, 1)["count"], 98) << "one drug at a time";
    tap("list_item", 3);
    press("丢弃");
    EXPECT_EQ(held(1, 2), "");
    // Page 0 of the warehouse starts at slot 0 of container 2, which is where the item is looked
    // for.
    CmdManager::execute("putToDepot", {{"data", net().getItemInfo(1, 8)}, {"currentPage", 0}});
    step(0.5);
    EXPECT_EQ(held(2, 0), "item-9");
    tap("list_item", 8);
    tap("使用");
    step(2);
    EXPECT_EQ(net().getItemInfo(1, 7)["count"], 11);
}

TEST_F(ItemActions, WhatIsThrownAwayCanBeTakenBack) {
    rich = true;
    enterGame({{"lv", 50}});
    serve();
    open("Panel_bag");
    for (int slot : {3, 10}) {                     // a stack, and gear with a life of its own
        // The copy keeps count and id from before the drop, so the comparisons at the end do not
        // depend on what becomes of the bag's own record.
        const Value before = net().getItemInfo(1, slot - 1).copy();
        tap("list_item", slot);
        tap("丢弃");
        // Three seconds are long enough to show that the dropped item is not picked up again
        // unasked; the slot has to be empty still when the request below fetches it.
        step(3);
        const Value fading = server.state()["fading"];
        // Lists of Value count from 1, so the index equal to the size is the last entry, the one
        // just dropped.
        const std::string id = fading[fading.size()]["id"].str();
        EXPECT_EQ(net().getItemInfo(1, slot - 1)["realId"].str(), "") << "and it stays on the ground by itself";
        net().sendPbMsg(C_322_BatchPickItemReq, {{"list", List{id}}});
        step(0.5);
        EXPECT_EQ(net().getItemInfo(1, slot - 1)["count"], before["count"]);
        EXPECT_EQ(net().getItemInfo(1, slot - 1)["id"], before["id"]);
    }
}
