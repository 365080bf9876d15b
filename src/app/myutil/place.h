// Where widgets stand, how they appear, and taps beside them.
#pragma once
#include <optional>
#include <vector>

#include "core/callback.h"
#include "engine/node.h"

namespace MyUtil {

// Lines up those that are visible, by their left middle, from "startX" or from where the first one stands. The gap grows
// with each widget: one gap before the second, two before the third.
struct RowOptions { std::optional<float> startX; };
void arrangeInRow(const std::vector<Node>& widgets, float gap = 0, RowOptions options = {});
// The last one at "startX", the others before it.
void arrangeInRowRight(const std::vector<Node>& widgets, float gap = 0, RowOptions options = {});

struct RowOfClones { Node row; std::vector<Node> cells; };
RowOfClones createOneRow(Node model, int count, float gap = 0, float offset = 0);

Node replaceNodeByNode(Node fresh, Node old);      // puts it where the old one was; the old one is removed
Node FadeIn(Node widget, double seconds = 0.15, int startOpacity = 0);

// Calls at the end of every touch on the screen while the widget lives; the touch does what it does. For pop-ups that close
// by a tap elsewhere.
void clickOtherPlace(Node widget, Callback<void(const Touch& touch)> call, int z = -1);

void setAlreadyGot(Node widget, bool got, std::string_view picture = "img_calingqu.png");      // the mark of what was claimed

}  // namespace MyUtil
