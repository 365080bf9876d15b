// For pages that follow the player's values: the test tells their changes as the server does.
#pragma once
#include "with_items.h"

class WithValues : public WithItems {
protected:
    void setValues(std::initializer_list<std::pair<int, Value>> values) {
        Value list = Value::list();
        for (const auto& [key, value] : values) list.push({{"intValue", key}, {"strValue", value.str()}});
        push(S_353_updatePlayerAttr, {{"id", ""}, {"list", list}});
        step();
    }

    static void play(std::string_view button, int position = 0) {
        tap(button, position);
        step(0.4);
    }
};
