// The widgets of layout files: what each reads from its element.
#include <cmath>
#include <unordered_map>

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

std::string words(const Element& element) {              // what it says; "\n" breaks the line
    // The "text" attribute wins over the text between the tags. Only the attribute goes through
    // find(), so a "$x" between the tags is not replaced.
    std::string text = element.text("text", element.xml().child_value());
    // Each written backslash and n, two characters, shrinks to one line break, and ++at then steps
    // past it.
    for (size_t at = 0; (at = text.find("\\n", at)) != std::string::npos; ++at) text.replace(at, 2, "\n");
    return text;
}

Align alignOf(Side side) {
    if (side == Side::Start) return Align::Left;
    // Spread has no counterpart in a line of text and is centred like Middle.
    return side == Side::End ? Align::Right : Align::Centre;
}

// "top right", "bottom", "spread"
void readSides(const Element& element, std::string_view name, Side& x, Side& y, bool row) {
    // x and y change only for the words that occur, so the caller's values act as defaults:
    // "right" alone leaves y as it was.
    std::string value = element.text(name);
    // "centre" alone sets both directions. Next to another word it is accepted but sets nothing:
    // "top centre" changes y and leaves x.
    if (value == "centre") {
        x = y = Side::Middle;
        value.clear();
    }
    for (size_t at = 0; at < value.size();) {
        // Without a further blank, find() answers npos and min() cuts it to the size. "top right"
        // gives 0 to 3, then 4 to 9, and at = 10 ends the loop. Two blanks in a row make an empty
        // word, which is skipped.
        size_t end = std::min(value.find(' ', at), value.size());
        std::string_view word(value.data() + at, end - at);
        if (word == "left") x = Side::Start;
        else if (word == "right") x = Side::End;
        else if (word == "top") y = Side::Start;
        else if (word == "bottom") y = Side::End;
        else if (word == "spread") (row ? x : y) = Side::Spread;
        else if (!word.empty() && word != "centre") element.wrong(name, value);
        at = end + 1;
    }
}

// What holds other elements --------------------------------------------------------------------------------------

void readFlow(const Element& element, Part& part, Way way) {
    static const std::unordered_map<std::string_view, Way> kWays = {
        {"column", Way::Column}, {"row", Way::Row}, {"grid", Way::Grid}, {"stack", Way::Stack}};
    // Makers set their gaps, paddings and alignment before they call this, because those change
    // only where the element gives them. The way and the columns are written every time; an
    // unknown "flow" is reported and leaves the maker's way.
    part.way = way;
    if (auto value = element.find("flow")) {
        if (auto known = kWays.find(*value); known != kWays.end()) part.way = known->second;
        else element.wrong("flow", *value);
    }
    auto gap = element.numbers("gap"), pad = element.numbers("pad");
    // One number serves both directions: "8" gives {8, 8}, "8 12" gives {8, 12}.
    if (!gap.empty()) part.gap = {gap[0], gap.back()};
    // One number pads all sides, two are left and right, then top and bottom, and four go left,
    // top, right, bottom. Another count is reported and the maker's padding stays.
    if (pad.size() == 1) {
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
        element.wrong("pad", element.text("pad"));
    }
    // This has to follow "flow", since "spread" means x in a row and y in any other way.
    readSides(element, "align", part.alignX, part.alignY, part.way == Way::Row);
    part.columns = static_cast<int>(element.number("columns"));
}

Node ground(const Element& element) {                    // a plain node, or a picture that holds children
    auto picture = element.find("picture");
    return picture ? Image::create(*picture).setSize({}).setAnchor({0, 0}) : Node::create();
}

void box(const Element& element, Part& part) {
    part.node = ground(element);
    part.hugs = part.stretches = true;
    part.fillX = Part::Spare;
    part.gap = {8, 8};
    // A picture brings a padding of 10, which a "pad" read in readFlow() still replaces.
    if (element.has("picture")) part.left = part.top = part.right = part.bottom = 10;
    readFlow(element, part, Way::Column);
}

