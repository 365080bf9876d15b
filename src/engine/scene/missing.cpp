// Stand-ins for pictures that are not there. Much of a window's art carries words ("btn_jihuo.png" says 激活), so a
// stand-in shows them too: "res/captions.txt" tells what whole names and the words they are made of say.
#include <algorithm>
#include <cctype>
#include <cmath>
#include <set>
#include <utility>

#include "core/by_name.h"
#include "engine/scene/canvas.h"
#include "engine/scene/emblems.h"
#include "engine/scene/glyphs.h"
#include "engine/scene/item_drawings.h"
#include "engine/skin.h"

namespace {

struct StandIn {
    std::string surface;                           // empty: words alone
    std::string words;
    Size size;                                     // what it takes when nobody said
    Color color;                                   // of the words
    float fill = 0.5f, largest = 60;               // the words' share of the height, and the largest font
    std::optional<Emblem> emblem = {};             // in place of surface and words
    std::string drawing = {};                      // a surface in place of the words, which become a mark at its corner
    bool framed = false;                           // the words stay in the middle, within the drawing
};

struct State {
    ByName<StandIn> known;
    std::function<Skin::Meaning(std::string_view)> explain;
} state;

// What is written on the picture of this name (without folder and ending), as far as it is known.
std::string captionOf(std::string_view name) {
    // Read at the first call and kept from then on.
    static const NamedLines all = readNamedLines("res/captions.txt");
    // An entry for the whole name goes before its words, so a caption can differ from what the
    // parts would add up to.
    if (auto whole = all.find(name); whole != all.end()) return whole->second;
    // Digits and underscores separate words, and words without an entry add nothing: "btn_jihuo2"
    // is looked up as "btn" and "jihuo".
    std::string result;
    for (size_t at = 0; at < name.size();) {
        if (!std::isalpha(static_cast<unsigned char>(name[at]))) {
            ++at;
            continue;
        }
        size_t end = at;
        while (end < name.size() && std::isalpha(static_cast<unsigned char>(name[end]))) ++end;
        if (auto word = all.find(name.substr(at, end - at)); word != all.end()) result += word->second;
        at = end;
    }
    return result;
}

struct Name {
    std::string folder, base, ending;
    bool has(std::string_view part) const { return base.find(part) != std::string::npos; }
    bool starts(std::string_view part) const { return base.starts_with(part); }
    bool under(std::string_view part) const { return folder.find(part) != std::string::npos; }
};

// "res/ui/Btn_A.png" becomes "res/ui/", "btn_a" and ".png". The base alone is put in small
// letters; folder and ending are compared as they were written.
Name split(std::string_view picture) {
    Name name;
    size_t slash = picture.rfind('/');
    size_t dot = picture.rfind('.');
    if (slash != std::string_view::npos) name.folder = picture.substr(0, slash + 1);
    size_t start = name.folder.size();
    // A dot in a folder's name begins no ending: "a.b/c" has the base "c" and an empty ending.
    if (dot == std::string_view::npos || dot < start) dot = picture.size();
    name.base = picture.substr(start, dot - start);
    name.ending = picture.substr(dot);
    for (char& c : name.base) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
    return name;
}

bool isItem(const Name& name) {                    // "U3100002", "B201"
    // The base is in small letters by now, so "U3100002" passes. The digit keeps out words such as
    // "buff".
    return name.base.size() > 1 && (name.base[0] == 'u' || name.base[0] == 'b') && std::isdigit(static_cast<unsigned char>(name.base[1]));
}

bool isIcon(const Name& name) {
    constexpr std::string_view kFolders[] = {"picicon/", "skill/", "buff/", "monhead/", "hero/"};
    return isItem(name) || std::ranges::any_of(kFolders, [&](std::string_view folder) { return name.under(folder); });
}

std::string cellOf(int quality) {
    constexpr int kHighest = 7;
    // Skins have cells from 0 to 7: a quality of 9 takes "item.7", a negative one "item.0".
    return "item." + std::to_string(std::clamp(quality, 0, kHighest));
}

const char* arrowFor(const Name& name) {
    if (name.has("up")) return "icon.up";
    if (name.has("down")) return "icon.down";
    // Names that tell no direction point to the right.
    return name.has("left") || name.has("huishou") ? "icon.left" : "icon.right";
}

// The first match decides. The grounds of bars do not come here, as furnitureFor() sorts them out
// before.
const char* barFillFor(const Name& name) {
    if (name.has("hp") || name.has("xue")) return "bar.red";
    if (name.has("mp") || name.has("neili")) return "bar.blue";
    return name.has("exp") ? "bar.green" : "bar.fill";
}

StandIn symbolFor(const Name& name) {
    // Searched from the top, so a longer part has to stand before a shorter one that it contains:
    // "vcoin_bind" before "vcoin", "star_empty" before "star", "voice_bg" before "voice_".
    struct Symbol { const char *part, *surface; float size; };
    // clang-format off
    static constexpr Symbol kSymbols[] = {
        {"vcoin_bind", "icon.ingot.bound", 28}, {"vcoin", "icon.ingot", 28}, {"gmoney", "icon.coin", 28}, {"money", "icon.ingot", 28},
        {"zuanshi", "icon.gem", 28}, {"star_empty", "icon.star.empty", 26}, {"star", "icon.star", 26}, {"rednode", "icon.reddot", 22},
        {"loading_circle", "icon.loading", 64}, {"img_loading", "icon.ring", 64}, {"wenhao", "icon.question", 48}, {"_suo", "icon.lock", 36},
        {"destination", "mark.flag", 32}, {"chat_cur", "tab.selected", 22}, {"chat_no", "hud", 22},
        {"voice_bg", "button", 32}, {"voice_", "glyph.horn", 20}, {"_add", "icon.add", 36}, {"_cd", "icon.disc", 64},
        {"ring", "icon.ring", 64}, {"click_", "icon.ring", 56}};
    // clang-format on
    for (const Symbol& symbol : kSymbols)
        if (name.has(symbol.part)) return {symbol.surface, "", {symbol.size, symbol.size}, {}};
    if (name.starts("shaizi") && name.base.size() <= 8 && name.base.back() >= '1' && name.base.back() <= '6')  // "shaizi3", "shaizi_3"
        return {std::string("icon.dice.") + name.base.back(), "", {110, 110}, {}};
    if (name.has("arrow") || name.has("jiantou") || name.has("zhankai") || name.has("huishou")) return {arrowFor(name), "", {36, 36}, {}};
    // An empty surface tells furnitureFor() to go on with its other rules.
    return {};
}

// The colour with which its name begins, else that of its quality.
Color colorOf(std::string_view itemName, int quality) {
    // In the order of the qualities.
    constexpr std::string_view kColors[] = {"白色", "绿色", "蓝色", "紫色", "黄色", "橙色", "红色", "粉色"};
    const auto named = std::ranges::find_if(kColors, [&](std::string_view color) { return itemName.starts_with(color); });
    // The place in the list serves as the quality: a name that begins with "蓝色" gets the colour of
    // quality 2, whatever its own quality is.
    return Skin::quality(named == std::end(kColors) ? quality : static_cast<int>(named - kColors));
}

// The cell follows the quality, the colour follows the name: an item named "红色…" of quality 1 has
// the cell "item.1" and the colour of quality 6.
StandIn itemFor(std::string_view itemName, int quality) {
    const ItemDrawing drawn = ItemDrawing::of(itemName);
    StandIn item{.surface = cellOf(quality), .words = drawn.character, .size = {80, 80}, .color = colorOf(itemName, quality)};
    item.drawing = drawn.surface;
    item.framed = drawn.framed;
    return item;
}

// For a place of equipment: without a cell, and white, for its node to colour.
StandIn bareDrawingFor(std::string_view placeName) {
    const ItemDrawing drawn = ItemDrawing::of(placeName);
    // Without a drawing, or with one that is a frame for its character, the character stands
    // alone. Otherwise the drawing becomes the surface, so that drawItem() does not shrink it and
    // add a mark.
    if (drawn.surface.empty() || drawn.framed) return {"", drawn.character, {48, 48}, Skin::textTitle, 0.74f};
    return {drawn.surface, "", {48, 48}, Skin::textTitle};
}

// A face of the caption's mood.
StandIn emoticonFor(const std::string& caption) {
    // The caption is searched for in the mood's characters, not the other way round: "哭" is found
    // in "泪哭" and gives "cry".
    struct Mood { std::string_view captions, face; };
    static constexpr Mood kMoods[] = {
        {"皮牙偷憨", "laugh"},     {"色羞爱", "shy"},          {"撇尬难汗衰吐饿", "sad"}, {"泪哭", "cry"},
        {"怒狂骂磨敲奋", "angry"}, {"呆惊恐问晕骷", "amazed"}, {"闭睡困白冷嘘", "tired"}, {"得酷傲兵", "cool"}};
    // Stays when no mood knows the caption. An empty caption is kept from the search because it
    // would be found in each of the strings and end as the last face, "cool".
    std::string_view face = "smile";
    for (const Mood& mood : kMoods)
        if (!caption.empty() && mood.captions.find(caption) != std::string_view::npos) face = mood.face;
    return {.surface = "", .words = caption, .size = {40, 40}, .color = Color::hex(0xffc400), .drawing = "glyph.face_" + std::string(face)};
}

// The parts of a window, known by the words of their file names.
StandIn furnitureFor(const Name& name, const std::string& words) {
    // The first rule that fits decides, so the order matters from here to the end. A close button
    // would also pass as a common button, which would show a caption instead of the cross surface.
    if (name.starts("btn") && name.has("close")) return {"close", "", {44, 44}, {}};
    if (name.starts("btn") || name.has("btn_")) return {"button", words, {136, 48}, Skin::textTitle, 0.46f, 22};
    if (name.starts("tab") || name.has("tab_") || name.has("_tab")) {
        bool selected = name.has("xuanzhong") || name.base.ends_with("1") || name.has("_p_");
        return {selected ? "tab.selected" : "tab", words, {136, 46}, selected ? Skin::textTitle : Skin::text, 0.46f, 22};
    }
    // Comes after buttons and tabs, so "btn_add" remains a button although "_add" is a symbol.
    if (StandIn symbol = symbolFor(name); !symbol.surface.empty()) return symbol;
    if (name.has("biaoqing")) return emoticonFor(words);
    bool painting = name.under("bg/") || name.under("_bg") || name.under("uiimage/");
    if (name.ending == ".jpg" || (painting && !name.has("title"))) return {"backdrop", "", {480, 300}, {}};  // calm: others write on it
    // The ground of a bar has to be tested before its filling, since "bar_bg" contains "bar" too.
    if (name.has("bar_di") || name.has("bar_bg") || name.has("barbg")) return {"bar", "", {240, 18}, {}};
    if (name.has("bar") || name.has("jindu")) return {barFillFor(name), "", {240, 18}, {}};
    if (name.has("head") || name.has("touxiang")) return {"icon.disc", Glyphs::first(words), {80, 80}, Skin::textTitle, 0.5f};
    if (name.has("fenge") || name.has("line")) return {"divider", "", {300, 6}, {}};
    // The size is left at 0; find() measures the words and fills it in.
    if (!words.empty()) return {"", words, {}, Skin::textGold, 0.8f};
    if (name.has("title") || name.has("biaoti")) return {"ornament", "", {180, 24}, {}};
    // The last resort for a name that tells nothing.
    return {"row", "", {64, 64}, {}};
}

Size sizeOfSurface(std::string_view surface) {
    if (surface.starts_with("icon.")) return {32, 32};
    return surface.starts_with("item") ? Size{80, 80} : Size{160, 48};
}

// In a cell, or on an orb with its name.
StandIn skillFor(const Skin::Meaning& skill, bool round) {
    const ItemDrawing drawn = ItemDrawing::ofSkill(skill.text);
    const int quality = std::max(0, skill.quality);
    const Color color = Skin::quality(quality);
    // Surface, words and drawing stay empty, so drawMissing() draws the emblem and nothing over
    // it.
    if (round) return {.size = {72, 72}, .emblem = Emblem{color, drawn.surface + drawn.character, skill.text}};
    return {.surface = cellOf(quality), .words = drawn.character, .size = {80, 80}, .color = color, .fill = 0.56f, .drawing = drawn.surface};
}

// What the code asks to be drawn by a name that is no file's: "words:活动", "drawing:武器", "item:4银两", "round:" and a skill.
std::optional<StandIn> orderedBy(std::string_view picture) {
    // Nothing is returned for a name without a colon or with an unknown order, and standInFor()
    // then treats it like other names.
    const size_t colon = picture.find(':');
    if (colon == std::string_view::npos) return std::nullopt;
    const std::string_view order = picture.substr(0, colon);
    const std::string_view what = picture.substr(colon + 1);
    // No size is given, so find() takes it from the words.
    if (order == "words") return StandIn{.surface = "", .words = std::string(what), .size = {}, .color = Skin::textTitle};
    if (order == "drawing") return bareDrawingFor(what);
    if (order == "round" && state.explain) return skillFor(state.explain(what), true);
    if (order != "item" || what.empty()) return std::nullopt;
    // "item:4银两" is the item "银两" of quality 4. The check above makes sure that there is a first
    // character to read.
    StandIn item = itemFor(what.substr(1), what[0] - '0');
    // An ordered item is drawn without its cell.
    item.surface.clear();
    return item;
}

// Goes from the most definite source to the vaguest: an order, a surface of the skin, an emblem,
// the meaning given by explain, and at last the words in the file name.
StandIn standInFor(std::string_view picture) {
    if (auto ordered = orderedBy(picture)) return *ordered;
    if (Skin::has(picture)) return {std::string(picture), "", sizeOfSurface(picture), {}};

    Name name = split(picture);
    if (name.base == "null") return {};
    Skin::Meaning meaning = state.explain ? state.explain(picture) : Skin::Meaning();
    const bool isTitle = name.under("montitle/");  // in words, though an icon may have the same name
    std::optional<Emblem> emblem;
    if (!isTitle) emblem = Emblems::find(picture.starts_with(Emblems::kPrefix) ? picture : name.base, meaning.text);
    if (!emblem && meaning.emblem) emblem = Emblems::ofName(meaning.text);
    if (emblem) return {.surface = "", .words = "", .size = {72, 72}, .color = {}, .emblem = emblem};
    if (isItem(name) && !meaning.text.empty()) return itemFor(meaning.text, std::max(0, meaning.quality));
    if (name.under("skill/") && !meaning.text.empty()) return skillFor(meaning, false);
    // The captions are asked when the meaning has no text of its own.
    const std::string words = meaning.text.empty() ? captionOf(name.base) : meaning.text;
    // A quality of 0 or more makes an icon even of a name whose number or folder does not tell so.
    // Items and skills without a known text end here too, with a cell and what the caption gives.
    if (isIcon(name) || meaning.quality >= 0) {
        const int quality = std::max(0, meaning.quality);
        return {cellOf(quality), Glyphs::first(words), {80, 80}, Skin::quality(quality), 0.56f};
    }
    return furnitureFor(name, words);
}

const StandIn& find(std::string_view picture) {
    auto known = state.known.find(picture);
    if (known == state.known.end()) {
        StandIn made = standInFor(picture);
        // Words alone take the room they need at font size 26: a width of 51.2 gives 52 + 6 = 58,
        // by a height of 36.
        if (made.surface.empty() && !made.words.empty() && made.size.w == 0) {
            Glyphs::Style style{.font = "title", .size = 26};
            made.size = {std::ceil(Glyphs::width(made.words, style)) + 6, 36};
        }
        known = state.known.emplace(picture, std::move(made)).first;
    }
    return known->second;
}

// In a pale tone of the quality's colour. The cell's other corners are taken by the lock, the tier and the count.
void drawItem(Canvas& canvas, const StandIn& standIn, const Transform& at, Size size, Color tint) {
    constexpr float kLeastMarked = 40;
    const float cell = std::min(size.w, size.h);
    const bool marked = !standIn.words.empty() && cell >= kLeastMarked;
    // In a cell of 80 a marked drawing is 56 wide and sits 3.2 to the left of and below the
    // middle, to clear the upper right corner for the mark. Without a mark it is 62 wide and
    // centred.
    const float side = std::round(cell * (marked ? 0.7f : 0.78f));
    const float shift = marked ? cell * 0.04f : 0;
    const Transform corner = Transform{1, 0, 0, 1, (size.w - side) / 2 - shift, (size.h - side) / 2 - shift}.then(at);
    Skin::draw(canvas, standIn.drawing, corner, {side, side},
               standIn.drawing.starts_with("glyph.") ? tinted(paler(standIn.color), tint) : tint);
    if (!marked) return;

    constexpr float kWidestMark = 0.66f;           // of the cell: a sum must leave room for the lock
    Glyphs::Style style{.font = "", .size = std::floor(cell * 0.26f), .outline = 2, .outlineColor = {10, 12, 18, 235}};
    // Shrinks a wide mark and leaves a narrow one as it is. In a cell of 80 the font is 20 and the
    // limit 52.8, so a mark 66 wide goes down to 16.
    style.size = std::floor(style.size * std::min(1.f, cell * kWidestMark / Glyphs::width(standIn.words, style)));
    // The right end of the mark, at the middle of its height. Longer words grow to the left from
    // here and stay inside the cell.
    const Vec2 end{size.w / 2 + cell * 0.41f, size.h / 2 + cell * 0.28f};
    Glyphs::draw(canvas, at, {end.x - Glyphs::width(standIn.words, style), end.y - Glyphs::lineHeight(style) / 2}, standIn.words, style,
                 tinted(Skin::textTitle, tint));
}

// Words in the middle of an area, as large as fits; one below the other where it is much taller than wide.
void drawWords(Canvas& canvas, const StandIn& standIn, const Transform& at, Size size, Color tint) {
    std::vector<std::string> lines{standIn.words};
    size_t count = 0;
    // An area of 40 by 100 is written downwards, as 100 is more than 68. Each character then
    // becomes a line of its own; a count of 0 stands for the usual single line.
    if (size.h > size.w * 1.7f) {
        lines.clear();
        for (size_t from = 0, to = 0; from < standIn.words.size(); from = to) {
            Glyphs::next(standIn.words, to);
            lines.push_back(standIn.words.substr(from, to - from));
        }
        count = lines.size();
    }
    Glyphs::Style style{.font = "title", .size = 20, .outline = 1, .outlineColor = {10, 12, 18, 200}};
    // The width per point of font size, measured at 20, so that one division gives the size that
    // fits. It starts at 1 to keep the divisor from being 0.
    float widest = 1;
    for (const std::string& line : lines) widest = std::max(widest, Glyphs::width(line, style) / style.size);
    float high = count ? size.h * 0.86f / static_cast<float>(count) / 1.15f : size.h * standIn.fill;
    style.size = std::floor(std::min({high, size.w * 0.86f / widest, standIn.largest}));
    // Smaller words could not be read, so nothing is drawn.
    if (style.size < 5) return;
    float step = style.size * 1.15f;
    float height = Glyphs::lineHeight(style);
    // The first line is the highest and the block is centred: three lines with a step of 20 lie 20
    // above, at and 20 below the middle.
    float y = size.h / 2 + step * static_cast<float>(lines.size() - 1) / 2 - height / 2;
    const Color color = tinted(standIn.color, tint);
    for (const std::string& line : lines) {
        Glyphs::draw(canvas, at, {(size.w - Glyphs::width(line, style)) / 2, y}, line, style, color);
        y -= step;
    }
}

void drawFramed(Canvas& canvas, const StandIn& standIn, const Transform& at, Size size, Color tint) {
    const float side = std::round(std::min(size.w, size.h) * 0.8f);
    const Transform corner = Transform{1, 0, 0, 1, (size.w - side) / 2, (size.h - side) / 2}.then(at);
    Skin::draw(canvas, standIn.drawing, corner, {side, side}, tinted(paler(standIn.color), tint));
    // The words are fitted to the square of the drawing, not to the whole cell: in a cell of 80
    // that is 64, set in by 8.
    drawWords(canvas, {.surface = "", .words = standIn.words, .size = {}, .color = Skin::textTitle}, corner, {side, side}, tint);
}

}  // namespace

