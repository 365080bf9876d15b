// What a window says when a day begins while it is open: one that follows the day shows the new one, and no other asks for more than it
// says.
#include <algorithm>
#include <filesystem>
#include <map>
#include <regex>
#include <set>
#include <vector>

#include "all_systems.h"
#include "app/const/Const.h"
#include "app/exits.h"
#include "app/manager/LoginManager.h"
#include "app/manager/activity/ActiveManager.h"
#include "app/manager/opening/FunManager.h"
#include "app/net/state/own_values.h"
#include "client_test.h"
#include "core/clock.h"
#include "core/json.h"
#include "dots_on_screen.h"
#include "engine/files.h"
#include "engine/inspect.h"
#include "practice/rules/tables.h"
#include "practice/showcase.h"

namespace {

// Checks that a day which begins while the client stays logged in leaves nothing of the old day
// behind. Most tests use something up first, often with spendTheDay(), so that a count which
// begins anew can be told from one that stands still. Then they start the new day by setting
// calendar.day back, by the rule gmmidnight or by moving the clock. What the client shows
// afterwards is held against a window opened afresh, a new login through enterAnew(), or the
// server's state. wordsOf() and allOf() make two looks at a window comparable. Two tests need no
// new day: one reads the practice rules as text, the other compares the clocks of event buttons
// and their windows.
class Midnight : public ClientTest {
protected:
    using Words = std::map<std::string, std::string>;          // by their place in the window

    // Without the clocks, which run on, and the purse.
    static Words wordsOf(const Sight& sight) {
        // Each match becomes one "?", so that looks at different moments agree:
        // "剩余时间：03天17时45分50秒" turns into "剩余时间：?". Numbers in brackets go too, and after a number
        // with 亿 the rest of the line.
        static const std::regex running(R"(\d+:\d+(:\d+)?|(\(|（)\d+(\)|）)|(\d+(天|小时|时|分钟|分|秒|[hms]))+|\d+亿.*)");
        // The window must be on screen, since what shown() returns is used unchecked.
        const Node page = Showcase::shown(sight)->getWidget();
        Words words;
        for (const Inspect::Writing& writing : Inspect::writings(page)) {
            std::string place;
            // The place is the path of child indexes from the text up to the page, innermost
            // first: the third child of the page's first child is "/2/0". It depends on order and
            // not on names, so an added or removed sibling shifts the places after it.
            for (Node node = writing.node; node && node != page; node = node.parent()) {
                const auto siblings = node.parent().children();
                place += "/" + std::to_string(std::ranges::find(siblings, node) - siblings.begin());
            }
            words[place] = std::regex_replace(writing.words, running, "?");
        }
        return words;
    }

    // Drops the places, so a row that has moved in its list still counts as known.
    static std::set<std::string> allOf(const Words& words) {
        std::set<std::string> all;
        for (const auto& [place, each] : words) all.insert(each);
        return all;
    }

    // The first price in the words, or the caller's default if there is none. "300钻石" gives 300,
    // and "免费" gives 0 whatever else stands there. "充值300钻石" gives the default, because it tells
    // what to recharge and not what a thing costs.
    static double priceIn(const std::string& words, double unnamed) {
        static const std::regex price(R"((\d+)(钻石|元宝))");
        std::smatch found;
        if (words.find("免费") != std::string::npos) return 0;
        const bool isPrice = words.find("充值") == std::string::npos && std::regex_search(words, found, price);
        return isPrice ? std::stod(found[1]) : unnamed;
    }

    // Builds the client's picture anew from a login, as the measure for what it had kept up by
    // itself.
    static void enterAnew() {
        game::ExitToRelogin();
        step(1);
        Player::enterAsVeteran();
        step(3);
    }

    // Something of all that is counted by the day.
    void spendTheDay() {
        // The daily counts are set to 1 before the list goes out with 1110, so the list already
        // carries the used values.
        server.run(R"~([
            ["do", "count recharge", {"rmb": 68}], ["emit", "recharge", {"goods": {"rmb": 68}}], ["emit", "spend", 3000],
            ["do", "count for events", ["hunt", 20]], ["for", "goal in GameEveryDayTarget", [["do", "count goal", ["${goal.id}", 1]]]],
            ["for", "one in pre.dailyCounts", [["set", "one.intValue", 1]]], [1110, {"list": "${pre.dailyCounts}"}],
            ["set", "attr_Wabao_Count", 1], ["set", "war.escort", 4]])~");
        List steps;
        // Takes the places from the rule that resets them, so a count added there is spent here
        // too. The indexes rely on the list being the third element of the rule's second step.
        const Value counts = parseJson(Files::read("res/practice/day.json").value_or(""))["rules"]["count anew"][1][2];
        for (const Value& place : counts.items()) {
            const std::string name = place.str();
            // Changes whatever number it finds, and never to 0: 0 and 1 become 2, while 5 becomes
            // 1. So counts that go up and counts of what is left both differ from before. Places
            // that hold no number are left alone.
            steps.push(List{"if", "isNumber(" + name + ")", List{List{"set", name, "${" + name + " > 1 ? 1 : 2}"}}});
        }
        server.run(toJson(steps));
        step();
    }
};

