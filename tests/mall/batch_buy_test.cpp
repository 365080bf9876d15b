/*
 * Checks the window for buying several of one thing, the treasure map shop that leads to it, and
 * the pictures of currencies. The tests change entries of the shop table in place, open a window
 * on them and read the amounts it offers. A purchase goes out either as a request to the server or
 * as a call to the function the opener passed in.
 */
#include "app/manager/config/shop.h"
#include "app/server_days.h"
#include "app/ui/items/buy_link.h"
#include "engine/skin.h"
#include "with_items.h"

class BatchBuyTest : public WithItems {
protected:
    // Reads the table afresh, so that limits and days set by one test do not reach the next.
    void TearDown() override { GameConfigManager::gameShop.load(); }
};

TEST_F(BatchBuyTest, TheMostFollowsPurseAndLimitsButIsAtLeastOne) {
    enter({{"gold", "700"}, {"giveGold", "300"}, {"bindMoney", "0"}});
    GameConfigManager::getShopInfoById("II2600001").set("personLimitCount", 2);
    GameConfigManager::getShopInfoById("II2300001").set("personLimitCount", -1);
    // The purse holds 700 + 300 = 1000, which buys 3 at 300 each. Without a moneyType the empty
    // bindMoney would buy none, yet 1 is offered; so it is with a limit of 0. A personLimitCount
    // of 2 wins over a limit of 5, and -1 sets no limit.
    struct { Record args; const char* most; } cases[]{
        {{{"price", 300}, {"moneyType", 2}}, "3"},
        {{{"price", 300}}, "1"},
        {{{"price", 0}}, "99"},
        {{{"price", 300}, {"moneyType", 12}, {"maxBuyCount", 500}}, "500"},
        {{{"price", 1}, {"moneyType", 2}, {"limit_count", 0}}, "1"},
        {{{"shopId", "II2600001"}, {"limit_count", 5}}, "2"},
        {{{"shopId", "II2300001"}, {"limit_count", 5}}, "5"},
    };
    for (const auto& [args, most] : cases) {
        args.set("itemId", "I2600001");
        // More than any case allows, so the field shows the limit and not the wish.
        args.set("count", 1000);
        open("Panel_buy_batch", args);
        EXPECT_EQ(textOf("edit_count"), most) << toJson(args);
    }
}

TEST_F(BatchBuyTest, TheOpenerMayTakeTheReplyOrTheRequest) {
    enter();
    Value got;
    Value keep = [&](const Value& what) { got = what; };
    open("Panel_buy_batch", {{"shopId", "II2600001"}, {"count", 4}, {"onBuySuc", keep}});
    EXPECT_EQ(textOf("txt_zongjia"), "80");
    tap("btn_goumai");
    EXPECT_SENT(C_327_IntStrMsg, {{"intValue", 4}, {"strValue", "II2600001"}});
    reply(0, {{"strValue", "II2600001"}, {"intValue", 3}});
    EXPECT_TRUE(got["result"] == 0 && got["msg"]["strValue"] == "II2600001");
    EXPECT_EQ(GameConfigManager::getShopInfoById("II2600001")["personLimitCount"], 3) << "what is left, too";

    step(0.5);
    open("Panel_buy_batch", {{"itemId", "I2600001"}, {"price", 1}, {"count", 7}, {"onYunYingFun", keep}});
    tap("btn_goumai");
    // This opener receives the number alone and buys by itself, so no request may go out.
    EXPECT_EQ(got, 7);
    EXPECT_NOT_SENT(C_327_IntStrMsg);
}

TEST_F(BatchBuyTest, TreasureMapsTellTheirStockAndDay) {
    enter();
    GameConfigManager::getShopInfoById("II3002001").set("buyDay", game::getSvrOpenDay() + 2);
    open("Panel_buy_cangbao");
    EXPECT_EQ(textOf("open_day"), "2天后开放购买");
    EXPECT_FALSE(shown("list", 1).get("btn_buy").visible());

    push(S_326_XGShopListResp, {{"list", List{Record{{"itemId", "II3001001"}, {"count", 4}, {"counter", -1}, {"type", 0}}}}});
    // The counter of -1 must show as 0 left, not as a negative number.
    EXPECT_EQ(textIn(shown("list", 2), "txt_left"), "0");
    // Row 1 has its button hidden, so the first button belongs to row 2 and the second to row 3.
    tap("btn_buy", 1);
    EXPECT_EQ(told(), "超出购买数量");
    EXPECT_FALSE(isOpen("Panel_buy_batch"));

    EXPECT_EQ(textIn(shown("list", 3), "txt_left"), "无限");
    tap("btn_buy", 2);
    tap("btn_goumai");
    EXPECT_SENT(C_327_IntStrMsg, {{"intValue", 1}, {"strValue", "II3000001"}});
}

TEST_F(BatchBuyTest, EachKindOfMoneyHasADrawingBesideItsPrice) {
    enter();
    // An unknown name gives the size used for a missing picture; a currency with that width has no
    // drawing.
    const Size blank = Skin::missingSize("a picture that nobody knows.png");
    for (int moneyType : {1, 2, 12, 14, 15}) EXPECT_NE(Skin::missingSize(currencyOf(moneyType).picture).w, blank.w) << moneyType;
}
