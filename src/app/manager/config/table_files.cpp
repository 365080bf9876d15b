/*
 * Finds the JSON file behind a table's name and parses it into rows. loadExcelCfg() picks the
 * name: the edition's variant if checkIsNewExcel() holds and the variant's file exists, else the
 * plain one. reload() then reads that file anew at each call, keeping nothing.
 */
#include "app/manager/config/table_files.h"

#include "app/editions.h"
#include "app/manager/platform/PlatformManager.h"
#include "app/session.h"
#include "core/json.h"
#include "core/report.h"
#include "engine/files.h"

namespace game {

// Only ever raises isNewExcel: when no rule matches, the value it already had is the answer.
bool checkIsNewExcel() {
    struct Rule { std::string_view group, channelId; int first, last; };
    static constexpr Rule rules[]{{"5062", "kzgame", 1, 90000}};   // inclusive server indexes
    std::string_view group = PlatformManager::getPlatform() == "morv" ? "morv" : "5062";
    for (const Rule& rule : rules)
        if (rule.group == group && isEqualPid(rule.channelId) && mServerIndex >= rule.first && mServerIndex <= rule.last) isNewExcel = true;
    return isNewExcel;
}

std::string getNewExcelName(std::string_view table) { return std::string(table) + (isKZGame() ? "KZGame1" : "New"); }

static std::string tableFile(std::string_view table) { return "src/app/data/" + std::string(table) + ".json"; }

bool checkLuaFileIsExit(std::string_view table) { return Files::exists(tableFile(table)); }

Value reload(std::string_view table) {
    std::string error = "the file is missing";
    std::optional<std::string> text = Files::read(tableFile(table));
    // parseJson() gets the error text to fill, so "the file is missing" stands only when nothing
    // could be read.
    Value rows = text ? parseJson(*text, &error) : Value();
    if (!rows) reportError("table " + std::string(table) + ": " + error);
    // A repeated key is walked once for each entry, but looking it up gives a single row; the
    // entry that differs from it is reported.
    for (const auto& [key, row] : rows.fields())
        if (!(rows[key] == row)) reportError("table " + std::string(table) + ": \"" + std::string(key.text()) + "\" stands twice");
    return rows;
}

Value loadExcelCfg(std::string_view table) {
    return reload(checkIsNewExcel() && checkLuaFileIsExit(getNewExcelName(table)) ? getNewExcelName(table) : std::string(table));
}

}  // namespace game
