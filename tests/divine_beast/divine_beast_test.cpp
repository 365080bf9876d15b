// Divine beasts: their page, feeding, prayer and exchange.
#include "app/manager/config/companions.h"
#include "engine/input.h"
#include "with_items.h"

namespace {

// Has to outlast the bar from the 0.3 s check on; the token's notice and btn_ok are looked for
// only after this step.
constexpr double kBarTime = 5.5;                   // it ticks once a frame

// The helpers go straight to the client's own list of beasts, so a test can start from a chosen
// level without feeding its way there.
class DivineBeasts : public WithItems {
protected:
    // Writes the beast into the list with no experience. Call it after entering and before opening
    // a panel that is to show the beast.
    static void own(int type, int level, int skillLevel = 1) {
        net().setShenShouList({{"index", type}, {"lv", level}, {"exp", 0}, {"skillLv", skillLevel}});
    }
    static Value beast(int type) { return net().tbShenShouList[type]; }
    // Adds up all four tokens, so the tests need not know which of them a prayer grants.
    static int tokens() { return held("I7601001") + held("I7601002") + held("I7601003") + held("I7601004"); }
};

TEST_F(DivineBeasts, PrayerAndExchangeTellOfTheirTokenWithThePopUp) {
    enterAsVeteran();
    std::string notices;
    // Gathers the texts in one string, which lets the test look at two moments: 0.3 s into the
    // bar, when the token must still be a secret, and after its end. The lambda holds a reference
    // to a local string, so the listener has to be removed before the test returns.
    const int listener = net().addEventListener(EVENT_TEXT_TIPS, [&](const Value& event) { notices += event["params"]["text"].str(); });
    const int before = tokens();
    Player::talkTo("N1010170", "Panel_npcfun_shenshou");
    press("btn1");
    tap("btn_qidao");
    step(0.3);
    EXPECT_TRUE(isOpen("Panel_shenshou_bar"));
    EXPECT_EQ(notices.find("之魂"), std::string::npos);
    step(kBarTime);
    EXPECT_NE(notices.find("之魂"), std::string::npos);
    net().removeEventListener(listener);
    EXPECT_EQ(tokens(), before + 1);
    press("btn_ok");
    // The text shows the charms that are left over the price of a prayer: 501 are held and the
    // next one takes 99.
    EXPECT_EQ(plainText(textOf("txt_consume")), "消耗：神兽灵符 501/99");

    press("btn_close");
    press("btn_close");
    Player::talkTo("N1010170", "Panel_npcfun_shenshou");
    press("btn2");
    press("btn_zhihuan");
    // An exchange without a chosen token must cost nothing, so the 501 charms stay.
    EXPECT_EQ(held("I7601000"), 501) << "no token is chosen";
    press("ListView", 1);
    press("btn_zhihuan");
    step(kBarTime);
    press("btn_ok");
    // The exchange takes 20 charms, 501 - 20 = 481, and swaps tokens one for one, which is why
    // their sum doesn't change.
    EXPECT_EQ(held("I7601000"), 481);
    EXPECT_EQ(tokens(), before + 1);
    EXPECT_FALSE(shown("img_icon"));
}

TEST_F(DivineBeasts, ABeastIsFedRaisesItsSkillAndGoesOut) {
    enterAsVeteran();
    Player::tapFunctionButton("so_1190");
    press("btn_upgrade");
    press("btn_up");
    EXPECT_GT(beast(1)["lv"].i(), 8);
    EXPECT_EQ(held("I7602003"), 3);
    shut("Panel_shenshou_up");
    // The base page lay open beneath the feeding panel and has to show the new level once that is
    // shut.
    EXPECT_EQ(textOf("Text_lv"), beast(1)["lv"].str());

    press("btn_shengjie");
    // Here btn_cancle raises the skill; it is the button that sends C_3383_IntIdMsg in the test of
    // late answers below.
    press("btn_cancle");
    EXPECT_EQ(textOf("txt_skillname"), "绯羽之焰 Lv.2");
    // Goes up from btn_cancle to find the close button of this very window, since other open
    // windows may have one of the same name.
    shown("btn_cancle").parent().parent().get("btn_close").click();
    press("btn_chuzhan");
    EXPECT_EQ(net().getPlayerValue(Const::attr_shenshou_res), 1);
    EXPECT_EQ(shown("btn_chuzhan").as<Button>().title(), "已出战");
}

TEST_F(DivineBeasts, TheShopSellsWhatBeastsNeedAndTheBossesAreATapAway) {
    enterAsVeteran();
    const int charms = held("I7601000");
    Player::tapFunctionButton("so_1190");
    press("btn_shangdian");
    press("btn_buy", 5);
    press("btn_goumai");
    EXPECT_EQ(held("I7601000"), charms + 1);
    press("btn_close");

    press("btn_fight");
    EXPECT_FALSE(isOpen("Panel_shenshou_base"));
    EXPECT_EQ(shown("lay_bosses").childCount(), 4u) << "only grade 14 has four";
}

// Beast 1 is sent out and beast 2 chosen before the reply comes. The reply must mark entry 1 and
// leave the button of beast 2 at "出战".
TEST_F(DivineBeasts, AnAnswerBelongsToTheBeastOfItsRequest) {
    enter();
    own(1, 50, 4);
    own(2, 1);
    open("Panel_shenshou_base");
    EXPECT_EQ(textOf("txt_amount"), "已满级");
    tap("btn_chuzhan");
    EXPECT_SENT(C_3384_IntIdMsg, {{"intValue", 1}});
    tap("ListView_fabao", 2);
    tap("btn_chuzhan");
    reply(0, {});
    EXPECT_TRUE(shown("ListView_fabao").as<ListView>().item(1).get("img_chuzhan").visible());
    EXPECT_EQ(shown("btn_chuzhan").as<Button>().title(), "出战");

    tap("ListView_fabao", 5);
    EXPECT_EQ(textOf("Text_lv"), "1") << "the last entry can't be chosen";
    tap("btn_shengjie");
    tap("btn_cancle");
    EXPECT_SENT(C_3383_IntIdMsg, {{"intValue", 2}});
    // The page is gone when the answer arrives, yet skill level 2 must reach beast 2, while beast
    // 1 keeps its 4.
    shut("Panel_shenshou_base");
    reply(0, {{"intValue", 2}});
    EXPECT_EQ(beast(2)["skillLv"], 2);
    EXPECT_EQ(beast(1)["skillLv"], 4);
}

TEST_F(DivineBeasts, FeedingPreviewsAndSendsWholeCountsOfWhatIsHeld) {
    enter();
    own(1, 1);
    put(1, "I7602002", 5);
    open("Panel_shenshou_up");
    EXPECT_EQ(textOf("txt_yulan"), "1-6级预览属性");
    // Five pills give 1000, so 200 each. The text reads as present experience, plus what the pills
    // would add, over the need of level 1.
    EXPECT_EQ(plainText(textOf("txt_percent")), "0+1000/50");
    EXPECT_EQ(textOf("txt_add", 1), "97-194");
    // Neither text is a usable count: 999 is more than the 5 held and 0.5 is not whole. Both end
    // up as a request for 5.
    for (const char* typed : {"999", "0.5"}) {
        type("edit_count", typed);
        tap("btn_up");
        EXPECT_SENT(C_3388_ShenbingResp, {{"type", 1}, {"list", List{Record{{"strValue", "I7602002"}, {"intValue", 5}}}}});
        // After a whole second it is the unanswered request that holds the button back, not a
        // short pause between taps.
        step(1);
        tap("btn_up");
        EXPECT_NOT_SENT(C_3388_ShenbingResp) << "the beast has not grown yet";
        // The answer is about beast 2, so the preview of beast 1 stays as it was. It still ends
        // the wait, or the next round could send nothing.
        push(S_3385_FabaoResp, {{"index", 2}, {"lv", 1}});
        EXPECT_EQ(plainText(textOf("txt_percent")), "0+1000/50");
    }
}

TEST_F(DivineBeasts, ADoubleTapFeedsNothingThatThePlayerHadSpared) {
    enter();
    own(1, 1);
    put(1, "I7602002", 5);
    put(2, "I7602003", 5);
    open("Panel_shenshou_up");
    step(kSettles);
    // Takes the second kind of pill out of the choice, so the request names only the first.
    tap("btn_sub", 2);
    tap("btn_up");
    EXPECT_SENT(C_3388_ShenbingResp, {{"type", 1}, {"list", List{Record{{"strValue", "I7602002"}, {"intValue", 1}}}}});
    push(S_3385_FabaoResp, {{"index", 1}, {"lv", 6}});
    // The answer has already ended the wait, so only a guard against quick taps can stop this one.
    // Without it the tap would feed what the panel has chosen anew for level 6.
    Input::tap(Input::lastTap().point);
    EXPECT_NOT_SENT(C_3388_ShenbingResp);
}

TEST_F(DivineBeasts, FeedingStopsAtTheTopLevel) {
    enter();
    LayerManager::open("Panel_shenshou_up");
    EXPECT_EQ(told(), "暂未激活该神兽");
    step(0.5);
    own(1, 49);
    put(1, "I7602003", 20);
    open("Panel_shenshou_up");
    // More taps than the level can take: the sum stops at exactly 60000 of 60000 and the player is
    // told why.
    for (int i = 0; i < 6; ++i) tap("btn_add", 2);
    EXPECT_EQ(told(), "已可达到满级");
    EXPECT_EQ(plainText(textOf("txt_percent")), "0+60000/60000");
    EXPECT_EQ(textOf("txt_yulan"), "49-49级预览属性");
    // Reaching level 50 while the panel is open must close it, as there is nothing left to feed.
    push(S_3385_FabaoResp, {{"index", 1}, {"lv", 50}});
    EXPECT_EQ(told(), "已达到满级，不可使用经验丹");
    EXPECT_FALSE(isOpen("Panel_shenshou_up"));
}

TEST_F(DivineBeasts, TheBarsAreFullWhereNoExperienceIsNeeded) {
    enter();
    own(1, 2);
    const Value row = GameConfigManager::getGameShenShouCfgByTypeLv(1, 2);
    const Value needExp = row["needExp"];
    // A need of 0 would otherwise be the divisor of the bar's share. The row belongs to the table
    // that later tests read too, so the old need is kept and put back at the end.
    row.set("needExp", 0);
    open("Panel_shenshou_base");
    EXPECT_EQ(shown("load_add").as<ProgressBar>().percent(), 100);
    press("btn_upgrade");
    EXPECT_EQ(shown("node_bar").as<ProgressBar>().percent(), 100);
    row.set("needExp", needExp);
}

}  // namespace
