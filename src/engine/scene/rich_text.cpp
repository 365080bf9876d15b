/*
 * Lays out marked-up text as child nodes, one Text or Image for each piece of a line. Setters only
 * store a value and mark the data dirty; settle() then reads the markup into runs, breaks them
 * into lines, measures these, sets the node's size and places the pieces. Nodes of the layout
 * before are used again where their kind fits. Pieces point into the list of runs, so that list
 * has to live until the placing is done. A click on a piece with a link goes to the text's own
 * handler, else to the one for all texts.
 */
#include "engine/rich_text.h"

#include <algorithm>
#include <utility>

#include "engine/scene/data.h"
#include "engine/scene/glyphs.h"
#include "engine/scene/image.h"
#include "engine/scene/line_breaker.h"
#include "engine/scene/markup.h"
#include "engine/scene/text.h"
#include "engine/skin.h"
#include "engine/textures.h"

namespace {

constexpr std::string_view kRun = "run";           // the name of the nodes that show the runs

std::function<void(std::string_view, RichText)>& anyLink() {               // set before main(), in any order
    // A static inside a function is made at the first call, so it exists whenever another file's
    // start-up code asks for it.
    static std::function<void(std::string_view, RichText)> handler;
    return handler;
}

// Kept apart from the state of the layout, so that a copy can take over all of it at once.
struct RichLook {                                  // what was asked for
    std::string markup;
    Glyphs::Style style;
    float width = 0, lineSpacing = 0, runSpacing = 0, lineHeight = 0;
    Align align = Align::Left;
};

using Piece = LineBreaker::Piece;
using Line = LineBreaker::Line;

float widthOf(const Line& line) { return line.empty() ? 0 : line.back().x + line.back().width; }

struct Extent { float up = 0, down = 0; };         // from the base line

struct RichTextData : NodeData, RichLook {
    WIDGET_DATA(RichTextData, RichText, NodeData)
    RichTextData() = default;
    // The list of shown nodes starts empty and dirty starts as true, so the copy gathers its runs
    // in childAdded() and is laid out anew.
    RichTextData(const RichTextData& other) : NodeData(other), RichLook(other) {}      // its runs come as cloned children
    void settle() override;
    void resized() override {
        if (size.w > 0) {
            width = size.w;
            dirty = true;
        }
    }
    void childAdded(NodeData& child) override {
        // While laying, show() has already put the node into the list itself; without the test it
        // would stand there twice.
        if (child.name == kRun && !laying) shown.push_back(child.handle());
    }
    // The loops in place() and show() that remove the last shown node end only because it leaves
    // the list here.
    void childGone(NodeData& child) override { std::erase(shown, child.handle()); }

    Glyphs::Style styleOf(const Run& run) const;
    Size sizeOf(const Run& picture) const;
    std::vector<Line> lines(const std::vector<Run>& runs, float limit) const;
    Extent extentOf(const Run& run) const;
    Extent extentOf(const Line& line, const Run& plain) const;
    Run plainRun() const;                          // of text without markup
    std::vector<Extent> measure(const std::vector<Line>& all, const Run& plain);   // sets "measured" too
    void place(const std::vector<Line>& all, const std::vector<Extent>& extents);
    void show(size_t index, const Piece& piece, Vec2 corner);

