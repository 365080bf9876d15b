// The pieces that the player has picked to recycle, feed or give away, in the order of picking and known by "realId".
//
//     showPicked(cell, picks_.toggle(item));          // ui/items/item_face.h
//     ask(C_1234_Recycle, {{"list", picks_.entries()}});
#pragma once
#include <climits>
#include <functional>
#include <string_view>
#include <vector>

#include "core/value.h"

// What there is to pick from: new lists of the bag's records, in the order of their slots.
Value bagItems(const std::function<bool(const Value& item)>& passes);
Value unboundBagItems();

// Lists of pieces look at each change of the bag: one that was used up may leave it only after the answer.
bool hasLeftBag(const Value& item);
bool anyHasLeftBag(const Value& items);

class ItemPicks {
public:
    explicit ItemPicks(int most = INT_MAX) : most_(most) {}

    bool add(const Value& item);                   // whether it is picked now; beyond the most it is not
    bool toggle(const Value& item);                // likewise
    void remove(const Value& item);
    void removeIf(const std::function<bool(const Value& item)>& leaves);
    void clear() { items_.clear(); }

    bool has(const Value& item) const;
    bool empty() const { return items_.empty(); }
    bool isFull() const { return size() >= most_; }
    int size() const { return static_cast<int>(items_.size()); }
    Value items() const;                           // a new list of the records, each as it was when picked

    // For the "list" of a request: the itemPlace() of each that is still in its container.
    Value entries() const;

    // What those that are still in their container give of one kind of "fenJiePar", such as kMoney.
    static constexpr char kMoney[] = "E_RecycleMoney";
    double yield(std::string_view kind) const;
    Value yields(std::string_view kind) const;     // the same one by one, for kinds that are no number

private:
    int most_;
    std::vector<Value> items_;
};
