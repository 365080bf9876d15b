// A grid of bag items from which the player takes some, to trade or to give away. A taken item's cell is grey.
//
//     <List name="list_bag" w="430" picture="list" pad="6" gap="4"/>
//
//     bag_ = BagPicker(widget.get("list_bag"), {.button = [this](const Value& item) { return TipsManager::tipButton("放入", ...); }});
//     bag_.showSlots();                           // the whole bag, each item in its slot
//     bag_.show(unbound, 24);                     // or these items closed up, and empty cells up to 24
//     bag_.setTaken(item["currentIndexY"], true);
//
// It shows the items as they were at that call, and does not follow the bag.
#pragma once
#include <functional>
#include <memory>

#include "engine/node.h"

class BagPicker {
public:
    struct Options {                               // in this order
        std::function<Value(const Value& item)> button = {};       // the one button of a free item's tip; nothing: it has none
        std::function<void(const Value& item)> doubleTap = {};     // on a free item
        std::function<bool(const Value& item)> accepts = {};       // what it refuses is grey like what is taken
        bool greyOpensTip = false;                 // without the button; else a grey cell does nothing
    };

    BagPicker() = default;
    BagPicker(Node list, Options options);

    // After each of these nothing is taken.
    void show(const Value& items, int cells = 0) const;
    void showSlots() const;

    void setTaken(const Value& slot, bool taken) const;            // by the item's slot in the bag

private:
    struct Grid;
    std::shared_ptr<Grid> grid_;
};
