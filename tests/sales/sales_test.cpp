// The events that sell: gifts with exchanges, the honour help, the mystery gift, the cart and packs with a price.
#include <set>

#include "app/AppUtil.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/recharge.h"
#include "core/clock.h"
#include "core/json.h"
#include "event_window_test.h"
#include "native/device.h"

using namespace Const;

namespace {

// Every test starts as the veteran in the game; the helpers find the buttons that several tests
// press.
class Sales : public EventWindowTest {
protected:
    void SetUp() override { enterAsVeteran(); }
    // The button is found through its text, which works both while it shows a price and when it
    // says 领取.
    static Node offerButton() { return shown("txt_cost").parent(); }
    static void addToCart(int goods) { press(in("list_goods", goods, "btn_buy")); }
    // Looked up inside img_bg_3, because the rows of goods have a btn_buy of their own.
    static Node checkOut() { return shown("img_bg_3").get("btn_buy"); }
};

// Buys a row of the exchange for 50 stones, then the gift for money, and claims the gift with the
// window already shut when the answer comes.
TEST_F(Sales, TheSupremeGiftIsBoughtThenClaimedAlsoAfterClosing) {
    Player::tapTopButton("至尊礼包");
    const int stones = held("I5290003");
    press(in("list", 3, "btn_buy"));
    EXPECT_EQ(held("I5290003"), stones - 50);
    EXPECT_EQ(writtenIn(in("list", 3, "txt_limit")), "限购：<font color='#00FF00'>1/5</font>");

    EXPECT_EQ(textOf("txt_cost"), "328元");
    press(offerButton());
    step(1);
    ASSERT_EQ(textOf("txt_cost"), "领取");
    EXPECT_EQ(ActiveManager::getActiveStatus(Activity_zzlb), Active_CanGet);
    // From here the test answers in place of the practice game, so the claim stays open until
    // answer() is called.
    takeOver();
    press(offerButton());
    shut("Panel_hd_zzlb");
    answer(C_2182_Int2StrMsg);
    // The answer must reach the client's state without the window; otherwise the gift would still
    // count as waiting to be claimed.
    EXPECT_EQ(net().mzzlbPoint, 2);
    EXPECT_EQ(ActiveManager::getActiveStatus(Activity_zzlb), Active_HasGet);
}

TEST_F(Sales, TheDailySupremeGiftIsSoldAgainTheNextDay) {
    constexpr int kClaimed = 1, kBought = 2;       // what was not claimed comes by mail
    ActiveManager::showActive(Activity_zzlb, false);
    // Both stages lead to a fresh offer at 328 after midnight. They differ in the mail: a claimed
    // gift sends nothing, one bought but not claimed sends one letter.
    for (int stage : {kClaimed, kBought}) {
        server.run(R"([["set", "sales.stages.kf_zzhl", %d], ["set", "mail.box", []]])", {stage});
        show("Panel_hd_zzlb");
        if (stage == kClaimed) EXPECT_FALSE(shown("txt_cost"));
        shut("Panel_hd_zzlb");
        server.run(R"([["emit", "midnight"]])");
        show("Panel_hd_zzlb");
        EXPECT_EQ(textOf("txt_cost"), "328元");
        shut("Panel_hd_zzlb");
        EXPECT_EQ(server.state()["mail"]["box"].size(), stage == kBought ? 1u : 0u);
    }
}

TEST_F(Sales, WhoHasEarnedAllOfARowButClaimedNothingGetsItsGrandPrizeToo) {
    // Gives every row outside area 3 the status 1, earned but not claimed, with a count of 0, and
    // then lets the event run out on day 12. The box is emptied first, so what it holds afterwards
    // comes from the end of the event.
    arrange(R"~([["for", "row in GameOpenSvrSubActive", [["if", "row.pid == 'kf_fblcdl' && row.showArea != 3", [
                     ["set", "activity.of.kf_fblcdl.status[row.id]", 1]]]]],
                 ["set", "activity.of.kf_fblcdl.count", 0], ["set", "mail.box", []],
                 ["day", 12], ["set", "player.openSvrTime", "${opened}"], ["emit", "day over"], ["emit", "midnight"]])~");
    // The whole box is searched as text, so it does not matter which letter holds the prize.
    EXPECT_NE(toJson(server.state()["mail"]["box"]).find("I5203001"), std::string::npos);
}

