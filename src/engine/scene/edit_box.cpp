/*
 * Edits, lays out and draws the text of input boxes, of which one at a time has the keys. That one
 * is kept in the shared handle "focus", which begin() sets and end() clears. Typing, erasing and
 * moving work on the text and on two byte offsets into it, cursor and mark. For drawing, shown()
 * makes the visible string, lay() cuts it into lines and topOf() gives their heights, while
 * shownPlace() turns an offset in the text into one in that string. A tap goes the other way:
 * touched() keeps the point, and clicked() finds the line and has putCursor() choose the place.
 */
#include "engine/scene/edit_box.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/line_breaker.h"
#include "engine/scene/pictures.h"
#include "engine/scene/text.h"
#include "engine/scene/window_events.h"
#include "engine/skin.h"

namespace {

constexpr float kPad = 8;
constexpr std::string_view kDot = "•";             // stands for each character of a password
// Delete needs a test of its own in type(), because it lies above the space and so passes as
// printable.
constexpr char32_t kDelete = 0x7f, kUnreadable = 0xfffd;

// A handle and not a pointer, so that editing() gets null once the node is gone.
Node focus;

// In UTF-8 the later bytes of a character have 10 as their top bits: of "é", c3 a9, only a9
// continues.
bool continues(char c) { return (static_cast<unsigned char>(c) & 0xc0) == 0x80; }      // not the first byte of a character

}  // namespace

// Asking can change things: a focused box that is no longer shown is ended here, and its handler
// hears of it.
EditBoxData* EditBoxData::editing() {
    auto* box = scene::dataAs<EditBoxData>(focus);
    if (!box || focus.shown()) return box;
    box->end();                                    // its window was hidden
    return nullptr;
}

// The old box is ended first, so its "ended" and "return" come before the "began" of this one.
// Nothing happens if this box has the focus already or is not shown.
void EditBoxData::begin() {
    EditBoxData* before = editing();
    if (before == this || !handle().shown()) return;
    if (before) before->end();
    focus = handle();
    if (numeric) selectAll();                      // another number takes its place
    else setCursor(text.size());
    blink = 0;
    scene::wantFrames(*this, true);
    WindowEvents::startTyping(handle().worldBox());
    onEvent("began");
}

// Focus is given up before the handler is called, so a handler that calls blur() comes back at the
// first line instead of ending the box twice.
void EditBoxData::end() {
    if (focus != handle()) return;
    focus = Node();
    mark = cursor;
    composing.clear();
    scene::wantFrames(*this, false);
    WindowEvents::stopTyping();
    onEvent("ended");
    // The "ended" handler may have removed the node. Its data stays until buryDead(), so the flag
    // can still be read.
    if (!dead) onEvent("return");
}

void EditBoxData::setCursor(size_t place) {
    cursor = mark = place;
    blink = 0;
}

void EditBoxData::selectAll() {
    setCursor(text.size());
    mark = 0;
}

std::string EditBoxData::selected() const {
    const size_t from = std::min(cursor, mark);
    return text.substr(from, std::max(cursor, mark) - from);
}

// Also right with nothing selected: the length is 0, the cursor stays and the answer is false,
// which tells erase() to take a single character instead.
bool EditBoxData::eraseSelected() {
    const size_t from = std::min(cursor, mark);
    const size_t length = std::max(cursor, mark) - from;
    text.erase(from, length);
    setCursor(from);
    return length > 0;
}

void EditBoxData::changed() {
    blink = 0;
    onEvent("changed");
}

size_t EditBoxData::characters(size_t from, size_t to) const {
    return static_cast<size_t>(
        std::count_if(text.begin() + static_cast<long>(from), text.begin() + static_cast<long>(to), [](char c) { return !continues(c); }));
}

// Stops at either end of the text. In "aé", bytes 61 c3 a9, one step on from 1 gives 3, and one
// step back from 3 passes a9 and gives 1.
size_t EditBoxData::step(size_t at, int count) const {
    for (; count > 0 && at < text.size(); --count)
        for (++at; at < text.size() && continues(text[at]);) ++at;
    for (; count < 0 && at > 0; ++count)
        for (--at; at > 0 && continues(text[at]);) --at;
    return at;
}

