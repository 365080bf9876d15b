// Small helpers on plain values: texts, JSON, addresses.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/value.h"

namespace util {

std::vector<std::string> split(std::string_view text, std::string_view separator);   // keeps empty pieces
void replaceAll(std::string& text, std::string_view what, std::string_view with);
void addPart(std::string& text, std::string_view separator, std::string_view part);  // the first one without the separator
Value splitList(const Value& text, std::string_view separator = ";");  // the same as a list; nothing and "" have no pieces
std::string encode(const Value& value);            // JSON
Value decode(std::string_view json);               // nothing when it is not valid
std::string urlEncode(std::string_view text);
std::string getColorHex(uint32_t rgb);             // six digits
Value reverseTable(const Value& list);             // a new list
std::string unicode_to_utf8(std::string_view text);   // "\u4ed9" becomes "仙"

}  // namespace util
