#include "app/util.h"

#include <charconv>
#include <cstdio>

#include "core/json.h"
#include "engine/codes.h"

namespace util {

// The rest after the last separator is always added, so ";a;" gives "", "a", "" and an empty text
// gives one empty piece. An empty separator gives the whole text as one piece.
std::vector<std::string> split(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces;
    size_t at = 0;
    if (!separator.empty())
        for (size_t end; (end = text.find(separator, at)) != std::string_view::npos; at = end + separator.size())
            pieces.emplace_back(text.substr(at, end - at));
    pieces.emplace_back(text.substr(at));
    return pieces;
}

void replaceAll(std::string& text, std::string_view what, std::string_view with) {
    if (what.empty()) return;
    // The search goes on behind the inserted text, so replacing "a" with "aa" ends.
    for (size_t at = text.find(what); at != std::string::npos; at = text.find(what, at + with.size())) text.replace(at, what.size(), with);
}

void addPart(std::string& text, std::string_view separator, std::string_view part) {
    if (!text.empty()) text += separator;
    text += part;
}

Value splitList(const Value& text, std::string_view separator) {
    Value pieces = Value::list();
    // rest only views the text, so whole has to live as long as the loop does.
    const Value whole = text.isText() ? text : Value(text.str());
    std::string_view rest = whole.view();
    if (rest.empty()) return pieces;
    for (size_t end; !separator.empty() && (end = rest.find(separator)) != std::string_view::npos; rest.remove_prefix(end + separator.size()))
        pieces.push(rest.substr(0, end));
    pieces.push(rest);
    return pieces;
}

std::string encode(const Value& value) { return toJson(value); }
Value decode(std::string_view json) { return parseJson(json); }
std::string urlEncode(std::string_view text) { return percentEncode(text); }

std::string getColorHex(uint32_t rgb) {
    char text[9];
    std::snprintf(text, sizeof text, "%06X", rgb & 0xFFFFFF);
    return text;
}

Value reverseTable(const Value& list) {
    Value reversed = Value::list();
    // Value lists count from 1, so this runs from size down to 1.
    for (int i = static_cast<int>(list.size()); i >= 1; --i) reversed.push(list[i]);
    return reversed;
}

// The number of a "\u" escape at this place, or -1.
static int escapeAt(std::string_view text, size_t at) {
    if (at + 6 > text.size() || text[at] != '\\' || text[at + 1] != 'u') return -1;
    int code = 0;
    auto [end, error] = std::from_chars(text.data() + at + 2, text.data() + at + 6, code, 16);
    // All four characters must be hex digits: "12G4" stops early and fails the end check.
    // from_chars also takes a minus sign, hence the test for code >= 0.
    return error == std::errc() && end == text.data() + at + 6 && code >= 0 ? code : -1;
}

// The lead byte tells the length and each later byte carries six bits: 0x4ED9 becomes E4 BB 99.
static void appendUtf8(std::string& text, uint32_t code) {
    auto put = [&text](uint32_t byte) { text += static_cast<char>(byte); };
    if (code < 0x80) return put(code);
    if (code < 0x800) {
        put(0xC0 | code >> 6);
    } else if (code < 0x10000) {
        put(0xE0 | code >> 12);
        put(0x80 | (code >> 6 & 0x3F));
    } else {
        put(0xF0 | code >> 18);
        put(0x80 | (code >> 12 & 0x3F));
        put(0x80 | (code >> 6 & 0x3F));
    }
    put(0x80 | (code & 0x3F));
}

std::string unicode_to_utf8(std::string_view text) {
    std::string result;
    for (size_t at = 0; at < text.size();) {
        int code = escapeAt(text, at);
        if (code < 0) {
            result += text[at++];
            continue;
        }
        at += 6;
        int low = code >= 0xD800 && code < 0xDC00 ? escapeAt(text, at) : -1;   // the second half of a pair
        if (low >= 0xDC00 && low < 0xE000) {
            // Each half carries ten bits: D83D and DE00 give 0x10000 + 0xF400 + 0x200 = 0x1F600.
            code = 0x10000 + ((code - 0xD800) << 10) + (low - 0xDC00);
            at += 6;
        }
        // A half without its partner becomes U+FFFD, since UTF-8 has no form for it. What follows
        // it was not consumed and is read in the next round.
        appendUtf8(result, code >= 0xD800 && code < 0xE000 ? 0xFFFD : static_cast<uint32_t>(code));
    }
    return result;
}

}  // namespace util
