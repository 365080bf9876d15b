// The sets that the worn pieces of one side make. "worn" is the list of their item rows.
#pragma once
#include <string>

#include "app/panels/primordial/sides.h"

namespace Primordial {

Value judgeSatisfy(const Value& worn);             // the row of the set that counts; nothing below four pieces
Value nextSet(const Side& side, const Value& current);
// The set's pieces and what four and eight of them give, as markup. Empty without a set.
std::string showTzText(const Value& set, const Value& worn, bool isCurrent);

int gradeDigit(const Value& pieceId);

}  // namespace Primordial