void node(const Element& element, Part& part) {
    box(element, part);
    // box() has set both of these, so they can be taken back only after it has run.
    part.stretches = false;
    part.fillX = Part::No;
}

void item(const Element& element, Part& part) {
    part.node = ground(element);
    // The item mark lets finishWidget() hand this node to a scrolling parent as its model instead
    // of adding it as a child.
    part.item = part.hugs = part.stretches = true;
    part.gap = {8, 8};
    part.left = part.right = 10;
    part.top = part.bottom = 6;
    part.alignX = Side::Start;
    readFlow(element, part, Way::Row);
}

// At the upper edge.
void decorate(Part& window, Node made, Side x, Vec2 offset, std::string_view name) {
    // The new part goes to the end of window.children, where callers pick it up with back(). A
    // reference to an earlier child may not outlive this call, as the vector can move its
    // contents.
    Part part;
    part.node = made.setName(name);
    part.where = Part::Edge;
    part.outside = true;
    part.edgeX = x;
    part.edgeY = Side::Start;
    part.offset = offset;
    window.children.push_back(std::move(part));
}

Node paintedTitle(std::string_view picture) {
    Node image = Image::create(picture).setSize({300, 40});
    scene::dataAs<ImageData>(image)->isTitle = true;
    return image;
}

void window(const Element& element, Part& part) {
    constexpr float kTitle = 50;
    std::string frame = element.text("frame", "window");
    std::string title = element.text("title");
    part.node = frame == "none" ? Node::create() : Image::create(frame).setSize({}).setAnchor({0, 0});
    part.node.setTouchable(true);                  // taps do not fall through it
    part.hugs = true;
    part.gap = {12, 12};
    part.left = part.right = part.bottom = 24;
    // With a title the content starts at 50 + 16 = 66, below the strip, and without one at 24. A
    // "pad" of the element replaces either.
    part.top = title.empty() ? 24 : kTitle + 16;
    readFlow(element, part, Way::Column);
    if (!title.empty()) {
        decorate(part, Image::create("title").setSize({0, kTitle}), Side::Start, {}, "");
        // back() is the strip just added. A share of 1 is what "100%" reads as, while the height
        // stays at kTitle.
        part.children.back().w.share = 1;
        // The ending decides whether the title is the name of a picture or the words themselves.
        // Both lie over the strip because they are added after it.
        if (title.ends_with(".png")) decorate(part, paintedTitle(title), Side::Middle, {0, -5}, "img_title");
        else decorate(part, Text::create(title, 28).setFont("title", 28).setColor(Skin::textTitle), Side::Middle, {0, -6}, "txt_title");
    }
}

// A cross is smaller than a thumb.
Button forThumbs(Button cross) {
    cross.data()->slack = 16;
    return cross;
}

void addCross(const Element& element, Part& part) {      // over what the window holds
    // The search comes after the window's children were added, so a layout that brings its own
    // "btn_close" gets no second one. "close" is first read here, so reportUnread() has to wait
    // for finishWidget().
    if (!element.flag("close", true) || part.node.find("btn_close")) return;
    decorate(part, forThumbs(Button::create({}, "close")).setSize({38, 38}), Side::End, {-7, -7}, "btn_close");
    // The loop in finishWidget() is over by now, so the cross has to be added to the node by hand.
    part.node.add(part.children.back().node);
}

// Widgets --------------------------------------------------------------------------------------------------------

void image(const Element& element, Part& part) {
    Image image = Image::create(element.text("picture"));
    // Insets are taken only as a full set of four.
    if (auto insets = element.numbers("insets"); insets.size() == 4) image.setInsets(insets[0], insets[1], insets[2], insets[3]);
    scene::dataAs<ImageData>(image)->standIn = element.text("standIn");
    part.node = image;
    readFlow(element, part, Way::Stack);
}

void color(const Element& element, Part& part) {
    part.node = ColorLayer::create(element.color("color", {0, 0, 0, 180}), {});
    readFlow(element, part, Way::Stack);
}

