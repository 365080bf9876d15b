// Whoever does what the events ask for, while they run, gets what they promise.
#include <map>
#include <regex>
#include <set>

#include "app/const/Const.h"
#include "app/const/LangConst.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/config/items.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/config/recharge.h"
#include "app/manager/opening/FunManager.h"
#include "app/session.h"
#include "client_test.h"
#include "core/format.h"
#include "core/json.h"
#include "engine/inspect.h"

namespace {

// Plays whole days of events on the practice server and checks that what was reached can be
// claimed or comes by mail. Most tests enter the game, set the day together with the opening or
// merger time, do a day's deeds and then claim or let the day end. Claims are answered while the
// clock steps, and the granted ones gather in one set over the days of a test. Other tests compare
// the server's state, the letters or the words of windows before and after a change.
class EventGoals : public ClientTest {
protected:
    // A new character who has come far.
    void enterAndGrow() {
        enterGame();
        serve();
        // Standings that take long to grow are written straight into the state. The artefact's
        // level is set as a bare field, so its count has to be run by hand after it.
        server.run(R"~([
            ["set", "net_level", 900], ["set", "attr_FMLevel", 60], ["set", "attr_Fairy", 12], ["set", "player.cloak.lv", 7],
            ["set", "attr_XuanBingLv", 60], ["append", "player.list", {"id": "140000001"}], ["set", "pre.gemMap", [{"index": 0, "list": ["I2700004"]}]],
            ["set", "pre.intensifyList", [{"for": "place in range(0, 11)", "intValue": "${place}", "intValue2": 20}]],
            ["set", "artefacts.owned[kind=1, type=1].lv", 100], ["do", "count artefact levels"]])~");
    }

