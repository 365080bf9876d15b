// The welfare hall and its pages.
#include "app/manager/platform/PlatformManager.h"
#include "app/manager/red_dots/RedNodeManager.h"
#include "core/clock.h"
#include "cross_test.h"
#include "engine/view.h"
#include "practice/ways.h"

namespace {

// Goes through the welfare hall page by page: signing in, retrieving missed rewards, gift and
// invitation codes, and feedback. Veteran tests let the server settle each press and compare
// diamonds, items and dots; the others answer the requests by hand, so that refusals and late
// answers can be played too. The two helpers build those answers: month for the sign-in calendar
// and missed for a row of the retrieval page. The point counters in net() feed the dots and must
// agree with what is left to claim.
class Welfare : public CrossTest {
protected:
    // Pairs the five tiers with the states in order; lists count from 1, hence size() + 1 before
    // each push. List{1, 0, 0, 2, 2} means that the tier of 2 days is claimed, those of 5 and 10
    // can be claimed, and those of 17 and 26 are not reached. The states must number five.
    static Value month(const Value& days, const Value& states, int makeUps = 0) {
        List tiers;
        for (int need : {2, 5, 10, 17, 26}) tiers.push(Record{{"intValue", need}, {"intValue2", states[tiers.size() + 1]}});
        return Record{{"list", days}, {"addList", tiers}, {"count", 3}, {"reTryTimes", makeUps}};
    }
    static Value missed(int index, int count, int status) { return Record{{"index", index}, {"count", count}, {"status", status}}; }
};

TEST_F(Welfare, EverythingIsClaimedFromTheHudAndTheDotsGoOut) {
    server.veteran()["welfare"].set("signed", List{32, 33, 34, 35});       // four days, whichever today is
    enterAsVeteran();
    Player::tapTopButton("福利");
    for (const char* tab : {"btn_tab_1", "btn_tab_2", "btn_tab_3", "btn_tab_5"}) EXPECT_TRUE(hasDot(tab)) << tab;

    press("btn_qiandao");
    EXPECT_TRUE(shown("img_qianzhang_free"));
    // Four days were signed beforehand and today makes the fifth, which opens the second tier and
    // its 25 stones.
    EXPECT_EQ(textOf("txt_count"), "5");
    const int stones = net().getItemCountById({}, "I2600001");
    press("tab_2");
    press("btn_jsdw");
    EXPECT_TRUE(shown("img_geted"));
    EXPECT_EQ(net().getItemCountById({}, "I2600001"), stones + 25);

    const double diamonds = net().getDiamond();
    press("btn_tab_2");
    press("btn_double");
    EXPECT_EQ(net().getDiamond(), diamonds - 339);
    press("btn_tab_3");
    press("btn_tcdw", 1);
    EXPECT_EQ(net().getDiamond(), diamonds - 339 - 4050);
    // One paid row does not empty the page, so its dot must stay until the rest is taken at once
    // below.
    EXPECT_TRUE(hasDot("btn_tab_3"));
    press("btn_oneGet");
    confirm();
    step(0.5);
    press("btn_tab_5");
    press("btn_tcdw");
    for (const char* tab : {"btn_tab_1", "btn_tab_2", "btn_tab_3", "btn_tab_5"}) EXPECT_FALSE(hasDot(tab)) << tab;
    EXPECT_FALSE(RedNodeManager::checkIsShowRed("mainFl"));
}

TEST_F(Welfare, WhatSigningInHasEarnedComesByMailWhenTheMonthEnds) {
    enterAsVeteran();
    // The box is emptied first, so that the one letter found can come from nothing but the month's
    // end. Five days reach the tiers of 2 and 5; the first is marked as taken, which leaves the 25
    // of the second.
    server.run(
        R"([["set", "welfare.signed", [1, 2, 3, 4, 5]], ["set", "welfare.tiersTaken", [2]], ["set", "mail.box", []], ["emit", "new month"]])");
    const Value letters = server.state()["mail"]["box"];
    ASSERT_EQ(letters.size(), 1);
    EXPECT_EQ(letters[1]["items"][1]["count"], 25) << "what the fifth day gives";
}

TEST_F(Welfare, PagesAskOnceAndClosingLeadsOn) {
    enterGame();
    open("Panel_fuli_base", {{"tab", 2}, {"pre", Record{{"name", "Panel_fankui_base"}}}});
    EXPECT_FALSE(shown("btn_tab_3"));
    answer(C_3001_NULL, {{"time", 0}});
    EXPECT_TRUE(shown("txt_tips"));
    EXPECT_FALSE(shown("btn_lingqu"));
    // Coming back to a page must use the answer it already has; a second request would be caught
    // two lines below.
    press("btn_tab_1");
    press("btn_tab_2");
    EXPECT_NOT_SENT(C_3001_NULL);
    press("btn_close");
    EXPECT_TRUE(isOpen("Panel_fankui_base"));
}

TEST_F(Welfare, TheChannelDecidesWhetherFeedbackIsTaken) {
    struct Case { const char *publisher, *channel; int level; bool shows; };
    enterGame();
    // This is a copy, not a reference. The loop overwrites the shared device, and the copy puts it
    // back at the end.
    const auto device = PlatformManager::device();
    // For one publisher the level decides, with the border between 299 and 300, except on a
    // channel that is shut out at any level tried. For the other the channel decides: one shows
    // the page from level 1, the other hides it even at 500.
    const Case cases[]{
        {"morv", "nelk3", 500, false}, {"morv", "x", 299, false}, {"morv", "x", 300, true},
        {"y", "45062", 1, true},       {"y", "kr", 500, false},
    };
    for (const Case& c : cases) {
        PlatformManager::device().platform = c.publisher;
        PlatformManager::device().platformId = c.channel;
        net().mLevel = c.level;
        open("Panel_fuli_base");
        EXPECT_EQ(bool(shown("btn_tab_7")), c.shows) << c.channel << " " << c.level;
        shut("Panel_fuli_base");
    }
    PlatformManager::device() = device;
}

TEST_F(Welfare, TheCalendarBeginsOnSundayAndARefusalIsNoSignIn) {
    enterGame();
    net().mSignPoint = 1;
    open("Panel_fuli_base");
    const Clock::Date today = Clock::localDate(static_cast<int64_t>(net().getServerTimeSecond()));
    // Steps back from today to the first of the month, with Sunday as 0. On a Wednesday the 15th:
    // 3 - 15 + 1 = -11, whose remainder is -4 in C++, so 7 is added and the result is 3, a
    // Wednesday. The "1" then stands in cell 4 and today in cell 18.
    const int firstWeekday = ((today.weekday - today.day + 1) % 7 + 7) % 7;
    EXPECT_EQ(textOf("txt_day", firstWeekday + 1), "1");
    EXPECT_TRUE(shown("txt_day", firstWeekday + today.day).parent().get("item").visible());

    answer(C_1421_NULL, month(List{0}, List{1, 0, 0, 2, 2}));
    tap("btn_qiandao");
    answer(C_1422_IntIdMsg, month(List{0}, List{1, 0, 0, 2, 2}), 1);
    EXPECT_EQ(net().mSignPoint, 1);
    EXPECT_TRUE(shown("btn_qiandao"));

    for (int need : {5, 10}) {                     // each claim leads to the next
        tap("btn_jsdw");
        EXPECT_SENT(C_1423_Int2IdMsg, {{"intValue", need}, {"intValue2", 0}});
        reply(0);
        step();
    }
    EXPECT_TRUE(shown("img_geted"));

    tap("btn_qiandao");
    // The hall is shut before the answer comes, and the point must go out all the same, since the
    // HUD's dot relies on it.
    shut("Panel_fuli_base");
    answer(C_1422_IntIdMsg, month(List{1}, List{1, 1, 1, 2, 2}));
    EXPECT_EQ(net().mSignPoint, 0);
}

TEST_F(Welfare, TheTotalToRetrieveIsThatOfTheCountedRows) {
    enterGame();
    open("Panel_fuli_base", {{"tab", 3}});
    // Only the first row counts towards the total: three times 1350 is 4050. Row 77 is not one the
    // page knows, and row 2, with status 0, adds nothing, so retrieving it leaves both the total
    // and the point as they were.
    answer(C_1707_NULL, {{"list", List{missed(1, 3, 1), missed(77, 1, 1), missed(2, 2, 0)}}});
    EXPECT_EQ(textOf("txt_costNum"), "4050钻石");
    tap("btn_jsdw", 2);
    EXPECT_SENT(C_1708_Int2IdMsg, {{"intValue", 2}, {"intValue2", 1}});
    reply(0);
    step();
    EXPECT_EQ(textOf("txt_costNum"), "4050钻石");
    EXPECT_EQ(net().mZiyuanPoint, 1);
    tap("btn_tcdw", 1);
    answer(C_1708_Int2IdMsg);
    EXPECT_FALSE(shown("btn_costGet").touchable());
    EXPECT_EQ(net().mZiyuanPoint, 0);
}

TEST_F(Welfare, AtMidnightTheRetrievalNamesTheNewDaysPrice) {
    enterAsVeteran();
    show("Panel_fuli_base", {{"tab", 3}});
    press("btn_tcdw", 1);
    // The counts must be set before midnight is run, which turns them into the new rows. Two
    // missed times cost 2 * 1350 = 2700, and the row paid for a moment ago must be on offer again
    // at that price.
    server.run(R"([["for", "one in pre.dailyCounts", [["set", "one.intValue", 2]]], ["do", "gmmidnight"]])");
    step(2);
    EXPECT_EQ(textOf("txt_cost", 1), "2700钻石");
    const double diamonds = net().getDiamond();
    press("btn_tcdw", 1);
    EXPECT_EQ(net().getDiamond(), diamonds - 2700);
}

TEST_F(Welfare, AGiftCodeIsExchangedAndAnInvitationCodeCopied) {
    enterAsVeteran();
    open("Panel_fuli_base", {{"tab", 4}});
    for (auto [code, left] : {std::pair{"WRONG", "WRONG"}, {"VIP666", ""}}) {
        shown("txt_input").as<EditBox>().set(code);
        press("btn_tcdw");
        EXPECT_EQ(shown("txt_input").as<EditBox>().text(), left);
    }

    hearFloatingTexts();
    step(3);                                       // until all that the code gave has been told
    server.run(R"([["set", "net_vip", 17]])");
    press("btn_tab_6");
    for (auto [slot, notice] : {std::pair{1, "此邀请码已被使用"}, {6, "SVIP6开启"}}) {
        press("btn_inivation", slot);
        EXPECT_EQ(told(), notice);
    }
    // Both slots pressed so far were refused, and a refused slot must not count as chosen.
    press("btn_copy");
    EXPECT_EQ(told(), "未选择邀请码");
    press("btn_inivation", 2);
    press("btn_copy");
    EXPECT_EQ(View::clipboard(), "XY8274K");
}

TEST_F(Welfare, FeedbackNeedsTitleAndContentAndClosesTheHall) {
    enterGame();
    open("Panel_fuli_base", {{"tab", 7}});
    hearFloatingTexts();
    press("btn_tijiao");
    EXPECT_EQ(told(), "请输入反馈的问题");
    press("txt_input_title");
    EditBox::focused().as<EditBox>().set("卡 住");
    press("确定");
    // Two blanks count as no content, whereas the blank inside the title is sent unchanged.
    type("img_content", "  ");
    press("btn_tijiao");
    EXPECT_EQ(told(), "请输入反馈的内容");
    shown("img_content").as<EditBox>().set("走不动了");
    press("img_type");
    press("list_type", 2);
    press("btn_tijiao");
    EXPECT_SENT(C_3008_List, {{"list", List{"卡 住", "游戏BUG", "走不动了"}}});
    reply(0);
    step(0.5);
    EXPECT_FALSE(isOpen("Panel_fuli_base"));
}

TEST_F(Welfare, AMissedDayIsMadeUpOnceTodayIsSigned) {
    enterGame();
    open("Panel_fuli_base");
    answer(C_1421_NULL, month(List{0}, List{2, 2, 2, 2, 2}));
    EXPECT_FALSE(shown("btn_buqian"));
    tap("btn_qiandao");
    // The same kind of answer now grants one make-up, and today is signed; before that the button
    // had to stay hidden.
    answer(C_1422_IntIdMsg, month(List{0}, List{2, 2, 2, 2, 2}, 1));
    EXPECT_FALSE(shown("text_desc"));

    net().mSignPoint = 1;
    tap("btn_buqian");
    EXPECT_SENT(C_1422_IntIdMsg, {{"intValue", 1}});
    // The day made up brings the first tier to 0, ready to be claimed, so the point has to be
    // still lit at the end.
    reply(0, month(List{1}, List{0, 2, 2, 2, 2}));
    step();
    EXPECT_TRUE(shown("img_qianzhang_free"));
    EXPECT_TRUE(shown("text_desc"));
    EXPECT_FALSE(shown("btn_buqian").touchable());
    EXPECT_TRUE(shown("btn_jsdw").touchable());
    EXPECT_EQ(net().mSignPoint, 1);
}

TEST_F(Welfare, TheOverseasEditionsHaveNoInvitations) {
    enterGame();
    PlatformManager::device().platformId = "pqd";
    open("Panel_fuli_base");
    step(1);
    // This tab shows that the hall has built its row; without it, a missing btn_tab_6 would prove
    // nothing.
    EXPECT_TRUE(shown("btn_tab_5"));
    EXPECT_FALSE(shown("btn_tab_6"));
}

}  // namespace
