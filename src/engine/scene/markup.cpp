#include "engine/scene/markup.h"

#include <algorithm>
#include <array>
#include <cctype>
#include <optional>

#include "core/value.h"
#include "engine/rich_text.h"

namespace {

struct Entity { std::string_view name; char character; };
constexpr std::array kEntities{Entity{"&lt;", '<'}, Entity{"&gt;", '>'}, Entity{"&amp;", '&'}, Entity{"&quot;", '"'}, Entity{"&apos;", '\''}};
constexpr std::array<std::string_view, 2> kFaces{"simhei.ttf", "title"};       // markup may come from outside, and a face is a path

char lower(char c) { return static_cast<char>(std::tolower(static_cast<unsigned char>(c))); }
bool blank(char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; }

std::string unescape(std::string_view text) {
    std::string result;
    while (!text.empty()) {
        auto entity = std::find_if(kEntities.begin(), kEntities.end(), [&](const Entity& e) { return text.starts_with(e.name); });
        result += entity == kEntities.end() ? text.front() : entity->character;
        text.remove_prefix(entity == kEntities.end() ? 1 : entity->name.size());
    }
    return result;
}

struct Tag {
    std::string name;                              // in small letters
    bool closing = false, empty = false;           // </a>, <br/>
    std::vector<std::pair<std::string, std::string>> attributes;
    std::string get(std::string_view first, std::string_view second = {}) const {
        for (const auto& [key, value] : attributes)
            if (key == first || key == second) return value;
        return {};
    }
};

// The tag at the start of the text, which it takes away; nothing when the "<" is one of the text's own.
std::optional<Tag> takeTag(std::string_view& text) {
    Tag tag;
    size_t at = 1;
    auto more = [&] { return at < text.size() && text[at] != '>'; };
    auto skipBlanks = [&] {
        while (more() && blank(text[at])) ++at;
    };
    if (more() && text[at] == '/') {
        tag.closing = true;
        ++at;
    }
    while (more() && std::isalpha(static_cast<unsigned char>(text[at]))) tag.name += lower(text[at++]);
    constexpr std::array<std::string_view, 5> kNames{"font", "a", "u", "br", "img"};
    if (std::find(kNames.begin(), kNames.end(), tag.name) == kNames.end() || (more() && !blank(text[at]) && text[at] != '/')) return {};
    while (skipBlanks(), more()) {
        if (text[at] == '/') {
            tag.empty = true;
            ++at;
            continue;
        }
        std::string key, value;
        while (more() && !blank(text[at]) && text[at] != '=' && text[at] != '/') key += lower(text[at++]);
        skipBlanks();
        if (!more() || text[at] != '=') {
            if (key.empty()) ++at;
            continue;
        }
        ++at;
        skipBlanks();
        bool quoted = more() && (text[at] == '\'' || text[at] == '"');
        size_t close = quoted ? text.find(text[at], at + 1) : std::string_view::npos;
        if (close < text.find('<', at)) {          // else the quote was forgotten
            value = text.substr(at + 1, close - at - 1);
            at = close + 1;
        } else
            while (more() && !blank(text[at]) && !(text[at] == '/' && at + 1 < text.size() && text[at + 1] == '>')) value += text[at++];
        tag.attributes.emplace_back(key, unescape(value));
    }
    text.remove_prefix(std::min(at + 1, text.size()));
    return tag;
}

}  // namespace

std::vector<Run> readMarkup(std::string_view markup, const Run& base) {
    std::vector<Run> runs;
    std::vector<std::pair<std::string, Run>> open;             // tags, each with the looks inside it
    auto look = [&]() -> const Run& { return open.empty() ? base : open.back().second; };
    auto add = [&](Run::Kind kind, std::string text) -> Run& {
        runs.push_back(look());
        runs.back().kind = kind;
        runs.back().text = std::move(text);
        return runs.back();
    };
    while (!markup.empty()) {
        if (markup.front() == '\n') {
            markup.remove_prefix(1);
            add(Run::Break, {});
            continue;
        }
        std::optional<Tag> tag = markup.front() == '<' ? takeTag(markup) : std::nullopt;
        if (!tag) {
            size_t end = std::min(markup.find_first_of("<\n", 1), markup.size());
            std::string text = unescape(markup.substr(0, end));
            std::erase(text, '\r');
            if (!text.empty()) add(Run::Words, std::move(text));
            markup.remove_prefix(end);
        } else if (tag->name == "br") add(Run::Break, {});
        else if (tag->closing) {
            auto match = std::find_if(open.rbegin(), open.rend(), [&](const auto& entry) { return entry.first == tag->name; });
            if (match != open.rend()) open.erase(match.base() - 1, open.end());
        } else if (tag->name == "img") {
            auto number = [&](const char* name, const char* other) {
                return static_cast<float>(std::clamp(numberOf(tag->get(name, other)), 0.0, 4096.0));
            };
            add(Run::Picture, tag->get("src")).area = {number("w", "width"), number("h", "height")};
        } else if (!tag->empty) {
            Run inside = look();
            inside.color = Color::parse(tag->get("color"), inside.color);
            if (double size = numberOf(tag->get("size")); size >= 1) inside.size = static_cast<float>(std::min(size, 200.0));
            if (std::string face = tag->get("face"); std::ranges::count(kFaces, face)) inside.font = face;
            if (tag->name == "a") inside.href = tag->get("href");
            if (tag->name == "u") inside.underline = true;
            open.emplace_back(tag->name, std::move(inside));
        }
    }
    return runs;
}

std::string escapeMarkup(std::string_view text) {
    std::string result;
    for (char c : text) {
        auto entity = std::find_if(kEntities.begin(), kEntities.end(), [c](const Entity& e) { return e.character == c; });
        if (entity == kEntities.end()) result += c;
        else result += entity->name;
    }
    return result;
}

std::string plainText(std::string_view markup) {
    std::string result;
    for (const Run& run : readMarkup(markup, {})) result += run.kind == Run::Words ? run.text : run.kind == Run::Break ? "\n" : "";
    return result;
}
