// The tab that a window's opener asks for: open("Panel_shop", 3) or open("Panel_shop", {{"tab", 3}}).
#pragma once
#include "core/value.h"

inline Value wantedTab(const Value& args) { return args.isRecord() ? args["tab"] : args; }
