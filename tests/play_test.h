// For the daily plays and timed events: the veteran, who goes to their maps and is then told things by the test.
#pragma once
#include <optional>

#include "app/const/Const.h"
#include "app/control/main_role/MainRole.h"
#include "app/ui/widgets/Com_listView.h"
#include "client_test.h"
#include "core/format.h"

class PlayTest : public ClientTest {
protected:
    PlayTest() {
        enterAsVeteran();
        hearFloatingTexts();
        net().addEventListener(EVENT_QUICK_BUY, [this](const Value& event) {
            wish_ = formatText("%s*%d", {event["itemId"], event["count"].i()});
        });
    }

    // Steps of the practice game. Afterwards the test answers, until serve().
    void arrangeUnserved(std::string_view steps, std::initializer_list<Value> values = {}) {
        serve();
        server.run(steps, values);
        step(0.5);
        serve(false);
    }
    void goTo(const char* map) { arrangeUnserved(R"([["go", "%s"]])", {map}); }
    // As the client does it when a lost line is back.
    void enterMapAgain() {
        serve();
        net().mLastMapId.clear();
        net().doEnterMap(net().mCurMapId, MainRole::getAttr(Const::net_x).i(), MainRole::getAttr(Const::net_y).i(), MainRole::getDir());
        step(1);
    }
    void hold(const char* item, int count) {
        arrangeUnserved(R"([["pay", {"%s": "${held('%s')}"}], ["if", "%d", [["give", {"%s": %d}]]]])", {item, item, count, item, count});
    }
    void announce(const char* activity, bool open = true, const Value& milliseconds = {}) {
        Record notice{{"id", activity}, {"type", open ? 1 : 0}, {"time", milliseconds}};
        push(S_1002_HuodongOpenOrCloseResp, {{"list", List{notice}}});
    }

    // It is forgotten when it is read.
    std::string wishToBuy() { return std::exchange(wish_, ""); }

    static void awaitOpen(const char* panel, double seconds = 30) {
        Player::until(panel, [panel] { return isOpen(panel); }, seconds);
        step(0.5);
    }
    static int rowsOf(const char* list) { return listOf(list).getItemNums(); }
    static Node rowOf(const char* list, int row) { return listOf(list).getItemAtIndex(row); }

private:
    std::string wish_;
};
