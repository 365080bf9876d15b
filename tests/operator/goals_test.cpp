// Every page of the operator's events keeps its word: what it names as a goal counts, and what it calls daily begins anew.
#include <set>

#include "app/const/Const.h"
#include "app/myutil/full_name.h"
#include "app/util.h"
#include "core/clock.h"
#include "core/json.h"
#include "operator/operator_test.h"

namespace {

constexpr int kDearestGoods = 10006;               // a row of GameRecharge
constexpr char kCalendar[] = "t64";                // it names the other events

// Its tests compare two readings of all pages, taken before and after a deed or a midnight. They
// need no table of expected values, so a new page is covered as soon as the server has it.
class OperatorGoalsTest : public OperatorTest {
protected:
    // Set in the constructor because it has to stand before a test calls enter().
    OperatorGoalsTest() { rich = true; }

    // What the player reads on each page, {words, rows}, by its id.
    std::map<std::string, Value> pages() {
        std::map<std::string, Value> told;
        for (const auto& [id, page] : server.state()["operator"]["pages"].fields()) {
            Value content;
            // Asks the way the client does, so the rows are those a player would receive and not
            // the server's raw state. The answer is delivered during the step, and content is
            // empty until then.
            net().sendPacketCallBack(C_1353_IdMsg, {{"strValue", id.text()}}, [&content](const Value& body, int) { content = body; });
            step();
            // Copied because a row is added. That extra last row carries the template and
            // "tempStr", so a page that changes only there still counts as moved. Whoever walks
            // these rows by position has to mind that the last is not an offer.
            const Value rows = content["list"].copy();
            rows.push({{"para", content["templateId"]}, {"spare1", content["tempStr"]}});
            told[std::string(id.text())] = Record{
                {"words", page["name"].str() + content["desc"].str()}, {"desc", content["desc"]}, {"rows", rows}};
        }
        return told;
    }
    void nextDay() {
        constexpr int kDay = 86'400;
        server.run(R"([["day", "${day}"]])");      // from here on the server counts its days by the clock
        // Only the wall clock jumps by 86400 seconds; the running clock keeps its value, so
        // animations and timers do not leap. The step afterwards gives the server time to notice
        // the new date.
        Clock::setManual(Clock::now(), Clock::wallSeconds() + kDay);
        step(1.5);
    }
    static bool names(const std::string& text, const std::vector<const char*>& words) {
        return std::ranges::any_of(words, [&](const char* word) { return text.find(word) != std::string::npos; });
    }
};

TEST_F(OperatorGoalsTest, WhatAPageNamesMovesIt) {
    // These move values of the player, or double the next recharge.
    const std::set<std::string> elsewhere{"t18", "t28", "t81", "t82", "t83"};
    enter();
    // Each deed stands beside the words by which pages name it. They run one after another in the
    // same game, and the turn of the day comes last, so all the others fall within one day.
    const struct { std::vector<const char*> words; std::function<void()> happens; } deeds[] = {
        {{"充值"}, [] { net().sendPbMsg(C_3004_Int2IdMsg, {{"intValue", kDearestGoods}}); }},
        {{"消费", "消耗钻石"}, [this] { server.run(R"([["pay", "I3100003,300"]])"); }},
        {{"击败首领", "击杀首领"}, [this] { server.run(R"([["emit", "kill", {"templateId": "Mb3010401"}]])"); }},
        {{"参与寻宝", "累计寻宝", "每日寻宝", "寻宝获得"}, [] { net().sendPbMsg(C_1701_Int3IdMsg, {{"intValue", 10}}); }},
        {{"日常任务"}, [this] { server.run(R"([["emit", "daily task", 6]])"); }},
        {{"点活跃"}, [this] { server.run(R"([["add", "attr_huoyuedu", 50]])"); }},
        {{"登录", "签到"}, [this] { nextDay(); }},
    };
    for (const auto& deed : deeds) {
        // Read anew for each deed, since the earlier ones have already moved the pages.
        const auto before = pages();
        deed.happens();
        step(1.5);
        const auto after = pages();
        for (const auto& [id, page] : before) {
            const std::string text = page["words"].str();
            const Value rows = page["rows"], now = after.at(id)["rows"];
            const bool isDropped = names(text, {"获得福袋", "获得活动纪念章"});      // what falls is picked up, and buys here
            // The whole page is compared here: if its name or description speaks of the deed,
            // something in its rows has to differ.
            if (names(text, deed.words) && !isDropped && !elsewhere.contains(id))
                EXPECT_FALSE(rows.same(now)) << id << " " << text << ": " << deed.words[0];
            // The finer check: a row whose own goal names the deed has to move itself. The extra
            // row from pages() has no goal text and drops out by itself.
            for (size_t row = 1; row <= rows.size() && id != kCalendar; ++row) {
                const std::string goal = rows[row]["conditoDesc"].str();
                // A goal that is reached or claimed has no reason to move further, so only rows
                // with status 0 are held to this.
                if (!names(goal, deed.words) || rows[row]["status"] != 0) continue;
                if (goal.starts_with("第")) EXPECT_FALSE(rows.same(now)) << id << " " << goal;         // its day may be another
                else EXPECT_FALSE(rows[row].same(now[row])) << id << " " << goal;
            }
        }
    }
}

TEST_F(OperatorGoalsTest, WhatIsCalledDailyIsThereAgainTheNextDay) {
    const std::set<std::string> byRecharge{"t37", "t67", "8005"}, byHours{"t83"};    // not by midnight alone
    enter();
    // Reaches the goals that need a recharge, so that they too can be marked as claimed below.
    net().sendPbMsg(C_3004_Int2IdMsg, {{"intValue", kDearestGoods}});
    step();
    // Uses everything up: each row that could be claimed or has a limit becomes status 2, with its
    // count at the limit. Without this a page nobody touched would look the same after midnight,
    // and the comparison could not tell a renewal from none.
    server.run(R"j([["for", "id in keys(operator.pages)", [["for", "row in operator.pages[id].rows", [
        ["if", "row.status == 1 || row.playersurpluscount", [["set", "row.status", 2], ["set", "row.count", "${row.playersurpluscount + 0}"]]]]]]]])j");
    const auto before = pages();
    nextDay();
    const auto after = pages();
    for (const auto& [id, page] : before) {
        if (byRecharge.contains(id) || byHours.contains(id) || !names(page["words"].str(), {"每日", "每天", "今日"})) continue;
        EXPECT_FALSE(page["rows"].same(after.at(id)["rows"])) << id << " " << page["words"].str();
    }
}