// Of a text such as "剩余时间：03天17时45分50秒" or "17:46:02"; 0 without a time.
double secondsIn(const std::string& words) {
    // The first form needs hours, minutes and seconds, with days optional: "03天17时45分50秒" is
    // 259200 + 61200 + 2700 + 50 = 323150. "17:46:02" is 63962. Shorter forms such as "45分50秒" or
    // "12:30" match neither and give 0.
    static const std::regex named(R"((?:(\d+)天)?(\d+)时(\d+)分(\d+)秒)"), clock(R"((\d+):(\d+):(\d+))");
    constexpr double kMinute = 60, kHour = 3600, kDay = 86'400;
    std::smatch part;
    // The group for the days stays unmatched in a text without them, and std::stod would throw on
    // its empty string.
    auto number = [&part](size_t at) { return part[at].matched ? std::stod(part[at]) : 0; };
    if (std::regex_search(words, part, named)) return number(1) * kDay + number(2) * kHour + number(3) * kMinute + number(4);
    if (std::regex_search(words, part, clock)) return number(1) * kHour + number(2) * kMinute + number(3);
    return 0;
}

// What can be done so often a day or a week.
const std::set<std::string> kCountedSystems{
    "activity",    "awakening",      "battle_pass", "boss",         "bounty",     "cards",    "carnival", "city_war",
    "cultivation", "deals",          "digging",     "element_gems", "elements",   "escort",   "events",   "game_hall",
    "honour",      "invest",         "mining",      "money_tree",   "offers",     "operator", "opensvr",  "palace",
    "perks",       "popup",          "primordial",  "recharge",     "red_packet", "refine",   "sales",    "sweep",
    "task",        "transformation", "treasury",    "trial",        "vip",        "week",     "welfare",  "wheels"};

// What goes on by itself: lists of what can be done now, seconds that are counted, and what others say or gain meanwhile.
const std::set<std::string> kRunOn{"Panel_up_tips",   "Panel_time_altas",       "Panel_bag_recycle", "Panel_relive",
                                   "Panel_sx_kaimen", "Panel_liudaomap_relive", "Panel_yaoqianshu",  "Layer_danmu"};

// All windows, in parts that run side by side.
constexpr int kParts = 4;
class MidnightInWindows : public Midnight, public testing::WithParamInterface<int> {
protected:
    // Deals the wanted windows out in turn: with four parts, part 1 gets numbers 1, 5, 9 and so
    // on. The number goes up only for windows that pass both tests before it, which keeps the
    // parts even. The parts cover everything once as long as survey() gives each the same order.
    template <class Test> static std::vector<Sight> sights(Showcase& showcase, Test isMeant) {
        std::vector<Sight> part;
        int number = 0;
        for (const Sight& sight : showcase.survey())
            if (isMeant(sight) && !kRunOn.contains(sight.subject) && number++ % kParts == GetParam()) part.push_back(sight);
        return part;
    }
};
// The end of the range is exclusive, so the parameters 0 to 3 are just the remainders that
// sights() compares with.
INSTANTIATE_TEST_SUITE_P(Parts, MidnightInWindows, testing::Range(0, kParts));

}  // namespace

