// The player's settings on this device: texts and flags by name, in one file beside the writable folder.
#pragma once
#include <string>
#include <string_view>

namespace Store {

std::string text(std::string_view key, std::string_view fallback = "");
bool flag(std::string_view key, bool fallback = false);
void setText(std::string_view key, std::string_view value);
void setFlag(std::string_view key, bool value);

bool flush();                                      // writes the file now
void reload();                                     // reads it anew, without what was not flushed

}  // namespace Store