TEST_F(Sales, WhatWasPaidForComesByMailWhenItsEventEnds) {
    const char* const gifts[]{"I5207201*1", "I2600001*200", "I5220001*1", "I5290002*58"};
    // Counts the letters whose entry [1] reads as the given id*count. The sum binds before the
    // comparison and the comparison before +=, so a letter adds 1 or 0.
    auto posted = [this](const char* first) {
        int mails = 0;
        for (const Value& mail : server.state()["mail"]["box"].items())
            mails += mail["items"][1]["id"].str() + "*" + mail["items"][1]["count"].str() == first;
        return mails;
    };
    arrange(R"~([["set", "sales.stages.kf_zzlb", 2], ["set", "activity.of.kf_jrbg.status.jrbg_1", 1], ["set", "mail.box", []],
                 ["set", "pre2.feijianhdgmList", [{"intValue": 1, "intValue2": 1}]], ["emit", "day over"], ["emit", "midnight"]])~");
    // The first midnight falls while the events still run, so nothing may be posted yet.
    for (const char* gift : gifts) EXPECT_EQ(posted(gift), 0) << gift << "'s event still runs";
    // Midnight is emitted twice, and exactly one letter for each gift is expected: the second pass
    // must not post it again.
    arrange(R"([["day", 12], ["set", "player.openSvrTime", "${opened}"], ["emit", "day over"], ["emit", "midnight"], ["emit", "midnight"]])");
    for (const char* gift : gifts) EXPECT_EQ(posted(gift), 1) << gift;
}

TEST_F(Sales, SoDoesWhatAPaidWeekHasReached) {
    arrange(
        R"~([["raise", {"attr_week_hyd_status": 1}], ["set", "attr_week_hyd", 1600], ["set", "week.cardSteps", [1]], ["set", "player.sundayWelfare", 1],
                 ["set", "perks.days", {"swt0": 2, "swt1": 1, "swt2": 0}], ["set", "mail.box", []], ["emit", "new week"]])~");
    // A multiset leaves the order of the letters open but still notices a reward that comes twice
    // or not at all. I2300001 is expected in two separate amounts, 15 and 30.
    std::multiset<std::string> posted;
    for (const Value& mail : server.state()["mail"]["box"].items())
        for (const Value& item : mail["items"].items()) posted.insert(item["id"].str() + "*" + item["count"].str());
    EXPECT_EQ(posted, (std::multiset<std::string>{"I2300001*15", "I2300001*30", "I2602001*20", "I3800009*2"}));
}

