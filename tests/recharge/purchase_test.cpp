// The recharge state, and the roads that a purchase takes.
#include "app/UserConfig.h"
#include "app/const/Const.h"
#include "app/manager/config/invest.h"
#include "app/manager/config/recharge.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/manager/recharge/VipManager.h"
#include "app/session.h"
#include "client_test.h"
#include "engine/files.h"
#include "engine/game_hall.h"
#include "native/channel_sdk.h"

using namespace Const;
using namespace VipManager;

namespace {

// Goods ids go into the first argument of sendRecharge and the pack's id into the second, where 0
// stands for no pack.
constexpr int kSixYuan = 20001, kFreeGoods = 20100, kMonthGoods = 20201, kFreePack = 11003;

// Each test sends an order through sendRecharge, supplies what the server or the SDK would say,
// and reads the outcome from the player's values, the messages sent and the red checks.
class PurchaseTest : public ClientTest {
protected:
    // The types are joined in their order, so one comparison covers both which tabs are listed and
    // where each stands.
    static std::string tabs() {
        std::string text;
        for (const Value& type : getTabHdTypeArr().items()) text += (text.empty() ? "" : " ") + type.str();
        return text;
    }
    // What the SDK is asked to pay after this order; nothing when it is not asked.
    Value payment(int goods, int gift = 0, const char* order = "order-1") {
        // Cleared first, since a pay call left by an earlier order would pass for this one's.
        ChannelSdk::calls().clear();
        sendRecharge(goods, gift);
        EXPECT_SENT(C_3004_Int2IdMsg, {{"intValue", goods}, {"intValue2", gift}});
        // The SDK is asked only after the server has answered with an order in strValue, so the
        // reply must come before the calls are searched.
        reply(0, {{"strValue", order}});
        for (const auto& call : ChannelSdk::calls())
            if (call.func == "pay") return call.argument;
        // An empty Value counts as false, which lets a test write EXPECT_FALSE(payment(...)) for
        // an order that never reached the SDK.
        return {};
    }
};

TEST_F(PurchaseTest, ThePracticeGamePaysAnOrderAtOnce) {
    enterAsVeteran();
    const double gold = net().getPlayerValue(attr_gold).num(), exp = net().getPlayerValue(attr_Vip_Exp).num();
    for (int times = 0; times < 2; ++times) {
        sendRecharge(kSixYuan);
        step();
    }
    // Two orders of 600 make 1200 and the single bonus adds 600. The VIP experience has no bonus,
    // so it rises by 1200 alone.
    EXPECT_EQ(net().getPlayerValue(attr_gold).num(), gold + 1200 + 600) << "the bonus comes once";
    EXPECT_EQ(net().getPlayerValue(attr_Vip_Exp).num(), exp + 1200);
    EXPECT_EQ(getRechargeCount(), 1);

    EXPECT_TRUE(checkVipRed(recharge_mrlb, kFreePack));
    sendRecharge(kFreeGoods, kFreePack);
    sendRecharge(20101, 11004);
    sendRecharge(20006);
    step();
    // The data is asked for after the step, when the orders above have been handled, and needs a
    // step of its own before the counts are read.
    initVipData();
    step();
    EXPECT_EQ(getGiftHasBuyCount("11003"), 1);
    // Pack 11003 has a count of 1 under its own id, yet only 11004 enters the total of its page.
    EXPECT_EQ(getGameGiftCount(recharge_mrlb), 1) << "free packs do not count";
    EXPECT_FALSE(checkVipRed(recharge_mrlb));
    EXPECT_TRUE(checkVipRed(recharge_ljcz));
    EXPECT_EQ(net().getPlayerValue(net_vip), 7);
}

TEST_F(PurchaseTest, WhoTakesAFreePackHasNotRecharged) {
    enterGame({{"lv", 60}});
    serve();
    // Gives 0, 1 or 2: how many of the two first-recharge events the server has noted. The state
    // is read afresh on each call.
    const auto reached = [this] {
        const Value events = server.state()["activity"]["of"];
        return bool(events[Activity_First]) + bool(events[Activity_First2]);
    };
    // The rows build on each other. Only the two priced orders raise the number, from 0 to 1 and
    // from 1 to 2; the free goods leave it as it was, with either pack.
    for (const auto& [goods, gift, gifts] :
         {std::tuple{kFreeGoods, kFreePack, 0}, {kSixYuan, 0, 1}, {kFreeGoods, 21001, 1}, {kSixYuan, 0, 2}}) {
        sendRecharge(goods, gift);
        step();
        EXPECT_EQ(reached(), gifts) << goods << " " << gift;
    }
}

TEST_F(PurchaseTest, AnEndedMonthCardRunsAgainWhenItIsBought) {
    enterGame();
    // The card's status is 1, but its end, second 1000, is long past, so it does not count as
    // held.
    push(S_3006_OpenRechargeResp, {{"cardMap", List{Record{{"strValue", "201"}, {"intValue", 1}, {"intValue2", 1000}}}}});
    EXPECT_FALSE(checkHaveCard());
    push(S_3005_Int2IdMsg, {{"intValue", kMonthGoods}, {"intValue2", 7102001}});
    // The 30 days, 2,592,000 seconds, run from now and not from the old end. The tolerance of 2
    // covers seconds that pass during the test.
    EXPECT_NEAR(getCardData(kMonthCard)["intValue2"].num(), net().getServerTimeSecond() + 30 * 86400, 2);
    EXPECT_TRUE(checkVipRed(recharge_zszs));
    EXPECT_EQ(getGiftHasBuyCount(7102001), 0);
}

TEST_F(PurchaseTest, TheTabsFollowTheDayAndWhatWasBought) {
    enterGame({{"lv", 120}});
    // Moving the opening back by whole days, in milliseconds, makes the server older without
    // touching the clock.
    auto passDays = [](int days) { net().serverOpenTime -= days * 86400000.0; };
    EXPECT_EQ(tabs(), "7 999 4 998 5 1 2 6");

    passDays(23);
    net().mVipCzjjPoint = 1;
    setVipCardData(recharge_zszs, kPermanentCard, 1);
    EXPECT_EQ(tabs(), "4 997 998 1 2 6 999 7");

    net().setPlayerValue(attr_sclb_jbp_status, -1);
    net().mVipCzjjPoint = 2;
    for (const Value& row : GameConfigManager::getGameLeijichongzhi().items()) net().continuityMaps.set(row["id"], 2);
    EXPECT_EQ(tabs(), "4 996 1 2 6 7");
    // A start that lies a minute ahead takes 996 off the list, while the other tabs keep their
    // order.
    UserConfig::setConf("gjjbpStartTime", net().getServerTimeSecond() + 60);
    EXPECT_EQ(tabs(), "4 1 2 6 7");
    // A value that could light the dot is set on purpose: a page missing from the tabs must stay
    // dark whatever its state.
    net().mSclbJbp = 2;
    EXPECT_FALSE(checkVipRed(recharge_gjjbp)) << "it is no tab";
}

TEST_F(PurchaseTest, TheChannelDecidesWhatTheSdkIsToldToPay) {
    startClient("ios");
    enterGame();
    // A reference to the device that the client itself reads, so each change below holds from the
    // next order on.
    auto& device = PlatformManager::device();
    device.channel = "328";
    EXPECT_EQ(payment(10001)["productId"], "142379");
    EXPECT_EQ(payment(10001)["count"], 600);
    EXPECT_EQ(payment(10102, 41001)["goodsName1"], "礼包");
    EXPECT_FALSE(payment(10001, 0, "")) << "no order, no payment";
    // The cancelled goods are 10102, not 10001: the last order for 10001 came back empty and never
    // became a payment, so the one before it is still the current one.
    ChannelSdk::send("onPayCancel");
    step();
    EXPECT_SENT(C_3039_IdMsg, {{"strValue", "10102"}});
    device.platformId = "porlan";
    EXPECT_EQ(payment(10000)["productId"], "qelnImport001");
    device.platformId = "vbr";
    EXPECT_EQ(payment(10001)["count"], 1);

    device.platformId = "ferro";
    device.channel = "550";
    device.age = 18;
    EXPECT_TRUE(payment(10001));
    // One year below the age that paid a moment ago. payment() expects the order message here too,
    // so what the age holds back is the call to the SDK.
    device.age = 17;
    EXPECT_FALSE(payment(10001));
    EXPECT_TRUE(promptText().starts_with("根据健康系统限制"));
}

TEST_F(PurchaseTest, OnlyAPaymentThatHasBegunMayBePaidOnceTheLineWasLost) {
    startClient("android");
    enterGame();
    // Plays one purchase up to a lost connection and tells whether the goods may have been paid.
    // An empty whatTheSdkSays means that the SDK stayed silent.
    const auto mayBePaidAfter = [this](int result, const char* order, const std::string& whatTheSdkSays = {}) {
        sendRecharge(kSixYuan);
        EXPECT_TRUE(takeSent(C_3004_Int2IdMsg));
        reply(result, result == 0 ? Value(Record{{"strValue", order}}) : Value());
        if (!whatTheSdkSays.empty()) ChannelSdk::send(whatTheSdkSays);
        step();
        // Raising the count of ended connections stands for the lost line. It must come after the
        // SDK has spoken, as the question is what was known by then.
        ++net().connectionsEnded;
        const bool maybe = mayBePaid(kSixYuan);
        // The notice settles the purchase, so the next call starts with nothing open for the same
        // goods.
        push(S_3005_Int2IdMsg, {{"intValue", kSixYuan}});
        EXPECT_FALSE(mayBePaid(kSixYuan)) << "its notice has come";
        return maybe;
    };
    EXPECT_FALSE(mayBePaidAfter(-1, "")) << "the order was refused";
    EXPECT_FALSE(mayBePaidAfter(0, "order-1", "onPayCancel"));
    // Silence counts as a possible payment, and so does a reported one whose notice is still to
    // come.
    EXPECT_TRUE(mayBePaidAfter(0, "order-1"));
    EXPECT_TRUE(mayBePaidAfter(0, "order-1", "onPay"));
}

TEST_F(PurchaseTest, NoOrderGoesOutForUnknownGoodsNorForTheGameHallsDialog) {
    enterGame();
    sendRecharge(123);
    PlatformManager::device().platformId = "kzgame";
    const std::string before = GameHall::lastAddress();
    hearFloatingTexts();
    sendRecharge(9009);
    // Covers both orders above: goods 123 are unknown, and 9009 belongs to the dialog of the game
    // hall.
    EXPECT_NOT_SENT(C_3004_Int2IdMsg);
    EXPECT_EQ(GameHall::lastAddress(), before) << "no pay host is set";
    EXPECT_EQ(told(), "充值暂未开放");

    const std::string file = "src/app/data/PlatformConfig.json";
    Files::write("update/" + file, R"({"services": {"payHost": "https://pay", "payAppId": 7}})");
    // At the front of the search path the written file is found before the one that the game
    // brings along.
    Files::addSearchPath(Files::writablePath() + "update", Files::At::front);
    // Without the reset the platform info read earlier would stay in use, and with it the missing
    // pay host.
    PlatformManager::resetPlatformInfo();
    sendRecharge(9009);
    PlatformManager::resetPlatformInfo();
    // Decoded, the parameter is a list with commas: buy, the goods, 0, the server's id and the
    // player's id.
    EXPECT_EQ(GameHall::lastAddress(),
              "kzgameprotocol:///openembedwebdialog Caption=支付 Width=700 Height=600 New=1 Url=https://pay/plat/social_hall/"
              "app_frame/index_v4.html?appid=7&param=buy%2C9009%2C0%2C" +
                  game::mServerID + "%2C" + net().mId);

    sendRecharge(kFreeGoods, kFreePack);
    EXPECT_SENT(C_3004_Int2IdMsg, {{"intValue", kFreeGoods}, {"intValue2", kFreePack}});
}

TEST_F(PurchaseTest, ThePlatformThatPaysByCodeShowsItForPricedGoodsOnly) {
    startClient("android");
    enterGame();
    PlatformManager::device().platformId = "pemtix";
    // payment() expects the order message in both cases; they differ in whether the SDK is called
    // afterwards.
    EXPECT_TRUE(payment(kFreeGoods, kFreePack));
    EXPECT_FALSE(isOpen("Panel_quick_recharge"));
    EXPECT_FALSE(payment(kSixYuan));
    // The panel is looked for one step after the reply, not at once.
    step();
    EXPECT_TRUE(isOpen("Panel_quick_recharge"));
}

}  // namespace
