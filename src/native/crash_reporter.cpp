/*
 * Keeps the latest 50 reports, dropping the oldest when full, and stamps each with the name that
 * login last set, empty before that.
 */
#include "native/crash_reporter.h"

namespace {
constexpr size_t kKept = 50;
std::string player;
std::vector<CrashReporter::Report> kept;
}  // namespace

namespace CrashReporter {

void report(std::string_view message, std::string_view stack) {
    if (kept.size() == kKept) kept.erase(kept.begin());
    kept.push_back({std::string(message), std::string(stack), player});
}

void login(std::string_view name) { player = name; }
std::vector<Report>& reports() { return kept; }

}  // namespace CrashReporter
