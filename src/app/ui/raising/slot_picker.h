// Slots that each have a level, of which one is chosen and shown large beside them.
//
//     <LevelSlot name="item_0"/> ... <ChosenLevelSlot/>
//
//     auto wornAt = [](int slot) { return net().getPanGuEquipByIndex(slot); };
//     slots_ = SlotPicker(widget, SlotPicker::panGu(), wornAt, [this] { showDetails(); });
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/node.h"

class SlotPicker {
public:
    struct Slots {                                 // in this order
        std::vector<std::string> pictures;         // by slot, from 0: "wuqi" is "wuqi.png" while chosen, else "wuqi01.png"
        std::string titles;                        // the text of LangConst that has their names
    };
    static Slots panGu();

    SlotPicker() = default;
    // Slot 0 is chosen. "tapped" follows each tap, also one on the chosen slot.
    SlotPicker(Node page, Slots slots, std::function<int(int slot)> levelOf, std::function<void()> tapped);

    int count() const;
    int chosen() const;
    int levelOf(int slot) const;
    Value titleOf(int slot) const;

    void setSelectedIndex(int slot) const;
    void showLevels() const;
    void showDots(const std::function<bool(int slot)>& canRise) const;

private:
    struct State;
    State& state() const;
    Node slotAt(int slot) const { return page_.get("item_" + std::to_string(slot)); }
    void showSlot(Node node, int slot) const;

    Node page_;
};
