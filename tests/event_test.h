// For the pages of activities: played as the veteran, with the practice game or the test as the server.
#pragma once
#include <utility>

#include "app/Notify.h"
#include "app/manager/ActiveManager.h"
#include "client_test.h"
#include "practice/ways.h"

class EventTest : public ClientTest {
protected:
    ~EventTest() override { net().removeEventListener(listener_); }

    void enter() {
        enterAsVeteran();
        listener_ = net().addEventListener(EVENT_TEXT_TIPS, [this](const Value& event) { told_ = event["params"]["text"].str(); });
    }
    // From here on the test answers.
    void enterUnserved() {
        enter();
        serve(false);
        sent.clear();
    }
    void openPage(const char* host, const std::string& page) {
        open(host, page);
        step(0.6);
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
    void answerQuery(const Value& body) {
        ASSERT_TRUE(takeSent(C_1670_IdMsg));
        reply(0, body);
        step();
    }
    std::string claimed() { return takeSent(C_1671_Str2Msg)["strValue2"].str(); }      // the sub id; "" when nothing was sent

    static void press(std::string_view node, int position = 0) {
        tap(node, position);
        step(0.6);
    }
    static void press(Node node) {
        node.click();
        step(0.6);
    }
    static std::string textIn(Node cell, const char* name) { return cell.get<Text>(name).text(); }
    static int held(const Value& id) { return net().getItemCountById({}, id); }
    std::string told() { return std::exchange(told_, ""); }    // the last floating text

private:
    std::string told_;
    int listener_ = 0;
};
