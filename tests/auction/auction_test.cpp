/*
 * Plays the auction through its windows and compares what the client sends and shows with known
 * offers. After enter() a test acts as the server itself: push() and reply() bring the answers,
 * and the requests are taken from those sent. After enterAsVeteran() a running server answers, and
 * its state can be read or changed by script, so both sides of a trade can be compared. A request
 * that was taken or cleared is gone for later checks, so the order of checks matters. listing()
 * supplies the rows for the hand-made answers, openView() and shelve() open the windows.
 */
#include "app/manager/config/items.h"
#include "app/myutil/links.h"
#include "app/ui/widgets/Com_item.h"
#include "core/clock.h"
#include "edited_tables.h"
#include "with_items.h"

namespace {

// The numbers belong together: 5 pieces at 6 each make the total of 30 in "y", which is what a
// purchase has to send. The time is what is left in milliseconds; zero or less means expired.
Value listing(const char* id, const std::string& seller, double time = 1000) {
    const Record item{{"id", "I2600001"}, {"count", 5}};
    return {{"chrid", id}, {"item", item}, {"count", 5}, {"critrate", 6}, {"y", 30}, {"time", time}, {"realId", seller}};
}

}  // namespace

class AuctionTest : public WithItems {
protected:
    // The second entry of par1 chooses the page: 1 is the market, 2 the player's own stall.
    void openView(int view) { open("Panel_bag", {{"par1", List{2, Record{{"par", view}}}}}); }

    // Takes all waiting browse requests and keeps the last, so the next call sees only what was
    // sent after this one. Lists count from 1, hence addlist[1] for the first code.
    std::string searched() {                       // last: "text order first-code page"
        Value body;
        while (Value next = takeSent(C_271_Browse)) body = next;
        return body["name"].str() + " " + body["y"].str() + " " + body["addlist"][1].str() + " " + body["currentPage"].str();
    }

    // The window gets the item's place and its realId, so that it can tell when something else has
    // come to that place.
    void shelve(const Value& item) {
        open("Panel_auction_shelves", {{"itemId", item["id"]}, {"posX", 1}, {"posY", item["currentIndexY"]}, {"realId", item["realId"]}});
    }
};

TEST_F(AuctionTest, TheMarketIsSearchedByCategoryNameOrderAndPage) {
    enter();
    const EditedTables edited(GameConfigManager::GameAuctionRole);
    Value special = GameConfigManager::GameAuctionRole["4"];
    // Adds an eleventh entry that has a name but no codes after it, which the list of
    // subcategories has to leave out.
    special.set("parRes", special["parRes"].str() + ";无编号");
    openView(1);
    EXPECT_EQ(searched(), " 0 2210 1");
    push(S_271_BrowseResp, {{"list", List{listing("a", "other"), listing("b", net().mId)}}, {"totalCount", 7}});
    // Seven offers need two pages and six fit on one, as the answer with a total of 6 shows
    // further down.
    EXPECT_EQ(textOf("txt_yeshu"), "1/2");
    EXPECT_TRUE(shown("btn_buy", 1).touchable());
    EXPECT_FALSE(shown("btn_buy", 2).touchable()) << "the player's own";

    type("img_sousuobg", "石");
    tap("btn_xiala");
    tap("list_paixu", 2);
    // The first press goes to page 2, the last one. The second press asks again but must not go on
    // to page 3.
    for (int press = 0; press < 2; ++press) {
        tap("btn_fanye_you");
        EXPECT_EQ(searched(), "石 1 2210 2");
    }
    // The total shrinks while page 2 is shown, so the window has to ask for page 1 without a tap.
    push(S_271_BrowseResp, {{"totalCount", 6}});
    EXPECT_EQ(searched(), "石 1 2210 1") << "the second page is no more";

    tap("btn_1ji", 4);
    EXPECT_FALSE(shown("lay_liebiao_2ji", 11).visible()) << "a name without codes";
    tap("lay_liebiao_2ji", 2);
    // Choosing a subcategory drops the typed text and returns to page 1, but the order stays at 1.
    EXPECT_EQ(searched(), " 1 012 1");
    tap("出售");
    tap("img_tab_goumai");
    // Leaving for the sales page and coming back restores the first category's code, while the
    // order is still kept.
    EXPECT_EQ(searched(), " 1 2210 1");
}