TEST_P(MidnightInWindows, MisleadsNobody) {
    // These stand in where words name no price. Today's text then counts as 1, so an old "免费"
    // fails against it, as 1 > 0. The old text counts as 1e12, so it promises nothing and passes.
    // An old "50钻石" against "100钻石" today fails.
    constexpr double kSomething = 1, kAnything = 1e12;
    enterAsVeteran();
    Showcase showcase;
    std::set<std::string> trackers, followers;
    for (const PanelRow& row : Panels::modules()) {
        if (!row.def.sampleMap.empty()) trackers.insert(row.name);
        if (row.def.daily) followers.insert(row.name);
    }
    // Trackers belong to a map, as their sampleMap tells, and are left out here.
    for (const Sight& sight : sights(showcase, [&](const Sight& one) { return !trackers.contains(one.subject); })) {
        showcase.clear();
        // Spent anew for each window, because the midnight of the round before has reset the
        // counts.
        spendTheDay();
        showcase.show(sight);
        // The window is open by now. Setting the server's day back by 86400000 ms makes today a
        // new day for it, without moving the clock.
        server.run(R"([["set", "calendar.day", "${today - 86400000}"]])");
        Showcase::settle(3);
        // A window that closed at midnight misleads nobody, and wordsOf() could not read it.
        if (!Showcase::shown(sight)) continue;
        const Words atMidnight = wordsOf(sight);
        // Opened afresh after midnight, the same window gives the words to compare with.
        showcase.clear();
        showcase.show(sight);
        const Words now = wordsOf(sight);
        const std::set<std::string> known = allOf(now);
        for (const auto& [place, words] : atMidnight) {
            // A window that follows the day is judged by its words wherever they stand. Another is
            // judged place by place and by price alone, so its other texts may be out of date.
            if (followers.contains(sight.subject)) EXPECT_TRUE(known.contains(words)) << sight.name() << " still says " << words;
            else if (now.contains(place))
                EXPECT_LE(priceIn(now.at(place), kSomething), priceIn(words, kAnything)) << sight.name() << " says " << words;
        }
    }
}

// Reads the windows twice on the same morning, first with the client that lived through the change
// of day and then after a new login. Words that only the first reading has are stale.
TEST_P(MidnightInWindows, LeavesThemAsANewLoginWould) {
    // Here the client reaches the test's server by its address, which has to be set before
    // startClient().
    localServerAddress = "127.0.0.1:" + std::to_string(server.port());
    takeRequests = false;
    startClient();
    static const std::set<std::string> byChance{"Panel_hongbaofuli_shouye", "Panel_taskrecovery", "Panel_tyhd_smsc", "Panel_kf_wc_track"};
    const auto read = [] {
        std::map<std::string, std::set<std::string>> words;
        Showcase showcase;
        for (const Sight& sight :
             sights(showcase, [](const Sight& one) { return kCountedSystems.contains(Showcase::systemOf(one.subject)); })) {
            if (byChance.contains(sight.subject)) continue;
            showcase.clear();
            try {
                showcase.show(sight);
            } catch (const std::runtime_error&) {
                // A window that cannot be shown gets no entry, and the comparison at the end
                // passes over windows that the second reading lacks.
                continue;
            }
            words[sight.name()] = allOf(wordsOf(sight));
        }
        return words;
    };
    Player::enterAsVeteran();
    spendTheDay();
    server.run(R"~([["set", "hall.membership", {"1_3": 2}], ["set", "pre2.fennixStauts", 1],
                    ["set", "pre.typetwolist", [{"strValue": "4601", "intValue": 5}, {"strValue": "5500", "intValue": 10}]]])~");
    // The spent day now reaches the client through a login, so both readings start from values
    // learned the same way.
    enterAnew();
    // Seven days back instead of one, so that what is counted by the week begins anew as well.
    server.run(R"([["set", "calendar.day", "${today - 7 * 86400000}"]])");
    step(3);
    // A copy, because the first reading goes on changing the live state. It is put back before the
    // second login, so both readings see the same morning.
    const Value morning = server.state().copy();
    const auto kept = read();
    for (const auto& [part, value] : morning.fields()) server.state().set(part, value);        // some windows cost or count something
    enterAnew();
    const auto now = read();
    // Goes one way only: words that just the new login brings are not reported.
    for (const auto& [name, all] : kept)
        for (const std::string& words : all)
            EXPECT_TRUE(!now.contains(name) || now.at(name).contains(words)) << name << " still says " << words;
}

