// The quick bar: numbered slots that hold a skill or an item each.
#pragma once
#include "core/value.h"

struct QuickBarState {
    // Slot -> {index = the slot, type = 2 a skill, -1 nothing, any other an item, id = skill prefix or item id, isOpen}
    Value quickBarList = Record{};

    void _initQuickBar(const Value& entries) const;            // of the login record, when the skills are known
    Value getQuickIndexById(const Value& id) const;            // the slot; nothing when it is in none
    void sendSaveQuickBarData() const;
    void setSlot(int slot, const Value& entry) const { quickBarList.set(slot, entry); }
    void emptySlot(int slot) const;                // its entry stays, for the server
    void removeSlot(int slot) const { quickBarList.remove(slot); }
    void putSkill(const Value& prefix) const;      // into the first free slot
    void takeSkill(const Value& prefix) const;     // out of every slot
};
