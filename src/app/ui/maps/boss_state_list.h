// The bosses of a map in a tracker's band, each with whether it is up: "赤月恶魔   (已刷新)".
//
//     <BossStates name="list_boss" h="130"/>
//
//     BossStateList list(widget.get("list_boss"), {.order = BossStateList::byLevel, .name = BossStateList::without("上古·")});
//     list.show(body["list"]);
//
// An entry names its monster in "strValue". One without a design row is left out.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "app/ui/widgets/Com_listView.h"

class BossStateList {
public:
    struct Boss {
        Value entry, row;                          // of the message, and of the monster
    };
    using Name = std::function<std::string(const Boss& boss)>;
    struct Hooks {                                 // in this order
        std::function<bool(const Boss& boss)> filter = {};                     // false leaves it out
        std::function<bool(const Boss& a, const Boss& b)> order = {};          // else as they came
        Name name = {};                                                        // else that of the row
        std::function<void(Text state, const Boss& boss)> state = {};          // else it is up when "intValue" is 1
    };

    BossStateList() = default;
    BossStateList(Node list, Hooks hooks);

    std::vector<Boss> show(const Value& entries) const;        // in place of those before; answers those that are listed

    // For the hooks
    static bool byLevel(const Boss& a, const Boss& b);         // the lowest first
    static bool byStateThenId(const Boss& a, const Boss& b);   // the greatest "intValue" first
    static Name without(std::string part);
    static void showUp(Text state, bool isUp);                 // "(已刷新)" in green, "(未刷新)" in red; a countdown on it ends

private:
    Com_listView list_;
    Hooks hooks_;
};
