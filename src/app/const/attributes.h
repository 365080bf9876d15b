// The attribute index by name, and what the ids of the server's updates mean.
#pragma once
#include <string_view>

#include "native/attributes.h"

namespace Const {

// By name, for data files: attributeIndex("attr_Vip1_EndTime"). -1 for a name that is none.
int attributeIndex(std::string_view name);
std::string_view attributeName(int index);         // empty for a number that is none

int ATT_MAP(int serverId);                         // the index that an id of the server's updates means
bool AttNotNeed2Str(int index);                    // its updates stay text; all others become numbers

}  // namespace Const
