/*
 * Sends log lines to one exchangeable output, or holds them back. LOGLEVEL decides: at 2, add()
 * and addLine() store lines under their upper-case tag until printTag() prints and forgets them;
 * at other levels they go out at once. debugLog() walks a value through Listing and writes it as
 * an indented tree.
 */
#include "app/MyLog.h"

#include <algorithm>
#include <cstdio>
#include <deque>
#include <map>
#include <utility>
#include <vector>

#include "core/report.h"
#include "native/crash_reporter.h"
#include "native/device.h"

namespace {

constexpr size_t linesKept = 101;                  // of each tag
std::map<std::string, std::deque<Value>> LogMsg;   // by tag: a finished line, or the list of values of one

std::function<void(const std::string&)> output = [](const std::string& line) { std::printf("%s\n", line.c_str()); };

// Changes ASCII letters alone, so the other bytes of UTF-8 text pass through untouched.
std::string upper(std::string_view text) {
    std::string result(text);
    for (char& c : result)
        if (c >= 'a' && c <= 'z') c = static_cast<char>(c - 'a' + 'A');
    return result;
}

// The 102nd line of a tag pushes out its first, so a tag that nobody prints can't grow without
// end.
void keep(const std::string& tag, Value line) {
    std::deque<Value>& lines = LogMsg[tag];
    if (lines.size() >= linesKept) lines.pop_front();
    lines.push_back(std::move(line));
}

// A value as one word of a line.
std::string word(const Value& value) {
    if (value.isNothing()) return "nil";
    if (value.isBool()) return value ? "true" : "false";
    if (value.isList()) return "list";
    if (value.isRecord()) return "record";
    if (value.isFunction()) return "function";
    if (value.isNode()) return "node";
    return value.str();
}

std::string quoted(const Value& value) { return value.isText() ? "\"" + value.str() + "\"" : word(value); }

struct Entry { Value key, value; };

// The entries of a list or record, numbers by value, all others by their text.
std::vector<Entry> sortedEntries(const Value& table) {
    std::vector<Entry> entries;
    for (int i = 1; table.isList() && i <= static_cast<int>(table.size()); ++i) entries.push_back({i, table[i]});
    if (table.isRecord())
        for (const auto& [key, value] : table.fields())
            entries.push_back({key.isNumber() ? Value(key.number()) : Value(key.text()), value});
    std::ranges::sort(entries, [](const Entry& a, const Entry& b) {
        return a.key.isNumber() && b.key.isNumber() ? a.key.num() < b.key.num() : a.key.str() < b.key.str();
    });
    return entries;
}

class Listing {
public:
    explicit Listing(int maxNesting) : maxNesting_(maxNesting) {}

    void add(const Value& value, const Value& description, int nesting, size_t width) {
        std::string indent = "- " + std::string(static_cast<size_t>(nesting) * 4, ' ');
        std::string name = quoted(description);
        // Pads keys so that the equals signs line up: "a" and "long" take 3 and 6 characters with
        // their quotes, so "a" gets 3 blanks. The comparison keeps the unsigned subtraction from
        // wrapping, as the outermost value has width 0.
        auto line = [&](const std::string& shown, const std::string& end) {
            output(indent + shown + std::string(width > shown.size() ? width - shown.size() : 0, ' ') + " = " + end);
        };
        if (!value.isList() && !value.isRecord()) return line(name, quoted(value));
        // A table met before is not opened again, which ends cycles; one that two entries share is
        // also opened just once, as seen_ is never emptied.
        if (std::ranges::find(seen_, value) != seen_.end()) return line(word(description), "*REF*");
        seen_.push_back(value);
        // With maxNesting 0 the outermost table opens and the tables inside it are cut.
        if (nesting > maxNesting_) return line(word(description), "*MAX NESTING*");
        output(indent + name + " = {");
        std::vector<Entry> entries = sortedEntries(value);
        size_t widest = 0;
        for (const Entry& entry : entries) widest = std::max(widest, quoted(entry.key).size());
        for (const Entry& entry : entries) add(entry.value, entry.key, nesting + 1, widest);
        output(indent + "}");
    }

private:
    int maxNesting_;
    std::vector<Value> seen_;
};

}  // namespace

namespace MyLog {

void print(std::string_view line) { output(std::string(line)); }

// After the swap the parameter holds the former function, which the caller can put back later. An
// empty function must not be passed, as the next line printed would throw.
std::function<void(const std::string&)> setOutput(std::function<void(const std::string&)> changed) {
    std::swap(output, changed);
    return changed;
}

void add(std::string_view tag, const Value& values) {
    std::string name = upper(tag);
    // Kept as values and turned into text by printTag(), so lines that are pushed out cost no
    // formatting.
    if (LOGLEVEL == 2) return keep(name, values);
    std::string line = "[" + name + "] ";
    for (const Value& value : values.items()) line += "\t" + word(value);
    output(line);
}

void addLine(std::string_view tag, std::string_view text) {
    std::string name = upper(tag);
    std::string line = "[" + name + "] " + std::string(text);
    if (LOGLEVEL == 2) keep(name, line);
    else output(line);
}

}  // namespace MyLog

void printTag(std::string_view tag) {
    std::string name = upper(tag);
    // The lines are taken out before printing, so the loop is not disturbed if the output itself
    // logs under this tag.
    for (const Value& line : std::exchange(LogMsg[name], {})) {
        std::string text = line.isText() ? line.str() : "[" + name + "] \t";
        for (const Value& value : line.items()) text += word(value);
        output(text);
    }
}

void debugLog(const Value& value, std::string_view description, int maxNesting) { Listing(maxNesting).add(value, description, 0, 0); }

void showStack(const Value& value) {
    if (DEBUG <= 0) return;
    output("\n====================begin error====================");
    output(word(value));
    output(currentTurns());
    output("====================end error====================");
}

// On a phone this goes straight to the crash reporter, without reportError().
void reportStackMsg(std::string_view message) {
    if (Device::isPhone()) CrashReporter::report(message, currentTurns());
    else reportError(message);
}
