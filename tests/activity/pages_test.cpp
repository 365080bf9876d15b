// The windows of events, and what their pages share: asking, claiming, drawing prizes.
#include <algorithm>
#include <map>
#include <regex>

#include "app/const/Const.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/commands.h"
#include "app/ui/draws/draw_round.h"
#include "app/ui/events/activity_page.h"
#include "app/ui/hosts/page_host.h"
#include "client_test.h"
#include "core/clock.h"
#include "engine/inspect.h"
#include "practice/ways.h"

using namespace Const;

namespace {

// Checks the windows of events from three sides. The veteran opens real ones against the practice
// server. Hosts are given a made-up event table and have their requests answered by hand, to see
// which tabs they list and who asks. A small wheel page without a host shows how a draw goes: the
// request, its answer, the pushed outcome, the end of the roll, and a new query before the next
// draw may start.
constexpr double kHour = 3'600'000;

// A wheel of three prizes, and a shop that asks again after each purchase.
struct WheelPage : ActivityPage {
    // The page does not ask by itself, so a query in these tests comes from a draw or a purchase.
    WheelPage() : ActivityPage({"UI_tyhd_fbjh.csb", Asks::Never}) {}
    void build() override {
        // The slot is noted even if the wheel has no such prize. Slot 2 rolls; slot 9 sets won to
        // 9 and returns false, which tells the round that nothing will roll.
        round = DrawRound(*this,
                          {.roll = [this](int slot) { return (won = slot) <= 3; }, .askAgain = [this](auto answered) { query(answered); }});
    }
    void onLeft() override { round.abandon(); }
    bool spin() { return round.start(activityId(), "spin"); }
    // The goods can be bought again, so the claim marks nothing as taken and asks for the page's
    // data anew.
    bool buy() { return claim(2, {.marksTaken = false, .asksAgain = true}); }

    DrawRound round;
    int won = 0;
};

class EventPages : public ClientTest {
protected:
    // The table is shared by the whole program. Dropping the made-up rows keeps them out of the
    // tests that follow.
    ~EventPages() override { GameConfigManager::mGameOpenSvrActive.drop(); }

    // At hour 48, with rows {id, host, page, first day, hours} in this order.
    void enterWithRows(std::initializer_list<List> rows) {
        enterGame();
        // The server has been open for exactly 48 hours, so its third day is just beginning.
        net().serverOpenTime = net().getServerTime() - 48 * kHour;
        Value table = Record{};
        for (const Value& row : rows)
            table.set(row[1], {{"id", row[1]},
                               {"activeName", row[1]},
                               {"hdId", row[2]},
                               {"viewId", row[3]},
                               {"showTime", row[4]},
                               {"endTime", row[5]},
                               {"closeTime", row[5]},
                               {"index", table.size()},
                               {"type", 1}});
        GameConfigManager::mGameOpenSvrActive.setRows(table);
        // Forgets the requests of entering the game, which would otherwise be taken for those of a
        // page.
        sent.clear();
    }
    PageHost& openHost(const char* host, const Value& args = {}) { return static_cast<PageHost&>(open(host, args)); }
    std::string asked() { return takeSent(C_1670_IdMsg)["strValue"].str(); }
    static bool tabHasDot(int tab) { return shown("list_type", tab).get("img_red").visible(); }

