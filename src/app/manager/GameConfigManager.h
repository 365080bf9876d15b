// The design tables of the game. Each family of tables has its own header; include the one you read, or this one
// for all. How tables are declared: config/table.h.
#pragma once
#include "app/manager/config/globals.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/items.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/skills.h"
#include "app/manager/config/texts.h"

namespace GameConfigManager {

void load();                                       // empties every table, loads those that load at the start, ends with init()
void init();
void secondLoadData();                             // the tables of "second", each time afresh

}  // namespace GameConfigManager
