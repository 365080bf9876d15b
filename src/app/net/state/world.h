// What the server's messages do to the entities of the map.
#pragma once
#include "native/world/ghost.h"

struct WorldState {
    void doEnterMap(const Value& mapId, int x, int y, int direction);

    // The own figure
    void _addMainGhost();                          // from the login records
    void _setPlayerAtr(const Value&, bool = false) {}          // attributes of any entity; true raises no event
    void dealStatusChange(const Value&) {}         // numbered states, most of them red dots
    void updateSelfWear(int) {}                    // the place of equipment that changed
    void updateAvatarShow(const CCNetGhost&, bool) {}
    void updateSelfWingByLv(const Value&) {}
    void updateSelfYuanSuWingByLv(const Value&) {}
    void updateRuMoEffectShow(const Value&) {}     // the demon form of a player
    void createMyHeroYuanSuEffect() {}             // the element pet's aura on the pet

    // Entities in sight
    void _addUsers(const Value&) {}
    void _addMonster(const Value&) {}
    void _addTrap(const Value&) {}
    void _addHero(const Value&) {}
    void addMyHero() {}
    void addEyeHero(const Value& = {}) {}          // the spirit pet; without a record the player's own
    void _addDropItem(const Value&, bool, bool) {} // "mine", "animated"
    void _addDropItems(const Value&) {}
    void _avatarDie(const Value&) {}
    void _avatarReliveResp(const Value&) {}
    void _ghostRemove(const Value&) {}
    void ghostRemoveEyePet(const Value& = {}) {}
    void onAvatrTranser(const Value&, const Value&) {}         // takes another look; 0 ends it
    void doWearAndTakeOffCloth(const Value&) {}
    void updateOtherWing(const Value&) {}          // {strValue = player, intValue = level, intValue2 = the one that shows}
    void updateOtherYuanSuWing(const Value&) {}
    void updateMJNpcTitle() {}
};
