// JSON to values and back.
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"

// Nothing when the text does not parse; "error" then tells where and why. Objects keep their order and have
// text keys; arrays are lists from 1.
Value parseJson(std::string_view text, std::string* error = nullptr);
std::string toJson(const Value& value);
