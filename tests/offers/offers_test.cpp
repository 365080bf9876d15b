/*
 * Checks the windows of limited offers: what they show, which request a button sends, and when
 * they stop selling. An opened window asks the server for its state. Tests that call show() answer
 * that question with a made-up list and then look at the messages sent, while those that enter as
 * a veteran let the practice server answer and can read the outcome from its state. In these lists
 * a small status is a code, with 1 for an offer that can be claimed, and a large one is the time
 * at which the offer ends.
 */
#include "app/manager/activity/ActiveManager.h"
#include "event_test.h"

class OffersTest : public EventTest {
protected:
    void show(const char* panel, const char* activity, const Value& state) {
        // Messages of an earlier window are dropped first, so the question answered below is the
        // one this window asks.
        sent.clear();
        open(panel, activity);
        answerQuery(state);
    }
    static Value entry(const char* id, int status, const char* str = "", int count = 0) {
        return {{"id", id}, {"status", status}, {"str", str}, {"count", count}};
    }
    static Node in(const char* panel, const char* node) { return LayerManager::getPanelByName(panel)->widget.get(node); }
    static std::string logLine(const char* log, int position) { return shown(log, position).get<RichText>("rich_txt").markup(); }
};

TEST_F(OffersTest, AnOfferCountsDownBuysOrClaimsByItsStatus) {
    // Large enough to be read as an end time in seconds and not as one of the small codes.
    constexpr int kTime = 1700003600;
    struct Case { const char *panel, *activity, *button; int status; bool counts, claims; };
    const Case cases[]{
        {"Panel_hd_cwxy", "kf_cwxy", "btn_buy", kTime, true, false},  {"Panel_hd_cwxy", "kf_cwxy", "btn_buy", 0, false, false},
        {"Panel_hd_cwxy", "kf_zszf", "btn_buy", kTime, false, false}, {"Panel_hd_cwxy", "kf_cwxy", "btn_buy", 1, false, true},
        {"Panel_hd_xyld", "kf_xyld", "btn_buy", kTime, true, false},  {"Panel_hd_zzzl", "kf_zzzl", "btn_buy", 0, false, false},
        {"Panel_hd_jrbg", "kf_jrbg", "btn_get", kTime, true, false},  {"Panel_hd_jrbg", "kf_jrbg", "btn_get", 1, true, true},
        {"Panel_hd_ssay", "kf_cwfj", "btn_get", 0, true, true},
    };
    enterGame();
    for (const auto& each : cases) {
        SCOPED_TRACE(std::string(each.activity) + " " + std::to_string(each.status));
        // An hour is left for each offer, so whether a window counts down depends on its activity
        // and status and not on an offer that has run out.
        net().mSsayLikeHdEndTime.set(Value(each.activity), net().getServerTimeSecond() + 3600);
        ActiveManager::showActive(each.activity, true);
        show(each.panel, each.activity, {{"list", List{entry("x", each.status)}}});
        EXPECT_EQ(in(each.panel, "txt_time").visible(), each.counts);
        tap(each.button);
        EXPECT_EQ(bool(takeSent(C_1671_Str2Msg)), each.claims);
        EXPECT_EQ(bool(takeSent(C_3004_Int2IdMsg)), !each.claims);
        reply(-1);
        shut(each.panel);
    }
}

TEST_F(OffersTest, AThresholdOfMoneyIsToldInYuanAlone) {
    enterAsVeteran();
    open("Panel_hd_ssay", "kf_cwfj");
    step();
    EXPECT_EQ(plainText(textOf("txt_desc")), "今日还需充值30元");
}