    // In one day all that events count.
    void liveThrough() {
        // Midnight comes first, since it sets daily counts back and would wipe out deeds done
        // before it. The kills use monsters of quality 3 whose level is a multiple of 100,
        // beginning with 300. Each recharge names a kind of goods; the gift's type is 7 for kinds
        // 201 and 202 and 0 for the rest.
        server.run(R"~([
            ["emit", "midnight"], ["do", "open mazes"], ["set", "attr_gold", 90000000], ["do", "note purse"],
            ["for", "level in range(3, 8)", [["for", "n in range(1, 10)", [["emit", "kill", {"templateId": "${GameMonsters[lv=level * 100, quality=3].id}"}]]]]],
            ["do", "count recharge", {"rmb": 5000}],
            ["for", "kind in [1, 2, 3, 201, 202, 301, 611, 612, 613, 614, 615, 616, 617, 908]", [
              ["emit", "recharge", {"goods": {"goodId": "${kind}", "gold": 600, "rmb": 5000}, "gift": {"type": "${kind == 201 || kind == 202 ? 7 : 0}"}}]]],
            ["emit", "spend", 400000], ["do", "count for events", ["hunt", 250]], ["do", "count for reel", [2, 3]], ["give", "I5290001,6000"]])~");
        step(1);
    }

    // Claims or buys every row of the events of one type (1 after the opening, 2 after a merger), and what else they list.
    void takeAll(int type) {
        // Several rows can share one event, and the set makes sure that it is asked about once.
        std::set<std::string> events;
        for (const Value& row : GameConfigManager::mGameOpenSvrSubActive.rows().items()) events.insert(row["pid"].str());
        for (const std::string& event : events) {
            // An event that has no row of its own is not skipped, as its type can't be told.
            if (Value row = GameConfigManager::getOpenSvrActive(event); row && row["type"] != type) continue;
            // The answer arrives during a later step, so the callback keeps its own copy of the
            // event's id. It claims what the server lists, which may go beyond the rows of the
            // table.
            net().sendPacketCallBack(C_1670_IdMsg, {{"strValue", event}}, [=, this](const Value& state, int) {
                for (const Value& entry : state["list"].items()) take(event, entry["id"]);
            });
        }
        // Lets the answers come in and their claims go out before the table's rows are tried.
        step(0.2);
        // Rows may be claimed a second time here. That does no harm, because a refusal changes
        // nothing in the set of taken ids.
        for (const Value& row : GameConfigManager::mGameOpenSvrSubActive.rows().items())
            if (events.contains(row["pid"].str())) take(row["pid"], row["id"]);
        step(0.2);
    }
    void take(const Value& event, const Value& part) {
        // Result 0 means that the server granted the claim; with another result the row stays out
        // of the set.
        net().sendPacketCallBack(C_1671_Str2Msg, {{"strValue", event}, {"strValue2", part}}, [this, part](const Value&, int result) {
            if (result == 0) taken.insert(part.str());
        });
    }

    // What else they say, by name. Their clocks run on meanwhile, and what is still to be recharged they work out themselves.
    static std::map<std::string, std::string> windowsThatAskToRecharge() {
        // Both "1:02:03" and "5分钟" become "?", so two readings of a window taken at different
        // times can be compared. The longer units stand before the shorter ones they begin with,
        // or "5分钟" would leave "钟" behind.
        static const std::regex clocks(R"(\d+:\d+(:\d+)?|\d+(天|小时|时|分钟|分|秒))");
        std::map<std::string, std::string> found;
        for (const Value& row : FunManager::getSysOpenedData().items()) {
            if (row["cmd"][1] != "open") continue;
            const std::string name = row["cmd"][2].str();
            const Panel* window = LayerManager::open(name, row["cmd"][3], false, true);
            step(0.5);
            // Windows that do not open for this character are passed over.
            if (!window || !isOpen(name)) continue;
            std::string others;
            bool asks = false;
            for (const Inspect::Writing& writing : Inspect::writings(window->getWidget())) {
                const bool isAboutIt = writing.words.find("再充值") != std::string::npos ||
                                       writing.words.find("还需充值") != std::string::npos;
                // The purse changes with a recharge wherever it is shown. Counted among the words,
                // it would make a window look as if it had noticed.
                if (writing.words == numberText(net().getDiamond())) continue;
                // A text that asks for more recharging marks the window but is kept out of the
                // words to compare, so a change in that text alone does not count as noticing.
                asks |= isAboutIt;
                if (!isAboutIt) others += writing.words + "|";
            }
            if (asks) found[name] = std::regex_replace(others, clocks, "?");
            LayerManager::close(name);
        }
        return found;
    }

    // Ids of the rows that were granted, gathered over the days a test lives through.
    std::set<std::string> taken;
};

}  // namespace

TEST_F(EventGoals, AreReachedAndGive) {
    enterAndGrow();
    // Goals of different days need their own day, so claims are made at the end of each one.
    for (int day = 1; day <= 12; ++day) {
        server.run(R"([["day", %d], ["set", "player.openSvrTime", "${opened}"]])", {day});
        liveThrough();
        takeAll(1);
    }
    const Value mails = server.state()["mail"]["box"];
    // Lists count from 1, so the entry at size() is the last letter.
    EXPECT_EQ(mails[mails.size()]["title"], "消费排行奖励");
    for (int day = 1; day <= 4; ++day) {
        // The merger's first day is the day itself: day 1 puts the server at day 21 and the merger
        // at today, day 4 puts them at day 24 and three days ago.
        server.run(R"~([["day", %d], ["set", "player.hefuTime", "${join([today - %d * 86400000])}"]])~", {day + 20, day - 1});
        liveThrough();
        takeAll(2);
    }

    // The rows of the events in these three sets are not demanded below, because this way of
    // living does not surely win them.
    const std::set<std::string> posters{"kf_hdwczb11", "kf_hdwczb12", "kf_hdhhlx", "kf_xyzb"};   // won elsewhere
    const std::set<std::string> byLot{"kf_xbxfph", "kf_sssg"};
    const std::set<std::string> oneOfSeveral{"kf_sdzl17", "kf_jpbslb"};
    for (const Value& row : GameConfigManager::mGameOpenSvrSubActive.rows().items()) {
        const std::string event = row["pid"].str();
        if (posters.contains(event) || byLot.contains(event) || oneOfSeveral.contains(event)) continue;
        EXPECT_TRUE(taken.contains(row["id"].str())) << event << " " << row["id"].str() << " is never to be had";
    }
}

