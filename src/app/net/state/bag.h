// Items in numbered containers.
#pragma once
#include "core/value.h"

struct BagState {
    Value itemsInfo = Record{};                    // container -> slot -> item
    int bagItemNums = 0, mBagExpand = 0;
    Value itemTypeUseCount = Record{}, itemCdGroups = Record{};
    bool mIsShowFSEquip = false;
    Value newItemTips = List{}, hightEquips = List{};
    Value waittingList = Record{};                 // item id -> {count, isReceive}
    Value recycleInfo = List{}, recycleSelfInfo = List{};
};