TEST_F(Sales, SoDoesWhatTheDaysRechargeHasReached) {
    recharge(10000);
    // Empties the box after the recharge, so that letters sent by the payment itself do not count.
    arrange(R"([["set", "mail.box", []], ["day", "${day}"]])");
    // Moves the wall clock on by one day, 24 * 60 * 60 = 86,400 seconds, and leaves the running
    // time as it is. The steps after it give the practice game time to notice the new day.
    Clock::setManual(Clock::now(), Clock::wallSeconds() + 86'400);
    step(2);
    std::string letters;
    for (const Value& mail : server.state()["mail"]["box"].items()) letters += mail["msg"].str();
    for (const char* event : {"每日充值", "开工福利", "珍宝兑换"}) EXPECT_NE(letters.find(event), std::string::npos) << event;
}

// The price disappears once 6800 has been recharged, the reward is taken, and then the discounted
// goods can be bought.
TEST_F(Sales, TheFormationsRewardUnlocksItsDiscounts) {
    Player::tapTopButton("珍宝兑换");
    EXPECT_TRUE(shown("txt_cost"));
    recharge(6800);
    EXPECT_FALSE(shown("txt_cost"));
    EXPECT_FALSE(in("list", 4, "txt_limit").visible()) << "row 6 has no limit to tell";
    press("btn_get");
    // Five purchases use up the limit of this row, after which its button no longer takes a touch.
    for (int times = 0; times < 5; ++times) press(in("list_buy", 1, "btn_buy"));
    EXPECT_FALSE(in("list_buy", 1, "btn_buy").touchable());
    EXPECT_EQ(writtenIn(in("list_buy", 1, "txt_zhekou")), "8折");

    // The unknown 99 stands before the known 2, so a loop that stopped at it would miss the row
    // that follows.
    push(S_2181_FashenJingLianResp, {{"index", 1}, {"list", List{Record{{"intValue", 99}}, Record{{"intValue", 2}, {"intValue2", 1}}}}});
    EXPECT_TRUE(in("list", 1, "img_buy").visible()) << "an unknown row is skipped";
}

TEST_F(Sales, TheHonourHelpEndsWithItsLastGoods) {
    // Row 3 cannot be bought until the recharge of 12800. It is the last one open, so buying it
    // closes the window and takes the entry off the HUD.
    arrange(R"([["set", "sales.honour", {"1": 1, "2": 2, "3": 4}]])");
    Player::tapTopButton("荣誉助力");
    EXPECT_TRUE(in("list", 1, "img_buy").visible());
    EXPECT_FALSE(in("list", 3, "btn_buy").touchable());
    recharge(12800);
    EXPECT_TRUE(in("list", 3, "btn_buy").touchable());
    press(in("list", 3, "btn_buy"));
    EXPECT_FALSE(isOpen("Panel_hd_ryzl"));
    EXPECT_FALSE(hasEntry("so_2006"));
}

TEST_F(Sales, ANewMysteryOfferReplacesTheOldOne) {
    arrange(R"([["do", "gmmystery", [1]]])");
    step(0.5);
    EXPECT_EQ(textOf("txt_cost"), "6元");
    arrange(R"([["do", "gmmystery", [2]]])");
    // The second offer must take over in the window that is already open, without being opened
    // again.
    EXPECT_EQ(textOf("txt_cost"), "30元");
    press("btn_buy");
    // The order carries the id of the recharge row for goods 635, not the number of the offer.
    EXPECT_EQ(takeSent(C_3004_Int2IdMsg)["intValue"], GameConfigManager::getGameRechargeByGoodId(635)["id"]);
    EXPECT_EQ(textOf("txt_time"), "奖励可领取");
    const int charms = held("I2600003");
    press(offerButton());
    EXPECT_EQ(held("I2600003"), charms + 5);
    EXPECT_FALSE(isOpen("Panel_hd_smlb"));
}

TEST_F(Sales, AMysteryOfferThatMayHaveBeenPaidAsTheLineWasLostIsNotSoldAgainUnasked) {
    arrange(R"([["do", "gmmystery", [1]]])");
    step(0.5);
    takeOver();
    Device::setPlatform("android");                // which pays through its channel
    press("btn_buy");
    answer(C_3004_Int2IdMsg, {{"strValue", "order"}});
    // Stands for a line that was lost after the order was made and before its payment was known.
    // The next press must then ask first and send a new order after the confirmation, or the
    // player might pay twice.
    ++net().connectionsEnded;
    press("btn_buy");
    EXPECT_NOT_SENT(C_3004_Int2IdMsg);
    confirm();
    EXPECT_TRUE(takeSent(C_3004_Int2IdMsg));
}

// The goods cost 2000, just enough for the rebate of 200, so 2000 - 200 = 1800 is taken. The next
// cart of the same worth gets no rebate.
TEST_F(Sales, ACartOf2000EarnsItsRebateOnce) {
    hearFloatingTexts();
    Player::tapTopButton("购物车");
    press(checkOut());
    EXPECT_EQ(told(), "购物车是空的");
    EXPECT_EQ(textOf("txt_tips"), "再消费2000钻石可返利200钻石");
    addToCart(5);
    EXPECT_EQ(textOf("txt_gold"), "2000钻石");
    EXPECT_EQ(textOf("txt_back_gold"), "200");
    const double diamonds = net().getDiamond();
    press(checkOut());
    EXPECT_EQ(net().getDiamond(), diamonds - 1800);

    addToCart(5);
    EXPECT_EQ(textOf("txt_back_gold"), "0");
    // The limit is two: one is bought and one lies in the cart, so a third is refused. Clearing
    // the cart gives one back, and the row shows 1 again.
    addToCart(5);
    EXPECT_EQ(told(), "该商品已售罄");
    press("txt_clear");
    EXPECT_EQ(writtenIn(in("list_goods", 5, "txt_limit")), "1");
}

TEST_F(Sales, TheCartIsLockedWhileItIsPaid) {
    show("Panel_hd_gouwuche");
    takeOver();
    push(S_2107_BuyShopBuilder, {{"addList", List{1, 2, 3}}});
    for (int goods : {1, 2, 1}) addToCart(goods);
    press(checkOut());
    confirm();
    step(0.5);
    // While the order waits for its reply, adding, clearing and paying again must all do nothing:
    // no new prompt appears and the total stays at 11000.
    addToCart(3);
    press("txt_clear");
    press(checkOut());
    EXPECT_EQ(promptText(), "");
    EXPECT_EQ(textOf("txt_gold"), "11000钻石");
    // The goods are sent grouped, with the two of goods 1 side by side, although they were tapped
    // as 1, 2, 1.
    EXPECT_SENT(C_2108_BuyShopBuilder, {{"chrlist", List{"cart_I2300001", "cart_I2300001", "cart_I3200002"}}});
    reply(0);
    EXPECT_NOT_SENT(C_2108_BuyShopBuilder);
    EXPECT_EQ(writtenIn(in("list_goods", 1, "txt_limit")), "3");
    // Still 5, so the tap made during the payment was dropped and not merely delayed.
    EXPECT_EQ(writtenIn(in("list_goods", 3, "txt_limit")), "5");
}

TEST_F(Sales, APackWaitsOnTheHudAndIsFoundInWhateverSlot) {
    arrange(R"([["do", "gmpack"]])");
    net().dispatchEvent(EVENT_JINRITUIJIAN_STATE);             // a recommendation would keep the icon's place
    // A copy, so that the changed slot below does not touch the item in the bag.
    const Value pack = net().getItemById({}, "I4302030").copy();
    pack.set("currentIndexY", 0);                  // as it was before the bag was sorted
    show("Panel_hd_xitonglibao", {{"itemInfo", pack}});
    shut("Panel_hd_xitonglibao");
    step(2);
    press("img_tuijian");
    const int pills = held("I5291001");
    press("btn_received");
    // The pack is named by its realId, which holds in whatever slot it lies; the outdated slot of
    // the copy must not matter.
    EXPECT_EQ(takeSent(C_303_Int2Str2Msg)["strValue"], pack["realId"]);
    EXPECT_EQ(held("I5291001"), pills + 2);
    EXPECT_FALSE(shown("img_tuijian"));

    hearFloatingTexts();
    // The copy still describes a pack that is used up. The client must look in the bag and refuse
    // by itself, without sending anything.
    show("Panel_hd_xitonglibao", {{"itemInfo", pack}});
    press("btn_received");
    EXPECT_EQ(told(), "背包中没有该道具");
    EXPECT_NOT_SENT(C_303_Int2Str2Msg);
}

TEST_F(Sales, TheDaysEventsEndAtMidnight) {
    show("Panel_hd_zzlb");
    show("Panel_hd_gouwuche");
    // With the practice game silent, the client has to end the events from its own clock.
    takeOver();
    // Goes forward by the time left until midnight; the steps that follow carry it past.
    Clock::step(AppUtil::getZeroDownTime(net().getServerTimeSecond()));
    step(2);
    EXPECT_FALSE(isOpen("Panel_hd_gouwuche"));
    EXPECT_FALSE(isOpen("Panel_hd_zzlb"));
    EXPECT_FALSE(ActiveManager::activeIsOpen(Activity_zzlb));
}

TEST_F(Sales, AWindowThatClosesAtMidnightLeavesTheNewDaysEventOpen) {
    show("Panel_hd_zzlb");
    takeOver();
    Clock::step(AppUtil::getZeroDownTime(net().getServerTimeSecond()));
    // The new day's opening, for 86,400,000 milliseconds or one day, arrives before the window has
    // closed. The old window must still close, but must not mark the reopened event as ended.
    push(S_1002_HuodongOpenOrCloseResp, {{"list", List{Record{{"id", Activity_zzlb}, {"type", 1}, {"time", "86400000"}}}}});
    step(2);
    EXPECT_FALSE(isOpen("Panel_hd_zzlb"));
    EXPECT_TRUE(ActiveManager::activeIsOpen(Activity_zzlb));
}

}  // namespace
