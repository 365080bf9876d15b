// The items of the character in numbered containers: 0 is worn, 1 the bag, the others as ItemConst names them.
//
// An item is the record that the server sent: id, realId, count, isBinded, currentIndexX (container), currentIndexY
// (slot) ... Bound and unbound items have the same id here; design data mark the unbound form with a leading "_".
#pragma once
#include <string>
#include <string_view>

#include "core/value.h"

struct BagState {
    BagState();
    Value itemsInfo = Record{};                    // container -> slot -> item
    int mBagExpand = 0;                            // bought slots
    Value itemTypeUseCount = Record{};             // item sub-type -> how many were used
    Value itemCdGroups = Record{};                 // cooldown group or item id -> its end by the local clock, ms
    bool mIsShowFSEquip = false;                   // the second ascension container holds items

    // One item. A missing container is the bag.
    Value getItemInfo(const Value& container, int slot) const;
    Value getItemById(const Value& container, const Value& itemId) const;
    Value getItemByRealId(const Value& container, std::string_view realId) const;
    Value getItemByType(const Value& container, const Value& itemId) const;      // of the same level, type and sub-type

    // Many
    Value getBagItemInfo(const Value& container = {}) const;                     // slot -> item, live
    Value getAllItemById(const Value& container, const Value& itemId) const;     // a new list
    Value getEquipByType(int place) const;         // what is worn there, then what the bag has for it

    struct Count { int all = 0, bound = 0; operator int() const { return all; } };
    Count getItemCountById(const Value& container, const Value& itemId) const;
    int getAllItemCountById(const Value& container, const Value& itemId) const { return getItemCountById(container, itemId); }
    int getItemCountById1(const Value& container, const Value& itemId) const;    // of an id with "_" only the unbound ones
    int getItemCountByType2(int type2, const Value& container = {}) const;
    Count getItemCountAll(const Value& itemId) const;                            // in the bag and worn
    int getAllCardCount(const Value& cardId) const;                              // also the one in its slot
    int getMaxLevelShengXiong(int kind) const;     // the highest worn beast (1) or holy beast (2) equipment
    int getBagItemNumByType(const Value& container) const { return static_cast<int>(getBagItemInfo(container).size()); }

    // Room in the bag
    int getBagCount() const { return getBagItemNumByType({}); }
    int getLeftBagNum() const;
    bool isBagFull() const { return getLeftBagNum() <= 0; }
    void checkBagFull() const;                     // warns when little is left

    struct Answer { bool yes = true; std::string why; explicit operator bool() const { return yes; } };
    Answer checkCanUseItem(const Value& itemId, const Value& container = {}) const;

    // Changes, as the server tells them
    void addBoughtSlots(int count) { mBagExpand += count; }
    void setItemUseInfo(const Value& record);
    void setBagInfo(const Value& items, int container);        // all it holds
    void setBagItemInfo(int slot, const Value& item, int container);
    void setBagItemBindValue(int container, int slot, int value);
    void setFeiShengEquipsState();
    void changeBagInfo(const Value& change);
    void checkEquipTzxs(const Value& change) const;            // before a change: does it break a worn set?
    void checkEquipTzjh(const Value& change) const;            // after it: is a set complete?
    void checkIsRMB(const Value& itemId) const;                // a red packet was picked up
    bool checkBossTreasureArrow() const;
};