// Though nobody opens their page.
TEST_F(EventGoals, ContestsTellOfAGoalAtItsNumberAndPayByMail) {
    // Where the server keeps the number that each contest goes by. The fifth path picks the list's
    // entry whose intValue is 0.
    const std::map<std::string, const char*> standings{
        {"kf_hd001", "net_level"},
        {"kf_hd002", "attr_FMLevel"},
        {"kf_hd003", "attr_Fairy"},
        {"kf_hd004", "player.cloak.lv"},
        {"kf_hd005", "pre.intensifyList[intValue=0].intValue2"},
        {"kf_hd006", "attr_XuanBingLv"}};
    rich = true;
    enterGame();
    serve();
    server.run(R"([["day", 7], ["set", "player.openSvrTime", "${opened}"]])");
    // The first contest's number of goals serves for all six, so the others need at least as many
    // rows.
    for (size_t goal = 1; goal <= GameConfigManager::getOpenSvrSubActive("kf_hd001").size(); ++goal) {
        // First one short of the goal, then exactly at it. For a goal at 60 the standing is set to
        // 59, which must not be claimable, and then to 60, which must be.
        for (const int missing : {1, 0}) {
            for (const auto& [contest, standing] : standings) {
                const Value row = GameConfigManager::getOpenSvrSubActive(contest)[goal];
                server.run(R"([["set", "%s", %d]])", {standing, row["completeConditionPar"][1].i() - missing});
            }
            // Gives the news of the standing time to reach the client, as no page is opened that
            // would ask for it.
            step(10);
            for (const auto& [contest, standing] : standings) {
                const Value row = GameConfigManager::getOpenSvrSubActive(contest)[goal];
                EXPECT_EQ(ActiveManager::getSubActiveStatus(contest, row["id"]) == Const::Active_CanGet, !missing) << row["id"].str();
            }
        }
    }
    // The box is emptied first, so that the letters found can only come from the end of day 7. By
    // then the server is already at day 8, and the event is told which day has ended.
    server.run(R"([["set", "mail.box", []], ["day", 8], ["set", "player.openSvrTime", "${opened}"], ["emit", "day over", 7]])");
    const std::string letters = toJson(server.state()["mail"]["box"]);
    for (const auto& [contest, standing] : standings)
        EXPECT_NE(letters.find(GameConfigManager::getOpenSvrActive(contest)["activeName"].str()), std::string::npos) << contest;
}