namespace Skin {

static std::function<void(std::string_view, Size)> listener;
void onMissing(std::function<void(std::string_view, Size)> tell) { listener = std::move(tell); }

void tellMissing(std::string_view file, Size size) {
    static std::set<std::string, std::less<>> told;
    // Each file is reported once, however often it is drawn. Without a listener the name is not
    // recorded, so it can still be reported after one has been set.
    if (listener && told.emplace(file).second) listener(file, size);
}

// Other names are surfaces of the skin, or orders to draw something.
static bool isFile(std::string_view picture) {
    return picture.find(':') == std::string_view::npos && (picture.ends_with(".png") || picture.ends_with(".jpg"));
}

void drawMissing(Canvas& canvas, std::string_view picture, const Transform& at, Size size, Color tint) {
    // "null.png" is left blank on purpose and is no missing file.
    if (isFile(picture) && picture != "null.png") tellMissing(picture, size);
    const StandIn& standIn = find(picture);
    // The order is that of the layers: emblem, surface, and on top one of framed drawing, drawing
    // with mark, or words.
    if (standIn.emblem) Emblems::draw(canvas, *standIn.emblem, at, size, tint);
    const bool unlit = canvas.state().gray && standIn.surface == "icon.star";      // a grey star would pass for a silver one
    if (!standIn.surface.empty()) draw(canvas, unlit ? std::string_view("icon.star.empty") : standIn.surface, at, size, tint);
    if (standIn.framed) drawFramed(canvas, standIn, at, size, tint);
    else if (!standIn.drawing.empty()) drawItem(canvas, standIn, at, size, tint);
    else if (!standIn.words.empty()) drawWords(canvas, standIn, at, size, tint);
}

void drawMissingTitle(Canvas& canvas, std::string_view picture, const Transform& at, Size size, Color tint) {
    const std::string& words = find(picture).words;
    // A picture without a caption is drawn like other missing ones. Otherwise the words stand
    // alone, without the surface, and may use the full height up to a font of 28.
    if (words.empty()) drawMissing(canvas, picture, at, size, tint);
    else drawWords(canvas, {.surface = "", .words = words, .size = {}, .color = textTitle, .fill = 1, .largest = 28}, at, size, tint);
}

// An empty name has no size and makes no entry in the store.
Size missingSize(std::string_view picture) { return picture.empty() ? Size() : find(picture).size; }

void explainPictures(std::function<Meaning(std::string_view)> explain) {
    state.explain = std::move(explain);
    state.known.clear();
}

}  // namespace Skin
