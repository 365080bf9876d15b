/*
 * Makes labels in the fonts that the game names by .fnt files. If the file exists, its text
 * description is parsed once, kept, and used to set one image per character along a line. If not,
 * the text is written in an ordinary font with a colour and size from a table, and single letters
 * that stand for words are spelled out. In both cases the label carries its font and text in its
 * fields.
 */
#include "app/ui/art/number_font.h"

#include <map>

#include "app/util.h"
#include "engine/files.h"
#include "engine/widgets.h"

namespace NumberFont {

namespace {

// With the file ----------------------------------------------------------------------------------------------------

struct Glyph {
    Rect region;
    Vec2 offset;                                   // from the pen, and down from the top of the line
    // How far the pen moves on after this character, which can differ from the width of its
    // picture.
    float advance = 0;
};

struct Font {
    std::string picture;
    float lineHeight = 0;
    std::map<int, Glyph> glyphs;                   // by character
};

// Of a line like: char id=48 x=0 y=0 width=20
std::string attribute(const std::string& line, const std::string& name) {
    // The space before and the equals sign after keep short names apart: a search for x finds "
    // x=" and not "xoffset=".
    size_t at = line.find(" " + name + "=");
    if (at == std::string::npos) return "";
    // Steps over the space, the name and the equals sign to the first character of the value.
    at += name.size() + 2;
    if (line[at] == '"') return line.substr(at + 1, line.find('"', at + 1) - at - 1);
    // For the last value on a line nothing is found, and the huge length that results makes substr
    // stop at the end of the line.
    return line.substr(at, line.find_first_of(" \r", at) - at);
}

Font parse(const std::string& path) {
    Font font;
    // A file that cannot be read yields a font without glyphs and with line height 0, not an
    // error.
    for (const std::string& line : util::split(Files::read(path).value_or(""), "\n")) {
        auto number = [&](const char* name) { return static_cast<float>(numberOf(attribute(line, name))); };
        if (line.starts_with("common ")) font.lineHeight = number("lineHeight");
        // The picture is named relative to the font file: uifont/pet.fnt gives the folder uifont/.
        // A path without a slash gives no folder, since npos + 1 is 0.
        if (line.starts_with("page ")) font.picture = path.substr(0, path.rfind('/') + 1) + attribute(line, "file");
        if (!line.starts_with("char ")) continue;
        Rect region{number("x"), number("y"), number("width"), number("height")};
        font.glyphs[Value(number("id")).i()] = {region, {number("xoffset"), number("yoffset")}, number("xadvance")};
    }
    return font;
}

Node fromFile(const std::string& path, const std::string& text) {
    static std::map<std::string, Font> fonts;
    // try_emplace puts in an empty font only for a new path, so each file is parsed on first use
    // and later changes to it are not seen.
    auto [known, isNew] = fonts.try_emplace(path);
    if (isNew) known->second = parse(path);
    const Font& font = known->second;

    Node label = Node::create();
    float pen = 0;
    for (char letter : text) {
        auto found = font.glyphs.find(letter);
        // A character that the font lacks is left out and takes no room.
        if (found == font.glyphs.end()) continue;
        const Glyph& glyph = found->second;
        Image image = Image::create(font.picture).setRegion(glyph.region);
        // Offsets count down from the top of the line while positions count up from the bottom, so
        // each image hangs by its top left corner: line height 32 and offset 5 put its top at 27.
        label.add(image).setAnchor({0, 1}).setPosition(pen + glyph.offset.x, font.lineHeight - glyph.offset.y);
        pen += glyph.advance;
    }
    // The width is the sum of the advances, and the label is then anchored at its middle.
    return label.setSize({pen, font.lineHeight}).setAnchor({0.5f, 0.5f});
}

// Without it -------------------------------------------------------------------------------------------------------

struct StandIn {
    uint32_t color = 0xFFFFFF;
    float size = 24;
    // Letters that are written as whole words; those not listed are shown as they are.
    std::map<char, std::string_view> words = {};
};

// The same letter can mean different words in different fonts, and case counts: in fumo.fnt f and
// F differ. With baoji.fnt the text b350 becomes 暴击350, and with xiulian.fnt, which spells digits
// too, 5j becomes 五阶.
const std::map<std::string_view, StandIn> kFonts{
    {"uifont/diaoxue.fnt", {0xFF5A48, 26}},
    {"uifont/shanghai.fnt", {0xFFF4D0, 28}},
    {"uifont/pet.fnt", {0x8FD8FF, 22, {{'c', "宠物"}}}},
    {"uifont/baoji.fnt", {0xFFC436, 26, {{'b', "暴击"}}}},
    {"uifont/zhimingyiji.fnt", {0xFF7AD0, 26, {{'z', "致命一击"}}}},
    {"uifont/teshu.fnt", {0xCFE2F0, 24, {{'s', "闪避"}, {'w', "未命中"}, {'M', "免疫"}}}},
    {"uifont/yazhi.fnt", {0xFF9040, 24, {{'y', "压制"}}}},
    {"uifont/fumo.fnt", {0x6FC0FF, 20, {{'f', "伏魔"}, {'q', "切割"}, {'Y', "元神"}, {'s', "灵兽"}, {'F', "反伤"}, {'n', "能量"}}}},
    {"uifont/huifu.fnt", {0x7CFF8A, 34}},
    {"uifont/zengfu.fnt", {0x7CFF8A, 24, {{'z', "成功率："}}}},
    // clang-format off
    {"uifont/shuxing.fnt", {0x9CF58C, 24, {{'R', "风攻击"}, {']', "火攻击"}, {'(', "冰攻击"}, {'j', "雷攻击"},
                                           {'T', "风减伤"}, {'a', "火减伤"}, {')', "冰减伤"}, {'k', "雷减伤"},
                                           {'V', "风增伤"}, {'d', "火增伤"}, {'*', "冰增伤"}, {'o', "雷增伤"},
                                           {'O', "风暴伤"}, {'W', "火暴伤"}, {'!', "冰暴伤"}, {'e', "雷暴伤"},
                                           {'u', "元素防御"}, {'t', "元素穿透"}, {'v', "元素格挡"}, {'q', "元素暴击"},
                                           {'r', "元素抗暴"}, {'<', "元素倍攻"}, {';', "转生攻击"}, {':', "转生防御"}}}},
    {"uifont/yuansuFontLv.fnt", {0x72F08A, 22, {{'f', "风伏魔"}, {'g', "风"}, {'b', "风暴击"}}}},
    {"uifont/yuansuFontHong.fnt", {0xFF7A52, 22, {{'f', "火伏魔"}, {'g', "火"}, {'b', "火暴击"}}}},
    {"uifont/yuansuFontQing.fnt", {0x76F0F0, 22, {{'f', "冰伏魔"}, {'g', "冰"}, {'b', "冰暴击"}, {'c', "宠物"}}}},
    {"uifont/yuansuFontZi.fnt", {0xCC96FF, 22, {{'f', "雷伏魔"}, {'g', "雷"}, {'b', "雷暴击"}, {'l', "六道"}, {'c', "超级伏魔"},
                                                {'F', "元素伏魔"}, {'y', "元素"}, {'Y', "元素暴击"}}}},
    {"uifont/yuansuTeShu.fnt", {0xB8F0D8, 22, {{'m', "元素免疫"}, {'g', "元素格挡"}}}},
    {"uifont/huanxing.fnt", {0xFFE9B0, 28, {{'H', "幻形"}, {'A', "阶"}}}},
    {"uifont/xiulian.fnt", {0xFFE9B0, 38, {{'c', "重"}, {'j', "阶"}, {'0', "十"}, {'1', "一"}, {'2', "二"}, {'3', "三"},
                                           {'4', "四"}, {'5', "五"}, {'6', "六"}, {'7', "七"}, {'8', "八"}, {'9', "九"}}}},
    // clang-format on
    {"uifont/zhuanshiFont.fnt", {0xFFE878, 22, {{'z', "转世"}}}},
};

const StandIn& standInFor(std::string_view font) {
    // Static, because the function returns a reference to it. A font not in the table is written
    // white at size 24, with no letters replaced.
    static const StandIn kUnknown;
    auto found = kFonts.find(font);
    return found == kFonts.end() ? kUnknown : found->second;
}

Node written(std::string_view font, const std::string& text) {
    const StandIn& look = standInFor(font);
    std::string shown;
    for (char letter : text) {
        auto word = look.words.find(letter);
        if (word == look.words.end()) shown += letter;
        else shown += word->second;
    }
    return Text::create(shown, look.size, Color::hex(look.color)).setFont("title", look.size).setOutline({40, 16, 10, 255}, 2);
}

}  // namespace

Node create(std::string_view font, const std::string& text) {
    Node label = Files::exists(font) ? fromFile(std::string(font), text) : written(font, text);
    label.fields().set("font", font);
    label.fields().set("text", text);
    return label;
}

}  // namespace NumberFont
