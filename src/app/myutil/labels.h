// Texts made by the code, tips that show while a node is pressed, and what happens to a node.
#pragma once
#include <optional>
#include <string>
#include <vector>

#include "core/callback.h"
#include "engine/widgets.h"

namespace MyUtil {

struct LabelOptions {                              // in this order
    std::string text = {}, font = {};              // the game's font
    float fontSize = 24;
    Color color = {};
    std::optional<Size> contentSize = {};
    std::optional<Vec2> anchor = {}, position = {};
    std::string mName = {};
    std::optional<int> opacity = {};
    std::optional<Color> outline = {};
    float outlineSize = 1;
};
Text newUILabel(const LabelOptions& options = {});

// Pressing the node shows {title, desc} or {title, bType} (1 money, 2 diamonds, 3 fairy power) until it is let go.
void regisTouchTipsListener(Node node, const Value& tip);

// A tap shows the rules of a system: an entry of the text "txt_sys_desc".
void bindHelp(Node button, std::string_view entry);

void registerNodeEvent(Node node, Callback<void(Node)> enter, Callback<void(Node)> exit = {}, Callback<void(Node)> cleanup = {});
void addNodeAfterDrawCallBack(Node node, std::function<void()> call);          // once a frame while the node lives
void addNodeAfterDrawOnceCallBack(Node node, std::function<void()> call);

std::string getMapTitleRes(int status);            // the picture over a player's head for a map status
std::vector<std::string> convertToCharTable(const Value& text);                // its characters

}  // namespace MyUtil
