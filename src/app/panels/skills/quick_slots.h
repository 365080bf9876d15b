// Reading and writing the slots of the quick bar. An emptied slot keeps its entry, with the type -1: the server is told of it so.
#pragma once
#include "app/net/NetClient.h"

namespace QuickSlots {

enum Type { Emptied = -1, Item = 1, Skill = 2 };

inline bool isEmpty(int slot) {
    Value entry = net().quickBarList[slot];
    return !entry || entry["type"] == int{Emptied};
}

// The prefix as a number, or the item's id; nothing when the slot holds no such thing.
inline Value read(int slot, Type type) {
    Value entry = net().quickBarList[slot];
    if (entry["type"] != int{type}) return {};
    return type == Skill ? Value(entry["id"].num()) : entry["id"];
}

// Without an id it empties the slot.
inline void write(int slot, Type type, const Value& id) {
    if (id) net().setSlot(slot, {{"index", slot}, {"type", type}, {"id", id}, {"isOpen", 1}});
    else net().emptySlot(slot);
}

}  // namespace QuickSlots
