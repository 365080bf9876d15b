// The items that stand for currencies.
#pragma once
#include "app/manager/config/table.h"

namespace GameConfigManager {

TABLE(fakeItems, "FakeItems", start);

inline constexpr Cell getFakeItemId{fakeItems, "id"};                // the item id that shows a currency type

}  // namespace GameConfigManager
