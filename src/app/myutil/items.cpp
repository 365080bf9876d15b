/*
 * Fills places in windows with icons of items and skills. iconIn finds the icon of a kind in a
 * place or makes it, so a place that is filled again keeps one of each kind; the functions then
 * set its data and, where needed, hide the other kind. itemsOf brings the different ways of
 * writing items into one list, which showItems lays out cell by cell.
 */
#include "app/myutil/items.h"

#include <algorithm>

#include "app/manager/config/skills.h"
#include "app/myutil/rich_texts.h"
#include "app/net/NetClient.h"
#include "app/ui/items/centred_items.h"
#include "app/util.h"

namespace MyUtil {

namespace {

constexpr std::string_view kIcon = "icon", kMode = "modeIcon", kSkill = "skillicon";

// Its middle and, in a place that has a size, as large as that.
template <class Icon> Icon iconIn(Node place, std::string_view name) {
    // An icon that is found is returned as it is, without a new size or position.
    if (Node found = place.child(name)) return Icon(found.id());
    Icon made = Icon::create();
    Size room = place.size();
    // The shorter side counts: a place of 100 by 80 gets an icon of 80 at (50, 40). A place
    // without a size leaves the icon its default one.
    if (float side = std::min(room.w, room.h); side > 0) made.setSide(side);
    place.add(made, 0, name).setPosition(room.w / 2, room.h / 2);
    return made;
}

// Takes a record, a pair of id and count, a list of these, or a text, and appends to "found". The
// pair is tested before the general list, which would otherwise take id and count for two items.
void collect(const Value& items, std::vector<ItemInfo>& found) {
    if (items.isRecord())
        found.push_back({items.has("itemId") ? items["itemId"] : items["id"], items.has("count") ? items["count"] : Value(1)});
    else if (items.isList() && items[1].isText() && items[2].num() > 0) found.push_back({items[1], items[2].num()});
    else if (items.isList()) {
        for (const Value& item : items.items()) collect(item, found);
    } else {
        // Both "|" and ";" part the items, and a missing count is 1: "1001,5|1002" gives five of
        // 1001 and one of 1002. Pieces without an id are dropped.
        std::string text = items.str();
        std::replace(text.begin(), text.end(), '|', ';');
        for (const std::string& item : util::split(text, ";")) {
            auto parts = util::split(item, ",");
            if (!parts.empty() && !parts[0].empty()) found.push_back({parts[0], parts.size() > 1 ? numberOf(parts[1], 1) : 1});
        }
    }
}

}  // namespace

Com_item setItemInfo(Node place, const ItemInfo& info) {
    if (!place) return {};
    Com_item icon = iconIn<Com_item>(place, kIcon);
    // An id with "_" in it counts as unbound, unless the caller says otherwise through is_bind.
    bool unbound = info.id.str().find('_') != std::string::npos;
    icon.set({.itemId = info.id,
              .count = info.count,
              .minCount = info.min_count,
              .quality = info.quality,
              .isBind = info.is_bind ? info.is_bind : Value(!unbound),
              .showEffect = info.showEffect,
              .hideEquipEffect = info.hideEquipEffect,
              .autoClick = true,
              .clickCall = info.clickCall});
    // The place may have shown a skill or a mode icon before, and those functions hide this one.
    icon.setVisible(true);
    place.child(kSkill).setVisible(false);
    return icon;
}

// Only looks: unlike setItemInfo it makes no icon where there is none.
Com_item getItemIcon(Node place) { return Com_item(place.child(kIcon).id()); }
Com_item setModeItem(Node place) {
    place.child(kIcon).setVisible(false);
    return iconIn<Com_item>(place, kMode).updateItem();
}

std::vector<ItemInfo> itemsOf(const Value& items) {
    std::vector<ItemInfo> found;
    collect(items, found);
    return found;
}

void showItems(Node list, const Value& items) {
    std::vector<ItemInfo> all = itemsOf(items);
    // The cells get their own copy of the items, as they may be filled after this function has
    // returned. Their index counts from 1, the vector's from 0.
    Com_listView strip(list, all.size(), {.fadeIn = false},
                       [all](Node cell, const Value&, int index) { setItemInfo(cell, all[static_cast<size_t>(index - 1)]); });
    centreLastRow(strip);
    const bool fits = strip.innerSize().w <= strip.width() && strip.innerSize().h <= strip.height();
    strip.setNoMove(fits);                         // a drag then moves the list that it stands in
}

Com_skill setSkillModeInfo(Node place, const SkillInfo& info) {
    Value row = GameConfigManager::getSkillById(info.skillId);
    Com_skill icon = iconIn<Com_skill>(place, kSkill);
    icon.setData({.skillId = info.skillId, .isJpg = info.isJpg, .hideBox = info.hideBox}).regisTouchTips().setVisible(true);
    // Name and description are filled only where the place has such nodes, and texts in info win
    // over the skill's row.
    if (Node name = place.child("txt_name")) name.as<Text>().set((info.name ? info.name : row["name"]).str());
    if (Node desc = place.child("txt_desc")) {
        std::string text = info.desc ? info.desc.str() : row["desc"].str() + row["desc1"].str();
        // An earlier rich text is handed in again, and the result gets the name under which the
        // next call looks for it.
        UIRichText rich(desc.child("rich_txt").id());
        rich = setItemRicTxt(rich, desc, 1, {.width = info.txtWidth, .fontSize = 20, .anchor = Vec2{0, 1}, .str = text});
        // The anchor is the upper left corner, so the text begins 3 below the top and grows
        // downwards.
        rich.setName("rich_txt").setY(desc.height() - 3);
    }
    return icon;
}

Com_skill setSkillInfo(Node place, const Value& prefix, bool isJpg) {
    Value learnt = net().skillInfo[prefix]["id"];
    // A skill not learnt yet is shown by its id for level 0, and by the next id if there is no
    // such row: prefix 12 tries 12000, then 12001.
    int64_t id = learnt ? learnt.i64() : prefix.i64() * 1000;
    if (!GameConfigManager::getSkillById(id)) id = prefix.i64() * 1000 + 1;
    Com_skill icon = iconIn<Com_skill>(place, kSkill);
    icon.setData({.skillId = id, .isJpg = isJpg}).regisTouchTips().setVisible(true);
    place.child(kIcon).setVisible(false);
    return icon;
}

// The icon that a place is or has; a new one otherwise.
static Node shownIcon(Node parent) {
    // An empty parent comes back as it is, so the callers below get an empty icon and stop there.
    if (!parent || scene::isKind(parent, "Com_item")) return parent;
    return iconIn<Com_item>(parent, "Com_item");
}

Com_itemById showItem(Node parent, const Value& idOrName, Callback<void(Com_itemById, const Value&)> known) {
    Com_itemById icon(shownIcon(parent).id());
    // Without an id the icon is still made and returned, for the caller to fill.
    if (icon && idOrName) icon.setID(idOrName, std::move(known));
    return icon;
}

Com_item showItemByPos(Node parent, const Value& container, const Value& slot, PosOptions options) {
    Com_item icon(shownIcon(parent).id());
    if (!icon) return icon;
    icon.setOtherPlayer(options.isOtherPlayer);
    // Without a slot the icon is tied to no position and returned as it stands.
    if (slot) icon.setPos(container, slot, options.noListenItemChange);
    return icon;
}

}  // namespace MyUtil
