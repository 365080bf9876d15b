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
    bool marked = false;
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
        const Kind kind{Skin::has("glyph." + drawing) ? "glyph." + drawing : drawing, how == "marked"};
        for (std::string word; words >> word;) {
            if (drawing == "-") kinds.beginnings.push_back(word);
            else kinds.byEnding[word] = kind;
        }
    }
    return kinds;
}

const Kind* kindOf(const Kinds& kinds, std::string_view name) {
    constexpr std::string_view kDot = "·";
    name = name.substr(0, std::min(name.find('('), name.find("（")));
    if (size_t level = name.find_last_of("0123456789"); level != std::string_view::npos && name.substr(level + 1) == "级")
        name = name.substr(0, name.find_last_not_of("0123456789", level) + 1);
    while (!name.empty()) {
        for (size_t from = 0; from < name.size(); Glyphs::next(name, from))
            if (auto found = kinds.byEnding.find(name.substr(from)); found != kinds.byEnding.end()) return &found->second;
        const size_t dot = name.rfind(kDot);
        name = name.substr(0, dot == std::string_view::npos ? 0 : dot);
    }
    return nullptr;
}

std::string characterOf(const Kinds& kinds, std::string_view name) {
    if (size_t word = name.find_first_not_of("+0123456789"); word != std::string_view::npos) name.remove_prefix(word);
    for (const std::string& beginning : kinds.beginnings)
        if (name.size() > beginning.size() && name.starts_with(beginning)) name.remove_prefix(beginning.size());
    size_t end = 0;
    if (!name.empty()) Glyphs::next(name, end);
    return std::string(name.substr(0, end));
}

struct SkillWord { std::string word, surface; };

std::vector<SkillWord> readSkillWords() {
    std::vector<SkillWord> all;
    std::istringstream text(Files::read("res/skills.txt").value_or(""));
    for (std::string line; std::getline(text, line);) {
        std::istringstream words(line);
        std::string drawing;
        if (!(words >> drawing) || drawing[0] == '#') continue;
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
    return {kind->surface, kind->marked ? characterOf(kinds, name) : ""};
}
