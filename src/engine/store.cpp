#include "engine/store.h"

#include <filesystem>

#include "core/json.h"
#include "core/report.h"
#include "core/value.h"
#include "engine/files.h"

namespace {

struct State {
    std::string file;
    Value entries;
    bool fileIsGood = false;
};
State state;

Value readEntries(const std::string& file) {
    auto text = Files::read(file);
    if (!text) return {};
    Value entries = parseJson(*text);
    if (!entries.isRecord()) reportError("settings file does not parse: " + file);
    return entries.isRecord() ? entries : Value();
}

// The copy of the flush before the last one, for when the file was cut off.
std::string spareOf(const std::string& file) { return file + ".last"; }

const Value& entries() {
    if (state.file != Files::userPath() + "settings.json") Store::reload();
    return state.entries;
}

}  // namespace

namespace Store {

std::string text(std::string_view key, std::string_view fallback) {
    Value value = entries()[key];
    return value.isText() ? value.str() : std::string(fallback);
}

bool flag(std::string_view key, bool fallback) {
    Value value = entries()[key];
    return value.isBool() ? bool(value) : fallback;
}

void setText(std::string_view key, std::string_view value) { entries().set(key, value); }
void setFlag(std::string_view key, bool value) { entries().set(key, value); }

bool flush() {
    std::string text = toJson(entries());
    std::error_code error;
    if (state.fileIsGood) std::filesystem::rename(state.file, spareOf(state.file), error);
    state.fileIsGood = Files::replaceFile(state.file, text);
    Files::purgeCache();
    return state.fileIsGood;
}

void reload() {
    Files::purgeCache();
    state.file = Files::userPath() + "settings.json";
    state.entries = readEntries(state.file);
    state.fileIsGood = bool(state.entries);
    if (!state.entries) state.entries = readEntries(spareOf(state.file));
    if (!state.entries) state.entries = Value::record();
}

}  // namespace Store
