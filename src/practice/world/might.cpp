/*
 * Gathers what skills, runes, passive skills and attributes add to a blow. mightOf draws the
 * chances anew for each blow, so two calls with the same state may differ, while usualHarm weighs
 * many of the same chances by their rate and draws nothing. mightOf leaves out the shares that
 * grownHarm counts, so a caller who wants the whole harm has to multiply both. Flat amounts are
 * first turned into shares of the attack by asShare.
 */
#include "practice/world/might.h"

#include <algorithm>
#include <cmath>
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
            // Seven kinds for six skills make the types 1 to 42, and the remainder tells the kind:
            // type 10 gives 9 % 7 = 2, which is OnBosses. Higher types are passed over.
            if (!rune || rune["f_type"].i() > kRuneKinds * kRunedSkills) continue;
            const double share = shareIn(rune["desc"][1].str());
            switch ((rune["f_type"].i() - 1) % kRuneKinds) {
                case MoreCritical: might.critical += share; break;
                case Slowing: might.slowing += share; break;
                case Healing: might.healing += share; break;
                // Runes for harm multiply, so two of 0.1 make 1.21, while the shares of the cases
                // above are added up.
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

// Amounts that come with each blow are told beside the attack. What exceeds the attack itself counts much less.
double asShare(const Value& state, double amount) {
    // Up to the attack itself the share is plain. An amount of twice the attack counts as 1 + 0.25
    // * ln 2, about 1.17, and the curve has no jump at 1. Without any attack the share is 0.
    constexpr double kBeyondAttack = 0.25;
    const Value player = state["player"];
    const double attack = (player["minAttack"].num() + player["maxAttack"].num()) / 2;
    const double share = attack > 0 ? amount / attack : 0;
    return share > 1 ? 1 + kBeyondAttack * std::log(share) : share;
}

// Holy harm, and what cuts monsters.
double plainShare(const Value& state, FoeKind foe) {
    const double cutting = foe == FoeKind::Player ? 0 : attribute(state, "attr_qiege_damage").num();
    return asShare(state, attribute(state, "attr_HolyDamage").num() + cutting);
}

struct ElementNames {
    std::string_view attack, more, harm, subduing, criticalHarm;
};
constexpr ElementNames kElements[]{
    {"attr_attack_feng", "attr_jiacheng_feng", "attr_zengshang_feng", "attr_fumo_feng", "attr_baoshang_feng"},
    {"attr_attack_huo", "attr_jiacheng_huo", "attr_zengshang_huo", "attr_fumo_huo", "attr_baoshang_huo"},
    {"attr_attack_bing", "attr_jiacheng_bing", "attr_zengshang_bing", "attr_fumo_bing", "attr_baoshang_bing"},
    {"attr_attack_lei", "attr_jiacheng_lei", "attr_zengshang_lei", "attr_fumo_lei", "attr_baoshang_lei"}};

double elementalShare(const Value& state, FoeKind foe) {
    constexpr double kGuarded = 0.3;               // of it, which a foe's defence would else bear
    double sum = 0;
    for (const ElementNames& of : kElements) {
        const double own = attribute(state, of.attack).num() * (1 + attribute(state, of.more).num());
        const double onMonsters = foe == FoeKind::Player ? 0 : attribute(state, of.subduing).num();
        sum += (own + onMonsters) * (1 + attribute(state, of.harm).num());
    }
    // When attr_through_ys equals the player's level, half of the 0.3 is reached and the elemental
    // harm rises by 15%.
    const double pierced = kGuarded * saturated(attribute(state, "attr_through_ys").num(), state["player"]["lv"].num());
    return asShare(state, sum * (1 + attribute(state, "attr_beigong_ys").num()) * (1 + pierced));
}

// What a critical blow of the elements adds to their harm.
double elementalCritical(const Value& state, double elemental) {
    constexpr double kMore = 0.5;
    double more = 0;
    for (const ElementNames& of : kElements) more += attribute(state, of.criticalHarm).num();
    return elemental * kMore + asShare(state, more);
}

constexpr double kManifold = 3;                    // 倍攻: a blow that does so much harm

// What the character's attributes add to a blow beside his attack.
void addAttributes(Might& might, const Value& state, FoeKind foe) {
    constexpr double kCursed = 1.1;
    might.harm *= 1 + plainShare(state, foe);
    const double elemental = elementalShare(state, foe);
    might.elemental += elemental;
    if (randomReal() < attribute(state, "attr_baoji_ys").num()) might.elemental += elementalCritical(state, elemental);
    might.criticalHarm += asShare(state, attribute(state, "attr_BS").num());
    // Each of these three is drawn by itself, so one blow can have them all: 2 * 3 * 1.1 = 6.6
    // times the harm.
    if (randomReal() < attribute(state, "attr_FatalBlow").num()) might.harm *= 2;
    if (randomReal() < attribute(state, "attr_beigong").num()) might.harm *= kManifold;
    if (randomReal() < state["gives"]["cursedRate"].num()) might.harm *= kCursed;
}

void addPassives(Might& might, const Passives& known, FoeKind foe) {
    // The order of the list matters: the harm of a chance is added before its "times" multiplies,
    // so it also multiplies what earlier chances have added.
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
    // While the boldness lasts, the runes of the skill that brought it work on this blow too,
    // beside those of the skill now used.
    if (const Value bold = state["combat"]["bold"]; Clock::wallMillis() < bold["until"].num()) {
        might.harm *= 1 + bold["share"].num();
        addRunes(might, state, bold["skill"], foe);
    }
    const Passives& known = passivesOf(state);
    // Has to come before addAttributes: the passive factor for critical harm is meant for what
    // stands there so far, and attr_BS is added on top unmultiplied.
    addPassives(might, known, foe);
    addAttributes(might, state, foe);
    // The final shares of this skill and of all skills are added to each other and then multiply
    // everything before them.
    might.harm *= 1 + finalHarm(known, skill["name"].str()) + finalHarm(known, kAllSkills);
    return might;
}

void embolden(const Value& state, const Value& skill, double milliseconds) {
    const double share = shareIn(skill["desc1"].str());
    // Replaces an earlier boldness, whatever was left of it. A skill whose words tell no share
    // leaves the earlier one as it is.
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
    const double elemental = elementalShare(state, foe);
    double more = elemental + attribute(state, "attr_baoji_ys").num() * elementalCritical(state, elemental);
    for (const Passives::Chance& chance : passivesOf(state).chances) more += chance.rate * (chance.harm + chance.elemental);
    const double fatal = attribute(state, "attr_FatalBlow").num();
    // Only the surplus counts: threefold harm with a chance of 0.1 is worth (3 - 1) * 0.1 = 0.2
    // more on an average.
    const double manifold = (kManifold - 1) * attribute(state, "attr_beigong").num();
    // Elemental harm and that of the passive skills are shares of one attack, while the blow is
    // taken to be worth two, hence the division.
    return grownHarm(state, foe) * ((1 + plainShare(state, foe)) * (1 + fatal) * (1 + manifold) + more / kOfSkills);
}

double missRate(const Value& state) {
    constexpr double kMost = 0.1;
    // One blow in ten misses without attr_Hit, one in twenty when it equals the level, and the
    // rate never quite reaches 0.
    return kMost * (1 - saturated(attribute(state, "attr_Hit").num(), state["player"]["lv"].num()));
}

// 300 where 100 is usual gives 0.75. Amounts of 0 or less end at 0, which also avoids dividing 0
// by 0.
double saturated(double amount, double usual) { return amount > 0 ? amount / (amount + usual) : 0; }

double ofForm(const Value& state, Key what) {
    const Value form = state["combat"]["form"];
    return Clock::wallMillis() < form["until"].num() ? form[what].num() : 0;
}

}  // namespace Practice
