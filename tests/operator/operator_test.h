// For the operator's events: the practice game's events, or tabs and contents that the test makes up.
#pragma once
#include "app/AppUtil.h"
#include "event_test.h"
#include "practice/ways.h"

// A row's "itemList".
inline Value items(const char* id, int count = 1) { return List{Record{{"strValue", id}, {"intValue", count}}}; }

class OperatorTest : public EventTest {
protected:
    static Value tab(const char* id, const char* chrId, int status = 0) {
        return {{"id", id}, {"name", id}, {"chrId", chrId}, {"status", status}};
    }
    // As the player does: by the event's button on the HUD.
    static void walkToEvent(const char* id) {
        step(1);
        Player::tapEventButton(id);
    }
    // Its first tab has something to claim, which gives ten stones and puts the dot out.
    void claimFirstRowOf(const char* event) {
        walkToEvent(event);
        ASSERT_TRUE(tabHasDot(1));
        const int stones = held("I2604001");
        press(cell(1).get("btn_get"));
        EXPECT_TRUE(cell(1).get("img_get").visible());
        EXPECT_EQ(held("I2604001"), stones + 10);
        EXPECT_FALSE(tabHasDot(1));
    }
    // The host with these tabs, for a test that answers by itself.
    void openTabs(const Value& tabs, const Value& args = "7_1", const char* host = "Panel_qdhd_base") {
        show(host, args);
        sendTabs(tabs);
    }
    void sendTabs(const Value& tabs) {
        push(S_1352_OpenIcoResp, {{"id", "7_1"}, {"list", tabs}});
        step();
    }
    // "more" has the further fields of the content.
    void sendContent(const char* id, const char* chrId, const Value& rows, const Value& more = {}) {
        const std::string window = numberText(net().getServerTime() - 1000) + "#" + numberText(net().getServerTime() + 86'400'000);
        const Value content = Record{{"id", chrId}, {"oaid", id}, {"desc", window + "^^"}, {"list", rows}};
        for (const auto& [key, value] : more.fields()) content.set(key, value);
        push(S_1353_OpenPanelResp, content);
        step();
    }
    // One page, as the tab "a" with a dot, filled with these rows.
    void openPage(const char* chrId, const Value& rows, const Value& more = {}) {
        enterUnserved();
        openTabs(List{tab("a", chrId, 1)});
        sendContent("a", chrId, rows, more);
        sent.clear();
    }
    // The claim that waits, or the one that the test has just taken.
    void answerClaim(int result = 0, const Value& body = Record{}) {
        claimSent();
        reply(result, body);
        step();
    }

    // Part 1 of a "desc".
    static std::string begunDaysAgo(double days) {
        return numberText(net().getServerTime() - days * 86'400'000) + "#" + numberText(net().getServerTime() + 86'400'000);
    }
    // Of the game's zone, and early in that second.
    static void setClockBeforeMidnight(int seconds) {
        const double now = net().getServerTimeSecond();
        net().setServerTime((now + AppUtil::getZeroDownTime(now) - seconds) * 1000 - 900);
    }

    static Node cell(int position, const char* list = "list") { return shown(list, position); }
    static bool tabHasDot(int position) { return shown("list_type", position).get("img_red").visible(); }
    std::string asked() { return takeSent(C_1353_IdMsg)["strValue"].str(); }           // the tab's id; "" when nothing was sent
    Value claimSent() { return takeSent(C_1354_Int2Str2Msg); }
};
