/*
 * Merges records, writes them out as indented text for the log, and reads files of the client.
 */
#include "app/myutil/data.h"

#include "app/MyLog.h"
#include "engine/files.h"

namespace MyUtil {

// Fields already present keep their value, and anything but a record is left alone.
void extends(const Value& record, const Value& other) {
    if (!record.isRecord()) return;
    for (const auto& [key, value] : other.fields())
        if (!record.has(key)) record.set(key, value);
}

// The indent must be at least 2, since the closing brace stands two spaces further left. Items of
// a list are keyed from [1].
std::string dumpTab(const Value& record, int indent) {
    if (record.isText()) return "\"" + record.str() + "\"";
    if (!record.isRecord() && !record.isList()) return record ? record.str() : "nil";
    std::string text = "{\n";
    std::string start(static_cast<size_t>(indent), ' ');
    auto line = [&](const std::string& key, const Value& value) { text += start + key + " = " + dumpTab(value, indent + 2) + " ,\n"; };
    for (const auto& [key, value] : record.fields())
        line(key.isNumber() ? "[" + numberText(key.number()) + "]" : std::string(key.text()), value);
    for (int i = 1; const Value& item : record.items()) line("[" + std::to_string(i++) + "]", item);
    return text + std::string(static_cast<size_t>(indent - 2), ' ') + "}";
}

void printTable(const Value& record, int depth) { MyLog::print(dumpTab(record, depth)); }

// The path as given wins over the same path under "src/".
std::optional<std::string> readFileFromApp(std::string_view path) {
    if (auto text = Files::read(path)) return text;
    return Files::read("src/" + std::string(path));
}

}  // namespace MyUtil
