// What the native part tells of the world goes to who cares for it; and what hangs on the figures follows their steps.
#pragma once
#include "core/value.h"

namespace GameEvent {

void init();                                       // binds the native events

// An entity does something else, or looks elsewhere.
void do_action(const Value& id, int state, int kind);
void setAvatarScale(const Value& id);              // its figure has just been made
void update_fabao_pos(const Value& id, double seconds);        // its artefact goes where it now belongs

// The companions of players, which are children of the second sprite: "sh_effect" and "rumo_effect".
void update_shenshou_effect(const Value& id);
void update_rumo_effect(const Value& id);
void play_shenshou_action(const Value& id, int state);

}  // namespace GameEvent
