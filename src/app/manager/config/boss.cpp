/*
 * Finds bosses, their groups and the page of the hall that shows them, and unpacks the packed
 * texts of the zodiac constants. A boss names its group by groupId, and the group's tabType
 * decides the tab. Whether a boss is listed also depends on how many days the server has been
 * open.
 */
#include "app/manager/config/boss.h"

#include "app/const/LangConst.h"
#include "app/manager/config/honour.h"
#include "app/manager/config/maps.h"
#include "app/server_days.h"
#include "app/util.h"

namespace GameConfigManager {

Value getJZBossCfg() {
    return gameMaps.made("jzbossGrade", [] {
        Value grades = Value::record();
        for (const Value& map : gameMaps.rows().items())
            for (const Value& grade : map["monsterGrade"].items()) {
                if (!grades[grade]) grades.set(grade, Value::record());
                // The map ids are the keys and the 0 means nothing, so a map that repeats a grade
                // is still entered once.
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

// The tabs of the hall's pages, by the type of a group
static Value hallTabOf(int type) {
    if (type == 1) return Record{{"tab", 3}};
    // Types 3 to 7 become fuli_tab 0 to 4. Type 2 lies in between but belongs to another page, so
    // it is left to the switch.
    if (type <= 7 && type != 2) return Record{{"fuli_tab", type - 3}};
    switch (type) {
        case 2: return Record{{"kuafu_tab", 2}};
        case 8:
        case 9:
        case 10: return Record{{"cailiao_tab", type - 7}};
        case 12: return Record{{"cailiao_tab", 4}};
        case 21: return Record{{"cailiao_tab", 5}};
        case 20: return Record{{"cailiao_tab", 6}};
        case 13:
        case 14:
        case 15: return Record{{"yuansu_tab", type - 12}};
        case 23: return Record{{"yuansu_tab", 4}};
        case 17: return Record{{"kuafu_tab", 3}};
        case 24:
        case 25: return Record{{"zhuanshi_tab", type - 23}};
        case 26: return Record{{"xingxiu_tab", 1}};
        // The honour groups, type 11, end up here too.
        default: return Record{{"kuafu_tab", 1}};
    }
}

std::string nameWithLevel(const Value& group) {
    return group["bossName"].str() + "(" + group["bosslv"].str() + ")" + LangConst("common_level");
}

Value getBossHallPage(const Value& groupId) {
    Value page = hallTabOf(getGameBossGroup(groupId)["tabType"].i());
    // Only type 1 gives a page with "tab", and that page takes the group under another key than
    // the rest.
    page.set(page["tab"] ? Key("auto_monstr") : Key("group_id"), groupId);
    return page;
}

bool isHonourTransformed() { return game::getSvrOpenDay() >= getGameRongYuZaiBianConstByKey("soDay").i(); }

bool isListedInHall(const Value& boss) {
    constexpr int kHonour = 11;
    const Value group = getGameBossGroup(boss["groupId"]);
    if (!group || boss["isShow"].i() != 0 || group["isShowTeam"].i() != 0) return false;
    const bool takesPlaceOfHonour = group["tabType"] == kHonour && isHonourTransformed();
    // Changed bosses (isZaibian 1) are listed only in honour groups and only from soDay on; from
    // then the ordinary bosses of those groups disappear. In other groups the changed ones never
    // show.
    return game::getSvrOpenDay() >= group["openday"].i() && (boss["isZaibian"] == 1) == takesPlaceOfHonour;
}

bool checkIsFuLiBoss(const Value& bossId) {
    Value boss = getTJBossInfo(bossId);
    // The boss is tested first, so that an unknown id is not taken for a welfare boss.
    return boss && boss["checkFouce"].num() == 0;
}

// "1,5000,I2300001&I2600001;2,..."
Value getSxRankRewards(const Value& constRow) {
    Value ranks = Value::list();
    for (const std::string& entry : util::split(constRow["rankRewards"].str(), ";")) {
        auto parts = util::split(entry, ",");
        // "1,5000,I2300001&I2600001" becomes index 1, value 5000 and a reward of two ids. An entry
        // without exactly three parts is skipped.
        if (parts.size() == 3)
            ranks.push({{"index", numberOf(parts[0])}, {"value", numberOf(parts[1])}, {"reward", util::splitList(parts[2], "&")}});
    }
    // Puts the ranks in ascending order, whatever their order in the text.
    ranks.sort([](const Value& a, const Value& b) { return a["index"].num() < b["index"].num(); });
    return ranks;
}

// "1,I2300001&I2600001;2,..."
Value getSxIcons(const Value& constRow) {
    Value icons = Value::record();
    for (const std::string& entry : util::split(constRow["icons"].str(), ";")) {
        auto parts = util::split(entry, ",");
        if (parts.size() != 2) continue;
        // Turns the entry round: "1,I2300001&I2600001" stores 1 under both ids. An id that is
        // named again takes the later number.
        for (const Value& id : util::splitList(parts[1], "&").items()) icons.set(id, numberOf(parts[0]));
    }
    return icons;
}

}  // namespace GameConfigManager
