/*
 * Works out how the player withstands a blow: whether he dodges it, whether it is critical, and
 * which part of the harm comes through. Most protections become a factor by way of left, and the
 * factors are multiplied, so several together weaken each other but never reach full immunity.
 * Only reads the state.
 */
#include "practice/world/guard.h"

#include <algorithm>

#include "app/const/elements.h"
#include "core/random.h"
#include "practice/world/attributes.h"
#include "practice/world/passives.h"
#include "practice/world/wonders.h"

namespace Practice {

namespace {

constexpr double kMost = 0.9;                      // of the harm, whatever lowers it

// At least a tenth comes through: a share of 0.95 leaves 0.1, as 0.9 does.
double left(double share) { return 1 - std::min(kMost, share); }

// His elements' attributes end in the elements' names.
double ofElement(const Value& state, std::string_view stem, const char* element) {
    return attribute(state, std::string(stem) + element).num();
}

// What comes through of a boss's elemental harm. He pierces a part of the defence against it, unless the player blocks that.
double elementalGuard(const Value& state, const Value& foe, BlowResult result) {
    constexpr double kPierced = 0.5, kUsualOfALevel = 10;
    const double level = state["player"]["lv"].num();
    // Half of the defence is pierced at first. With attr_gedang_ys equal to the level, saturated
    // gives 0.5 and only a quarter is pierced.
    const double pierced = kPierced * (1 - saturated(attribute(state, "attr_gedang_ys").num(), level));
    const double defence = saturated(attribute(state, "attr_defanse_ys").num() * (1 - pierced), kUsualOfALevel * level);
    double lowered = 0, elements = 0;
    for (const char* element : Elements::kWords) {
        // Only elements of which the foe has something left count for the mean below, which needs
        // at least one.
        if (foe[std::string(element) + "hp"].num() <= 0) continue;
        lowered += ofElement(state, "attr_jianshang_", element);
        ++elements;
    }
    const double ofCriticals = result == Critical ? attribute(state, "attr_baoji_dikang_ys").num() : 0;
    return left(defence) * left(lowered / elements) * left(ofCriticals);
}

}  // namespace

double armourOf(const Value& state) {
    const Value player = state["player"];
    const double own = (player["minDefence"].num() + player["maxDefence"].num()) / 2;
    return own * (1 + attribute(state, "attr_DefAdd").num()) + attribute(state, "attr_feisheng_defense").num();
}

bool dodges(const Call& call) {
    constexpr double kMostDodged = 0.3, kUsualOfALevel = 5;
    const Value state = call.state();
    const double rate = kMostDodged * saturated(attribute(state, "attr_Dodge").num(), kUsualOfALevel * state["player"]["lv"].num());
    // Two draws: happens is asked only if the passive skills did not already let him dodge.
    return randomReal() < passiveShare(state, Passive::DodgeRate) || happens(call, rate);
}

BlowResult resultOfBite(const Value& state) {
    constexpr double kCritical = 0.1;
    return randomReal() < kCritical * left(attribute(state, "attr_DefBJ").num()) ? Critical : Hit;
}

double guardAgainst(const Value& state, const Value& foe, BlowResult result) {
    constexpr double kUsualTenacity = 10'000, kElemental = 0.5;
    double guard = left(attribute(state, "attr_DamageSub").num()) * left(passiveShare(state, Passive::Cover)) *
                   left(saturated(attribute(state, "attr_renxing").num(), kUsualTenacity));
    if (result == Critical) guard *= left(attribute(state, "attr_ResBJ").num());
    if (isPlayer(foe)) guard *= left(attribute(state, "attr_pk_jianshang").num());
    // Half of such a foe's harm is elemental: if 0.4 of that half comes through, the factor is 0.5
    // + 0.5 * 0.4 = 0.7.
    if (hasElements(foe)) guard *= 1 - kElemental + kElemental * elementalGuard(state, foe, result);
    return guard;
}

double worthOfInnerArmour(const Value& state) {
    // With 0.2 given and attr_NeiJiaSub at 0.25, a point bears 1.2 / 0.75 = 1.6. left never
    // returns 0, so the division holds.
    return (1 + state["gives"]["neijiadikang_zl"].num()) / left(attribute(state, "attr_NeiJiaSub").num());
}

}  // namespace Practice
