/*
 * Builds the list of skills for the player's job from the config rows and works out what the next
 * level of a skill costs. getData groups the rows by prefix and puts second stages behind their
 * first; checkLvup joins a skill's current row with what the player holds and gives a verdict, an
 * error code and the needs. firstToRaise runs that check down a list. Nothing is kept between
 * calls, so each answer reflects the moment.
 */
#include "app/net/state/skill_list.h"

#include "app/const/Const.h"
#include "app/const/ItemConst.h"
#include "app/const/system_ids.h"
#include "app/manager/config/items.h"
#include "app/manager/config/skills.h"
#include "app/manager/opening/FunManager.h"
#include "app/myutil/costs.h"
#include "app/net/NetClient.h"
#include "app/server_days.h"

namespace SkillList {

namespace {

constexpr int kEveryJob = 9;
constexpr Const::Set kStudiedFromBooks{140000, 190001};

// The test is made for every row, so an entry holds just the levels that passed, and entries stand
// in the order in which their prefix first appeared.
template <class Test> Value entriesWhere(const Test& passes) {
    Record byPrefix;
    List entries;
    for (const Value& row : GameConfigManager::getGameSkills().items()) {
        if (!passes(row)) continue;
        if (!byPrefix[row["id"]]) {
            entries.push({{"id", row["id"]}, {"previd", row["previd"]}, {"name", row["name"]}, {"items", Record{}}});
            // Lists count from 1, so this is the entry just pushed. Both containers share that
            // record, which is why a level added through byPrefix also shows up in entries.
            byPrefix.set(row["id"], entries[entries.size()]);
        }
        byPrefix[row["id"]]["items"].set(row["lv"], row);
    }
    return entries;
}

}  // namespace

Value getData() {
    int job = net().getPlayerValue(Const::net_job).i();
    double today = game::getSvrOpenDay();
    Value firstStages = entriesWhere([&](const Value& row) {
        if (!row["pos"] || row["previd"] || row["id"] == Const::SKILL_CARD || row["id"] == Const::SKILL_TIANSHEN) return false;
        return (row["pro"] == job || row["pro"] == kEveryJob) && row["openday"].num() <= today;
    });
    // The order is taken from the level 1 row of each skill.
    firstStages.sort([](const Value& a, const Value& b) { return a["items"][1]["pos"].num() < b["items"][1]["pos"].num(); });
    if (!FunManager::isOpenById(SystemId::kAscension)) return firstStages;

    Value secondStages = entriesWhere([&](const Value& row) { return row["previd"] && row["pro"] == job; });
    List entries;
    for (const Value& first : firstStages.items()) {
        entries.push(first);
        // A second stage whose first stage was filtered out above is not listed at all.
        for (const Value& second : secondStages.items())
            if (second["previd"].num() == first["id"].num()) entries.push(second);
    }
    return entries;
}

LevelCheck checkLvup(const Value& prefix) {
    // The check starts as if the skill were not learnt: prefix 210001 gives 210001000 and the row
    // of level 0, whose costs are those of learning it. A learnt skill replaces all of this.
    LevelCheck check{.skillId = prefix.i64() * 1000, .row = GameConfigManager::getSkill(prefix.num(), 0)};
    if (Value skill = net().getSkill(prefix))
        check = {.skillId = skill["id"], .level = skill["lv"].i(), .exp = skill["exp"].num(), .row = skill["model"]};

    Value kinds = check.row["lvUpCost"];
    check.needs.needExp = proficiencyNeed(check.row);
    // The kinds of cost and their parameters run in parallel from 1. For proficiency cost[1] is
    // the amount; for an item cost[1] is its id and cost[2] the count.
    for (size_t i = 1; i <= kinds.size(); ++i) {
        Value cost = check.row["lvUpCostPar"][i];
        if (kinds[i] == Const::consumShuLianDu && check.exp < cost[1].num())
            check.errorCode = kStudiedFromBooks.has(prefix.i()) ? "e_tianbooknotenough" : "e_shuliandu";
        if (kinds[i] != Const::consumItem) continue;
        check.needs.needItem.push({{"id", cost[1]}, {"count", cost[2]}});
        if (holds(cost[1], cost[2])) continue;
        check.errorCode = "e_11012";
        check.missing = cost[1];
    }
    // A row that names no costs leads to no further level, so it cannot be raised even though no
    // error was found.
    check.canLvup = kinds && check.errorCode.empty();
    // The gear joins the needs after the verdict, so that it is displayed without influencing
    // canLvup.
    for (const Value& gear : gearNeed(check.row).items()) check.needs.needItem.push({{"id", gear}, {"count", 1}});
    return check;
}

int firstToRaise(const Value& entries) {
    for (size_t i = 1; i <= entries.size(); ++i)
        if (checkLvup(entries[i]["id"]).canLvup) return static_cast<int>(i);
    return 1;
}

// An empty result means that the row asks for no proficiency, which a need of 0 would not tell.
std::optional<double> proficiencyNeed(const Value& row) {
    for (size_t i = 1; i <= row["lvUpCost"].size(); ++i)
        if (row["lvUpCost"][i] == Const::consumShuLianDu) return row["lvUpCostPar"][i][1].num();
    return {};
}

Value gearNeed(const Value& row) {
    for (const Value& condition : row["lvUpCon"].items())
        if (condition == Const::checkFSEquip) return row["lvUpConPar"];
    return {};
}

bool wearsAtLeast(const Value& gearId) {
    Value gear = GameConfigManager::getItemInfo(gearId);
    int place = gear["place"].i();
    // Something must be worn in that place before levels are compared. If level 3 is asked for, a
    // worn 5 passes and a 2 does not.
    return net().getItemInfo(ItemConst::feisehngIndex_2, place) && levelWornAt(ItemConst::feisehngIndex_2, place) >= gear["level"].i();
}

}  // namespace SkillList
