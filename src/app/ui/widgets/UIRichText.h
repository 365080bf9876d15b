// Marked-up text of the game: coloured runs, pictures, and links that open what they name.
//
//     UIRichText text = UIRichText::create({.width = 300, .fontSize = 18}, widget.get("txt_desc"));
//     text.setString("<font color='#00FF00'>已激活</font>");
//
// A RichText of the layout is one already: widget.get<UIRichText>("txt_desc"). On a plain text create() takes that text's
// place, font size, colour and width; elsewhere it stands at the upper left of its parent. Names and chat of players go
// through escapeMarkup() first.
#pragma once
#include <optional>

#include "engine/rich_text.h"

struct RichTextOptions {                           // in this order
    float width = 0;                               // 0: one line as long as it takes
    float height = 0;                              // of a line, at least
    float fontSize = 0, fontSizepc = 0;            // the second in PC client mode
    std::string fontColor = {};                    // "#E8E4DA"
    std::string fontFace = {};
    float spaceX = 0;                              // between two runs on a line
    std::optional<Vec2> anchor = {};               // also the point of the parent on which it stands
    int align = 0;                                 // 0 left, 1 centre, 2 right
    bool noOutline = false;
    std::string outline = {};                      // its colour
    bool disabelSwallowTouch = false;              // taps go on to what lies below
};

class UIRichText : public RichText {
public:
    using RichText::RichText;
    static UIRichText create(const RichTextOptions& options = {}, Node parent = {});

    // Tapping a link runs MyUtil::clickUrl. "func_name" calls what was put under that name with onFunc().
    const UIRichText& setString(std::string_view markup) const;
    const UIRichText& setString(const Value& markup) const { return setString(std::string_view(markup.str())); }
    const UIRichText& setString(const std::string& markup) const { return setString(std::string_view(markup)); }
    const UIRichText& setString(const char* markup) const { return setString(std::string_view(markup)); }
    std::string getString() const { return markup(); }
    const UIRichText& onFunc(std::string_view name, std::function<void()> call) const;

    const UIRichText& setFontColor(std::string_view color) const;
    std::string getFontColor() const { return color().text(); }
    const UIRichText& setHorizontalAlignment(int align) const;
    Size getContentSize() const { return size(); }
    float getRealWidth() const { return realWidth(); }         // as one line
    float getRealHeight() const { return textSize().h; }
};