TEST_F(EventGoals, WhatWasReachedAndNotClaimedComesByMail) {
    enterGame();
    serve();
    // Recharges 6 on the given day, claims nothing, wakes on the next day and returns the letters'
    // texts, each followed by "|". The box is emptied at the start, so nothing from an earlier
    // call is told again.
    const auto rechargeAndSleep = [this](int day) {
        server.run(R"~([["day", %d], ["set", "player.openSvrTime", "${opened}"], ["set", "mail.box", []],
                                    ["do", "count recharge", {"rmb": 6}], ["emit", "recharge", {"goods": {"goodId": 1, "gold": 600, "rmb": 6}}],
                                    ["day", %d], ["set", "player.openSvrTime", "${opened}"], ["emit", "day over"]])~",
                   {day, day + 1});
        std::string told;
        for (const Value& mail : server.state()["mail"]["box"].items()) told += mail["msg"].str() + "|";
        return told;
    };
    EXPECT_EQ(rechargeAndSleep(8), "您在“充值返利”中达成的奖励尚未领取，请在附件领取。|您在“每日充值”中达成的奖励尚未领取，请在附件领取。|"
                                   "您在“每日目标”中达成的奖励尚未领取，请在附件领取。|")
        << "they begin anew each day";
    // Two parts of one event are left open by hand, and the day ends once more without a new
    // recharge.
    server.run(
        R"([["set", "activity.of.kf_jpbslb.status", {"kfjpbslb_1": 1, "kfjpbslb_5": 1}], ["set", "mail.box", []], ["emit", "day over"]])");
    const Value letters = server.state()["mail"]["box"];
    EXPECT_EQ(letters[1]["msg"], letters[2]["msg"]) << "what the spin that was left has won, and the final prize";
    // Both letters have the same words, so it takes the attached item to tell that the second one
    // is the final prize.
    EXPECT_EQ(letters[2]["items"][1]["id"], "I4306002");
    // Sleeps from day 9 to day 10. An event that ends there must write, one that goes on must not.
    const std::string atTheEnd = rechargeAndSleep(9);
    EXPECT_NE(atTheEnd.find("“累计充值”"), std::string::npos) << atTheEnd;
    EXPECT_EQ(atTheEnd.find("“连充大礼”"), std::string::npos) << "that goes on";
}

// Whatever an event's dot has promised when the day ends that puts it out.
TEST_F(EventGoals, NothingThatWasReachedIsLost) {
    // The events that run now and have something to claim. The server itself works out which ones
    // run and leaves their ids in a spare field of its state, from where they are read back.
    const auto lit = [this] {
        server.run(R"j([["set", "running", [{"for": "event in GameOpenSvrActive", "if": "runs(event.id)", "is": "${event.id}"}]]])j");
        std::set<std::string> events;
        for (const Value& event : server.state()["running"].items())
            for (const auto& [part, status] : server.state()["activity"]["of"][event]["status"].fields())
                if (status == Const::Active_CanGet) events.insert(event.str());
        return events;
    };
    int looked = 0;
    // Lives through a day and wakes on the next. An event that was lit before and is dark
    // afterwards must be named in a letter; one that is still lit has lost nothing. The script in
    // wake takes the day as its number, so the same steps serve the opening and the merger.
    const auto liveAndSleep = [&](int day, const char* wake) {
        server.run(wake, {day});
        liveThrough();
        const auto before = lit();
        server.run(wake, {day + 1});
        // Emptied after the day was lived through, so that letters which came during it can't pass
        // for those of its end.
        server.run(R"([["set", "mail.box", []], ["emit", "day over", %d]])", {day});
        const auto after = lit();
        const std::string letters = toJson(server.state()["mail"]["box"]);
        for (const std::string& event : before) {
            if (after.contains(event)) continue;
            ++looked;
            const std::string name = GameConfigManager::getOpenSvrActive(event)["activeName"].str();
            EXPECT_NE(letters.find("“" + name + "”"), std::string::npos) << event << " " << name << ", day " << day;
        }
    };
    enterAndGrow();
    // Events can also run because they were announced, so this character gets a copy of the
    // veteran's announcements.
    server.state()["activity"].set("announced", server.veteran()["activity"]["announced"].copy());
    for (int day = 1; day <= 12; ++day) liveAndSleep(day, R"([["day", %d], ["set", "player.openSvrTime", "${opened}"]])");
    // Here day counts the days since the merger, beginning with 0. The opening stays where the
    // loop before has left it.
    for (int day = 0; day < 5; ++day) liveAndSleep(day, R"~([["set", "player.hefuTime", "${join([today - %d * 86400000])}"]])~");
    // Without this the test would also pass if no event ever went dark.
    EXPECT_GT(looked, 20);
}

