#include "practice/world/might.h"

#include <algorithm>
#include <string_view>

#include "core/clock.h"
#include "core/random.h"
#include "practice/rules/tables.h"
#include "practice/world/attributes.h"
#include "practice/world/passives.h"

namespace Practice {

namespace {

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
    return std::max(kLeast, 1 - attribute(state, "attr_DamageSub").num() - tenacity - ofPlayers - passiveShare(state, Passive::Cover));
}

double ofForm(const Value& state, Key what) {
    const Value form = state["combat"]["form"];
    return Clock::wallMillis() < form["until"].num() ? form[what].num() : 0;
}

}  // namespace Practice
