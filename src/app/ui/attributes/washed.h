// The attributes that washing gave a piece of beast equipment: the entries of "list" in its record.
#pragma once
#include "app/manager/config/strengthen.h"

struct WashedAttribute {
    const char* id = nullptr;                      // null for an entry that says nothing
    Value level, value;                            // no value for a level that the table lacks

    explicit WashedAttribute(const Value& entry) : level(entry["intValue"]) {
        constexpr const char* kByKind[]{"mixAttack_zl_a",  "mixDefense_zl_a", "hp_zl_a",
                                        "hpRecovery_zl_a", "shensheng_zl_a",  "baojishanghai_zl_a"};
        int kind = entry["intValue2"].i();
        if (!entry || kind < 0 || kind >= static_cast<int>(std::size(kByKind))) return;
        id = kByKind[kind];
        value = GameConfigManager::getBeastAttributeByLvAndProp(level, id);
    }
};
