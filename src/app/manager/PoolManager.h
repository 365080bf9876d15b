// Item icons for grids. Keeping used ones for later gains nothing, so nothing is kept.
#pragma once
#include "app/ui/widgets/Com_item.h"

namespace PoolManager {

inline Com_item getComItem(bool create) { return create ? Com_item::create() : Com_item(); }
inline void returnComItem(const Com_item&) {}

}  // namespace PoolManager
