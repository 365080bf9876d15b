// The warehouse, the XuMi space, the exchange and the insurance.
#include "app/UserConfig.h"
#include "bag/bag_fixture.h"
#include "core/json.h"

// Works the storage windows by taps, swipes and typed counts. The tests that call openWarehouse
// play the server themselves: they take a page request with takeSent, answer it with reply and
// look at the cells, so the order of request, page change and answer is in their hands. The others
// enter as the veteran and mostly let the practice game answer, comparing counts before and after.
// Tips have to be recorded with listen before said can read them.
class Stores : public BagTest {
protected:
    // The end of the membership is set far ahead of the server's time so that the given level
    // counts. Opening the tab asks for the first page at once; a test that looks for a later page
    // request has to take this one away first.
    void openWarehouse(int vip) {
        enterGame({{"vip", vip}});
        net().setPlayerValue(Const::attr_Vip1_EndTime, net().getServerTime() + 1e9);
        open("Panel_bag", {{"tab", 3}});
        listen(EVENT_TEXT_TIPS);
    }
    // The drag has its middle at the point 32, 32 of the first cell: 40 upwards runs from 12 to
    // 52. It thus begins on an item if the cell holds one, which the test of swipes against taps
    // relies on.
    static void swipe(float upwards) {
        Vec2 start = shown("list_cangku", 1).toWorld({32, 32 - upwards / 2});
        Player::drag(start, start + Vec2{0, upwards});
    }
    // Pages count from 0 and hold 30 slots, so page 1 begins with slot 30.
    static Record page(int container, int index) { return {{"intValue", container}, {"intValue2", index}, {"intValue3", 30}}; }
};

TEST_F(Stores, TheVeteranStoresOneThenAllAndTakesThemOut) {
    enterAsVeteran();
    step(3);                                       // the pet brings what lies in the town
    tap("btn_bag");
    play("img_tab_cangku");
    EXPECT_EQ(textOf("txt_cangkunum"), "仓库空间：9/120");
    int carried = net().getBagCount();
    tap("list_bag", numberOfCell("gear-2"));
    play("放入");
    // Nine places were taken, so the stored piece lands in the tenth cell.
    EXPECT_EQ(cell(10, "list_cangku").getItemID(), "E3006030");
    EXPECT_EQ(textOf("txt_bagnum"), formatText("背包空间：%d/148", {carried - 1}));

    play("btn_gradedown");
    play("btn_save");
    // The next page is empty and takes 30 at most, however much is carried. Taking out empties
    // this page alone, which is why the 10 on the first page are still counted afterwards.
    int moved = std::min(30, carried - 1);
    EXPECT_EQ(textOf("txt_cangkunum"), formatText("仓库空间：%d/120", {10 + moved}));
    play("btn_storege");
    play("btn_get");
    EXPECT_EQ(textOf("txt_cangkunum"), "仓库空间：10/120");
    EXPECT_EQ(net().getBagCount(), carried - 1);
}

TEST_F(Stores, LockedPagesAreRefusedToASwipeAndAChoiceButNotToASingleStep) {
    openWarehouse(2);
    EXPECT_TRUE(sameBody(takeSent(C_344_Int3StrMsg), page(2, 0)));
    swipe(-40);
    EXPECT_EQ(said(), "黑卡特权开启");
    // Too short to turn the page: 10 gives no request, 40 does.
    swipe(10);
    EXPECT_NOT_SENT(C_344_Int3StrMsg);
    swipe(40);
    EXPECT_TRUE(sameBody(takeSent(C_344_Int3StrMsg), page(2, 1)));
    swipe(40);
    EXPECT_EQ(said(), "V4开启");
    tap("lay_page_btn", 10);
    EXPECT_EQ(said(), "V12开启");
    EXPECT_NOT_SENT(C_344_Int3StrMsg);
    // The refused swipe and choice left the window on page 1, so the single step asks for page 2,
    // the very page the swipe was refused.
    tap("btn_gradedown");
    EXPECT_TRUE(sameBody(takeSent(C_344_Int3StrMsg), page(2, 2)));

    net().setPlayerValue(Const::attr_heika_state, 1);      // a card that ran out
    // Button 12 leads to the second page of container 37, whose slot 30 is therefore the first
    // cell. With the card run out the filled cell stays unlocked and the empty one beside it is
    // locked.
    tap("lay_page_btn", 12);
    EXPECT_TRUE(sameBody(takeSent(C_344_Int3StrMsg), page(37, 1)));
    reply(0, {{"type", 1}, {"addList", List{item("I2100001", 30, 1, 37)}}});
    EXPECT_EQ(textOf("txt_cangkunum"), "黑卡空间：1/150");
    EXPECT_TRUE(shown("panel_heika"));
    EXPECT_FALSE(cell(1, "list_cangku").isClock());
    EXPECT_TRUE(cell(2, "list_cangku").isClock());
}

