/*
 * Chooses a drawing, and often a character to go with it, from nothing but the name of an item or
 * a skill. Two text files are read on first use and kept: one maps endings of item names to
 * drawings, the other maps words within skill names. The name is first freed of tiers, levels and
 * brackets, then matched, and the kind that was found decides whether one character, two, a sum or
 * nothing is written on the drawing.
 */
#include "engine/scene/item_drawings.h"

#include <algorithm>
#include <map>
#include <sstream>
#include <vector>

#include "engine/files.h"
#include "engine/scene/glyphs.h"
#include "engine/skin.h"

namespace {

struct Kind {
    std::string surface;
    bool marked = false, framed = false, paired = false;
};

struct Kinds {
    std::map<std::string, Kind, std::less<>> byEnding;
    std::vector<std::string> beginnings;           // that many names share
};

Kinds readKinds() {
    Kinds kinds;
    std::istringstream text(Files::read("res/items.txt").value_or(""));
    for (std::string line; std::getline(text, line);) {
        std::istringstream words(line);
        std::string drawing, how;
        if (!(words >> drawing >> how) || drawing[0] == '#') continue;
        // A drawing that the skin has as a glyph is used as such, otherwise under its own name.
        // Paired kinds are marked, too.
        const Kind kind{Skin::has("glyph." + drawing) ? "glyph." + drawing : drawing, how == "marked" || how == "pair", how == "around",
                        how == "pair"};
        for (std::string word; words >> word;) {
            // After "-" the words are beginnings to skip; the second word of such a line has no
            // effect.
            if (drawing == "-") kinds.beginnings.push_back(word);
            else kinds.byEnding[word] = kind;
        }
    }
    return kinds;
}

constexpr std::string_view kNumerals[] = {"一", "二", "三", "四", "五", "六", "七", "八", "九", "十"};

// "火灵三阶+" is a "火灵".
std::string_view withoutTier(std::string_view name) {
    constexpr std::string_view kTier = "阶";
    if (name.ends_with('+')) name.remove_suffix(1);
    if (!name.ends_with(kTier)) return name;
    name.remove_suffix(kTier.size());
    // Takes off several numerals in turn, as of "十二阶"; each is three bytes long in UTF-8, so the
    // size of the first fits them all.
    while (std::ranges::any_of(kNumerals, [&](std::string_view numeral) { return name.ends_with(numeral); }))
        name.remove_suffix(kNumerals[0].size());
    return name;
}

// Tries the endings of a name from the longest to the shortest, then drops its last part from the
// dot on: "甲·乙" is tried as a whole, later as "乙" and at last as "甲". An unframed kind wins at
// once; a framed one is only remembered, and replaced by a later framed match, in case no unframed
// one comes.
const Kind* kindOf(const Kinds& kinds, std::string_view name) {
    constexpr std::string_view kDot = "·";
    name = withoutTier(name.substr(0, std::min(name.find('('), name.find("（"))));
    // An end such as "12级" is cut off together with its digits.
    if (size_t level = name.find_last_of("0123456789"); level != std::string_view::npos && name.substr(level + 1) == "级")
        name = name.substr(0, name.find_last_not_of("0123456789", level) + 1);
    const Kind* frame = nullptr;
    while (!name.empty()) {
        for (size_t from = 0; from < name.size(); Glyphs::next(name, from)) {
            const auto found = kinds.byEnding.find(name.substr(from));
            if (found == kinds.byEnding.end()) continue;
            if (!found->second.framed) return &found->second;
            frame = &found->second;
        }
        const size_t dot = name.rfind(kDot);
        name = name.substr(0, dot == std::string_view::npos ? 0 : dot);
    }
    return frame;
}

// The "100万" of "100万元宝".
std::string sumOf(std::string_view name) {
    constexpr std::string_view kUnits[] = {"万", "亿"};
    const size_t digits = std::min(name.find_first_not_of("0123456789"), name.size());
    for (std::string_view unit : kUnits)
        if (digits > 0 && name.substr(digits).starts_with(unit)) return std::string(name.substr(0, digits + unit.size()));
    // Without a unit the bare number remains: "50元宝" gives "50", and a name that begins with no
    // digit gives nothing.
    return std::string(name.substr(0, digits));
}

// Of "六级攻击宝石" these are "六攻": there is one for life, too.
std::string characterOf(const Kinds& kinds, std::string_view name) {
    constexpr std::string_view kLevel = "级";
    if (size_t word = name.find_first_not_of("+0123456789"); word != std::string_view::npos) name.remove_prefix(word);
    // Cut off in the order of the file, but not when it is the whole name, so a character is left.
    for (const std::string& beginning : kinds.beginnings)
        if (name.size() > beginning.size() && name.starts_with(beginning)) name.remove_prefix(beginning.size());
    const std::string first = Glyphs::first(name);
    const std::string_view rest = name.substr(first.size());
    const bool isLevel = rest.starts_with(kLevel) && std::ranges::find(kNumerals, first) != std::end(kNumerals);
    return isLevel ? first + Glyphs::first(rest.substr(kLevel.size())) : first;
}

// Of "天枢符文·力" these are "枢力": each star has one for every attribute.
std::string pairOf(const Kinds& kinds, std::string_view name) {
    constexpr std::string_view kDot = "·";
    const size_t dot = name.rfind(kDot);
    return characterOf(kinds, name) + (dot == std::string_view::npos ? "" : Glyphs::first(name.substr(dot + kDot.size())));
}

struct SkillWord { std::string word, surface; };

std::vector<SkillWord> readSkillWords() {
    std::vector<SkillWord> all;
    std::istringstream text(Files::read("res/skills.txt").value_or(""));
    for (std::string line; std::getline(text, line);) {
        std::istringstream words(line);
        std::string drawing;
        if (!(words >> drawing) || drawing[0] == '#') continue;
        // The order of the file decides, since ofSkill() takes the first of these words that
        // occurs anywhere in a name.
        for (std::string word; words >> word;) all.push_back({word, "glyph." + drawing});
    }
    return all;
}

}  // namespace

ItemDrawing ItemDrawing::ofSkill(std::string_view name) {
    static const std::vector<SkillWord> words = readSkillWords();
    const auto found = std::ranges::find_if(words, [name](const SkillWord& one) { return name.find(one.word) != std::string_view::npos; });
    return found == words.end() ? ItemDrawing{"", characterOf({}, name)} : ItemDrawing{found->surface, ""};
}

ItemDrawing ItemDrawing::of(std::string_view name) {
    static const Kinds kinds = readKinds();
    const Kind* kind = kindOf(kinds, name);
    if (!kind) return {"", characterOf(kinds, name)};
    // Before the marked ones, as a paired kind is marked as well and would lose its second
    // character.
    if (kind->paired) return {kind->surface, pairOf(kinds, name)};
    if (kind->marked || kind->framed) return {kind->surface, characterOf(kinds, name), kind->framed};
    return {kind->surface, kind->surface.starts_with("icon.") ? sumOf(name) : ""};
}