TEST_F(OperatorGoalsTest, EveryPageRunsOnEveryDay) {
    constexpr int kDays = 9;                       // one more than the longest event has
    enter();
    for (int day = 1; day <= kDays; ++day) {
        for (const auto& [id, page] : pages()) {
            const Value window = util::splitList(util::splitList(page["desc"], "^")[1], "#");
            // The first part of "desc" is the event's time as begin#end, and lists count from 1.
            // Begin may equal the present moment, the end has to lie beyond it, so an event that
            // runs out must have begun anew by the time it is read.
            EXPECT_LE(window[1].num(), net().getServerTime()) << id << ", day " << day;
            EXPECT_GT(window[2].num(), net().getServerTime()) << id << ", day " << day;
        }
        nextDay();
    }
}

TEST_F(OperatorGoalsTest, WhoOvertakesStandsInTheRankingAndIsPaidForItsPlace) {
    enter();
    // Enough to pass others in both rankings: the spending moves "t15", the recharge moves "t68".
    server.run(R"([["emit", "spend", 70000], ["emit", "recharge", {"goods": {"rmb": 300}}]])");
    const auto told = pages();
    EXPECT_FALSE(server.state()["operator"]["pages"]["t15"]["rows"].empty());
    // The amount each place needs has to be found in the page's text.
    for (const Value& place : server.state()["operator"]["pages"]["t15"]["rows"].items())
        EXPECT_NE(told.at("t15")["words"].str().find(place["need"].str()), std::string::npos) << "the places hide it from who spends little";
    EXPECT_EQ(told.at("t15")["rows"][1]["spare2"], "yy_s2.凌霄");
    EXPECT_EQ(told.at("t15")["rows"][2]["spare2"], "yy_s2.剑啸九天");
    // Two players share this place, their names joined by a comma in one field.
    EXPECT_EQ(told.at("t68")["rows"][2]["spare2"], "yy_s2.剑啸九天,yy_s2.凌霄");
    // Seven midnights bring both rankings to their end, which is when the places are paid by mail.
    for (int day = 1; day <= 7; ++day) nextDay();
    const std::string letters = toJson(server.state()["mail"]["box"]);
    for (const char* title : {"消费排行", "充值排行"}) EXPECT_NE(letters.find(title), std::string::npos) << title;
}

