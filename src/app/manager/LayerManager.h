// Opens and closes panels by their registered name.
#pragma once
#include <string_view>

#include "core/value.h"

namespace LayerManager {

void open(std::string_view panel, const Value& args = {});
void close(std::string_view panel);
bool isPanelOpened(std::string_view panel);

}  // namespace LayerManager
