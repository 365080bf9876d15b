// Arranging by dragging: an entry of a list goes onto a slot, a slot's entry onto another slot, where the two change places, or
// off the slots, which empties its own. No entry stands in two slots. Entries are ids, and nothing is an empty slot.
//
//     SlotDrag::install(widget, {
//         .sources = [this] { return SlotDrag::cellsOf(list_.getItems(), ids_, "Image_icon"); },
//         .slots = [this] { return SlotDrag::numbered(widget, "img_slot_", 4); },
//         .first = 1, .last = 4,
//         .read = [this](int slot) { return order_[slot]; },
//         .write = [this](int slot, const Value& id) { order_.set(slot, id); },
//         .floating = [](const Value& id) { return Com_skill::create({.skillId = id}); },
//         .dropped = [this] { showSlots(); }});
//
// Touches go on to what lies below, so icons keep their taps. A page that is hidden takes no drags.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/scroll.h"

namespace SlotDrag {

struct Source {
    Node grip;
    Value id;                                      // without one nothing is dragged
};
struct Slot {
    Node image;
    int number = 0;
};

struct Hooks {                                     // in this order
    std::function<std::vector<Source>()> sources;
    ScrollView list = {};                          // that holds them: it stands still while an entry is in the hand
    std::function<std::vector<Slot>()> slots;      // those that show now
    int first = 1, last = 1;                       // all numbers, also of slots that do not show
    std::function<Value(int slot)> read;
    std::function<void(int slot, const Value& id)> write;
    std::function<bool(int slot)> canLift = {};    // else any entry can be taken from its slot
    // A listed entry that has a slot already is dropped on a full one. True: the two change places; false: its old slot empties.
    bool listedSwaps = false;
    std::function<Node(const Value& id)> floating; // follows the finger from its first move
    std::function<void()> dropped;                 // after every drag, also one that changed nothing
};

// Answers the transparent layer over the page that takes the touches.
Node install(Node page, Hooks hooks);

// The cells of a list with their ids side by side; "grip" names the part of a cell by which it is taken, else all of it.
std::vector<Source> cellsOf(const std::vector<Node>& cells, const Value& ids, std::string_view grip = {});
// The images "stem1", "stem2" ... as the slots from "first" on.
std::vector<Slot> numbered(Node holder, const std::string& stem, int count, int first = 1);

}  // namespace SlotDrag
