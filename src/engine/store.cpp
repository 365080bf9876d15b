/*
 * Keeps the settings as one record in memory, loaded on first use, and writes it out only on a
 * flush. A second record notes the keys set here, so that a flush can merge in what another client
 * wrote meanwhile and still let this one's changes win. The file from before the last write stays
 * as a spare, which a reload falls back to.
 */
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
    Value changed;                                 // since the file was read or written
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

// Loads on the first use, and again once the user path has changed; changes not flushed by then
// are dropped.
const Value& entries() {
    if (state.file != Files::userPath() + "settings.json") Store::reload();
    return state.entries;
}

// The entries must be fetched first: that may reload, which empties the changed record and would
// lose a key noted before it.
void set(std::string_view key, const Value& value) {
    entries().set(key, value);
    state.changed.set(key, value);
}

// Another client of this player may have written the file since.
void takeOthersChanges() {
    const Value& mine = entries();
    Files::purgeCache();
    const Value now = parseJson(Files::read(state.file).value_or(""));
    for (const auto& [key, value] : now.fields())
        if (!state.changed.has(key)) mine.set(key, value);
}

}  // namespace

namespace Store {

std::string text(std::string_view key, std::string_view fallback) {
    // A stored value of another type counts as absent and gives the fallback.
    Value value = entries()[key];
    return value.isText() ? value.str() : std::string(fallback);
}

bool flag(std::string_view key, bool fallback) {
    Value value = entries()[key];
    return value.isBool() ? bool(value) : fallback;
}

void setText(std::string_view key, std::string_view value) { set(key, value); }
void setFlag(std::string_view key, bool value) { set(key, value); }

bool flush() {
    takeOthersChanges();
    std::string text = toJson(entries());
    std::error_code error;
    // Only a file known to be good becomes the spare, so a broken one does not push out the last
    // good copy.
    if (state.fileIsGood) std::filesystem::rename(state.file, spareOf(state.file), error);
    state.fileIsGood = Files::replaceFile(state.file, text);
    Files::purgeCache();
    if (state.fileIsGood) state.changed = Value::record();
    return state.fileIsGood;
}

void reload() {
    Files::purgeCache();
    state.file = Files::userPath() + "settings.json";
    state.entries = readEntries(state.file);
    // Judged before the spare is tried, since entries from the spare do not make the main file
    // good.
    state.fileIsGood = bool(state.entries);
    if (!state.entries) state.entries = readEntries(spareOf(state.file));
    if (!state.entries) state.entries = Value::record();
    state.changed = Value::record();
}

}  // namespace Store
