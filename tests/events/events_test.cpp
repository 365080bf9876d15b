/*
 * Tests single pages of the activity windows by what they send, draw and report to the red dots.
 * Most cases embed one page through show, feed it a state as the answer to its query, press a
 * button in a list cell, read the claimed sub id and then reply with a result. The cases that use
 * play open the page inside its host window and begin with the practice game as the server. Both
 * helpers set the page node from which cells and lists are looked up, so one of them has to run
 * before any lookup.
 */
#include "app/UserConfig.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/config/treasures.h"
#include "app/ui/widgets/Com_listView.h"
#include "event_test.h"

class EventsTest : public EventTest {
protected:
    // A page alone, with the test as its server.
    void show(const char* name, const char* activity, const Value& state = {}) {
        enterGame();
        // Drops what entering the game has sent, so that later checks see the messages of the page
        // alone.
        sent.clear();
        Node place = scene::root().add(Node::create(), 1000);
        place.setSize(View::visible());
        Value row = GameConfigManager::getOpenSvrActive(activity);
        Panel* shownPage = Panels::embed(name, place, row);
        page = shownPage->widget;
        shownPage->onOpen(row);
        // The state is the answer to C_1670_IdMsg, so it can come only once the page is open.
        // Without a state the query stays unanswered.
        if (state) answerQuery(state);
    }
    // The same in its window, against the practice game.
    void play(const char* host, const std::string& name) {
        enterAsVeteran();
        // The window takes its activity and its page in one string, for example
        // "kf_bgzk;Panel_tyhd_xsqg".
        open("Panel_tyhd_base", host + (";" + name));
        step();
        page = LayerManager::getPanelByName(name)->widget;
    }
    Com_listView listOf(const char* name) const { return Com_listView(page.get(name).id()); }
    Node cell(const char* list, int position) const { return listOf(list).getItemAtIndex(position); }
    std::string words(const char* list, int position, const char* node) const { return cell(list, position).get<Text>(node).text(); }
    // Hides the press by name that other tests use, so a button must first be found through cell
    // or page. A failed assertion leaves this helper but not the test that called it.
    static void press(Node button) {
        ASSERT_TRUE(button.shown() && button.touchable());
        button.click();
        step();
    }
    // What status and count mean is up to the page: in the mystery shop, for instance, status 1 is
    // a good that is already sold.
    static Value entry(const char* id, int status, int count = 0, const char* str = "") {
        return {{"id", id}, {"status", status}, {"count", count}, {"str", str}};
    }

    Node page;
};

TEST_F(EventsTest, AFlashSaleChainSellsOutAndTheScrollHintGoesForTheDay) {
    play("kf_bgzk", "Panel_tyhd_xsqg");
    press(cell("list", 1).get("btn_buy"));         // a chain of one
    EXPECT_TRUE(cell("list", 1).get("img_buy").visible());

    EXPECT_TRUE(page.get("img_arrow").visible());
    // Reaching the end dismisses the hint. Going back to the top proves that it stays away even
    // where there is more to scroll to.
    listOf("list").jumpToPercent(1);
    step();
    listOf("list").jumpToTop();
    step();
    EXPECT_FALSE(page.get("img_arrow").visible());
    EXPECT_TRUE(UserConfig::getConf("tyhd_xsqg_xsqg1"));
}

TEST_F(EventsTest, NoDearerStepIsBoughtUnseen) {
    show("Panel_tyhd_xsqg", "kf_hfth", {{"list", List{entry("0", 0, 1), entry("0", 0, 99)}}});
    Node button = cell("list", 1).get("btn_buy");
    press(button);
    EXPECT_EQ(claimed(), "1");
    reply(0);
    // The purchase moved the chain on, but the page has not yet heard of the next step. A tap must
    // send nothing until a new state has brought the next price on screen.
    press(button);
    EXPECT_NOT_SENT(C_1671_Str2Msg);
    answerQuery({{"list", List{entry("1", 0, 1)}}});
    EXPECT_EQ(words("list", 1, "txt_yuanjia"), "原价：6000");
}

