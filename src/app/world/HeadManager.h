// What stands over the heads: names with their colours, guilds, titles, signs and count-downs.
//
// The native part makes the lines ("mNameLabel", "mOtherLabel", "mOther1Label") and asks for the rest whenever it has
// written a name. Everything added here is found again by its name, so a plate can be dressed any number of times.
#pragma once
#include "engine/widgets.h"

namespace HeadManager {

// Players
void show_player_title(const Value& id, Node plate = {});
void updateNameColor(const Value& id, Node plate = {});
void updateChenghao(const Value& id, Node parent = {});        // the title, also of a monster

// The rest
void set_hero_title(const Value& id, Node plate = {});         // a pet
void set_monster_name(const Value& id, Text label);
void set_npc_name(const Value& id, Text label);
void show_npc_label(const Value& id);              // when the boss of this NPC comes
void set_item_name(const Value& id, Text label = {});          // a drop; one that the player wants is then picked up

}  // namespace HeadManager
