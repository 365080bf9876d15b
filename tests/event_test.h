// For the pages of activities: played as the veteran, with the practice game or the test as the server.
#pragma once
#include <utility>

#include "app/Notify.h"
#include "app/manager/activity/ActiveManager.h"
#include "client_test.h"
#include "core/format.h"
#include "practice/ways.h"

class EventTest : public ClientTest {
protected:
    void enter() {
        enterAsVeteran();
        hearFloatingTexts();
    }
    // From here on the test answers.
    void enterUnserved() {
        enter();
        takeOver();
    }
    void recharge(int yuan) {
        const std::string goods = formatText(R"({"rmb": %d})", {yuan});
        server.run(R"([["do", "count recharge", %s], ["emit", "recharge", {"goods": %s}]])", {goods, goods});
        step();
    }
    // As the player does: by the window's button on the HUD, and a tab's title.
    static void walkTo(const char* button, const char* tab = nullptr) {
        step(1);
        Player::tapTopButton(button);
        if (tab) chooseTab(tab);
    }
    static void chooseTab(const std::string& title) {
        for (int tab = 1; shown("list_type", tab); ++tab)
            if (textIn(shown("list_type", tab), "title") == title) return press("list_type", tab);
        ADD_FAILURE() << "no tab " << title;
    }
    void answerQuery(const Value& body) { answer(C_1670_IdMsg, body); }
    std::string claimed() { return takeSent(C_1671_Str2Msg)["strValue2"].str(); }      // the sub id; "" when nothing was sent
};