TEST_F(EventsTest, TheMysteryShopRefreshesByItselfOnlyAfterAPurchase) {
    show("Panel_tyhd_smsc", "kf_smsc", {{"time", "-1"}});
    step(5);
    answerQuery({{"time", "2000"}});                    // no goods at all
    EXPECT_NOT_SENT(C_1671_Str2Msg);
    // Lets the 2000 ms run out on an empty shop; times are in milliseconds, steps in seconds.
    step(3);
    Value soldOut = {{"time", "60000"}, {"list", List{entry("sm1", 1, 0, "0.7")}}};
    answerQuery(soldOut);
    EXPECT_EQ(words("list", 1, "txt_zhekou"), "7折");
    EXPECT_NOT_SENT(C_1671_Str2Msg) << "nobody has tapped";
    // The sold-out list runs through its whole 60000 ms, and still no refresh may follow, because
    // nothing was bought here by a tap.
    step(60);
    answerQuery({{"time", "60000"}, {"list", List{entry("sm1", 0, 0, "0.7")}}});
    press(cell("list", 1).get("btn_buy"));
    EXPECT_NE(claimed(), "");
    reply(0);
    // The sub id -1 is the refresh, which the page sends by itself once the purchase of its last
    // good is confirmed.
    EXPECT_EQ(claimed(), "-1");
    reply(0);
    // The same sold-out list again, with no purchase since the refresh: it must not set off a
    // second one, or the page would go on refreshing by itself.
    answerQuery(soldOut);
    EXPECT_NOT_SENT(C_1671_Str2Msg);
}

TEST_F(EventsTest, GoodsThatWerePaidSinceTheDrawingAreNotPaidAgain) {
    show("Panel_tyhd_ygys", "kf_ygys1");
    press(cell("list", 2).get("btn_get"));
    EXPECT_TRUE(takeSent(C_3004_Int2IdMsg));
    // The payment becomes known through this attribute while the button stays where it was. The
    // next tap must therefore claim with C_3322_IntIdMsg and not start another payment.
    push(S_3003_updatePlayerAttr, {{"list", List{Record{{"intValue", 25}, {"strValue", "2"}}}}});
    press(cell("list", 2).get("btn_get"));
    EXPECT_NOT_SENT(C_3004_Int2IdMsg);
    EXPECT_SENT(C_3322_IntIdMsg, {{"intValue", 2}});
}

TEST_F(EventsTest, GoodsThatWerePaidWhileTheLineWasDownAreNotPaidAgain) {
    startClient("android");
    show("Panel_tyhd_yjcf", "kf_yjcf1");
    // Both rows get as far as an order, with no word on whether it was paid.
    for (int row : {1, 2}) {
        press(cell("list", row).get("btn_get"));
        EXPECT_TRUE(takeSent(C_3004_Int2IdMsg));
        reply(0, {{"strValue", "order"}});
    }
    // Counts as a lost connection, during which news of a payment could have been missed. A tap
    // then tries to claim first: result 0 means it was paid, and result 1 sends the page back to
    // paying.
    ++net().connectionsEnded;
    press(cell("list", 1).get("btn_get"));
    EXPECT_NOT_SENT(C_3004_Int2IdMsg);
    EXPECT_SENT(C_3303_IntIdMsg, {{"intValue", 1}});
    reply(0);
    EXPECT_TRUE(cell("list", 1).get("img_get").visible());

    press(cell("list", 2).get("btn_get"));         // whose payment was given up
    EXPECT_SENT(C_3303_IntIdMsg, {{"intValue", 2}});
    reply(1);
    EXPECT_TRUE(takeSent(C_3004_Int2IdMsg));
}

// Its button on the HUD has counted down, which closes no window.
TEST_F(EventsTest, NoSwordIsSoldForMoneyOnceItsEventIsOver) {
    play("kf_yjcf", "Panel_tyhd_yjcf");
    takeOver();
    // The event's days are reckoned from the server's opening. Moving that back by 11 × 86,400,000
    // ms ends the event while its window stays open.
    net().serverOpenTime = net().getServerTime() - 11 * 86'400'000.0;
    net().dispatchEvent(EVENT_ACTIVE_TIME_OVER, {{"id", "kf_yjcf"}});
    for (int row = 1; row <= 5; ++row)
        if (Node button = cell("list", row).get("btn_get"); button.visible()) press(button);
    EXPECT_NOT_SENT(C_3004_Int2IdMsg);
}