TEST_F(OffersTest, APaidOfferIsClaimedAndItsActivityCloses) {
    enterAsVeteran();
    ASSERT_TRUE(ActiveManager::activeIsOpen("kf_cwxy"));
    open("Panel_hd_cwxy", "kf_cwxy");
    step();
    EXPECT_EQ(textOf("txt_cost"), "68元");
    play("btn_buy");
    EXPECT_EQ(textOf("txt_cost"), "领取");
    play("btn_buy");
    EXPECT_TRUE(in("Panel_hd_cwxy", "img_get").visible());
    EXPECT_EQ(net().getAllItemCountById({}, "I4204002"), 1);
    EXPECT_FALSE(ActiveManager::activeIsOpen("kf_cwxy"));
}

TEST_F(OffersTest, AnOfferWhoseTimeIsUpCloses) {
    enterGame();
    ActiveManager::showActive("kf_xyld", true);
    // The status of 0 below carries no time, so the end can only come from here: 3 seconds ahead,
    // which the step of 5 passes.
    net().mSsayLikeHdEndTime.set("kf_xyld", net().getServerTimeSecond() + 3);
    show("Panel_hd_xyld", "kf_xyld", {{"list", List{entry("xyld_1", 0)}}});
    step(5);
    EXPECT_FALSE(isOpen("Panel_hd_xyld"));
    EXPECT_FALSE(ActiveManager::activeIsOpen("kf_xyld"));
}

// The window counts nothing down where the server sends a status in place of the time.
TEST_F(OffersTest, AnOfferIsNotSoldOnceItIsOverOrPaid) {
    enterGame();
    net().mSsayLikeHdEndTime.set("kf_cwxy", net().getServerTimeSecond() + 3);
    show("Panel_hd_cwxy", "kf_cwxy", {{"list", List{entry("cwxy_1", 0)}}});
    // The end passes while the window is open; the button can still be tapped but must not order
    // any more.
    step(5);
    tap("btn_buy");
    EXPECT_NOT_SENT(C_3004_Int2IdMsg);
    // The server reports the offer as paid. From then on the same button claims, although the
    // status shown was 0.
    push(S_1676_Str2Msg, {{"strValue", "kf_cwxy"}, {"strValue2", "cwxy_1"}});
    tap("btn_buy");
    EXPECT_NOT_SENT(C_3004_Int2IdMsg);
    EXPECT_SENT(C_1671_Str2Msg, {{"strValue", "kf_cwxy"}, {"strValue2", "cwxy_1"}});
}

// The answer to midnight's question begins the countdown anew, with nothing left to count.
TEST_F(OffersTest, TodaysOfferIsNotSoldOnTheNextDay) {
    enterGame();
    push(S_1002_HuodongOpenOrCloseResp, {{"list", List{Record{{"id", "kf_jrbg"}, {"type", 1}, {"time", "3000"}}}}});
    const Value unbought{{"list", List{entry("jrbg_1", 0)}}};
    show("Panel_hd_jrbg", "kf_jrbg", unbought);
    step(2.5);
    // Midnight falls between two waits with the window open. The new answer still calls the offer
    // unbought, and even so the button must not order it once the time has run out.
    net().dispatchEvent(EVENT_DAY_UPDATE);
    answerQuery(unbought);
    step(3);
    tap("btn_get");
    EXPECT_NOT_SENT(C_3004_Int2IdMsg);
}

