// Pages that smelt spare equipment of the bag: the player puts up to ten pieces into the furnace and sees what they will yield.
#pragma once
#include <array>

#include "app/ui/items/item_picks.h"
#include "app/ui/window.h"

struct SmeltKind {                                 // in this order
    const char* layout;
    const char* help;
    bool (*smelts)(const Value& row);              // of a piece's design row
    int request;                                   // with a Recycle
};

class SmeltPage : public Panel {
public:
    explicit SmeltPage(SmeltKind kind) : kind_(kind) {}
    Node init(const Value& args) override;

protected:
    virtual void showYield(const ItemPicks& picks) = 0;

    // Puts in those that pass and are no better than what is worn, while there is room. Tells the player when there was none.
    void putAll(const std::function<bool(const Value& row)>& passes);

private:
    static constexpr int kSlots = 10;

    void readBag();
    void updateUI();
    void showCandidate(const Com_item& cell, const Value& item);
    void showSlot(const Com_item& cell, int index);

    ItemPicks picks() const;
    Value* slotWith(const Value& item);            // null: it is not in the furnace
    bool put(const Value& item);                   // false: the furnace is full
    void pick(const Value& item);

    void smelt();
    void forget(const Value& freedSlots);

    const SmeltKind kind_;
    Value candidates_;
    std::array<Value, kSlots> slots_;              // of the furnace: all that is picked. A piece that is taken out leaves a gap
    Com_listView candidateCells_, slotCells_;
};
