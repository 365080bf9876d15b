#include "app/net/NetClient.h"

#include <algorithm>

#include "app/const/Const.h"
#include "app/game.h"
#include "app/manager/BuffManager.h"

Value SkillState::getSkill(const Value& prefix) const { return skillInfo[prefix.num()]; }

Value SkillState::getLimitSkills() const {
    List entries;
    for (const auto& [prefix, skill] : skillInfo.fields())
        if (skill["invaildTime"]) entries.push({{"index", entries.size() + 1}, {"type", 2}, {"id", prefix.number()}, {"isOpen", 1}});
    return entries.empty() ? Value() : entries;
}

static bool canRaise(const Value& skill) {
    Value row = skill["model"], kinds = row["lvUpCost"], costs = row["lvUpCostPar"];
    if (!kinds || row["type"] == 2) return false;
    for (int i = 1; i <= static_cast<int>(kinds.size()); ++i) {
        if (kinds[i] == Const::consumShuLianDu && skill["exp"].num() < costs[i][1].num()) return false;
        if (kinds[i] == Const::consumItem && net().getItemCountById({}, costs[i][1]) < costs[i][2].i()) return false;
    }
    return true;
}

bool SkillState::checkSkillUpGrade() const {
    for (const auto& [prefix, skill] : skillInfo.fields())
        if (canRaise(skill)) return true;
    return false;
}

// Requests of the fight ------------------------------------------------------------------------------------------

void SkillState::useSkill(const Value& row, const Value& cast) const {
    net().sendPbMsg(C_351_SkillUse, cast);
    Value skill = getSkill(row["id"]);
    double cooldown = row["cd"].num(), now = game::getTime();
    if (cooldown <= 0 || !skill || row["id"] == Const::SKILL_CARD) return;
    double factor = BuffManager::getSkillCdByTempId(row["id"]);
    skill.set("cdStartTime", now);
    skill.set("cdEndTime", now + cooldown * factor);
    skill.set("cd_p", 1 - factor);
    net().dispatchEvent(EVENT_SKILL_CDSHOW, {{"id", row["id"]}, {"pCD", row["pCD"].num()}});
}

void SkillState::sendEnterChaint(const Value& fullId, int x, int y) const {
    net().sendPbMsg(C_368_Int2StrMsg, {{"strValue", fullId}, {"intValue", x}, {"intValue2", y}});
}

void SkillState::sendBreakSkill(const Value& prefix) const {
    net().sendPbMsg(C_352_Str3Msg, {{"strValue", net().mId}, {"strValue2", prefix}, {"strValue3", "1"}});
}
