/*
 * Turns the item ids that net() holds for the bag and the holes into Gem records, then works out
 * which gem fits where and what the worn ones add up to. The gems of the bag come sorted from
 * inBag, and bestFor and planWear depend on that order because they take the first gem that fits.
 * The results are proposals, sums and texts: no gem is moved here, and the holes are read afresh
 * on each call.
 */
#include "app/manager/guide/gem_holes.h"

#include <algorithm>
#include <climits>
#include <tuple>

#include "app/manager/config/elements.h"
#include "app/manager/config/levels.h"
#include "app/myutil/rich_texts.h"
#include "app/net/NetClient.h"
#include "core/format.h"

using namespace GameConfigManager;

namespace GemHoles {

// An id without a row in the gem table gives a Gem that tests false. That is how inBag drops other
// items and allWorn passes over holes without a gem.
static Gem gemOf(const Value& id, int count = 1) {
    const Value row = getGameYuanSuMineCfgById(id);
    return row ? Gem{id.str(), row["color"].i(), row["lv"].i(), count} : Gem{};
}

static Value entryOf(int place, int hole) { return net().getYuanSuGemListByIndex(place)[hole]; }

Gems inBag() {
    Gems gems;
    for (const auto& [slot, item] : net().getBagItemInfo().fields())
        if (Gem gem = gemOf(item["id"], item["count"].i())) gems.push_back(gem);
    std::ranges::stable_sort(gems, [](const Gem& a, const Gem& b) { return std::tie(a.lv, a.id) > std::tie(b.lv, b.id); });
    return gems;
}

Gem wornIn(int place, int hole) { return gemOf(entryOf(place, hole)); }
// A hole for which the list has no entry counts as locked, just like one marked "null".
bool isLocked(int place, int hole) { return !entryOf(place, hole) || entryOf(place, hole) == "null"; }
bool isEmpty(int place, int hole) { return entryOf(place, hole) == ""; }
int entries(int place) { return static_cast<int>(net().getYuanSuGemListByIndex(place).size()); }

// What goes where ----------------------------------------------------------------------------------------------------

static int holeOfColor(int place, int color, int holes = INT_MAX) {
    // Holes count from 1, so 0 can mean "not found". A hole without a gem reads as colour 0, so
    // the search only makes sense for other colours.
    for (int hole = 1; hole <= std::min(holes, entries(place)); ++hole)
        if (wornIn(place, hole).color == color) return hole;
    return 0;
}

static int emptyHoleAfter(int place, int after) {
    for (int hole = after + 1; hole <= entries(place); ++hole)
        if (isEmpty(place, hole)) return hole;
    return 0;
}

Gem bestFor(int place, int hole, const Gems& bag, int among) {
    const Gem worn = wornIn(place, hole);
    for (const Gem& gem : bag)
        if (isEmpty(place, hole) ? !holeOfColor(place, gem.color, among) : gem.color == worn.color && gem.lv > worn.lv) return gem;
    return {};
}

int holeFor(int place, const Gem& gem) {
    const int ofItsColor = holeOfColor(place, gem.color);
    // Levels are not compared: a weaker gem is also sent to the hole of its colour.
    return ofItsColor ? ofItsColor : emptyHoleAfter(place, 0);
}

std::vector<Inlay> planWear(int place, const Gems& bag) {
    std::vector<Inlay> plan;
    int empty = emptyHoleAfter(place, 0);
    for (const Gem& gem : bag) {
        // Each colour is planned once, and the sorted bag offers its best gem first. Say hole 1
        // wears red of level 4, hole 3 is empty, and the bag has red 5, blue 4 and red 3: the plan
        // is red 5 into hole 1 and blue 4 into hole 3, and red 3 is skipped.
        if (std::ranges::any_of(plan, [&](const Inlay& planned) { return planned.gem.color == gem.color; })) continue;
        if (const int hole = holeOfColor(place, gem.color)) {
            if (gem.lv > wornIn(place, hole).lv) plan.push_back({hole, gem});
        } else if (empty) {
            plan.push_back({empty, gem});
            // The place itself does not change while the plan grows, so the search must go on
            // behind the hole just given away, or the next new colour would get it again.
            empty = emptyHoleAfter(place, empty);
        }
    }
    return plan;
}

// What they give -----------------------------------------------------------------------------------------------------

static Gems allWorn() {
    Gems gems;
    for (int place = 0; place < kPlaces; ++place)
        for (int hole = 1; hole <= entries(place); ++hole)
            if (Gem gem = wornIn(place, hole)) gems.push_back(gem);
    return gems;
}

Value wornAttributes() {
    std::vector<std::string> keys{"fengattack_zl", "huoattack_zl", "bingattack_zl", "leiattack_zl", "ysdefense_zl", "hp_zl_a"};
    const Record sums;
    for (const Gem& gem : allWorn()) {
        const Value row = getGameYuanSuMineCfgById(gem.id);
        const std::string key = row["basicMagicId"].str();
        // Each newcomer goes in at position 1, so a later one stands before an earlier one. The
        // six keys above are listed even if no worn gem adds to them.
        if (std::ranges::count(keys, key) == 0) keys.insert(keys.begin() + 1, key);      // others rank with the first
        sums.set(key, sums[key].num() + row["basicMagicPar"].num());
    }
    List lines;
    for (const std::string& key : keys) lines.push(Record{{"key", key}, {"value", sums[key].num()}});
    return lines;
}

static std::string describeBonus(const Value& row, int total, const char* heading, const char* color) {
    if (!row) return "";
    std::string text = formatText(heading, {row["targetLv"], total});
    // Ids and amounts are parallel lists, paired by a position that counts from 1.
    for (int position = 1; const Value& attribute : row["basicMagicId"].items()) {
        const std::string value = MyUtil::getMagicValueTxt(attribute, row["basicMagicPar"][position++], MyUtil::Percent::Whole);
        text += formatText("<font color='%s'>%s:%s</font><br/>", {color, getMagicNameById(attribute), value});
    }
    return text;
}

std::string setBonusText() {
    constexpr char kActive[] = "原石总等级<font color='#00FF00'>%d级</font>(当前总等级：<font color='#00FF00'>%d</font>)<br/>";
    constexpr char kNext[] = "原石总等级<font color='#FF0000'>%d级</font>(当前总等级：<font color='#FF0000'>%d</font>)<br/>";
    int total = 0;
    for (const Gem& gem : allWorn()) total += gem.lv;
    const Value rows = getGameYuanSuMineSuit();
    // Rows must rise in "targetLv" without gaps, as the walk stops at the first that is missing or
    // too high. With targets 10, 20, 30 and a total of 25 it ends at 2: row 2 is active and row 3
    // comes next. Beyond the last row describeBonus returns an empty text.
    int reached = 0;
    while (rows[reached + 1] && rows[reached + 1]["targetLv"].num() <= total) ++reached;
    return describeBonus(rows[reached], total, kActive, "#00FF00") + "<br/><br/><br/>" +
           describeBonus(rows[reached + 1], total, kNext, "#AAAAAA");
}

}  // namespace GemHoles
