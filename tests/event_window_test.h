// For the windows of events, which the veteran finds running. The practice game answers until the test takes over.
#pragma once
#include "app/const/Const.h"
#include "client_test.h"

class EventWindowTest : public ClientTest {
protected:
    void recharge(int diamonds) { arrange(R"([["set", "attr_todayrecharge_gold", %s]])", {diamonds}); }

    static bool hasEntry(const char* system) { return bool(FunManager::getOpenByDataId(system)["isOpen"]); }
    static std::string writtenIn(Node text) {
        return scene::isKind(text, "RichText") ? text.as<RichText>().markup() : text.as<Text>().text();
    }
};
