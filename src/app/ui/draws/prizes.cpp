/*
 * Fills lists with item cells that carry an icon and a coloured name. Both entry points read the
 * items through MyUtil::itemsOf and draw them with fill(). showPrizeLines() first sizes the list
 * to its lines, and afterwards restacks the visible lists of its parent.
 */
#include "app/ui/draws/prizes.h"

#include <algorithm>

#include "app/myutil/items.h"
#include "app/ui/items/centred_items.h"
#include "app/ui/widgets/Com_listView.h"

namespace {

constexpr Size kCell{110, 102};                    // of <Prizes/>
constexpr float kGap = 6;

// There is one gap fewer than cells: three cells of 110 span 3 * 116 - 6 = 342.
float spanOf(int cells, float side) { return static_cast<float>(cells) * (side + kGap) - kGap; }

void fill(Node list, const std::vector<MyUtil::ItemInfo>& prizes) {
    Com_listView view(list, prizes.size(), {.fadeIn = false}, [prizes](Node cell, const Value&, int index) {
        const MyUtil::ItemInfo& prize = prizes[static_cast<size_t>(index - 1)];
        MyUtil::setItemInfo(cell.get("node_item"), prize);
        auto [name, color] = ItemConst::getNameAndColor(prize.id);
        cell.get<Text>("txt_name").set(name).setColor(color);
    });
    centreLastRow(view);
    view.setNoMove(view.innerSize().h <= view.height());
}

void stackInMiddle(Node holder) {
    // Starting at minus one gap leaves a gap only between lists. In a holder 400 high, lists of
    // 102 and 210 make 318, so the top is at 359 and 41 stay free on both sides.
    float height = -kGap;
    for (Node list : holder.children())
        if (list.visible()) height += list.height() + kGap;
    float top = (holder.height() + height) / 2;
    for (Node list : holder.children()) {
        if (!list.visible()) continue;
        list.setAnchor({0.5f, 1}).setPosition(holder.width() / 2, top);
        top -= list.height() + kGap;
    }
}

}  // namespace

void showPrizes(Node list, const Value& items) { fill(list, MyUtil::itemsOf(items)); }

void showPrizeLines(Node list, const Value& items, int perLine) {
    std::vector<MyUtil::ItemInfo> prizes = MyUtil::itemsOf(items);
    int count = static_cast<int>(prizes.size());
    list.setVisible(count > 0);
    if (count > 0) {
        perLine = std::clamp(perLine, 1, count);
        // The line count rounds up: seven prizes at three a line need (7 + 2) / 3 = 3 lines. The
        // clamp above rules out a division by zero and narrows the list when there are fewer
        // prizes than places.
        list.setSize({spanOf(perLine, kCell.w), spanOf((count + perLine - 1) / perLine, kCell.h)});
        fill(list, prizes);
    }
    stackInMiddle(list.parent());
}
