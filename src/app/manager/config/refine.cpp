/*
 * Answers questions about refined gear with small queries over configuration tables, whose indexes
 * are made at first use and then kept by the table. Lists count from 1, so the size of a sorted
 * list is also the position of its highest row. The level of a set's skill is counted from the
 * places that the network client reports, and that level then picks the row of the same step.
 */
#include "app/manager/config/refine.h"

#include <algorithm>
#include <string>

#include "app/manager/config/skills.h"
#include "app/net/NetClient.h"

namespace GameConfigManager {

Value getGameKaiGuangMapEnterByTypeCount(const Value& type, int entries) {
    static constexpr Rows ofType{gameKaiGuangMapEnter, "type", sortedBy("count")};
    Value prices = ofType(type);
    // After 2 entries the third price is due; once the list runs out, its last price stays in
    // force.
    return prices[std::min<size_t>(static_cast<size_t>(entries) + 1, prices.size())];
}

Value getDataInfoByIndex(const Value& set, const Value& place) {
    static constexpr Find find{gameYuanShenJingLianMagic, {"streng", "strengPosition"}};
    return find(set, place)["attributeId"];
}

Value getYuanShenLevelInfoByLevel(const Value& set, const Value& level, int place) {
    static constexpr Find find{gameYuanShenJingLian, {"streng", "strengLv"}};
    // Place 3 reads the column Position3.
    return find(set, level)["Position" + std::to_string(place)];
}

Value getYuanshenLevelInfoMax(const Value& set) {
    static constexpr Rows ofSet{gameYuanShenJingLian, "streng", sortedBy("strengLv")};
    Value rows = ofSet(set);
    return rows[rows.size()];
}

// Rows keep the table's order, which has to rise by strLv: counting stops at the first unmet step,
// and a level is used as a position.
static constexpr Rows skillSteps{gameYuanShenJingLianSkill, "level"};

// A step counts when all eight places have reached its level.
int getGameYuanShenJingLianSkillByType(int set) {
    Value places = net().getYuanShenJingLianLevelByPlace(set);
    int reached = 0;
    for (const Value& step : skillSteps(set).items()) {
        // With steps at 5 and 10 and places between 7 and 12, the lowest place decides and the
        // result is 1.
        for (const Value& level : places.items())
            if (level.num() < step["strLv"].num()) return reached;
        ++reached;
    }
    return reached;
}

Value getGameYuanShenJingLianSkillByLevel(int level, const Value& set) { return skillSteps(set)[level]; }

int getGameYuanShenJingLianSkillMaxLevel(const Value& skill) {
    double highest = 0;
    // Given the number alone, getSkill returns a record whose keys are the levels.
    if (skill)
        for (const auto& [level, row] : getSkill(skill).fields()) highest = std::max(highest, level.number());
    return static_cast<int>(highest);
}

Value getgameYuanShenJingLianUpLevel(const Value& set, const Value& itemLevel) {
    static constexpr Find find{gameYuanShenJingLianUpLevel, {"streng", "strengPosition"}};
    return find(set, itemLevel)["level"][1];
}

Value getGameHunShouRate(const Value& equipId) {
    static constexpr Find ofPiece{gameHunShouZengFu, "equipId"};
    Value row = ofPiece(equipId);
    // A missing rate1 gives nothing, not a chance of 0.
    return row["rate1"] ? Value(row["rate1"].num() + row["rate2"].num()) : Value();
}

Value getThreeSoulsTiers() {
    constexpr int kThreeSouls = 3, kTiers = 4;
    const Value suits = getGameKaiGuangSuitByType(kThreeSouls);
    List rows;
    for (int entry = 1; entry <= kTiers && suits[entry]; ++entry)
        for (const auto& [pieces, row] : getGameKaiGuangSuitByTypeLv(kThreeSouls, suits[entry]["lv"]).fields()) rows.push(row);
    return rows;
}

}  // namespace GameConfigManager
