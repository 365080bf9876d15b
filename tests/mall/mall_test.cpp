/*
 * Plays the shop as a client does: one test buys through the buttons and compares labels, diamonds
 * and bag before and after, one feeds hand-written list replies to the open panel, and one sends
 * the purchase request itself and reads the answer code.
 */
#include "app/manager/config/shop.h"
#include "client_test.h"
#include "practice/ways.h"

using MallTest = ClientTest;

TEST_F(MallTest, BuyingLimitedGoodsLowersTheirCount) {
    enterAsVeteran();
    Player::tapTopButton("商城");
    EXPECT_EQ(textOf("txt_limit", 1), "今日剩余3次");
    const Value goods = GameConfigManager::getAllGoodsInfo()["M02400003"];
    const Value item = goods["itemId"];
    const double held = int(net().getItemCountAll(item));
    const double diamonds = net().getDiamond();
    press("btn_buy", 1);
    press("购买");
    EXPECT_EQ(textOf("txt_limit", 1), "今日剩余2次");
    EXPECT_EQ(net().getDiamond(), diamonds - goods["currPrice"].num());
    EXPECT_EQ(int(net().getItemCountAll(item)), held + 1);
}

TEST_F(MallTest, TodaysLimitCountsBeforeThatForLife) {
    enterGame({{"lv", 60}});
    open("Panel_shop", {{"tab", 9}});
    step(1);
    auto limit = [this](int today, int forLife) {
        push(S_326_XGShopListResp, {{"list", List{Record{{"itemId", "M02400003"}, {"count", today}, {"counter", -1}, {"type", forLife}}}}});
        step();
    };
    // A count of -1 for today makes the label fall back to the count for life, here 2. A 0 for
    // today still wins over the 5 for life and leaves the label empty.
    limit(-1, 2);
    EXPECT_EQ(textOf("txt_limit", 1), "剩余2次");
    limit(0, 5);
    EXPECT_EQ(textOf("txt_limit", 1), "");
}

TEST_F(MallTest, ALookThatThePlayerOwnsIsNotSoldAgain) {
    enterAsVeteran();
    auto buy = [](const char* goods) {
        int result = 0;
        net().sendPacketCallBack(C_327_IntStrMsg, {{"strValue", goods}, {"intValue", 1}}, [&result](const Value&, int answer) {
            result = answer;
        });
        // The callback writes to a local by reference, so the answer has to arrive in this step,
        // before the lambda returns.
        step();
        return result;
    };
    constexpr char kOwnedShield[] = "M429005001", kOtherShield[] = "M429005003";
    EXPECT_EQ(buy(kOwnedShield), -1);
    EXPECT_EQ(buy(kOtherShield), 0);
}