// What texts of both kinds know: a place at which they begin, end or have their middle.
template <class T> void leanOn(const Element& element, Part& part, bool wraps) {
    // The lambda may be kept in part.lean after this function has returned, so it captures by
    // value and receives its node as an argument.
    bool anchored = element.has("anchor");
    auto lean = [anchored, wraps](const Node& node, Side side) {
        T text = T(node.id()).setAlign(alignOf(side));
        // An anchor given in the layout wins. Otherwise the anchor follows the alignment, so that
        // the text grows away from the side it leans on.
        if (!anchored) text.setAnchor({lineStart(alignOf(side), 1), wraps ? 1.f : 0.5f});
    };
    Side x = Side::Start, y = Side::Middle;
    // With "align" the side is known now. Without it the lambda is left in the part, to be called
    // once a side is chosen. Only x is used here.
    if (element.has("align")) {
        readSides(element, "align", x, y, false);
        lean(part.node, x);
    } else part.lean = lean;
}

// "2", "#301008" or "#301008 2"
void outlineText(const Text& text, const std::string& outline) {
    const bool colored = outline.starts_with('#');
    const size_t blank = outline.find(' ');
    // "2" is all width. "#301008 2" splits at the blank into colour and width. "#301008" has no
    // blank, so the whole string goes to numberOf(), which falls back to 1.
    const std::string width = colored && blank != std::string::npos ? outline.substr(blank + 1) : outline;
    text.setOutline(colored ? Color::parse(outline.substr(0, blank)) : Color::hex(0), static_cast<float>(numberOf(width, 1)));
}

void text(const Element& element, Part& part) {
    Text text = Text::create(words(element), element.number("size", 20), element.color("color", Skin::text));
    if (auto font = element.find("font")) text.setFont(*font, text.fontSize());
    if (auto outline = element.find("outline")) outlineText(text, *outline);
    text.setUnderline(element.flag("underline")).setLineSpacing(element.number("spacing"));
    part.node = text;
    // Measured after font, outline and spacing, as each of them may change the height.
    part.line = text.textSize().h;
    bool wraps = element.flag("wrap");
    // The wrapping width is not known yet, so the part keeps a function that applies it later. A
    // text that does not wrap is held to one line only when it has a "w".
    if (wraps) part.wrap = [](const Node& node, float width) { Text(node.id()).setWrap(width); };
    else scene::dataAs<TextData>(text)->oneLine = element.has("w");
    leanOn<Text>(element, part, wraps);
}

void richText(const Element& element, Part& part) {
    RichText text = RichText::create(0, element.number("size", 20), element.color("color", Skin::text));
    // A single blank is measured first because the real words may fill several lines. The next
    // statement replaces it.
    part.line = text.set(" ").textSize().h;
    text.set(words(element)).setLineSpacing(element.number("spacing", 4));
    part.node = text;
    part.wrap = [](const Node& node, float width) { RichText(node.id()).setWidth(width); };
    leanOn<RichText>(element, part, true);
}

void button(const Element& element, Part& part) {
    std::string title = words(element), picture = element.text("picture");
    Button button = picture == "close" ? forThumbs(Button::create(title, picture)) : Button::create(title, picture);
    if (auto pressed = element.find("pressed")) button.load(picture, *pressed);
    if (!title.empty()) {
        // "size" is read only when there are words, so on a button without any it ends up among
        // the unread attributes.
        button.titleText().setFontSize(element.number("size", 22)).setColor(element.color("color", Skin::textTitle));
        // The button widens to fit and never shrinks: a title 100 wide needs 136, so a button of
        // 120 grows to 136 and one of 200 stays. The font size has to be set before measuring.
        float needed = button.titleText().textSize().w + 36;
        if (needed > button.width()) button.setSize({needed, button.height()});
    }
    button.setBright(element.flag("bright", true));
    if (std::string states = element.text("states"); !states.empty()) {
        // "a b" gives a as normalImg and b as selectImg. With a single name, blank is npos and
        // blank + 1 wraps round to 0, so both fields get that name.
        size_t blank = states.find(' ');
        button.fields().set("normalImg", states.substr(0, blank));
        button.fields().set("selectImg", states.substr(blank + 1));
    }
    part.node = button;
    readFlow(element, part, Way::Stack);
}

