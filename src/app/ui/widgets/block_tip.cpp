/*
 * Builds a tall tip from a header, blocks of text and a column of buttons. begin() must come
 * first, as it loads the widget and the header that the others use; stages() and addBlock() fill
 * it, and finish() comes last. Header and blocks add up in height_, from which finish() sizes the
 * ground and the list.
 */
#include "app/ui/widgets/block_tip.h"

#include <algorithm>

#include "app/manager/layers/LayerManager.h"
#include "app/ui/widgets/UIRichText.h"
#include "app/ui/widgets/tip_buttons.h"
#include "core/format.h"
#include "engine/view.h"

namespace {

constexpr float kTextWidth = 400, kMargin = 8, kIndent = 7;
constexpr Size kFrame{12, 10};                     // what the ground has more than the column
constexpr float kTall = 700, kLowered = 16;        // a taller tip stands so much lower, where there is room

UIRichText blockText(Node block, const std::string& name, const std::string& markup, float letterSpacing) {
    UIRichText text = UIRichText::create({.width = kTextWidth, .fontSize = 18, .fontColor = "#FFE4B2"}, block);
    text.setLetterSpacing(letterSpacing).setName(name).setAnchor({0, 1});
    constexpr std::string_view kBreak = "<br/>";
    // One closing line break is cut off, as it would add to the height that addBlock() measures.
    return text.setString(markup.ends_with(kBreak) ? markup.substr(0, markup.size() - kBreak.size()) : markup);
}

}  // namespace

void BlockTip::begin(const Value& title) {
    widget = LayerManager::LoadWidget("uilayout/UI_shizhuang_tips.csb");
    list_ = widget.get<ListView>("list");
    header_ = list_.pushModel();
    header_.get<Text>("txt_name").set(title);
    height_ = header_.height();
}

std::vector<Node> BlockTip::stages(int count) {
    constexpr float kPair = 150, kCrowd = 90;      // from one to the next
    std::vector<Node> places{header_.get("effect_1")};
    Node second = header_.get("effect_2").setVisible(count == 2);
    if (count == 2) places.push_back(second);
    // The second place is hidden unless there are exactly two, and larger numbers clone the first.
    // Three stages are thus effect_1, effect_3 and effect_4.
    for (int position = 2; count > 2 && position <= count; ++position)
        places.push_back(second.parent().add(places[0].clone(), 0, "effect_" + std::to_string(position + 1)));

    const float step = count == 2 ? kPair : kCrowd;
    // Centres the row: three stages stand at -90, 0 and 90 from the middle, two at -75 and 75.
    float x = second.parent().width() / 2 - step * static_cast<float>(count - 1) / 2;
    for (const Node& place : places) {
        place.setX(x);
        x += step;
    }
    return places;
}

void BlockTip::addBlock(const std::string& title, const std::string& body, float gap) {
    constexpr float kLetterSpacing = 3;
    Node block = Node::create("block");
    UIRichText heading = blockText(block, "txt_heading", title, 0);
    UIRichText text = blockText(block, "txt_body", body, kLetterSpacing);
    // Measured from the bottom up: a body of 60 with a gap of 10 has its top at 70, and a heading
    // of 22 makes the block 92 high. An empty title adds nothing.
    const float below = text.getRealHeight() + gap;
    const float height = below + (title.empty() ? 0 : heading.getRealHeight());
    heading.setPosition(kMargin, height);
    text.setPosition(kMargin + kIndent, below);
    list_.push(block.setSize({list_.width(), height}));
    height_ += height;
}

Node BlockTip::finish(const Value& actions) {
    const float needed = height_ + kFrame.h;
    // On a screen of 750, a tip of 710 is lowered, since 742 still fits; one of 730 would need 762
    // and is not.
    const float lowered = needed > kTall && needed + 2 * kLowered <= View::visible().h ? kLowered : 0;
    const Size column{list_.width(), std::min(height_, View::visible().h - kFrame.h - 2 * lowered)};   // the rest scrolls
    const Size ground{column.w + kFrame.w, column.h + kFrame.h};
    widget.setSize({widget.width(), ground.h + 2 * lowered});
    widget.get("bg").setSize(ground).setAnchor({0.5f, 0}).setPosition(widget.width() / 2, 0);
    list_.setSize(column).setAnchor({0.5f, 0.5f}).setPosition(ground.w / 2, ground.h / 2);
    showTipButtons(widget.get<ListView>("list_actions"), actions, [this] { close(); });
    return widget;
}

std::string BlockTip::green(const std::string& text) { return formatText("<font face='simhei.ttf' color='#00FF00'>%s</font>", {text}); }
