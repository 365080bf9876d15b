/*
 * Turns markup into a flat list of runs, each with its complete look, so that whoever draws them
 * needs no knowledge of tags. readMarkup() walks through the text once and keeps a stack of open
 * tags with the look inside each; TagReader decides whether a "<" begins a known tag or belongs to
 * the words. Broken markup is no error: unknown tags stay as text, and closing tags without a
 * partner are dropped.
 */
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

// tolower() is undefined for negative values, which bytes of UTF-8 can be as plain chars.
char lower(char c) { return static_cast<char>(std::tolower(static_cast<unsigned char>(c))); }
bool blank(char c) { return c == ' ' || c == '\t' || c == '\r' || c == '\n'; }

// Goes over the text once, so what an entity yields is not read again: "&amp;lt;" becomes "&lt;",
// not "<".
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
    // Of a repeated attribute the first counts. A missing one reads like an empty one.
    std::string get(std::string_view first, std::string_view second = {}) const {
        for (const auto& [key, value] : attributes)
            if (key == first || key == second) return value;
        return {};
    }
};

// Reads the tag with which a text begins.
class TagReader {
public:
    explicit TagReader(std::string_view text) : text_(text) {}

    // Nothing when the "<" is one of the text's own.
    std::optional<Tag> read() {
        constexpr std::array<std::string_view, 5> kNames{"font", "a", "u", "br", "img"};
        Tag tag;
        tag.closing = take('/');
        while (more() && std::isalpha(static_cast<unsigned char>(text_[at_]))) tag.name += lower(text_[at_++]);
        const bool nameEnds = !more() || blank(text_[at_]) || text_[at_] == '/';
        // In "a < b" no name follows the "<", so it stays text, as does a name that is not in the
        // list.
        if (!nameEnds || !std::ranges::count(kNames, tag.name)) return {};
        // Each turn takes at least one character, even at a stray "=", so the loop comes to an
        // end.
        for (skipBlanks(); more(); skipBlanks()) {
            if (take('/')) {
                tag.empty = true;
                continue;
            }
            std::string name = key();
            skipBlanks();
            if (take('=')) tag.attributes.emplace_back(std::move(name), unescape(value()));
        }
        return tag;
    }

    // Valid after read() has returned a tag. The limit is for a text that ends before the ">".
    size_t length() const { return std::min(at_ + 1, text_.size()); }  // of what was read, with its ">"

private:
    std::string key() {
        std::string name;
        while (more() && !blank(text_[at_]) && text_[at_] != '=' && text_[at_] != '/') name += lower(text_[at_++]);
        return name;
    }

    // A bare value may contain slashes, as paths do; a "/" ends it when ">" follows.
    std::string_view value() {
        skipBlanks();
        const size_t start = at_;
        const bool quoted = more() && (text_[start] == '\'' || text_[start] == '"');
        const size_t close = quoted ? text_.find(text_[start], start + 1) : std::string_view::npos;
        // In <font color="red>Hi</font> "x" the next quote stands behind a "<", so the value is
        // read as a bare one and ends at the ">".
        if (close < text_.find('<', start)) {      // else the quote was forgotten
            at_ = close + 1;
            return text_.substr(start + 1, close - start - 1);
        }
        while (more() && !blank(text_[at_]) && !text_.substr(at_).starts_with("/>")) ++at_;
        return text_.substr(start, at_ - start);
    }

    bool more() const { return at_ < text_.size() && text_[at_] != '>'; }
    bool take(char wanted) {
        if (!more() || text_[at_] != wanted) return false;
        ++at_;
        return true;
    }
    void skipBlanks() {
        while (more() && blank(text_[at_])) ++at_;
    }

    std::string_view text_;
    size_t at_ = 1;                                // behind the "<"
};

// Moves the text on when a tag was read; otherwise the "<" is left for the caller to take as
// words.
std::optional<Tag> takeTag(std::string_view& text) {
    TagReader reader(text);
    std::optional<Tag> tag = reader.read();
    if (tag) text.remove_prefix(reader.length());
    return tag;
}

Size pictureArea(const Tag& tag) {
    constexpr double kLongestSide = 4096;
    auto side = [&](const char* name, const char* other) {
        // 5000 becomes 4096, and a negative side becomes 0, which leaves the picture its own size.
        return static_cast<float>(std::clamp(numberOf(tag.get(name, other)), 0.0, kLongestSide));
    };
    return {side("w", "width"), side("h", "height")};
}

// Starts from a copy of the outer look, so what the tag does not set is inherited. A size below 1
// or a face that is not listed changes nothing, and a size of 500 becomes 200.
Run lookInside(const Tag& tag, Run look) {
    constexpr double kLargestFont = 200;
    look.color = Color::parse(tag.get("color"), look.color);
    if (double size = numberOf(tag.get("size")); size >= 1) look.size = static_cast<float>(std::min(size, kLargestFont));
    if (std::string face = tag.get("face"); std::ranges::count(kFaces, face)) look.font = face;
    if (tag.name == "a") look.href = tag.get("href");
    if (tag.name == "u") look.underline = true;
    return look;
}

}  // namespace

std::vector<Run> readMarkup(std::string_view markup, const Run& base) {
    std::vector<Run> runs;
    std::vector<std::pair<std::string, Run>> open;             // tags, each with the looks inside it
    auto look = [&]() -> const Run& { return open.empty() ? base : open.back().second; };
    auto add = [&](Run::Kind kind, std::string text) -> Run& {
        // The run takes over the current look whole; kind and text are then replaced. The returned
        // reference holds until the next run is added.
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
            // The search starts at 1 to get past a "<" that began no tag; otherwise the loop would
            // stand still there.
            size_t end = std::min(markup.find_first_of("<\n", 1), markup.size());
            std::string text = unescape(markup.substr(0, end));
            // Thus "\r\n" leaves a single Break and no stray character.
            std::erase(text, '\r');
            if (!text.empty()) add(Run::Words, std::move(text));
            markup.remove_prefix(end);
        } else if (tag->name == "br") add(Run::Break, {});
        else if (tag->closing) {
            // Closes the innermost open tag of this name with whatever was opened inside it: in
            // <a><u>x</a>y the y is neither link nor underlined.
            auto match = std::find_if(open.rbegin(), open.rend(), [&](const auto& entry) { return entry.first == tag->name; });
            if (match != open.rend()) open.erase(match.base() - 1, open.end());
        } else if (tag->name == "img") {
            add(Run::Picture, tag->get("src")).area = pictureArea(*tag);
        } else if (!tag->empty) {
            // lookInside() takes the outer look by value, so the stack may move its entries while
            // it grows.
            open.emplace_back(tag->name, lookInside(*tag, look()));
        }
    }
    return runs;
}

// Looks at the characters of the source, not at the result, so the "&" of an added entity is not
// escaped again.
std::string escapeMarkup(std::string_view text) {
    std::string result;
    for (char c : text) {
        auto entity = std::find_if(kEntities.begin(), kEntities.end(), [c](const Entity& e) { return e.character == c; });
        if (entity == kEntities.end()) result += c;
        else result += entity->name;
    }
    return result;
}

// Pictures leave nothing behind; breaks become "\n".
std::string plainText(std::string_view markup) {
    std::string result;
    for (const Run& run : readMarkup(markup, {})) {
        if (run.kind == Run::Words) result += run.text;
        if (run.kind == Run::Break) result += '\n';
    }
    return result;
}
