// What the item actions share with the windows that offer them.
#pragma once
#include "core/value.h"

namespace CmdManager {

// How an action is told of an item: {posX = its container, posY = its slot, itemId, realId}.
Record refOf(const Value& item);
// The item that lies there, unless by now it is another one than "itemId" or "realId" name; either may be left out.
Value itemAt(const Value& ref);

bool isWearable(int equipmentType);                // "wearEquip" has a request for it

}  // namespace CmdManager