TEST_F(Stores, ALateAnswerStaysOffTheNextPage) {
    openWarehouse(2);
    takeSent(C_344_Int3StrMsg);
    tap("btn_gradedown");
    // This answers the request for page 0 after the window has moved on to page 1. Slot 0 must not
    // appear in the first cell, which now stands for slot 30.
    reply(0, {{"type", 1}, {"addList", List{item("I2100001", 0, 1, 2)}}});
    EXPECT_FALSE(cell(1, "list_cangku").getItemID());
    takeSent(C_344_Int3StrMsg);
    // The answer brings slots 0 and 30 together. Taking out all on page 1 must move the second of
    // them and leave the item of the hidden page where it is.
    reply(0, {{"type", 2}, {"addList", List{item("I2100001", 0, 1, 2), item("I2100002", 31, 1, 2)}}});
    tap("btn_get");
    Value moves = takeSent(C_3019_ItemMoves)["itemMoves"];
    EXPECT_EQ(moves.size(), 1u);
    EXPECT_EQ(moves[1]["realId"], "I2100002");
}

TEST_F(Stores, PuttingAllWaitsUntilThePageHasToldItsRoom) {
    openWarehouse(2);
    put(0, "I2100001");
    takeSent(C_344_Int3StrMsg);
    // The first page is answered, the second is not yet. Until its answer comes the client cannot
    // know which places are free there, so the button sends nothing.
    reply(0);
    tap("btn_gradedown");
    tap("btn_save");
    EXPECT_NOT_SENT(C_3019_ItemMoves);
    takeSent(C_344_Int3StrMsg);
    reply(0);
    tap("btn_save");
    EXPECT_EQ(takeSent(C_3019_ItemMoves)["itemMoves"][1]["currentPage"], 1);
}

TEST_F(Stores, TheModeDecidesWhatATapDoesAndASwipeIsNoTap) {
    openWarehouse(2);
    takeSent(C_344_Int3StrMsg);
    reply(0, {{"type", 1}, {"addList", List{item("I2100001", 0, 1, 2)}}});
    tap("list_cangku", 1);
    EXPECT_TRUE(shown("取出"));
    EXPECT_NOT_SENT(C_316_ItemMove);
    // Without the tick a tap shows the tip and a double tap moves the item into container 1. With
    // the tick, which is kept in the user's settings, a single tap moves it.
    doubleTap("list_cangku", 1);
    EXPECT_EQ(takeSent(C_316_ItemMove)["indexX"], 1);
    tap("btn_gradeup");                            // puts the tip away
    tap("check_click");
    EXPECT_EQ(UserConfig::getConf("BagStoreState"), 1);
    slowTap("list_cangku", 1);
    EXPECT_TRUE(takeSent(C_316_ItemMove));
    step(0.5);
    // The swipe starts on the filled cell while a single tap would take the item out. It has to
    // turn the page and send no move.
    swipe(30);
    EXPECT_TRUE(takeSent(C_344_Int3StrMsg));
    EXPECT_NOT_SENT(C_316_ItemMove);
}

TEST_F(Stores, TheSpaceTakesItsSubTypeAndGivesByCount) {
    enterAsVeteran();
    open("Panel_bag_xumi");
    step();
    auto stored = [] { return cell(1, "list_xm_bag").param().count.i(); };
    EXPECT_EQ(stored(), 1540);
    int carried = held("I2600001");
    play("btn_cunru");
    EXPECT_EQ(stored(), 1540 + carried);
    listen(EVENT_TEXT_TIPS);
    // The first press has stored the whole stack, so the second finds nothing that fits.
    tap("btn_cunru");
    EXPECT_EQ(said(), "暂无可放入物品");
    doubleTap("list_bag", 1);
    EXPECT_EQ(said(), "类型不符");

    tap("check_click");
    slowTap("list_xm_bag", 1);
    type("edit_count", "40");
    play("btn_ok");
    // Of 1540 plus the carried ones, 40 are taken out again: 1500 plus the carried ones remain.
    EXPECT_EQ(stored(), 1500 + carried);
    EXPECT_EQ(held("I2600001"), 40);
}

