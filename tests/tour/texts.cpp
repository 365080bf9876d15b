/*
 * Takes the writings that Inspect finds below a node and turns what is wrong with them into
 * sentences for the tour. misplacedTexts() goes by geometry: place() climbs from each text to the
 * things that hold it, escape() measures the text against them from the inside out, and overlap()
 * compares it with the texts placed before it. rawTexts() goes by the words alone and needs no
 * positions. Nothing is kept between calls.
 */
#include "tour/texts.h"

#include <algorithm>
#include <cmath>

#include "app/const/LangConst.h"
#include "app/manager/config/texts.h"
#include "app/ui/panel.h"
#include "engine/inspect.h"
#include "engine/rects.h"
#include "engine/scroll.h"
#include "engine/view.h"

namespace {

using Inspect::Writing;

constexpr float kSlack = 3;                        // points that nobody notices

// The smallest box around all parts. The first part is the start, so the list must not be empty.
Rect whole(const std::vector<Rect>& parts) {
    Rect all = parts.front();
    for (const Rect& part : parts) all = around(all, part);
    return all;
}

// How far the text sticks out at its worse side; negative while there is room. A text at x 10, 100
// wide, in a box at x 0, 90 wide, gives max(-10, 20) = 20.
float beside(const Rect& text, const Rect& box) { return std::max(box.x - text.x, text.x + text.w - box.x - box.w); }
float aboveOrBelow(const Rect& text, const Rect& box) { return std::max(box.y - text.y, text.y + text.h - box.y - box.h); }
float outside(const Rect& text, const Rect& box) { return std::max(beside(text, box), aboveOrBelow(text, box)); }
// Both directions must share more than the slack, so boxes that merely touch along an edge do not
// meet.
bool meet(const Rect& a, const Rect& b) { return a.cut(b).w > kSlack && a.cut(b).h > kSlack; }

std::string quoted(const Writing& text) {
    constexpr size_t kLongest = 60;
    // The limit counts bytes, and a Chinese character takes three. With one digit in front, byte
    // 60 is the last of the 20th character, so the end moves on to 61.
    size_t end = std::min(text.words.size(), kLongest);
    while (end < text.words.size() && (text.words[end] & 0xC0) == 0x80) ++end;     // not inside a character
    return pathOf(text.node) + " \"" + text.words.substr(0, end) + (end < text.words.size() ? "...\"" : "\"");
}

// A text, and the nearest of each kind of thing that holds it.
struct Placed {
    // Borrowed from the list in misplacedTexts(), which has to outlive every Placed and must not
    // grow meanwhile.
    const Writing* text;
    Rect all;
    Node ground, clipper, sheet;
    Rect view = View::screen();                          // what is left open by all that clips it
};

// A sheet ends the climb in place(), and texts on different sheets are never compared with each
// other. Besides what is marked as an overlay, it is something touchable that either fills the
// visible area or is an image without a click of its own.
bool isSheet(const Node& node) {
    if (node.fields()["overlay"] || node.name() == "Com_top_money") return true;
    if (!node.touchable()) return false;
    bool frame = node.kind() == "Image" && !node.hasClick();
    return frame || (node.width() >= View::visible().w && node.height() >= View::visible().h);
}

bool isGround(const Node& node) {
    // An image without a picture draws no box that a text could be seen to leave.
    if (scene::isKind(node, "Image")) return !node.as<Image>().picture().empty();
    return scene::isKind(node, "Button") || scene::isKind(node, "ColorLayer") || scene::isKind(node, "ProgressBar");
}

Placed place(const Writing& text, const Node& window) {
    Placed placed{&text, whole(text.strokes)};
    for (Node up = text.node; up && !placed.sheet; up = up.parent()) {
        if (Inspect::clips(up)) {
            placed.view = placed.view.cut(up.worldBox());
            if (!placed.clipper) placed.clipper = up;
        }
        // The clipping above comes first, so a sheet that clips still narrows the view. A ground
        // counts only below the nearest clipper; one further out holds the clipper, not the text
        // itself.
        if (up == window || isSheet(up)) placed.sheet = up;
        else if (!placed.ground && !placed.clipper && isGround(up)) placed.ground = up;
    }
    return placed;
}

std::string leaves(const Placed& placed, const std::string& what, float points) {
    return quoted(*placed.text) + " leaves " + what + " by " + numberText(std::round(points)) +
           " points: give it room, or w (it shrinks), or wrap=\"yes\"";
}

// Empty when it stays inside.
std::string escape(const Placed& placed) {
    // The first fault found is returned, so a text gets at most one from here, about the innermost
    // thing it leaves.
    if (placed.text->cramped) return quoted(*placed.text) + " does not fit its box even shrunk: give it a larger w or h, or wrap=\"yes\"";
    if (Rect box = placed.ground.worldBox(); meet(placed.all, box)) {
        // A line on the upper or lower edge is a badge or a caption.
        float sideways = beside(placed.all, box), upright = aboveOrBelow(placed.all, box);
        // Sideways counts only while the height fits: a title 120 wide, centred on a button 100
        // wide, leaves it by 10. Too much height counts only for several lines.
        if (sideways > kSlack && upright <= kSlack) return leaves(placed, "its box " + pathOf(placed.ground), sideways);
        if (upright > kSlack && placed.text->lines > 1) return leaves(placed, "its box " + pathOf(placed.ground), upright);
    }
    Rect seen = placed.all;
    if (placed.clipper) {
        bool scrolls = scene::isKind(placed.clipper, "ScrollView");
        // What lies outside a ScrollView's frame can be scrolled into sight, so its inner area is
        // the measure. Any other clipper cuts for good.
        Rect box = (scrolls ? placed.clipper.as<ScrollView>().inner() : placed.clipper).worldBox();
        float over = outside(placed.all, box);
        if (over > kSlack && meet(placed.all, box)) return leaves(placed, pathOf(placed.clipper) + ", which cuts it off,", over);
        // From here on only the visible part matters, and a text that is scrolled out of sight has
        // no fault. The view began as the screen, so the screen test below can only find texts
        // without a clipper.
        seen = placed.all.cut(placed.view);
        if (seen.w <= 0 || seen.h <= 0) return {};
    }
    Rect window = placed.sheet.worldBox();
    if (float over = outside(seen, window); over > kSlack && window.w > 0 && window.h > 0) return leaves(placed, "its window", over);
    if (float over = outside(seen, View::screen()); over > kSlack) return leaves(placed, "the screen", over);
    return {};
}

// The outer boxes rule out most pairs cheaply; the strokes then decide, so a text may stand beside
// a short last line. Under different clippers only the visible parts are compared.
bool overlap(const Placed& a, const Placed& b) {
    if (!meet(a.all, b.all) || a.sheet != b.sheet) return false;
    bool together = a.clipper == b.clipper;        // they scroll into view as they are
    for (const Rect& one : a.text->strokes)
        for (const Rect& other : b.text->strokes)
            if (together ? meet(one, other) : meet(one.cut(a.view), other.cut(b.view))) return true;
    return false;
}

// Finds printf blanks, also with digits, as in "%.1f" or "%5d", and the numbered ones {0} and {1}.
// A percentage such as "50%" passes, since nothing follows its sign.
bool showsBlank(std::string_view words) {
    for (size_t at = words.find('%'); at != std::string_view::npos; at = words.find('%', at + 1)) {
        size_t kind = words.find_first_not_of("0123456789.", at + 1);
        if (kind != std::string_view::npos && std::string_view("sdf%").find(words[kind]) != std::string_view::npos) {
            // In "10%20%" the second sign comes after digits, so these are two percentages; only
            // "%%" side by side is raw.
            if (words[kind] != '%' || kind == at + 1) return true;
        }
    }
    return words.find("{0}") != std::string_view::npos || words.find("{1}") != std::string_view::npos;
}

bool showsMarkup(std::string_view words) {
    // The last sign is a backslash followed by an n, not a real line break.
    for (std::string_view sign : {"<font", "</", "<br", "<a ", "<img", "<u>", "color=", "&lt;", "&gt;", "&amp;", "&nbsp;", "\\n"})
        if (words.find(sign) != std::string_view::npos) return true;
    return false;
}

// A key that is in no table any more is known by its beginning.
bool showsKey(std::string_view words) {
    // Where char is signed, the bytes of Chinese characters are negative; c > 0 keeps them out of
    // isalnum() and lets them end a word.
    auto inKey = [](char c) { return c == '_' || (c > 0 && std::isalnum(c)); };
    // Each underscore is widened to its whole word: "获得txt_gold_1!" yields "txt_gold_1". The
    // search then goes on behind that word, so its second underscore is not looked up again.
    for (size_t at = words.find('_'); at != std::string_view::npos; at = words.find('_', at)) {
        size_t first = at;
        while (first > 0 && inKey(words[first - 1])) --first;
        while (at < words.size() && inKey(words[at])) ++at;
        const std::string word(words.substr(first, at - first));
        if (word.starts_with("txt_") || word.starts_with("btn_") || word.starts_with("e_")) return true;
        if (LangConst[Key(word)] || ActiveLangConst[Key(word)] || GameConfigManager::getErrorById(word)) return true;
    }
    return false;
}

// Any digit in the text passes for a price, whatever it counts.
bool hidesPrice(std::string_view words) {
    return words.find("不足时自动购买") != std::string_view::npos && words.find_first_of("0123456789") == std::string_view::npos;
}

}  // namespace

