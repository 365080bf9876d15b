// The skills that the player's job can learn, and whether one can take its next step. The skill page, its red dot and the link
// that leads to it all ask here.
#pragma once
#include <optional>
#include <string>

#include "core/value.h"

namespace SkillList {

// In the order of the skill page, each second stage behind its first: {id = the prefix, previd = that of its first stage, name,
// items = level -> row}.
Value getData();

struct SkillLevelNeeds {
    std::optional<double> needExp;                 // proficiency
    Value needItem = List{};                       // {id, count}: what it costs, then the gear to wear
};
struct LevelCheck {
    bool canLvup = false;                          // the costs are met; whether the gear is worn, the server decides
    Value skillId;                                 // with the level, which is 0 before it is learnt
    int level = -1;                                // not learnt
    double exp = 0;
    std::string errorCode;                         // of the last cost that is not met
    Value missing;                                 // its item
    SkillLevelNeeds needs;
    Value row;

    bool isLearnt() const { return level >= 0; }
};
LevelCheck checkLvup(const Value& prefix);
int firstToRaise(const Value& entries);            // its position among those of getData(); 1 when there is none

// What a level's row asks for the next one
std::optional<double> proficiencyNeed(const Value& row);
Value gearNeed(const Value& row);                  // item ids of ascension gear
bool wearsAtLeast(const Value& gearId);            // that piece, or a higher one in its place

}  // namespace SkillList