// Also what was paid for, and the next morning.
TEST_F(Midnight, ANewLoginChangesNoButtonAndNoDotOfTheHud) {
    constexpr double kDay = 86'400;
    constexpr int kFirst = 5, kLast = 8;
    localServerAddress = "127.0.0.1:" + std::to_string(server.port());
    takeRequests = false;
    startClient();
    // Opens btn_more for the dots behind it and presses it again to leave the HUD as it was. Dots
    // and opened buttons go into one set of signs.
    const auto look = [] {
        step(3);
        Showcase().clear();
        if (shown("btn_more")) press("btn_more");
        std::set<std::string> signs = dotsOnScreen();
        if (shown("btn_more")) press("btn_more");
        for (const Value& row : FunManager::getSysOpenedData().items()) signs.insert("button " + row["id"].str() + " " + row["name"].str());
        return signs;
    };
    // Differences count in both directions: a sign that only a login removes was stale, and one
    // that only a login brings was missed. It ends with a fresh login, so the next comparison
    // tests just what happens after this one.
    const auto compare = [&](const std::string& when) {
        const std::set<std::string> before = look();
        enterAnew();
        const std::set<std::string> after = look();
        for (const std::string& sign : before) EXPECT_TRUE(after.contains(sign)) << when << " only a new login ends the " << sign;
        for (const std::string& sign : after) EXPECT_TRUE(before.contains(sign)) << when << " only a new login brings the " << sign;
    };
    server.run(R"([["day", %d]])", {kFirst});
    Player::enterAsVeteran();
    // The variable only names the day in messages and ends the loop; Clock::step() below moves the
    // time. Each round compares twice, after the purchases and after the following midnight.
    for (int day = kFirst; day <= kLast; ++day) {
        // Counted once: a second recharge puts out the dots of the flash sales.
        server.run(R"([["set", "week.online", 3600],
                       ["do", "count recharge", {"rmb": 6800}],
                       ["for", "goods in GameRecharge", [["if", "goods.phoneType == 1 && goods.rmb <= 328 && !goods.gold", [
                         ["emit", "recharge", {"goods": "${goods}"}]]]]]])");
        net().sendPbMsg(C_1189_NULL);              // the welfare of which there is one a day
        compare("on day " + std::to_string(day));
        Clock::step(kDay);
        compare("after day " + std::to_string(day));
    }
}

TEST_F(Midnight, TheVeteransNewDayIsWhole) {
    enterAsVeteran();
    spendTheDay();
    // Proves that the spending reached this event. Without it the opposite check after midnight
    // could pass for nothing.
    EXPECT_EQ(ActiveManager::getActiveStatus("kf_xbzl3"), Const::Active_CanGet);
    server.run(R"([["do", "gmmidnight"]])");
    step(2);
    EXPECT_NE(ActiveManager::getActiveStatus("kf_xbzl3"), Const::Active_CanGet);
    EXPECT_EQ(server.state()["gemDungeon"]["left"], 5);
    // Whole means 0 for what has been used and the full number for what is left. The first pair
    // names its type because the list's type is deduced from it alone.
    for (auto [count, whole] : {std::pair{Const::attr_zaibian_get, 0}, {Const::attr_lingzhu_num, 0}, {Const::attr_duihuan_ys, 3}})
        EXPECT_EQ(net().getPlayerValue(count).num(), whole) << count;
}

// Otherwise a count stands still until the next login, or for ever.
TEST_F(Midnight, EachDailyCountBeginsAnewAndTheClientLearnsIt) {
    // Must match exactly at the end: a field that stands still without being listed fails, and so
    // does a listed one that begins anew.
    static const std::set<std::string> keptLonger{
        "localReliveItemCount", "sevendayTimeStatus", "sevendayTimeStatus2", "sevendayTimeStatus3",
        "shenqiCJStatus",       "vipStatus",          "xianyuCount",         "zyzjcount"};
    // "stauts" is meant as it stands, since there are fields spelled that way, such as
    // fennixStauts.
    static const std::regex counting("count|times|num|stauts|status", std::regex::icase);
    // Indexed by the record number of a LoginSource, so the order matters.
    const Key records[] = {"player", "pre", "pre2"};
    constexpr int kUsed = 2, kKeys = 1000;
    enterAsVeteran();
    std::map<int, LoginSource> watched;
    std::map<std::string, double> before;
    for (int key = 0; key < kKeys; ++key) {
        const auto source = loginSourceOf(key);
        if (!source || !std::regex_search(std::string(source->field.text()), counting)) continue;
        const Value record = server.state()[records[source->record]];
        // Takes only keys whose value on the client equals the server's field, as the check after
        // midnight expects just that.
        if (net().getPlayerValue(key).num() != record[source->field].num()) continue;
        before[std::string(source->field.text())] = record[source->field].num();
        record.set(source->field, record[source->field].num() + kUsed);
        // Client and server hold the same used value before midnight, so a difference afterwards
        // comes from the new day.
        net().setPlayerValue(key, record[source->field]);
        watched.emplace(key, *source);
    }
    // Guards against a filter that finds hardly anything and lets the rest pass unseen.
    EXPECT_GT(watched.size(), 20u);
    server.run(R"([["do", "gmmidnight"]])");
    step(2);
    std::set<std::string> stillUsed;
    for (const auto& [key, source] : watched) {
        const std::string field(source.field.text());
        const double now = server.state()[records[source.record]][source.field].num();
        EXPECT_EQ(net().getPlayerValue(key).num(), now) << field;
        // Still the old value plus 2 means untouched. A field that held 3 became 5; back at 3, or
        // at 0, it has begun anew.
        if (now == before[field] + kUsed) stillUsed.insert(field);
    }
    EXPECT_EQ(stillUsed, keptLonger) << "the new day does not count these anew: see \"count anew\" in res/practice/day.json";
}

