// Records for the log, and files of the client's own.
#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "core/value.h"

namespace MyUtil {

void extends(const Value& record, const Value& other);         // takes over the fields that it lacks
std::string dumpTab(const Value& record, int indent = 2);
void printTable(const Value& record, int depth = 2);
std::optional<std::string> readFileFromApp(std::string_view path);

}  // namespace MyUtil
