// The people of a map, who are always there, and what lies on its ground.
#include "app/net/NetClient.h"

#include "app/const/Const.h"
#include "app/const/GlobalDef.h"
#include "app/const/ItemConst.h"
#include "app/manager/config/items.h"
#include "app/manager/config/monsters.h"
#include "app/net/state/own_values.h"
#include "native/world/ghosts.h"

using namespace Const;

// A row without initX has no place on the map, so it adds nobody here.
void WorldState::_addNpcs(const Value& mapId) const {
    for (const Value& row : GameConfigManager::getGameNpcsByMapId(mapId).items())
        if (row["initX"]) _addNpc(row);
}

// A given tile replaces the row's own position. The initX test is in _addNpcs only, so a direct
// call also adds a person whose row has no position.
void WorldState::_addNpc(const Value& row, std::optional<Tile> tile) const {
    CCNetGhost ghost = CCNetGhost::create();
    static constexpr std::initializer_list<ValueSource> kSources = {
        {net_id, "id"},   {net_template_id, "id"}, {net_name, "name"},   {net_x, "initX"},  {net_y, "initY"},
        {net_dir, "dir"}, {net_img_name, "title"}, {net_cloth, "resId"}, {net_level, "lv"},
    };
    // Must run before the tile is applied, since it writes net_x and net_y even when the row lacks
    // them.
    takeValues(ghost, row, kSources);
    if (tile) {
        ghost.set(net_x, tile->x);
        ghost.set(net_y, tile->y);
    }
    ghost.set(net_type, GHOST_NPC);
    ghost.set(net_scale, G_AVATAR_NPC_SCALE);
    ghost.set(net_height, row["modelheight"] ? row["modelheight"] : Value(-1));
    ghost.set(net_touch, row["hitPixes"] == 1);
    ghost.set(net_pk_relation, PK_FRIEND);
    NetCC::addNetGhost(ghost, row["id"]);
}

// Drops -----------------------------------------------------------------------------------------------------------

void WorldState::_addDropItems(const Value& msg) const {
    // A result of 1 makes the drops the player's own, unless a drop names its owner itself.
    for (const Value& drop : msg["list"].items()) _addDropItem(drop, msg["result"] == 1, true);
}

void WorldState::_addDropItem(const Value& drop, bool mine, bool animated) const {
    Value row = GameConfigManager::getItemInfo(drop["chrId"]);
    // An item without a config row gets no ghost, so it never shows on the ground.
    if (!row) return;
    // A named owner overrides the argument both ways: mine = true with another player's id becomes
    // false.
    if (std::string owner = drop["playerId"].str(); !owner.empty()) mine = owner == net().mId;
    bool showsEffect = row["effect"] && row["dropPos"];            // in place of an icon

    CCNetGhost ghost = CCNetGhost::create();
    takeValues(ghost, drop, {{net_id, "id"}, {net_template_id, "chrId"}, {net_x, "x"}, {net_y, "y"}});
    takeValues(ghost, row, {{net_itemtype, "quality"}, {net_ceffect, "dropitemQ"}});
    ghost.set(net_type, GHOST_ITEM);
    ghost.set(net_name, ItemConst::getRealName(row["name"]));
    ghost.set(net_item_owner, mine ? 1 : 0);
    // Set apart from the tables above, because takeValues would turn a missing count into 0 and
    // one piece is meant.
    ghost.set(net_show_count, drop.has("count") ? drop["count"] : Value(1));
    ghost.set(net_img_name, showsEffect ? "" : ItemConst::getItemIconPath(drop["chrId"]));
    ghost.set(net_create_time, 0);
    ghost.set(net_dead, 0);
    ghost.set(net_state, animated ? 1 : 0);
    if (animated) {                                // it flies from here
        // For an item in flight the two health keys carry the starting point; without animation
        // they stay unset.
        ghost.set(net_hp, drop["startX"]);
        ghost.set(net_maxhp, drop["startY"]);
    }
    NetCC::addNetGhost(ghost, drop["id"]);
}
