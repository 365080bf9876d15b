#include "app/manager/config/boss.h"

#include <string>

#include "app/manager/config/maps.h"
#include "app/util.h"

namespace GameConfigManager {

Value getJZBossCfg() {
    return gameMaps.made("jzbossGrade", [] {
        Value grades = Value::record();
        for (const Value& map : gameMaps.rows().items())
            for (const Value& grade : map["monsterGrade"].items()) {
                if (!grades[grade]) grades.set(grade, Value::record());
                grades[grade].set(map["id"], 0);
            }
        return grades;
    });
}

Value getJZBossByType(const Value& menu, bool needSort) {
    static constexpr Rows rows{gameJZboss, "amenu"}, sorted{gameJZboss, "amenu", sortedBy("bosstype")};
    return (needSort ? sorted : rows)(menu);
}

Value getJZBossByType2(const Value& menu, bool needSort) {
    static constexpr Rows rows{gameJZboss, "amenu"}, sorted{gameJZboss, "amenu", sortedBy("smenu")};
    return (needSort ? sorted : rows)(menu);
}

Value getAllTJBossInfoBytype(const Value& tab) {
    Value bosses = Value::list();
    for (const Value& group : getGameBossGroupByType(tab).items())
        for (const Value& boss : getTJBossListByGroupId(group["id"]).items()) bosses.push(boss);
    return bosses;
}

bool checkIsFuLiBoss(const Value& bossId) {
    Value boss = getTJBossInfo(bossId);
    return boss && boss["checkFouce"].num() == 0;
}

// "1,5000,I2300001&I2600001;2,..."
Value getSxRankRewards(const Value& constRow) {
    Value ranks = Value::list();
    for (const std::string& entry : util::split(constRow["rankRewards"].str(), ";")) {
        auto parts = util::split(entry, ",");
        if (parts.size() == 3)
            ranks.push({{"index", numberOf(parts[0])}, {"value", numberOf(parts[1])}, {"reward", util::splitList(parts[2], "&")}});
    }
    ranks.sort([](const Value& a, const Value& b) { return a["index"].num() < b["index"].num(); });
    return ranks;
}

// "1,I2300001&I2600001;2,..."
Value getSxIcons(const Value& constRow) {
    Value icons = Value::record();
    for (const std::string& entry : util::split(constRow["icons"].str(), ";")) {
        auto parts = util::split(entry, ",");
        if (parts.size() != 2) continue;
        for (const Value& id : util::splitList(parts[1], "&").items()) icons.set(id, numberOf(parts[0]));
    }
    return icons;
}

}  // namespace GameConfigManager
