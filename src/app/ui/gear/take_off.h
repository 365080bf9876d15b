// The button of a worn piece's tip that takes it off. "action" is one of CmdManager, and "piece" what that gets.
#pragma once
#include "app/const/LangConst.h"

inline Value takeOffButton(const Value& piece, const char* action = "takeOffEquip") {
    return {{"name", LangConst("common_off")}, {"actType", action}, {"params", piece}};
}
