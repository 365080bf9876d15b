// The text of a set whose slots all must reach a level: the tier that is reached and the next one, each with its count, the
// slots' names in green or grey, and what it gives.
//
//     SetText set{.perLine = 4};
//     for (int place = 0; place < 10; ++place) set.add(LangConst["equipRYTitle"][place], levelAt(place));
//     std::string text = set.text(getRongYuJingLianSuit(), [&](const Value& tier) {
//         int level = tier["lv"].i();
//         return set.block(formatText("所有装备部位精炼+%d:", {level}), level, set.line(level, tier["name"].str()));
//     });
//     SetText::showTip("荣誉装备精炼套装属性", text);                  // or SetText::showIn(widget.get("list_rich"), text);
//
// A set that is worded otherwise puts its text together from the pieces. All answer markup.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/node.h"

struct SetText {
    static constexpr char kNone[] = "<font color='#FF0000'>当前未激活套装属性</font><br/>";
    // Where the two tiers stand well apart.
    static constexpr char kNoneApart[] = "<br/><br/><font face='simhei.ttf' color='#FF0000'>当前未激活套装属性</font><br/>";
    static constexpr char kNextApart[] = "<br/><br/><br/><br/><font face='simhei.ttf' color='#FFCC00'>下级套装属性</font><br/>";

    int perLine = 4;                               // names
    std::string gap = "  ";                        // between them
    std::string reached = "#00FF00", missing = "#AAAAAA";

    struct Slot {
        std::string name;
        int level = 0;
    };
    std::vector<Slot> slots = {};
    void add(const Value& name, const Value& level) { slots.push_back({name.str(), level.i()}); }

    int lowest() const;                            // the level of the set
    int count(int level) const;                    // of the slots that reach it
    bool complete(int level) const { return count(level) == static_cast<int>(slots.size()); }
    const std::string& color(int level) const { return complete(level) ? reached : missing; }

    // Of a table's rows, in any order, by their level; either may be nothing.
    struct Tiers { Value reached, next; };
    static Tiers tiersAt(int own, const Value& rows, Key level = "lv");
    Tiers tiers(const Value& rows, Key level = "lv") const { return tiersAt(lowest(), rows, level); }

    // The reached tier, or kNone; then the next one, if there is one.
    std::string text(const Value& rows, const std::function<std::string(const Value& tier)>& describe, Key level = "lv") const;
    // The heading in gold with the count, the names, and below them what the tier gives.
    std::string block(std::string_view heading, int level, std::string_view gives) const;

    // Pieces, in the colour that the level has earned. None ends with a line break.
    std::string counted(int level) const;          // "(3/12)"
    std::string names(int level) const;
    std::string line(int level, std::string_view words) const;
    std::string attributes(int level, const Value& ids, const Value& values) const;        // "攻击:10-20", one a line

    static void showTip(std::string_view title, std::string_view text);
    static void showIn(Node place, std::string_view text);             // <SetText name="list_rich" w="300" h="320"/>, which scrolls
};
