// Icons and texts that several of the skill windows show.
#pragma once
#include <string>

#include "app/ui/widgets/Com_skill.h"

namespace Skills {

constexpr int kPassive = 1;                        // a row's "type"
constexpr int kEveryJob = 9;                       // its "pro"
constexpr int kPoison = 130000;
inline constexpr char kMet[] = "#00FF00", kUnmet[] = "#AAAAAA", kShort[] = "#FF0000";

// The icon in a place of the layout, as large as the place; made at the first call.
Com_skill iconIn(Node place);
// The same, showing a level's row, with its tip at a tap. Without a row it is hidden.
Com_skill showIcon(Node place, const Value& row);
Node floatingIcon(const Value& row);               // for a drag
// A frame of the operator's art; without that file, a surface of the skin.
void loadFrame(Image image, std::string_view art, std::string_view surface);

std::string howToRaise(const Value& prefix);       // the skill's own advice, or the common one
// "升级需要穿戴：" and the two pieces of a second stage as links, in their own colours or in those of worn and missing.
enum class GearColor { Quality, ByWearing };
std::string gearText(const Value& row, bool isLearnt, GearColor color);

}  // namespace Skills