// Climbs up to and including the node that carries a Panel, skipping nameless ancestors. A
// nameless start appears as its kind, such as "(Text)".
std::string pathOf(Node node) {
    std::string path = node.name().empty() ? "(" + std::string(node.kind()) + ")" : node.name();
    while (!node.part<std::shared_ptr<Panel>>() && (node = node.parent()))
        if (!node.name().empty()) path = node.name() + "/" + path;
    return path;
}

std::vector<std::string> misplacedTexts(Node window) {
    const std::vector<Writing> texts = Inspect::writings(window);
    std::vector<Placed> all;
    std::vector<std::string> faults;
    for (const Writing& text : texts) {
        if (text.moving) continue;
        Placed placed = place(text, window);
        if (std::string fault = escape(placed); !fault.empty()) faults.push_back(fault);
        // Comparing only with earlier texts takes each pair once, and each overlap adds a fault of
        // its own.
        for (const Placed& below : all)
            if (overlap(placed, below))
                faults.push_back(quoted(text) + " lies over " + quoted(*below.text) +
                                 ": give them room or a w, or Layout::arrange() after filling; on purpose: fields().set(\"overlay\", true)");
        all.push_back(placed);
    }
    return faults;
}

// The four checks are independent, so one text can have several faults. Moving texts are read as
// well, unlike in misplacedTexts().
std::vector<std::string> rawTexts(Node root) {
    std::vector<std::string> faults;
    for (const Writing& text : Inspect::writings(root)) {
        if (showsBlank(text.words)) faults.push_back(quoted(text) + " shows a blank: fill it, or hide the text until its value is there");
        if (showsMarkup(text.words)) faults.push_back(quoted(text) + " shows raw markup: use a RichText, or plainText()");
        if (showsKey(text.words)) faults.push_back(quoted(text) + " shows a text's key: look it up, as LangConst(key)");
        if (hidesPrice(text.words))
            faults.push_back(quoted(text) + " hides its price: use autoBuyWords(), and have the shop sell the item");
    }
    return faults;
}
