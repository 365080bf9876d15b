/*
 * Fills a template by walking it once, copying plain characters and handing what follows a "%" to
 * readPlace. The place found there goes with the next argument to shown, which gets the bare text
 * from bareText and then adds sign and padding. Arguments are used strictly in order and counted
 * from 1. Since widths and precisions are capped while they are read, a template can't ask for
 * endless output or overrun the number buffer.
 */
#include "core/format.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace {

// What stands between a "%" and its letter.
struct Place {
    bool left = false, zero = false, plus = false, space = false;
    int width = 0;
    int precision = -1;                            // not given
    char kind = 0;
};

// The precision cap also keeps "%f" within the buffer of bareText: 309 digits, a sign, a point and
// 60 decimals make 371 characters, plus the closing zero byte.
constexpr int kWidest = 200, kMostDigits = 60;     // a template may ask for any number

// Reads what follows a "%"; answers how many characters belong to it, 0 when it is no place for a value.
size_t readPlace(std::string_view text, Place& place) {
    size_t at = 0;
    for (; at < text.size(); ++at) {
        if (text[at] == '-') place.left = true;
        else if (text[at] == '0') place.zero = true;
        else if (text[at] == '+') place.plus = true;
        else if (text[at] == ' ') place.space = true;
        else break;
    }
    auto number = [&] {
        // Capped after each digit, so a long row of digits can't overflow the int: "999" goes 9,
        // 99, 200.
        int n = 0;
        while (at < text.size() && text[at] >= '0' && text[at] <= '9') n = std::min(n * 10 + text[at++] - '0', kWidest);
        return n;
    };
    place.width = number();
    if (at < text.size() && text[at] == '.') {
        ++at;
        // A point without digits means precision 0, so "%.f" prints no decimals, while no point at
        // all leaves -1.
        place.precision = std::min(number(), kMostDigits);
    }
    // Also reached when the text ends after the flags or the width. The caller then prints the "%"
    // and goes on with the character behind it as plain text.
    if (at >= text.size() || std::string_view("sdiufgxXc").find(text[at]) == std::string_view::npos) return 0;
    place.kind = text[at];
    return at + 1;
}

// Pads with zeros behind the sign, which isn't counted as a digit: -5 with 3 digits is "-5",
// misses 2 and becomes "-005". A precision of -1 adds nothing.
std::string wholeText(int64_t number, int leastDigits) {
    std::string text = std::to_string(number);
    const int sign = number < 0;
    const int missing = leastDigits - (static_cast<int>(text.size()) - sign);
    if (missing > 0) text.insert(static_cast<size_t>(sign), static_cast<size_t>(missing), '0');
    return text;
}

// Before it gets its sign and its width.
std::string bareText(const Place& place, const Value& value) {
    char buffer[420];                              // the largest number has 309 digits before its point
    switch (place.kind) {
        case 's': return place.precision < 0 ? value.str() : value.str().substr(0, static_cast<size_t>(place.precision));
        case 'c': return std::string(1, static_cast<char>(value.i()));
        case 'x':
        case 'X':
            // Negative numbers show their 64-bit pattern: -1 prints as sixteen f.
            std::snprintf(buffer, sizeof buffer, place.kind == 'x' ? "%llx" : "%llX", static_cast<long long>(value.i64()));
            return buffer;
        case 'f':
        case 'g':
            std::snprintf(buffer, sizeof buffer, place.kind == 'f' ? "%.*f" : "%.*g", place.precision < 0 ? 6 : place.precision, value.num());
            return buffer;
        default: return wholeText(value.i64(), place.precision);
    }
}

std::string shown(const Place& place, const Value& value) {
    const bool whole = place.kind == 'd' || place.kind == 'i' || place.kind == 'u';
    // A missing whole number stays empty even if a width is given, so "%5d" yields no spaces.
    if (whole && value.isNothing()) return "";
    std::string text = bareText(place, value);
    const bool numeric = place.kind != 's' && place.kind != 'c';
    // A plus wins over a space when both flags are given.
    if (numeric && !text.starts_with('-') && (place.plus || place.space)) text.insert(0, 1, place.plus ? '+' : ' ');

    if (text.size() >= static_cast<size_t>(place.width)) return text;
    const size_t missing = static_cast<size_t>(place.width) - text.size();
    if (place.left) return text.append(missing, ' ');
    // Zeros pad numbers alone; a text or a character with the zero flag gets spaces. A "-" flag
    // has already been dealt with, so it overrides the zero.
    if (!place.zero || !numeric) return text.insert(0, missing, ' ');
    // Zeros go behind the sign: "%06.1f" with -2.5 gives "-2.5", misses 2 and becomes "-002.5".
    const bool hasSign = text.find_first_of("-+ ") == 0;
    return text.insert(hasSign ? 1 : 0, missing, '0');
}

}  // namespace

std::string formatText(std::string_view pattern, const Value& argList) {
    std::string result;
    size_t used = 0;
    for (size_t at = 0; at < pattern.size(); ++at) {
        if (pattern[at] != '%') {
            result += pattern[at];
            continue;
        }
        std::string_view rest = pattern.substr(at + 1);
        if (rest.starts_with('%')) {
            result += '%';
            ++at;
            continue;
        }
        Place place;
        size_t length = readPlace(rest, place);
        // No argument is used up here, so the places that follow still get theirs.
        if (!length) {
            result += '%';
            continue;
        }
        result += shown(place, argList[++used]);
        // Skips the place; the loop's own step covers the "%". For "%02d" the length is 3 and the
        // walk goes on 4 characters further.
        at += length;
    }
    return result;
}

std::string formatText(std::string_view pattern, std::initializer_list<Value> args) { return formatText(pattern, List(args)); }
