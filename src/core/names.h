// The names of fields, for those who build records or write them out.
#pragma once
#include "core/value.h"

// Of a text key. It lives as long as the program, is kept once and ends with a zero byte.
const char* lastingName(const Key& key);

inline std::string keyText(const Key& key) { return key.isNumber() ? numberText(key.number()) : std::string(key.text()); }