TEST_F(OffersTest, TheLotteryDrawsAndBothLogsGrow) {
    enterAsVeteran();
    open("Panel_hd_gbfl", "kf_gbfl");
    step();
    double before = net().getDiamond();
    tap("btn_start");
    // A second press while the wheel turns must not draw again; the single entry in "won" below
    // proves it.
    press("btn_start");
    auto diamondsShown = [] { return in("Panel_hd_gbfl", "Com_top_money").get<Text>("txt_gold").text(); };
    EXPECT_EQ(diamondsShown(), numberText(before - 188)) << "the purse gives away the outcome";
    step(6);
    EXPECT_EQ(diamondsShown(), numberText(net().getDiamond()));
    ASSERT_EQ(server.state()["activity"]["of"]["kf_gbfl"]["won"].size(), 1u);
    const double multipliers[]{1.5, 1.8, 2, 3, 5};
    double won = multipliers[server.state()["activity"]["of"]["kf_gbfl"]["won"][1].i()];
    // The prize is rounded down, the log is not: at 1.8 times, 188 becomes 338.4, so the log says
    // 338.4 while the purse gets 338, a gain of 150.
    EXPECT_EQ(net().getDiamond(), before + std::floor(188 * won) - 188);
    EXPECT_TRUE(logLine("geren_list", 1).ends_with("获得" + numberText(won) + "倍返利，共" + numberText(188 * won) + "钻石"));
    EXPECT_EQ(textOf("txt_1"), "本次投入：588钻石");
    EXPECT_FALSE(net().isGbflChoujiang());

    Node top;                                      // the sector under the pointer
    // y grows upwards, so the sector with the greatest y is the one at the top of the wheel.
    for (Node sector : shown("img_zhuanpan").children())
        if (sector.has("txt_words") && (!top || sector.worldBox().y > top.worldBox().y)) top = sector;
    EXPECT_EQ(top.get<Text>("txt_words").text(), numberText(won) + "倍");
    step(2);
    EXPECT_TRUE(logLine("quanfu_list", 1).starts_with("一剑封喉获得"));

    tap("btn_start");
    step(9);
    const Value wins = server.state()["offers"]["wins"];
    EXPECT_NE(wins[wins.size()], wins[wins.size() - 1]) << "everybody has one draw at each stake";
}

TEST_F(OffersTest, TheLotteryDistrustsWhatItIsSent) {
    enterGame();
    ActiveManager::showActive("kf_gbfl", true);
    show("Panel_hd_gbfl", "kf_gbfl",
         {{"count", 1}, {"time", "-1"}, {"list", List{entry("4", 0), entry("0", 0)}}, {"chrList", List{"<u>a,<b>,7"}}});
    // The newest draw stands on top. The first one, "4", is the fifth multiplier at a stake of
    // 188: 5 times 188 is 940. The second, "0", is the first multiplier at 588: 1.3 times 588 is
    // 764.4.
    EXPECT_TRUE(logLine("geren_list", 1).ends_with("1.3倍返利，共764.4钻石"));       // each by its own row
    EXPECT_TRUE(logLine("geren_list", 2).ends_with("5倍返利，共940钻石"));
    // News of the player's own win is not added to the list of all players, so its first line
    // stays the one sent before, with the markup in the name shown as plain text.
    push(S_3029_IdMsg, {{"strValue", net().getPlayerData()["name"].str() + ",2,2"}});
    EXPECT_EQ(logLine("quanfu_list", 1), escapeMarkup("<u>a获得<b>倍返利，共7钻石"));

    tap("btn_start");
    EXPECT_SENT(C_1671_Str2Msg, {{"strValue", "kf_gbfl"}, {"strValue2", "gbfl_3"}});
    reply(0);
    // Positions count from 0, so 4 is the last and 5 lies outside; the draw must still come to its
    // end.
    push(S_1693_IntIdMsg, {{"intValue", 5}});      // the row has five
    EXPECT_FALSE(net().isGbflChoujiang());
    // With eight draws on record the window and its activity close.
    Value eight = List{};
    while (eight.size() < 8) eight.push(entry("0", 0));
    answerQuery({{"list", eight}});
    EXPECT_FALSE(isOpen("Panel_hd_gbfl"));
    EXPECT_FALSE(ActiveManager::activeIsOpen("kf_gbfl"));
}

