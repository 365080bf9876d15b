// For pages on which something is activated, fed and shown on the figure.
#pragma once
#include "app/manager/RedNodeManager.h"
#include "with_items.h"

class GrowthPageTest : public WithItems {
protected:
    static void play(const char* button, int position = 0) {       // with the practice game's answer
        tap(button, position);
        step();
    }
    void answer(int request, const Value& body = {}, int result = 0) {         // the oldest one that still waits
        ASSERT_TRUE(takeSent(request)) << request;
        reply(result, body);
    }
    static bool ticked(const char* box) { return shown(box).as<CheckBox>().selected(); }
    static std::string wordsOn(const char* art) { return shown(art).get<Text>("txt_words").text(); }
    static bool says(const char* node, const char* part) { return textOf(node).find(part) != std::string::npos; }
};
