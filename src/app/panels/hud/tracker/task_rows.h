// Which rows the tracker lists, and what they say. A row is a task or a daily entry of TaskControl.h.
#pragma once
#include <string>

#include "core/value.h"

namespace TaskRows {

bool listsType(int type);                          // of tasks that are held
Value gather();                                    // in their order
std::string kindPicture(const Value& task);
std::string description(const Value& task);        // with markup; of running mining, see miningLine
std::string miningLine(double secondsLeft);

}  // namespace TaskRows
