// The files of the design tables.
#pragma once
#include <string>
#include <string_view>
#include "core/value.h"

namespace game {

// Design tables that some editions have in a variant of their own.
bool checkIsNewExcel();
std::string getNewExcelName(std::string_view table);
bool checkLuaFileIsExit(std::string_view table);
Value reload(std::string_view table);              // a design table, a fresh copy each time
Value loadExcelCfg(std::string_view table);        // the same, in this edition's variant where there is one

}  // namespace game
