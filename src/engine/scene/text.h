// What a Text node is, for widgets that hold a title.
#pragma once
#include "engine/scene/data.h"
#include "engine/scene/glyphs.h"
#include "engine/widgets.h"

// Where a line begins that leaves so much of its room spare.
inline float lineStart(Align align, float spare) {
    if (align == Align::Left) return 0;
    return align == Align::Centre ? spare / 2 : spare;
}

struct TextData : NodeData {
    WIDGET_DATA(TextData, Text, NodeData)
    void draw(Canvas& canvas, const Transform& at, Color tint) override;
    void settle() override;
    void resized() override {
        fixed = size.w > 0 || size.h > 0;
        dirty = true;
    }

    std::string text;
    Glyphs::Style style;
    float wrapWidth = 0, lineSpacing = 0;
    Align align = Align::Left;
    bool underline = false;
    bool oneLine = false;                          // never wraps, only shrinks
    bool fixed = false;                            // its size was given: the text wraps in it and shrinks to fit

    bool dirty = true;
    float shrunk = 1;                              // share of the font size that fits
    struct Line { std::string words; float width; };
    std::vector<Line> lines;
    Size measured;
};
