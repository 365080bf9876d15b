// What stands on the map. The server tells who comes into sight, dies, revives and leaves; people and the ways to other
// maps belong to the map itself.
#pragma once
#include <optional>

#include "native/world/ghost.h"
#include "native/world/tile.h"

struct WorldState {
    // Onto a map, or to another place of the same one. The first time after a login the game's scene begins.
    void doEnterMap(const Value& mapId, int x, int y, int direction);

    // The own figure
    void _addMainGhost();                          // from the login records
    void initBuffs() const;                        // and what glows around it, once it stands on its first map

    // Who comes into sight
    void _addUsers(const Value& player) const;
    void _addMonster(const Value& monster) const;
    void _addNpcs(const Value& mapId) const;
    void _addNpc(const Value& row, std::optional<Tile> tile = {}) const;       // there in place of where the row says
    void _addDropItem(const Value& drop, bool mine, bool animated) const;      // mine: the player may pick it up
    void _addDropItems(const Value& msg) const;    // that have just fallen
    void _addTrap(const Value& trap) const;

    // What becomes of them
    void _avatarDie(const Value& msg) const;
    void _avatarReliveResp(const Value& msg) const;
    void _ghostRemove(const Value& id) const;
};
