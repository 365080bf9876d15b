/*
 * Shows a number as a row of clipped holes, each with a strip of digits behind it. The constructor
 * builds holes and strips; show() splits the number into digits and sets or rolls each strip. What
 * a hole shows is kept in the Column attached to it, so a new roll starts from wherever the last
 * one got to.
 */
#include "app/ui/draws/WheelNumControl.h"

#include <algorithm>
#include <cmath>

#include "engine/actions.h"
#include "engine/skin.h"
#include "engine/widgets.h"

namespace {

struct Column {                                    // digits on a strip that moves behind a hole
    double shown = 0;                              // 3.5: between 3 and 4
    int action = 0;

    void place(const Node& hole) const {
        float height = hole.height();
        // Digit n lies n heights below the hole's middle, so raising the strip by "shown" heights
        // brings it there. At 3.5 and a height of 40 the strip is at 140, with 3 centred on the
        // upper edge and 4 on the lower.
        hole.child("strip").setY(static_cast<float>(std::fmod(shown, 10)) * height);
    }
};

}  // namespace

WheelNumControl::WheelNumControl(Node panel, WheelNumOptions options) : panel_(panel), digits_(options.len) {
    constexpr float kGap = 4;
    // The panel must hold nothing but holes, since show() takes its children, by their order, for
    // the places of the number.
    panel.removeChildren();
    Size size = panel.size();
    float width = (size.w - kGap * static_cast<float>(digits_ - 1)) / static_cast<float>(digits_);
    for (int i = 0; i < digits_; ++i) {
        Node hole = panel.add(Image::create("input"))
                        .setSize({width, size.h})
                        .setAnchor({0, 0})
                        .setPosition(static_cast<float>(i) * (width + kGap), 0)
                        .setClip(true);
        hole.setName("digit").attach<Column>();
        Node strip = hole.add(Node::create("strip"));
        for (int digit = 0; digit <= 10; ++digit) {            // 0 again at the end, so that 9 rolls on to it
            Text text = Text::create(std::to_string(digit % 10), std::round(std::min(size.h * 0.66f, width * 1.3f)), Skin::textGold);
            text.setFont("title", text.fontSize());
            strip.add(text).setPosition(width / 2, size.h * (0.5f - static_cast<float>(digit)));
        }
    }
}

void WheelNumControl::initNum(const Value& number) const { show(number, false); }
void WheelNumControl::targetNum(const Value& number) const { show(number, true); }

void WheelNumControl::show(const Value& number, bool roll) const {
    std::vector<Node> holes = panel_.children();
    // Fractions are dropped and negative numbers show as 0. Short numbers get leading zeros; of a
    // number with more digits than holes, the front ones are lost.
    double left = std::max(0.0, std::floor(number.num()));
    for (size_t place = 0; place < holes.size(); ++place) {    // from the last digit on
        Node hole = holes[holes.size() - 1 - place];
        auto* column = hole.part<Column>();
        if (!column) continue;
        double digit = std::fmod(left, 10);
        double from = std::fmod(column->shown, 10);
        left = std::floor(left / 10);
        // A roll still under way would go on writing to the same column and fight the new value.
        hole.stopAction(column->action);
        if (!roll) {
            column->shown = digit;
            column->place(hole);
            continue;
        }
        // Strips only roll upwards: from 7 to 2 is 5 steps, through 9 and 0.
        double way = std::fmod(digit - from + 10, 10);
        double seconds = 1.6 - 0.15 * static_cast<double>(std::min<size_t>(place, 6));
        // In the last place those 5 steps become 35, in the one before it 25. A digit that is
        // right already stays still.
        if (way > 0 && place < 3) way += 10 * static_cast<double>(3 - place);  // the last digits turn further
        column->action = hole.run(act::quartOut(Action(seconds, [=](Node node) {
            return [=](double at) {
                auto* now = node.part<Column>();
                // This may run past 10; the remainder is taken when the strip is placed and when
                // the next roll starts.
                now->shown = from + way * at / seconds;
                now->place(node);
            };
        })));
    }
}