TEST_F(EventsTest, ACardSlotMovesToItsSecondTier) {
    show("Panel_tyhd_fbshenka", "kf_fbshenka");
    Value card = GameConfigManager::getCardInfo("I5100004");
    // The set calls below reach the shared configuration that the page reads, so the old values
    // are kept here and put back at the end for the tests that follow.
    Value keys = card["basicMagicId"], values = card["basicMagicPar"];
    card.set("basicMagicId", List{"appendHarmLv_zl", "mixAttack_zl_a"});
    card.set("basicMagicPar", List{List{0.05}, List{80, 160}});
    answerQuery({{"list", List{entry("kf_fbshenka1", 2, 0), entry("unknown", 2, 1)}}});
    // The slot begins with tier one at count 0. Buying it puts kf_fbshenka7 behind the same
    // button, and the entry with an unknown id changes nothing.
    for (const char* id : {"kf_fbshenka1", "kf_fbshenka7"}) {
        press(cell("listview", 1).get("btn_buy"));
        EXPECT_EQ(claimed(), id);
        reply(0);
    }
    EXPECT_TRUE(cell("listview", 1).get("img_get").visible());
    // A single value of 0.05 is drawn as a percentage, a pair such as 80 and 160 as a range.
    EXPECT_EQ(words("listview", 1, "txt_value_1"), "5%");
    EXPECT_EQ(words("listview", 1, "txt_value_2"), "80-160");
    card.set("basicMagicId", keys);
    card.set("basicMagicPar", values);
}

TEST_F(EventsTest, ClaimsCountTowardsTheGrandReward) {
    show("Panel_tyhd_lcdl", "kf_fblcdl", {{"count", 7}, {"list", List{entry("fblcdl_8", 1), entry("fblcdl_9", 1)}}});
    listen(EVENT_TYHD_UPDATE_RED);
    press(page.get("tab_2"));
    // The first claim raises the count from 7 to 8, which opens the grand reward; claiming that
    // one leaves it at 8. The event for the dot may come only after the second, when nothing is
    // left to claim.
    for (Node button : {cell("list", 4).get("btn_get"), page.get("Image_5").get("btn_get")}) {
        EXPECT_TRUE(events.empty());
        press(button);
        EXPECT_NE(claimed(), "");
        reply(0);
        EXPECT_EQ(page.get<Text>("txt_cost").text(), "8/8");
    }
    EXPECT_EQ(events.size(), 1u);
}

TEST_F(EventsTest, GiftBagsReachTheirRewardsAndDotOnlyWhenThoseAreOpen) {
    auto state = [](int flag) {
        return Record{{"count", flag}, {"list", List{entry("2", 0, 2), entry("77", 0, 9), entry("wxhlg_1", 0), entry("gone", 1)}}};
    };
    show("Panel_tyhd_wxhlg", "kf_wxhlg", state(1));
    // Two bags do not reach the reward. The 9 of the unknown id "77" must not be counted, or the
    // status would be 1 already.
    EXPECT_EQ(ActiveManager::getActiveStatus("kf_wxhlg"), 0);
    press(cell("left_list", 1).get("btn_buy"));
    EXPECT_EQ(claimed(), "2");
    reply(0);
    EXPECT_EQ(ActiveManager::getActiveStatus("kf_wxhlg"), 1);

    net().dispatchEvent(EVENT_DAY_UPDATE);
    Value closed = state(0);
    // Lists count from 1, so this is the entry "2", which is now at its limit of 5.
    closed["list"][1].set("count", 5);
    answerQuery(closed);
    EXPECT_EQ(ActiveManager::getActiveStatus("kf_wxhlg"), 0);
    EXPECT_EQ(cell("left_list", 1).get<Button>("btn_buy").title(), "限购(5/5)");
    // The missing dot does not hold the button back: a tap still sends the claim.
    press(cell("right_list", 1).get("btn_get"));
    EXPECT_EQ(claimed(), "wxhlg_1");
}

TEST_F(EventsTest, ThePracticeGameGivesTheRewardOfTheGiftBags) {
    play("kf_bgzk", "Panel_tyhd_wxhlg");
    press(cell("left_list", 2).get("btn_buy"));
    press(cell("right_list", 1).get("btn_get"));
    EXPECT_TRUE(cell("right_list", 1).get("img_get").visible());
}

TEST_F(EventsTest, DiscountGoodsSellOutAtTheirLimit) {
    // The state has no list, so the page has to count the three purchases itself from the replies.
    show("Panel_tyhd_xszk", "kf_xszk", {{"id", "kf_xszk"}});
    for (int bought = 0; bought < 3; ++bought) {
        EXPECT_EQ(ActiveManager::getSubActiveStatus("kf_xszk", "xszk_1"), 0);
        press(cell("list", 1).get("btn_buy"));
        EXPECT_EQ(claimed(), "xszk_1");
        reply(0);
    }
    EXPECT_TRUE(cell("list", 1).get("img_buy").visible());
    EXPECT_EQ(ActiveManager::getSubActiveStatus("kf_xszk", "xszk_1"), 2);
}
