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

// An effect for an owner. What "fifth" and "sixth" are depends on its kind (effect_kind.h):
//   OnBody       layer: 0 below the figure, 1 above; place: 1 its middle, 2 over its head
//   OnMap        layer; place: 1 where the owner is, else the target tile
//   Spikes       how many, in a row toward the direction; ms between them
//   Following    its z on the owner's figure
//   Flying       neither: it flies to the target, and "total" is its speed
//   Footprints   neither: one lies where the owner is
// A target of 0, 0 is the owner's tile. Without a total the effect plays once.
void castSkill(const Value& owner, int direction, float x, float y, int kind, int effect, double delay, double total, double fifth = 1,
               double sixth = 0);
void shakeScene(double delay);                     // after so many ms the whole map trembles for a moment
void remAllEffect();
void remAllSkill();

}  // namespace CCGhostManager
