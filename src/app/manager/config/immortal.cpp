/*
 * Finds guard sets by grade and size, and gathers spirit weapon recipes by type and by the items
 * they take.
 */
#include "app/manager/config/immortal.h"

#include "app/util.h"

namespace GameConfigManager {

// The field "place" holds the size of the set here, 6 or 12.
static constexpr Find guardSet{GameGuard, {"jieJi", "place"}};
Value getGuildInfo6Bylevel(const Value& grade) { return guardSet(grade, 6); }
Value getGuildInfo12Bylevel(const Value& grade) { return guardSet(grade, 12); }

Value getQiLingMadeInfoByType(const Value& type) {
    Value found = Value::list();
    // Both types are tested in one condition, so a row that matches on both is still listed once.
    for (const Value& row : qilingMade.rows().items())
        if (row["type"] == type || row["type2"] == type) found.push(row);
    return found;
}

Value getQiLingNeedItem() {
    // Ids are the keys, so an item that several recipes take appears once. Amounts are dropped:
    // "101,5;102,1" leaves 101 and 102.
    Value ids = Value::record();
    for (const Value& row : qilingMade.rows().items())
        for (const std::string& entry : util::split(row["needItem"].str(), ";"))
            if (std::string id = util::split(entry, ",")[0]; !id.empty()) ids.set(id, true);
    return ids;
}

}  // namespace GameConfigManager
