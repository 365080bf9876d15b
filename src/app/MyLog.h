// Log lines by tag, readable listings of values, and reports of states that should not occur.
#pragma once
#include <functional>
#include <string>
#include <string_view>

#include "app/config.h"
#include "core/format.h"
#include "core/value.h"

namespace MyLog {

void add(std::string_view tag, const Value& values);     // the list of values of one line
void addLine(std::string_view tag, std::string_view text);
void print(std::string_view line);                 // to the output, always
std::function<void(const std::string&)> setOutput(std::function<void(const std::string&)> output);   // answers the one before

}  // namespace MyLog

// trace("msg", "moved to", x, y); costs nothing while log lines are dropped. Tags are the same in any letter case.
template <class... Values>
void trace(std::string_view tag, const Values&... values) {
    if (LOGLEVEL < 3) MyLog::add(tag, List{Value(values)...});
}

template <class... Values>
void tracef(std::string_view tag, std::string_view format, const Values&... values) {
    if (LOGLEVEL < 3) MyLog::addLine(tag, formatText(format, {Value(values)...}));
}

void printTag(std::string_view tag);               // prints the lines kept under the tag and forgets them
void debugLog(const Value& value, std::string_view description = "<var>", int maxNesting = 1000000);
void showStack(const Value& value);
void reportStackMsg(std::string_view message);     // to the crash reporter; the caller goes on