void EditBoxData::type(std::string_view typed) {
    composing.clear();
    std::string fresh;
    // What is selected will be replaced, so it doesn't count: with a limit of 10 and 8 characters,
    // 3 of them selected, there is room for 5. The inner min() keeps the room at 0 when set() has
    // put in more than the limit; the unsigned difference would wrap round otherwise.
    const size_t staying = characters(0, text.size()) - characters(std::min(cursor, mark), std::max(cursor, mark));
    size_t room = maxLength > 0 ? static_cast<size_t>(maxLength) - std::min(staying, static_cast<size_t>(maxLength)) : SIZE_MAX;
    for (size_t end = 0; end < typed.size() && room > 0;) {
        const size_t start = end;
        const char32_t c = Glyphs::next(typed, end);
        bool breaks = c == '\n' && multiline;
        bool printable = c >= ' ' && c != kDelete && c != kUnreadable;
        if ((!printable && !breaks) || (numeric && (c < '0' || c > '9'))) continue;
        fresh += typed.substr(start, end - start);
        --room;
    }
    // If no character was accepted, the selection stays and no "changed" is sent.
    if (fresh.empty()) return;
    eraseSelected();
    text.insert(cursor, fresh);
    setCursor(cursor + fresh.size());
    changed();
}

void EditBoxData::erase(bool next) {
    if (eraseSelected()) return changed();
    size_t other = step(cursor, next ? 1 : -1);
    size_t from = std::min(cursor, other);
    size_t to = std::max(cursor, other);
    if (from == to) return;
    text.erase(from, to - from);
    setCursor(from);
    changed();
}

// setCursor() moves the mark along, so the old one is put back to extend a selection. Without
// "select" the selection is dropped, and the step still counts from the cursor.
void EditBoxData::moveCursor(int count, bool select) {
    const size_t from = mark;
    setCursor(step(cursor, count));
    if (select) mark = from;
}

std::string EditBoxData::shown() const {
    if (!password) return text.substr(0, cursor) + composing + text.substr(cursor);
    std::string dots;
    for (size_t count = characters(0, text.size()); count > 0; --count) dots += kDot;
    return dots;
}

// The unfinished input stands at the cursor, and the cursor behind it: with "abcd", cursor 2 and
// "xy" composing, "abxycd" is shown, place 2 becomes 4 and place 1 stays. In a password each
// character counts as one whole dot.
size_t EditBoxData::shownPlace(size_t at) const {
    if (password) return characters(0, at) * kDot.size();
    return at >= cursor ? at + composing.size() : at;
}

// A box that is high enough wraps its text; in a low one a long text moves so that the cursor stays in sight.
std::vector<EditBoxData::Line> EditBoxData::lay(const std::string& what, const Glyphs::Style& how) const {
    float width = size.w - 2 * kPad;
    bool wraps = multiline || size.h >= 2 * Glyphs::lineHeight(how);
    std::vector<Line> lines;
    size_t from = 0;
    for (std::string& line : breakLines(what, how, wraps ? width : 0)) {
        float spare = width - Glyphs::width(line, how);
        float x = lineStart(align, spare);
        // A line too long for the box is shifted just so far that the cursor, 2 wide, still fits:
        // width 100 and a cursor at 130 give -32, so it is drawn at 98. Without focus the
        // beginning is shown.
        if (spare < 0 && !multiline)
            x = focus == handle() ? std::min(0.f, width - 2 - Glyphs::width(std::string_view(what).substr(0, shownPlace(cursor)), how)) : 0;
        size_t length = line.size();
        lines.push_back({from, std::move(line), kPad + x});
        from += length;
        // The line break belongs to no line but has its place in the string: "ab\ncd" gives lines
        // from 0 and 3.
        if (from < what.size() && what[from] == '\n') ++from;
    }
    return lines;
}

// Heights run upwards. A single line is centred: in a box of 40 with lines of 20 its top is at 30.
// With multiline, firstRow stands at the top, and the rows are made floats before subtracting,
// since those scrolled out would give a negative difference.
float EditBoxData::topOf(size_t line, size_t count, const Glyphs::Style& how) const {
    float height = Glyphs::lineHeight(how);
    float spare = size.h - height * static_cast<float>(count);
    if (multiline) return size.h - kPad / 2 - height * (static_cast<float>(line) - static_cast<float>(firstRow));
    return size.h - (count > 1 ? std::min(kPad / 2, std::max(0.f, spare / 2)) : spare / 2) - height * static_cast<float>(line);
}

