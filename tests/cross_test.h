// For the windows and trackers of cross-server play.
#pragma once
#include "app/const/Const.h"
#include "app/control/MapControl.h"
#include "app/manager/config/GameConfigManager.h"
#include "app/myutil/commands.h"
#include "app/ui/widgets/Com_listView.h"
#include "event_test.h"
#include "practice/ways.h"

class CrossTest : public EventTest {
protected:
    static double stones() { return net().getPlayerValue(Const::attr_lingshi_count).num(); }

    // The tracker of that map, with the test as the server.
    void track(const char* map) {
        net().mCurMapId = map;
        MapControl::enterMap(map);
        step();
    }

    static void arriveOn(const char* map) {
        Player::until(map, [map] { return net().mCurMapId == map; });
        step(1);
    }

    void tell(int message, const Value& body = {}, int result = 0) {
        push(message, body, result);
        step();
    }

    void refuse(int request) {
        ASSERT_TRUE(takeSent(request));
        reply(-1);
        step();
    }

    // These texts of each row of a list: "a b|c d".
    static std::string rowsOf(std::string_view list, std::initializer_list<const char*> texts) {
        std::string rows;
        for (int position = 1; Node row = shown(list, position); ++position) {
            if (!row.get(*texts.begin()).shown()) break;
            if (position > 1) rows += "|";
            std::string line;
            for (const char* name : texts) line += " " + textIn(row, name);
            if (line.find_first_not_of(' ') != std::string::npos) rows += line.substr(1);
        }
        return rows;
    }
};
