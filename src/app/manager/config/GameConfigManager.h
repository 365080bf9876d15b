// The design tables of the game. Each family of tables has its own header; include the one you read, or this one
// for all. How tables are declared: config/table.h.
#pragma once
#include "app/manager/config/activity.h"
#include "app/manager/config/artefacts.h"
#include "app/manager/config/ascension.h"
#include "app/manager/config/awakening.h"
#include "app/manager/config/boss.h"
#include "app/manager/config/companions.h"
#include "app/manager/config/digging.h"
#include "app/manager/config/elements.h"
#include "app/manager/config/events.h"
#include "app/manager/config/family.h"
#include "app/manager/config/globals.h"
#include "app/manager/config/guide.h"
#include "app/manager/config/hangup.h"
#include "app/manager/config/heros.h"
#include "app/manager/config/honour.h"
#include "app/manager/config/immortal.h"
#include "app/manager/config/invest.h"
#include "app/manager/config/items.h"
#include "app/manager/config/league.h"
#include "app/manager/config/levels.h"
#include "app/manager/config/maps.h"
#include "app/manager/config/monsters.h"
#include "app/manager/config/opensvr.h"
#include "app/manager/config/recharge.h"
#include "app/manager/config/refine.h"
#include "app/manager/config/shop.h"
#include "app/manager/config/skills.h"
#include "app/manager/config/souls.h"
#include "app/manager/config/strengthen.h"
#include "app/manager/config/table.h"
#include "app/manager/config/texts.h"
#include "app/manager/config/treasurehunt.h"
#include "app/manager/config/treasures.h"
#include "app/manager/config/vip.h"
#include "app/manager/config/wardrobe.h"
#include "app/manager/config/welfare.h"
#include "app/manager/config/yuanshen.h"

namespace GameConfigManager {

void load();                                       // empties every table, loads those that load at the start, ends with init()
void init();
void explainPictures();                            // tells the skin what icons without a picture file stand for
void secondLoadData();                             // the tables of "second", each time afresh

}  // namespace GameConfigManager
