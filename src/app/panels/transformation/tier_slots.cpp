/*
 * Draws the gear slots of a tier's page and answers clicks on them. bind must come first: it keeps
 * the page, labels the frames and sets up the hidden icons that later drawing fetches again.
 * initEquipIndex then draws each slot from the worn piece and the tier's ceiling. A click on a
 * slot opens the picker, while a click on a worn piece shows its tips with buttons to replace it
 * or take it off.
 */
#include "app/panels/transformation/tier_slots.h"

#include "app/manager/TipsManager.h"
#include "app/ui/gear/take_off.h"
#include "app/ui/window.h"

static void pickPiece(const TransformationTier& tier, int slot) {
    // The picker wants the place, not the slot. In the demon tier, where places start at 19, slot
    // 2 is sent as place 21.
    const Record args{{"index", slot + tier.gear.firstPlace}, {"max_level", tier.wearableGrade(slot)}, {"b_type", tier.gear.b_type}};
    LayerManager::open("Panel_huashen_wear", args);
}

void TierSlots::bind(Node page) {
    page_ = page;
    for (int slot = 0; slot < tier_.gear.slots; ++slot) {
        const int place = slot + tier_.gear.firstPlace;
        const Node frame = frameOf(slot).onClick([this, slot] { handleEquipIndexClick(slot); });
        frame.get<Text>("txt_type").set(tier_.gear.labelOf(place));
        MyUtil::setItemInfo(frame.get("node_item"), {}).setVisible(false);
        MyUtil::regisTouchTipsListener(frame.get("img_suo"), {{"desc", lockTip(place)}});
    }
}

std::string TierSlots::lockTip(int place) const {
    // The first row that raises this place is the one that opens it; its name and grade fill the
    // tip.
    const Value opening = tier_.rowsRaising(place)[1];
    return formatText("达到<font color='#FF0000'>%s</font>,解锁%d阶%s", {opening["name"], opening["maxlv"].i(), tier_.gear.titleOf(place)});
}

void TierSlots::initEquipIndex() const {
    // Without a row for the current level there are no ceilings to draw from.
    if (!tier_.row()) return;
    for (int slot = 0; slot < tier_.gear.slots; ++slot) refreshEquipIndex(slot);
}

void TierSlots::refreshEquipIndex(int slot) const {
    constexpr int kNoCount = 999;
    const Node frame = frameOf(slot);
    const Value worn = net().getItemInfo(tier_.gear.container, slot);
    const int ceiling = tier_.ceiling(slot);
    // An open slot without a piece shows its label and highest grade. A locked one shows the lock,
    // a worn one its icon.
    const bool isFree = ceiling > 0 && !worn;
    frame.get("img_suo").setVisible(ceiling <= 0);
    frame.get("txt_type").setVisible(isFree);
    frame.get<Text>("txt_state").set(formatText("最高%d阶", {ceiling})).setVisible(isFree);
    const Com_item icon = MyUtil::getItemIcon(frame.get("node_item"));
    icon.setVisible(bool(worn));
    if (worn)
        icon.updateItem({.itemInfo = worn, .minCount = kNoCount, .clickCall = [this, worn, slot] { handleEquipClicked(worn, slot); }});
    // This comes last because it reads the icon's visibility, which was set just above.
    checkIsHeightEquip(slot);
}

// On a worn piece its icon has the mark.
void TierSlots::checkIsHeightEquip(int slot) const {
    const bool hasBetter = tier_.hasBetterPiece(slot);
    const Com_item icon = MyUtil::getItemIcon(frameOf(slot).get("node_item"));
    icon.setIsBetter(hasBetter);
    frameOf(slot).get("img_add").setVisible(hasBetter && !icon.visible());
}

void TierSlots::handleEquipIndexClick(int slot) const {
    // A locked slot has grade 0 and ignores the click.
    if (tier_.wearableGrade(slot) > 0) pickPiece(tier_, slot);
}

void TierSlots::handleEquipClicked(const Value& worn, int slot) const {
    const int container = tier_.gear.container;
    // The button captures the tier and not this, as the tips may outlast the page. The tier is a
    // constant, so the reference stays valid.
    const Value replace = TipsManager::tipButton("替换", [&tier = tier_, slot] { pickPiece(tier, slot); });
    const Value takeOff = takeOffButton({{"posX", container}, {"itemId", worn["id"]}});
    TipsManager::showTips({{"itemInfo", worn}, {"itemId", worn["id"]}, {"posX", container}, {"posY", slot}, {"notContrast", true}},
                          List{replace, takeOff});
}
