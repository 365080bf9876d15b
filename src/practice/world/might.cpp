#include "practice/world/might.h"

#include <algorithm>
#include <cstdlib>
#include <string>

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

// The star cores: each strengthens one skill of every job, and the one in the centre all skills of a job.
void addStarCores(Might& might, const Value& state, const Value& skill) {
    constexpr int kJobs = 3;
    for (const Value& core : state["pre"]["liuDaoCloudGraph"].items())
        for (const Value& row : rows("GameXingHe").items()) {
            if (row["type"] != core["intValue"] || row["lv"] != core["intValue2"] || !row["buffId"]) continue;
            const Value words = table("GameBuffWords")[row["buffId"]];
            const std::string skills = "^" + words["name"].str() + "^";
            const bool ofAll = skills.find("技能^") != std::string::npos && skill["pro"].i() < kJobs;
            if (ofAll || skills.find("^" + skill["name"].str() + "^") != std::string::npos) might.harm *= 1 + shareIn(words["desc2"].str());
        }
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
    double sum = 0;
    for (const std::string element : {"feng", "huo", "bing", "lei"})
        sum += attribute(state, "attr_attack_" + element).num() * (1 + attribute(state, "attr_jiacheng_" + element).num()) *
               (1 + attribute(state, "attr_zengshang_" + element).num());
    return asShare(state, sum * (1 + attribute(state, "attr_beigong_ys").num()));
}

// What the character's attributes add to a blow beside his attack.
void addAttributes(Might& might, const Value& state, FoeKind foe) {
    might.harm *= 1 + plainShare(state, foe);
    might.elemental += elementalShare(state);
    might.criticalHarm += asShare(state, attribute(state, "attr_BS").num());
    if (randomReal() < attribute(state, "attr_FatalBlow").num()) might.harm *= 2;
}

// "攻击时有6%概率破空一击，造成250%攻击的伤害。"
void addPassives(Might& might, const Value& state, FoeKind foe) {
    for (const Value& told : state["passives"].items()) {
        const std::string words = told.str();
        if (words.starts_with("攻击时有") && randomReal() < shareIn(words)) {
            const bool isElemental = words.find("元素") != std::string::npos;
            (isElemental ? might.elemental : might.harm) += shareIn(words, words.find('%') + 1);
            might.burns = might.burns || words.find("灼烧") != std::string::npos;
            if (words.find("无视目标的防御") != std::string::npos) might.harm *= 2;
        }
        if (words.starts_with("攻击时无视") || (foe == FoeKind::Boss && words.starts_with("对首领造成的伤害提高")))
            might.harm *= 1 + shareIn(words);
        if (words.starts_with("暴击伤害提高")) might.criticalHarm *= 1 + shareIn(words);
    }
}

}  // namespace

double passiveShare(const Value& state, std::string_view words) {
    double share = 0;
    for (const Value& told : state["passives"].items()) {
        const std::string all = told.str();
        if (const size_t at = all.find(words); at != std::string::npos) share += shareIn(all, at);
    }
    return share;
}

double passiveNumber(const Value& state, std::string_view words) {
    for (const Value& told : state["passives"].items()) {
        const std::string all = told.str();
        const size_t at = all.find(words);
        if (const double number = at == std::string::npos ? 0 : std::atof(all.c_str() + at + words.size()); number > 0) return number;
    }
    return 0;
}

Might mightOf(const Value& state, const Value& skill, FoeKind foe) {
    const double told = shareIn((skill["desc1"] ? skill["desc1"] : skill["desc"]).str());
    Might might{.harm = told > 0 ? told : 1};
    addRunes(might, state, skill["id"], foe);
    addStarCores(might, state, skill);
    if (const Value bold = state["combat"]["bold"]; Clock::wallMillis() < bold["until"].num()) {
        might.harm *= 1 + bold["share"].num();
        addRunes(might, state, bold["skill"], foe);
    }
    addPassives(might, state, foe);
    addAttributes(might, state, foe);
    might.harm *= 1 + passiveShare(state, skill["name"].str() + "终极伤害提高") + passiveShare(state, "技能终极伤害提高");
    return might;
}

void embolden(const Value& state, const Value& skill, double milliseconds) {
    const double share = shareIn(skill["desc1"].str());
    if (share > 0) state["combat"].set("bold", {{"skill", skill["id"]}, {"share", share}, {"until", Clock::wallMillis() + milliseconds}});
}

double grownHarm(const Value& state, FoeKind foe) {
    double more = 0;
    for (const char* share : {"attr_AtkAdd", "attr_DamageAdd", "attr_IgnoreDef"}) more += attribute(state, share).num();
    return 1 + more + (foe == FoeKind::Boss ? attribute(state, "attr_attack_append_boss").num() : 0);
}

double usualHarm(const Value& state, FoeKind foe) {
    constexpr double kOfSkills = 2;                // attacks that a blow is worth, on an average
    double more = elementalShare(state);
    for (const Value& told : state["passives"].items()) {
        const std::string words = told.str();
        if (words.starts_with("攻击时有")) more += shareIn(words) * shareIn(words, words.find('%') + 1);
    }
    const double fatal = attribute(state, "attr_FatalBlow").num();
    return grownHarm(state, foe) * ((1 + plainShare(state, foe)) * (1 + fatal) + more / kOfSkills);
}

double grownGuard(const Value& state) {
    constexpr double kOfTenacity = 0.0001, kLeast = 0.3;
    const double tenacity = state["gives"]["tenacity_zl"].num() * kOfTenacity;
    return std::max(kLeast, 1 - attribute(state, "attr_DamageSub").num() - tenacity - passiveShare(state, "受到的伤害降低"));
}

}  // namespace Practice
