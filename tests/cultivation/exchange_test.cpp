// The day's exchanges of fairy power and ascension experience.
#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/immortal.h"
#include "app/myutil/costs.h"
#include "client_test.h"

using namespace Const;

namespace {

class Exchange : public ClientTest {
protected:
    void enterOnDay(int day) {
        // The day is set before the login, so that the game starts with it.
        server.run(R"([["day", %s]])", {day});
        enterAsVeteran();
    }
    void set(const std::string& attribute, int value) {
        server.run(R"([["set", "%s", %s]])", {attribute, value});
        // The step lets the client take in the new value before the test goes on.
        step();
    }
    static void openFromRoleTab(const char* tab, const char* button) {
        step(1);
        for (const char* node : {"btn_head", tab, button}) {
            press(node);
        }
    }
};

TEST_F(Exchange, FairyPowerIsBoughtUntilNoneIsLeftAndThenTheDialogClosesSilently) {
    enterAsVeteran();
    set("attr_FairyBuyRe", 2);
    // This is read ahead of both exchanges, so the 30000 below is the sum of the single and the
    // double one.
    const double before = playerValue(attr_FairyNum);
    openFromRoleTab("仙班", "btn_get");
    EXPECT_EQ(textOf("txt_yuanbao_xiaohao"), "1000000元宝");
    EXPECT_FALSE(shown("jiantou"));
    play("单倍兑换");
    EXPECT_EQ(shown("Text_shengyucishu").get<Text>("txt").text(), "1次");
    // Listening starts just before the last exchange. The count then falls from 1 to 0, which must
    // close the window without the text that an attempt with none left brings up.
    hearFloatingTexts();
    press("双倍兑换");
    EXPECT_EQ(playerValue(attr_FairyNum), before + 30000);
    EXPECT_FALSE(isOpen("Panel_fairy_buy"));
    EXPECT_NE(told(), "剩余兑换次数不足");
}

TEST_F(Exchange, TheButtonsDotGoesWithTheLastExchangeAlsoBeforeItsAnswer) {
    enterAsVeteran();
    net().getHeroInfo().set("lv", 70);
    set("attr_FairyBuyRe", 1);
    openFromRoleTab("仙班", "btn_get");
    EXPECT_TRUE(hasDot("btn_get"));
    set("attr_FairyBuyRe", 0);
    // No exchange was made here: the count alone has dropped to 0, and that has to take away both
    // the window and the dot.
    step(0.5);
    EXPECT_FALSE(isOpen("Panel_fairy_buy") || hasDot("btn_get"));
}

TEST_F(Exchange, AscensionExperienceIsBoughtFromItsTabAndTheCountFalls) {
    enterAsVeteran();
    set("attr_feisheng_count_duihuan", 3);
    openFromRoleTab("飞升", "btn_buy");
    play("btn_duihuan");
    EXPECT_EQ(shown("Text_shengyucishu").get<Text>("txt").text(), "2次");
}

TEST_F(Exchange, TheRowIsThatOfTheDaysNextExchange) {
    enterOnDay(90);
    set("attr_FairyBuyRe", 6);
    open("Panel_fairy_buy");
    // The row follows from the count that is left: with 6 left the double exchange costs 1000,
    // with 5 left 1500. The window stays open in between and has to follow the value.
    EXPECT_EQ(textOf("txt_shaungbei_xiaohao"), "1000钻石");
    set("attr_FairyBuyRe", 5);                     // as told after the answer
    EXPECT_EQ(textOf("txt_shaungbei_xiaohao"), "1500钻石");
}

TEST_F(Exchange, WithoutARowItSaysSoAndCloses) {
    enterAsVeteran();
    step(2);                                       // the login's own texts
    // With 0 nothing is left to buy. With 6 there is a count but no row for it on this day, unlike
    // on day 90 above. Both must end with the same text and a closed window.
    for (int left : {0, 6}) {
        set("attr_FairyBuyRe", left);
        hearFloatingTexts();
        LayerManager::open("Panel_fairy_buy");
        step();
        EXPECT_EQ(told(), "剩余兑换次数不足") << left;
        step(0.5);
        EXPECT_FALSE(isOpen("Panel_fairy_buy")) << left;
    }
}

TEST_F(Exchange, OnlyAPositiveResultLeavesItAsItWas) {
    enterAsVeteran();
    open("Panel_xiuwei_buy");
    const Text left = shown("Text_shengyucishu").get<Text>("txt");
    const std::string before = left.text();
    // The text was read before this change. It shows whether the window has taken up the new
    // count: not after the result 1, but after -1.
    net().setPlayerValue(Const::attr_feisheng_count_duihuan, 1);
    serve(false);
    tap("四倍兑换");
    EXPECT_SENT(C_2132_IntIdMsg, {{"intValue", 4}});
    reply(1);
    EXPECT_EQ(left.text(), before);
    tap("btn_duihuan");
    EXPECT_SENT(C_2132_IntIdMsg, {{"intValue", 1}});
    reply(-1);
    EXPECT_EQ(left.text(), "1次");
}

TEST_F(Exchange, WhoTapsAgainBeforeASlowAnswerPaysOnce) {
    enterAsVeteran();
    show("Panel_fairy_buy");
    takeOver();
    // The pause of a second keeps the two taps apart, so that it is the open request, not the
    // speed of tapping, that holds the second one back.
    const auto tapAgain = [] {
        step(1);
        tap("双倍兑换");
    };
    tap("双倍兑换");
    EXPECT_SENT(C_211_IntIdMsg, {{"intValue", 2}});
    tapAgain();
    EXPECT_NOT_SENT(C_211_IntIdMsg);
    // A refusal ends the wait, and the same tap sends again.
    reply(1);
    tapAgain();
    EXPECT_SENT(C_211_IntIdMsg, {{"intValue", 2}});
    // Other values may change while the answer is due, and they must not count as one.
    setValues({{attr_money, 5}});
    tapAgain();
    EXPECT_NOT_SENT(C_211_IntIdMsg) << "money was picked up";
    // A new count of exchanges does count as the answer, even though no reply has come.
    setValues({{attr_FairyBuyRe, 4}});             // all that some servers tell
    tapAgain();
    EXPECT_SENT(C_211_IntIdMsg, {{"intValue", 2}});
}

TEST_F(Exchange, AscensionStepsBeginOnTheDayAfterTheirOwn) {
    enterOnDay(8);
    const Value steps = GameConfigManager::GameFeishengConst["count"];
    const Value shipped = steps["ids"];
    // On day 8 the pair "1,3" still holds, since "8,30" begins on day 9.
    steps.set("ids", "1,3;8,30");
    open("Panel_xiuwei_buy");
    // The table is shared with later tests, so its own text goes back as soon as the window has
    // read it.
    steps.set("ids", shipped);
    EXPECT_EQ(textOf("txt_huode_xianli"), "50000" + ItemConst::getItemName("I3100012"));
    EXPECT_FALSE(shown("txt_yuanbao_xiaohao"));
}

}  // namespace
