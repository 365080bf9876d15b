/*
 * The tests follow a trial run from its NPC through waves and summons to the claim of the
 * fragments. What binds them is the pending claim, read by getIsReceiveTrial(): while it stands,
 * the NPC leads to the claim and not to a new run. Some tests play on the served game, others push
 * the server's messages themselves to fix their order. The second kind covers what timing can
 * spoil: lost lines, double taps and midnight.
 */
#include "app/myutil/commands.h"
#include "engine/input.h"
#include "play_test.h"

namespace {

class Trial : public PlayTest {
protected:
    // Plays the server's offer of a claim: the fragments earned, and the number that tells a first
    // claim (0) from later ones. An offer of 0 fragments means that nothing is pending.
    void offerClaim(int fragments, int times) {
        push(S_1122_Int2StrMsg, {{"intValue", fragments}, {"intValue2", times}});
        step(0.5);
    }
};

}  // namespace

TEST_F(Trial, TheLastWaveEndsTheRun) {
    net().enterMap("m81301", "autofight");
    awaitOpen("Panel_trialfinish", 60);
    EXPECT_EQ(textOf("txt_num"), "90");
}

TEST_F(Trial, LeavingEarlyLeadsToTheClaim) {
    int fragments = held("I3500000");
    MyUtil::clickTaskAction(List{"flynpc", "N1010117"});
    awaitOpen("Panel_trial");
    EXPECT_EQ(textOf("txt_left"), "2/2");
    tap("btn_enter");
    awaitOpen("Panel_trialtab");
    Player::until("the first wave", [this] { return !server.state()["sight"]["monsters"].empty(); });
    // The value shares the server's record, so its curHp can be read again after the summon. The
    // life before has to be kept as a plain number.
    const Value foe = server.state()["sight"]["monsters"][1];
    const double life = foe["curHp"].num();
    play("btn_zhaohuan");
    // Two texts joined: one summon of five, and an award of 10 fragments.
    EXPECT_EQ(textOf("txt_count") + textOf("txt_award"), "1/5等级丹碎片*10");
    EXPECT_LE(foe["curHp"].num(), life / 2);
    press("btn_tuichu");
    confirm();
    awaitOpen("Panel_trialfinish");
    EXPECT_EQ(net().getIsReceiveTrial(), 1);

    press("btn_close");
    // Opening the NPC's window while a claim is pending must bring up the claim instead.
    LayerManager::open("Panel_trial");
    awaitOpen("Panel_trialfinish");
    EXPECT_FALSE(isOpen("Panel_trial")) << "the pending claim comes first";
    press("三倍领取");
    // The triple claim makes 30 out of the 10 fragments earned.
    EXPECT_EQ(held("I3500000"), fragments + 30);
    EXPECT_EQ(net().getIsReceiveTrial(), 0);
}

TEST_F(Trial, FinishingAtOnceWaitsForItsPrice) {
    hold("I4100001", 3);
    show("Panel_trial");
    // The price has not come yet, so the tap may neither send anything nor offer to buy cards.
    tap("btn_finish");
    EXPECT_NOT_SENT(C_1130_NULL);
    EXPECT_EQ(wishToBuy(), "");

    push(S_1118_MogongNpcPanelResp, {{"lv", 160}, {"counter", 5}, {"count", 0}, {"y", 5}});
    EXPECT_TRUE(net().is_end_trial);
    tap("btn_finish");
    // Five cards are needed and three are held, so two are offered.
    EXPECT_EQ(wishToBuy(), "I4100001*2");
    LayerManager::close("Panel_buy_batch");
    hold("I4100001", 5);
    tap("btn_finish");
    EXPECT_SENT(C_1130_NULL, {});
    reply(0, {{"intValue", 0}});
    // Finishing at once earns a claim as well, and the client asks for it right after the answer.
    EXPECT_SENT(C_1122_NULL, {});
    EXPECT_EQ(net().getIsReceiveTrial(), 1);

    offerClaim(0, 1);
    EXPECT_EQ(net().getIsReceiveTrial(), 0) << "nothing is left to claim";
}

TEST_F(Trial, ANewDayHasItsEntriesAgain) {
    show("Panel_trial");
    push(S_1118_MogongNpcPanelResp, {{"lv", 160}, {"counter", 5}, {"count", 0}, {"y", 5}});
    // The time sent is the present one: the message itself marks the new day and lifts the flag.
    push(S_29_IdMsg, {{"strValue", numberText(net().getServerTime())}});
    EXPECT_FALSE(net().is_end_trial) << "the ways to levels lead here again";
}

TEST_F(Trial, TheTrackerKeepsWhatAZeroLeavesOut) {
    goTo("m81301");
    push(S_1119_MogongPanelResp, {{"count", 3}, {"counter", 8}});
    // A count of 0 is taken as left out, so the 3 of before stays and the tracker shows 3/9.
    push(S_1119_MogongPanelResp, {{"count", 0}, {"counter", 9}});
    EXPECT_EQ(textOf("txt_times"), "3/9");
    push(S_1120_Int3IdMsg, {{"intValue", 5}, {"intValue2", -1}, {"intValue3", 0}});
    // All five summons are used up, so nothing may glow, and the title has gone over from free
    // summons to cards.
    EXPECT_EQ(textOf("txt_count") + textOf("txt_left_title"), "5/5试炼卡：");
    EXPECT_FALSE(shown("node_glow"));
    offerClaim(0, 1);
    EXPECT_EQ(net().getIsReceiveTrial(), 0);
    EXPECT_FALSE(isOpen("Panel_trialfinish"));
}

