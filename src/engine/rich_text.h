// Text with markup: <font color='#FFFFFF' size='20' face=''>, <a href='event:...'>, <u>, <img src='' w='' h=''/>,
// <br/>. Markup that is broken shows as far as it can be read; it never fails.
#pragma once
#include "engine/widgets.h"

class RichText : public Node {
public:
    WIDGET(RichText, Node)
    static RichText create(float width, float fontSize = 20, Color color = {});   // width 0: one line as long as it takes
    const RichText& set(std::string_view markup) const;
    std::string markup() const;
    std::string plain() const;                     // what is read, without the markup
    const RichText& setWidth(float width) const;
    const RichText& setFont(std::string_view file) const;
    const RichText& setFontSize(float size) const;
    const RichText& setLineSpacing(float points) const;
    const RichText& setLineHeight(float points) const;     // lines are at least this high
    const RichText& setLetterSpacing(float points) const;
    const RichText& setRunSpacing(float points) const;     // between two runs on a line
    const RichText& setAlign(Align align) const;
    const RichText& setOutline(Color color, float width = 1) const;
    const RichText& onLink(std::function<void(std::string_view href)> handler) const;
    // For the links of all texts that have no handler of their own.
    static void onAnyLink(std::function<void(std::string_view href, RichText text)> handler);
    Size textSize() const;                         // what the lines take
    float realWidth() const;                       // as one line
    // Each run has a child of its own on each of its lines, in reading order. The node is as large as its lines; when
    // they are centred or at the right, it has the width they were given.
};

// Text of players and of outside, so that it shows as it stands inside markup.
std::string escapeMarkup(std::string_view text);
std::string plainText(std::string_view markup);