    Handler<std::string_view> onLink;
    bool dirty = true, laying = false;
    Color laidColor;
    Size measured;
    std::vector<Node> shown;                       // one for each piece, in reading order
};

Glyphs::Style RichTextData::styleOf(const Run& run) const {
    Glyphs::Style result = style;
    result.size = run.size;
    result.font = run.font;
    return result;
}

Size RichTextData::sizeOf(const Run& run) const {
    Size natural = Textures::exists(run.text) ? Textures::sizeOf(run.text) : Skin::missingSize(run.text);
    if (!Textures::exists(run.text))
        natural = {natural.w * run.size * 1.3f / std::max(1.f, natural.h), run.size * 1.3f};        // as high as the text
    if (run.area.w > 0 && run.area.h > 0) return run.area;
    if (run.area.w > 0) return {run.area.w, natural.h * run.area.w / std::max(1.f, natural.w)};
    if (run.area.h > 0) return {natural.w * run.area.h / std::max(1.f, natural.h), run.area.h};
    return natural;
}

Extent RichTextData::extentOf(const Run& run) const {
    Glyphs::Style how = styleOf(run);
    float height = Glyphs::lineHeight(how);
    float up = Glyphs::ascent(how);
    float down = height - up;
    if (run.kind != Run::Picture) return {up, down};
    // With 24 above and 6 below the base line the middle is at 9; a picture 40 high then reaches
    // 29 up and 11 down. For a low picture down is negative, as it ends above the base line.
    float middle = (up - down) / 2;    // pictures stand in the middle of the text beside them
    float half = sizeOf(run).h / 2;
    return {middle + half, half - middle};
}

// The pieces keep pointers to the runs passed in, so the caller must neither change nor drop that
// list while it uses the lines.
std::vector<Line> RichTextData::lines(const std::vector<Run>& runs, float limit) const {
    LineBreaker breaker(limit);
    for (const Run& run : runs) {
        if (run.kind == Run::Break) {
            breaker.startLine();
            continue;
        }
        breaker.addGap(runSpacing);
        if (run.kind == Run::Picture) breaker.addPicture(run, sizeOf(run).w);
        else breaker.addWords(run.text, Glyphs::Ruler(styleOf(run)), &run);
    }
    return std::move(breaker).lines();
}

// An empty line is as high as one of plain text.
Extent RichTextData::extentOf(const Line& line, const Run& plain) const {
    Extent extent = line.empty() ? extentOf(plain) : Extent();
    for (const Piece& piece : line) {
        const Extent own = extentOf(*piece.run);
        extent = {std::max(extent.up, own.up), std::max(extent.down, own.down)};
    }
    // The line height is a minimum: a line of 24 and 6 with a line height of 40 has 10 to spare
    // and becomes 29 and 11. Higher lines stay as they are.
    if (float spare = lineHeight - extent.up - extent.down; spare > 0) {
        extent.up += spare / 2;
        extent.down += spare / 2;
    }
    return extent;
}

// This is the state readMarkup() starts from. The colour is the node's own, which is why settle()
// also compares it with the one laid out last.
Run RichTextData::plainRun() const {
    Run run;
    run.color = color;
    run.size = style.size;
    run.font = style.font;
    return run;
}

void RichTextData::settle() {
    // Placing adds and changes children, so a call that comes in meanwhile must not start a second
    // layout.
    if (laying || (!dirty && laidColor == color)) return;
    dirty = false;
    laying = true;
    laidColor = color;
    const Run plain = plainRun();
    const std::vector<Run> runs = readMarkup(markup, plain);
    const std::vector<Line> all = markup.empty() ? std::vector<Line>() : lines(runs, width);
    const std::vector<Extent> extents = measure(all, plain);
    // Aligned text takes the whole width, as the free space is what its lines are shifted in. The
    // size has to be set before place(), which reads both sides of it.
    size = {align == Align::Left || width <= 0 ? measured.w : width, measured.h};
    place(all, extents);
    laying = false;
}

std::vector<Extent> RichTextData::measure(const std::vector<Line>& all, const Run& plain) {
    measured = {};
    std::vector<Extent> extents;
    for (const Line& line : all) {
        const Extent extent = extentOf(line, plain);
        for (const Piece& piece : line) measured.w = std::max(measured.w, piece.x + piece.width);
        // The spacing stands between lines only: three lines of 30 with a spacing of 5 are 100
        // high.
        measured.h += extent.up + extent.down + (extents.empty() ? 0 : lineSpacing);
        extents.push_back(extent);
    }
    return extents;
}

void RichTextData::place(const std::vector<Line>& all, const std::vector<Extent>& extents) {
    size_t index = 0;
    // Here y points up, so the first line begins at the full height and top sinks from line to
    // line.
    float top = size.h;
    for (size_t i = 0; i < all.size(); ++i) {
        const float baseLine = top - extents[i].up;
        const float shift = lineStart(align, size.w - widthOf(all[i]));
        // Each piece is lowered by its own extent below the base line and not by the line's, so
        // small and large text in a line share one base line.
        for (const Piece& piece : all[i]) show(index++, piece, {piece.x + shift, baseLine - extentOf(*piece.run).down});
        top = baseLine - extents[i].down - lineSpacing;
    }
    while (shown.size() > index) shown.back().remove();
}

// Puts a piece into the node at this index, or into a new one at the end. place() calls it with
// rising indices, so the index is never beyond the end of the list.
void RichTextData::show(size_t index, const Piece& piece, Vec2 corner) {
    bool picture = piece.run->kind == Run::Picture;
    if (index < shown.size() && !shown[index].data()->isA(picture ? "Image" : "Text"))
        while (shown.size() > index) shown.back().remove();
    if (index == shown.size()) {
        shown.push_back(picture ? Node(Image::create()) : Node(Text::create()));
        shown.back().setAnchor({0, 0}).setName(kRun);
        handle().add(shown.back());
    }
    Node node = shown[index];
    node.setPosition(corner);
    if (picture) {
        node.as<Image>().load(piece.run->text).setSize(sizeOf(*piece.run));
        node.setColor({});
    } else {
        auto* text = scene::dataAs<TextData>(node);
        text->style = styleOf(*piece.run);
        text->text = piece.text;
        text->underline = piece.run->underline;
        text->color = piece.run->color;
        // The fields are written directly, past the setters of Text, so the node has to be told
        // that it changed.
        text->dirty = true;
    }
    const std::string& href = piece.run->href;
    // The address is copied because the runs are gone after the layout. The handlers are looked up
    // at the click, so they may be set or changed later. Without a link an empty function replaces
    // what a reused node had before.
    node.onClick(href.empty() ? std::function<void()>() : [this, href] {
        if (onLink) onLink(href);
        else if (anyLink()) anyLink()(href, RichText(id));
    });
    node.setTouchable(!href.empty());
}

}  // namespace

