/*
 * Creates and adjusts the game's rich text. create() first settles size, width, colour and anchor
 * from the options and, on a plain text, from that text; then it makes the node and hangs it into
 * the parent. The setters return the text itself so that calls can be chained.
 */
#include "app/ui/widgets/UIRichText.h"

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "engine/skin.h"

static Align alignOf(int number) {
    switch (number) {
        case 1: return Align::Centre;
        case 2: return Align::Right;
        default: return Align::Left;
    }
}

UIRichText UIRichText::create(const RichTextOptions& options, Node parent) {
    float size = WINDOWS_APP && options.fontSizepc > 0 ? options.fontSizepc : options.fontSize;
    float width = options.width;
    Color color = Color::parse(options.fontColor, Skin::text);
    Vec2 anchor{0, 1};
    // Already rich: it is returned as it is, and the options have no effect.
    if (scene::isKind(parent, "RichText")) return UIRichText(parent.id());
    if (scene::isKind(parent, "Text")) {
        Text place(parent.id());
        // The plain text stays as the emptied parent of the new one, so its words do not show
        // underneath.
        place.set("");
        if (size <= 0) size = place.fontSize();
        if (options.fontColor.empty()) color = place.color();
        if (width <= 0) width = place.width();     // empty, it has only the width that the layout gave it
        anchor = place.anchor();
    }
    RichText made = RichText::create(width, size > 0 ? size : 20, color);
    made.setFont(options.fontFace)
        .setLineHeight(options.height)
        .setRunSpacing(options.spaceX)
        .setAlign(alignOf(options.align))
        .setLineSpacing(2);
    if (!options.noOutline) made.setOutline(options.outline.empty() ? Const::DEFAULT_OUTLINE_COLOR_C4B : Color::parse(options.outline));
    anchor = options.anchor.value_or(anchor);
    made.setAnchor(anchor).setSwallow(!options.disabelSwallowTouch);
    // One anchor serves both sides: {0.5, 0.5} puts the middle of the text at (100, 20) of a
    // parent of 200 by 40.
    if (parent) parent.add(made).setPosition(parent.width() * anchor.x, parent.height() * anchor.y);
    return UIRichText(made.id());
}

const UIRichText& UIRichText::setString(std::string_view markup) const {
    set(markup);
    return *this;
}

const UIRichText& UIRichText::onFunc(std::string_view name, std::function<void()> call) const {
    fields().set(name, std::move(call));
    return *this;
}

const UIRichText& UIRichText::setFontColor(std::string_view color) const {
    // The present colour is the fallback for a string that gives none.
    setColor(Color::parse(color, this->color()));
    return *this;
}

const UIRichText& UIRichText::setHorizontalAlignment(int align) const {
    setAlign(alignOf(align));
    return *this;
}
