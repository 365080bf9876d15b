// What a character's vocation is called.
#pragma once
#include "app/const/LangConst.h"

inline std::string jobName(int vocation) { return LangConst("class" + std::to_string(vocation)); }