// Several setters in a row cost one layout, because each only marks the data and settle() does the
// work.
#define RICH(statement)                                    \
    if (auto* data = scene::dataAs<RichTextData>(*this)) { \
        statement;                                         \
        data->dirty = true;                                \
    }                                                      \
    return *this

RichText RichText::create(float width, float fontSize, Color color) {
    auto data = std::make_unique<RichTextData>();
    data->anchor = {0.5f, 0.5f};
    data->width = width;
    data->style.size = fontSize;
    data->color = color;
    return RichText(scene::adopt(std::move(data)).id());
}

const RichText& RichText::set(std::string_view markup) const {
    auto* data = scene::dataAs<RichTextData>(*this);
    // Setting the same markup again costs no new layout.
    if (data && data->markup != markup) {
        data->markup = markup;
        data->dirty = true;
    }
    return *this;
}

std::string RichText::markup() const {
    auto* data = scene::dataAs<RichTextData>(*this);
    return data ? data->markup : "";
}

std::string RichText::plain() const { return plainText(markup()); }
const RichText& RichText::setWidth(float width) const { RICH(data->width = width); }
const RichText& RichText::setFont(std::string_view file) const { RICH(data->style.font = file); }
const RichText& RichText::setFontSize(float size) const { RICH(data->style.size = size); }
const RichText& RichText::setLineSpacing(float points) const { RICH(data->lineSpacing = points); }
const RichText& RichText::setLineHeight(float points) const { RICH(data->lineHeight = points); }
const RichText& RichText::setLetterSpacing(float points) const { RICH(data->style.letterSpacing = points); }
const RichText& RichText::setRunSpacing(float points) const { RICH(data->runSpacing = points); }
const RichText& RichText::setAlign(Align align) const { RICH(data->align = align); }

const RichText& RichText::setOutline(Color color, float width) const {
    if (auto* data = scene::dataAs<RichTextData>(*this)) {
        data->style.outline = width;
        data->style.outlineColor = color;
        data->dirty = true;
    }
    return *this;
}

const RichText& RichText::onLink(std::function<void(std::string_view)> handler) const {
    // Nothing gets dirty here, as the pieces ask for the handler only when they are clicked.
    if (auto* data = scene::dataAs<RichTextData>(*this)) data->onLink = std::move(handler);
    return *this;
}

void RichText::onAnyLink(std::function<void(std::string_view, RichText)> handler) { anyLink() = std::move(handler); }

Size RichText::textSize() const {
    auto* data = scene::dataAs<RichTextData>(*this);
    if (!data) return {};
    // Settles first, so changes made just before are counted. The result is the extent of the
    // lines themselves, while the node's size may be the whole width.
    data->settle();
    return data->measured;
}

float RichText::realWidth() const {
    auto* data = scene::dataAs<RichTextData>(*this);
    if (!data) return 0;
    const std::vector<Run> runs = readMarkup(data->markup, data->plainRun());
    float sum = 0;
    // Breaks the text with a limit of 0 in place of the set width and adds the lines up, so parts
    // divided by a break count as if they stood side by side. The nodes on show are not touched.
    for (const Line& line : data->lines(runs, 0)) sum += widthOf(line);
    return sum;
}
