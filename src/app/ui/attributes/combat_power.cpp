/*
 * Weighs attribute values into one number of combat power, and writes such a number on a page's
 * plate with a flame behind it.
 */
#include "app/ui/attributes/combat_power.h"

#include <cmath>

#include "app/manager/config/levels.h"
#include "app/myutil/effects.h"
#include "app/util.h"
#include "engine/widgets.h"

namespace CombatPower {

double of(const Value& attribute, const Value& value) {
    // A single number has no second end and counts once. "80,160" at a weight of 2 is worth (80 +
    // 160) x 2 = 480.
    Value ends = value.isList() ? value : util::splitList(value.str(), ",");
    return attribute ? (ends[1].num() + ends[2].num()) * GameConfigManager::getAttributePower(attribute)["value"].num() : 0;
}

double ofAll(const Value& attributes, const Value& values) {
    double power = 0;
    for (size_t i = 1; i <= attributes.size(); ++i) power += of(attributes[i], values[i]);
    return power;
}

void show(Node page, double power) {
    constexpr int kFlame = 470051;
    page.get<Text>("atlas_power").set(std::floor(numberOf(numberText(power))));        // the text drops the sum's binary error
    Node flame = page.get("img_zhanlihuo");
    // A page may call this at every change: the flame that already burns is kept, not laid over
    // with another.
    if (!MyUtil::hasBinEffect(flame)) MyUtil::showBinEffect(kFlame, flame, {.offset = {-10, -30}, .scale = 2, .createnew = true});
}

}  // namespace CombatPower