TEST_F(OperatorGoalsTest, WhoSharesAPlaceInTheRankingStandsInALineOfHisOwn) {
    enter();
    // Looks at the ranking after 0, 128, 256, 384, 512 and 640 recharged here, so the player
    // passes through different places, shared or not. The recharge after the sixth look is not
    // looked at.
    for (int rises = 0; rises < 6; ++rises) {
        const auto told = pages();
        EXPECT_FALSE(told.at("t68")["rows"].empty());
        // "spare2" holds the names of a place and "spare3" the entries that go with them. Both
        // have to split into the same number, or a line would stand without its partner.
        for (const Value& place : told.at("t68")["rows"].items())
            EXPECT_EQ(splitAroundNames(place["spare2"]).size(), util::splitList(place["spare3"], ",").size()) << place["spare2"].str();
        server.run(R"([["emit", "recharge", {"goods": {"rmb": 128}}]])");
    }
}

// Whatever a tab's dot has promised: at the event's end, and at a midnight that puts the dot out.
TEST_F(OperatorGoalsTest, WhatWasEarnedAndNotClaimedIsPosted) {
    const std::set<std::string> givesNothing{"t28"};       // it doubles a recharge
    enter();
    // Counts 60000 of each deed, so that as many goals as possible are reached and wait to be
    // claimed.
    server.run(R"j([["emit", "recharge", {"goods": {"rmb": 68}}], ["for", "deed in ['recharge', 'spend', 'boss', 'hunt', 'task', 'login']", [
        ["do", "count for operator", {"deed": "${deed}", "amount": 60000}]]]])j");
    int looked = 0;
    // The first round lets a midnight pass in a running event of 99 days, the second ends the
    // event by giving it 1 day.
    for (const bool isOver : {false, true}) {
        // Taken at the head of each round, so the second one includes the reels turned at the end
        // of the first.
        const Value pages = server.state()["operator"].copy(), games = server.state()["games"].copy();
        // Puts the earned state back before each tab, as the trial of one tab clears and posts
        // things for others too. It hands out copies of the copies; otherwise the server would
        // write into the saved state.
        const auto earnAgain = [&] {
            server.state().set("operator", pages.copy());
            server.state().set("games", games.copy());
        };
        // Walks the saved events, because the script below replaces the server's own list with a
        // single event.
        for (const auto& [id, event] : pages["events"].fields()) {
            // An event without tabs is itself its only page, under its own id.
            const Value tabs = event["tabs"] ? event["tabs"] : Value(List{id.text()});
            for (const Value& tab : tabs.items()) {
                earnAgain();
                // A tab may have another page within it, as "t36" has "t36a".
                server.run(R"j([
                    ["set", "operator.events", {"%s": {"from": %d, "days": %d, "tabs": ["%s", "%sa"]}}], ["set", "attr_huoyuedu", 500],
                    ["do", "light event tabs", "%s"], ["set", "before", "${operator.lights['%s']}"], ["set", "mail.box", []],
                    ["emit", "day over"], ["set", "attr_huoyuedu", 0], ["emit", "midnight"], ["do", "light event tabs", "%s"]])j",
                           {id.text(), event["from"], isOver ? 1 : 99, tab, tab, id.text(), tab, id.text()});
                const bool wasLit = server.state()["before"] == 1, isLit = server.state()["operator"]["lights"][tab] == 1;
                // Only a dot that was lit and went out owes a mail. One that still shines after
                // midnight has lost nothing, but at the event's end even that is no excuse.
                if (!wasLit || (isLit && !isOver) || givesNothing.contains(tab.str())) continue;
                ++looked;
                bool isPosted = false;
                // A letter counts as the posting only if its text has no opening quotation mark.
                for (const Value& mail : server.state()["mail"]["box"].items())
                    isPosted |= mail["msg"].str().find("“") == std::string::npos;
                EXPECT_TRUE(isPosted) << tab.str() << (isOver ? " at its end" : " at midnight");
            }
        }
        earnAgain();                               // and turn the reels, whose last prize waits in the second round
        for (int reel : {0, 1, 2}) net().sendPbMsg(C_1354_Int2Str2Msg, {{"strValue", "t50"}, {"intValue", reel}, {"intValue2", 1}});
        step();
    }
    // Guards against passing by looking at nothing, for instance if no dot were lit any more.
    EXPECT_GT(looked, 40);
}