TEST_F(AuctionTest, ARefusedPurchaseAsksForThePageAgain) {
    enter();
    openView(1);
    push(S_271_BrowseResp, {{"list", List{listing("a", "other")}}, {"totalCount", 1}});
    // Forgets the browse request of the opening, so that the one found at the end can only come
    // from the refusal.
    sent.clear();
    tap("btn_buy");
    tap("btn_goumai_0");
    // The request names the total of 30, not the 6 for a piece, and the offer by its chrid.
    EXPECT_SENT(C_273_Int2StrMsg, {{"intValue", 30}, {"intValue2", 0}, {"strValue", "a"}});
    EXPECT_FALSE(isOpen("Panel_buy"));
    reply(-1);
    EXPECT_EQ(searched(), " 0 2210 1");
}

TEST_F(AuctionTest, OnlyAWholePriceAboveZeroIsOffered) {
    enter();
    // Only the first price is valid. The last one is all digits too, but does not fit a 32-bit
    // integer.
    for (const char* price : {"120", "0", "-5", "1.5", "12x", "", "99999999999"}) {
        open("Panel_buy", {{"id", "a"}, {"price", price}, {"item", Record{{"id", "I2600001"}}}});
        EXPECT_EQ(shown("btn_goumai_0").touchable(), price == std::string("120")) << price;
    }
}

TEST_F(AuctionTest, ALinkOfTheChatBuysItsListingAtItsPrice) {
    enter();
    // The 55 and the 120 of the link return in the purchase as the offer's id and its price. The
    // item itself is known only after the answer to C_279, so the buy button is tapped after the
    // reply.
    MyUtil::clickUrl("chatmarket_other_55_3_0_120");
    takeSent(C_279_IntStr2Msg);
    reply(0, {{"item", Record{{"id", "I2600001"}, {"realId", "55"}}}});
    tap("btn_goumai_0");
    EXPECT_SENT(C_273_Int2StrMsg, {{"intValue", 120}, {"intValue2", 0}, {"strValue", "55"}});
}

TEST_F(AuctionTest, TheStallListsAgainWhatHasExpired) {
    enter();
    openView(2);
    EXPECT_SENT(C_272_IntIdMsg, {{"intValue", 1}});
    // 93,600,000 ms are 26 hours, shown as one day and two hours. Nothing has expired yet, so
    // there is no button to list again.
    push(S_272_BrowseResp, {{"list", List{listing("a", "", 93'600'000)}}});
    EXPECT_EQ(textOf("txt_time"), "01天02时");
    EXPECT_FALSE(shown("btn_resj"));

    // Offers a and c have run out, at 0 and below it, while b still has its default second. All
    // three count for the 3/10, but the common button sends one request for each expired offer.
    push(S_272_BrowseResp, {{"list", List{listing("a", "", 0), listing("b", ""), listing("c", "", -4)}}});
    EXPECT_EQ(textOf("max_sell"), "上架物品：3/10");
    tap("btn_resj");
    EXPECT_SENT(C_280_IntStrMsg, {{"intValue", 1}, {"strValue", "a"}});
    EXPECT_SENT(C_280_IntStrMsg, {{"intValue", 1}, {"strValue", "c"}});
    // The second row is b, which still runs, so its menu has the cry but no new listing.
    tap("btn_caozuo", 2);
    EXPECT_FALSE(shown("重新上架"));
    tap("吆喝");
    EXPECT_SENT(C_277_IdMsg, {{"strValue", "b"}});
}

TEST_F(AuctionTest, AMarketOrStallMayBecomeEmpty) {
    enter();
    openView(1);
    push(S_271_BrowseResp, {{"list", List{listing("a", "other")}}, {"totalCount", 1}});
    // An answer without any list must clear the rows of the one before, not leave them standing.
    push(S_271_BrowseResp, {{"totalCount", 0}});
    EXPECT_FALSE(shown("btn_buy"));
    tap("出售");
    // Either answer can bring an empty stall. One with the result -1 must leave the row alone, and
    // only the accepted one with a total of 0 removes it.
    for (int taken : {S_272_BrowseResp, S_275_BrowseResp}) {
        push(S_272_BrowseResp, {{"list", List{listing("a", "")}}});
        push(taken, {}, -1);
        EXPECT_EQ(textOf("max_sell"), "上架物品：1/10") << "refused";
        push(taken, {{"totalCount", 0}});
        EXPECT_EQ(textOf("max_sell"), "上架物品：0/10");
        EXPECT_FALSE(shown("btn_caozuo"));
    }
}

