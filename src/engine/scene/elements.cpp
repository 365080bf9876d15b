// The widgets of layout files: what each reads from its element.
#include <cmath>
#include <unordered_map>

#include "core/report.h"
#include "engine/rich_text.h"
#include "engine/scene/element.h"
#include "engine/scene/image.h"
#include "engine/scene/text.h"
#include "engine/scroll.h"
#include "engine/skin.h"

namespace {

using flow::Part;
using flow::Side;
using flow::Way;

// Values of several words ----------------------------------------------------------------------------------------

std::string words(const Element& e) {              // what it says; "\n" breaks the line
    // The text between the tags is only the fallback and is used as it stands, whereas the
    // attribute has its "$" names filled in.
    std::string text = e.text("text", e.xml().child_value());
    // After a replacement at is on the new line break, and ++at moves the search on to the
    // character behind it.
    for (size_t at = 0; (at = text.find("\\n", at)) != std::string::npos; ++at) text.replace(at, 2, "\n");
    return text;
}

// Middle and Spread both end up as Centre.
Align alignOf(Side side) { return side == Side::Start ? Align::Left : side == Side::End ? Align::Right : Align::Centre; }

// "top right", "bottom", "spread"
void readSides(const Element& e, std::string_view name, Side& x, Side& y, bool row) {
    // The sides are passed in with their defaults, and a direction that no word mentions keeps its
    // default.
    std::string value = e.text(name);
    // Clearing the value skips the loop below. Inside a longer value "centre" is no error but
    // leaves both sides alone.
    if (value == "centre") {
        x = y = Side::Middle;
        value.clear();
    }
    for (size_t at = 0; at < value.size();) {
        // The last word has no blank behind it, so npos is cut to the length: in "bottom" end is
        // 6, at becomes 7 and the loop stops. word points into value, which therefore must not
        // change in here.
        size_t end = std::min(value.find(' ', at), value.size());
        std::string_view word(value.data() + at, end - at);
        if (word == "left") x = Side::Start;
        else if (word == "right") x = Side::End;
        else if (word == "top") y = Side::Start;
        else if (word == "bottom") y = Side::End;
        else if (word == "spread") (row ? x : y) = Side::Spread;
        else if (!word.empty() && word != "centre") e.wrong(name, value);
        at = end + 1;
    }
}

// What holds other elements --------------------------------------------------------------------------------------

void readFlow(const Element& e, Part& part, Way way) {
    static const std::unordered_map<std::string_view, Way> kWays = {
        {"column", Way::Column}, {"row", Way::Row}, {"grid", Way::Grid}, {"stack", Way::Stack}};
    // Starts from the way the maker asks for and keeps it when "flow" is missing or unknown. Gap,
    // padding and alignment likewise keep the maker's presets, so those must be set before the
    // call.
    part.way = way;
    if (auto value = e.find("flow")) {
        if (auto known = kWays.find(*value); known != kWays.end()) part.way = known->second;
        else e.wrong("flow", *value);
    }
    auto gap = e.numbers("gap"), pad = e.numbers("pad");
    // back() is the first number again when there is only one, which makes a single gap count for
    // both directions.
    if (!gap.empty()) part.gap = {gap[0], gap.back()};
    if (pad.size() == 1) {
        // "10" pads every side, "10 6" gives 10 left and right and 6 above and below, "1 2 3 4"
        // goes left, top, right, bottom. Three numbers are reported and change nothing.
        part.left = part.top = part.right = part.bottom = pad[0];
    } else if (pad.size() == 2) {
        part.left = part.right = pad[0];
        part.top = part.bottom = pad[1];
    } else if (pad.size() == 4) {
        part.left = pad[0];
        part.top = pad[1];
        part.right = pad[2];
        part.bottom = pad[3];
    } else if (!pad.empty()) {
        e.wrong("pad", e.text("pad"));
    }
    // part.way must be final here, because it decides which direction "spread" applies to.
    readSides(e, "align", part.alignX, part.alignY, part.way == Way::Row);
    part.columns = static_cast<int>(e.number("columns"));
}

Node ground(const Element& e) {                    // a plain node, or a picture that holds children
    auto picture = e.find("picture");
    // As a ground the picture gets an empty size and the anchor {0, 0} in place of its own.
    return picture ? Image::create(*picture).setSize({}).setAnchor({0, 0}) : Node::create();
}

void box(const Element& e, Part& part) {
    part.node = ground(e);
    part.hugs = part.stretches = true;
    part.fillX = Part::Spare;
    part.gap = {8, 8};
    // Set ahead of readFlow(), so an explicit "pad" wins over the 10 that a picture brings.
    if (e.has("picture")) part.left = part.top = part.right = part.bottom = 10;
    readFlow(e, part, Way::Column);
}

void node(const Element& e, Part& part) {
    box(e, part);
    // Differs from a box only in these two fields, which readFlow() does not touch but box() sets,
    // hence the order.
    part.stretches = false;
    part.fillX = Part::No;
}

void item(const Element& e, Part& part) {
    part.node = ground(e);
    // finishWidget() looks at the item mark: under a scrolling view without a model, this node
    // becomes the model.
    part.item = part.hugs = part.stretches = true;
    part.gap = {8, 8};
    part.left = part.right = 10;
    part.top = part.bottom = 6;
    part.alignX = Side::Start;
    readFlow(e, part, Way::Row);
}

void decorate(Part& window, Node made, Side x, Side y, Vec2 offset, std::string_view name) {
    // Adds to the window's children a part that is tied to an edge. Since the vector may move its
    // contents, use back() afterwards and not a reference taken earlier.
    Part part;
    part.node = made.setName(name);
    part.where = Part::Edge;
    part.outside = true;
    part.edgeX = x;
    part.edgeY = y;
    part.offset = offset;
    window.children.push_back(std::move(part));
}

Node paintedTitle(std::string_view picture) {
    Node image = Image::create(picture).setSize({300, 40});
    scene::dataAs<ImageData>(image)->isTitle = true;
    return image;
}

void window(const Element& e, Part& part) {
    constexpr float kTitle = 50;
    std::string frame = e.text("frame", "window"), title = e.text("title");
    part.node = frame == "none" ? Node::create() : Image::create(frame).setSize({}).setAnchor({0, 0});
    part.node.setTouchable(true);                  // taps do not fall through it
    part.hugs = true;
    part.gap = {12, 12};
    part.left = part.right = part.bottom = 24;
    // 66 above the content leaves room for the strip of 50 and 16 more; without a title the top is
    // 24 like the other sides. readFlow() comes next and may replace both.
    part.top = title.empty() ? 24 : kTitle + 16;
    readFlow(e, part, Way::Column);
    if (!title.empty()) {
        decorate(part, Image::create("title").setSize({0, kTitle}), Side::Start, Side::Start, {}, "");
        // Must directly follow the strip's decorate(), because back() means the child added last.
        // The strip takes the full share of the width, which is why its own width was given as 0.
        part.children.back().w.share = 1;
        // A title ending in ".png" is drawn as a picture named "img_title", any other as text
        // named "txt_title". Code that looks for the title by name has to expect either.
        if (title.ends_with(".png")) decorate(part, paintedTitle(title), Side::Middle, Side::Start, {0, -5}, "img_title");
        else
            decorate(part, Text::create(title, 28).setFont("title", 28).setColor(Skin::textTitle), Side::Middle, Side::Start, {0, -6},
                     "txt_title");
    }
}

void addCross(const Element& e, Part& part) {      // over what the window holds
    // close="no" leaves the cross out, and so does a "btn_close" the window already holds. That
    // search works because finishWidget() has added the children before calling this.
    if (!e.flag("close", true) || part.node.find("btn_close")) return;
    decorate(part, Button::create({}, "close").setSize({38, 38}), Side::End, Side::Start, {-7, -7}, "btn_close");
    // Appending to part.children alone would not show the cross, as the loop that adds the
    // children's nodes has finished.
    part.node.add(part.children.back().node);
}

// Widgets --------------------------------------------------------------------------------------------------------

void image(const Element& e, Part& part) {
    Image image = Image::create(e.text("picture"));
    // A count other than four leaves the image without insets.
    if (auto insets = e.numbers("insets"); insets.size() == 4) image.setInsets(insets[0], insets[1], insets[2], insets[3]);
    scene::dataAs<ImageData>(image)->standIn = e.text("standIn");
    part.node = image;
    readFlow(e, part, Way::Stack);
}

void color(const Element& e, Part& part) {
    // Without a "color" the layer is black at an opacity of 180 out of 255.
    part.node = ColorLayer::create(e.color("color", {0, 0, 0, 180}), {});
    readFlow(e, part, Way::Stack);
}

// What texts of both kinds know: a place at which they begin, end or have their middle.
template <class T> void leanOn(const Element& e, Part& part, bool wraps) {
    // Copied into the lambda, which can outlive both the element and this call when it is stored
    // in part.lean.
    bool anchored = e.has("anchor");
    auto lean = [anchored, wraps](const Node& node, Side side) {
        T text = T(node.id()).setAlign(alignOf(side));
        // The anchor sits at 0, 0.5 or 1 across, matching the alignment, and at 1 instead of 0.5
        // upwards for text that wraps. An anchor from the layout is left alone.
        if (!anchored) text.setAnchor({side == Side::Start ? 0.f : side == Side::End ? 1.f : 0.5f, wraps ? 1.f : 0.5f});
    };
    Side x = Side::Start, y = Side::Middle;
    // A given "align" is applied at once. Otherwise the part carries the lambda until its side is
    // known. y is only filled because readSides() needs both.
    if (e.has("align")) {
        readSides(e, "align", x, y, false);
        lean(part.node, x);
    } else part.lean = lean;
}

void text(const Element& e, Part& part) {
    Text text = Text::create(words(e), e.number("size", 20), e.color("color", Skin::text));
    if (auto font = e.find("font")) text.setFont(*font, text.fontSize());
    if (auto outline = e.find("outline")) {
        size_t blank = outline->find(' ');
        bool colored = outline->starts_with('#');
        // "2" is a width of 2 in opaque black. "#301008" has no blank and gets a width of 1.
        // "#301008 2" has its blank at 7, so the colour is the first seven characters and the
        // width 2.
        float width = colored ? blank == std::string::npos ? 1 : numberOf(outline->substr(blank + 1), 1) : numberOf(*outline, 1);
        text.setOutline(colored ? Color::parse(outline->substr(0, blank)) : Color{0, 0, 0, 255}, width);
    }
    text.setUnderline(e.flag("underline")).setLineSpacing(e.number("spacing"));
    part.node = text;
    // Taken after font, outline and spacing are set, so that the height includes their effect.
    part.line = text.textSize().h;
    bool wraps = e.flag("wrap");
    // Wrapping needs a width that is known only later, so the part is given a function for it.
    // Otherwise a "w" makes the text keep to one line.
    if (wraps) part.wrap = [](const Node& node, float width) { Text(node.id()).setWrap(width); };
    else scene::dataAs<TextData>(text)->oneLine = e.has("w");
    leanOn<Text>(e, part, wraps);
}

void richText(const Element& e, Part& part) {
    RichText text = RichText::create(0, e.number("size", 20), e.color("color", Skin::text));
    // The height of one line comes from a lone blank, before the real words are set and perhaps
    // wrap.
    part.line = text.set(" ").textSize().h;
    text.set(words(e)).setLineSpacing(e.number("spacing", 4));
    part.node = text;
    part.wrap = [](const Node& node, float width) { RichText(node.id()).setWidth(width); };
    leanOn<RichText>(e, part, true);
}

void button(const Element& e, Part& part) {
    std::string title = words(e), picture = e.text("picture");
    Button button = Button::create(title, picture);
    if (auto pressed = e.find("pressed")) button.load(picture, *pressed);
    if (!title.empty()) {
        // "size" goes unread on a button without words, and reportUnread() then names it.
        button.titleText().setFontSize(e.number("size", 22)).setColor(e.color("color", Skin::textTitle));
        float needed = button.titleText().textSize().w + 36;
        // Only widens: with a title of 80 the need is 116, so a button of 100 becomes 116 and one
        // of 150 keeps its width. Measuring before the font size is set would give the wrong need.
        if (needed > button.width()) button.setSize({needed, button.height()});
    }
    button.setBright(e.flag("bright", true));
    if (std::string states = e.text("states"); !states.empty()) {
        size_t blank = states.find(' ');
        // One name alone serves for both states: blank is npos, the first substr() takes
        // everything, and blank + 1 wraps to 0 for the second.
        button.fields().set("normalImg", states.substr(0, blank));
        button.fields().set("selectImg", states.substr(blank + 1));
    }
    part.node = button;
    readFlow(e, part, Way::Stack);
}

void checkBox(const Element& e, Part& part) {
    std::string picture = e.text("picture", "check");
    // The name of the selected picture is derived by adding ".on", so "check" needs "check.on"
    // beside it.
    part.node = CheckBox::create(words(e)).load(picture, picture + ".on").setSelected(e.flag("selected"));
    readFlow(e, part, Way::Stack);
}

void bar(const Element& e, Part& part) {
    ProgressBar bar = ProgressBar::create(e.text("picture"), e.flag("radial"));
    // Only a bar that got no size from its picture takes this one.
    if (bar.size() == Size()) bar.setSize({240, 18});
    part.node = bar.setPercent(e.number("percent")).setReverse(e.flag("reverse"));
    readFlow(e, part, Way::Stack);
}

void slider(const Element& e, Part& part) { part.node = Slider::create().setPercent(e.number("percent")); }

void edit(const Element& e, Part& part) {
    EditBox box = EditBox::create({240, 40});
    box.set(words(e)).setPlaceholder(e.text("placeholder")).setFontSize(e.number("size", 20)).setMultiline(e.flag("multiline"));
    // Without "max", 0 is passed on as the greatest length.
    part.node = box.setMaxLength(static_cast<int>(e.number("max"))).setNumeric(e.flag("numeric")).setPassword(e.flag("password"));
}

// What scrolls ---------------------------------------------------------------------------------------------------

void scrolling(const Element& e, Part& part, const ScrollView& view, Way way) {
    // The common part of all scrolling widgets. It ends in readFlow(), so a caller sets its
    // presets before and uses the values read only afterwards.
    part.node = view;
    part.horizontal = view.horizontal();
    part.scrolls = part.stretches = true;
    part.fillX = part.fillY = Part::First;
    // The flag is applied only when given; its fallback of false would otherwise override the
    // view's own setting.
    if (e.has("scrollbar")) view.setScrollbar(e.flag("scrollbar"));
    if (auto picture = e.find("picture")) view.setGround(*picture);
    readFlow(e, part, way);
}

void scroll(const Element& e, Part& part) {
    ScrollView view = ScrollView::create({240, 240}, e.flag("horizontal"));
    part.gap = {8, 8};
    part.alignY = Side::Start;
    // The children run the way the view scrolls, unless "flow" says otherwise.
    scrolling(e, part, view, view.horizontal() ? Way::Row : Way::Column);
    part.inner = [](const Node& node, Size size) { ScrollView(node.id()).setInnerSize(size); };
}

void list(const Element& e, Part& part) {
    ListView view = ListView::create({240, 240}, e.flag("horizontal"));
    part.gap = {4, 4};
    scrolling(e, part, view, Way::Own);
    // The spacing and margin use gap and padding as the layout has set them, so this cannot move
    // above scrolling(). Of the gap only x counts, of the padding only left.
    view.setSpacing(part.gap.x).setMargin(part.left);
}

void table(const Element& e, Part& part) { scrolling(e, part, TableView::create({240, 240}, e.flag("horizontal")), Way::Own); }
void page(const Element& e, Part& part) { scrolling(e, part, PageView::create({240, 240}), Way::Stack); }

void space(const Element& e, Part& part) {
    part.node = Node::create();
    // Fills the room in both directions, unless "w" or "h" gives it a size of its own.
    if (!e.has("w") && !e.has("h")) part.fillX = part.fillY = Part::First;
}

using Make = void (*)(const Element&, Part&);
// Built on the first call and kept from then on. The keys are views of string literals, so they
// stay valid as long as the map.
const std::unordered_map<std::string_view, Make>& makers() {
    // clang-format off
    static const std::unordered_map<std::string_view, Make> all = {
        {"Window", window}, {"Box", box}, {"Node", node}, {"Item", item}, {"Image", image}, {"Color", color}, {"Text", text}, {"RichText", richText},
        {"Button", button}, {"CheckBox", checkBox}, {"Bar", bar}, {"Slider", slider}, {"Edit", edit}, {"Scroll", scroll}, {"List", list},
        {"Table", table}, {"Page", page}, {"Space", space}};
    // clang-format on
    return all;
}

// What every element knows ---------------------------------------------------------------------------------------

void readCommon(const Element& e, Part& part) {
    // Expects the node the maker has just made, and overrides the maker where the layout gives a
    // value.
    const Node& node = part.node;
    if (auto name = e.find("name")) node.setName(*name);
    // Presence is tested apart from reading, since a missing tag would read as 0 and replace the
    // one the node has.
    if (auto tag = e.find("tag")) node.setTag(static_cast<int>(e.number("tag")));
    if (auto z = e.find("z")) node.setZ(static_cast<int>(e.number("z")));
    if (auto anchor = e.numbers("anchor"); !anchor.empty()) {
        node.setAnchor({anchor[0], anchor.back()});
        // Noted in the part as well, so that the layout can tell a chosen anchor from a default
        // one.
        part.anchored = true;
    }
    if (auto scale = e.numbers("scale"); !scale.empty()) {
        constexpr float kLargestScale = 10;
        // "2" scales both directions, "-1 1" is within the limit too, and "1 12" is refused as a
        // whole because 12 exceeds 10.
        if (std::fabs(scale[0]) <= kLargestScale && std::fabs(scale.back()) <= kLargestScale) node.setScale({scale[0], scale.back()});
        else e.wrong("scale", e.text("scale"));
    }
    if (e.has("rotation")) node.setRotation(e.number("rotation"));
    if (e.has("opacity")) node.setOpacity(static_cast<int>(e.number("opacity", 255)));
    // On a Button or RichText the colour belongs to the words, which have it already. has() still
    // runs first and marks it as read.
    bool wordsOnly = e.kind() == "Button" || e.kind() == "RichText";
    if (e.has("color") && !wordsOnly) node.setColor(e.color("color", node.color()));
    if (e.has("visible")) node.setVisible(e.flag("visible"));
    if (e.has("touch")) node.setTouchable(e.flag("touch"));
    if (e.has("swallow")) node.setSwallow(e.flag("swallow"));
    if (e.has("gray")) node.setGray(e.flag("gray"));
    if (e.has("clip")) node.setClip(e.flag("clip"));
    // "x", "y" and "xy" are found by letter, so order and separators do not matter.
    if (auto flip = e.find("flip")) node.setFlip(flip->find('x') != std::string::npos, flip->find('y') != std::string::npos);

    part.w = e.length("w");
    part.h = e.length("h");
    part.grow = e.number("grow");
    // Read in every case, because the offset also shifts a part that "at" ties to an edge. "at"
    // therefore goes before the test for x and y alone.
    part.offset = {e.number("x"), e.number("y")};
    if (e.has("at")) {
        part.where = Part::Edge;
        readSides(e, "at", part.edgeX, part.edgeY, true);
    } else if (e.has("x") || e.has("y")) part.where = Part::Point;
    // Keeps a reference to the file and a copy of the node handle, so the LayoutFile must live as
    // long as the part. The text is searched for the line only when this is called.
    part.source = [&file = e.file(), xml = e.xml()] { return file.where(xml); };
}

}  // namespace

bool makeWidget(const Element& element, Part& part) {
    auto make = makers().find(element.kind());
    if (make == makers().end()) return false;
    // The maker goes first because readCommon() works on the node it leaves in the part.
    make->second(element, part);
    readCommon(element, part);
    return true;
}

void finishWidget(const Element& element, Part& part) {
    // Stays an empty view for other kinds, so that every child takes the second branch below.
    auto view = scene::isKind(part.node, "ScrollView") ? ScrollView(part.node.id()) : ScrollView();
    for (const Part& child : part.children) {
        // Once a model is set the condition fails, so a second item is added as an ordinary child.
        if (child.item && view && !view.model()) view.setModel(child.node);
        else part.node.add(child.node, child.node.z());
    }
    // Comes last for two reasons: it searches the children just added, and it appends to
    // part.children, which must not happen during the loop.
    if (element.kind() == "Window") addCross(element, part);
}