void EditBoxData::touched(const Touch& touch) { tapped = handle().toLocal(touch.point); }

// The first tap only gives the focus; a tap in the focused box places the cursor. One below the
// last line counts for the last line.
void EditBoxData::clicked() {
    if (editing() != this) return begin();
    auto lines = lay(shown(), style);
    size_t row = 0;
    while (row + 1 < lines.size() && tapped.y < topOf(row + 1, lines.size(), style)) ++row;
    putCursor(lines[row], tapped.x);
}

// Goes to the place nearest to the present x and drops the selection. Beyond the first or last
// line nothing moves; the row is signed so that going above 0 is noticed.
void EditBoxData::moveCursorByLines(int count) {
    auto lines = lay(shown(), style);
    size_t row = cursorRow(lines);
    long wanted = static_cast<long>(row) + count;
    if (wanted >= 0 && wanted < std::ssize(lines)) putCursor(lines[static_cast<size_t>(wanted)], cursorX(lines[row], style));
}

size_t EditBoxData::cursorRow(const std::vector<Line>& lines) const {
    size_t row = 0;
    while (row + 1 < lines.size() && shownPlace(cursor) >= lines[row + 1].from) ++row;
    return row;
}

// The line must be the one from cursorRow(): for a later one the subtraction would go below zero
// and wrap.
float EditBoxData::cursorX(const Line& line, const Glyphs::Style& how) const {
    return line.x + Glyphs::width(std::string_view(line.text).substr(0, shownPlace(cursor) - line.from), how);
}

// Between the two characters of the line that are nearest to x.
void EditBoxData::putCursor(const Line& line, float x) {
    float nearest = INFINITY;
    size_t best = cursor;
    for (size_t at = 0;; at = step(at, 1)) {
        size_t place = shownPlace(at);
        if (place >= line.from && place <= line.from + line.text.size()) {
            float far = std::fabs(line.x + Glyphs::width(std::string_view(line.text).substr(0, place - line.from), style) - x);
            if (far < nearest) {
                nearest = far;
                best = at;
            }
        }
        // Tested after the place was measured, so that the end of the text can be chosen too.
        // step() stays there, and the loop would not end without this.
        if (at >= text.size()) break;
    }
    setCursor(best);
}

// Moves firstRow no further than needed. With 10 lines, 4 fitting and the cursor in row 6, it may
// be 3 to 6, so 0 becomes 3 and 5 stays. The upper bound also avoids empty space after the last
// line. Without focus it returns to the top.
void EditBoxData::followCursor(const std::vector<Line>& lines) {
    auto fitting = static_cast<size_t>(std::max(1.f, (size.h - kPad) / Glyphs::lineHeight(style)));
    size_t row = focus == handle() ? cursorRow(lines) : 0;
    size_t lowest = row + 1 - std::min(row + 1, fitting);
    size_t highest = std::min(row, lines.size() - std::min(lines.size(), fitting));
    firstRow = std::clamp(firstRow, lowest, highest);
}

void EditBoxData::drawSelection(Canvas& canvas, const Transform& at, const Line& line, float bottom) const {
    constexpr Color kSelected{70, 110, 190, 160};
    auto placeOf = [&](size_t place) {
        // Both ends are clamped to this line, so a line outside the selection gets a width of zero
        // and isn't painted.
        const size_t inLine = std::clamp(shownPlace(place), line.from, line.from + line.text.size()) - line.from;
        return line.x + Glyphs::width(std::string_view(line.text).substr(0, inLine), style);
    };
    const float from = placeOf(std::min(cursor, mark));
    const float to = placeOf(std::max(cursor, mark));
    if (to > from) canvas.fill(at, {from, bottom, to - from, Glyphs::lineHeight(style)}, kSelected);
}

void EditBoxData::drawGround(Canvas& canvas, const Transform& at, uint8_t opacity) const {
    const Color plain{255, 255, 255, opacity};
    if (found) canvas.picture(found, at, {0, 0, size.w, size.h}, plain);
    else if (!picture.empty()) Skin::drawMissing(canvas, picture, at, size, plain);
    else Skin::draw(canvas, focus == handle() ? "input.focus" : "input", at, size, plain);
}

