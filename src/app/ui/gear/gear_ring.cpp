/*
 * Fills one slot at a time from a worn container and lets the player change what is in it. show()
 * must be called again after each change, as nothing here listens for events. With a request to
 * wear by, getHeightEquip() searches the bag both for the marks and again at the tap, so a tap
 * acts on the bag as it is then.
 */
#include "app/ui/gear/gear_ring.h"

#include "app/manager/TipsManager.h"
#include "app/manager/config/items.h"
#include "app/manager/guide/growth.h"
#include "app/net/state/item_place.h"
#include "app/ui/gear/take_off.h"
#include "app/ui/window.h"

void GearRing::show(Node slot, int place) const {
    constexpr int kNoCount = 999;
    const Value worn = net().getItemInfo(container, place);
    const bool hasBetter = bool(getHeightEquip(place));
    slot.get("img_up").setVisible(!worn && hasBetter);
    for (const char* sign : {"text", "img_icon"}) slot.child(sign).setVisible(!worn);
    // The ring is often a temporary, so the handlers hold a copy of it rather than "this". The
    // slot takes taps only while empty; once something is worn, the icon's own click opens the
    // tip.
    if (wearRequest) slot.onClick([ring = *this, place] { ring.wear(ring.getHeightEquip(place)); }).setTouchable(!worn);

    const Node holder = slot.get("node_item");
    holder.setVisible(bool(worn));
    if (!worn) return;
    // An icon from an earlier call is used again, so repeated calls do not pile up icons in the
    // holder.
    Com_item icon = MyUtil::getItemIcon(holder);
    if (!icon) icon = MyUtil::setModeItem(holder);
    icon.updateItem({.itemInfo = worn, .minCount = kNoCount, .clickCall = [ring = *this, place] { ring.handleEquipClicked(place); }});
    icon.setIsBetter(hasBetter);
}

Value GearRing::getHeightEquip(int place) const {
    if (!wearRequest) return {};
    Value best;
    // The mark rises with each find. Against a worn 50, a bag of 40, 70 and 60 yields 70: 40 fails
    // at once, and 60 fails against the new mark. Of equal scores the first found stays.
    double toBeat = net().getItemInfo(container, place)["scoreVP"].num();
    for (const auto& [slot, item] : net().getBagItemInfo().fields()) {
        if (item["scoreVP"].num() <= toBeat) continue;
        const Value row = GameConfigManager::getItemInfo(item["id"]);
        if (row["place"] != place || !GuideManager::mayWear(container, row)) continue;
        best = item;
        toBeat = item["scoreVP"].num();
    }
    return best;
}

void GearRing::handleEquipClicked(int place) const {
    // Read again at the tap, since the piece may have been taken off after the slot was drawn.
    const Value worn = net().getItemInfo(container, place);
    if (!worn) return;
    List buttons;
    if (const Value better = getHeightEquip(place)) {
        const Value replace = TipsManager::tipButton(LangConst("common_replace"), [ring = *this, better] { ring.wear(better); });
        replace.set("norImg", "btn_green_1.png");
        replace.set("preImg", "btn_green_2.png");
        buttons.push(replace);
    }
    const Record piece{{"posX", container}, {"itemId", worn["id"]}};
    buttons.push(takeOffButton(piece));
    TipsManager::showTips({{"itemInfo", worn}, {"itemId", worn["id"]}, {"posX", container}, {"posY", place}}, buttons);
}

void GearRing::wear(const Value& piece) const {
    constexpr int kByItsPlace = -1;
    // A tap on an empty slot with no fitting piece in the bag ends here, and nothing is sent.
    if (!piece) return;
    net().sendPbMsg(wearRequest, itemPlace(piece, "intValue3", kByItsPlace));
}
