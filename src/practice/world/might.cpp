#include "practice/world/might.h"

#include <algorithm>
#include <cstdlib>

#include "core/clock.h"
#include "practice/rules/tables.h"
#include "practice/world/attributes.h"

namespace Practice {

namespace {

// "190%攻击" is 1.9.
double shareIn(const std::string& words) {
    const size_t end = words.find('%');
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

}  // namespace

Might mightOf(const Value& state, const Value& skill, FoeKind foe) {
    const double told = shareIn(skill["desc1"].str());
    Might might{.harm = told > 0 ? told : 1};
    addRunes(might, state, skill["id"], foe);
    if (const Value bold = state["combat"]["bold"]; Clock::wallMillis() < bold["until"].num()) {
        might.harm *= 1 + bold["share"].num();
        addRunes(might, state, bold["skill"], foe);
    }
    return might;
}

void embolden(const Value& state, const Value& skill, double milliseconds) {
    const double share = shareIn(skill["desc1"].str());
    if (share > 0) state["combat"].set("bold", {{"skill", skill["id"]}, {"share", share}, {"until", Clock::wallMillis() + milliseconds}});
}

double grownHarm(const Value& state, FoeKind foe) {
    double more = 0;
    for (const char* share : {"attr_AtkAdd", "attr_DamageAdd", "attr_IgnoreDef"}) more += attribute(state, share).num();
    return 1 + more + (foe == FoeKind::Boss ? state["gives"]["attackAppendForBossHarm_zl"].num() : 0);
}

double grownGuard(const Value& state) {
    constexpr double kOfTenacity = 0.0001, kLeast = 0.3;
    return std::max(kLeast, 1 - attribute(state, "attr_DamageSub").num() - state["gives"]["tenacity_zl"].num() * kOfTenacity);
}

}  // namespace Practice