TEST_F(OffersTest, AFashionPieceWaitsForTheOneBefore) {
    enterGame();
    auto status = [](const char* id) { return ActiveManager::getSubActiveStatus("kf_mfsz", id).i(); };
    show("Panel_hd_mfsz", "",
         {{"list",
           List{entry("mfsz_1", 2, "1;1"), entry("mfsz_2", 0, "1;1", 11), entry("mfsz_3", 1, "1;1", 10), entry("mfsz_4", 0, "1;0")}}});
    // The server's word is not enough: the second piece becomes claimable because the first is
    // done with (2), while the third, sent as claimable, is held back until the second has been
    // claimed.
    EXPECT_EQ(status("mfsz_2"), 1);
    EXPECT_EQ(status("mfsz_3"), 0);
    tap("btn_3");                                  // refused
    for (const char* id : {"mfsz_2", "mfsz_3"}) {
        tap("领取奖励");
        EXPECT_SENT(C_1671_Str2Msg, {{"strValue", "kf_mfsz"}, {"strValue2", id}});
        reply(0);
        EXPECT_EQ(textOf("txt_num"), "10");        // its floor
        tap("btn_3");
    }
    EXPECT_EQ(status("mfsz_4"), 0);
}

TEST_F(OffersTest, WhoDrewNoBeastGetsHisMoneyBack) {
    enterAsVeteran();
    // Midnight comes twice, and the sum runs over all letters, so a refund paid twice would show
    // as 2400.
    server.run(R"([["emit", "recharge", {"goods": {"goodId": 618, "rmb": 12}}], ["day", 7], ["emit", "midnight"], ["emit", "midnight"]])");
    int refunds = 0;
    for (const Value& letter : server.state()["mail"]["box"].items())
        if (letter["title"] == "神兽申购退款") refunds += letter["items"][1]["count"].i();
    EXPECT_EQ(refunds, 1200);
}

TEST_F(OffersTest, TheSubscriptionShowsItsWinnersAfterTheDraw) {
    enterGame();
    // The draw is 428400 seconds, or 119 hours, after the opening of the server. Opening it that
    // long ago less 3 seconds puts the draw 3 seconds ahead, within the step of 4 below.
    net().serverOpenTime = (net().getServerTimeSecond() - 428'400 + 3) * 1000;
    show("Panel_hd_sssg", "kf_sssg", {{"count", 9}, {"time", "1"}, {"list", List{entry("a", 0), entry("b", 1)}}});
    EXPECT_TRUE(in("Panel_hd_sssg", "img_get").visible());
    EXPECT_FALSE(in("Panel_hd_sssg", "btn_buy").visible());
    step(4);
    answerQuery({{"time", "n"}, {"list", List{entry("a", 1, "甲")}}});
    EXPECT_EQ(textOf("txt_player"), "甲");
    EXPECT_FALSE(in("Panel_hd_sssg", "img_get").visible());
}

TEST_F(OffersTest, NoSubscriptionIsSoldAfterTheDraw) {
    enterGame();
    const double drawAt = (net().getServerTimeSecond() + 2) * 1000;
    step(0.3);                                     // into a second
    net().serverOpenTime = drawAt - 428'400'000;
    const Value undrawn{{"time", "0"}, {"list", List{entry("sssg_1", 0)}}};
    show("Panel_hd_sssg", "kf_sssg", undrawn);
    while (!takeSent(C_1670_IdMsg) && net().getServerTime() < drawAt + 5000) step(0.1);
    EXPECT_GE(net().getServerTime(), drawAt) << "else there are no winners yet, and nobody asks again";
    // The answer comes after the draw but still describes the time before it, with an unsold entry
    // and no winner; the button must go by the clock.
    reply(0, undrawn);                             // it is late
    step();
    tap("btn_buy");
    EXPECT_NOT_SENT(C_3004_Int2IdMsg);
}

TEST_F(OffersTest, ALinkShowsNoPictureFromOutsideTheGame) {
    enterGame();
    for (std::string path : {"imgbg/a.jpg", "../a.jpg", "/etc/a.jpg"}) {
        // Both sides are yes or no: the path must be taken over as the picture for the one inside
        // imgbg/ and for neither of the others.
        EXPECT_EQ(open("Panel_hd_mrt", path).widget.get<Image>("bg").picture() == path, path == "imgbg/a.jpg") << path;
        shut("Panel_hd_mrt");
    }
}
