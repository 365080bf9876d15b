// A member of a guild whose server is the test, and the veteran, whose server is the practice game.
#pragma once
#include "app/const/Const.h"
#include "client_test.h"
#include "engine/input.h"

class GuildTest : public ClientTest {
protected:
    // The post goes in as the rank. 1 is the leader, and a larger number is a lower post.
    void enterAsMember(int post = 1) {
        enterGame({{"familyId", "g1"}, {"familyName", "青云门"}, {"rank", std::to_string(post)}});
        openSystems();
        hearTips();
    }

    void hearTips() {
        net().addEventListener(EVENT_TEXT_TIPS, [this](const Value& event) { told += toJson(event["params"]); });
    }

    // Empties what was heard, so each call judges the tips since the last one and a second call
    // for the same words fails.
    bool wasTold(std::string_view words) { return std::exchange(told, "").find(words) != std::string::npos; }

    void openTab(int tab) {
        // Clears what was sent before, so that checks see what opening the tab sends.
        sent.clear();
        open("Panel_family_base", {{"tab", tab}});
    }

    void arrives(int id, const Value& body = {}, int result = 0) {
        push(id, body, result);
        step();
    }

    void answer(int result, const Value& body = {}) {
        reply(result, body);
        step();
    }

    static void tapTab(int tab) { tap("btn_tab", tab); }

    std::string told;
};
