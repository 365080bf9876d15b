/*
 * Turns the texts of passive skills into numbers that a fight can use. passivesOf goes through the
 * list under "passives", and read searches each text for known phrases and takes the figures near
 * them. The result stays in one cache until the list differs, and the getters at the end pick
 * single effects out of it.
 */
#include "practice/world/passives.h"

#include <algorithm>
#include <cstdlib>

namespace Practice {

std::string_view wordsOf(Passive effect) {
    switch (effect) {
        case Passive::DodgeRate: return "移动时有";
        case Passive::ImmunityRate: return "受到攻击时有";
        case Passive::SlowingRate: return "受击时有";
        case Passive::ParalysisRate: return "麻痹目标的几率提高";
        case Passive::RevivalRate: return "原地复活的几率提高";
        case Passive::Cover: return "受到的伤害降低";
        case Passive::HealingWhenStruck: return "受到攻击时有概率恢复自身";
        case Passive::HealingPause: return "生命，每";
        case Passive::HealingEachTenSeconds: return "每10秒恢复";
        case Passive::WrathRate: return "攻击首领时有";
        case Passive::ThunderRate: return "对眩晕目标，攻击时有";
        case Passive::ThunderPause: return "翻倍，此效果每";
        case Passive::Pursuit: return "每次攻击使对其造成的伤害提高";
        case Passive::PursuitBlows: return "最多叠加";
        case Passive::TrueHarmRate: return "阴阳灭世斩几率";
        case Passive::TrueHarm: return "阴阳灭世斩造成真实伤害";
        case Passive::PetLuck: return "元素宠物攻击时有";
        case Passive::DragonRate: return "造成伤害时，有";
        case Passive::DragonSeconds: return "神龙持续";
        case Passive::DragonPause: return "神龙存在期间，每";
        case Passive::DragonHarm: return "造成一次";
        case Passive::BeastHarm: return "神兽出战时";
        case Passive::BeastStrength: return "神兽的伤害提高";
        case Passive::BeastBurns: return "灼烧周围";
        case Passive::BeastFreezes: return "冰冻周围";
        case Passive::BeastParalyses: return "震慑周围";
        case Passive::BeastHeals: return "吸取敌人的生命";
        case Passive::kCount: break;
    }
    return {};
}

// Takes the first percent sign at or after from and goes back over the digits and dots before it,
// so "造成250%攻击" gives 2.5. Without a percent sign it is 0.
double shareIn(const std::string& words, size_t from) {
    const size_t end = words.find('%', from);
    if (end == std::string::npos) return 0;
    const size_t before = words.find_last_not_of("0123456789.", end - 1);
    return std::atof(words.c_str() + (before == std::string::npos ? 0 : before + 1)) / 100;
}

static bool has(const std::string& words, std::string_view part) { return words.find(part) != std::string::npos; }

// Skills that now and then add to a blow.
static void readChance(Passives& known, const std::string& words) {
    // This text gives no rate of its own, so it is set here; its 10% becomes a factor of 1.1.
    constexpr double kCursed = 0.2;                // of the blows: "攻击时有几率诅咒目标，使其受到的伤害提高10%"
    if (has(words, "诅咒目标")) return known.chances.push_back({.rate = kCursed, .times = 1 + shareIn(words)});
    // Only at the very start, since "对眩晕目标，攻击时有" holds the same words but belongs to ThunderRate.
    if (!words.starts_with("攻击时有")) return;
    // The first percentage is the rate, the next one the harm: 6% and 250% become 0.06 and 2.5.
    Passives::Chance chance{.rate = shareIn(words)};
    (has(words, "元素") ? chance.elemental : chance.harm) = shareIn(words, words.find('%') + 1);
    if (has(words, "无视目标的防御")) chance.times = 2;
    chance.burns = has(words, "灼烧");
    known.chances.push_back(chance);
}

// "烈焰斩终极伤害提高8%", as the star cores say.
static void readFinalHarm(Passives& known, const std::string& words) {
    const size_t at = words.find("终极伤害提高");
    if (at == std::string::npos) return;
    const std::string skill = words.substr(0, at);
    // Names that end in kAllSkills share one entry. Texts for the same skill add up, 8% twice
    // being 0.16.
    known.final[skill.ends_with(kAllSkills) ? std::string(kAllSkills) : skill] += shareIn(words, at);
}

static void read(Passives& known, const std::string& words) {
    readChance(known, words);
    readFinalHarm(known, words);
    // These factors multiply, so two texts of 10% give 1.21, while the shares below would add up
    // to 0.2.
    if (words.starts_with("攻击时无视")) known.harm *= 1 + shareIn(words);
    if (words.starts_with("对首领造成的伤害提高")) known.onBosses *= 1 + shareIn(words);
    if (words.starts_with("暴击伤害提高")) known.criticalHarm *= 1 + shareIn(words);
    for (size_t effect = 0; effect < known.amounts.size(); ++effect) {
        const std::string_view before = wordsOf(static_cast<Passive>(effect));
        const size_t at = words.find(before);
        if (at == std::string::npos) continue;
        Passives::Amount& amount = known.amounts[effect];
        // The share may stand further on in the text, but the number must follow the phrase
        // directly or counts as 0: "神龙持续30秒" gives 30.
        amount.share += shareIn(words, at);
        amount.number = std::max(amount.number, std::atof(words.c_str() + at + before.size()));
    }
}

// The reference leads to the one cache, which a call with a different list clears and fills again,
// so its contents do not outlast such a call.
const Passives& passivesOf(const Value& state) {
    static Value list;                             // the very list that was read
    static Passives known;
    const Value told = state["passives"];
    if (told == list) return known;
    list = told;
    known = {};
    for (const Value& words : told.items()) read(known, words.str());
    return known;
}

static const Passives::Amount& amountOf(const Value& state, Passive effect) {
    return passivesOf(state).amounts[static_cast<size_t>(effect)];
}

double passiveShare(const Value& state, Passive effect) { return amountOf(state, effect).share; }
double passiveNumber(const Value& state, Passive effect) { return amountOf(state, effect).number; }
double passivePercent(const Value& state, Passive effect) { return passiveNumber(state, effect) / 100; }

}  // namespace Practice
