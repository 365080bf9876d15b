// The design tables as the practice server reads them: a copy of its own, whatever the client has loaded. Reading a
// field that no row of the table has is reported.
#pragma once
#include <string>

#include "core/value.h"

namespace Practice {

inline constexpr const char* kItemTables[]{"GameItems", "GameEquips", "GameSkillFuWen"};

bool isTable(const std::string& name);
Value table(const std::string& name);              // as in the file: a record by key, or a list
Value rows(const std::string& name);               // always a list
Value rowWith(const std::string& name, const Value& fields);       // the first one; the tables are long, and are asked often
bool isDesignRow(const Value& record);

}  // namespace Practice
