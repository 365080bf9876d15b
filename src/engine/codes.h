// Texts as other programs want them.
#pragma once
#include <optional>
#include <string>
#include <string_view>

std::string base64Encode(std::string_view bytes);
std::optional<std::string> base64Decode(std::string_view text);   // line breaks and missing padding are fine
std::string md5Hex(std::string_view bytes);        // 32 lowercase digits
bool hasDigest(std::string_view bytes, std::string_view hex);     // MD5 or SHA-256, told apart by the length
std::string percentEncode(std::string_view text, std::string_view keep = "");   // for use inside an address
std::optional<std::string> gunzip(std::string_view bytes, size_t limit);   // nothing when cut off, or larger than the limit