TEST_F(OperatorGoalsTest, WhoOnlyLogsInGetsNoMailEachDay) {
    enter();
    // The first end of a day may post what the new game had waiting, so the box is emptied after
    // it. The second follows a day on which nothing was done and has to leave the box empty.
    server.run(R"([["emit", "day over"], ["do", "turn the day"], ["set", "mail.box", []], ["emit", "day over"]])");
    EXPECT_EQ(toJson(server.state()["mail"]["box"]), "[]");
}

TEST_F(OperatorGoalsTest, WhoLeavesManyThousandTurnsGetsThemAllByMail) {
    constexpr int kTurns = 20003;
    enter();
    for (const auto& [tab, price] : std::map<std::string, int>{{"t89", 600}, {"t104", 1000}}) {
        // Gives credit for exactly 20003 turns with none used: at a price of 600 the counter
        // becomes 12001800, at 1000 it becomes 20003000.
        server.run(R"j([["let", "account", "${operator.pages.%s.rows[1]}"], ["set", "account.spare2", "0"], ["set", "account.count", 0],
            ["set", "account.counter", %s], ["set", "mail.box", []], ["do", "post what is unclaimed", {"tabs": ["%s"], "isOver": 1}]])j",
                   {tab, kTurns * price, tab});
        server.run(R"j([["set", "look", {"got": "${goods(mail.box[1].items)}", "first": "${goods(operator.pages.%s.rows[1].items)}"}]])j",
                   {tab});
        const Value look = server.state()["look"], first = look["first"][1];
        double got = 0;
        // The same good may stand in the letter more than once, so its counts are added up.
        for (const Value& good : look["got"].items()) got += good["id"] == first["id"] ? good["count"].num() : 0;
        // The division is a whole one: 20003 / 8 gives 2500. The first good has to arrive at least
        // 2500 times over, which a limit on the number of turns posted would prevent.
        EXPECT_GE(got, first["count"].num() * (kTurns / 8)) << tab;
    }
}

TEST_F(OperatorGoalsTest, AnEventThatBeginsAnewHasNoTurnsAndSendsNoEmptyMail) {
    const std::set<std::string> free{"t89"};       // its first turn is
    enter();
    // Copied, since beginning an event anew changes the list that is being walked.
    const Value events = server.state()["operator"]["events"].copy();
    for (const auto& [id, event] : events.fields()) {
        const Value tabs = event["tabs"] ? event["tabs"] : Value(List{id.text()});
        // Activity points are the player's and not the event's. They are set to 0 because they
        // could earn turns even in a fresh event.
        server.run(R"j([["set", "mail.box", []], ["set", "attr_huoyuedu", 0], ["do", "begin event anew", "%s"]])j", {id.text()});
        for (const Value& tab : tabs.items()) {
            // The procedure is handed the record itself and leaves its result in "turns", which is
            // read back from the server's state.
            server.run(R"j([["set", "look", {"tab": "%s", "turns": 0}], ["do", "count turns", "${look}"]])j", {tab});
            if (!free.contains(tab.str())) EXPECT_EQ(server.state()["look"]["turns"], 0) << tab.str();
            server.run(R"j([["do", "post what is unclaimed", {"tabs": ["%s"], "isOver": 1}]])j", {tab});
        }
        // No letter is demanded here, but one that was sent has to carry something.
        for (const Value& mail : server.state()["mail"]["box"].items()) EXPECT_FALSE(mail["items"].empty()) << id.text();
    }
}