    // Puts a page straight into a panel that is already open. Every wheel made here belongs to the
    // same event, so two of them can be mixed up if the outcomes are not kept apart.
    std::shared_ptr<WheelPage> wheel() {
        auto page = std::make_shared<WheelPage>();
        LayerManager::getPanelByName("minitop")->widget.add(page->init("kfzp"));
        sent.clear();
        return page;
    }
    // An item change such as a draw brings. The client holds it back while the draw is under way.
    void holdPrize() { push(S_308_ItemChangeResp, {{"source", 4}}); }
    // Takes the request off the sent ones and grants it. A query gets a count of 1, other requests
    // an empty answer.
    void answer(int request) {
        ASSERT_TRUE(takeSent(request));
        reply(0, request == C_1670_IdMsg ? Value{{"count", 1}} : Value());
    }
};

TEST_F(EventPages, TheVeteranClaimsGoalsUntilTheDotsAreOut) {
    enterAsVeteran();
    step(1);
    Player::tapTopButton("法宝盛典");
    EXPECT_TRUE(tabHasDot(1) && !tabHasDot(2));
    // Goals 2 and 3 give 40 and 60 feathers, 100 together. The dot must stay until the second of
    // them is claimed.
    const int feathers = net().getAllItemCountById({}, "I2300001");
    for (int goal : {2, 3}) {
        EXPECT_TRUE(tabHasDot(1));
        press("btn_get", 1);
        EXPECT_TRUE(shown("list", goal).get("img_get").visible());
    }
    EXPECT_EQ(net().getAllItemCountById({}, "I2300001"), feathers + 40 + 60);
    EXPECT_FALSE(tabHasDot(1));

    press("list_type", 3);
    EXPECT_EQ(textOf("txt_num", 2), "5/5") << "seven kills of five";
    EXPECT_TRUE(shown("list", 3).get("btn_kill").visible() && !shown("list", 3).get("btn_get").visible());
    // The operator ends the event while its window is open, and the window has to close by itself.
    server.run(R"([["do", "gmactivityend", ["kf_fbcc"]]])");
    step(0.6);
    EXPECT_FALSE(isOpen("Panel_tyhd_base"));
}

TEST_F(EventPages, AWindowBearsTheNameOfTheIconThatOpensIt) {
    enterAsVeteran();
    for (const Value& icon : FunManager::getOpenedData().items()) {
        if (!icon["activityId"] || icon["activityType"] || icon["cmd"][1] != "open") continue;    // the operator names his own
        const std::string window = icon["cmd"][2].str();
        MyUtil::doLinkCmd(icon["cmd"]);
        step(0.5);
        // An icon's command may lead to nothing for this character; then there is no title to
        // compare.
        if (!isOpen(window.c_str())) continue;
        const Node shownWindow = LayerManager::getPanelByName(window)->getWidget();
        const auto words = Inspect::writings(shownWindow);
        // A title is either a picture made of words or one of the window's texts.
        EXPECT_TRUE(shownWindow.find("img_title").as<Image>().picture() == "words:" + icon["name"].str() ||
                    std::ranges::find(words, icon["name"].str(), &Inspect::Writing::words) != words.end())
            << icon["id"].str() << " " << icon["name"].str() << " opens " << window;
        LayerManager::close(window);
    }
}

// An event that has counted down to midnight is over then, or counts anew.
TEST_F(EventPages, WhatCountsDownToMidnightIsOverThen) {
    // Tells by the icon's name whether its window shows a clock with less than a day to go.
    auto counting = [] {
        // "05:12:33" and "05时12分33" match. "3天05:12:33" does not, because a clock after a day, a
        // digit or a blank has more before it.
        static const std::regex lessThanADay(R"((^|[^0-9天 ])\d\d(:|时)\d\d(:|分)\d\d)");
        std::map<std::string, bool> windows;       // of the icons on the HUD
        for (const Value& icon : FunManager::getOpenedData().items()) {
            if (!icon["activityId"] || icon["activityType"] || icon["cmd"][1] != "open") continue;
            const std::string window = icon["cmd"][2].str();
            MyUtil::doLinkCmd(icon["cmd"]);
            step(0.3);
            if (!isOpen(window.c_str())) continue;
            const auto words = Inspect::writings(LayerManager::getPanelByName(window)->getWidget());
            windows[icon["name"].str()] = std::ranges::any_of(words, [](const auto& text) {
                return std::regex_search(text.words, lessThanADay);
            });
            LayerManager::close(window);
        }
        return windows;
    };
    // Moves the wall clock alone. The clock that drives the steps stays where it is, so the days
    // away are not played through.
    auto sleep = [](int days) {
        Clock::setManual(Clock::now(), Clock::wallSeconds() + days * 86'400);
        step(2);
    };
    enterAsVeteran();
    server.run(R"([["day", "${day}"]])");          // from here on the server counts its days by the clock
    // Each round ends a day later than it looked first. The fourth ends on day 11, and 11 + 3 =
    // 14; the fifth ends on day 15, and 15 + 15 = 30.
    for (int daysAway : {0, 0, 0, 0, 3, 15}) {     // it is day 7, 8, 9, 10, 14 and 30
        sleep(daysAway);
        const auto before = counting();
        sleep(1);
        const auto after = counting();
        for (const auto& [name, counts] : before)
            if (counts && after.contains(name) && name != "投资接力")          // its icon stays until the server ends the plan
                EXPECT_TRUE(after.at(name)) << name << " has counted down and goes on";
    }
}

TEST_F(EventPages, AHostListsTheRowsOfThisHourEachWithAPageOfItsOwn) {
    // At hour 48 "ended" is just over, "a" just begins, and "b" has one hour left. "coming" starts
    // on day 4, at hour 72, so three tabs remain.
    enterWithRows({List{"ended", Activity_kfhd, "Panel_tyhd_fbcc", 1, 48}, List{"a", Activity_kfhd, "Panel_tyhd_fbcc", 3, 24},
                   List{"b", Activity_kfhd, "Panel_tyhd_fbcc", 1, 49}, List{"c", Activity_kfhd, "Panel_tyhd_ljxh", 1, 99},
                   List{"coming", Activity_kfhd, "Panel_tyhd_fbdb", 4, 24}});
    struct Case { Value args; const char* row; Value wish; };
    // A wanted page can come as text with its wish after the semicolon, or as a record. A page
    // without a running row and a number in place of a name both lead to the first tab, with no
    // wish.
    const Case cases[]{
        {{}, "a", {}},
        {"Panel_tyhd_ljxh;2", "c", "2"},
        {{{"tab", "Panel_tyhd_fbcc"}, {"idx", 3}}, "b", 3},
        {"Panel_tyhd_fbdb", "a", {}},
        {{{"tab", 3}}, "a", {}},
    };
    for (const auto& c : cases) {
        PageHost& host = openHost("Panel_opensvr_base", c.args);
        EXPECT_EQ(host.tabCount(), 3);
        EXPECT_EQ(asked(), c.row);
        EXPECT_TRUE(host.shownPage()->hostTab.wish.same(c.wish)) << toJson(c.args);
        shut("Panel_opensvr_base");
    }

    openHost("Panel_opensvr_base");
    // The cases above have shown a, c and b in turn, so no tab is left unseen.
    step(1);
    EXPECT_TRUE(!tabHasDot(1) && !tabHasDot(2) && !tabHasDot(3)) << "each was seen";
    sent.clear();
    press("list_type", 2);
    EXPECT_EQ(asked(), "b");
    // The page of "a" was shown when the window opened and is hidden now. A new day must make only
    // the visible one ask.
    net().dispatchEvent(EVENT_DAY_UPDATE);
    EXPECT_EQ(asked(), "b");
    EXPECT_NOT_SENT(C_1670_IdMsg) << "the hidden page is deaf";
}

TEST_F(EventPages, AGeneralHostLosesTheTabOfAnEndedEvent) {
    enterWithRows({List{"short", "group", "Panel_tyhd_fbcc", 1, 50}, List{"long", "group", "Panel_tyhd_ljxh", 1, 99}});
    // This host shows no page at all if the wanted one is not in its group, where the host of the
    // opening falls back to its first tab.
    EXPECT_FALSE(openHost("Panel_tyhd_base", "group;Panel_tyhd_fbdb").shownPage());
    shut("Panel_tyhd_base");

    PageHost& host = openHost("Panel_tyhd_base", "group");
    // Now it is hour 51: "short" ended at 50, "long" runs until 99. The message then makes the
    // host look again.
    net().serverOpenTime -= 3 * kHour;
    push(S_1002_HuodongOpenOrCloseResp, {{"list", List{Record{{"id", "short"}, {"type", 0}}}}});
    EXPECT_EQ(host.tabCount(), 1);
    EXPECT_EQ(host.shownPage()->name, "Panel_tyhd_ljxh");
}

TEST_F(EventPages, AClaimIsSentOnceAndCountsAfterTheWindowHasClosed) {
    enterWithRows({List{"kf_fbdb", "group", "Panel_tyhd_fbdb", 1, 99}});
    openHost("Panel_tyhd_base", "group");
    EXPECT_EQ(asked(), "kf_fbdb");
    reply(0, {{"list", List{Record{{"id", "fbdb_1"}, {"status", Active_CanGet}}}}});
    step(1);
    press("btn_get", 1);
    // The first claim is still unanswered, so this press must send nothing.
    press("btn_get", 1);
    EXPECT_SENT(C_1671_Str2Msg, {{"strValue", "kf_fbdb"}, {"strValue2", "fbdb_1"}});
    EXPECT_NOT_SENT(C_1671_Str2Msg);
    shut("Panel_tyhd_base");
    reply(0);
    // The answer is noted in ActiveManager and not in the page, so it counts although the page is
    // gone.
    EXPECT_EQ(ActiveManager::getSubActiveStatus("kf_fbdb", "fbdb_1"), Active_HasGet);
    EXPECT_EQ(ActiveManager::getActiveStatus("kf_fbdb"), Active_NotGet);
}

TEST_F(EventPages, NothingIsBoughtBeforeTheNextGoodsAreKnown) {
    enterGame();
    auto page = wheel();
    EXPECT_TRUE(page->buy());
    answer(C_1671_Str2Msg);
    // The purchase is granted, but the query that follows it is still open, and until its answer
    // the page can't know what it sells next.
    EXPECT_FALSE(page->buy());
    answer(C_1670_IdMsg);
    EXPECT_TRUE(page->buy());
}

TEST_F(EventPages, ADrawHoldsItsPrizeUntilTheWheelRests) {
    enterGame();
    auto page = wheel();
    // A second page of the same event, which must not take the outcome for its own.
    auto other = wheel();
    EXPECT_TRUE(page->spin());
    EXPECT_FALSE(page->spin());
    answer(C_1671_Str2Msg);
    push(S_1693_IntIdMsg, {{"intValue", 2}});
    holdPrize();
    EXPECT_EQ(page->won, 2);
    EXPECT_EQ(other->won, 0);
    EXPECT_TRUE(isPrizeHeld());

    page->round.finish();
    EXPECT_FALSE(isPrizeHeld());
    // The wheel rests and the prize is out, yet the next draw has to wait for the answer to the
    // query.
    EXPECT_FALSE(page->spin());
    answer(C_1670_IdMsg);
    EXPECT_TRUE(page->spin());
    takeSent(C_1671_Str2Msg);
    reply(1);
    EXPECT_TRUE(page->spin()) << "a refusal frees it";
}

TEST_F(EventPages, ADrawThatCannotRollStillGivesItsPrize) {
    enterGame();
    auto page = wheel();
    auto next = wheel();
    page->spin();
    answer(C_1671_Str2Msg);
    // The wheel has three prizes, so slot 9 can't be rolled to. The page must ask again all the
    // same, and the answer lets the prize go.
    push(S_1693_IntIdMsg, {{"intValue", 9}});
    holdPrize();
    EXPECT_FALSE(page->round.isRolling());
    answer(C_1670_IdMsg);
    EXPECT_FALSE(isPrizeHeld());

    page->spin();
    // There is no host to close the page, so the test does it while the draw is unanswered.
    page->onClose(false);
    next->spin();
    answer(C_1671_Str2Msg);
    // An outcome carries just its slot and names no page. The first one therefore belongs to the
    // draw that was started first, and the next page gets the second.
    push(S_1693_IntIdMsg, {{"intValue", 1}});
    holdPrize();
    answer(C_1670_IdMsg);
    EXPECT_FALSE(isPrizeHeld());
    EXPECT_EQ(next->won, 0) << "that was the outcome of the page that was left";
    push(S_1693_IntIdMsg, {{"intValue", 3}});
    EXPECT_EQ(next->won, 3);
}

}  // namespace
