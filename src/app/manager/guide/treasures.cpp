// The next step that can be paid of a magic treasure, a divine sword, a formation or the wings.
#include "app/manager/config/treasures.h"

#include "app/manager/config/elements.h"
#include "app/manager/config/wardrobe.h"
#include "app/manager/guide/growth.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"

using namespace GameConfigManager;

namespace GuideManager {

// stepFrom() knows rows by level alone, so the type is fixed here.
static Value stepOf(const Tree& rows, int type, int level) {
    return stepFrom(level, [&](double at) { return rows(type, at); });
}

// A row without any count is the one that a single item activates.
static Step itemStep(const Value& row) {
    if (!row) return noStep;
    // A count decides the matter: if the row asks for 5 and 4 are held, the answer is noStep and
    // the cases below are not tried.
    if (row["itemCount"]) return holds(row["itemId"], row["itemCount"]) ? levelStep : noStep;
    if (row["tupoId"]) return holds(row["tupoId"], row["tupoCount"]) ? levelStep : noStep;
    return holds(row["itemId"], 1) ? activationStep : noStep;
}

Step findFaBaoStep(int type) {
    // The level goes before the skill, which is looked at only when no item step can be paid.
    if (Step step = itemStep(stepOf(getFaBaoByTypeAndLv, type, net().fabaoLvList[type].i()))) return step;
    Value skill = net().getSkill(getFaBaoSkillIdByIndex(type));
    return skill && holdsCost(getFaBaoSkillLevelUpNeed(type, skill["lv"])) ? skillStep : noStep;
}

// A sword's skill costs nothing, and rises as far as the sword has come.
Step findShenJianStep(int type) {
    int level = net().shenjianLvList[type].i();
    if (Step step = itemStep(stepOf(getShenJianByTypeAndLv, type, level))) return step;
    Value skill = net().getSkill(getShenJianSkillIdByIndex(type));
    // With "showLv" 5, a skill of level 4 can rise and one of level 5 has to wait for the sword.
    return skill && skill["lv"].num() < getShenJianByTypeAndLv(type, level)["showLv"].num() ? skillStep : noStep;
}

Step findZhenFaStep(int type) {
    constexpr int kLevelsOfAGrade = 10;
    int level = net().zhenfaRespList[type]["lv"].i();
    Value row = stepOf(getZhenFaByTypeAndLv, type, level);
    if (!row) return noStep;
    Value item = row["itemId"] ? row["itemId"] : row["jiHuoConst"][1];
    // Level 13 leaves a remainder of 3 and uses "itemCount"; levels 0, 10 and 20 leave none and
    // use the second entry of "jiHuoConst". A row without "itemCount" falls back to that entry
    // too.
    Value count = level % kLevelsOfAGrade != 0 && row["itemCount"] ? row["itemCount"] : row["jiHuoConst"][2];
    if (count) return holds(item, count) ? levelStep : noStep;
    return holds(item, 1) ? activationStep : noStep;
}

// "lv" only finds the row; it is the row's "level" that has to be above 1.
bool bearsWingSkills() { return getWingInfo(net().getWingInfo()["lv"].num())["level"].num() > 1; }

bool haveWingSkillsCome() {
    constexpr int kFirstDay = 4;
    return game::getSvrOpenDay() >= kFirstDay;
}

bool canRaiseWingSkill(int number) {
    constexpr int kFirstSkill = 140004;
    // Number 1 is skill 140004 and number 8 is 140011, so the ids must stay consecutive.
    int skill = kFirstSkill + number - 1;
    int level = net().getSkill(skill)["lv"].i();
    Value row = getSkill(skill, level);
    return level < row["maxLv"].num() && holdsCost(row["lvUpCostPar"][1]);
}

// Gives the lowest number that can be raised, from 1 to 8, or 0 for none.
int findWingSkill() {
    constexpr int kSkills = 8;
    if (!bearsWingSkills() || !haveWingSkillsCome()) return 0;
    for (int number = 1; number <= kSkills; ++number)
        if (canRaiseWingSkill(number)) return number;
    return 0;
}

bool canActivateYuanSuWing() { return net().getWingInfo()["ysCloaklv"].num() == 0 && holdsCost(getYuanSuConstByKey("cloakItem")); }

}  // namespace GuideManager
