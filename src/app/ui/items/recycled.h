// What a recycling window shows once the server has recycled: the gains, and a burst on the cell of each picked piece.
#pragma once
#include "app/ui/items/item_picks.h"
#include "app/ui/window.h"

inline constexpr double kRecycleBurstSeconds = 0.3;                // the pieces stay in their cells for as long

// `pieces` are the records that `cells` shows, in its order.
inline void showRecycleGains(const Value& answer, const Value& pieces, const ItemPicks& picks, const Com_listView& cells, Vec2 offset = {}) {
    constexpr int kBurst = 470009;
    LayerManager::open("Panel_recycle_money", {{"text", answer["index"]}});
    for (int index = 1; index <= static_cast<int>(pieces.size()); ++index)
        if (picks.has(pieces[index])) MyUtil::showBinEffect(kBurst, cells.getItemAtIndex(index), {.offset = offset, .loop = 1});
}
