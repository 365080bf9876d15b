// Loads the design tables, each at the moment that its declaration names.
#define LIST_THE_TABLES                            // before any include: see config/table.h
#include "app/manager/config/GameConfigManager.h"

namespace GameConfigManager {

static void loadAll(When when) {
    for (Table* table : allTables())
        if (table->when() == when) table->load();
}

void load() {
    for (Table* table : allTables()) table->drop();
    loadAll(When::start);
    init();
}

void init() {
    readGlobals();
    explainPictures();
}

void secondLoadData() { loadAll(When::second); }

}  // namespace GameConfigManager
