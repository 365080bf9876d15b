// Texts of the design data are templates for this formatter, never for the C library's.
#pragma once
#include <initializer_list>
#include <string>
#include <string_view>

#include "core/value.h"

// Knows %s %d %i %u %f %g %x %X %c %% with flags, width and precision ("%02d", "%.1f"). A missing argument
// prints as empty text; anything else after a "%" stays as it stands.
std::string formatText(std::string_view pattern, std::initializer_list<Value> args);
std::string formatText(std::string_view pattern, const Value& argList);
