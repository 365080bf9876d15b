// A few items side by side around the middle of their list, which becomes as wide as they are.
//
//     <List name="list_reward" w="440" h="79" scrollbar="no"><Item w="79" h="79" pad="0"/></List>
#pragma once
#include <cmath>
#include <vector>

#include "app/myutil/items.h"
#include "app/ui/widgets/Com_listView.h"

inline void showCentredItems(Node list, const std::vector<MyUtil::ItemInfo>& items, float gap) {
    float middle = list.box().x + list.width() / 2;
    float width = static_cast<float>(items.size()) * (list.height() + gap) - gap;      // the cells are square
    if (!items.empty()) list.setSize({width, list.height()}).setX(middle + (list.anchor().x - 0.5f) * width);
    Com_listView(list, items.size(), {.spaceX = gap},
                 [items](Node cell, const Value&, int index) { MyUtil::setItemInfo(cell, items[static_cast<size_t>(index) - 1]); });
}

// The same for <Rewards/>, in the middle of a parent that is so wide. They take no more than "most" of it.
inline void showCentredRewards(Node list, const Value& rewards, float parentWidth, float most) {
    constexpr float kEach = 70;
    list.setSize({std::min(static_cast<float>(rewards.size()) * kEach, most), list.height()});
    list.setAnchor({0.5f, list.anchor().y}).setX(parentWidth / 2);
    MyUtil::showItems(list, rewards);
}

// In an upright grid whose last row is not full, moves that row's cells to the middle. Once, after the list was made.
inline void centreLastRow(const Com_listView& grid) {
    const Node row = grid.getRowWightByIndex(grid.getItemNums());
    const Node last = grid.getItemAtIndex(grid.getItemNums());
    if (grid.horizontal() || row == last) return;
    const float left = row.children().front().box().x;
    const float right = row.width() - last.box().x - last.width();
    for (const Node& cell : row.children()) cell.setX(cell.x() + std::floor((right - left) / 2));
}
