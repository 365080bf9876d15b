// Adds up attributes that have a "key" and "values": a list of one number, or of the two ends of a range.
#pragma once
#include <algorithm>
#include <vector>

#include "core/value.h"

// Adds to the entry of that key, or makes one; answers it. A range stays one only while ranges are added to it. The lists
// that are given stay as they are: they may be a design row's.
template <class Attribute> Attribute& addUp(std::vector<Attribute>& sums, const Attribute& one) {
    auto sum = std::ranges::find(sums, one.key, &Attribute::key);
    if (sum == sums.end()) return sums.emplace_back(one);
    List added{sum->values[1].num() + one.values[1].num()};
    if (sum->values[2] && one.values[2]) added.push(sum->values[2].num() + one.values[2].num());
    sum->values = added;
    return *sum;
}