TEST_F(Stores, TheSpaceIsActivatedAtFirstAndAfterItsTime) {
    enterAsVeteran();
    // A start of 0 means not yet activated, a start of 1 lies so far back that the time has run
    // out. Both cost ten stones and keep the stored 1540, but the button for putting in all is
    // missing after expiry.
    struct { double start; const char* button; bool offersPutAll; } cases[]{{0, "btn_active", true}, {1, "btn_acitve_2", false}};
    for (const auto& [start, button, offersPutAll] : cases) {
        net().mXuMiStartTime = start;
        open("Panel_bag_xumi");
        EXPECT_EQ(bool(shown("btn_cunru")), offersPutAll);
        int stones = held("I5600077");
        play(button);
        EXPECT_EQ(held("I5600077"), stones - 10);
        EXPECT_FALSE(shown(button));
        EXPECT_EQ(cell(1, "list_xm_bag").param().count, 1540);
        shut("Panel_bag_xumi");
    }
}

TEST_F(Stores, TwoItemsAreExchangedForOne) {
    enterAsVeteran();
    tap("btn_bag");
    tap("img_tab_zhihuan");
    doubleTap("list_right", 2);
    EXPECT_EQ(cell(2, "list_right").getItemID(), "I4010004") << "a stack of one has left the grid";
    tap("check_click");
    // The double tap has filled one of the two slots, so one of these two taps finds room and the
    // other takes nothing from the stack.
    slowTap("list_right", 1);
    slowTap("list_right", 1);
    EXPECT_EQ(cell(1, "list_right").param().count, 2) << "there are two slots";
    EXPECT_EQ(cell(1, "list_left").getItemID(), "I4010002");
    slowTap("icon_left");
    // The remaining item has moved over and the right slot is the free one. The next tap adds a
    // second I4010001, which makes the pair in the request below.
    EXPECT_FALSE(shown("icon_right"));
    slowTap("list_right", 1);

    // The practice game is silenced so that the first request stays unanswered; the second press
    // in that time must not send another.
    serve(false);
    tap("btn_jinglian");
    tap("btn_jinglian");
    EXPECT_SENT(C_348_Str2Msg, {{"strValue", "I4010001"}, {"strValue2", "I4010001"}});
    EXPECT_NOT_SENT(C_348_Str2Msg);
    reply(0, {{"strValue", "_I4010005"}});
    EXPECT_TRUE(shown("icon_reward"));
    EXPECT_FALSE(shown("icon_left"));

    serve();
    slowTap("list_right", 1);
    slowTap("list_right", 1);
    double money = net().mMoney;
    play("btn_jinglian");
    EXPECT_EQ(net().mMoney, money - 100000);
    EXPECT_TRUE(shown("icon_reward"));
}

TEST_F(Stores, InsuranceIsBoughtForOnePlaceOrForAll) {
    enterAsVeteran();
    // The practice game gets its rule for buying here. A negative place matches all rows of the
    // type, which is how one request insures a whole tab; otherwise the place has to match.
    server.setRule("2161", parseJson(R"~([["for", "row in GameTouBaoCfgs", [
        ["if", "row.type == req.intValue && (req.intValue2 < 0 || row.place == req.intValue2)", [
            ["add", "bag.insured[intValue=row.type, intValue2=row.place].intValue3", "${req.intValue3}"]]]]]])~"));
    tap("btn_bag");
    play("img_tab_toubao");
    auto charges = [](int number) { return shown("list_item", number).get<Text>("txt_value").text(); };
    EXPECT_EQ(charges(1), "8");
    type("edit_count", "150");
    // The typed 150 is cut to 99, at 100 diamonds each. The 8 charges thus grow to 107. Choosing
    // another place puts the number back to one, so 100 is shown.
    EXPECT_EQ(textOf("txt_diamond"), "9900");
    play("btn_toubao");
    EXPECT_EQ(charges(1), "107");
    tap("list_item", 3);
    EXPECT_EQ(textOf("txt_diamond"), "100");

    tap("tab_3");
    tap("btn_toubao_all");
    EXPECT_EQ(promptText(), "是否花费<font color='#00FF00'>2000</font>钻石将当前页签所有装备投保一次");
    confirm();
    step();
    EXPECT_EQ(charges(10), "1");
    play("tab_1");
    // Buying for all covers the open tab alone: the first tab keeps its 107, and its third place,
    // which was chosen but not bought, stays at 0.
    EXPECT_EQ(charges(1), "107");
    EXPECT_EQ(charges(3), "0");
}