TEST_F(AuctionTest, ASaleCarriesTheTotalAndRefusesBadPrices) {
    enter();
    shelve(put(3, "I2600001", 9000));
    tap("btn_max");
    type("edit_danjia", "1");
    tap("btn_shangjia");
    // A price of 1 is a number but below the least of 2, so it gets a floating text. An empty or
    // far too high one gets a dialog, which has to be confirmed before the next try.
    EXPECT_EQ(told(), "单价最少为2钻");
    for (const char* price : {"", "999999"}) {
        type("edit_danjia", price);
        tap("btn_shangjia");
        EXPECT_EQ(promptText(), "单价不正确") << price;
        confirm();
    }
    EXPECT_NOT_SENT(C_274_HangSold);

    type("edit_count", "5");
    type("edit_danjia", "6");
    // A total of 5 * 6 = 30 costs a fee of 2; the 80 of the veteran's sale below costs 4.
    EXPECT_EQ(textOf("txt_shouxu"), "2");
    tap("btn_shangjia");
    EXPECT_SENT(C_274_HangSold,
                {{"type", 2},
                 {"realId", "r3"},
                 {"currentIndexX", 1},
                 {"currentIndexY", 3},
                 {"count", 5},
                 {"status", 0},
                 {"counter", 30},
                 {"name", "强化石"},
                 {"x", 1}});
}

TEST_F(AuctionTest, AnotherItemInTheSlotIsNotSold) {
    enter();
    shelve(put(3, "I2600001", 9));
    type("edit_danjia", "6");
    // Replaces the item after the window was opened, at the same slot but with another realId. The
    // sale must compare the realId, or the wrong item would go.
    put(3, "I2700003", 9).set("realId", "another");
    tap("btn_shangjia");
    EXPECT_NOT_SENT(C_274_HangSold);
    EXPECT_FALSE(isOpen("Panel_auction_shelves"));
}

TEST_F(AuctionTest, TheTimeOfAnOfferRunsOut) {
    constexpr double kHour = 3600;
    enterAsVeteran();
    for (const char* left : {"01天04时", "03时59分", "已过期"}) {
        openView(2);
        step(1);
        EXPECT_EQ(textOf("txt_time", 1), left);
        LayerManager::close("Panel_bag");
        // Moves only the wall clock, by 25 hours. With 28 hours and 59 minutes left the first text
        // drops the minutes; 3:59 remain after the first jump, and the second passes the end. The
        // window is closed before and opened again, so each round starts with a fresh page.
        Clock::setManual(Clock::now(), Clock::wallSeconds() + 25 * kHour);
        step(1);
    }
}