TEST_F(Trial, ADoubleTapOnTheLastFreeSummonSpendsNoCard) {
    goTo("m81301");
    push(S_1120_Int3IdMsg, {{"intValue", 1}, {"intValue2", 5}, {"intValue3", 1}});
    tap("btn_zhaohuan");
    EXPECT_SENT(C_1120_NULL, {});
    // The last free summon is gone with this answer, and the button now costs a card. The tap that
    // follows at once was still meant for the free one.
    reply(0, {{"intValue", 2}, {"intValue2", 5}, {"intValue3", 0}});
    Input::tap(shown("btn_zhaohuan").worldBox().centre());
    EXPECT_NOT_SENT(C_1120_NULL);
}

TEST_F(Trial, ASummonThatWasLostWithTheLineIsNoLongerFree) {
    goTo("m81301");
    enterMapAgain();
    EXPECT_EQ(textOf("txt_left_title") + textOf("txt_free_left"), "免费召唤：2");
    // Changes the server alone, as if the answers to two summons had been lost. The client learns
    // of it by entering the map again.
    server.run(R"([["set", "trial.summons", 2]])");
    enterMapAgain();
    EXPECT_EQ(textOf("txt_left_title"), "试炼卡：");
}

TEST_F(Trial, ARunThatEndedWhileTheLineWasDownLeadsToItsClaim) {
    for (const bool wasLost : {false, true}) {
        goTo("m81301");
        push(S_1121_IntIdMsg, {{"intValue", 40}});
        // Cleared so that the check below sees just what leaving the map sends.
        sent.clear();
        if (wasLost) ++net().connectionsEnded;     // and with the line went the offer of the claim
        goTo("m10101");
        // The claim is asked for only if the line was lost in between; otherwise the server's own
        // offer is still to come.
        EXPECT_EQ(bool(takeSent(C_1122_NULL)), wasLost);
    }
}

TEST_F(Trial, AClaimThatComesAfterTheRunWaitsAtItsNpc) {
    serve(false);
    offerClaim(40, 1);
    shut("Panel_trialfinish");
    LayerManager::open("Panel_trial");
    EXPECT_SENT(C_1122_NULL, {});
}

TEST_F(Trial, WhoLeavesAfterHisClaimCanEnterAgain) {
    goTo("m81301");
    push(S_1121_IntIdMsg, {{"intValue", 90}});
    offerClaim(90, 1);
    serve(false);
    // The claim is settled before the player leaves. Leaving still asks for one, and the refusal
    // must open the way to a new run.
    push(S_1123_NULL);
    press("btn_tuichu");
    confirm();
    EXPECT_SENT(C_1122_NULL, {});
    reply(-1);                                     // nothing is left to claim
    LayerManager::open("Panel_trial");
    EXPECT_TRUE(isOpen("Panel_trial"));
}

TEST_F(Trial, TheFirstClaimIsThatOfDayOne) {
    serve(false);
    offerClaim(40, 0);
    // On the first claim 150 is shown, not the 40 that was offered.
    EXPECT_EQ(textOf("txt_num"), "150");
    EXPECT_EQ(textOf("cost", 2), "首次免费");
    EXPECT_FALSE(shown("btn_3"));
    auto arrow = [] { return Node(LayerManager::callPanel("Panel_guide", "getArrowById", "mogongdouble1")); };
    EXPECT_TRUE(arrow());
    tap("二倍领取");
    EXPECT_FALSE(arrow());
    EXPECT_SENT(C_1123_IntIdMsg, {{"intValue", 2}});
}

TEST_F(Trial, AClaimCostsWhatItsButtonNamesOnEveryDay) {
    for (const int day : {2, 7, 15}) {
        arrangeUnserved(R"([["day", %d]])", {day});
        // On day 2 the server opened one day ago, hence day - 1.
        net().serverOpenTime = net().getServerTime() - (day - 1) * 86'400'000.0;
        for (const char* button : {"btn_2", "btn_3", "btn_4"}) {
            // Each button needs a fresh claim, because the press before has used up the last one.
            arrangeUnserved(R"([["set", "trial.fragments", 90], ["set", "trial.runs", 3]])");
            offerClaim(90, 3);
            if (!shown(button)) continue;
            // std::stoi reads the digits in front of the unit, so "500钻石" gives 500. It is read
            // before the press, which closes the deal.
            const int price = std::stoi(shown(button).get<Text>("cost").text());
            const double diamonds = net().getDiamond();
            serve();
            press(button);
            EXPECT_EQ(diamonds - net().getDiamond(), price) << day;
        }
    }
}

TEST_F(Trial, AClaimThatIsOpenAtMidnightNamesTheNewDaysPrices) {
    serve(false);
    for (const auto& [daysPast, price] : {std::pair(13, "500钻石"), {14, "900钻石"}}) {
        net().serverOpenTime = net().getServerTime() - daysPast * 86'400'000.0;
        // The first pass opens the claim and the second finds it still open. There the new time
        // alone has to turn 500 into 900.
        if (!isOpen("Panel_trialfinish")) offerClaim(40, 1);
        else push(S_29_IdMsg, {{"strValue", numberText(net().getServerTime())}});
        EXPECT_EQ(shown("btn_4").get<Text>("cost").text(), price);
    }
}
