/*
 * Dresses nodes with an item's name, its icon or the mark of a pick, leaving the icon itself to
 * MyUtil and Com_item.
 */
#include "app/ui/items/item_face.h"

#include "app/manager/TipsManager.h"
#include "app/myutil/items.h"
#include "app/myutil/texts.h"

void showItemName(Node text, const Value& itemId) {
    text.as<Text>().set(Com_item::getItemName(itemId)).setColor(MyUtil::getItemQualityColor4b(itemId));
}

Com_item showItemRecord(Node place, const Value& item, const Value& count) {
    // Holds the record itself, so the tip shows this piece and not just its kind.
    auto showTip = [item] { TipsManager::show(item["id"], item); };
    return MyUtil::setItemInfo(
        place, {.id = item["id"], .count = count ? count : item["count"], .is_bind = item["isBinded"].i(), .clickCall = showTip});
}

void showPicked(const Com_item& cell, bool picked) {
    constexpr std::string_view kTick = "img_picked";
    constexpr float kSide = 30;
    constexpr int kOverMarks = 100;
    cell.setSelected(picked);
    // The tick is made at the first pick and afterwards only shown or hidden, so repeated calls do
    // not pile up images.
    if (picked && !cell.child(kTick))
        cell.add(Image::create("check.on").setSize({kSide, kSide}).setAnchor({1, 0}).setPosition(cell.width(), 0), kOverMarks, kTick);
    cell.child(kTick).setVisible(picked);
}
