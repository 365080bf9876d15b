#include "core/format.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace {

struct Place { bool left = false, zero = false, plus = false, space = false; int width = 0, precision = -1; char kind = 0; };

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
        int n = 0;
        while (at < text.size() && text[at] >= '0' && text[at] <= '9') n = std::min(n * 10 + text[at++] - '0', 200);
        return n;
    };
    place.width = number();
    if (at < text.size() && text[at] == '.') {
        ++at;
        place.precision = std::min(number(), 60);
    }
    if (at >= text.size() || std::string_view("sdiufgxXc").find(text[at]) == std::string_view::npos) return 0;
    place.kind = text[at];
    return at + 1;
}

std::string shown(const Place& place, const Value& value) {
    char buffer[420];
    std::string text;
    switch (place.kind) {
        case 's':
            text = value.str();
            if (place.precision >= 0) text.resize(std::min<size_t>(text.size(), static_cast<size_t>(place.precision)));
            break;
        case 'c': text = std::string(1, static_cast<char>(value.i())); break;
        case 'x':
        case 'X':
            std::snprintf(buffer, sizeof buffer, place.kind == 'x' ? "%llx" : "%llX", static_cast<long long>(value.i64()));
            text = buffer;
            break;
        case 'f':
        case 'g': {
            int precision = place.precision < 0 ? 6 : place.precision;
            std::snprintf(buffer, sizeof buffer, place.kind == 'f' ? "%.*f" : "%.*g", precision, value.num());
            text = buffer;
            break;
        }
        default:
            if (value.isNothing()) return "";
            text = std::to_string(value.i64());
            if (place.precision >= 0) {
                size_t sign = text[0] == '-';
                if (text.size() - sign < static_cast<size_t>(place.precision))
                    text.insert(sign, static_cast<size_t>(place.precision) - text.size() + sign, '0');
            }
    }
    bool numeric = place.kind != 's' && place.kind != 'c';
    if (numeric && !text.empty() && text[0] != '-' && (place.plus || place.space)) text.insert(0, 1, place.plus ? '+' : ' ');
    if (text.size() < static_cast<size_t>(place.width)) {
        size_t missing = static_cast<size_t>(place.width) - text.size();
        if (place.left) text.append(missing, ' ');
        else if (place.zero && numeric)
            text.insert(!text.empty() && (text[0] == '-' || text[0] == '+' || text[0] == ' ') ? 1 : 0, missing, '0');
        else text.insert(0, missing, ' ');
    }
    return text;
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
        if (!length) {
            result += '%';
            continue;
        }
        result += shown(place, argList[++used]);
        at += length;
    }
    return result;
}

std::string formatText(std::string_view pattern, std::initializer_list<Value> args) { return formatText(pattern, List(args)); }
