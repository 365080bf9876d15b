// For the windows of events, which the veteran finds running. The practice game answers until the test takes over.
#pragma once
#include "app/const/Const.h"
#include "app/manager/RedNodeManager.h"
#include "practice/ways.h"
#include "told.h"
#include "with_values.h"

class EventWindowTest : public WithValues {
protected:
    void visit(const char* panel, const Value& args = {}) {
        open(panel, args);
        step(0.5);
    }
    void answer(int request, const Value& body = {}, int result = 0) {
        ASSERT_TRUE(takeSent(request)) << request;
        reply(result, body);
        step();
    }
    void arrange(const std::string& steps) {
        server.run(steps);
        step(0.3);
    }
    void recharge(int diamonds) { arrange(R"([["set", "attr_todayrecharge_gold", )" + std::to_string(diamonds) + "]]"); }

    static bool hasEntry(const char* system) { return bool(FunManager::getOpenByDataId(system)["isOpen"]); }
    static std::string read(const char* text) { return plainText(textOf(text)); }
    static Node in(const char* list, int position, const char* part) { return shown(list, position).get(part); }
    static std::string wordsOf(Node text) {
        return scene::isKind(text, "RichText") ? text.as<RichText>().markup() : text.as<Text>().text();
    }
    static void press(Node button) {
        button.click();
        step(0.4);
    }
};