TEST_F(EventGoals, TasksAndTurnsOfAnEndedDayWeekOrEventComeByMail) {
    // The day that ends, and the events that must write about it.
    const std::vector<std::pair<int, std::vector<std::string>>> ofDays{
        {7, {"幸运抽奖", "法宝宝库", "每日目标"}}, {8, {"每周必做", "高倍返利"}}, {9, {"限时挑战", "免费时装"}}};
    enterAsVeteran();
    server.run(R"([["append", "recharge.cards", {"strValue": "201"}]])");
    for (const auto& [day, events] : ofDays) {
        // The calendar is set back to yesterday, so that "begin day" finds a day that is over. For
        // the pair of day 7 the server already stands at day 8.
        server.run(R"~([["day", %d], ["set", "player.openSvrTime", "${opened}"], ["set", "mail.box", []],
                                    ["set", "calendar.day", "${today - 86400000}"], ["do", "begin day"]])~",
                   {day + 1});
        std::string told;
        for (const Value& mail : server.state()["mail"]["box"].items()) {
            told += mail["msg"].str();
            // What a letter brings must exist in the item table, or the player could not be shown
            // it.
            for (const Value& item : mail["items"].items())
                EXPECT_TRUE(GameConfigManager::getItemInfo(item["id"])) << mail["msg"].str() << item["id"].str();
        }
        for (const std::string& event : events)
            EXPECT_NE(told.find("“" + event + "”"), std::string::npos) << "day " << day << ": " << event;
    }
}

TEST_F(EventGoals, ThatAreReachedTooLateBringNoMail) {
    // Reaches the artefact goal on the given day and counts the letters at the end of the event's
    // time. Both calls jump to day 12 before the day ends, so the day of growth is what makes the
    // difference.
    const auto mailsAfterGrowingOn = [this](int day) {
        enterGame();
        serve();
        server.run(R"~([["day", %d], ["set", "player.openSvrTime", "${opened}"]])~", {day});
        server.run(R"~([["set", "artefacts.owned[kind=1, type=1].lv", 100], ["do", "count artefact levels"]])~");
        server.run(R"~([["day", 12], ["set", "player.openSvrTime", "${opened}"], ["set", "mail.box", []], ["emit", "day over"]])~");
        return server.state()["mail"]["box"].size();
    };
    EXPECT_EQ(mailsAfterGrowingOn(10), 1u) << "the event's last day";
    EXPECT_EQ(mailsAfterGrowingOn(11), 0u);
}

// Who stays away for a day finds out by the page's head that his progress begins anew, and never reads there that it adds up.
TEST_F(EventGoals, AHeadTellsWhenADayAwaySetsTheCountBack) {
    // An event may keep one count, a count for each part, or both. With a count of 3 and parts at
    // 2 and 4 the progress is 9.
    auto progress = [this](const Value& event) {
        const Value own = server.state()["activity"]["of"][event];
        double sum = own["count"].num();
        for (const auto& [part, count] : own["counts"].fields()) sum += count.num();
        return sum;
    };
    enterAndGrow();
    for (int day : {5, 6}) {
        server.run(R"([["day", %d], ["set", "player.openSvrTime", "${opened}"]])", {day});
        liveThrough();
        std::map<std::string, double> before;
        for (const Value& row : GameConfigManager::mGameOpenSvrActive.rows().items()) before[row["id"].str()] = progress(row["id"]);
        // Two midnights pass without a deed. From day 5 the character skips day 6 and comes back
        // on day 7, so counts of a single day and of days in a row both have to fall.
        server.run(R"([["day", %d], ["emit", "midnight"], ["day", %d], ["emit", "midnight"]])", {day + 1, day + 2});
        for (const Value& row : GameConfigManager::mGameOpenSvrActive.rows().items()) {
            // An event without a head can't mislead, and one whose progress has not fallen needs
            // no warning.
            if (!row["desc"] || progress(row["id"]) >= before[row["id"].str()]) continue;
            const std::string head = LangConst(std::string_view(row["desc"].str()));
            // The head has to speak of each day, of today or of days in a row.
            EXPECT_TRUE(std::regex_search(head, std::regex("每日|每天|今日|连续"))) << row["id"].str() << " " << head;
            // The word for a running total would promise that the progress is kept.
            EXPECT_EQ(head.find("累计"), std::string::npos) << row["id"].str() << " " << head;
        }
    }
}

