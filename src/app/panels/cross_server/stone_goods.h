// What spirit stones buy in the cross-server window: the goods of its shop, and composed equipment.
#pragma once
#include <functional>

#include "app/ui/widgets/Com_listView.h"

double spiritStones();

class StoneShop {
public:
    StoneShop() = default;
    explicit StoneShop(Node list);
    void refresh() const;

private:
    Com_listView list_;
};

// Groups in a column, and beside them a card for each sub-group of the chosen one. Its cells refer to it, so it stays in place.
class StoneForge {
public:
    StoneForge(Node area, std::function<void(const Value& recipe)> compose);
    StoneForge(const StoneForge&) = delete;

    void refresh() const { recipes_.refresh(); }
    void refreshDots() const;

private:
    void showRecipe(Node cell, const Value& recipe) const;

    std::function<void(const Value& recipe)> compose_;
    Com_listView groups_, recipes_;
};
