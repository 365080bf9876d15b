// How players look: what they wear, what a transformation or the map makes of it, and the signs over their heads.
//
// A record holds what somebody has (net_cloth_res, net_fashion_cloth ...); these work out what is drawn (net_cloth ...).
// With "notify" the figure changes at once.
#pragma once
#include "native/world/ghost.h"

struct AppearanceState {
    // Some maps hide who others are.
    bool mapShieldOtherAll() const;
    bool mapShieldTitle() const;
    bool mapShieldName() const;
    bool mapShieldAvatar() const;

    void updateAvatarShow(const CCNetGhost& ghost, bool notify) const;
    void updateWingEffectShow(const CCNetGhost& ghost, bool notify) const;
    void updateFabaoShow(const CCNetGhost& ghost, bool notify) const;
    void updateZhenfaShow(const CCNetGhost& ghost) const;          // the formation
    void updateNeZhaShow(const CCNetGhost& ghost) const;           // the light of one transformation
    void updateShenShouEffectShou(const CCNetGhost& ghost) const;  // the divine beast
    void updateRuMoEffectShow(const Value& id) const;              // the demon form
    void onAvatrTranser(const Value& id, const Value& figure) const;   // takes another figure; 0 ends it

    void doWearAndTakeOffCloth(const Value& change) const;         // of another player
    void updateSelfWear(int place) const;                          // the place of equipment that changed
    void updateOtherWing(const Value& change) const;               // {strValue = player, intValue2 = the level that shows}
    void updateOtherYuanSuWing(const Value& change) const;
    void updateSelfWingByLv(const Value& level) const;
    void updateSelfYuanSuWingByLv(const Value& level) const;

    // Name plates
    void showAvatarMapTitle(const Value& id = {}, const Value& title = {}) const;  // nobody: the player; no title: none
    void updatePlayerScore(const Value& id, const Value& score) const;
    void updateSelfKill(int kills = 0, int total = 0) const;
    void updateMJNpcTitle() const;
};
