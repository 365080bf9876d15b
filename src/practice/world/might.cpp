#include "practice/world/might.h"

#include <algorithm>
#include <cstdlib>
#include <map>
#include <string>
#include <vector>

#include "core/clock.h"
#include "core/random.h"
#include "practice/rules/tables.h"
#include "practice/world/attributes.h"

namespace Practice {

namespace {

// "190%攻击" is 1.9.
double shareIn(const std::string& words, size_t from = 0) {
    const size_t end = words.find('%', from);
    if (end == std::string::npos) return 0;
    const size_t before = words.find_last_not_of("0123456789.", end - 1);
    return std::atof(words.c_str() + (before == std::string::npos ? 0 : before + 1)) / 100;
}

// Each skill that takes runes has one of each kind.
enum RuneKind { MoreHarm, MoreCritical, OnBosses, OnPlayers, Slowing, Healing, ThroughArmour, kRuneKinds };
constexpr int kRunedSkills = 6;

void addRunes(Might& might, const Value& state, const Value& skillId, FoeKind foe) {
    const Value worn = state["pre2"]["runeList"];
    for (const Value& skill : worn.items()) {
        if (skill["token"].str() != skillId.str()) continue;
        for (const Value& id : skill["list"].items()) {
            const Value rune = table("GameSkillFuWen")[id];
            if (!rune || rune["f_type"].i() > kRuneKinds * kRunedSkills) continue;
            const double share = shareIn(rune["desc"][1].str());
            switch ((rune["f_type"].i() - 1) % kRuneKinds) {
                case MoreCritical: might.critical += share; break;
                case Slowing: might.slowing += share; break;
                case Healing: might.healing += share; break;
                case OnBosses: might.harm *= foe == FoeKind::Boss ? 1 + share : 1; break;
                case OnPlayers: might.harm *= foe == FoeKind::Player ? 1 + share : 1; break;
                default: might.harm *= 1 + share;
            }
        }
    }
}

constexpr std::string_view kAllSkills = "技能";    // "荒神技能" are those of one job

// What the skills that work by themselves say, read once for each list of them.
struct Passives {
    // "攻击时有6%概率破空一击，造成250%攻击的伤害。"
    struct Chance {
        double rate = 0, harm = 0, elemental = 0, times = 1;
        bool burns = false;
    };
    std::vector<std::string> all;
    std::vector<Chance> chances;
    double harm = 1, onBosses = 1, criticalHarm = 1;
    std::map<std::string, double, std::less<>> final;              // by the name of the skill that it strengthens
    std::map<std::string, double, std::less<>> shares, numbers;    // by the words that were asked for
};

void read(Passives& known, const std::string& words) {
    constexpr std::string_view kFinal = "终极伤害提高";            // as the star cores say
    constexpr double kCursed = 0.2;                // of the blows: "攻击时有几率诅咒目标，使其受到的伤害提高10%"
    if (words.find("诅咒目标") != std::string::npos) {
        known.chances.push_back({.rate = kCursed, .times = 1 + shareIn(words)});
    } else if (words.starts_with("攻击时有")) {
        const double told = shareIn(words, words.find('%') + 1);
        const bool isElemental = words.find("元素") != std::string::npos, ignores = words.find("无视目标的防御") != std::string::npos;
        known.chances.push_back(
            {.rate = shareIn(words),
             .harm = isElemental ? 0 : told,
             .elemental = isElemental ? told : 0,
             .times = ignores ? 2.0 : 1.0,
             .burns = words.find("灼烧") != std::string::npos});
    }
    if (words.starts_with("攻击时无视")) known.harm *= 1 + shareIn(words);
    if (words.starts_with("对首领造成的伤害提高")) known.onBosses *= 1 + shareIn(words);
    if (words.starts_with("暴击伤害提高")) known.criticalHarm *= 1 + shareIn(words);
    if (const size_t at = words.find(kFinal); at != std::string::npos) {
        const std::string skill = words.substr(0, at);
        known.final[skill.ends_with(kAllSkills) ? std::string(kAllSkills) : skill] += shareIn(words, at);
    }
    known.all.push_back(words);
}

Passives& passivesOf(const Value& state) {
    static Value list;                             // the very list that was read
    static Passives known;
    const Value told = state["passives"];
    if (told == list) return known;
    list = told;
    known = {};
    for (const Value& words : told.items()) read(known, words.str());
    return known;
}

double finalHarm(const Passives& known, std::string_view skill) {
    const auto found = known.final.find(skill);
    return found == known.final.end() ? 0 : found->second;
}

// Amounts that come with each blow are told beside the attack. None is worth more than the attack itself.
double asShare(const Value& state, double amount) {
    const Value player = state["player"];
    const double attack = (player["minAttack"].num() + player["maxAttack"].num()) / 2;
    return attack > 0 ? std::min(1.0, amount / attack) : 0;
}

// Holy harm, and what cuts monsters.
double plainShare(const Value& state, FoeKind foe) {
    const double cutting = foe == FoeKind::Player ? 0 : attribute(state, "attr_qiege_damage").num();
    return asShare(state, attribute(state, "attr_HolyDamage").num() + cutting);
}

double elementalShare(const Value& state) {
    static constexpr std::string_view kElements[][3]{
        {"attr_attack_feng", "attr_jiacheng_feng", "attr_zengshang_feng"},
        {"attr_attack_huo", "attr_jiacheng_huo", "attr_zengshang_huo"},
        {"attr_attack_bing", "attr_jiacheng_bing", "attr_zengshang_bing"},
        {"attr_attack_lei", "attr_jiacheng_lei", "attr_zengshang_lei"}};
    double sum = 0;
    for (const auto& [attack, more, harm] : kElements)
        if (const double own = attribute(state, attack).num(); own > 0)
            sum += own * (1 + attribute(state, more).num()) * (1 + attribute(state, harm).num());
    return sum > 0 ? asShare(state, sum * (1 + attribute(state, "attr_beigong_ys").num())) : 0;
}

// What the character's attributes add to a blow beside his attack.
void addAttributes(Might& might, const Value& state, FoeKind foe) {
    constexpr double kCursed = 1.1;
    might.harm *= 1 + plainShare(state, foe);
    might.elemental += elementalShare(state);
    might.criticalHarm += asShare(state, attribute(state, "attr_BS").num());
    if (randomReal() < attribute(state, "attr_FatalBlow").num()) might.harm *= 2;
    if (randomReal() < state["gives"]["cursedRate"].num()) might.harm *= kCursed;
}

void addPassives(Might& might, const Passives& known, FoeKind foe) {
    for (const Passives::Chance& chance : known.chances) {
        if (randomReal() >= chance.rate) continue;
        might.harm = (might.harm + chance.harm) * chance.times;
        might.elemental += chance.elemental;
        might.burns = might.burns || chance.burns;
    }
    might.harm *= known.harm * (foe == FoeKind::Boss ? known.onBosses : 1);
    might.criticalHarm *= known.criticalHarm;
}

}  // namespace

double passiveShare(const Value& state, std::string_view words) {
    Passives& known = passivesOf(state);
    if (const auto found = known.shares.find(words); found != known.shares.end()) return found->second;
    double share = 0;
    for (const std::string& told : known.all)
        if (const size_t at = told.find(words); at != std::string::npos) share += shareIn(told, at);
    return known.shares[std::string(words)] = share;
}

double passiveNumber(const Value& state, std::string_view words) {
    Passives& known = passivesOf(state);
    if (const auto found = known.numbers.find(words); found != known.numbers.end()) return found->second;
    double number = 0;
    for (const std::string& told : known.all)
        if (const size_t at = told.find(words); at != std::string::npos)
            number = std::max(number, std::atof(told.c_str() + at + words.size()));
    return known.numbers[std::string(words)] = number;
}

double passivePercent(const Value& state, std::string_view words) { return passiveNumber(state, words) / 100; }

Might mightOf(const Value& state, const Value& skill, FoeKind foe) {
    const double told = shareIn((skill["desc1"] ? skill["desc1"] : skill["desc"]).str());
    Might might{.harm = told > 0 ? told : 1};
    addRunes(might, state, skill["id"], foe);
    if (const Value bold = state["combat"]["bold"]; Clock::wallMillis() < bold["until"].num()) {
        might.harm *= 1 + bold["share"].num();
        addRunes(might, state, bold["skill"], foe);
    }
    const Passives& known = passivesOf(state);
    addPassives(might, known, foe);
    addAttributes(might, state, foe);
    might.harm *= 1 + finalHarm(known, skill["name"].str()) + finalHarm(known, kAllSkills);
    return might;
}

void embolden(const Value& state, const Value& skill, double milliseconds) {
    const double share = shareIn(skill["desc1"].str());
    if (share > 0) state["combat"].set("bold", {{"skill", skill["id"]}, {"share", share}, {"until", Clock::wallMillis() + milliseconds}});
}

double grownHarm(const Value& state, FoeKind foe) {
    double more = 0;
    for (const char* share : {"attr_AtkAdd", "attr_DamageAdd", "attr_IgnoreDef"}) more += attribute(state, share).num();
    if (foe != FoeKind::Monster) more += attribute(state, foe == FoeKind::Boss ? "attr_attack_append_boss" : "attr_pk_zengshang").num();
    return 1 + more;
}

double usualHarm(const Value& state, FoeKind foe) {
    constexpr double kOfSkills = 2;                // attacks that a blow is worth, on an average
    double more = elementalShare(state);
    for (const Passives::Chance& chance : passivesOf(state).chances) more += chance.rate * (chance.harm + chance.elemental);
    const double fatal = attribute(state, "attr_FatalBlow").num();
    return grownHarm(state, foe) * ((1 + plainShare(state, foe)) * (1 + fatal) + more / kOfSkills);
}

double grownGuard(const Value& state, FoeKind foe) {
    constexpr double kOfTenacity = 0.0001, kLeast = 0.3;
    const double tenacity = state["gives"]["tenacity_zl"].num() * kOfTenacity;
    const double ofPlayers = foe == FoeKind::Player ? attribute(state, "attr_pk_jianshang").num() : 0;
    return std::max(kLeast, 1 - attribute(state, "attr_DamageSub").num() - tenacity - ofPlayers - passiveShare(state, "受到的伤害降低"));
}

double ofForm(const Value& state, Key what) {
    const Value form = state["combat"]["form"];
    return Clock::wallMillis() < form["until"].num() ? form[what].num() : 0;
}

}  // namespace Practice