TEST_F(AuctionTest, TheVeteranBuysSellsAndTakesDown) {
    enterAsVeteran();
    play("btn_paimai");
    EXPECT_TRUE(shown("btn_buy", 6));
    double diamonds = net().mGold;
    int stones = held("I2600001");
    tap("btn_buy", 1);                             // the cheapest: 200 stones at 4
    press("btn_goumai_0");
    EXPECT_EQ(net().mGold, diamonds - 800);
    EXPECT_EQ(held("I2600001"), stones + 200);

    tap("出售");
    int position = 1;
    while (Com_item(shown("lay_bag", position).id()).getItemID() != "I2700002") ASSERT_LT(++position, 30);
    int gems = held("I2700002");
    tap("lay_bag", position);
    tap("上架");
    type("edit_danjia", "40");
    tap("btn_add");
    EXPECT_EQ(textOf("txt_shouxu"), "4");
    // Both purses are added up, so it does not matter which of them pays the fee.
    diamonds = net().mGold + net().mBindGold;
    press("btn_shangjia");
    EXPECT_EQ(net().mGold + net().mBindGold, diamonds - 4);
    EXPECT_EQ(held("I2700002"), gems - 2);
    // Two gems at 40 each; the button before raised the count from 1 to 2.
    EXPECT_EQ(textIn(shown("ListView_5", 4), "txt_zongjianum_0"), "80");
    tap("btn_caozuo", 4);
    press("吆喝");
    const Value cry = net().mChatHistroy[net().mChatHistroy.size()];
    EXPECT_EQ(plainText(cry["msg"].str()), "[我]:出售二级攻击宝石*2 单价【40】钻石 购买");
    press("下架");
    EXPECT_EQ(held("I2700002"), gems);
    EXPECT_EQ(textOf("max_sell"), "上架物品：3/10");

    tap("btn_caozuo", 3);
    press("重新上架");                             // at 9 diamonds a piece, where the mall asks 20
    // Makes the first waiting buyer due at once, so that the next steps bring the sale and its
    // mail.
    server.state()["auction"]["buyers"][1].set("comesAt", 0);
    step(2);
    const Value box = server.state()["mail"]["box"];
    EXPECT_EQ(box[box.size()]["money"][1]["intValue2"], 450);
    EXPECT_EQ(server.state()["auction"]["stall"].size(), 2);
}

TEST_F(AuctionTest, GearIsFoundByItsKind) {
    enterAsVeteran();
    openView(1);
    tap("btn_1ji", 2);
    // Counts the offers seen, since with empty lists the comparison in the loop would pass without
    // checking anything.
    int found = 0;
    for (int kind = 1; kind <= 12; ++kind) {
        play("lay_liebiao_2ji", kind);
        for (const Value& offer : listOf("list_sell").getData().items()) {
            if (!offer["item"]) continue;
            ++found;
            // The buttons count from 1 and the places from 0.
            EXPECT_EQ(GameConfigManager::getItemInfo(offer["item"]["id"])["place"], kind - 1);
        }
    }
    EXPECT_EQ(found, 4) << "three of the market, and one of the veteran's own";
}

TEST_F(AuctionTest, WhoIsAwayForDaysFindsHisGoodsSoldAndTheMarketFull) {
    enterAsVeteran();
    // Makes room in the market, empties the mailbox and lists five stones for 48 hours
    // (172,800,000 ms). The new offer is the last of the stall, and a buyer is awaited for it.
    server.run(R"~([["remove", "auction.market[1]"], ["set", "mail.box", []],
                    ["do", "list at auction", {"id": "I2600001", "count": 5, "price": 50, "time": 172800000}],
                    ["do", "await buyer", "${auction.stall[size(auction.stall)].chrid}"]])~");
    // A reference, so that the sizes after the jump are the new ones, while onSale and own keep
    // the old. The jump of three days passes the end of the 48 hours.
    const Value& auction = server.state()["auction"];
    const size_t onSale = auction["market"].size(), own = auction["stall"].size();
    Clock::setManual(Clock::now(), Clock::wallSeconds() + 3 * 86'400);
    step(2);
    EXPECT_EQ(auction["stall"].size(), own - 1);
    EXPECT_EQ(auction["market"].size(), onSale + 1);
}

TEST_F(AuctionTest, APieceThatIsTakenDownIsTheOneThatWasOffered) {
    enterAsVeteran();
    server.run(R"([["give", ["_E3012001", 1]]])");
    step(1);
    const Value piece = net().getItemById({}, "E3012001");
    const std::string id = piece["realId"].str();
    // Marks this very piece with a 77. A new piece made from the item id alone would come back
    // without it.
    server.run(R"([["set", "items[realId='%s'].list", [{"intValue": 77, "intValue2": 1}]]])", {id});
    // Sent without the window, as only the server's handling of the piece matters here.
    net().sendPbMsg(C_274_HangSold, {{"realId", id}, {"count", 1}, {"counter", 300}});
    step(1);
    EXPECT_FALSE(net().getItemById({}, "E3012001"));
    const Value stall = server.state()["auction"]["stall"];
    net().sendPbMsg(C_275_IdMsg, {{"strValue", stall[stall.size()]["chrid"]}});
    step(1);
    EXPECT_EQ(net().getItemById({}, "E3012001")["list"][1]["intValue"], 77);
}
