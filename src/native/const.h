// Numbers that the map, its entities and their figures share with the rest of the client.
#pragma once
#include "native/attributes.h"

namespace Const {

// Moving
inline constexpr int move_to_pos = 0, walk_to_pos = 1, move_to_npc = 2, walk_to_npc = 3, move_to_ghost = 4, move_to_fight = 5,
    touch_to_pos = 6;
inline constexpr int DIR_UP = 0, DIR_UP_RIGHT = 1, DIR_RIGHT = 2, DIR_DOWN_RIGHT = 3, DIR_DOWN = 4, DIR_DOWN_LEFT = 5,
    DIR_LEFT = 6, DIR_UP_LEFT = 7;
inline constexpr int TILE_CENTER_WIDTH = 35, TILE_CENTER_HEIGHT = 24;   // half a tile

// Entities of the map
inline constexpr int GHOST_NPC = 500, GHOST_PLAYER = 501, GHOST_MONSTER = 502, GHOST_ITEM = 503, GHOST_HERO = 504,
    GHOST_NEUTRAL = 505, GHOST_TRAP = 506, GHOST_ROBOT = 507, GHOST_DART = 508, GHOST_MINERAL = 509, GHOST_MONNPC = 510,
    GHOST_FOLLOWER = 511, GHOST_THIS = 999;
inline constexpr int PK_FRIEND = 0, PK_ENEMY = 1, PK_NEUTRAL = 2, PK_COLLECT = 3;

// Values of a drawn avatar, by position in the native part. The disable values count the buffs that forbid something.
inline constexpr int avatar_type = 0, avatar_state = 1, avatar_x = 2, avatar_y = 3, avatar_dir = 4, avatar_target_x = 5,
    avatar_target_y = 6, avatar_automove_flag = 7, avatar_deadanim = 8, avatar_render_start_frame = 9,
    avatar_render_end_frame = 10, avatar_disable_pre = 11, avatar_disable_run = 12, avatar_disable_move = 13,
    avatar_disable_attack = 14, avatar_disable_magic = 15, avatar_disable_fly = 16, avatar_yincang = 17, avatar_freeze = 18,
    avatar_attr_max = 50;
inline constexpr int STATE_IDLE = 0, STATE_WALK = 1, STATE_RUN = 2, STATE_ATTACK = 3, STATE_ATTACK2 = 4, STATE_ATTACK3 = 5,
    STATE_ATTACK4 = 6, STATE_YINCHANG = 7, STATE_CAIJI = 7, STATE_DIE = 8, STATE_COUNT = 10;
inline constexpr int STATUS_TYPE_YINCANG = 0, STATUS_TYPE_FREEZE = 1, STATUS_TYPE_YINSHEN = 2;

// Groups of numbered pictures
inline constexpr int BIZ_GROUP_CLOTH = 0, BIZ_GROUP_WEAPON = 1, BIZ_GROUP_WING = 2, BIZ_GROUP_EFFECT = 3;

}  // namespace Const