TEST_F(OperatorGoalsTest, AnEventsButtonHasADotWhileATabHasOne) {
    enter();
    step(1.5);
    const Value of = server.state()["operator"];
    for (const auto& [id, event] : of["events"].fields()) {
        bool waits = false;
        // One lit tab is enough for the event's button.
        for (const Value& tab : event["tabs"].items()) waits |= of["lights"][tab] == 1;
        if (event["tabs"])
            EXPECT_EQ(ActiveManager::getActiveStatus(id.text()), waits ? Const::Active_CanGet : Const::Active_NotGet) << id.text();
    }
    // The dot has to be lit first, or finding it dark below would prove nothing.
    ASSERT_EQ(ActiveManager::getActiveStatus("6004"), Const::Active_CanGet);
    server.run(R"j([["for", "tab in operator.events['6004'].tabs", [["set", "operator.pages[tab].rows", []]]]])j");
    // Long enough for the client to look at each event in turn and reach this one.
    step(40);
    EXPECT_EQ(ActiveManager::getActiveStatus("6004"), Const::Active_NotGet) << "all is taken";
}

TEST_F(OperatorGoalsTest, AGameSavedWithOlderEventsGetsTheNewOnes) {
    enter();
    // An edition other than the server's own makes the login lay out the pages again, which fills
    // the emptied rows.
    server.run(R"([["set", "operator.edition", "older"], ["set", "operator.pages.t13.rows", []], ["emit", "login"]])");
    EXPECT_FALSE(server.state()["operator"]["pages"]["t13"]["rows"].empty());
    // The first login has brought the edition up to date, so this one must leave the rows as they
    // are. Otherwise each login would wipe what the player has done.
    server.run(R"([["set", "operator.pages.t13.rows", []], ["emit", "login"]])");
    EXPECT_TRUE(server.state()["operator"]["pages"]["t13"]["rows"].empty());
}

TEST_F(OperatorGoalsTest, WhatIsClaimedOrBoughtIsWhatTheRowShows) {
    const std::set<std::string> draws{
        "t1",  "t36a", "t41", "t50", "t52", "t65",  "t70",  "t73",  "t81",  "t83", "t84",
        "t86", "t89",  "t92", "t93", "t94", "t104", "t106", "t115", "t120", "8005"};        // or take a stake, or claim several
    enter();
    // Makes as many rows as possible claimable: it provides the means to pay, reaches the goals,
    // recharges for each row that has a "goodId", and takes away goods that the player might
    // already own.
    server.run(
        R"j([["add", "attr_gold", 9999999], ["set", "attr_pmh_score", 9999], ["emit", "spend", 99999], ["emit", "recharge", {"goods": {"rmb": 999}}],
        ["for", "id in keys(operator.pages)", [["for", "row in operator.pages[id].rows", [
            ["if", "row.goodId", [["emit", "recharge", {"goods": {"goodId": "${row.goodId}"}}]]]]]]],
        ["for", "item in slice(items, 1, 999)", [["if", "item.currentIndexX == 1", [["take", "${item.realId}"]]]]],
        ["give", "I2212004,900;I2212011,900;I2208001,900;I2214001,900;I2600001,500"]])j");
    // With what the row adds.
    auto owned = [](const Value& items) {
        std::string counts;
        for (const Value& item : items.items()) {
            const Value id = item["strValue"];
            // Diamonds are not counted among the items of the bag, so they are asked for
            // separately.
            const double held = id == "I3100003" ? net().getDiamond() : net().getAllItemCountById({}, id);
            counts += id.str() + " " + numberText(held + item["intValue"].num()) + " ";
        }
        return counts;
    };
    int granted = 0;
    for (const auto& [id, page] : pages()) {
        for (size_t row = 1; row < page["rows"].size() && !draws.contains(id); ++row) {
            const Value shown = page["rows"][row]["itemList"].copy();
            // What the player should own afterwards: what he holds now plus what the row promises.
            // With 5 held and 3 promised it says 8.
            const std::string expected = owned(shown);
            int answer = -1;
            // Rows are walked from 1 here, but the server counts their positions from 0.
            net().sendPacketCallBack(C_1354_Int2Str2Msg, {{"strValue", id}, {"intValue", row - 1}, {"intValue2", 1}},
                                     [&answer](const Value&, int result) { answer = result; });
            step();
            // Stays -1 if no answer came. A refused row is passed over, and the count at the end
            // makes sure that enough were granted.
            if (answer != 0) continue;
            ++granted;
            // With the promised counts at 0, the same function now gives the bare holdings: 8 held
            // plus 0 has to equal the 8 expected. The rows were copied, so this touches nothing
            // else.
            for (const Value& item : shown.items()) item.set("intValue", 0);
            EXPECT_EQ(owned(shown), expected) << id << ", row " << row;
        }
    }
    EXPECT_GT(granted, 200);
}

