// The crash reporter of a published build. This one stands in for it: it keeps what it was told.
#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace CrashReporter {

void report(std::string_view message, std::string_view stack);
void login(std::string_view name);                 // whose crashes these are

struct Report { std::string message, stack, player; };
std::vector<Report>& reports();                    // the latest ones

}  // namespace CrashReporter