// The parameter is the server's day, counted from its opening.
class NewcomersDay : public EventGoals, public testing::WithParamInterface<int> {};

// The HUD opens some events by itself, whatever the server has announced. The privilege that saves diamonds only waits for a tap.
TEST_P(NewcomersDay, EachWindowThatAsksToRechargeNoticesIt) {
    constexpr int kDearestGoods = 10006;           // a row of GameRecharge
    enterGame();
    serve();
    // The levels are risen through one by one, so that nothing a level brings is jumped over.
    server.run(R"~([["day", %d], ["set", "player.openSvrTime", "${opened}"],
                               ["for", "level in range(2, 120)", [["do", "rise to level", "${level}"]]]])~",
               {GetParam()});
    net().sendPbMsg(C_2_IdMsg, {{"strValue", game::selectedId}});      // the next login
    step(1);
    const auto before = windowsThatAskToRecharge();
    net().sendPbMsg(C_3004_Int2IdMsg, {{"intValue", kDearestGoods}});
    step(1);
    const auto after = windowsThatAskToRecharge();
    // A window has noticed the recharge if it no longer asks for one, or if its other words have
    // changed. One that reads "a|b|" both times and still asks fails.
    for (const auto& [window, words] : before)
        if (window != "Panel_hd_szmj") EXPECT_TRUE(!after.contains(window) || after.at(window) != words) << window << ": " << words;
}

// Each of these days is a test of its own.
INSTANTIATE_TEST_SUITE_P(OnTheServer, NewcomersDay, testing::Values(1, 8, 15));

TEST_F(EventGoals, WhatIsPaidForWithMoneyIsNoted) {
    constexpr int kDiamonds = 1;
    enterAsVeteran();                              // who has the operator's events, too
    // Clears what the veteran has already done or bought, so that a purchase finds room to be
    // noted.
    server.run(
        R"~([["set", "activity.of", {}], ["set", "activity.buttons", {}], ["set", "pre2.feijianhdgmList", []], ["set", "attr_week_hyd_status", 0]])~");
    // Whole states are compared below, so the server must not go on by itself between the two
    // snapshots.
    server.paused = true;
    // Packs are handed out with the order, and the operator prices his own with these six. A kind has a row for each platform.
    std::set<int> seen{107, 901, 902, 904, 905, 906};
    // Kinds that are in the set from the start count as seen and are never tried.
    for (const Value& pack : GameConfigManager::gameGift.rows().items()) seen.insert(pack["goodId"].i());
    for (const Value& goods : GameConfigManager::gameRecharge.rows().items()) {
        const int kind = goods["goodId"].i();
        // insert tells whether the kind is new, so a second row with the same kind is skipped. A
        // row of diamonds is skipped before its kind is put into the set.
        if (goods["goodsType"] == kDiamonds || !seen.insert(kind).second) continue;
        // Comes before the first snapshot, so that this change is not mistaken for the note of a
        // purchase. Kind 640, for one, gives the id 7.
        server.run(R"([["set", "attr_smlb_id", %d], ["set", "attr_smlb_time", 9999999999]])", {kind - 633});
        const std::string before = toJson(server.state());
        server.run(R"([["emit", "recharge", {"goods": {"goodId": %d}}]])", {kind});
        // Compared as a plain truth, because EXPECT_NE would print both whole states on a failure.
        EXPECT_TRUE(toJson(server.state()) != before) << kind << " " << goods["name"].str();
    }
}
