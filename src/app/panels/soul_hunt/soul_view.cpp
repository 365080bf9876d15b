/*
 * Draws souls and their fragments and opens the soul tip, for pages of either edition. The
 * functions keep no state: nodes, item and edition come in as arguments. A panel goes through
 * bindFragments once, and showFragments then refreshes its count.
 */
#include "app/panels/soul_hunt/soul_view.h"

#include "app/manager/TipsManager.h"
#include "app/ui/art/worded_art.h"
#include "app/ui/window.h"

namespace SoulView {

void showIcon(Node image, const Value& itemId, const MyUtil::EffectOptions& effect, bool big) {
    // The image is reused for different souls, and one without a quality effect would otherwise
    // keep its predecessor's.
    MyUtil::removeBinEffectFrom(image);
    image.as<Image>().load(ItemConst::getItemIconPath(itemId, big));
    if (Value id = ItemConst::getLieHunQualityEffectId(itemId)) MyUtil::showBinEffect(id, image, effect);
}

void showPortrait(Node holder, const Value& itemId) {
    showArtOver(holder.get("bg"), ItemConst::getLieHunQualityBg(itemId));
    Node icon = holder.get("img_icon").setVisible(!ItemConst::getItemName(itemId).empty());
    showIcon(icon, itemId, {.offset = {0, -3}, .blend = true}, true);
}

// Entries 2 and 3 come back as a pair if 3 is present, otherwise entry 2 alone: 10 and 20 give the
// list 10, 20.
Value valueOf(const Value& magic) { return magic[3] ? List{magic[2], magic[3]} : magic[2]; }

Value greenButton(std::string_view text, std::function<void()> call) {
    Value button = TipsManager::tipButton(text, std::move(call));
    button.set("norImg", "btn_green_1.png");
    button.set("preImg", "btn_green_2.png");
    return button;
}

void openTip(const SoulEdition& edition, const Value& itemId, int level, const Value& actions) {
    LayerManager::open("Panel_liehun_tips", {{"id", itemId}, {"level", level}, {"actions", actions}, {"b_type", edition.b_type}});
}

void bindFragments(Node panel, const SoulEdition& edition) {
    panel.get<Image>("Image_4").load(ItemConst::getItemIconPath(edition.fragment));
    panel.get<Text>("txt_fragment").set(edition.texts.fragmentTitle);
    MyUtil::regisTouchTipsListener(panel, {{"title", edition.texts.fragmentTitle}, {"desc", edition.texts.fragmentDescription}});
    showFragments(panel, edition);
}

void showFragments(Node panel, const SoulEdition& edition) {
    panel.get<Text>("txt_money").set(std::to_string(net().getAllItemCountById({}, edition.fragment)));
}

}  // namespace SoulView