void checkBox(const Element& element, Part& part) {
    std::string picture = element.text("picture", "check");
    // The ticked picture is found by name: "check" goes with "check.on".
    part.node = CheckBox::create(words(element)).load(picture, picture + ".on").setSelected(element.flag("selected"));
    readFlow(element, part, Way::Stack);
}

void bar(const Element& element, Part& part) {
    ProgressBar bar = ProgressBar::create(element.text("picture"), element.flag("radial"));
    // The default size applies only if the picture has left the bar without one.
    if (bar.size() == Size()) bar.setSize({240, 18});
    part.node = bar.setPercent(element.number("percent")).setReverse(element.flag("reverse"));
    readFlow(element, part, Way::Stack);
}

void slider(const Element& element, Part& part) { part.node = Slider::create().setPercent(element.number("percent")); }

void edit(const Element& element, Part& part) {
    EditBox box = EditBox::create({240, 40});
    box.set(words(element))
        .setPlaceholder(element.text("placeholder"))
        .setFontSize(element.number("size", 20))
        .setMultiline(element.flag("multiline"));
    part.node =
        box.setMaxLength(static_cast<int>(element.number("max"))).setNumeric(element.flag("numeric")).setPassword(element.flag("password"));
}

// What scrolls ---------------------------------------------------------------------------------------------------

void scrolling(const Element& element, Part& part, const ScrollView& view, Way way) {
    // Shared by the four scrolling widgets. Their presets for gap and alignment must be in the
    // part before this call, because readFlow() runs at its end.
    part.node = view;
    part.horizontal = view.horizontal();
    part.scrolls = part.stretches = true;
    part.fillX = part.fillY = Part::First;
    // Asked with has() first, so that a view keeps its own setting when the layout says nothing.
    if (element.has("scrollbar")) view.setScrollbar(element.flag("scrollbar"));
    if (auto picture = element.find("picture")) view.setGround(*picture);
    readFlow(element, part, way);
}

void scroll(const Element& element, Part& part) {
    ScrollView view = ScrollView::create({240, 240}, element.flag("horizontal"));
    part.gap = {8, 8};
    part.alignY = Side::Start;
    scrolling(element, part, view, view.horizontal() ? Way::Row : Way::Column);
    // The layout works out how large the content is and passes it on through this function.
    part.inner = [](const Node& node, Size size) { ScrollView(node.id()).setInnerSize(size); };
}

void list(const Element& element, Part& part) {
    ListView view = ListView::create({240, 240}, element.flag("horizontal"));
    part.gap = {4, 4};
    scrolling(element, part, view, Way::Own);
    // Has to follow scrolling(), which reads "gap" and "pad": gap="6 10" gives a spacing of 6,
    // pad="12" a margin of 12.
    view.setSpacing(part.gap.x).setMargin(part.left);
}

void table(const Element& element, Part& part) {
    scrolling(element, part, TableView::create({240, 240}, element.flag("horizontal")), Way::Own);
}
void page(const Element& element, Part& part) { scrolling(element, part, PageView::create({240, 240}), Way::Stack); }

void space(const Element& element, Part& part) {
    part.node = Node::create();
    // Either size alone is enough to stop the filling in both directions.
    if (!element.has("w") && !element.has("h")) part.fillX = part.fillY = Part::First;
}

using Make = void (*)(const Element&, Part&);
// The names are the tags of the layout and must match in case. A new widget needs an entry here,
// or makeWidget() answers false for it.
const std::unordered_map<std::string_view, Make>& makers() {
    static const std::unordered_map<std::string_view, Make> all = {
        {"Window", window}, {"Box", box},           {"Node", node},     {"Item", item},         {"Image", image}, {"Color", color},
        {"Text", text},     {"RichText", richText}, {"Button", button}, {"CheckBox", checkBox}, {"Bar", bar},     {"Slider", slider},
        {"Edit", edit},     {"Scroll", scroll},     {"List", list},     {"Table", table},       {"Page", page},   {"Space", space}};
    return all;
}

