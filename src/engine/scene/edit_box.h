// What an EditBox node is, for the keys that go to it.
#pragma once
#include "engine/scene/canvas.h"
#include "engine/scene/data.h"
#include "engine/scene/glyphs.h"
#include "engine/widgets.h"

struct EditBoxData : NodeData {
    WIDGET_DATA(EditBoxData, EditBox, NodeData)
    static EditBoxData* editing();                 // the one that the keys go to, if any

    void begin();
    void end();
    void type(std::string_view typed);
    void erase(bool next);
    void moveCursor(int characters, bool select);  // "select": what it passes becomes selected, or is no more
    void moveCursorByLines(int lines);
    void selectAll();
    std::string selected() const;

    void draw(Canvas& canvas, const Transform& at, Color tint) override;
    void frame(double seconds) override { blink += seconds; }
    void touched(const Touch& touch) override;
    void clicked() override;

    std::string text, placeholder, composing, picture;
    Picture found;
    Glyphs::Style style;
    float placeholderSize = 0;                     // 0: that of the text
    Align align = Align::Left;
    int maxLength = 0;                             // in characters; 0: any
    bool numeric = false, password = false, multiline = false, keepsFocus = false;
    Handler<std::string_view> onEvent;

    size_t cursor = 0;                             // in bytes, always between characters
    size_t mark = 0;                               // likewise; from here to the cursor the text is selected
    double blink = 0;

private:
    struct Line { size_t from; std::string text; float x; };   // "from": its place in what is shown
    size_t characters(size_t from, size_t to) const;
    void setCursor(size_t place);                  // nothing is selected then
    bool eraseSelected();
    void drawGround(Canvas& canvas, const Transform& at, uint8_t opacity) const;
    void drawSelection(Canvas& canvas, const Transform& at, const Line& line, float bottom) const;
    size_t step(size_t at, int characters) const;  // that many characters on or back
    std::string shown() const;
    size_t shownPlace(size_t at) const;            // of a place in the text
    std::vector<Line> lay(const std::string& what, const Glyphs::Style& how) const;
    float topOf(size_t line, size_t count, const Glyphs::Style& how) const;
    size_t cursorRow(const std::vector<Line>& lines) const;
    float cursorX(const Line& line, const Glyphs::Style& how) const;
    void putCursor(const Line& line, float x);
    void followCursor(const std::vector<Line>& lines);
    void changed();

    Vec2 tapped{-1, -1};
    size_t firstRow = 0;                           // the lines before it are scrolled out of sight
};
