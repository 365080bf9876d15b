// What the worn combo equipment gives: each of its four pairs a skill, and all together the combo skill.
#pragma once
#include <algorithm>
#include <climits>

#include "app/manager/config/awakening.h"
#include "app/manager/config/skills.h"
#include "app/net/NetClient.h"

namespace Combo {

constexpr int kPairs = 4;

// The row of each pair's skill at the pair's level, which is 0 while a piece is missing
inline Value suitSkills() {
    List rows;
    for (const Value& suit : net().getLianJiSkillCfg().items()) rows.push(GameConfigManager::getSkill(suit["skill"], suit["level"]));
    return rows;
}

// One complete pair gives level 1; from there on the lowest pair counts.
inline Value comboSkill() {
    int lowest = INT_MAX, highest = 0;
    for (const Value& suit : net().getLianJiSkillCfg().items()) {
        lowest = std::min(lowest, suit["level"].i());
        highest = std::max(highest, suit["level"].i());
    }
    int level = std::max(lowest, std::min(highest, 1));
    return GameConfigManager::getSkill(GameConfigManager::getGameLianZhanAttrCfgByLv(level)["skill"], level);
}

}  // namespace Combo