TEST_F(OperatorGoalsTest, WhatTheLastPieceWasBoughtOfIsSoldOut) {
    enter();
    // Leaves each row that has a price one piece short of its limit, so that a single purchase has
    // to reach it. The money, points and goods given here keep a purchase from failing for want of
    // means.
    server.run(
        R"j([["add", "attr_gold", 9999999], ["set", "attr_pmh_score", 99999], ["set", "games.member", 1], ["emit", "recharge", {"goods": {"rmb": 999}}],
        ["set", "attr_todayrecharge_gold", 99900], ["give", "I2212004,9000;I2212011,900;I2208001,9000;I2214001,900;I2600001,500"],
        ["for", "id in keys(operator.pages)", [["for", "row in operator.pages[id].rows", [["if", "row.price || row.points", [
            ["set", "row.count", "${row.playersurpluscount - 1}"], ["set", "row.status", 0]]]]], ["set", "operator.pages[id].rows[1].counter", 9999]]]])j");
    int sold = 0;
    for (const auto& [id, page] : server.state()["operator"]["pages"].fields()) {
        int row = -1;
        for (const Value& offer : page["rows"].items()) {
            // Counted before any row is passed over, as the server's position includes the rows
            // that are not for sale.
            ++row;
            if (!offer["price"] && !offer["points"]) continue;
            net().sendPbMsg(C_1354_Int2Str2Msg, {{"strValue", id.text()}, {"intValue", row}, {"intValue2", 1}});
            step();
            if (offer["count"] != offer["playersurpluscount"]) continue;         // a look that the player owns
            // The offer is the server's own row and not a copy, so it shows the status after the
            // purchase.
            EXPECT_EQ(offer["status"], 2) << id.text() << ", row " << row;
            ++sold;
        }
    }
    EXPECT_GT(sold, 100);
}

TEST_F(OperatorGoalsTest, WhoCannotPayHearsWhatHeLacks) {
    const std::set<std::string> conditional{"t18", "t85"};     // for who recharged, for members
    enter();
    server.run(R"j([["set", "attr_gold", 0], ["set", "attr_bind_gold", 0], ["set", "attr_pmh_score", 0],
        ["for", "item in slice(items, 1, 999)", [["if", "item.currentIndexX == 1", [["take", "${item.realId}"]]]]]])j");
    step(2);                                       // until that is counted as spent
    // Counts go back to 0 so that no row refuses for being sold out, which would hide the refusal
    // looked for here. Points are cleared once more, as the spending may have earned some.
    server.run(R"j([["set", "attr_pmh_score", 0], ["for", "id in keys(operator.pages)", [["for", "row in operator.pages[id].rows", [
        ["set", "row.count", 0], ["if", "row.points", [["set", "row.counter", 0]]]]]]]])j");
    int refused = 0;
    for (const auto& [id, page] : server.state()["operator"]["pages"].fields()) {
        int row = -1;
        for (const Value& offer : page["rows"].items()) {
            ++row;
            if ((!offer["price"] && !offer["points"]) || conditional.contains(std::string(id.text()))) continue;
            // Called before each purchase, so that the text read below is about this offer.
            hearFloatingTexts();
            net().sendPbMsg(C_1354_Int2Str2Msg, {{"strValue", id.text()}, {"intValue", row}, {"intValue2", 1}});
            step();
            const std::string heard = plainText(told());
            // The message has to name what is missing: "钻石不足" would pass, a bare "不足" would not.
            EXPECT_TRUE(heard.ends_with("不足") && heard != "不足") << id.text() << ", row " << row << ": " << heard;
            ++refused;
        }
    }
    EXPECT_GT(refused, 100);
}

}  // namespace
