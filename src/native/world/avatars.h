// The figures on the map, their selection and the effects of skills.
#pragma once
#include "native/world/avatar.h"

namespace CCGhostManager {

Avatar getMainAvatar();                            // one object from login to logout
Avatar getPixesAvatarByID(const Value& id);        // of a player, monster, NPC or pet
Avatar getPixesGhostByID(const Value& id);         // of any kind
Avatar getPixesTrapById(const Value& id);
Avatar getPixesFollowerById(const Value& id);
int PlayerGhostCount();                            // other players that are drawn

void selectSomeOne(const Value& id);               // raises event 15 (id) before it returns
Value ghostAt(Vec2 screenPoint);                   // the id of who is touched there, or nothing

// An effect for an owner, by kind:
//   1 on its body (layer 0 below, 1 above; place 1 the middle, 2 over the head)      5 footprints: the count stands in "direction"
//   2 on the map (layer; place 1 where the owner is, else the target tile)           6 on the map, following the owner
//   3 spikes in a row toward the direction (count, ms between them)                  4, 10 flies to the target: "total" is its speed
// A target of 0, 0 is the owner's tile. Without a total the effect plays once.
void castSkill(const Value& owner, int direction, float x, float y, int kind, int effect, double delay, double total, double fifth = 1,
               double sixth = 0);
void shakeScene(double delay);                     // after so many ms the whole map trembles for a moment
void remAllEffect();
void remAllSkill();

}  // namespace CCGhostManager