TEST_F(Midnight, WhatIsRefusedForTodayCanBeDoneTomorrow) {
    static const std::set<std::string> workedOut{"family.bossTimes", "hangup.left", "hours.opens"};        // from such counts, or hours
    // Fits JSON written without spaces, as the rules are matched in the form toJson() gives them.
    // The first group is the condition and the second the key of its message in ErrorMsg.
    static const std::regex need(R"~(\["need","([^"]+)","(\w+)")~"), place(R"((attr_|[a-z]\w*\.)\w+)");
    std::string rules, atMidnight;
    for (const auto& file : std::filesystem::directory_iterator("res/practice"))
        for (const auto& [name, steps] : parseJson(Files::read(file.path().string()).value_or(""))["rules"].fields()) {
            rules += toJson(steps);
            if (name.text() == "count anew" || name.text().starts_with("on midnight")) atMidnight += toJson(steps);
        }
    int looked = 0;
    for (std::sregex_iterator found(rules.begin(), rules.end(), need), end; found != end; ++found) {
        // Only refusals whose message speaks of 今日, today, promise that tomorrow is different.
        if (Practice::table("ErrorMsg")[(*found)[2].str()]["value"].str().find("今日") == std::string::npos) continue;
        // A named copy, because the iterators below point into the string and need it to live on.
        const std::string test = (*found)[1];
        std::sregex_iterator counted(test.begin(), test.end(), place);
        if (counted == end) continue;
        ++looked;
        const auto beginsAnew = [&](const std::smatch& one) {
            return workedOut.contains(one.str()) || atMidnight.find(one.str()) != std::string::npos;
        };
        // One place that begins anew is enough, since a condition may also name things that do not
        // change with the day.
        EXPECT_TRUE(std::any_of(counted, end, beginsAnew)) << test << " is never counted anew";
    }
    EXPECT_GT(looked, 10);
}

TEST_F(Midnight, AnEventsButtonAndItsWindowCountToTheSameEnd) {
    NEEDS_ALL_SYSTEMS();
    constexpr double kPassedMeanwhile = 61;        // one of them counts minutes
    constexpr int kGameZone = 8 * 3600;
    // Set before the login, so that the ends of days do not depend on the zone of the machine.
    Clock::setZoneOffset(kGameZone);
    enterAsVeteran();
    step(2);
    const Showcase showcase;
    showcase.clear();
    tap("btn_more");
    int compared = 0;
    for (const Value& row : FunManager::getSysOpenedData().items()) {
        // The button's node is named by the row's "node" or, without one, by its "name".
        const Node clock = scene::root().find((row["node"] ? row["node"] : row["name"]).str()).find("txt_time");
        if (row["cmd"][1] != "open" || !clock.visible()) continue;
        // Read before the window opens; the half second until its texts are read is well within
        // the tolerance.
        const double left = secondsIn(clock.as<Text>().text());
        const std::string name = row["cmd"][2].str();
        const Panel* window = LayerManager::open(name, row["cmd"][3], false, true);
        step(0.5);
        // Where no window opened there are no texts, and the row adds nothing to the count.
        for (const Inspect::Writing& writing : window ? Inspect::writings(window->getWidget()) : std::vector<Inspect::Writing>{}) {
            const bool tells = writing.words.starts_with("剩余时间") || writing.words.ends_with("消失");
            if (!tells || secondsIn(writing.words) == 0) continue;
            EXPECT_NEAR(secondsIn(writing.words), left, kPassedMeanwhile) << name << " " << writing.words;
            ++compared;
        }
        showcase.clear();
    }
    // Rows without a clock or a readable time are passed over silently, so this makes sure that
    // enough pairs were compared.
    EXPECT_GT(compared, 10);
}