void EditBoxData::draw(Canvas& canvas, const Transform& at, Color tint) {
    const uint8_t opacity = tint.a;
    drawGround(canvas, at, opacity);

    const bool active = focus == handle();
    std::string what = shown();
    Glyphs::Style how = style;
    if (what.empty()) {
        if (placeholderSize > 0) how.size = placeholderSize;
        what = placeholder;
        tint = Skin::textDim;
        tint.a = opacity;
    }
    auto lines = lay(what, how);
    // Has to come before the first topOf(), which reads firstRow.
    if (multiline) followCursor(lines);
    float height = Glyphs::lineHeight(how);
    canvas.pushClip(Transform{1, 0, 0, 1, kPad / 2, 0}.then(at).bounds({size.w - kPad, size.h}));
    for (size_t i = 0; i < lines.size(); ++i) {
        const float bottom = topOf(i, lines.size(), how) - height;
        if (active && mark != cursor) drawSelection(canvas, at, lines[i], bottom);
        Glyphs::draw(canvas, at, {lines[i].x, bottom}, lines[i].text, how, tint);
    }
    // Seen in the first half of each second. Typing and moving set blink to 0, so the cursor shows
    // at once after them.
    if (active && std::fmod(blink, 1.0) < 0.5) {
        size_t row = cursorRow(lines);
        float x = cursorX(lines[row], how);
        canvas.fill(at, {x, topOf(row, lines.size(), how) - height + 2, 2, height - 4}, Color{color.r, color.g, color.b, opacity});
    }
    canvas.popClip();
}

#define BOX(statement)                                    \
    if (auto* data = scene::dataAs<EditBoxData>(*this)) { \
        statement;                                        \
    }                                                     \
    return *this

EditBox EditBox::create(Size size) {
    auto data = std::make_unique<EditBoxData>();
    data->anchor = {0.5f, 0.5f};
    data->size = size;
    data->color = Skin::text;
    data->touchable = true;
    return EditBox(scene::adopt(std::move(data)).id());
}

std::string EditBox::text() const {
    auto* data = scene::dataAs<EditBoxData>(*this);
    return data ? data->text : "";
}

// Takes the text as given: neither the limit nor the numeric rule is applied, and no "changed" is
// sent.
const EditBox& EditBox::set(std::string_view text) const {
    if (auto* data = scene::dataAs<EditBoxData>(*this)) {
        data->text = text;
        data->cursor = data->mark = text.size();
    }
    return *this;
}

const EditBox& EditBox::setPlaceholder(std::string_view text, float fontSize) const {
    if (auto* data = scene::dataAs<EditBoxData>(*this)) {
        data->placeholder = text;
        data->placeholderSize = fontSize;
    }
    return *this;
}

const EditBox& EditBox::setMaxLength(int characters) const { BOX(data->maxLength = characters); }
const EditBox& EditBox::setNumeric(bool on) const { BOX(data->numeric = on); }
const EditBox& EditBox::setPassword(bool on) const { BOX(data->password = on); }
const EditBox& EditBox::setMultiline(bool on) const { BOX(data->multiline = on); }
const EditBox& EditBox::setKeepsFocus(bool on) const { BOX(data->keepsFocus = on); }

bool EditBox::multiline() const {
    auto* data = scene::dataAs<EditBoxData>(*this);
    return data && data->multiline;
}

const EditBox& EditBox::setFontSize(float size) const { BOX(data->style.size = size); }
const EditBox& EditBox::setAlign(Align align) const { BOX(data->align = align); }

const EditBox& EditBox::load(std::string_view picture) const {
    if (auto* data = scene::dataAs<EditBoxData>(*this)) {
        data->picture = picture;
        data->found = Pictures::find(picture);
    }
    return *this;
}

const EditBox& EditBox::onEvent(std::function<void(std::string_view)> handler) const { BOX(data->onEvent = std::move(handler)); }
const EditBox& EditBox::focus() const { BOX(data->begin()); }
const EditBox& EditBox::blur() const { BOX(data->end()); }
// The colons are needed because the plain name would mean the method focus() here.
Node EditBox::focused() { return EditBoxData::editing() ? ::focus : Node(); }
