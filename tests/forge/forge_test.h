// For the pages of the forging window: a character who has every system and an empty bag.
#pragma once
#include "app/ui/widgets/Com_item.h"
#include "app/ui/widgets/Com_listView.h"
#include "with_items.h"

class ForgeTest : public WithItems {
protected:
    using Levels = std::initializer_list<std::pair<int, int>>;         // place and level

    void enterWithElements() {
        enter();
        push(S_702_FinishTaskResp, {{"id", "Ys1004"}});
        net().mYuanSuLevel = List{30, 30, 30, 30};
    }
    // The other places were never raised.
    static void setLevels(const Value& list, Levels levels) {
        list.clear();
        for (auto [place, level] : levels) list.set(place, {{"index", place}, {"lv", level}});
    }
    void openTab(const Value& args) {
        shut("Panel_casting_base");
        open("Panel_casting_base", args);
    }
    static std::string page() { return pageIn("Panel_casting_base"); }
    static std::string labelOf(int place) { return textIn(shown("img_item_" + std::to_string(place)), "txt_lv"); }
};
