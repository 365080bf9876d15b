/*
 * Adds up attributes by key, words the totals, and strings sections together as markup for a
 * panel. AttrSums keeps numbers until lines(), attributes() or values() reads them out, so more
 * can be added at any time. Overview only appends, so the order of its calls is the order on the
 * screen, and nothing opens before show().
 */
#include "app/ui/attributes/overview.h"

#include <algorithm>

#include "app/manager/config/levels.h"
#include "app/manager/layers/LayerManager.h"
#include "core/format.h"

void AttrSums::add(const Value& attribute, const Value& value) {
    if (!attribute || !value) return;
    auto sum = std::ranges::find(sums_, attribute.str(), &Sum::attribute);
    // A new key goes to the end, which keeps the order of first arrival that all three readers
    // share.
    if (sum == sums_.end()) sum = sums_.insert(sum, {attribute.str()});
    // A plain number raises both ends: a range of 80 to 160 and then 10 make 90 to 170.
    sum->low += (value.isList() ? value[1] : value).num();
    sum->high += (value.isList() ? value[value.size()] : value).num();
    // One range is enough to make the total a range for good, whatever is added later.
    sum->isRange |= value.size() > 1;
}

void AttrSums::addAll(const Value& attributes, const Value& values, size_t most) {
    for (size_t i = 1; i <= std::min(attributes.size(), most); ++i) add(attributes[i], values[i]);
}

void AttrSums::addBasicsOf(const Value& equipRow) {
    for (std::string stem : {"basicMP1", "basicMP2", "basicMP3"}) add(equipRow[stem + "Id"], equipRow[stem + "Par"]);
}

std::vector<std::string> AttrSums::lines() const {
    constexpr double kLeastAmount = 2;
    std::vector<std::string> texts;
    for (const Sum& sum : sums_) {
        std::string total = numberText(sum.low);
        // The range is tested first, so one that starts below 2 is still written as two amounts. A
        // single total of 0.35 becomes "35%".
        if (sum.isRange) total += " - " + numberText(sum.high);
        else if (sum.low < kLeastAmount) total = numberText(sum.low * 100) + "%";
        texts.push_back(GameConfigManager::getMagicNameById(sum.attribute).str() + ":" + total);
    }
    return texts;
}

Value AttrSums::attributes() const {
    List keys;
    for (const Sum& sum : sums_) keys.push(sum.attribute);
    return keys;
}

Value AttrSums::values() const {
    List totals;
    for (const Sum& sum : sums_) totals.push(sum.isRange ? List{sum.low, sum.high} : List{sum.low});
    return totals;
}

Overview& Overview::run(const std::string& text, const char* color, int size) {
    markup_ += formatText("<font color='%s' size='%d'>%s</font>", {color, size, text});
    return *this;
}

Overview& Overview::lines(const std::vector<std::string>& texts, const std::string& indent) {
    for (const std::string& text : texts) line(indent + text);
    return *this;
}

Overview& Overview::gap() {
    markup_ += "<br/>";
    return *this;
}

void Overview::show(const std::string& title) const {
    constexpr size_t kToTheMiddle = 21;            // spaces
    // The words for an empty overview are built in a temporary one, so this one stays empty and
    // can still be filled.
    std::string desc = markup_.empty() ? Overview().run(std::string(kToTheMiddle, ' ') + "无属性").markup_ : markup_;
    LayerManager::open("Panel_sys_desc", {{"title", title}, {"desc", desc}});
}
