// What the pages of the character window have in common.
#pragma once
#include <functional>
#include <string>

#include "app/myutil/rich_texts.h"
#include "app/ui/widgets/Com_item.h"

namespace Role {

inline constexpr char kGrey[] = "#AAAAAA";
inline constexpr Color kGreyColor{170, 170, 170};
inline constexpr int kInvitingGlow = 470017;       // the effect on what waits to be activated

// One a line, "攻击:10-20". Unknown attributes are left out, and a missing value is 0.
std::string attributeLines(const Value& attributes, const Value& values, MyUtil::AttrStyle style = {});

// Fills a slot with a worn piece, or hides its icon for nothing.
Com_item showWorn(Node slot, const Value& item, std::function<void()> tap, bool marksBound = true);

void leaveFor(const std::string& panel, const Value& args);            // opens it in place of the character window

}  // namespace Role