// What every element knows ---------------------------------------------------------------------------------------

void readCommon(const Element& element, Part& part) {
    // Runs after the maker, so part.node is set and what the layout says here overrides what the
    // maker chose.
    const Node& node = part.node;
    if (auto name = element.find("name")) node.setName(*name);
    // find() only asks whether the tag is there; without it number() would answer 0 and overwrite
    // the node's tag. "z" below works alike.
    if (auto tag = element.find("tag")) node.setTag(static_cast<int>(element.number("tag")));
    if (auto z = element.find("z")) node.setZ(static_cast<int>(element.number("z")));
    if (auto anchor = element.numbers("anchor"); !anchor.empty()) {
        node.setAnchor({anchor[0], anchor.back()});
        part.anchored = true;
    }
    if (auto scale = element.numbers("scale"); !scale.empty()) {
        constexpr float kLargestScale = 10;
        // Both directions must lie between -10 and 10, or neither is applied.
        if (std::fabs(scale[0]) <= kLargestScale && std::fabs(scale.back()) <= kLargestScale) node.setScale({scale[0], scale.back()});
        else element.wrong("scale", element.text("scale"));
    }
    if (element.has("rotation")) node.setRotation(element.number("rotation"));
    if (element.has("opacity")) node.setOpacity(static_cast<int>(element.number("opacity", 255)));
    // These two kinds have already given "color" to their words, so it must not tint the whole
    // node as well.
    bool wordsOnly = element.kind() == "Button" || element.kind() == "RichText";
    if (element.has("color") && !wordsOnly) node.setColor(element.color("color", node.color()));
    if (element.has("visible")) node.setVisible(element.flag("visible"));
    if (element.has("touch")) node.setTouchable(element.flag("touch"));
    if (element.has("swallow")) node.setSwallow(element.flag("swallow"));
    if (element.has("gray")) node.setGray(element.flag("gray"));
    if (element.has("clip")) node.setClip(element.flag("clip"));
    if (auto flip = element.find("flip")) node.setFlip(flip->find('x') != std::string::npos, flip->find('y') != std::string::npos);

    part.w = element.length("w");
    part.h = element.length("h");
    part.grow = element.number("grow");
    // Beside "at", x and y are a shift from that edge. Without "at", giving either of them places
    // the part at a point.
    part.offset = {element.number("x"), element.number("y")};
    if (element.has("at")) {
        part.where = Part::Edge;
        readSides(element, "at", part.edgeX, part.edgeY, true);
    } else if (element.has("x") || element.has("y")) part.where = Part::Point;
    // The line is counted only when somebody asks. The file is held by reference, so the
    // LayoutFile has to outlive the part; the element itself is not needed any more.
    part.source = [&file = element.file(), xml = element.xml()] { return file.where(xml); };
}

}  // namespace

bool makeWidget(const Element& element, Part& part) {
    auto make = makers().find(element.kind());
    // An unknown kind leaves the part untouched, and the caller has to deal with it.
    if (make == makers().end()) return false;
    make->second(element, part);
    readCommon(element, part);
    return true;
}

void finishWidget(const Element& element, Part& part) {
    auto view = scene::isKind(part.node, "ScrollView") ? ScrollView(part.node.id()) : ScrollView();
    for (const Part& child : part.children) {
        // The first item becomes the model of a scrolling view that has none yet. Further items,
        // and everything else, become ordinary children at the z that readCommon() gave them.
        if (child.item && view && !view.model()) view.setModel(child.node);
        else part.node.add(child.node, child.node.z());
    }
    // Must stay behind the loop: addCross() appends to part.children, which would invalidate the
    // iteration.
    if (element.kind() == "Window") addCross(element, part);
}
