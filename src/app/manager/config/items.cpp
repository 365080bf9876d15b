/*
 * Finds the row of an id across equipment, items and runes, and picks level pills. getItemInfo
 * looks up the id without its underscore, while checkIsEquip and checkIsFuWen take it as given.
 * The pills are gathered from itemConfigs, sorted and kept there under "level2id", where
 * getDanByLevel reads them.
 */
#include "app/manager/config/items.h"

#include "app/MyLog.h"

namespace GameConfigManager {

void loadItemCfg() { itemConfigs.loadOnce(); }
void loadEquipCfg() { equipConfigs.loadOnce(); }

std::string plainItemId(const Value& id) {
    std::string plain = id.str();
    std::erase(plain, '_');
    return plain;
}

Value getItemInfo(const Value& id) {
    if (id.isNothing()) return {};
    std::string plain = plainItemId(id);
    // The order decides when an id stands in several tables: equipment comes before items, items
    // before runes.
    for (Table* table : {&equipConfigs, &itemConfigs, &gameSkillFuWen})
        if (Value row = (*table)[plain]) return row;
    trace("msg", "==================道具表中没有此道具=============: " + plain);
    return {};
}

bool checkIsEquip(const Value& id) { return bool(equipConfigs[id]); }
bool checkIsFuWen(const Value& id) { return bool(gameSkillFuWen[id]); }

Value getAllLevelDan() {
    Value ids = Value::list();
    for (const Value& row : itemConfigs.rows().items())
        if (row["type"].i() == 70) ids.push(row["id"]);
    return ids;
}

static Value initLevelDan() {
    Value pills = Value::list();
    for (const Value& id : getAllLevelDan().items())
        if (Value level = itemConfigs[id]["useMPPar"][1][1]) pills.push({{"level", level.num()}, {"id", id}});
    // Highest first, so that getDanByLevel can stop at the first pill that fits: of 80, 60 and 40,
    // level 75 gets 60.
    pills.sort([](const Value& a, const Value& b) { return a["level"].num() > b["level"].num(); });
    return pills;
}

Value getDanByLevel(const Value& level) {
    if (level.isNothing()) return {};
    for (const Value& pill : itemConfigs.made("level2id", initLevelDan).items())
        if (pill["level"].num() <= level.num()) return pill["id"];
    return {};
}

}  // namespace GameConfigManager
