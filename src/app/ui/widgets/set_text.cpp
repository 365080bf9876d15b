/*
 * Builds the markup for a set from its slots. The lowest slot level picks two rows of a table, the
 * one reached and the next above it, and text() joins what the caller's describe makes of them.
 * The pieces take their colour from whether every slot reaches the level asked for.
 */
#include "app/ui/widgets/set_text.h"

#include <algorithm>

#include "app/manager/layers/LayerManager.h"
#include "app/myutil/colored.h"
#include "app/myutil/rich_texts.h"
#include "core/format.h"
#include "engine/layout.h"

// A set without slots has level 0, which also keeps the end iterator from being dereferenced.
int SetText::lowest() const {
    return slots.empty() ? 0 : std::min_element(slots.begin(), slots.end(), [](auto& a, auto& b) { return a.level < b.level; })->level;
}

int SetText::count(int level) const {
    return static_cast<int>(std::count_if(slots.begin(), slots.end(), [level](const Slot& slot) { return slot.level >= level; }));
}

// With own 7 and rows of 5, 10 and 15, reached is 5 and next is 10. The comparisons are strict, so
// of two rows with the same level the first one seen stays.
SetText::Tiers SetText::tiersAt(int own, const Value& rows, Key level) {
    Tiers found;
    auto weigh = [&](const Value& row) {
        double needs = row[level].num();
        if (needs <= own && (!found.reached || needs > found.reached[level].num())) found.reached = row;
        if (needs > own && (!found.next || needs < found.next[level].num())) found.next = row;
    };
    for (const Value& row : rows.items()) weigh(row);
    for (const auto& [key, row] : rows.fields()) weigh(row);
    return found;
}

std::string SetText::text(const Value& rows, const std::function<std::string(const Value&)>& describe, Key level) const {
    Tiers found = tiers(rows, level);
    std::string markup = found.reached ? describe(found.reached) : kNone;
    // kNone already ends with a line break, so one more makes the same blank line that takes two
    // after a described tier.
    if (found.next) markup += (found.reached ? "<br/><br/>" : "<br/>") + describe(found.next);
    return markup;
}

std::string SetText::block(std::string_view heading, int level, std::string_view gives) const {
    return formatText("<font face='simhei.ttf' color='#FFCC00'>%s</font>%s<br/>%s<br/>%s", {heading, counted(level), names(level), gives});
}

std::string SetText::counted(int level) const { return line(level, formatText("(%d/%d)", {count(level), slots.size()})); }

std::string SetText::names(int level) const {
    std::string markup;
    for (int written = 0; const Slot& slot : slots) {
        // The separator goes before a name, so none trails. With perLine 4 the fifth name (written
        // = 4) starts a new line; max keeps a perLine of 0 from dividing by zero.
        if (written > 0) markup += written % std::max(1, perLine) == 0 ? "<br/>" : gap;
        markup += colored(slot.name, slot.level >= level ? reached : missing);
        ++written;
    }
    return markup;
}

std::string SetText::line(int level, std::string_view words) const { return colored(words, color(level)); }

std::string SetText::attributes(int level, const Value& ids, const Value& values) const {
    return MyUtil::getMagicAttrLines(ids, values, {.color = color(level), .value_color = color(level), .colon = ":"});
}

void SetText::showTip(std::string_view title, std::string_view text) {
    LayerManager::open("Panel_touch_tips", {{"title", title}, {"desc", text}});
}

void SetText::showIn(Node place, std::string_view text) {
    place.get<UIRichText>("txt_suit").setString(text);
    Layout::arrange(place);
}
