// What the skills that work by themselves do in a fight: those of whole sets, rings, pearls, divine beasts. How much they do stands in
// their texts, which the state keeps under "passives".
#pragma once
#include <array>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/value.h"

namespace Practice {

// Effects, each known by the words before its number.
enum class Passive {
    DodgeRate,
    ImmunityRate,
    SlowingRate,
    ParalysisRate,
    RevivalRate,
    Cover,                                         // of all harm
    HealingWhenStruck,
    HealingPause,                                  // seconds
    HealingEachTenSeconds,
    WrathRate,                                     // on bosses
    ThunderRate,                                   // on the paralysed
    ThunderPause,                                  // seconds
    Pursuit,                                       // more harm with each blow
    PursuitBlows,                                  // that count
    TrueHarmRate,
    TrueHarm,
    PetLuck,                                       // an element's harm twice
    DragonRate,
    DragonSeconds,
    DragonPause,                                   // seconds
    DragonHarm,
    BeastHarm,
    BeastStrength,                                 // more of that
    BeastBurns,
    BeastFreezes,
    BeastParalyses,
    BeastHeals,
    kCount
};
std::string_view wordsOf(Passive effect);

struct Passives {
    // "攻击时有6%概率破空一击，造成250%攻击的伤害。"
    struct Chance {
        double rate = 0, harm = 0, elemental = 0, times = 1;
        bool burns = false;
    };
    std::vector<Chance> chances;
    double harm = 1, onBosses = 1, criticalHarm = 1;
    std::map<std::string, double, std::less<>> final;              // by the name of the skill that it strengthens, or kAllSkills

    struct Amount {
        double share = 0;                          // the percentages of all texts together
        double number = 0;                         // the greatest that follows the words at once
    };
    std::array<Amount, static_cast<size_t>(Passive::kCount)> amounts;
};
inline constexpr std::string_view kAllSkills = "技能";             // "荒神技能" are those of one job

const Passives& passivesOf(const Value& state);

// 0 without such a skill.
double passiveShare(const Value& state, Passive effect);
double passiveNumber(const Value& state, Passive effect);
double passivePercent(const Value& state, Passive effect);     // the number, as a share

double shareIn(const std::string& words, size_t from = 0);     // "190%攻击" is 1.9

}  // namespace Practice
