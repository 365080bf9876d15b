/*
 * Breaks text into lines, measures it and draws it, shrinking it when its box is fixed. Setters
 * store a value and mark the data dirty; settle() then does the whole layout at once and leaves
 * lines, measured and shrunk behind. draw() relies on these three, so settle() has to run between
 * a change and the drawing. The Text methods reach the data through a handle and do nothing, or
 * return an empty value, when it has none.
 */
#include "engine/scene/text.h"

#include <cmath>

#include "engine/scene/canvas.h"
#include "engine/scene/line_breaker.h"

namespace {

constexpr float kSmallest = 0.6f;                  // texts that don't fit shrink down to this share

float lineStep(const TextData& text, const Glyphs::Style& style) { return Glyphs::lineHeight(style) + text.lineSpacing; }

}  // namespace

void TextData::settle() {
    if (!dirty) return;
    dirty = false;
    const float room = fixed && size.w > 0 ? size.w : wrapWidth;
    // Tries the shares 1, 0.9, 0.8, 0.7 and 0.6, so a font of 20 ends at 12 at the smallest, and
    // the last try is kept even if it doesn't fit. The 0.01 in the condition below absorbs the
    // rounding errors of the repeated subtraction.
    for (shrunk = 1;; shrunk -= 0.1f) {
        Glyphs::Style shown = style;
        shown.size = std::round(style.size * shrunk);
        lines.clear();
        for (std::string& line : breakLines(text, shown, oneLine ? 0 : room)) {
            const float width = Glyphs::width(line, shown);
            lines.push_back({std::move(line), width});
        }
        // No spacing follows the last line: three lines of 20 with a spacing of 4 make 3 * 24 - 4
        // = 68.
        measured = {0, static_cast<float>(lines.size()) * lineStep(*this, shown) - lineSpacing};
        for (const Line& line : lines) measured.w = std::max(measured.w, line.width);
        // Allows an excess of 30% of the font size in height and one point in width. A side of 0
        // or less sets no limit.
        bool fits = !fixed || ((size.h <= 0 || measured.h <= size.h + shown.size * 0.3f) && (size.w <= 0 || measured.w <= size.w + 1));
        if (fits || shrunk <= kSmallest + 0.01f) break;
    }
    // Set directly, since resized() would mark the text as fixed and dirty again.
    if (!fixed) size = {wrapWidth > 0 ? wrapWidth : measured.w, measured.h};
}

void TextData::draw(Canvas& canvas, const Transform& at, Color tint) {
    Glyphs::Style shown = style;
    shown.size = std::round(style.size * shrunk);
    float step = lineStep(*this, shown);
    float height = Glyphs::lineHeight(shown);
    // The lower edge of the first line, as y grows upwards. A box of 100 with 60 of text and lines
    // of 20 gives 100 - 20 - 20 = 60.
    float y = size.h - std::max(0.f, (size.h - measured.h) / 2) - height;      // centred when the box is taller
    // Text higher than its box sticks out equally above and below.
    if (measured.h > size.h) y = size.h + (measured.h - size.h) / 2 - height;
    for (const auto& [words, width] : lines) {
        float x = lineStart(align, size.w - width);
        Glyphs::draw(canvas, at, {x, y}, words, shown, tint);
        constexpr float kThinnest = 1.5f;          // a thinner one falls between the pixels of a small window
        if (underline) canvas.fill(at, {x, y, width, std::max(kThinnest, shown.size / 18)}, Glyphs::readable(tint));
        y -= step;
    }
}

// Ends with a return, so it has to be the last statement of a setter.
#define TEXT(statement)                                \
    if (auto* data = scene::dataAs<TextData>(*this)) { \
        statement;                                     \
        data->dirty = true;                            \
    }                                                  \
    return *this

Text Text::create(std::string_view text, float fontSize, Color color) {
    auto data = std::make_unique<TextData>();
    data->anchor = {0.5f, 0.5f};
    data->text = text;
    data->style.size = fontSize;
    data->color = color;
    return Text(scene::adopt(std::move(data)).id());
}

const Text& Text::set(std::string_view text) const {
    auto* data = scene::dataAs<TextData>(*this);
    // The same text again costs no new layout, so it may be set in each frame.
    if (data && data->text != text) {
        data->text = text;
        data->dirty = true;
    }
    return *this;
}

std::string Text::text() const {
    auto* data = scene::dataAs<TextData>(*this);
    return data ? data->text : "";
}

const Text& Text::setFont(std::string_view file, float size) const {
    if (auto* data = scene::dataAs<TextData>(*this)) {
        data->style.font = file;
        data->style.size = size;
        data->dirty = true;
    }
    return *this;
}

const Text& Text::setFontSize(float size) const { TEXT(data->style.size = size); }

float Text::fontSize() const {
    auto* data = scene::dataAs<TextData>(*this);
    return data ? data->style.size : 0;
}

const Text& Text::setOutline(Color color, float width) const {
    if (auto* data = scene::dataAs<TextData>(*this)) {
        data->style.outline = width;
        data->style.outlineColor = color;
        data->dirty = true;
    }
    return *this;
}

const Text& Text::setUnderline(bool on) const { TEXT(data->underline = on); }
const Text& Text::setLineSpacing(float points) const { TEXT(data->lineSpacing = points); }
const Text& Text::setWrap(float width) const { TEXT(data->wrapWidth = width); }
const Text& Text::setAlign(Align align) const { TEXT(data->align = align); }
Size Text::textSize() const {
    auto* data = scene::dataAs<TextData>(*this);
    if (!data) return {};
    // Brings the layout up to date first, so the size is right straight after a setter.
    data->settle();
    return data->measured;
}
