/*
 * Looks up rows of the awakening tables where a plain key is not enough: by nested groups, by the
 * level after a known skill, by a range or by a pair of places. Two of the lookups give an empty
 * record instead of nothing, so that callers can read fields from it.
 */
#include "app/manager/config/awakening.h"

#include "app/manager/config/parse.h"

namespace GameConfigManager {

Value getGameJueXingTuJian() {
    Value jobs = Value::record();
    for (const Value& row : gameJueXingFuWenTuJian.rows().items()) {
        Value types = jobs[row["job"]];
        // The new record is put into its parent before it is filled, so what is added later shows
        // up there too.
        if (!types) jobs.set(row["job"], types = Value::record());
        Value runes = types[row["type"]];
        if (!runes) types.set(row["type"], runes = Value::list());
        runes.push(row);
    }
    return jobs;
}

static Value rowAfter(Table& levels, const Value& row) { return row ? levels[row["lv"].num() + 1] : Value(); }

Value getLongZhuNextCfg(const Value& fullSkillId) {
    static constexpr Find withSkill{gameLongZhu, "skillId"};
    return rowAfter(gameLongZhu, withSkill(fullSkillId));
}

Value getHuanXingNextCfg(const Value& fullSkillId) {
    static constexpr Find withSkill{gameHuanXing, "skillId"};
    return rowAfter(gameHuanXing, withSkill(fullSkillId));
}

Value getGameLunPanCfgByTypeLv(const Value& type, const Value& level) {
    static constexpr Rows ofType{gameLunPan, "type"};
    if (!level) return {};
    for (const Value& row : ofType(type).items()) {
        Value ends = splitList(row["lv"], ",");
        // Both ends belong to the range and lists count from 1: "0,1000" gives ends[1] = 0 and
        // ends[2] = 1000, so level 1000 still matches. Where ranges overlap, the earlier row wins.
        if (ends[1].num() <= level.num() && level.num() <= ends[2].num()) return row;
    }
    return {};
}

Value getGameLianZhanSkillCfg(const Value& place1, const Value& place2, const Value& level) {
    static constexpr Find ofPair{gameLianZhanSkillCfg, {"part", "level"}};
    Value row = ofPair(place1, level);
    return row && row["part"][1].num() == place1.num() && row["part"][2].num() == place2.num() ? row : Value::record();
}

Value getGameZuZhouHuanWuCfg(const Value& level) {
    // Level 0 stands at position 1, so level n is read at n + 1.
    Value row = level ? gameZuZhouHuanWuCfg[level.num() + 1] : Value();
    return row ? row : Value::record();
}

}  // namespace GameConfigManager
