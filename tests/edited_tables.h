// The design tables are read once for all tests. A test that writes into some names them here, and the next test reads them anew.
#pragma once
#include <vector>

#include "app/manager/config/GameConfigManager.h"

class EditedTables {
public:
    template <class... Tables> explicit EditedTables(Tables&... tables) : tables_{&tables...} {}
    EditedTables(const EditedTables&) = delete;
    ~EditedTables() {
        for (GameConfigManager::Table* table : tables_) table->drop();
    }

private:
    std::vector<GameConfigManager::Table*> tables_;
};
